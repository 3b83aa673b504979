/*
 * Supplies the concrete loaders behind LoaderFactory: one kind gets a bundle loader, the others a
 * byte loader.
 */
#include "resource/fetch/Types.h"

#include "core/service/Provided.h"
#include "resource/fetch/URLLoaderHttpFile.h"
#include "resource/fetch/URLLoaders.h"

namespace resource {

void RegisterFetchTypes() {
    class Loaders : public LoaderFactory {
        std::unique_ptr<URLLoaderBase> MakeLoader(URLLoaderKind kind) override {
            return kind == URLLoaderKind::LOADER_TYPE_REQ ? MakeBundleLoader() : MakeByteLoader(kind);
        }
        std::unique_ptr<HttpFileLoader> MakeHttpFileLoader() override { return std::make_unique<URLLoaderHttpFile>(); }
    };
    // Statics are built once, so a further call changes nothing. `loaders` comes first and so
    // outlives `provided`.
    static Loaders loaders;
    static core::Provided<LoaderFactory> provided(loaders);
}

}  // namespace resource
