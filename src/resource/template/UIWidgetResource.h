#pragma once

#include "resource/template/EngineObjectResource.h"

namespace engine {
class Transform;
}

namespace resource {

/// What the user interface does to new copies of its templates, where a language is set. It finds labels and
/// pictures below the node, inactive ones too.
struct UIWidgetHooks {
    /// Has each label keep the text of its template, and marks it with the number of its style.
    static inline engine::Delegate<void(engine::Node& instance)> MarkLabels;
    /// Has each picture follow the language.
    static inline engine::Delegate<void(engine::Node& instance)> MarkImages;
};

/// A tree of the user interface: a window, a panel, an item of a list.
///
/// The first instance of all becomes the root below which the others are parked, inactive, until their callers
/// place them.
class UIWidgetResource : public EngineObjectResource {
    ENGINE_TYPE(UIWidgetResource);

public:
    explicit UIWidgetResource(ResInfoPtr info);

    bool IsSingleAssetBundle() const override { return false; }
    bool IsAssetBundle() const override { return true; }
    bool Compress() const override { return false; }
    bool IsTimeSliced() const override { return false; }

    /// The bundle's last asset has to be the tree.
    void OnAssetLoaded(engine::Object* asset) override;
    bool DoParse() override { return IsLoaded(); }
    /// Isn't counted among the instances.
    engine::Value Instantiate(core::CameraLayer layer) override;
    void OnInstanceCreated(const engine::Value& instance, core::CameraLayer layer) override;

    static inline engine::Handle<engine::Transform> uiroot;

private:
    const bool m_bMarkLabels;
};

}  // namespace resource
