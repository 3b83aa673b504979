/*
 * Turns a flat list of entries, linked by parent ids, into rows below each other. SetData walks
 * depth first from the entries under "0", going below those that are open, and ShowEntry takes a
 * row for each through NextRow, from the titles or from the items. The used counters tie this
 * together: they give the height of the next row and tell which rows are left over. So SetData
 * resets them, lets the walk raise them, and only then hides the surplus.
 */
#include "ui/lists/MyTree.h"

#include <unordered_map>

#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "ui/layout/ListLayout.h"
#include "ui/lists/MyUIGridItem.h"
#include "ui/scroll/MyUIScrollView.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"

namespace ui {

ENGINE_DEFINE(MyTree, StreamDataBehaviour, "UIExtend.Tree.MyTree") {
    type.Stored("itemTitleHeight", &MyTree::itemTitleHeight)
        .Stored("itemHeight", &MyTree::itemHeight)
        .Stored("isItemCenter", &MyTree::isItemCenter)
        .Stored("uiScrollView", &MyTree::uiScrollView)
        .Stored("treeTitleItemName", &MyTree::treeTitleItemName)
        .Stored("treeItemName", &MyTree::treeItemName)
        .Stored("needAutoClose", &MyTree::needAutoClose)
        .Stored("needAutoCloseSelectOne", &MyTree::needAutoCloseSelectOne)
        .Stored("needParentEvet", &MyTree::needParentEvet)
        .Method("ResetScrollViewPos", &MyTree::ResetScrollViewPos);
}

// The new paths count for rows made from now on: NextRow loads by path when its earlier rows have
// run out, and rows that exist go on showing the template they came from.
void MyTree::SetTitleAndItemName(const std::string& titleTemplate, const std::string& itemTemplate) {
    treeTitleItemName = titleTemplate;
    treeItemName = itemTemplate;
}

TreeNodePtr MyTree::FindNode(const std::string& id) const {
    for (const TreeNodePtr& node : nodes_)
        if (node->id == id) return node;
    return nullptr;
}

void MyTree::ResetScrollViewPos() {
    if (uiScrollView) uiScrollView->ResetPosition();
}

// ---- Layout ----

std::vector<int> MyTree::SetData(std::vector<TreeNodePtr> nodes) {
    // nodes_ keeps the entries alive while the raw pointers in below and next are in use.
    nodes_ = std::move(nodes);
    titles_.used = items_.used = 0;
    std::unordered_map<std::string, std::vector<TreeNodeData*>> below;
    for (const TreeNodePtr& node : nodes_) below[node->parentId].push_back(node.get());

    // Each list of children is taken once, so that entries below themselves come to an end.
    std::vector<TreeNodeData*> next;  // the last one comes first
    // Children go in backwards, so that the first is popped first: with A and B at the top and A
    // open over A1 and A2, the rows read A, A1, A2, B. Where two open entries share an id, the
    // first one reached gets the children.
    auto open = [&](const std::string& id, int level) {
        const std::vector<TreeNodeData*> children = std::exchange(below[id], {});
        for (TreeNodeData* child : children) child->level = level;
        next.insert(next.end(), children.rbegin(), children.rend());
    };
    const TreeNodePtr top = FindNode("0");
    open("0", top ? top->level + 1 : 0);
    while (!next.empty()) {
        const TreeNodeData* entry = next.back();
        next.pop_back();
        ShowEntry(*entry);
        if (entry->isExpand) open(entry->id, entry->level + 1);
    }

    HideUnused(titles_);
    HideUnused(items_);
    ListLayout::StayInSight(uiScrollView ? uiScrollView->panel() : nullptr, lastCount_,
                            static_cast<float>(titles_.used + items_.used));
    // The -1 can't be taken for a row, as NextRow keeps only find-ids above 0.
    std::vector<int> findIds = titles_.findIds;
    findIds.push_back(-1);
    findIds.insert(findIds.end(), items_.findIds.begin(), items_.findIds.end());
    return findIds;
}

void MyTree::ShowEntry(const TreeNodeData& entry) {
    // Must come before NextRow, which raises used. After two titles of 60 and three items of 40, y
    // is -240; with isItemCenter an item then stands 10 higher, at -230.
    const float y = -itemTitleHeight * static_cast<float>(titles_.used) - itemHeight * static_cast<float>(items_.used);
    const bool isTitle = entry.level == 0;
    engine::Node* row = isTitle ? NextRow(titles_, treeTitleItemName) : NextRow(items_, treeItemName);
    if (!row) return;
    const float shift = !isTitle && isItemCenter ? (itemTitleHeight - itemHeight) / 2 : 0;
    row->GetTransform().SetLocalPosition({0, y + shift, 0});
    row->SetActive(true);
}

engine::Node* MyTree::NextRow(Rows& rows, const std::string& path) {
    UIResFacade& facade = *UIResFacade::Instance;
    const bool isNew = rows.used == rows.findIds.size();
    const int findId = isNew ? facade.GetNewFindId(path) : rows.findIds[rows.used];
    engine::Node* row = findId > 0 ? facade.GetObjByFindId(findId) : nullptr;
    // used stays as it was, so the failed entry leaves no gap and the next one of its kind tries
    // again.
    if (isNew && !row) {
        engine::Log::Error("MyTree can not load " + path);
        return nullptr;
    }
    if (isNew) {
        rows.findIds.push_back(findId);
        UITransformUtil::SetParent(row->GetTransform(), GetTransform(), true);
        MyUIGridItem::Of(row->GetTransform()).findId = findId;
    }
    ++rows.used;
    return row;
}

void MyTree::HideUnused(const Rows& rows) {
    for (std::size_t i = rows.used; i < rows.findIds.size(); ++i)
        if (engine::Node* row = UIResFacade::Instance->GetObjByFindId(rows.findIds[i])) row->SetActive(false);
}

}  // namespace ui
