/*
 * Binds toggles, tab groups, popup lists and pages for scripts, with BindChoices running one
 * binding function for each. Most members are bound directly; the tab group needs the most code of
 * its own. Its buttons and contents are two separate lists, filled by SetTab and SetTabContent and
 * emptied together by ClearTab. Scripts' callbacks are held as whole-number ids and never as
 * functions.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/scene/Node.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptManual.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/controls/MyUITab.h"
#include "ui/controls/PageComponent.h"
#include "ui/controls/UIButton.h"
#include "ui/controls/UIPopupList.h"
#include "ui/controls/UIToggle.h"
#include "ui/label/UILabel.h"
#include "ui/widget/UIWidget.h"

namespace bindings {

namespace {

using ui::MyUITab;
using TabGroup = Component<MyUITab>;

// A group has one select handler, so a second call replaces the first. The id and the handler must
// change together: GetSelectHandler reads the id, and the handler is the same queue function for
// all ids, so only the id tells callbacks apart.
void SetSelectHandler(int findId, int index, int callback) {
    MyUITab& tabs = TabGroup::At(findId, index);
    tabs.selectHandlerId = callback;
    // Id 0 stands for no callback and clears the handler.
    tabs.selectHandler = callback ? ui::TabSelectHandler(&script::LuaCallbackQueue::AddTabSelectCallback) : nullptr;
}

/// Puts the item in a place, or at the end for -1.
template <class T>
void PutItem(std::vector<engine::Handle<T>>& items, T* item, int place) {
    // Only -1 appends. Any other place must already exist, as `at` throws otherwise: with two
    // items, 0 and 1 replace, while 2 throws and so does -2, which becomes a huge unsigned number.
    if (place == -1)
        items.push_back(item);
    else
        items.at(place) = item;
}

void SetTab(int findId, int index, int buttonFindId, int buttonIndex, int place) {
    MyUITab& tabs = TabGroup::At(findId, index);
    // A button missing from a living instance comes back as null and still takes its place in the
    // list. With a find-id that names no instance, Find throws before the list is changed.
    PutItem(tabs.buttons, Component<ui::UIButton>::Find(buttonFindId, buttonIndex, kQuietWithoutComponent), place);
    // Laid out after each button, so the group follows its list at once. SetTabContent changes no
    // buttons and does without.
    tabs.Layout(false);
}

void SetTabContent(int findId, int index, int contentFindId, int contentIndex, int place) {
    MyUITab& tabs = TabGroup::At(findId, index);
    // With -1 the content goes to the end of its own list, whatever the buttons hold: with three
    // buttons and one content it gets place 1, not 2. Give the place outright where the two have
    // to match.
    PutItem(tabs.contents, Component<ui::UIWidget>::Find(contentFindId, contentIndex, kQuietWithoutComponent), place);
}

// The select handler and its id are kept, so a group that is filled again reports to the same
// callback.
void ClearTab(int findId, int index) {
    MyUITab& tabs = TabGroup::At(findId, index);
    tabs.buttons.clear();
    tabs.contents.clear();
}

int GetTabIndex(int findId, int index, int buttonFindId, int buttonIndex) {
    const auto& buttons = TabGroup::At(findId, index).buttons;
    ui::UIButton* button = Component<ui::UIButton>::Find(buttonFindId, buttonIndex, kQuietWithoutComponent);
    const auto found = std::find(buttons.begin(), buttons.end(), button);
    // Places count from 0, so a match on the third button gives 2. A button that stands in the
    // list twice gives its first place.
    return found == buttons.end() ? -1 : static_cast<int>(found - buttons.begin());
}

void SetPopupItems(int findId, int index, const std::vector<std::string>* items) {
    // Has to come before the next line, which dereferences the pointer.
    script::Need(items);
    // The new list is copied over the old one, so earlier items are dropped and not added to. The
    // variable is written directly, without a method of the list.
    Component<ui::UIPopupList>::At(findId, index).items = *items;
}

/// Whichever list it is; only the find-id must be good.
bool IsPopupOpen(int findId, int index) {
    // The result is dropped: the lookup is made for the exception it throws when the find-id names
    // no instance. An index without a component gives null and is let through.
    Component<engine::Component>::Find(findId, index, kQuietWithoutComponent);
    // Static, so there is one answer for all popup lists.
    return ui::UIPopupList::isOpen();
}

void BindToggle(script::Binder& binder) {
    using ui::UIToggle;
    using Toggle = Component<UIToggle>;
    auto c = binder.cls<Toggle>("luaBridge.UIBridge.UIToggleBridge");
    c.ctor();
    Toggle::Field<&UIToggle::group>(c, "GetGroup", "SetGroup");
    Toggle::Field<&UIToggle::invertSpriteState>(c, "GetInvertSpriteState", "SetInvertSpriteState");
    Toggle::Field<&UIToggle::startsActive>(c, "GetStartsActive", "SetStartsActive");
    Toggle::Field<&UIToggle::instantTween>(c, "GetInstantTween", "SetInstantTween");
    Toggle::Field<&UIToggle::optionCanBeNone>(c, "GetOptionCanBeNone", "SetOptionCanBeNone");
    c.fn("AddEventHandler", Toggle::AddHandler<&UIToggle::onChange>);
    // DropHandler takes no callback id. It needs none, as the handler list holds at most one
    // callback of this bound class.
    c.fn("RemoveEventHandler", Toggle::DropHandler<&UIToggle::onChange>);
    c.fn("GetValue", Toggle::Call<&UIToggle::value>).fn("SetValue", Toggle::Call<&UIToggle::SetValue>);
    c.fn("GetIsColliderEnabled", Toggle::Call<&UIToggle::isColliderEnabled>);
    c.fn("GetIsChecked", Toggle::Call<&UIToggle::isChecked>).fn("SetIsChecked", Toggle::Call<&UIToggle::SetIsChecked>);
    // The trailing true stands in for the last argument of Set when a script leaves it out.
    c.fn("Set", Toggle::Call<&UIToggle::Set>, true);
}

void BindTab(script::Binder& binder) {
    using ui::MyUITab;
    using Tab = Component<MyUITab>;
    auto c = binder.cls<Tab>("luaBridge.UIBridge.MyUITabBridge");
    c.ctor();
    c.fn("GetSelectHandler", Tab::Get<&MyUITab::selectHandlerId>).fn("SetSelectHandler", &SetSelectHandler);
    c.fn("GetSelectIndex", Tab::Call<&MyUITab::selectIndex>);
    // Scripts may leave out `again`, which is then false.
    c.fn(
        "SetSelectIndex",
        [](int findId, int index, int tab, bool again) { Tab::At(findId, index).SetSelectIndex(tab, again); }, false);
    c.fn("ResetNoClick", Tab::Call<&MyUITab::ResetNoClick>);
    c.fn("ResetClickOne", Tab::Call<&MyUITab::ResetClickOne>);
    c.fn("ClearIndex", Tab::Call<&MyUITab::ClearIndex>);
    c.fn("InActiveTab", Tab::Call<&MyUITab::InActiveTab>);
    c.fn("SetCurIndexBtnEnable", Tab::Call<&MyUITab::SetCurIndexBtnEnable>);
    c.fn("ActiveTab", Tab::Call<&MyUITab::ActiveTab>);
    // Scripts have no say in the argument of Layout; it is false here as in SetTab.
    c.fn("Layout", [](int findId, int index) { Tab::At(findId, index).Layout(false); });
    c.fn("SetTab", &SetTab);
    c.fn("SetTabContent", &SetTabContent);
    c.fn("ClearTab", &ClearTab);
    c.fn("Destory", Tab::Call<&MyUITab::Destory>);
    c.fn("GetTabIndex", &GetTabIndex);
    // Puts a callback in the queue directly, by its id and a tab, without a find-id or index and
    // so without looking up any group.
    c.fn("SelectTabCallback", &script::LuaCallbackQueue::AddTabSelectCallback);
    script::NameArguments("luaBridge.UIBridge.MyUITabBridge.SelectTabCallback", "callback tab");
    // EnableSelect is a variable despite its capital, hence Set and not Call. Scripts can write it
    // but get no getter here.
    c.fn("SetEnableSelect", Tab::Set<&MyUITab::EnableSelect>);
}

void BindPopupList(script::Binder& binder) {
    using ui::UIPopupList;
    using PopupList = Component<UIPopupList>;
    auto c = binder.cls<PopupList>("luaBridge.UIBridge.UIPopupListBridge");
    c.ctor();
    PopupList::Field<&UIPopupList::fontSize>(c, "GetFontSize", "SetFontSize");
    // The setter is spelled with a capital G in Ground and the getter isn't. Scripts call these
    // exact strings, so the difference has to stay.
    c.fn("GetBackgroundSprite", PopupList::GetText<&UIPopupList::backgroundSprite>)
        .fn("SetBackGroundSprite", PopupList::Set<&UIPopupList::backgroundSprite>);
    c.fn("GetHighlightSprite", PopupList::GetText<&UIPopupList::highlightSprite>)
        .fn("SetHighlightSprite", PopupList::Set<&UIPopupList::highlightSprite>);
    PopupList::Field<&UIPopupList::position>(c, "GetPosition", "SetPosition");
    PopupList::Field<&UIPopupList::alignment>(c, "GetAlignment", "SetAlignment");
    // GetItems returns a copy; a script that edits it has to pass it back through SetItems.
    c.fn("GetItems", PopupList::Get<&UIPopupList::items>).fn("SetItems", &SetPopupItems);
    PopupList::Field<&UIPopupList::padding>(c, "GetPadding", "SetPadding");
    PopupList::Field<&UIPopupList::textColor>(c, "GetTextColor", "SetTextColor");
    PopupList::Field<&UIPopupList::backgroundColor>(c, "GetBackgroundColor", "SetBackgroundColor");
    PopupList::Field<&UIPopupList::highlightColor>(c, "GetHighlightColor", "SetHighlightColor");
    PopupList::Field<&UIPopupList::isAnimated>(c, "GetIsAnimated", "SetIsAnimated");
    PopupList::Field<&UIPopupList::isLocalized>(c, "GetIsLocalized", "SetIsLocalized");
    PopupList::Field<&UIPopupList::separatePanel>(c, "GetSeparatePanel", "SetSeparatePanel");
    PopupList::Field<&UIPopupList::overlap>(c, "GetOverlap", "SetOverlap");
    PopupList::Field<&UIPopupList::openOn>(c, "GetOpenOn", "SetOpenOn");
    PopupList::Field<&UIPopupList::keepValue>(c, "GetKeepValue", "SetKeepValue");
    PopupList::Field<&UIPopupList::startingPosition>(c, "GetStartingPosition", "SetStartingPosition");
    c.fn("AddEventHandler", PopupList::AddHandler<&UIPopupList::onChange>);
    // Unlike the toggle's, this one takes a callback id, but RemoveHandler ignores it and removes
    // the bound class's callback whatever the number.
    c.fn("RemoveEventHandler", PopupList::RemoveHandler<&UIPopupList::onChange>);
    c.fn("GetIsOpen", &IsPopupOpen);
    c.fn("GetValue", PopupList::GetText<&UIPopupList::value>).fn("SetValue", PopupList::Call<&UIPopupList::SetValue>);
    c.fn("isColliderEnabled", PopupList::Call<&UIPopupList::isColliderEnabled>);
    c.fn("GetSelection", PopupList::GetText<&UIPopupList::selection>)
        .fn("SetSelection", PopupList::Call<&UIPopupList::SetSelection>);
    c.fn("Clear", PopupList::Call<&UIPopupList::Clear>);
    // The lambda offers scripts the form of AddItem that takes just a text.
    c.fn("AddItem", [](int findId, int index, const std::string& text) { PopupList::At(findId, index).AddItem(text); });
    c.fn("RemoveItem", PopupList::Call<&UIPopupList::RemoveItem>);
    c.fn("Start", PopupList::Call<&UIPopupList::Start>);
    c.fn("OnNavigate", PopupList::Call<&UIPopupList::OnNavigate>);
    // Close is static, so the find-id and index are accepted but not looked up, and a wrong pair
    // doesn't fail. CloseSelf below does go through the component.
    c.fn("Close", [](int, int) { UIPopupList::Close(); });
    c.fn("CloseSelf", PopupList::Call<&UIPopupList::CloseSelf>);
    c.fn("OnClick", PopupList::Call<&UIPopupList::OnClick>);
    c.fn("OnDoubleClick", PopupList::Call<&UIPopupList::OnDoubleClick>);
    c.fn("Show", PopupList::Call<&UIPopupList::Show>);
}

void BindPages(script::Binder& binder) {
    using ui::PageComponent;
    using Pages = Component<PageComponent>;
    auto c = binder.cls<Pages>("luaBridge.UIBridge.PageComponentBridge");
    c.ctor();
    // Reading takes the variable as it is, but writing goes through the method, as with the total
    // and the grey border below.
    c.fn("GetCurrentPage", Pages::Get<&PageComponent::currentPage>)
        .fn("SetCurrentPage", Pages::Call<&PageComponent::SetCurrentPage>);
    c.fn("GetTotalPage", Pages::Get<&PageComponent::totalPage>)
        .fn("SetTotalPage", Pages::Call<&PageComponent::SetTotalPage>);
    Pages::Field<&PageComponent::frontPage>(c, "GetFrontPage", "SetFrontPage");
    Pages::Field<&PageComponent::isPageLoop>(c, "GetIsPageLoop", "SetIsPageLoop");
    c.fn("GetIsBorderGray", Pages::Get<&PageComponent::isBorderGray>)
        .fn("SetIsBorderGray", Pages::Call<&PageComponent::SetIsBorderGray>);
    c.fn("PageSetting", Pages::Call<&PageComponent::PageSetting>);
    c.fn("Start", Pages::Call<&PageComponent::Start>);
    c.fn("SetHandler", [](int, int, int) {});
    c.fn("RemoveHandler", [](int, int, int) {});
    // The callback id comes with the call itself, so no stored handler is consulted, and the
    // find-id and index are ignored.
    c.fn("CallonHandler",
         [](int, int, int callback) { script::CsCallLuaMgr::LuaCallBackMgrCallPagehandler(callback); });
}

}  // namespace

void BindChoices(script::Binder& binder) {
    // A binding function left out of this list is never run, and its class stays unknown to
    // scripts.
    for (auto bind : {BindToggle, BindTab, BindPopupList, BindPages}) bind(binder);
}

}  // namespace bindings
