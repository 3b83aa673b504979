/*
 * Gives an effect one speed for its controllers, animation states and particle systems, and hides
 * effects that are over the limit of their mask. ApplySpeed hands the result of UpdateScale to
 * SetSpeed, which walks all records of the option. The factory's MayUpdate is asked in
 * UpdateObjects before FrameUpdate, so a hidden effect misses that call too.
 */
#include "object/node/EffectObjectWrapper.h"

#include "core/service/RenderObjectVisiableMask.h"
#include "engine/motion/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "object/info/ObjectConfig.h"
#include "render/option/GameObjectOption.h"

namespace object {

using render::GameObjectOption;
using render::GameObjectOptionNode;

void EffectObjectWrapper::ApplyInfo() {
    MoveObjectWrapper::ApplyInfo();
    GetOption()->RestartControllers();
}

void EffectObjectWrapper::ApplySpeed() {
    MoveObjectWrapper::ApplySpeed();
    SetSpeed(*GetOption(), UpdateScale());
}

void EffectObjectWrapper::SetSpeed(GameObjectOption& option, float speed) {
    option.SetControllerSpeed(speed);
    SceneObjectUtil::ForEachRecord(option, [speed](const GameObjectOptionNode& node) {
        if (node.animation)
            for (const auto& state : node.animation->States()) state->speed = speed;
        if (node.particleSystem) node.particleSystem->main.simulationSpeed = speed;
    });
}

EffectObjectFactory::EffectObjectFactory(core::ObjectType kind, std::string name)
    : FastObjectFactory(kind, std::move(name)) {
    // The settings are read once, here. With 0, CacheObject refuses, so released effects end at
    // once.
    SetCacheMax(ObjectConfig::s_bCacheEffect ? ObjectConfig::s_nEffectCacheMax : 0);
}

std::shared_ptr<DisplayElement> EffectObjectFactory::NewObject(std::uint32_t id,
                                                               std::shared_ptr<render::DisplayInfo> info,
                                                               const DisplayCreateCallback& onCreated) {
    return std::make_shared<EffectObjectWrapper>(id, std::move(info), GetObjectType(), onCreated);
}

bool EffectObjectFactory::MayUpdate(DisplayElement& element) {
    const GameObjectOption* option = static_cast<ObjectWrapper&>(element).GetOption();
    if (!option || !element.IsInited()) return true;
    const std::uint32_t mask = option->_op->ROVMask;
    if (mask == 0 || !option->visible() || !option->IsRoot()) return true;
    const bool visible = core::RenderObjectVisiableMask::IsVisible(mask);
    // The root's renderer tells whether the records need a walk: they are switched only when the
    // answer changes. Without a renderer at the root nothing is switched, but the answer still
    // decides about the frame.
    if (option->_op->renderer && option->_op->renderer->IsEnabled() != visible)
        SceneObjectUtil::ForEachRecord(*option, [visible](const GameObjectOptionNode& node) {
            if (node.renderer) node.renderer->SetEnabled(visible);
        });
    return visible;
}

}  // namespace object
