/*
 * Translates the words of tutorial scripts into enum values and task objects, looks up entries by
 * trigger and id, and gives tasks access to the battle and the tutorial window. A task word goes
 * through StringToTaskType first, and CreateTask then turns the resulting type and its value into
 * an object. The functions keep no state of their own: lookups work on the map passed in, and
 * window calls fetch the overlay afresh each time and do nothing without one.
 */
#include "story/tutorial/Helper_Tutorial.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/ExtendUtility.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/world/Transform.h"
#include "story/tutorial/TutorialWindow.h"
#include "story/tutorial/tasks/BattleTasks.h"
#include "story/tutorial/tasks/DialogTasks.h"
#include "story/tutorial/tasks/PointingTasks.h"
#include "story/tutorial/tasks/TutorialTask_TouchButton.h"
#include "story/tutorial/tasks/WindowTasks.h"
#include "ui/Localized.h"
#include "ui/widgets/Tweens.h"
#include "ui/windows/UIMgr.h"

namespace {

// These keys are spelled independently of the enum, which is why they need a table: "dailyMission"
// gives mission and "explore" gives Explore.
constexpr std::pair<std::string_view, WindowType> windowKeys[] = {
    {"adventure", WindowType::adventure},
    {"actorInfo", WindowType::actorInfo},
    {"combatPrepare", WindowType::combatPrepare},
    {"winReward", WindowType::winReward},
    {"smithyWindow", WindowType::smithyWindow},
    {"selectBattle", WindowType::selectBattle},
    {"dailyMission", WindowType::mission},
    {"kingsTreasure", WindowType::kingsTreasure},
    {"dailyDungeon", WindowType::dailyDungeon},
    {"createNickName", WindowType::createNickName},
    {"explore", WindowType::Explore},
};

// As above, a key may differ from its value: "SubWindowGuide" gives guideWindow.
constexpr std::pair<std::string_view, SubWindowType> subWindowKeys[] = {
    {"globalMenu", SubWindowType::globalMenu},         {"missionClear", SubWindowType::missionClear},
    {"SubWindowGuide", SubWindowType::guideWindow},    {"SkillTalent", SubWindowType::SkillTalent},
    {"ItemEquipInven", SubWindowType::ItemEquipInven}, {"personalMission", SubWindowType::personalMission},
    {"dissassemble", SubWindowType::dissassemble},
};

// Scans the table in order and compares exactly, so "adventure" is found but "Adventure" gives
// none. The array is taken by reference so that its length is deduced, and a new row needs no
// other change.
template <class Type, size_t count>
Type TypeOfKey(const std::pair<std::string_view, Type> (&keys)[count], std::string_view key) {
    for (const auto& [each, type] : keys)
        if (each == key) return type;
    return Type::none;
}

// The list of what survives in a copy made by Instantiate. A component type missing here is
// destroyed there, so a new purely visual type has to be added or the copies lose it.
bool IsOnlyLooks(const Ref<Component>& part) {
    return RefCast<Transform>(part) || RefCast<Graphic>(part) || RefCast<Mask>(part) ||
           RefCast<LayoutGroup>(part) || RefCast<SizeFitter>(part) || RefCast<TweenColorCustom>(part);
}

// May be empty while no window is loaded, so callers test it before use.
Ref<TutorialWindow> Overlay() { return UIMgr::Instance()->tutorialWindow(); }

}  // namespace

// ---- Words ----

TutorialTriggerType Helper_Tutorial::StringToTriggerType(std::string_view name) {
    return ExtendUtility::ParseEnum(name, TutorialTriggerType::None);
}

TutorialRequireType Helper_Tutorial::StringToRequireType(std::string_view name) {
    return ExtendUtility::ParseEnum(name, TutorialRequireType::None);
}

TutorialForceCompleteType Helper_Tutorial::StringToForceCompleteType(std::string_view name) {
    return ExtendUtility::ParseEnum(name, TutorialForceCompleteType::None);
}

TutorialTaskType Helper_Tutorial::StringToTaskType(std::string_view name) {
    return ExtendUtility::ParseEnum(name, TutorialTaskType::None);
}

// Both bounds are excluded, so None and End themselves fail. A new trigger has to be declared
// between them to count as valid; the other three checks use Max as their upper bound.
bool Helper_Tutorial::IsValidTriggerType(TutorialTriggerType type) {
    return type > TutorialTriggerType::None && type < TutorialTriggerType::End;
}

bool Helper_Tutorial::IsValidRequireType(TutorialRequireType type) {
    return type > TutorialRequireType::None && type < TutorialRequireType::Max;
}

bool Helper_Tutorial::IsValidForceCompleteType(TutorialForceCompleteType type) {
    return type > TutorialForceCompleteType::None && type < TutorialForceCompleteType::Max;
}

bool Helper_Tutorial::IsValidTaskType(TutorialTaskType type) {
    return type > TutorialTaskType::None && type < TutorialTaskType::Max;
}

WindowType Helper_Tutorial::GetWindowType(std::string_view key) { return TypeOfKey(windowKeys, key); }
SubWindowType Helper_Tutorial::GetSubWindowType(std::string_view key) {
    return TypeOfKey(subWindowKeys, key);
}

// KIND(Pause) expands to a case that returns MakeShared<TutorialTask_Pause>(type), while
// KIND(Drag, value) passes (type, value). __VA_OPT__ adds the comma only when there is an
// argument. Each case returns, so none falls through. A new kind needs a class named TutorialTask_
// plus the enum name, and a row here.
Shared<BaseTutorialTask> Helper_Tutorial::CreateTask(TutorialTaskType type, const std::string& value) {
#define KIND(name, ...)                                                                                      \
    case TutorialTaskType::name: return MakeShared<TutorialTask_##name>(type __VA_OPT__(, ) __VA_ARGS__)
    switch (type) {
        KIND(Pause);
        KIND(Resume);
        KIND(TutorialEnd);
        KIND(L_LoadHeroImage, value);
        KIND(R_LoadHeroImage, value);
        KIND(UnloadHeroImage, value);
        KIND(L_OpendDialog, value);
        KIND(R_OpendDialog, value);
        KIND(CloseDialog, value);
        KIND(TouchObject, value);
        KIND(TouchButton, value);
        KIND(Drag, value);
        KIND(HighlightObject, value);
        KIND(HelpImage, value);
        KIND(OpenWindow, value);
        KIND(CloseWindow, value);
        KIND(OpenSubWindow, value);
        KIND(CloseSubWindow, value);
        KIND(WaitInputTouch, value);
        KIND(CloseMessageBox, value);
        KIND(ShowDialog, value);
        KIND(MeetEnemy, value);
        KIND(RunSkill, value);
        KIND(EnemyTarget, value);
        KIND(WaitEndSector, value);
        KIND(SelectLobbyActor, value);
        KIND(ShowHelp, value);
        KIND(WaitFullEnergy, value);
        KIND(OffHighlightObject, value);
        KIND(ShowUI, value);
        KIND(LearnSkill, value);
        KIND(CreateNickName, value);
        // None, Max and any type without a row end here, so the caller has to expect an empty
        // result.
        default: return nullptr;
    }
#undef KIND
}

// ---- Entries ----

const TutorialDataStorage::List* Helper_Tutorial::GetTutorialDataList(TutorialTriggerType trigger,
                                                                      const ByTrigger& all) {
    // The pointer leads into the caller's map, so it holds only as long as that map keeps the
    // entry. A trigger outside the valid range gives null even if the map has a list for it.
    const auto found = all.find(trigger);
    return found != all.end() && IsValidTriggerType(trigger) ? &found->second : nullptr;
}

// The first entry with the id wins, in list order. Entries must not be null, since ID is read
// directly.
Shared<TutorialData> Helper_Tutorial::FindTutorialData(TutorialTriggerType trigger, int32_t id,
                                                       const ByTrigger& all) {
    if (const TutorialDataStorage::List* const list = GetTutorialDataList(trigger, all))
        for (const Shared<TutorialData>& data : *list)
            if (data->ID == id) return data;
    return nullptr;
}

// Goes through the lookup by trigger, so lists under an invalid trigger are skipped. If an id
// stands under several triggers, the map's iteration order decides which entry is returned.
Shared<TutorialData> Helper_Tutorial::FindTutorialData(int32_t id, const ByTrigger& all) {
    for (const auto& [trigger, list] : all)
        if (const Shared<TutorialData> data = FindTutorialData(trigger, id, all)) return data;
    return nullptr;
}

// ---- The battle ----

bool Helper_Tutorial::IsValidTriggerValue_CurMapID_Sector_Wave(const Shared<TutorialData>& data) {
    const Shared<BattleHandle> battle = BattleDataMgr::Instance()->selectedBattleHandle();
    const Ref<BattleStage> stage = CurStage();
    // A negative current number never matches, whatever the entry holds.
    const auto names = [&](TutorialRequireType kind, int32_t now) {
        return now >= 0 && data->FindNumber(kind) == now;
    };
    // The order matters: data, battle and stage are tested before names and the getters use them.
    // An entry for map 3, sector 2, wave 1 fails as soon as one of the three differs.
    return data && battle && stage && names(TutorialRequireType::CurMapID, battle->curMapID()) &&
           names(TutorialRequireType::SectorID, battle->curMapSectorID()) &&
           names(TutorialRequireType::BattleTriggerIndex, stage->GetWaveIndex());
}

// Made out of sight, so that no hook of what is then taken out ever runs.
Ref<SceneObject> Helper_Tutorial::Instantiate(const Ref<SceneObject>& object) {
    if (!object) return nullptr;
    const Ref<SceneObject> hiding = SceneObject::CreateRectangle("hiding");
    // The parent is switched off before the copy is made under it, so the copy is never active in
    // the scene while it still has its working parts.
    hiding->SetActive(false);
    const Ref<SceneObject> copy = SceneObject::Copy(object, hiding);
    // The argument true includes inactive children, whose parts have to go as well.
    for (const Ref<Component>& part : copy->GetComponentsInChildren<Component>(true))
        if (!IsOnlyLooks(part)) DestroyNow(part);
    // Has to come before the copy leaves its inactive parent, or it would become visible at once.
    // The caller switches it on when wanted.
    copy->SetActive(false);
    // Detached before the parent is destroyed, since the copy would otherwise go with it.
    copy->SetParent(nullptr, false);
    DestroyNow(hiding);
    return copy;
}

bool Helper_Tutorial::IsHeldByOptions() { return UIMgr::Instance()->IsDueSubWindow(SubWindowType::option); }

// ---- The window ----

bool Helper_Tutorial::IsBlocking() { return Overlay() && Overlay()->BlockBackGround->IsActive(); }

// A handler offered while no window is loaded is dropped, not kept for a later one.
void Helper_Tutorial::TutorialWindow_AddTouchEvent(const Callback<void()>& handler) {
    if (Overlay()) Overlay()->eventWaitInputTouch.Add(handler);
}

// Takes the same handler that was given to TutorialWindow_AddTouchEvent.
void Helper_Tutorial::TutorialWindow_RemoveTouchEvent(const Callback<void()>& handler) {
    if (Overlay()) Overlay()->eventWaitInputTouch.Remove(handler);
}

void Helper_Tutorial::TutorialWindow_LoadHelpImage(const std::string& path) {
    if (Overlay()) Overlay()->LoadHelpImage(path);
}

void Helper_Tutorial::TutorialWindow_UnloadHelpImage() {
    if (Overlay()) Overlay()->UnloadHelpImage();
}

void Helper_Tutorial::TutorialWindow_LoadHeroImage(TutorialTaskType type, const std::string& path) {
    if (Overlay()) Overlay()->LoadDialogHeroImage(type, path);
}

void Helper_Tutorial::TutorialWindow_UnloadHeroImage() {
    if (Overlay()) Overlay()->UnloadDialogHeroImage();
}

// The key is turned into text here, so the window receives the finished line.
void Helper_Tutorial::TutorialWindow_OpenDialog(TutorialTaskType type, const std::string& key) {
    if (Overlay()) Overlay()->OpenDialog(type, Localized(key));
}

void Helper_Tutorial::TutorialWindow_CloseDialog(TutorialTaskType type) {
    if (Overlay()) Overlay()->CloseDailog(type);
}

// obj is null for tasks that concern no particular object, as the default in the declaration
// allows.
void Helper_Tutorial::TutorialWindow_Task(TutorialTaskType type, const Ref<SceneObject>& obj) {
    if (Overlay()) Overlay()->Task(type, obj);
}

void Helper_Tutorial::TutorialWindow_Skip_Task() {
    if (Overlay()) Overlay()->Skip_Task();
}
