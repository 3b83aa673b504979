#pragma once

#include <optional>

#include "engine/maths/Vector.h"
#include "render/depth/MapMask.h"
#include "scene/maps/BorrowedNumber.h"

namespace scene {

/// Lets the fog on an area of a map go: it thins out and drifts away, and the camera draws back for a moment. The
/// settings of the MapMask say how. Main thread only.
class TerrainAreaVanish {
public:
    TerrainAreaVanish() = default;
    ~TerrainAreaVanish() { Clear(); }
    TerrainAreaVanish(const TerrainAreaVanish&) = delete;
    TerrainAreaVanish& operator=(const TerrainAreaVanish&) = delete;

    struct Options {
        bool movesCamera = true, drifts = true;
    };
    /// The mask already knows the area. Begins anew where another one is still going.
    void Begin(render::MapMask& mask, Options options);
    bool IsVanishing() const { return isVanishing_; }
    /// Once a frame. False when that was the end of it.
    bool Update(float deltaTime);
    /// At once. The camera is back where it was.
    void Clear();

private:
    engine::Vector4 GetFogSpeed() const;
    void MoveCamera();
    /// The true world's. Without a far clip it gets its own back.
    void PlaceCamera(std::optional<float> farClip);
    void Drift(engine::Material& material, float deltaTime);

    engine::Handle<render::MapMask> mask_;
    Options options_;
    bool isVanishing_ = false;
    float seconds_ = 0;
    std::optional<BorrowedNumber> cameraDistance_;  ///< while it moves the camera
    float farClip_ = 0, farClipBefore_ = 0;         ///< what it was set to last, or 0
    engine::Vector4 thickness_, fogPlace_, fogSpeed_;
};

}  // namespace scene
