#pragma once

#include <memory>
#include <vector>

#include "engine/math/Vector2.h"
#include "engine/world/Component.h"

namespace engine {

class Camera;
struct DrawList;

DESCRIBED_ENUM(CanvasMode, uint8_t,
               Screen,  // lies on the screen itself, over everything that cameras draw
               Camera,  // fills the picture of its camera, at the plane distance
               World)   // stands in the world where its transform is

// The sheet on which widgets are drawn. The outermost canvas sets the size of its rectangle and the unit. A
// canvas inside another one is a part of it; with an order other than 0 it is drawn and touched before or
// after the rest, and a change in it rebuilds nothing else.
class Canvas : public Component {
    DESCRIBED_COMPONENT
public:
    Canvas();
    ~Canvas() override;

    void SetMode(CanvasMode value);
    void SetCamera(const Ref<Camera>& value);
    void SetPlaneDistance(float value);
    // Of canvases that the same camera shows, those of a higher order lie on top.
    int32_t GetOrder() const { return order; }
    void SetOrder(int32_t value);

    // On screen and camera canvases one unit is so large that the reference size just fits: the smaller ratio
    // of screen size to reference size counts, and the other side shows more.
    Vector2 GetReferenceSize() const { return referenceSize; }
    void SetReferenceSize(Vector2 value);
    float GetScaleFactor() const;  // pixels a unit

    // Whether its widgets can be touched at all.
    bool TakesHits() const { return takesHits; }
    void SetTakesHits(bool on);

    Ref<Canvas> GetOutermost() const;
    // The camera that shows it and through which it is touched; empty for one on the screen itself.
    Ref<Camera> GetDrawingCamera() const;

    // All that show, in drawing order, without those that are drawn as a part of another one.
    static std::vector<Ref<Canvas>> Shown();
    // What to draw, brought up to date. Cheap when nothing changed.
    const DrawList& GetDrawList();
    // Objects under a point of the screen, topmost first.
    void AddHits(Vector2 screenPoint, std::vector<Ref<SceneObject>>& hits);

    // ---- For the interface's own components ----

    // Whether its rectangle follows the screen, and the size it then has.
    bool FillsScreen() const;
    Vector2 GetScreenSize() const;
    void MarkChanged() { ++changes; }
    // Follows screen and camera.
    void PutInPlace();
    // The layout phase of a frame: canvases take their places, and rectangles hear of their new sizes.
    static void ArrangeAll();

protected:
    void OnAttached() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Item;
    struct Inherited;
    struct Content;

    bool IsPartOfAnother() const;
    Content& Collect();

    CanvasMode mode = CanvasMode::Screen;
    Ref<Camera> camera;
    float planeDistance = 100;
    int32_t order = 0;
    Vector2 referenceSize{1280, 720};
    bool takesHits = true;

    uint64_t changes = 1;  // of all that it draws
    std::unique_ptr<Content> content;
};

}  // namespace engine
