#pragma once

#include <span>
#include <utility>
#include <vector>

#include "resource/items/ResDependencies.h"

namespace engine {
class AssetBundle;
}

namespace resource {

/// Lives while a resource takes its objects out of a bundle. They may refer to what the resource needs. Main thread
/// only.
class BundleReading {
public:
    struct Need {
        ResourcePtr resource;
        engine::AssetBundle* bundle;  ///< null where it is closed by now, or never was one
    };

    BundleReading(const engine::AssetBundle& bundle, std::vector<Need> needs)
        : bundle_(bundle), needs_(std::move(needs)), before_(std::exchange(s_latest, this)) {}
    BundleReading(const BundleReading&) = delete;
    ~BundleReading() { s_latest = before_; }

    /// Empty where no resource reads the bundle.
    static std::span<const Need> NeedsOf(const engine::AssetBundle& bundle) {
        for (const BundleReading* each = s_latest; each; each = each->before_)
            if (&each->bundle_ == &bundle) return each->needs_;
        return {};
    }

private:
    const engine::AssetBundle& bundle_;
    const std::vector<Need> needs_;
    BundleReading* const before_;
    static inline BundleReading* s_latest = nullptr;
};

}  // namespace resource
