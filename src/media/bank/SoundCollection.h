#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Delegate.h"
#include "resource/items/ResourceRef.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Node;
}

namespace media {

struct SoundConfig;

/// A file of sounds. It is a resource, which stays loaded while somebody refers to it.
struct SoundBank {
    std::string Name, ResName;
    int ResID = 0;
};

/// One sound that the game knows by name: the tracked name, in small letters.
///
/// Whoever plays it holds it, and with it a reference to its bank. So it sounds on when an update replaces the
/// collection that it came from.
class SoundInfo : public core::TrackedObject {
public:
    SoundInfo(std::string name, std::string eventPath, std::shared_ptr<const SoundBank> bank)
        : TrackedObject(std::move(name)), EventPath(std::move(eventPath)), Bank(std::move(bank)) {}

    const std::string EventPath;  ///< empty for a sound that is a plain clip
    const std::shared_ptr<const SoundBank> Bank;

    /// Brings its bank and keeps it until Unload, so that the sound begins at once when it is played.
    void Preload();
    void Unload() { preload_.Reset(); }
    bool IsPreloaded() const { return preload_.IsThere(); }

private:
    resource::ResourceRef preload_;
};

struct VoiceFormat {
    int channels = 1, rate = 16000;
    float volume = 1;
};
using VoiceStopCallback = engine::Delegate<void()>;

/// All sounds of the game, and the player's own voice. The sound configuration makes one; the SoundSingleton plays
/// from it. Main thread only.
class SoundCollection {
public:
    SoundCollection() = default;
    SoundCollection(const SoundCollection&) = delete;
    virtual ~SoundCollection() = default;

    using Sounds = std::map<std::string, std::shared_ptr<SoundInfo>, std::less<>>;
    std::vector<std::shared_ptr<const SoundBank>> Banks;
    Sounds SoundMap;

    /// Reads the sound configuration. Throws engine::Error where it is cut off. A sound without a bank is logged and
    /// left out.
    virtual void Load(core::QelmarStream& stream) = 0;
    /// In whatever letters. None where there is no such sound.
    std::shared_ptr<SoundInfo> Find(std::string_view name) const;

    /// May put what it needs on the player's node.
    virtual void Initialization(engine::Node& /*player*/) {}
    virtual void UpdateFrame() {}

    // ---- Voice: samples from -1 to 1. Back ends without it do nothing. ----

    virtual void RecordVoice(int /*seconds*/, int /*rate*/) {}
    /// Ends the recording. Empty where there was none.
    virtual std::vector<float> StopRecordVoice() { return {}; }
    /// 0 to 99.
    virtual float GetRecordVolume() { return 0; }
    /// In place of the voice before, whose callback is dropped. `onStop` comes once, when this one has ended; never
    /// where the answer is false.
    virtual bool PlayVoice(std::span<const float>, const VoiceFormat&, VoiceStopCallback /*onStop*/) { return false; }
    virtual void StopPlayVoice() {}

protected:
    void Add(const SoundConfig& config);
};

}  // namespace media
