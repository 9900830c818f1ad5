#include "screens/heroes/widgets/ActorMarks.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/ActionCode.h"
#include "net/ErrorCode.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(ActorElementUI, ElementUI, FIELDS())
DESCRIBE_COMPONENT(ActorClassValue, Component, FIELDS(actorClass))
DESCRIBE_COMPONENT(ActorElementValue, Component, FIELDS(actorElement))
DESCRIBE_COMPONENT(ActorExp, Component, FIELDS(expType, expImage, exp1Text, exp2Text, expTextList))
DESCRIBE_COMPONENT(ActorLock, Component, FIELDS(btnLcok))

void ActorExp::SetCurExp(int32_t value) {
    _curExp = value;
    Init();
}

void ActorExp::Init() {
    if (expTextList.empty()) return;
    SetActive(true);
    SetExp();
    SetExpBar();
}

void ActorExp::SetActive(bool on) {
    const auto line = static_cast<size_t>(expType - 1);
    if (line < 2 && line < expTextList.size()) Helper_UI::SetActive(expTextList[line], on);
}

void ActorExp::SetExp() {
    if (expType == 1) Helper_UI::WriteGoods(exp1Text, _curExp);
}

void ActorExp::SetExpBar() {
    if (expImage)
        expImage->SetFill(_maxExp > 0 ? static_cast<float>(_curExp) / static_cast<float>(_maxExp) : 0);
}

void ActorLock::SetLock(bool on) { Helper_UI::SetToggleOn(btnLcok, on); }

bool ActorLock::IsToggleOn() const { return Helper_UI::IsToggleOn(btnLcok, false); }

void ActorLock::TryActorLock(uint64_t SerialID) {
    if (SerialID == 0)
        Helper_MsgBox::ShowError(ActionCode::Actor::Hero_lock, ErrorCode::Actor::invalid_actor_data);
}
