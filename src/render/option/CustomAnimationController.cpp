/*
 * Plays a merged effect by handing the time since its start, scaled by a speed, to the shared
 * effect data, which works on the materials of numbered mesh nodes. Bind has to come first, as it
 * sizes both lists by the effect's part count and finds the nodes. Start and Restart then fetch
 * the materials and set the clock, and Update does nothing unless Play succeeded.
 */
#include "render/option/CustomAnimationController.h"

#include <cstdlib>

#include "data/types/MergedEffectData.h"
#include "engine/log/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace render {

using engine::Node;

ENGINE_DEFINE(CustomAnimationController, core::QelmarBehaviour,
              "Tessark.CommonSystem.Proxy.CustomAnimationController") {
    type.Member("m_fSpeed", &CustomAnimationController::m_fSpeed);
}

void CustomAnimationController::Bind(std::shared_ptr<data::MergedEffectData> effect) {
    if (!effect) return;
    effect_ = std::move(effect);
    nodes_.assign(static_cast<std::size_t>(effect_->partCount()), {});
    // Stays as long as nodes_, because GatherMaterials uses one index for both.
    materials_.assign(nodes_.size(), {});
    CollectNodes(GetTransform());
}

// Searches downwards until a name contains "merger", and doesn't look below such a node. What is
// left of the name is the index: "merger12" becomes "12" and fills nodes_[12]. Without digits atoi
// gives 0, and an index outside the list is dropped.
void CustomAnimationController::CollectNodes(engine::Transform& transform) {
    constexpr std::string_view kMerger = "merger";
    std::string number = transform.GetNode().name;
    const std::size_t place = number.find(kMerger);
    if (place == std::string::npos) {
        for (engine::Transform* child : transform.Children()) CollectNodes(*child);
        return;
    }
    number.erase(place, kMerger.size());
    const int index = std::atoi(number.c_str());
    if (index >= 0 && index < std::ssize(nodes_)) nodes_[static_cast<std::size_t>(index)] = &transform.GetNode();
}

void CustomAnimationController::GatherMaterials() {
    for (std::size_t i = 0; i < nodes_.size(); ++i)
        if (Node* node = nodes_[i].Get())
            if (auto* renderer = node->GetComponent<engine::Renderer>()) materials_[i] = renderer->GetMaterial();
}

void CustomAnimationController::Play() {
    isPlaying_ = effect_ && effect_->ApplyToMaterials(materials_);
    startTime_ = engine::Time::Now();
    if (!isPlaying_) engine::Log::Error("材质为空,该特效节kq点为:" + Name() + ",请检查");
}

void CustomAnimationController::Start() {
    GatherMaterials();
    Play();
}

void CustomAnimationController::Restart() {
    if (!effect_) return engine::Log::Error("合并资kq源为空，资源已被释放");
    GatherMaterials();
    Play();
}

void CustomAnimationController::Update() {
    // The speed scales the whole time since startTime_, not the step since the last frame: 3
    // seconds at speed 2 show the effect at 6.
    if (isPlaying_) effect_->UpdateAt(static_cast<float>(engine::Time::Now() - startTime_) * m_fSpeed, materials_);
}

void CustomAnimationController::OnDestroy() {
    isPlaying_ = false;
    effect_ = nullptr;
}

}  // namespace render
