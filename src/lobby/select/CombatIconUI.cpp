#include "lobby/select/CombatIconUI.h"

#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "lobby/select/AdventureDataMgr.h"
#include "meta/rewards/RewardItem.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ScenarioIconNameUI, Component,
                   FIELDS(nameText, _txtName, lockNameText, _txtLockname, clearImg, rewardBGImg,
                          tenMapFirstClear))
DESCRIBE_COMPONENT(CombatIconUI, Component,
                   FIELDS(imgIcon, arrowImage, unlockImage, combatValueText, nameUI, notice, bonus, iconType,
                          iconImageScale, isChild))

void ScenarioIconNameUI::SetName(const std::string& name) {
    Helper_UI::Write(_txtName, name);
    Helper_UI::Write(_txtLockname, name);
}

void ScenarioIconNameUI::SetActiveNameTextObj(bool _is_lock) {
    Helper_UI::SetActive(nameText, !_is_lock);
    Helper_UI::SetActive(lockNameText, _is_lock);
}

void ScenarioIconNameUI::ClearFirstReward() {
    if (tenMapFirstClear) tenMapFirstClear->Clear();
    Helper_UI::SetActive(rewardBGImg, false);
    Helper_UI::SetActive(clearImg, false);
}

// ---- CombatIconUI ----

void CombatIconUI::OnPointerClick(const PointerEvent&) {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;  // it will show the selected battle
    if (isChild) {
        OnClickIcon();
    } else if (_isLock) {
        return Tell(iconType == CombatIconType::exploration            ? "ui_explore_no_area"
                    : GameDB::Instance()->FindBattleChapter(chapterID) ? "msgbox_scenario_unlock_desc"
                                                                       : "ui_comingsoon");
    } else {
        AdventureDataMgr::Instance()->SetEventSelectIcon(this);
    }
    eventTouch.Raise();
}

void CombatIconUI::SetIsLock(bool value) {
    _isLock = value;
    SetActiveLock(value);
}

void CombatIconUI::SetIsOn(bool value) {
    _isOn = value;
    if (iconType == CombatIconType::chapter || iconType == CombatIconType::exploration)
        Helper_UI::SetActive(arrowImage, value);
}

void CombatIconUI::SetActiveLock(bool _is_lock) {
    Helper_UI::SetActive(unlockImage, !_is_lock);
    if (nameUI) nameUI->SetActiveNameTextObj(_is_lock);
}

void CombatIconUI::SetChapterTxt(const std::string& txt) {
    if (nameUI) nameUI->SetName(txt);
}

void CombatIconUI::SetNotice(bool isOn) { Helper_UI::SetEnabled(notice, isOn); }
void CombatIconUI::SetBonus(bool isOn) { Helper_UI::SetActive(bonus, isOn); }

void CombatIconUI::SetCombatValue(int32_t _value) {
    if (!combatValueText) return;
    const std::string text = Helper_Account::ConvertGoodsNumber(_value);
    combatValueText->SetRich(text.find("color") != std::string::npos);
    combatValueText->SetText(text);
}

void CombatIconUI::SetIconImageScale(bool _isOn) {
    if (imgIcon) StartRoutine(OnProcess_Scale(_isOn ? iconImageScale : 1));
}

Routine CombatIconUI::OnProcess_Scale(float goal) {
    for (float factor = 0; factor < 1;) {
        factor = std::min(factor + Time::DeltaTime() / 0.2f, 1.0f);
        const float scale = ExtendMath::Lerp(imgIcon->GetTransform().GetLocalScale().x, goal, factor);
        imgIcon->GetTransform().SetLocalScale({scale, scale, scale});
        co_await NextFrame();
    }
}
