#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "battle/actor/ActorHandle.h"
#include "battle/combat/AttackTypes.h"
#include "battle/flow/BattleFinishType.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"

class ActorSkillData;
class Affect;
class AttackInfoAffect;
class AttackInfoBase;
struct StealAffectInfo;

// How often a unit has lately suffered the one kind of crowd control that wears off on it.
struct DiminishingCC {
    GDE_AffectType _affectType{};
    float _lastUpdateTime = 0;  // play time of the stage
    int32_t _count = 0;
};

// The affects of one unit: decides whether an offered one is applied, ticks them, keeps the one shield, and
// answers what state they leave the unit in. Removing an affect undoes it at once; it stays in the list, dead,
// until the end of the unit's next update. Only there is it released, since whatever ends an affect, a death
// above all, may be in the middle of using it.
class ActorAffect final : public ActorHandle {
public:
    using Attack = Shared<AttackInfoBase>;
    using Skill = Shared<ActorSkillData>;

    explicit ActorAffect(Actor& owner);
    ~ActorAffect() override;

    void Awake() override {}
    void Destory() override;
    bool Init() override;
    void Release() override;
    void Update(float dt) override;

    void OnChangedPause(bool pause);
    void OnDeadActor(const Ref<Actor>& dead);
    void OnFinishBattle(BattleFinishType finishType, bool isFinishMap);

    // ---- Applying ----

    // Tries the skill's three affects, or the one for its user. Answers for the last one that was tried.
    Shared<Affect> AddAffect(const Attack& curattackInfo, bool isCounterCasting, const Skill& skilldata,
                             bool isSelfTarget, HitType hittype, bool deadVictim);
    // One affect. Empty when it is refused; the attack's ResistType may tell why.
    Shared<Affect> AddAffect(const Attack& curattackInfo, bool isCounterCasting, const Skill& skilldata,
                             int32_t affectID, const std::vector<int32_t>& upgradeAffectID,
                             int32_t affectLevel);
    // Starts a follow-up without any test.
    bool AddAffect(const Shared<Affect>& affect, bool isCounterCasting);
    // Rolls for the affect that comes with a tick of `src`.
    Shared<Affect> AddOnWorkAffect(const Shared<AttackInfoAffect>& src);
    static bool CheckAffectProc(const AttackInfoBase& attackInfo, GDE_AffectProcType procType,
                                bool selfTarget, HitType hittype, bool deadVictim);

    // ---- Removing ----

    void Add_RemoveQueue(Shared<Affect> affect);
    void ExecuteRemoveQueue();
    void RemoveAffectAll();  // follow-ups start and stay, unless the unit is dead
    // Each answers how many went; 0 asks for all. The first picks at random, the others the newest.
    int32_t EraseBuffDebuff(int32_t tryNum);
    int32_t EraseBuff(int32_t tryRemoveCount);
    int32_t EraseDebuff(int32_t tryRemoveCount);
    void EraseSleep();
    // What the last EraseBuff took; of use until this unit's next update.
    const std::vector<StealAffectInfo>& DispellAffectList() const { return _dispellAffectList; }

    void UseAffectStack(const Shared<Affect>& affect, int32_t stack);
    void ConsumeCountWithAttack(const Skill& skilldata, int32_t curFireSkillCount);
    void ConsumeCount(GDE_AffectCountType countType);

    // ---- The shield ----

    const Shared<Affect>& shieldAffect() const { return _shieldAffect; }
    int32_t ShieldEnergy() const;
    void SetShieldEnergy(int32_t energy);
    int32_t PhysicalShiledEnergy() const;
    int32_t MagicalShiledEnergy() const;
    int32_t AllHitShield() const;
    bool HasAbsoluteAllShield() const;
    bool HasAllHitCountShield() const { return AllHitShield() > 0; }
    bool HasAbsolutePhysicalShield() const;
    bool HasAbsoluteMagicalShield() const;

    // ---- Conditions: counted, so that they may be asked at every step ----

    bool HasConditionByConditionType(GDE_ConditionType condition) const;
    bool HasMesCondition() const;
    bool HasDontMoveCondition() const;
    bool HasDontAttackCondition() const { return HasMesCondition(); }
    bool HasDontSkillCondition() const;
    bool HasDontEnergyChargingTime() const;
    bool HasDontAttackMeCondition() const { return false; }
    bool IsResistDmg() const;
    Ref<Actor> GetTauntTarget() const;

    // ---- The list ----

    const std::vector<Shared<Affect>>& affectList() const { return _affectList; }
    // These see living affects only.
    bool HasCC() const;
    Shared<Affect> GetBuffProtect() const;  // empty unless its protector can step in
    Shared<Affect> GetAffect(int32_t affectID) const;
    Shared<Affect> GetAffect(const AttackInfoAffect& info) const;
    Shared<Affect> FindAffect_ByConditionType(GDE_ConditionType condition) const;
    // These count the dead as well.
    int32_t GetNumAffectOf(GDE_ConditionType condition) const;
    int32_t GetNumBadCondtion() const;

    float ratioMultiplyAniSpeed = 1;

private:
    bool CanTakeAffects() const;
    bool PassesDefences(AttackInfoBase& source, const AttackInfoAffect& info, float& ratio);
    bool FindsRoom(const AttackInfoAffect& info, float ratio, Shared<Affect>& stacked);
    bool PassesTenacity(AttackInfoBase& source, const AttackInfoAffect& info, float ratio);
    bool IsImmune_CC(GDE_AffectType type, GDE_ConditionType condition);
    bool IsResistBadCondition(GDE_AffectType type);
    bool ProcessDiminishing(GDE_AffectType type, float& ratio);
    bool ProcessTenacityImmune(const AttackInfoAffect& info, float ratio) const;
    bool HasSameConditionTypeAffect(GDE_AffectType type, GDE_ConditionType condition, float duration);
    void ReserveTriggerAffect(Affect& holder, const Attack& source, const Skill& skilldata);
    void TakeEffect(const Shared<Affect>& affect, Ref<Actor> taunter, bool isNew, bool isCounterCasting);
    void RefreshShield(const Shared<Affect>& affect);
    void CheckMesCondition(GDE_AffectType type, GDE_ConditionType condition, bool isCounterCasting,
                           const Ref<Actor>& attacker);
    void PrintInfluence(const std::string& text);
    void PrintInfluence(GDE_ConditionType condition);

    void TickAffects(float dt);
    void ReleaseEndedAffects();
    template <class Test> int32_t QueueNewest(int32_t limit, const Test& isTaken);
    GDE_ConditionType ShieldCondition() const;
    bool IsShieldAbsolute() const;

    std::vector<Shared<Affect>> _affectList;      // in order of application
    std::vector<Shared<Affect>> _tempAffectList;  // those that are being ticked
    std::vector<Shared<Affect>> _reserveRemoveAffectList;
    std::vector<Shared<Affect>> _endedAffectList;  // off the list, not yet released
    std::vector<StealAffectInfo> _dispellAffectList;
    std::array<int32_t, static_cast<size_t>(GDE_ConditionType::End)> _conditionCounter{};
    bool _pause = false;
    Shared<Affect> _shieldAffect;
    std::optional<DiminishingCC> _diminishingCC;
};
