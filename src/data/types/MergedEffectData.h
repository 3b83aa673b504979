#pragma once

#include <span>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Handle.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Material;
}

namespace data {

/// An effect whose objects were merged into a few meshes, the parts.
///
/// Each part has one material. What its objects, the instances, had of their own, such as place, colour
/// and texture frame, lies in arrays of the shader, and so do their animations.
class MergedEffectData : public core::TrackedObject {
public:
    using Materials = std::span<const engine::Handle<engine::Material>>;

    MergedEffectData();
    ~MergedEffectData() override;

    /// Throws where the data is broken; what came before is then there.
    void Read(core::QelmarStream& stream);
    int partCount() const;

    /// Gives the parts' materials, in order, all they need to show the effect at its beginning. False
    /// when one is missing, or when there is no data any more.
    bool ApplyToMaterials(Materials materials);
    /// Shows the animations at a time in seconds. Does nothing for an effect without any.
    void UpdateAt(float time, Materials materials);
    /// Drops the data.
    void Destory();
    void Destroy() override { Destory(); }

private:
    struct Part;
    struct Target;
    struct MergedAnimClip;

    void ReadParts(core::QelmarStream& stream);
    void ReadClip(core::QelmarStream& stream);
    void ReadInstances(core::QelmarStream& stream);
    void ReadTextureFrames(core::QelmarStream& stream);
    std::vector<Target> ReadTargets(core::QelmarStream& stream) const;
    Target ReadTarget(core::QelmarStream& stream) const;
    void MoveCurves(const MergedAnimClip& clip, float time);
    void MoveMatrices(const MergedAnimClip& clip, float time);

    std::vector<Part> parts_;
    std::vector<MergedAnimClip> clips_;
    bool destroyed_ = false;
};

}  // namespace data
