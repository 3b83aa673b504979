#pragma once

#include "object/display/AttachFeature.h"

/// How the parts of DisplayObject go through what belongs to it. Callbacks may change all of it meanwhile.
namespace object {

template <class F>
void DisplayObject::ForEachChild(F&& visit) const {
    const AttachFeature* attached = GetAttachFeature();
    if (!attached) return;
    std::vector<std::shared_ptr<DisplayObject>> children;
    for (const auto& [part, child] : attached->Children())
        if (child.isAttached) children.push_back(child.object.lock());
    for (const std::shared_ptr<DisplayObject>& child : children)
        if (child) visit(*child);
}

template <class F>
void DisplayObject::ForEachRef(F&& visit) const {
    for (const std::weak_ptr<DisplayObject>& ref : std::vector(refObjects_))
        if (const std::shared_ptr<DisplayObject> object = ref.lock(); object && !object->willDestroy_) visit(*object);
}

template <class F>
void DisplayObject::ForEachFeature(F&& visit) const {
    for (const std::unique_ptr<ObjectFeature>& feature : features_)
        if (feature) visit(*feature);
}

}  // namespace object
