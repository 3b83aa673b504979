#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine {

class AssetBundle;
class BundleContent;
class ReadStream;
class Transform;

/// A stored asset on its way to becoming an object.
struct StoredAsset {
    AssetBundle& bundle;  ///< for other assets that this one refers to
    const std::string& name;
    std::span<const std::uint8_t> bytes;
};

/// Makes assets of a kind, such as "texture", from their bytes. The folder that knows the asset
/// registers its loader at start. A loader throws where the bytes are bad; it runs on the main thread.
using AssetLoader = Object* (*)(const StoredAsset& asset);
void RegisterAssetLoader(std::string kind, AssetLoader loader);

/// The inactive place under which loaders build trees of nodes: nothing in them wakes before they are
/// cloned.
Transform& TemplateRoot();

/// Named assets in one file, written by BundleWriter. Its assets become objects when they are asked for.
///
/// Loading gives null where there is no good bundle, and the log says why. A bundle stays until
/// Unload or Destroy; bundles of the same file don't know each other.
class AssetBundle : public Object {
    ENGINE_TYPE(AssetBundle);

public:
    static AssetBundle* LoadFromFile(const std::filesystem::path& path);
    static AssetBundle* LoadFromMemory(std::vector<std::uint8_t> bytes);
    /// Reads from the stream whenever an asset is asked for.
    static AssetBundle* LoadFromStream(std::shared_ptr<ReadStream> stream);

    /// In stored order.
    const std::vector<std::string>& AssetNames() const { return names_; }
    /// Null where there is none of that name, or where it can't be made, which the log tells. An asset
    /// is made once and given again while it lives.
    Object* LoadAsset(std::string_view name);
    /// Null also where the asset is of another type.
    template <class T>
    T* LoadAsset(std::string_view name) {
        Object* asset = LoadAsset(name);
        return asset && asset->GetType().Is(TypeOf<T>()) ? static_cast<T*>(asset) : nullptr;
    }
    /// All that can be made, in stored order.
    std::vector<Object*> LoadAllAssets();

    /// Ends the bundle, and with `withObjects` everything that was made from it, at once.
    void Unload(bool withObjects);

    /// For the functions above and BundleLoad.
    explicit AssetBundle(std::unique_ptr<BundleContent> content);

private:
    ~AssetBundle() override;
    Object* Make(std::size_t index);

    std::unique_ptr<BundleContent> content_;
    std::vector<std::string> names_;
    std::vector<AnyHandle> made_;    ///< as AssetNames()
    std::vector<bool> isBeingMade_;  ///< as AssetNames()
};

}  // namespace engine
