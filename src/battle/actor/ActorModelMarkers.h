#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/world/Component.h"

// On a model's root: the renderers that make up its body. Equipment is not among them.
class ActorSkinnedMeshRendererComponent : public Component {
    DESCRIBED_COMPONENT
public:
    std::vector<Ref<SkinnedMeshRenderer>> skinnedMeshRenderers;
};

// These two are notes on animation assets for those who make them; the game does not read them.
class ActorAnimationComponent : public Component {
    DESCRIBED_COMPONENT
public:
    std::string BundleName;
};

class ActorBoneComponent : public Component {
    DESCRIBED_COMPONENT
public:
    std::vector<Ref<SceneObject>> bones;
};
