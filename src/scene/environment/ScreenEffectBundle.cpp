/*
 * Fades one screen texture into the next with two quads, one incoming and one outgoing. Play and
 * Stop swap their roles and note the present alphas; SetProgress then blends from these, and frees
 * the outgoing quad once the part reaches 1. Update runs apart from that: it waits for a texture
 * to load, switches its quad on and moves the texture by scrolling or by frames. A quad without a
 * texture has the id kNone and is skipped.
 */
#include "scene/environment/ScreenEffectBundle.h"

#include <algorithm>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SortingGroup.h"
#include "resource/questions/ShaderRegistry.h"

namespace scene {
namespace {

using core::FrameworkLog;
using engine::Vector2;
using engine::Vector4;

constexpr const char *kTexture = "_MainTex", *kAlpha = "_alpha", *kPlace = "_posoffset";

/// Left, top, width and minus the height, where the picture goes from -1 to 1.
Vector4 PlaceScrolling(Vector4 place) {
    // The middle becomes a corner, and x goes from 1.5 to 1: (0, 0, 1.5, 1) gives left -1, top 1,
    // width 2 and height -2, the whole picture.
    return {place.x - place.z * 2 / 3, place.w + place.y, place.z * 4 / 3, -2 * place.w};
}
Vector4 PlaceFrame(Vector4 place, float columns, float rows) {
    if (place == Vector4()) place = {0, 0, 1, 1};
    // A sheet of 4 columns and 2 rows without a placement has z = 1, so half is 0.5: left -1/3,
    // width 2/3, at full height.
    const float half = rows / columns * place.z;
    return {(place.x - half) * 2 / 3, place.w + place.y, half * 4 / 3, -2 * place.w};
}

}  // namespace

// ---- One quad ----

void ScreenEffectBundle::Pane::Create(engine::Transform& root, int number, int order) {
    constexpr int kShader = 30601;
    constexpr float kEverywhere = 1e6f;  // the shader places it on the screen, wherever the camera looks
    quad_.Mesh()->bounds.extents = engine::kOne * kEverywhere;
    material_ = engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(kShader).Get());
    node_ = engine::Create<engine::Node>("ScreenEffect" + std::to_string(number));
    node_->GetTransform().SetParent(&root);
    node_->SetActive(false);
    node_->AddComponent<engine::MeshFilter>()->SetSharedMesh(quad_.Mesh());
    auto* renderer = node_->AddComponent<engine::MeshRenderer>();
    renderer->SetSharedMaterial(material_);
    renderer->sortingLayer = engine::SortingLayer::Find("Top Most");
    renderer->sortingOrder = order;
}

ScreenEffectBundle::Pane::~Pane() {
    engine::DestroyImmediate(node_);
    engine::DestroyImmediate(material_);
}

void ScreenEffectBundle::Pane::Release() {
    if (node_) node_->SetActive(false);
    if (material_) material_->SetMainTexture({});
    texture_ = {};
    textureId = kNone;
    animation = Animation::eNone;
    // Lets Update wait for the next texture and set it up, as it does this only for a quad that
    // isn't seen yet.
    isSeen_ = false;
    SetAlpha(0);
}

void ScreenEffectBundle::Pane::SetAlpha(float value) {
    alpha = value;
    if (material_) material_->SetFloat(kAlpha, value);
}

void ScreenEffectBundle::Pane::Show(const ScreenWeatherRecord& record, double startTime) {
    textureId = record.textureId;
    texture_.Load(textureId);
    animation = record.animation;
    // Comes after the animation is set, which it reads, and before the grid is used below, which
    // it fills.
    Take(record, startTime);
    offset_ = {};
    column_ = row_ = 0;
    Vector2 scale{1, 1};
    Vector4 place = PlaceScrolling(record.placement);
    if (animation == Animation::eUVAnimate) {
        scale = {1 / grid_.x, 1 / grid_.y};
        // The same as NextFrame gives for row 0: with frames 0.25 high the sheet starts at 0.75.
        offset_.y = 1 - grid_.w;
        place = PlaceFrame(record.placement, grid_.x, grid_.y);
    }
    if (!material_) return;
    material_->SetVector(kPlace, place);
    material_->SetTextureScale(kTexture, scale);
    material_->SetTextureOffset(kTexture, offset_);
}

void ScreenEffectBundle::Pane::Take(const ScreenWeatherRecord& record, double startTime) {
    isMoving = record.scrolls || animation == Animation::eUVAnimate;
    speed_ = record.scrollSpeed;
    grid_ = record.frameGrid;
    // Show divides by both counts, so neither may be 0.
    grid_.x = std::max(grid_.x, 1.0f);
    grid_.y = std::max(grid_.y, 1.0f);
    interval_ = record.frameInterval;
    lastFrame_ = startTime;
}

void ScreenEffectBundle::Pane::Update(double time, float deltaTime) {
    if (textureId == kNone) return;
    if (!isSeen_ && !texture_.IsOnItsWay()) {
        const engine::Handle<engine::Texture> texture = texture_.Get();
        if (!texture) {
            engine::Log::Error("天气系统加载资源(" + std::to_string(textureId) + ")失败");
            // Sets the id to kNone, so the error is logged once and not in each frame. A later
            // Play with this texture tries to load it again.
            return Release();
        }
        if (isMoving && animation == Animation::eScroll) texture->wrapMode = engine::WrapMode::Repeat;
        material_->SetMainTexture(texture);
        node_->SetActive(true);
        isSeen_ = true;
    }
    if (!isMoving) return;
    if (animation == Animation::eScroll)
        offset_ -= speed_ * deltaTime;
    else if (interval_ < time - lastFrame_)
        NextFrame();
    material_->SetTextureOffset(kTexture, offset_);
}

/// The first column is shown twice.
void ScreenEffectBundle::Pane::NextFrame() {
    // Goes on by one interval and not to the present time, so late frames are caught up one per
    // update: with 0.1 and a last frame at 1.0, an update at 1.25 moves it to 1.1 and the next one
    // to 1.2.
    lastFrame_ += interval_;
    offset_.x = 0;
    // With 4 columns of 0.25, the calls after Show give x = 0, 0.25, 0.5, 0.75, and the fifth goes
    // to the next row at 0.
    if (column_ >= grid_.x)
        column_ = 0, ++row_;
    else
        offset_.x = column_++ * grid_.z;
    if (row_ >= grid_.y) row_ = 0;
    offset_.y = 1 - (row_ + 1) * grid_.w;
}

// ---- Both ----

ScreenEffectBundle::ScreenEffectBundle(engine::Transform& root, int number) {
    // Both quads of a layer share its sorting order, while their node numbers differ: layer 1 has
    // ScreenEffect2 and ScreenEffect3.
    for (int i = 0; i < 2; ++i) panes_[static_cast<std::size_t>(i)].Create(root, 2 * number + i, number);
}

void ScreenEffectBundle::Play(const ScreenWeatherRecord& record, double startTime) {
    constexpr const char* kNoChange = "暂时不支持相同图片UV动画到简单滚动的平滑过渡(一般来说也不会有需要支持的情况)";
    if (record.textureId == kNone) return Stop();
    // Frees this quad for the new texture, even if it was still fading out: a third texture has no
    // place.
    outgoing_->Release();
    if (record.textureId != incoming_->textureId) {
        SwapPanes();
        outgoing_->isMoving = incoming_->isMoving;
        incoming_->Show(record, startTime);
    } else if (record.animation == incoming_->animation) {
        incoming_->Take(record, startTime);
    } else if (record.animation == Animation::eScroll) {
        engine::Log::Error(kNoChange);
    } else {
        FrameworkLog::Warning(kNoChange);
    }
    // A transition that breaks into another goes on from what is seen: a texture at 0.4 rises from
    // 0.4 and doesn't jump.
    for (Pane& pane : panes_) pane.startAlpha = pane.alpha;
}

void ScreenEffectBundle::Stop() {
    // When it is stopped already, the quads keep their roles, and the outgoing one fades on from
    // its present alpha.
    if (incoming_->animation != Animation::eNone) {
        SwapPanes();
        incoming_->Release();
        incoming_->isMoving = false;
    }
    outgoing_->startAlpha = outgoing_->alpha;
}

void ScreenEffectBundle::SetProgress(float part) {
    if (incoming_->animation != Animation::eNone) incoming_->SetAlpha(engine::Lerp(incoming_->startAlpha, 1, part));
    if (outgoing_->animation == Animation::eNone) return;
    outgoing_->SetAlpha(outgoing_->startAlpha * (1 - part));
    if (part < 1) return;
    outgoing_->Release();
    outgoing_->isMoving = false;
}

void ScreenEffectBundle::Update(double time, float deltaTime) {
    for (Pane* pane : {incoming_, outgoing_}) pane->Update(time, deltaTime);
}

}  // namespace scene
