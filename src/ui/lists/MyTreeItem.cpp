/*
 * Shows one tree entry in one row, as an item or as a title. SetData keeps the shared entry in
 * treeData and sets text and look from it. A click only hands that entry to onClickNode, so a
 * changed isExpand reaches the icons and backgrounds with the next SetData. Indent and LooksOpen
 * read the entry unchecked, so SetData has to come first.
 */
#include "ui/lists/MyTreeItem.h"

#include "engine/scene/Node.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(MyTreeItem, StreamDataBehaviour, "UIExtend.Tree.MyTreeItem") {
    type.Stored("bg", &MyTreeItem::bg)
        .Stored("selectedImg", &MyTreeItem::selectedImg)
        .Stored("text", &MyTreeItem::text)
        .Method("OnItemClick", &MyTreeItem::OnItemClick);
}
ENGINE_DEFINE(MyTreeTitleItem, StreamDataBehaviour, "UIExtend.Tree.MyTreeTitleItem") {
    type.Stored("iconopen", &MyTreeTitleItem::iconopen)
        .Stored("iconclose", &MyTreeTitleItem::iconclose)
        .Stored("bg", &MyTreeTitleItem::bg)
        .Stored("text", &MyTreeTitleItem::text)
        .Stored("openBg", &MyTreeTitleItem::openBg)
        .Stored("changeTextColor", &MyTreeTitleItem::changeTextColor)
        .Stored("openColor", &MyTreeTitleItem::openColor)
        .Stored("closeColor", &MyTreeTitleItem::closeColor)
        .Method("OnTitleClick", &MyTreeTitleItem::OnTitleClick);
}

namespace {

void Show(const engine::Handle<UISprite>& sprite, bool isShown) {
    if (sprite) sprite->GetNode().SetActive(isShown);
}

void MoveX(UIWidget* widget, float x) {
    if (!widget) return;
    engine::Transform& transform = widget->GetTransform();
    transform.SetLocalPosition({x, transform.LocalPosition().y, 0});
}

}  // namespace

// ---- Items ----

void MyTreeItem::SetData(const TreeNodePtr& entry) {
    treeData = entry;
    if (text) text->SetText(entry->name);
    Indent();
}

// x is set and not added to, so showing an entry again moves nothing further. With an offset of
// 20, level 2 puts both sprites at 40 and the text at 50; at x 0 the widgets stay where they are.
void MyTreeItem::Indent() {
    const float x = treeData->offset * static_cast<float>(treeData->level);
    if (x == 0) return;
    MoveX(bg.Get(), x);
    MoveX(selectedImg.Get(), x);
    MoveX(text.Get(), x + 10);
}

void MyTreeItem::OnItemClick(engine::Node* /*object*/, bool /*state*/) {
    onClickNode(treeData);
}

void MyTreeItem::SetSelected(bool selected) {
    _selected = selected;
    Show(selectedImg, selected);
    Show(bg, !selected);
}

// ---- Titles ----

void MyTreeTitleItem::SetData(const TreeNodePtr& entry, const std::string& highlightId1,
                              const std::string& highlightId2, bool withChildren) {
    treeData = entry;
    isSelected = entry->id == highlightId1 || entry->id == highlightId2;
    hasChild = withChildren;
    if (text) text->SetText(entry->name);
    RefreshLook();
}

bool MyTreeTitleItem::LooksOpen() const {
    return treeData->isExpand || (isSelected && !treeData->expandOnlyLook);
}

void MyTreeTitleItem::RefreshLook() {
    // With children, the background follows LooksOpen while the icons follow isExpand alone: a
    // chosen but closed title without expandOnlyLook gets openBg together with iconopen. Without
    // children both icons are hidden, and being chosen decides.
    const bool isOpen = hasChild ? LooksOpen() : isSelected;
    Show(iconopen, hasChild && !treeData->isExpand);
    Show(iconclose, hasChild && treeData->isExpand);
    Show(openBg, isOpen);
    Show(bg, !isOpen);
    SetTextColor();
}

void MyTreeTitleItem::SetTextColor() {
    constexpr engine::Color kBright{224 / 255.0f, 226 / 255.0f, 179 / 255.0f, 1};
    constexpr engine::Color kDim{150 / 255.0f, 128 / 255.0f, 107 / 255.0f, 1};
    // Callers from outside may come before SetData, when there is no entry yet.
    if (!text || !treeData) return;
    if (changeTextColor)
        text->SetColor(treeData->isExpand ? openColor : closeColor);
    else
        text->SetColor(LooksOpen() ? kBright : kDim);
}

void MyTreeTitleItem::OnTitleClick(engine::Node* /*object*/, bool /*state*/) {
    onClickNode(treeData);
}

}  // namespace ui
