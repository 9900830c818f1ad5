/*
 * Changes a model's look through its materials: shader keywords, amounts, colours, shaders, or
 * replacement of the materials themselves. Setters act on the list that GetModelMaterials picks at
 * that moment, and the flash and ash routines ask for it anew each frame. Colours and shaders are
 * saved as they are changed, and put back later. Break and rage give the renderers copies of
 * authored materials and keep the former lists in _dicSkinMats; while that is filled, highlights
 * can neither begin nor end, so RollbackMats has to run before ApplyDefaultMaterial.
 */
#include "assets/ShaderCacheMgr.h"
#include "battle/actor/ActorEquipItem.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorModelMarkers.h"
#include "core/util/ExtendMath.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"

namespace {

void AppendMaterials(ActorModelController::Materials& list, const Ref<Renderer>& renderer) {
    if (!renderer) return;
    for (const Ref<Material>& material : renderer->GetMaterials())
        if (material) list.push_back(material);
}

void SetFloat(const ActorModelController::Materials& materials, std::string_view property, float value) {
    for (const Ref<Material>& material : materials)
        if (material) material->SetFloat(property, value);
}

}  // namespace

// ---- The lists ----

void ActorModelController::SetAsPlayerModel(bool player, const Shared<ActorEquipItem>& equipment) {
    _bPlayer = player;
    _playerMaterialList.clear();
    // A copy of the list as it stands now, so InitActorMaterialList has to run before this. The
    // equipment's materials follow the model's own.
    if (player) _playerMaterialList = _materialList;
    if (player && equipment)
        for (const Ref<Material>& material : equipment->materialList())
            _playerMaterialList.push_back(material);
    // Runs after the lists are set, so that the equipment's materials get the defaults as well.
    ApplyDefaultMaterial();
}

void ActorModelController::InitActorMaterialList(bool bFindNow) {
    // Forgets the saved renderer lists without putting them back; RollbackMats restores the
    // renderers first and then calls this.
    _dicSkinMats.clear();
    _materialList.clear();
    if (!_rendererComponent) {
        Log::DebugError("not found ActorSkinnedMeshRendererComponent! - " + GetName());
    } else if (_rendererComponent->skinnedMeshRenderers.empty()) {
        Log::DebugError("ActorSkinnedMeshRendererComponent::skinnedMeshRenderers is null! - " + GetName());
    } else {
        for (const auto& renderer : _rendererComponent->skinnedMeshRenderers)
            AppendMaterials(_materialList, renderer);
        // The children are searched when the caller asks for it, or when the component is missing
        // or has no renderers.
        if (!bFindNow) return;
    }
    for (const auto& renderer : GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>())
        AppendMaterials(_materialList, renderer);
}

void ActorModelController::ApplyDefaultMaterial() {
    SetModelHide(false);
    SetModelHighlight(ModelHighlightType::None);
    SetMaterial_Struck(false, Color::white, 0);
    SetMaterial_Ash(false);
    SetMaterial_Ambient(true);
    SetMeterial_StruckValue(0);
    RollbackMaterialColor();
    RollbackMaterialRimColor();
}

void ActorModelController::SetKeyword(const std::string& keyword, bool on) {
    for (const Ref<Material>& material : GetModelMaterials())
        if (material) material->SetKeyword(keyword, on);
}

// ---- Flash and ash ----

void ActorModelController::SetMaterial_Struck(bool on, const Color&, float duration) {
    SetKeyword(ActorKeyword::struck, on);
    // The flash ends by itself with the amount at 0, but the keyword stays on until this is called
    // with false.
    if (on && !GetModelMaterials().empty()) StartRoutine(OnProcess_Struck(duration));
}

// Rises in the first third of its time, holds, and falls in the last.
Routine ActorModelController::OnProcess_Struck(float duration) {
    const float half = duration * 0.5f;
    // For a duration of 0.3 the speed is 10: the rise is complete at 0.1, and the fall begins at
    // 0.2. With a duration of 0 neither loop runs, and only the last line sets the amount.
    const float speed = 1.5f / half;
    float elapsed = 0;
    float peak = 0;
    while (elapsed < half) {
        elapsed += Time::DeltaTime();
        peak = std::min(1.f, ExtendMath::EaseOutCubic(0, 1, Math::Clamp01(elapsed * speed)));
        SetMeterial_StruckValue(peak);
        co_await EndOfFrame();
    }
    while (elapsed < duration) {
        elapsed += Time::DeltaTime();
        const float left = Math::Clamp01((duration - elapsed) * speed);
        SetMeterial_StruckValue(Math::Clamp01(ExtendMath::EaseOutCubic(0, peak, left)));
        co_await EndOfFrame();
    }
    SetMeterial_StruckValue(0);
}

void ActorModelController::SetMeterial_StruckValue(float value) {
    SetFloat(GetModelMaterials(), "_StruckAmount", value);
}

void ActorModelController::SetMaterial_Ash(bool on) {
    SetInboneMesh(!on);
    SetKeyword(ActorKeyword::ash, on);
    // Ash and Appear share this one handle, so stopping it keeps two routines from writing the ash
    // value against each other.
    StopRoutine(_ashProcess);
    if (on) StartRoutine(_ashProcess, OnProcess_Ash());
}

Routine ActorModelController::OnProcess_Ash() {
    // At 0.8 a second the value takes about 1.5 s to reach 1.2.
    for (float value = 0; value < 1.2f;) {
        value += Time::DeltaTime() * 0.8f;
        SetMeterial_AshValue(value);
        co_await EndOfFrame();
    }
}

void ActorModelController::Appear() {
    // Must come first: it stops a burning still under way, but also shows the meshes on the bones
    // and clears the keyword, both of which the next two lines set the other way.
    SetMaterial_Ash(false);
    SetInboneMesh(false);
    SetKeyword(ActorKeyword::ash, true);
    StartRoutine(_ashProcess, OnProcess_Appear());
}

Routine ActorModelController::OnProcess_Appear() {
    constexpr float first = 0.85f, perSecond = 2.5f;  // there are embers at once
    // From 0.85 at 2.5 a second, this lasts about 0.34 s.
    for (float left = first; left > 0; left -= Time::DeltaTime() * perSecond) {
        SetMeterial_AshValue(left);
        co_await EndOfFrame();
    }
    // The loop ends without writing 0, so the last trace goes here, and the ground alpha comes
    // back to full.
    SetMeterial_AshValue(0);
    SetKeyword(ActorKeyword::ash, false);
    SetInboneMesh(true);
}

void ActorModelController::SetMeterial_AshValue(float value) {
    SetFloat(GetModelMaterials(), "_AshVal", value);
    // Shadow and marker fade against the ash: a value of 0.25 leaves them an alpha of 0.75.
    SetGroundAlpha(1 - value);
}

// ---- Colours ----

void ActorModelController::SetMaterial_Ambient(bool on) { SetKeyword(ActorKeyword::ambient, on); }

void ActorModelController::SetActorColorFactor(bool on, float value) {
    SetKeyword("_ACTOR_COLOR_FACTOR_", on);
    if (on) SetFloat(GetModelMaterials(), "_ActorColorFactor", value);
}

void ActorModelController::SetMaterial_Color(const Color& color) { Tint(_originColors, "_Color", color); }
void ActorModelController::RollbackMaterialColor() { Untint(_originColors, "_Color"); }
void ActorModelController::SetMaterial_RimColor(const Color& color) {
    Tint(_originRimColors, "_RimColor", color);
}
void ActorModelController::RollbackMaterialRimColor() { Untint(_originRimColors, "_RimColor"); }

// Each colour is saved with its material: the list changes with equipment and replaced materials.
void ActorModelController::Tint(Saved<Color>& origins, std::string_view property, const Color& color) {
    for (const Ref<Material>& material : GetModelMaterials()) {
        if (!material || !material->HasProperty(property)) continue;
        // Only the first tint saves a colour. A second tint before the rollback would otherwise
        // store the first one as the original.
        if (std::ranges::none_of(origins, [&](const auto& saved) { return saved.first == material; }))
            origins.emplace_back(material, material->GetColor(property));
        material->SetColor(property, color);
    }
}

// Works from the saved pairs and not from the current list, so materials that have since left the
// list get their colour back too. Clearing the pairs lets the next tint save afresh.
void ActorModelController::Untint(Saved<Color>& origins, std::string_view property) {
    for (const auto& [material, color] : origins)
        if (material) material->SetColor(property, color);
    origins.clear();
}

// ---- Highlight ----

void ActorModelController::SetModelHighlight(ModelHighlightType type) {
    const bool begins = type != ModelHighlightType::None;
    // Going from one highlight straight to another is refused, as is ending one that never began:
    // Outline to Light needs None in between.
    if (!_dicSkinMats.empty() || begins == IsModelHighlight()) return;
    _modelHighlightType = type;
    for (const auto& [material, shader] : std::exchange(_originShaders, {}))
        if (material) material->shader = shader;
    // Light is only recorded as the type; no shader changes for it.
    if (!begins || type == ModelHighlightType::Light) return;

    const Ref<ShaderCacheMgr> cache = ShaderCacheMgr::Instance();
    for (const Ref<Material>& material : GetModelMaterials()) {
        if (!material) continue;
        const Ref<Shader> outlined = type == ModelHighlightType::Outline
                                         ? cache->GetOutlineShader(material->shader)
                                         : cache->GetRimOutlineShader(material->shader);
        // A material for which the cache has no shader keeps its own, and is not saved.
        if (outlined) _originShaders.emplace_back(material, std::exchange(material->shader, outlined));
    }
}

bool ActorModelController::CheckSupportShader(const Ref<Shader>& shader, const std::string& name) {
    if (!shader)
        Log::Warning("not found shader : " + name);
    else if (!shader->isSupported)
        Log::Warning("not support : " + shader->name);
    return shader && shader->isSupported;
}

// ---- Break and rage ----

void ActorModelController::OnBreakStart() {
    // Rage may have replaced materials already. Without this rollback its copies would be saved as
    // the originals.
    if (!_dicSkinMats.empty()) RollbackMats();
    _bIsInBreakState = true;
    SaveCurMatsApplyNewMats(MatState::BreakState);
}

void ActorModelController::OnBreakEnd() {
    // Must precede the defaults, since SetModelHighlight does nothing while _dicSkinMats is
    // filled.
    RollbackMats();
    ApplyDefaultMaterial();
    _bIsInBreakState = false;
}

bool ActorModelController::ApplyAngryMats() {
    // Break goes before rage: the call is refused and not kept for later.
    if (_bIsInBreakState) return false;
    if (!_dicSkinMats.empty()) RollbackMats();
    SaveCurMatsApplyNewMats(MatState::AngryState);
    return true;
}

bool ActorModelController::ReleaseAngryMats() {
    if (_bIsInBreakState || _dicSkinMats.empty()) return false;
    RollbackMats();
    ApplyDefaultMaterial();
    return true;
}

// An authored material whose name lacks the mark replaces nothing.
Ref<Material> ActorModelController::FindReplacement(const Material& material, MatState state) {
    const bool isBreak = state == MatState::BreakState;
    // The part before the mark is sought in the model's material name: "skin_break" gives "skin",
    // which fits "hero_skin_01". The first fit wins, so the order of the authored list matters.
    // Each replaced material gets a copy of its own, kept in _replacements until RollbackMats
    // destroys it.
    for (const Ref<Material>& authored : isBreak ? _breakMaterial : _angryMaterial) {
        const size_t mark = authored ? authored->name.find(isBreak ? "_break" : "_angry") : std::string::npos;
        if (mark != std::string::npos &&
            material.name.find(authored->name.substr(0, mark)) != std::string::npos)
            return _replacements.emplace_back(Material::Copy(authored));
    }
    return nullptr;
}

void ActorModelController::SaveCurMatsApplyNewMats(MatState state) {
    _dicSkinMats.clear();
    _materialList.clear();
    for (const auto& renderer : GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>()) {
        Materials materials = renderer->GetMaterials();
        // Saved before the loop below changes the local list. A renderer is entered even if none
        // of its materials finds a replacement, so the model counts as replaced all the same.
        _dicSkinMats.emplace_back(renderer, materials);
        for (Ref<Material>& material : materials) {
            if (!material) continue;
            if (const Ref<Material> replacement = FindReplacement(*material, state)) material = replacement;
            // The list is rebuilt from what the renderers now show, replaced or not, so that later
            // effects reach the copies.
            _materialList.push_back(material);
        }
        renderer->SetMaterials(materials);
    }
}

// Also of equipment that has left the model meanwhile.
void ActorModelController::RollbackMats() {
    for (const auto& [renderer, materials] : _dicSkinMats)
        if (renderer) renderer->SetMaterials(materials);
    // Only after the renderers have their own materials back, or they would be left holding
    // destroyed ones.
    for (const Ref<Material>& replacement : std::exchange(_replacements, {})) Destroy(replacement);
    // Also clears _dicSkinMats, which is what ends the replaced state and allows highlights again.
    InitActorMaterialList(false);
}
