#pragma once

#include <deque>

#include "scene/environment/EnvironmentControllerBase.h"
#include "scene/maps/BorrowedNumber.h"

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
    struct Change {
        explicit Change(float& number) : number(number) {}
        BorrowedNumber number;
        float start = 0, target = 0;
    };
    std::deque<Change> view_;  ///< none before the first record
    bool isApplied_ = false;   ///< in this pass
};

}  // namespace scene
