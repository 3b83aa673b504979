#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/stream/Bytes.h"
#include "resource/items/HttpFile.h"
#include "resource/items/ResourceItem.h"

namespace resource {

/// Fetches the file of one resource at a time, each kind from other places: see URLLoaderKind.
///
///     loader->Load(address, resource, false);   // then, frame by frame:
///     if (loader->isDone() && loader->error().empty()) Use(loader->TakeBytes());
///
/// The main thread makes, asks and resets it. It is done in a later frame, when what it has is complete.
class URLLoaderBase {
public:
    virtual ~URLLoaderBase() = default;

    virtual void Load(const std::string& url, const ResourcePtr& resource, bool singleAsset) = 0;
    virtual float progress() const = 0;
    virtual bool isDone() const = 0;
    /// Empty after a success.
    virtual const std::string& error() const = 0;
    /// Exactly what came, unscrambled. Once only.
    virtual core::Bytes TakeBytes() { return {}; }
    /// Null where there is no good bundle, or where the kind loads none.
    virtual engine::AssetBundle* assetBundle() { return nullptr; }
    /// Ends a load that runs; nothing of it arrives any more.
    virtual void Reset() = 0;
};

enum class URLLoaderKind : int {
    LOADER_TYPE_3W = 0,   ///< bytes or a bundle, by the engine's plain request
    LOADER_TYPE_EX = 1,   ///< bytes over HTTP, with time-outs; saves the file
    LOADER_TYPE_REQ = 2,  ///< a bundle on the disk
    LOADER_TYPE_FS = 3,   ///< bytes on the disk
    LOADER_TYPE_WEB = 4,  ///< bytes or a bundle over HTTP; saves the file
};

/// The states of a download, as HttpStateNames::GetName takes them.
enum class eHttpState : int {
    eIdle = 1,
    eHttpLoading = 2,
    eUncomplessing = 3,
    eDone = 4,
    eHttpError = 5,
    eUncomplessError = 6,
    eHttpStop = 7,
    eHttpTryAgain = 8,  ///< without a name
};

/// Downloads a file over HTTP to its place on the disk. It goes on where an earlier download ended, and from
/// the next address when one fails.
///
/// The main thread makes, asks and resets it.
class HttpFileLoader {
public:
    virtual ~HttpFileLoader() = default;

    virtual void Load(HttpFile file, int firstAddress = 0) = 0;
    /// 0 to 1, and 1.01 once the file is complete.
    virtual float progress() const = 0;
    virtual bool isDone() const = 0;
    /// "http stop" where the owner has stopped it. Empty after a success.
    virtual const std::string& error() const = 0;
    /// The device is to blame, which has no room for the file or doesn't let it be written.
    virtual bool isDiskError() const = 0;
    /// The patience is over: nobody is to blame but the network.
    virtual bool isGivenUp() const { return false; }
    /// The MD5 sum of the complete file, else empty.
    virtual const std::string& fileMd5() const = 0;
    /// The one that it came from, or that was tried last.
    virtual int AddressInUse() const = 0;
    virtual void Reset() = 0;

    /// Where the part that has come waits for the rest. The file itself appears when it is whole.
    static std::string PartPath(const std::string& path) { return path + ".part"; }
};

/// Makes the loaders. fetch/ provides itself when its types are registered, and a test its own.
class LoaderFactory {
public:
    virtual ~LoaderFactory() = default;

    virtual std::unique_ptr<URLLoaderBase> MakeLoader(URLLoaderKind kind) = 0;
    virtual std::unique_ptr<HttpFileLoader> MakeHttpFileLoader() = 0;

    /// Makes none: each load fails.
    static LoaderFactory& Nobody();
};

}  // namespace resource
