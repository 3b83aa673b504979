/*
 * Hangs an attachment on the track's figure at the start and takes it down at the end. Begin
 * builds the info from record and request, and Attach completes it and hands it to the figure.
 * Only when the figure accepts it is it kept in attached_, which is later the key for finding the
 * item again.
 */
#include "element/attach/AttachBoneTrack.h"

#include <utility>

#include "object/display/AttachFeature.h"

namespace element {

using object::DisplayAttachInfo;
using object::DisplayObject;

bool AttachBoneTrack::Begin() {
    const auto& record = Record<AttachBoneTrackData>();
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (record.ResName.empty() || !figure) return false;
    DisplayAttachInfo info = DisplayAttachInfo::Create(record.AttachPoint, Param().GetResId(record));
    info.m_uROVMask = Param().ObjectFlags;
    info.m_bScaledItem = record.UseGrowScale;
    info.m_fScaleOffset = record.GrowScale;
    info.m_bInfoFlag = record.AttachOption;
    // The caller's value wins over the record's unless it is kNoOverride.
    info.m_nRenderValue =
        Param().AttachOverride == ElementRequest::kNoOverride ? record.AttachMode : Param().AttachOverride;
    Attach(*figure, std::move(info));
    return true;
}

void AttachBoneTrack::Attach(DisplayObject& figure, DisplayAttachInfo info) {
    const auto& record = Record<AttachBoneTrackData>();
    // ScaleAdd 0.5 and Scale 2 give 3. The offset below uses this result.
    info.m_fScale = (Param().ScaleAdd + 1) * Param().Scale;
    info.m_offset = record.AttachOffset;
    if (record.ScaleWithObject || Param().ScaleWithObject) info.m_offset *= info.m_fScale;
    info.m_fUpdateScale = GetSpeed();
    info.m_bScaleByModel = record.ScaleByModel;
    // Leaving attached_ empty keeps OnDestroy from detaching an item that isn't this track's.
    if (!figure.AttachByInfo(info)) return;
    attached_ = std::move(info);
    if (!IsVisible()) RefreshVisible();
}

object::AttachFeature* AttachBoneTrack::Places() const {
    // A result other than null implies that attached_ is set, so callers may dereference it.
    const std::shared_ptr<DisplayObject> figure = attached_ ? TrackFigure().Get() : nullptr;
    return figure ? figure->GetAttachFeature() : nullptr;
}

object::MoveObjectWrapper* AttachBoneTrack::Attached() const {
    const auto item = Places() ? Places()->FindItem(*attached_) : nullptr;
    return item && item->IsAttached() ? item->Wrapper() : nullptr;
}

void AttachBoneTrack::RefreshVisible() {
    if (const auto item = Places() ? Places()->FindItem(*attached_) : nullptr) item->SetAttachVisible(IsVisible());
}

void AttachBoneTrack::OnDestroy(bool restore) {
    // Must come before the reset, which drops the key.
    if (Places()) Places()->DetachItem(*attached_);
    attached_.reset();
    ObjectTrack::OnDestroy(restore);
}

}  // namespace element
