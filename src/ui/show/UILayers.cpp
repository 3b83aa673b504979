/*
 * Finds the layer nodes in the loaded template, keeps them by number together with their base
 * depths, and shows, hides or regroups whole layers. FindLayers has to run first, since the other
 * methods look layers up in the map that it fills. GetLayer answers null for a layer that isn't
 * there, while NeedLayer throws, and the methods that change a layer go through NeedLayer.
 */
#include "ui/show/UILayers.h"

#include "engine/log/Error.h"
#include "ui/controls/UIDragDropItem.h"
#include "ui/panel/UIPanel.h"
#include "ui/templates/UITransformUtil.h"

namespace ui {
namespace {

using engine::Transform;
using engine::Vector3;

struct LayerRow {
    int layer;
    const char* node;
    int depth;  ///< -1 for a layer that holds no windows
    bool isHiddenForPhotos;
};
/// What is hidden for photos moves below the layer PhotoHide, in this order.
constexpr LayerRow kLayers[] = {
    {UILayers::UpAlert, "upalertlayer", 13000, false}, {UILayers::Effect, "effectlayer", 11000, false},
    {UILayers::Alert, "alertlayer", 8000, true},       {UILayers::Msg, "msglayer", 10000, true},
    {UILayers::Tip, "tiplayer", 9000, true},           {UILayers::Story, "storylayer", 7000, true},
    {UILayers::MainUI, "mainlayer", 6000, true},       {UILayers::NpcTalkUI, "npctalklayer", 4000, true},
    {UILayers::DefaultUI, "defaultlayer", 3000, true}, {UILayers::Photograph, "photographlayer", 5000, false},
    {UILayers::Head, "headlayer", 2000, false},        {UILayers::MiracleUIEffect, "miracleuieffectlayer", 1000, false},
    {UILayers::DragDrop, "dragdroplayer", -1, false},  {UILayers::HidePool, "hidelayer", -1, false},
    {UILayers::PhotoHide, "photohidelayer", 0, false},
};
constexpr Vector3 kHiddenPosition{5000, 5000, 0}, kHiddenScale{1e-5f, 1e-5f, 1e-5f};
constexpr float kInvisible = 0.002f;

// Searches depth first: the path is tried from this node, then from each child in turn, and the
// first hit wins. A name that occurs more than once below `top` therefore gives the one met first.
Transform* FindBelow(const Transform& top, std::string_view path) {
    if (Transform* found = top.Find(path)) return found;
    for (const Transform* child : top.Children())
        if (Transform* found = FindBelow(*child, path)) return found;
    return nullptr;
}

}  // namespace

Transform& UILayers::Need(const Transform& top, std::string_view path) {
    Transform* found = FindBelow(top, path);
    if (!found) throw engine::DataError("uiroot has no node " + std::string(path));
    return *found;
}

void UILayers::FindLayers(Transform& root) {
    for (const LayerRow& row : kLayers) {
        layerNodes_[row.layer] = &Need(root, row.node);
        // Layers with depth -1 get no entry, so a lookup in the depth table finds nothing for
        // DragDrop and HidePool. The shared map is filled in place, so whoever already holds it
        // sees the depths too.
        if (row.depth >= 0) (*layerDepths_)[row.layer] = row.depth;
    }
    // Comes after the loop, so that an existing drag and drop root replaces the template's own
    // node.
    if (UIDragDropRoot::root) layerNodes_[DragDrop] = UIDragDropRoot::root;
}

// Only the parents change. The handles in layerNodes_ still point to the same nodes, so lookups by
// number go on working.
void UILayers::GatherForPhotos() {
    for (const LayerRow& row : kLayers)
        if (row.isHiddenForPhotos) NeedLayer(row.layer).SetParent(&NeedLayer(PhotoHide));
}

Transform* UILayers::GetLayer(int layer) const {
    const auto found = layerNodes_.find(layer);
    return found == layerNodes_.end() ? nullptr : found->second.Get();
}

Transform& UILayers::NeedLayer(int layer) const {
    Transform* found = GetLayer(layer);
    if (!found) throw engine::ArgumentError("there is no layer " + std::to_string(layer));
    return *found;
}

// Matches the layer's own node only; something that lies on a layer gives -1, as does null.
int UILayers::GetLayerByTf(const Transform* node) const {
    for (const auto& [layer, transform] : layerNodes_)
        if (node && transform.Get() == node) return layer;
    return -1;
}

// byMove wins over byAlpha, and it is on by default, so alpha is used only if byMove is passed as
// false. A layer has to be shown again in the way it was hidden: switching it on doesn't bring it
// back from the hidden position.
void UILayers::SetLayerVisible(int layer, bool visible, bool byMove, bool byAlpha) {
    Transform& node = NeedLayer(layer);
    if (byMove) {
        node.SetLocalPosition(visible ? Vector3() : kHiddenPosition);
        node.SetLocalScale(visible ? engine::kOne : kHiddenScale);
    } else if (byAlpha) {
        if (auto* panel = node.GetNode().GetComponent<UIPanel>()) panel->SetAlpha(visible ? 1 : kInvisible);
    } else {
        node.GetNode().SetActive(visible);
    }
}

void UILayers::LayerIsShowInCamera(int layer, bool shown, const std::vector<int>& others) {
    UITransformUtil::SetLayer(&NeedLayer(layer).GetNode(), shown ? kSeenLayer : kUnseenLayer);
    // The others are set last and whatever `shown` says, so a layer that is named in both places
    // ends up seen.
    for (int other : others) UITransformUtil::SetLayer(&NeedLayer(other).GetNode(), kSeenLayer);
}

void UILayers::SetHideLayerEnable(bool enabled) {
    Transform& layer = NeedLayer(HidePool);
    // Moved away before it is switched on, so that its contents don't turn up in the middle of the
    // screen.
    if (enabled) layer.SetLocalPosition(kHiddenPosition);
    layer.GetNode().SetActive(enabled);
}

}  // namespace ui
