#pragma once

#include <map>
#include <memory>

#include "core/math/LongValue.h"
#include "core/objects/OnDemand.h"
#include "core/objects/Singleton.h"
#include "media/voice/VoiceBackend.h"

namespace media {

/// What goes to the game server with a voice message. Scripts and server know what it means.
struct VoiceMessageTags {
    int value1 = 0, value2 = 0;
    core::LongValue value64{};
};

/// The voice messages of the chat: what the player has recorded goes to the game server, with its text.
///
///     VoiceManager::Instance->InitVoice({.openId = player}, minSeconds);
///     VoiceManager::Instance->StartRecord(callbackId, tags);
///     VoiceManager::Instance->StopRecord(true);
///
/// The scripts' callback comes once, when the message is sent or has failed; never after StopRecord(false). All that
/// concerns playing goes to the Backend. Main thread only.
class VoiceManager : public core::Singleton {
    ENGINE_TYPE(VoiceManager);

public:
    /// None is the voice-chat service's.
    explicit VoiceManager(std::unique_ptr<VoiceBackend> backend = nullptr);
    static constexpr core::OnDemand<VoiceManager> Instance{};
    /// Lets the start find it. The program calls it once.
    static void Serve();

    VoiceBackend& Backend() { return *backend_; }

    /// Only messages that last longer than `minSeconds` are sent.
    bool InitVoice(const VoiceSettings& settings, int minSeconds);
    /// 0, or why it can't. A callback id of 0 wants none.
    int StartRecord(int callbackId, const VoiceMessageTags& tags);
    /// Sends it, or drops it.
    void StopRecord(bool send);
    /// Also drops the recordings that aren't sent yet.
    void ClearAllData();

    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void SingletonUpdate(float, float) override { backend_->Tick(); }

private:
    struct RecordRequest {
        int callbackId;
        VoiceMessageTags tags;
    };
    void OnRecognized(const Recognition& recognition);
    void End(std::uint32_t id, const Recognition& recognition);
    void Send(const Recognition& recognition, const VoiceMessageTags& tags);

    std::unique_ptr<VoiceBackend> backend_;
    std::map<std::uint32_t, RecordRequest> requests_;  ///< by the recording's id
    std::uint32_t lastRecord_ = 0;                     ///< the one that runs
    int minSeconds_ = 1;
};

}  // namespace media
