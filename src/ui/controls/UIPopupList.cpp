/*
 * Keeps a popup list's items and picked value, and runs an open list until it closes; Show, in
 * UIPopupListShow.cpp, builds the widgets. The statics current and child_ are shared by all
 * popups, so one list is open at a time, and IsMine tells whether it belongs to this one. A pick
 * goes from OnItemPress through CloseSelf to Set, and from there to TriggerCallbacks. OnEnable
 * first moves the fields of older templates into the newer ones, and Start then tells the stored
 * value.
 */
#include "ui/controls/UIPopupList.h"

#include <algorithm>

#include "engine/host/Key.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Time.h"
#include "ui/event/RealTime.h"
#include "ui/event/UIEventListener.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"
#include "ui/label/UILabel.h"
#include "ui/panel/UIPanel.h"
#include "ui/sprite/UI2DSprite.h"
#include "ui/sprite/UIAtlas.h"
#include "ui/tween/Tweens.h"
#include "ui/widget/UIMath.h"

namespace ui {

namespace Key = engine::Key;

// itemData is not registered here, so a stored list can have texts without data. AddItem,
// RemoveItem and data() therefore all allow for itemData being shorter than items.
ENGINE_DEFINE(UIPopupList, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UIPopupList") {
    type.Stored("atlas", &UIPopupList::atlas)
        .Stored("bitmapFont", &UIPopupList::bitmapFont)
        .Stored("trueTypeFont", &UIPopupList::trueTypeFont)
        .Stored("fontSize", &UIPopupList::fontSize)
        .Stored("fontStyle", &UIPopupList::fontStyle)
        .Stored("backgroundSprite", &UIPopupList::backgroundSprite)
        .Stored("highlightSprite", &UIPopupList::highlightSprite)
        .Stored("background2DSprite", &UIPopupList::background2DSprite)
        .Stored("highlight2DSprite", &UIPopupList::highlight2DSprite)
        .Stored("position", &UIPopupList::position)
        .Stored("alignment", &UIPopupList::alignment)
        .Stored("items", &UIPopupList::items)
        .Stored("padding", &UIPopupList::padding)
        .Stored("textColor", &UIPopupList::textColor)
        .Stored("backgroundColor", &UIPopupList::backgroundColor)
        .Stored("highlightColor", &UIPopupList::highlightColor)
        .Stored("isAnimated", &UIPopupList::isAnimated)
        .Stored("isLocalized", &UIPopupList::isLocalized)
        .Stored("separatePanel", &UIPopupList::separatePanel)
        .Stored("overlap", &UIPopupList::overlap)
        .Stored("openOn", &UIPopupList::openOn)
        .Stored("onChange", &UIPopupList::onChange)
        .Stored("mSelectedItem", &UIPopupList::mSelectedItem)
        .Stored("keepValue", &UIPopupList::keepValue)
        .Stored("evenReceiver", &UIPopupList::evenReceiver)
        .Stored("functionName", &UIPopupList::functionName)
        .Stored("textScale", &UIPopupList::textScale)
        .Stored("font", &UIPopupList::font)
        .Stored("textLabel", &UIPopupList::textLabel)
        .Method("OnClick", &UIPopupList::OnClick)
        .Method("OnDoubleClick", &UIPopupList::OnDoubleClick)
        .Method("OnNavigate", &UIPopupList::OnNavigate)
        .Method("OnKey", &UIPopupList::OnKey)
        .Method("OnSelect", &UIPopupList::OnSelect)
        .Method("OnLocalize", &UIPopupList::OnLocalize)
        .Method("Show", &UIPopupList::Show)
        .Static("Close", &UIPopupList::Close)
        .Method("CloseSelf", &UIPopupList::CloseSelf)
        .Method("Clear", &UIPopupList::Clear)
        .Method("TriggerCallbacks", &UIPopupList::TriggerCallbacks);
}

// CloseSelf clears current, so the fade time after closing counts as open just while current is
// set again, as TriggerCallbacks does while it tells.
bool UIPopupList::isOpen() {
    return current && (child_ || fadeOutComplete_ > RealTime::time());
}

void UIPopupList::Close() {
    if (!isOpen()) return;
    current->CloseSelf();
    // Needed where CloseSelf returned early because no list node was left, as during callbacks in
    // the fade time.
    current = nullptr;
}

// ---- Items ----

void UIPopupList::Clear() {
    items.clear();
    itemData.clear();
}

void UIPopupList::AddItem(const std::string& text, engine::Value data) {
    // Brings the data level with the texts before both grow. With three stored items and no data,
    // three empty values go in first, so the new data lands at index 3 beside its text.
    itemData.resize(items.size());
    items.push_back(text);
    itemData.push_back(std::move(data));
}

// Removes the first match alone; a duplicate further on stays. Unknown text changes nothing.
void UIPopupList::RemoveItem(const std::string& text) {
    const auto index = std::ranges::find(items, text) - items.begin();
    if (index == std::ssize(items)) return;
    items.erase(items.begin() + index);
    if (index < std::ssize(itemData)) itemData.erase(itemData.begin() + index);
}

// Finds the first entry with equal data. An item past the end of itemData cannot be found this
// way.
void UIPopupList::RemoveItemByData(const engine::Value& data) {
    const auto index = std::ranges::find(itemData, data) - itemData.begin();
    if (index == std::ssize(itemData)) return;
    itemData.erase(itemData.begin() + index);
    if (index < std::ssize(items)) items.erase(items.begin() + index);
}

// ---- The value ----

void UIPopupList::Set(const std::string& text, bool notify) {
    // An unchanged value is not told again, and an empty one is stored without telling anybody.
    if (mSelectedItem == text) return;
    mSelectedItem = text;
    if (mSelectedItem.empty()) return;
    if (notify) TriggerCallbacks();
    // Forgetting the value lets the same item be told twice in a row: the next pick of "A" is
    // compared with an empty text. With keepValue on, that second pick ends at the first line.
    if (!keepValue) mSelectedItem.clear();
}

// Looks the value up by its text, so among duplicates the data of the first one counts. The result
// is an empty Value where the text is not an item or has no data.
engine::Value UIPopupList::data() const {
    const auto index = std::ranges::find(items, mSelectedItem) - items.begin();
    return index < std::ssize(items) && index < std::ssize(itemData) ? itemData[static_cast<std::size_t>(index)]
                                                                     : engine::Value();
}

void UIPopupList::TriggerCallbacks() {
    // A callback may call Set on this popup. The value then changes, but no second round of
    // callbacks starts inside the first.
    if (executing_) return;
    const Scoped executing(executing_, true);
    // Lets callbacks read from current which popup is speaking, since CloseSelf has cleared it
    // before a pick is told.
    const Scoped<engine::Handle<UIPopupList>> telling(current, this);
    engine::Guard(*this, "onSelectionChange", [&] { onSelectionChange(mSelectedItem); });
    // The older message goes out only where onChange has no valid listener, so the two ways never
    // both run.
    if (EventDelegate::IsValid(onChange))
        EventDelegate::ExecuteAll(onChange);
    else if (evenReceiver && !functionName.empty())
        evenReceiver->SendMessage(functionName, mSelectedItem);
}

// ---- Fonts ----

bool UIPopupList::isColliderEnabled() const {
    const engine::Component* collider = FindCollider(&GetNode());
    return collider && collider->IsEnabled();
}

int UIPopupList::activeFontSize() const {
    return trueTypeFont || !bitmapFont ? fontSize : bitmapFont->defaultSize();
}

// Multiplied by activeFontSize this gives the line height, which is fontSize: a bitmap font of
// default size 20 with fontSize 30 has scale 1.5, and 20 * 1.5 = 30. A true type font already
// reports fontSize, so its scale is 1.
float UIPopupList::activeFontScale() const {
    const int size = trueTypeFont || !bitmapFont ? 0 : bitmapFont->defaultSize();
    return size > 0 ? static_cast<float>(fontSize) / static_cast<float>(size) : 1;
}

engine::Object* UIPopupList::ambigiousFont() const {
    if (trueTypeFont) return trueTypeFont.Get();
    return bitmapFont ? bitmapFont.Get() : font.Get();
}

void UIPopupList::SetAmbigiousFont(engine::Object* newFont) {
    auto* dynamic = dynamic_cast<engine::Font*>(newFont);
    auto* bitmap = dynamic_cast<UIFont*>(newFont);
    // Null or an object of another kind leaves the fonts as they were.
    if (!dynamic && !bitmap) return;
    trueTypeFont = dynamic;
    bitmapFont = bitmap;
    // Otherwise the next OnEnable could put the older font back over the new one.
    font = nullptr;
}

// ---- Life ----

void UIPopupList::OnEnable() {
    // Each step below empties the older field it has read, so enabling again does not convert
    // twice.
    if (EventDelegate::IsValid(onChange)) {
        evenReceiver = nullptr;
        functionName.clear();
    }
    if (UIFont* older = font.Get()) {
        if (older->isDynamic()) {
            trueTypeFont = older->dynamicFont();
            fontStyle = older->dynamicFontStyle();
        } else if (!bitmapFont) {
            bitmapFont = older;
        }
        font = nullptr;
    }
    if (textScale != 0) {
        // textScale was relative to the bitmap font: default size 20 and scale 1.5 give 30.
        // Without a bitmap font the size becomes 16.
        fontSize = bitmapFont ? UIMath::RoundToEven(static_cast<float>(bitmapFont->defaultSize()) * textScale) : 16;
        textScale = 0;
    }
    // Comes after the size, which still needs bitmapFont. A dynamic one is then replaced by the
    // font behind it.
    if (!trueTypeFont && bitmapFont && bitmapFont->isDynamic()) {
        trueTypeFont = bitmapFont->dynamicFont();
        bitmapFont = nullptr;
    }
}

void UIPopupList::Start() {
    if (std::exchange(started_, true)) return;
    // The label has to be listening before Set below tells the stored value, or it would miss it.
    if (textLabel) {
        EventDelegate show(textLabel.Get(), "SetCurrentSelection");
        show.m_userID = s_DicTextLabelChange.Find(textLabel->GetNode());
        EventDelegate::Add(onChange, show, false);
        textLabel = nullptr;
    }
    // Emptied first because Set ignores a text equal to the current one. With keepValue on, a
    // stored "Easy" is thus told once at the start; with it off, the stored value is dropped.
    const std::string first = std::exchange(mSelectedItem, {});
    if (keepValue) Set(first, true);
}

void UIPopupList::Update() {
    if (!IsMine()) return;
    if (UICamera::selectedObject() != selection_.Get()) return CloseSelf();
    auto* way = highlight_ ? highlight_->GetNode().GetComponent<TweenPosition>() : nullptr;
    // While the list folds out, the label's target can differ from where the highlight was sent,
    // so a sliding highlight gets its goal anew each frame.
    if (way && way->IsEnabled() && highlightedLabel_) way->to = GetHighlightPosition();
}

void UIPopupList::OnDisable() {
    CloseSelf();
}

void UIPopupList::OnSelect(bool isSelected) {
    if (!isSelected) CloseSelf();
}

void UIPopupList::OnLocalize() {
    if (isLocalized) TriggerCallbacks();
}

// ---- What people do ----

void UIPopupList::OnClick() {
    // The click that belongs to the opening frame must not pick an item at once.
    if (openFrame_ == engine::Time::FrameCount()) return;
    // child_ is shared: with its own list open, a click picks the highlighted item, and with
    // another popup's list open it does nothing.
    if (child_) {
        if (IsMine() && highlightedLabel_) OnItemPress(&highlightedLabel_->GetNode(), true, 0);
        return;
    }
    if (openOn == PopupOpenTrigger::eClickOrTap ||
        (openOn == PopupOpenTrigger::eRightClick && UICamera::currentTouchID == -2))
        Show();
}

void UIPopupList::OnDoubleClick() {
    if (openOn == PopupOpenTrigger::eDoubleClick) Show();
}

void UIPopupList::OnItemHover(Node* node, bool isOver, int /*id*/) {
    if (isOver && node) Highlight(node->GetComponent<UILabel>(), false);
}

void UIPopupList::OnItemPress(Node* node, bool isPressed, int /*id*/) {
    if (!isPressed || !node) return;
    const engine::Handle<UIPopupList> self = this;
    Highlight(node->GetComponent<UILabel>(), true);
    // Copied before closing, since the label's node goes away with the list. It is the item's own
    // text, not its translation.
    const std::string picked = UIEventListener::Get(*node).parameter;
    // Closed first: whoever hears of it may open another list.
    CloseSelf();
    // Closing may have ended this popup too, hence the handle.
    if (self) Set(picked, true);
}

void UIPopupList::OnNavigate(int key) {
    if (!IsEnabled() || !IsMine() || labelList_.empty()) return;
    const int step = key == Key::Down ? 1 : key == Key::Up ? -1 : 0;
    if (step == 0) return;
    const auto found = std::ranges::find(labelList_, highlightedLabel_);
    const auto index = found == labelList_.end() ? 0 : found - labelList_.begin();
    // Stops at both ends instead of wrapping: on the last of three items, Down gives 2 + 1 = 3,
    // held at 2, and nothing moves. Without a known highlight, counting starts at item 0.
    const auto next = std::clamp<std::ptrdiff_t>(index + step, 0, std::ssize(labelList_) - 1);
    if (next != index) Highlight(labelList_[static_cast<std::size_t>(next)].Get(), false);
}

void UIPopupList::OnKey(int key) {
    if (!IsEnabled() || !IsMine() || !UICamera::current) return;
    if (key == UICamera::current->cancelKey0 || key == UICamera::current->cancelKey1) CloseSelf();
}

// ---- Highlight ----

engine::Vector3 UIPopupList::GetHighlightPosition() const {
    const engine::Vector4 border = highlight_->GetBorder() * (atlas ? atlas->pixelSize() : 1);
    // While the list folds out, the label is on its way to its place.
    const auto* way = highlightedLabel_->GetNode().GetComponent<TweenPosition>();
    const Vector3 place = way && way->IsEnabled() ? way->to : highlightedLabel_->GetTransform().LocalPosition();
    // Moves out by the left and top border so that the frame surrounds the text. With borders of 3
    // and 5, a label at (10, -8, -1) puts the highlight at (7, -3, 0).
    return place + Vector3{-border.x, border.w, 1};
}

void UIPopupList::Highlight(UILabel* label, bool instant) {
    if (!highlight_ || !label) return;
    // Set before the position is asked for, as GetHighlightPosition reads it.
    highlightedLabel_ = label;
    const Vector3 place = GetHighlightPosition();
    if (instant || !isAnimated) return highlight_->GetTransform().SetLocalPosition(place);
    constexpr float kSeconds = 0.1f;
    if (auto* way = TweenPosition::Begin(highlight_->GetNode(), kSeconds, place)) way->method = TweenMethod::eEaseOut;
}

// ---- Closing ----

namespace {

// Waits on the interface's clock, so a faded list also goes away while game time stands still.
engine::Routine EndFadedList(engine::Handle<engine::Node> list, double time) {
    engine::Until faded([time] { return RealTime::time() >= time; });
    co_await faded;
    engine::Destroy(list);
}

void FadeOut(engine::Node& list, float seconds) {
    for (UIWidget* widget : list.GetComponentsInChildren<UIWidget>()) {
        engine::Color color = widget->color();
        color.a = 0;
        if (auto* fade = TweenColor::Begin(widget->GetNode(), seconds, color)) fade->method = TweenMethod::eEaseOut;
    }
}

}  // namespace

// Does nothing unless the open list is this popup's, so it may be called at any time. The shared
// state is cleared before the widgets fade, which lets another list open meanwhile.
void UIPopupList::CloseSelf() {
    if (!IsMine()) return;
    constexpr float kFadeSeconds = 0.15f, kRestSeconds = 0.1f;
    const engine::Handle<Node> list = std::exchange(child_, nullptr);
    const engine::Handle<UIBasicSprite> background = std::exchange(background_, nullptr);
    selection_ = nullptr;
    highlight_ = nullptr;
    highlightedLabel_ = nullptr;
    labelList_.clear();
    current = nullptr;
    fadeOutComplete_ = RealTime::time() + (isAnimated ? kFadeSeconds : kRestSeconds);
    // Without animation the list goes at once; the 0.1 seconds then only count in isOpen.
    if (!isAnimated || !background) return engine::Destroy(list);
    FadeOut(*list, kFadeSeconds);
    // A fading list must not take touches meant for what lies beneath it.
    for (UIWidget* widget : list->GetComponentsInChildren<UIWidget>())
        if (engine::Component* collider = FindCollider(&widget->GetNode())) collider->SetEnabled(false);
    // Run by the background, a part of the list itself, because OnDisable closes too, when this
    // popup is going off.
    background->StartRoutine(EndFadedList(list, fadeOutComplete_));
}

}  // namespace ui
