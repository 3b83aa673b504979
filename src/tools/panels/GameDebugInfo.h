#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "tools/panels/PerformanceText.h"

namespace tools {

enum class GameDebugShowType : int { eNone = 0, ePerformance = 1, eDisplayInfo = 2, eDebugInfo = 3, eLogGUI = 4 };

/// The panel that tells developers why it is slow, and what there is. A row of buttons above it leads from one view to
/// another: the frame's costs and all counts, the figures one by one, a text of whoever opened it, and the console.
///
/// It stands on the node with the tag "Game", and shows nothing before the engine has started. While it is closed it
/// costs nothing. Main thread only.
class GameDebugInfo : public engine::Component {
    ENGINE_TYPE(GameDebugInfo);

public:
    static GameDebugInfo* Inst() { return inst_.Get(); }
    /// Finds or makes it. False, with an error in the log, without a node for it.
    static bool Init();

    static void ToggleShowPerformance();
    /// Opens the figures' view and writes it to the client's log.
    static void DebugPrintDisplayInfo();
    static void ToggleShowDebugInfo(const std::string& text);

    GameDebugShowType ShowType() const { return showType_; }
    /// Also unfolds the panel. From eLogGUI on the console's messages are kept.
    void SetShowType(GameDebugShowType type);
    const std::string& Text() const { return text_; }
    void SetText(const std::string& text) { text_ = text; }

    void OnDestroy() override { SetShowType(GameDebugShowType::eNone); }

private:
    bool IsShown(GameDebugShowType type) const { return showType_ == type && !isCollapsed_; }
    void Show();
    void ShowButtons();
    void ShowText();
    void Refresh();

    static inline engine::Handle<GameDebugInfo> inst_;
    GameDebugShowType showType_ = GameDebugShowType::eNone;
    bool isCollapsed_ = false;
    std::string text_;
    double refreshed_ = 0;  ///< real time
    FrameMeter meter_;
    int panel_ = 0;
};

}  // namespace tools
