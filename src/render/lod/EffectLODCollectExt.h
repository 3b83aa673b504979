#pragma once

#include <array>
#include <vector>

#include "engine/scene/Node.h"

namespace render {

/// Thins out an effect where the device is weak. It sits on the effect's root and decides which parts below show.
///
/// Childless nodes of one parent are a group of alike things: of each group only a share is shown. A node whose name
/// starts with "lod1" to "lod6" shows as a whole from that level on, any other "lod..." from level 0 on. Scripts
/// choose the level and write the settings, which all effects share. Main thread only.
class EffectLODCollectExt : public engine::Component {
    ENGINE_TYPE(EffectLODCollectExt);

public:
    /// Finds the roots of effects in a new copy of a template, by names that start with "pre_eff", and gives those a
    /// collector that have something to thin out.
    static void AttachLodCollectors(engine::Node& root);
    /// For all effects that live.
    static void SetEffectLOD(int level);
    /// After a change of the settings: sorts all effects anew.
    static void RecollectEffectLOD();

    static inline int LodLv = 2;  ///< higher ones show more
    static inline bool LodEnable = true;
    /// So many of a group are always shown, and groups of up to one more are left alone.
    static inline int MinShowNum = 1;
    /// How a group is ordered before its end is left out: 1 by name, 2 by size, 3 by both. 4 leaves out what is larger
    /// than the limit.
    static inline int LodType = 1;
    /// 2 turns that round: the largest first, and for names every second one that was merged.
    static inline int BoundSortType = 1;
    /// The share that shows, and the largest size, by level. All beyond them; a limit of 0 is none.
    static inline std::vector<float> LodShowNumConfig{0.35f, 0.6f, 1};
    static inline std::vector<float> LodBoundLimitConfig = std::vector<float>(9);

    /// This effect shows everything.
    bool IgnoreLod() const { return ignoreLod_; }
    void SetIgnoreLod(bool ignore);

    void Start() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    using Group = std::vector<engine::Handle<engine::Node>>;

    void CollectLod();
    void CollectNode(engine::Transform& transform);
    void ApplyLod();
    void ApplyToGroup(const Group& group);
    void Show(const Group& nodes, bool shown);

    std::vector<Group> groups_;
    std::array<Group, 7> levels_;
    bool ignoreLod_ = false;
    bool needsUpdate_ = true;  ///< the level changed while the effect was off
    bool isThinned_ = false;   ///< some parts are off
};

}  // namespace render
