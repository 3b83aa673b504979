/*
 * Works out the numbers behind the interface: rounding, colours, texture rectangles, pivots, boxes
 * around widgets, springs, distances, resizing and the way between screen, world and interface
 * space. Nothing is remembered here between calls; results come from the arguments and from the
 * scene, cameras and screen that are asked. Larger helpers rest on the small ones: moved edges go
 * through the rounding functions and so shift by whole units, and the springs count in steps of
 * one millisecond. Resizing ends in AdjustWidgetEdges, placing over the world in WorldToUIPoint.
 */
#include "ui/widget/UIMath.h"

#include <algorithm>
#include <cmath>

#include "core/config/PlatformHolder.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "ui/widget/UIView.h"
#include "ui/widget/UIWidget.h"

namespace ui::UIMath {

using engine::Bounds;
using engine::Camera;
using engine::Rect;
using engine::Transform;
using engine::Vector2;
using engine::Vector3;

// ---- Numbers, indices, angles ----

int RoundToEven(float value) {
    // Relies on the default rounding mode: 2.5 gives 2, 3.5 gives 4.
    return engine::Saturate<int>(std::nearbyint(value));
}

int FloorHalf(float value) {
    // 2.5 gives 3 and -2.5 gives -2, so a step of one half goes the same way on both sides of
    // zero.
    return engine::Saturate<int>(std::floor(value + 0.5f));
}

int ClampToCount(int index, int count) {
    // With a count of 0, an index of 0 or more comes back as -1.
    return index < 0 ? 0 : index < count ? index : count - 1;
}

int WrapIndex(int index, int count) {
    if (count < 1) return 0;
    // The remainder takes the sign of the index: -1 of 5 leaves -1, which becomes 4.
    int rest = index % count;
    return rest < 0 ? rest + count : rest;
}

float FractionalPart(float value) {
    // Negative values count up from the whole number below: -0.25 gives 0.75.
    return value - std::floor(value);
}

float NormalizeAngle(float degrees) {
    if (degrees >= -180 && degrees <= 180) return degrees;
    // The remainder keeps its sign and lies within one turn, so a single correction is enough: 270
    // becomes -90, -190 becomes 170.
    float rest = std::fmod(degrees, 360.0f);
    return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
}

float StepAngle(float from, float to, float maxStep) {
    // From 170 to -170 the difference of -340 becomes 20, so a step of 5 leads to 175. The sum
    // isn't normalized and may pass 180.
    float way = NormalizeAngle(to - from);
    if (std::abs(way) > maxStep) way = way < 0 ? -maxStep : maxStep;
    return from + way;
}

// ---- Texts and colours ----

int HexToDecimal(char digit) {
    if (digit >= '0' && digit <= '9') return digit - '0';
    if (digit >= 'A' && digit <= 'E') return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'e') return digit - 'a' + 10;
    return 15;
}

namespace {

// Writes from the last digit backwards and drops what doesn't fit: 0x1234 in two digits gives
// "34". The value is unsigned so that the shift brings in zeros for negative numbers too.
std::string ToHex(std::uint32_t value, int digits) {
    std::string text(static_cast<std::size_t>(digits), '0');
    for (auto digit = text.rbegin(); digit != text.rend(); ++digit, value >>= 4)
        *digit = "0123456789ABCDEF"[value & 15];
    return text;
}

}  // namespace

std::string ToHex2(int value) {
    return ToHex(static_cast<std::uint32_t>(value), 2);
}
std::string ToHex6(int value) {
    return ToHex(static_cast<std::uint32_t>(value), 6);
}
std::string ToHex8(int value) {
    return ToHex(static_cast<std::uint32_t>(value), 8);
}

// Channels have to lie within 0 to 1, since a larger one would run into the bits of its neighbour.
// 0.5 becomes 127.5 and is rounded to 128.
int PackColor(engine::Color color) {
    auto part = [](float channel, int shift) {
        return static_cast<std::uint32_t>(RoundToEven(channel * 255)) << shift;
    };
    return static_cast<int>(part(color.r, 24) | part(color.g, 16) | part(color.b, 8) | part(color.a, 0));
}

engine::Color UnpackColorBits(std::uint32_t color) {
    auto part = [color](int shift) { return static_cast<float>(color >> shift & 255) * (1 / 255.0f); };
    return {part(24), part(16), part(8), part(0)};
}

engine::Color UnpackColor(int color) {
    return UnpackColorBits(static_cast<std::uint32_t>(color));
}

std::string ToBinaryText(int value, int bitCount) {
    std::string text;
    // Highest bit first, with a space ahead of each of the lower three bytes: 5 in 12 bits reads
    // "0000 00000101". More than 32 bits count as 32, which keeps the shift within the width of
    // the type.
    for (int i = std::min(bitCount, 32); i > 0; --i) {
        if (i == 24 || i == 16 || i == 8) text += ' ';
        text += static_cast<std::uint32_t>(value) >> (i - 1) & 1 ? '1' : '0';
    }
    return text;
}

// ---- Parts of textures ----

Rect PixelsToUV(Rect pixels, int width, int height) {
    if (width == 0 || height == 0) return pixels;
    auto w = static_cast<float>(width), h = static_cast<float>(height);
    // The y axis turns over, so the lower pixel edge gives the lower coordinate. Pixels (0, 0, 50,
    // 25) of a 100 by 100 texture become (0, 0.75, 0.5, 0.25).
    float bottom = 1 - pixels.YMax() / h, top = 1 - pixels.y / h;
    return {pixels.x / w, bottom, pixels.XMax() / w - pixels.x / w, top - bottom};
}

Rect UVToPixels(Rect uv, int width, int height, bool round) {
    auto w = static_cast<float>(width), h = static_cast<float>(height);
    float left = uv.x * w, top = (1 - uv.YMax()) * h, right = uv.XMax() * w, bottom = (1 - uv.y) * h;
    Rect pixels{left, top, right - left, bottom - top};
    return round ? MakePixelPerfect(pixels) : pixels;
}

Rect MakePixelPerfect(Rect pixels) {
    // The edges are rounded and the size follows from them, so neighbours that share an edge still
    // share it. From 0.4 with a width of 1.2 the edges are 0 and 2, while the width alone would
    // round to 1.
    float x = std::nearbyint(pixels.x), y = std::nearbyint(pixels.y);
    return {x, y, std::nearbyint(pixels.XMax()) - x, std::nearbyint(pixels.YMax()) - y};
}

Rect MakePixelPerfectUV(Rect uv, int width, int height) {
    return PixelsToUV(UVToPixels(uv, width, height, true), width, height);
}

// ---- Pivots ----

Vector2 GetPivotOffset(Pivot pivot) {
    // Pivots count row by row from the upper left: 0 gives (0, 1), 4 the middle, 5 gives (1, 0.5),
    // 8 gives (1, 0). Values outside give the default vector.
    int place = static_cast<int>(pivot);
    if (place < 0 || place > 8) return {};
    return {static_cast<float>(place % 3) / 2, static_cast<float>(2 - place / 3) / 2};
}

Pivot GetPivot(Vector2 offset) {
    // Just the exact 0 and 1 count as sides; 0.3 is taken for the middle.
    int column = offset.x == 0 ? 0 : offset.x == 1 ? 2 : 1, row = offset.y == 0 ? 2 : offset.y == 1 ? 0 : 1;
    return static_cast<Pivot>(row * 3 + column);
}

// ---- The box around widgets ----

namespace {

// Grows around points. Whether one has come yet is kept apart from the bounds, because an
// untouched box would otherwise count as a point.
class Box {
public:
    void Add(const FourPoints& points, const engine::Matrix4x4* matrix = nullptr) {
        for (Vector3 point : points) {
            if (matrix) point = matrix->MultiplyPoint3x4(point);
            isEmpty_ ? void(bounds_ = {point, {}}) : bounds_.Encapsulate(point);
            isEmpty_ = false;
        }
    }
    Bounds Or(Vector3 place) const { return isEmpty_ ? Bounds{place, {}} : bounds_; }

private:
    Bounds bounds_;
    bool isEmpty_ = true;
};

struct Search {
    bool considerInactive;
    engine::Matrix4x4 intoSpace;
    Box box{};

    // Adds the node's widget and goes on to its children. `considerChildren` matters for the root
    // alone, as the recursion passes true, and a root without an enabled widget is searched below
    // in either case.
    void Visit(const Transform& transform, bool isRoot, bool considerChildren) {
        const engine::Node& node = transform.GetNode();
        if (!considerInactive && !node.ActiveInHierarchy()) return;
        // The root's own panel doesn't count, so the content of a clipping panel can be measured
        // from the panel itself.
        const PanelBase* panel = isRoot ? nullptr : node.GetComponent<PanelBase>();
        if (panel && !panel->IsEnabled()) return;
        if (panel && panel->clipping() != ClipMode::eNone) return box.Add(panel->GetWorldCorners(), &intoSpace);
        const UIWidget* widget = node.GetComponent<UIWidget>();
        if (widget && widget->IsEnabled()) {
            box.Add(widget->GetWorldCorners(), &intoSpace);
            if (!considerChildren) return;
        }
        for (const Transform* child : transform.Children()) {
            const UIWidget* below = child->GetNode().GetComponent<UIWidget>();
            // An enabled widget that has needCalculateBound off is skipped with everything below
            // it. A disabled one is still visited, for the sake of its children.
            if (!below || !below->IsEnabled() || below->needCalculateBound) Visit(*child, false, true);
        }
    }
};

}  // namespace

Bounds CalculateWorldWidgetBounds(const Transform* transform) {
    if (!transform) return {};
    Box box;
    for (const UIWidget* widget : transform->GetNode().GetComponentsInChildren<UIWidget>())
        if (widget->IsEnabled()) box.Add(widget->GetWorldCorners());
    return box.Or(transform->Position());
}

Bounds CalculateRelativeWidgetBounds(const Transform* relativeTo, const Transform* content, bool considerInactive,
                                     bool considerChildren) {
    if (!relativeTo || !content) return {};
    Search search{considerInactive, relativeTo->WorldToLocalMatrix()};
    search.Visit(*content, true, considerChildren);
    return search.box.Or({});
}

Bounds CalculateWidgetBounds(const Transform* transform) {
    return CalculateRelativeWidgetBounds(transform, transform);
}

Bounds CalculateRelativeWidgetBoundsSelf(const Transform* transform, bool considerInactive) {
    return CalculateRelativeWidgetBounds(transform, transform, considerInactive);
}

Vector2 ComputeConstrainOffset(Vector2 minRect, Vector2 maxRect, Vector2 minArea, Vector2 maxArea) {
    auto along = [](float min, float max, float areaMin, float areaMax) {
        // Content larger than the area widens the area by the excess on both sides. Content from 3
        // to 13 over an area from 2 to 6 has 6 too much, so the limits become -4 and 12 and the
        // offset is -1: it then starts at 2 and still covers the area.
        if (float excess = (max - min) - (areaMax - areaMin); excess > 0) areaMin -= excess, areaMax += excess;
        return (min < areaMin ? areaMin - min : 0) - (max > areaMax ? max - areaMax : 0);
    };
    return {along(minRect.x, maxRect.x, minArea.x, maxArea.x), along(minRect.y, maxRect.y, minArea.y, maxArea.y)};
}

// ---- Springs ----

namespace {

/// More than a second counts as one.
int Milliseconds(float deltaTime) {
    return RoundToEven(std::min(deltaTime, 1.0f) * 1000);
}

// Gives in closed form what a loss in every millisecond adds up to, so the frame rate hardly
// matters. Strength 9 keeps 0.991 per step; after 0.1 seconds about 0.405 of the velocity is left.
template <class V>
V Dampen(V& velocity, float strength, float deltaTime) {
    float kept = 1 - strength * 0.001f;
    auto steps = static_cast<float>(std::max(Milliseconds(deltaTime), 0));
    // Without any loss the logarithm below would be 0 and the division fail; the way is then
    // simply velocity by time.
    if (kept == 1) return velocity * (steps * 0.06f);
    if (kept <= 0) {  // all is lost within the first step
        if (steps > 0) velocity = {};
        return {};
    }
    float total = std::pow(kept, steps);
    // The integral of the shrinking velocity over the steps. It needs the velocity from the start,
    // so it comes before the line that reduces it.
    V way = velocity * ((total - 1) / std::log(kept) * 0.06f);
    velocity *= total;
    return way;
}

}  // namespace

Vector3 DampenVelocity(Vector3& velocity, float strength, float deltaTime) {
    return Dampen(velocity, strength, deltaTime);
}
Vector2 DampenVelocity(Vector2& velocity, float strength, float deltaTime) {
    return Dampen(velocity, strength, deltaTime);
}

float SpringFactor(float strength, float deltaTime) {
    int steps = Milliseconds(deltaTime);
    // What remains of the way shrinks by the same factor in each step, so two frames of 10 ms lead
    // as far as one of 20. Strength 10 over 0.1 seconds gives 1 - 0.99^100, about 0.63. Times that
    // round to 0 ms move nothing.
    return steps < 1 ? 0 : 1 - std::pow(1 - engine::Clamp01(strength * 0.001f), static_cast<float>(steps));
}

float SpringBlend(float from, float to, float strength, float deltaTime) {
    return engine::Lerp(from, to, SpringFactor(strength, deltaTime));
}
Vector2 SpringBlend(Vector2 from, Vector2 to, float strength, float deltaTime) {
    return engine::Lerp(from, to, SpringFactor(strength, deltaTime));
}
Vector3 SpringBlend(Vector3 from, Vector3 to, float strength, float deltaTime) {
    return engine::Lerp(from, to, SpringFactor(strength, deltaTime));
}
engine::Quaternion SpringBlend(engine::Quaternion from, engine::Quaternion to, float strength, float deltaTime) {
    return engine::Quaternion::Slerp(from, to, SpringFactor(strength, deltaTime));
}

// ---- Distances ----

float DistanceToSegment(Vector2 point, Vector2 a, Vector2 b) {
    float length = (b - a).SqrMagnitude();
    // Both ends in one place leave no direction to project on, and the division below would be by
    // 0.
    if (length == 0) return engine::Distance(point, a);
    // The dot product over the squared length tells how far along the segment the nearest point
    // lies; clamping keeps it between the ends.
    return engine::Distance(point, engine::Lerp(a, b, engine::Clamp01(engine::Dot(point - a, b - a) / length)));
}

// Corners have to follow each other around the quad. Each side that a ray from the point towards
// larger x crosses flips `isInside`, so an odd number of crossings means inside.
float DistanceToQuad(const Vector2 (&q)[4], Vector2 p) {
    bool isInside = false;
    float distance = std::numeric_limits<float>::max();
    for (int i = 0, j = 3; i < 4; j = i++) {
        Vector2 u = q[j], w = q[i];
        // A side counts only if its ends lie on different sides of the point's height. This also
        // keeps the divisor from being 0 and counts a corner shared by two sides correctly.
        if ((p.y < w.y) != (p.y < u.y) && p.x < u.x + (p.y - u.y) * (w.x - u.x) / (w.y - u.y)) isInside = !isInside;
        distance = std::min(distance, DistanceToSegment(p, u, w));
    }
    return isInside ? 0 : distance;
}

float DistanceToQuad(const FourPoints& worldPoints, Vector2 point, const Camera& camera) {
    Vector2 onScreen[4];
    for (int i = 0; i < 4; ++i) {
        // Depth is dropped; the distance is measured in screen units, as `point` has to be.
        Vector3 place = camera.WorldToScreenPoint(worldPoints[static_cast<std::size_t>(i)]);
        onScreen[i] = {place.x, place.y};
    }
    return DistanceToQuad(onScreen, point);
}

// ---- Moving and resizing ----

void MoveRectBy(UIRect& rect, float x, float y) {
    // Anchors hold whole offsets, so the transform moves by the same rounded amounts and the two
    // stay in step.
    int dx = FloorHalf(x), dy = FloorHalf(y);
    Transform& transform = rect.GetTransform();
    transform.SetLocalPosition(transform.LocalPosition() + Vector3{static_cast<float>(dx), static_cast<float>(dy), 0});
    if (!rect.isAnchored()) return;
    auto shift = [](const std::shared_ptr<AnchorPoint>& anchor, int by) {
        if (!anchor || !anchor->target) return false;
        anchor->absolute += by;
        return true;
    };
    // Each anchor is shifted in a statement of its own. Joined by ||, the first one with a target
    // would keep the rest from moving.
    bool any = shift(rect.leftAnchor, dx);
    any |= shift(rect.rightAnchor, dx);
    any |= shift(rect.bottomAnchor, dy);
    any |= shift(rect.topAnchor, dy);
    if (any) rect.UpdateAnchors();
}

void MoveWidgetBy(UIWidget& widget, float x, float y) {
    MoveRectBy(widget, x, y);
}

void ResizeFromPivot(UIWidget& widget, Pivot dragged, float x, float y, SizeLimits limits) {
    if (dragged == Pivot::eCenter) {
        // Even differences let both sides move by the same whole number. From a width of 100 to
        // 105 the difference 5 becomes 4, each side moves by 2 and the width ends at 104.
        int dx = RoundToEven(x - static_cast<float>(widget.width())) & ~1;
        int dy = RoundToEven(y - static_cast<float>(widget.height())) & ~1;
        if (dx == 0 && dy == 0) return;
        auto halfX = static_cast<float>(dx / 2), halfY = static_cast<float>(dy / 2);
        AdjustWidgetEdges(widget, -halfX, -halfY, halfX, halfY, {limits.minWidth, limits.minHeight});
        return;
    }
    int place = static_cast<int>(dragged);
    if (place < 0 || place > 8) return;
    // The drag comes in the parent's axes and is turned into the widget's own, in which its edges
    // move.
    Vector3 move = widget.GetTransform().LocalRotation().Inverse() * Vector3{x, y, 0};
    // The place in the 3 by 3 grid tells which edges follow: 2, the upper right, moves the right
    // and top ones, while 4 is handled above.
    int column = place % 3, row = place / 3;
    AdjustWidgetEdges(widget, column == 0 ? move.x : 0, row == 2 ? move.y : 0, column == 2 ? move.x : 0,
                      row == 0 ? move.y : 0, limits);
}

namespace {

/// One axis of a widget whose edges move: how the pivot has to move so that each edge ends where it should.
struct Axis {
    int low, high;  ///< by how much the edges move
    float pivot;
    int size;              ///< the new one
    float constraint = 0;  ///< what a limit takes back

    Axis(float lowMove, float highMove, float pivot, int oldSize, int min, int max)
        : low(FloorHalf(lowMove)), high(FloorHalf(highMove)), pivot(pivot) {
        // A middle that moves by half a unit would be unsharp.
        if (pivot == 0.5f && (low == 0 || high == 0)) low &= ~1, high &= ~1;
        int wanted = oldSize + high - low;
        // The minimum is applied last and wins where it exceeds the maximum.
        size = std::max(min, std::min(wanted, max));
        auto rest = static_cast<float>(size - wanted);
        // Takes the pivot back so that the edge at rest stays put. From 0 to 10, pivot 0.5, the
        // lower edge moves by 8 and the minimum is 4: wanted is 2, rest 2, the constraint -1. The
        // middle goes from 5 by 4 - 1 to 8, and the widget spans 6 to 10.
        if (rest != 0) constraint = low != 0 ? -rest * (1 - pivot) : rest * pivot;
        // Half of an odd size would put the edges of a centred widget between whole units.
        if (pivot == 0.5f) size &= ~1;
    }
    float Offset() const { return engine::Lerp(static_cast<float>(low), static_cast<float>(high), pivot); }
};

}  // namespace

void AdjustWidgetEdges(UIWidget& widget, float left, float bottom, float right, float top, SizeLimits limits) {
    Transform& transform = widget.GetTransform();
    Vector2 pivot = widget.pivotOffset();
    // The widget's own minimum counts too; the larger of the two holds.
    Axis x(left, right, pivot.x, widget.width(), std::max(limits.minWidth, widget.GetMinWidth()), limits.maxWidth);
    Axis y(bottom, top, pivot.y, widget.height(), std::max(limits.minHeight, widget.GetMinHeight()), limits.maxHeight);

    // Offsets were worked out along the widget's axes, while the local position is in the
    // parent's, hence the rotation. Depth is left as it was.
    Vector3 move = transform.LocalRotation() * Vector3{x.Offset() + x.constraint, y.Offset() + y.constraint, 0};
    Vector3 place = transform.LocalPosition() + Vector3{move.x, move.y, 0};
    transform.SetLocalPosition(place);
    widget.SetDimensions(x.size, y.size);
    auto width = static_cast<float>(x.size), height = static_cast<float>(y.size);
    // Gets the lower left corner, which is the pivot's place less its share of the new size, along
    // with that size.
    widget.AnchorTo(place.x - pivot.x * width, place.y - pivot.y * height, width, height);
}

// ---- Places on the screen ----

int ScaleForDpi(float height) {
    core::PlatformType platform = core::PlatformHolder::EngineRuntimePlatform();
    bool isPhone = platform == core::PlatformType::eAndroid || platform == core::PlatformType::eIOS;
    float dpi = engine::Screen::Dpi();
    // A density of 0 can't be divided by, so a usual one for the kind of device stands in.
    if (dpi == 0) dpi = isPhone ? 160 : 96;
    int scaled = RoundToEven(96 / dpi * height);
    // Odd results go up by one: at 160 dpi a height of 75 gives 45 and then 46.
    return scaled + (scaled & 1);
}

namespace {

Vector2 ScreenTo(const Transform& space, int layer, Vector2 screenPosition) {
    // Without a camera for the layer the screen position comes back unchanged, after a warning.
    const Camera* camera = UITools::FindCameraForLayer(layer);
    if (!camera) {
        engine::Log::Warning("No camera found for layer " + std::to_string(layer));
        return screenPosition;
    }
    Vector3 place = space.InverseTransformPoint(camera->ScreenToWorldPoint({screenPosition.x, screenPosition.y, 0}));
    return {place.x, place.y};
}

}  // namespace

Vector2 ScreenToLocal(Vector2 screenPosition, const Transform& relativeTo) {
    return ScreenTo(relativeTo, relativeTo.GetNode().layer, screenPosition);
}

Vector2 ScreenToParentLocal(Vector2 screenPosition, const Transform& relativeTo) {
    const Transform* above = relativeTo.Parent();
    // The camera is chosen by the node's own layer even though the result is in its parent's
    // space. A node without a parent uses its own space.
    return ScreenTo(above ? *above : relativeTo, relativeTo.GetNode().layer, screenPosition);
}

Vector3 WorldToUIPoint(Vector3 worldPosition, const Camera& worldCamera, const Camera& uiCamera,
                       const Transform* relativeTo) {
    // Viewport coordinates are relative to each camera's view and so link the two. The depth seen
    // by the world camera is passed along as well.
    Vector3 point = uiCamera.ViewportToWorldPoint(worldCamera.WorldToViewportPoint(worldPosition));
    const Transform* above = relativeTo ? relativeTo->Parent() : nullptr;
    return above ? above->InverseTransformPoint(point) : point;
}

void PlaceOverWorld(Transform& transform, Vector3 worldPosition, const Camera& worldCamera, const Camera& myCamera) {
    // The point is already in the parent's space, or in the world's for a root, which is what a
    // local position needs.
    transform.SetLocalPosition(WorldToUIPoint(worldPosition, worldCamera, myCamera, &transform));
}

void PlaceOverWorld(Transform& transform, Vector3 worldPosition, const Camera& worldCamera) {
    if (const Camera* mine = UITools::FindCameraForLayer(transform.GetNode().layer))
        PlaceOverWorld(transform, worldPosition, worldCamera, *mine);
}

void PlaceOverWorld(Transform& transform, const Transform& target) {
    // Finds the target's camera here; the overload it calls then looks up the one for the
    // transform's own layer.
    if (const Camera* world = UITools::FindCameraForLayer(target.GetNode().layer))
        PlaceOverWorld(transform, target.Position(), *world);
}

}  // namespace ui::UIMath
