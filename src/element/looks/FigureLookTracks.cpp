/*
 * Changes how a figure looks while a track runs: hidden or shown, parts swapped, brightened, or
 * trailed by images. A Begin that has something to change fetches the ready figure and registers
 * with change_ before it touches anything, because that is when the old state is noted. Ending the
 * track goes through change_ too, which puts the state back after the last track.
 */
#include "element/looks/FigureLookTracks.h"

#include "element/data/RecordStream.h"
#include "engine/scene/Node.h"

namespace element {

using object::DisplayObject;

// ---- Hidden and shown ----

void HideTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(ShowState));
    if (stream.Version() >= 36) stream.Unused(false);
}

bool HideTrack::Begin() {
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    change_.Begin(figure);
    figure->SetShow(Record<HideTrackData>().ShowState);
    return true;
}

InverseVisibleTrack::OpenParts::OpenParts(const DisplayObject& figure) {
    const engine::Node* model = figure.GetRootNode()->GetNode();
    // The text may stand anywhere in the name, so "visor_open_left" counts as well; passing true
    // takes in hidden parts too.
    for (const engine::Transform* part : model->GetComponentsInChildren<engine::Transform>(true))
        if (part->GetNode().name.find("_open") != std::string::npos)
            wereActive.emplace_back(&part->GetNode(), part->GetNode().ActiveSelf());
    // Runs for the first track only, so a second one on the same figure does not flip the parts
    // back.
    for (const auto& [part, wasActive] : wereActive) part->SetActive(!wasActive);
}

void InverseVisibleTrack::OpenParts::PutBack(DisplayObject& figure) const {
    const engine::Node* model = figure.GetRootNode() ? figure.GetRootNode()->GetNode() : nullptr;
    // With another model, the old one can be somebody else's already.
    for (const auto& [part, wasActive] : wereActive)
        if (part && model && part->GetTransform().IsChildOf(model->GetTransform())) part->SetActive(wasActive);
}

bool InverseVisibleTrack::Begin() {
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (figure) change_.Begin(figure);
    return figure != nullptr;
}

// ---- Colours ----

void ColorExTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    // The old layout reaches to version 36 in text files but only to 34 in others, so at version
    // 35 only text has the extra fields.
    const bool isOld = stream.Version() <= (stream.IsText() ? 36 : 34);
    stream(FIELDS(FlashEnabled));
    if (isOld) stream.Unused(0.0f);
    stream(FIELDS(FlashAmount));
    for (int i = 0; isOld && i < 3; ++i) stream.Unused(false);
    for (int i = 0; isOld && i < 3; ++i) stream.Unused(engine::Color());
}

bool ColorExTrack::Begin() {
    const auto& record = Record<ColorExTrackData>();
    // Switched off, the track still counts as begun but takes no part in the change.
    if (!record.FlashEnabled) return true;
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    change_.Begin(figure);
    figure->SetNodeOptionValue(record.FlashAmount);
    return true;
}

void AfterImageTrackData::Transfer(RecordStream& stream) {
    TrackData::Transfer(stream);
    stream(FIELDS(ImageDuration, ImageInterval, MixColor));
}

bool AfterImageTrack::Begin() {
    const auto& record = Record<AfterImageTrackData>();
    const std::shared_ptr<DisplayObject> figure = TrackFigure().GetReady();
    if (!figure) return false;
    // Must precede the two calls below, since Images copies the settings that SetAfterImage
    // replaces.
    change_.Begin(figure);
    figure->ClearAfterImage();
    figure->SetAfterImage({true, record.MixColor, record.ImageDuration, record.ImageInterval});
    return true;
}

}  // namespace element
