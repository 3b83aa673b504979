/*
 * Registers the control classes with the engine's type system and installs two objects that answer
 * questions about them. Code that knows just the interfaces Controls and CurrentValue reaches
 * popup lists, text fields and key navigation through these objects, without including the control
 * classes. RegisterControlTypes has to run before such answers are there.
 */
#include "ui/controls/Types.h"

#include "ui/bars/UIProgressBar.h"
#include "ui/controls/CommonDragDropItem.h"
#include "ui/controls/ItemIconTag.h"
#include "ui/controls/MyMenuList.h"
#include "ui/controls/MyUIButton.h"
#include "ui/controls/MyUIScrollBar.h"
#include "ui/controls/MyUITab.h"
#include "ui/controls/PageComponent.h"
#include "ui/controls/UIButtonKeys.h"
#include "ui/controls/UIButtonMessage.h"
#include "ui/controls/UIButtonScale.h"
#include "ui/controls/UIKeyBinding.h"
#include "ui/controls/UIKeyNavigation.h"
#include "ui/controls/UIPopupList.h"
#include "ui/controls/UIToggle.h"
#include "ui/field/UIInput.h"
#include "ui/input/Controls.h"
#include "ui/language/Localization.h"

namespace ui {
namespace {

// Holds no state: each answer is read from the controls at the moment of the question.
class ControlsOfAll : public Controls {
public:
    Popup OpenPopup() const override {
        if (!UIPopupList::isOpen()) return {};
        return {.list = &UIPopupList::current->GetNode(), .source = UIPopupList::current->source.Get()};
    }
    bool IsTextField(const Node& node) const override { return node.GetComponent<UIInput>() != nullptr; }
    bool IsNavigable(const Node& node) const override { return node.GetComponent<UIKeyNavigation>() != nullptr; }
    Node* FirstNavigable(bool isMarked) const override {
        // The first match in list order wins. Entries can be null, controls with explicit
        // navigation are passed over, and `isMarked` narrows the search to those that start
        // selected. Null comes back where none fits.
        for (const auto& control : UIKeyNavigation::list())
            if (control && control->constraint != KeyNavigationConstraint::eExplicit &&
                (!isMarked || control->startsSelected))
                return &control->GetNode();
        return nullptr;
    }
};

// Answers with the choice of the popup list that is current.
class CurrentSelection : public CurrentBar {
public:
    std::optional<std::string> Selection() const override {
        const UIPopupList* list = UIPopupList::current.Get();
        // No current list gives an empty optional, which differs from a list whose value is an
        // empty string.
        if (!list) return {};
        return list->isLocalized ? Localization::Get(list->value()) : list->value();
    }
};

}  // namespace

void RegisterControlTypes() {
    engine::TypeOf<UIButtonColor>();
    engine::TypeOf<UIButton>();
    engine::TypeOf<UIButtonScale>();
    engine::TypeOf<UIButtonMessage>();
    engine::TypeOf<UIKeyNavigation>();
    engine::TypeOf<UIButtonKeys>();
    engine::TypeOf<UIKeyBinding>();
    engine::TypeOf<UIPopupList>();
    engine::TypeOf<UIToggle>();
    engine::TypeOf<UIToggledComponents>();
    engine::TypeOf<UIDragDropItem>();
    engine::TypeOf<UIDragDropContainer>();
    engine::TypeOf<UIDragDropRoot>();
    engine::TypeOf<CommonDragDropItem>();
    engine::TypeOf<ItemIconTag>();
    engine::TypeOf<MyUIButton>();
    engine::TypeOf<MyUIScrollBar>();
    engine::TypeOf<MyUITab>();
    engine::TypeOf<MyMenuList>();
    engine::TypeOf<PageComponent>();

    // Statics live on after this function and are built once, however often it is called. Each
    // object stands before the Provided that refers to it, so it is destroyed after it.
    static ControlsOfAll controls;
    static const core::Provided<Controls> providedControls(controls);
    static CurrentSelection selection;
    static const core::Provided<CurrentValue> providedValue(selection);
}

}  // namespace ui
