#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class AnimationPlayer;
}

class Actor;
class ActorEquipItem;
class ActorModelController;

// A pooled cut-in. The clip player on its object is its timeline; a hero's model below it gets the equipment of
// the unit that it shows. When the timeline stops, it has its manager end it.
class UltimateSkillAction : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Ref<Actor>& owner);
    void Release();
    bool IsPlaying() const;  // never without a timeline

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    Shared<ActorEquipItem> _EquipItem;  // from Init to Release
    Ref<AnimationPlayer> _director;
    Ref<ActorModelController> modelController;
};
