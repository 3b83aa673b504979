#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/block/DataBlockFile.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

class BlockData;
class DynamicBlock;
class PathPointMap;
class RoadPointData;
class TerrainTypeData;
struct MapInfo;

/// Everything that the package of one map says. SceneDataFile3D and SceneConfig2D are its two kinds:
///
///     SceneDataFile3D file(map);
///     resource.ReadSceneFile(file);
///     if (file.LoadFailed()) return;
///     if (file.camera->IsStored()) Apply(*file.camera);
///
/// Wherever a file that was read well names a thing by its number, there is such a thing. Other numbers were logged and
/// taken out.
///
/// A file has all its blocks from the start, with their defaults, and keeps them as long as it lives. To write one,
/// fill its blocks, and give those that the map doesn't need to RemoveBlock.
class SceneDataFile : public data::DataBlockFile {
public:
    /// True when all of it was read. What is wrong is logged; the blocks before it then have their data, the others
    /// their defaults.
    bool Initialize(core::QelmarStream& stream) override;
    bool LoadFailed() const { return loadFailed_; }
    /// Of all its blocks.
    std::vector<std::string> GetResourceNames() const;

    // What maps of both kinds have.
    std::shared_ptr<BlockData> blocked;
    std::shared_ptr<TerrainTypeData> terrain;
    std::shared_ptr<RoadPointData> roads;
    std::shared_ptr<PathPointMap> roadPointOfCell;
    std::shared_ptr<DynamicBlock> dynamicBlocks;

protected:
    static constexpr int kTypeId = 1001;

    /// The kinds of blocks by name, in the order of their slots.
    using BlockKinds = std::vector<std::string>;
    SceneDataFile(std::string name, const BlockKinds& kinds);

    template <class Block, class... More>
    std::shared_ptr<Block> Add(const char* kind, const More&... more) {
        auto block = std::make_shared<Block>(GetKind(kind), more...);
        AddBlock(block);
        return block;
    }

    /// The index, or -1 with an error in the log for a thing that isn't among so many.
    int CheckThing(int index, std::size_t count, const char* who);
    virtual void RemoveLostThings() = 0;

private:
    bool AcceptTypeId(std::int32_t stored) const override { return stored == kTypeId; }
    data::DataBlockId GetKind(const std::string& name) const;

    const BlockKinds& kinds_;
    bool loadFailed_ = false;
};

}  // namespace scene
