#pragma once

#include <cstdint>
#include <memory>

#include "engine/maths/Geometry.h"
#include "scene/blocks/LightMapBlocks.h"

/// Meshes that are baked together while one walks, so that a wood is drawn at once and not tree by tree.
namespace scene {

/// What the meshes are made of.
struct MergeMesh {
    struct Vertex {
        engine::Vector3 position{}, normal{};
        engine::Vector2 uv{};

        void Transfer(core::QelmarStream& stream);
    };
    std::vector<Vertex> vertices{};
    std::vector<engine::Vector2> uv2{};  ///< in the light map
    std::vector<std::uint16_t> indices{};
    engine::Bounds bounds{};

    void Transfer(core::QelmarStream& stream);
};

/// A copy of a MergeMesh.
struct MergeInstance {
    engine::Vector3 position{}, scale = engine::kOne;
    engine::Quaternion rotation{};
    engine::Vector4 uv2Transform{1, 1, 0, 0}, uvTransform{1, 1, 0, 0};  ///< scale in x and y, offset in z and w

    engine::Matrix4x4 Matrix() const { return engine::Matrix4x4::TRS(position, rotation, scale); }
};

/// How much a baked mesh has of everything: the sums over its instances. One without normals has none of them.
struct MergeCounts {
    std::uint16_t vertices = 0, indices = 0, normals = 0, uvs = 0;
};

/// What is baked into one mesh, with baked light or, in the list of lit ones, with a light for each instance.
struct MergeRecord {
    static constexpr int kNoLightMap = 0xFFFF;

    struct Group {
        int meshIndex = 0;
        std::vector<MergeInstance> instances{};
    };
    /// Of a lit record: how the lights that move through the map fall on an instance.
    struct Light {
        engine::Vector4 color{}, shadowColor{};
        engine::Vector3 rotationX{};
        float shadowIntensity = 0, ambientIntensity = 0;

        void Transfer(core::QelmarStream& stream);
    };

    int recordId = 0;
    int textureIndex = 0, shaderIndex = 0;  ///< in the set's lists
    int lightMapIndex = kNoLightMap;        ///< in LightMapData
    MergeCounts counts{};
    engine::Bounds bounds{};
    std::vector<Group> groups{};
    std::vector<Light> lights{};
    MaterialListInfo materials{};

    /// By which pools measure the baked mesh.
    int Size() const;
};

/// A MergeMesh that is shown alone.
struct PlacedMesh {
    int meshIndex = 0, textureIndex = 0, shaderIndex = 0;
    engine::Vector3 position{}, scale = engine::kOne;
    engine::Quaternion rotation{};

    void Transfer(core::QelmarStream& stream);
};

/// All indices in a set that was read name something that is there, and all counts are right.
struct MergeDataSet {
    struct Texture {
        int resourceId = 0;
        std::string name{};

        void Transfer(core::QelmarStream& stream);
    };
    std::vector<Texture> textures{};
    std::vector<std::uint16_t> shaderIds{};
    std::vector<MergeMesh> meshes{};
    std::vector<MergeRecord> records{}, litRecords{};
    std::vector<PlacedMesh> placedMeshes{};

    /// What the instances of a record come to.
    MergeCounts Count(const MergeRecord& record) const;
    void Transfer(core::QelmarStream& stream);

private:
    void TransferRecord(core::QelmarStream& stream, MergeRecord& record, bool isLit);
    void Check() const;
};

class SceneMergeData : public SceneDataBlock {
public:
    explicit SceneMergeData(data::DataBlockId id)
        : SceneDataBlock(std::move(id), {.written = 3, .oldest = 3, .refused = 2}) {}

    /// Null where nothing is merged. Workers that bake share it, also after the map has gone.
    std::shared_ptr<MergeDataSet> set;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
