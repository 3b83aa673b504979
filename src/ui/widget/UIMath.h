#pragma once

#include <cstdint>
#include <string>

#include "engine/maths/Geometry.h"
#include "ui/base/UIEnums.h"
#include "ui/widget/AnchorPoint.h"

namespace ui {

class UIWidget;

/// Small helpers that the whole interface shares. A rectangle is (xMin, yMin, width, height); that of pixels has y
/// downwards, that of texture coordinates upwards. Main thread only.
namespace UIMath {

// ---- Numbers, indices, angles ----

/// To the nearest whole number, halves to the even one.
int RoundToEven(float value);
/// Halves up.
int FloorHalf(float value);
int ClampToCount(int index, int count);
int WrapIndex(int index, int count);  ///< 0 where there is nothing
float FractionalPart(float value);
float NormalizeAngle(float degrees);  ///< -180 to 180
/// Turns towards `to`, the short way, by so much at most.
float StepAngle(float from, float to, float maxStep);

// ---- Texts and colours ----

/// 15 for "F" and for everything that is no digit.
int HexToDecimal(char digit);
std::string ToHex2(int value);
std::string ToHex6(int value);
std::string ToHex8(int value);
int PackColor(engine::Color color);  ///< red in the highest byte
engine::Color UnpackColor(int color);
engine::Color UnpackColorBits(std::uint32_t color);
std::string ToBinaryText(int value, int bitCount);

// ---- Parts of textures ----

engine::Rect PixelsToUV(engine::Rect pixels, int width, int height);
engine::Rect UVToPixels(engine::Rect uv, int width, int height, bool round);
engine::Rect MakePixelPerfect(engine::Rect pixels);
engine::Rect MakePixelPerfectUV(engine::Rect uv, int width, int height);

// ---- Pivots ----

engine::Vector2 GetPivotOffset(Pivot pivot);
Pivot GetPivot(engine::Vector2 offset);

// ---- The box around widgets ----

/// In the world; an empty box at the transform where no widget is enabled.
engine::Bounds CalculateWorldWidgetBounds(const engine::Transform* transform);
/// Of the content, in the space of `relativeTo`; an empty box at its origin where there is nothing. What lies below a
/// clipping panel counts as that panel's rectangle.
engine::Bounds CalculateRelativeWidgetBounds(const engine::Transform* relativeTo, const engine::Transform* content,
                                             bool considerInactive = false, bool considerChildren = true);
engine::Bounds CalculateWidgetBounds(const engine::Transform* transform);
engine::Bounds CalculateRelativeWidgetBoundsSelf(const engine::Transform* transform, bool considerInactive);
/// By how much the content has to move to lie in the area. Content that is larger may lie anywhere as long as it
/// covers the area.
engine::Vector2 ComputeConstrainOffset(engine::Vector2 minRect, engine::Vector2 maxRect, engine::Vector2 minArea,
                                       engine::Vector2 maxArea);

// ---- Springs. Seconds; more than 1 counts as 1 ----

/// Slows the velocity down and gives the way that was made meanwhile.
engine::Vector3 DampenVelocity(engine::Vector3& velocity, float strength, float deltaTime);
engine::Vector2 DampenVelocity(engine::Vector2& velocity, float strength, float deltaTime);
/// The part of the way to the target that a spring makes: 0 to 1.
float SpringFactor(float strength, float deltaTime);
float SpringBlend(float from, float to, float strength, float deltaTime);
engine::Vector2 SpringBlend(engine::Vector2 from, engine::Vector2 to, float strength, float deltaTime);
engine::Vector3 SpringBlend(engine::Vector3 from, engine::Vector3 to, float strength, float deltaTime);
engine::Quaternion SpringBlend(engine::Quaternion from, engine::Quaternion to, float strength, float deltaTime);

// ---- Distances; 0 inside a quad ----

float DistanceToSegment(engine::Vector2 point, engine::Vector2 a, engine::Vector2 b);
float DistanceToQuad(const engine::Vector2 (&screenPoints)[4], engine::Vector2 point);
float DistanceToQuad(const FourPoints& worldPoints, engine::Vector2 point, const engine::Camera& camera);

// ---- Moving and resizing. Anchors follow ----

void MoveRectBy(UIRect& rect, float x, float y);
void MoveWidgetBy(UIWidget& widget, float x, float y);

struct SizeLimits {
    int minWidth = 2, minHeight = 2, maxWidth = 100000, maxHeight = 100000;
};
/// The corner or side that is dragged by (x, y); for eCenter these are the new width and height.
void ResizeFromPivot(UIWidget& widget, Pivot dragged, float x, float y, SizeLimits limits = {});
/// Moves each side by so much.
void AdjustWidgetEdges(UIWidget& widget, float left, float bottom, float right, float top, SizeLimits limits = {});

// ---- Places on the screen ----

/// An even number of units for the height on a screen of usual density.
int ScaleForDpi(float height);
engine::Vector2 ScreenToLocal(engine::Vector2 screenPosition, const engine::Transform& relativeTo);
engine::Vector2 ScreenToParentLocal(engine::Vector2 screenPosition, const engine::Transform& relativeTo);
/// Where a place in the world shows in the interface; in the space of `relativeTo`'s parent where there is one.
engine::Vector3 WorldToUIPoint(engine::Vector3 worldPosition, const engine::Camera& worldCamera,
                               const engine::Camera& uiCamera, const engine::Transform* relativeTo);
void PlaceOverWorld(engine::Transform& transform, engine::Vector3 worldPosition, const engine::Camera& worldCamera,
                    const engine::Camera& myCamera);
/// The cameras are those of the layers. Without one nothing moves.
void PlaceOverWorld(engine::Transform& transform, engine::Vector3 worldPosition, const engine::Camera& worldCamera);
void PlaceOverWorld(engine::Transform& transform, const engine::Transform& target);

}  // namespace UIMath
}  // namespace ui
