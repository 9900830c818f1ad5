#pragma once

#include <memory>

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/world/Component.h"

namespace engine {

class Material;
class Mesh;
class MeshBuilder;

// Base of everything that is drawn in a canvas; by itself it shows a mesh, if it is given one. Colour,
// renderer colour and the alpha of the groups above multiply, and none of them affects whether it can be hit.
class Graphic : public Component {
    DESCRIBED_COMPONENT
public:
    Graphic();
    ~Graphic() override;

    const Color& GetColor() const { return color; }
    void SetColor(const Color& value);

    // A second colour for effects that come and go, such as tweens and hiding the whole interface. Scenes do
    // not set it.
    const Color& GetRendererColor() const { return rendererColor; }
    void SetRendererColor(const Color& value);
    float GetRendererAlpha() const { return rendererColor.a; }
    void SetRendererAlpha(float value) { SetRendererColor(rendererColor.WithAlpha(value)); }

    // Whether touches stop at it.
    bool IsHitTarget() const { return hitTarget; }
    void SetHitTarget(bool on) { hitTarget = on; }

    // None for the ordinary look. One whose shader has "Gray" in its name takes the colours away and dims the rest.
    Ref<Material> GetMaterial() const;
    void SetMaterial(const Ref<Material>& value);

    // Shown in place of what the widget itself draws, in units of the canvas; none to end that.
    void SetMesh(const Ref<Mesh>& value);

    // The size its content wants, for layouts and fitters; below 0 when it has no wish. The height may depend
    // on the width it is given.
    virtual float GetPreferredWidth() const { return -1; }
    virtual float GetPreferredHeight(float /*width*/) const { return -1; }

    // Its triangles, made anew only when its looks or its rectangle changed.
    const MeshBuilder& GetTriangles(float pixelsPerUnit);

protected:
    // Adds its triangles, in its own coordinates and its own colour.
    virtual void Draw(MeshBuilder& into) const;
    // Its looks changed; with `resized` also the size it wants.
    void MarkChanged(bool resized = false);

    void OnAttached() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Color color = Color::white;
    Color rendererColor = Color::white;
    bool hitTarget = true;
    Ref<Material> material;
    Ref<Mesh> mesh;

    std::unique_ptr<MeshBuilder> triangles;
    bool isCurrent = false;
};

}  // namespace engine
