#include "battle/states/macros/MacroActorInfo.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/macros/MacroActorSkillSlot.h"
#include "battle/states/macros/MacroDefenseSkillMgr.h"
#include "battle/states/macros/MacroMgr.h"
#include "core/storage/SkillMacro.h"
#include "data/tables/ActorTables.h"
#include "engine/ui/Toggle.h"
#include "engine/world/SceneObject.h"

DESCRIBE_COMPONENT(MacroActorInfo, Component, FIELDS(_skill_slot, Toggles, _SkillSelect),
                   OPERATIONS(SetMacro, OnClick_MacroTeam))
DESCRIBE_COMPONENT(MacroActorInfo_Play, MacroActorInfo, FIELDS())
DESCRIBE_COMPONENT(MacroActorInfo_Defense, MacroActorInfo, FIELDS())

void MacroActorInfo::OnEnable() {
    MacroHighLight();
    InitToggle();
}

void MacroActorInfo::TryMacroTeamRegister(const Slot&) {
    UpdateMacroIndex();
    MacroHighLight();
}

void MacroActorInfo::InitSkillSlot() {
    ClearSkillSlot();
    SetSlotIndex();
    auto position = static_cast<int32_t>(_skill_slot.size());
    for (const MacroSlot& hero : PlayerList) {
        const Slot slot = GetSkillSlot(--position);
        if (!slot || !hero.IsValid()) continue;
        slot->InitSlot(hero.GetSerialID(), hero.GetActorScript()->ActorClassType,
                       hero.GetActorScript()->IconPath);
        MacroActorSetting(slot, position);
    }
    MacroHighLight();
}

void MacroActorInfo::ClearSkillSlot() {
    for (const Slot& slot : _skill_slot) slot->Clear();
}

void MacroActorInfo::SetSlotIndex() {
    for (int32_t position = 0; const Slot& slot : _skill_slot) slot->SetSlotIndex(position++);
}

void MacroActorInfo::InitMacroSkillRegister() {
    std::vector<Slot> byNumber = _skill_slot;
    std::ranges::stable_sort(byNumber, {}, [](const Slot& slot) { return slot->skillSlotindex; });
    for (const Slot& slot : byNumber)
        if (slot->IsUsedMacro()) MacroMgr::Instance()->TryMacroActorRegister(slot->slotIndex);
}

void MacroActorInfo::SkillSlotNumberClear(bool isDefense) {
    for (const Slot& slot : _skill_slot) slot->SetNumber(0, isDefense);
}

void MacroActorInfo::MacroSetslot(bool isGray) {
    for (const Slot& slot : _skill_slot) slot->SetGray(isGray);
}

Ref<Toggle> MacroActorInfo::GetToggle(int32_t index) const {
    return index >= 0 && index < std::ssize(Toggles) ? Toggles[index] : nullptr;
}

MacroActorInfo::Slot MacroActorInfo::GetSkillSlot(int32_t index) const {
    return index >= 0 && index < std::ssize(_skill_slot) ? _skill_slot[index] : nullptr;
}

const MacroSlot* MacroActorInfo::GetActor(int32_t index) const {
    return index >= 0 && index < std::ssize(PlayerList) ? &PlayerList[index] : nullptr;
}

void MacroActorInfo::ShowHint(bool show) {
    if (_SkillSelect) _SkillSelect->SetActive(show);
}

void MacroActorInfo::ShowSwitch(bool isOn) {
    MacroSetslot(!isOn);
    for (const Ref<Toggle>& toggle : Toggles) toggle->SetOnSilently(false);
    if (const Ref<Toggle> toggle = GetToggle(isOn ? 0 : 1)) toggle->SetOnSilently(true);
}

bool MacroActorInfo_Play::IsAbleRegisteSlot() { return MacroMgr::Instance()->GetMacroActorList().size() < 6; }

void MacroActorInfo_Play::Init(const ActorRefs& units) {
    MacroMgr::Instance()->ClearMacroSlotList();
    PlayerList.clear();
    for (const Ref<Actor>& unit : units)
        if (unit) PlayerList.push_back({unit->actorScript(), unit->actorServerSerial});
    InitSkillSlot();
    InitMacroSkillRegister();
    InitToggle();
}

void MacroActorInfo_Play::InitToggle() {
    IsAutoMacro = DataStorage::SkillMacro::LoadMacro();
    ShowSwitch(IsAutoMacro);
}

void MacroActorInfo_Play::MacroActorSetting(const Slot& slot, int32_t position) {
    if (slot) slot->SetNumber(MacroMgr::Instance()->LoadMacroIndex(position), false);
}

void MacroActorInfo_Play::SetMacro(bool isMacro) {
    IsAutoMacro = MacroMgr::Instance()->IsMacro = isMacro;
    MacroSetslot(!isMacro);
    MacroHighLight();
    DataStorage::SkillMacro::SaveMacroActive(isMacro);
}

void MacroActorInfo_Play::MacroHighLight() {
    ShowHint(IsAutoMacro && !MacroMgr::Instance()->CheckMacroSetting());
}

void MacroActorInfo_Play::UpdateMacroIndex() {
    SkillSlotNumberClear(false);
    int32_t number = 0;
    for (const int32_t position : MacroMgr::Instance()->GetMacroActorList()) {
        ++number;
        if (const Slot slot = GetSkillSlot(position)) slot->SetNumber(number, false);
    }
}

// Registering a numbered slot takes it out.
void MacroActorInfo_Play::OnClick_MacroTeam(Slot slot) { TryMacroTeamRegister(slot); }

void MacroActorInfo_Play::TryMacroTeamRegister(const Slot& slot) {
    if (!slot) return;
    MacroMgr::Instance()->TryMacroActorRegister(slot->slotIndex);
    MacroActorInfo::TryMacroTeamRegister(slot);
}

void MacroActorInfo_Play::OnDisable() {
    MacroMgr::Instance()->IsMacro = IsAutoMacro;
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage)
        MacroMgr::Instance()->InitPlayerListRegister(stage);
}

static MacroDefenseSkillMgr& Orders() { return *MacroDefenseSkillMgr::Instance(); }

bool MacroActorInfo_Defense::IsAbleRegisteSlot() {
    InitTeamSerialInfo();
    const auto [start, end] = Orders().EditedBlock();
    for (int32_t place = start; place < end; ++place) {
        if (_actorSerialList[place] != 0) continue;
        _targetIndex = place - start;
        return true;
    }
    return false;
}

void MacroActorInfo_Defense::Init(const std::vector<MacroSlot>& macroSlots) {
    _isHighLight = true;
    InitTeamSerialInfo();
    InitSetMacroSKillSlot(macroSlots);
    InitSkillSlot();
    InitToggle();
}

void MacroActorInfo_Defense::InitTeamSerialInfo() {
    _actorSerialList = Orders().FindTeamMacroList(Orders().BattleTeamType);
}

void MacroActorInfo_Defense::InitSetMacroSKillSlot(const std::vector<MacroSlot>& macroSlots) {
    PlayerList.insert(PlayerList.end(), macroSlots.begin(), macroSlots.end());
}

void MacroActorInfo_Defense::InitToggle() { ShowSwitch(Orders().IsUseMacro()); }

void MacroActorInfo_Defense::MacroActorSetting(const Slot& slot, int32_t) {
    if (!slot) return;
    const int32_t place = Orders().LoadMacroIndex(Orders().BattleTeamType, slot->GetactorSerialId());
    if (place >= 0) _isHighLight = false;
    slot->SetNumber(place >= 0 ? place - Orders().EditedBlock().first + 1 : 0, true);
    MacroHighLight();
}

void MacroActorInfo_Defense::SetMacro(bool isMacro) {
    Orders().SetUseMacro(isMacro);
    MacroSetslot(!isMacro);
    MacroHighLight();
}

void MacroActorInfo_Defense::MacroHighLight() { ShowHint(Orders().IsUseMacro() && _isHighLight); }

void MacroActorInfo_Defense::UpdateMacroIndex() {
    SkillSlotNumberClear(true);
    _isHighLight = true;
    InitTeamSerialInfo();
    const auto [start, end] = Orders().EditedBlock();
    for (int32_t place = start; place < end; ++place) {
        for (const Slot& slot : _skill_slot) {
            // A free place and an empty slot both hold 0.
            if (_actorSerialList[place] == 0 || slot->GetactorSerialId() != _actorSerialList[place]) continue;
            _isHighLight = false;
            slot->SetNumber(place - start + 1, true);
        }
    }
    MacroHighLight();
    InitToggle();
}

void MacroActorInfo_Defense::OnClick_MacroTeam(Slot slot) {
    if (slot && (Orders().IsVaildTeam(slot->GetactorSerialId()) || IsAbleRegisteSlot()))
        TryMacroTeamRegister(slot);
}

void MacroActorInfo_Defense::TryMacroTeamRegister(const Slot& slot) {
    if (!slot) return;
    Orders().TryTeamMacroRegister(Orders().EditedBlock().first + _targetIndex, slot->GetactorSerialId());
    MacroActorInfo::TryMacroTeamRegister(slot);
}
