#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "cutscene/data/CutSceneKeys.h"

namespace object {
class DisplayObject;
}

/// Whatever keys do, shown for any time at once, also when time runs back. Authoring tools work out what is to be seen
/// when, and fill it in here.
namespace cutscene {

/// The place of the latest time that has come, counted from 1; 0 before the first. Times ascend.
std::size_t FindMoment(const std::vector<float>& times, float time);

/// Which keys a preview shows. Directions and sizes have other numbers than in CutSceneKeyType.
enum class CutScenePreviewKeyType {
    ePosKeyPreview = 1,
    eRotKeyPreview = 2,
    eScaKeyPreview = 3,
    eAnimKeyPreview = 5,
    eEquKeyPreview = 6,
};

/// Places, directions and sizes show nothing: they are for tools that know how.
template <CutScenePreviewKeyType type>
class KeyPreview {
public:
    static constexpr CutScenePreviewKeyType PreviewKeyType = type;
    void Reset() {}
    void Simulate(float /*time*/) {}
};
using PosKeyPreview = KeyPreview<CutScenePreviewKeyType::ePosKeyPreview>;
using RotKeyPreview = KeyPreview<CutScenePreviewKeyType::eRotKeyPreview>;
using ScaKeyPreview = KeyPreview<CutScenePreviewKeyType::eScaKeyPreview>;

/// Holds a role, and what it rides on, at a moment of an animation.
class AnimKeyPreview {
public:
    ~AnimKeyPreview() { Dismount(); }

    struct Window {
        float start = 0, length = 0;  ///< seconds of the cut-scene; nothing is shown outside of them
        CutSceneAnimKey key{};
        float animLength = 1, rideAnimLength = 1;
    };
    Window window;

    /// It has another figure, which begins with its default animation.
    void Reset(const std::shared_ptr<object::DisplayObject>& figure);
    void Simulate(float time);
    /// As in AnimKeyCallBack.
    void ApplyRideKey(const CutSceneAnimKey& key);
    void Dismount();
    void SetRideActive(bool active);

private:
    std::weak_ptr<object::DisplayObject> figure_, ride_;
};

/// Dresses a role as it is dressed at a time.
class EquKeyPreview {
public:
    using Part = core::eBoneName;
    struct Snapshot {
        std::vector<int> base;                    ///< the pieces that it wears
        std::map<Part, std::vector<int>> things;  ///< that hang on it
        std::map<Part, int> figures;              ///< likewise
    };
    /// The first snapshot is how it is before all times.
    std::vector<float> times;
    std::vector<Snapshot> snapshots;

    /// Takes everything off.
    void Reset(const std::shared_ptr<object::DisplayObject>& figure);
    void Simulate(float time, core::WorldType world);

private:
    std::weak_ptr<object::DisplayObject> figure_;
    std::size_t current_ = 0;
};

}  // namespace cutscene
