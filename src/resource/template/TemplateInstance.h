#pragma once

#include <vector>

#include "engine/objects/Delegate.h"
#include "resource/stored/ComponentInst.h"

namespace resource {

/// One copy of a template, as it is handed out.
struct TemplateInstance {
    struct Part {
        engine::Handle<engine::Node> node;
        NodeComponentType kind;
        engine::Handle<engine::Component> component;
    };
    engine::Handle<engine::Node> root;
    bool hasAnimation = false;
    std::vector<Part> parts;  ///< as the tree has them, the root's first
    std::vector<engine::Handle<engine::Transform>> bones;
    std::vector<engine::Handle<engine::Node>> attached;  ///< copies of other templates below it

    /// Gets each copy before its caller does. Puts the component on the root by which scene objects find the parts.
    static inline engine::Delegate<void(const TemplateInstance&)> OnMade;
};

}  // namespace resource
