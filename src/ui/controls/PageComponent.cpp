/*
 * Keeps a page number between 1 and the total, and shows it in a label and two buttons. The clicks
 * and PageSetting all lead to SetCurrentPage, which fits the number into the range, writes the
 * label, tells the handler and then updates the buttons.
 */
#include "ui/controls/PageComponent.h"

#include <algorithm>

#include "engine/objects/Value.h"
#include "engine/scene/Node.h"
#include "ui/controls/UIButton.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(PageComponent, StreamDataBehaviour, "UIExtend.PagePackage.PageComponent") {
    type.Stored("frontButton", &PageComponent::frontButton)
        .Stored("nextButton", &PageComponent::nextButton)
        .Stored("pageShowLabel", &PageComponent::pageShowLabel)
        .Stored("currentPage", &PageComponent::currentPage)
        .Stored("totalPage", &PageComponent::totalPage)
        .Stored("frontPage", &PageComponent::frontPage)
        .Stored("isBorderGray", &PageComponent::isBorderGray)
        .Stored("isPageLoop", &PageComponent::isPageLoop)
        .Method("Start", &PageComponent::Start)
        .Method("SetCurrentPage", &PageComponent::SetCurrentPage)
        .Method("OnClickFront", &PageComponent::OnClickFront)
        .Method("OnClickNext", &PageComponent::OnClickNext);
}

void PageComponent::SetTotalPage(int total) {
    // The current page and the label stay as they are until the next SetCurrentPage.
    totalPage = std::max(total, 1);
}

void PageComponent::PageSetting(int current, int total, bool loop) {
    // Total and loop come first, because SetCurrentPage reads both.
    SetTotalPage(total);
    isPageLoop = loop;
    SetCurrentPage(current);
}

void PageComponent::SetCurrentPage(int page) {
    const bool isBefore = page < 1;
    const bool isBehind = page > totalPage;
    // Of 10 pages, 11 leads to 1 in a loop and to 10 otherwise; 0 leads to 10 or to 1. A loop
    // doesn't carry the excess over: 15 leads to 1 as well.
    if (isPageLoop)
        currentPage = isBefore ? totalPage : isBehind ? 1 : page;
    else
        currentPage = isBefore ? 1 : isBehind ? totalPage : page;
    if (pageShowLabel) pageShowLabel->SetText(std::to_string(currentPage) + "/" + std::to_string(totalPage));
    // The handler runs with the new `currentPage`, while `frontPage` still holds the page told
    // before.
    if (isPageLoop || currentPage != frontPage) pageHandler();
    if (!isPageLoop) frontPage = currentPage;
    UpdateButtons();
}

void PageComponent::SetIsBorderGray(bool gray) {
    isBorderGray = gray;
    UpdateButtons();
}

void PageComponent::UpdateButtons() {
    // `lastPage` is where the button's direction ends: the total for next, 1 for front. With a
    // single page and `isBorderGray`, both are disabled and gray.
    auto update = [this](UIButton* button, int lastPage) {
        if (!button) return;
        const bool leadsNowhere = isBorderGray && currentPage == lastPage;
        button->SetEnabled(!leadsNowhere);
        if (!isBorderGray) return;
        for (UISprite* sprite : button->GetNode().GetComponentsInChildren<UISprite>(true))
            sprite->SetGrayState(leadsNowhere);
    };
    update(nextButton.Get(), totalPage);
    update(frontButton.Get(), 1);
}

void PageComponent::OnClickFront(const engine::Value& /*clicked*/) {
    SetCurrentPage(currentPage - 1);
}

void PageComponent::OnClickNext(const engine::Value& /*clicked*/) {
    SetCurrentPage(currentPage + 1);
}

}  // namespace ui
