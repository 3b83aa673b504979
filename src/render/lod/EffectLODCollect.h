#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace render {

/// Switches parts of its effect off where the device is weak, by one level for all effects.
///
/// Parts are direct children whose names start with "mod_eff", and nodes anywhere below that start with "pre_eff".
/// They are looked for once, at the start. EffectLODCollectExt goes further; scripts set both to the same level.
class EffectLODCollect : public engine::Component {
    ENGINE_TYPE(EffectLODCollect);

public:
    /// 0 shows no part, 1 those with "_lod2" in their names, and any other number all.
    static void SetEffectLOD(int level);
    static inline int EFFECT_LOD_LEVEL = 4;

    /// This effect shows everything.
    bool IgnoreLod() const { return ignoreLod_; }
    void SetIgnoreLod(bool ignore);

    void Start() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    void CollectPreEffects(const engine::Transform& transform);
    void ApplyLod() const;

    static inline std::vector<EffectLODCollect*> s_collectors;  ///< that have started
    std::vector<engine::Handle<engine::Node>> parts_;
    bool ignoreLod_ = false;
};

}  // namespace render
