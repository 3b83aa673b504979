/*
 * Feeds the two ends of a link to the component that draws it. FindLines picks the component by
 * its type, OnObjectCreated restarts it, and Fly writes both ends anew on each call.
 */
#include "element/attach/LinkLinesTrack.h"

#include "element/data/RecordStream.h"
#include "engine/scene/Node.h"
#include "render/ribbons/LinkLines.h"

namespace element {

void LinkObjectTrackData::Transfer(RecordStream& stream) {
    BoneLinkTrackData::Transfer(stream);
    stream.Enum(FIELDS(Mode), &ToFlyPathKind);
}

void LinkLinesTrack::OnObjectCreated() {
    lines_ = FindLines();
    if (!lines_) return Finish();
    lines_->SetEnabled(false);  // it begins anew
    lines_->SetEnabled(true);
    // Sets both ends at once, without waiting for the first update.
    Fly(0);
}

bool LinkLinesTrack::Fly(float) {
    if (!lines_) return true;
    // If either end can't be computed, neither is written, so the component doesn't get a mixed
    // pair.
    if (!ComputeLaunchPoint() || !ComputeTargetPoint()) return false;
    lines_->srcPos = flyPos_;
    lines_->destPos = targetPoint_;
    return true;
}

LinkLinesTrack::Lines LinkObjectTrack::FindLines() {
    const Lines lines = Object()->GetNode()->GetComponentInChildren<render::LinkTargetBehaviour>(true);
    if (!lines) ReportOnce("resource can not find LinkTargetBehaviour or ChainBehaviour!");
    return lines;
}

LinkLinesTrack::Lines LightningBoltTrack::FindLines() {
    const Lines lines = Object()->GetNode()->GetComponentInChildren<render::LightingBoltBehaviour>(true);
    if (!lines) ReportOnce("resource can not find LightingBoltBehaviour!");
    return lines;
}

}  // namespace element
