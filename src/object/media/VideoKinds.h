#pragma once

/// How videos can be shown and heard, by the numbers that tools and scripts know. engine::VideoPlayer has its own way
/// for all but VideoRenderKind, which is its RenderMode.
namespace object {

enum class VideoLayout3DKind { No3D = 0, SideBySide3D = 1, OverUnder3D = 2 };
enum class VideoAspectKind {
    NoScaling = 0,
    FitVertically = 1,
    FitHorizontally = 2,
    FitInside = 3,
    FitOutside = 4,
    Stretch = 5,
};
enum class VideoAudioOutputKind { None = 0, AudioSource = 1, Direct = 2 };
enum class VideoRenderKind {
    CameraFarPlane = 0,
    CameraNearPlane = 1,
    RenderTexture = 2,
    MaterialOverride = 3,
    APIOnly = 4,
};
enum class VideoSourceKind { VideoClip = 0, Url = 1 };
enum class VideoTimeReferenceKind { Freerun = 0, InternalTime = 1, ExternalTime = 2 };
enum class VideoTimeSourceKind { AudioDSPTimeSource = 0, GameTimeSource = 1 };

}  // namespace object
