#include "roster/heroes/ActorDataMgr.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItemMgr.h"

namespace {

using Hero = ActorDataMgr::Hero;

// How much there is to do for a hero; 0 for nothing.

int32_t PointsToSpend(const Hero& hero) {
    if (!ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Skill)) return 0;
    const auto price = GameDB::Instance()->GetActorTalentPoint(hero->talent_type,
                                                               hero->GetTalentLevel(hero->talent_type) + 1);
    const bool canLearn =
        price && price->ReqTalentPoint != 0 && hero->talent_point() >= price->ReqTalentPoint;
    return canLearn ? hero->talent_point() : 0;
}

int32_t SlotsToFill(const Hero& hero) {
    return static_cast<int32_t>(std::ranges::count_if(presetFields, [&](const PresetField& field) {
        return EquipItemMgr::Instance()->isEquipAbleItem(hero, field.slot);
    }));
}

int32_t SkillsWithNewRunes(const Hero& hero) {
    return static_cast<int32_t>(
        std::ranges::count_if(hero->skill_deck_array(), [](const DataRef<ProgramSkillScript>& skill) {
            return skill && RuneItemMgr::Instance()->IsAbleNewEquipRune(skill->ID);
        }));
}

bool HasBetterNewItem(const Hero& hero) {
    const Shared<EquipItemMgr> equipment = EquipItemMgr::Instance();
    return std::ranges::any_of(equipment->GetNewItemList(), [&](const Shared<EquipItem>& item) {
        return equipment->CompareItem(hero, item);
    });
}

bool HasFinishedStory(const Hero& hero) {
    return MissionMgr::Instance()->IsActorCompletePersnalMission(hero->actorID());
}

}  // namespace

// There is one notice of each kind at most. What the player has been told, and may have deleted, comes again only
// when there is more to do than then.
void ActorDataMgr::CheckHeroNotice() {
    constexpr std::pair<NoticeType, int32_t (*)(const Hero&)> kinds[] = {
        {NoticeType::CanLearnSkill, PointsToSpend},
        {NoticeType::CanEquipItem, SlotsToFill},
        {NoticeType::CanEquipRune, SkillsWithNewRunes}};
    const Shared<NoticeMgr> notices = NoticeMgr::Instance();
    for (const auto& [type, toDo] : kinds) {
        Shared<NoticeItemData> standing = notices->GetNoticeData(type);
        const Hero named = standing ? FindActor(standing->_actorserialID) : nullptr;
        if (standing && (!named || toDo(named) == 0)) {
            notices->RemoveNotice(standing->_serialID);
            standing = nullptr;
        }
        for (const auto& [serial, hero] : _actorDataDic) {
            int32_t& told = _toldNotices[{type, serial}];
            const int32_t now = toDo(hero);
            if (now <= told || (standing && hero == named) || notices->AddNotice(type, 0, serial)) told = now;
        }
    }
}

bool ActorDataMgr::isHeroNotice(const Hero& hero, bool isSkill, bool isEquip, bool isSideStory,
                                bool isEquipRune) {
    // The hero window asks for runes whenever it asks at all, so there they do not narrow the question.
    const bool isAnything = !isSkill && !isEquip && !isSideStory && (hero || !isEquipRune);
    for (const auto& [serial, each] : _actorDataDic) {
        if (hero && each != hero) continue;
        if ((isSkill || isAnything) && PointsToSpend(each) > 0) return true;
        if ((isEquip || isAnything) && (SlotsToFill(each) > 0 || HasBetterNewItem(each))) {
            if (isEquip && !hero) grownUpItemActor = each;
            return true;
        }
        if ((isSideStory || isAnything) && HasFinishedStory(each)) return true;
        if ((isEquipRune || isAnything) && SkillsWithNewRunes(each) > 0) return true;
    }
    return false;
}
