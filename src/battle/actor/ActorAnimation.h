#pragma once

#include <array>

#include "battle/actor/ActorHandle.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"

class ActorModelController;
class AttackInfoAffect;
struct AnimEvent;

// Plays a unit's animations for its states and moves them on with the battle's step. Events that come due are
// queued by kind: the event hub shows effects and sounds at once, hits and projectiles wait for the skill to pop
// them.
class ActorAnimation final : public ActorHandle {
public:
    explicit ActorAnimation(Actor& owner);

    bool Init() override;
    void Release() override;
    void Update(float dt) override;

    // A sync id below 0 plays without events. False without a model or clip; it then counts as over at once.
    bool PlayAnimation(ANIM_STATE eState, float fSpeed = 1, int32_t syncID = -1, float start_normal_time = 0,
                       float end_normal_time = 1, float fadetime = 0.2f);
    void RefreshModelController(ANIM_STATE state);  // after the model was exchanged; END plays nothing

    // ---- Events ----

    // The oldest of that kind, or empty. A hit or projectile shakes the camera as it says.
    DataRef<AnimEvent> PopEvent(ANIMEVENT_TYPE kind, bool& isFirstHit, bool& isLastHit);
    DataRef<AnimEvent> PopEvent_BySkillFireType(GDE_SkillFireType fireType, bool& isFirstHit,
                                                ANIMEVENT_TYPE& kind, bool& isLastHit);
    void ClearEventStack();  // also ends the screen effects that the clip would have ended later
    bool IsAleadyPop_AttackSync() const;
    bool IsHaveRemainedAttackSync() const;
    int32_t GetTotalEventCount(ANIMEVENT_TYPE kind) const;
    int32_t GetTotalEventCount(ANIM_STATE state, ANIMEVENT_TYPE kind) const;

    // ---- The clip ----

    bool IsExistAnimation(ANIM_STATE state) const;
    ANIM_STATE GetCurAnimState() const;  // IDLE without a model
    void SetCurAniSpeed(float speed);
    float CurrentAniSpeed() const;
    bool IsAlmostEnd() const;  // never for a clip that loops; always without a model
    bool IsAlmostEnd(float ratio) const;
    int32_t GetCurLoopIndexWithTime() const;
    int32_t GetCurLoopIndex() const { return _curSyncLoopCount; }
    void SetCurLoopIndex(int32_t index) { _curSyncLoopCount = index; }

    bool IsPause() const { return _pause || _pause_for_stone; }
    bool pause_for_stone() const { return _pause_for_stone; }
    void SetPauseForStone(bool pause);

    void OnChangedPause(bool pause);
    void OnChangedAffect(const Shared<AttackInfoAffect>& affect, uint32_t serial, bool isAdd);
    void OnAnimSyncEvent(DataRef<AnimEvent> event);

private:
    static constexpr size_t kindCount = static_cast<size_t>(ANIMEVENT_TYPE::Unknown);

    void BindModel();
    void UnbindModel();
    void ApplyPause();
    void ApplyAffectSpeed();
    void EndScreenEffects();

    Ref<ActorModelController> _modelController;
    Listening _followingModel;
    std::array<DataRows<AnimEvent>, kindCount> _eventStackArray;  // oldest first
    std::array<int32_t, kindCount> _EventPopIndex{};              // pops since the last clear
    bool _isClipReplaced = false;  // by the idling of a new model: what a state waits for is over
    bool _pause = false;
    bool _pause_for_stone = false;
    int32_t _curSyncLoopCount = 0;
};
