#include "meta/options/SubWindow_Option.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "meta/options/OptionUI_Account.h"
#include "meta/options/OptionUI_Game.h"
#include "meta/options/OptionUI_Language.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_Option, SubWindow,
                   FIELDS(optionTap, tabObj, optionAccount, optionGame, optionInGame, optionLanguage,
                          _devBtn),
                   OPERATIONS(CloseInGameOption, OnClickOpenDevWindow))

// A stage outlasts its battle: behind the result and the next preparation there is nothing to pause or give up.
static Ref<BattleStage> StageOnShow() {
    for (const WindowType type : {WindowType::combatPrepare, WindowType::winReward, WindowType::lose})
        if (UIMgr::Instance()->IsOpenWindowList(type)) return nullptr;
    return CurStage();
}

void SubWindow_Option::InitWindow() {
    PushToggleObject(optionAccount);
    PushToggleObject(optionGame);
    PushToggleObject(optionLanguage);
}

void SubWindow_Option::PushToggleObject(const Ref<Component>& panel) {
    _toggleObjList.push_back(panel ? panel->GetObject() : nullptr);
}

Routine SubWindow_Option::OnProcess_Open() {
    Helper_UI::SetActive(_devBtn, false);
    _pausedStage = StageOnShow();
    if (const Ref<BattleStage> stage = _pausedStage) {
        ShowPause();
        // First, since the panels slide in the game's time.
        if (stage->CurBattleUI) co_await stage->CurBattleUI->HideBattleUI(false);
        _pause = stage->PauseClock();
    } else {
        ShowTabs();
    }
    ListenWhileOpen(ToggleGroupUI::eventClickToggle, Bind<&SubWindow_Option::OnChangedOptionTap>(this));
}

Routine SubWindow_Option::OnProcess_Close() {
    _pause = nullptr;
    if (_pausedStage && _pausedStage->CurBattleUI) _pausedStage->CurBattleUI->SetHideObject(true);
    Helper_UI::SetActive(tabObj, false);
    Helper_UI::SetActive(optionInGame, false);
    co_return;
}

void SubWindow_Option::ShowPause() {
    CloseOptionTab();
    Helper_UI::SetActive(tabObj, false);
    if (!optionInGame) return;
    optionInGame->InitRegionName();
    optionInGame->InitStageDifficult();
    optionInGame->InitTrophies();
    Helper_UI::SetActive(optionInGame, true);
}

void SubWindow_Option::ShowTabs() {
    Helper_UI::SetActive(optionInGame, false);
    if (optionTap) optionTap->SetToggleOnIndex(ToInt(*selectedOptionTapType));
    Helper_UI::SetActive(tabObj, true);
    RefrashOptionTap();
}

void SubWindow_Option::OnChangedOptionTap(int32_t, int32_t cur_index, Ref<ToggleGroupUI> groupUI) {
    if (groupUI != optionTap) return;
    *selectedOptionTapType = OptionTapType(cur_index);
    RefrashOptionTap();
}

void SubWindow_Option::RefrashOptionTap() {
    for (size_t i = 0; i < _toggleObjList.size(); ++i)
        Helper_UI::SetActive(_toggleObjList[i], i == static_cast<size_t>(*selectedOptionTapType));
}

void SubWindow_Option::CloseOptionTab() {
    for (const Ref<SceneObject>& panel : _toggleObjList) Helper_UI::SetActive(panel, false);
}

void SubWindow_Option::OnClickOpenDevWindow() {
    UIMgr::Instance()->CloseOpenSubWindow(nullptr, true);
    UIMgr::Instance()->OpenSubWindow(SubWindowType::devwindow);
}
