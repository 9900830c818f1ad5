/*
 * Holds a color as four floats and does its arithmetic part by part, alpha included. Results may
 * leave 0..1 and stay so until something such as the conversion to Color32 clamps them.
 */
#pragma once

#include "engine/world/Type.h"

namespace engine {

// Parts of 0..1; nothing clamps them.
struct Color {
    DESCRIBED_RECORD
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    // Only declared here, because the type is still incomplete inside its own body; the constexpr
    // definitions follow below it.
    static const Color white;
    static const Color black;
    static const Color clear;
    static const Color gray;
    static const Color red;
    static const Color green;
    static const Color blue;
    static const Color yellow;
    static const Color cyan;
    static const Color magenta;

    // Alpha adds up too: two opaque colors give an alpha of 2.
    friend constexpr Color operator+(const Color& a, const Color& b) {
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    }
    friend constexpr Color operator-(const Color& a, const Color& b) {
        return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    }
    friend constexpr Color operator*(const Color& a, const Color& b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
    // Fades alpha along with the rest; follow with WithAlpha to keep it.
    friend constexpr Color operator*(const Color& a, float factor) {
        return {a.r * factor, a.g * factor, a.b * factor, a.a * factor};
    }
    constexpr bool operator==(const Color&) const = default;  // exact

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    static Color Lerp(const Color& from, const Color& to, float t);  // `t` clamped to 0..1
};

inline constexpr Color Color::white{1, 1, 1, 1};
inline constexpr Color Color::black{0, 0, 0, 1};
inline constexpr Color Color::clear{0, 0, 0, 0};
inline constexpr Color Color::gray{0.5f, 0.5f, 0.5f, 1};
inline constexpr Color Color::red{1, 0, 0, 1};
inline constexpr Color Color::green{0, 1, 0, 1};
inline constexpr Color Color::blue{0, 0, 1, 1};
// Not (1, 1, 0), so an exact comparison with that fails.
inline constexpr Color Color::yellow{1, 0.92156863f, 0.015686275f, 1};
inline constexpr Color Color::cyan{0, 1, 1, 1};
inline constexpr Color Color::magenta{1, 0, 1, 1};

}  // namespace engine
