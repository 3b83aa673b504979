/*
 * Lets a finger drag an item or a copy of it. Update waits for a press that is held and has moved
 * far enough, while StartDragManually skips that wait; both end in DoBeginDrag, which starts the
 * item's own drag or hands the finger to a new copy. OnCloned gives the copy its source's numbers
 * and callback, and OnDropped reports where it ended.
 */
#include "ui/controls/CommonDragDropItem.h"

#include "engine/render/Camera.h"
#include "ui/event/UITools.h"
#include "ui/input/UICamera.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(CommonDragDropItem, UIDragDropItem, "CCore.UI.CommonDragDropItem") {
    type.Stored("LuaObjID", &CommonDragDropItem::LuaObjID)
        .Stored("LuaCallBackID", &CommonDragDropItem::LuaCallBackID)
        .Stored("LuafailureCallbackID", &CommonDragDropItem::LuafailureCallbackID)
        .Stored("cloneTemplete", &CommonDragDropItem::cloneTemplete)
        .Stored("pressDragDis", &CommonDragDropItem::pressDragDis)
        .Stored("manualTrigger", &CommonDragDropItem::manualTrigger)
        .Method("StartDragManually", &CommonDragDropItem::StartDragManually);
}

void CommonDragDropItem::Update() {
    // The comparison is strict: at 0 the finger still has to move a little, and at 10 a move of
    // exactly 10 pixels begins nothing.
    if (IsHeldLongEnough() && pressTouch_ && pressTouch_->totalMove.Magnitude() > pressDragDis) BeginDrag();
}

void CommonDragDropItem::BeginDrag() {
    if (!manualTrigger) DoBeginDrag();
}

void CommonDragDropItem::DoBeginDrag() {
    // Scripts may call at any time, so the item needs a finger that pressed this very node, and a
    // running drag isn't begun twice.
    if (!interactable || isDragging_ || !pressTouch_ || pressTouch_->pressedObject != &GetNode()) return;
    if (!cloneOnDrag) {
        isDragging_ = true;
        return OnDragBegun();
    }
    const TouchPtr touch = pressTouch_;
    const engine::Handle<Node> copy = MakeCopy();
    // The finger's next move brings the copy to where the finger is. A drag that begins now moves it by the way that
    // was made, before that.
    if (engine::Camera* camera = UICamera::mainCamera()) {
        const engine::Vector3 place = camera->WorldToScreenPoint(copy->GetTransform().Position());
        // With the copy at (200, 100) on the screen and a total move of (12, 0), the finger counts
        // as being at (212, 100) during a drag, else at (200, 100).
        touch->pos = engine::Vector2{place.x, place.y} + (UICamera::isDragging ? touch->totalMove : engine::Vector2());
    }
    HandOver(*copy->GetOrAddComponent<CommonDragDropItem>());
    // The handle is asked again, as the copy may be gone after the hand-over.
    UISprite* sprite = copy ? copy->GetComponent<UISprite>() : nullptr;
    if (sprite) sprite->SetAlpha(0.65f);
}

engine::Node* CommonDragDropItem::MakeCopy() const {
    const Node& source = cloneTemplete ? *cloneTemplete : GetNode();
    const engine::Transform &place = source.GetTransform(), *above = UIDragDropRoot::root.Get();
    if (!above) above = GetTransform().Parent();
    Node* copy = UITools::AddChild(above ? &above->GetNode() : nullptr, source);
    // The copy may have another parent than its source, so the place is set in world space;
    // rotation and scale are taken over as local values.
    copy->GetTransform().SetPosition(place.Position());
    copy->GetTransform().SetLocalRotation(place.LocalRotation());
    copy->GetTransform().SetLocalScale(place.LocalScale());
    copy->SetActive(true);
    return copy;
}

void CommonDragDropItem::OnCloned(Node& source) {
    const auto* item = source.GetComponent<CommonDragDropItem>();
    if (!item) return;
    // The template may be another node than the item, with values of its own or none, so those of
    // the dragged item replace them.
    cloneOnDrag = item->cloneOnDrag;
    LuaObjID = item->LuaObjID;
    LuaCallBackID = item->LuaCallBackID;
    LuafailureCallbackID = item->LuafailureCallbackID;
    OnDragCloneEndCallBack = item->OnDragCloneEndCallBack;
}

void CommonDragDropItem::OnDropped(Node* surface) {
    // Held before the base class acts, so that the callback gets null if the surface is destroyed
    // by the drop.
    const engine::Handle<Node> below = surface;
    UIDragDropItem::OnDropped(surface);
    OnDragCloneEndCallBack(this, below.Get());
}

}  // namespace ui
