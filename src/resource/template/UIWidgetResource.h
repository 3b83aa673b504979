#pragma once

#include "resource/template/EngineObjectResource.h"

namespace engine {
class Transform;
}

namespace resource {

/// A tree of the user interface: a window, a panel, an item of a list.
///
/// The first instance of all becomes the root below which the others are parked, inactive, until their callers
/// place them.
class UIWidgetResource : public EngineObjectResource {
    ENGINE_TYPE(UIWidgetResource);

public:
    explicit UIWidgetResource(ResInfoPtr info);

    /// Its own pictures end with the bundle.
    ResFormat Format() const override {
        return {.file = ResFormat::eBundle, .isCompressed = false, .keepsBundle = true};
    }

    /// The bundle's last asset has to be the tree.
    void OnAssetLoaded(engine::Object* asset) override;
    bool Parse() override { return IsLoaded(); }
    /// Isn't counted among the instances.
    engine::Value Instantiate(core::CameraLayer layer) override;

    static inline engine::Handle<engine::Transform> uiroot;

protected:
    virtual engine::Node& MakeCopy(core::CameraLayer layer) const;

private:
    void Park(engine::Node& instance) const;

    const bool marksLabels_;
};

}  // namespace resource
