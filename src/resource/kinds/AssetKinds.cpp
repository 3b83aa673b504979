/*
 * Turns the stored bytes of bundle assets into engine objects. RegisterAssetKinds ties the name of
 * each kind to a function that takes a StoredAsset and returns the object. Textures that aren't
 * picture files, meshes and materials are read by token loaders, which ReadAll drives and checks;
 * the other kinds are built directly or by their own classes. Broken token data and unknown
 * shaders end in an engine::DataError.
 */
#include "resource/kinds/AssetKinds.h"

#include "core/animation/AnimationClipBuilder.h"
#include "core/stream/QelmarStream.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/motion/AnimationClip.h"
#include "engine/scene/Node.h"
#include "engine/video/VideoPlayer.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/kinds/MotionAssets.h"
#include "resource/kinds/StoredTree.h"
#include "resource/kinds/TextureLoader.h"

namespace resource {
namespace {

using engine::Object;
using engine::StoredAsset;

// The stream gets its own copy of the bytes and doesn't depend on the asset's buffer.
StreamPtr StreamOf(const StoredAsset& asset) {
    return std::make_shared<core::QelmarStream>(core::Bytes(asset.bytes.begin(), asset.bytes.end()));
}

void ReadAll(TokenStreamLoader& loader) {
    loader.ParseStep(0, 0);
    // A loader can mark its data as bad without throwing, as BoneLoader does for an unknown token,
    // so the flag has to be looked at after the step.
    if (!loader.IsVaild()) throw engine::DataError("its data is broken");
}

Object* LoadTexture(const StoredAsset& asset) {
    auto* texture = engine::Create<engine::Texture2D>();
    if (texture->LoadPicture(asset.bytes)) {
        texture->wrapMode = engine::WrapMode::Clamp;
        texture->Apply(true);
        return texture;
    }
    // The texture made for the attempt has to go, because the loader builds another one from the
    // same bytes.
    engine::DestroyImmediate(texture);
    TextureLoader loader(asset.name, StreamOf(asset), 0);
    ReadAll(loader);
    return loader.Stored().Build();
}

Object* LoadMesh(const StoredAsset& asset) {
    MeshLoader loader(asset.name, StreamOf(asset), true);
    ReadAll(loader);
    loader.BuildMesh();
    return loader.GetMesh().Get();
}

class BundledMaterialLoader : public MaterialLoader {
public:
    explicit BundledMaterialLoader(const StoredAsset& asset)
        : MaterialLoader(asset.name, StreamOf(asset), true), bundle_(asset.bundle) {}

protected:
    engine::Handle<engine::Texture> ReadTexture() override {
        const auto place = static_cast<std::size_t>(m_stream->ReadInt());
        // The cast turns a negative place into a huge one, so this one comparison catches -1 as
        // well as a place behind the end.
        if (place >= bundle_.AssetNames().size()) return Pink();
        // Loads from the same bundle while the material is still being read.
        return bundle_.LoadAsset<engine::Texture>(bundle_.AssetNames()[place]);
    }

private:
    // Only referred to, so the loader must not outlive the bundle. LoadMaterial keeps it on the
    // stack.
    engine::AssetBundle& bundle_;
};

Object* LoadMaterial(const StoredAsset& asset) {
    BundledMaterialLoader loader(asset);
    ReadAll(loader);
    return loader.GetMaterial().Get();
}

/// One of its own for each bundle, which can be ended with the bundle.
Object* LoadShader(const StoredAsset& asset) {
    // The bytes are the bare name, with neither a length nor an end mark.
    const std::string name(asset.bytes.begin(), asset.bytes.end());
    const engine::Shader* shader = engine::Shader::Find(name.empty() ? asset.name : name);
    if (!shader) throw engine::DataError("there is no shader " + name);
    return engine::Create<engine::Shader>(shader->Recipe());
}

Object* LoadClip(const StoredAsset& asset) {
    return core::AnimationClipBuilder::ReadClip(*StreamOf(asset));
}

Object* LoadVideo(const StoredAsset& asset) {
    // The clip owns a copy of the bytes in a shared vector, so it can be used after the asset's
    // buffer is gone.
    return engine::Create<engine::VideoClip>(
        std::make_shared<std::vector<std::uint8_t>>(asset.bytes.begin(), asset.bytes.end()));
}

Object* LoadTree(const StoredAsset& asset) {
    return StoredTree::Read(asset);
}

}  // namespace

// These names must match the kinds written into the bundles.
void RegisterAssetKinds() {
    engine::RegisterAssetLoader("texture", LoadTexture);
    engine::RegisterAssetLoader("mesh", LoadMesh);
    engine::RegisterAssetLoader("material", LoadMaterial);
    engine::RegisterAssetLoader("shader", LoadShader);
    engine::RegisterAssetLoader("clip", LoadClip);
    engine::RegisterAssetLoader("video", LoadVideo);
    engine::RegisterAssetLoader("tree", LoadTree);
    engine::RegisterAssetLoader("sprite", SpriteAsset::Load);
    engine::RegisterAssetLoader("frames", FramesAsset::Load);
    engine::RegisterAssetLoader("controller", ControllerAsset::Load);
    engine::RegisterAssetLoader("override", OverrideAsset::Load);
}

}  // namespace resource
