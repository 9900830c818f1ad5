#pragma once

#include <string>

#include "core/pools/SelfPoolClass.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "ui/tooltips/TooltipTypes.h"
#include "ui/widgets/UIAssetIcon.h"

class ActorData;
class EquipItem;
class RuneItem;
struct GDS_ItemJewel;
struct GDS_ItemMaterial;
struct GDS_ItemRune;
struct ProgramItemScript;

// What an item slot shows: a piece of equipment, a jewel, a material, a rune, or an amount of something that
// is no item. With a serial it stands for what the player owns, and reads level, count and wearer from the
// stores each time it is asked. A slot takes its own from the pool.
class StandardItem {
public:
    // What a piece of equipment that is not rolled yet may turn out to be.
    struct EquipPreview {
        bool isPrimary = false;  // it has a primary ability
        bool isAccessory = false;
        int32_t abilityCount = 0;  // of random ones
        GDE_AbilityType abilityType{};
        std::string randomRange;  // "20 ~ 24"
        GDE_AbilityType primaryAbilityType{};
        std::string primaryRandomRange;
    };

    static SelfPoolClass<StandardItem>& _pool();

    void Init(const DataRef<ProgramItemScript>& script, uint64_t serial, int32_t level, int32_t count);
    void Init(const DataRef<GDS_ItemJewel>& script, uint64_t serial, int32_t level, int32_t count);
    void Init(const DataRef<GDS_ItemMaterial>& script, uint64_t serial, int32_t level, int32_t count);
    void Init(const DataRef<GDS_ItemRune>& script, uint64_t serial, int32_t level, int32_t count);
    void Init(GDE_RewardType type, int32_t count);
    // One of the above. Heroes, packages and unknown ids leave it empty.
    void InitReward(GDE_RewardType type, int32_t itemid, int32_t level, int32_t count, uint64_t serial);
    void Reset() { *this = {}; }

    // ---- What it is. At most one of the rows and the reward type is set. ----

    int32_t GetScriptID() const;  // 0 for what is no item
    GDE_RewardType GetRewardType() const { return _rewardType; }
    uint64_t GetSerialID() const { return _serialID; }
    const DataRef<ProgramItemScript>& GetEquipItemScript() const { return _equipItemScript; }
    const DataRef<GDS_ItemJewel>& GetJewelItemScript() const { return _jewelItemScript; }
    const DataRef<GDS_ItemMaterial>& GetMaterialItemScript() const { return _materialItemScript; }
    const DataRef<GDS_ItemRune>& GetRuneItemScript() const { return _runeItemScript; }
    bool IsLevelItem() const { return _equipItemScript || _runeItemScript; }
    bool IsCountableItem() const;
    bool IsSetItem() const;
    GDE_ItemGradeType GetGrade() const;  // None for all but equipment
    UIAssetIcon::IconType GetAssetIconType() const;
    std::string GetIconPath() const;
    TooltipType GetTooltipType() const;
    bool GetEquipitemInfo(EquipPreview& preview) const;  // false for all but equipment
    void SetFirstReward(bool on) { _firstReward = on; }
    bool IsFirstReward() const { return _firstReward; }

    // ---- What the stores say; for what they do not hold, the values given at first ----

    Shared<EquipItem> GetEquipItem() const;
    Shared<RuneItem> GetRuneItem() const;
    uint64_t GetOwner() const;  // who wears the equipment
    bool IsEquiped() const;
    int32_t GetLevel() const;
    int32_t GetExpBonus() const;
    int32_t GetCount() const;   // that of the stack only when none was given
    bool IsGrownUpEquipItem();  // better than what some hero wears; fills the three fields below

    Shared<EquipItem> _compareItem;
    bool _isCompare = false;
    Shared<ActorData> _compareActor;
    int32_t Count = 0;
    int32_t _plusLevel = 0;  // the range of levels of a preview
    int32_t _minusLevel = 0;

private:
    void Begin(uint64_t serial, int32_t level, int32_t count);

    GDE_RewardType _rewardType{};
    DataRef<ProgramItemScript> _equipItemScript;
    DataRef<GDS_ItemJewel> _jewelItemScript;
    DataRef<GDS_ItemMaterial> _materialItemScript;
    DataRef<GDS_ItemRune> _runeItemScript;
    uint64_t _serialID = 0;
    int32_t _level = 0;
    bool _firstReward = false;
};
