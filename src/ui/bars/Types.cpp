/*
 * Asks the engine for each bar's type in one place, and provides one lasting `CurrentBar`, through
 * which labels read the bar that `UIProgressBar::current` holds at that moment.
 */
#include "ui/bars/Types.h"

#include "ui/bars/MyProgressBar.h"
#include "ui/bars/MyUIIrregularSlider.h"
#include "ui/bars/MyUISlider.h"
#include "ui/bars/UIScrollBar.h"
#include "ui/sprite/UISprite.h"

namespace ui {

void RegisterBarTypes() {
    engine::TypeOf<UIProgressBar>();
    engine::TypeOf<UISlider>();
    engine::TypeOf<UIScrollBar>();
    engine::TypeOf<MyUISlider>();
    engine::TypeOf<MyUIIrregularSlider>();
    engine::TypeOf<MyProgressBar>();
    static CurrentBar bar;
    static const core::Provided<CurrentValue> provided(bar);
}

}  // namespace ui
