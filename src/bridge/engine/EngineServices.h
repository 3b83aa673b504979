#pragma once

#include <memory>
#include <vector>

#include "core/objects/Singleton.h"
#include "engine/objects/Delegate.h"

namespace engine {
class Node;
}

namespace bridge {

/// The framework's services, in the order in which the engine bridge makes them. Each is known by its kind.
class EngineServices {
public:
    /// `root` may carry the service's components. None where the game doesn't need it.
    using Factory = engine::Delegate<std::shared_ptr<core::Singleton>(engine::Node& root)>;

    /// For tests, before the bridge is made: in place of the usual factory. None leaves the service out. Throws
    /// engine::ArgumentError for a kind that the bridge doesn't make.
    static void SetFactory(core::SingletonId kind, Factory make);
    static std::vector<std::shared_ptr<core::Singleton>> Make(engine::Node& root);
};

}  // namespace bridge
