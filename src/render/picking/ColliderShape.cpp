/*
 * Turns described flat shapes into ones that can be tested against circles. Create picks the shape
 * from the description's type and leaves it in the object's own space; PlaceInWorld then works it
 * out again from the same description and the owner's transform, so it can be repeated as the
 * owner moves without scale or offset adding up. Quads and sectors keep a rotation and take the
 * circle's centre into their own space, while triangles and lines work on their points directly.
 * Sectors and lines have no description here, so they are built through their constructors and
 * PlaceInWorld leaves them alone.
 */
#include "render/picking/ColliderShape.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Transform.h"

namespace render {

using engine::Vector2;
using engine::Vector3;

namespace {

/// In the space of something that stands at `origin` and is turned.
Vector2 ToLocal(Vector2 point, Vector2 origin, engine::Quaternion rotation) {
    const Vector3 local = rotation.Inverse() * Vector3{point.x - origin.x, point.y - origin.y, 0};
    return {local.x, local.y};
}

// Takes the point through the owner's whole transform, then drops z, as the tests are flat.
Vector2 Place(Vector2 point, const engine::Transform& owner) {
    const Vector3 placed = owner.TransformPoint({point.x, point.y, 0});
    return {placed.x, placed.y};
}

// Finds the point of the segment nearest to the centre: `part` is how far along it lies, held to
// 0..1 so that it can't pass the ends. From (0,0) to (4,0) with the centre at (1,2), part is 4 /
// 16 = 0.25, the nearest point (1,0) and the squared distance 4, so a radius of 2 just touches. A
// segment of length 0 counts as the point `from`, which avoids dividing by 0.
bool SegmentTouches(Vector2 from, Vector2 to, Vector2 center, float radius) {
    const Vector2 way = to - from;
    const float length = way.SqrMagnitude();
    const float part = length > 0 ? engine::Clamp01(Dot(way, center - from) / length) : 0;
    return (from + way * part - center).SqrMagnitude() <= radius * radius;
}

// Positive where b lies counterclockwise of a. With a of length 1 it is the signed distance of b
// from the line along a.
float CrossZ(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

ColliderShapeType ColliderShapeTypeUtil::FromInt(int value) {
    const auto type = static_cast<ColliderShapeType>(value);
    // A line's number 4 lies within the range, so it has to be turned away by itself.
    return value < 0 || value > 5 || type == ColliderShapeType::CST_Line ? ColliderShapeType::CST_None : type;
}

float TriangleShapeData::height() const {
    // The list form of minmax gives values, not references, so they outlive the temporary list.
    const auto [low, high] = std::minmax({Point0.y, Point1.y, Point2.y});
    return high - low;
}

// Goes by the real class of the description, not by `shapeType`, which Load overwrites with the
// stored number.
std::unique_ptr<Shape> Shape::Create(const ShapeData& data) {
    if (auto* circle = dynamic_cast<const CircleShapeData*>(&data))
        return std::make_unique<CircleShape>(circle->Position, circle->Radius);
    if (auto* quad = dynamic_cast<const QuadShapeData*>(&data))
        return std::make_unique<QuadShape>(quad->offset, quad->size);
    if (auto* triangle = dynamic_cast<const TriangleShapeData*>(&data))
        return std::make_unique<TriangleShape>(triangle->Point0, triangle->Point1, triangle->Point2);
    return nullptr;
}

// ---- Circles ----

bool CircleShape::IntersectsCircle(const CircleShape& circle) const {
    const float reach = Radius + circle.Radius;
    return (circle.Center - Center).SqrMagnitude() <= reach * reach;
}

bool CircleShape::ContainsCircle(const CircleShape& circle) const {
    const float room = Radius - circle.Radius;
    // Squaring drops the sign of `room`, so either circle may be the inner one: radii 1 and 3 give
    // 4 both ways.
    return (circle.Center - Center).SqrMagnitude() <= room * room;
}

void CircleShape::PlaceInWorld(const ShapeData& data, const engine::Transform& owner) {
    auto* circle = dynamic_cast<const CircleShapeData*>(&data);
    if (!circle) return;
    const Vector3 scale = owner.LossyScale();
    Center = Place(circle->Position, owner);
    // A circle can't be stretched into an ellipse, so the largest of the three scales sets the
    // radius.
    Radius = circle->Radius * std::max({scale.x, scale.y, scale.z});
}

// ---- Quads ----

bool QuadShape::IntersectsCircle(const CircleShape& circle) const {
    // In the quad's own space it is a plain box about 0, and clamping the centre to it gives the
    // nearest point. With size (4,2) and the centre at (3,0) that is (2,0), so a radius of 1
    // touches. A centre inside is its own nearest point, at distance 0.
    const Vector2 center = ToLocal(circle.Center, Position, Rotation), half = Size * 0.5f;
    const Vector2 nearest{std::min(half.x, std::max(-half.x, center.x)), std::min(half.y, std::max(-half.y, center.y))};
    return (nearest - center).SqrMagnitude() <= circle.Radius * circle.Radius;
}

bool QuadShape::ContainsCircle(const CircleShape& circle) const {
    const Vector2 center = ToLocal(circle.Center, Position, Rotation);
    // A radius above half a side makes the limit negative, which no absolute value meets, so
    // circles that are too large fail.
    return std::abs(center.x) <= Size.x * 0.5f - circle.Radius && std::abs(center.y) <= Size.y * 0.5f - circle.Radius;
}

void QuadShape::PlaceInWorld(const ShapeData& data, const engine::Transform& owner) {
    auto* quad = dynamic_cast<const QuadShapeData*>(&data);
    if (!quad) return;
    const Vector3 scale = owner.LossyScale();
    Position = Place(quad->offset, owner);
    // The size is scaled but not turned; the turn is kept in Rotation, which the tests undo
    // through ToLocal.
    Size = {quad->size.x * scale.x, quad->size.y * scale.y};
    Rotation = owner.Rotation();
}

// ---- Triangles ----

bool TriangleShape::ContainsPoint(Vector2 point) const {
    // One cross product for each side tells on which hand the point lies. It is inside when none
    // disagree, whichever way the corners go round; a 0 is a point on a side's line and agrees
    // with both.
    const float sides[] = {CrossZ(Point1 - Point0, point - Point0), CrossZ(Point2 - Point1, point - Point1),
                           CrossZ(Point0 - Point2, point - Point2)};
    const auto [low, high] = std::ranges::minmax(sides);
    return low >= 0 || high <= 0;
}

bool TriangleShape::IntersectsCircle(const CircleShape& circle) const {
    // The centre test is needed for a small circle well inside, which touches none of the sides.
    return ContainsPoint(circle.Center) || SegmentTouches(Point0, Point1, circle.Center, circle.Radius) ||
           SegmentTouches(Point1, Point2, circle.Center, circle.Radius) ||
           SegmentTouches(Point2, Point0, circle.Center, circle.Radius);
}

bool TriangleShape::ContainsCircle(const CircleShape& circle) const {
    // The distances below have lost their sign, so a centre far outside would pass them without
    // this.
    if (!ContainsPoint(circle.Center)) return false;
    // Point0 comes again at the end to close the round.
    const Vector2 corners[] = {Point0, Point1, Point2, Point0};
    for (int i = 0; i < 3; ++i)
        if (std::abs(CrossZ((corners[i + 1] - corners[i]).Normalized(), circle.Center - corners[i])) < circle.Radius)
            return false;
    return true;
}

void TriangleShape::PlaceInWorld(const ShapeData& data, const engine::Transform& owner) {
    auto* triangle = dynamic_cast<const TriangleShapeData*>(&data);
    if (!triangle) return;
    Point0 = Place(triangle->Point0, owner);
    Point1 = Place(triangle->Point1, owner);
    Point2 = Place(triangle->Point2, owner);
}

// ---- Sectors and lines ----

bool SectorShape::IntersectsCircle(const CircleShape& circle) const {
    const Vector2 center = ToLocal(circle.Center, Position, Rotation);
    const float distance = center.Magnitude(), halfAngle = Angle * 0.5f;
    if (distance > Radius + circle.Radius) return false;
    // Compares the angle from the y axis through its cosine. Right at the tip there is no useful
    // angle, so that counts as touching.
    if (distance < 0.01f || center.y >= std::cos(halfAngle) * distance) return true;
    // Outside the angle only the straight edge on the centre's side can be nearest. With Angle 90
    // degrees, Radius 2 and the centre at (2,0), that edge is about 1.41 away, so a circle of
    // radius 1 misses.
    const float side = center.x > 0 ? 1.0f : -1.0f;
    return SegmentTouches({}, {side * std::sin(halfAngle) * Radius, std::cos(halfAngle) * Radius}, center,
                          circle.Radius);
}

bool LineShape::IntersectsCircle(const CircleShape& circle) const {
    return SegmentTouches(Point0, Point1, circle.Center, circle.Radius);
}

void LineShape::CrossCircle(const CircleShape& circle, std::vector<Vector2>& points) const {
    const float length = (Point1 - Point0).Magnitude();
    const Vector2 direction = (Point1 - Point0).Normalized(), toCenter = circle.Center - Point0;
    // How far along the line its nearest point to the centre lies; `square` is then half the
    // chord, squared. For a line from (0,0) to (10,0) and a circle at (5,3) with radius 5, middle
    // is 5 and square 25 - (34 - 25) = 16, so it crosses at 1 and 9. Crossings beyond the ends are
    // dropped, so a line wholly inside adds none.
    const float middle = Dot(direction, toCenter);
    const float square = circle.Radius * circle.Radius - (toCenter.SqrMagnitude() - middle * middle);
    if (square < 0) return;
    for (float at : {middle - std::sqrt(square), middle + std::sqrt(square)})
        if (at >= 0 && at <= length) points.push_back(Point0 + direction * at);
}

}  // namespace render
