/*
 * Loads one template through UIResFacade and hands out rows made from it. Load starts the request,
 * OnLoaded or OnFailed ends it, and Release cancels it or gives back what it brought. made_
 * records the rows for their later destruction, while free_ holds those that are switched off and
 * ready for use.
 */
#include "ui/lists/ItemSource.h"

#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"

namespace ui {

// ---- The template ----

bool ItemSource::SetPath(const std::string& path) {
    if (path == path_) return false;
    Release();
    path_ = path;
    return true;
}

void ItemSource::Load(const Loaded& loaded) {
    // A load already under way keeps its own callback; that of a second call is dropped.
    if (path_.empty() || isLoading_) return;
    Release();
    loaded_ = loaded;
    // Set before the request, because OnLoaded may run before ShapeLoad returns and must have the
    // last word.
    isLoading_ = true;
    UIResFacade::Instance->ShapeLoad({path_}, {this, &ItemSource::OnLoaded}, false, {this, &ItemSource::OnFailed});
}

void ItemSource::OnLoaded(int uid) {
    uid_ = uid;
    isLoading_ = false;
    isLoaded_ = true;
    // Compared with the path the rows were made from, so loading the same template again keeps
    // them.
    if (rowsPath_ != path_) EndRows();
    rowsPath_ = path_;
    loaded_();
}

void ItemSource::OnFailed(int uid) {
    // Kept so that Release can give back a failed load too.
    uid_ = uid;
    isLoading_ = false;
    engine::Log::Error(std::string(listName_) + " can not load " + path_);
}

void ItemSource::Release() {
    isLoaded_ = false;
    const std::shared_ptr<UIResFacade> facade = UIResFacade::inst;
    if (std::exchange(isLoading_, false) && facade) facade->UnloadShapeLoad({this, &ItemSource::OnLoaded});
    if (const int uid = std::exchange(uid_, 0); uid != 0 && facade) facade->ExeDestroyResourcesByUid(uid, true);
}

// ---- Rows ----

MyUIGridItem* ItemSource::Make() {
    UIResFacade& facade = *UIResFacade::Instance;
    const int findId = facade.GetNewFindId(path_);
    engine::Node* node = findId > 0 ? facade.GetObjByFindId(findId) : nullptr;
    if (!node) {
        engine::Log::Error(std::string(listName_) + " can not load " + path_);
        return nullptr;
    }
    UITransformUtil::SetParent(node->GetTransform(), list_.GetTransform(), true);
    MyUIGridItem& row = MyUIGridItem::Of(node->GetTransform());
    row.findId = findId;
    made_.push_back({findId, &row});
    return &row;
}

MyUIGridItem* ItemSource::TakeFree() {
    if (FreeCount() == 0) return nullptr;
    MyUIGridItem* row = free_.front().Get();
    free_.erase(free_.begin());
    row->isFree = false;
    return row;
}

MyUIGridItem* ItemSource::Take() {
    MyUIGridItem* row = TakeFree();
    if (!row) return Make();
    row->GetNode().SetActive(true);
    return row;
}

void ItemSource::Put(MyUIGridItem& row) {
    // The exchange makes a second Put do nothing, so no row stands in free_ twice.
    if (std::exchange(row.isFree, true)) return;
    free_.push_back(&row);
    row.GetNode().SetActive(false);
}

int ItemSource::FreeCount() {
    // Rows destroyed from elsewhere leave null handles. TakeFree relies on this to remove them
    // before it takes the front one.
    std::erase_if(free_, [](const engine::Handle<MyUIGridItem>& row) { return !row; });
    return static_cast<int>(free_.size());
}

void ItemSource::ClearFree() {
    for (std::size_t i = 0; i < free_.size(); ++i)
        if (free_[i]) free_[i]->Clear();
}

void ItemSource::EndRows() {
    free_.clear();
    const std::shared_ptr<UIResFacade> facade = UIResFacade::inst;
    for (const Made& made : std::exchange(made_, {})) {
        // Marked as free, so that a late Put of the dying row returns at once and doesn't bring it
        // back into free_.
        if (made.row) made.row->isFree = true;  // it goes at the end of the frame
        if (facade) facade->DestroyObject(made.findId);
    }
}

void ItemSource::DestroyItems() {
    Release();
    EndRows();
    path_.clear();
}

}  // namespace ui
