/*
 * Opens a popup list: Show checks that it can, selects a source, and then makes the list node,
 * finds its place, builds the widgets and moves the whole into position. The order is fixed, since
 * each step uses what the one before left: child_, then depth and direction in Place, then the
 * size of background_. Widgets are laid out from the list's top left corner with y falling, at
 * their final places, and Animate then starts them elsewhere and lets them run back.
 */
#include <algorithm>

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/controls/UIPopupList.h"
#include "ui/event/UIEventListener.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"
#include "ui/label/UILabel.h"
#include "ui/language/Localization.h"
#include "ui/panel/UIPanel.h"
#include "ui/sprite/UI2DSprite.h"
#include "ui/sprite/UISprite.h"
#include "ui/tween/Tweens.h"
#include "ui/widget/UIMath.h"

// How a popup list opens: its widgets, their places, and how they appear.
namespace ui {
namespace {

constexpr float kOpenSeconds = 0.15f;

void EaseOut(UITweener* tween) {
    if (tween) tween->method = TweenMethod::eEaseOut;
}

// The widget's present colour is the goal, so it must have its final colour before this is called.
void AnimateColor(UIWidget& widget) {
    const engine::Color color = widget.color();
    widget.SetColor({color.r, color.g, color.b, 0});
    EaseOut(TweenColor::Begin(widget.GetNode(), kOpenSeconds, color));
}

// Only y is animated. The present position is the goal, so the layout has to be finished first.
void AnimatePosition(UIWidget& widget, float startY) {
    engine::Transform& transform = widget.GetTransform();
    const engine::Vector3 end = transform.LocalPosition();
    transform.SetLocalPosition({end.x, startY, end.z});
    EaseOut(TweenPosition::Begin(widget.GetNode(), kOpenSeconds, end));
}

/// From the height of one line on.
void AnimateScale(UIWidget& background, float lineHeight, bool isAbove) {
    const float height = static_cast<float>(background.height());
    engine::Transform& transform = background.GetTransform();
    // A background 100 high with a first line of 25 starts at a scale of 0.25.
    transform.SetLocalScale({1, lineHeight / height, 1});
    EaseOut(TweenScale::Begin(background.GetNode(), kOpenSeconds, engine::kOne));
    // The pivot is at the top, so scaling alone would grow downwards. Above the widget the lower
    // edge has to rest: with 100 and 25 the top starts 75 lower and rises as the height grows.
    if (isAbove) AnimatePosition(background, transform.LocalPosition().y - height + lineHeight);
}

}  // namespace

// child_ is shared, so a list open on another popup prevents this one too. One that merely fades
// does not, as CloseSelf has let go of it. A missing sprite is drawn from the atlas, so without an
// atlas both sprites are needed.
bool UIPopupList::CanOpen() const {
    const bool hasPictures = atlas || (background2DSprite && highlight2DSprite);
    return IsActiveAndEnabled() && !child_ && isValid() && hasPictures && !items.empty();
}

bool UIPopupList::ChooseSource() {
    Node* over = UICamera::hoveredObject();
    const engine::Handle<Node> selected = over ? over : &GetNode();
    UICamera::SetSelectedObject(selected.Get());
    // Read back instead of taken from the request, because Update closes the list as soon as the
    // selected object differs from selection_.
    selection_ = source = UICamera::selectedObject();
    if (!source) engine::Log::Error("Popup list needs a source System.Object...");
    return static_cast<bool>(source);
}

void UIPopupList::Show() {
    // A second Show while this popup's list is open ends here and closes it.
    if (!CanOpen()) return OnSelect(false);
    if (!ChooseSource()) return;
    // Whoever heard of the selection may have changed anything.
    if (!CanOpen()) return;
    // OnClick compares this, so that a click in the same frame does not pick an item.
    openFrame_ = engine::Time::FrameCount();
    if (!panel_) panel_ = UIPanel::Find(GetTransform());
    if (!panel_) return;
    MakeList();
    Place place = FindPlace(*panel_);
    Build(place);
    PutInPlace(*panel_, place);
}

void UIPopupList::MakeList() {
    child_ = UITools::AddChild(&panel_->GetNode(), GetNode().layer);
    child_->name = "Drop-down List";
    // Together with child_ this makes IsMine true, on which Update, the keys and CloseSelf depend.
    current = this;
    // Without a panel of its own the list is drawn among the widgets of the popup's panel, and
    // FindPlace picks depths above theirs.
    if (!separatePanel) return;
    constexpr int kAboveEverything = 1000000;
    auto* own = child_->AddComponent<UIPanel>();
    own->SetDepth(kAboveEverything);
    own->SetSortingOrder(panel_->sortingOrder());
}

UIPopupList::Place UIPopupList::FindPlace(UIPanel& panel) {
    Place place;
    engine::Transform& space = panel.GetTransform();
    const engine::Camera* camera = panel.anchorCamera();
    // Opened by code for some other node, the list starts at the last pointer position, a point
    // with min equal to max. Otherwise it attaches to the bounds of this popup's widgets. Both are
    // in the panel's space.
    if (openOn == PopupOpenTrigger::eManual && selection_ != &GetNode() && camera) {
        const engine::Vector2 finger = UICamera::lastEventPosition();
        place.min = place.max = space.InverseTransformPoint(camera->ScreenToWorldPoint({finger.x, finger.y, 0}));
    } else {
        const engine::Bounds bounds = UIMath::CalculateRelativeWidgetBounds(&space, &GetTransform());
        place.min = bounds.Min();
        place.max = bounds.Max();
    }
    place.min.z = 0;
    // Placed here for now to learn the world position, which also decides the direction below.
    // PutInPlace sets the final one.
    child_->GetTransform().SetLocalPosition(place.min);
    startingPosition = child_->GetTransform().Position();
    place.depth = separatePanel ? 0 : UITools::CalculateNextDepth(&panel.GetNode());

    UICamera* drawer = UICamera::FindCameraForLayer(selection_->layer);
    const engine::Camera* eye = drawer ? drawer->cachedCamera() : nullptr;
    const bool isLow = eye && eye->WorldToViewportPoint(startingPosition).y < 0.5f;
    // With eAuto a start at viewport height 0.3 opens upwards and one at 0.7 downwards. Without a
    // camera it opens downwards.
    place.isAbove = position == PopupPosition::eAbove || (position == PopupPosition::eAuto && isLow);
    return place;
}

UIBasicSprite* UIPopupList::AddPicture(engine::Sprite* sprite, const std::string& name, int depth, Color color) {
    UIBasicSprite* picture = nullptr;
    if (sprite) {
        auto* flat = UITools::AddWidget<UI2DSprite>(*child_, depth);
        flat->SetSprite2D(sprite);
        picture = flat;
    } else {
        picture = UITools::AddSprite(*child_, atlas.Get(), name, depth);
    }
    // Layout, highlight and scaling all count from the top left corner.
    picture->SetRawPivot(Pivot::eTopLeft);
    picture->SetColor(color);
    return picture;
}

UILabel* UIPopupList::AddLabel(const std::string& text, int index, int depth, Vector3 place) {
    auto* label = UITools::AddWidget<UILabel>(*child_, depth);
    label->GetNode().name = std::to_string(index);
    label->SetRawPivot(Pivot::eTopLeft);
    label->SetAmbigiousFont(trueTypeFont ? static_cast<engine::Object*>(trueTypeFont.Get()) : bitmapFont.Get());
    label->SetFontSize(fontSize);
    label->SetFontStyle(fontStyle);
    label->SetText(isLocalized ? Localization::Get(text) : text);
    label->SetColor(textColor);
    label->GetTransform().SetLocalPosition(place);
    // Free size for now, so that Build can measure the full width of each text.
    label->SetOverflowMethod(LabelOverflow::eResizeFreely);
    label->SetAlignment(alignment);

    UIEventListener& listener = UIEventListener::Get(label->GetNode());
    listener.RegistonHover({this, &UIPopupList::OnItemHover});
    listener.RegistOnPress({this, &UIPopupList::OnItemPress});
    // The untranslated item, which OnItemPress hands to Set; the value therefore does not depend
    // on the language.
    listener.parameter = text;
    return label;
}

// Takes the step from label to label as height, so that neighbouring areas meet without a gap.
// With a line of 20 and padding of 4 the height is 24 and the centre -10: the area reaches from 2
// to -22, and that of the next label, 24 lower, begins at -22.
void UIPopupList::FitTouchArea(UILabel& label, float width, float height) {
    Node& node = label.GetNode();
    label.autoResizeBoxCollider = false;
    UITools::AddWidgetCollider(node);
    const engine::Vector2 center{width / 2, -(height - padding.y) / 2}, size{width, height};
    // The size goes to whichever kind of collider the node has.
    if (auto* solid = node.GetComponent<engine::BoxCollider>()) {
        solid->center = {center.x, center.y, 0};
        solid->size = {size.x, size.y, 1};
    } else if (auto* flat = node.GetComponent<engine::BoxCollider2D>()) {
        flat->offset = center;
        flat->size = size;
    } else if (auto* quick = node.GetComponent<render::BoxCollider2DQuick>()) {
        quick->offset = center;
        quick->size = size;
    }
}

void UIPopupList::Build(Place& place) {
    const float covered = static_cast<float>(overlap);
    background_ = AddPicture(background2DSprite.Get(), backgroundSprite, place.depth, backgroundColor);
    const engine::Vector4 border = background_->GetBorder();
    background_->GetTransform().SetLocalPosition({0, place.isAbove ? 2 * border.y - covered : covered, 0});
    highlight_ = AddPicture(highlight2DSprite.Get(), highlightSprite, place.depth + 1, highlightColor);
    const engine::Vector4 frame = highlight_->GetBorder();

    // A value that is no longer an item is dropped without telling, and the first item gets the
    // highlight instead.
    if (std::ranges::find(items, mSelectedItem) == items.end()) mSelectedItem.clear();
    const float line = static_cast<float>(activeFontSize()) * activeFontScale(), step = line + padding.y;
    const float left = border.x + padding.x;
    float y = place.isAbove ? border.y - padding.y - covered : -padding.y - border.y + covered;
    float height = 2 * border.y + padding.y, width = 0;
    for (std::size_t i = 0; i < items.size(); ++i, y -= step, height += step) {
        UILabel* label = AddLabel(items[i], static_cast<int>(i), place.depth + 2, {left, y, -1});
        width = std::max(width, label->printedSize().x);
        labelList_.emplace_back(label);
        // Where the picked text occurs more than once, the last of them keeps the highlight.
        if (items[i] == mSelectedItem || (i == 0 && mSelectedItem.empty())) Highlight(label, true);
    }

    // The list is at least as wide as the widget: for 200 with a left margin of 10 the texts get
    // 180, and the background adds 20 again.
    width = std::max(width, place.max.x - place.min.x - 2 * left);
    for (const auto& label : labelList_) {
        FitTouchArea(*label, width, step);
        // All widths are known now, so the labels change from free size to a common fixed one.
        label->SetOverflowMethod(LabelOverflow::eShrinkContent);
        label->SetWidth(UIMath::RoundToEven(width));
    }
    // Doubled because the border lies on both sides; GetHighlightPosition shifts by one of them.
    const float pixel = 2 * (atlas ? atlas->pixelSize() : 1);
    background_->SetDimensions(UIMath::RoundToEven(width + 2 * left), UIMath::RoundToEven(height));
    highlight_->SetDimensions(UIMath::RoundToEven(width + frame.x * pixel),
                              UIMath::RoundToEven(line + frame.w * pixel));
    // y now stands one step below the last label. For the same three items opening upwards it is
    // -70, so the start is 20 - 70 - 6 = -56, one line above the background's lower edge at -76.
    if (isAnimated) Animate(place, line + y - border.y);
}

void UIPopupList::Animate(const Place& place, float bottom) {
    AnimateColor(*background_);
    const float timeScale = engine::Time::TimeScale();
    // In strong slow motion only the background fades in, and the rest stands in place at once. A
    // time scale of 0 still gets the full animation.
    if (timeScale != 0 && timeScale < 0.1f) return;
    // Labels and highlight spread from the edge next to the widget: the lower one when opening
    // upwards, else the top.
    const float start = place.isAbove ? bottom : 0;
    std::vector<UIWidget*> moved{highlight_.Get()};
    for (const auto& label : labelList_) moved.push_back(label.Get());
    for (UIWidget* widget : moved) {
        AnimateColor(*widget);
        AnimatePosition(*widget, start);
    }
    const float line = static_cast<float>(activeFontSize()) * activeFontScale();
    AnimateScale(*background_, line + 2 * background_->GetBorder().y, place.isAbove);
}

void UIPopupList::PutInPlace(UIPanel& panel, const Place& place) {
    const float width = static_cast<float>(background_->width()), height = static_cast<float>(background_->height());
    const float covered = static_cast<float>(overlap);
    engine::Transform& list = child_->GetTransform();
    Vector3 corner = place.min;
    // Puts the background's lower edge on the widget's top, less the overlap. With height 88,
    // border 6, no overlap and a top at 50, the list goes to 126; Build set the background 12
    // higher, so it spans 138 down to 50.
    if (place.isAbove) corner.y = place.max.y + height - 2 * background_->GetBorder().y;
    if (panel.clipping() != ClipMode::eNone) {
        // Lower edge of the background in the panel's space, as the list would lie without
        // correction. In a panel that clips, the offset for this rectangle is added to the corner.
        const float bottom = place.isAbove ? place.max.y - covered : place.min.y + covered - height;
        corner += panel.CalculateConstrainOffset({place.min.x, bottom}, {place.min.x + width, bottom + height});
    }
    list.SetLocalPosition({static_cast<float>(UIMath::RoundToEven(corner.x)),
                           static_cast<float>(UIMath::RoundToEven(corner.y)), corner.z});
}

}  // namespace ui
