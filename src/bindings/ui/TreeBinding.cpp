/*
 * Fills trees, their rows and menu lists from scripts. A whole tree is set from parallel lists,
 * which become TreeNodeData objects handed to MyTree; a single row can also be given an entry of
 * its own. Rows of both kinds are found through RowAt, which accepts an index below 1, while trees
 * and menus go through Component. BindTrees registers the four script classes.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Error.h"
#include "engine/scene/Node.h"
#include "script/binder/Nilable.h"
#include "ui/controls/MyMenuList.h"
#include "ui/lists/MyTree.h"
#include "ui/lists/MyTreeItem.h"

namespace bindings {

namespace {

template <class T>
using List = std::shared_ptr<std::vector<T>>;

// Entry i is made from place i of the five lists, and offsets decides how many entries there are.
// The lengths are checked before the tree is looked up, so lists that are too short leave it
// unchanged.
std::vector<int> SetTreeData(int findId, int index, const List<float>& offsets, const List<std::string>& ids,
                             const List<std::string>& parentIds, const List<std::string>& names,
                             const List<bool>& isOpen) {
    const std::size_t count = script::Need(offsets).size();
    const auto check = [&](const auto&... lists) {
        // With three offsets, a list of two throws, while one of five passes and its last two
        // values are ignored. When offsets is empty the other lists are not looked at, so they may
        // be nil.
        if (count > 0 && std::min({script::Need(lists).size()...}) < count)
            throw engine::ArgumentError("the lists of a tree's entries differ in length");
    };
    check(ids, parentIds, names, isOpen);
    std::vector<ui::TreeNodePtr> entries;
    for (std::size_t i = 0; i < count; ++i) {
        entries.push_back(std::make_shared<ui::TreeNodeData>((*offsets)[i], (*ids)[i], (*parentIds)[i], (*names)[i]));
        entries.back()->isExpand = (*isOpen)[i];
    }
    return Component<ui::MyTree>::At(findId, index).SetData(std::move(entries));
}

/// An index below 1 means the row on the instance's top node.
template <class Row>
Row& RowAt(int findId, int index) {
    // Index 0 or -1 takes the row component from the container node; index 1 and up asks Component
    // to find it. A null from either way meets the one check below, which throws an error naming
    // the row type.
    Row* row = index < 1 ? ui::NeedPart(findId, index, ui::PartRules::kContainer).GetComponent<Row>()
                         : Component<Row>::Find(findId, index, kQuietWithoutComponent);
    if (!row) throw engine::NullReferenceError(engine::TypeOf<Row>().name);
    return *row;
}

template <class Row>
bool IsOpen(int findId, int index) {
    // The row must already have an entry, so treeData goes through Need before it is read.
    return script::Need(RowAt<Row>(findId, index).treeData).isExpand;
}

/// The entry lies at no level, so the offset moves nothing: scripts indent the row itself.
void SetItemData(int findId, int index, float offset, const std::string& id, const std::string& parentId,
                 int /*unused*/, const std::string& name, bool isOpen) {
    // A new entry is built on each call; nothing is copied here from the one the row had before.
    const auto entry = std::make_shared<ui::TreeNodeData>(offset, id, parentId, name);
    entry->isExpand = isOpen;
    RowAt<ui::MyTreeItem>(findId, index).SetData(entry);
}

void SetTitleData(int findId, int index, float offset, const std::string& id, const std::string& parentId,
                  const std::string& name, bool isOpen, const std::string& highlightId1,
                  const std::string& highlightId2, bool hasChild, bool showsOnlyOpen) {
    const auto entry = std::make_shared<ui::TreeNodeData>(offset, id, parentId, name);
    entry->isExpand = isOpen;
    entry->expandOnlyLook = showsOnlyOpen;
    RowAt<ui::MyTreeTitleItem>(findId, index).SetData(entry, highlightId1, highlightId2, hasChild);
}

void BindTree(script::Binder& binder) {
    using ui::MyTree;
    using Tree = Component<MyTree>;
    auto c = binder.cls<Tree>("luaBridge.UIBridge.MyTreeBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("SetTitleAndItemName", Tree::Call<&MyTree::SetTitleAndItemName>);
    c.fn("SetData", &SetTreeData);
    c.fn("ResetScrollViewPos", Tree::Call<&MyTree::ResetScrollViewPos>);
    Tree::Field<&MyTree::needAutoClose>(c, "GetNeedAutoClose", "SetNeedAutoClose");
    Tree::Field<&MyTree::needAutoCloseSelectOne>(c, "GetNeedAutoCloseSelectOne", "SetNeedAutoCloseSelectOne");
    Tree::Field<&MyTree::needParentEvet>(c, "GetNeedParentEvet", "SetNeedParentEvet");
}

void BindTreeItem(script::Binder& binder) {
    using ui::MyTreeItem;
    using TreeItem = Component<MyTreeItem>;
    auto c = binder.cls<TreeItem>("luaBridge.UIBridge.MyTreeItemBridge");
    c.ctor();
    c.fn("GetTreeItemExpand", &IsOpen<MyTreeItem>);
    c.fn("SetMyTreeData", &SetItemData);
    // Goes through RowAt and not through TreeItem, so that an index below 1 works here too.
    c.fn("GetSelected", [](int findId, int index) { return RowAt<MyTreeItem>(findId, index)._selected; });
    c.fn("SetSelected",
         [](int findId, int index, bool selected) { RowAt<MyTreeItem>(findId, index).SetSelected(selected); });
}

void BindTreeTitle(script::Binder& binder) {
    using ui::MyTreeTitleItem;
    using TreeTitle = Component<MyTreeTitleItem>;
    auto c = binder.cls<TreeTitle>("luaBridge.UIBridge.MyTreeTitleItemBridge");
    c.ctor();
    c.fn("GetMyTreeExpand", &IsOpen<MyTreeTitleItem>);
    c.fn("GetHasChild", [](int findId, int index) { return RowAt<MyTreeTitleItem>(findId, index).hasChild; });
    // Changes the field and calls nothing on the row.
    c.fn("SetHasChild",
         [](int findId, int index, bool hasChild) { RowAt<MyTreeTitleItem>(findId, index).hasChild = hasChild; });
    // The two defaults are for the last parameters, hasChild and showsOnlyOpen.
    c.fn("SetData", &SetTitleData, true, false);
    c.fn("SetTextColor", [](int findId, int index) { RowAt<MyTreeTitleItem>(findId, index).SetTextColor(); });
    c.fn("RemoveClick", [](int /*findId*/, int /*index*/, int /*callback*/) {});
}

void BindMenuList(script::Binder& binder) {
    using ui::MyMenuList;
    using MenuList = Component<MyMenuList>;
    auto c = binder.cls<MenuList>("luaBridge.UIBridge.MyMenuListBridge");
    c.ctor();
    MenuList::Field<&MyMenuList::isAutoCreatePos>(c, "GetIsAutoCreatePos", "SetIsAutoCreatePos");
    MenuList::Field<&MyMenuList::curState>(c, "GetState", "SetState");
    // The EX name goes to SetMenuActiveAt and the plain one to SetMenuActive, so the script names
    // do not tell which method runs.
    c.fn("DoMenuActiveEX", MenuList::Call<&MyMenuList::SetMenuActiveAt>);
    c.fn("DoMenuActive", MenuList::Call<&MyMenuList::SetMenuActive>);
    c.fn("DoAgainstMenuActive", MenuList::Call<&MyMenuList::ToggleMenuAt>);
}

}  // namespace

void BindTrees(script::Binder& binder) {
    // The type of the list can be deduced only while the four functions share one signature.
    for (auto bind : {BindTree, BindTreeItem, BindTreeTitle, BindMenuList}) bind(binder);
}

}  // namespace bindings
