/*
 * Answers downloads out of the map s_files. While a MemoryLoaders exists, it offers itself as the
 * LoaderFactory; its loaders copy the bytes in Load and are done at once.
 */
#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/service/Provided.h"
#include "engine/bundle/AssetBundle.h"
#include "resource/questions/URLLoaderBase.h"

/// Files that lie in memory, in place of those on a server.
namespace bench {

/// By address.
inline std::map<std::string, core::Bytes> s_files;

class MemoryLoader : public resource::URLLoaderBase {
public:
    // An address that isn't in the map gives empty bytes and no error, and is added to it.
    void Load(const std::string& url, const resource::ResourcePtr&, bool) override { bytes_ = s_files[url]; }
    float progress() const override { return 1; }
    bool isDone() const override { return true; }
    const std::string& error() const override { return error_; }
    // Moves the bytes out, so assetBundle has to be called before it.
    core::Bytes TakeBytes() override { return std::move(bytes_); }
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(bytes_); }
    void Reset() override {}

private:
    std::string error_;
    core::Bytes bytes_;
};

class MemoryLoaders : public resource::LoaderFactory {
public:
    std::unique_ptr<resource::URLLoaderBase> MakeLoader(resource::URLLoaderKind) override {
        return std::make_unique<MemoryLoader>();
    }
    std::unique_ptr<resource::HttpFileLoader> MakeHttpFileLoader() override { return nullptr; }

private:
    core::Provided<resource::LoaderFactory> provided_{*this};
};

}  // namespace bench
