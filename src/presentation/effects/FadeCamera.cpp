/*
 * Draws a camera's picture through a fade material whose colour and opacity are set just before
 * each draw.
 */
#include "presentation/effects/FadeCamera.h"

#include "engine/Time.h"
#include "engine/assets/Resources.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"

DESCRIBE_COMPONENT(FadeCamera, PicturePass, FIELDS(opacity, color))

void FadeCamera::OnCreate() {
    if (const auto shader = Resources::Load<Shader>("Shader/FadeCameraShader"))
        material = Material::Create(shader);
}

void FadeCamera::OnDestroy() { Destroy(material); }

void FadeCamera::OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) {
    // The destination must be filled even when nothing changes, hence the copy. The check also
    // keeps a missing material from being used below.
    if (!ChangesPicture()) return Pictures::Copy(source, destination);
    material->SetColor("_Color", color);
    material->SetFloat("_opacity", opacity);
    Pictures::Draw(source, destination, material);
}

void FadeCamera::NoteFade(int32_t end, float seconds) {
    startTime = Time::SinceStart();
    startOpacity = opacity;
    endOpacity = end;
    duration = seconds;
    isFading = true;
}
