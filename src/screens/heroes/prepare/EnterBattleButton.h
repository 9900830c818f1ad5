#pragma once

#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "engine/world/Hold.h"
#include "screens/heroes/HeroScreenTypes.h"

class EnterBattleUIBase;
class EnterBattleUI_Normal;
class EnterBattleUI_Ticket;
class LobbyExtendArea_CombatPrepare;

// Starts the selected battle. Once the server has agreed it blocks touches and the back key, plays its face's
// animation, waits, and has the map loaded. The loading lifts the block; when it does not come to that, the
// button does.
class EnterBattleButton : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Callback<void()>& _sequence_start_func, float _sequence_time,
              const Ref<LobbyExtendArea_CombatPrepare>& combatprepare);
    void Reflash();  // chooses the face for the selected battle
    void SetEnterBattleUI(EnterBattleBtnType _type);
    void OnEnterBattle();
    void OnEndPrepareAni();  // for an animation that wants to go on early

    Ref<EnterBattleUI_Normal> normalTypeObj;
    Ref<EnterBattleUI_Ticket> ticketTypeObj;
    Callback<void()> eventEnterBattleFailed;  // the map is not being loaded

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ClearActive();
    Ref<EnterBattleUIBase> GetEnterBattleUIObj(EnterBattleBtnType _type) const;
    void OnEvent_StartBattle();
    Routine OnProcess_Prepare(float _delay_time);
    Routine OnProcess_EnterBattle();
    void LoadBattle();
    void RecoverUnlessLoading();
    void AllowInput(bool on);

    EnterBattleBtnType _curBtnType = EnterBattleBtnType::None;
    Callback<void()> _eventEnterBattleSequenceStart;
    float _enterBattleSequenceTime = 2;
    Ref<LobbyExtendArea_CombatPrepare> CombatPrepare;
    Hold _backKey;
    bool _isEntering = false;  // from the server's answer until the loading
};
