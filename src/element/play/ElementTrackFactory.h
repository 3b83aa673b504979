#pragma once

#include <concepts>

#include "element/play/ElementTrack.h"

namespace element {

/// Knows which classes stand for each kind of track. Folders register theirs with their types:
///
///     void RegisterFigureTracks() {
///         RegisterTrack<MoveTrack, MoveTrackData>(ElementTrackType::eMove);
///         RegisterTrack<PostEffectTrack, PostEffectTrackData>(eBlur, eDistortion, ePostEffect);
///     }
class ElementTrackFactory {
public:
    /// The same as TrackData::Create.
    static std::shared_ptr<TrackData> CreateTrackData(ElementTrackType kind) { return TrackData::Create(kind); }
    static ElementTrackType GetTrackKind(const TrackData& record) { return record.Kind; }
    /// None for a kind that nobody plays.
    static std::shared_ptr<ElementTrack> CreateTrackPlayer(ElementTrack::Setup setup);

    using Maker = std::shared_ptr<ElementTrack> (*)(ElementTrack::Setup setup);
    static void SetPlayer(ElementTrackType kind, Maker make);
};

template <std::derived_from<ElementTrack> Track, std::derived_from<TrackData> Data>
void RegisterTrack(std::same_as<ElementTrackType> auto... kinds) {
    constexpr TrackData::Class record = {
        [] { return std::static_pointer_cast<TrackData>(std::make_shared<Data>()); },
        [](const TrackData& from, TrackData& to) { static_cast<Data&>(to) = static_cast<const Data&>(from); }};
    constexpr ElementTrackFactory::Maker make = [](ElementTrack::Setup setup) -> std::shared_ptr<ElementTrack> {
        return std::make_shared<Track>(std::move(setup));
    };
    (TrackData::Register(kinds, record), ...);
    (ElementTrackFactory::SetPlayer(kinds, make), ...);
}

}  // namespace element
