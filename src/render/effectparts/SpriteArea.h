#pragma once

#include "render/effectparts/SpriteAnimation.h"

namespace render {

/// One part of a texture that stays. Sizes are pixels; the real texture may be smaller.
struct PixelArea {
    int m_TexWidth = 512, m_TexHeight = 512;
    engine::Vector4 m_PixelRect{0, 0, 512, 512};

    engine::Vector4 Part() const { return ToUvRect(m_PixelRect, m_TexWidth, m_TexHeight); }
};

class SpriteArea_n : public SpriteMesh_n, public PixelArea {
    ENGINE_TYPE(SpriteArea_n);

public:
    int F_GetType() const override { return 1; }
    void F_InitArea() { UpdateUvRect(m_RectEnable ? Part() : FramePlayer::kWhole); }
    void F_Reset() { F_InitSprite(), F_InitArea(); }

    void Awake() override { Forget(), F_Reset(); }
    void Update() override { UpdateColor(), UpdateUvScale(), UpdateUvOffset(); }
};

class SpriteArea_s : public SpriteMesh_s, public PixelArea {
    ENGINE_TYPE(SpriteArea_s);

public:
    void F_InitArea() { SetUvRect(Part()); }
    void F_Reset() { F_InitMesh(), F_InitArea(); }

    void Awake() override { F_Reset(); }
    void Update() override { F_UpdateMesh(); }
};

/// Changes only when a setter or a SpriteLink_o changes it.
class SpriteArea_o : public SpriteMesh_o {
    ENGINE_TYPE(SpriteArea_o);

public:
    int v_TexWidth = 512, v_TexHeight = 512;
    engine::Vector2 v_StartPixel, v_PixelNum{32, 32};

    /// Seen from the next F_InitArea on.
    void F_SetArea(int texWidth, int texHeight, engine::Vector2 startPixel, engine::Vector2 pixelNum);
    void F_InitArea();
    engine::Vector4 F_GetUvBounds() override;

    void Awake() override { Forget(), F_InitArea(); }

private:
    engine::Vector4 Part() const;
};

/// The same for what has no mesh to rewrite, by its material.
class SpriteSkinArea_o : public BaseEffect {
    ENGINE_TYPE(SpriteSkinArea_o);

public:
    int v_TexWidth = 512, v_TexHeight = 512;
    std::string v_TexName;  ///< empty is the main texture
    engine::Vector2 v_StartPixel, v_PixelNum{32, 32};
    engine::Handle<engine::Material> m_Mat;  ///< the node's own, if it has one

    void F_InitArea();
    void Awake() override { F_InitArea(); }
};

}  // namespace render
