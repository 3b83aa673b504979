/*
 * Moves points from a source to a destination with a turn about the vertical axis. SetYRotAngle
 * keeps the sine and cosine beside the angle, so Transform needs no trigonometry per point.
 */
#include "cutscene/data/CutSceneCtrlData.h"

#include <cmath>

#include "resource/stored/Transfer.h"

namespace cutscene {

using engine::Vector3;

CutSceneCtrlData::CutSceneCtrlData(Vector3 source, Vector3 destination, float angle)
    : SrcPos(source), DstPos(destination) {
    SetYRotAngle(angle);
}

void CutSceneCtrlData::SetYRotAngle(float degrees) {
    angle_ = degrees;
    sine_ = std::sin(degrees * engine::kDegToRad);
    cosine_ = std::cos(degrees * engine::kDegToRad);
}

Vector3 CutSceneCtrlData::Transform(Vector3 point) const {
    point -= SrcPos;
    // At 90 degrees the sine is 1 and the cosine 0, so an offset of (1, 0, 0) becomes (0, 0, -1).
    if (angle_ != 0) point = {point.z * sine_ + point.x * cosine_, point.y, point.z * cosine_ - point.x * sine_};
    return point + DstPos;
}

bool CutSceneCtrlData::operator==(const CutSceneCtrlData& other) const {
    const auto isNear = [](Vector3 a, Vector3 b) {
        constexpr float kTolerance = 1e-4f;
        return std::abs(a.x - b.x) < kTolerance && std::abs(a.y - b.y) < kTolerance && std::abs(a.z - b.z) < kTolerance;
    };
    // The tolerance is for positions only; angles have to match exactly.
    return angle_ == other.angle_ && isNear(SrcPos, other.SrcPos) && isNear(DstPos, other.DstPos);
}

void CutSceneCtrlData::Transfer(core::QelmarStream& stream) {
    float angle = angle_;
    resource::Transfer(stream, SrcPos, DstPos, angle);
    // Goes through the setter because a reading stream changes the angle, and sine and cosine have
    // to follow.
    SetYRotAngle(angle);
}

}  // namespace cutscene
