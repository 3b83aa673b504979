#pragma once

#include <span>

#include "resource/stored/TokenStreamLoader.h"

namespace resource {

/// The bones of a template, from which trees of nodes are made.
class BoneTreeInst : public core::TrackedObject {
    ENGINE_TYPE(BoneTreeInst);

public:
    std::shared_ptr<BoneData> rootBone;
    int boneCount = -1;

    /// Makes the bones: `node` becomes the root bone, the others stand below it.
    std::shared_ptr<BoneTable> Instantiate(engine::Node& node) const;
};

/// Reads a list of bones and links it into a tree. Any thread.
class BoneLoader : public TokenStreamLoader {
    ENGINE_TYPE(BoneLoader);

public:
    /// Between two looks at the clock.
    static constexpr int BonesPerStep = 10;

    BoneLoader(std::string name, std::shared_ptr<core::QelmarStream> stream, bool parseAtOnce)
        : TokenStreamLoader(std::move(name), std::move(stream)), parseAtOnce_(parseAtOnce) {}

    /// None until the list was read.
    const std::shared_ptr<BoneTreeInst>& GetBoneTree() const { return tree_; }
    int BoneNum() const { return boneNum_; }

    /// `parent` is a place in the list, -1 for the root. Indexes and children aren't looked at.
    static void Write(core::QelmarStream& stream, std::span<const BoneData> bones);

protected:
    int EndToken() const override;
    bool ParseAtOnce() const override { return parseAtOnce_; }
    int ReadToken() override;
    void HandleToken(int token) override;

private:
    void ReadBoneList();
    void LinkBones();

    const bool parseAtOnce_;
    bool isPending_ = false;
    int boneNum_ = 0;
    std::vector<std::shared_ptr<BoneData>> bones_;
    std::shared_ptr<BoneTreeInst> tree_;
};

}  // namespace resource
