/*
 * Looks on a node for the component that fingers hit, trying the kinds in a fixed order and
 * returning the first.
 */
#include "ui/base/UIWidgetContainer.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/scene/Node.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"

namespace ui {

ENGINE_DEFINE(UIWidgetContainer, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.UIWidgetContainer") {}

engine::Component* UIWidgetContainer::FindCollider(const engine::Node* node) {
    if (!node) return nullptr;
    // With the proxy off, a light collider is passed over even where it is the only one.
    if (UIConfig::s_bUseColliderProxy)
        if (auto* quick = node->GetComponent<render::Collider2DQuick>()) return quick;
    if (auto* solid = node->GetComponent<engine::Collider>()) return solid;
    return node->GetComponent<engine::Collider2D>();
}

}  // namespace ui
