/*
 * Maps kinds of track to the functions that make their players; setting a kind again replaces its
 * maker.
 */
#include "element/play/ElementTrackFactory.h"

#include <map>

namespace element {
namespace {

std::map<ElementTrackType, ElementTrackFactory::Maker> s_players;

}  // namespace

void ElementTrackFactory::SetPlayer(ElementTrackType kind, Maker make) {
    s_players[kind] = make;
}

std::shared_ptr<ElementTrack> ElementTrackFactory::CreateTrackPlayer(ElementTrack::Setup setup) {
    // Looked up before the setup is moved away.
    const auto player = s_players.find(setup.record->Kind);
    return player == s_players.end() ? nullptr : player->second(std::move(setup));
}

}  // namespace element
