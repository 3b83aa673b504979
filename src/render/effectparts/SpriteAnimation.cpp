/*
 * Plays frames of a sprite sheet by moving the part of the texture that is shown. Frames come from
 * an even grid or from a list of pixel rectangles, and are turned into texture coordinates when
 * F_InitAni hands them to the player. Each Update then advances the player by the frame time times
 * the animation rate and shows the current frame: through the sprite or mesh, or through scale and
 * offset of a material. F_InitAni has to run again before changed settings count.
 */
#include "render/effectparts/SpriteAnimation.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace render {

using engine::Vector4;

template <class T>
static void DescribeAnimation(engine::Describe<T>& type) {
    type.Method("F_InitAni", &T::F_InitAni).Method("F_SetStop", &T::F_SetStop);
}
template <class T>
static void DescribeGrid(engine::Describe<T>& type) {
    // Each grid field below has two names, one stored and one beginning with V_, and both lead to
    // the same number.
    DescribeAnimation(type);
    type.Stored("m_TexWidth", &T::m_TexWidth)
        .Stored("m_TexHeight", &T::m_TexHeight)
        .Stored("m_iRowStart", &T::m_iRowStart)
        .Stored("m_iColStart", &T::m_iColStart)
        .Stored("m_iRowLen", &T::m_iRowLen)
        .Stored("m_iColLen", &T::m_iColLen)
        .Stored("m_iRowNum", &T::m_iRowNum)
        .Stored("m_iColNum", &T::m_iColNum)
        .Stored("m_CycleTime", &T::m_CycleTime)
        .Stored("m_bLoop", &T::m_bLoop)
        .Member("V_TexWidth", &T::m_TexWidth)
        .Member("V_TexHeight", &T::m_TexHeight)
        .Member("V_iRowStart", &T::m_iRowStart)
        .Member("V_iColStart", &T::m_iColStart)
        .Member("V_iRowLen", &T::m_iRowLen)
        .Member("V_iColLen", &T::m_iColLen)
        .Member("V_iRowNum", &T::m_iRowNum)
        .Member("V_iColNum", &T::m_iColNum)
        .Member("V_CycleTime", &T::m_CycleTime)
        .Member("V_bLoop", &T::m_bLoop);
}
template <class T>
static void DescribeSheet(engine::Describe<T>& type) {
    DescribeAnimation(type);
    // The sizes, cycle time and loop can also be reached by a V_ name; the rectangles and the
    // range go by their stored name alone.
    type.Stored("v_TexWidth", &T::v_TexWidth)
        .Stored("v_TexHeight", &T::v_TexHeight)
        .Stored("v_CycleTime", &T::v_CycleTime)
        .Stored("v_bLoop", &T::v_bLoop)
        .Stored("m_SpriteRect", &T::m_SpriteRect)
        .Stored("m_from", &T::m_from)
        .Stored("m_to", &T::m_to)
        .Stored("m_reverse", &T::m_reverse)
        .Member("V_TexWidth", &T::v_TexWidth)
        .Member("V_TexHeight", &T::v_TexHeight)
        .Member("V_CycleTime", &T::v_CycleTime)
        .Member("V_bLoop", &T::v_bLoop);
}

ENGINE_DEFINE(SpriteAni_n, SpriteMesh_n, "ZR.EffectMake.SpriteAni_n") {
    DescribeGrid(type);
}
ENGINE_DEFINE(SpriteAni_s, SpriteMesh_s, "ZR.EffectMake.SpriteAni_s") {
    DescribeGrid(type);
}
ENGINE_DEFINE(SpriteAni_o, SpriteMesh_o, "ZR.EffectMake.SpriteAni_o") {
    DescribeSheet(type);
}
ENGINE_DEFINE(SpriteSkinAni_o, BaseEffect, "ZR.EffectMake.SpriteSkinAni_o") {
    DescribeSheet(type);
    type.Stored("v_TexName", &SpriteSkinAni_o::v_TexName).Stored("m_Mat", &SpriteSkinAni_o::m_Mat);
}

// ---- Where frames come from ----

static Vector4 Floats(int x, int y, int width, int height) {
    // Braces don't accept an int where a float is wanted, hence the casts.
    return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
}

// The row start and row length stand where F_SetGridRects has its startX and lenX, so they run
// across the texture, and the column ones down it. The grid is cut in pixels first and then
// converted.
std::vector<Vector4> SpriteGrid::Frames() const {
    std::vector<Vector4> frames =
        CutGrid(Floats(m_iRowStart, m_iColStart, m_iRowLen, m_iColLen), m_iRowNum, m_iColNum, m_TexWidth, m_TexHeight);
    for (Vector4& frame : frames) frame = ToUvRect(frame, m_TexWidth, m_TexHeight);
    return frames;
}

// Replaces all rectangles. They are kept in pixels, so the texture size has to be set before this
// call and still be right when Frames converts them. A running animation keeps its old frames
// until F_InitAni.
void SpriteSheet::F_SetGridRects(int startX, int startY, int lenX, int lenY, int rows, int cols) {
    m_SpriteRect.clear();
    for (Vector4 frame : CutGrid(Floats(startX, startY, lenX, lenY), rows, cols, v_TexWidth, v_TexHeight)) {
        auto rect = std::make_shared<SpriteRect_o>();
        rect->v_StartPixel_X = frame.x;
        rect->v_StartPixel_Y = frame.y;
        rect->v_PixelNum_X = frame.z;
        rect->v_PixelNum_Y = frame.w;
        m_SpriteRect.push_back(std::move(rect));
    }
}

std::vector<Vector4> SpriteSheet::Frames() const {
    std::vector<Vector4> frames;
    // An empty entry is left out, and the frames after it move up by one.
    for (const auto& rect : m_SpriteRect)
        if (rect) frames.push_back(ToUvRect(rect->Pixels(), v_TexWidth, v_TexHeight));
    return frames;
}

void SpriteSheet::Begin(FramePlayer& player) const {
    player.Begin(Frames(),
                 {.cycleTime = v_CycleTime, .loop = v_bLoop, .from = m_from, .to = m_to, .reverse = m_reverse});
}

// ---- What shows them ----

void SpriteAni_n::F_InitAni() {
    F_InitSprite();
    Begin(player_);
    UpdateUvRect(player_.Current());
}

void SpriteAni_n::Update() {
    // Once stopped, the colour isn't updated either.
    if (player_.IsStopped()) return;
    if (player_.Advance(engine::Time::DeltaTime() * m_fAnimationRate)) UpdateUvRect(player_.Current());
    // The colour is updated each time, even when the frame stays the same, so that it can change
    // between frames.
    UpdateColor();
}

void SpriteAni_s::F_InitAni() {
    Begin(player_);
    F_InitMesh();
    SetUvRect(player_.Current());
}

void SpriteAni_s::Update() {
    if (player_.Advance(engine::Time::DeltaTime() * m_fAnimationRate)) SetUvRect(player_.Current());
    // Runs even when the frame hasn't changed or the player has stopped.
    F_UpdateMesh();
}

void SpriteAni_o::F_InitAni() {
    Begin(player_);
    // Without frames there is no current one to show, so no mesh is made here.
    if (!player_.HasFrames()) return;
    v_UvRect = player_.Current();
    F_InitMesh();
}

void SpriteAni_o::Update() {
    // The mesh is checked first, so the player doesn't move on while there is nothing to show it.
    if (!HasMesh() || !player_.Advance(engine::Time::DeltaTime() * m_fAnimationRate)) return;
    v_UvRect = player_.Current();
    UpdateUv();
}

// The part holds its corner in x and y and its size in z and w. With {0.25, 0.5, 0.25, 0.5}, mesh
// coordinates from 0 to 1 cover 0.25 to 0.5 across and 0.5 to 1 the other way.
void ShowPart(engine::Material& material, const std::string& textureName, Vector4 part) {
    const engine::PropertyId texture = textureName.empty() ? "_MainTex" : textureName;
    material.SetTextureScale(texture, {part.z, part.w});
    material.SetTextureOffset(texture, {part.x, part.y});
}

void SpriteSkinAni_o::F_InitAni() {
    auto* line = GetNode().GetComponent<engine::LineRenderer>();
    // The mesh goes before the line. With neither, a material that was set by hand stays in use.
    if (engine::Material* own = FindOwnMaterial())
        m_Mat = own;
    else if (line)
        m_Mat = line->GetMaterial();
    if (!m_Mat) engine::Log::Error("SpriteAni: the material not find!");
    // The player begins even without a material, so one that is set later is picked up by Update.
    Begin(player_);
    Show();
}

void SpriteSkinAni_o::Update() {
    // Without a material the player isn't advanced, so no frames pass unseen.
    if (m_Mat && player_.Advance(engine::Time::DeltaTime() * m_fAnimationRate)) Show();
}

void SpriteSkinAni_o::Show() {
    // Current is asked for only when there are frames, since the sheet may be empty.
    if (m_Mat && player_.HasFrames()) ShowPart(*m_Mat, v_TexName, player_.Current());
}

}  // namespace render
