#include "presentation/scenery/EnvScroll.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Light.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"
#include "engine/world/Transform.h"

DESCRIBE(ScrollLayerData, layerTarget, scrollSpeed, orgPos)
DESCRIBE_COMPONENT(EnvScroll, Component, FIELDS(scrollLayerList, hideMaterials, _DirLight),
                   OPERATIONS(SetVisibleHideGroup))

void EnvScroll::InitOrgPos() {
    for (ScrollLayerData& layer : scrollLayerList)
        if (layer.layerTarget) layer.orgPos = layer.layerTarget->GetPosition();
}

bool EnvScroll::GetLayerData(EnvScrollLayer layer, ScrollLayerData& data) const {
    const auto index = static_cast<size_t>(layer);
    const bool exists = index < scrollLayerList.size() && scrollLayerList[index].layerTarget;
    data = exists ? scrollLayerList[index] : ScrollLayerData();
    return exists;
}

void EnvScroll::MoveEnvScrollGroup(const Vector3& displacement, const std::vector<ScrollLayerData>& list) {
    for (const ScrollLayerData& layer : list)
        if (layer.scrollSpeed != 0 && layer.layerTarget)
            layer.layerTarget->SetPosition(layer.orgPos +
                                           Vector3(displacement.x, 0, displacement.z) * layer.scrollSpeed);
}

void EnvScroll::MoveEnvScroll_AddPos(const Vector3& offset, const ScrollLayerData& data) {
    if (data.layerTarget) data.layerTarget->SetPosition(data.layerTarget->GetPosition() + offset);
}

void EnvScroll::SetVisibleHideGroup(bool visible) {
    if (IsActiveAndEnabled()) StartHideGroupAlphaProcess(visible ? 1.0f : 0.5f);
}

void EnvScroll::StartHideGroupAlphaProcess(float goal) {
    if (!IsHideMateraials()) return;
    StopHideGroupAlphaProcess();  // two fades at once would flicker
    StartRoutine(_processHideMaterials, FadeHideGroup(goal));
}

void EnvScroll::StopHideGroupAlphaProcess() { std::exchange(_processHideMaterials, nullptr).Stop(); }

Routine EnvScroll::FadeHideGroup(float goal) {
    static const int32_t PROPERTYID_ENV_ALPHA = Shader::PropertyId(PROPERTY_ENV_ALPHA);
    const float start = _curAlpha;
    for (float factor = 0, timer = 0; factor < 1;) {
        factor = Math::Clamp01(factor + 2 * Time::UnscaledDeltaTime());
        timer += Time::UnscaledDeltaTime();
        if (timer > 0.05f || factor >= 1) {
            timer = 0;
            _curAlpha = Math::Lerp(start, goal, factor);
            for (const Ref<Material>& material : hideMaterials)
                if (material) material->SetFloat(PROPERTYID_ENV_ALPHA, _curAlpha);
        }
        co_await NextFrame();
    }
    _processHideMaterials = nullptr;
}
