#pragma once

#include <map>
#include <string>

#include "core/containers/ObjectPool.h"
#include "engine/objects/Delegate.h"

namespace media {

/// Sounds that share a volume and a mute. What each is used for is the scripts' choice.
enum class SoundGroup : int {
    eSG_Group0 = 0,
    eSG_Group1 = 1,
    eSG_Group2 = 2,
    eSG_Group3 = 3,
    eSG_Group4 = 4,
    eSG_Group5 = 5,
    eSG_Group6 = 6,
    eSG_Group7 = 7,
    eSG_Group8 = 8,
    eSG_UnGroup = 9,  ///< all sounds in space
    eSG_Max = 10,
};

/// The sound is over. It comes once for each sound that was asked for, also when it was stopped or couldn't be played.
using SoundEndCallback = engine::Delegate<void(int handle, int userValue)>;

/// What a caller says of a sound.
struct SoundRequest {
    std::string soundName{};
    SoundGroup group = SoundGroup::eSG_Group3;
    float volume = 1;
    bool autoRelease = true;                    ///< it goes when it has ended, and its handle with it
    std::map<std::string, float> parameters{};  ///< of the event
    SoundEndCallback endCallback{};
    int userValue = 0;  ///< the caller's, given back to it

    // Of plain clips only. Events have their own.
    bool loop = false;
    float fadeInTime = 0;  ///< seconds
};

/// A request for a sound. One from the shared pool is like a new one, and goes back right after the call:
///
///     auto request = PoolSingleton::Instance->CreateObject<SoundParam>(PoolObjectType::eSoundParam);
///     request->soundName = "bell";
///     SoundSingleton::Instance->Play2DSound(*request);
class SoundParam : public core::PooledObject, public SoundRequest {
public:
    SoundParam() : PooledObject(core::PoolObjectType::eSoundParam) {}
    void Initialize() override { static_cast<SoundRequest&>(*this) = {}; }
};

}  // namespace media
