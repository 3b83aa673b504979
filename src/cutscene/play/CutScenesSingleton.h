#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/Service.h"
#include "cutscene/play/CutScenes.h"

namespace cutscene {

/// Shows a cut-scene while it is edited: see preview/CutScenePreview.h.
class PreviewMode {
public:
    virtual void SetIsPause(bool pause) = 0;
    virtual void SetIsActive(bool active) = 0;
    virtual void RefreshCameraPreview() = 0;

protected:
    ~PreviewMode() = default;
};

/// Plays cut-scenes: films that the game itself shows, one at a time, and whole chains of them.
///
///     auto request = std::make_shared<CutScenePlayRequest>();
///     request->OnStopped = {this, &Quest::OnWreckSeen};
///     CutScenesSingleton::Instance->ActiveCutScenes("wreck", request);
///
/// A chain begins once all of its files are there, and OnStopped is called in any case: when it has ended, was stopped
/// or can't be played. From a stopped handler nothing can be played or stopped. Afterwards everything is as before. The
/// map may change under it: it plays on, and its camera shows the new one.
///
/// Names are those of the table of cut-scenes, in any letters. One that was loaded ahead stays until it is released as
/// often as it was loaded; all others go when they have played, unless their request keeps them. Main thread only.
class CutScenesSingleton : public core::Service<CutScenesSingleton> {
    ENGINE_TYPE(CutScenesSingleton);

public:
    CutScenesSingleton();
    ~CutScenesSingleton() override;

    // ---- Playing ----

    /// False where it can't be taken: another one plays, or this is a stopped handler.
    bool ActiveCutScenes(const std::string& name, PlayRequestPtr request);
    /// Without `breakChain`, the next one of the chain begins.
    void Stop(bool breakChain);
    /// Time stands still, and so does the camera. Sounds and animations go on.
    void Pause();
    void Resume();
    /// These two replace what follows the one that plays. The first also ends that one.
    void JumpToCut(const std::string& name, PlayRequestPtr request);
    void SetSucceedingCut(const std::string& name, PlayRequestPtr request);

    /// Also while it waits for its files.
    bool IsInCutSceneMode() const { return current_ != nullptr; }
    bool IsPaused() const { return current_ && current_->IsPause(); }
    /// The next one of a chain has been chosen, but doesn't play yet.
    bool IsCutting() const { return isCutting_; }
    bool bHaveSucceedingCut() const { return next_.id != 0; }
    std::string CurrentCutSceneName() const { return current_ ? current_->CutSceneName() : ""; }
    /// Of the whole chain.
    CutSceneResState ResState() const;

    // ---- Loading ahead ----

    /// The callback comes once all that it shows is loaded too, at once where it is. Never for one that can't be had.
    void LoadCutSceneResource(const std::string& name, int argument, const CutSceneResLoadedHandler& callback);
    /// One callback for all, without a name. Each name counts once, and unknown ones not at all.
    void LoadCutSceneListResource(const std::vector<std::string>& names, int argument,
                                  const CutSceneResLoadedHandler& callback);
    /// Ends it where nobody else has loaded it, also while it plays.
    void DestoryCutSceneResource(const std::string& name);
    void DestoryCutSceneListResource(const std::vector<std::string>& names);

    // ---- Previews. They come and go by themselves. ----

    bool IsInPreviewMode() const { return preview_ != nullptr; }
    void SetPreview(PreviewMode* preview) { preview_ = preview; }
    /// It rests meanwhile, as it does while a cut-scene plays.
    void PreviewPause(bool pause) {
        if (preview_) preview_->SetIsPause(pause);
    }
    void PreviewActive(bool active) {
        if (preview_) preview_->SetIsActive(active);
    }

    void InitSingleton() override {}
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void PrepareRender() override;

private:
    using CutScenePtr = std::shared_ptr<CutScenes>;
    struct Member {
        int id = 0;  ///< 0 for none
        std::string name;
        PlayRequestPtr request;
    };
    /// 0, which is logged, for an unknown name.
    static int FindId(const std::string& name);
    /// The one for the file. It is loaded from then on.
    CutScenePtr Find(const std::string& name, int id);
    /// What follows a request.
    static Member After(const PlayRequestPtr& request);
    static std::vector<Member> ChainFrom(Member first);
    bool MayChange(const char* who) const;
    void Play(const Member& member);
    /// With all that follows it.
    void LoadNext();
    void End(bool breakChain, bool isLost);
    void TellStopped(bool goesOn, bool isLost);
    void LetGo(const Member& member);

    CutSceneView view_;
    std::map<int, CutScenePtr> cache_;
    std::map<int, int> preloads_;  ///< how often each was loaded ahead
    CutScenePtr current_;
    PlayRequestPtr request_;
    Member next_;

    bool isCutting_ = false, isStopping_ = false;
    bool isUpdating_ = false;
    std::optional<bool> wantsStop_;  ///< from within the update: breakChain
    float time_ = 0;                 ///< of the latest update
    PreviewMode* preview_ = nullptr;
};

}  // namespace cutscene
