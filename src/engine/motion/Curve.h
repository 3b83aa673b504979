#pragma once

#include <cstdint>
#include <vector>

#include "engine/objects/Type.h"

namespace engine {

/// What happens outside the first and last key, or at the end of a clip. The numbers are stored in files.
enum class MotionWrap : std::int32_t {
    Default = 0,  ///< asks the next in line: a state its component, that the clip; a curve clamps
    Once = 1,
    Loop = 2,
    PingPong = 4,
    ClampForever = 8,
};
/// The time between 0 and `length` that stands for any time. Both ends stay what they are.
float WrapTime(float time, float length, MotionWrap mode);

struct Keyframe {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0;  ///< value per second; infinite ones make a step
    float inWeight = 0, outWeight = 0;    ///< parts of the way to the neighbour
    std::int32_t weightedMode = 0;        ///< 1 uses the in weight, 2 the out weight, 3 both; else a third counts
};

/// The value at a part, 0 to 1, of the way from `a` to `b`, weights aside.
float Hermite(const Keyframe& a, const Keyframe& b, float part);

/// A number that changes over time, by keys in the order of their times.
class Curve : public Record {
    ENGINE_TYPE(Curve);

public:
    Curve() = default;
    explicit Curve(std::vector<Keyframe> keys) { SetKeys(std::move(keys)); }

    MotionWrap preWrapMode = MotionWrap::Default, postWrapMode = MotionWrap::Default;

    const std::vector<Keyframe>& Keys() const { return keys_; }
    /// Sorts them. Keys without a finite time are left out.
    void SetKeys(std::vector<Keyframe> keys);
    /// Its place among the keys; -1 where one stands at that time already.
    int AddKey(const Keyframe& key);

    /// 0 without keys.
    float Evaluate(float time) const;

private:
    std::vector<Keyframe> keys_;
};

}  // namespace engine
