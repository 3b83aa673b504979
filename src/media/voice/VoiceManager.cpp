/*
 * Pairs each voice recording with the script callback and tags it was started with, and sends it
 * as a chat message once its result is in. StartRecord files the request under the backend's
 * recording id, and OnRecognized finds it again by the id in the file path. End takes the request
 * out of the map, so a second report for the same id does nothing. InitVoice comes first, since it
 * hands the backend the handler for results.
 */
#include "media/voice/VoiceManager.h"

#include <string>
#include <utility>

#include "client/global/GameParts.h"
#include "client/log/CLog.h"
#include "engine/objects/Value.h"
#include "media/voice/SdkVoiceBackend.h"
#include "net/wire/Messages.h"
#include "script/calls/LuaCallbackQueue.h"

namespace media {

namespace {
engine::Value FindForScripts() {
    return VoiceManager::Instance->shared_from_this();
}
}  // namespace

ENGINE_DEFINE(VoiceManager, core::Singleton, "CCore.Voice.VoiceManager") {
    type.Static("Instance", &FindForScripts)
        .Method("StopRecord", &VoiceManager::StopRecord)
        .Method("ClearAllData", &VoiceManager::ClearAllData);
}

VoiceManager::VoiceManager(std::unique_ptr<VoiceBackend> backend)
    : Singleton(true, 65, 65), backend_(backend ? std::move(backend) : std::make_unique<SdkVoiceBackend>()) {}

void VoiceManager::Serve() {
    static class : public client::VoiceChat {
        std::shared_ptr<core::Singleton> Manager() override { return Instance->shared_from_this(); }
    } chat;
    static core::Provided<client::VoiceChat> provided(chat);
}

// Requests from before are forgotten: a late result for one finds no entry in End, so it is
// neither sent nor called back.
bool VoiceManager::InitVoice(const VoiceSettings& settings, int minSeconds) {
    minSeconds_ = minSeconds;
    requests_.clear();
    return backend_->InitVoice(settings, {this, &VoiceManager::OnRecognized});
}

int VoiceManager::StartRecord(int callbackId, const VoiceMessageTags& tags) {
    std::uint32_t id = 0;
    // A start that fails leaves the map and lastRecord_ untouched, so the returned code is the
    // only answer and no callback follows.
    if (const int code = backend_->BeginRecord(id)) return code;
    requests_.insert_or_assign(id, RecordRequest{callbackId, tags});
    lastRecord_ = id;
    return 0;
}

// When FinishRecord returns 0 the request stays in the map and waits for OnRecognized. Any other
// code ends it here at once, with a callback but no message.
void VoiceManager::StopRecord(bool send) {
    const std::uint32_t id = std::exchange(lastRecord_, 0);
    if (!send) {
        backend_->CancelRecord();
        requests_.erase(id);
    } else if (const int code = backend_->FinishRecord()) {
        End(id, {.code = code});
    }
}

void VoiceManager::ClearAllData() {
    requests_.clear();
    backend_->ClearAllData();
}

void VoiceManager::OnRecognized(const Recognition& recognition) {
    End(VoiceFiles::IdOf(recognition.filePath), recognition);
}

void VoiceManager::End(std::uint32_t id, const Recognition& recognition) {
    const auto request = requests_.extract(id);
    if (!request) return;
    if (recognition.code == 0)
        Send(recognition, request.mapped().tags);
    else
        client::CLog::Info("[Voice] 录音完成失败 " + std::to_string(recognition.code) + "\nurl : " + recognition.url +
                           "\nfilePath : " + recognition.filePath);
    // Queued after a failure too, and for a recording that Send dropped as too short.
    if (const int callback = request.mapped().callbackId) script::LuaCallbackQueue::AddPlayEndCallback(callback);
}

void VoiceManager::Send(const Recognition& recognition, const VoiceMessageTags& tags) {
    const int seconds = backend_->GetVoiceRecordTime(recognition.url);
    // The limit itself is still too short: with minSeconds_ at 1, a recording of 1 second is
    // dropped and one of 2 is sent.
    if (seconds <= minSeconds_) return;
    net::ChatMessage message;
    message.requestTag = tags.value1;
    message.durationSeconds = seconds;
    message.voiceUrl = recognition.url;
    message.voiceText = recognition.text;
    message.requestId = tags.value64;
    message.requestExtra = tags.value2;
    message.Send();
}

}  // namespace media
