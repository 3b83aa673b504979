#pragma once

namespace resource {

/// Lets asset bundles hold what the client draws and moves. `bytes` of each kind for engine::BundleWriter:
///
/// | kind | bytes |
/// |---|---|
/// | texture | a PNG or JPEG file as it stands, which doesn't repeat; or TextureLoader::Write |
/// | mesh | MeshLoader::Write |
/// | material | MaterialLoader::Write; its textures are places in the bundle's list of assets |
/// | shader | a name that engine::Shader::Find knows; empty for the asset's own |
/// | clip | core::AnimClipData::Write |
/// | video | a video file as it stands |
/// | tree | StoredTree::Write |
/// | sprite, frames, controller, override | WriteAsset of the struct in MotionAssets.h |
void RegisterAssetKinds();

}  // namespace resource
