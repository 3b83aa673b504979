/*
 * Makes whatever is attached to a flat figure a layer of it, and adds what the two kinds of flat
 * figures do beyond that. Attach and detach events end in Link and Unlink, which join or part the
 * two players, so that animation, direction and drawing order pass down. Sprite figures hand their
 * outline on as well. Animated figures have a display size that FrameUpdate can change over time,
 * and the view disc is placed anew with it.
 */
#include "object/flat/FlatDisplayObjects.h"

#include "object/display/AttachFeature.h"
#include "object/features/FindPathFeature.h"
#include "object/flat/FlatFeatures.h"
#include "render/camera/RenderSystemManager.h"
#include "render/camera/ViewTests.h"
#include "render/option/GameObjectOption.h"

namespace object {

using engine::Vector3;

ENGINE_DEFINE(SpriteObject2D, DisplayObject, "Tessark.ObjectSystem.Object2D.SpriteObject2D") {}
ENGINE_DEFINE(AnimatedObject2D, DisplayObject, "Tessark.ObjectSystem.Object2D.AnimatedObject2D") {}

// ---- Both ----

void FlatDisplayObject::CreateFeatures() {
    using enum FeatureType;
    for (FeatureType slot : {eFT_Colorful, eFT_Attach, eFT_Physics})
        AddFeature(slot, MakeFeature(slot, OwnerOfFeatures()));
    // The slot gets the flat class directly instead of whatever is registered for path finding.
    AddFeature(eFT_FindPath, std::make_unique<FindPath2DFeature>(OwnerOfFeatures()));
    if (GetInfo()->m_bUseAnimEventTree)
        AddFeature(eFT_AnimationEvent, MakeFeature(eFT_AnimationEvent, OwnerOfFeatures()));
    AddPoints();
}

void FlatDisplayObject::Link(MoveObjectWrapper* layer, Part part, int order) {
    auto* own = dynamic_cast<Object2DAnimPlayer*>(GetRootNode().get());
    auto* flat = dynamic_cast<Object2DAnimPlayer*>(layer);
    if (!own || !flat) return;
    // Must come before the order is set: SetPlaceAmongLayers looks at the parent and would
    // otherwise set 0.
    flat->LinkToParent(own);
    const std::vector<int>* orders = DisplayConfig() ? DisplayConfig()->GetSortingOrders(part) : nullptr;
    // An order of 0 counts as not given. With orders 12 and 14 it becomes 12, while a given 5
    // stays.
    if (order == 0 && orders && !orders->empty()) order = orders->front();  // effects have no directions
    flat->SetPlaceAmongLayers(order);
    flat->SetSortOrders(orders);
    // Comes after linking, which has already asked for the parent's animation. A layer that has
    // started keeps its picture.
    flat->HideUntilPlaying();
}

void FlatDisplayObject::Unlink(MoveObjectWrapper* layer) {
    auto* flat = dynamic_cast<Object2DAnimPlayer*>(layer);
    // A destroyed player has already left its parent in its own Destroy.
    if (!flat || flat->IsDestroyed()) return;
    flat->LinkToParent(nullptr);
    if (flat->GetOption()) flat->GetOption()->SetIsRoot(true);
}

void FlatDisplayObject::OnItemAttached(AttachItem& item) {
    // Set before Link, because linking calls RotateTo, which decides by this flag whether the
    // layer itself turns.
    if (auto* flat = dynamic_cast<Object2DAnimPlayer*>(item.Wrapper()))
        flat->NeedRotation = item.Info().m_bNeedRotation;
    Link(item.Wrapper(), item.Part(), item.Info().m_nRenderValue);
}
void FlatDisplayObject::OnItemDetached(AttachItem& item) {
    Unlink(item.Wrapper());
}
void FlatDisplayObject::OnChildObjectAttached(DisplayObject& child) {
    const AttachFeature* places = child.GetAttachFeature();
    // No order is passed, so the first of this figure's sorting orders for the part is used, if
    // there are some.
    Link(child.GetRootNode().get(), places ? places->parentBone() : Part::eMax_Bone);
}
void FlatDisplayObject::OnChildObjectDetached(DisplayObject& child) {
    Unlink(child.GetRootNode().get());
}

// ---- Sprites ----

void SpriteObject2D::SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) {
    DisplayObject::SetCastOutline(mode, color1, color2, width);
    const AttachFeature* attached = GetAttachFeature();
    if (!attached) return;
    // Children get the mode itself through their own SetCastOutline, so a sprite child passes it
    // further down. Items learn only on or off: modes 1 and 2 both become true. Children that are
    // gone and items without a wrapper are skipped.
    for (const auto& [part, child] : attached->Children())
        if (const auto object = child.object.lock()) object->SetCastOutline(mode, color1, color2, width);
    for (const auto& item : attached->GetAttachedList(Part::eMax_Bone))
        if (item->Wrapper())
            item->Wrapper()->SetCastOutline(mode != 0, {.color1 = {color1.r, color1.g, color1.b, color1.a},
                                                        .color2 = {color2.r, color2.g, color2.b, color2.a},
                                                        .width = width});
}

// ---- The other game ----

void AnimatedObject2D::CreateFeatures() {
    FlatDisplayObject::CreateFeatures();
    AddFeature(WarpFeature::kSlot, std::make_unique<WarpFeature>(OwnerOfFeatures()));
    AddFeature(ViewMaskFeature::kSlot, std::make_unique<ViewMaskFeature>(OwnerOfFeatures()));
}

Vector3 AnimatedObject2D::GetBaseSize() const {
    // The same half width on all axes, or 1 without a config.
    return engine::kOne * (DisplayConfig() ? DisplayConfig()->boundsHalfWidth : 1);
}

void AnimatedObject2D::SetDisplaySize(Vector3 size) {
    DisplayObject::SetDisplaySize(size);
    const float base = GetBaseSize().x;
    // The base is half a width, hence the 2: a base of 2 and a size of 6 give a scale of 1.5. A
    // base of 0 leaves the scale alone, as it would divide by zero.
    if (GetRootNode() && base != 0) GetRootNode()->SetScale(size / (2 * base));
    if (const AttachFeature* attached = GetAttachFeature())
        for (const auto& item : attached->GetAttachedList(Part::eMax_Bone)) item->ApplyOwnerScale(size);
    // The disc's width and local scale depend on the display size, so it is placed again with the
    // same range.
    SetViewRange(viewRange_, viewEdge_);
}

void AnimatedObject2D::ResizeTo(Vector3 size, float time) {
    // Starts from the present size, so a new call during a running change goes on without a jump.
    resize_ = {GetDisplaySize(), size, 0, time, true};
}

bool AnimatedObject2D::FrameUpdate(float time, float deltaTime) {
    if (resize_.isRunning) {
        resize_.elapsed += deltaTime;
        // Decided before the division, so a duration of 0 goes straight to the target. From 2 to 4
        // in 2 seconds, the size is 2.5 after 0.5 seconds; the end is set exactly.
        resize_.isRunning = resize_.elapsed < resize_.duration;
        SetDisplaySize(resize_.isRunning ? engine::Lerp(resize_.from, resize_.to, resize_.elapsed / resize_.duration)
                                         : resize_.to);
    }
    return DisplayObject::FrameUpdate(time, deltaTime);
}

bool AnimatedObject2D::IsInCameraView() const {
    const auto* cameras = render::RenderSystemManager::Instance;
    const engine::Camera* camera = cameras ? cameras->GetMainCamera() : nullptr;
    if (!camera || !GetRootNode()) return false;
    Vector3 center;
    GetViewCenter(center);
    // Tests a circle in x and y, without depth. One that is partly in view counts as seen.
    return render::OrthoViewTest::TestCircle(*camera, {center.x, center.y}, GetViewRadius()) !=
           render::ViewTestResult::None;
}

void AnimatedObject2D::SetViewRange(float range, float edge) {
    // Kept here too, since SetDisplaySize passes both values on again.
    viewRange_ = range;
    viewEdge_ = edge;
    if (auto* view = Get<ViewMaskFeature>()) view->Apply(range, edge);
}
void AnimatedObject2D::SetViewMaskActive(bool on) {
    if (auto* view = Get<ViewMaskFeature>()) view->SetActive(on);
}
void AnimatedObject2D::SetWarpEnabled(bool on) {
    if (auto* warp = Get<WarpFeature>()) warp->SetEnabled(on);
}
void AnimatedObject2D::SetWarp(float x, float y, float strength, float duration) {
    if (auto* warp = Get<WarpFeature>()) warp->SetWarp(x, y, strength, duration);
}

bool AnimatedObject2D::AddMountPoint(Part part, const AttachTransform& place, int parentPart) {
    if (!GetRootNode() || GetBoneObject(part)) return false;
    // A negative number means the figure's own node. A parent mount point must exist already, so
    // add parents before their children; otherwise the result is false.
    engine::Node* parent =
        parentPart < 0 ? GetRootNode()->GetNode() : GetBoneObject(core::ModelPartUtil::ToPartType(parentPart));
    return parent && GetRootNode()->GetOrCreatePartNode(part, *parent, place);
}

void AnimatedObject2D::CopyDisplayStateTo(DisplayObject& target) {
    DisplayObject::CopyDisplayStateTo(target);
    auto* other = dynamic_cast<AnimatedObject2D*>(&target);
    if (!other) return;
    // The elapsed time goes along, so the copy continues a running change from the same moment.
    other->resize_ = resize_;
    other->viewRange_ = viewRange_;
    other->viewEdge_ = viewEdge_;
}

}  // namespace object
