#pragma once

#include <cstdint>
#include <string>

#include "client/global/GameParts.h"
#include "engine/maths/Vector.h"

namespace bridge {

/// What the bridge adds to object::DisplayObjectService, where the figures are. Handles are the registry's.
class EngineObjects : client::AnimationEvents {
public:
    /// Shows it, whatever the limit of shown objects says. An error in the log where there is none.
    static void ForceShowDisplay(std::uint32_t handle);
    /// False where there is none.
    static bool IsDisplayReallyShow(std::uint32_t handle, bool ignoreVisible);

    /// Of the shadows of all figures. `param.w` is also the height of the ground where no scene tells it.
    static void SetShadowInfo(bool on, engine::Vector4 param);

    /// The name is that of a sound; its file is here.
    static bool CheckSound(const std::string& name);

    /// A number that is kept for each animation of the event.
    static void SetEventAnimValue(int eventId, float value);

protected:
    EngineObjects() = default;
    ~EngineObjects() = default;

private:
    void SetEventIdsValue(float value) override;
    core::Provided<client::AnimationEvents> provided_{*this};
};

}  // namespace bridge
