#include "core/loading/LoadPage_BattleIntro.h"

#include "engine/ui/Image.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/widgets/Tweens.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage_BattleIntro, LoadPage,
                   FIELDS(_progressArea, _prologueTxts, _showTextSpeed, _skipButton, _nextButton, _waitObj),
                   OPERATIONS(OnClickSkip, OnClickNext))

void LoadPage_BattleIntro::OnEnable() {
    TakeProgress(true);
    for (const Ref<SceneObject>& text : _prologueTxts) Helper_UI::SetActive(text, false);
    Helper_UI::SetActive(imageTarget, false);
}

bool LoadPage_BattleIntro::OpenLoadPage() {
    SetActive_LoadPage(static_cast<bool>(imageTarget));
    if (!imageTarget) return false;
    imageTarget->SetKeepsAspect(false);
    *_mapDoneReady = false;
    StartRoutine(OnProcess_Open());
    return true;
}

Routine LoadPage_BattleIntro::OnProcess_Open() {
    _bEndLoadingBattle = false;
    _bMoveToNext = false;
    Helper_UI::SetActive(_nextButton, false);
    StartRoutine(ShowPrologueTexts());
    co_await NextFrame();
    SendLoadPageBegin();
}

Routine LoadPage_BattleIntro::ShowPrologueTexts() {
    _bInShowPrologue = true;
    _bSkip = false;
    _bMoveToNext = false;
    for (const Ref<SceneObject>& object : {_skipButton, _nextButton, _waitObj})
        Helper_UI::SetActive(object, false);
    while (!_bEndLoadingBattle) co_await NextFrame();

    Helper_UI::SetActive(imageTarget, true);
    Helper_UI::SetActive(_progressArea, false);
    Helper_UI::SetActive(_skipButton, true);
    for (size_t i = 0; i < _prologueTxts.size(); ++i) {
        while (_bCheckSkip) co_await NextFrame();
        if (_bSkip) break;
        if (!_prologueTxts[i]) continue;
        Helper_UI::SetActive(_prologueTxts[i], true);
        co_await WaitSeconds(_showTextSpeed);
        if (i % 2 == 0) continue;
        Helper_UI::SetActive(_prologueTxts[i - 1], false);
        Helper_UI::SetActive(_prologueTxts[i], false);
    }
    while (_bCheckSkip) co_await NextFrame();

    _bInShowPrologue = false;
    Helper_UI::SetActive(_skipButton, false);
    if (!_bSkip) Helper_UI::SetActive(_nextButton, true);
}

void LoadPage_BattleIntro::CloseLoadPage() { StartRoutine(OnProcess_Close()); }

Routine LoadPage_BattleIntro::OnProcess_Close() {
    co_await NextFrame();
    while (!*_mapDoneReady) co_await NextFrame();
    _bEndLoadingBattle = true;
    while (!_bMoveToNext) {
        if (!_bInShowPrologue) {
            Helper_UI::SetActive(_nextButton, true);
            Helper_UI::SetActive(_waitObj, false);
        }
        co_await NextFrame();
    }
    SetActive_LoadPage(false);
    UIMgr::Instance()->RemoveRootIntroImage();
    _eventOnClosePrologue.Raise();
    SendLoadPageEnd();
}

void LoadPage_BattleIntro::OnClickSkip() {
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind<&LoadPage_BattleIntro::SkipConfrim>(this), Localized("ui_dialog_skip"),
        Localized("ui_dialog_skip_desc"), MessageButtonType::OK_CANCEL, true, {},
        {.ok = "ui_btn_yes", .cancel = "ui_btn_no"});
    _bCheckSkip = true;
}

void LoadPage_BattleIntro::SkipConfrim(bool isOk) {
    if (isOk) {
        _bSkip = _bMoveToNext = true;
        for (const Ref<SceneObject>& text : _prologueTxts) {
            if (!text) continue;
            text->SetActive(true);
            if (const Ref<TweenCanvasAlpha> fade = text->GetComponent<TweenCanvasAlpha>()) fade->SetToMax();
            text->SetActive(false);
        }
    }
    _bCheckSkip = false;
}

void LoadPage_BattleIntro::OnClickNext() { _bMoveToNext = true; }
