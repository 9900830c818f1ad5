#pragma once

#include "screens/heroes/widgets/ActorSlot.h"

class AlignUI_IconText;
class LocalizeString;

// A hero as a card, with name, title and marks for where he is. Its body is the parent of `enterImage`, and
// hidden while the card is empty.
class ActorCardSlotUI : public ActorSlot {
    DESCRIBED_COMPONENT
public:
    using ActorSlot::Init;
    void Init(const Shared<ActorData>& _actor_data, bool IsOK, float _probPoint) override;
    void Init(int32_t _actor_id, int32_t _level, int32_t _leader_skill, bool _isEnemy,
              int32_t ailevel) override;
    void Init(const DataRef<GDS_Actor>& _actor_script, int32_t _level, int32_t _leader_skill, bool _isEnemy,
              int32_t ailevel) override;
    void Clear() override;
    void SetCardUI(bool on);
    void SetName(const std::string& key);

    // ---- Marks that follow the hero ----

    void SetTeam();
    void SetLeader();
    void SetLock();
    void SetExplore();  // one who is away is grey, and marked like a member of a team
    void SetMark(const Shared<ActorData>& hero);
    void OnUnregisteAllBattleTeam(Shared<ActorData> changed);
    void ShowViewCombatPower(bool on);

    // ---- Marks that the list sets ----

    void SetTeam(bool on);
    void SetExploreTeam(bool on);
    void SetTeamAllActive(bool on);
    void SetGray(bool on);
    void SetSelectImage(bool on);
    void SetNewImage(bool on);
    void SetChangeIconImage(bool on);
    void SetExpViewImage(const Shared<ActorData>& hero, bool on);
    void SetCombatPowerViewImage(int32_t value, bool on);
    void SetNumber(int32_t number);  // 0 hides it
    void SetCheck(bool isOK);        // a card that is not goes to the tutorial's layer for good

    Ref<SceneObject> leaderImage, enterImage, exploreImage, selectImage, newImage, changeIconImage,
        CheckImage, LockImage, MainTargetImage;
    Ref<SceneObject> expView;
    Ref<Text> expText, actorNameText, actorTitleText, numberText;
    Ref<AlignUI_IconText> AlightAlignUiIconText;
    Ref<LocalizeString> combatPowerText;
};
