#pragma once

#include <optional>
#include <span>

#include "core/stream/QelmarStream.h"
#include "engine/maths/Geometry.h"
#include "resource/stored/ComponentInst.h"

namespace core {
struct AnimClipData;
}
namespace engine {
enum class Primitive;
}

namespace resource {

struct StoredMaterial;
struct StoredTexture;

/// Writes what the template loaders read.
///
///     TemplateWriter writer;
///     int lamp = writer.AddNode({.name = "lamp"});
///     writer.AddRenderer(lamp, {.mesh = writer.AddMesh(*mesh), .material = 1200});
///     file = writer.Write();
///
/// Nodes and components have numbers within the template, which the functions give. Materials and animations
/// are ids of resources. A template that holds them itself, with a record whose m_ResExr is 1, has the places
/// from AddMaterial and the animations' own data in their stead, and no other templates.
class TemplateWriter {
public:
    struct Node {
        std::string name;
        int parent = -1;  ///< -1 for the root, of which there is one
        engine::Vector3 position{}, eulerAngles{}, scale = engine::kOne;
        bool active = true;
    };
    int AddNode(const Node& node);
    /// What object references to the node itself are, and not to its transform.
    static int NodeObject(int node) { return node + 1; }

    /// Their root is the node "bip001", which the template has to have then.
    void SetBones(std::span<const BoneData> bones);

    struct Renderer {
        enum Kind { eMesh = 0, eSkinnedMesh = 1, eSprite = 2 };
        Kind kind = eMesh;
        int mesh = -1;  ///< from AddMesh; -1 for the primitive, or none
        std::optional<engine::Primitive> primitive{};
        int material = -1;  ///< -1 for none
        // Of skinned meshes.
        std::vector<int> bones{};  ///< places in the list of bones
        int rootBone = 0;          ///< a place in `bones`
        engine::Bounds localBounds{};
    };
    /// `isReadable` lets the client read the vertices later, as merging does.
    int AddMesh(const engine::Mesh& mesh, bool isReadable = false);
    int AddTexture(const StoredTexture& texture);
    int AddMaterial(const StoredMaterial& material);
    int AddRenderer(int node, const Renderer& renderer);

    int AddAnimation(int node, bool playAutomatically, std::span<const int> clips);
    int AddAnimation(int node, bool playAutomatically, std::span<const core::AnimClipData> clips);

    /// Any component that has a constructor.
    int AddComponent(int node, ComponentConstructor& constructor);

    /// An instance of another template below the node, or below the bone that the names lead to from the root
    /// bone, which isn't named itself.
    void AddTemplate(int node, int templateId);
    void AddTemplate(const std::vector<std::string>& bonePath, int templateId);

    core::Bytes Write() const;

private:
    struct List {
        int count = 0;
        core::QelmarStream stream;
    };
    struct StoredNode {
        int id;
        Node node;
        core::QelmarStream components;
    };
    core::QelmarStream& ComponentsOf(int node);
    core::QelmarStream& BeginAnimation(int node, bool playAutomatically, std::size_t clips);

    int nextId_ = 0;
    std::vector<StoredNode> nodes_;
    core::QelmarStream bones_;
    List meshes_, textures_, materials_, nodeTemplates_, boneTemplates_;
};

}  // namespace resource
