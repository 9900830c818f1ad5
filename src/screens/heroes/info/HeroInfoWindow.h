#pragma once

#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Vector2.h"
#include "engine/world/Lasting.h"
#include "engine/world/StaticEvent.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Image;
class Sprite;
class Text;
class WidgetAnimator;
}  // namespace engine

class AbilityPreviewGroup;
class ActorClassUI;
class ActorData;
class HelpTooltip;
class HeroInfoWindow_RuneSlot;
class HeroInfoWindow_SkillSlot;
class HeroInfoWindow_Tab;
class LobbyActor;
class LocalizeString;
class TalentPopUI;
class TopMenuBar;
struct GDS_Actor_Talent;
struct ReplyOutcome;

// The window of one owned hero, who stands behind it in the lobby: his style, his deck with its runes, and his
// status. Talents, equipment and story are sub-windows, which hide its menus while they cover it. It stays loaded,
// and others find it as ActorDataMgr::actorInfoWindow.
class HeroInfoWindow : public MainWindow {
    DESCRIBED_COMPONENT
public:
    using Slots = std::vector<Ref<HeroInfoWindow_SkillSlot>>;

    // Its next opening leads on to the equipment. The window manager then spares the sub-windows.
    inline static Lasting<bool> IsActiveEquipWindow;
    inline static StaticEvent<> eventChagneTalentType;  // another hero shows, or his style has changed

    LobbyViewType GetLobbyViewType() const override { return LobbyViewType::ActorInfo; }

    // ---- Which hero ----

    void Refresh();  // shows the selected hero again
    // He steps forward and is the selected hero; selecting another one while the window is open leads here, too.
    void FocusActor(const Ref<LobbyActor>& actor);
    void OnMoveLeftActor() { MoveActor(-1); }
    void OnMoveRightActor() { MoveActor(1); }
    void SetActorOrder(GDE_ActorClassType heroClass);
    void ResetLobbCamOnClose();

    // ---- For the sub-windows ----

    void ShowMenu(bool show);      // all but the arrows
    void ShowFullMenu(bool show);  // the arrows too
    void ForceHideStatus();

    // ---- Status; its pages count from 1 ----

    void _UpdateHeroStatus();
    void OnHideStatus();  // or shows it
    void OnSlideStatus(int32_t page);
    void OnLeftSlideStatus();
    void OnRightSlideStatus();
    void ChangePage(int32_t page);  // only the indicators

    // ---- Style, deck and runes ----

    void UpdateTalentTab();
    void OnChangedTalentType(GDE_SkillTalentType style);
    void CheckAutoStyleChange();
    void SelectSkillList();
    void SelectSkillRuneInfo();
    void SetSelectSkill(GDE_SkillTalentType style);  // fills the candidates for the deck
    void OnClickSlot(Ref<HeroInfoWindow_SkillSlot> slot);
    void OnSelectSkill(int32_t slot, int32_t skillid);

    // ---- Badges ----

    void CheckSubAlram();
    void UpdateArrowNotice();
    void SetRuneNotice(const Shared<ActorData>& hero);

    Shared<ActorData> _actorData;
    Ref<LobbyActor> _lobbyActor;
    Ref<TalentPopUI> _talentPopUp;
    Slots activeSkillList;
    Slots ultimateSkillList;
    bool isHideStatus = false;  // true while the status is shown
    int32_t slideOrder = 1;     // its page
    int32_t actorOrder = 0;     // the hero's place in the ring that the arrows walk, from 1

protected:
    WindowType GetWindowType() const override { return WindowType::actorInfo; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;
    void OnEscapeProcess() override;
    void OnEnable() override;

private:
    using TalentRows = DataRef<DataRows<GDS_Actor_Talent>>;

    Routine ShowMainPage();
    void ShowHero(const Shared<ActorData>& hero);
    void MoveActor(int32_t step);
    GDE_ActorClassType NeighbourClass(int32_t step) const;
    void TurnStatus(bool show);
    void Slide(int32_t order, bool isRight);
    Routine OnProcessSlider(int32_t order, bool isRight);
    void PlacePage(Vector2 position);  // the one of `slideOrder`; the others are hidden
    void setList(const TalentRows& basic, const TalentRows& style);
    void SendStyle(GDE_SkillTalentType style);
    void OpenDeckSlot(const Ref<HeroInfoWindow_SkillSlot>& slot);
    void CheckEmptyRune();
    void RecvPacketChange(const ReplyOutcome& reply);
    void RecvPacketSkillDeck(const ReplyOutcome& reply);
    void OnChangedEquipItem(Shared<ActorData> hero, int32_t presetSlot, uint64_t equipped,
                            uint64_t unequipped);
    void OnChangeTalentSkill(Shared<ActorData>) { _UpdateHeroStatus(); }
    void OnSelectedActor(Shared<ActorData> hero);
    void TurnTo(const Shared<ActorData>& hero, const Ref<LobbyActor>& actor);
    void OnOpenSubWindow(SubWindowType type);
    void OnClosedSubWindow(SubWindowType type);

    Ref<LocalizeString> talentTypeText;
    Ref<Text> talentLevelText;
    Ref<ActorClassUI> talentImage;
    Ref<HeroInfoWindow_Tab> _basciTab;
    std::vector<Ref<HeroInfoWindow_Tab>> _talentTabList;  // from Spec1 on
    Ref<Image> talentBg;

    Slots selectActorskillList;  // the deck
    std::vector<Ref<HeroInfoWindow_RuneSlot>> runeSlotList;
    Ref<HeroInfoWindow_SkillSlot> _curSelectSlot;
    int32_t _curSelectSlotNum = 0;
    int32_t _curSkillid = 0;

    Ref<WidgetAnimator> animStatus;
    Ref<RectTransform> statusImg;
    Ref<RectTransform> leftFrame, mainFrame, rightFrame;  // where a page begins and ends its slide
    std::vector<Ref<AbilityPreviewGroup>> _abilityPrevieGroup;
    std::vector<Ref<Image>> statImageList;
    Ref<Sprite> selectSprite, unselectSprite;
    float spd = 5;  // slides a second
    RoutineHandle _slide;

    Ref<TopMenuBar> _menuBar;
    std::vector<Ref<SceneObject>> hideList, hideListEtc;
    Ref<Image> skillAlram, equipAlram, storyAlram, leftAlarm, rightAlarm;
    Ref<Image> activeRune1Alarm, activeRune2Alarm, ultimateRuneAlarm;
    std::vector<Ref<HelpTooltip>> _helpList;
};
