#include "engine/ui/Canvas.h"

#include <algorithm>
#include <array>
#include <limits>
#include <span>
#include <tuple>

#include "engine/Engine.h"
#include "engine/math/CutOut.h"
#include "engine/math/Math.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/space/Shader.h"
#include "engine/space/Texture.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/ActiveList.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(Canvas, Component, FIELDS(mode, camera, planeDistance, order, referenceSize, takesHits))

namespace {

ActiveList<Canvas> activeCanvases;

const bool updatesCanvases =
    Engine::OnPhase(Phase::Input, &Canvas::ArrangeAll) && Engine::OnPhase(Phase::Layout, &Canvas::ArrangeAll);

Vector2 ScreenPixels() {
    const Device::Properties& device = Device::Get();
    return {static_cast<float>(std::max(device.screenWidth, 1)),
            static_cast<float>(std::max(device.screenHeight, 1))};
}

// Where a rectangle's own coordinates lie in those of the outermost canvas.
struct Place {
    Vector3 right{1, 0, 0};
    Vector3 up{0, 1, 0};
    Vector3 forward{0, 0, 1};
    Vector3 origin;

    Vector3 At(const Vector3& point) const {
        return right * point.x + up * point.y + forward * point.z + origin;
    }

    Place Below(const RectTransform& child) const {
        const Vector3& scale = child.GetLocalScale();
        const Quaternion& turn = child.GetLocalRotation();
        Place result;
        result.origin = At(child.GetLocalPosition());
        if (turn.x == 0 && turn.y == 0 && turn.z == 0) {
            result.right = right * scale.x;
            result.up = up * scale.y;
            result.forward = forward * scale.z;
        } else {
            result.right = At(turn * Vector3(scale.x, 0, 0)) - origin;
            result.up = At(turn * Vector3(0, scale.y, 0)) - origin;
            result.forward = At(turn * Vector3(0, 0, scale.z)) - origin;
        }
        return result;
    }

    // The smallest upright rectangle around an area.
    Rect Around(const Rect& area) const {
        Vector2 min{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
        Vector2 max = -min;
        for (const Vector2 corner :
             {area.Min(), area.Max(), Vector2{area.XMin(), area.YMax()}, {area.XMax(), area.YMin()}}) {
            const Vector3 at = this->At(corner);
            min = {std::min(min.x, at.x), std::min(min.y, at.y)};
            max = {std::max(max.x, at.x), std::max(max.y, at.y)};
        }
        return Rect::FromMinMax(min, max);
    }

    // Whether a point of the canvas lies over an area; nothing lies over one that is seen from its edge.
    bool IsOver(const Rect& area, Vector2 point) const {
        const float determinant = right.x * up.y - right.y * up.x;
        if (determinant == 0) return false;
        const Vector2 way = point - static_cast<Vector2>(origin);
        return area.Contains(
            {(way.x * up.y - way.y * up.x) / determinant, (way.y * right.x - way.x * right.y) / determinant});
    }
};

bool Encloses(const Rect& outer, const Rect& inner) {
    return inner.XMin() >= outer.XMin() && inner.YMin() >= outer.YMin() && inner.XMax() <= outer.XMax() &&
           inner.YMax() <= outer.YMax();
}

Rect Intersection(const Rect& a, const Rect& b) {
    const Vector2 min{std::max(a.XMin(), b.XMin()), std::max(a.YMin(), b.YMin())};
    const Vector2 max{std::min(a.XMax(), b.XMax()), std::min(a.YMax(), b.YMax())};
    return Rect::FromMinMax(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

DrawVertex Between(const DrawVertex& a, const DrawVertex& b, float t) {
    return {Vector3::LerpUnclamped(a.position, b.position, t), a.uv + (b.uv - a.uv) * t,
            Color32(Color::Lerp(a.color, b.color, t))};
}

// Cuts a polygon at the four sides of a rectangle, one after the other.
void Cut(std::vector<DrawVertex>& polygon, const Rect& clip) {
    static std::vector<DrawVertex> rest;
    const auto cutSide = [&](auto inside) {
        rest.clear();
        for (size_t i = 0; i < polygon.size(); ++i) {
            const DrawVertex& from = polygon[i];
            const DrawVertex& to = polygon[(i + 1) % polygon.size()];
            const float fromInside = inside(from.position);
            const float toInside = inside(to.position);
            if (fromInside >= 0) rest.push_back(from);
            if ((fromInside >= 0) != (toInside >= 0))
                rest.push_back(Between(from, to, fromInside / (fromInside - toInside)));
        }
        polygon.swap(rest);
    };
    cutSide([&](const Vector3& at) { return at.x - clip.XMin(); });
    cutSide([&](const Vector3& at) { return clip.XMax() - at.x; });
    cutSide([&](const Vector3& at) { return at.y - clip.YMin(); });
    cutSide([&](const Vector3& at) { return clip.YMax() - at.y; });
}

uint8_t Multiply(uint8_t part, uint32_t factor) { return static_cast<uint8_t>((part * factor + 127) / 255); }

DrawEffect EffectOf(const Graphic& graphic) {
    const Ref<Material> material = graphic.GetMaterial();
    const bool isGray =
        material && material->shader && material->shader->name.find("Gray") != std::string::npos;
    return isGray ? DrawEffect::Gray : DrawEffect::None;
}

}  // namespace

struct Canvas::Item {
    Ref<Graphic> graphic;
    Place place;
    Rect area;
    Rect clip;
    float alpha = 1;
    bool takesHits = true;
};

// What an object takes over from those above it.
struct Canvas::Inherited {
    Place place;
    Rect clip;
    float alpha = 1;
    bool takesHits = true;  // as the groups say
    bool canvasTakesHits = true;
};

// What one canvas shows, as found by the last walk over its part of the tree.
struct Canvas::Content {
    std::vector<Item> items;
    // Where the walk stopped: at canvases with an order of their own, with what their parents hand down.
    std::vector<std::pair<const Canvas*, Inherited>> inner;
    uint64_t walk = 0;         // differs from that of every other walk
    uint64_t outerWalk = 0;    // that it began from
    uint64_t collectedAt = 0;  // the changes of its canvas then
    bool isDrawn = false;
    float pixel = 0;  // the size of one, in units; 0 where the canvas stands in the world
    DrawList list;

    void Visit(RectTransform& rect, Inherited state);
    void Draw(float pixelsPerUnit, bool fillsScreen);
    void AddCovers(const Item& item, const MeshBuilder& triangles);
    void Add(const Item& item, const MeshBuilder& triangles, std::span<const Rect> above);
    bool AddQuad(uint32_t first, const Rect& clip, std::span<const Rect> above);
    int8_t HalvingsFor(const Texture& texture, std::span<const uint32_t> indices, uint32_t first) const;
    void Put(const Rect& area, const DrawBatch& look, uint32_t firstIndex);
    void FillBatches();

    // What one graphic draws with one look.
    struct Part {
        Rect area;
        size_t level = 0;  // above that of every other look that it lies on
        size_t look = 0;   // its index
        uint32_t firstIndex = 0;
        uint32_t indexCount = 0;
    };
    std::vector<DrawBatch> looks;
    std::vector<Part> drawn;  // back to front
};

void Canvas::Content::Visit(RectTransform& rect, Inherited state) {
    const RectTransform::Parts& parts = rect.parts;
    if (parts.canvas) {
        if (!parts.canvas->IsEnabled()) return;
        state.canvasTakesHits = state.canvasTakesHits && parts.canvas->takesHits;
    }
    if (parts.group && parts.group->IsEnabled()) {
        const CanvasGroup& group = *parts.group;
        const bool isFree = group.IgnoresParentGroups();
        state.alpha = group.GetAlpha() * (isFree ? 1 : state.alpha);
        state.takesHits = group.TakesHits() && (isFree || state.takesHits);
    }
    const bool hasGraphic = parts.graphic && parts.graphic->IsEnabled();
    const bool isMask = parts.mask && parts.mask->IsEnabled();
    const Rect area = hasGraphic || isMask ? rect.GetRect() : Rect();
    if (isMask) state.clip = Intersection(state.clip, state.place.Around(area));
    if (hasGraphic)
        items.push_back({parts.graphic, state.place, area, state.clip, state.alpha,
                         state.takesHits && state.canvasTakesHits});
    if (isMask && (state.clip.width <= 0 || state.clip.height <= 0)) return;

    const SceneObject& object = *rect.GetObject();
    const Place place = state.place;
    for (size_t i = 0; i < object.GetChildCount(); ++i) {
        const Ref<SceneObject> child = object.GetChild(i);
        if (!child->IsActiveSelf() || !child->HasRect()) continue;
        RectTransform& childRect = child->GetRect();
        state.place = place;
        if (const Ref<Canvas>& canvas = childRect.parts.canvas; canvas && canvas->order != 0) {
            inner.emplace_back(canvas.Get(), state);
            continue;
        }
        state.place = place.Below(childRect);
        Visit(childRect, state);
    }
}

Canvas::Canvas() : content(std::make_unique<Content>()) {}
Canvas::~Canvas() = default;

// ---- Settings ----

void Canvas::SetMode(CanvasMode value) {
    mode = value;
    PutInPlace();
}

void Canvas::SetCamera(const Ref<Camera>& value) {
    camera = value;
    PutInPlace();
}

void Canvas::SetPlaneDistance(float value) {
    planeDistance = value;
    PutInPlace();
}

void Canvas::SetReferenceSize(Vector2 value) {
    referenceSize = value;
    PutInPlace();
}

void Canvas::SetOrder(int32_t value) {
    order = value;
    GetOutermost()->MarkChanged();
}

void Canvas::SetTakesHits(bool on) {
    takesHits = on;
    GetOutermost()->MarkChanged();
}

float Canvas::GetScaleFactor() const {
    const Vector2 screen = ScreenPixels();
    return std::min(screen.x / std::max(referenceSize.x, 1.0f), screen.y / std::max(referenceSize.y, 1.0f));
}

Ref<Canvas> Canvas::GetOutermost() const { return GetObject()->GetOutermostComponentInParents<Canvas>(); }

Ref<Camera> Canvas::GetDrawingCamera() const {
    const Ref<Canvas> outermost = GetOutermost();
    if (outermost->mode == CanvasMode::World)
        return outermost->camera ? outermost->camera : Camera::GetMain();
    return outermost->FillsScreen() && outermost->mode == CanvasMode::Camera ? outermost->camera : nullptr;
}

// ---- Size and place ----

bool Canvas::FillsScreen() const {
    if (mode == CanvasMode::World) return false;
    const RectTransform* rect = RectTransform::Of(*this);
    return rect != nullptr && rect->GetParentRect() == nullptr;
}

Vector2 Canvas::GetScreenSize() const { return ScreenPixels() / GetScaleFactor(); }

void Canvas::PutInPlace() {
    RectTransform* rect = RectTransform::Of(*this);
    if (rect == nullptr || !FillsScreen()) return;
    const Vector2 size = GetScreenSize();
    Vector3 position = ScreenPixels() / 2;
    Quaternion rotation;
    float scale = GetScaleFactor();
    if (mode == CanvasMode::Camera && camera) {
        const Transform& eye = camera->GetTransform();
        position = eye.GetPosition() + eye.GetForward() * planeDistance;
        rotation = eye.GetRotation();
        const float height =
            camera->orthographic
                ? camera->orthographicSize * 2
                : planeDistance * 2 * std::tan(camera->GetFieldOfView() / 2 * Math::degreesToRadians);
        scale = height / size.y;
    }
    constexpr float hairsbreadth = 1e-4f;
    if (Vector3::Distance(rect->GetPosition(), position) > hairsbreadth) rect->SetPosition(position);
    if (!(rect->GetRotation() == rotation)) rect->SetRotation(rotation);
    if (rect->GetLocalScale() != Vector3::one * scale) rect->SetLocalScale(Vector3::one * scale);
    rect->SetSizeDelta(size);  // what is read is computed anew each time; this tells the layouts below
}

void Canvas::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.canvas = Ref<Canvas>(this);
}

void Canvas::OnCreate() { PutInPlace(); }

void Canvas::OnEnable() {
    activeCanvases.Add(this);
    PutInPlace();
    GetOutermost()->MarkChanged();
}

void Canvas::OnDisable() {
    activeCanvases.Remove(this);
    if (const Ref<Canvas> outermost = GetOutermost()) outermost->MarkChanged();
}

void Canvas::ArrangeAll() {
    const std::vector<Ref<Canvas>> canvases = activeCanvases.All();
    for (const Ref<Canvas>& canvas : canvases)
        if (canvas) canvas->PutInPlace();
    RectTransform::TellResized();
}

// ---- Drawing and hitting ----

bool Canvas::IsPartOfAnother() const { return order == 0 && GetOutermost().Get() != this; }

std::vector<Ref<Canvas>> Canvas::Shown() {
    struct Entry {
        Ref<Canvas> canvas;
        bool isOnScreen;
        float depth;
    };
    std::vector<Entry> entries;
    for (const Ref<Canvas>& canvas : activeCanvases.All()) {
        if (!canvas || canvas->IsPartOfAnother() || !RectTransform::Of(*canvas)) continue;
        const Ref<Canvas> outermost = canvas->GetOutermost();
        if (!outermost->IsActiveAndEnabled()) continue;
        const Ref<Camera> camera = canvas->GetDrawingCamera();
        if (outermost->mode == CanvasMode::World && !camera) continue;
        entries.push_back({canvas, !camera, camera ? camera->depth : 0});
    }
    std::stable_sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        return std::tuple(a.isOnScreen, a.depth, a.canvas->order) <
               std::tuple(b.isOnScreen, b.depth, b.canvas->order);
    });
    std::vector<Ref<Canvas>> result;
    for (const Entry& entry : entries) result.push_back(entry.canvas);
    return result;
}

Canvas::Content& Canvas::Collect() {
    RectTransform& rect = GetRect();
    RectTransform* const parent = rect.GetParentRect();
    Canvas* const outer = parent == nullptr ? nullptr : parent->FindDrawingCanvas();
    const Content* const around = outer == nullptr ? nullptr : &outer->Collect();
    const uint64_t outerWalk = around == nullptr ? 0 : around->walk;
    if (content->outerWalk == outerWalk && content->collectedAt == changes) return *content;

    content->items.clear();
    content->inner.clear();
    if (around == nullptr) {
        constexpr float endless = 1e9f;
        content->Visit(rect, {.clip = {-endless, -endless, 2 * endless, 2 * endless}});
    } else {
        for (auto [canvas, state] : around->inner) {
            if (canvas != this) continue;
            state.place = state.place.Below(rect);
            content->Visit(rect, state);
        }
    }
    static uint64_t walks = 0;
    content->walk = ++walks;
    content->outerWalk = outerWalk;
    content->collectedAt =
        changes;  // reading sizes ran layouts, which counts, but the walk saw their results
    content->isDrawn = false;
    return *content;
}

const DrawList& Canvas::GetDrawList() {
    Content& current = Collect();
    const Ref<Canvas> outermost = GetOutermost();
    if (!current.isDrawn) {
        current.Draw(outermost->GetScaleFactor(), outermost->FillsScreen());
        current.isDrawn = true;
    }
    current.list.camera = GetDrawingCamera();
    current.list.toWorld = outermost->GetTransform().GetLocalToWorld();
    current.list.layer = GetObject()->layer;
    return current.list;
}

void Canvas::Content::Draw(float pixelsPerUnit, bool fillsScreen) {
    pixel = fillsScreen ? 1 / pixelsPerUnit : 0;
    list.vertices.clear();
    list.indices.clear();
    list.batches.clear();
    list.covers.clear();
    looks.clear();
    drawn.clear();
    ++list.version;
    struct Seen {
        const Item& item;
        const MeshBuilder& triangles;
        size_t coverCount;  // up to its own
    };
    std::vector<Seen> seen;
    for (const Item& item : items) {
        if (!item.graphic || item.alpha * item.graphic->GetRendererAlpha() <= 0) continue;
        // Texts may reach beyond their rectangles, but hardly by more than their own size.
        const Rect around = item.place.Around(item.area);
        const Rect generous{around.x - around.width, around.y - around.height, around.width * 3,
                            around.height * 3};
        if (!generous.Overlaps(item.clip)) continue;
        const MeshBuilder& triangles = item.graphic->GetTriangles(pixelsPerUnit);
        AddCovers(item, triangles);
        seen.push_back({item, triangles, list.covers.size()});
    }
    for (const auto& [item, triangles, coverCount] : seen)
        Add(item, triangles, std::span(list.covers).subspan(coverCount));
    FillBatches();
}

// A driver without a graphics card pays for every pixel, also for those that nobody will see.
void Canvas::Content::AddCovers(const Item& item, const MeshBuilder& triangles) {
    const Place& place = item.place;
    const bool isUpright =
        place.right.y == 0 && place.right.z == 0 && place.up.x == 0 && place.up.z == 0 && place.origin.z == 0;
    if (pixel == 0 || !isUpright || item.alpha * item.graphic->GetRendererAlpha() < 1) return;
    for (const Rect& solid : triangles.solids) {
        const Rect whole = Intersection(item.clip, place.Around(solid));
        // Where two edges meet in the middle of a pixel, rounding must leave no gap.
        const float edge = pixel / 16;
        if (whole.width > 2 * edge && whole.height > 2 * edge)
            list.covers.push_back(
                {whole.x + edge, whole.y + edge, whole.width - 2 * edge, whole.height - 2 * edge});
    }
}

void Canvas::Content::Put(const Rect& area, const DrawBatch& look, uint32_t firstIndex) {
    const auto indexCount = static_cast<uint32_t>(list.indices.size()) - firstIndex;
    if (indexCount == 0) return;
    const auto known = std::ranges::find_if(looks, [&](const DrawBatch& each) {
        return each.texture.GetId() == look.texture.GetId() && each.glyphs == look.glyphs &&
               each.effect == look.effect && each.halvings == look.halvings;
    });
    Part part{area, 0, static_cast<size_t>(known - looks.begin()), firstIndex, indexCount};
    if (known == looks.end()) looks.push_back(look);
    for (const Part& below : drawn)
        if (below.level >= part.level && below.area.Overlaps(area))
            part.level = below.level + (below.look == part.look ? 0 : 1);
    drawn.push_back(part);
}

// Each batch costs the driver as much as hundreds of triangles. So what has one look is drawn together where nothing
// lies between.
void Canvas::Content::FillBatches() {
    static std::vector<uint32_t> asDrawn;
    asDrawn.swap(list.indices);
    list.indices.clear();
    std::ranges::stable_sort(drawn, {}, [](const Part& part) { return std::pair(part.level, part.look); });
    size_t look = looks.size();
    for (const Part& part : drawn) {
        if (part.look != look) {
            look = part.look;
            list.batches.push_back(looks[look]);
            list.batches.back().firstIndex = static_cast<uint32_t>(list.indices.size());
        }
        const auto first = asDrawn.begin() + part.firstIndex;
        list.indices.insert(list.indices.end(), first, first + part.indexCount);
        list.batches.back().indexCount += part.indexCount;
    }
}

void Canvas::Content::Add(const Item& item, const MeshBuilder& triangles, std::span<const Rect> above) {
    Color tint = item.graphic->GetRendererColor();
    tint.a *= item.alpha;
    const Color32 factor(tint);

    const uint32_t first = static_cast<uint32_t>(list.vertices.size());
    Vector2 min{std::numeric_limits<float>::max(), std::numeric_limits<float>::max()};
    Vector2 max = -min;
    bool isFlat = true;
    for (DrawVertex vertex : triangles.vertices) {
        vertex.position = item.place.At(vertex.position);
        vertex.color = {Multiply(vertex.color.r, factor.r), Multiply(vertex.color.g, factor.g),
                        Multiply(vertex.color.b, factor.b), Multiply(vertex.color.a, factor.a)};
        min = {std::min(min.x, vertex.position.x), std::min(min.y, vertex.position.y)};
        max = {std::max(max.x, vertex.position.x), std::max(max.y, vertex.position.y)};
        isFlat = isFlat && vertex.position.z == 0;
        list.vertices.push_back(vertex);
    }
    const Rect around = Rect::FromMinMax(min, max);
    if (isFlat && std::ranges::any_of(above, [&](const Rect& cover) { return Encloses(cover, around); }))
        return list.vertices.resize(first);
    const bool isWhole = Encloses(item.clip, around) && std::ranges::none_of(above, [&](const Rect& cover) {
                             return cover.Overlaps(around);
                         });
    // What leaves the canvas's plane may lie over anything.
    const Rect area = isFlat ? Intersection(item.clip, around) : Rect{-1e9f, -1e9f, 2e9f, 2e9f};

    size_t at = 0;
    static std::vector<DrawVertex> polygon;
    for (const MeshBuilder::Part& part : triangles.parts) {
        const auto firstIndex = static_cast<uint32_t>(list.indices.size());
        const size_t begin = at, end = at + part.indexCount;
        if (isWhole) {
            for (; at < end; ++at) list.indices.push_back(first + triangles.indices[at]);
        }
        for (; at < end; at += 3) {
            if (isFlat && at + 6 <= end && triangles.IsQuad(at) &&
                AddQuad(first + triangles.indices[at], item.clip, above)) {
                at += 3;
                continue;
            }
            polygon.clear();
            for (size_t corner = 0; corner < 3; ++corner)
                polygon.push_back(list.vertices[first + triangles.indices[at + corner]]);
            Cut(polygon, item.clip);
            const uint32_t start = static_cast<uint32_t>(list.vertices.size());
            list.vertices.insert(list.vertices.end(), polygon.begin(), polygon.end());
            for (uint32_t corner = 2; corner < polygon.size(); ++corner)
                list.indices.insert(list.indices.end(), {start, start + corner - 1, start + corner});
        }
        DrawBatch batch;
        batch.effect = EffectOf(*item.graphic);
        batch.texture = part.texture;
        batch.glyphs = part.glyphs;
        if (part.texture && pixel > 0 && isFlat)
            batch.halvings = HalvingsFor(*part.texture,
                                         std::span(triangles.indices).subspan(begin, part.indexCount), first);
        Put(area, batch, firstIndex);
    }
}

// What is to be seen of a quad, if it stands upright.
bool Canvas::Content::AddQuad(uint32_t first, const Rect& clip, std::span<const Rect> above) {
    const DrawVertex low = list.vertices[first], high = list.vertices[first + 2];
    const auto isCorner = [&](const DrawVertex& corner, const DrawVertex& across, const DrawVertex& up) {
        return corner.position.x == across.position.x && corner.position.y == up.position.y &&
               corner.uv == Vector2{across.uv.x, up.uv.y} && corner.color == low.color;
    };
    const Vector2 size(high.position.x - low.position.x, high.position.y - low.position.y);
    if (size.x <= 0 || size.y <= 0 || high.color != low.color ||
        !isCorner(list.vertices[first + 1], low, high) || !isCorner(list.vertices[first + 3], high, low))
        return false;

    static std::vector<Rect> parts;
    parts = {Intersection(clip, {low.position.x, low.position.y, size.x, size.y})};
    for (const Rect& cover : above) CutOut(parts, cover);
    for (const Rect& part : parts) {
        if (part.width <= 0 || part.height <= 0) continue;
        const auto start = static_cast<uint32_t>(list.vertices.size());
        for (const Vector2 at :
             {part.Min(), Vector2{part.XMin(), part.YMax()}, part.Max(), {part.XMax(), part.YMin()}})
            list.vertices.push_back({at,
                                     {low.uv.x + (high.uv.x - low.uv.x) * (at.x - low.position.x) / size.x,
                                      low.uv.y + (high.uv.y - low.uv.y) * (at.y - low.position.y) / size.y},
                                     low.color});
        for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) list.indices.push_back(start + corner);
    }
    return true;
}

// So that a driver without a graphics card need not find out for every pixel. The corners of a frame decide for what
// is stretched between them.
int8_t Canvas::Content::HalvingsFor(const Texture& texture, std::span<const uint32_t> indices,
                                    uint32_t first) const {
    const auto width = static_cast<float>(texture.GetWidth()),
               height = static_cast<float>(texture.GetHeight());
    int32_t halvings = -1;
    if (indices.size() % 6 != 0) return -1;
    for (size_t i = 0; i < indices.size(); i += 6) {
        const DrawVertex &low = list.vertices[first + indices[i]],
                         &side = list.vertices[first + indices[i + 1]],
                         &high = list.vertices[first + indices[i + 2]];
        const Vector2 size(high.position.x - low.position.x, high.position.y - low.position.y);
        if (side.position.x != low.position.x || side.position.y != high.position.y || size.x == 0 ||
            size.y == 0)
            return -1;
        const float pixelsToOne = pixel * std::max(std::abs((high.uv.x - low.uv.x) * width / size.x),
                                                   std::abs((high.uv.y - low.uv.y) * height / size.y));
        const int32_t own = Math::RoundToInt(std::log2(std::max(pixelsToOne, 1.0f)));
        if (i == 0) halvings = own;
        if (own > halvings) return -1;
    }
    return static_cast<int8_t>(std::min(halvings, 16));
}

void Canvas::AddHits(Vector2 screenPoint, std::vector<Ref<SceneObject>>& hits) {
    const Content& current = Collect();
    const std::optional<Vector2> point =
        GetOutermost()->GetRect().ScreenToLocal(screenPoint, GetDrawingCamera());
    if (!point) return;
    for (size_t i = current.items.size(); i-- > 0;) {
        const Item& item = current.items[i];
        if (!item.takesHits || !item.graphic || !item.graphic->IsHitTarget()) continue;
        if (item.clip.Contains(*point) && item.place.IsOver(item.area, *point))
            hits.push_back(item.graphic->GetObject());
    }
}

}  // namespace engine
