/*
 * Keeps a sprite on one fixed part of its texture, given in pixels. SpriteArea_o turns its pixel
 * fields into texture coordinates, keeps them in v_UvRect and lets SpriteMesh_o write them into
 * the mesh. SpriteSkinArea_o works out the same kind of rectangle but hands it to its material
 * through ShowPart. In both, F_InitArea is the step that carries the fields over.
 */
#include "render/effectparts/SpriteArea.h"

#include "engine/log/Log.h"

namespace render {

using engine::Vector4;

ENGINE_DEFINE(SpriteArea_n, SpriteMesh_n, "ZR.EffectMake.SpriteArea_n") {
    type.Stored("m_TexWidth", &SpriteArea_n::m_TexWidth)
        .Stored("m_TexHeight", &SpriteArea_n::m_TexHeight)
        .Stored("m_PixelRect", &SpriteArea_n::m_PixelRect)
        .Member("V_TexWidth", &SpriteArea_n::m_TexWidth)
        .Member("V_TexHeight", &SpriteArea_n::m_TexHeight)
        .Member("V_PixelRect", &SpriteArea_n::m_PixelRect)
        .Method("F_InitArea", &SpriteArea_n::F_InitArea)
        .Method("F_Reset", &SpriteArea_n::F_Reset);
}
ENGINE_DEFINE(SpriteArea_s, SpriteMesh_s, "ZR.EffectMake.SpriteArea_s") {
    type.Stored("m_TexWidth", &SpriteArea_s::m_TexWidth)
        .Stored("m_TexHeight", &SpriteArea_s::m_TexHeight)
        .Stored("m_PixelRect", &SpriteArea_s::m_PixelRect)
        .Member("V_TexWidth", &SpriteArea_s::m_TexWidth)
        .Member("V_TexHeight", &SpriteArea_s::m_TexHeight)
        .Member("V_PixelRect", &SpriteArea_s::m_PixelRect)
        .Method("F_InitArea", &SpriteArea_s::F_InitArea)
        .Method("F_Reset", &SpriteArea_s::F_Reset);
}
ENGINE_DEFINE(SpriteArea_o, SpriteMesh_o, "ZR.EffectMake.SpriteArea_o") {
    type.Stored("v_TexWidth", &SpriteArea_o::v_TexWidth)
        .Stored("v_TexHeight", &SpriteArea_o::v_TexHeight)
        .Stored("v_StartPixel", &SpriteArea_o::v_StartPixel)
        .Stored("v_PixelNum", &SpriteArea_o::v_PixelNum)
        .Member("V_TexWidth", &SpriteArea_o::v_TexWidth)
        .Member("V_TexHeight", &SpriteArea_o::v_TexHeight)
        .Member("V_StartPixel", &SpriteArea_o::v_StartPixel)
        .Member("V_PixelNum", &SpriteArea_o::v_PixelNum)
        .Method("F_InitArea", &SpriteArea_o::F_InitArea);
}
ENGINE_DEFINE(SpriteSkinArea_o, BaseEffect, "ZR.EffectMake.SpriteSkinArea_o") {
    type.Stored("v_TexWidth", &SpriteSkinArea_o::v_TexWidth)
        .Stored("v_TexHeight", &SpriteSkinArea_o::v_TexHeight)
        .Stored("v_TexName", &SpriteSkinArea_o::v_TexName)
        .Stored("v_StartPixel", &SpriteSkinArea_o::v_StartPixel)
        .Stored("v_PixelNum", &SpriteSkinArea_o::v_PixelNum)
        .Stored("m_Mat", &SpriteSkinArea_o::m_Mat)
        .Method("F_InitArea", &SpriteSkinArea_o::F_InitArea);
}

void SpriteArea_o::F_SetArea(int texWidth, int texHeight, engine::Vector2 startPixel, engine::Vector2 pixelNum) {
    v_TexWidth = texWidth;
    v_TexHeight = texHeight;
    v_StartPixel = startPixel;
    v_PixelNum = pixelNum;
}

// A start of 128, 256 and a size of 64, 64 in a texture of 512 by 512 give 0.25, 0.5, 0.125,
// 0.125.
Vector4 SpriteArea_o::Part() const {
    return ToUvRect({v_StartPixel.x, v_StartPixel.y, v_PixelNum.x, v_PixelNum.y}, v_TexWidth, v_TexHeight);
}

void SpriteArea_o::F_InitArea() {
    // v_UvRect has to be set first: F_InitMesh writes it into the mesh and would otherwise write
    // the old part.
    v_UvRect = Part();
    F_InitMesh();
}

Vector4 SpriteArea_o::F_GetUvBounds() {
    // The pixel fields may have changed since the last F_InitArea, so the part is worked out anew
    // before the base class measures with it. The mesh stays as it is.
    v_UvRect = Part();
    return SpriteMesh_o::F_GetUvBounds();
}

void SpriteSkinArea_o::F_InitArea() {
    // The node's own material goes before a stored one; the stored m_Mat serves only where the
    // node has none.
    if (engine::Material* own = FindOwnMaterial()) m_Mat = own;
    if (!m_Mat) return engine::Log::Error("SpriteAni: the material not find!");
    ShowPart(*m_Mat, v_TexName,
             ToUvRect({v_StartPixel.x, v_StartPixel.y, v_PixelNum.x, v_PixelNum.y}, v_TexWidth, v_TexHeight));
}

}  // namespace render
