#pragma once

#include "engine/objects/Delegate.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIButton;
class UILabel;

/// Names of events for scripts.
struct PageEvents {
    static constexpr const char* PageUpdateEvent = "PageUpdateEvent";
};

/// Leafs through pages: shows "3/10" and knows the buttons to the page before and the next one.
///
///     pages->PageSetting(1, 10, false);
///
/// Whoever owns the buttons connects them with OnClickFront and OnClickNext, which don't mind what they are handed.
class PageComponent : public StreamDataBehaviour {
    ENGINE_TYPE(PageComponent);

public:
    using PageHandler = engine::Delegate<void()>;

    engine::Handle<UIButton> frontButton, nextButton;
    engine::Handle<UILabel> pageShowLabel;
    int currentPage = 0;        ///< from 1; 0 before anybody set one
    int totalPage = 1;          ///< never below 1
    int frontPage = 0;          ///< the page that was told last
    bool isBorderGray = false;  ///< a button that leads nowhere is disabled
    bool isPageLoop = false;    ///< the last page leads to the first
    PageHandler pageHandler;

    int TotalPage() const { return totalPage; }
    void SetTotalPage(int total);
    int CurrentPage() const { return currentPage; }
    /// The nearest page there is. Tells the handler where the page differs, or always in a loop.
    void SetCurrentPage(int page);
    bool IsBorderGray() const { return isBorderGray; }
    void SetIsBorderGray(bool gray);
    void PageSetting(int current, int total, bool loop);
    /// None takes it away.
    void SetHandler(PageHandler handler) { pageHandler = std::move(handler); }

    void OnClickFront(const engine::Value& clicked);
    void OnClickNext(const engine::Value& clicked);

private:
    void UpdateButtons();
};

}  // namespace ui
