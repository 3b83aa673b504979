/*
 * Sets the scale of the interface's root and works out where the screen's edges lie in its units.
 * ApplyPixelAdapt picks the side that is fixed, and SizeInUnits derives the other from the current
 * pixels, so the root has to be scaled before anchors are placed. MoveAnchors puts the results
 * into UIScreenEdges, and calls CsCallLuaMgr::UpdateAnchors last, when they are all current.
 */
#include "ui/show/ScreenAnchors.h"

#include <cmath>
#include <string>

#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "engine/host/Screen.h"
#include "engine/strings/Convert.h"
#include "platform/phone/ScreenAdapter.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/show/UIScreenEdges.h"
#include "ui/widget/UIView.h"

namespace ui {
namespace {

using engine::Vector2;
using engine::Screen::Height;
using engine::Screen::Width;
using platform::ScreenAdapter;
using script::CsCallLuaMgr;

/// The screen in units of the interface.
Vector2 SizeInUnits(const UIRoot& root) {
    // 2400 x 1080 pixels give 1600 x 720 units at a manualHeight of 720, or 1280 x 576 at a
    // manualWidth of 1280. Callers rule out a size of zero, by which this would divide.
    const auto width = static_cast<float>(Width()), height = static_cast<float>(Height());
    if (root.fitWidth) {
        const auto units = static_cast<float>(root.manualWidth);
        return {units, height * units / width};
    }
    const auto units = static_cast<float>(root.manualHeight);
    return {width * units / height, units};
}

}  // namespace

void ScreenAnchors::ApplyPixelAdapt() {
    if (!uirootComponent) return;
    UIRoot& root = *uirootComponent;
    const bool fitsWidth = ScreenAdapter::isFitWidth;
    if (fitsWidth) {
        float width = ScreenAdapter::designWidth;
        // The notch is turned from pixels into design units: 90 pixels of 2400 at a design width
        // of 1280 add 48, which makes 1328. More units on the same screen make everything a little
        // smaller.
        if (UIScreenEdges::UseNotchView && client::GameGlobal::ScreenSize.x > 0)
            width += ScreenAdapter::notchHeight * ScreenAdapter::designWidth / client::GameGlobal::ScreenSize.x;
        root.manualWidth = static_cast<int>(std::floor(width));
    }
    root.fitWidth = fitsWidth;
    root.fitHeight = !fitsWidth;
    client::CLog::Info(std::string("PixelAdapt ") + (fitsWidth ? "True " : "False ") +
                       std::to_string(root.manualWidth) + " " + std::to_string(root.manualHeight));
}

// Changes only the scale; the anchors stay until MoveAnchors runs.
void ScreenAnchors::ResetScreenInitInfo() {
    ApplyPixelAdapt();
}

// Sets no flag itself: UIScreenEdges::UseNotchView has to hold its new value before the call.
void ScreenAnchors::SetUseNotchView() {
    if (!uirootComponent) return;
    ApplyPixelAdapt();
    MoveAnchors();
}

void ScreenAnchors::ResetAdaptNode() {
    if (!leftAdaptNode || !rightAdaptNode || Width() <= 0 || Height() <= 0) return;
    const float half = SizeInUnits(*uirootComponent).x / 2;
    leftAdaptNode->GetTransform().SetLocalPosition({-half, 0, 0});
    rightAdaptNode->GetTransform().SetLocalPosition({half, 0, 0});
}

void ScreenAnchors::MoveAnchors() {
    if (!leftAdaptNode || !rightAdaptNode || Width() <= 0 || Height() <= 0) return;
    // Puts both nodes back on the bare edges. The notch is added to the node's position below, and
    // would otherwise pile up with each call.
    ResetAdaptNode();
    FitEventLayer();
    using Edges = UIScreenEdges;
    const Vector2 size = SizeInUnits(*uirootComponent), start = client::GameGlobal::ScreenSize;
    // Units for one pixel of the stored screen size, or of the current width where none is stored:
    // 1600 units over 2400 pixels give about 0.67, and a notch of 90 pixels takes 60.
    const float unit = size.x / (start.x > 0 ? start.x : static_cast<float>(Width()));
    client::CLog::Info("MoveAnchors.GetScreenSize：" + std::to_string(Width()) + "，" + std::to_string(Height()) +
                       "\n原分辨率为：" + engine::ToText(start.x) + "，" + engine::ToText(start.y) + "\n1像素等于：" +
                       engine::ToText(unit) + "单位");

    const float notch = ScreenAdapter::notchHeight * unit;
    // Any other orientation counts as having the notch on the right.
    const bool isLeft = engine::Screen::Orientation() == engine::ScreenOrientation::LandscapeLeft;
    Edges::UIScreenLeft = -size.x / 2;
    Edges::UIScreenRight = size.x / 2;
    Edges::UIScreenTop = size.y / 2;
    Edges::UIScreenBottom = -size.y / 2;
    Edges::UIScreenNotchWidth = notch;
    Edges::Pixel2UI = unit;
    const bool takesLeft = isLeft || Edges::_EditorTestAnchor;
    // Just one of the two edges gives way: with 1600 units and a notch of 60, the left one goes
    // from -800 to -740 while the right one stays at 800.
    Edges::UIScreenLeftWithNotch = Edges::UIScreenLeft + (takesLeft ? notch : 0);
    Edges::UIScreenRightWithNotch = Edges::UIScreenRight - (takesLeft ? 0 : notch);

    engine::Transform& moved = (isLeft ? leftAdaptNode : rightAdaptNode)->GetTransform();
    moved.SetLocalPosition(moved.LocalPosition() + engine::Vector3{isLeft ? notch : -notch, 0, 0});
    CsCallLuaMgr::UpdateAnchors();
}

void ScreenAnchors::FitEventLayer() {
    if (!eventCollider_ || !uirootComponent || Width() <= 0 || Height() <= 0) return;
    const Vector2 size = SizeInUnits(*uirootComponent);
    // Rounded up, so that no strip at the edge stays uncovered: 1599.2 becomes 1600.
    eventCollider_->SetDimensions(static_cast<int>(std::ceil(size.x)), static_cast<int>(std::ceil(size.y)));
    UITools::AddWidgetCollider(eventListener_->GetNode(), true);
}

}  // namespace ui
