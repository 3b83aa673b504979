/*
 * Brings a role's figure into the cut-scene and lets it go at the end. Start picks the source: a
 * figure made from the role's display id, a copy of a player's figure, or that figure itself on
 * loan. A placeholder node stands in at once, so that keys have something to move, and
 * OnDisplayCreated later hands its place to the real node. The destructor deletes made and copied
 * figures, but only lets go of a borrowed one, whose earlier state origin_ gives back.
 */
#include "cutscene/play/ObjectSceneItem.h"

#include "cutscene/keys/FigureKeys.h"
#include "cutscene/play/CutScenes.h"
#include "engine/log/Log.h"
#include "object/display/DisplayObject.h"
#include "object/info/DisplayObjectManager.h"
#include "script/calls/CsCallLuaMgr.h"

namespace cutscene {

using object::DisplayObject;
using object::DisplayObjectManager;

bool ObjectSceneItem::Start(float) {
    if (!DisplayObjectManager::Instance) return false;
    // A negative index means that no player is bound. Index 1 borrows the second player's figure,
    // or copies it if IsUseClone is set; index -1 makes a new figure, whatever IsUseClone says.
    const int player = cutScene_.Data().GetMultiPlayerIdx(Role().RoleEditID);
    DisplayPtr figure = player < 0 ? MakeFigure() : FindPlayer(player);
    isBorrowed_ = player >= 0 && !Role().IsUseClone;
    if (figure && player >= 0 && !isBorrowed_) figure = CopyPlayer(figure);
    if (!figure) return false;
    item_.displayObj = figure;
    if (!PlaceRole(figure)) return false;
    // Has to come before the equip keys are entered, or the record would take their clothes for
    // the player's own.
    if (isBorrowed_) origin_ = std::make_unique<DynBindOriginInfo>(figure, Role(), item_.world);
    EnterNow(CutSceneKeyType::eEquip);
    // A borrowed figure may have been loaded long ago, so the handler is then called by hand;
    // otherwise it waits for the event. Made and copied figures got their callback with the
    // request.
    if (isBorrowed_ && figure->IsInited())
        OnDisplayCreated(*figure, 0, {});
    else if (isBorrowed_)
        figure->AddOnCreated({this, &ObjectSceneItem::OnDisplayCreated});
    return true;
}

ObjectSceneItem::DisplayPtr ObjectSceneItem::MakeFigure() {
    object::DisplayRequest request;
    request.m_nShaderId = 8;
    request.m_nDisplayId = Role().DisplayID;
    request.m_bImportant = true;
    request.m_eWorldType = item_.world;
    DisplayObjectManager& objects = *DisplayObjectManager::Instance;
    const std::uint32_t handle =
        objects.CreateDisplayObject(request, 0, {}, {.onCreated = {this, &ObjectSceneItem::OnDisplayCreated}});
    if (handle == 0) engine::Log::Error("形象信息没找到 " + std::to_string(Role().DisplayID));
    return objects.GetDisplayObject(handle);
}

ObjectSceneItem::DisplayPtr ObjectSceneItem::FindPlayer(int number) const {
    const std::vector<std::uint32_t> players = script::CsCallLuaMgr::GetAllPlayerHandles();
    // A number past the end gives handle 0: with two players, 0 and 1 are found and 2 is logged as
    // an error.
    const std::uint32_t handle = number < std::ssize(players) ? players[static_cast<std::size_t>(number)] : 0;
    if (handle == 0) engine::Log::Error("ObjectSceneItem.DynamicBindMVP ObjectSingleton.Inst.GetMVPObject = 0!");
    return DisplayObjectManager::Instance->GetDisplayObject(handle);
}

ObjectSceneItem::DisplayPtr ObjectSceneItem::CopyPlayer(const DisplayPtr& player) {
    // Set before the clone is asked for, because OnCloneCreated reads it. It is weak, so the
    // player may vanish while the copy loads.
    copied_ = player;
    DisplayObjectManager& objects = *DisplayObjectManager::Instance;
    const std::uint32_t copy =
        objects.CloneDisplayObject(player->GetDisplayHandle(), item_.world == core::WorldType::eTrueWorld,
                                   {.onCreated = {this, &ObjectSceneItem::OnCloneCreated}});
    if (copy == 0) engine::Log::Error("信息复制错误");
    return objects.GetDisplayObject(copy);
}

bool ObjectSceneItem::PlaceRole(const DisplayPtr& figure) {
    placeholder_ = item_.roles.CreateRoleNode(Role().RoleEditID, Role().DisplayName, figure);
    if (!placeholder_) return false;
    item_.gameObject = placeholder_;
    placeholder_->GetTransform().SetPosition(Role().GetInitialPos());
    // Only Euler keys have a starting rotation that can be set here; with other direction types
    // the node keeps the one it was made with.
    if (Role().ContainKey(CutSceneKeyType::eRotation) && item_.curDirType == CutSceneDirType::eEulerKey)
        placeholder_->GetTransform().SetEulerAngles(Role().GetInitialRot());
    return true;
}

// ---- The figure is there ----

void ObjectSceneItem::OnDisplayCreated(DisplayObject& display, int, const engine::Value&) {
    engine::Node* node = display.GetRootNode()->GetNode();
    const DisplayPtr figure = display.shared_from_this();
    // Runs once for each loan. Without this, a later creation event of the same figure would run
    // the whole handover again.
    if (isBorrowed_) display.RemoveOnCreated({this, &ObjectSceneItem::OnDisplayCreated});
    if (const engine::Node* before = item_.gameObject.Get(); before && node) {
        const engine::Transform& place = before->GetTransform();
        node->GetTransform().SetPosition(place.Position());
        node->GetTransform().SetRotation(place.Rotation());
        // Else it is as large as it always is.
        if (Role().ContainKey(CutSceneKeyType::eScale)) node->GetTransform().SetLocalScale(place.LocalScale());
    }
    // The placeholder may go only now that its place, which keys may have changed while the figure
    // loaded, is copied. The role's entry is then replaced too, so that lookups by id find the
    // real figure.
    engine::DestroyImmediate(placeholder_);
    item_.gameObject = node;
    item_.roles.DestroyRole(Role().RoleEditID);
    item_.roles.SetRoleInfo(Role().RoleEditID, figure);

    display.SetVisible(true);
    display.SetUseAnimationEventTree(false, 0);
    display.SetPhysicsEnabled(false);
    // Animation keys may have been entered before there was a figure to animate, so they are told
    // that it has come.
    if (auto* animations = static_cast<AnimKeyCallBack*>(CallBackOf(CutSceneKeyType::eAnim)))
        animations->OnItemResLoaded();
    display.SetAniCullingAlwaysType();
}

void ObjectSceneItem::OnCloneCreated(DisplayObject& display, int, const engine::Value&) {
    const DisplayPtr source = copied_.lock();
    // Equipment is copied before the common setup and attachments after it. If the player has gone
    // meanwhile, the copy still takes its place, without either.
    if (source) display.CopyEquipFrom(*source);
    display.SetWorldType(item_.world);
    OnDisplayCreated(display, 0, {});
    if (!source) return;
    display.CopyAttachmentsFrom(*source);
    display.CopyAttachFeatureFrom(*source);
}

ObjectSceneItem::~ObjectSceneItem() {
    ClearKeys();  // with what it rides on
    const DisplayPtr figure = item_.displayObj.lock();
    if (item_.gameObject.WasSet()) item_.roles.DestroyRole(Role().RoleEditID);
    engine::DestroyImmediate(placeholder_);
    if (!figure || figure->bWillDestroy()) return;
    // The figure outlives this item, so a callback still waiting must not keep a pointer to it.
    // origin_ is destroyed after this body, hence after the keys are cleared, and then restores
    // the figure.
    if (isBorrowed_)
        figure->RemoveOnCreated({this, &ObjectSceneItem::OnDisplayCreated});
    else if (DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->DeleteDisplayObject(figure->GetDisplayHandle());
}

}  // namespace cutscene
