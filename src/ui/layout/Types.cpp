/*
 * Registers the layout components and, through a static object, gives other code a way to have the
 * table above a node laid out again without knowing UITable.
 */
#include "ui/layout/Types.h"

#include "core/service/Provided.h"
#include "engine/scene/Node.h"
#include "ui/layout/AutoLayout.h"
#include "ui/layout/AutoPanelCenterPosition.h"
#include "ui/layout/EnvelopContent.h"
#include "ui/layout/UIAnchor.h"
#include "ui/layout/UIGrid.h"
#include "ui/layout/UITable.h"
#include "ui/tween/Tweens.h"

namespace ui {

void RegisterLayoutTypes() {
    engine::TypeOf<UIGrid>();
    engine::TypeOf<UITable>();
    engine::TypeOf<EnvelopContent>();
    engine::TypeOf<UIAnchor>();
    engine::TypeOf<UIStretch>();
    engine::TypeOf<AutoPanelCenterPosition>();
    engine::TypeOf<AutoBoxCollider>();
    engine::TypeOf<AutoFullScreenBG>();
    engine::TypeOf<AutoUpdatePosition>();
    engine::TypeOf<AutoUpdateScale>();
    engine::TypeOf<UIBindPosition>();
    static struct : Tables {
        bool Reposition(const engine::Node& node) override {
            auto* table = node.GetComponentInParent<UITable>();
            // This only marks the table; it lays itself out in its LateUpdate, so several requests
            // in one frame cost one layout. False tells the caller that no table was found.
            if (table) table->SetRepositionNow(true);
            return table;
        }
    } tables;
    static const core::Provided<Tables> provided(tables);
}

}  // namespace ui
