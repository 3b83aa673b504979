#pragma once

#include <memory>
#include <vector>

#include "cutscene/keys/KeyCallBack.h"

namespace cutscene {

class CutScenes;

/// An item of a cut-scene that plays. It begins and ends at its times, and its keys act on it in between.
///
/// Each kind makes what it shows in Start, and takes it away in its destructor, whenever that comes: the item may be
/// over, or the whole cut-scene was stopped.
class CutSceneItem {
public:
    CutSceneItem(CutScenes& cutScene, const CutSceneItemBaseData& data);
    CutSceneItem(const CutSceneItem&) = delete;
    virtual ~CutSceneItem() = default;

    CutSceneItemType ItemType() const { return item_.data.ItemType(); }
    /// Once a frame, with the seconds since the start of the cut-scene. False when it is over or can't be shown.
    bool UpdateItem(float time);
    void PauseItem();
    void ResumeItem();

protected:
    /// The first keys are known, but haven't acted yet. False where there is nothing to show.
    virtual bool Start(float /*time*/) { return true; }
    virtual void Update() {}

    KeyCallBack* CallBackOf(CutSceneKeyType type) const;
    /// The key that is in force acts now, and not when all others do.
    void EnterNow(CutSceneKeyType type);

    /// The keys let go of the item.
    void ClearKeys() { tracks_.clear(); }

    CutScenes& cutScene_;
    KeyedItem item_;
    bool isOver_ = false;  ///< it has come to its end

private:
    struct Track {
        CutSceneKeyType type;
        std::unique_ptr<KeyCallBack> callBack;
        const CutSceneKeyBase* next;               ///< to come
        const CutSceneKeyBase* current = nullptr;  ///< in force; null before the first one
        const CutSceneKeyBase* entered = nullptr;  ///< the latest that has begun to act

        void Advance(float time);
        void Enter();
        void Play(float time, bool goesOn);
    };

    std::vector<Track> tracks_;
    CutScenePlayState state_ = CutScenePlayState::eStop;
};

/// Null for an item that shows nothing.
std::unique_ptr<CutSceneItem> CreateItem(CutScenes& cutScene, const CutSceneItemBaseData& data);

}  // namespace cutscene
