/*
 * Gives the screen records of a pass to layers in the order in which they come, the first one to
 * layer 0. EndPass stops the layers that got none and sets the count back for the next pass.
 * Layers are made when first needed and kept until Clear.
 */
#include "scene/environment/ScreenWeatherController.h"

#include "engine/log/Log.h"

namespace scene {

void ScreenWeatherController::OnApply(const EnvironmentRecord& record) {
    if (applied_ == kLayers) return engine::Log::Error("环境数据出错，屏幕环境效果不能应用超过4份数据");
    if (!root_) root_ = engine::Create<engine::Node>("EnvironmentScreenRoot");
    // A deque leaves its layers where they are when it grows. They rely on it, as each one points
    // to its own two quads.
    if (applied_ == layers_.size()) layers_.emplace_back(root_->GetTransform(), static_cast<int>(applied_));
    ScreenEffectBundle& layer = layers_[applied_++];
    const auto& picture = static_cast<const ScreenWeatherRecord&>(record);
    if (picture.animation != EnvironmentAnimType::eNone) return layer.Play(picture, GetTransitionStart());
    engine::Log::Error("环境数据出错，摄屏幕环境出现未知的动画类型 eNone");
    layer.Stop();
}

void ScreenWeatherController::EndPass() {
    EnvironmentControllerBase::EndPass();
    if (applied_ == 0) BeginTransition(EnvironmentRecord::kTransitionTime / 2);
    for (; applied_ < layers_.size(); ++applied_) layers_[applied_].Stop();
    applied_ = 0;
}

void ScreenWeatherController::SetProgress(float part) {
    for (ScreenEffectBundle& layer : layers_) layer.SetProgress(part);
}

void ScreenWeatherController::Update(const EnvironmentFrame& frame) {
    EnvironmentControllerBase::Update(frame);
    for (ScreenEffectBundle& layer : layers_) layer.Update(frame.time, frame.deltaTime);
}

void ScreenWeatherController::Clear() {
    EnvironmentControllerBase::Clear();
    // The layers go before the root, because their quads destroy nodes that hang under it.
    layers_.clear();
    engine::DestroyImmediate(root_);
    applied_ = 0;
}

}  // namespace scene
