#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Geometry.h"
#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"
#include "ui/lists/ItemSource.h"

namespace ui {

class MyUIScrollView;
class UIPanel;
class UIWidget;
struct TouchState;

/// A list of any length with only as many rows as fit its view. It stands right below a clipped panel that has a
/// MyUIScrollView.
///
///     grid->SetItemLoadPath("shop/item");
///     grid->SetScriptCallbacks(created, shown, hidden);
///     grid->SetData(100000);
///
/// The scripts' "CallListLoadComplete" hears which rows were made, and then, with no rows but an index, which piece of
/// data shows and which one is hidden. It isn't told which row shows a piece: rows are taken from the front of a queue
/// that holds them in the order of their making, and a hidden one goes to its end. Until the template has come, the
/// data waits.
class MyReusableGrid : public UIWidgetContainer {
    ENGINE_TYPE(MyReusableGrid);

public:
    using Transform = engine::Transform;
    using Vector2 = engine::Vector2;

    /// Lines go down, or, for eVertical, columns go to the right.
    GridArrangement arrangement = GridArrangement::eHorizontal;
    Pivot pivot = Pivot::eTopLeft;  ///< of the whole list, and of each cell
    int maxPerLine = 0;             ///< at least 1 counts
    float cellWidth = 200, cellHeight = 200;

    void SetItemLoadPath(const std::string& path);
    void SetScriptCallbacks(int createdId, int shownId, int hiddenId);
    /// Shows other data, from the start.
    void SetData(int count);
    /// The data has grown or shrunk to that count. The view stays where it is, unless it would show no row.
    void AddSomeData(int count);
    void DeleteSomeData(int count);
    /// Up to the count itself, which means the end.
    void ScrollTo(int index);
    int dataCount() const { return dataCount_; }

    /// Forgets the callbacks and gives the template back. Rows and data stay.
    virtual void Clear();
    virtual void DestroyItems();
    /// Places the children that a template has, as a plain grid does.
    void Reposition();
    virtual void ResetPosition(const std::vector<Transform*>& children);

    void LateUpdate() override;
    void OnDestroy() override { DestroyItems(); }

private:
    struct Shown {
        int index;
        engine::Handle<MyUIGridItem> row;
    };
    /// A range of lines, and of places in each of them.
    struct Cells {
        int firstLine = 0, lastLine = -1, first = 0, last = -1;
        bool Has(int line, int place) const {
            return line >= firstLine && line <= lastLine && place >= first && place <= last;
        }
    };

    void OnTemplateLoaded();
    UIPanel* FindPanel();
    void ScrollToStart();
    int PerLine() const { return maxPerLine > 1 ? maxPerLine : 1; }
    bool FillsLines() const { return arrangement != GridArrangement::eVertical; }

    /// Where the row of an index stands, and from there to its middle.
    Vector2 PlaceOf(int index) const;
    Vector2 ToCenter() const;
    /// What the panel shows, in the grid's space.
    engine::Bounds View() const;
    Cells VisibleCells() const;
    /// So many fit whole, at least one.
    int LinesInView() const;

    /// By the finger that scrolls.
    bool IsHeld(const Shown& shown) const;
    /// Gives the finger the same part of the row that shows this index now: the one that it held shows something else.
    /// False where there is none.
    bool HoldAgain(TouchState& finger, int index, const std::string& part);
    void Grow(int count);
    void ShowData();
    /// As many as the view needs, where they are missing.
    void MakeRows();
    void RecycleAll();
    void StayWithRows();
    /// Hides what has left the view, and shows what has come into it.
    void ShowVisible();
    void HideAt(std::size_t place);
    /// False where no row is left.
    bool ShowAt(int index);
    /// Two small widgets that make the scroll view's content as large as the whole list.
    void PlaceMarkers();
    void Tell(int callbackId, const std::vector<int>& findIds, int index);

    ItemSource source_{*this, "MyReusableGrid"};
    std::vector<Shown> shown_;  ///< by index
    Vector2 itemSize_;          ///< of the first row; all count as equal
    int dataCount_ = 0;
    int layoutCount_ = 0;  ///< for which the cells were worked out
    int createdId_ = 0, shownId_ = 0, hiddenId_ = 0;
    int lastIndex_ = 0;  ///< that scripts were told
    int version_ = 0;    ///< grows with each change from outside: rows that wake, and scripts, may make some
    bool isInitialized_ = false, isWaiting_ = false;
    engine::Handle<UIPanel> panel_;
    engine::Handle<MyUIScrollView> scrollView_;
    engine::Handle<UIWidget> lowerCorner_, upperCorner_;
    engine::Vector4 lastView_;  ///< of the panel
    Vector2 contentSize_;
};

}  // namespace ui
