#pragma once

#include "engine/objects/Delegate.h"
#include "ui/lists/MyTree.h"
#include "ui/widget/ItemBoundsUtil.h"

namespace ui {

class UILabel;
class UISprite;

using TreeItemClickHandler = engine::Delegate<void(const TreeNodePtr& entry)>;
using TreeTitleClickHandler = TreeItemClickHandler;

/// A row of a tree below its titles.
class MyTreeItem : public StreamDataBehaviour, public ListItem {
    ENGINE_TYPE(MyTreeItem);

public:
    engine::Handle<UISprite> bg, selectedImg;  ///< of which one shows
    engine::Handle<UILabel> text;
    TreeNodePtr treeData;
    TreeItemClickHandler onClickNode;
    bool _selected = false;

    virtual void SetData(const TreeNodePtr& entry);
    /// Moves what it shows to the right, as the entry's level says.
    virtual void Indent();
    virtual void OnItemClick(engine::Node* object, bool state);
    virtual void SetSelected(bool selected);
};

/// A title of a tree.
class MyTreeTitleItem : public StreamDataBehaviour, public ListItem {
    ENGINE_TYPE(MyTreeTitleItem);

public:
    engine::Handle<UISprite> iconopen, iconclose;  ///< to open it, and to close it
    engine::Handle<UISprite> bg, openBg;           ///< openBg while it is open or chosen
    engine::Handle<UILabel> text;
    bool changeTextColor = false;  ///< to the two colours below, in place of a bright and a dim one
    engine::Color openColor = engine::kWhite, closeColor = engine::kWhite;
    TreeNodePtr treeData;
    bool hasChild = false;
    bool isSelected = false;
    TreeTitleClickHandler onClickNode;

    /// It is chosen where its entry has one of the two ids.
    virtual void SetData(const TreeNodePtr& entry, const std::string& highlightId1, const std::string& highlightId2,
                         bool hasChild);
    void SetTextColor();
    void OnTitleClick(engine::Node* object, bool state);

private:
    void RefreshLook();
    /// Also where the entry is only chosen, unless it shows nothing but whether it is open.
    bool LooksOpen() const;
};

}  // namespace ui
