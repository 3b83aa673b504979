/*
 * Turns the named entries of a bundle into objects when they are asked for. The three public ways
 * to load differ only in the stream they open; BundleContent then parses the list of assets.
 * LoadAsset and LoadAllAssets both end in Make, which looks up the loader for the entry's kind, so
 * that loader must be registered by then. The entries, names_, made_ and isBeingMade_ share one
 * index.
 */
#include "engine/bundle/AssetBundle.h"

#include <algorithm>
#include <unordered_map>

#include "engine/bundle/BundleContent.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

// Built at the first call, so static initialisers in other sources can register in whatever order
// they run. It is never freed and stays usable while the program ends.
std::unordered_map<std::string, AssetLoader>& Loaders() {
    static auto& loaders = *new std::unordered_map<std::string, AssetLoader>;
    return loaders;
}

// Calls open inside the try, so a failure to open and a bad list both end as a log line and null.
template <class Open>
AssetBundle* Load(const std::string& from, Open&& open) {
    try {
        return Create<AssetBundle>(std::make_unique<BundleContent>(open()));
    } catch (const std::exception& error) {
        Log::Error("can't load the bundle " + from + ": " + error.what());
        return nullptr;
    }
}

}  // namespace

ENGINE_DEFINE(AssetBundle, Object, "AssetBundle") {}

// A second loader for the same kind replaces the first.
void RegisterAssetLoader(std::string kind, AssetLoader loader) {
    Loaders()[std::move(kind)] = loader;
}

Transform& TemplateRoot() {
    static Handle<Node> s_root;
    if (!s_root) {
        s_root = Create<Node>("Templates");
        s_root->SetActive(false);
    }
    return s_root->GetTransform();
}

AssetBundle* AssetBundle::LoadFromFile(const std::filesystem::path& path) {
    return Load(path.string(), [&] { return OpenFileStream(path); });
}
AssetBundle* AssetBundle::LoadFromMemory(std::vector<std::uint8_t> bytes) {
    // Moving out of the captured bytes works because Load calls open once.
    return Load("in memory", [&] { return MakeMemoryStream(std::move(bytes)); });
}
AssetBundle* AssetBundle::LoadFromStream(std::shared_ptr<ReadStream> stream) {
    return Load("of a stream", [&] { return std::move(stream); });
}

AssetBundle::AssetBundle(std::unique_ptr<BundleContent> content) : content_(std::move(content)) {
    for (const BundleContent::Entry& entry : content_->Entries()) names_.push_back(entry.name);
    made_.resize(names_.size());
    isBeingMade_.resize(names_.size());
}
// Defined here because the unique_ptr needs the complete BundleContent, which the header only
// declares.
AssetBundle::~AssetBundle() = default;

Object* AssetBundle::LoadAsset(std::string_view name) {
    auto found = std::find(names_.begin(), names_.end(), name);
    return found == names_.end() ? nullptr : Make(static_cast<std::size_t>(found - names_.begin()));
}

std::vector<Object*> AssetBundle::LoadAllAssets() {
    std::vector<Object*> all;
    // Assets that fail are left out, so places in the result needn't match AssetNames().
    for (std::size_t i = 0; i < names_.size(); ++i)
        if (Object* asset = Make(i)) all.push_back(asset);
    return all;
}

Object* AssetBundle::Make(std::size_t index) {
    if (Object* asset = made_[index].Peek()) return asset;
    const BundleContent::Entry& entry = content_->Entries()[index];
    // If the loader of A asks for B and the loader of B asks for A, the inner Make finds A's flag
    // still up and returns null instead of recursing without end.
    if (isBeingMade_[index]) {
        Log::Error("the asset " + entry.name + " refers to itself");
        return nullptr;
    }
    isBeingMade_[index] = true;
    Object* asset = nullptr;
    try {
        auto loader = Loaders().find(entry.kind);
        if (loader == Loaders().end()) throw DataError("nothing loads assets of the kind " + entry.kind);
        std::vector<std::uint8_t> bytes = content_->Read(entry);
        // The loader may call back into Make for other assets of this bundle.
        asset = loader->second({*this, entry.name, bytes});
        if (asset && asset->name.empty()) asset->name = entry.name;
        // A failed asset leaves no object here, so the next request tries again.
        made_[index] = asset;
    } catch (const std::exception& error) {
        Log::Error("can't load the asset " + entry.name + ": " + error.what());
    }
    // Reached after a caught failure too; a flag left up would make later requests look like a
    // loop.
    isBeingMade_[index] = false;
    return asset;
}

void AssetBundle::Unload(bool withObjects) {
    if (withObjects)
        for (AnyHandle asset : made_) DestroyImmediate(asset);
    // Must come last, as made_ is a member and is gone with the bundle.
    DestroyImmediate(this);
}

}  // namespace engine
