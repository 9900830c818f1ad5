#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <vector>

#include "engine/math/Plane.h"
#include "engine/space/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/world/Lasting.h"
#include "engine/world/SceneObject.h"
#include "engine/world/World.h"

namespace engine {

DESCRIBE_COMPONENT(RectTransform, Transform, FIELDS(anchorMin, anchorMax, pivot, anchoredPosition, sizeDelta))

uint64_t RectTransform::layoutChanges = 1;

namespace {

// Rectangles whose size may have changed since the last layout phase.
Lasting<std::vector<Ref<RectTransform>>> resized;

Vector2 Multiply(Vector2 a, Vector2 b) { return Vector2::Scale(a, b); }

}  // namespace

RectTransform* RectTransform::Of(const Component& component) {
    const SceneObject* object = component.GetObject().Get();
    return object != nullptr && object->HasRect() ? &object->GetRect() : nullptr;
}

RectTransform* RectTransform::GetParentRect() const {
    Transform* parent = GetParentTransform();
    return parent != nullptr && typeid(*parent) == typeid(RectTransform) ? static_cast<RectTransform*>(parent)
                                                                         : nullptr;
}

// ---- Reading ----

Vector2 RectTransform::GetAnchorMin() const {
    Arrange();
    return anchorMin;
}

Vector2 RectTransform::GetAnchorMax() const {
    Arrange();
    return anchorMax;
}

Vector2 RectTransform::GetAnchoredPosition() const {
    Arrange();
    return anchoredPosition;
}

Vector3 RectTransform::GetAnchoredPosition3D() const {
    const Vector2 flat = GetAnchoredPosition();
    return {flat.x, flat.y, position.z};
}

Vector2 RectTransform::GetSizeDelta() const {
    Arrange();
    return sizeDelta;
}

Vector2 RectTransform::GetSize() const {
    Arrange();
    if (parts.canvas && parts.canvas->FillsScreen()) return parts.canvas->GetScreenSize();
    if (anchorMin == anchorMax) return sizeDelta;
    const RectTransform* parent = GetParentRect();
    return parent == nullptr ? sizeDelta : sizeDelta + Multiply(parent->GetSize(), anchorMax - anchorMin);
}

Rect RectTransform::GetRect() const {
    const Vector2 size = GetSize();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Vector2 RectTransform::GetOffsetMin() const { return GetAnchoredPosition() - Multiply(sizeDelta, pivot); }

Vector2 RectTransform::GetOffsetMax() const {
    return GetAnchoredPosition() + Multiply(sizeDelta, Vector2::one - pivot);
}

Vector2 RectTransform::AnchorPoint() const {
    const RectTransform* parent = GetParentRect();
    if (parent == nullptr) return {};
    const Rect area = parent->GetRect();
    const Vector2 anchor = anchorMin + Multiply(anchorMax - anchorMin, pivot);
    return area.Min() + Multiply(area.Size(), anchor);
}

Vector3 RectTransform::CurrentLocalPosition() const {
    Arrange();
    const Vector2 at = AnchorPoint() + anchoredPosition;
    return {at.x, at.y, position.z};
}

std::array<Vector3, 4> RectTransform::GetWorldCorners() const {
    const Rect rect = GetRect();
    const Matrix4& toWorld = GetLocalToWorld();
    return {
        toWorld.MultiplyPoint({rect.XMin(), rect.YMin()}), toWorld.MultiplyPoint({rect.XMin(), rect.YMax()}),
        toWorld.MultiplyPoint({rect.XMax(), rect.YMax()}), toWorld.MultiplyPoint({rect.XMax(), rect.YMin()})};
}

Rect RectTransform::GetAreaOnScreen(const Ref<Camera>& camera) const {
    std::array<Vector3, 4> corners = GetWorldCorners();
    if (camera)
        for (Vector3& corner : corners) corner = camera->WorldToScreenPoint(corner);
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    return Rect::FromMinMax({left, bottom}, {right, top});
}

std::optional<Vector2> RectTransform::ScreenToLocal(Vector2 screenPoint, const Ref<Camera>& camera) const {
    Vector3 world = screenPoint;
    if (camera) {
        const Ray ray = camera->ScreenPointToRay(screenPoint);
        const Plane plane = Plane::Through(GetPosition(), GetForward());
        const std::optional<float> distance = plane.Hit(ray);
        if (!distance) return std::nullopt;
        world = ray.GetPoint(*distance);
    }
    return static_cast<Vector2>(InverseTransformPoint(world));
}

bool RectTransform::ContainsScreenPoint(Vector2 screenPoint, const Ref<Camera>& camera) const {
    const std::optional<Vector2> local = ScreenToLocal(screenPoint, camera);
    return local && GetRect().Contains(*local);
}

// ---- Writing ----

// A place that is written while a layout has work to do is overwritten by it; afterwards it stays, so that
// children of a layout can be animated.
void RectTransform::SetAnchoredPosition(Vector2 value) {
    if (anchoredPosition == value) return;
    anchoredPosition = value;
    Moved();
}

void RectTransform::SetAnchoredPosition3D(const Vector3& value) {
    if (position.z != value.z) {
        position.z = value.z;
        Moved();
    }
    SetAnchoredPosition(static_cast<Vector2>(value));
}

void RectTransform::StoreLocalPosition(const Vector3& value) {
    Arrange();
    SetAnchoredPosition3D(value - Vector3(AnchorPoint()));
}

void RectTransform::SetAnchorMin(Vector2 value) {
    Arrange();
    anchorMin = value;
    Resized();
}

void RectTransform::SetAnchorMax(Vector2 value) {
    Arrange();
    anchorMax = value;
    Resized();
}

void RectTransform::SetPivot(Vector2 value) {
    if (pivot == value) return;
    pivot = value;
    Resized();
}

void RectTransform::SetSizeDelta(Vector2 value) {
    if (sizeDelta == value) return;
    sizeDelta = value;
    Resized();
}

void RectTransform::SetSize(Vector2 value) {
    Arrange();
    const RectTransform* parent = GetParentRect();
    const Vector2 stretched =
        parent == nullptr ? Vector2() : Multiply(parent->GetSize(), anchorMax - anchorMin);
    SetSizeDelta(value - stretched);
}

void RectTransform::SetOffsetMin(Vector2 value) {
    const Vector2 change = value - GetOffsetMin();
    anchoredPosition += Multiply(change, Vector2::one - pivot);
    sizeDelta -= change;
    Resized();
}

void RectTransform::SetOffsetMax(Vector2 value) {
    const Vector2 change = value - GetOffsetMax();
    anchoredPosition += Multiply(change, pivot);
    sizeDelta += change;
    Resized();
}

void RectTransform::Moved() {
    MarkMoved();
    MarkForDrawing();
}

void RectTransform::Resized() {
    Moved();
    ++layoutChanges;
    if (!awaitsTelling) {
        awaitsTelling = true;
        resized->push_back(Ref<RectTransform>(this));
    }
    if (!isArranging) TellLayoutAbove();
}

void RectTransform::TellLayoutAbove() {
    RectTransform* parent = GetParentRect();
    if (parent != nullptr && parent->parts.layout) parent->MarkForLayout();
}

void RectTransform::OnMoved() { MarkForDrawing(); }

// ---- Its place in the tree ----

void RectTransform::OnAttached() {
    if (RectTransform* parent = GetParentRect()) parent->OnChildrenChanged();
}

void RectTransform::OnParentChanged() {
    needsLayout = true;
    ++layoutChanges;
    MarkMoved();
}

uint8_t RectTransform::EnabledParts() const {
    const auto isOn = [](const auto& part) { return part && part->IsEnabled(); };
    return static_cast<uint8_t>(isOn(parts.graphic) | isOn(parts.layout) << 1 | isOn(parts.fitter) << 2);
}

void RectTransform::OnChildrenChanged() {
    // A part that was switched may ask for another size; other components do not matter.
    const uint8_t before = std::exchange(knownParts, EnabledParts());
    if (parts.layout || knownParts != before) MarkForLayout();
    if (knownParts != before)  // children may fit themselves again, or no more
        for (const Ref<SceneObject>& child : GetObject()->GetChildren())
            if (child->HasRect()) child->GetRect().needsLayout = true;
    MarkForDrawing();
}

Canvas* RectTransform::FindDrawingCanvas() const {
    Canvas* found = nullptr;
    for (const RectTransform* at = this; at != nullptr; at = at->GetParentRect()) {
        if (at->parts.canvas) found = at->parts.canvas.Get();
        if (found != nullptr && found->GetOrder() != 0) break;
    }
    return found;
}

void RectTransform::MarkForDrawing() {
    if (Canvas* const canvas = FindDrawingCanvas()) canvas->MarkChanged();
}

// ---- Layouts ----

void RectTransform::MarkForLayout() {
    for (RectTransform* at = this; at != nullptr; at = at->GetParentRect()) {
        if (at != this && !at->parts.layout) break;
        if ((at->parts.layout || at->parts.fitter) && !at->isArranging) {
            at->needsLayout = true;
            at->MarkMoved();
        }
    }
    ++layoutChanges;
    MarkForDrawing();
}

void RectTransform::Arrange() const {
    // A fitter may give a size that moves its neighbours again; mostly the first pass is the last.
    for (int pass = 0; pass < 4 && settledAt != layoutChanges; ++pass)
        const_cast<RectTransform*>(this)->ArrangeFromTop();
}

void RectTransform::ArrangeFromTop() {
    if (isArranging || settledAt == layoutChanges) return;
    if (RectTransform* parent = GetParentRect()) parent->ArrangeFromTop();
    settledAt = layoutChanges;
    if (!parts.layout && !parts.fitter) return;
    // The size is read with the rectangle settled, so this goes no further up.
    if (needsLayout || GetSize() != arrangedSize) RunLayouts();
}

void RectTransform::RunLayouts() {
    const Vector2 before = GetSize();
    isArranging = true;
    try {
        // Children that fit themselves may answer a new width with another height: then once more.
        for (int round = 0; round < 3; ++round) {
            needsLayout = false;
            if (parts.fitter && parts.fitter->IsEnabled()) parts.fitter->Fit(*this);
            const bool arranges = parts.layout && parts.layout->IsEnabled();
            if (arranges) parts.layout->ArrangeChildren(*this);
            arrangedSize = GetSize();
            if (!arranges || !HaveChildrenRefitted()) break;
        }
    } catch (...) {
        isArranging = false;
        throw;
    }
    isArranging = false;
    // Only now: the layout above asks for the size that came out.
    if (arrangedSize != before) TellLayoutAbove();
}

bool RectTransform::HaveChildrenRefitted() const {
    bool result = false;
    const SceneObject& object = *GetObject();
    for (size_t i = 0; i < object.GetChildCount(); ++i) {
        const Ref<SceneObject> child = object.GetChild(i);
        if (!child->IsActiveSelf() || !child->HasRect() || !child->GetRect().parts.fitter) continue;
        result |= child->GetRect().GetSize() != child->GetRect().givenSize;  // reading lets it fit itself
    }
    return result;
}

void RectTransform::LoseAnchors() {
    constexpr Vector2 upperLeft{0, 1};
    if (anchorMin == upperLeft && anchorMax == upperLeft) return;
    anchorMin = anchorMax = upperLeft;
    ++layoutChanges;
    MarkMoved();
}

void RectTransform::Place(Vector2 corner, Vector2 size) {
    const Vector2 place{corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)};
    givenSize = size;
    if (sizeDelta == size && anchoredPosition == place) return;
    anchoredPosition = place;
    MarkMoved();
    if (sizeDelta == size) return;
    sizeDelta = size;
    ++layoutChanges;
    if (!awaitsTelling) {
        awaitsTelling = true;
        resized->push_back(Ref<RectTransform>(this));
    }
}

float RectTransform::GetWantedWidth() const {
    if (parts.layout && parts.layout->IsEnabled()) return parts.layout->GetPreferredWidth();
    return parts.graphic && parts.graphic->IsEnabled() ? parts.graphic->GetPreferredWidth() : -1;
}

float RectTransform::GetWantedHeight(float width) const {
    if (parts.layout && parts.layout->IsEnabled()) return parts.layout->GetPreferredHeight(width);
    return parts.graphic && parts.graphic->IsEnabled() ? parts.graphic->GetPreferredHeight(width) : -1;
}

// ---- Hooks for changed sizes ----

void RectTransform::TellResized() {
    for (const Ref<RectTransform>& rect : std::exchange(*resized, {})) {
        if (!rect) continue;
        rect->awaitsTelling = false;
        if (rect->GetObject()->IsActive()) rect->TellIfResized();
    }
}

void RectTransform::TellIfResized() {
    const Vector2 size = GetSize();
    if (size == toldSize) return;
    toldSize = size;
    const Ref<SceneObject> object = GetObject();
    for (const Ref<Component>& component : object->GetComponents<Component>())
        if (component) World::TellRectChanged(*component);
    if (!object) return;
    for (const Ref<SceneObject>& child : object->GetChildren()) {
        if (!child || !child->IsActive() || !child->HasRect()) continue;
        RectTransform& rect = child->GetRect();
        if (rect.anchorMin != rect.anchorMax) rect.TellIfResized();
    }
}

}  // namespace engine
