/*
 * Paints into a grid of colours and turns it into a PNG. A shape is a function giving a point's
 * distance to an edge, so Outline and Without can wrap other shapes, and Draw turns the final
 * distance into coverage. Draw and Write both end in Blend, so later calls cover earlier ones.
 */
#include "Painter.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <stb_image_write.h>

#include "engine/ui/FontFace.h"

using namespace engine;

static constexpr float pi = 3.14159265f;

Painter::Painter(int width, int height)
    : width(width), height(height), pixels(static_cast<size_t>(width * height), Color::clear) {}

// Alpha is kept apart from r, g and b, so the mix is divided by the new alpha. Half-opaque red on
// a clear pixel gives alpha 0.5 and part 1, which is pure red. When both are clear, the early
// return avoids dividing by zero.
void Painter::Blend(int x, int y, const Color& color, float coverage) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    Color& under = pixels[static_cast<size_t>(y * width + x)];
    const float over = color.a * std::clamp(coverage, 0.0f, 1.0f);
    const float alpha = over + under.a * (1 - over);
    if (alpha <= 0) return;
    const float part = over / alpha;
    under = {color.r * part + under.r * (1 - part), color.g * part + under.g * (1 - part),
             color.b * part + under.b * (1 - part), alpha};
}

void Painter::Draw(const Shape& shape, const Fill& fill) {
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const float atX = static_cast<float>(x) + 0.5f, atY = static_cast<float>(y) + 0.5f;
            // The added half spreads an edge over one pixel: a pixel whose middle lies on the edge
            // gets 0.5, and one 0.25 outside still gets 0.25.
            const float coverage = shape(atX, atY) + 0.5f;
            if (coverage > 0) Blend(x, y, fill(atX, atY), coverage);
        }
    }
}

void Painter::Draw(const Shape& shape, const Color& color) {
    Draw(shape, [color](float, float) { return color; });
}

// Measures the whole text first to start half its length left of centerX. Each byte is looked up
// as one letter, so the text has to be ASCII.
void Painter::Write(const std::string& text, float centerX, float centerY, float size, const Color& color) {
    static const std::shared_ptr<FontFace> face = FontFace::FindInstalled("NotoSans-Bold");
    if (!face) throw std::runtime_error("the typeface NotoSans-Bold is not installed");
    float length = 0;
    for (const char letter : text)
        length += face->GetAdvance(face->FindGlyph(static_cast<char32_t>(letter))) * size;
    float pen = centerX - length / 2;
    const int baseLine = static_cast<int>(std::lround(centerY + size * 0.36f));
    for (const char letter : text) {
        const uint32_t glyph = face->FindGlyph(static_cast<char32_t>(letter));
        // The glyph lands on a whole pixel and Render gets the remainder: a pen at 12.25 gives
        // left 12 and a shift of 0.25.
        const int left = static_cast<int>(std::floor(pen));
        const FontFace::Picture picture =
            face->Render(glyph, static_cast<int>(size), false, pen - static_cast<float>(left));
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x)
                Blend(left + picture.left + x, baseLine - picture.top + y, color,
                      static_cast<float>(picture.coverage[static_cast<size_t>(y * picture.width + x)]) / 255);
        pen += face->GetAdvance(glyph) * size;
    }
}

std::string Painter::ToPng() const {
    std::vector<uint8_t> bytes;
    for (const Color& pixel : pixels)
        for (const float part : {pixel.r, pixel.g, pixel.b, pixel.a})
            bytes.push_back(static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)));
    std::string png;
    const auto append = [](void* into, void* data, int size) {
        static_cast<std::string*>(into)->append(static_cast<const char*>(data), static_cast<size_t>(size));
    };
    stbi_write_png_to_func(append, &png, width, height, 4, bytes.data(), width * 4);
    return png;
}

Painter::Shape Painter::Circle(float x, float y, float radius) {
    return [=](float atX, float atY) { return radius - std::hypot(atX - x, atY - y); };
}

Painter::Shape Painter::Box(float x, float y, float halfWidth, float halfHeight, float corner) {
    return [=](float atX, float atY) {
        // Counted from the centre of the rounded corner. With both half sizes 10 and corner 2, the
        // middle has -8 twice, so the result is 2 - 0 + 8 = 10.
        const float outX = std::abs(atX - x) - halfWidth + corner,
                    outY = std::abs(atY - y) - halfHeight + corner;
        const float outside = std::hypot(std::max(outX, 0.0f), std::max(outY, 0.0f));
        return corner - outside - std::min(std::max(outX, outY), 0.0f);
    };
}

Painter::Shape Painter::Star(float x, float y, float radius, int tips, float inset, float turn) {
    const float step = pi / static_cast<float>(tips);
    // From one tip to the dent beside it.
    const float dentX = radius * inset * std::cos(pi / static_cast<float>(tips)) * std::cos(step);
    const float dentY = radius * inset * std::cos(pi / static_cast<float>(tips)) * std::sin(step);
    const float length = std::hypot(dentX - radius, dentY);
    return [=](float atX, float atY) {
        // Zero points up and grows clockwise. The next line folds all tips onto half of one, from
        // 0 to step, so a single edge is enough.
        float angle = std::atan2(atX - x, y - atY) - turn;
        angle = std::abs(std::remainder(angle, 2 * step));
        const float distance = std::hypot(atX - x, atY - y);
        const float pointX = distance * std::cos(angle), pointY = distance * std::sin(angle);
        // Distance to the line from tip to dent, positive towards the middle. With 4 tips, radius
        // 10 and inset 1, the dent is at (5, 5), the edge is straight, and the middle lies 7.07
        // inside.
        return ((pointX - radius) * dentY - pointY * (dentX - radius)) / -length;
    };
}

// The line lies wholly inside the shape's edge: for width 4, distances 0 and 4 give 0, and 2 gives
// the most, 2.
Painter::Shape Painter::Outline(Shape shape, float width) {
    return [=](float x, float y) { return width / 2 - std::abs(shape(x, y) - width / 2); };
}

Painter::Shape Painter::Without(Shape shape, Shape hole) {
    return [=](float x, float y) { return std::min(shape(x, y), -hole(x, y)); };
}

Color Painter::FromHue(float hue, float saturation, float brightness) {
    const auto part = [&](float shift) {
        // A ramp that is full around hue 0 and gone a third of a turn away; the shifts move it for
        // green and blue. Hue 0 gives red, 1/3 green.
        const float sector = std::abs(std::fmod(hue + shift, 1.0f) * 6 - 3) - 1;
        return brightness * (1 - saturation + saturation * std::clamp(sector, 0.0f, 1.0f));
    };
    return {part(0), part(2.0f / 3), part(1.0f / 3), 1};
}
