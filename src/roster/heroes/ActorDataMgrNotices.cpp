#include "roster/heroes/ActorDataMgr.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionMgr.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItemMgr.h"

namespace {

using Hero = ActorDataMgr::Hero;

bool CanLearnTalent(const Hero& hero) {
    const auto price = GameDB::Instance()->GetActorTalentPoint(hero->talent_type,
                                                               hero->GetTalentLevel(hero->talent_type) + 1);
    return price && price->ReqTalentPoint != 0 && hero->talent_point() >= price->ReqTalentPoint;
}

bool CanFillSlot(const Hero& hero) {
    return std::ranges::any_of(presetFields, [&](const PresetField& field) {
        return EquipItemMgr::Instance()->isEquipAbleItem(hero, field.slot);
    });
}

bool HasBetterNewItem(const Hero& hero) {
    const Shared<EquipItemMgr> equipment = EquipItemMgr::Instance();
    return std::ranges::any_of(equipment->GetNewItemList(), [&](const Shared<EquipItem>& item) {
        return equipment->CompareItem(hero, item);
    });
}

bool HasNewRune(const Hero& hero) {
    return std::ranges::any_of(hero->skill_deck_array(), [](const DataRef<ProgramSkillScript>& skill) {
        return skill && RuneItemMgr::Instance()->IsAbleNewEquipRune(skill->ID);
    });
}

bool HasFinishedStory(const Hero& hero) {
    return MissionMgr::Instance()->IsActorCompletePersnalMission(hero->actorID());
}

}  // namespace

// There is one notice of each kind at most, for the first hero who gives cause.
void ActorDataMgr::CheckHeroNotice() {
    for (const auto& [serial, hero] : _actorDataDic) {
        const Shared<NoticeMgr> notices = NoticeMgr::Instance();
        if (CanLearnTalent(hero)) notices->AddNotice(NoticeType::CanLearnSkill, 0, serial);
        if (CanFillSlot(hero)) notices->AddNotice(NoticeType::CanEquipItem, 0, serial);
        if (HasNewRune(hero)) notices->AddNotice(NoticeType::CanEquipRune, 0, serial);
    }
}

bool ActorDataMgr::isHeroNotice(const Hero& hero, bool isSkill, bool isEquip, bool isSideStory,
                                bool isEquipRune) {
    // The hero window asks for runes whenever it asks at all, so there they do not narrow the question.
    const bool isAnything = !isSkill && !isEquip && !isSideStory && (hero || !isEquipRune);
    for (const auto& [serial, each] : _actorDataDic) {
        if (hero && each != hero) continue;
        if ((isSkill || isAnything) && CanLearnTalent(each)) return true;
        if ((isEquip || isAnything) && CanFillSlot(each)) return true;
        if ((isEquip || isAnything) && HasBetterNewItem(each)) {
            if (isEquip && !hero) grownUpItemActor = each;
            return true;
        }
        if ((isSideStory || isAnything) && HasFinishedStory(each)) return true;
        if ((isEquipRune || isAnything) && HasNewRune(each)) return true;
    }
    return false;
}
