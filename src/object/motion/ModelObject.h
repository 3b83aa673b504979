#pragma once

#include "object/motion/AnimObjectWrapper.h"
#include "object/node/FastObjectFactory.h"

namespace object {

/// A model with the engine's own animations: figures, and all that is attached to them.
class ModelObject : public AnimObjectWrapper {
    ENGINE_TYPE(ModelObject);

public:
    ModelObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                DisplayCreateCallback onCreated);

protected:
    void PlayClip(int animation, float fade, float startTime) override;
    void PlayClipQueue(const std::vector<int>& animations, float fade) override;
};

class ModelObjectFactory : public FastObjectFactory {
public:
    ModelObjectFactory();

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override;
};

}  // namespace object
