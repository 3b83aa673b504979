#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// What a clip of a timeline does while it plays. It lives as long as the timeline runs.
class TimelineBehaviour {
public:
    virtual ~TimelineBehaviour() = default;
    virtual void OnPlay() {}
    virtual void PrepareFrame() {}  ///< in each frame in which the clip is active
    virtual void OnPause() {}       ///< the clip came to its end, or the timeline pauses or stops
};

/// A stretch of time, and what happens in it. Derived clips name the objects that they move as stored handles,
/// which clones re-point within their tree.
class TimelineClip : public Record {
    ENGINE_TYPE(TimelineClip);

public:
    float start = 0, duration = 1;  ///< seconds

    /// None does nothing.
    virtual std::unique_ptr<TimelineBehaviour> CreateBehaviour() const { return nullptr; }
};

/// Plays clips one after another or side by side.
class Timeline : public Component {
    ENGINE_TYPE(Timeline);

public:
    std::vector<std::shared_ptr<TimelineClip>> clips;
    bool playOnAwake = true;
    bool loop = false;

    /// From where it stands.
    void Play();
    void Pause();
    /// Back to the beginning.
    void Stop();
    bool IsPlaying() const { return playing_; }

    double Time() const { return time_; }
    void SetTime(double seconds) { time_ = seconds; }
    /// Until the last clip ends.
    double Duration() const;

    void Start() override;
    void Update() override;
    void OnDisable() override { Pause(); }

private:
    struct Running {
        std::shared_ptr<TimelineClip> clip;
        std::shared_ptr<TimelineBehaviour> behaviour;
        bool active = false;
    };
    /// Whom it tells may play, pause or stop the timeline.
    void Show();
    void PauseClips();

    std::vector<Running> running_;
    double time_ = 0;
    bool playing_ = false;
};

}  // namespace engine
