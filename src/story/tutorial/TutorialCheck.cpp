/*
 * Walks the loaded entries and collects one line for each name that the running game cannot
 * resolve. Run tests the title of a skippable entry, then the kinds of its requirements, then its
 * tasks; for a task WhatIsMissing picks the manager to ask and returns the noun for the message. A
 * fault does not stop the walk, so one call reports them together.
 */
#include "story/tutorial/TutorialCheck.h"

#include "assets/IconCacheMgr.h"
#include "core/util/ExtendUtility.h"
#include "data/GameDB.h"
#include "engine/text/Format.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/tasks/BaseTutorialTask.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

// Null when the task has all that it names.
const char* WhatIsMissing(const BaseTutorialTask& task) {
    using Kind = TutorialTaskType;
    const auto picture = [&](AssetBundleType bundle) {
        return IconCacheMgr::Instance()->Load(bundle, task.value) ? nullptr : "picture";
    };
    switch (task.taskType) {
        case Kind::L_OpendDialog:
        case Kind::R_OpendDialog: return LocalizeMgr::Instance()->IsExistKey(task.value) ? nullptr : "text";
        case Kind::L_LoadHeroImage:
        case Kind::R_LoadHeroImage: return picture(AssetBundleType::UI_Icon_Actor);
        case Kind::HelpImage: return picture(AssetBundleType::UI_Icon_Tutorial);
        case Kind::ShowDialog:
            // Text that is no number is looked up as story 0.
            return GameDB::Instance()->GetStory(ExtendUtility::TryParseInt(task.value, 0)) ? nullptr
                                                                                           : "story";
        case Kind::OpenWindow:
        case Kind::CloseWindow:
            return UIMgr::Instance()->CanOpenWindow(Helper_Tutorial::GetWindowType(task.value)) ? nullptr
                                                                                                : "window";
        case Kind::OpenSubWindow:
        case Kind::CloseSubWindow:
            return UIMgr::Instance()->CanOpenSubWindow(Helper_Tutorial::GetSubWindowType(task.value))
                       ? nullptr
                       : "window";
        // Kinds without a case above pass unchecked, so a new kind that names content needs its
        // own case.
        default: return nullptr;
    }
}

}  // namespace

std::vector<std::string> TutorialCheck::Run(const TutorialDataStorage& script) {
    std::vector<std::string> faults;
    for (const auto& [id, entry] : script._sortedTotalDic) {
        const auto report = [&, id = id](const char* what, const std::string& name) {
            faults.push_back(FormatText("Tutorial {0}: there is no {1} {2}", id, what, name));
        };
        // The skip box builds the same key from the running id, ui_tutorial_12_title for entry 12,
        // so the two formats must stay alike.
        const std::string title = FormatText("ui_tutorial_{0}_title", id);
        if (entry->TutorialSkip && !LocalizeMgr::Instance()->IsExistKey(title)) report("text", title);
        // The loader keeps the kind and not the name it was read from, so the message can only
        // quote the value.
        for (const auto& [kind, value] : entry->RequireType)
            if (!Helper_Tutorial::IsValidRequireType(kind)) report("such requirement as that of", value);
        for (const Shared<BaseTutorialTask>& task : entry->taskList)
            if (const char* const what = WhatIsMissing(*task)) report(what, task->value);
    }
    return faults;
}
