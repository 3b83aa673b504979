/*
 * Shows single items of a cut-scene at a given time on behalf of CutScenePreview, which gets them
 * from CreateItemPreview. Simulate sets an item to that time and, if the edited data no longer
 * match what was loaded, closes or clears it and loads it again. Figures and windows arrive
 * through callbacks, which then catch up with the last time asked for, kept in time_. The items
 * work through the view and roles of their owner, so they must be gone before it is.
 */
#include "cutscene/preview/ItemPreviews.h"

#include <cmath>
#include <utility>

#include "cutscene/preview/CutScenePreview.h"
#include "engine/log/Log.h"
#include "object/display/DisplayObject.h"
#include "object/info/DisplayObjectManager.h"
#include "object/model/SceneObjectUtil.h"

namespace cutscene {

using object::DisplayObject;
using object::DisplayObjectManager;

bool CutSceneItemPreview::IsInSpan(float time) const {
    constexpr float kTolerance = 0.01f;
    // Both ends belong to the span, and only the beginning has a tolerance: for 2 to 5, a time of
    // 1.995 is inside and 5.005 is not.
    return (time >= data_.BeginTime && time <= data_.EndTime) || std::abs(time - data_.BeginTime) < kTolerance;
}

// ---- Cameras ----

CameraPreview::~CameraPreview() {
    if (camera_.WasSet()) preview_.View().CloseCamera();
}

void CameraPreview::Prepare() {
    // Simulate can call this again, so a camera opened earlier is closed first to keep opening and
    // closing in pairs.
    if (camera_.WasSet()) preview_.View().CloseCamera();
    isTrueWorld_ = preview_.Data().settings.IsTrueWold;
    isAlone_ = preview_.Data().settings.bOnlyCutScene;
    camera_ = preview_.View().OpenCamera(preview_.Data());
    if (!camera_) return;
    const auto& data = static_cast<const CameraCutSceneData&>(data_);
    // Takes the values as they stand, without the property flags that CamraSceneItem checks when
    // playing.
    camera_->orthographic = data.bOrthographic;
    camera_->fieldOfView = data.Fov;
    camera_->orthographicSize = data.OrthSize;
    camera_->farClipPlane = data.FarClip;
    camera_->nearClipPlane = data.NearClip;
    camera_->background = data.color;
    RefreshCameras();
}

void CameraPreview::Simulate(float time) {
    const CutSceneData::Settings& now = preview_.Data().settings;
    // These settings are remembered from the moment of opening; if either has changed, the camera
    // has to be opened anew.
    if (isTrueWorld_ != now.IsTrueWold || isAlone_ != now.bOnlyCutScene) Prepare();
    if (camera_) camera_->GetNode().SetActive(time >= data_.BeginTime && time <= data_.EndTime);
}

void CameraPreview::SetActive(bool active, float) {
    if (camera_) camera_->GetNode().SetActive(active);
}

void CameraPreview::RefreshCameras() {
    constexpr float kBelow = 0.5f;
    const engine::Camera* windows = preview_.View().UICamera();
    // A camera with less depth is drawn earlier, so windows stay on top: with their camera at 10,
    // this one gets 9.5.
    if (camera_ && windows) camera_->depth = windows->depth - kBelow;
    // Switched on whatever the time is; the next Simulate decides again by the span.
    if (camera_) camera_->GetNode().SetActive(true);
}

// ---- Roles ----

void ObjectItemPreview::Prepare() {
    // Also runs when the display id or the world changes, so the earlier figure, node and role
    // entry go first.
    Clear();
    const auto& data = static_cast<const ObjectCutSceneData&>(data_);
    displayId_ = data.DisplayID;
    isTrueWorld_ = preview_.Data().settings.IsTrueWold;
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    constexpr int kNoModel = -1;  // somebody's own figure will play it
    std::shared_ptr<DisplayObject> figure;
    if (displayId_ != kNoModel && objects) {
        object::DisplayRequest request;
        request.m_nShaderId = 8;
        request.m_nDisplayId = displayId_;
        request.m_bImportant = true;
        request.m_eWorldType = preview_.Data().WorldType();
        figure = objects->GetDisplayObject(
            objects->CreateDisplayObject(request, 0, {}, {.onCreated = {this, &ObjectItemPreview::OnDisplayCreated}}));
        if (!figure) engine::Log::Error("形象信息没找到 " + std::to_string(displayId_));
    }
    figure_ = figure;
    // Made even without a figure, so that the role has a node others can find.
    node_ = preview_.Roles().CreateRoleNode(data.RoleEditID, data.DisplayName, figure);
    if (node_) node_->GetTransform().SetPosition(data.GetInitialPos());
}

void ObjectItemPreview::OnDisplayCreated(DisplayObject& display, int, const engine::Value&) {
    engine::Node* node = display.GetRootNode()->GetNode();
    if (node_ && node) {
        node->GetTransform().SetPosition(node_->GetTransform().Position());
        node->GetTransform().SetRotation(node_->GetTransform().Rotation());
    }
    // Its place has been copied, so the placeholder can go, and the role's entry is then replaced
    // by one for the real figure.
    engine::DestroyImmediate(node_);
    node_ = node;
    isThere_ = true;
    const auto figure = display.shared_from_this();
    const int role = static_cast<const ObjectCutSceneData&>(data_).RoleEditID;
    preview_.Roles().DestroyRole(role);
    preview_.Roles().SetRoleInfo(role, figure);
    display.SetAniCullingAlwaysType();
    animations_.Reset(figure);
    clothes_.Reset(figure);
    // The time may have moved on during loading. isThere_ must be set by now, or this call would
    // return early.
    Simulate(time_);
}

void ObjectItemPreview::Simulate(float time) {
    time_ = time;
    const auto& data = static_cast<const ObjectCutSceneData&>(data_);
    if (isTrueWorld_ != preview_.Data().settings.IsTrueWold || displayId_ != data.DisplayID) {
        // The new figure is shown by its callback, not by this call.
        preview_.NeedReSort = true;
        return Prepare();
    }
    const auto figure = figure_.lock();
    if (!isThere_ || !figure) return;
    // Taken out in one go, so that each change is handled once. This comes after the check for the
    // figure, so changes made while it loads are not lost.
    const std::set<CutSceneKeyType> changed = std::exchange(changedKeys, {});
    if (changed.contains(CutSceneKeyType::eAnim)) animations_.Reset(figure);
    if (changed.contains(CutSceneKeyType::eEquip)) clothes_.Reset(figure);
    // Rotation keys may look at another role, and so may change which item has to come first.
    preview_.NeedReSort |= changed.contains(CutSceneKeyType::eRotation);
    SetActive(IsInSpan(time), time);
    // Outside its span the role is only hidden; its animation and clothes are not worked out.
    if (!IsInSpan(time)) return;
    animations_.Simulate(time);
    clothes_.Simulate(time, preview_.Data().WorldType());
}

void ObjectItemPreview::SetActive(bool active, float) {
    if (const auto figure = figure_.lock()) figure->SetVisible(active);
    animations_.SetRideActive(active);
}

void ObjectItemPreview::Clear() {
    // Done while the figure still exists, since deleting it comes further down.
    animations_.Dismount();
    // Only a placeholder is destroyed directly. Once the figure is there, node_ is the figure's
    // own node and is left to the deletion of the figure.
    if (!isThere_) engine::DestroyImmediate(node_);
    const auto figure = figure_.lock();
    if (figure && !figure->bWillDestroy() && DisplayObjectManager::Instance)
        DisplayObjectManager::Instance->DeleteDisplayObject(figure->GetDisplayHandle());
    if (node_.WasSet()) preview_.Roles().DestroyRole(static_cast<const ObjectCutSceneData&>(data_).RoleEditID);
    figure_.reset();
    node_ = {};
    isThere_ = false;
}

// ---- Windows ----

void UIItemPreview::Simulate(float time) {
    const auto& data = static_cast<const UICutSceneData&>(data_);
    time_ = time;
    // The end is excluded here, unlike in IsInSpan: a window from 1 to 3 is gone at 3. A new
    // resource or begin time also drops the window, since the loaded one and its sampling rest on
    // them.
    if (time < data.BeginTime || time >= data.EndTime || resId_ != data.UIResID || begin_ != data.BeginTime) Clear();
    if (time < data.BeginTime || time >= data.EndTime) return;
    // 0 means that nothing is loaded, which is also what Clear leaves, so a changed window is
    // loaded again within the same call. OnUIResLoaded does the sampling then.
    if (resId_ == 0) return Load();
    Sample(time);
}

void UIItemPreview::SetActive(bool active, float time) {
    time_ = time;
    Clear();
    if (active) Load();
}

void UIItemPreview::Load() {
    const auto& data = static_cast<const UICutSceneData&>(data_);
    resId_ = data.UIResID;
    begin_ = data.BeginTime;
    if (resId_ != 0) template_.Load({.id = resId_}, {this, &UIItemPreview::OnUIResLoaded});
    // resId_ stays set after a failure, so Simulate does not try again on every call, only after a
    // Clear.
    if (template_.GetState() == resource::ResourceRef::State::eFailed)
        engine::Log::Error("UIItem.Start 根据资源ID加载资源失败，resID = " + std::to_string(resId_));
}

void UIItemPreview::OnUIResLoaded() {
    if (!template_.IsThere()) return;
    const core::CameraLayer layer =
        preview_.Data().settings.bNeedGameUI ? core::CameraLayer::eCL_UI : core::CameraLayer::eCL_UICutScene;
    window_ = dynamic_cast<engine::Node*>(template_->CreateInstance(layer).AsObject().Peek());
    if (!window_) return;
    window_->GetTransform().SetParent(preview_.View().GetUILayer(layer), false);
    object::SceneObjectUtil::SetLayerRecursive(*window_, static_cast<int>(layer));
    window_->SetActive(true);
    for (engine::Animator* animator : window_->GetComponentsInChildren<engine::Animator>(true)) {
        // Recorded once in advance, so that Sample can jump to any time, backwards too.
        Record(*animator);
        animators_.emplace_back(animator);
    }
    Sample(time_);
}

void UIItemPreview::Record(engine::Animator& animator) const {
    constexpr float frameRate = 30;
    // The two extra frames carry the recording just past the end: 2 seconds give 62, so the loop
    // takes 61 steps, about 2.03 seconds.
    const int frames = static_cast<int>(frameRate * (data_.EndTime - data_.BeginTime) + 2);
    animator.StopPlayback();
    animator.Restart();
    animator.StartRecording();
    for (int i = 1; i < frames; ++i) animator.Step(1 / frameRate);
    animator.StopRecording();
    // playbackTime works only in playback mode, which needs the finished recording.
    animator.StartPlayback();
}

void UIItemPreview::Sample(float time) const {
    for (const engine::Handle<engine::Animator>& animator : animators_) {
        if (!animator) continue;
        // Recordings start at 0 with the item: at time 3.5, an item that begins at 2 is shown at
        // 1.5. The step of 0 applies the pose without moving on.
        animator->playbackTime = time - begin_;
        animator->Step(0);
    }
}

void UIItemPreview::Clear() {
    // The instance goes back to its template before the template itself is let go.
    if (window_.WasSet()) template_->ReleaseInstance(window_);
    template_.Reset();
    window_ = {};
    animators_.clear();
    resId_ = 0;
}

// ---- The factory ----

std::unique_ptr<CutSceneItemPreview> CreateItemPreview(CutScenePreview& preview, CutSceneItemBaseData& data) {
    switch (data.ItemType()) {
        case CutSceneItemType::eCSI_Camera:
            return std::make_unique<CameraPreview>(preview, data);
        case CutSceneItemType::eCSI_Object:
            return std::make_unique<ObjectItemPreview>(preview, data);
        case CutSceneItemType::eCSI_Element:
            return std::make_unique<ElementItemPreview>(preview, data);
        case CutSceneItemType::eCSI_UI:
            return std::make_unique<UIItemPreview>(preview, data);
        default:
            // Rebuild leaves out the items that get none.
            return nullptr;
    }
}

}  // namespace cutscene
