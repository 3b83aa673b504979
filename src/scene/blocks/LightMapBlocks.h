#pragma once

#include "engine/maths/Vector.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// The baked light of a map: textures that the things in it name by their place in this list.
class LightMapData : public SceneDataBlock {
public:
    explicit LightMapData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2, .others = 1}) {}

    struct Texture {
        int resourceId = 0;
        std::string name{};
    };
    std::vector<Texture> textures;
    int mode = 0;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The baked light of one node of a thing's model.
struct LightMapNode {
    int lightMapIndex = -1;                   ///< in LightMapData; -1 for none
    engine::Vector4 scaleOffset{1, 1, 0, 0};  ///< which part of it: scale in x and y, offset in z and w
    bool hasParent = false;
    int parentIndex = -1;
    bool hasRenderer = true;
    std::string name{};            ///< of the model's node, in any case
    bool collectMaterial = false;  ///< its material takes part in the light of the whole thing
    bool lastFlag = false;
    std::vector<int> children{};  ///< by LightMapInfo::LinkChildren; not stored

    void Transfer(core::QelmarStream& stream);
};

/// How the lights that move through a map fall on a thing.
struct MaterialListInfo {
    bool lit = false;  ///< they fall on it at all
    bool ground = false;
    bool thirdFlag = false;
    int materialCount = 0;     ///< how many of its nodes have `collectMaterial`
    engine::Vector3 center{};  ///< where its light is measured

    void Transfer(core::QelmarStream& stream);
};

/// The baked light of one thing: a tree of nodes like that of its model.
struct LightMapInfo {
    int objectId = 0;  ///< the thing's place in its list
    MaterialListInfo materials{};
    std::vector<LightMapNode> nodes{};  ///< the first is the thing itself

    /// Lists the children of each node, the last one first. Parents that don't exist are logged.
    void LinkChildren();
    void Transfer(core::QelmarStream& stream);
};

}  // namespace scene
