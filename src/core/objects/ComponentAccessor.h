#pragma once

#include <string_view>

#include "engine/objects/Delegate.h"
#include "engine/scene/Node.h"

namespace core {

/// Finds and adds components by the full name of their class. An unknown name gives null. Main thread only.
///
/// The type registry knows the classes. Who knows better sets a hook, which is then asked in its place.
struct ComponentAccessor {
    using Hook = engine::Delegate<engine::Component*(engine::Node&, std::string_view typeName)>;
    static inline Hook findHook, addHook;

    static engine::Component* GetComponentByName(engine::Node& node, std::string_view typeName) {
        if (findHook) return findHook(node, typeName);
        const engine::Type* type = engine::Type::Find(typeName);
        return type ? node.GetComponent(*type) : nullptr;
    }
    /// Throws engine::ArgumentError for a class that is no component.
    static engine::Component* AddComponentByName(engine::Node& node, std::string_view typeName) {
        if (addHook) return addHook(node, typeName);
        const engine::Type* type = engine::Type::Find(typeName);
        return type ? node.AddComponent(*type) : nullptr;
    }
};

}  // namespace core
