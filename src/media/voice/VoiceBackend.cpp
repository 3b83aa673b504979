/*
 * Sends the playback events shared by the backends, and links recording ids with file names in
 * both directions.
 */
#include "media/voice/VoiceBackend.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/global/GlobalEvent.h"
#include "engine/strings/Convert.h"

namespace media {
namespace {

void Raise(const char* event, const std::string& url) {
    if (client::GlobalEventManager::Instance) client::GlobalEventManager::Instance->RaiseEventString(event, url);
}

}  // namespace

void VoiceBackend::RaiseStarted(const std::string& url) {
    Raise("PlayVoiceSuccess", url);
}

void VoiceBackend::RaiseStopped(const std::string& url) {
    Raise("StopPlayVoice", url);
}

std::string VoiceFiles::Folder() {
    return client::BuildConfig::GetWritePath() + "/voice/";
}

std::string VoiceFiles::Next(std::uint32_t& id) {
    // Skips 0 when the counter overflows, going from 4294967295 to 1, because IdOf uses 0 for "no
    // id".
    id = ++last_ == 0 ? ++last_ : last_;
    return Folder() + std::to_string(id) + ".silk";
}

std::uint32_t VoiceFiles::IdOf(const std::string& path) {
    // "voice/12.silk" has the stem "12" and gives 12.
    return engine::ParseNumber<std::uint32_t>(std::filesystem::path(path).stem().string()).value_or(0);
}

}  // namespace media
