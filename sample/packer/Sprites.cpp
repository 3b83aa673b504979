/*
 * Turns one picture of a flat figure into a bundle that the client can play, together with the
 * number of its animation. The picture goes in whole as the only texture; each of the eight
 * directions then gets a sprite that cuts one fifth out of it, a clip that shows this sprite, a
 * state in the controller and a change in the override. These name each other by strings, so a
 * renamed entry has to change wherever it's used.
 */
#include "packer/Sprites.h"

#include "core/config/ScreenConfig.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "packer/Names.h"
#include "resource/kinds/MotionAssets.h"

namespace sample {
namespace {

int FindAnimation(const std::string& resource, const Numbers& numbers) {
    // The "_" is part of the match, so "pilot_understand" isn't taken for "stand".
    for (const auto& [name, number] : numbers.animations)
        if (resource.ends_with("_" + name)) return number;
    throw engine::DataError("the table has no animation for " + resource);
}

}  // namespace

FigureSprites MakeSprites(const core::Bytes& picture, const std::string& resource, const Numbers& numbers) {
    constexpr int kPictures = 5, kDirections = 8;
    engine::Picture::Pixels pixels;
    if (!engine::Picture::Decode(picture, pixels)) throw engine::DataError(std::string("this") + kNoPicture);
    if (pixels.width % kPictures != 0)
        throw engine::DataError("this is " + std::to_string(pixels.width) +
                                " pixels wide, and can't be five pictures of one size");
    const auto width = static_cast<float>(pixels.width / kPictures), height = static_cast<float>(pixels.height);

    engine::BundleWriter bundle;
    bundle.Add("pictures", "texture", picture);
    resource::ControllerAsset controller{{{"base", {}, {}}}};
    resource::OverrideAsset own{"controller", {}};
    for (int direction = 0; direction < kDirections; ++direction) {
        // Directions 5, 6 and 7 take pictures 3, 2 and 1 once more, so 225 degrees shows the same
        // part as 135.
        const int art = direction < kPictures ? direction : kDirections - direction;
        const std::string state = std::to_string(direction * 360 / kDirections), clip = "clip" + state,
                          sprite = "sprite" + state;
        bundle.Add(sprite, "sprite",
                   WriteAsset(resource::SpriteAsset{.texture = "pictures",
                                                    .rect = {static_cast<float>(art) * width, 0, width, height},
                                                    .pixelsPerUnit = core::ScreenConfig::PixelsPerUnit}));
        bundle.Add(clip, "frames", WriteAsset(resource::FramesAsset{.path = "body", .sprites = {sprite}}));
        controller.layers[0].states.push_back({state, clip, 1});
        own.changes.push_back({state, clip});
    }
    bundle.Add("controller", "controller", WriteAsset(controller));
    bundle.Add("override", "override", WriteAsset(own));
    return {bundle.Bytes(), FindAnimation(resource, numbers)};
}

}  // namespace sample
