#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/RenderTexture.h"
#include "engine/objects/Delegate.h"
#include "engine/render/Camera.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Voice.h"

namespace engine {

class VideoDecoder;
class WebRequest;

/// A video that came as an asset.
class VideoClip : public Object {
    ENGINE_TYPE(VideoClip);

public:
    using Bytes = std::shared_ptr<const std::vector<std::uint8_t>>;
    /// Copies of a clip share the bytes.
    explicit VideoClip(Bytes file) : file_(std::move(file)) {}
    const Bytes& File() const { return file_; }

private:
    Bytes file_;
};

enum class VideoEvent {
    Prepared,
    Started,
    LoopPoint,  ///< the end, also of a video that starts again
    Finished,   ///< the end of one that doesn't
    Error
};

/// Plays a video into a texture, with its sound.
///
/// Time runs with the frames, whether or not the game's time stands still. The end comes when it is due,
/// even where the pictures can't be read. A file that can't be opened at all ends in an error event.
class VideoPlayer : public Component, public CameraListener {
    ENGINE_TYPE(VideoPlayer);

public:
    VideoPlayer();
    ~VideoPlayer() override;

    enum class RenderMode : std::int32_t {
        CameraFarPlane = 0,   ///< shows nothing by itself
        CameraNearPlane = 1,  ///< over what the camera on the same node shows
        RenderTexture = 2,    ///< into `targetTexture`
        MaterialOverride = 3,
        ApiOnly = 4
    };

    Handle<VideoClip> clip;
    std::string url;  ///< a path or an address; counts where there is no clip
    bool isLooping = false, playOnAwake = true;
    RenderMode renderMode = RenderMode::RenderTexture;
    Handle<RenderTexture> targetTexture;
    float volume = 1;
    bool mute = false;
    Handle<AudioSource> targetSource;  ///< its volume and mute count too

    /// All are told of every event, with a text for errors, in the frame's update.
    std::vector<Delegate<void(VideoPlayer&, VideoEvent, const std::string&)>> listeners;

    /// Plays another file: an absolute path, an address, or a path in the package's folder. False where
    /// there is no such file, which also makes an error event.
    bool Open(std::string path, bool absolute = true, bool play = true);

    /// Gets ready to play at once.
    void Load();
    bool IsPrepared() const;
    /// As soon as it is prepared.
    void Play();
    void Pause();
    /// Back to the start.
    void Stop();
    /// Also while it is being prepared to play.
    bool IsPlaying() const { return playing_; }
    double Time() const { return time_; }
    double Length() const;  ///< 0 until it is prepared, and where the file doesn't tell
    /// The picture of this moment; null before the first one.
    Texture2D* Picture() const { return picture_.Get(); }

    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    void OnPostRender() override;

protected:
    void OnDismantle() override;

private:
    void Tell(VideoEvent event, const std::string& text = {});
    void Fail(const std::string& text);
    void Forget();
    void StartSound();
    void RefreshSound();
    void ShowPicture();
    void End();

    std::unique_ptr<VideoDecoder> decoder_;
    std::shared_ptr<WebRequest> download_;
    std::unique_ptr<Voice> voice_;
    Handle<Texture2D> picture_;
    Handle<VideoClip> openClip_;
    std::string openUrl_;
    double time_ = 0;
    bool prepared_ = false;
    bool playing_ = false;  ///< it shall play
    bool begun_ = false;    ///< and does
};

}  // namespace engine
