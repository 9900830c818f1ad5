#include "presentation/scenery/SceneTools.h"

#include "engine/Time.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/Camera.h"
#include "engine/ui/Button.h"

DESCRIBE_COMPONENT(ShaderLOD, Component,
                   FIELDS(_forceEnableOutline, _forceDisableOutline, _shaderLOD1, _shaderLOD2, _curShaderLOD))
DESCRIBE_COMPONENT(EnvScroll_DrawGizmos, Component, FIELDS(columnCount))
DESCRIBE_COMPONENT(RefleshProbe, Component, FIELDS(probeComponent))

void RefleshProbe::OnStart() {
    constexpr const char* box = R"(ProbeTool Canvas
  Box [bottomRight -10 15 100 50] Image(color=#000000a0)
    Title [top 0 -4 100 18] Text(text="ReflectionProbe" fontSize=12)
    Button [bottom 0 5 80 20] Image(color=#606060) Button
      Label [fill] Text(text="Reflesh" fontSize=12)
)";
    const Ref<SceneObject> model = SceneBuilder("RefleshProbe", nullptr).Build(box, Scenes::Shelf()).at(0);
    button = SceneObject::Copy(model, GetObject())->FindChild("Box/Button");
    Destroy(model);
    button->GetComponent<Button>()->clicked.Add(Bind<&RefleshProbe::OnClick>(this));
}

void RefleshProbe::OnClick() {
    isReflesh = true;
    isButtonActive = false;
}

void RefleshProbe::OnUpdate() {
    if (!probeComponent) return;
    if (std::exchange(isReflesh, false)) renderID = Time::FrameCount();
    isButtonActive = Time::FrameCount() > renderID;
    probeComponent->SetEnabled(!isButtonActive);
    button->SetActive(isButtonActive);
}
