/*
 * Runs one box from its setup to its reset. The setters store the answers and what the back key
 * does, a button ends in OnClickBtn or OnClickThird, and Close hands the object to MessageBoxMgr.
 * Switching the object off there triggers OnDisable, which undoes the setup, so the same box can
 * serve the next question.
 */
#include "ui/boxes/MessageBox.h"

#include <utility>

#include "core/managers/GameMgr.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/boxes/MessageBox_ActorSkillInfo.h"
#include "ui/boxes/MessageBox_DailyTicket.h"
#include "ui/boxes/MessageBox_Default.h"
#include "ui/boxes/MessageBox_Desc.h"
#include "ui/boxes/MessageBox_Groups.h"
#include "ui/boxes/MessageBox_SliderMaterial.h"
#include "ui/boxes/MessageBox_Slot.h"

DESCRIBE_COMPONENT(MessageBox, Component,
                   FIELDS(messageDefault, messageSlotIcon, MessageActorSkilinfo, _messageBoxReward,
                          _messageBoxEquipCheck, _messageBoxDailyTicket, _messageBoxSliderMaterial,
                          _messageBoxDesc),
                   OPERATIONS(OnClick_Ok, OnClick_Cancel, OnClick_Thrid))

void MessageBox::SetResultFunction(const Answer& result, const Answer& third) {
    _notifyMessage = result;
    _notifyThirdMessage = third;
}

void MessageBox::SetActorData(const Shared<ActorData>& hero) { _actorData = hero; }

void MessageBox::SetEscape(bool on) {
    _backKey = on ? nullptr : GameMgr::HoldEscapeKey();
    // Also without an answer it covers the boxes beneath.
    if (on)
        _escapeFunc = Bind<&MessageBox::OnEscapeProcess>(this);
    else
        _escapeFunc = Bind<&MessageBox::IgnoreEscape>(this);
    // OnDisable pops with this same field, so it has to keep the pushed callback until then.
    GameMgr::PushEscapeFunc(_escapeFunc);
}

void MessageBox::OnClickBtn(bool ok) {
    // The member is emptied before the call, so the same answer cannot run twice if the callback
    // leads back here.
    std::exchange(_notifyMessage, nullptr)(ok);
    if (_notifyActorMessage && _actorData)
        std::exchange(_notifyActorMessage, nullptr)(ok, std::exchange(_actorData, nullptr));
    Close();
}

void MessageBox::OnClickThird(bool ok) {
    std::exchange(_notifyThirdMessage, nullptr)(ok);
    Close();
}

void MessageBox::Close() {
    eventMessageBoxActive.Raise(false);
    MessageBoxMgr::Instance()->UnloadMsgBox(GetObject());
}

void MessageBox::OnEnable() { eventMessageBoxActive.Raise(true); }

// The next question must find nothing of this one.
void MessageBox::OnDisable() {
    GameMgr::PopEscapeFunc(_escapeFunc);
    _escapeFunc = nullptr;
    _backKey = nullptr;
    _notifyMessage = nullptr;
    _notifyThirdMessage = nullptr;
    _notifyActorMessage = nullptr;
    _actorData = nullptr;
    // The child of the last kind is switched off, or the next question could show two kinds at
    // once.
    for (const Ref<MessageBoxUI>& kind : GetObject()->GetComponentsInChildren<MessageBoxUI>(true)) {
        kind->GetObject()->SetActive(false);
        kind->ClearBtn();
    }
}
