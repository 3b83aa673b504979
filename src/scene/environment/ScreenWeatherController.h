#pragma once

#include <deque>

#include "scene/environment/EnvironmentControllerBase.h"
#include "scene/environment/ScreenEffectBundle.h"

namespace scene {

/// Lays up to four textures over the picture. Without a next one they fade out in half the time.
class ScreenWeatherController : public EnvironmentControllerBase {
public:
    ~ScreenWeatherController() override { ScreenWeatherController::Clear(); }
    void EndPass() override;
    void Update(const EnvironmentFrame& frame) override;
    void Clear() override;

protected:
    void OnApply(const EnvironmentRecord& record) override;
    void SetProgress(float part) override;

private:
    static constexpr std::size_t kLayers = 4;

    engine::Handle<engine::Node> root_;      ///< "EnvironmentScreenRoot"; with the first layer
    std::deque<ScreenEffectBundle> layers_;  ///< as many as were ever needed at once
    std::size_t applied_ = 0;                ///< in this pass
};

}  // namespace scene
