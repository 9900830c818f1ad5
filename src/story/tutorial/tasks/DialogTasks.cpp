#include "story/tutorial/tasks/DialogTasks.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "lobby/LobbyMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "story/StoryMgr.h"
#include "story/Story_Dialog.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/tooltips/HelpTooltipMgr.h"

namespace {

void ShowBattleUI(bool on) {
    const Ref<BattleStage> stage = CurStage();
    if (stage && stage->CurBattleUI) stage->CurBattleUI->SetHideObject(on);
}

}  // namespace

void TutorialTask_L_LoadHeroImage::Process() {
    Helper_Tutorial::TutorialWindow_LoadHeroImage(taskType, value);
    Finish();
}

void TutorialTask_UnloadHeroImage::Process() { Helper_Tutorial::TutorialWindow_UnloadHeroImage(); }

void TutorialTask_L_OpendDialog::Process() {
    FinishAtTouch();
    _window->PlaceNarrator(param1);
    Helper_Tutorial::TutorialWindow_OpenDialog(taskType, value);
}

void TutorialTask_CloseDialog::Process() { Helper_Tutorial::TutorialWindow_CloseDialog(taskType); }

void TutorialTask_HelpImage::Process() {
    Helper_Tutorial::TutorialWindow_LoadHelpImage(value);
    Finish();
}

// ---- A tap ----

void TutorialTask_WaitInputTouch::Process() {
    if (value.empty() || value == "null") return Finish();
    _window->TouchBackGround->SetActive(true);
    FinishAtTouch();
    if (Number() != 0) _window->RunTaskProcess();
}

Routine TutorialTask_WaitInputTouch::OnProcess() {
    for (float _facter = static_cast<float>(Number()); _facter > 0; _facter -= 2 * Time::UnscaledDeltaTime())
        co_await NextFrame();
    Finish();
}

void TutorialTask_WaitInputTouch::End() { _window->TouchBackGround->SetActive(false); }

// ---- A story ----

Routine TutorialTask_ShowDialog::OnProcess() {
    const int32_t id = Number();
    const DataRef<GDS_Story> story = id != 0 ? GameDB::Instance()->GetStory(id) : nullptr;
    if (!story) {
        if (Log::IsDebugBuild())
            Log::Error(id == 0 ? FormatText("No Story ID {0}", value)
                               : FormatText("No Story Script {0} , value {1}", id, value));
        co_return Drop();
    }
    _window->TouchBackGround->SetActive(true);
    DataRef<GDS_BattleChapter> chapter;
    if (id == TutorialMgr::_firstBattleChapterStoryID)
        chapter = GameDB::Instance()->FindBattleChapter(TutorialMgr::_firstBattleChapterID);
    const Ref<StoryMgr> stories = StoryMgr::Instance();
    _window->StartRoutine(stories->LoadStoryDialog(story, chapter, nullptr, CineType::Tutorial, 0, true, 0));
    ShowBattleUI(false);

    co_await NextFrame();
    co_await NextFrame();
    if (stories->_curDialog && !stories->EndDialog) {
        _dialog = stories->_curDialog->GetObject();
        _dialogsParent = _dialog->GetParent();
        _dialog->SetParent(_window->GetObject(), false);
    }
    while (!stories->EndDialog) co_await NextFrame();

    if (LobbyMgr::IsInLobby() && !story->BGM.empty()) SoundMgr::Instance()->PlayBGM("BGM_Lobby", true, 1, 1);
    Finish();
}

// The story's window belongs to a pool, and must not go with the tutorial's.
void TutorialTask_ShowDialog::End() {
    ShowBattleUI(true);
    if (_dialog && _dialog->GetParent() == _window->GetObject()) _dialog->SetParent(_dialogsParent, false);
    _window->TouchBackGround->SetActive(false);
}

// ---- Help bubbles ----

Routine TutorialTask_ShowHelp::OnProcess() {
    const Ref<HelpTooltipMgr> help = HelpTooltipMgr::Instance();
    _window->TouchBackGround->SetActive(true);
    Listen(_window->eventWaitInputTouch, Bind<&HelpTooltipMgr::OnProcessHelpTooltip>(help));
    help->OnProcessHelpTooltip();
    while (!help->IsEnd()) co_await NextFrame();
    Finish();
}

void TutorialTask_ShowHelp::End() {
    if (!HelpTooltipMgr::Instance()->IsEnd()) HelpTooltipMgr::Instance()->Release();
    _window->TouchBackGround->SetActive(false);
}
