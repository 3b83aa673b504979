#pragma once

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Handle.h"
#include "engine/scene/Component.h"

namespace client {

using BrightnessChangedHandler = engine::Delegate<void(float brightness)>;

/// The brightness of the phone's screen, 0 to 1. A device that can't change it only remembers it.
///
/// Lives on a node of its own, to which the device reports changes.
class BrightnessSetting : public engine::Component {
    ENGINE_TYPE(BrightnessSetting);

private:
    static BrightnessSetting& Find();

public:
    /// Made at its first use.
    static constexpr core::OnDemand<BrightnessSetting, &Find> Instance{};

    void SetBrightness(float brightness);
    /// That of the system while the client has set none.
    float GetBrightness();

    /// Replaces an earlier handler.
    void RegisterBrightnessChange(BrightnessChangedHandler handler);
    void UnregisterBrightnessChange();
    /// The device's message.
    void OnBrightnessChanged() { onChanged_(GetBrightness()); }

private:
    BrightnessChangedHandler onChanged_;
};

}  // namespace client
