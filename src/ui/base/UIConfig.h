#pragma once

namespace ui {

/// What the whole interface runs by. Main thread only.
struct UIConfig {
    /// Light colliders of our own, not the engine's.
    static inline bool s_bUseColliderProxy = true;
    /// Fingers also press what lies a little beside them.
    static inline bool s_bPickByRadius = true;
    static inline bool s_bNoBoldFont = true;
    static inline bool s_bHDLabel = true;
    static inline bool s_bUIMerger = false;
    static inline bool s_bUIAlphaShader = true;
    /// Which of the two kinds of merged draw calls panels make.
    static inline bool s_bPanelFlag = true;
};

}  // namespace ui
