#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/stream/Bytes.h"
#include "packer/Sources.h"
#include "resource/items/ResKind.h"

namespace sample {

/// One resource as the client reads it.
struct Resource {
    int id = 0;
    std::string name{}, folder{};
    resource::ResType kind{};
    std::string source{};
    std::string pack{};  ///< of the package; empty for a file of its own
    int version = 0;     ///< the release that has changed it last
    int extra = 0;       ///< what its type keeps in the table of resources
    core::Bytes file{};
    std::vector<int> needs{};  ///< ids of others

    /// As packs have it.
    std::string PackedName() const { return folder + name; }
    /// The client looks for its scenes without asking for their versions.
    int PackedVersion() const { return kind == resource::ResType::eOriginScene ? 0 : version; }
    std::string Extension() const { return resource::ResKindUtil::GetKindExtension(kind); }
};

/// What a release gives to the client.
///
/// The table "resources.csv" lists the resources with the sources that they are made of:
///
/// - tex: a picture. "art/waves.png $repeat" goes on beyond its edges, as what scrolls needs it
/// - material, model: texts, see Models.h
/// - model from a ".figure", anim: figures made of simple shapes, and how they move, see Figures.h
/// - overridecontroller: the pictures of a flat figure, see Sprites.h
/// - floatstring: how texts float, see Figures.h
/// - effect: trails, bolts and particles, see Effects.h
/// - element: skills and signals, see Elements.h
/// - animevent: what models play when something happens to them, see AnimEvents.h
/// - shader: the table of shaders
/// - csvlist: a folder of tables
/// - uiatlas: a list of pictures, see Atlas.h
/// - scenecfg: a map, see Maps.h
/// - environment: the weather of maps, see Weather.h
/// - movie: pictures and what is told, see Films.h
/// - cut: a film that the game itself plays, see CutScenes.h
/// - uifont, uipanel: a tree of nodes, see Trees.h
/// - font: letters made of pixels, see PixelFont.h
/// - scene: what lies behind the login, see Scenes.h
/// - soundcfg, sound: the list of all sounds, see Sounds.h
///
/// The tables that the client itself needs come last, as resource 1. What hasn't changed since the release before
/// keeps its version. Throws engine::DataError and names the source that it can't read. Main thread only.
///
/// `folder` remembers the table of resources, as "<release>_resources.csv".
std::vector<Resource> MakeResources(const Sources& sources, int release, const std::string& folder);

}  // namespace sample
