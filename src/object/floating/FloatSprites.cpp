/*
 * Turns numbered atlas pictures into quads that are drawn in batches over the world. Sprites are
 * registered under one of two types; a group lines them up in a row, and FillBatches aligns,
 * scales and colours that row and adds it to the layer of its type. Groups work in pixels, and the
 * change to shader coordinates comes last, with the size in FloatScreenSize. That size is only as
 * fresh as the last Update, so it has to be renewed when the screen changes.
 */
#include "object/floating/FloatSprites.h"

#include <string>
#include <utility>

#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "render/camera/RenderSystemManager.h"

namespace object {

using core::CombineType;
using engine::Vector2;
using engine::Vector4;

// ---- Pictures by number ----

void FloatSpriteInfo::SetSprite(int id, std::shared_ptr<const ui::UISpriteData> sprite, int atlasWidth,
                                int atlasHeight) {
    id_ = id;
    sprite_ = std::move(sprite);
    // At least 1, because PartOfAtlas divides by both.
    atlasWidth_ = std::max(atlasWidth, 1);
    atlasHeight_ = std::max(atlasHeight, 1);
}

Vector2 FloatSpriteInfo::Size() const {
    return {static_cast<float>(sprite_->width), static_cast<float>(sprite_->height)};
}

// The start comes first, then the extent, both as fractions of the atlas. With a sprite at x 64 in
// an atlas 256 wide, a part from 0 with width 32 gives 0.25 and 0.125.
Vector4 FloatSpriteInfo::PartOfAtlas(const engine::Rect& pixels) const {
    const auto width = static_cast<float>(atlasWidth_), height = static_cast<float>(atlasHeight_);
    return {(static_cast<float>(sprite_->x) + pixels.x) / width, (static_cast<float>(sprite_->y) + pixels.y) / height,
            pixels.width / width, pixels.height / height};
}

bool FloatSpriteRegistry::RegisterSprites(const FloatSpriteList& sprites, CombineType type) {
    if (type != CombineType::eCT_ImageTrans && type != CombineType::eCT_ImageUnTrans) {
        engine::Log::Error("eCombineType不支持的数据");
        return false;
    }
    // Empty entries of the list are skipped. Each type has numbers of its own, so the same number
    // may stand for a picture in both.
    for (const std::shared_ptr<FloatSpriteInfo>& sprite : sprites)
        if (sprite) sprites_[type][sprite->Id()] = sprite;
    return true;
}

std::shared_ptr<const FloatSpriteInfo> FloatSpriteRegistry::GetSpriteInfo(int id, CombineType type) const {
    const auto own = sprites_.find(type);
    if (own == sprites_.end()) return nullptr;
    const auto found = own->second.find(id);
    return found == own->second.end() ? nullptr : found->second;
}

std::shared_ptr<const FloatSpriteInfo> FloatSpriteRegistry::FindForShow(int id, CombineType type) const {
    std::shared_ptr<const FloatSpriteInfo> sprite = GetSpriteInfo(id, type);
    if (!sprite) engine::Log::Error("图集中没有找到对应信息:" + std::to_string(id));
    return sprite;
}

// ---- Drawing ----

void FloatImages::SetMaterial(engine::Handle<engine::Material> material) {
    material_ = material;
    // The sheets were made with the former material, so they go, and the next Add makes new ones.
    sheets_.Drop();
}

void FloatImages::Add(Vector4 place, Vector4 uv, Vector4 color) {
    if (material_)
        sheets_.Next([this] { return std::make_unique<UICombineSprite>(type_, *material_); }).Add(place, uv, color);
}

FloatImages* FloatLayers::Of(CombineType type) {
    if (type == CombineType::eCT_ImageTrans) return &clear;
    return type == CombineType::eCT_ImageUnTrans ? &solid : nullptr;
}

// A picture starts where the last one ends, and half its height lies below the row's line. Two
// pictures 20 and 30 wide and 40 high get the offsets 0, -20 and 20, -20.
void ImageQuadGroup::AddToRow(const FloatSpriteInfo& sprite) {
    const float end = quads.empty() ? 0 : quads.back().offset.x + quads.back().size.x;
    quads.push_back({{end, sprite.Size().y / -2}, sprite.Size(), sprite.Uv()});
}

void ImageQuadGroup::FillBatches(FloatLayers& layers) const {
    FloatImages* layer = layers.Of(eType);
    if (!layer || quads.empty()) return;
    // The end of the last picture counts as the width of the whole, which holds for rows built by
    // AddToRow. A row of 50 at scale 2 is 100 wide: at x 400 it begins at 350 if centred and at
    // 300 if aligned right.
    const float width = (quads.back().offset.x + quads.back().size.x) * scale.x;
    Vector2 origin = position;
    if (Align != FloatStringAlign::eAlign_Left)
        origin.x -= Align == FloatStringAlign::eAlign_Center ? width / 2 : width;
    for (const ImageQuad& quad : quads) {
        const Vector2 corner =
            FloatScreenSize::ToShader(origin + Vector2{quad.offset.x * scale.x, quad.offset.y * scale.y});
        // Shader coordinates span 2 from edge to edge, hence the factor: 64 pixels on a width of
        // 1280 become 0.1.
        layer->Add({corner.x, corner.y, quad.size.x * scale.x / FloatScreenSize::Width * 2,
                    quad.size.y * scale.y / FloatScreenSize::Height * 2},
                   quad.uv, color);
    }
}

// ---- The screen ----

void FloatScreenSize::Update() {
    Width = static_cast<float>(engine::Screen::Width());
    Height = static_cast<float>(engine::Screen::Height());
}

std::optional<Vector2> PlaceOnScreen(engine::Vector3 point) {
    const auto* cameras = render::RenderSystemManager::Instance;
    const auto pipeline = cameras ? cameras->GetPipeline(core::WorldType::eTrueWorld) : nullptr;
    // Starts as the point itself, so without a camera its own x and y are returned.
    engine::Vector3 screen = point;
    if (pipeline && pipeline->WorldToScreen(point, screen) && screen.z < 0) return std::nullopt;
    return Vector2{screen.x, screen.y};
}

}  // namespace object
