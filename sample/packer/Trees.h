#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"
#include "packer/Models.h"

namespace engine {
class Node;
}

namespace sample {

/// Makes the classes known that trees are made of. Folders with new ones get their line there.
void RegisterTreeTypes();

/// A setting of nodes that only some trees know: it reads its value, or gives false for a name that isn't its own.
using TreeSetting =
    std::function<bool(engine::Node& node, const std::string& name, const std::function<std::string()>& value)>;

/// A tree of nodes with components, as windows, atlases and fonts of the user interface are. Each line is a node,
/// below the one before it that stands further left:
///
///     $ink = UILabel mTrueTypeFont=@letters mColor=#5a3a1c mWidth=300 mDepth=1
///     book UIPanel mDepth=3
///       frame at=0,20 UISprite mAtlas=@harbour mSpriteName=paper mWidth=600 mHeight=400 mType=SpriteType.eSliced
///         title at=0,160 $ink part=1 mText="The harbour book"
///       close at=290,190 part=2 UISprite mAtlas=@harbour mSpriteName=cross BoxCollider2DQuick size=60,60
///       hidden off tag=secret
///
/// A component is named by its class; what follows are its fields, and `enabled=no` for one that is off. `at`,
/// `angles`, `scale`, `layer`, `tag` and `off` belong to the node, unless the component before them has such a field.
/// `part` gives a number, from 1 to 98, by which scripts know the component before it, or the node. "$" and a word
/// stand for what a line above says. Values:
///
/// - 12, -0.5, yes, no: numbers and switches
/// - word, "more \"words\"\nof text": texts
/// - 1,2,3: vectors and rectangles
/// - #rrggbb, #rrggbbaa: colours
/// - Enum.eMember: numbers that have names
/// - @name: a resource. The game needs it from then on
/// - /frame/title, /: a component or node of this tree, by its path below the first node
/// - {field=value ...}, {Class field=value ...}: records
/// - [value value ...]: lists
///
/// "//" begins a remark. Throws engine::DataError, which names what is wrong and the line.
core::Bytes MakeTree(std::string_view text, const Numbers& numbers, std::vector<int>& needs,
                     const TreeSetting& more = {});

}  // namespace sample
