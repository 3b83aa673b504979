#pragma once

#include "object/node/FastObjectFactory.h"
#include "object/node/MoveObjectWrapper.h"

namespace object {

/// An effect: its speed counts for animations and particles alike.
class EffectObjectWrapper : public MoveObjectWrapper {
public:
    using MoveObjectWrapper::MoveObjectWrapper;
    /// Those that share a limit are counted each frame.
    bool IsIdle() const override { return ROVMask() == 0 && MoveObjectWrapper::IsIdle(); }

    /// Of all animations and particles.
    static void SetSpeed(render::GameObjectOption& option, float speed);

protected:
    void ApplyInfo() override;
    void ApplySpeed() override;
};

class EffectObjectFactory : public FastObjectFactory {
public:
    explicit EffectObjectFactory(core::ObjectType kind = core::ObjectType::eEffectObject, std::string name = "effobj");

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override;
    /// Hides what is more than the limit of its mask, see core::RenderObjectVisiableMask.
    bool MayUpdate(DisplayElement& element) override;
};

/// A part of a scene, made of anything. It is shown as soon as its resource is there: scenes have budgets of their own.
class SceneObjectWrapper : public ObjectWrapper {
public:
    SceneObjectWrapper(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                       DisplayCreateCallback onCreated)
        : ObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {
        waitsForBudget_ = false;
    }

protected:
    bool CanShow(resource::ResType /*kind*/) const override { return true; }
};

}  // namespace object
