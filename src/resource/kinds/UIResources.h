#pragma once

#include "resource/items/ResourceItem.h"
#include "resource/kinds/FontLoaders.h"

namespace resource {

/// A node with one component that interface templates refer to. All share the node itself.
class UIComponentResource : public ResourceItem {
    ENGINE_TYPE(UIComponentResource);

public:
    ResFormat Format() const override {
        return {.file = ResFormat::eBundle, .isCompressed = false, .keepsBundle = true};
    }
    bool IsLoaded() const override { return static_cast<bool>(m_templateNode); }
    /// Takes the first node that has the component.
    void OnAssetLoaded(engine::Object* asset) override;
    bool Parse() override { return IsLoaded(); }
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    /// The component's full name; the user interface brings the class.
    UIComponentResource(ResInfoPtr info, const char* component)
        : ResourceItem(std::move(info)), component_(component) {}
    void ReleaseAssets() override;

private:
    const char* const component_;
};

class UIAtlasResource : public UIComponentResource {
    ENGINE_TYPE(UIAtlasResource);

public:
    explicit UIAtlasResource(ResInfoPtr info);
};

class UIFontResource : public UIComponentResource {
    ENGINE_TYPE(UIFontResource);

public:
    explicit UIFontResource(ResInfoPtr info);
};

/// The characters that fonts shall have ready: a list of FontCharRequest.
class FontConfigResource : public ResourceItem {
    ENGINE_TYPE(FontConfigResource);

public:
    using ResourceItem::ResourceItem;
    bool IsLoaded() const override { return isRead_; }
    bool Parse() override;
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    bool isRead_ = false;
    FontRequests fonts_;
};

}  // namespace resource
