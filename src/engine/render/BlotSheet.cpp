#include "engine/render/BlotSheet.h"

#include <algorithm>

#include "engine/math/Math.h"

namespace engine {

namespace {

constexpr float margin = 0.06f;  // of a cell on each side, so that neighbours do not run into each other

// 0 at `from`, 1 at `to`, smooth between; either may be the larger.
float Ramp(float from, float to, float value) {
    const float part = Math::InverseLerp(from, to, value);
    return part * part * (3 - 2 * part);
}

float Line(float distance, float halfWidth) {
    return Ramp(halfWidth + 0.015f, halfWidth - 0.015f, std::abs(distance));
}

struct Ink {
    float cover;
    float heat = 0;
};

// `x` and `y` run from -1 to 1.
Ink InkOf(Blot blot, float x, float y) {
    const float r = std::hypot(x, y), angle = std::atan2(x, y), ax = std::abs(x), ay = std::abs(y);
    const float inside = Ramp(1, 0.97f, r);
    switch (blot) {
        case Blot::Glow: return {std::pow(Ramp(1, 0.05f, r), 1.5f), Ramp(0.4f, 0, r)};
        case Blot::Disc: return {inside * std::max(0.25f + 0.3f * Ramp(0.5f, 1, r), Ramp(0.92f, 0.95f, r))};
        case Blot::Ring:
            return {Ramp(0.13f, 0.02f, std::abs(r - 0.87f)), Ramp(0.04f, 0, std::abs(r - 0.87f)) * 0.7f};
        case Blot::Wave: return {inside * std::pow(Ramp(0.45f, 0.97f, r), 2.0f), Ramp(0.85f, 1, r) * 0.7f};
        case Blot::Spark: {
            const float thickness = (1 - y * y) * (0.9f + 0.3f * y);
            return {Ramp(0, 0.35f, thickness - ax), Ramp(0.4f, 0.9f, thickness - ax)};
        }
        case Blot::Star: {
            const float reach = std::sqrt(ax) + std::sqrt(ay);
            return {std::max(Ramp(1.05f, 0.85f, reach), 0.55f * Ramp(0.7f, 0, r)), Ramp(0.85f, 0.45f, reach)};
        }
        case Blot::Smoke: {
            const float edge = 0.88f + 0.025f * std::sin(angle * 7) + 0.04f * std::sin(angle * 3 + 1) +
                               0.05f * std::sin(angle * 2);
            return {Ramp(edge, edge - 0.5f, r), 0.15f * Ramp(-0.3f, 0.8f, y - x)};
        }
        case Blot::Flame: {
            const float above = std::max(y + 0.35f, 0.0f) / 1.35f;
            const float across =
                (x - 0.12f * std::sin(above * 5) * above) / (0.62f * (1.02f - above * above * 0.9f));
            const float reach = std::hypot(across, y < -0.35f ? (y + 0.35f) / 0.62f : above);
            return {Ramp(1, 0.6f, reach), Ramp(0.6f, 0, reach) * 0.6f};
        }
        case Blot::Slash: {
            const float depth = std::hypot(x, y + 0.42f) - 0.92f;  // outside of a second circle
            return {inside * Ramp(-0.05f, 0.4f, depth), Ramp(0.82f, 0.98f, r)};
        }
        case Blot::Plus: {
            const float reach = std::max(std::max(ax, ay) - 0.75f, std::min(ax, ay) - 0.24f);
            return {Ramp(0.12f, -0.02f, reach), Ramp(-0.05f, -0.24f, reach) * 0.8f};
        }
        case Blot::Bubble: {
            const float gleam = Ramp(0.22f, 0.05f, std::hypot(x + 0.38f, y - 0.5f));
            return {inside * std::max(0.12f + 0.8f * std::pow(r, 6.0f), gleam * 0.7f),
                    std::max(gleam, Ramp(0.9f, 1, r) * 0.6f)};
        }
        case Blot::Sigil: {
            const auto square = [&](float turn) {
                const float sector = Math::Repeat(angle + turn, Math::pi / 2) - Math::pi / 4;
                return Line(r * std::cos(sector) - 0.53f, 0.014f);
            };
            const float dashes = Line(r - 0.85f, 0.04f) * Ramp(0.1f, 0.4f, std::sin(angle * 18));
            const float lines = std::max(
                {Line(r - 0.95f, 0.022f), Line(r - 0.75f, 0.016f), dashes,
                 r < 0.75f ? std::max({square(0), square(Math::pi / 4), Line(r - 0.25f, 0.014f)}) : 0});
            return {std::max(lines, inside * 0.2f), lines * 0.35f};
        }
        case Blot::Shard: return {Ramp(1, 0.92f, ax * 1.8f + ay), x < 0 ? 0.45f : 0};
        case Blot::Chevron:
            return {Line(y + ax * 0.8f - 0.4f, 0.28f) * Line(x, 0.8f),
                    Line(y + ax * 0.8f - 0.5f, 0.08f) * 0.6f};
        case Blot::Band: return {Ramp(1, 0.2f, ay), Ramp(0.35f, 0, ay) * 0.8f};
        default: return {std::max(ax, ay) > 0.94f ? 1 : 0.35f};
    }
}

}  // namespace

std::vector<Color32> BlotSheet::Paint() {
    const auto inCell = [](int32_t pixel) {
        return ((static_cast<float>(pixel % cellSize) + 0.5f) / cellSize * 2 - 1) / (1 - 2 * margin);
    };
    std::vector<Color32> pixels;
    pixels.reserve(size * size);
    for (int32_t y = 0; y < size; ++y) {
        for (int32_t x = 0; x < size; ++x) {
            const Ink ink =
                InkOf(static_cast<Blot>(y / cellSize * columns + x / cellSize), inCell(x), inCell(y));
            pixels.emplace_back(Color(ink.heat, 0, 0, ink.cover));
        }
    }
    return pixels;
}

Vector2 BlotSheet::Place(Blot blot, Vector2 uv) {
    const Vector2 cell{static_cast<float>(ToInt(blot) % columns), static_cast<float>(ToInt(blot) / columns)};
    return (cell + Vector2(margin, margin) + uv * (1 - 2 * margin)) / columns;
}

}  // namespace engine
