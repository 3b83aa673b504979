#include "resource/fetch/Types.h"

#include "resource/fetch/CacheFileCleaner.h"
#include "resource/fetch/FileSaveHelper.h"
#include "resource/fetch/URLLoaderHttpFile.h"
#include "resource/fetch/URLLoaders.h"

namespace resource {
namespace {

/// From the first resource that a remote file server is asked for to the end of the downloads.
std::unique_ptr<CacheFileCleaner> s_cleaner;

}  // namespace

void RegisterFetchTypes() {
    FetchHooks::MakeLoader = +[](URLLoaderKind kind) {
        return kind == URLLoaderKind::LOADER_TYPE_REQ ? MakeBundleLoader() : MakeByteLoader(kind);
    };
    FetchHooks::MakeHttpFileLoader =
        +[]() -> std::unique_ptr<HttpFileLoader> { return std::make_unique<URLLoaderHttpFile>(); };
    FetchHooks::SaveFile = &FileSaveHelper::SaveFile;
    FetchHooks::OnResourceLoaded = +[](ResInfo& info) {
        if (!s_cleaner) s_cleaner = std::make_unique<CacheFileCleaner>();
        s_cleaner->OnResourceLoaded(info);
    };
    FetchHooks::DeleteMarkedCacheFiles = +[] {
        if (s_cleaner) s_cleaner->DeleteMarkedCacheFiles();
    };
    FetchHooks::CloseCache = +[] { s_cleaner = nullptr; };
}

}  // namespace resource
