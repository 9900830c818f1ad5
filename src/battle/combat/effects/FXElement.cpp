/*
 * Keeps the moving parts of one effect on a common clock, scale and pause by passing each change
 * to the units in element_units. Listup must come first: it gives the units their parts and
 * records the default scale and the renderers that Init and SetScale use.
 */
#include "battle/combat/effects/FXElement.h"

#include "battle/combat/effects/ElementUnits.h"
#include "battle/combat/effects/TextureAnimations.h"
#include "engine/space/Renderer.h"
#include "engine/world/Transform.h"

// Every slot up to ElementUnitType::End must be filled, as the loops call the units without a null
// test.
FXElement::FXElement()
    : element_units{
          std::make_unique<ElementUnit_Animator>(), std::make_unique<ElementUnit_AnimationSpriteSheet>(),
          std::make_unique<FXElement_AnimationScrollTexture>(), std::make_unique<FXElement_ParticleSystem>(),
          std::make_unique<FXElement_TrailRenderer>()} {}

FXElement::~FXElement() = default;

void FXElement::Listup(const Ref<SceneObject>& owner) {
    _fxTransform = owner;
    for (const auto& unit : element_units) unit->Listup(*owner);
    _defaultScale = owner->GetTransform().GetLocalScale();
    _renderers = owner->GetComponentsInChildren<Renderer>();
    // What was off from the beginning is dropped, so Init does not switch it on.
    std::erase_if(_renderers, [](const Ref<Renderer>& renderer) { return !renderer->IsEnabled(); });
}

void FXElement::Init(float scale, bool attached, bool) {
    _elapseTime = 0;
    SetPause(false);
    SetScale(attached ? 1 : scale);
    for (const auto& unit : element_units) unit->Init();
    // A model that hides or burns switches off all that hangs on it, and this may have hung there.
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer) renderer->SetEnabled(true);
}

void FXElement::Update(float dt) {
    // The units get the time before dt is added, so a use begins at 0.
    for (const auto& unit : element_units) unit->Update(_elapseTime);
    _elapseTime += dt;
}

void FXElement::SetScale(float scale) {
    if (std::exchange(_scale, scale) == scale) return;
    // Worked out from the default, so scales do not build up: a default of 2 with 1.5 and then 3
    // gives 3 and then 6.
    if (_fxTransform) _fxTransform->GetTransform().SetLocalScale(_defaultScale * scale);
    for (const auto& unit : element_units) unit->SetScale(scale);
}

void FXElement::SetPause(bool pause) {
    if (std::exchange(_pause, pause) == pause) return;
    for (const auto& unit : element_units) unit->SetPauseElement(pause);
}

void FXElement::SetUnscaledUpdate(bool unscaled) {
    for (const auto& unit : element_units) unit->SetUnscaledUpdate(unscaled);
}
