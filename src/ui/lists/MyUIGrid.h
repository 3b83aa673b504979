#pragma once

#include "ui/layout/UIGrid.h"
#include "ui/lists/ItemSource.h"

namespace ui {

class UIScrollView;

/// A grid with a row for each piece of a script's data.
///
///     grid->SetItemLoadPath("shop/item");
///     grid->SetData(callbackId, 20);
///
/// With the next step of the timers the rows are made, or used again. The scripts' "CallListLoadComplete" then gets
/// the callback's number, the rows' find-ids and the last index, and fills them. Until the template has come, the data
/// waits.
class MyUIGrid : public UIGrid {
    ENGINE_TYPE(MyUIGrid);

public:
    MyUIGrid() : MyUIGrid("MyUIGrid") {}

    bool isMoveTween = false;         ///< rows slide in after each refresh
    bool isJustOneMoveTween = false;  ///< only after the next one
    bool isRight2Left = true;

    const std::string& itemLoadPath() const { return source_.path(); }
    void SetItemLoadPath(const std::string& path);
    void SetData(int callbackId, int count);
    /// All rows get their data again. Several calls before the timers' next step count as one.
    void Refresh();
    void StartMoveTween();
    void CallReposition() {}  ///< kept for scripts
    void RepositionNow() { Reposition(); }
    void DelayReposition();
    /// Scripts place the rows; the grid leaves them where they are.
    bool customSetPos() const { return customSetPos_; }
    void SetCustomSetPos(bool custom) { customSetPos_ = custom; }

    /// Gives the template back. Rows and data stay, and a refresh loads it again.
    virtual void Clear();
    /// Forgets the data, and gives the template back for 1.
    void ClearForRes(int releaseRes);
    /// Ends all rows. The grid isn't used again.
    virtual void DestroyGrid();

    void ResetPosition(const Children& children) override;
    void OnDestroy() override { DestroyGrid(); }

protected:
    explicit MyUIGrid(const char* name) : source_(*this, name) {}

    bool TakesPart(const Transform& child) const override;
    /// Also those that a script has hidden.
    Children AllRows();
    /// Shows the data anew: up to so many rows.
    virtual void RefreshItems() { ShowRows(count_); }
    void ShowRows(int count);
    /// Adds rows up to that count, for the data after those that show.
    void AddRows(Children& rows, int count);
    /// False when a script ended the grid.
    bool NotifyItemsLoaded(int last);
    int DataCount() const { return count_; }
    /// False until the rows have been made for new data.
    bool ShowsItsData() const { return !findIds_.empty(); }

private:
    void OnRefreshTimer();
    void OnTemplateLoaded();
    void StopSlides();
    void SetRow(Transform& row, int index);

    ItemSource source_;
    std::vector<int> findIds_;  ///< of the row for each piece of data
    int callbackId_ = 0;
    int count_ = -1;  ///< of the data; -1 for none
    bool customSetPos_ = false, isPending_ = false;
};

/// The same, but rows are made in batches: the next one when the user drags the list near its end.
class MyUIGridEx : public MyUIGrid {
    ENGINE_TYPE(MyUIGridEx);

public:
    engine::Handle<UIScrollView> m_scrollView;  ///< that shows the grid

    /// Lines in a batch; 0 for all at once.
    void SetOnceInitCount(int lines);
    void DestroyGrid() override;

protected:
    void RefreshItems() override;

private:
    void OnScrollDragEvent(int id);
    bool IsNearEnd() const;

    int batch_ = 0;  ///< rows
};

}  // namespace ui
