/*
 * Shows a long list of data with about as many rows as the view needs. PlaceOf turns an index into
 * a position, VisibleCells finds the cells that touch the clip region, and ShowVisible takes back
 * rows that left it and gives free ones to cells that came into it. New data recycles the rows and
 * chooses them again; LateUpdate repeats ShowVisible when the clip region changes. Scripts called
 * through Tell may change the data in the middle of this, so each data change raises version_, and
 * a loop that finds it changed gives up.
 */
#include "ui/lists/MyReusableGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(MyReusableGrid, UIWidgetContainer, "UIExtend.List.MyReusableGrid") {
    type.Stored("arrangement", &MyReusableGrid::arrangement)
        .Stored("pivot", &MyReusableGrid::pivot)
        .Stored("maxPerLine", &MyReusableGrid::maxPerLine)
        .Stored("cellWidth", &MyReusableGrid::cellWidth)
        .Stored("cellHeight", &MyReusableGrid::cellHeight)
        .Method("Reposition", &MyReusableGrid::Reposition)
        .Method("ScrollTo", &MyReusableGrid::ScrollTo)
        .Method("Clear", &MyReusableGrid::Clear);
}

namespace {

/// As Transform::Find takes it.
std::string PathBelow(const engine::Node& top, const engine::Node& node) {
    // Names are put in front on the way up, so b below a gives "a/b", and the top itself gives an
    // empty path. The node must be the top or lie below it, or the walk runs past the root.
    std::string path;
    for (const engine::Transform* at = &node.GetTransform(); at != &top.GetTransform(); at = at->Parent())
        path = at->GetNode().name + (path.empty() ? "" : "/" + path);
    return path;
}

}  // namespace

// ---- Template and data ----

void MyReusableGrid::SetItemLoadPath(const std::string& path) {
    // Clear sets the script callbacks to 0, so SetScriptCallbacks has to be called after this.
    Clear();
    if (source_.SetPath(path)) itemSize_ = {};
    source_.Load({this, &MyReusableGrid::OnTemplateLoaded});
}

void MyReusableGrid::SetScriptCallbacks(int createdId, int shownId, int hiddenId) {
    createdId_ = createdId;
    shownId_ = shownId;
    hiddenId_ = hiddenId;
}

void MyReusableGrid::OnTemplateLoaded() {
    if (std::exchange(isWaiting_, false)) SetData(dataCount_);
}

void MyReusableGrid::SetData(int count) {
    ++version_;
    dataCount_ = layoutCount_ = std::max(count, 0);
    RecycleAll();
    if (dataCount_ == 0) return;
    // The visible cells depend on the panel's offset, so the view goes back before the rows are
    // chosen.
    ScrollToStart();
    ShowData();
}

void MyReusableGrid::AddSomeData(int count) {
    const auto held = std::ranges::find_if(shown_, [this](const Shown& shown) { return IsHeld(shown); });
    if (held == shown_.end()) return Grow(count);
    const int index = held->index;
    // Grow puts all rows back and may show the index with another row, so the pressed object is
    // remembered as index and path, not as a node.
    const std::string part = PathBelow(held->row->GetNode(), *scrollView_->pressedObject());
    const TouchPtr finger = scrollView_->pointer();
    {
        const Scoped press(scrollView_->keepsPress, true);
        Grow(count);
    }
    // Scripts run inside Grow, so the scroll view is looked at anew. Without a row to hold on to,
    // the press ends.
    if (!HoldAgain(*finger, index, part) && scrollView_) scrollView_->Press(false);
}

void MyReusableGrid::Grow(int count) {
    ++version_;
    dataCount_ = std::max(count, 0);
    // layoutCount_ doesn't shrink here, because PlaceOf measures the pivot's offset by it. With a
    // centred pivot, going from 10 to 7 would otherwise move row 0 and those after it. SetData
    // sets it back.
    layoutCount_ = std::max(layoutCount_, dataCount_);
    RecycleAll();
    if (dataCount_ > 0) ShowData();
    StayWithRows();
}

void MyReusableGrid::DeleteSomeData(int count) {
    ++version_;
    dataCount_ = std::max(count, 0);
    layoutCount_ = std::max(layoutCount_, dataCount_);
    RecycleAll();
    PlaceMarkers();
    ShowVisible();
    StayWithRows();
}

bool MyReusableGrid::IsHeld(const Shown& shown) const {
    const engine::Node* held = scrollView_ ? scrollView_->pressedObject() : nullptr;
    return held && shown.row && held->GetTransform().IsChildOf(shown.row->GetTransform());
}

bool MyReusableGrid::HoldAgain(TouchState& finger, int index, const std::string& part) {
    auto shown = std::ranges::find(shown_, index, &Shown::index);
    // A drag under way needs some object rather than this very one, so the first shown row stands
    // in. A mere press gets no substitute and fails.
    if (shown == shown_.end() && finger.isDragStarted) shown = shown_.begin();  // it has left the view
    Transform* now = shown == shown_.end() || !shown->row ? nullptr : &shown->row->GetTransform();
    if (now && !part.empty()) now = now->Find(part);
    if (!now) return false;
    finger.current = finger.lastObject = finger.pressedObject = finger.draggedObject = &now->GetNode();
    return true;
}

/// Nobody can drag back a view that shows no row, or no more than the edge of one.
void MyReusableGrid::StayWithRows() {
    if (dataCount_ == 0 || !panel_ || !source_.IsLoaded()) return;
    constexpr float kEdge = 1;
    const engine::Bounds view = View();
    const auto isSeen = [&](const Shown& shown) {
        const Vector2 center = PlaceOf(shown.index) + ToCenter();
        return view.Intersects({{center.x, center.y, 0}, {itemSize_.x / 2 - kEdge, itemSize_.y / 2 - kEdge, 0}});
    };
    // With 50 entries, 5 per line and 4 lines in view this scrolls to index 30, so that the last
    // lines fill the view.
    if (std::ranges::none_of(shown_, isSeen)) ScrollTo(std::max(dataCount_ - LinesInView() * PerLine(), 0));
}

void MyReusableGrid::ShowData() {
    if (!source_.IsLoaded()) {
        // Set before Load, which may call OnTemplateLoaded before it returns.
        isWaiting_ = true;
        return source_.Load({this, &MyReusableGrid::OnTemplateLoaded});
    }
    FindPanel();
    // Comes after FindPanel, which stops searching once this is set; without a panel by then, the
    // list goes on as one without a view.
    isInitialized_ = true;
    const int version = version_;
    MakeRows();
    if (version != version_) return;
    PlaceMarkers();
    ShowVisible();
}

void MyReusableGrid::Clear() {
    // A loop that is still running above this call sees the change and stops. Rows already shown
    // stay.
    ++version_;
    isInitialized_ = isWaiting_ = false;
    createdId_ = shownId_ = hiddenId_ = 0;
    source_.Release();
}

void MyReusableGrid::DestroyItems() {
    Clear();
    shown_.clear();
    source_.DestroyItems();
    dataCount_ = 0;
}

// ---- The view ----

UIPanel* MyReusableGrid::FindPanel() {
    const Transform* above = GetTransform().Parent();
    if (isInitialized_ || panel_ || !above) return panel_.Get();
    auto* found = above->GetNode().GetComponent<UIPanel>();
    if (!found || found->clipping() == ClipMode::eNone) return nullptr;
    panel_ = found;
    scrollView_ = above->GetNode().GetComponent<MyUIScrollView>();
    return found;
}

void MyReusableGrid::ScrollToStart() {
    if (!panel_) return;
    if (scrollView_) scrollView_->Halt();
    const Vector2 offset = panel_->clipOffset();
    panel_->SetClipOffset({});
    Transform& view = panel_->GetTransform();
    // If the panel stands at y 300 with an offset of -300, it returns to y 0 with offset 0: the
    // clip region stays put while the content moves back.
    view.SetLocalPosition(view.LocalPosition() + Vector3{offset.x, offset.y, 0});
}

engine::Bounds MyReusableGrid::View() const {
    // By the own place alone: far down a long list, the way through the world would cost the last digits.
    const Transform& own = GetTransform();
    const engine::Vector4 clip = panel_->finalClipRegion();
    const auto toPanel = engine::Matrix4x4::TRS(own.LocalPosition(), own.LocalRotation(), own.LocalScale());
    return {toPanel.Inverse().MultiplyPoint3x4({clip.x, clip.y, 0}), {clip.z / 2, clip.w / 2, 0}};
}

void MyReusableGrid::LateUpdate() {
    if (dataCount_ == 0 || !FindPanel()) return;
    const engine::Vector4 view = panel_->finalClipRegion(), before = std::exchange(lastView_, view);
    if (view == before) return;
    const int version = version_;
    // A view that merely moves gets by with the rows there are; a larger one can need more.
    const bool isLarger = view.z > before.z || view.w > before.w;
    if (isLarger && source_.IsLoaded()) MakeRows();
    if (version == version_) ShowVisible();
}

// ---- Cells ----

Vector2 MyReusableGrid::PlaceOf(int index) const {
    const int line = index / PerLine(), place = index % PerLine();
    // Fewer entries than fit a line make the block narrower: perLine then is their count, and at
    // least 1 to divide by.
    const int perLine = std::clamp(layoutCount_, 1, PerLine()), lastLine = std::max(layoutCount_ - 1, 0) / perLine;
    const Vector2 part = UIMath::GetPivotOffset(pivot);
    const float columns = static_cast<float>(FillsLines() ? perLine - 1 : lastLine);
    const float rows = static_cast<float>(FillsLines() ? lastLine : perLine - 1);
    const float column = static_cast<float>(FillsLines() ? place : line);
    const float row = static_cast<float>(FillsLines() ? line : place);
    // Seven entries at 3 per line give 2 for both columns and rows. Where lines run across, with
    // cells of 100 by 50 and pivot parts of 0.5, index 0 lies at (-100, 50) and index 4 at (0, 0).
    return {cellWidth * (column - columns * part.x), -cellHeight * (row - rows * (1 - part.y))};
}

Vector2 MyReusableGrid::ToCenter() const {
    const Vector2 part = UIMath::GetPivotOffset(pivot);
    // An item of 100 by 40 with parts (0, 1) gives (50, -20).
    return {itemSize_.x * (0.5f - part.x), itemSize_.y * (0.5f - part.y)};
}

namespace {

/// The cells of that size, from 0 to `count` - 1, that touch a stretch.
std::pair<int, int> CellsBetween(float from, float to, float size, int count) {
    // A tolerance for rounding, in cells, so that one that just touches isn't lost. With size 100
    // and 10 cells, 150 to 420 gives cells 2 to 4.
    constexpr float kTouch = 0.0001f;
    // Without a size the cells lie on top of each other at 0, so either all touch the stretch or
    // none; the pair 0 and -1 is an empty range.
    if (size <= 0) return from <= 0 && to >= 0 ? std::pair(0, count - 1) : std::pair(0, -1);
    return {std::max(engine::Saturate<int>(std::ceil(from / size - kTouch)), 0),
            std::min(engine::Saturate<int>(std::floor(to / size + kTouch)), count - 1)};
}

}  // namespace

MyReusableGrid::Cells MyReusableGrid::VisibleCells() const {
    const int lines = dataCount_ / PerLine() + (dataCount_ % PerLine() != 0);
    if (!panel_) return {0, lines - 1, 0, PerLine() - 1};
    const engine::Bounds view = View();
    const Vector3 min = view.Min(), max = view.Max();
    // Cells are found by their centres, so the view is widened by half an item on each side.
    const Vector2 center = PlaceOf(0) + ToCenter(), half = itemSize_ * 0.5f;
    const auto [left, right] =
        CellsBetween(min.x - half.x - center.x, max.x + half.x - center.x, cellWidth, FillsLines() ? PerLine() : lines);
    const auto [top, bottom] = CellsBetween(center.y - half.y - max.y, center.y + half.y - min.y, cellHeight,
                                            FillsLines() ? lines : PerLine());
    return FillsLines() ? Cells{top, bottom, left, right} : Cells{left, right, top, bottom};
}

int MyReusableGrid::LinesInView() const {
    const float lines = FillsLines() ? panel_->height() / cellHeight : panel_->width() / cellWidth;
    return std::clamp(engine::Saturate<int>(lines), 1, dataCount_ / PerLine() + 1);
}

// ---- Rows ----

void MyReusableGrid::MakeRows() {
    // Without a panel each entry gets a row.
    int needed = dataCount_;
    if (panel_) {
        auto fitting = [](float view, float cell) { return cell > 0 ? std::ceil(view / cell) : 1.0f; };
        const float columns = fitting(panel_->width(), cellWidth), rows = fitting(panel_->height(), cellHeight);
        const float perLine = static_cast<float>(PerLine());
        // A view that is narrower than the list can cut through cells on all of its sides.
        const float touched =
            FillsLines() ? std::min(columns + 2, perLine) * (rows + 2) : std::min(rows + 2, perLine) * (columns + 2);
        // For a view of 300 by 500, cells of 100 and 3 per line running across, this is max(15 + 6
        // + 2, 3 * 7) = 23, or fewer where there is less data.
        needed = std::min(needed, engine::Saturate<int>(std::max(columns * rows + 2 * perLine + 2, touched)));
    }
    std::vector<int> findIds;
    for (int missing = needed - source_.FreeCount() - static_cast<int>(shown_.size()); missing > 0; --missing) {
        MyUIGridItem* row = source_.Make();
        if (!row) break;  // the next one would fail too
        if (itemSize_ == Vector2{}) {
            engine::Bounds size = row->GetBounds(false);
            if (size.extents == Vector3{}) size = row->GetBounds(true);  // the list itself isn't shown yet
            itemSize_ = {size.Size().x, size.Size().y};
        }
        source_.Put(*row);
        findIds.push_back(row->findId);
    }
    // Scripts get the new rows together, after the last one is made. They may change the data
    // here, so callers compare version_ afterwards.
    if (!findIds.empty()) Tell(createdId_, findIds, lastIndex_);
}

void MyReusableGrid::RecycleAll() {
    // hiddenId_ isn't called here, so scripts don't hear of rows that are put back this way.
    for (const Shown& shown : shown_)
        if (shown.row) source_.Put(*shown.row);
    shown_.clear();
}

void MyReusableGrid::ShowVisible() {
    const int version = version_;
    const Cells cells = VisibleCells();
    // A row that the finger has dragged out of the view stays: the drag would end with it.
    for (std::size_t i = 0; i < shown_.size();) {
        const auto& [index, row] = shown_[i];
        if (row && (IsHeld(shown_[i]) || cells.Has(index / PerLine(), index % PerLine()))) {
            ++i;
            continue;
        }
        // The erase moves the next row to i, so i stays. Hiding comes before showing because it
        // frees rows that ShowAt needs.
        HideAt(i);
        if (version != version_) return;
    }
    for (int line = cells.firstLine; line <= cells.lastLine; ++line)
        for (int place = cells.first; place <= cells.last; ++place) {
            // 64 bits, since line times PerLine may exceed int. The last line can end beyond the
            // data, and those cells are skipped; a false from ShowAt means that no row is free,
            // which ends the loop.
            const std::int64_t index = std::int64_t{line} * PerLine() + place;
            if (index < dataCount_ && (!ShowAt(static_cast<int>(index)) || version != version_)) return;
        }
}

void MyReusableGrid::HideAt(std::size_t place) {
    // Copied and erased before Tell, as the script may call back into the list. A row destroyed
    // elsewhere is dropped without telling it.
    const Shown shown = shown_[place];
    shown_.erase(shown_.begin() + static_cast<std::ptrdiff_t>(place));
    if (!shown.row) return;
    source_.Put(*shown.row);
    Tell(hiddenId_, {}, shown.index);
}

bool MyReusableGrid::ShowAt(int index) {
    const auto place = std::ranges::lower_bound(shown_, index, {}, &Shown::index);
    if (place != shown_.end() && place->index == index) return true;
    MyUIGridItem* row = source_.TakeFree();
    if (!row) return false;
    shown_.insert(place, {index, row});
    row->sortIndex = index;
    const Vector2 position = PlaceOf(index);
    row->GetTransform().SetLocalPosition({position.x, position.y, row->GetTransform().LocalPosition().z});
    row->GetNode().SetActive(true);
    Tell(shownId_, {}, index);
    return true;
}

void MyReusableGrid::Tell(int callbackId, const std::vector<int>& findIds, int index) {
    lastIndex_ = index;
    if (callbackId == 0) return;
    engine::Guard(*this, "CallListLoadComplete",
                  [&] { script::LuaCallbackQueue::CallListLoadComplete(callbackId, findIds, index); });
}

// ---- The content's size ----

void MyReusableGrid::PlaceMarkers() {
    // Rows out of view are switched off, so two small widgets at the corners mark the extent of
    // all the data for the scroll view.
    if (!panel_ || dataCount_ == 0) return;
    const int lastLine = (dataCount_ - 1) / PerLine(), last = std::min(dataCount_, PerLine()) - 1;
    const Vector2 first = PlaceOf(0) + ToCenter(), half = itemSize_ * 0.5f;
    const float width = cellWidth * static_cast<float>(FillsLines() ? last : lastLine);
    const float height = cellHeight * static_cast<float>(FillsLines() ? lastLine : last);
    // Seven entries at 3 per line running across, with cells of 100 by 50 and items of 100 by 40,
    // give a width of 200 and a height of 100, and so a content of 300 by 140.
    const Vector2 lower{first.x - half.x, first.y - height - half.y}, upper{first.x + width + half.x, first.y + half.y};
    auto place = [this](engine::Handle<UIWidget>& marker, const char* name, Pivot corner, Vector2 position) {
        if (!marker) {
            engine::Node* node = UITools::AddChild(&GetNode());
            node->name = name;
            marker = node->AddComponent<UIWidget>();
            // Each pivot is the corner it marks, so the marker lies inside the content instead of
            // enlarging it.
            marker->SetRawPivot(corner);
            marker->SetDimensions(2, 2);
        }
        marker->GetTransform().SetLocalPosition({position.x, position.y, 0});
    };
    place(lowerCorner_, ItemBoundsUtil::kLowerCorner, Pivot::eBottomLeft, lower);
    place(upperCorner_, ItemBoundsUtil::kUpperCorner, Pivot::eTopRight, upper);
    contentSize_ = upper - lower;
    if (!scrollView_) return;
    scrollView_->InvalidateBounds();
    scrollView_->UpdateScrollbars(false);
}

void MyReusableGrid::ScrollTo(int index) {
    if (index < 0 || index > dataCount_) return engine::Log::Warning("MyGrid的ScrollTo方法参数小于0或者大于最大索引");
    if (!scrollView_ || !panel_) return;
    const Vector2 way = PlaceOf(index) - PlaceOf(0);
    auto amount = [](float distance, float content, float view) {
        // Content of 1000 in a view of 400 can move 600, so a distance of 300 gives 0.5. Where the
        // range is 0, the result is 0 and nothing is divided.
        const float range = std::min(content, std::abs(content - view));
        return range == 0 ? 0 : engine::Clamp01(distance / range);
    };
    scrollView_->SetDragAmountAndUpdate(amount(way.x, contentSize_.x, panel_->width()),
                                        amount(-way.y, contentSize_.y, panel_->height()));
}

// ---- As a plain grid ----

void MyReusableGrid::Reposition() {
    // Goes by the order of the children, not by their sortIndex. The markers are left out, as they
    // would take up cells.
    std::vector<Transform*> children;
    for (Transform* child : GetTransform().Children())
        if (child->GetNode().ActiveInHierarchy() && child != (lowerCorner_ ? &lowerCorner_->GetTransform() : nullptr) &&
            child != (upperCorner_ ? &upperCorner_->GetTransform() : nullptr))
            children.push_back(child);
    ResetPosition(children);
}

void MyReusableGrid::ResetPosition(const std::vector<Transform*>& children) {
    // PlaceOf reads layoutCount_ for the pivot, so it is lent the number of children and then put
    // back for the data.
    const int before = std::exchange(layoutCount_, static_cast<int>(children.size()));
    for (std::size_t i = 0; i < children.size(); ++i) {
        const Vector2 place = PlaceOf(static_cast<int>(i));
        children[i]->SetLocalPosition({place.x, place.y, children[i]->LocalPosition().z});
    }
    layoutCount_ = before;
}

}  // namespace ui
