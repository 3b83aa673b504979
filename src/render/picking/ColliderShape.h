#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/objects/Delegate.h"

namespace engine {
class Collider2D;
class Transform;
}  // namespace engine

/// The flat shapes of scene objects, which trigger something when others come near. `ShapeData` is the stored
/// description in the object's own space; `Shape` is the same shape where the object stands.
namespace render {

enum class ColliderShapeType : int {
    CST_Circle = 0,
    CST_Quad = 1,
    CST_Triangle = 2,
    CST_Sector = 3,
    CST_Line = 4,
    CST_Num = 5,
    CST_None = 6,
};

namespace ColliderShapeTypeUtil {
/// By the stored number. CST_None also for lines, which can't be stored.
ColliderShapeType FromInt(int value);
}  // namespace ColliderShapeTypeUtil

struct ShapeData {
    using ColliderTriggerHandler = engine::Delegate<void(engine::Collider2D&)>;

    explicit ShapeData(ColliderShapeType type) : shapeType(type) {}
    virtual ~ShapeData() = default;

    ColliderShapeType shapeType;
    bool isTrigger = true;
    bool needsBody = false;  ///< its object gets a flat body
    /// Set and called by the owner. Clones come without.
    ColliderTriggerHandler firstHandler, secondHandler, thirdHandler;

    /// The stored form is the kind's number, then the floats in their order. `Stream` is core::QelmarStream, or a
    /// text with the same functions.
    template <class Stream>
    void Load(Stream& stream) {
        shapeType = ColliderShapeTypeUtil::FromInt(stream.ReadInt());
        for (float* value : Values()) *value = stream.ReadFloat();
    }
    template <class Stream>
    void Save(Stream& stream) {
        stream.WriteInt(static_cast<int>(shapeType));
        for (float* value : Values()) stream.WriteFloat(*value);
    }
    virtual std::unique_ptr<ShapeData> Clone() const = 0;

protected:
    virtual std::vector<float*> Values() = 0;
    template <class T>
    static std::unique_ptr<ShapeData> Copy(const T& source) {
        auto copy = std::make_unique<T>(source);
        copy->firstHandler = copy->secondHandler = copy->thirdHandler = {};
        return copy;
    }
};

struct CircleShapeData : ShapeData {
    CircleShapeData() : ShapeData(ColliderShapeType::CST_Circle) {}
    engine::Vector2 Position;
    float Radius = 0;

    std::unique_ptr<ShapeData> Clone() const override { return Copy(*this); }
    std::vector<float*> Values() override { return {&Position.x, &Position.y, &Radius}; }
};

struct QuadShapeData : ShapeData {
    QuadShapeData() : ShapeData(ColliderShapeType::CST_Quad) {}
    engine::Vector2 offset, size;

    std::unique_ptr<ShapeData> Clone() const override { return Copy(*this); }
    std::vector<float*> Values() override { return {&offset.x, &offset.y, &size.x, &size.y}; }
};

struct TriangleShapeData : ShapeData {
    TriangleShapeData() : ShapeData(ColliderShapeType::CST_Triangle) {}
    engine::Vector2 Point0, Point1, Point2;

    float height() const;
    std::unique_ptr<ShapeData> Clone() const override { return Copy(*this); }
    std::vector<float*> Values() override { return {&Point0.x, &Point0.y, &Point1.x, &Point1.y, &Point2.x, &Point2.y}; }
};

struct CircleShape;

/// Asked by circles only. Borders belong to shapes.
struct Shape {
    virtual ~Shape() = default;

    virtual bool IntersectsCircle(const CircleShape& circle) const = 0;
    /// Whether the circle lies inside. True for all where there is no inside.
    virtual bool ContainsCircle(const CircleShape& /*circle*/) const { return true; }
    /// Moves the described shape to where its owner stands. Descriptions of other shapes do nothing.
    virtual void PlaceInWorld(const ShapeData& /*data*/, const engine::Transform& /*owner*/) {}

    /// As described, in the object's own space. None for what isn't a circle, quad or triangle.
    static std::unique_ptr<Shape> Create(const ShapeData& data);
};

struct CircleShape : Shape {
    CircleShape(engine::Vector2 center, float radius) : Center(center), Radius(radius) {}
    engine::Vector2 Center;
    float Radius;

    bool IntersectsCircle(const CircleShape& circle) const override;
    /// Also where it is the one inside.
    bool ContainsCircle(const CircleShape& circle) const override;
    void PlaceInWorld(const ShapeData& data, const engine::Transform& owner) override;
};

struct QuadShape : Shape {
    QuadShape(engine::Vector2 position, engine::Vector2 size, engine::Quaternion rotation = {})
        : Position(position), Size(size), Rotation(rotation) {}
    engine::Vector2 Position, Size;  ///< of the centre; the whole size
    engine::Quaternion Rotation;

    bool IntersectsCircle(const CircleShape& circle) const override;
    bool ContainsCircle(const CircleShape& circle) const override;
    void PlaceInWorld(const ShapeData& data, const engine::Transform& owner) override;
};

struct TriangleShape : Shape {
    TriangleShape(engine::Vector2 a, engine::Vector2 b, engine::Vector2 c) : Point0(a), Point1(b), Point2(c) {}
    engine::Vector2 Point0, Point1, Point2;

    bool ContainsPoint(engine::Vector2 point) const;
    bool IntersectsCircle(const CircleShape& circle) const override;
    bool ContainsCircle(const CircleShape& circle) const override;
    void PlaceInWorld(const ShapeData& data, const engine::Transform& owner) override;
};

/// A slice of a circle about its own y axis.
struct SectorShape : Shape {
    SectorShape(engine::Vector2 position, float radius, float angle, engine::Quaternion rotation = {})
        : Position(position), Radius(radius), Angle(angle), Rotation(rotation) {}
    engine::Vector2 Position;  ///< of the tip
    float Radius, Angle;       ///< the whole angle, in radians
    engine::Quaternion Rotation;

    bool IntersectsCircle(const CircleShape& circle) const override;
};

struct LineShape : Shape {
    LineShape(engine::Vector2 a, engine::Vector2 b) : Point0(a), Point1(b) {}
    engine::Vector2 Point0, Point1;

    bool IntersectsCircle(const CircleShape& circle) const override;
    /// Adds the points where it crosses the circle's border, from Point0 on; the same one twice where it only touches.
    void CrossCircle(const CircleShape& circle, std::vector<engine::Vector2>& points) const;
};

}  // namespace render
