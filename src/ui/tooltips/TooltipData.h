#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "ui/tooltips/TooltipTypes.h"
#include "ui/windows/MenuIconType.h"

namespace engine {
class Sprite;
}

class ActorData;
class EquipItem;
class StandardItem;
class StandardItemSlot;
struct GDS_Actor;
struct ProgramSkillScript;

// What a tooltip is to say. A record sits on the same object as its TooltipTargetUI, and the screen fills it
// together with that widget. Fields that begin with k are text keys. What is invalid leaves a record as it was.
class TooltipDataBase : public Component {
    DESCRIBED_COMPONENT
public:
    virtual TooltipType GetTooltipType() const = 0;
    static CDE_MenuIcon GetMenuIcon(GDE_RewardType type);  // Gold for what has no icon of its own
};

class TooltipData_Actor : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Actor; }
    void SetData(int32_t actor_id);
    void SetData(const DataRef<GDS_Actor>& script);
    void SetData(const Shared<ActorData>& data);

    int32_t actorID = 0;
    std::string iconPath;
    std::string kActorName;
    std::string kClassType;
    std::string kActorDesc;
};

class TooltipData_Desc : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Description; }
    void SetData(const std::string& desc, const std::string& name, const Ref<Sprite>& sprite,
                 const std::vector<std::string>& params);

    std::string kName;
    std::string kDesc;
    Ref<Sprite> kSprite;
    CDE_MenuIcon iconType{};
    std::vector<std::string> paramList;
};

class TooltipData_Item : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Item; }
    void SetData(int32_t item_id, GDE_RewardType item_type);

    int32_t itemID = 0;
    GDE_RewardType kitemType{};
};

class TooltipData_ItemEquip : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::ItemEquip; }
    void SetData(uint64_t itemSerialID);
    void SetData(const Shared<EquipItem>& item);

    int32_t itemID = 0;
    std::string kItemName;
    std::string kItemDesc;
    std::string kItemIconPath;
    GDE_ItemGradeType kItemGrade{};
    Shared<EquipItem> kEquipitem;
};

class TooltipData_Skill : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Skill; }
    void SetData(int32_t skill_id, bool activated, int32_t needActorGrade, bool is_leader_skill);
    void SetData(const DataRef<ProgramSkillScript>& script, bool activated, int32_t needActorGrade,
                 bool is_leader_skill);
    void SetData(int32_t skillid) { skillID = skillid; }  // all that the window reads

    int32_t skillID = 0;
    std::string iconPath;
    std::string kSkillName;
    std::string kSkillDesc;
    std::string skillParam1;
    bool bEnableActivated = false;
    std::string activateParam1;
    bool isLeaderSkill = false;
};

// The second of two skill tooltips on one slot.
class TooltipData_SkillClose : public TooltipData_Skill {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::SkillClose; }
};

class TooltipData_SkillAffect : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::SkillAffect; }
    void SetData(const std::string& type, bool isCanNotDispell);

    std::string affectType;  // the name of its icon, and with "_desc" the key of its text
    bool conNotDispell = false;
};

// Needs no filling: it reads the item slot on its object when it is asked.
class TooltipData_Standard : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::Standard; }
    void InitStandardItemSlot();
    Shared<StandardItem> GetItemData();
    std::string GetTooltipName();  // these two are empty for items
    std::string GetDesc();

    Ref<StandardItemSlot> _itemSlot;
};

class TooltipData_TitleDesc : public TooltipDataBase {
    DESCRIBED_COMPONENT
public:
    TooltipType GetTooltipType() const override { return TooltipType::TitleDescription; }
    void SetData(const std::string& title, const std::string& desc, const std::vector<std::string>& pram);
    void SetData(const std::string& title, const std::string& desc, bool is_local_key);

    std::string title;  // always a key
    std::string desc;
    std::vector<std::string> paramList;
    bool isLocalKey = true;  // otherwise `desc` is a finished text
};

// Holds records for trying tooltips out in a scene.
class tooltip_test : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<TooltipData_Actor> actorData1, actorData2;
    Ref<TooltipData_Skill> skillData1, skillData2;
    Ref<TooltipData_Item> itemData1, itemData2;
};
