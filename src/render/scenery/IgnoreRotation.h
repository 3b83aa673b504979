#pragma once

#include "core/objects/QelmarBehaviour.h"

namespace render {

/// Keeps its node upright, however its parents turn.
class IgnoreRotation : public core::QelmarBehaviour {
    ENGINE_TYPE(IgnoreRotation);

public:
    void LateUpdate() override;
};

}  // namespace render
