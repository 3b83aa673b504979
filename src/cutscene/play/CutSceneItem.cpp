/*
 * Plays one item of a cut-scene. The constructor makes a track for each key type that the data
 * contains, and UpdateItem moves the tracks along with the time: Advance finds the key in force,
 * Enter tells the callback of a change, and Play also updates it. The first update within the
 * item's time calls Start before a key acts, unless Start itself uses EnterNow.
 */
#include "cutscene/play/CutSceneItem.h"

#include <algorithm>

#include "cutscene/play/CutScenes.h"
#include "cutscene/play/ObjectSceneItem.h"
#include "cutscene/play/SceneItems.h"

namespace cutscene {

CutSceneItem::CutSceneItem(CutScenes& cutScene, const CutSceneItemBaseData& data)
    : cutScene_(cutScene), item_{data, cutScene.Data().RoleManager, cutScene.Data().WorldType()} {
    // Tracks act in the order of this list. A type without a callback gets no track, so a track's
    // callback is never null.
    for (CutSceneKeyType type : data.InvalidKeyType())
        if (data.ContainKey(type))
            if (auto callBack = CreateKeyCallBack(type, item_))
                tracks_.push_back({type, std::move(callBack), data.GetHeadKey(type)});
}

// ---- Time ----

bool CutSceneItem::UpdateItem(float time) {
    float begin = item_.data.BeginTime, end = item_.data.EndTime;
    // In a loop, just the part of the item within the cut-scene's own span counts: an item from 2
    // to 10 in a span from 4 to 8 plays from 4 to 8.
    if (cutScene_.IsInLoop) {
        begin = std::max(begin, cutScene_.Data().CutSceneStartTime());
        end = std::min(end, cutScene_.Data().CutSceneEndTime());
    }
    isOver_ = time >= end;
    if (isOver_) return false;
    // Still to come, which is no reason to drop the item.
    if (time < begin) return true;
    if (state_ == CutScenePlayState::eStop) {
        // Start may ask for the keys in force, so they are found first. The direction type is set
        // here too, because a position track may act before the rotation track has entered its
        // key.
        for (Track& track : tracks_) {
            track.Advance(time);
            if (track.type == CutSceneKeyType::eRotation && track.current)
                item_.curDirType = static_cast<const CutSceneRotateKey*>(track.current)->DirType;
        }
        // The state remains eStop on failure, so another call would try Start again.
        if (!Start(time)) return false;
        state_ = CutScenePlayState::eStart;
        // What a camera sees is right from the start. All others are there before their keys act.
        if (!item_.IsCamera()) return true;
    }
    state_ = CutScenePlayState::ePlaying;
    for (Track& track : tracks_) track.Play(time, ItemType() != CutSceneItemType::eCSI_UI);
    Update();
    return true;
}

// Goes forward only and skips keys that were passed within one frame: with keys at 0, 1 and 2 and
// a time of 1.5, the one at 1 is in force and the one at 2 is next.
void CutSceneItem::Track::Advance(float time) {
    for (; next && next->KeyTime <= time; next = next->Next) current = next;
}

void CutSceneItem::Track::Enter() {
    // Also true before the first key, when both are null. It keeps a key that EnterNow has entered
    // from being entered again by Play.
    if (current == entered) return;
    if (entered) callBack->KeyExit();
    entered = current;
    callBack->KeyEnter(*current);
}

void CutSceneItem::Track::Play(float time, bool goesOn) {
    Advance(time);
    Enter();
    if (!current) return;
    const bool moves = current->NeedInterpolate();
    // A key that doesn't interpolate is still updated with factor 0, except on UI items, which
    // leave it at KeyEnter.
    if (moves || goesOn) callBack->KeyUpdate(time, moves ? current->GetInterpolation(time) : 0);
}

// ---- Keys ----

KeyCallBack* CutSceneItem::CallBackOf(CutSceneKeyType type) const {
    const auto track = std::ranges::find(tracks_, type, &Track::type);
    return track == tracks_.end() ? nullptr : track->callBack.get();
}

void CutSceneItem::EnterNow(CutSceneKeyType type) {
    const auto track = std::ranges::find(tracks_, type, &Track::type);
    if (track != tracks_.end()) track->Enter();
}

void CutSceneItem::PauseItem() {
    // A callback that has no key yet has nothing to pause.
    for (Track& track : tracks_)
        if (track.entered) track.callBack->KeyPause();
}
void CutSceneItem::ResumeItem() {
    for (Track& track : tracks_)
        if (track.entered) track.callBack->KeyResume();
}

// ---- The factory ----

std::unique_ptr<CutSceneItem> CreateItem(CutScenes& cutScene, const CutSceneItemBaseData& data) {
    switch (data.ItemType()) {
        case CutSceneItemType::eCSI_Camera:
            return std::make_unique<CamraSceneItem>(cutScene, data);
        case CutSceneItemType::eCSI_Object:
            return std::make_unique<ObjectSceneItem>(cutScene, data);
        case CutSceneItemType::eCSI_Element:
            return std::make_unique<ElementSceneItem>(cutScene, data);
        case CutSceneItemType::eCSI_UI:
            return std::make_unique<UIItem>(cutScene, data);
        case CutSceneItemType::eCSI_Sound:
            return std::make_unique<SoundSceneItem>(cutScene, data);
        case CutSceneItemType::eCSI_Shake:
            return std::make_unique<ShakeSceneItem>(cutScene, data);
        default:
            return std::make_unique<EnvSceneItem>(cutScene, data);
    }
}

}  // namespace cutscene
