#include "ui/widgets/GrayUI.h"

#include "engine/space/Material.h"
#include "engine/space/Shader.h"
#include "engine/ui/Graphic.h"

DESCRIBE_COMPONENT(GrayUI, Component, FIELDS(grayMaterial, grayShaderImageList))

// The same for all of them.
static Ref<Material> SharedMaterial() {
    static Ref<Material> shared;
    if (!shared) shared = Material::Create(Shader::Create(GrayUI::SHADER_GRAY_UI));
    return shared;
}

void GrayUI::InitGrayMaterial() {
    if (!grayShaderImageList.empty() && !grayMaterial) grayMaterial = SharedMaterial();
}

void GrayUI::SetGrayMaterial(bool on) {
    InitGrayMaterial();  // it may be asked before it was ever shown
    for (const Ref<Graphic>& each : grayShaderImageList)
        if (each) each->SetMaterial(on ? grayMaterial : nullptr);
}
