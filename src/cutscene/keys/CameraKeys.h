#pragma once

#include <optional>
#include <string>

#include "cutscene/keys/PlaceKeys.h"
#include "engine/motion/Animation.h"
#include "resource/items/ResourceRef.h"

namespace cutscene {

/// Keys of a camera lead it to the clip that follows them. While a clip plays they rest.
class CamPosKeyCallBack : public PosKeyCallBack {
public:
    using PosKeyCallBack::PosKeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;

private:
    const CutSceneCamPosKey* key_ = nullptr;
};

class CamRotKeyCallBack : public RotKeyCallBack {
public:
    using RotKeyCallBack::RotKeyCallBack;
    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;

private:
    const CutSceneCamRotKey* key_ = nullptr;
};

/// Plays recorded flights on the camera's node. After each it leads the camera to what follows.
class CamAnimClipKeyCallBack : public KeyCallBack {
public:
    using KeyCallBack::KeyCallBack;
    ~CamAnimClipKeyCallBack() override;

    void KeyEnter(const CutSceneKeyBase& key) override;
    void KeyUpdate(float time, float factor) override;
    void KeyExit() override;
    void KeyPause() override { SetPaused(true); }
    void KeyResume() override { SetPaused(false); }
    /// For tools: shows the clip as it is that many seconds after its start.
    void Sample(float seconds);

private:
    /// The way from a clip's last moment to a place or an angle.
    struct Way {
        CutSceneTransitionMode mode = CutSceneTransitionMode::eImmediately;
        std::optional<engine::Vector3> target;
        const CutSceneKeyBase* key = nullptr;  ///< leads the camera from its own time on

        void Choose(CutSceneTransitionMode wanted);
        bool IsOn(float time) const { return target && !(key && time >= key->KeyTime); }
    };
    void ChooseWays();
    void PlaceBase();
    void SetCameraAnimClip();
    void OnClipLoaded();
    void StopClip();
    void SetPaused(bool paused);

    const CutSceneCamAnimClipKey* key_ = nullptr;
    Way position_, rotation_;
    resource::ResourceRef clip_;
    engine::Handle<engine::Animation> animation_;
    engine::Animation::State state_;  ///< none while no clip plays
    bool isPaused_ = false;
};

}  // namespace cutscene
