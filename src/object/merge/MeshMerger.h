#pragma once

#include <vector>

#include "engine/graphics/Material.h"
#include "engine/objects/Handle.h"

namespace engine {
class Node;
}

namespace object {

class MergeMeshInfo;

/// Turns the still meshes below some roots of a scene into few: up to ten that share shader, lightmap and picture
/// become one, with one material that holds what each had of its own.
///
///     const MeshMerger::Result result = MeshMerger::Merge(roots);
///     // result.mergedObjects draw everything that isn't in the other two lists
///
/// The roots stay as they are: whoever merges them hides what is drawn twice. Main thread only.
class MeshMerger {
public:
    using Nodes = std::vector<engine::Handle<engine::Node>>;
    struct Result {
        Nodes mergedObjects;    ///< new nodes "merger", which own nothing: mesh and material are the caller's too
        Nodes unmergedRoots;    ///< what moves, can't be merged or has no partner
        Nodes leftoverObjects;  ///< of the other roots, what no merged mesh draws; and all meshes of roots that can't
                                ///< be merged
    };
    static Result Merge(const Nodes& roots);

private:
    struct Piece {
        engine::Node* node;
        std::size_t root;
        int kind;  ///< see render::ShaderNameTables; -1 for none
        int lightmap;
        engine::Texture* picture;
    };
    using Group = std::vector<Piece>;

    static Group CollectPieces(engine::Node& root, std::size_t index, Nodes& others);
    static std::vector<Group> MakeGroups(Group pieces);
    static engine::Node* MergeGroup(const Group& group);
    static engine::Material* MakeMaterial(int kind, std::vector<MergeMeshInfo>& pieces);
};

}  // namespace object
