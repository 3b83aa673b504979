/*
 * Stores the baked light of a map and of the things in it. A thing's nodes lie in one flat list
 * and name their parent by its place there. That list is read first, and LinkChildren then turns
 * the parents into lists of children, which have to be built again when nodes change.
 */
#include "scene/blocks/LightMapBlocks.h"

#include "engine/log/Log.h"
#include "scene/blocks/StoredValues.h"

namespace scene {

void LightMapData::Transfer(QelmarStream& stream, int version) {
    TransferList(stream, textures, version >= 2 ? 6 : 2, [&](Texture& texture) {
        if (version >= 2) TransferAll(stream, texture.resourceId);
        TransferAll(stream, texture.name);
        if (version < 2) engine::Log::Error(kTooOld);
    });
    TransferAll(stream, mode);
}

void LightMapNode::Transfer(QelmarStream& stream) {
    // Written as -1 or 0, but any number except 0 counts as a parent when read.
    int link = hasParent ? -1 : 0;
    TransferAll(stream, lightMapIndex, scaleOffset, link, parentIndex, hasRenderer, name, collectMaterial, lastFlag);
    hasParent = link != 0;
}

void MaterialListInfo::Transfer(QelmarStream& stream) {
    TransferAll(stream, lit, ground, thirdFlag, materialCount, center);
}

void LightMapInfo::Transfer(QelmarStream& stream) {
    int nodeCount = static_cast<int>(nodes.size());
    TransferAll(stream, objectId, nodeCount, materials);
    if (stream.IsRead()) {
        // A node with an empty name: 4 + 16 + 4 + 4 bytes, a flag, 2 for the name's length and two
        // more flags. A damaged count is thus refused before memory is taken for it.
        constexpr std::size_t kLeast = 33;
        if (nodeCount < 0 || static_cast<std::size_t>(nodeCount) > stream.GetRemaining() / kLeast)
            throw engine::DataError("the light of thing " + std::to_string(objectId) + " has " +
                                    std::to_string(nodeCount) + " nodes");
        nodes.assign(static_cast<std::size_t>(nodeCount), {});
    }
    for (LightMapNode& node : nodes) TransferAll(stream, node);
}

void LightMapInfo::LinkChildren() {
    for (LightMapNode& node : nodes) node.children.clear();
    // Going backwards puts the last child first. Node 0 is left out because it is the root.
    for (int i = static_cast<int>(nodes.size()) - 1; i > 0; --i) {
        const LightMapNode& node = nodes[i];
        if (!node.hasParent) continue;
        if (node.parentIndex >= 0 && std::cmp_less(node.parentIndex, nodes.size()))
            nodes[node.parentIndex].children.push_back(i);
        else
            engine::Log::Error("The light of thing " + std::to_string(objectId) + " has no node " +
                               std::to_string(node.parentIndex) + ", the parent of " + node.name);
    }
}

}  // namespace scene
