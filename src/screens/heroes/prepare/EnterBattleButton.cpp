/*
 * Takes a battle from the tap to the loading of its map. Enabling picks a face and listens for the
 * start event; a tap only asks for the start, and the event sets off the chain of face animation,
 * sequence callback, wait and load. _isEntering is the state they share: it is set when the chain
 * starts, and whichever clears it first, the end of the chain or OnDisable(), decides how the
 * attempt ends. Init() supplies the callback and the wait for the chain.
 */
#include "screens/heroes/prepare/EnterBattleButton.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"
#include "screens/heroes/prepare/EnterBattleUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(EnterBattleButton, Component, FIELDS(normalTypeObj, ticketTypeObj),
                   OPERATIONS(OnEnterBattle, OnEndPrepareAni))

void EnterBattleButton::Init(const Callback<void()>& _sequence_start_func, float _sequence_time,
                             const Ref<LobbyExtendArea_CombatPrepare>& combatprepare) {
    _eventEnterBattleSequenceStart = _sequence_start_func;
    _enterBattleSequenceTime = _sequence_time;
    CombatPrepare = combatprepare;
}

void EnterBattleButton::OnEnable() {
    Reflash();
    Listen(BattleHandle::eventRecvStartBattle, Bind<&EnterBattleButton::OnEvent_StartBattle>(this));
}

void EnterBattleButton::OnDisable() {
    // Cleared first, so that the recovery below finds no face to reset, and the next OnEnable()
    // sees a change of type and sets its face up afresh.
    _curBtnType = EnterBattleBtnType::None;
    // Hidden in the middle of the sequence, which ends with that.
    if (!std::exchange(_isEntering, false) || UIMgr::IsQuitting()) return;
    if (const auto battle = BattleDataMgr::Instance()->selectedBattleHandle()) battle->GiveUpStart();
    RecoverUnlessLoading();
}

// ---- Faces ----

void EnterBattleButton::Reflash() {
    using enum GDE_MapType;
    constexpr GDE_MapType withTicket[] = {AdventureHard, DailyEquipExp, Tower, DailyTalentPoint, DailyGold};
    const bool needsTicket = std::ranges::count(withTicket, BattleDataMgr::Instance()->selectedMapType()) > 0;
    SetEnterBattleUI(needsTicket ? EnterBattleBtnType::Ticket : EnterBattleBtnType::Normal);
}

void EnterBattleButton::SetEnterBattleUI(EnterBattleBtnType _type) {
    if (_type == _curBtnType) return;
    _curBtnType = _type;
    ClearActive();
    const Ref<EnterBattleUIBase> face = GetEnterBattleUIObj(_type);
    if (!face) return;
    face->Show(true);
    face->Init();
}

void EnterBattleButton::ClearActive() {
    if (normalTypeObj) normalTypeObj->Show(false);
    if (ticketTypeObj) ticketTypeObj->Show(false);
}

Ref<EnterBattleUIBase> EnterBattleButton::GetEnterBattleUIObj(EnterBattleBtnType _type) const {
    switch (_type) {
        case EnterBattleBtnType::Normal: return normalTypeObj;
        case EnterBattleBtnType::Ticket: return ticketTypeObj;
        default: return nullptr;
    }
}

// ---- Into battle ----

void EnterBattleButton::OnEnterBattle() {
    if (CombatPrepare && CombatPrepare->IsAsyncLoading()) return;
    SelectedBattle().TryStartBattle(false, true);
}

void EnterBattleButton::OnEvent_StartBattle() {
    const Ref<EnterBattleUIBase> face = GetEnterBattleUIObj(_curBtnType);
    // Without a face or a canvas group there is nothing to animate or block, so the map is loaded
    // at once and _isEntering stays false.
    if (!face || !UIMgr::Instance()->uiCanvasGroup()) return LoadBattle();
    _isEntering = true;
    AllowInput(false);
    face->Execute();
    StartRoutine(OnProcess_Prepare(face->aniDelayTime));
}

Routine EnterBattleButton::OnProcess_Prepare(float _delay_time) {
    // A delay of 0, as on the normal face, is no wait at all. A ticket clip of 1.5 seconds,
    // followed by the default 2 of the sequence, loads after 3.5.
    if (_delay_time > 0) co_await WaitSeconds(_delay_time);
    OnEndPrepareAni();
}

void EnterBattleButton::OnEndPrepareAni() { StartRoutine(OnProcess_EnterBattle()); }

Routine EnterBattleButton::OnProcess_EnterBattle() {
    _eventEnterBattleSequenceStart();
    if (_enterBattleSequenceTime > 0) co_await WaitSeconds(_enterBattleSequenceTime);
    if (std::exchange(_isEntering, false)) LoadBattle();  // once, though an animation may have asked too
}

void EnterBattleButton::LoadBattle() {
    // Lets go of the back key before the start, while touches stay blocked until the loading or
    // the recovery frees them.
    _backKey = nullptr;
    SelectedBattle().DoStartBattle();
    RecoverUnlessLoading();
}

void EnterBattleButton::RecoverUnlessLoading() {
    // Relies on DoStartBattle() having raised IsLoading by the time it returns; otherwise the
    // start counts as failed and input comes back.
    if (LoadTaskMgr::Instance()->IsLoading) return;
    AllowInput(true);
    if (const Ref<EnterBattleUIBase> face = GetEnterBattleUIObj(_curBtnType)) face->Init();
    eventEnterBattleFailed();
}

void EnterBattleButton::AllowInput(bool on) {
    UIMgr::Instance()->SetCanvasGroup(on);
    _backKey = on ? nullptr : GameMgr::HoldEscapeKey();
}
