#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class MyUIScrollView;

/// One entry of a tree. Those at the top have the parent "0".
struct TreeNodeData {
    TreeNodeData(float offset, std::string id, std::string parentId, std::string name, engine::Value data = {})
        : offset(offset),
          id(std::move(id)),
          parentId(std::move(parentId)),
          name(std::move(name)),
          data(std::move(data)) {}

    float offset;  ///< by which each level is indented
    std::string id, parentId;
    int level = 0;  ///< 0 at the top; the tree's
    std::string name;
    engine::Value data;           ///< the caller's
    bool isExpand = false;        ///< what lies below it shows
    bool expandOnlyLook = false;  ///< a title shows whether it is open, and not whether it is chosen
};
using TreeNodePtr = std::shared_ptr<TreeNodeData>;

/// Shows entries below each other, and the open ones with all that lies below them. Those at the top look like titles,
/// all others like items: each kind has a template, which must be loaded.
///
/// To open or close an entry, scripts change it and hand the whole list over again. Rows are used again.
class MyTree : public StreamDataBehaviour {
    ENGINE_TYPE(MyTree);

public:
    float itemTitleHeight = 0, itemHeight = 0;
    bool isItemCenter = false;  ///< items lie in the middle of their room where titles are higher
    engine::Handle<MyUIScrollView> uiScrollView;
    std::string treeTitleItemName, treeItemName;  ///< the templates' paths
    /// Kept for scripts.
    bool needAutoClose = false, needAutoCloseSelectOne = true, needParentEvet = false;

    void SetTitleAndItemName(const std::string& titleTemplate, const std::string& itemTemplate);
    /// Gives the find-ids of all rows that were ever made: titles, -1, items, each in the order in which they are used.
    /// The first ones show the entries, the others are hidden.
    std::vector<int> SetData(std::vector<TreeNodePtr> nodes);
    void ResetScrollViewPos();
    /// The first with that id, or null.
    TreeNodePtr FindNode(const std::string& id) const;

private:
    /// The rows of one template.
    struct Rows {
        std::vector<int> findIds;
        std::size_t used = 0;
    };
    /// Null, and an error in the log, where the template isn't loaded.
    engine::Node* NextRow(Rows& rows, const std::string& path);
    void ShowEntry(const TreeNodeData& entry);
    static void HideUnused(const Rows& rows);

    std::vector<TreeNodePtr> nodes_;
    Rows titles_, items_;
    float lastCount_ = 0;  ///< of rows that showed
};

}  // namespace ui
