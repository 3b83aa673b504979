/*
 * Keeps one inactive tree as a template and hands out copies of it. OnAssetLoaded stores the tree,
 * and Instantiate copies it through MakeCopy, which subclasses can replace. The static uiroot is
 * shared by all resources of this class: while it is empty the next copy becomes the root, and
 * later ones are parked below it.
 */
#include "resource/template/UIWidgetResource.h"

#include "core/language/LanguageManager.h"
#include "core/service/Provided.h"
#include "engine/scene/Node.h"
#include "resource/template/LanguageMarks.h"

namespace resource {

using engine::Node;

ENGINE_DEFINE(UIWidgetResource, EngineObjectResource, "Tessark.ResourceSystem.UIWidgetResource") {}

LanguageMarks& LanguageMarks::Nobody() {
    class NoMarks : public LanguageMarks {
        void MarkLabels(Node&) override {}
        void MarkImages(Node&) override {}
    };
    static NoMarks nobody;
    return nobody;
}

// The label setting is fixed for the resource's lifetime, while Park looks up the image setting
// for each copy.
UIWidgetResource::UIWidgetResource(ResInfoPtr info)
    : EngineObjectResource(std::move(info)), marksLabels_(core::LanguageManager::s_bLabelLanguage) {}

void UIWidgetResource::OnAssetLoaded(engine::Object* asset) {
    Node* tree = ToNode(asset);
    // Overwrites what an earlier asset left, with null too if this one is no node.
    m_templateNode = tree;
    if (tree) tree->SetActive(false);
}

Node& UIWidgetResource::MakeCopy(core::CameraLayer layer) const {
    Node& copy = *m_templateNode->Clone();
    if (layer != core::CameraLayer::eCL_UI) SetLayerRecursively(copy, layer);
    return copy;
}

engine::Value UIWidgetResource::Instantiate(core::CameraLayer layer) {
    if (!m_templateNode) return {};
    Node* copy = &MakeCopy(layer);
    // The copy that becomes the root is active and skips Park, so its labels and images aren't
    // marked.
    if (uiroot) {
        Park(*copy);
    } else {
        uiroot = &copy->GetTransform();
        copy->SetActive(true);
    }
    return copy;
}

void UIWidgetResource::Park(Node& instance) const {
    if (marksLabels_) core::Ask<LanguageMarks>().MarkLabels(instance);
    if (core::LanguageManager::s_bImageLanguage) core::Ask<LanguageMarks>().MarkImages(instance);
    instance.GetTransform().SetParent(uiroot.Get());
    instance.SetActive(false);
}

}  // namespace resource
