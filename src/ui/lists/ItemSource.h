#pragma once

#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "ui/lists/MyUIGridItem.h"

namespace ui {

/// Where a list gets its rows from: one template, loaded when it is first needed, and the rows that were made of it.
///
/// The list owns it. Rows that aren't needed are switched off and used again, the one that waits longest first. With
/// another template come other rows: those of the old one stay until it is there. Main thread only.
class ItemSource {
public:
    using Loaded = engine::Delegate<void()>;

    /// The name stands in messages.
    ItemSource(engine::Component& list, const char* listName) : list_(list), listName_(listName) {}
    ~ItemSource() { DestroyItems(); }
    ItemSource(const ItemSource&) = delete;

    const std::string& path() const { return path_; }
    /// False where it is the same one.
    bool SetPath(const std::string& path);
    bool IsLoaded() const { return isLoaded_; }
    /// Tells the list when the template is there, which may be before this returns. One load at a time. A template
    /// that can't be had is logged.
    void Load(const Loaded& loaded);
    /// Gives the template back. The rows stay.
    void Release();
    /// Gives all back, and forgets the path.
    void DestroyItems();

    /// Below the list, with the template's own look. Null, and an error in the log, where there is none.
    MyUIGridItem* Make();
    /// One that waits, still switched off. Null where none does.
    MyUIGridItem* TakeFree();
    /// One that waits, or a new one; switched on.
    MyUIGridItem* Take();
    void Put(MyUIGridItem& row);
    /// Those that wait.
    int FreeCount();
    void ClearFree();

private:
    void OnLoaded(int uid);
    void OnFailed(int uid);
    void EndRows();

    engine::Component& list_;
    const char* const listName_;
    std::string path_, rowsPath_;
    Loaded loaded_;
    int uid_ = 0;  ///< of the load that holds the template
    bool isLoaded_ = false, isLoading_ = false;
    struct Made {
        int findId;
        engine::Handle<MyUIGridItem> row;
    };
    std::vector<Made> made_;
    std::vector<engine::Handle<MyUIGridItem>> free_;
};

}  // namespace ui
