#pragma once

#include "engine/space/FlatRenderer.h"

namespace engine {

// A ribbon that faces the camera. Its picture runs once from the start to the end.
class RibbonRenderer : public FlatRenderer {
    DESCRIBED_COMPONENT
public:
    float startWidth = 1;  // in world units, whatever the object's scale
    float endWidth = 1;
    Color color = Color::white;
    std::vector<Color> colors;  // factors from the start to the end, at equal distances

    Bounds GetWorldBounds() const override;
    void AddQuads(const FlatView& view, std::vector<FlatVertex>& corners) const override;

protected:
    struct Joint {
        Vector3 position;  // in the world
        float part;        // 0 at the start, 1 at the end
    };

    RibbonRenderer() { blot = Blot::Band; }
    virtual std::vector<Joint> GetJoints() const = 0;
};

// A ribbon through given points.
class LineRenderer final : public RibbonRenderer {
    DESCRIBED_COMPONENT
public:
    std::vector<Vector3> points;
    bool inWorld = true;  // false: the points are in the object's own space

private:
    std::vector<Joint> GetJoints() const override;
};

// A ribbon along the way that its object came; it starts at the object. Disabling clears it, and it begins
// where the object stands at the end of its first frame: a pooled object draws no line from its last use.
class TrailRenderer final : public RibbonRenderer {
    DESCRIBED_COMPONENT
public:
    float time = 0.3f;  // how long a point stays, in game time

    void Clear() { marks.clear(); }
    // The engine calls it in every frame, after the late updates.
    void Advance(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Mark {
        Vector3 position;
        float age;
    };

    std::vector<Joint> GetJoints() const override;

    std::vector<Mark> marks;  // the oldest first
};

}  // namespace engine
