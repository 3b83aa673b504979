/*
 * Creates a track's single object, and works out where it stands and between which figures it
 * flies. CreateObject builds the info and SetupCreatedObject completes it, creates the object and
 * prepares the frame keys. The keys reach the player in OnNodeReady, since they need the node, and
 * OnFrameKeys advances them from then on. OnDestroy lets go of the object and allows a new
 * attempt.
 */
#include "element/play/ObjectTrack.h"

#include <utility>

#include "core/config/GameConfig.h"

namespace element {

using engine::Vector3;
using object::DisplayObjectManager;

// ---- Its thing ----

bool ObjectTrack::CreateObject(const NewObject& wish) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // A missing manager also gives false, but doesn't set isHopeless_, so a later call can still
    // succeed.
    if (object_ || isHopeless_ || !objects) return static_cast<bool>(object_);
    std::shared_ptr<render::DisplayInfo> info = objects->BuildResourceInfo(
        wish.resId,
        {.world = Param().WorldType, .position = wish.position, .direction = wish.useYaw ? GetTrackYaw() : 0});
    if (info && Param().AttachOverride != ElementRequest::kNoOverride) info->m_nRenderParam = Param().AttachOverride;
    isHopeless_ = !SetupCreatedObject(std::move(info), wish);
    return !isHopeless_;
}

bool ObjectTrack::SetupCreatedObject(std::shared_ptr<render::DisplayInfo> info, const NewObject& wish) {
    if (!info) return false;
    info->m_uROVMask = Param().ObjectFlags;
    ApplyParamScale(info->m_scale);
    Vector3 offset = wish.offset, keyScale = engine::kOne;
    const std::shared_ptr<object::DisplayObject> figure = wish.withObjectScale ? TrackFigure().Get() : nullptr;
    // With a figure of size 2 and a parameter scale of 1, an offset of (1, 0, 0) becomes (2, 0, 0)
    // and is then turned by the track's yaw. Without a figure the offset stays as given and
    // keyScale stays one.
    if (figure && figure->GetRootNode()) {
        const Vector3 size = figure->GetRootNode()->GetScale();
        info->m_scale = keyScale = engine::Scale(info->m_scale, size);
        offset = RotateByYaw(engine::Scale(offset, size), GetTrackYaw());
    }
    // Copied here because info is moved away below, while the frame keys still need the final
    // position.
    const Vector3 place = info->m_pos += offset;
    info->m_bShow = true;
    // Init ignores a player that already has tracks, so those of an earlier object must go first.
    if (keyPlayer_.LerpEnable()) keyPlayer_ = {};
    object_ = OwnedObject(std::move(info), {this, &ObjectTrack::OnNodeReady});
    if (!object_) return false;
    object_->SetUpdateScale(GetSpeed());
    object_->SetActive(IsVisible());
    if (wish.withFrameKeys) keyPlayer_.Init(*object_.Get(), Keys(), place, keyScale);
    return true;
}

void ObjectTrack::OnNodeReady(object::DisplayElement&, int, const std::shared_ptr<engine::Record>&) {
    // Comes first, so that an override of OnObjectCreated finds the keys already applied.
    keyPlayer_.Apply(*object_.Get());
    OnObjectCreated();
}
void ObjectTrack::OnFrameKeys(float, float step) {
    if (keyPlayer_.LerpEnable() && object_.IsReady()) keyPlayer_.Update(step);
}
void ObjectTrack::RefreshVisible() {
    if (object_) object_->SetActive(IsVisible());
}
void ObjectTrack::OnDestroy(bool) {
    object_.Reset();
    isHopeless_ = false;
}

// ---- Places ----

bool ObjectTrack::GetPosition(const Figure& figure, bool useSource, core::eBoneName bone, Vector3& position) {
    if (figure.Handle() == 0) {
        position = GetParamPosition(useSource);
        return true;
    }
    const object::DisplayObject* object = figure.Peek();
    if (!object || !object->IsInited()) return false;
    if (!object->GetRootNode()->GetPartPosition(bone, true, position))
        ReportOnce("can not find DisplayObject Bone Postion");
    return true;
}

ObjectTrack::FlightEnd ObjectTrack::EndAt(Side side, const char* missing) {
    // Static because FlightEnd holds a reference, which must outlive this call.
    static const Figure nobody;
    if (side == Side::eNobody) return {nobody};
    const Figure& figure = side == Side::eTrack ? TrackFigure() : OtherFigure();
    if (figure.Handle() == 0 && core::GameConfig::UseDevelop()) ReportOnce(missing);
    return {figure, side == Side::eTrack ? GetTrackYaw() : GetOtherYaw()};
}

// eDest2Src starts at the other figure, ePos2Pos at nobody, and a kind not named here, such as
// eSrc2Dest, at the track's own figure.
ObjectTrack::FlightEnd ObjectTrack::ResolveSourceObject(FlyPathKind mode) {
    using enum FlyPathKind;
    const bool isOther = mode == eDest2Src || mode == eDest2Dest;
    const bool isPosition = mode == ePos2Pos || mode == ePos2Dest;
    const Side side = isPosition ? Side::eNobody : isOther ? Side::eOther : Side::eTrack;
    return EndAt(side, "fly to src object, but location uninput src displayObject handle!!");
}

ObjectTrack::FlightEnd ObjectTrack::ResolveTargetObject(FlyPathKind mode) {
    using enum FlyPathKind;
    const bool isOther = mode == eSrc2Dest || mode == eDest2Dest;
    const bool isPosition = mode == ePos2Pos || mode == ePos2Dest || mode == eSrc2Pos;
    const Side side = isPosition ? Side::eNobody : isOther ? Side::eOther : Side::eTrack;
    return EndAt(side, "fly to target object, but location uninput target displayObject handle!!");
}

}  // namespace element
