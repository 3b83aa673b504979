/*
 * Evaluates curves through keys in time order. SetKeys and AddKey keep that order, which Evaluate
 * needs for its binary search. Evaluate wraps the time into the range of the keys, finds the two
 * around it and blends them with Hermite or, where a weight is in use and neither tangent makes a
 * step, with EvaluateWeighted.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/motion/PlainList.h"
#include "engine/objects/Kinds.h"

namespace engine {

template <>
struct KindFor<std::vector<Keyframe>>
    : PlainList<Keyframe, &Keyframe::time, &Keyframe::value, &Keyframe::inTangent, &Keyframe::outTangent,
                &Keyframe::inWeight, &Keyframe::outWeight, &Keyframe::weightedMode> {};

ENGINE_DEFINE(Curve, Record, "Curve") {
    type.Stored("keys", &Curve::keys_)
        .Stored("preWrapMode", &Curve::preWrapMode)
        .Stored("postWrapMode", &Curve::postWrapMode);
}

namespace {

bool IsStep(float tangent) {
    return std::abs(tangent) >= std::numeric_limits<float>::max();
}

/// The curve between two keys whose tangents have lengths: time, too, is a cubic there.
float EvaluateWeighted(const Keyframe& a, const Keyframe& b, float time) {
    auto weight = [](float value, bool used) { return used ? std::clamp<double>(value, 0, 1) : 1.0 / 3; };
    double length = b.time - a.time, aim = (time - a.time) / length;
    // Weights of a third on both sides make time run evenly, which gives the same curve as
    // Hermite. The clamp to 0 and 1 keeps time from running backwards, which the halving relies
    // on.
    double out = weight(a.outWeight, a.weightedMode & 2), in = weight(b.inWeight, b.weightedMode & 1);
    auto cubic = [](double p1, double p2, double p3, double t) {
        double rest = 1 - t;
        return 3 * rest * rest * t * p1 + 3 * rest * t * t * p2 + t * t * t * p3;
    };
    double low = 0, high = 1;
    for (int i = 0; i < 40; ++i) {  // never runs backwards, so halving finds it
        double middle = (low + high) / 2;
        (cubic(out, 1 - in, 1, middle) < aim ? low : high) = middle;
    }
    double rise = b.value - a.value;
    return a.value + static_cast<float>(
                         cubic(out * length * a.outTangent, rise - in * length * b.inTangent, rise, (low + high) / 2));
}

}  // namespace

float WrapTime(float time, float length, MotionWrap mode) {
    // Comes before the loop case, so that a time exactly at the end stays there and doesn't become
    // 0.
    if (time >= 0 && time <= length) return time;
    if (!(length > 0)) return 0;
    // With length 2, time 5 gives 1 and time -0.5 gives 1.5, as floor rounds down.
    if (mode == MotionWrap::Loop) return time - std::floor(time / length) * length;
    if (mode == MotionWrap::PingPong) {
        // With length 2, time 3 is on the way back and gives 1.
        float there = time - std::floor(time / (2 * length)) * 2 * length;
        return length - std::abs(length - there);
    }
    return time > 0 ? length : 0;
}

float Hermite(const Keyframe& a, const Keyframe& b, float part) {
    // Holds the first value until the next key. In the sum below, an infinite tangent times 0
    // would be NaN.
    if (IsStep(a.outTangent) || IsStep(b.inTangent)) return a.value;
    float length = b.time - a.time, square = part * part, cube = square * part;
    // Tangents are per second while `part` runs from 0 to 1, hence the factor `length`.
    return (2 * cube - 3 * square + 1) * a.value + (cube - 2 * square + part) * a.outTangent * length +
           (cube - square) * b.inTangent * length + (3 * square - 2 * cube) * b.value;
}

void Curve::SetKeys(std::vector<Keyframe> keys) {
    std::erase_if(keys, [](const Keyframe& key) { return !std::isfinite(key.time); });
    // Stable, so of keys at the same time Evaluate goes on from the one given last.
    std::stable_sort(keys.begin(), keys.end(), [](const Keyframe& a, const Keyframe& b) { return a.time < b.time; });
    keys_ = std::move(keys);
}

int Curve::AddKey(const Keyframe& key) {
    auto place = std::lower_bound(keys_.begin(), keys_.end(), key.time,
                                  [](const Keyframe& other, float time) { return other.time < time; });
    // A key whose time isn't finite is refused with -1 as well.
    if (!std::isfinite(key.time) || (place != keys_.end() && place->time == key.time)) return -1;
    return static_cast<int>(keys_.insert(place, key) - keys_.begin());
}

float Curve::Evaluate(float time) const {
    if (keys_.empty()) return 0;
    const Keyframe &first = keys_.front(), &last = keys_.back();
    MotionWrap mode = time < first.time ? preWrapMode : postWrapMode;
    // With keys at 1 and 3 in a loop, time 4 becomes 1 + 1 = 2. A single key has length 0, so any
    // finite time lands on it.
    time = first.time + WrapTime(time - first.time, last.time - first.time, mode);
    auto next =
        std::upper_bound(keys_.begin(), keys_.end(), time, [](float t, const Keyframe& key) { return t < key.time; });
    if (next == keys_.begin()) return first.value;
    if (next == keys_.end()) return last.value;
    // The search leaves `b.time` above `time` and `a.time` at or below it, so the division below
    // is never by zero.
    const Keyframe &a = next[-1], &b = *next;
    if (((a.weightedMode & 2) || (b.weightedMode & 1)) && !IsStep(a.outTangent) && !IsStep(b.inTangent))
        return EvaluateWeighted(a, b, time);
    return Hermite(a, b, (time - a.time) / (b.time - a.time));
}

}  // namespace engine
