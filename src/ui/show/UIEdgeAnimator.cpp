/*
 * Works out for each of the 15 edge parts whether it should be out, and plays its tween only when
 * that answer changes. What the windows cover, the single moves of scripts and their move of all
 * parts are stored side by side; WantsOut weighs them and Apply carries the result to the groups.
 * PlaySingleDirectionAnim moves its part at once instead, and the next Apply weighs that part
 * again. Raise reports the state of the main screen as a whole and moves nothing itself.
 */
#include "ui/show/UIEdgeAnimator.h"

#include <algorithm>
#include <numeric>

#include "client/global/GlobalEvent.h"
#include "core/log/Errors.h"
#include "engine/log/Error.h"
#include "ui/show/UIShowFacade.h"
#include "ui/triggers/UIPlayTween.h"

namespace ui {
namespace {

struct Row {
    int layer;
    const char *node, *name;
};
// A part's number is its place in this table plus one: Left of DefaultUI is 1, Expbar is 15.
// Scripts pass these numbers, so a changed order would make them move other parts.
constexpr Row kRows[] = {
    {UIShowFacade::DefaultUI, "leftTran", "Left"},
    {UIShowFacade::DefaultUI, "rightTran", "Right"},
    {UIShowFacade::DefaultUI, "rightTran2", "Right2"},
    {UIShowFacade::DefaultUI, "rightTran3", "Right3"},
    {UIShowFacade::DefaultUI, "upTran", "Up"},
    {UIShowFacade::DefaultUI, "downTran", "Down"},
    {UIShowFacade::DefaultUI, "downTran2", "Down2"},
    {UIShowFacade::DefaultUI, "downTran3", "Down3"},
    {UIShowFacade::MainUI, "leftTran", "Left"},
    {UIShowFacade::MainUI, "rightTran", "Right"},
    {UIShowFacade::MainUI, "upTran", "Up"},
    {UIShowFacade::MainUI, "downTran", "Down"},
    {UIShowFacade::MainUI, "downTran2", "Down2"},
    {UIShowFacade::NpcTalkUI, "rightTran", "Right"},
    {UIShowFacade::DefaultUI, "expbarTran", "Expbar"},
};

}  // namespace

// The map is kept by reference and has to outlive this object. All groups start with isOut false,
// so the first Apply plays only those that are wanted out.
UIEdgeAnimator::UIEdgeAnimator(const Layers& layers) : layers_(layers) {
    for (std::size_t i = 0; i < kCount; ++i) {
        const Row& row = kRows[i];
        Transform* found = layers.at(row.layer)->Find(row.node);
        UIPlayTween* tween = found ? found->GetNode().GetComponent<UIPlayTween>() : nullptr;
        if (!tween) throw engine::DataError("uiroot has no node with a tween that is called " + std::string(row.node));
        groups_[i] = {row.layer, &found->GetNode(), tween};
    }
}

engine::Transform& UIEdgeAnimator::GetGroupNode(int layer, const std::string& name) const {
    // The experience bar has one place for both.
    const bool isBar = name == "Expbar" && layer == UIShowFacade::MainUI;
    for (std::size_t i = 0; i < kCount; ++i)
        if (kRows[i].name == name && (kRows[i].layer == layer || isBar)) return groups_[i].node->GetTransform();
    // Reached for a name without a row on this layer, such as Right2 on MainUI.
    const auto found = layers_.find(layer);
    if (found == layers_.end()) throw engine::ArgumentError("there is no layer " + std::to_string(layer));
    return *found->second;
}

// ---- Where they belong ----

std::size_t UIEdgeAnimator::Place(int index) {
    // Checked before the subtraction, since 0 less one would turn into a huge std::size_t. 1 gives
    // place 0 and 15 gives 14, while 0 and 16 throw.
    if (index < 1 || index > static_cast<int>(kCount))
        throw core::OutOfRangeError("there is no part " + std::to_string(index) + " of the main screen");
    return static_cast<std::size_t>(index - 1);
}

// A move of all parts to the outside wins. Without a move of all, one cover that keeps another
// part is enough: with covers {1} part 1 stays in, with {1, 9} both go out, and -1 keeps none. If
// all_ is false the covers are ignored, but a single move can still put the part out.
bool UIEdgeAnimator::WantsOut(int index) const {
    if (all_ && *all_) return true;
    if (!all_ && std::ranges::any_of(covers_, [&](int kept) { return kept != index; })) return true;
    const auto single = std::ranges::find(singles_, index, &Single::index);
    return single != singles_.end() && single->out;
}

// isOut is what was last played, not what is wanted. A skipped group keeps its old value, so the
// difference is still there for a later Apply.
void UIEdgeAnimator::Apply() {
    for (std::size_t i = 0; i < kCount; ++i) {
        Group& group = groups_[i];
        const bool out = WantsOut(static_cast<int>(i) + 1);
        // One that is switched off goes there when it is on again.
        if (out == group.isOut || !group.tween || !group.node->ActiveInHierarchy()) continue;
        group.isOut = out;
        group.tween->Play(out);
    }
}

void UIEdgeAnimator::Raise(bool out) {
    isPlayedOut_ = out;
    if (client::GlobalEventManager::Instance)
        client::GlobalEventManager::Instance->RaiseEventBool(client::GlobalEventName::UITweenStateChanged, out);
}

void UIEdgeAnimator::SetCovers(std::vector<int> kept) {
    // The same list again must not get further, or it would drop the scripts' move of all parts
    // though no window came or went.
    if (kept == covers_) return;
    covers_ = std::move(kept);
    all_.reset();
    Apply();
}

void UIEdgeAnimator::PlayCovers(bool out) {
    all_.reset();
    Apply();
    Raise(out);
}

// ---- What scripts want ----

void UIEdgeAnimator::PlayMainUIAnim(bool out) {
    all_ = out;
    Apply();
    Raise(out);
}

// Place throws for a bad number before anything is stored. An index has at most one entry in
// singles_, which IsAllDefaultUIHide needs when it compares the size with kCount.
void UIEdgeAnimator::PlaySingleDirectionAnim(int index, bool out) {
    Group& group = groups_[Place(index)];
    const auto known = std::ranges::find(singles_, index, &Single::index);
    if (known == singles_.end())
        singles_.push_back({index, out});
    else
        known->out = out;
    if (group.isOut == out || !group.tween || !group.node->ActiveInHierarchy()) return;
    group.isOut = out;
    group.tween->Play(out);
}

void UIEdgeAnimator::RemoveSingleDirectionAnim(int index) {
    if (std::erase_if(singles_, [&](const Single& single) { return single.index == index; }) != 0) Apply();
}

void UIEdgeAnimator::RemoveAllSingleDirectionAnim() {
    singles_.clear();
    all_.reset();
    Apply();
}

void UIEdgeAnimator::SetDirVisible(int index, bool visible) {
    if (index > static_cast<int>(kCount)) return;
    groups_[Place(index)].node->SetActive(visible);
    // A part that has just been switched on may have missed moves while it was off; this plays
    // them.
    Apply();
}

// ---- Questions ----

bool UIEdgeAnimator::IsPlayingTween() const {
    return std::ranges::any_of(groups_, [](const Group& group) { return group.tween && group.tween->IsPlaying(); });
}

bool UIEdgeAnimator::IsSingleDirectionHide(int index) const {
    return !covers_.empty() || std::ranges::find(singles_, index, &Single::index) != singles_.end();
}

std::vector<int> UIEdgeAnimator::GetAllHideUIDirection() const {
    // Under a cover this is 1 to 15. Otherwise the transform overwrites the numbers from iota with
    // those of the single moves, so parts moved in the order 9, 2 give {9, 2}.
    std::vector<int> indexes(covers_.empty() ? singles_.size() : kCount);
    std::iota(indexes.begin(), indexes.end(), 1);
    if (covers_.empty()) std::ranges::transform(singles_, indexes.begin(), &Single::index);
    return indexes;
}

}  // namespace ui
