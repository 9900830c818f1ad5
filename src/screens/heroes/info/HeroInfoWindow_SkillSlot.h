#pragma once

#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "engine/world/StaticEvent.h"
#include "screens/heroes/HeroScreenTypes.h"

namespace engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorData;
class ActorSkillData;
class GrayUI;
class HeroInfoWindow_Line;
class HeroInfoWindow_TalentSkillSlot;
class LocalizeString;
class RomeNumberSpriteList;
class TooltipData_Skill;
struct ActorTalentData;
struct ProgramSkillScript;

// A skill or a talent of a hero, wherever one is shown: from an icon in the deck to the whole page of a popup. It
// fills those of its parts that the scene gives it. For a talent it also knows the rules of learning: what can be
// learned next, and what that costs. All slots raise the same two events; listeners tell them apart by their kind.
class HeroInfoWindow_SkillSlot : public Component {
    DESCRIBED_COMPONENT
public:
    inline static StaticEvent<Ref<HeroInfoWindow_SkillSlot>> eventSlot;
    inline static StaticEvent<Shared<ActorTalentData>> eventLearn;

    // Any of the references may be empty. Without a skill, a talent is one that raises an ability.
    void Init(int32_t skillslotNum, const DataRef<ProgramSkillScript>& script, SlotType slotType,
              const Shared<ActorTalentData>& actorTalent, bool isLearn, const Shared<ActorData>& owner,
              const Shared<ActorSkillData>& skilldata);
    void Release();
    void Refresh();  // the state, from the owner's talents, and its look

    // ---- Rules ----

    bool IsLearnedSkill() const;
    bool isAbleLearnSkill(const Shared<ActorTalentData>& data) const;  // that learned talent opens this one
    bool IsAbleLearnMaster() const;                                    // all others of its style are learned
    bool isEnoughPoint() const;                                        // for the style's next level
    static int32_t GetReqSkillPoint(GDE_SkillTalentType style, int32_t talentLv);
    bool HasCostInfo() const;  // its skill is cast, or has a cool-down

    // ---- Looks ----

    void SetSkillSlot();       // icon and texts
    void SetLearnSkillInfo();  // the price; also prepares how many books are offered
    void SetTalentButtonEvent(int32_t needPoint, int32_t havePoint, int32_t talentItemCount);
    void SetTalentLevel();
    void SetLinkID();
    void SetRomeNumImage(int32_t idx);
    void SetGray(bool isOn);
    void SlotStateObj(bool value);  // what only a talent that can be learned shows
    void SelectTalentType(bool value);
    void UpdateSkillLearn(bool isNotLearn);
    void SetLearnEnableStatus() { UpdateSlotStatus(false, true, false); }
    void UpdateSlotStatus(bool isLock, bool isUp, bool isMasterUp);
    void CheckSelectSkill(bool isSelect);

    // ---- Lines. A tree switches all of them off before it updates any. ----

    void _InitLineData();
    void _RefreshLineData();
    void _UpdateLineData();

    // ---- Buttons ----

    void OnProcessingSlotEvent() { eventSlot.Raise(this); }
    void OnLearnTalent();
    void OnGotoGym();

    SlotState state = SlotState::None;
    SlotType _skillSlotType = SlotType::None;
    int32_t skillslot = 0;  // its place in its list
    int32_t skillid = 0;
    GDE_SkillType _skilltype = GDE_SkillType::None;
    DataRef<ProgramSkillScript> _skillscript;
    Shared<ActorTalentData> _actorTalent;
    int32_t talentid = 0;
    int32_t TreeIndex = 0;  // added to its tree's first id
    int32_t link_id1 = 0, link_id2 = 0, link_id3 = 0, link_id4 = 0;

    Ref<Image> skillImg;
    Ref<LocalizeString> skillName;
    Ref<SceneObject> skillCostInfoObj;
    Ref<Image> upgradeSkillNum;

private:
    bool IsChoice() const;
    bool IsMaster() const;
    bool CanBeLearned() const;
    int32_t NextLevelCost(GDE_SkillTalentType style) const;
    Shared<ActorSkillData> MasterSkillAt(int32_t level) const;
    void InitIconPart();
    void RefreshTalent();
    void ShowName();
    void ShowDescriptions();
    void ShowCosts();

    Shared<ActorData> _owner;
    Shared<ActorSkillData> _skilldata;
    GDE_SkillTalentType _talentType{};
    GDE_AbilityType bonusType{};
    int32_t _usePoint = 1;  // books that would make up for the missing points

    Ref<HeroInfoWindow_TalentSkillSlot> _talentSkillSlot;
    std::vector<Ref<HeroInfoWindow_Line>> _linkLine;
    Ref<GrayUI> _grayUI;
    Ref<TooltipData_Skill> tooltip;
    Ref<RomeNumberSpriteList> romeNumber;
    Ref<Image> selectImage, skillNameBg, skillState;
    Ref<Sprite> swapSkillSprite, selectSkillSprite, lockSkillSprite;
    Ref<LocalizeString> TitleText, skillTypeText, skillCost, skillCoolTime, skillUnlock,
        masterSkillUnlockDesc;
    Ref<Text> skillDescText, skillDescText_2, skillLevel;

    Ref<SceneObject> CanLearnObj, buttonObj;
    Ref<LocalizeString> bonusAbility, needSkillPoint, haveSkillPoint, notEnoughtSkillPoint, buttonStr;
    Ref<Button> LearnButton;
    Ref<GrayUI> _learnBtnGray, _useItemBtnGray;
};
