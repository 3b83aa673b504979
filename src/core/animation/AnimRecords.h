#pragma once

#include <string>
#include <vector>

#include "engine/motion/Curve.h"

namespace engine {
class Type;
}

namespace core {

class QelmarStream;

/// Animations as they are stored. Reading broken records throws engine::Error. Any thread.

enum class AnimTargetKind : int { eNone = 0, eTransform = 1, eMaterial = 2 };

/// What curves on such a component or asset change.
AnimTargetKind ToTargetKind(const engine::Type& type);

/// Stored too, but each axis has a curve of its own: it reads as eNone.
enum class AnimAxis : int { eNone = 0, eX = 1, eY = 2, eZ = 3 };

/// Between enumerations, the engine's too, and their numbers in files.
namespace AnimEnumConvert {
template <class Enum>
constexpr Enum FromInt(int value) {
    return static_cast<Enum>(value);
}
template <>
constexpr AnimTargetKind FromInt(int value) {
    return value == 1 || value == 2 ? static_cast<AnimTargetKind>(value) : AnimTargetKind::eNone;
}
template <>
constexpr AnimAxis FromInt(int) {
    return AnimAxis::eNone;
}
template <class Enum>
constexpr int ToInt(Enum value) {
    return static_cast<int>(value);
}
}  // namespace AnimEnumConvert

/// How one property of one object changes.
struct AnimCurveData {
    std::string path;      ///< below the node that plays
    std::string typeName;  ///< of the component
    AnimTargetKind targetKind = AnimTargetKind::eNone;
    std::string propertyName;
    engine::MotionWrap postWrapMode = engine::MotionWrap::Default, preWrapMode = engine::MotionWrap::Default;
    std::vector<engine::Keyframe> keys;
    /// Stored too, though nothing plays them.
    bool hasSecondKeys = false;
    std::vector<engine::Keyframe> secondKeys;

    void Read(QelmarStream& stream);
    void Write(QelmarStream& stream) const;
};

struct AnimClipData {
    static constexpr int ClipFormatVersion = 2;

    std::string name;
    float frameRate = 0;
    bool legacy = false;
    engine::MotionWrap wrapMode = engine::MotionWrap::Default;
    bool loop = false;  ///< not in version 1
    std::vector<AnimCurveData> curves;

    void Read(QelmarStream& stream);
    void Write(QelmarStream& stream) const;
};

struct AnimStateData {
    std::string name;
    bool enabled = false;
    int layer = 0;
    float normalizedSpeed = 0, normalizedTime = 0, speed = 0;
    float extra = 0;  ///< stored only
    float weight = 0;
    int blendMode = 0;
    engine::MotionWrap wrapMode = engine::MotionWrap::Default;
    std::vector<AnimClipData> clips;

    void Read(QelmarStream& stream);
    void Write(QelmarStream& stream) const;
};

struct AnimComponentData {
    static constexpr int FormatVersion = 1;

    std::string name;
    bool animatePhysics = false;
    int cullingType = 0;
    bool playAutomatically = false;
    engine::MotionWrap wrapMode = engine::MotionWrap::Default;
    std::vector<AnimStateData> states;
    std::string defaultClipName;

    void Read(QelmarStream& stream);
    void Write(QelmarStream& stream) const;
};

}  // namespace core
