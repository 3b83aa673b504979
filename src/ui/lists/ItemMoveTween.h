#pragma once

#include "engine/scene/Component.h"

namespace ui {

/// Lets the rows of a list slide in from one side, each a little after the one before.
class ItemMoveTween : public engine::Component {
    ENGINE_TYPE(ItemMoveTween);

public:
    /// All rows jump aside and come to where they are now.
    static void Play(const std::vector<engine::Transform*>& rows, bool isRight2Left);
    /// A row that is under way jumps to its place.
    static void Stop(const engine::Node& row);

    void Update() override;

private:
    void MoveTo(float x);
    /// The list may have placed the row anew since the last step.
    void FollowLayout();

    double start_ = 0;
    float from_ = 0, to_ = 0, now_ = 0;
};

}  // namespace ui
