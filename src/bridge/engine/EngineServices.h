#pragma once

#include <memory>
#include <vector>

#include "core/objects/Singleton.h"
#include "engine/objects/Delegate.h"

namespace engine {
class Node;
}

namespace bridge {

/// The framework's services, in the order in which the engine bridge makes them.
///
/// Each is known by its kind. One without a factory is left out, so the client starts with those that it has.
/// Whoever brings a service sets its factory before the bridge is made.
class EngineServices {
public:
    /// `root` may carry the service's components. None where the game doesn't need it.
    using Factory = engine::Delegate<std::shared_ptr<core::Singleton>(engine::Node& root)>;

    /// Replaces an earlier one. Throws engine::ArgumentError for a kind that the bridge doesn't make.
    static void SetFactory(core::SingletonId kind, Factory make);
    static std::vector<std::shared_ptr<core::Singleton>> Make(engine::Node& root);
};

}  // namespace bridge
