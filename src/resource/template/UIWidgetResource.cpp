#include "resource/template/UIWidgetResource.h"

#include "core/language/LanguageManager.h"
#include "engine/scene/Node.h"

namespace resource {

using engine::Node;

ENGINE_DEFINE(UIWidgetResource, EngineObjectResource, "Tessark.ResourceSystem.UIWidgetResource") {}

UIWidgetResource::UIWidgetResource(ResInfoPtr info)
    : EngineObjectResource(std::move(info)), m_bMarkLabels(core::LanguageManager::s_bLabelLanguage) {}

void UIWidgetResource::OnAssetLoaded(engine::Object* asset) {
    Node* tree = ToNode(asset);
    m_templateNode = tree;
    if (tree) tree->SetActive(false);
}

engine::Value UIWidgetResource::Instantiate(core::CameraLayer layer) {
    if (!m_templateNode) return {};
    Node* copy = m_templateNode->Clone();
    if (layer != core::CameraLayer::eCL_UI) SetLayerRecursively(*copy, layer);
    return copy;
}

void UIWidgetResource::OnInstanceCreated(const engine::Value& instance, core::CameraLayer) {
    Node* node = ToNode(instance);
    if (!node) return;
    if (!uiroot) {
        uiroot = &node->GetTransform();
        node->SetActive(true);
        return;
    }
    if (m_bMarkLabels) UIWidgetHooks::MarkLabels(*node);
    if (core::LanguageManager::s_bImageLanguage) UIWidgetHooks::MarkImages(*node);
    node->GetTransform().SetParent(uiroot.Get());
    node->SetActive(false);
}

}  // namespace resource
