#include "engine/ui/Image.h"

#include <numbers>

#include "engine/math/Color32.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(Image, Graphic, FIELDS(sprite, kind, keepsAspect, fillMethod, fillReversed, fill))

namespace {

constexpr float standardPixelsPerUnit = 100;  // of a sprite whose pixels are units of the canvas
constexpr size_t mostTiles = 4096;            // beyond that the sprite is stretched

float UnitsPerPixel(const Sprite& sprite) {
    return standardPixelsPerUnit / std::max(sprite.pixelsPerUnit, 0.01f);
}

Vector2 SizeOf(const Sprite& sprite) { return sprite.rect.Size() * UnitsPerPixel(sprite); }

// The largest rectangle of that shape in the middle of an area.
Rect Fit(const Rect& area, Vector2 shape) {
    if (shape.x <= 0 || shape.y <= 0) return area;
    const float scale = std::min(area.width / shape.x, area.height / shape.y);
    const Vector2 size = shape * scale;
    return {area.Center().x - size.x / 2, area.Center().y - size.y / 2, size.x, size.y};
}

// The largest part of the texture that has the shape of the area. It loses both sides alike, but its foot before its
// head: there a picture has its sky, its faces and the room for a title.
Rect Cut(const Rect& uv, Vector2 shape, const Rect& area) {
    const Rect whole = Fit({0, 0, shape.x, shape.y}, area.Size());
    const Vector2 part(whole.width / std::max(shape.x, 1.0f), whole.height / std::max(shape.y, 1.0f));
    const Vector2 size = Vector2::Scale(uv.Size(), part);
    return {uv.Center().x - size.x / 2, uv.YMax() - size.y, size.x, size.y};
}

Vector2 Within(const Rect& rect, Vector2 part) { return rect.Min() + Vector2::Scale(rect.Size(), part); }

// Whether the part between the borders shows nothing, like that of a mere frame. Its neighbours shine into it.
bool IsHollow(const Sprite& sprite) {
    if (!sprite.texture || sprite.texture->IsTarget()) return false;
    const SpriteBorder& border = sprite.border;
    const int32_t right = Math::RoundToInt(sprite.rect.XMax() - border.right),
                  top = Math::RoundToInt(sprite.rect.YMax() - border.top);
    for (int32_t y = Math::RoundToInt(sprite.rect.YMin() + border.bottom) - 1; y <= top; ++y)
        for (int32_t x = Math::RoundToInt(sprite.rect.XMin() + border.left) - 1; x <= right; ++x)
            if (sprite.texture->GetPixel(x, y).a != 0) return false;
    return true;
}

void DrawSliced(MeshBuilder& into, const Rect& area, const Sprite& sprite, const Rect& uv,
                const Color32& color) {
    const SpriteBorder& border = sprite.border;
    const float scale = UnitsPerPixel(sprite);
    // Borders that do not fit beside each other shrink together.
    const auto shrink = [](float length, float a, float b) {
        return a + b > length && a + b > 0 ? length / (a + b) : 1.0f;
    };
    const float across = scale * shrink(area.width, border.left * scale, border.right * scale);
    const float upward = scale * shrink(area.height, border.bottom * scale, border.top * scale);
    const float width = std::max(sprite.rect.width, 1.0f);
    const float height = std::max(sprite.rect.height, 1.0f);

    const std::array<float, 4> x{area.XMin(), area.XMin() + border.left * across,
                                 area.XMax() - border.right * across, area.XMax()};
    const std::array<float, 4> y{area.YMin(), area.YMin() + border.bottom * upward,
                                 area.YMax() - border.top * upward, area.YMax()};
    const std::array<float, 4> u{uv.XMin(), uv.XMin() + uv.width * border.left / width,
                                 uv.XMax() - uv.width * border.right / width, uv.XMax()};
    const std::array<float, 4> v{uv.YMin(), uv.YMin() + uv.height * border.bottom / height,
                                 uv.YMax() - uv.height * border.top / height, uv.YMax()};
    const bool isHollow = IsHollow(sprite);
    for (size_t column = 0; column < 3; ++column)
        for (size_t row = 0; row < 3; ++row)
            if (x[column + 1] > x[column] && y[row + 1] > y[row] && !(isHollow && column == 1 && row == 1))
                into.AddQuad(Rect::FromMinMax({x[column], y[row]}, {x[column + 1], y[row + 1]}),
                             Rect::FromMinMax({u[column], v[row]}, {u[column + 1], v[row + 1]}), color);
}

void DrawTiled(MeshBuilder& into, const Rect& area, Vector2 tile, const Rect& uv, const Color32& color) {
    if (tile.x <= 0 || tile.y <= 0 || area.width / tile.x * (area.height / tile.y) > mostTiles)
        return into.AddQuad(area, uv, color);
    for (float y = area.YMin(); y < area.YMax(); y += tile.y) {
        for (float x = area.XMin(); x < area.XMax(); x += tile.x) {
            const Vector2 part{std::min(1.0f, (area.XMax() - x) / tile.x),
                               std::min(1.0f, (area.YMax() - y) / tile.y)};
            into.AddQuad(Rect{x, y, tile.x * part.x, tile.y * part.y},
                         Rect{uv.x, uv.y, uv.width * part.x, uv.height * part.y}, color);
        }
    }
}

// From the top clockwise.
void DrawRadial(MeshBuilder& into, const Rect& area, float fill, bool reversed, const Rect& uv,
                const Color32& color) {
    std::vector<DrawVertex> corners;
    const auto add = [&](Vector2 part) {
        if (reversed) part.x = 1 - part.x;
        corners.push_back({Within(area, part), Within(uv, part), color});
    };
    const auto edge = [](float turn) {  // where the hand of a clock meets the edge of a square
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        const Vector2 way{std::sin(angle), std::cos(angle)};
        const float reach = std::max(std::abs(way.x), std::abs(way.y));
        return Vector2{0.5f, 0.5f} + way / (2 * reach);
    };
    add({0.5f, 0.5f});
    add({0.5f, 1});
    for (const float turn : {0.125f, 0.375f, 0.625f, 0.875f})
        if (turn < fill) add(edge(turn));
    add(edge(fill));
    into.AddFan(corners);
}

}  // namespace

Ref<Sprite> Image::GetSprite() const { return sprite; }

void Image::SetSprite(const Ref<Sprite>& value) {
    if (sprite == value) return;
    sprite = value;
    MarkChanged(true);
}

void Image::SetKind(ImageKind value) {
    kind = value;
    MarkChanged();
}

void Image::SetKeepsAspect(bool on) {
    keepsAspect = on;
    MarkChanged();
}

void Image::SetFill(float value) {
    value = Math::Clamp01(value);
    if (fill == value) return;
    fill = value;
    MarkChanged();
}

float Image::GetPreferredWidth() const { return sprite ? SizeOf(*sprite).x : -1; }

float Image::GetPreferredHeight(float) const { return sprite ? SizeOf(*sprite).y : -1; }

void Image::Draw(MeshBuilder& into) const {
    const Color32 color = GetColor();
    if (sprite) into.UseTexture(sprite->texture);
    const Rect uv = sprite && sprite->texture ? sprite->GetTextureRect() : Rect{0, 0, 1, 1};
    const Rect area = sprite && keepsAspect ? Fit(into.area, sprite->rect.Size()) : into.area;

    if (kind == ImageKind::Filled) {
        if (fill <= 0) return;
        if (fillMethod == FillMethod::Radial && fill < 1)
            return DrawRadial(into, area, fill, fillReversed, uv, color);
        Vector2 from{0, 0};
        Vector2 to{1, 1};
        if (fillMethod == FillMethod::Horizontal)
            (fillReversed ? from.x : to.x) = fillReversed ? 1 - fill : fill;
        if (fillMethod == FillMethod::Vertical)
            (fillReversed ? from.y : to.y) = fillReversed ? 1 - fill : fill;
        into.AddQuad(Rect::FromMinMax(Within(area, from), Within(area, to)),
                     Rect::FromMinMax(Within(uv, from), Within(uv, to)), color);
    } else if (sprite && kind == ImageKind::Sliced) {
        DrawSliced(into, area, *sprite, uv, color);
    } else if (sprite && kind == ImageKind::Tiled) {
        DrawTiled(into, area, SizeOf(*sprite), uv, color);
    } else if (sprite && kind == ImageKind::Cover) {
        into.AddQuad(area, Cut(uv, sprite->rect.Size(), area), color);
    } else {
        into.AddQuad(area, uv, color);
    }
}

}  // namespace engine
