#pragma once

#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/world/Shared.h"
#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class ScrollView;
class Text;
}  // namespace engine

class ActorClassUI;
class ActorData;
class HelpTooltip;
class HeroInfoWindow;
class HeroInfoWindow_SkillReset;
class HeroInfoWindow_SkillSlot;
class HeroInfoWindow_Tab;
class HeroInfoWindow_TalentType;
class LocalizeString;
class TalentPopUI;
class UITalnetTypeSprite;
struct ActorTalentData;
struct ProgramSkillScript;
struct ReplyOutcome;

// The selected hero's talents, over his window. The head shows the style that he follows; tabs, tree, learning
// and resetting belong to the style that is viewed, which may be another.
class HeroInfoWindow_Skill : public SubWindow {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(PopUpType, int32_t, None = 0, TalentLearn, ActiveSkill, UltimateSkill, SkillInfo,
                          SkillReset, End)

    void Refresh();                            // for the selected hero
    void Init(const Shared<ActorData>& hero);  // views the style that he follows
    void OnChangeTalentType(int32_t typeId);   // a tab; a closed one says what opens it
    void curTalentTypeInt(int32_t type);       // views that style
    void OnClickSlot(Ref<HeroInfoWindow_SkillSlot> slot);
    void LearnTalent(Shared<ActorTalentData> talent);
    void LearnSkillPacket(int32_t id, GDE_SkillTalentType type);
    void OpenReSetSkill();
    void ResetTalent();
    void OnUseSkillBook();
    void OnUseCurrentSkillBook();  // as many as the learn popup has found missing

    // Where the tree was left; only kept for the three styles after Basic.
    Vector2 GetScrollPosition(GDE_ActorClassType heroClass, GDE_SkillTalentType style);
    void SetScrollPosition(GDE_ActorClassType heroClass, GDE_SkillTalentType style);

    static void SetAlpha(const Ref<Image>& image, bool active);
    void isLearnSkill(const Ref<HeroInfoWindow_SkillSlot>& slot,
                      const DataRef<ProgramSkillScript>& skill) const;

    GDE_SkillTalentType _curSelectTalentType{};  // the viewed one
    Ref<TalentPopUI> _talentPopUp;

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::SkillTalent; }
    WindowType GetParentType() const override { return WindowType::actorInfo; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    void OnEnable() override;

private:
    void InitTalentList();
    void InitTalentTab();
    void SetTalentTree();
    void _UpdateTalentData();
    void SetTalentPoint();
    void SetTalentStyleBtn();
    void UpdateTalentTab();
    void SetResetButton(GDE_SkillTalentType type, int32_t level);
    void RefreshLearnSlot();
    void ExplainLockedStyle(GDE_SkillTalentType style) const;
    Vector2* ScrollPositionOf(GDE_ActorClassType heroClass, GDE_SkillTalentType style);
    void ScrollTree(Vector2 position);
    int32_t HeroIndex() const;
    Component& Waiter();
    void RecvPacket(const ReplyOutcome& reply);
    void RecvPacketReset(const ReplyOutcome& reply);
    void OnChangedTalentPoint(Shared<ActorData> hero, int32_t before, int32_t now);
    void OnChangedUnlockTalent(Shared<ActorData>, GDE_SkillTalentType) { Refresh(); }

    Shared<ActorData> _actorData;
    Ref<HeroInfoWindow> curActorInfo;

    Ref<Text> talentPointText, skillBookCountText, talentLevelText;
    Ref<LocalizeString> talentTypeText;
    Ref<ActorClassUI> talentImage;
    std::vector<Ref<HeroInfoWindow_Tab>> _talentTabList;  // Basic to Spec3
    Ref<HeroInfoWindow_TalentType> _talentTree;
    Ref<ScrollView> _treeScroll;
    Ref<Image> classBG;
    Ref<UITalnetTypeSprite> spriteList;
    Ref<HeroInfoWindow_SkillReset> _skillReset;
    Ref<SceneObject> skillResetButton;
    std::vector<Ref<HelpTooltip>> _helpList;
    Vector2 markSpec1, markSpec2, markSpec3, lionSpec1, lionSpec2, lionSpec3;
    Vector2 scarletSpec1, scarletSpec2, scarletSpec3;
};
