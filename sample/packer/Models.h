#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"
#include "packer/Sources.h"
#include "resource/items/ResKind.h"

namespace sample {

/// The numbers behind the names that sources use.
struct Numbers {
    std::map<std::pair<resource::ResType, std::string>, int> resources;
    std::map<std::pair<resource::ResType, std::string>, std::string> sources;  ///< that resources are made of
    std::map<std::string, int, std::less<>> shaders, properties, animations;
    std::map<std::string, std::set<std::string>> sprites;  ///< by atlas
    std::map<int, std::set<std::string>> clips;            ///< animations that each figure has, by rows of their table
    std::map<int, std::string> features;                   ///< what can hang on figures is called, by its resource

    std::set<std::string> sounds, elements, events;  ///< the last two by number; events are those of maps

    /// These throw engine::DataError for an unknown name.
    void CheckSound(const std::string& name) const;
    int Resource(resource::ResType kind, const std::string& name) const;
    int Shader(const std::string& name) const;
    int Property(const std::string& name) const;
};

/// A picture as bundles have it, which goes on beyond its edges with " $repeat" behind its file's name.
core::Bytes ReadTexture(const Sources& sources, const std::string& source);

/// Both give what the client reads, and add the resources that it needs.
///
/// A material is a shader and its properties, which are numbers or a texture. `queue` draws it sooner or later than
/// others with that shader: 1000 is behind everything.
///
///     shader tessark/3d/normal/opaque/texture
///     queue 2000
///     _MainTex tower_lit
///     _Color 1 1 0.9 1
core::Bytes MakeMaterial(std::string_view text, const std::string& name, const Numbers& numbers,
                         std::vector<int>& needs);

/// A model has a node in each line, below the one before it that stands further left:
///
///     tower mesh=art/tower.obj material=tower_lit
///       flag position=0,3,0 angles=0,90,0 scale=1,1,1 mesh=art/flag.obj material=cloth
///
/// `sprite=cloth` is for flat figures: the node shows the pictures of their animations with that material.
core::Bytes MakeModel(const Sources& sources, std::string_view text, const Numbers& numbers, std::vector<int>& needs);

}  // namespace sample
