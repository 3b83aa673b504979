#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/maths/Vector.h"

namespace engine {
class Transform;
}

namespace core {

/// The screen, and how the game's cameras look at the world. Angles are degrees. Main thread only.
class ScreenConfig {
public:
    /// What the screens are designed for, and the size until the first SetScreenSize.
    static constexpr int kDesignWidth = 1280, kDesignHeight = 640;
    static int Width() { return width_; }
    static int Height() { return height_; }
    static float Aspect();
    static void SetScreenSize(float width, float height);
    /// Whether the picture has another size than the one stored here.
    static bool ScreenSizeChanged();
    static std::string GetScreenSizeText();

    /// Pixels of a picture that lie on one unit of the world.
    static constexpr float PixelsPerUnit = 64;

    /// Stretch ground directions so that they look right from the angle of a 2.5D camera. 1 in other games.
    static inline float HorizontalViewFactor = 1;
    static inline float DepthViewFactor = 1.41421356f;
    static void ApplyViewScale(engine::Vector3& direction);
    static void RemoveViewScale(engine::Vector3& direction);

    /// Its distance is also the orthographic size.
    static inline float CameraDepth = 15, CameraAngle = 45, CameraRotation = 0;
    /// What the map asks for; a depth of -1 where it asks for nothing.
    static inline float DefaultCameraDepth = -1, DefaultCameraAngle = 0, DefaultCameraRotation = 0;
    static inline float NearClip = 0.1f, FarClip = 250, FieldOfView = 10;
    static inline bool Orthographic = false;
    static inline float OrthographicSize = 10, CameraSize2D = 5;
    static inline float LookAtHeight = 0;
    static constexpr std::uint32_t CameraBackColor = 0xFF808080;  ///< alpha, red, green, blue

    /// Puts the camera on an orbit around the target and turns it there.
    static void PlaceCamera(engine::Transform& camera, engine::Vector3 target, float distance, float roll, float yaw);

    /// The current quality, but at least 1.
    static inline int QualityLevel = 1;

    /// Ids of shader properties. The shader manager fills them.
    static inline std::array<int, 4> TexturePropertyIds = {};
    static inline int ColorPropertyId = -1, EffectSymbolPropertyId = -1;
    /// -1 for a slot that doesn't exist.
    static int GetTextureSlotId(int slot);

private:
    static inline int width_ = kDesignWidth, height_ = kDesignHeight;
};

}  // namespace core
