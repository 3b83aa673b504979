#pragma once

#include <deque>

#include "engine/render/Camera.h"
#include "scene/maps/BorrowedNumber.h"

namespace scene {

/// How the main camera looks at the world, while a map has it otherwise:
///
///     BorrowedView view;  // as it was
///     core::ScreenConfig::FarClip = 70;
///     view.Apply();
///
/// When it ends, all is as it was before, but for those settings that somebody else has changed since Apply, such as a
/// script. The camera's background is the map's alone.
class BorrowedView {
public:
    BorrowedView();
    ~BorrowedView();
    BorrowedView(const BorrowedView&) = delete;
    BorrowedView& operator=(const BorrowedView&) = delete;

    /// The camera takes what core::ScreenConfig has now.
    void Apply();

private:
    struct Settings {
        bool isOrthographic;
        engine::Vector3 lookAtBias;
        static Settings Get();
    };

    std::deque<BorrowedNumber> numbers_;
    const Settings before_;
    Settings ofMap_;
    engine::Color backgroundBefore_;
    engine::ClearFlags clearingBefore_ = engine::ClearFlags::Skybox;
};

}  // namespace scene
