/*
 * Collects the parts of a template in separate streams and joins them into one stored file. The
 * Add methods give out the numbers that later calls refer to: meshes, textures and materials are
 * counted per list, while nodes and components share nextId_. A node must be added before its
 * components, which are buffered with it. Write puts the shared lists before the nodes and
 * renderers that use them, and leaves the collected streams as they are, so it can be called
 * again.
 */
#include "resource/template/TemplateWriter.h"

#include <algorithm>

#include "core/animation/AnimRecords.h"
#include "engine/graphics/Primitives.h"
#include "engine/log/Error.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/TemplateTokens.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using namespace template_token;
using core::QelmarStream;

// Maps each shape by name, so the stored numbers don't change if the engine reorders its
// enumerators.
int SourceOf(engine::Primitive primitive) {
    switch (primitive) {
        case engine::Primitive::Cube:
            return kCube;
        case engine::Primitive::Sphere:
            return kSphere;
        case engine::Primitive::Cylinder:
            return kCylinder;
        case engine::Primitive::Plane:
            return kPlane;
        case engine::Primitive::Quad:
            return kQuad;
        default:
            throw engine::ArgumentError("templates have no such primitive mesh");
    }
}

void WriteBehaviour(QelmarStream& stream, const BehaviourInst& behaviour) {
    if (!behaviour.behaviourType) throw engine::ArgumentError("the behaviour has no class");
    stream.WriteString(behaviour.behaviourType->name);
    stream.WriteString(behaviour.name);
    stream.WriteBool(behaviour.enabled);
    stream.WriteInt(static_cast<int>(behaviour.fields.size()));
    for (const auto& [field, value] : behaviour.fields) {
        // Token 0 means that the value has no stored form. The token goes in front of the value,
        // because a reader must know the type before it can read on.
        const int token = TypedValue::TokenFor(value);
        if (token == 0) throw engine::ArgumentError("templates can't store " + field);
        stream.WriteString(field);
        stream.WriteInt(token);
        TypedValue::Write(stream, token, value);
    }
}

}  // namespace

int TemplateWriter::AddNode(const Node& node) {
    nodes_.push_back({nextId_, node, QelmarStream()});
    // Each node uses up two numbers, as Write stores its id and a second one from NodeObject. If
    // nextId_ is 7, this node gets 7 and whatever is added next gets 9.
    nextId_ += 2;
    return nodes_.back().id;
}

QelmarStream& TemplateWriter::ComponentsOf(int node) {
    auto found = std::ranges::find(nodes_, node, &StoredNode::id);
    if (found == nodes_.end()) throw engine::ArgumentError("the template has no node " + std::to_string(node));
    return found->components;
}

void TemplateWriter::SetBones(std::span<const BoneData> bones) {
    // Emptied first, so a second call replaces the bones. Write leaves the section out while this
    // stream is empty.
    bones_.Reset();
    BoneLoader::Write(bones_, bones);
}

int TemplateWriter::AddMesh(const engine::Mesh& mesh, bool isReadable) {
    MeshLoader::Write(meshes_.stream, mesh, isReadable);
    // The count before the increase is the mesh's position in the list, which AddRenderer stores
    // behind kOwnMesh.
    return meshes_.count++;
}

int TemplateWriter::AddTexture(const StoredTexture& texture) {
    TextureLoader::Write(textures_.stream, texture);
    return textures_.count++;
}

int TemplateWriter::AddMaterial(const StoredMaterial& material) {
    MaterialLoader::Write(materials_.stream, material);
    return materials_.count++;
}

// A negative mesh or material means none, and its part is left out. The record's length therefore
// varies, and kEndOfRenderer has to close it. The number returned is the one stored in its head.
int TemplateWriter::AddRenderer(int node, const Renderer& renderer) {
    QelmarStream& stream = ComponentsOf(node);
    stream.WriteInt(kRenderer);
    stream.WriteInt(0);
    stream.WriteInt(nextId_);
    stream.WriteInt(0);
    stream.WriteInt(renderer.kind);
    // An own mesh wins over a primitive if both are set. Mesh 2 is stored as 201, 202, 2, while a
    // cube takes just 201, 203.
    if (renderer.mesh >= 0 || renderer.primitive) {
        stream.WriteInt(kMesh);
        stream.WriteInt(renderer.mesh >= 0 ? kOwnMesh : SourceOf(*renderer.primitive));
        if (renderer.mesh >= 0) stream.WriteInt(renderer.mesh);
    }
    if (renderer.material >= 0) {
        stream.WriteInt(kMaterial);
        stream.WriteInt(renderer.material);
    }
    if (renderer.kind == Renderer::eSkinnedMesh) {
        stream.WriteInt(kSkin);
        stream.WriteInt(renderer.rootBone);
        stream.WriteInt(static_cast<int>(renderer.bones.size()));
        for (int bone : renderer.bones) stream.WriteInt(bone);
        stream.WriteInt(kLocalBounds);
        stream.WriteVector3(renderer.localBounds.center);
        stream.WriteVector3(renderer.localBounds.extents);
    }
    stream.WriteInt(kEndOfRenderer);
    return nextId_++;
}

// Uses up the component's number, so both callers return nextId_ - 1, and nothing may take a
// number in between. The count is stored already, so the caller must write exactly that many clips
// next.
QelmarStream& TemplateWriter::BeginAnimation(int node, bool playAutomatically, std::size_t clips) {
    QelmarStream& stream = ComponentsOf(node);
    stream.WriteInt(kAnimation);
    stream.WriteInt(nextId_++);
    stream.WriteBool(playAutomatically);
    stream.WriteInt(0);
    stream.WriteInt(static_cast<int>(clips));
    return stream;
}

int TemplateWriter::AddAnimation(int node, bool playAutomatically, std::span<const int> clips) {
    QelmarStream& stream = BeginAnimation(node, playAutomatically, clips.size());
    for (int clip : clips) stream.WriteInt(clip);
    return nextId_ - 1;
}

// Stores the clips themselves, the form that TemplateResLoader::ReadAnimation reads. The other
// overload stores only their numbers.
int TemplateWriter::AddAnimation(int node, bool playAutomatically, std::span<const core::AnimClipData> clips) {
    QelmarStream& stream = BeginAnimation(node, playAutomatically, clips.size());
    for (const core::AnimClipData& clip : clips) clip.Write(stream);
    return nextId_ - 1;
}

int TemplateWriter::AddComponent(int node, ComponentConstructor& constructor) {
    const int token = ComponentConstructors::TokenOf(constructor);
    // Checked before the first write, so an unknown constructor leaves the node's stream
    // untouched.
    if (token == 0) throw engine::ArgumentError(constructor.GetType().name + std::string(" is no known constructor"));
    QelmarStream& stream = ComponentsOf(node);
    auto* effect = dynamic_cast<BehaviourDescConstructor*>(&constructor);
    if (effect) stream.WriteInt(ComponentConstructors::kEffectBehaviour);
    stream.WriteInt(token);
    stream.WriteInt(nextId_);
    if (effect) WriteBehaviour(stream, effect->description);
    QelmarStream block;
    constructor.WriteCustomData(block);
    stream.WriteSubStream(block);
    return nextId_++;
}

void TemplateWriter::AddTemplate(int node, int templateId) {
    for (int value : {node, -1, templateId}) nodeTemplates_.stream.WriteInt(value);
    ++nodeTemplates_.count;
}

void TemplateWriter::AddTemplate(const std::vector<std::string>& bonePath, int templateId) {
    // The length of the path goes first, as only it tells where the names end and the template's
    // number follows.
    boneTemplates_.stream.WriteInt(static_cast<int>(bonePath.size()));
    for (const std::string& name : bonePath) boneTemplates_.stream.WriteString(name);
    boneTemplates_.stream.WriteInt(templateId);
    ++boneTemplates_.count;
}

core::Bytes TemplateWriter::Write() const {
    QelmarStream stream;
    auto writeList = [&](int token, const List& list) {
        // An empty list leaves no trace, not even a count. Three meshes are stored as 408, 3 and
        // then the bytes of all three.
        if (list.count == 0) return;
        stream.WriteInt(token);
        stream.WriteInt(list.count);
        stream.Write(list.stream.GetBytes());
    };
    stream.WriteInt(kVersion);
    stream.WriteInt(kFormatVersion);
    if (bones_.Length() > 0) {
        stream.WriteInt(kBones);
        stream.WriteBool(true);
        stream.Write(bones_.GetBytes());
    }
    stream.WriteInt(kMeshSection);
    writeList(kMeshes, meshes_);
    // Textures must stand before materials, because TemplateResLoader gives its material loaders
    // the textures read so far.
    writeList(kTextures, textures_);
    writeList(kMaterials, materials_);
    stream.WriteInt(kMeshSectionEnd);

    stream.WriteInt(kNodes);
    stream.WriteInt(static_cast<int>(nodes_.size()));
    for (const auto& [id, node, components] : nodes_) {
        for (int value : {id, NodeObject(id), 0}) stream.WriteInt(value);
        stream.WriteString(node.name);
        stream.WriteBool(node.active);
        stream.WriteVector3(node.position);
        stream.WriteVector3(node.scale);
        stream.WriteVector3(node.eulerAngles);
        stream.WriteInt(node.parent);
    }
    stream.WriteInt(kComponents);
    // A node without components still gets its id and kEndOfNode, since the end mark is what parts
    // one node's records from the next.
    for (const StoredNode& node : nodes_) {
        stream.WriteInt(node.id);
        stream.Write(node.components.GetBytes());
        stream.WriteInt(kEndOfNode);
    }
    writeList(kNodeReferences, nodeTemplates_);
    writeList(kBoneReferences, boneTemplates_);
    stream.WriteInt(kEnd);
    return std::move(*stream.DetachMemoryStream());
}

}  // namespace resource
