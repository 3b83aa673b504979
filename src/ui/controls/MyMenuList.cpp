/*
 * Opens, places and closes a menu by clicks. Opening activates the node, fits the background to
 * the grid's entries and registers for clicks with the touch manager. Each click that counts then
 * goes through OnTouchClick to HandleTouchAt, which keeps the menu, moves it to the finger or
 * closes it. Closing ends the registration, as does destruction.
 */
#include "ui/controls/MyMenuList.h"

#include <algorithm>

#include "core/input/TouchManager.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Camera.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/input/UICamera.h"
#include "ui/layout/UIGrid.h"
#include "ui/sprite/UISprite.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(MyMenuList, StreamDataBehaviour, "UIExtend.List.MyMenuList") {
    type.Stored("myUIGrid", &MyMenuList::myUIGrid)
        .Stored("triggerObj", &MyMenuList::triggerObj)
        .Stored("targetMenu", &MyMenuList::targetMenu)
        .Stored("isAutoCreatePos", &MyMenuList::isAutoCreatePos)
        .Stored("isAutoAdjustBG", &MyMenuList::isAutoAdjustBG)
        .Stored("BG", &MyMenuList::BG)
        .Member("curState", &MyMenuList::curState);
}

void MyMenuList::Show(bool show) {
    GetNode().SetActive(show);
    curState = show;
    if (!show) return UnRegTouchState();
    FitBackground();
    RegisterTouch();
}

void MyMenuList::SetMenuActive(bool show) {
    Show(show);
}

void MyMenuList::SetMenuActiveAt(bool show, float x, float y, float z) {
    Show(show);
    // A menu that closes, or one with a fixed place, isn't moved.
    if (!show || !isAutoCreatePos) return;
    constexpr float kBesideFinger = 4;
    const Vector3 place = ToLocal({x, y, z});
    // The local position is the menu's upper left corner, and y points up: a finger at (100, 50)
    // puts it at (104, 46). A second click on the same spot is thus beside the menu, not on it.
    GetTransform().SetLocalPosition({place.x + kBesideFinger, place.y - kBesideFinger, 0});
}

// ---- Places ----

Vector3 MyMenuList::ToLocal(Vector3 screenPosition) const {
    const engine::Camera* camera = UICamera::mainCamera();
    // Without a camera the position is taken as a world place, and without a parent world and
    // local space are the same.
    const Vector3 place = camera ? camera->ScreenToWorldPoint(screenPosition) : screenPosition;
    const engine::Transform* above = GetTransform().Parent();
    return above ? above->InverseTransformPoint(place) : place;
}

Vector3 MyMenuList::MeasureEntries() const {
    const engine::Transform* grid = myUIGrid ? &myUIGrid->GetTransform() : nullptr;
    return grid ? UIMath::CalculateRelativeWidgetBounds(grid, grid).Size() : Vector3{};
}

void MyMenuList::FitBackground() {
    if (!BG || !myUIGrid) return;
    constexpr int kMargin = 5;
    constexpr float kInset = 2;
    if (myUIGrid->IsEnabled()) myUIGrid->Start();  // its layout is due, as when the menu opens for the first time
    const Vector3 size = MeasureEntries(), grid = myUIGrid->GetTransform().LocalPosition();
    // Fractions are cut off before the margin is added: entries of 120.7 by 60.2 give 125 by 65.
    const int width = static_cast<int>(size.x) + kMargin, height = static_cast<int>(size.y) + kMargin;
    // The collider follows the entries even if the background's own size is left alone.
    BG->GetNode().GetOrAddComponent<render::BoxCollider2DQuick>()->size = {static_cast<float>(width),
                                                                           static_cast<float>(height)};
    if (!isAutoAdjustBG) return;
    BG->SetDimensions(width, height);
    // The entries extend right and down from the grid's place. With the grid at (0, 0) and entries
    // of 120 by 60, this gives (58, -28).
    BG->GetTransform().SetLocalPosition({grid.x + size.x / 2 - kInset, grid.y - size.y / 2 + kInset, 0});
}

// ---- Clicks anywhere ----

void MyMenuList::RegisterTouch() {
    core::TouchManager* manager = core::TouchManager::Instance;
    if (!manager) return;
    if (!touch_) {
        touch_ = std::make_shared<core::TouchState>();
        touch_->touchCase = core::eTC_Click;
        touch_->callback = {this, &MyMenuList::OnTouchClick};
    }
    // Show also runs for a menu that is already open. Its former registration has to go first, as
    // its id is overwritten on the next line.
    manager->UnRegTouchState(touchId_);
    touchId_ = manager->AutoRegTouchState("touchTapOrHold", touch_);
    // A finger that is down now may still end in a click, which would close the menu at once. If a
    // script opens it with no finger down, the very next click counts.
    ignoresClick_ = !engine::Input::Touches().empty();
}

void MyMenuList::UnRegTouchState() {
    // The manager shares the touch state and may outlast the menu, so the callback that points to
    // this object is cut first.
    if (touch_) touch_->callback = nullptr;
    touch_ = nullptr;
    if (core::TouchManager::Instance) core::TouchManager::Instance->UnRegTouchState(touchId_);
    touchId_ = 0;
}

void MyMenuList::Update() {
    if (engine::Input::Touches().empty()) ignoresClick_ = false;
}

void MyMenuList::OnTouchClick(core::TouchState& /*touch*/, Vector3 /*last*/, Vector3 position, float /*time*/,
                              float /*deltaTime*/) {
    if (ignoresClick_ || !IsActiveAndEnabled()) return;
    // Without triggers no click is handled: the log says that the trigger must not be empty, and
    // the menu stays as it is.
    if (triggerObj.empty()) return engine::Log::Info("触发点不能为空");
    // Fingers hover over nothing: what lies there is asked for.
    const engine::Handle<engine::Node> hit = UICamera::_Raycast(position) ? UICamera::RayHitObject() : nullptr;
    const bool hitsTrigger = hit && std::ranges::find(triggerObj, hit) != triggerObj.end();
    if (targetMenu || myUIGrid) HandleTouchAt(position, hitsTrigger);
}

void MyMenuList::HandleTouchAt(Vector3 position, bool hitsTrigger) {
    const Vector3 size = MeasureEntries(), corner = GetTransform().LocalPosition(), place = ToLocal(position);
    // The edges count as part of the menu. A corner at (104, 46) and entries of 120 by 60 cover x
    // from 104 to 224 and y from -14 to 46. Without a grid the size is zero, and only the corner
    // itself is left.
    const bool isOnMenu =
        place.x >= corner.x && place.x <= corner.x + size.x && place.y <= corner.y && place.y >= corner.y - size.y;
    // The menu comes before a trigger that lies beneath it. It keeps its place, but its background
    // is fitted and its touch registered again.
    if (isOnMenu)
        SetMenuActive(true);
    else if (hitsTrigger)
        SetMenuActiveAt(true, position.x, position.y, position.z);
    else
        SetMenuActive(false);
}

}  // namespace ui
