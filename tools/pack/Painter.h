#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/math/Color.h"

// A small picture to draw shapes and letters into, with smooth edges. Points count from the upper left
// corner.
class Painter {
public:
    Painter(int width, int height);

    // How far a point is inside a shape, in pixels; negative outside.
    using Shape = std::function<float(float x, float y)>;
    using Fill = std::function<engine::Color(float x, float y)>;
    void Draw(const Shape& shape, const Fill& fill);
    void Draw(const Shape& shape, const engine::Color& color);
    void Write(const std::string& text, float centerX, float centerY, float size, const engine::Color& color);

    std::string ToPng() const;

    static Shape Circle(float x, float y, float radius);
    static Shape Box(float x, float y, float halfWidth, float halfHeight, float corner);
    // With that many tips; an `inset` below 1 makes a star of it.
    static Shape Star(float x, float y, float radius, int tips, float inset, float turn = 0);
    static Shape Outline(Shape shape, float width);
    static Shape Without(Shape shape, Shape hole);

    // `hue` from 0 to 1.
    static engine::Color FromHue(float hue, float saturation, float brightness);

    const int width;
    const int height;

private:
    void Blend(int x, int y, const engine::Color& color, float coverage);

    std::vector<engine::Color> pixels;
};
