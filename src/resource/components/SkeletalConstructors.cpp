/*
 * Moves skeletal components between their stored form and live nodes. Each CustomData uses
 * Transfer for both reading and writing, so the order of its calls is the file format. For the
 * animation, BindRelatedResources supplies the materials from which Instantiate later takes one. A
 * bone looks for its rig among its node and ancestors while it is instantiated, so the rig must
 * already be there.
 */
#include "resource/components/SkeletalConstructors.h"

#include "engine/graphics/Material.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "resource/stored/Transfer.h"

namespace resource {
namespace {

using core::QelmarStream;
using engine::Component;
using engine::Node;

// The 2 bytes are the least that a text takes, as an empty one still has its length.
void TransferTexts(QelmarStream& stream, std::vector<std::string>& texts) {
    TransferList(stream, texts, sizeof(std::int16_t), [&](std::string& text) { Transfer(stream, text); });
}

/// It is written as bytes; some files have it in lines.
void TransferJson(QelmarStream& stream, std::string& json) {
    // Writing leaves this true and so always chooses bytes; reading replaces it with the file's
    // own choice.
    bool isBytes = true;
    Transfer(stream, isBytes);
    if (!stream.IsRead()) {
        stream.WriteInt(static_cast<int>(json.size()));
        stream.WriteUTF8Chars(json);
    } else if (isBytes) {
        // A negative length counts as 0, and one beyond the end is cut: 500 with 120 bytes left
        // reads 120.
        const auto length = static_cast<std::size_t>(std::max(stream.ReadInt(), 0));
        json = stream.ReadUTF8Chars(std::min(length, stream.GetRemaining()));
    } else {
        std::vector<std::string> lines;
        TransferTexts(stream, lines);
        json.clear();
        // The lines are joined with nothing between them.
        for (const std::string& line : lines) json += line;
    }
}

}  // namespace

ENGINE_DEFINE(SkeletalAnimationConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.SkeletalAnimationConstructor") {}
ENGINE_DEFINE(SkeletalRigConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.SkeletalRigConstructor") {}
ENGINE_DEFINE(SkeletalRigBoneConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.SkeletalRigBoneConstructor") {}

// The calls must keep this order. The unused list and flag hold places in the format: they are
// read and dropped, and written as an empty list and true.
bool SkeletalAnimationConstructor::CustomData(QelmarStream& stream) {
    SkeletalSettings& s = settings;
    std::vector<std::string> unused;
    bool valid = true;
    TransferJson(stream, s.json);
    TransferTexts(stream, unused);
    Transfer(stream, s.loop, s.timeScale, s.initialSkinName, s.initialFlipX, s.initialFlipY);
    TransferTexts(stream, s.separatorSlotNames);
    Transfer(stream, s.zSpacing, s.useClipping, s.immutableTriangles, s.pmaVertexColors, s.clearStateOnDisable,
             s.tintBlack, s.singleSubmesh, s.addNormals, s.calculateTangents, s.logErrors, s.disableRenderingOnOverride,
             valid);
    Transfer(stream, order, s.skeletonScale, s.defaultMix, s.atlasText, materialId);
    return true;
}

bool SkeletalAnimationConstructor::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    materials_.resources = resources;
    return true;
}

// The skeleton isn't built here but at the first GetSkeleton call, so the settings, order and
// material are in place when it is.
Component* SkeletalAnimationConstructor::Instantiate(Node& node, core::CameraLayer, InstantiateContext&) {
    auto* animation = node.GetOrAddComponent<SkeletalAnimation>();
    animation->settings = settings;
    animation->_nOrder = order;
    animation->material = materials_.Get(materialId, "tessark/2d/skeleton");
    return animation;
}

Component* SkeletalRigConstructor::Instantiate(Node& node, core::CameraLayer, InstantiateContext&) {
    return node.GetOrAddComponent<SkeletalRig>();
}

bool SkeletalRigBoneConstructor::CustomData(QelmarStream& stream) {
    // Two stored values that nothing here uses. They must still be read to reach the end of the
    // data, and are written as zeros.
    float unusedFraction = 0;
    int unusedNumber = 0;
    Transfer(stream, boneName, mode, position, rotation, scale, zPosition, unusedFraction, unusedNumber);
    return true;
}

Component* SkeletalRigBoneConstructor::Instantiate(Node& node, core::CameraLayer, InstantiateContext&) {
    auto* bone = node.GetOrAddComponent<SkeletalRigBone>();
    bone->position = position;
    bone->rotation = rotation;
    bone->scale = scale;
    // Without a rig the handle stays null, and the bone then neither follows nor leads.
    bone->rig = node.GetComponentInParent<SkeletalRig>(true);
    bone->mode = mode;
    bone->zPosition = zPosition;
    bone->boneName = boneName;
    return bone;
}

}  // namespace resource
