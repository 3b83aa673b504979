/*
 * Packs the pictures that a text lists into one square texture and bundles it with a material and
 * a tree that tells where each picture lies. Pictures are decoded and trimmed first, then
 * arranged, and only then drawn and described, because both of these steps read the places that
 * the arranging leaves in the sprites. Places count from the top, while the rows of pixels begin
 * at the bottom, so the drawing has to turn one into the other.
 */
#include "packer/Atlas.h"

#include <algorithm>
#include <sstream>

#include "core/stream/QelmarStream.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "packer/Trees.h"
#include "resource/kinds/MaterialLoader.h"

namespace sample {
namespace {

using engine::DataError;
using engine::Picture::Pixels;

/// Blank pixels round each picture, so that neighbours don't shine through.
constexpr int kGap = 2;

// One picture on its way into the atlas. It has a border or a trimmed edge, not both: with a
// border Trim is left out, and what was cut off stays 0 on each side.
struct Sprite {
    std::string name{};
    std::vector<int> border{};  ///< left, right, top and bottom
    Pixels pixels{};
    int left = 0, bottom = 0, right = 0, top = 0;  ///< what was cut off
    int x = 0, y = 0;                              ///< of its upper left corner, from the top
};

/// Cuts off the transparent edge but for one pixel, into which smoothing reaches: nobody has to draw what can't be
/// seen.
void Trim(Sprite& sprite) {
    Pixels& from = sprite.pixels;
    // The limits start at the opposite sides, so that the first visible pixel sets all four. Right
    // and top lie one past the last visible pixel.
    int left = from.width, right = 0, bottom = from.height, top = 0;
    for (int y = 0; y < from.height; ++y)
        for (int x = 0; x < from.width; ++x) {
            if (from.colors[static_cast<std::size_t>(y * from.width + x)].a == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            bottom = std::min(bottom, y);
            top = std::max(top, y + 1);
        }
    // Without a single visible pixel left is still the width and right still 0. Such a picture
    // keeps its size instead of shrinking to nothing.
    if (left >= right) return;
    // In a picture 10 wide with visible pixels from 3 to 6, left is 3 and right is 7. Widened by
    // one they are 2 and 8, so 6 columns stay and 2 are cut off on either side.
    left = std::max(left - 1, 0);
    right = std::min(right + 1, from.width);
    bottom = std::max(bottom - 1, 0);
    top = std::min(top + 1, from.height);
    Pixels rest{right - left, top - bottom, {}};
    for (int y = bottom; y < top; ++y) {
        const auto row = from.colors.begin() + y * from.width;
        rest.colors.insert(rest.colors.end(), row + left, row + right);
    }
    sprite.left = left;
    sprite.bottom = bottom;
    // This needs the old width and height, so it has to come before the rest takes the picture's
    // place.
    sprite.right = from.width - right;
    sprite.top = from.height - top;
    from = std::move(rest);
}

void ReadBorder(Line& line, Sprite& sprite) {
    const std::vector<int>& border = sprite.border = line.Numbers<int>("border", 4, 4);
    if (std::ranges::min(border) < 0) throw DataError("a border can't be below 0");
    // The order is left, right, top, bottom: border=24,24,20,20 needs a picture at least 48 wide
    // and 40 high.
    if (border[0] + border[1] > sprite.pixels.width || border[2] + border[3] > sprite.pixels.height)
        throw DataError("the border is larger than the picture");
}

std::vector<Sprite> ReadSprites(const Sources& sources, std::string_view text) {
    std::vector<Sprite> sprites;
    ForEachLine(text, [&](Line& line) {
        if (std::ranges::find(sprites, line.Word(), &Sprite::name) != sprites.end())
            throw DataError("there is another " + line.Word() + " above");
        Sprite sprite{.name = line.Word()};
        const std::string& file = line.Name(0, "a picture's file");
        if (!engine::Picture::Decode(sources.Read(file), sprite.pixels)) throw DataError(file + kNoPicture);
        // The picture must be decoded by now, since a border is compared with its size and
        // trimming looks at its pixels.
        line.Has("border") ? ReadBorder(line, sprite) : Trim(sprite);
        sprites.push_back(std::move(sprite));
    });
    if (sprites.empty()) throw DataError("there is no picture in it");
    return sprites;
}

/// In rows, the highest first. Gives the height that they take.
int Arrange(std::vector<Sprite*>& byHeight, int width) {
    int x = kGap, y = kGap, rowHeight = 0;
    for (Sprite* sprite : byHeight) {
        // A picture has to leave room for the gap on its right, or it begins a new row. With a
        // width of 64 and two pictures 30 wide, the second would start at 34 and end with its gap
        // at 66, so it moves down.
        if (x + sprite->pixels.width + kGap > width) {
            x = kGap;
            // The height of the finished row is added once and set back to 0, so that the next row
            // measures only its own pictures.
            y += std::exchange(rowHeight, 0) + kGap;
        }
        sprite->x = x;
        sprite->y = y;
        x += sprite->pixels.width + kGap;
        rowHeight = std::max(rowHeight, sprite->pixels.height);
    }
    return y + rowHeight + kGap;
}

/// The smallest square that holds them.
int ArrangeAll(std::vector<Sprite>& sprites) {
    // Only pointers are sorted. The sprites stay in the order of the text, and Arrange writes the
    // places straight into them.
    std::vector<Sprite*> byHeight;
    // The size doubles from 64 until it is enough. Each picture must fit by its width before
    // Arrange runs, because that puts a picture into a new row without asking whether the row is
    // wide enough.
    int size = 64;
    for (Sprite& sprite : sprites) {
        byHeight.push_back(&sprite);
        while (sprite.pixels.width + 2 * kGap > size) size *= 2;
    }
    // Rows waste little height when neighbours are about equally high. Pictures of the same height
    // keep the order of the text, so the same text gives the same places.
    std::ranges::stable_sort(byHeight, std::greater(), [](const Sprite* sprite) { return sprite->pixels.height; });
    while (Arrange(byHeight, size) > size) size *= 2;
    // Sizes go 64, 128, 256 and so on, so 4096 itself is the largest that passes.
    if (size > 4096) throw DataError("the pictures are too large for one texture");
    return size;
}

std::vector<std::uint8_t> Draw(const std::vector<Sprite>& sprites, int size) {
    std::vector<engine::Color32> colors(static_cast<std::size_t>(size) * static_cast<std::size_t>(size),
                                        engine::Color32(0, 0, 0, 0));
    for (const Sprite& sprite : sprites) {
        const Pixels& from = sprite.pixels;
        // In a texture of 64, a picture 10 high at y=2 fills the rows 52 to 61: its lowest row
        // goes to 64 - 2 - 10, and the two rows above it stay blank.
        for (int row = 0; row < from.height; ++row)
            std::copy_n(from.colors.begin() + row * from.width, from.width,
                        colors.begin() + (size - sprite.y - from.height + row) * size + sprite.x);
    }
    return engine::Picture::EncodePng(size, size, colors);
}

std::string DescribeSprites(const std::vector<Sprite>& sprites) {
    std::ostringstream list;
    for (const Sprite& sprite : sprites) {
        list << "{name=" << sprite.name << " x=" << sprite.x << " y=" << sprite.y << " width=" << sprite.pixels.width
             << " height=" << sprite.pixels.height << " paddingLeft=" << sprite.left << " paddingRight=" << sprite.right
             << " paddingTop=" << sprite.top << " paddingBottom=" << sprite.bottom;
        constexpr const char* kSides[] = {"Left", "Right", "Top", "Bottom"};
        // The list of borders is empty for a trimmed picture, which then gets no border settings
        // at all. The names of the sides follow the order in which ReadBorder stores them.
        for (std::size_t i = 0; i < sprite.border.size(); ++i)
            list << " border" << kSides[i] << "=" << sprite.border[i];
        list << "} ";
    }
    return list.str();
}

}  // namespace

// Reads no picture, so it gives names even where a file is missing. A name that stands twice comes
// out once, while MakeAtlas would refuse it.
std::set<std::string> ListSprites(std::string_view text) {
    std::set<std::string> names;
    ForEachLine(text, [&](Line& line) {
        names.insert(line.Word());
        line.AllowAll();
    });
    return names;
}

core::Bytes MakeAtlas(const Sources& sources, std::string_view text, const std::string& name, const Numbers& numbers) {
    std::vector<Sprite> sprites = ReadSprites(sources, text);
    const int size = ArrangeAll(sprites);
    const std::string texture = name + "_texture", material = name + "_material";

    core::QelmarStream stored;
    resource::MaterialLoader::Write(stored, {.name = material,
                                             .shaderId = numbers.Shader("Unlit/Transparent Colored"),
                                             .renderQueue = 3000,
                                             .properties = {{.key = numbers.Property("_MainTex"),
                                                             .kind = resource::StoredMaterial::Property::eTexture,
                                                             .value = {1, 1, 0, 0},
                                                             .texture = 0}}});
    std::vector<int> needs;
    // Tells MakeTree about the material of this very bundle, so that the name after the @ in the
    // tree's text can be found. The name there and here must be the same.
    Numbers inside;
    inside.resources[{resource::ResType::eMaterial, material}] = 0;
    engine::BundleWriter bundle;
    bundle.Add(texture, "texture", Draw(sprites, size));
    bundle.Add(material, "material", stored.GetBytes());
    bundle.Add(name, "tree",
               MakeTree(name + " UIAtlas material=@" + material + " mSprites=[" + DescribeSprites(sprites) + "]",
                        inside, needs));
    return bundle.Bytes();
}

}  // namespace sample
