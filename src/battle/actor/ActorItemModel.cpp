#include "battle/actor/ActorItemModel.h"

#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/Shader.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(ActorItemModel, Component,
                   FIELDS(_Renders, _skinRenders, _bones, _rootBone, _attachedEffectName))

void ActorItemModel::OnCreate() {
    if (_bones.empty()) ReadBonesOfMesh();
    for (const Ref<Renderer>& renderer : _Renders) {
        if (!renderer) continue;
        for (const Ref<Material>& material : renderer->GetMaterials()) {
            if (!material) continue;
            _materialList.push_back(material);
            _initShaderList.push_back(material->shader);
        }
    }
}

// Its last wearer may have been hidden.
void ActorItemModel::OnEnable() {
    for (const Ref<Renderer>& renderer : _Renders)
        if (renderer) renderer->SetEnabled(true);
}

void ActorItemModel::ReadBonesOfMesh() {
    if (!_skinRenders.empty() && _skinRenders.front() && _skinRenders.front()->mesh)
        _bones = _skinRenders.front()->mesh->GetBones();
}

void ActorItemModel::AttachBonesToBase(const Ref<SceneObject>& parent) {
    const auto find = [&](const std::string& name) -> Ref<Transform> {
        const Ref<SceneObject> bone = parent && !name.empty() ? parent->FindInSubtree(name) : nullptr;
        return bone ? &bone->GetTransform() : nullptr;
    };
    std::vector<Ref<Transform>> bones;
    for (const std::string& name : _bones)
        if (!bones.emplace_back(find(name)) && !name.empty())
            Log::Error("AttachBonesToBase ===> Could not find ..  [" + name + "] (" + GetName() + ")");
    for (const Ref<SkinnedMeshRenderer>& renderer : _skinRenders) {
        if (!renderer) continue;
        if (const Ref<Transform> root = find(_rootBone)) renderer->root = root;
        renderer->SetBones(bones);
    }
}

void ActorItemModel::SetVariationColor(bool on, int32_t r, int32_t g, int32_t b) {
    const Color color{static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255,
                      1};
    for (const Ref<Material>& material : _materialList) {
        if (!material) continue;
        material->SetKeyword(KEYWARD_VARIATION_COLOR_SWITCH, on);
        if (on) material->SetColor(PROPERTY_VARIATION_COLOR, color);
    }
}

void ActorItemModel::RestoreMaterials() {
    for (size_t i = 0; i < _materialList.size(); ++i) {
        const Ref<Material>& material = _materialList[i];
        if (!material) continue;
        material->DisableKeyword(ActorKeyword::struck);
        material->DisableKeyword(ActorKeyword::ash);
        material->EnableKeyword(ActorKeyword::ambient);
        material->shader = _initShaderList[i];
    }
}

void ActorItemModel::CreateAttachedEffect(const Ref<SceneObject>& parent,
                                          const Ref<ActorModelController>& controller,
                                          const DataRef<GDS_Actor>& row) {
    if (_attachedEffectName.empty()) return;
    _attachedEffect = FXEffectMgr::Instance()->CreateFXEffect_NonSync(
        parent, controller, false, _attachedEffectName, row ? row->ActorRadius : 1,
        row ? row->ModelScale : 1);
    if (_attachedEffect) _attachedEffect->_attachedToItem = true;
}

void ActorItemModel::UnloadAttachedEffect() {
    if (const Ref<FXEffect> effect = std::exchange(_attachedEffect, nullptr)) effect->Release();
}

void ActorItemModel::InitRendererListEditor() {
    _Renders = GetObject()->GetComponentsInChildren<Renderer>(true);
    _skinRenders = GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>(true);
    ReadBonesOfMesh();
    if (!_skinRenders.empty() && _skinRenders.front()->root)
        _rootBone = _skinRenders.front()->root->GetName();
    if (_skinRenders.size() > 1) Log::Error("only one skinned renderer is supported (" + GetName() + ")");
    ApplyDefaultRenderOptionEditor();
}

void ActorItemModel::ApplyDefaultRenderOptionEditor() {
    for (const Ref<Renderer>& renderer : _Renders) {
        if (!renderer) continue;
        renderer->castsShadows = true;
        renderer->receivesShadows = false;
    }
}

void ActorItemModel::ReMappingBonesEditor() {
    const Ref<SceneObject> parent = GetObject()->GetParent();
    AttachBonesToBase(parent ? parent : GetObject());
}
