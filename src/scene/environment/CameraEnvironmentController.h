#pragma once

#include <array>
#include <optional>

#include "scene/environment/EnvironmentControllerBase.h"

namespace scene {

/// Moves the camera to the angles and the distance that a place wants. A place that wants none leaves it where it is.
class CameraEnvironmentController : public EnvironmentControllerBase {
public:
    void EndPass() override;
    /// Gives back the view of before, but for what others have changed since.
    void Clear() override;

protected:
    void OnApply(const EnvironmentRecord& record) override;
    void SetProgress(float part) override;

private:
    using View = std::array<float, 3>;

    View start_{}, target_{}, latest_{};
    std::optional<View> before_;  ///< what others have set; none before the first record
    bool isApplied_ = false;      ///< in this pass
};

}  // namespace scene
