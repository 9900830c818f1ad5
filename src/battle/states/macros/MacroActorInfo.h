#pragma once

#include "battle/states/SkillTypes.h"
#include "battle/states/macros/MacroTypes.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Toggle;
}
class MacroActorSkillSlot;
struct GDS_Actor;

// A hero as a macro panel knows it.
struct MacroSlot {
    void Init(const DataRef<GDS_Actor>& row, uint64_t serial) { *this = {row, serial}; }
    void Clear() { *this = {}; }
    bool IsValid() const { return _actorScript != nullptr; }
    uint64_t GetSerialID() const { return _actorServerSerialId; }
    const DataRef<GDS_Actor>& GetActorScript() const { return _actorScript; }

    DataRef<GDS_Actor> _actorScript;
    uint64_t _actorServerSerialId = 0;
};

// A panel on which the player numbers heroes by tapping them, and switches that order on or off. The layout
// binds its toggles to SetMacro and its slots to OnClick_MacroTeam.
class MacroActorInfo : public Component {
    DESCRIBED_COMPONENT
public:
    using Slot = Ref<MacroActorSkillSlot>;

    explicit MacroActorInfo(::MacroType type = ::MacroType::PlaySkill) : MacroType(type) {}

    virtual bool IsAbleRegisteSlot() { return false; }
    virtual void Init(const ActorRefs&) { InitToggle(); }
    virtual void Init(const std::vector<MacroSlot>&) { InitToggle(); }
    virtual void InitToggle() {}
    virtual void MacroActorSetting(const Slot&, int32_t /*position*/) {}
    virtual void SetMacro(bool /*isMacro*/) {}
    virtual void MacroHighLight() { ShowHint(false); }
    virtual void UpdateMacroIndex() {}
    virtual void OnClick_MacroTeam(Slot) {}
    virtual void TryMacroTeamRegister(const Slot&);

    void InitSkillSlot();  // the heroes fill the slots from the last one backwards
    void ClearSkillSlot();
    void SetSlotIndex();
    void InitMacroSkillRegister();  // the order follows from the slots' numbers
    void SkillSlotNumberClear(bool isDefense);
    void MacroSetslot(bool isGray);
    void SetActorMacroSlot() {}
    Ref<Toggle> GetToggle(int32_t index) const;
    Slot GetSkillSlot(int32_t index) const;
    const MacroSlot* GetActor(int32_t index) const;

    std::vector<Slot> _skill_slot;
    std::vector<Ref<Toggle>> Toggles;  // on, off
    Ref<SceneObject> _SkillSelect;     // asks for an order while the macro is on without one
    const ::MacroType MacroType;
    std::vector<MacroSlot> PlayerList;
    bool IsAutoMacro = false;

protected:
    void OnEnable() override;
    void ShowHint(bool show);
    void ShowSwitch(bool isOn);
};

// The order of the heroes that the player fights with. It is kept in the preferences, by slot.
class MacroActorInfo_Play final : public MacroActorInfo {
    DESCRIBED_COMPONENT
public:
    using MacroActorInfo::Init;

    bool IsAbleRegisteSlot() override;
    void Init(const ActorRefs& units) override;
    void InitToggle() override;
    void MacroActorSetting(const Slot& slot, int32_t position) override;
    void SetMacro(bool isMacro) override;
    void MacroHighLight() override;
    void UpdateMacroIndex() override;
    void OnClick_MacroTeam(Slot slot) override;
    void TryMacroTeamRegister(const Slot& slot) override;

protected:
    void OnDisable() override;
};

// The order of the defence team that MacroDefenseSkillMgr is editing.
class MacroActorInfo_Defense final : public MacroActorInfo {
    DESCRIBED_COMPONENT
public:
    using MacroActorInfo::Init;

    MacroActorInfo_Defense() : MacroActorInfo(::MacroType::Defense) {}

    bool IsAbleRegisteSlot() override;  // and remembers the free place
    void Init(const std::vector<MacroSlot>& macroSlots) override;
    void InitToggle() override;
    void MacroActorSetting(const Slot& slot, int32_t position) override;
    void SetMacro(bool isMacro) override;
    void MacroHighLight() override;
    void UpdateMacroIndex() override;
    void OnClick_MacroTeam(Slot slot) override;
    void TryMacroTeamRegister(const Slot& slot) override;

    void InitTeamSerialInfo();
    void InitSetMacroSKillSlot(const std::vector<MacroSlot>& macroSlots);

private:
    std::vector<uint64_t> _actorSerialList;
    int32_t _targetIndex = 0;  // within the team's block
    bool _isHighLight = true;  // no hero has a number
};
