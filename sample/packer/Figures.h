#pragma once

#include <string_view>
#include <vector>

#include "core/animation/AnimRecords.h"
#include "core/stream/Bytes.h"
#include "engine/objects/Object.h"
#include "packer/Models.h"

namespace engine {
class Node;
}

namespace sample {

/// A figure is made of bones and of shapes that move with them. Each line is a bone or a shape; it belongs to the bone
/// before it that stands further left, and to "bip001", the root of all bones, where there is none:
///
///     $coat = #2d4f7c
///     material paint
///     chest at=0,0.5,0
///       box size=0.4,0.4,0.3 round=0.1 color=$coat in=mod_chest
///       v_head at=0,0.3,0
///         ball size=0.3,0.3,0.3 at=0,0.15,0 color=#f0c090
///
/// Shapes are `box`, `drum`, which stands upright, and `ball`. All need a size. What else they can have:
///
/// - at, angles: of the middle, seen from the bone; angles in degrees
/// - round: how far edges are rounded
/// - top: how wide the upper end is, if not 1
/// - color
/// - in: the child of the model that shows it, "body" unless given. Clothes replace "mod_chest", "mod_helmet",
///   "mod_glove", "mod_leg" and "mod_shoes"
///
/// A source can give other meanings to such words: "art/keeper.figure $beard=#b5562a" is a younger man.
///
/// Things hang on bones that bear the names of mount points, such as "v_head" and "v_weapon_r". "$" and a word stand
/// for what a line above says, and "//" begins a remark. `copies 100` makes that many of a thing without bones in one
/// mesh, as the client wants what lies about on the ground.
///
/// All functions here throw engine::DataError, which names what is wrong and the line. This one adds the resources that
/// the figure needs.
std::string ReadFigure(const Sources& sources, const std::string& source);
core::Bytes MakeFigure(std::string_view text, const std::string& name, const Numbers& numbers, std::vector<int>& needs);

/// Puts a figure below a node, given by its source. Clothes are another one with its bones, or empty. Gives the meshes
/// and the material that the nodes refer to: they are the caller's.
std::vector<engine::Handle<engine::Object>> BuildFigure(engine::Node& node, const Sources& sources,
                                                        const std::string& figure, const std::string& clothes);

/// A clip moves the bones of a figure. A text has all clips of one, under the names of the table of animations:
///
///     figure art/keeper.figure
///     clip stand loop
///       chest scale 0=1,1,1 1.5=1,1.03,1 3=1,1,1
///     clip ring
///       arm_r angles 0=0,0,0 0.3=-160,0,0 1=0,0,0
///
/// A line has a bone, what changes (`at`, `angles` or `scale`), and values by seconds, between which it glides. Places
/// and angles add to where the bone is at rest. Without a figure, clips move the node that plays them, and lines have
/// no bone.
struct FigureClip {
    core::Bytes file;
    int animation = 0, milliseconds = 0;
};
/// The clip whose name the resource's name ends in, as "keeper_ring" does.
FigureClip MakeFigureClip(const Sources& sources, std::string_view text, const std::string& resource,
                          const Numbers& numbers);

/// All clips of a text, for scenes.
std::vector<core::AnimClipData> ReadClips(const Sources& sources, std::string_view text);

/// How texts float: the same clips without a figure. Their lines have no bone, and change `at`, `scale` and `color`.
core::Bytes MakeFloatingClips(std::string_view text);

}  // namespace sample
