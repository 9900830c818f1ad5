#include "presentation/effects/PostEffect_Fade.h"

#include "engine/space/Material.h"
#include "engine/space/Shader.h"

DESCRIBE_COMPONENT(PostEffect_Fade, PicturePass, FIELDS(shader, fadeColor, intensity))

void PostEffect_Fade::OnStart() {
    if (!shader || !shader->isSupported) SetEnabled(false);
}

void PostEffect_Fade::OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) {
    if (!material) material = Material::Create(shader);
    material->SetColor("_Color", fadeColor);
    material->SetFloat("_Intensity", intensity);
    Pictures::Draw(source, destination, material);
}

void PostEffect_Fade::OnDisable() { DestroyNow(material); }
