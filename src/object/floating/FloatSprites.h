#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "core/enums/ModelParts.h"
#include "core/objects/OnDemand.h"
#include "engine/graphics/Material.h"
#include "engine/maths/Vector.h"
#include "object/quads/CombineRenderer.h"
#include "ui/sprite/UISpriteData.h"

/// Pictures that float over the world. Their places are pixels of the screen, from the lower left corner, and they are
/// cut from the atlas of an interface.
namespace object {

/// One picture of an atlas, under a number that its owner has chosen.
class FloatSpriteInfo {
public:
    void SetSprite(int id, std::shared_ptr<const ui::UISpriteData> sprite, int atlasWidth, int atlasHeight);

    int Id() const { return id_; }
    const ui::UISpriteData& GetSpriteData() const { return *sprite_; }
    engine::Vector2 Size() const;
    /// A part of the picture, in its pixels with rows from the top, as a part of the atlas.
    engine::Vector4 PartOfAtlas(const engine::Rect& pixels) const;
    engine::Vector4 Uv() const { return PartOfAtlas({0, 0, Size().x, Size().y}); }

private:
    int id_ = -1;
    std::shared_ptr<const ui::UISpriteData> sprite_ = std::make_shared<ui::UISpriteData>();
    int atlasWidth_ = 1, atlasHeight_ = 1;
};
using FloatSpriteList = std::vector<std::shared_ptr<FloatSpriteInfo>>;

/// The pictures that can float, by number: those for eCT_ImageTrans and those for eCT_ImageUnTrans.
class FloatSpriteRegistry {
public:
    static constexpr core::OnDemand<FloatSpriteRegistry> Instance{};

    /// A later one takes the place of an earlier one. False, with an error in the log, for another type.
    bool RegisterSprites(const FloatSpriteList& sprites, core::CombineType type);
    /// None for an unknown number, and for another type.
    std::shared_ptr<const FloatSpriteInfo> GetSpriteInfo(int id, core::CombineType type) const;
    /// The same, with an error in the log.
    std::shared_ptr<const FloatSpriteInfo> FindForShow(int id, core::CombineType type) const;

private:
    std::map<core::CombineType, std::map<int, std::shared_ptr<const FloatSpriteInfo>>> sprites_;
};

/// All pictures of one look. They are gathered anew each frame, and drawn in a handful of calls.
class FloatImages {
public:
    explicit FloatImages(core::CombineType type) : type_(type) {}
    /// Nothing is seen without one.
    void SetMaterial(engine::Handle<engine::Material> material);

    void Begin() { sheets_.Begin(); }
    void Add(engine::Vector4 place, engine::Vector4 uv, engine::Vector4 color);
    void Show() { sheets_.Show(); }
    int SheetCount() const { return static_cast<int>(sheets_.Used()); }

private:
    core::CombineType type_;
    engine::Handle<engine::Material> material_;
    CombineSheets<UICombineSprite> sheets_;
};

struct FloatLayers {
    FloatImages clear{core::CombineType::eCT_ImageTrans}, solid{core::CombineType::eCT_ImageUnTrans};
    /// None for another type.
    FloatImages* Of(core::CombineType type);
};

enum class FloatStringAlign { eAlign_Left = 0, eAlign_Center = 1, eAlign_Right = 2 };

/// Pictures that move, grow and are coloured together.
struct ImageQuadGroup {
    struct ImageQuad {
        engine::Vector2 offset, size;  ///< pixels, before the scale
        engine::Vector4 uv;
    };
    std::vector<ImageQuad> quads;
    core::CombineType eType = core::CombineType::eCT_ImageTrans;
    engine::Vector2 position, scale{1, 1};
    engine::Vector4 color{1, 1, 1, 1};

    /// To the right of the others, with its middle at the position's height.
    void AddToRow(const FloatSpriteInfo& sprite);
    /// What the position of such a row means. At first its left end.
    FloatStringAlign Align = FloatStringAlign::eAlign_Left;

    void FillBatches(FloatLayers& layers) const;
};

/// The picture that all of this is drawn on, in pixels.
struct FloatScreenSize {
    static inline float Width = 1280, Height = 720;
    static void Update();
    /// As shaders want it: -1 to 1, growing downwards.
    static engine::Vector2 ToShader(engine::Vector2 pixels) {
        return {pixels.x / Width * 2 - 1, 1 - pixels.y / Height * 2};
    }
};

/// Where the camera of the true world shows a point. None behind the camera.
std::optional<engine::Vector2> PlaceOnScreen(engine::Vector3 point);

}  // namespace object
