/*
 * Fades a camera's picture by laying a coloured sheet over it. Every change of opacity, colour or
 * enabled state runs through Refresh, which builds the sheet the first time it has to show and
 * afterwards only switches and tints it.
 */
#include "presentation/FadeCamera.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

DESCRIBE_COMPONENT(FadeCamera, Component, FIELDS(opacity, color))

void FadeCamera::setOpacity(float value) {
    opacity = value;
    Refresh();
}

void FadeCamera::setColor(const engine::Color& value) {
    color = value;
    Refresh();
}

void FadeCamera::Refresh() {
    constexpr int32_t behindTheInterface = -1000;
    const bool shows = opacity < 1 && IsActiveAndEnabled();
    if (!sheet) {
        if (!shows) return;
        const Ref<SceneObject> object = SceneObject::CreateRectangle("Fade", GetObject());
        const Ref<Canvas> canvas = object->AddComponent<Canvas>();
        canvas->SetOrder(behindTheInterface);
        canvas->SetTakesHits(false);
        sheet = object->AddComponent<Image>();
    }
    sheet->GetObject()->SetActive(shows);
    // The sheet is the inverse of the opacity: at opacity 0.25 a solid colour covers the picture
    // with alpha 0.75.
    sheet->SetColor({color.r, color.g, color.b, color.a * (1 - opacity)});
}
