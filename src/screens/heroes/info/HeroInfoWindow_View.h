#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"

class ActorData;
class HeroNameTypeUI;
class LobbyExtendArea_ActorInfo;
class LobbySkillSlotGroup;
struct BattleActorData;
struct GDS_Actor;

// Puts the selected hero on the lobby's hero stage, with his name and his skills.
class HeroInfoWindow_View : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<ActorData>& hero);
    void Init(const BattleActorData& record);
    void SetActor(const DataRef<GDS_Actor>& definition, int32_t level);
    void SetSkillGroup(const Shared<ActorData>& hero);
    void SetSkillGroup(const DataRef<GDS_Actor>& definition, int32_t leaderSkill);
    void SetNameText(bool isDefault, const Shared<ActorData>& hero);
    void SetNameText(bool isDefault, const DataRef<GDS_Actor>& definition);
    Ref<HeroNameTypeUI> SetActiveName(bool isDefault);  // answers the one that shows
    bool IsASyncLoading() const;

    Ref<HeroNameTypeUI> defaultNameType;  // of a hero in no team
    Ref<HeroNameTypeUI> teamNameType;
    Ref<LobbySkillSlotGroup> skillSlotGroup;
    Ref<LobbyExtendArea_ActorInfo> _extendArea;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void OnSelected(Shared<ActorData> hero) { Init(hero); }
    void OnGrown(Shared<ActorData> hero) { SetSkillGroup(hero); }
    void OnChangedMode(bool isOn);
};
