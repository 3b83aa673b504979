/*
 * Loads an asset bundle from a file through a stream and hands it to the caller. Load() starts the
 * work, isDone() tells when it has ended, and assetBundle() then gives the bundle away; one that
 * nobody took is unloaded by Reset(). If no bundle results, Recover() logs the state of the files
 * and, where the broken file was a local copy, deletes it and loads from the resource's full URL.
 */
#include <filesystem>

#include "client/config/BuildConfig.h"
#include "core/parallel/ThreadPool.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleLoad.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "resource/fetch/ABFileStream.h"
#include "resource/fetch/URLLoaders.h"
#include "resource/questions/UnpackManager.h"

namespace resource {
namespace {

bool Exists(const std::string& path) {
    // With an error code, a path that can't be examined counts as absent instead of throwing.
    std::error_code none;
    return std::filesystem::is_regular_file(path, none);
}

/// iPhones keep plain copies of scrambled bundles, where later loads look first.
bool KeepsCopies() {
    return client::BuildConfig::IsIos() && client::BuildConfig::IosUseCopyAbFile;
}

void KeepCopy(const std::string& path, const std::string& copy) {
    if (path == copy)
        engine::Log::Error("cache ab is encode ? " + copy);
    else if (Exists(copy))
        return;
    // A stream of its own, so that copying doesn't share one with the bundle load; the closure
    // keeps it alive.
    auto bundle = std::make_shared<ABFileStream>(path);
    core::ThreadPoolManager::Instance->QueueWork([bundle, copy](const engine::Value&) { bundle->CopyToFile(copy); }, {},
                                                 core::eWorkerIO, {}, "KeepCopy");
}

class URLLoader : public URLLoaderBase {
public:
    ~URLLoader() override { URLLoader::Reset(); }

    void Load(const std::string& url, const ResourcePtr& resource, bool) override {
        Reset();
        url_ = url;
        resource_ = resource;
        engine::Guard("URLLoader", [&] {
            auto bundle = std::make_shared<ABFileStream>(url);
            if (bundle->NeedDecode() && KeepsCopies()) KeepCopy(url, resource->Info()->GetPackFilePath());
            load_ = engine::BundleLoad::FromStream(std::move(bundle));
        });
    }
    float progress() const override { return load_ ? load_->Progress() : 0; }
    // If Load() couldn't start, load_ is null but the resource is set. That counts as done, so
    // that the caller goes on to assetBundle() and its recovery.
    bool isDone() const override { return load_ ? load_->IsDone() : resource_ != nullptr; }
    /// A missing bundle tells.
    const std::string& error() const override { return error_; }

    engine::AssetBundle* assetBundle() override {
        // Asked first, so that a call that comes too early doesn't mark the bundle as taken.
        if (!isDone()) return nullptr;
        engine::AssetBundle* bundle = load_ ? load_->Bundle() : nullptr;
        isTaken_ = true;
        return bundle ? bundle : Recover();
    }

    void Reset() override {
        engine::AssetBundle* bundle = load_ && !isTaken_ ? load_->Bundle() : nullptr;
        if (bundle) bundle->Unload(true);
        load_ = nullptr;
        resource_ = nullptr;
        isTaken_ = false;
    }

private:
    /// Tells of a broken file. Where that is only a copy, the package's own file serves.
    engine::AssetBundle* Recover() {
        auto state = [](const std::string& path) { return path + (Exists(path) ? " True" : " False"); };
        const std::string copy = resource_->Info()->GetPackFilePath();
        const std::string text =
            " m_req.assetBundle is null " + state(url_) + " " + state(copy) + " " + url_ + "\n" + resource_->ToString();
        engine::Log::Error(text);
        if (Exists(copy)) UnpackManager::SetLocalFileError(text);
        if (!KeepsCopies() || url_ != copy) return nullptr;
        engine::Log::Error("Delete error ab " + copy);
        engine::AssetBundle* bundle = nullptr;
        // The bad copy has to go, since KeepCopy() would find it and write no new one at a later
        // load. If the second load fails too, the result stays null.
        engine::Guard("URLLoader", [&] {
            std::filesystem::remove(copy);
            bundle =
                engine::AssetBundle::LoadFromStream(std::make_shared<ABFileStream>(resource_->Info()->GetFullUrl()));
        });
        return bundle;
    }

    std::string url_, error_;
    ResourcePtr resource_;
    std::shared_ptr<engine::BundleLoad> load_;
    bool isTaken_ = false;
};

}  // namespace

std::unique_ptr<URLLoaderBase> MakeBundleLoader() {
    return std::make_unique<URLLoader>();
}

}  // namespace resource
