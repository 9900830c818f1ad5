#pragma once

#include <string>
#include <string_view>

#include "engine/world/Callback.h"
#include "story/tutorial/TutorialDataStorage.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

namespace engine {
class SceneObject;
}

// What the script's words mean, and what tasks ask of the window and the battle.
struct Helper_Tutorial {
    // ---- Words: exact names; anything else is None, or none ----

    static TutorialTriggerType StringToTriggerType(std::string_view name);
    static TutorialRequireType StringToRequireType(std::string_view name);
    static TutorialForceCompleteType StringToForceCompleteType(std::string_view name);
    static TutorialTaskType StringToTaskType(std::string_view name);
    static bool IsValidTriggerType(TutorialTriggerType type);
    static bool IsValidRequireType(TutorialRequireType type);
    static bool IsValidForceCompleteType(TutorialForceCompleteType type);
    static bool IsValidTaskType(TutorialTaskType type);
    static WindowType GetWindowType(std::string_view key);
    static SubWindowType GetSubWindowType(std::string_view key);
    static Shared<BaseTutorialTask> CreateTask(TutorialTaskType type, const std::string& value);  // or empty

    // ---- Entries; null where there is none ----

    using ByTrigger = TutorialDataStorage::ByTrigger;
    static const TutorialDataStorage::List* GetTutorialDataList(TutorialTriggerType trigger,
                                                                const ByTrigger& all);
    static Shared<TutorialData> FindTutorialData(TutorialTriggerType trigger, int32_t id,
                                                 const ByTrigger& all);
    static Shared<TutorialData> FindTutorialData(int32_t id, const ByTrigger& all);

    // ---- The battle ----

    // The entry names map, sector and wave, and the battle is just there.
    static bool IsValidTriggerValue_CurMapID_Sector_Wave(const Shared<TutorialData>& data);

    // The options pause a battle only once its panels are out of sight. What a lesson began meanwhile would cover them
    // for ever, since it waits for the clock.
    static bool IsHeldByOptions();

    // A hidden copy that only looks like the object: nothing in it acts. Empty for none.
    static Ref<SceneObject> Instantiate(const Ref<SceneObject>& object);

    // ---- The window; these do nothing while none is loaded ----

    static bool IsBlocking();  // the player's own touches do not reach the game
    static void TutorialWindow_AddTouchEvent(const Callback<void()>& handler);
    static void TutorialWindow_RemoveTouchEvent(const Callback<void()>& handler);
    static void TutorialWindow_LoadHelpImage(const std::string& path);
    static void TutorialWindow_UnloadHelpImage();
    static void TutorialWindow_LoadHeroImage(TutorialTaskType type, const std::string& path);
    static void TutorialWindow_UnloadHeroImage();
    static void TutorialWindow_OpenDialog(TutorialTaskType type, const std::string& key);
    static void TutorialWindow_CloseDialog(TutorialTaskType type);
    static void TutorialWindow_Task(TutorialTaskType type, const Ref<SceneObject>& obj = nullptr);
    static void TutorialWindow_Skip_Task();
};
