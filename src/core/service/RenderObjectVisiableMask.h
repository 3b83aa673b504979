#pragma once

#include <cstdint>

namespace core {

/// Hides objects by their visibility key, and limits how many with the same key are shown in a frame.
///
/// Display objects and options of scene objects ask each frame. Main thread only.
class RenderObjectVisiableMask {
public:
    /// A key that shares a bit with the mask is hidden.
    static void SetMaskBits(std::uint32_t bits) { mask_ |= bits, ++changes_; }
    static void ClearMaskBits(std::uint32_t bits) { mask_ &= ~bits, ++changes_; }
    /// How often the mask was changed.
    static int MaskChanges() { return changes_; }

    /// The limit is for exactly this key, which can't be 0.
    static void SetROVCount(std::uint32_t key, std::uint32_t limit);
    static void DelROVCount(std::uint32_t key);
    static void ResetFrameCounts();

    /// Counts the object for this frame, unless the mask hides it or it doesn't want to be `shown`.
    static bool IsVisible(std::uint32_t key, bool shown = true);

private:
    static inline std::uint32_t mask_ = 0;
    static inline int changes_ = 0;
};

}  // namespace core
