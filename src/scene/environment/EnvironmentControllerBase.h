#pragma once

#include <memory>

#include "engine/maths/Vector.h"
#include "scene/environment/EnvironmentData.h"

namespace scene {

/// What the weather goes by in a frame.
struct EnvironmentFrame {
    engine::Vector2 focus;  ///< the place on the ground that the picture follows
    float cameraHeight = 0;
    double time = 0;  ///< seconds
    float deltaTime = 0;
};

/// Shows the records of one kind, and eases from the last ones to the new ones.
///
/// Each change of place is a pass: Apply for each record that holds there, then EndPass, which ends all that the pass
/// before has shown and this one hasn't. A kind of its own says what OnApply, EndPass and SetProgress do.
class EnvironmentControllerBase {
public:
    EnvironmentControllerBase() = default;
    virtual ~EnvironmentControllerBase() = default;
    EnvironmentControllerBase(const EnvironmentControllerBase&) = delete;
    EnvironmentControllerBase& operator=(const EnvironmentControllerBase&) = delete;

    /// A record that a pass names twice in a row counts once.
    void Apply(const std::shared_ptr<const EnvironmentRecord>& record);
    virtual void EndPass() { latest_ = nullptr; }
    virtual void Update(const EnvironmentFrame& frame);
    /// Nothing of it is left after this frame.
    virtual void Clear();

protected:
    virtual void OnApply(const EnvironmentRecord& record) = 0;
    /// From 0 to 1 after each transition's begin, and 1 once.
    virtual void SetProgress(float part) = 0;

    void BeginTransition(float seconds);
    double GetTransitionStart() const { return start_; }

private:
    std::shared_ptr<const EnvironmentRecord> latest_;  ///< of this pass
    bool isChanging_ = false;
    double start_ = 0;
    float duration_ = 0;
};

}  // namespace scene
