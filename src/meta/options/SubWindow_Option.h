#pragma once

#include <vector>

#include "engine/world/Hold.h"
#include "engine/world/Lasting.h"
#include "ui/windows/SubWindow.h"

class BattleStage;
class OptionUI_Account;
class OptionUI_Game;
class OptionUI_Language;
class ToggleGroupUI;

// The options: tabs in the lobby, and in a battle its pause, a single panel for which the game's clock stands
// still.
class SubWindow_Option : public SubWindow {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(OptionTapType, int32_t, Account = 0, Game, Language)

    inline static Lasting<OptionTapType> selectedOptionTapType{OptionTapType::Game};  // where they open next

    void PushToggleObject(const Ref<Component>& panel);
    void RefrashOptionTap();
    void CloseOptionTab();
    void OnChangedOptionTap(int32_t prev_index, int32_t cur_index, Ref<ToggleGroupUI> groupUI);
    void CloseInGameOption() { CloseWindow(); }
    void OnClickOpenDevWindow();

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::option; }
    void InitWindow() override;
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void ShowTabs();
    void ShowPause();

    Ref<ToggleGroupUI> optionTap;
    Ref<SceneObject> tabObj;
    Ref<OptionUI_Account> optionAccount;
    Ref<OptionUI_Game> optionGame;
    Ref<OptionUI_Language> optionLanguage;
    Ref<SceneObject> _devBtn;
    Ref<OptionUI_Game> optionInGame;
    Ref<BattleStage> _pausedStage;
    Hold _pause;
    std::vector<Ref<SceneObject>> _toggleObjList;  // by tab
};
