/*
 * Reads a flat list of bones from a token stream, links it into a tree and makes nodes from that.
 * ReadBoneList may need several steps, and isPending_ carries it from one to the next. LinkBones
 * checks the parents and hands the bones to a BoneTreeInst, whose Instantiate fills a BoneTable by
 * bone index. Write gives the layout without matrices.
 */
#include "resource/kinds/BoneLoader.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace resource {
namespace {

enum BoneToken { kBones = 1000, kBoneEnd = 1099 };
/// From this version on, bones have no matrix behind them.
constexpr int kWithoutMatrix = 2;
// 42 bytes: 2 for an empty name, 4 for the parent and 36 for position, rotation and scale.
constexpr std::size_t kSmallestBone = 2 + 4 + 9 * sizeof(float);
/// Far more than any skeleton has.
constexpr int kDeepest = 500;

void BuildBone(engine::Node& node, const BoneData& bone, const std::string& path, BoneTable& table) {
    engine::Transform& transform = node.GetTransform();
    transform.SetLocalPosition(bone.position);
    transform.SetLocalRotation(bone.rotation);
    transform.SetLocalScale(bone.scale);
    const auto index = static_cast<std::size_t>(bone.index);
    // The check in at() covers the next two lines as well, because Instantiate gives the three
    // lists the same size.
    table.transforms.at(index) = &transform;
    table.paths[index] = path;
    table.instanceIds[index] = transform.GetInstanceID();
    for (const std::shared_ptr<BoneData>& child : bone.children) {
        auto* below = engine::Create<engine::Node>(child->name);
        below->GetTransform().SetParent(&transform, false);
        // The root has an empty path, so its child "Hip" gets "|Hip" and a "Leg" below that
        // "|Hip|Leg".
        BuildBone(*below, *child, path + "|" + child->name, table);
    }
}

/// As ReadRotation reads it. Half turns have no w to divide by.
void WriteRotation(core::QelmarStream& stream, engine::Quaternion rotation) {
    // The sign of w is kept while its size is raised to at least 1e-6. A rotation of (0, 0, 0.6,
    // 0.8) is stored as (0, 0, 0.75).
    const float w = std::copysign(std::max(std::abs(rotation.w), 1e-6f), rotation.w);
    stream.WriteVector3({rotation.x / w, rotation.y / w, rotation.z / w});
}

}  // namespace

ENGINE_DEFINE(BoneTreeInst, core::TrackedObject, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.BoneTreeInst") {}
ENGINE_DEFINE(BoneLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.BoneLoader") {}

std::shared_ptr<BoneTable> BoneTreeInst::Instantiate(engine::Node& node) const {
    auto table = std::make_shared<BoneTable>();
    // A tree that was never filled has -1 here and gives an empty table.
    const auto count = static_cast<std::size_t>(std::max(boneCount, 0));
    table->transforms.resize(count);
    table->paths.resize(count);
    table->instanceIds.resize(count);
    if (rootBone) BuildBone(node, *rootBone, "", *table);
    return table;
}

int BoneLoader::EndToken() const {
    return kBoneEnd;
}

int BoneLoader::ReadToken() {
    // The rest of a list has no token in front of it, so none may be read from the stream there.
    return isPending_ ? kBones : TokenStreamLoader::ReadToken();
}

void BoneLoader::HandleToken(int token) {
    if (token == kBones) return ReadBoneList();
    engine::Log::Error("未知Token" + std::to_string(token) + "资源" + m_name);
    m_valid = false;
}

void BoneLoader::ReadBoneList() {
    // Older bones carry 64 more bytes, which are read and dropped to reach the next bone.
    const std::size_t matrix = m_version < kWithoutMatrix ? 16 * sizeof(float) : 0;
    if (!isPending_) {
        boneNum_ = ReadCount(kSmallestBone + matrix);
        bones_.clear();
        isPending_ = true;
    }
    m_repeatToken = true;
    for (int read = 0; static_cast<int>(bones_.size()) < boneNum_;) {
        auto bone = std::make_shared<BoneData>();
        bone->index = static_cast<int>(bones_.size());
        bone->name = m_stream->ReadString();
        bone->parent = m_stream->ReadInt();
        bone->position = ReadVector3();
        bone->rotation = ReadRotation();
        bone->scale = ReadVector3();
        for (std::size_t i = 0; i < matrix; i += sizeof(float)) m_stream->ReadFloat();
        bones_.push_back(std::move(bone));
        // With 25 bones the steps read 10, 10 and 5. With 20, a third step reads none and only
        // links.
        if (!parseAtOnce_ && ++read == BonesPerStep) return;
    }
    LinkBones();
    isPending_ = m_repeatToken = false;
}

void BoneLoader::LinkBones() {
    // Bones that are each other's ancestors would keep each other alive.
    for (const std::shared_ptr<BoneData>& bone : bones_) {
        // Parents may stand later in the list, so this waits until all bones are read. Each place
        // is checked before it is used as an index, and a loop ends when the depth passes
        // kDeepest.
        int depth = 0;
        for (int place = bone->parent; place != -1; place = bones_[static_cast<std::size_t>(place)]->parent)
            if (place < 0 || place >= boneNum_ || ++depth > kDeepest)
                throw engine::DataError("the bone " + bone->name + " of " + m_name + " has no way to the root");
    }
    tree_ = std::make_shared<BoneTreeInst>();
    tree_->boneCount = boneNum_;
    for (std::shared_ptr<BoneData>& bone : bones_) {
        if (bone->parent == -1)
            tree_->rootBone = bone;
        else
            bones_[static_cast<std::size_t>(bone->parent)]->children.push_back(bone);
    }
    bones_.clear();
}

void BoneLoader::Write(core::QelmarStream& stream, std::span<const BoneData> bones) {
    // The version goes first, because it decides whether the reader expects matrices.
    stream.WriteInt(kVersionToken);
    stream.WriteInt(kWithoutMatrix);
    stream.WriteInt(kBones);
    stream.WriteInt(static_cast<int>(bones.size()));
    for (const BoneData& bone : bones) {
        stream.WriteString(bone.name);
        stream.WriteInt(bone.parent);
        stream.WriteVector3(bone.position);
        WriteRotation(stream, bone.rotation);
        stream.WriteVector3(bone.scale);
    }
    stream.WriteInt(kBoneEnd);
}

}  // namespace resource
