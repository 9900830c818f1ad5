#pragma once

#include <vector>

#include "engine/math/Vector3.h"
#include "engine/world/Component.h"
#include "presentation/EnvTypes.h"

namespace engine {
class Light;
class Material;
}  // namespace engine

struct ScrollLayerData {
    DESCRIBED_RECORD
    Ref<Transform> layerTarget;
    float scrollSpeed = 0;  // the part of the camera's way that it goes along; 0: it does not scroll
    Vector3 orgPos;
};

// The scenery of a map or of the lobby: layers that go along with the camera, each at its own speed, and a
// group that can be faded so that it does not cover the fight.
class EnvScroll : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* PROPERTY_ENV_ALPHA = "_AlphaValue";

    void InitOrgPos();  // the layers scroll from where they are now
    bool GetLayerData(EnvScrollLayer layer, ScrollLayerData& data) const;  // false for one without a target
    static void MoveEnvScrollGroup(const Vector3& displacement, const std::vector<ScrollLayerData>& list);
    static void MoveEnvScroll_AddPos(const Vector3& offset, const ScrollLayerData& data);

    void SetVisibleHideGroup(bool visible);  // to full or half opacity, in half a second of real time
    void StartHideGroupAlphaProcess(float goal);
    void StopHideGroupAlphaProcess();
    bool IsHideMateraials() const { return !hideMaterials.empty(); }
    void SetEnvAlpha(float /*value*/) {}

    std::vector<ScrollLayerData> scrollLayerList;  // by EnvScrollLayer
    std::vector<Ref<Material>> hideMaterials;
    Ref<Light> _DirLight;

protected:
    void OnDisable() override { StopHideGroupAlphaProcess(); }

private:
    Routine FadeHideGroup(float goal);

    float _curAlpha = 1;
    RoutineHandle _processHideMaterials;
};
