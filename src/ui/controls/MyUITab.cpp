/*
 * Runs a bar of tab buttons that stand for one selection: the chosen button is disabled and its
 * content shows. The first OnEnable leads to Layout, which places the buttons and connects their
 * clicks; from then on a click travels through OnTabClick to SetSelectIndex, which stores the
 * index, calls the handler and reports the button's place. Where `isSetPos` and
 * `isDelaySetBtnState` are both on, buttons and contents stay as they were until somebody calls
 * SetCurIndexBtnEnable to show the selection or take it back. Tabs in `hideIndexs` are left out
 * when buttons and contents are switched.
 */
#include "ui/controls/MyUITab.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "ui/controls/UIButton.h"
#include "ui/event/UIEventListener.h"
#include "ui/widget/UIWidget.h"

namespace ui {

ENGINE_DEFINE(MyUITab, StreamDataBehaviour, "UIExtend.List.MyUITab") {
    type.Stored("tabSpace", &MyUITab::tabSpace)
        .Stored("isSpaceAddBtnSize", &MyUITab::isSpaceAddBtnSize)
        .Stored("direction", &MyUITab::direction)
        .Stored("isSetPos", &MyUITab::isSetPos)
        .Stored("buttons", &MyUITab::buttons)
        .Stored("contents", &MyUITab::contents)
        .Stored("hideIndexs", &MyUITab::hideIndexs)
        .Stored("curIndex", &MyUITab::curIndex)
        .Stored("selectHandlerId", &MyUITab::selectHandlerId)
        .Stored("isUseDefaultPading", &MyUITab::isUseDefaultPading)
        .Stored("horizontalPadding", &MyUITab::horizontalPadding)
        .Stored("verticalPadding", &MyUITab::verticalPadding)
        .Stored("isDelaySetBtnState", &MyUITab::isDelaySetBtnState)
        .Stored("EnableSelect", &MyUITab::EnableSelect)
        .Stored("firstTabPos", &MyUITab::firstTabPos)
        .Method("SetSelectIndex", static_cast<void (MyUITab::*)(int)>(&MyUITab::SetSelectIndex))
        .Method("ClearIndex", &MyUITab::ClearIndex)
        .Method("ResetNoClick", &MyUITab::ResetNoClick)
        .Method("ResetClickOne", &MyUITab::ResetClickOne)
        .Method("ActiveTab", &MyUITab::ActiveTab)
        .Method("InActiveTab", &MyUITab::InActiveTab);
}

void MyUITab::OnEnable() {
    // Later enables end here, so buttons added after the first one need a call of Layout to be
    // placed and connected.
    if (std::exchange(hasStarted_, true)) return;
    for (const auto& button : buttons)
        if (!button) engine::Log::Error(" MyUITab 的 button 为空 , gameobject:" + Name());
    Layout(false);
}

bool MyUITab::IsTab(int index) const {
    return index >= 0 && index < std::ssize(buttons);
}

bool MyUITab::IsHidden(int index) const {
    return std::ranges::find(hideIndexs, index) != hideIndexs.end();
}

UIWidget* MyUITab::ContentOf(int index) const {
    return index >= 0 && index < std::ssize(contents) ? contents[static_cast<std::size_t>(index)].Get() : nullptr;
}

// ---- Places ----

engine::Vector2 MyUITab::GetTabSize(const UIButton& button) const {
    const auto* widget = isSpaceAddBtnSize ? button.GetNode().GetComponent<UIWidget>() : nullptr;
    // A zero size makes `tabSpace` alone the step from one button to the next.
    if (!widget) return {};
    return {static_cast<float>(widget->width()), static_cast<float>(widget->height())};
}

void MyUITab::Layout(bool selectFirst) {
    if (direction != eDefault) {
        // Read anew at each layout, even from a hidden button. When tab 0 is hidden it keeps its
        // position, and the first visible tab moves there.
        if (!buttons.empty() && buttons[0]) firstTabPos = buttons[0]->GetTransform().LocalPosition();
        if (isUseDefaultPading) tabSpace = direction == eVertical ? verticalPadding : horizontalPadding;
        if (isSetPos) PlaceButtons(selectFirst);
    }
    // The loop walks a copy, so a change to `buttons` meanwhile can't invalidate it.
    for (const auto& button : std::vector(buttons))
        if (button) UIEventListener::Get(button->GetNode()).RegistonClick({this, &MyUITab::OnTabClick});
}

void MyUITab::PlaceButtons(bool selectFirst) {
    // `place` moves on by size and space after each active button; inactive ones leave no gap. In
    // a row from x = 0 with buttons 100 wide and a space of 10, they land at 0, 110 and 220. A
    // column goes down, so y shrinks.
    engine::Vector3 place = firstTabPos;
    int first = -1;
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const UIButton* button = buttons[i].Get();
        if (!button || !button->GetNode().ActiveSelf()) continue;
        engine::Transform& transform = button->GetTransform();
        if (first < 0) {
            first = static_cast<int>(i);
            transform.SetLocalPosition(place);
        } else {
            // The first button takes the whole of `firstTabPos`; the others keep their own depth.
            transform.SetLocalPosition({place.x, place.y, transform.LocalPosition().z});
        }
        const engine::Vector2 size = GetTabSize(*button);
        if (direction == eVertical)
            place.y -= size.y + static_cast<float>(tabSpace);
        else
            place.x += size.x + static_cast<float>(tabSpace);
    }
    // Comes after the loop because the handler it calls may change the buttons.
    if (selectFirst && first >= 0) SetSelectIndex(first);
}

// ---- The selection ----

void MyUITab::SetSelectIndex(int index) {
    // ResetNoClick and ResetClickOne set `curIndex` to -1 beforehand to get past this check.
    if (index == curIndex) return;
    lastIndex_ = curIndex;
    // An index past the end becomes 0, while a negative one stays and selects nothing. With three
    // buttons, 5 gives 0 and -1 gives -1.
    curIndex = index < std::ssize(buttons) ? index : 0;
    if (!isSetPos || !isDelaySetBtnState) SetCurIndexBtnEnable(true);
    // The handler may destroy this bar, so the handle is asked before members are touched again.
    const engine::Handle<MyUITab> self = this;
    selectHandler(selectHandlerId, curIndex);
    if (self) ReportClick();
}

void MyUITab::SetSelectIndex(int index, bool notifyIfSame) {
    if (index != curIndex)
        SetSelectIndex(index);
    else if (notifyIfSame)
        selectHandler(selectHandlerId, index);
}

// Also runs for selections made by code, not just for clicks. It reads `curIndex` afresh, so it
// reports what the handler left selected.
void MyUITab::ReportClick() const {
    if (!IsTab(curIndex)) return;
    const UIButton* button = buttons[static_cast<std::size_t>(curIndex)].Get();
    if (!button) return;
    const engine::Vector3 place = button->GetTransform().Position();
    onButtonClick(place.x, place.y);
}

void MyUITab::SetCurIndexBtnEnable(bool apply) {
    if (!apply) {
        // Just the index goes back: in the delayed mode the buttons and contents haven't changed
        // yet. If nothing was selected before, it becomes 0.
        curIndex = IsTab(lastIndex_) ? lastIndex_ : 0;
        return;
    }
    for (int i = 0; i < std::ssize(buttons); ++i)
        if (UIButton* button = buttons[static_cast<std::size_t>(i)].Get(); button && !IsHidden(i))
            button->SetIsEnabled(i != curIndex);
    // A selection without a content of its own leaves the contents alone: with three buttons and
    // two contents, tab 2 keeps the present one in view. An index of -1 passes and hides them all.
    if (curIndex >= std::ssize(contents)) return;
    for (int i = 0; i < std::ssize(contents); ++i)
        if (UIWidget* content = ContentOf(i); content && !IsHidden(i)) content->GetNode().SetActive(i == curIndex);
}

void MyUITab::ResetNoClick() {
    curIndex = -1;
    // The handler is set aside for the call, but `onButtonClick` still hears of the selection.
    const TabSelectHandler kept = std::exchange(selectHandler, nullptr);
    SetSelectIndex(0);
    selectHandler = kept;
}

void MyUITab::ResetClickOne() {
    curIndex = -1;
    SetSelectIndex(0);
}

void MyUITab::OnTabClick(engine::Node* node, int /*id*/) {
    if (!EnableSelect) return engine::Log::Info(Name() + " EnableSelect = False");
    const engine::Handle<UIButton> button = node ? node->GetComponent<UIButton>() : nullptr;
    const auto found = button ? std::ranges::find(buttons, button) : buttons.end();
    // A node that is no button of this bar gives -1, which clears the selection.
    SetSelectIndex(found == buttons.end() ? -1 : static_cast<int>(found - buttons.begin()));
}

// ---- Single tabs ----

void MyUITab::InActiveTab(int index) {
    if (!IsTab(index) || IsHidden(index)) return;
    hideIndexs.push_back(index);
    if (const auto& button = buttons[static_cast<std::size_t>(index)]) button->GetNode().SetActive(false);
    if (UIWidget* content = ContentOf(index)) content->GetNode().SetActive(false);
    // The button has to be inactive by now, or PlaceButtons would count it. If tab 0 of three was
    // selected and gets hidden, a bar that places its buttons moves tab 1 to the first place and
    // selects it.
    Layout(index == curIndex);
}

void MyUITab::ActiveTab(int index) {
    if (!IsTab(index) || !IsHidden(index)) return;
    std::erase(hideIndexs, index);
    if (UIButton* button = buttons[static_cast<std::size_t>(index)].Get()) {
        // Active before the layout below, so that the tab gets its place in the row again.
        button->GetNode().SetActive(true);
        button->SetIsEnabled(index != curIndex);
    }
    if (UIWidget* content = ContentOf(index)) content->GetNode().SetActive(index == curIndex);
    Layout(false);
}

void MyUITab::Destory() {
    // The clicks are disconnected before the list is cleared, since the buttons can't be reached
    // through it afterwards.
    for (const auto& button : buttons)
        if (button) UIEventListener::Get(button->GetNode()).RemoveonClick({this, &MyUITab::OnTabClick});
    buttons.clear();
    contents.clear();
    selectHandler = nullptr;
}

}  // namespace ui
