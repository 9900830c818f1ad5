#include "battle/combat/effects/TextureAnimations.h"

#include <cmath>

#include "engine/Time.h"
#include "engine/space/Material.h"
#include "engine/space/Renderer.h"

DESCRIBE_COMPONENT(TextureAnimation, Component, FIELDS(_selfUpdate))
DESCRIBE_COMPONENT(AnimationScrollTexture, TextureAnimation, FIELDS(_fSpeed))
DESCRIBE_COMPONENT(AnimationSpriteSheet, TextureAnimation, FIELDS(_uvX, _uvY, _fps))

void TextureAnimation::OnCreate() {
    if (const Ref<Renderer> renderer = GetComponent<Renderer>()) _material = renderer->GetMaterial();
}

void TextureAnimation::OnEnable() {
    m_ElapsedTime = 0;
    Update_Impl(m_ElapsedTime);
}

void TextureAnimation::Step() {
    if (!_selfUpdate) return;
    m_ElapsedTime += Time::DeltaTime();
    Update_Impl(m_ElapsedTime);
}

void AnimationScrollTexture::Update_Impl(float time) {
    if (_material) _material->SetTextureOffset("_MainTex", {0, -_fSpeed * time});
}

void AnimationSpriteSheet::Update_Impl(float time) {
    if (!_material || _uvX <= 0 || _uvY <= 0) return;
    const auto columns = static_cast<float>(_uvX);
    const Vector2 cell{1 / columns, 1 / static_cast<float>(_uvY)};
    const float frame = _fps * time;
    const float column = std::trunc(std::fmod(frame, columns));
    const float row = std::trunc(frame / columns);
    _material->SetTextureOffset("_MainTex", {column * cell.x, 1 - cell.y - row * cell.y});
    _material->SetTextureScale("_MainTex", cell);
}
