#pragma once

#include <string_view>

#include "packer/Models.h"
#include "packer/Sources.h"

namespace sample {

/// The package of a map: of a flat one for a row of the kind 2 in tables/game/map.csv, else of a 3D one. The row names
/// the package, and says how large the map is. Each line of the text is a part of the map:
///
///     ground art/island.png            // a picture of where one walks; see MapGround.h
///     #7fa650 grass                    // what its colours stand for
///     #35607c water wall
///     thing cottage at=30,41 turn=20 box=5,4,5
///     wood art/pine.obj texture=island on=leaf count=120 gap=1.2 size=0.8,1.3 wall
///     gate 1 from=30,20 to=33,20       // closes these cells while a script wants it
///     area from=10,10 to=16,14         // while somebody is in there,
///       gulls enter=2 leave=1          // things get events,
///       roof hide                      // or go, or `show` themselves
///
/// Places are x and z, or x, height and z, in units of the world. z runs north, and up on flat maps. Lines for both
/// kinds of map:
///
/// - thing (model): at, turn, size, box (its width, height and depth before it is turned), as=(a name for areas), far,
///   pick, shadow, moves (it plays the events that areas send, see AnimEvents.h)
/// - point (name): at, a place that roads lead to
/// - road (name) (name): by=x,z,x,z, what lies between two points
/// - gate (number): from, to
///
/// The ground's picture is never seen: it tells where one walks. A `thing` or `single` shows the land.
///
/// A thing is there while its `box` is in view. The box stops nobody: walls belong into the ground's picture, or come
/// with a `wood ... wall`.
///
/// For 3D maps alone:
///
/// - wood (mesh): copies of a mesh, see below
/// - single (mesh): one copy. at, turn, size, texture, shader
/// - grass (texture): on=(ground), count (blades on each unit), width, height, healthy, dry, seen, wind
/// - item (number): at, size, turn, weight. A box that can be tapped
/// - light figures, light scenery: color, intensity, angles
/// - lamp: at, color, range, intensity
/// - follow: color, range, intensity, at. A light that goes along with figures
/// - ambient: color, sides, below, intensity, mode
/// - fog: color, from, to, density, mode
/// - sky (material): clear
/// - camera: view (an angle), near, far, color, angles. It takes the place of what World.LookAt has said before, also
///   where a word is missing: angles=0,0,0 looks straight ahead
/// - shadow: to, a direction
/// - effect (number): world, and the effect's own parameters
///
/// A wood finds its own places `on` a kind of ground, between `from` and `to`, no two nearer than `gap`. `count` says
/// how many copies, `size=0.8,1.3` how large. What stands near each other is drawn as one mesh. `lit` gives each copy
/// its own light, and nobody walks through a `wall`.
///
/// And for flat ones. Things are textures there, and those of the kind `object` are models:
///
/// - thing: also layer=(far, terrain, scene, default or top), kind=(terrain or object)
/// - paper (texture): what lies behind all
/// - cut (pixels): how large the part of a texture is that `terrain` shows
///
/// Lines.h tells what all lines have in common. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeMap(const Sources& sources, std::string_view text, int resourceId, const Numbers& numbers);

}  // namespace sample
