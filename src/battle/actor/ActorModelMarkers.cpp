/*
 * Describes three data-only marker components to the engine, naming the field of each.
 */
#include "battle/actor/ActorModelMarkers.h"

DESCRIBE_COMPONENT(ActorSkinnedMeshRendererComponent, Component, FIELDS(skinnedMeshRenderers))
DESCRIBE_COMPONENT(ActorAnimationComponent, Component, FIELDS(BundleName))
DESCRIBE_COMPONENT(ActorBoneComponent, Component, FIELDS(bones))
