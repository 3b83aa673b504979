/*
 * Resources for interface templates, which hand out one shared node, and for the font list, which
 * is read from a stream. A node arrives through OnAssetLoaded, and Parse then merely reports
 * whether a fitting one came. The font list is read in Parse itself. Instantiate gives out what is
 * held until ReleaseAssets drops it.
 */
#include "resource/kinds/UIResources.h"

#include "engine/scene/Node.h"

namespace resource {

ENGINE_DEFINE(UIComponentResource, ResourceItem, "Tessark.ResourceSystem.UIComponentResource") {}
ENGINE_DEFINE(UIAtlasResource, UIComponentResource, "Tessark.ResourceSystem.UIAtlasResource") {}
ENGINE_DEFINE(UIFontResource, UIComponentResource, "Tessark.ResourceSystem.UIFontResource") {}
ENGINE_DEFINE(FontConfigResource, ResourceItem, "Tessark.ResourceSystem.FontConfigResource") {}

UIAtlasResource::UIAtlasResource(ResInfoPtr info)
    : UIComponentResource(std::move(info), "Tessark.CommonSystem.UICommon.UI.UIAtlas") {}
UIFontResource::UIFontResource(ResInfoPtr info)
    : UIComponentResource(std::move(info), "Tessark.CommonSystem.UICommon.UI.UIFont") {}

void UIComponentResource::OnAssetLoaded(engine::Object* asset) {
    if (m_templateNode || !asset->GetType().Is(engine::TypeOf<engine::Node>())) return;
    auto* node = static_cast<engine::Node*>(asset);
    // The class is looked up by name at each asset, as the interface may bring it late. While it
    // is unknown no node is taken, and IsLoaded stays false.
    const engine::Type* type = engine::Type::Find(component_);
    if (type && node->GetComponent(*type)) m_templateNode = node;
}

engine::Value UIComponentResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    // Every caller gets the same node, so a change to it shows everywhere.
    return m_templateNode;
}

void UIComponentResource::ReleaseAssets() {
    // Needs the node, so the member is cleared afterwards. Once it is empty, OnAssetLoaded can
    // take a new one.
    DestroyAsset(m_templateNode);
    m_templateNode = nullptr;
}

bool FontConfigResource::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    FontListLoader loader(name(), m_dataStream);
    loader.ParseStep(0, 0);
    fonts_ = loader.GetFontList();
    // A flag of its own, because a list without entries also counts as loaded.
    isRead_ = true;
    return true;
}

engine::Value FontConfigResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    return engine::Value::List(fonts_.begin(), fonts_.end());
}

void FontConfigResource::ReleaseAssets() {
    isRead_ = false;
    fonts_.clear();
}

}  // namespace resource
