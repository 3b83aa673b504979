#pragma once

#include "render/effectparts/SpriteMesh.h"

namespace render {

/// Frames that lie in a grid, by their number. Changes count from the next F_InitAni on.
struct SpriteGrid {
    int m_TexWidth = 512, m_TexHeight = 512;  ///< pixels, like all that follow; the real texture may be smaller
    int m_iRowStart = 0, m_iColStart = 0;     ///< from the left, and from below
    int m_iRowLen = 512, m_iColLen = 512;
    int m_iRowNum = 1, m_iColNum = 1;
    float m_CycleTime = 1;
    bool m_bLoop = true;

    std::vector<engine::Vector4> Frames() const;
    void Begin(FramePlayer& player) const { player.Begin(Frames(), {.cycleTime = m_CycleTime, .loop = m_bLoop}); }
};

/// Frames one by one. They too count from the next F_InitAni on.
struct SpriteSheet {
    int v_TexWidth = 512, v_TexHeight = 512;
    float v_CycleTime = 1;
    bool v_bLoop = true;
    std::vector<std::shared_ptr<SpriteRect_o>> m_SpriteRect;
    int m_from = 0, m_to = 0;  ///< both play; with 0 and 0 all do
    bool m_reverse = false;

    const std::vector<std::shared_ptr<SpriteRect_o>>& F_GetSpriteRects() const { return m_SpriteRect; }
    /// Replaces them by those of a grid.
    void F_SetGridRects(int startX, int startY, int lenX, int lenY, int rows, int cols);

    std::vector<engine::Vector4> Frames() const;
    void Begin(FramePlayer& player) const;
};

class SpriteAni_n : public SpriteMesh_n, public SpriteGrid {
    ENGINE_TYPE(SpriteAni_n);

public:
    int F_GetType() const override { return 2; }
    void F_InitAni();
    void F_SetStop(bool stop) { player_.SetStop(stop); }
    engine::Vector4 F_GetUvBounds() const { return BoundsOf(Frames()); }

    void Awake() override { Forget(), F_InitAni(); }
    void OnEnable() override { player_.PlayAgain(); }
    void Update() override;

private:
    FramePlayer player_;
};

class SpriteAni_s : public SpriteMesh_s, public SpriteGrid {
    ENGINE_TYPE(SpriteAni_s);

public:
    void F_InitAni();
    void F_SetStop(bool stop) { player_.SetStop(stop); }
    engine::Vector4 F_GetUvBounds() const { return BoundsOf(Frames()); }

    void Awake() override { F_InitAni(); }
    void OnEnable() override { player_.PlayAgain(); }
    void Update() override;

private:
    FramePlayer player_;
};

class SpriteAni_o : public SpriteMesh_o, public SpriteSheet {
    ENGINE_TYPE(SpriteAni_o);

public:
    /// Without frames it does nothing.
    void F_InitAni();
    void F_SetStop(bool stop) { player_.SetStop(stop); }
    engine::Vector4 F_GetUvBounds() override { return BoundsOf(Frames()); }

    void Awake() override { Forget(), F_InitAni(); }
    void OnEnable() override { player_.PlayAgain(); }
    void Update() override;

private:
    FramePlayer player_;
};

/// Moves the texture of a material, for what has no mesh to rewrite: bodies that bones move, and lines.
class SpriteSkinAni_o : public BaseEffect, public SpriteSheet {
    ENGINE_TYPE(SpriteSkinAni_o);

public:
    std::string v_TexName;                   ///< empty is the main texture
    engine::Handle<engine::Material> m_Mat;  ///< the node's own, if it has one

    void F_InitAni();
    void F_SetStop(bool stop) { player_.SetStop(stop); }

    void Start() override { F_InitAni(); }
    void OnEnable() override { player_.PlayAgain(), Show(); }
    void Update() override;

private:
    void Show();

    FramePlayer player_;
};

/// Shows that part of a material's texture.
void ShowPart(engine::Material& material, const std::string& textureName, engine::Vector4 part);

}  // namespace render
