#pragma once

#include <memory>
#include <span>

#include "engine/objects/Object.h"
#include "engine/objects/Type.h"
#include "engine/sound/Decode.h"

namespace engine {

class SoundBuffer;

/// A sound whose samples the client can read and write.
class AudioClip : public Object {
    ENGINE_TYPE(AudioClip);

public:
    AudioClip() = default;
    /// Silence. A frame is one sample for each of the one or two channels.
    AudioClip(std::string name, int frames, int channels, int rate);

    /// Takes the sound of a file. False, and nothing changes, where it has none.
    bool LoadFile(std::span<const std::uint8_t> file);
    void Set(Pcm pcm);

    int Frames() const { return pcm_.channels ? static_cast<int>(pcm_.samples.size()) / pcm_.channels : 0; }
    int Channels() const { return pcm_.channels; }
    int Frequency() const { return pcm_.rate; }
    float Length() const { return static_cast<float>(pcm_.Seconds()); }

    /// Values from -1 to 1, the channels of each frame side by side. What lies outside the clip is
    /// read as silence and not written.
    void GetData(std::span<float> into, int firstFrame = 0) const;
    void SetData(std::span<const float> samples, int firstFrame = 0);

    /// What the device plays, made with the first call.
    std::shared_ptr<const SoundBuffer> Buffer();

private:
    Pcm pcm_;
    std::shared_ptr<const SoundBuffer> buffer_;
};

}  // namespace engine
