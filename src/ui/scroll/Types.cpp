#include "ui/scroll/Types.h"

#include "engine/scene/Node.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/scroll/UICenterOnSelect.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/scroll/UITable.h"
#include "ui/scroll/UIWrapContent.h"
#include "ui/tween/Tweens.h"

namespace ui {

void RegisterScrollTypes() {
    engine::TypeOf<UIScrollView>();
    engine::TypeOf<MyUIScrollView>();
    engine::TypeOf<MyScrollViewControl>();
    engine::TypeOf<UIDragScrollView>();
    engine::TypeOf<MyUIDragScrollView>();
    engine::TypeOf<UICenterOnChild>();
    engine::TypeOf<UICenterOnSelect>();
    engine::TypeOf<UIWrapContent>();
    engine::TypeOf<UIGrid>();
    engine::TypeOf<UITable>();
    static struct : Tables {
        bool Reposition(const engine::Node& node) override {
            auto* table = node.GetComponentInParent<UITable>();
            if (table) table->SetRepositionNow(true);
            return table;
        }
    } tables;
    static const core::Provided<Tables> provided(tables);
}

}  // namespace ui
