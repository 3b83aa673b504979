#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/Renderer.h"
#include "scene/blocks/LightMapBlocks.h"

namespace scene {

class LightMapLoader;

/// The light of one thing while it is shown: what was baked for it, and the lamps that move through the map.
///
/// Materials stay shared: renderers get property blocks, which go again with this.
class MergeRenderItem {
public:
    /// Of a model. Its nodes have the names of the info's, in any case.
    MergeRenderItem(const LightMapInfo& info, const engine::Node& model, const LightMapLoader& lightMaps);
    /// Of a merged mesh.
    explicit MergeRenderItem(engine::Renderer& merged);
    ~MergeRenderItem();
    MergeRenderItem(const MergeRenderItem&) = delete;
    MergeRenderItem& operator=(const MergeRenderItem&) = delete;

    /// With the lamps as they are now.
    void Tick();

private:
    struct Part {
        engine::Handle<engine::Renderer> renderer;
        engine::MaterialPropertyBlock light;
        bool takesLamps;
    };
    void Add(const LightMapInfo& info, const LightMapNode& light, const engine::Node& node,
             const LightMapLoader& lightMaps);

    std::vector<Part> parts_;
    bool isLit_ = true, isGround_ = false;
    engine::Vector3 center_;  ///< where the lamps are measured
};

/// The light of all things, by their numbers.
class MergeRenderItemList {
public:
    /// Takes the place of an earlier one.
    void Add(int thing, std::unique_ptr<MergeRenderItem> item);
    void Remove(int thing) { items_.erase(thing); }
    void Clear() { items_.clear(); }
    /// Once a frame. Without lamps there is nothing to do.
    void Update();

private:
    std::unordered_map<int, std::unique_ptr<MergeRenderItem>> items_;
    bool isDark_ = true;  ///< all of them know that there are no lamps
};

}  // namespace scene
