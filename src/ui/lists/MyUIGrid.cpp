/*
 * Fills a grid with rows for a number of data, using rows again, and tells scripts their find-ids.
 * SetData notes the count and Refresh waits for the next frame; OnRefreshTimer then goes on to
 * RefreshItems, or first loads the template, whose arrival asks for a refresh again. ShowRows
 * keeps, frees or adds rows, lays them out and notifies scripts. A count_ below 0 stands for no
 * data, and isPending_ for a refresh still wanted. MyUIGridEx can show a first batch and add more
 * when a drag nears the end.
 */
#include "ui/lists/MyUIGrid.h"

#include <algorithm>
#include <cmath>

#include "client/events/TimerManager.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/binding/PrefabBinder.h"
#include "ui/input/EventCalls.h"
#include "ui/lists/ItemMoveTween.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"

namespace ui {

ENGINE_DEFINE(MyUIGrid, UIGrid, "UIExtend.List.MyUIGrid") {
    type.Stored("isMoveTween", &MyUIGrid::isMoveTween)
        .Stored("isJustOneMoveTween", &MyUIGrid::isJustOneMoveTween)
        .Stored("isRight2Left", &MyUIGrid::isRight2Left)
        .Method("Refresh", &MyUIGrid::Refresh)
        .Method("StartMoveTween", &MyUIGrid::StartMoveTween)
        .Method("Clear", &MyUIGrid::Clear)
        .Method("RepositionNow", &MyUIGrid::RepositionNow)
        .Method("DelayReposition", &MyUIGrid::DelayReposition);
}

ENGINE_DEFINE(MyUIGridEx, MyUIGrid, "UIExtend.List.MyUIGridEx") {
    type.Stored("m_scrollView", &MyUIGridEx::m_scrollView);
}

// ---- Data and template ----

void MyUIGrid::SetItemLoadPath(const std::string& path) {
    // Without data nothing is loaded yet: the refresh that SetData asks for starts the load.
    if (source_.SetPath(path) && count_ >= 0) source_.Load({this, &MyUIGrid::OnTemplateLoaded});
}

void MyUIGrid::SetData(int callbackId, int count) {
    callbackId_ = callbackId;
    count_ = count;
    findIds_.clear();
    Refresh();
}

void MyUIGrid::Refresh() {
    // While a refresh is pending, further calls set no second timer.
    if (!std::exchange(isPending_, true))
        client::TimerManager::Instance->CallNextFrame({this, &MyUIGrid::OnRefreshTimer});
}

void MyUIGrid::OnRefreshTimer() {
    // Clear and ClearForRes cancel a refresh by lowering the flag; the timer still comes, and
    // finds nothing to do.
    if (!std::exchange(isPending_, false)) return;
    if (source_.IsLoaded())
        RefreshItems();
    else
        source_.Load({this, &MyUIGrid::OnTemplateLoaded});
}

void MyUIGrid::OnTemplateLoaded() {
    sorting = ChildSorting::eCustom;
    hideInactive = true;
    onCustomSort = MyUIGridItem::CompareBySortIndex;
    Refresh();
}

// ---- Rows ----

bool MyUIGrid::TakesPart(const Transform& child) const {
    const auto* row = child.GetNode().GetComponent<MyUIGridItem>();
    return !row || !row->isFree;
}

MyUIGrid::Children MyUIGrid::AllRows() {
    // Rows that scripts have hidden count here too; otherwise ShowRows would make new ones in
    // their place.
    const Scoped all(hideInactive, false);
    return CollectChildren();
}

void MyUIGrid::SetRow(Transform& row, int index) {
    MyUIGridItem& item = MyUIGridItem::Of(row);
    item.sortIndex = index;
    findIds_[static_cast<std::size_t>(index)] = item.findId;
}

void MyUIGrid::ShowRows(int count) {
    StopSlides();
    if (count_ < 0 || source_.path().empty()) return;
    // Sized for all the data and not for count, so that SetRow can fill in later batches; a place
    // without a row holds 0.
    findIds_.assign(static_cast<std::size_t>(count_), 0);
    Children rows = AllRows();
    // With 5 rows, a count of 3 keeps rows 0 to 2 and puts 3 and 4 back; a count of 8 keeps all
    // five, and AddRows supplies 5 to 7.
    const auto kept = std::min(rows.size(), static_cast<std::size_t>(count));
    for (std::size_t i = 0; i < rows.size(); ++i) {
        MyUIGridItem& item = MyUIGridItem::Of(*rows[i]);
        engine::Guard(item, "Clear", [&] { item.Clear(); });
        if (i >= kept) {
            source_.Put(item);
            continue;
        }
        SetRow(*rows[i], static_cast<int>(i));
        if (kept < rows.size()) rows[i]->GetNode().SetActive(true);  // else scripts may have hidden some
    }
    rows.resize(kept);
    AddRows(rows, count);
    Reposition();
    if (NotifyItemsLoaded(count - 1)) StartMoveTween();
}

void MyUIGrid::AddRows(Children& rows, int count) {
    for (int i = static_cast<int>(rows.size()); i < count; ++i) {
        // Asked before Take, which may use up the last free row: the message below is meant for
        // newly made rows.
        const bool isNew = source_.FreeCount() == 0;
        MyUIGridItem* row = source_.Take();
        if (!row) return;  // the next one would fail too
        if (isNew && !row->GetNode().GetComponent<PrefabBinder>())
            engine::Log::Info("MyUIGrid 加载的item要带 PrefabBinder " + source_.path());
        SetRow(row->GetTransform(), i);
        rows.push_back(&row->GetTransform());
    }
}

bool MyUIGrid::NotifyItemsLoaded(int last) {
    // The script may destroy the grid. The handle shows it, and after false the caller must not
    // touch a member.
    const engine::Handle<MyUIGrid> self(this);
    engine::Guard(*this, "CallListLoadComplete",
                  [&] { script::LuaCallbackQueue::CallListLoadComplete(callbackId_, findIds_, last); });
    return static_cast<bool>(self);
}

void MyUIGrid::ResetPosition(const Children& children) {
    if (!customSetPos_) UIGrid::ResetPosition(children);
}

void MyUIGrid::DelayReposition() {
    client::TimerManager::Instance->CallNextFrame({this, &MyUIGrid::RepositionNow});
}

// ---- Sliding in ----

void MyUIGrid::StartMoveTween() {
    if (isMoveTween) ItemMoveTween::Play(CollectChildren(), isRight2Left);
    // Later refreshes then don't slide until isMoveTween is set again.
    if (isJustOneMoveTween) isMoveTween = false;
}

void MyUIGrid::StopSlides() {
    for (const Transform* child : GetTransform().Children()) ItemMoveTween::Stop(child->GetNode());
}

// ---- The end ----

void MyUIGrid::Clear() {
    source_.ClearFree();
    StopSlides();
    isPending_ = false;
    source_.Release();
}

void MyUIGrid::ClearForRes(int releaseRes) {
    source_.ClearFree();
    StopSlides();
    isPending_ = false;
    // Clear keeps the count, but here a new SetData is needed before rows are shown again.
    count_ = -1;
    if (releaseRes == 1) source_.Release();
}

void MyUIGrid::DestroyGrid() {
    Clear();
    source_.DestroyItems();
    count_ = -1;
}

// ---- Batches ----

void MyUIGridEx::SetOnceInitCount(int lines) {
    // 4 lines of 3 make a batch of 12. With a batch below 1, RefreshItems shows all rows at once
    // and drags add nothing.
    batch_ = lines * std::max(maxPerLine, 1);
    if (batch_ < 1 || !m_scrollView) return;
    const DragFinishedCallback dragged(this, &MyUIGridEx::OnScrollDragEvent);
    m_scrollView->RegistonDragStarted(dragged);
    m_scrollView->RegistonDragFinished(dragged);
}

void MyUIGridEx::DestroyGrid() {
    MyUIGrid::DestroyGrid();
    if (!m_scrollView) return;
    const DragFinishedCallback dragged(this, &MyUIGridEx::OnScrollDragEvent);
    m_scrollView->RemoveonDragStarted(dragged);
    m_scrollView->RemoveonDragFinished(dragged);
}

void MyUIGridEx::RefreshItems() {
    ShowRows(batch_ < 1 ? DataCount() : std::min(batch_, DataCount()));
}

void MyUIGridEx::OnScrollDragEvent(int /*id*/) {
    if (batch_ < 1 || DataCount() <= batch_ || !ShowsItsData() || !m_scrollView || !IsNearEnd()) return;
    Children rows = AllRows();
    const int shown = static_cast<int>(rows.size());
    if (shown >= DataCount()) return;
    // With 30 pieces of data and a batch of 12, there are 12 rows, then 24, then 30.
    AddRows(rows, std::min(DataCount(), shown + batch_));
    ResetPosition(CollectChildren());
    // Drops fractions towards 0, so -130.5 becomes -130. With customSetPos the rows keep their
    // places.
    for (Transform* row : rows) {
        if (customSetPos()) break;
        const engine::Vector3 place = row->LocalPosition();
        row->SetLocalPosition({std::trunc(place.x), std::trunc(place.y), place.z});
    }
    m_scrollView->InvalidateBounds();  // the drag that brought the rows may go on to them
    NotifyItemsLoaded(static_cast<int>(rows.size()) - 1);
}

bool MyUIGridEx::IsNearEnd() const {
    const UIPanel* panel = m_scrollView->panel();
    if (!panel) return false;
    const engine::Vector3 corner = m_scrollView->bounds().Min();
    const engine::Vector3 offset = panel->CalculateConstrainOffset({corner.x, corner.y}, {corner.x, corner.y});
    // Half a batch, rounded down, counted in cells: with a batch of 12 and a cellHeight of 100,
    // more rows come while offset.y is below 600. For other movements each drag counts as near the
    // end.
    const float lines = static_cast<float>(batch_ / 2);
    if (m_scrollView->movement == ScrollMovement::eVertical) return offset.y < cellHeight * lines;
    if (m_scrollView->movement == ScrollMovement::eHorizontal) return offset.x < cellWidth * lines;
    return true;
}

}  // namespace ui
