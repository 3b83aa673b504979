/*
 * Turns the screen into a texture and puts it on widgets. TakePicture captures, cuts to the safe
 * area where corner pictures are asked for, and has CornerPictures::DrawOn look up the textures
 * and blend them in pixel by pixel. The cut comes first, so corners and offsets count from the cut
 * picture's edges. Rows count from the bottom, which is why the upper corners start from the
 * height. ShowPicture then fits the widget's width to the result.
 */
#include "ui/capture/ScreenPicture.h"

#include <algorithm>

#include "core/math/MathEx.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/Guard.h"
#include "engine/render/Graphics.h"
#include "platform/phone/PhoneHelper.h"
#include "platform/phone/ScreenAdapter.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/UIResFacade.h"

namespace ui {
namespace {

using engine::Color32;
using engine::Texture2D;

struct Place {
    int x = 0, y = 0, width = 0, height = 0;
};

// The numbers come from scripts. DrawOn checks them against the first and the last, so they must
// stay without gaps.
enum Corner { kTopLeft = 1, kBottomLeft = 2, kTopRight = 3, kBottomRight = 4 };

Color32 Blend(Color32 below, Color32 above, int alpha) {
    auto mix = [alpha](int low, int high) {
        // Adding 127 rounds to the nearest: 200 over 100 at alpha 128 is (25600 + 12700 + 127) /
        // 255, so 150.
        return static_cast<std::uint8_t>((high * alpha + low * (255 - alpha) + 127) / 255);
    };
    return {mix(below.r, above.r), mix(below.g, above.g), mix(below.b, above.b), mix(below.a, alpha)};
}

const Texture2D* FindTexture(int findId) {
    // A texture of another kind becomes null here, and is then skipped like a missing one.
    return dynamic_cast<const Texture2D*>(UIResFacade::Instance->GetTextureByFindId(findId));
}

/// One pixel less than the safe area, or what the picture has of it.
Place SafePart(const Texture2D& screen) {
    const engine::Rect area = platform::ScreenAdapter::Get();
    // On a screen 1000 wide, a part from 40 on with length 900 gives 899, while length 1000 would
    // reach 1039 and gives 960. The result is zero or less where the part starts at or beyond the
    // edge; TakePicture checks for that and then keeps the whole picture.
    auto fit = [](int from, int length, int whole) { return whole < from + length - 1 ? whole - from : length - 1; };
    Place part{core::MathEx::CeilToInt(area.x), core::MathEx::CeilToInt(area.y), 0, 0};
    part.width = fit(part.x, static_cast<int>(area.width), screen.Width());
    part.height = fit(part.y, static_cast<int>(area.height), screen.Height());
    return part;
}

Texture2D* Cut(const Texture2D& screen, Place part) {
    Texture2D* cut = engine::Create<Texture2D>(part.width, part.height);
    cut->SetPixels(screen.GetPixels(part.x, part.y, part.width, part.height));
    return cut;
}

}  // namespace

void CornerPicture::DrawOn(Texture2D& picture) const {
    if (corner < kTopLeft || corner > kBottomRight) return;
    const bool isRight = corner == kTopRight || corner == kBottomRight;
    const bool isTop = corner == kTopLeft || corner == kTopRight;
    const int left = isRight ? picture.Width() - width - offsetX : offsetX;
    // The value is one above the first row drawn. In a picture 600 high, height 50 and offset 10
    // fill rows 589 to 540 at the top, and 59 to 10 at the bottom.
    const int top = isTop ? picture.Height() - offsetY : offsetY + height;
    const int columns = std::min({width, colors.Width(), alphas.Width()});
    const int rows = std::min({height, colors.Height(), alphas.Height()});
    for (int row = 1; row <= rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const int x = left + column, y = top - row;
            if (x < 0 || y < 0 || x >= picture.Width() || y >= picture.Height()) continue;
            const Color32 color = colors.GetPixel(column, colors.Height() - row);
            const int alpha = alphas.GetPixel(column, alphas.Height() - row).a;
            picture.SetPixel(x, y, Blend(picture.GetPixel(x, y), color, alpha));
        }
}

CornerPictures::CornerPictures(const platform::CaptureOverlays& overlays)
    : findIds(overlays.findIds),
      alphaFindIds(overlays.alphaFindIds),
      width(overlays.width),
      height(overlays.height),
      offsetX(overlays.offsetX),
      offsetY(overlays.offsetY),
      corner(overlays.corner) {}

void CornerPictures::DrawOn(Texture2D& picture) const {
    // The lists belong together by index. The shortest one sets the count, so no index runs past
    // an end.
    const std::size_t count = std::min({findIds.size(), alphaFindIds.size(), width.size(), height.size(),
                                        offsetX.size(), offsetY.size(), corner.size()});
    for (std::size_t i = 0; i < count; ++i) {
        const Texture2D *colors = FindTexture(findIds[i]), *alphas = FindTexture(alphaFindIds[i]);
        if (!colors || !alphas) continue;
        const CornerPicture laid{*colors, *alphas, width[i], height[i], offsetX[i], offsetY[i], corner[i]};
        engine::Guard("a picture over the screen's", [&] { laid.DrawOn(picture); });
    }
}

Texture2D* TakePicture(const CornerPictures& corners) {
    Texture2D* picture = engine::Graphics::Capture();
    if (!corners.IsEmpty()) {
        const Place part = SafePart(*picture);
        const bool isInside = part.x >= 0 && part.y >= 0 && part.width > 0 && part.height > 0;
        // Cut has read the full screen before exchange swaps the pointer, and exchange then hands
        // the old texture over to be destroyed.
        if (isInside) engine::DestroyImmediate(std::exchange(picture, Cut(*picture, part)));
        corners.DrawOn(*picture);
    }
    picture->Apply();
    return picture;
}

void ShowPicture(Texture2D& picture, const platform::CaptureIds& findIds, const platform::CaptureIds& keys,
                 bool fitsWithoutFrame) {
    constexpr int kFrame = 16;
    const std::size_t targets = std::min(findIds.size(), keys.size());
    auto* shown = targets > 0 ? PrefabBinderUtil::GetComponent<UITexture>(findIds[0], keys[0]) : nullptr;
    if (shown) shown->SetMainTexture(&picture);
    if (targets < 2 && !fitsWithoutFrame) return;
    // The height stays and the width follows: a picture of 1600 x 900 on a target 450 high gives
    // 800, and the frame gets 816.
    const float aspect = static_cast<float>(picture.Width()) / static_cast<float>(picture.Height());
    if (shown) shown->SetWidth(core::MathEx::RoundToInt(aspect * static_cast<float>(shown->height())));
    auto* frame = targets > 1 ? PrefabBinderUtil::GetComponent<UISprite>(findIds[1], keys[1]) : nullptr;
    if (frame && shown) frame->SetWidth(shown->width() + kFrame);
}

void AnnouncePicture(const std::string& folder) {
    if (platform::PhoneHelper::isAndroid())
        engine::Guard("scanFile", [&] { platform::PhoneHelper::CallStaticParm("scanFile", folder); });
}

}  // namespace ui
