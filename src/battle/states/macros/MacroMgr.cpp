#include "battle/states/macros/MacroMgr.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/macros/MacroDefenseSkillMgr.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/storage/SkillMacro.h"
#include "data/GameDB.h"

static int32_t NumberOf(const Ref<Actor>& unit) { return unit ? unit->GetMacroIndex() : 0; }

int32_t Macro_CompareIndex::Compare(const Ref<Actor>& left, const Ref<Actor>& right) {
    return (NumberOf(left) > NumberOf(right)) - (NumberOf(left) < NumberOf(right));
}

void Macro_CompareIndex::Sort(ActorRefs& units) {
    std::ranges::stable_sort(units,
                             [](const Ref<Actor>& a, const Ref<Actor>& b) { return Compare(a, b) < 0; });
}

bool MacroMgr::TryMacroActorRegister(int32_t position) {
    if (std::erase(_macroSlotList, position) > 0) return false;
    _macroSlotList.push_back(position);
    return true;
}

bool MacroMgr::IsVaildTeam(int32_t position) const {
    return std::ranges::count(_macroSlotList, position) > 0;
}

int32_t MacroMgr::LoadMacroIndex(int32_t position) const {
    return std::max(DataStorage::SkillMacro::LoadMacroIndex(position), 0);
}

void MacroMgr::SaveMacroIndex(int32_t position, int32_t number, uint64_t serial) {
    DataStorage::SkillMacro::SaveMacroIndex(position, number);
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (const Ref<Actor> unit = serial != 0 && stage ? stage->FindPlayerBySerialID(serial) : nullptr)
        unit->SetMacroIndex(number);
}

bool MacroMgr::CheckMacroSetting() {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage || std::ranges::any_of(stage->GetActorList(ActorType::Player), NumberOf)) return true;
    IsMacro = false;
    return false;
}

void MacroMgr::InitPlayerListRegister(const Ref<BattleStage>& stage) {
    _curBattleStage = stage;
    if (!stage) return;
    for (const Ref<Actor>& unit : stage->GetActorList(ActorType::Player)) RegisteUserEvent(unit);
}

void MacroMgr::RegisteUserEvent(const Ref<Actor>& unit) {
    if (!unit) return;
    UnregisteEvent(unit);  // every closing of the panel comes here
    unit->eventHandle().eventChangeCanuseActiveSkill.Add(Bind<&MacroMgr::OnChangeUserActiveSkillState>(this));
    unit->eventHandle().eventDie.Add(Bind<&MacroMgr::OnDieActor>(this));
}

void MacroMgr::RegisteDefenseEvent(const Ref<Actor>& unit) {
    if (!unit || !Helper_Macro::IsAbleSingleArenaDefenseMacro(BattleDataMgr::Instance()->selectedMapType()))
        return;
    UnregisteEvent(unit);
    unit->eventHandle().eventChangeCanuseActiveSkill.Add(
        Bind<&MacroMgr::OnChangeDefenseActiveSkillState>(this));
    unit->eventHandle().eventDie.Add(Bind<&MacroMgr::OnDieActor>(this));
}

void MacroMgr::UnregisteEvent(const ActorRefs& units) {
    for (const Ref<Actor>& unit : units) UnregisteEvent(unit);
}

void MacroMgr::UnregisteEvent(const Ref<Actor>& unit) {
    if (!unit) return;
    ActorEventHandle& events = unit->eventHandle();
    events.eventChangeCanuseActiveSkill.Remove(Bind<&MacroMgr::OnChangeUserActiveSkillState>(this));
    events.eventChangeCanuseActiveSkill.Remove(Bind<&MacroMgr::OnChangeDefenseActiveSkillState>(this));
    events.eventDie.Remove(Bind<&MacroMgr::OnDieActor>(this));
}

void MacroMgr::FinishBattle() {
    MacroDefenseSkillMgr& defense = *MacroDefenseSkillMgr::Instance();
    if (_curBattleStage) {
        UnregisteEvent(_curBattleStage->GetActorList(ActorType::Player));
        UnregisteEvent(defense.DefenseActors);
    }
    defense.IsEnemyAutoBattle = defense.IsGuildSiegeAutoBattle = false;
    defense.TeamBattleIndex = 0;
}

void MacroMgr::OnChangeUserActiveSkillState(bool isActive) {
    if (!IsUserMacroCheck(isActive)) return;
    _checking = true;
    AutoSkill_Process(_compareActorList);
    _checking = false;
}

void MacroMgr::OnChangeDefenseActiveSkillState(bool isActive) {
    if (!IsDefenseMacroCheck(isActive)) return;
    _defenseCheck = true;
    AutoSkill_Process(MacroDefenseSkillMgr::Instance()->DefenseActors);
    _defenseCheck = false;
}

static bool PaysForSkill(float teamEnergy) {
    return teamEnergy >= static_cast<float>(GameDB::ActiveSkillEnergyCost);
}

bool MacroMgr::IsUserMacroCheck(bool isActive) {
    if (_checking || !isActive || !BattleDataMgr::Instance()->control->isAutoBattle()) return false;
    CheckMacroSetting();
    return IsMacro && _curBattleStage && PaysForSkill(_curBattleStage->Player_Energy()) && GetCompareList();
}

bool MacroMgr::IsDefenseMacroCheck(bool isActive) const {
    if (!isActive || _defenseCheck || !_curBattleStage || !PaysForSkill(_curBattleStage->Enemy_Energy()))
        return false;
    const MacroDefenseSkillMgr& defense = *MacroDefenseSkillMgr::Instance();
    return defense.IsEnemyAutoBattle || defense.IsEnemyTeamOnAuto() || defense.IsGuildSiegeAutoBattle;
}

bool MacroMgr::GetCompareList() {
    _compareActorList.clear();
    if (!_curBattleStage) return false;
    SkillTargetFinder::AddValidActors(_compareActorList, _curBattleStage->GetActorList(ActorType::Player),
                                      ActorFlag::None);
    Macro_CompareIndex::Sort(_compareActorList);
    return true;
}

void MacroMgr::AutoSkill_Process(ActorRefs units) {
    Macro_CompareIndex::Sort(units);
    const auto first = std::ranges::find_if(units, NumberOf);
    if (first == units.end() || !WaitForMe(**first)) return;

    ActorSkill& skills = (*first)->actorSkill();
    const Shared<SkillInfo> next = ActorSkill::GetNextSkillBasedCool(skills.ActiveSkillList());
    if (!next || skills.GetReserveSkill()) return;  // the player's own choice stands
    skills.SetReserveSkill(next);
    (*first)->eventHandle().OnReserveSkill(next);
}

bool MacroMgr::WaitForMe(Actor& unit) {
    if (unit.actorAffect().HasDontSkillCondition()) return false;
    using enum ActorStateType;
    const ActorStateType state = unit.curState;
    return unit.isMoving() || state == Idle || state == Attack || state == Skill || state == Struck ||
           state == DownStruck;
}

void Helper_Macro::UserActorChangeMacroSetting(const Ref<Actor>& _actor, const Ref<Actor>& _dieActor) {
    if (_actor && _dieActor) _actor->SetMacroIndex(_dieActor->GetMacroIndex());
}

void Helper_Macro::DefenseTeamChangeMacroSetting(const Ref<Actor>& _actor, const Ref<Actor>& _dieActor) {
    if (!_actor || !_dieActor) return;
    _actor->SetMacroIndex(_dieActor->GetMacroIndex());
    ActorRefs& units = MacroDefenseSkillMgr::Instance()->DefenseActors;
    std::erase(units, _dieActor);
    if (std::ranges::count(units, _actor) == 0) units.push_back(_actor);
    MacroMgr::Instance()->RegisteDefenseEvent(_actor);
}

bool Helper_Macro::IsAbleSingleArenaDefenseMacro(GDE_MapType _map_type) {
    return _map_type == GDE_MapType::Arena && MacroDefenseSkillMgr::Instance()->IsEnemyAutoBattle;
}
