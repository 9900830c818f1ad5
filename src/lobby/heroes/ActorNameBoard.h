#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

class ActorClassUI;
class ActorData;
class LocalizeString;
struct GDS_Actor;

// The name that floats over a hero outside battle. LobbyActor takes it from the pool.
class ActorNameBoard : public Component {
    DESCRIBED_COMPONENT
public:
    void InitLocalInfo(const Ref<SceneObject>& parent, float scale, float height);
    // Only an owned hero shows its class.
    void InitData(const DataRef<GDS_Actor>& row, int32_t level, uint64_t serial, int32_t awakeLevel,
                  uint64_t heroSerial);
    void SetAbility(GDE_AbilityType type, float value);  // shows the line, empty

    Ref<Text> levelNameText;
    Ref<ActorClassUI> classUI;
    Ref<LocalizeString> abilityText;
    float posZ = -2;

protected:
    void OnUpdate() override;

private:
    Shared<ActorData> _hero;  // whose class it shows
    GDE_SkillTalentType _shownStyle{};
};
