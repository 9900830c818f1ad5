#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/math/Vector2.h"

namespace engine {

class Camera;
struct DrawList;

DESCRIBED_ENUM(CanvasMode, uint8_t,
               Screen,  // lies on the screen itself, over everything that cameras draw
               Camera,  // fills the picture of its camera, at the plane distance
               World)   // stands in the world where its transform is

// The sheet on which widgets are drawn. The outermost canvas sets the size of its rectangle and the unit;
// canvases inside it only draw and take hits by an order of their own.
class Canvas : public Component {
    DESCRIBED_COMPONENT
public:
    CanvasMode GetMode() const { return mode; }
    void SetMode(CanvasMode value);
    Ref<Camera> GetCamera() const { return camera; }
    void SetCamera(const Ref<Camera>& value);
    float GetPlaneDistance() const { return planeDistance; }
    void SetPlaneDistance(float value);
    // Canvases of one camera draw in this order, equal ones in the order of the tree.
    int32_t GetOrder() const { return order; }
    void SetOrder(int32_t value);

    // On screen and camera canvases one unit is so large that the reference size just fits: the smaller ratio of
    // screen size to reference size counts, and the other side shows more.
    Vector2 GetReferenceSize() const { return referenceSize; }
    void SetReferenceSize(Vector2 value);
    float GetScaleFactor() const;  // pixels a unit

    // Whether its widgets can be touched at all.
    bool TakesHits() const { return takesHits; }
    void SetTakesHits(bool on);

    bool IsOutermost() const;
    // The camera that draws this canvas and through which it is touched; empty for one on the screen itself.
    Ref<Camera> GetDrawingCamera() const;

    // All canvases that show, in drawing order.
    static std::vector<Ref<Canvas>> Shown();
    // What to draw, brought up to date. Cheap when nothing changed.
    const DrawList& GetDrawList();

    // The layout phase of a frame: everything that changed is arranged, and the hooks for changed rectangles run.
    static void ArrangeAll();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    CanvasMode mode = CanvasMode::Screen;
    Ref<Camera> camera;
    float planeDistance = 100;
    int32_t order = 0;
    Vector2 referenceSize{1280, 720};
    bool takesHits = true;
};

}  // namespace engine
