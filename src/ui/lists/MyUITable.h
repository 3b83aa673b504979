#pragma once

#include "ui/layout/UITable.h"
#include "ui/lists/ItemSource.h"

namespace ui {

/// A table with a row for each piece of a script's data, each as large as what it shows.
///
/// New rows stay hidden until the next Reposition, so that the scripts can fill them first: they get the callback's
/// number and the rows' find-ids with the next frame's callbacks, and then ask for a Reposition.
class MyUITable : public UITable {
    ENGINE_TYPE(MyUITable);

public:
    bool isMoveTween = false;  ///< rows slide in after each refresh
    bool isRight2Left = true;
    /// What the latest layout reached: the width of its last row, 0 where that was completed, and the height of all
    /// that were.
    float xOffset = 0, yOffset = 0;

    const std::string& itemLoadPath() const { return source_.path(); }
    void SetItemLoadPath(const std::string& path);
    void SetData(int callbackId, int count);
    void Refresh();
    void StartMoveTween();
    /// A hidden table waits with it until it shows.
    void Reposition() override;
    /// Of everything below it.
    engine::Vector3 GetTableSize() const;

    /// Gives the template back. Rows and data stay, and a refresh loads it again.
    void Clear();
    /// Ends all rows. The table isn't used again.
    void DestroyTable();
    void OnDestroy() override { DestroyTable(); }

protected:
    bool TakesPart(const Transform& child) const override;
    engine::Bounds MeasureChild(const Transform& child) const override;

private:
    /// Also those that are hidden.
    Children AllRows();
    void OnTemplateLoaded();
    void StopSlides();

    ItemSource source_{*this, "MyUITable"};
    std::vector<engine::Handle<MyUIGridItem>> hidden_;  ///< new rows
    int callbackId_ = 0;
    int count_ = -1;  ///< of the data; -1 for none
};

}  // namespace ui
