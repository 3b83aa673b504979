/*
 * Provides a maker that creates a panel for a widget's transform, held in statics so that it
 * outlives the call, and asks TypeOf for the panel, its spring and both kinds of draw call.
 */
#include "ui/panel/Types.h"

#include "ui/base/UIQuestions.h"
#include "ui/panel/CreateUI.h"
#include "ui/panel/SpringPanel.h"
#include "ui/panel/UIMergerDrawCall.h"
#include "ui/panel/UIPanel.h"

namespace ui {

void RegisterPanelTypes() {
    static struct : PanelMaker {
        PanelBase* MakeAbove(engine::Transform& widget, int layer) override {
            return UITools::CreateUI(&widget, false, layer);
        }
    } maker;
    static const core::Provided<PanelMaker> provided(maker);
    engine::TypeOf<UIPanel>();
    engine::TypeOf<SpringPanel>();
    engine::TypeOf<UIDrawCall>();
    engine::TypeOf<UIMergerDrawCall>();
}

}  // namespace ui
