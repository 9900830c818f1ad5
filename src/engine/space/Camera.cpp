/*
 * Converts points between the world, the viewport and the screen, and gives the matrices for
 * drawing. The viewport is the middle station: conversions between world and screen are made of
 * the two steps through it. HalfView gives the size of the view at a distance for both directions,
 * so that they undo each other. Pixel sizes are read anew at each call, from the target texture or
 * else the screen.
 */
#include "engine/space/Camera.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/platform/Device.h"
#include "engine/space/Texture.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(Camera, Component,
                   FIELDS(orthographic, fieldOfView, keepsWidth, orthographicSize, nearClip, farClip, depth,
                          layerMask, clear, background, fogStart, fogEnd, viewport, target))

static ActiveList<Camera> activeCameras;

void Camera::OnEnable() { activeCameras.Add(this); }
void Camera::OnDisable() { activeCameras.Remove(this); }

Ref<Camera> Camera::GetMain() {
    // Goes by the order of the active list and not by depth.
    for (const Ref<Camera>& camera : activeCameras.All())
        if (camera->GetObject()->tag == "MainCamera") return camera;
    return nullptr;
}

std::vector<Ref<Camera>> Camera::AllActive() {
    std::vector<Ref<Camera>> result = activeCameras.All();
    // Sorts a copy at each call, since depth may change at any time. Cameras of equal depth keep
    // their order in the list.
    std::stable_sort(result.begin(), result.end(),
                     [](const Ref<Camera>& a, const Ref<Camera>& b) { return a->depth < b->depth; });
    return result;
}

Rect Camera::GetPixelRect() const {
    const Device::Properties& screen = Device::Get();
    const float width = static_cast<float>(target ? target->GetWidth() : screen.screenWidth);
    const float height = static_cast<float>(target ? target->GetHeight() : screen.screenHeight);
    // The viewport is a fraction of the target: (0.5, 0, 0.5, 1) on 1920 by 1080 is the right
    // half, 960 pixels wide from x = 960.
    return {viewport.x * width, viewport.y * height, viewport.width * width, viewport.height * height};
}

float Camera::GetAspect() const {
    const Rect pixels = GetPixelRect();
    // An empty rectangle counts as square, as GetFieldOfView divides by the result.
    return pixels.width > 0 && pixels.height > 0 ? pixels.width / pixels.height : 1;
}

float Camera::GetFieldOfView() const {
    const float widening = 16.0f / 9 / GetAspect();
    if (!keepsWidth || widening <= 1) return fieldOfView;
    // Widens the tangent and not the angle, because the tangent is what grows with the height of
    // the view. At 4:3 the factor is 4/3, so 60 degrees become about 75 and the width is that of
    // 16:9.
    const float halfHeight = std::tan(fieldOfView / 2 * Math::degreesToRadians) * widening;
    return 2 * std::atan(halfHeight) / Math::degreesToRadians;
}

// ---- Between the world and the viewport ----

namespace {

// Half the width and height of what a camera sees, `distance` in front of it.
Vector2 HalfView(const Camera& camera, float distance) {
    // An orthographic view has one size at every distance; a perspective one grows with it: at 90
    // degrees and distance 2, half the height is 2.
    const float half = camera.orthographic
                           ? camera.orthographicSize
                           : std::tan(camera.GetFieldOfView() * Math::degreesToRadians / 2) * distance;
    return {half * camera.GetAspect(), half};
}

}  // namespace

Vector3 Camera::WorldToViewportPoint(const Vector3& world) const {
    const Transform& place = GetTransform();
    // Turned as a direction from the camera's position, so the object's scale does not count.
    // Behind a perspective camera z and the half view are both negative, which mirrors the point:
    // callers have to look at z.
    const Vector3 seen = place.InverseTransformDirection(world - place.GetPosition());
    const Vector2 half = HalfView(*this, seen.z);
    // In the plane of a perspective camera itself there is no such point: the middle is as good as any.
    return {half.x == 0 ? 0.5f : seen.x / half.x / 2 + 0.5f, half.y == 0 ? 0.5f : seen.y / half.y / 2 + 0.5f,
            seen.z};
}

Vector3 Camera::ViewportToWorldPoint(const Vector3& point) const {
    const Transform& place = GetTransform();
    // With a square view of 90 degrees, x = 0.75 at z = 2 gives (0.75 * 2 - 1) * 2 = 1 to the
    // right, and WorldToViewportPoint turns that back into 0.75.
    const Vector2 half = HalfView(*this, point.z);
    return place.GetPosition() +
           place.TransformDirection({(point.x * 2 - 1) * half.x, (point.y * 2 - 1) * half.y, point.z});
}

Vector3 Camera::ScreenToViewportPoint(const Vector3& screen) const {
    const Rect pixels = GetPixelRect();
    // There is nothing to divide by in an empty rectangle, so the point becomes its lower left
    // corner.
    if (pixels.width <= 0 || pixels.height <= 0) return {0, 0, screen.z};
    return {(screen.x - pixels.x) / pixels.width, (screen.y - pixels.y) / pixels.height, screen.z};
}

Vector3 Camera::ViewportToScreenPoint(const Vector3& point) const {
    const Rect pixels = GetPixelRect();
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vector3 Camera::WorldToScreenPoint(const Vector3& world) const {
    return ViewportToScreenPoint(WorldToViewportPoint(world));
}

Vector3 Camera::ScreenToWorldPoint(const Vector3& screen) const {
    return ViewportToWorldPoint(ScreenToViewportPoint(screen));
}

Ray Camera::ViewportPointToRay(const Vector3& point) const {
    const Vector3 near = ViewportToWorldPoint({point.x, point.y, nearClip});
    if (orthographic) return {near, GetTransform().GetForward()};
    // Lines of sight spread from the camera's position, so a point at any depth above 0 gives the
    // same direction. Orthographic ones are parallel.
    return {near, ViewportToWorldPoint({point.x, point.y, 1}) - GetTransform().GetPosition()};
}

Ray Camera::ScreenPointToRay(const Vector3& screen) const {
    return ViewportPointToRay(ScreenToViewportPoint(screen));
}

// ---- For drawing ----

Matrix4 Camera::GetWorldToCamera() const {
    const Transform& place = GetTransform();
    const Quaternion back = place.GetRotation().Inverse();
    // Undoes the placement: turning back (point - position) is the same as turning back both and
    // adding, hence the turned negative position.
    return Matrix4::Placement(back * -place.GetPosition(), back, Vector3::one);
}

Matrix4 Camera::GetProjection() const {
    if (!orthographic) return Matrix4::Perspective(GetFieldOfView(), GetAspect(), nearClip, farClip);
    // The distance does not matter here, as the view is orthographic.
    const Vector2 half = HalfView(*this, 0);
    return Matrix4::Orthographic(-half.x, half.x, -half.y, half.y, nearClip, farClip);
}

}  // namespace engine
