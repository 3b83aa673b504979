/*
 * Turns a data count into rows and lays them out in two separate steps. Refresh uses the rows
 * again, takes more from the item source or puts back those left over, and queues the find-ids for
 * the scripts. Reposition then shows the new rows and measures them. If the template isn't there
 * yet, Refresh only asks for it, and its arrival calls Refresh again with the count kept so far.
 */
#include "ui/lists/MyUITable.h"

#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/lists/ItemMoveTween.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(MyUITable, UITable, "UIExtend.List.MyUITable") {
    type.Stored("isMoveTween", &MyUITable::isMoveTween)
        .Stored("isRight2Left", &MyUITable::isRight2Left)
        .Method("Refresh", &MyUITable::Refresh)
        .Method("StartMoveTween", &MyUITable::StartMoveTween)
        .Method("Clear", &MyUITable::Clear);
}

// ---- Data and template ----

void MyUITable::SetItemLoadPath(const std::string& path) {
    // Without data, only the path is kept; the first SetData then starts the load through Refresh.
    if (source_.SetPath(path) && count_ >= 0) source_.Load({this, &MyUITable::OnTemplateLoaded});
}

void MyUITable::SetData(int callbackId, int count) {
    callbackId_ = callbackId;
    count_ = count;
    Refresh();
}

void MyUITable::OnTemplateLoaded() {
    sorting = ChildSorting::eCustom;
    hideInactive = true;
    onCustomSort = MyUIGridItem::CompareBySortIndex;
    Refresh();
}

// ---- Rows ----

bool MyUITable::TakesPart(const Transform& child) const {
    // A child without the row component takes part too; only rows marked free are left out.
    const auto* row = child.GetNode().GetComponent<MyUIGridItem>();
    return !row || !row->isFree;
}

engine::Bounds MyUITable::MeasureChild(const Transform& child) const {
    const auto* row = child.GetNode().GetComponent<MyUIGridItem>();
    return row ? row->GetBounds(!hideInactive) : UITable::MeasureChild(child);
}

MyUITable::Children MyUITable::AllRows() {
    // Hidden rows must be found as well, or a second Refresh before the Reposition would miss them
    // and make others in their place. The flag returns to its old value on leaving.
    const Scoped all(hideInactive, false);
    Children rows = CollectChildren();
    // What a template hides of its own is none.
    std::erase_if(
        rows, [](Transform* child) { return !child->GetNode().ActiveSelf() && MyUIGridItem::Of(*child).findId == 0; });
    return rows;
}

void MyUITable::Refresh() {
    if (!source_.IsLoaded()) return source_.Load({this, &MyUITable::OnTemplateLoaded});
    StopSlides();
    if (count_ < 0 || source_.path().empty()) return;
    // Nothing is lost here: a row that is still hidden and still needed is added again in the
    // loop.
    hidden_.clear();
    std::vector<int> findIds(static_cast<std::size_t>(count_));
    const Children rows = AllRows();
    // Runs over the larger of the two counts. With 5 pieces of data and 3 rows, rows 0 to 2 are
    // used again and 3 and 4 come from the source; with 2 pieces and 3 rows, row 2 is put back.
    for (std::size_t i = 0; i < std::max(findIds.size(), rows.size()); ++i) {
        MyUIGridItem* row = i < rows.size() ? &MyUIGridItem::Of(*rows[i]) : source_.Take();
        // The find-ids that are left stay 0 when the source gives no row.
        if (!row) break;
        if (i < rows.size()) engine::Guard(*row, "Clear", [&] { row->Clear(); });
        if (i >= findIds.size()) {
            source_.Put(*row);
            continue;
        }
        if (i >= rows.size()) row->GetNode().SetActive(false);
        if (!row->GetNode().ActiveSelf()) hidden_.push_back(row);
        row->sortIndex = static_cast<int>(i);
        findIds[i] = row->findId;
    }
    script::LuaCallbackQueue::AddIntArrayCallback(callbackId_, findIds);
    StartMoveTween();
}

void MyUITable::StartMoveTween() {
    if (isMoveTween) ItemMoveTween::Play(CollectChildren(), isRight2Left);
}

void MyUITable::StopSlides() {
    for (const Transform* child : GetTransform().Children()) ItemMoveTween::Stop(child->GetNode());
}

void MyUITable::Reposition() {
    // The list is emptied before the rows are shown, so what their activation adds to it isn't
    // lost. A row that ended meanwhile has an empty handle.
    for (const engine::Handle<MyUIGridItem>& row : std::exchange(hidden_, {}))
        if (row) row->GetNode().SetActive(true);
    // Without widgets that show, it has no sizes.
    if (!GetNode().ActiveInHierarchy()) return SetRepositionNow(true);
    if (!hasInit_ && UITools::GetActive(this)) Init();
    isPending_ = false;
    const Children rows = CollectChildren();
    if (!rows.empty()) {
        const engine::Vector2 reached = LayoutVariableSize(rows);
        xOffset = reached.x;
        yOffset = reached.y;
    }
    Constrain();
}

engine::Vector3 MyUITable::GetTableSize() const {
    return UIMath::CalculateWidgetBounds(&GetTransform()).Size();
}

// ---- The end ----

void MyUITable::Clear() {
    source_.ClearFree();
    StopSlides();
    source_.Release();
}

void MyUITable::DestroyTable() {
    Clear();
    hidden_.clear();
    source_.DestroyItems();
    // From now on a new path loads nothing, and Refresh makes no rows.
    count_ = -1;
}

}  // namespace ui
