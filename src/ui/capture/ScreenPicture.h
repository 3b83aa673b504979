#pragma once

#include "platform/phone/ScreenCapture.h"

namespace engine {
class Texture2D;
}

/// What the views that take pictures of the screen share.
namespace ui {

/// A picture that is laid over a corner of another one: the upper left part of its textures, of which the second one
/// gives the alpha.
struct CornerPicture {
    const engine::Texture2D &colors, &alphas;
    int width = 0, height = 0;     ///< pixels
    int offsetX = 0, offsetY = 0;  ///< from the edges of the corner
    int corner = 0;                ///< 1 upper left, 2 lower left, 3 upper right, 4 lower right

    /// What lies outside is cut off. Nothing for any other corner.
    void DrawOn(engine::Texture2D& picture) const;
};

/// What scripts ask for: such pictures by the find-ids of their textures. They outlast the call that brought them.
struct CornerPictures {
    platform::CaptureIds findIds, alphaFindIds, width, height, offsetX, offsetY, corner;

    CornerPictures() = default;
    explicit CornerPictures(const platform::CaptureOverlays& overlays);
    bool IsEmpty() const { return findIds.empty(); }
    /// One without a texture is left out.
    void DrawOn(engine::Texture2D& picture) const;
};

/// To be called at the end of a frame. Pictures for the corners cut it to the part of the screen without notches. The
/// caller destroys it.
engine::Texture2D* TakePicture(const CornerPictures& corners);

/// Shows it on the first target, a UITexture, whose width then fits; the second one is a frame around that.
void ShowPicture(engine::Texture2D& picture, const platform::CaptureIds& findIds, const platform::CaptureIds& keys,
                 bool fitsWithoutFrame);

/// Tells the phone's gallery of a new picture in the folder.
void AnnouncePicture(const std::string& folder);

}  // namespace ui
