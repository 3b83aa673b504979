#pragma once

#include <string>

#include "engine/objects/Handle.h"
#include "resource/items/ResDependencies.h"

namespace engine {
class Font;
}

namespace resource {

/// What font resources ask of the registry of fonts, which finds them by name and size. Main thread only.
class FontRegistry {
public:
    virtual ~FontRegistry() = default;

    /// Size 0 stands for any.
    virtual void AddFont(const std::string& name, int size, engine::Handle<engine::Font> font,
                         const ResourcePtr& owner) = 0;
    /// All fonts of that resource.
    virtual void RemoveOtherFont(const ResourcePtr& owner) = 0;

    static FontRegistry& Nobody();
};

}  // namespace resource
