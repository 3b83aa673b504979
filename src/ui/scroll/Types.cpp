/*
 * Asks for the type objects of the scroll components and drops the results, so the calls matter
 * for their effect alone. UIScrollView is asked for before MyUIScrollView, which derives from it.
 */
#include "ui/scroll/Types.h"

#include "ui/scroll/MyScrollViewControl.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/scroll/UICenterOnChild.h"
#include "ui/scroll/UICenterOnSelect.h"
#include "ui/scroll/UIDragObject.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/scroll/UIWrapContent.h"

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
    engine::TypeOf<UIDragObject>();
    engine::TypeOf<UIDraggableCamera>();
    engine::TypeOf<UIDragResize>();
}

}  // namespace ui
