#include "IconMaker.h"

#include <algorithm>
#include <cmath>
#include <cctype>
#include <string_view>

#include "Painter.h"
#include "PatchListWriter.h"
#include "engine/text/Utf.h"

using engine::Color, engine::ToUpper;

namespace {

// Numbers from 0 to 1 that depend on the name alone.
class Chance {
public:
    explicit Chance(const std::string& name) : state(Crc32(name)) {}
    float Next() {
        state = state * 1664525u + 1013904223u;
        return static_cast<float>(state >> 8) / static_cast<float>(1u << 24);
    }
    int Next(int count) { return static_cast<int>(Next() * static_cast<float>(count)); }

private:
    uint32_t state;
};

// "skill_fire_ball_2" -> "FB2", "Ruby" -> "Ru", "icon_Bonus_stat_addstr" -> "STR".
std::string Initials(const std::string& name) {
    if (const size_t added = name.find("_add"); added != std::string::npos)
        return ToUpper(name.substr(added + 4, 3));
    const size_t first = std::min(name.find('_') + 1, name.size());
    std::string initials;
    bool isStart = true;
    for (const char c : name.substr(first)) {
        if (std::isdigit(static_cast<unsigned char>(c)) ||
            (isStart && std::isalpha(static_cast<unsigned char>(c))))
            initials += c;
        isStart = c == '_' || c == ' ';
    }
    if (initials.size() < 2)
        return ToUpper(name.substr(first, 1)) + name.substr(std::min(first + 1, name.size()), 1);
    return ToUpper(initials.size() > 4 ? initials.substr(initials.size() - 4) : initials);
}

Painter::Fill Shade(const Color& top, const Color& bottom, float height) {
    return [=](float, float y) { return Color::Lerp(top, bottom, y / height); };
}

Painter::Shape ChooseSign(Chance& chance, float x, float y, float size) {
    switch (chance.Next(7)) {
        case 0: return Painter::Circle(x, y, size);
        case 1: return Painter::Star(x, y, size * 1.15f, 5, 0.55f);
        case 2: return Painter::Star(x, y, size * 1.1f, 4, 1);
        case 3: return Painter::Star(x, y, size * 1.1f, 6, 1);
        case 4: return Painter::Star(x, y, size * 1.1f, 8, 0.7f);
        case 5: return Painter::Without(Painter::Circle(x, y, size), Painter::Circle(x, y, size * 0.62f));
        default: return Painter::Star(x, y + size * 0.15f, size * 1.25f, 3, 1);
    }
}

std::string MakeTile(const std::string& name, float hue, bool isRound) {
    constexpr float size = 96, middle = size / 2;
    Chance chance(name);
    hue = std::fmod(hue + chance.Next() * 0.16f + 0.92f, 1.0f);
    Painter painter(static_cast<int>(size), static_cast<int>(size));
    const Painter::Shape tile = isRound ? Painter::Circle(middle, middle, middle - 2)
                                        : Painter::Box(middle, middle, middle - 2, middle - 2, 14);
    painter.Draw(tile, Shade(Painter::FromHue(hue, 0.55f, 0.72f), Painter::FromHue(hue, 0.7f, 0.34f), size));
    const float signHue = std::fmod(hue + 0.08f + chance.Next() * 0.5f, 1.0f);
    painter.Draw(ChooseSign(chance, middle, middle, 30),
                 Painter::FromHue(signHue, 0.35f, 0.95f).WithAlpha(0.55f));
    painter.Draw(Painter::Outline(tile, 3), Painter::FromHue(hue, 0.3f, 0.9f));
    const std::string initials = Initials(name);
    const float letter = initials.size() > 2 ? 26 : 36;
    painter.Write(initials, middle + 1.5f, middle + 1.5f, letter, Color::black.WithAlpha(0.6f));
    painter.Write(initials, middle, middle, letter, Color::white);
    return painter.ToPng();
}

// "Portrait_Mark_Normal", "actor_mark" and "actor_mark_battle" are one and the same.
std::string PersonOf(const std::string& name) {
    std::string person = name.substr(std::min(name.find('_') + 1, name.size()));
    for (const std::string_view ending : {"_Normal", "_battle"})
        if (person.ends_with(ending)) person.erase(person.size() - ending.size());
    return ToUpper(person);
}

// Head and shoulders; the clothes tell heroes apart.
std::string MakePortrait(const std::string& name) {
    constexpr float size = 128, middle = size / 2;
    const bool isBattle = name.ends_with("_battle");
    const std::string person = PersonOf(name);
    Chance chance(person);
    const float hue = chance.Next();
    const bool isMonster = person.starts_with("M_");
    const Color skin = isMonster
                           ? Painter::FromHue(chance.Next(), 0.5f, 0.7f)
                           : Color::Lerp({0.95f, 0.8f, 0.68f, 1}, {0.6f, 0.42f, 0.32f, 1}, chance.Next());
    Painter painter(static_cast<int>(size), static_cast<int>(size));
    const Painter::Shape tile = Painter::Box(middle, middle, middle - 1, middle - 1, isBattle ? middle : 12);
    const auto inside = [tile](Painter::Shape shape) {
        return [=](float x, float y) { return std::min(tile(x, y), shape(x, y)); };
    };
    painter.Draw(tile, Shade(Painter::FromHue(hue, 0.3f, 0.85f), Painter::FromHue(hue, 0.5f, 0.45f), size));
    painter.Draw(inside(Painter::Box(middle, 122, 46, 36, 28)),
                 Painter::FromHue(std::fmod(hue + 0.45f, 1.0f), 0.6f, 0.6f));
    // By itself, as compilers differ in which argument of a call they compute first.
    const float shine = 0.2f + 0.7f * chance.Next();
    const Color hair = isMonster ? skin * 0.6f : Painter::FromHue(chance.Next() * 0.15f, 0.6f, shine);
    painter.Draw(inside(Painter::Circle(middle, 50, 33)), hair.WithAlpha(1));
    painter.Draw(inside(Painter::Box(middle, 60, 23, 28, 22)), skin);
    for (const float side : {-1.0f, 1.0f}) {
        painter.Draw(Painter::Circle(middle + side * 9, 58, 3.2f),
                     isMonster ? Color::yellow : Color{0.12f, 0.1f, 0.15f, 1});
        if (isMonster)
            painter.Draw(inside(Painter::Star(middle + side * 24, 26, 15, 3, 1, side * 0.4f)),
                         Color{0.9f, 0.87f, 0.75f, 1});
    }
    painter.Draw(Painter::Box(middle, 74, 7, 1.6f, 1.5f), skin * 0.55f + Color{0, 0, 0, 0.45f});
    painter.Draw(Painter::Outline(tile, 3), Painter::FromHue(hue, 0.25f, 0.95f));
    return painter.ToPng();
}

// The frame around an item; the inside stays empty.
std::string MakeFrame(const std::string& name) {
    constexpr std::pair<std::string_view, Color> grades[] = {
        {"none", {0.4f, 0.42f, 0.45f, 1}},   {"uncommon", {0.3f, 0.75f, 0.35f, 1}},
        {"common", {0.8f, 0.82f, 0.85f, 1}}, {"rare", {0.25f, 0.5f, 0.95f, 1}},
        {"epic", {0.65f, 0.3f, 0.9f, 1}},    {"legendary", {1, 0.6f, 0.15f, 1}},
        {"set", {0.2f, 0.85f, 0.75f, 1}},    {"bonus", {1, 0.85f, 0.3f, 1}},
    };
    Color color = Color::white;
    for (const auto& [grade, its] : grades)
        if (name.ends_with("_" + std::string(grade))) color = its;
    constexpr float size = 96, middle = size / 2;
    Painter painter(static_cast<int>(size), static_cast<int>(size));
    const Painter::Shape tile = Painter::Box(middle, middle, middle - 1, middle - 1, 14);
    painter.Draw(tile, Shade(color.WithAlpha(0.1f), color.WithAlpha(0.4f), size));
    painter.Draw(Painter::Outline(tile, 6), color);
    painter.Draw(Painter::Outline(tile, 1.5f), color * 0.5f + Color{0, 0, 0, 0.5f});
    return painter.ToPng();
}

// Sky, sun and hills.
std::string MakeLandscape(const std::string& name, int width, int height) {
    const float wide = static_cast<float>(width), high = static_cast<float>(height);
    Chance chance(name);
    const float hue = 0.5f + 0.4f * chance.Next();
    Painter painter(width, height);
    const auto everywhere = [](float, float) { return 1.0f; };
    painter.Draw(everywhere, Shade(Painter::FromHue(hue, 0.55f, 0.5f),
                                   Painter::FromHue(std::fmod(hue + 0.1f, 1.0f), 0.3f, 0.95f), high));
    painter.Draw(Painter::Circle(wide * (0.2f + 0.6f * chance.Next()), high * 0.35f, high * 0.12f),
                 Color{1, 0.96f, 0.8f, 0.9f});
    for (int hill = 0; hill < 4; ++hill) {
        const float base = high * (0.55f + 0.12f * static_cast<float>(hill)), wave = 2 + 3 * chance.Next(),
                    start = chance.Next() * 6;
        const auto below = [=](float x, float y) {
            const float at = x / wide * wave + start;
            return y - base + high * 0.07f * (std::sin(at * 2.1f) + 0.5f * std::sin(at * 4.7f));
        };
        painter.Draw(below, Painter::FromHue(0.22f + 0.3f * (hue - 0.5f), 0.5f,
                                             0.6f - 0.12f * static_cast<float>(hill)));
    }
    return painter.ToPng();
}

// A flash of light with rays.
std::string MakeGlow(const std::string& name) {
    constexpr float middle = 64;
    const Color color = Painter::FromHue(Chance(name).Next(), 0.4f, 1);
    Painter painter(128, 128);
    painter.Draw(Painter::Circle(middle, middle, middle - 2), [color](float x, float y) {
        const float inside = 1 - std::hypot(x - middle, y - middle) / middle;
        return color.WithAlpha(0.8f * inside * inside);
    });
    painter.Draw(Painter::Star(middle, middle, 56, 8, 0.25f), Color::white.WithAlpha(0.7f));
    return painter.ToPng();
}

}  // namespace

std::string MakeIcon(const std::string& bundle, const std::string& name) {
    if (name.starts_with("grade_")) return MakeFrame(name);
    if (bundle == "ui/ui_effect") return MakeGlow(name);
    if (bundle == "ui/icons/actor") return MakePortrait(name);
    if (bundle == "ui/icons/banner") return MakeLandscape(name, 512, 160);
    if (bundle == "ui/ui_dialog_bg" || bundle == "loadpage") return MakeLandscape(name, 640, 360);
    constexpr std::pair<std::string_view, float> hues[] = {
        {"ui/icons/skill", 0.6f},    {"ui/icons/item", 0.1f},      {"ui/icons/rune", 0.78f},
        {"ui/icons/shop", 0.33f},    {"ui/icons/condition", 0.0f}, {"ui/icons/star", 0.14f},
        {"ui/icons/tutorial", 0.5f},
    };
    float hue = 0.55f;
    for (const auto& [folder, its] : hues)
        if (bundle == folder) hue = its;
    return MakeTile(name, hue, bundle == "ui/icons/condition" || bundle == "ui/icons/rune");
}
