/*
 * Swings a node's local height along a sine, and sets the alpha of a renderer's material. The
 * swing adds up frame times from each enabling on, but takes its middle height only once, in
 * Start.
 */
#include "ui/effects/ModelEffects.h"

#include <cmath>
#include <numbers>

#include "engine/graphics/Material.h"
#include "engine/scene/Time.h"
#include "engine/scene/Transform.h"

namespace ui {

ENGINE_DEFINE(ModelSinMotion, engine::Component, "luaBridge.ModelMotion.ModelSinMotion") {
    type.Stored("amplitude", &ModelSinMotion::amplitude).Stored("period", &ModelSinMotion::period);
}

void ModelSinMotion::Start() {
    startHeight_ = GetTransform().LocalPosition().y;
}

void ModelSinMotion::Update() {
    time_ += engine::Time::DeltaTime();
    engine::Vector3 position = GetTransform().LocalPosition();
    const float turn = 2 * std::numbers::pi_v<float>;
    // The condition covers the whole sum, so a period of 0 drops the start height too. With
    // amplitude 2 and period 4 the node is 2 above its start after 1 second and 2 below after 3.
    position.y = period == 0 ? 0 : amplitude * std::sin(time_ * turn / period) + startHeight_;
    GetTransform().SetLocalPosition(position);
}

ENGINE_DEFINE(MyRenderItem, engine::Component, "luaBridge.RenderItem.MyRenderItem") {
    type.Stored("render", &MyRenderItem::render);
}

void MyRenderItem::SetAlpha(float alpha) {
    engine::Material* material = render ? render->GetMaterial() : nullptr;
    if (!material) return;
    // Shaders name their tint differently; each of these that the material has gets the alpha and
    // keeps its red, green and blue.
    for (const char* name : {"_Color", "_TintColor"}) {
        if (!material->HasProperty(name)) continue;
        engine::Color color = material->GetColor(name);
        color.a = alpha;
        material->SetColor(name, color);
    }
}

}  // namespace ui
