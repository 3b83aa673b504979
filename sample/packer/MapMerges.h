#pragma once

#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "packer/Models.h"
#include "packer/Sources.h"
#include "scene/package/SceneDataFile3D.h"

namespace sample {

/// A mesh from an ".obj", and what it is drawn with.
struct MergedLook {
    std::string mesh, texture, shader;
    bool isLit = false;  ///< each copy has a light of its own

    auto operator<=>(const MergedLook&) const = default;
};

/// Gathers copies of meshes for a map, such as the trees of a wood. Those that look alike and stand near each other
/// become one mesh, which the client bakes when it comes into view.
class MapMerges {
public:
    MapMerges(const Sources& sources, const Numbers& numbers) : sources_(sources), numbers_(numbers) {}

    void Add(const MergedLook& look, const scene::MergeInstance& instance);
    /// A copy that stays alone.
    void AddSingle(const MergedLook& look, const scene::MergeInstance& instance);
    /// Of an ".obj", from west to east.
    float HalfWidth(const std::string& mesh);

    /// What the client shows in place of the copies, as things of the map.
    struct Thing {
        scene::EntityExtendRecord record;
        engine::Bounds bounds;
        std::string texture;
    };
    /// Null for no copies.
    std::shared_ptr<scene::MergeDataSet> Make(std::vector<Thing>& things);

private:
    struct Batch {
        MergedLook look;
        std::vector<scene::MergeInstance> instances;
    };
    int AddMesh(const std::string& file);
    int AddTexture(const std::string& name);
    int AddShader(const std::string& name);
    void Bake(const Batch& batch, std::vector<Thing>& things);

    const Sources& sources_;
    const Numbers& numbers_;
    std::map<std::tuple<MergedLook, int, int>, Batch> batches_;
    std::vector<Batch> singles_;
    std::shared_ptr<scene::MergeDataSet> set_ = std::make_shared<scene::MergeDataSet>();
    std::vector<std::string> meshFiles_;
};

}  // namespace sample
