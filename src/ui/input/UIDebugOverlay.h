#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "engine/maths/Geometry.h"
#include "engine/objects/Value.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Shows developers what the input camera does, and a few lines of their own, over everything else.
class UIDebugOverlay : public StreamDataBehaviour {
    ENGINE_TYPE(UIDebugOverlay);

public:
    static bool debugRaycast() { return s_debugRaycast; }
    /// Shows what is hovered, selected and pressed.
    static void SetDebugRaycast(bool show);
    /// The latest lines stay until Clear.
    static void Log(std::string_view text);
    static void Log(const engine::Value::List& values);
    static void LogLines(std::string_view text);
    static void Clear() { s_lines.clear(); }
    /// Red lines for the rest of this frame.
    static void DrawBounds(const engine::Bounds& bounds);

    void OnEnable() override;
    void OnDisable() override;

private:
    static void CreateInstance();
    void Show();

    static inline bool s_debugRaycast = false;
    static inline std::deque<std::string> s_lines;
    static inline engine::Handle<UIDebugOverlay> s_instance;
    int panel_ = 0;
};

}  // namespace ui
