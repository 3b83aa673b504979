/*
 * Registers three grid classes with the script binder and adds tweens that scripts can run on
 * single items. The item functions find their node through ItemAt and start or rerun a tween on it
 * through PlayItem. A move with a callback leaves the id in s_moveCallback, and OnItemMoved puts
 * that id in the Lua callback queue when the tween is done. The data grid names the plain grid's
 * class at registration, and the batch grid names the data grid's.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/lists/MyUIGrid.h"
#include "ui/tween/Tweens.h"

namespace bindings {

namespace {

/// Of all grids' items, the one that was given last.
int s_moveCallback = 0;

void OnItemMoved(int /*id*/) {
    script::LuaCallbackQueue::AddCallback(s_moveCallback);
}

/// An index below 1 means the instance's top node.
engine::Node& ItemAt(int findId, int index) {
    return ui::NeedPart(findId, index, ui::PartRules::kContainer);
}

// Both ends share T, so they must be passed with the same type. An item that already has such a
// tween gets that one back with new values, so repeated calls do not stack tweens.
template <class Tween, class T>
Tween& PlayItem(engine::Node& item, float duration, T from, T to) {
    Tween& tween = *item.GetOrAddComponent<Tween>();
    tween.duration = duration;
    tween.from = from;
    tween.to = to;
    // The duration and the ends are set first, so that the rewind and the run go by them and not
    // by those of an earlier run.
    tween.ResetToBeginning();
    tween.PlayForward();
    return tween;
}

void HideItem(int findId, int index, float duration) {
    PlayItem<ui::TweenAlpha>(ItemAt(findId, index), duration, 1.0f, 0.0f);
}

/// A callback below 0 is none.
void MoveItem(int findId, int index, float duration, float x, float y, int callback) {
    engine::Node& item = ItemAt(findId, index);
    // A copy taken before the tween is touched, so the move starts where the item stands. The end
    // has z 0: from (10, 20, 5), with x 30 and y 40, the item goes to (30, 40, 0).
    const engine::Vector3 from = item.GetTransform().LocalPosition();
    auto& tween = PlayItem<ui::TweenPosition>(item, duration, from, engine::Vector3{x, y, 0});
    // A callback of 0 still counts as an id here; only negative ones leave without a handler.
    if (callback < 0) return;
    s_moveCallback = callback;
    tween.AddOnFinished(&OnItemMoved, true);
}

// A move is just switched off, without putting the item back where it started. An alpha tween is
// rerun from 1 to 1, since HideItem ends at 0; an item that has no alpha tween gets none.
void ResetItem(int findId, int index) {
    engine::Node& item = ItemAt(findId, index);
    if (auto* move = item.GetComponent<ui::TweenPosition>()) move->SetEnabled(false);
    if (item.GetComponent<ui::TweenAlpha>()) PlayItem<ui::TweenAlpha>(item, 0.001f, 1.0f, 1.0f);
}

void BindGrid(script::Binder& binder) {
    using ui::UIGrid;
    using Grid = Component<UIGrid>;
    auto c = binder.cls<Grid>("luaBridge.UIBridge.UIGridBridge");
    c.ctor();
    Grid::Field<&UIGrid::cellWidth>(c, "cellWidth", "cellWidthSet");
    Grid::Field<&UIGrid::cellHeight>(c, "cellHeight", "cellHeightSet");
    c.fn("pivotSet", Grid::Set<&UIGrid::pivot>);
    c.fn("Reposition", Grid::Call<&UIGrid::Reposition>);
}

void BindDataGrid(script::Binder& binder) {
    using ui::MyUIGrid;
    using DataGrid = Component<MyUIGrid>;
    auto c = binder.cls<DataGrid>("luaBridge.UIBridge.MyUIGridBridge", script::kNilIsFalse,
                                  "luaBridge.UIBridge.UIGridBridge");
    c.ctor();
    c.fn("arrangement", DataGrid::Get<&MyUIGrid::arrangement>);
    c.fn("SetData", DataGrid::Call<&MyUIGrid::SetData>);
    c.fn("SetContainer", [](int findId, int index, int /*unused*/, int /*unused*/) {
        DataGrid::Find(findId, index, kQuietWithoutComponent);
    });
    DataGrid::Field<&MyUIGrid::isMoveTween>(c, "GetIsMoveTween", "SetIsMoveTween");
    DataGrid::Field<&MyUIGrid::isJustOneMoveTween>(c, "GetJustOneMoveTween", "SetJustOneMoveTween");
    c.fn("SetItemLoadPath", DataGrid::Call<&MyUIGrid::SetItemLoadPath>);
    c.fn("DoRefresh", DataGrid::Call<&MyUIGrid::Refresh>);
    c.fn("DoPosInteger", DataGrid::Call<&MyUIGrid::StartMoveTween>);
    c.fn("DoClear", DataGrid::Call<&MyUIGrid::Clear>);
    c.fn("ClearForRes", [](int findId, int index, bool release) { DataGrid::At(findId, index).ClearForRes(release); });
    c.fn("DoOnDestroy", DataGrid::Call<&MyUIGrid::DestroyGrid, kQuietWithoutBinder>);
    c.fn("CallReposition", DataGrid::Call<&MyUIGrid::CallReposition>);
    DataGrid::Field<&MyUIGrid::maxPerLine>(c, "GetMaxPerLine", "SetMaxPerLine");
    c.fn("customSetPos", DataGrid::Call<&MyUIGrid::customSetPos>);
    c.fn("customSetPos_set", DataGrid::Call<&MyUIGrid::SetCustomSetPos>);
    c.fn("ConstrainWithinPanel", DataGrid::Call<&MyUIGrid::ConstrainWithinPanel>);
    c.fn("StartHideItem", &HideItem);
    c.fn("StartMoveItem", &MoveItem);
    c.fn("ResetItemTween", &ResetItem);
}

void BindBatchGrid(script::Binder& binder) {
    using ui::MyUIGridEx;
    using BatchGrid = Component<MyUIGridEx>;
    auto c = binder.cls<BatchGrid>("luaBridge.UIBridge.MyUIGridExBridge", script::kNilIsFalse,
                                   "luaBridge.UIBridge.MyUIGridBridge");
    c.ctor();
    c.fn("SetOnceInitCount", BatchGrid::Call<&MyUIGridEx::SetOnceInitCount>);
    c.fn("DoOnDestroyEx", BatchGrid::Call<&MyUIGridEx::DestroyGrid, kQuietWithoutBinder>);
}

}  // namespace

void BindGrids(script::Binder& binder) {
    // Keep a class behind the one it names. The functions also need one common signature, or the
    // list's type cannot be deduced.
    for (auto bind : {BindGrid, BindDataGrid, BindBatchGrid}) bind(binder);
}

}  // namespace bindings
