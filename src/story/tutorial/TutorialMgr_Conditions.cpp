/*
 * Answers single questions for TutorialMgr: whether one requirement of an entry holds, whether one
 * condition writes it off, and whether a battle entry would play at the present place. The script
 * gives a kind and a text, and the kind decides whether that text is read as a number, a window's
 * name or a login type. The answers come from the managers' present state and from the windows
 * that TutorialMgr remembers as last opened or closed. Asking is not always free of effect, since
 * the Energy kind changes the battle's stage.
 */
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/ExtendUtility.h"
#include "lobby/LobbyMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

// When an entry of the script may begin, and when it is written off.

namespace {

// A call that finds too little still answers false after adding one, so the requirement holds at a
// later call at the earliest. Wanted 3 at an energy of 1: the first call sets 2, the second sets
// 3, and the third answers true if nothing else changed it. The cast drops any fraction before
// comparing.
bool HasEnergyOrGainsSome(const Ref<BattleStage>& stage, int32_t wanted) {
    if (!stage) return false;
    if (static_cast<int32_t>(stage->Player_Energy()) >= wanted) return true;
    stage->SetPlayer_Energy(stage->Player_Energy() + 1);
    return false;
}

// Neither done nor under way.
bool IsStillToDo(const MissionData& step) {
    // A crafting step counts as under way as soon as this slot holds a craft; other slots are not
    // looked at.
    constexpr uint8_t firstSlot = 1;
    return step.IsInProgress() && (step.GetMissionType() != GDE_MissionType::CraftComplete ||
                                   !AccountMgr::Instance()->GetItemCraft(firstSlot));
}

}  // namespace

bool TutorialMgr::HasRequiredValue(TutorialRequireType kind, const std::string& value) const {
    using Kind = TutorialRequireType;
    // Parsed for all kinds alike, with 0 as the fallback; kinds that need a name use `value`
    // itself.
    const int32_t number = ExtendUtility::TryParseInt(value, 0);
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const Ref<BattleStage> stage = CurStage();
    // Kept as a lambda so that the search runs only for the kinds that ask about a hero.
    const auto hero = [=] { return ActorDataMgr::Instance()->FindActorDataByActorID(number); };
    switch (kind) {
        case Kind::Login: return true;
        case Kind::LoginType: return EnumText(PlatformSDKMgr::Instance()->platform_loginType) == value;
        // These two want the exact level, while ActorLevelup below wants a higher account level:
        // with the value 5, they hold at level 5 alone and ActorLevelup from 6 on.
        case Kind::AccountLevel:
        case Kind::TeamLevel: return AccountMgr::Instance()->accountLevel == number;
        case Kind::ActorLevelup: return AccountMgr::Instance()->accountLevel > number;
        case Kind::Gold: return CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold) >= number;
        // The number is the ID of a tutorial here too, so both kinds ask the list of completed
        // ones.
        case Kind::ReqEventID:
        case Kind::CompleteTutorial: return IsCompletedTutorial(number);
        case Kind::NotCompleteTutorial:
        case Kind::NotCompleteTutorial2: return !IsCompletedTutorial(number);
        case Kind::ClearMapID: return MapDataMgr::Instance()->IsClearedMap(number);
        case Kind::NotClearMapID: return !MapDataMgr::Instance()->IsClearedMap(number);
        // "12" holds while mission 12 is the current guide mission. "12/" followed by anything
        // also demands that it is still to do; only the presence of the slash counts, not the text
        // behind it.
        case Kind::CurGuideQuest: {
            const Shared<MissionData> step = MissionMgr::Instance()->_curGuideMission;
            const size_t cut = value.find('/');
            return step && step->GetID() == ExtendUtility::TryParseInt(value.substr(0, cut), 0) &&
                   (cut == std::string::npos || IsStillToDo(*step));
        }

        case Kind::LobbyState: return LobbyMgr::Instance()->IsInLobbyState();
        // The remembered window starts as none, so without the first check a name that maps to
        // none would match before any window had opened.
        case Kind::OpenWindow:
            return _openWindowType != WindowType::none &&
                   _openWindowType == Helper_Tutorial::GetWindowType(value);
        case Kind::OpenSubWindow:
            return _openSubWindowType != SubWindowType::none &&
                   _openSubWindowType == Helper_Tutorial::GetSubWindowType(value);
        case Kind::CloseSubWindow: return _closeSubWindowType == Helper_Tutorial::GetSubWindowType(value);
        // Asks UIMgr what is active now, whereas OpenWindow compares with the remembered window.
        case Kind::ActiveWindow:
            return UIMgr::Instance()->IsActiveWindow(Helper_Tutorial::GetWindowType(value));
        case Kind::TopActiveSubWindow:
            return UIMgr::Instance()->IsTopActiveSubWindow(Helper_Tutorial::GetSubWindowType(value));

        case Kind::CurMapID: return battle && battle->curMapID() == number;
        // A 0 stands for any sector, and in the next case for any wave; it holds even without a
        // battle.
        case Kind::SectorID: return number == 0 || (battle && battle->curMapSectorID() == number);
        case Kind::BattleTriggerIndex: return number == 0 || (stage && stage->GetWaveIndex() == number);
        case Kind::Energy: return HasEnergyOrGainsSome(stage, number);

        case Kind::EnoughActorCount_InInven: return ActorDataMgr::Instance()->actorListCount() >= number;
        // The first check matters: with no such hero and none selected, two nulls would compare as
        // equal.
        case Kind::FoundByActorID: return hero() && hero() == ActorDataMgr::Instance()->SelectedActorData();
        case Kind::ActorZeroSkillLevel:
            return hero() && hero()->GetTalentLevel(GDE_SkillTalentType::Spec1) == 0;
        case Kind::ReadyReinforce:
            return ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::ItemUpgrade, 0) &&
                   EquipItemMgr::Instance()->IsHaveMaxLevelItem();
        // Kinds without a case, such as EquipRune or ActorAwake, do not hold whatever their value.
        default: return false;
    }
}

bool TutorialMgr::IsForceComplete(TutorialForceCompleteType kind, const std::string& value) const {
    using Kind = TutorialForceCompleteType;
    // Both hero counts below include their bound: with three heroes and the value 3, either
    // condition holds.
    const int32_t number = ExtendUtility::TryParseInt(value, 0);
    switch (kind) {
        case Kind::BelowActorCount_InInven: return ActorDataMgr::Instance()->actorListCount() <= number;
        case Kind::AboveActorCount_InInven: return ActorDataMgr::Instance()->actorListCount() >= number;
        case Kind::NotFoundActorByInname_InCurTeam: return true;
        case Kind::CompleteTutorial: return IsCompletedTutorial(number);
        default: return false;
    }
}

// The first unfinished entry of the map decides.
bool TutorialMgr::CheckBattleTutorial() {
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const auto* const entries =
        Helper_Tutorial::GetTutorialDataList(TutorialTriggerType::Battle, _storage.totalDic());
    // No list, no battle or no real place means no entry. Map IDs of 0 or less are refused here,
    // so they cannot match an entry below.
    if (entries == nullptr || !battle || battle->curMapID() <= 0 || battle->curMapSectorID() < 1)
        return false;
    // The helper's answer is returned even when it is false, so a later entry of the same map is
    // not considered until this one is completed.
    for (const Shared<TutorialData>& data : *entries)
        if (!IsCompletedTutorial(data->ID) &&
            data->FindNumber(TutorialRequireType::CurMapID) == battle->curMapID())
            return Helper_Tutorial::IsValidTriggerValue_CurMapID_Sector_Wave(data);
    return false;
}
