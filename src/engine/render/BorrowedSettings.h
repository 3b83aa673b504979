#pragma once

#include "engine/render/RenderSettings.h"

namespace engine {

/// The scene's surroundings, while somebody wants them otherwise:
///
///     BorrowedSettings surroundings;   // as they were
///     RenderSettings::Get().fog = true;
///
/// When it ends, they are as before. Several may end in any order: the latest one's stay until that one ends. The
/// quality is nobody's. Main thread only.
class BorrowedSettings {
public:
    BorrowedSettings();
    ~BorrowedSettings();
    BorrowedSettings(const BorrowedSettings&) = delete;
    BorrowedSettings& operator=(const BorrowedSettings&) = delete;

private:
    RenderSettings before_ = RenderSettings::Get();
};

}  // namespace engine
