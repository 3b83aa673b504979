#include "tools/qa/TestBehaviours.h"

#include <array>

#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Node.h"

namespace tools {

using engine::Vector3;

ENGINE_DEFINE(EditorBehaviour, engine::Component, "EditorBehaviour") {}
ENGINE_DEFINE(AnimatorRestart, EditorBehaviour, "AnimatorRestart") {
    type.Stored("resetChild", &AnimatorRestart::resetChild);
}
ENGINE_DEFINE(test_camera_follow, engine::Component, "test_camera_follow") {}

void AnimatorRestart::OnEnable() {
    Restart(&GetNode());
}

void AnimatorRestart::Restart(engine::Node* object) {
    if (!object) return;
    if (auto* animator = object->GetComponent<engine::Animator>()) {
        animator->Step(0);
        for (int layer = 0; layer < animator->LayerCount(); ++layer) animator->Play("", layer, 0);
    }
    if (!resetChild) return;
    for (int i = 0; i < object->GetTransform().ChildCount(); ++i) Restart(&object->GetTransform().Child(i)->GetNode());
}

void test_camera_follow::Start() {
    camera_ = engine::Camera::Main();
    if (camera_)
        offset_ = camera_->GetTransform().Position();
    else
        engine::Log::Error("Can not find main camera!");
}

void test_camera_follow::Update() {
    if (!camera_) camera_ = engine::Camera::Main();
    if (!camera_) return;
    if (engine::Input::KeyUp(engine::Key::Mouse0)) {
        const engine::Vector2 mouse = engine::Input::MousePosition();
        MoveTo(camera_->ScreenPointToRay({mouse.x, mouse.y, 0}));
    }
    camera_->GetTransform().SetPosition(GetTransform().Position() + offset_);
}

void test_camera_follow::MoveTo(const engine::Ray& ray) {
    constexpr int kGround = 1 << 8;
    std::array<engine::Physics::Hit, 64> hits;
    const int count = engine::Physics::Raycast(ray, hits, std::numeric_limits<float>::max(), kGround);
    const Vector3 place = GetTransform().Position();
    if (count == 0) {
        const float distance = (place.y - ray.origin.y) / ray.direction.y;
        if (std::isfinite(distance))
            GetTransform().SetPosition(
                {ray.origin.x + distance * ray.direction.x, place.y, ray.origin.z + distance * ray.direction.z});
        return;
    }
    const engine::Physics::Hit* highest = nullptr;
    for (const engine::Physics::Hit& hit : std::span(hits).first(static_cast<std::size_t>(count)))
        if (hit.collider->Name().find("_hm") != std::string::npos && (!highest || hit.point.y > highest->point.y))
            highest = &hit;
    if (highest) GetTransform().SetPosition(highest->point);
}

}  // namespace tools
