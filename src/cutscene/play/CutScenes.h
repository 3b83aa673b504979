#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "cutscene/data/CutScenePlayRequest.h"
#include "cutscene/play/CutSceneItem.h"
#include "cutscene/play/CutSceneResource.h"
#include "cutscene/play/CutSceneView.h"
#include "resource/items/ResourceRef.h"

namespace cutscene {

/// A cut-scene that is loaded, with all that it shows, and that plays as often as one likes.
///
/// Its owner makes one for each file, asks Open for the file, and calls TryStart each frame from Init on, then Update.
/// Whatever happens in the middle, Clear takes away all that it has made. Main thread only.
class CutScenes : public std::enable_shared_from_this<CutScenes> {
public:
    CutScenes(std::string name, int resId, CutSceneView& view) : name_(std::move(name)), id_(resId), view_(view) {}
    CutScenes(const CutScenes&) = delete;
    ~CutScenes();

    int ID() const { return id_; }
    const std::string& CutSceneName() const { return name_; }
    /// As it plays: placed, where the request says so.
    const CutSceneData& Data() const { return *data_; }
    CutSceneData& Data() { return *data_; }

    // ---- Loading ----

    void Open();
    /// eChecking until its file is there; eSomeLost where that, or something that it shows, can't be had.
    CutSceneResState ResState() const { return state_; }
    bool IsAllResLoaded() const { return state_ == CutSceneResState::eAllExist && loaded_ == needed_.size(); }
    /// At once where all is loaded already, and never where something is lost.
    void WhenAllLoaded(std::function<void()> call);

    // ---- Playing ----

    /// Who watches its loads hears at once what is there already.
    void Init(PlayRequestPtr request);
    /// True once it plays. It waits for what it relies on, and a while for all else.
    bool TryStart(float time);
    /// False when it is over.
    bool Update(float deltaTime);
    void Pause();
    void Resume();
    void Clear();

    bool IsActive() const { return isActive_; }
    bool IsPause() const { return isPaused_; }
    float CurrentTime() const { return time_; }
    /// Nobody has stopped it before.
    bool IsPlayedOut() const;
    /// Plays the part between CutSceneStartTime and CutSceneEndTime alone. For authors.
    bool IsInLoop = false;

    // ---- For its items ----

    const CutScenePlayRequest& Context() const { return *request_; }
    CutSceneView& View() { return view_; }

private:
    void OnFileEnded();
    void LoadAllNeedResource();
    void OnNeedResLoaded(bool rely);
    void TellProgress();
    void OnAllLoaded();
    void Start();
    void MakeItems();

    std::string name_;
    int id_;
    CutSceneView& view_;

    resource::ResourceRef file_;
    std::shared_ptr<CutSceneData> data_;
    CutSceneResState state_ = CutSceneResState::eInit;
    std::vector<resource::ResourceRef> needed_;
    std::size_t loaded_ = 0;  ///< of them, or found missing
    int missingRelied_ = 0;   ///< still to come
    std::vector<std::function<void()>> waiting_;
    std::vector<std::string> sounds_;  ///< that it keeps ready

    PlayRequestPtr request_ = std::make_shared<CutScenePlayRequest>();
    float initTime_ = -1;  ///< below 0 before the first TryStart
    float time_ = 0;
    bool isActive_ = false, isPaused_ = false;
    std::vector<std::unique_ptr<CutSceneItem>> items_;
};

}  // namespace cutscene
