/*
 * Runs stages that show figures and a picture through a camera of their own. The Read methods turn
 * table text into positions, backgrounds and camera values. Build then opens the pipeline for
 * StageWorldType, which must be set before, and Show makes the stage active. Placing a figure also
 * brings up the chosen background, whose texture loads only while the stage is active. Hide gives
 * all this up but keeps the table values. The two subclasses fill in the virtual steps, one for
 * drawing into a texture and one for the screen.
 */
#include "object/photostage/PhotoStage.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/math/QuaternionUtil.h"
#include "core/service/Provided.h"
#include "data/table/ConvertUtil.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/strings/Convert.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/TextureManager.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/template/TemplateInsts.h"

namespace object {

using core::WorldType;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

namespace {

constexpr int kBackgroundShader = 12021;
constexpr float kBackgroundDepth = 9;

void Warn(const std::string& text) {
    core::FrameworkLog::Warning("拍照背景 " + text, 2);
}

std::vector<std::string> SplitList(const std::string& text, char separator) {
    std::vector<std::string> parts = data::ConvertUtil::Split(text, separator);
    // A list whose first field is empty counts as no list at all, whatever follows.
    if (parts.empty() || parts[0].empty()) parts.clear();
    return parts;
}

/// What is missing or no number reads as 0.
class Numbers {
public:
    Numbers(const std::string& text, char separator) : fields_(SplitList(text, separator)) {}
    std::size_t Count() const { return fields_.size(); }
    float operator[](std::size_t i) const {
        return i < fields_.size() ? engine::ParseNumber<float>(fields_[i]).value_or(0) : 0;
    }
    Vector3 Vector(std::size_t i) const { return {(*this)[i], (*this)[i + 1], (*this)[i + 2]}; }

private:
    std::vector<std::string> fields_;
};

}  // namespace

bool PhotoStagePipeline::CreateCamera() {
    // The base goes first, as the tag needs the camera object that it makes.
    if (!CameraPipeline::CreateCamera()) return false;
    cameraObject_->tag = "Untagged";
    return true;
}

// ---- The table ----

void PhotoStage::ReadBackgroundName(const std::string& text) {
    backgroundNames_ = SplitList(text, '\\');
}

void PhotoStage::ReadBackgroundId(const std::string& text) {
    backgrounds_.clear();
    for (const std::string& part : SplitList(text, '\\')) {
        const Numbers numbers(part, ';');
        Background& background = backgrounds_.emplace_back();
        // Read as an integer, because a float can't hold each id above 16777216: 16777217 would
        // become 16777216.
        background.textureId = engine::ParseNumber<int>(part.substr(0, part.find(';'))).value_or(0);
        // The entry stays even without a place, so that later indices don't shift.
        // "12;-1;0;2;1\15" gives texture 12 with offset (-1, 0) and scale (2, 1), then texture 15
        // with the defaults.
        if (numbers.Count() < 5) continue;
        background.offset = {numbers[1], numbers[2]};
        background.scale = {numbers[3], numbers[4]};
    }
}

void PhotoStage::ReadPhotoPositions(const std::string& text) {
    positions_.clear();
    for (const std::string& part : SplitList(text, '|')) {
        const Numbers numbers(part, '_');
        if (numbers.Count() < 7) continue;
        Position& position = positions_.emplace_back();
        // The count of fields tells the forms apart: seven have three angles, more have a
        // quaternion. "1_0_2_0_0_0_5" stands at (1, 0, 2) with angles (0, 180, 0). The last field
        // of either form isn't used here.
        const bool hasAngles = numbers.Count() == 7;
        position.place = numbers.Vector(0);
        // The older form adds half a turn in degrees to angles in radians. Stages were built by what it shows.
        position.turn = hasAngles ? core::QuaternionUtil::FromEulerAngles(numbers[3], numbers[4] + 180, numbers[5])
                                  : Quaternion{numbers[3], numbers[4], numbers[5], numbers[6]};
        position.defaultTurn = position.turn;
    }
}

void PhotoStage::ReadCameraParam(const std::string& text) {
    const Numbers numbers(text, '_');
    // Four fields are the turn about y, the turn about x, the distance and the pixels for each
    // unit. "0_0_5_100" puts the camera at (0, 0, -5) with no turn. Outside of development this
    // form is refused and changes nothing.
    if (numbers.Count() == 4) {
        if (!core::GameConfig::UseDevelop())
            return engine::Log::Error("拍照系统数kq据结构已修改，请重新编辑保kq存拍照数据");
        const Quaternion view = Quaternion::Euler({numbers[1], numbers[0], 0});
        cameraPosition_ = view * Vector3{0, 0, -numbers[2]};
        cameraRotation_ = view.EulerAngles();
    } else if (numbers.Count() >= 6) {
        cameraPosition_ = numbers.Vector(0);
        cameraRotation_ = numbers.Vector(3);
    }
    // A missing field reads as 0, which leaves the earlier value in place and avoids dividing by
    // 0. So the form with four fields never changes the field of view, and 100 pixels make 0.01
    // units for each.
    const float pixelsPerUnit = numbers[numbers.Count() == 4 ? 3 : 6];
    if (pixelsPerUnit > 0) unitsPerPixel_ = 1 / pixelsPerUnit;
    if (numbers[7] > 0) fieldOfView_ = numbers[7];
}

// ---- Its life ----

void PhotoStage::Build() {
    render::RenderSystemManager* system = render::RenderSystemManager::Instance;
    if (!system) return;
    // A pipeline that this world already has is used again. If there is none, or it is of another
    // type, a new one takes its place.
    pipeline_ = std::dynamic_pointer_cast<PhotoStagePipeline>(system->GetPipeline(StageWorldType));
    if (!pipeline_) {
        pipeline_ = render::CameraPipeline::Open<PhotoStagePipeline>(StageWorldType);
        system->SetPipeline(pipeline_);
    }
    // The order matters: Target() returns what OpenTarget made, and ApplyCamera finds the camera
    // through the pipeline.
    OpenTarget();
    pipeline_->SetTarget(Target());
    ApplyCamera();
}

void PhotoStage::Show() {
    isActive_ = true;
    if (pipeline_) pipeline_->SetActive(true);
}

// Only the added direction goes back to 0. A turn set by SetRotateRaw stays until ResetDisplay or
// the next reading of the table.
void PhotoStage::Hide() {
    isActive_ = false;
    DropBackground();
    for (Background& background : backgrounds_) background.texture.Reset();
    for (Position& position : positions_) {
        position.direction = 0;
        position.object.reset();
        position.empty.reset();
    }
    if (pipeline_) {
        pipeline_->SetActive(false);
        // The camera lets go of the texture before CloseTarget releases it.
        if (pipeline_->GetCamera()) pipeline_->SetTarget(nullptr);
    }
    pipeline_ = nullptr;
    CloseTarget();
}

void PhotoStage::TakeOver(PhotoStage& other) {
    const WorldType world = other.StageWorldType;
    // The targets are swapped, so Hide on the other stage releases the one that this stage had
    // before. A later Build here finds the taken texture, and the pipeline by the world.
    TakeTarget(other);
    other.Hide();
    StageWorldType = world;
}

// ---- What stands on it ----

PhotoStage::Position* PhotoStage::FindPosition(int position) {
    return position >= 0 && position < std::ssize(positions_) ? &positions_[static_cast<std::size_t>(position)]
                                                              : nullptr;
}

void PhotoStage::Turn(Position& position) const {
    // The axis is the figure's own vertical after its turn, so a tilted figure spins about its
    // tilted axis.
    const Vector3 up = (position.turn * engine::kUp).Normalized();
    Vector3 angles = (core::QuaternionUtil::FromAxisAngle(up, position.direction) * position.turn).EulerAngles();
    // The empty object gets the angles before the half turn for 2D games. With y at 90 it keeps 90
    // there, while the figure gets 270.
    if (const auto empty = position.empty.lock()) empty->SetDir(angles);
    if (core::GameConfig::Is2DGame()) angles.y += 180;
    if (const auto object = position.object.lock()) object->SetEuler(angles);
}

void PhotoStage::SetDisplayObject(const std::shared_ptr<DisplayObject>& object, int position) {
    Position* place = FindPosition(position);
    if (!place) return;
    place->object = object;
    // Null just clears the place; the background and the other figures stay as they are.
    if (!object) return;
    object->SetWorldType(StageWorldType);
    // Called with the present index to start a load that was put off while the stage was inactive.
    UseBackground(background_);
    object->SetPosXYZ(place->place);
    Turn(*place);
    ApplyOrder();
}

void PhotoStage::SetEmptyDisplayObject(const std::shared_ptr<EmptyDisplayObject>& object, int position) {
    Position* place = FindPosition(position);
    if (!place) return;
    place->empty = object;
    if (!object) return;
    object->SetWorldType(StageWorldType);
    UseBackground(background_);
    object->SetPosition(place->place);
    // No ApplyOrder here, as the order concerns only display objects.
    Turn(*place);
}

void PhotoStage::ResetDisplay(int position) {
    Position* place = FindPosition(position);
    if (!place) return;
    place->direction = 0;
    // SetRotateRaw overwrites `turn`, so the table's value is restored from `defaultTurn`.
    place->turn = place->defaultTurn;
    UseBackground(background_);
    if (const auto object = place->object.lock()) object->SetPosXYZ(place->place);
    if (const auto empty = place->empty.lock()) empty->SetPosition(place->place);
    Turn(*place);
}

void PhotoStage::AddDirection(int position, float angle) {
    Position* place = FindPosition(position);
    if (!place) return;
    place->direction += angle;
    Turn(*place);
}

void PhotoStage::SetRotateRaw(int position, Vector3 angles) {
    Position* place = FindPosition(position);
    if (!place) return;
    // Replaces only the base turn. What AddDirection has summed up still applies: after 0.5
    // radians the new angles are turned by 0.5 as well.
    place->turn = Quaternion::Euler(angles);
    Turn(*place);
}

float PhotoStage::GetDisplayHeight(int position) const {
    const Position* place = const_cast<PhotoStage*>(this)->FindPosition(position);
    return place ? place->place.y : 0;
}

// ---- Its camera ----

void PhotoStage::ApplyCamera() {
    engine::Camera* camera = GetCamera();
    // Before Build there is no camera. The values stay in the fields, and Build applies them.
    if (!camera) return;
    camera->GetTransform().SetLocalPosition(cameraPosition_);
    camera->GetTransform().SetLocalEulerAngles(cameraRotation_);
    camera->orthographic = UseOrtho;
    camera->orthographicSize = OrthographicSize();
    camera->fieldOfView = fieldOfView_;
    camera->nearClipPlane = 0.1f;
    camera->farClipPlane = 200;
    // Must come last, since BackRenderStage shifts the matrix that follows from the settings
    // above.
    ApplyProjection();
}

// ---- Pictures behind them ----

const PhotoStage::Background* PhotoStage::CurrentBackground() const {
    const bool isThere = background_ >= 0 && background_ < std::ssize(backgrounds_);
    return isThere ? &backgrounds_[static_cast<std::size_t>(background_)] : nullptr;
}

std::string PhotoStage::BackgroundName(int index) const {
    // Names and backgrounds are separate lists, so a background may have no name. The caller must
    // not pass a negative index.
    return index < std::ssize(backgroundNames_) ? backgroundNames_[static_cast<std::size_t>(index)] : std::string();
}

void PhotoStage::UseBackground(int index) {
    // -1 passes and hides the picture. A stage without backgrounds returns here even for the
    // initial index 0.
    if (index < -1 || index >= std::ssize(backgrounds_)) return;
    // Kept even while inactive, so that the first figure brings up the right picture.
    background_ = index;
    if (!isActive_) return;  // it shows with the first figure
    if (index < 0) return SetBackground(nullptr);
    Background& background = backgrounds_[static_cast<std::size_t>(index)];
    if (!background.texture.Get()) {
        background.texture.Load({.id = background.textureId}, {this, &PhotoStage::OnBackgroundLoaded});
        // Only a note that the texture isn't at hand yet; the callback can still show it later.
        if (!background.texture.Get())
            Warn("没有找到纹kq理资源,可能会在加载回kq调中实例" + BackgroundName(index) + "(" +
                 std::to_string(background.textureId) + ")");
    } else {
        OnBackgroundLoaded();
    }
}

// The callback carries no index, so it looks at the present choice. If the choice went from 0 to 1
// while 0 was loading, the end of that load shows 1 if it is there, and otherwise nothing.
void PhotoStage::OnBackgroundLoaded() {
    const Background* background = CurrentBackground();
    if (background && background->texture.IsThere())
        SetBackground(resource::InstanceOf<engine::Texture>(*background->texture.Get()));
}

void PhotoStage::SetBackground(engine::Handle<engine::Texture> texture) {
    // Null only hides the node. Node and material stay for the next picture, until DropBackground.
    if (backgroundNode_) backgroundNode_->SetActive(static_cast<bool>(texture));
    if (!texture) return Warn("m_tBackTex 为空,这次背kq景放弃设置");
    if (!backgroundNode_ && !MakeBackground()) return;
    backgroundMaterial_->SetMainTexture(texture);
    backgroundNode_->GetTransform().SetLocalPosition({cameraPosition_.x, cameraPosition_.y, kBackgroundDepth});
    // CurrentBackground can't be null here: a texture comes only from OnBackgroundLoaded, which
    // has checked it.
    ApplyBackgroundPlace(*backgroundMaterial_, *CurrentBackground());
    ApplyOrder();
}

bool PhotoStage::MakeBackground() {
    const engine::Handle<engine::Shader> shader = core::Ask<resource::ShaderRegistry>().GetShader(kBackgroundShader);
    // Checked before anything is made, so a failure leaves no half of a background and the next
    // call tries again.
    if (!shader) {
        Warn("shader 为空,这次kq背景放弃设置 " + std::to_string(kBackgroundShader));
        return false;
    }
    // Held by a member because the node's mesh filter uses its mesh.
    backgroundQuad_ = std::make_shared<render::ScreenQuad>();
    backgroundMaterial_ = engine::Create<engine::Material>(shader.Get());
    backgroundNode_ = engine::Create<engine::Node>("StageBackground" + std::to_string(Id));
    backgroundNode_->layer = static_cast<int>(core::LayerIdUtil::FromWorld(StageWorldType));
    backgroundNode_->AddComponent<engine::MeshFilter>()->SetSharedMesh(backgroundQuad_->Mesh());
    backgroundNode_->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(backgroundMaterial_);
    return true;
}

void PhotoStage::DropBackground() {
    engine::DestroyImmediate(backgroundNode_);
    engine::DestroyImmediate(backgroundMaterial_);
    backgroundQuad_ = nullptr;
}

// ---- Into a texture ----

void RenderTargetStage::OpenTarget() {
    static int s_number = 0;  // one that was taken over keeps its name
    render::TextureManager* textures = render::TextureManager::Instance;
    // A target is already here after TakeTarget or a repeated Build. It is kept, and resized only
    // if the size differs.
    if (target_) {
        if (target_->Width() != TargetWidth || target_->Height() != TargetHeight)
            target_->Resize(TargetWidth, TargetHeight, target_->DepthBits());
    } else if (textures) {
        // The number is shared by all stages, so two named "role" get "roletar1" and "roletar2".
        targetName_ = Name + "tar" + std::to_string(++s_number);
        target_ = textures->CreateRenderTexture(TargetWidth, TargetHeight, targetName_);
    }
}

void RenderTargetStage::CloseTarget() {
    if (target_ && render::TextureManager::Instance)
        render::TextureManager::Instance->ReleaseRenderTexture(targetName_);
    target_ = nullptr;
}

void RenderTargetStage::TakeTarget(PhotoStage& other) {
    auto* stage = dynamic_cast<RenderTargetStage*>(&other);
    if (!stage) return;
    // Texture and name move together, because CloseTarget releases by name.
    std::swap(target_, stage->target_);
    std::swap(targetName_, stage->targetName_);
}

void RenderTargetStage::ApplyBackgroundPlace(engine::Material& material, const Background& background) const {
    material.SetVector("_posoffset",
                       {background.offset.x, background.offset.y, background.scale.x, background.scale.y});
}

// ---- To the screen ----

float BackRenderStage::OrthographicSize() const {
    return unitsPerPixel_ * static_cast<float>(engine::Screen::Height());
}

void BackRenderStage::SetStagePosition(float x, float y) {
    place_ = {x, y};
    // This moves the figures through the projection. The background takes its place from a
    // material vector, so it is set separately.
    ApplyCamera();
    if (backgroundMaterial_ && CurrentBackground()) ApplyBackgroundPlace(*backgroundMaterial_, *CurrentBackground());
}

void BackRenderStage::SetLayer(int layer) {
    layerBase_ = 8 - layer;
    ApplyOrder();
}

void BackRenderStage::ApplyProjection() {
    engine::Camera& camera = *GetCamera();
    // Reset first, or the shifts would add up: placing the stage at 0.5 twice would end at 1. The
    // caller has checked that the camera is there.
    camera.ResetProjectionMatrix();
    camera.SetProjectionMatrix(engine::Matrix4x4::Translate({place_.x, place_.y, 0}) * camera.ProjectionMatrix());
}

void BackRenderStage::ApplyBackgroundPlace(engine::Material& material, const Background&) const {
    // The screen spans 2, from -1 to 1. A target 512 wide on a screen of 1024 gets width 1, and at
    // place 0 it reaches from -0.5 to 0.5. The limit of 1 keeps a larger target to the whole
    // screen.
    const float width =
        2 * std::min(static_cast<float>(TargetWidth) / static_cast<float>(engine::Screen::Width()), 1.0f);
    const float height =
        2 * std::min(static_cast<float>(TargetHeight) / static_cast<float>(engine::Screen::Height()), 1.0f);
    material.SetVector("_PosOffset", {place_.x - width / 2, place_.y - height / 2, width, height});
}

void BackRenderStage::ApplyOrder() {
    // Layer 2 gives a base of 6, so the background gets 500, and a figure at z 3.7 gets 600 - 3 =
    // 597. Each layer thus has a range of its own, as long as z stays between 0 and 100.
    if (backgroundNode_) backgroundNode_->GetComponent<engine::MeshRenderer>()->sortingOrder = layerBase_ * 100 - 100;
    for (const Position& position : positions_)
        if (const auto object = position.object.lock())
            object->SetRenderFlag(layerBase_ * 100 - static_cast<int>(position.place.z));
}

}  // namespace object
