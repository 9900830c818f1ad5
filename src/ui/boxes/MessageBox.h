#pragma once

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "engine/world/Hold.h"
#include "engine/world/StaticEvent.h"

class ActorData;
class MessageBox_ActorSkillInfo;
class MessageBox_DailyTicket;
class MessageBox_Default;
class MessageBox_Desc;
class MessageBox_EquipCheck;
class MessageBox_RewardGroup;
class MessageBox_SliderMaterial;
class MessageBox_SlotIcon;

// One box on the screen, with a child for each kind of box it can be; the kinds have a class each.
// MessageBoxMgr takes boxes from the pool and fills them; the first answer closes them.
class MessageBox : public Component {
    DESCRIBED_COMPONENT
public:
    using Answer = Callback<void(bool)>;
    using HeroAnswer = Callback<void(bool, Shared<ActorData>)>;

    inline static StaticEvent<bool> eventMessageBoxActive;  // one came up, or was answered

    void SetResultFunction(const Answer& result) { _notifyMessage = result; }
    void SetResultFunction(const Answer& result, const Answer& third);
    void SetResultFunction(const HeroAnswer& result) { _notifyActorMessage = result; }
    void SetActorData(const Shared<ActorData>& hero);  // goes back with the hero answer
    // The back key answers with false. Otherwise it does nothing, in the whole game, until the box has gone.
    void SetEscape(bool on);

    void OnClick_Ok() { OnClickBtn(true); }
    void OnClick_Cancel() { OnClickBtn(false); }
    void OnClick_Thrid() { OnClickThird(true); }
    void OnEscapeProcess() { OnClickBtn(false); }
    void OnClickBtn(bool ok);
    void OnClickThird(bool ok);

    Ref<MessageBox_Default> messageDefault;
    Ref<MessageBox_SlotIcon> messageSlotIcon;
    Ref<MessageBox_ActorSkillInfo> MessageActorSkilinfo;
    Ref<MessageBox_RewardGroup> _messageBoxReward;
    Ref<MessageBox_EquipCheck> _messageBoxEquipCheck;
    Ref<MessageBox_DailyTicket> _messageBoxDailyTicket;
    Ref<MessageBox_SliderMaterial> _messageBoxSliderMaterial;
    Ref<MessageBox_Desc> _messageBoxDesc;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Close();
    void IgnoreEscape() {}

    Answer _notifyMessage;
    HeroAnswer _notifyActorMessage;
    Answer _notifyThirdMessage;
    Callback<void()> _escapeFunc;
    Hold _backKey;  // of a box that the key does not answer
    Shared<ActorData> _actorData;
};
