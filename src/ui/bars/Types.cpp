#include "ui/bars/Types.h"

#include "ui/bars/AutoPanelCenterPosition.h"
#include "ui/bars/EnvelopContent.h"
#include "ui/bars/FilterScript.h"
#include "ui/bars/MyProgressBar.h"
#include "ui/bars/MyUIIrregularSlider.h"
#include "ui/bars/MyUISlider.h"
#include "ui/bars/SplitSprite.h"
#include "ui/bars/UIScrollBar.h"

namespace ui {

void RegisterBarTypes() {
    engine::TypeOf<UIWidgetContainer>();
    engine::TypeOf<UIProgressBar>();
    engine::TypeOf<UISlider>();
    engine::TypeOf<UIScrollBar>();
    engine::TypeOf<MyUISlider>();
    engine::TypeOf<MyUIIrregularSlider>();
    engine::TypeOf<MyProgressBar>();
    engine::TypeOf<FilterScript>();
    engine::TypeOf<EnvelopContent>();
    engine::TypeOf<SplitSprite>();
    engine::TypeOf<AutoPanelCenterPosition>();
    static CurrentBar bar;
    static const core::Provided<CurrentValue> provided(bar);
}

}  // namespace ui
