#pragma once

#include "engine/objects/Delegate.h"
#include "scene/environment/EnvironmentControllerBase.h"
#include "scene/environment/WorldEffectBundle.h"

namespace scene {

/// Gets the four places at which the world's weather stands.
using WorldEffectPositionsCallback =
    engine::Delegate<void(const std::array<engine::Vector3, WeatherSlots::kCount>& positions)>;

/// Keeps four places around the focus: the ground is divided into squares, and they stand in the middles of the four
/// that are nearest to it. A place stays where it is as long as its square is one of them. In 2D games the squares
/// stand upright, as the map does, and drops fall through them from the places in the middles of their upper edges.
class WorldGridController : public EnvironmentControllerBase {
public:
    void Clear() override;

protected:
    /// False while nothing has changed. The height follows the camera only when the focus enters another square.
    bool MoveTo(engine::Vector2 focus, float cameraHeight);
    const WeatherSlots& GetSlots() const { return slots_; }

private:
    struct Cell {
        int column, row;
        bool operator==(const Cell&) const = default;
    };
    static constexpr Cell kNowhere{-1000000, 0};
    using Cells = std::array<Cell, WeatherSlots::kCount>;

    Cells nearest_{kNowhere, kNowhere, kNowhere, kNowhere};  ///< the one with the focus first
    Cells taken_ = nearest_;                                 ///< by each place
    float height_ = 0;
    WeatherSlots slots_;
};

/// Lets it rain around the camera, with up to four effects at once.
class WorldWeatherController : public WorldGridController {
public:
    /// Each time that the places change. It outlives this.
    explicit WorldWeatherController(const WorldEffectPositionsCallback& onPositions) : onPositions_(onPositions) {}

    void EndPass() override;
    void Update(const EnvironmentFrame& frame) override;
    void Clear() override;

protected:
    void OnApply(const EnvironmentRecord& record) override;
    void SetProgress(float part) override;

private:
    const WorldEffectPositionsCallback& onPositions_;
    std::array<WorldEffectBundle, 4> bundles_;
    std::size_t applied_ = 0;  ///< in this pass
};

}  // namespace scene
