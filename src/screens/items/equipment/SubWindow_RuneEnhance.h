#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/tables/DesignEnums.h"
#include "engine/math/Color32.h"
#include "screens/items/equipment/RuneEnhanceTypes.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

class ActorClassUI;
class GrayUI;
class LocalizeString;
class RuneItem;
class ScrollContent_RuneItem;
class ToggleGroupUI;
class TooltipData_Skill;
class UI_RuneItem;
class UIAssetIcon;
struct ProgramSkillScript;
struct ReplyOutcome;

// Where the tries that the tower grants are spent, each on one rune. They belong to the floor on which they
// were won, so the window cannot be left while one of them can be used, unless the server has refused it.
class SubWindow_RuneEnhance : public SubWindow {
    DESCRIBED_COMPONENT
public:
    using Rune = Shared<RuneItem>;

    void Init();
    RuneEnhanceState curState() const { return _curState; }

    // ---- The list ----

    void OnClickToggle(int32_t prev_index, int32_t cur_index, Ref<ToggleGroupUI> groupUI);
    void SetCurTab(RuneEnhanceTab tab, bool bForceUpdate);
    std::vector<Rune>& GetRuneItems(RuneEnhanceTab tab);
    void UpdateRuneItemScroll();
    void SelectItem(Ref<UI_RuneItem> uiitem);  // or none; ignored while a try is under way

    // ---- Trying ----

    void SetCurState(RuneEnhanceState state, Rune data, bool bForce);
    void OnClickUpgrade();
    void OnRuneUpgradeResult(bool bSuccess, Rune item, int32_t prevLevel);
    void OnClickCloseResult();
    static bool IsUpgradeZeroRate();   // no rune has a chance
    void closeRuneEnchant(bool isok);  // gives the tries up

    // ---- Words and colours ----

    static std::string GetUpgradeDesc(const Rune& rune);  // its effect at the next level, if it has one
    static std::string GetUpgradeDesc2(const Rune& rune);
    static std::string GetActorName(GDE_ActorClassType classType);  // a text key
    static Color32 GetStyle_Color(GDE_ActorClassType classType, GDE_SkillTalentType style);
    static std::string GetRateColor(int32_t rate);
    void OnChangeUpgradeProbability(int32_t rate);
    void OnChangeUpgradeCount(int32_t count);

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::runeEnhance; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    void OnUpdate() override;

private:
    void OnRuneScrollUpdateItem(int32_t item_index, Ref<UI_RuneItem> uiitem);
    bool IsTrying() const;
    bool CanBeLeft() const;
    void ShowState();
    void ShowRune();
    void ShowTargetSkill(const ProgramSkillScript& skill);
    void RecvPacket(const ReplyOutcome& reply);
    void RecvClosePacket(const ReplyOutcome& reply);

    Ref<ScrollContent_RuneItem> _runeItemScroll;
    Ref<SceneObject> _emptyNote;
    Ref<ToggleGroupUI> _toggleGroup;
    Ref<SceneObject> _OnNoSelected, _OnSelected, _OnWaitingResult, _OnSuccess, _OnFail, _OnNoCount;
    Ref<Button> _btnUpgrade;
    Ref<Button> _btnClose;
    Ref<GrayUI> upgradeBtnGray;
    Ref<UI_RuneItem> _curItemUI;
    Ref<UIAssetIcon> _imgTargetSkill;
    Ref<TooltipData_Skill> _tooltip;
    Ref<Text> _txtCurItemName, _txtCurItemAbility, _txtCurItemAbility_2, _txtCurItemTargetSkill;
    Ref<Text> _txtSuccessProbability, _txtEnhanceButton, _txtNoSelectButton;
    Ref<LocalizeString> _txtAbilityLevel;
    Ref<SceneObject> actorStyleObj;
    Ref<ActorClassUI> actorStyleImg;
    Ref<LocalizeString> actorStyleTxt;
    Ref<LocalizeString> actorNameTxt;

    RuneEnhanceTab _curTab{};
    RuneEnhanceState _curState{};
    Rune _curitem;
    float _endShowingTime = 0;
    bool _wasRefused = false;                                  // the last try; the server may never take one
    std::map<RuneEnhanceTab, std::vector<Rune>> _runeitemDic;  // until the next Init
};
