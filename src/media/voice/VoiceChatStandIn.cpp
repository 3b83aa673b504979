/*
 * Provides the voice service on one machine. Recordings come from VoiceRecorder and go to a file,
 * messages are sent by copying files into a shared folder, and SoundSingleton plays them. Results
 * that callers wait for are worked out at once but queued in pending_ as closures, which Poll
 * turns into events. SwitchOn puts the service in place.
 */
#include "media/voice/VoiceChatStandIn.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <random>
#include <utility>
#include <vector>

#include <sys/stat.h>
#include <unistd.h>

#include "core/files/FileUtils.h"
#include "core/stream/QelmarStream.h"
#include "engine/strings/Convert.h"
#include "media/bank/VoiceRecorder.h"
#include "media/sound/SoundSingleton.h"
#include "media/voice/VoiceChatSdk.h"

namespace media {
namespace {

using core::FileUtils::CopyFile;

constexpr int kRate = 16'000;

/// Files hold bare samples of 16 bits.
class Service : public VoiceChatSdk {
public:
    // Codes of this service, kept apart from kDone and the codes for a missing text, which
    // SdkVoiceBackend treats as recorded.
    static constexpr int kNoMicrophone = 1, kNoFile = 2, kNoSound = 3;

    int Start(const std::string&, const std::string&) override { return kDone; }
    int Authorize(const std::string&, const std::string&, const std::string&) override { return kDone; }
    int End() override { return CancelRecording(); }

    void Poll(Events& events) override {
        // The queue is emptied before the events run, because their receivers make new requests,
        // such as ConvertToText from OnUploaded. Those land in the fresh queue and wait for the
        // next Poll instead of changing the list being walked.
        for (const auto& tell : std::exchange(pending_, {})) tell(events);
    }

    int SetMaxLength(int milliseconds) override {
        // Whole seconds from 1 to 600: 10000 gives 10, and 500 is raised from 0 to 1.
        maxSeconds_ = std::clamp(milliseconds / 1000, 1, 600);
        return kDone;
    }

    int StartRecording(const std::string& file, const Languages&) override {
        file_ = file;
        return recorder_.Start(maxSeconds_, kRate) ? kDone : kNoMicrophone;
    }

    int StopRecording() override {
        core::QelmarStream stream;
        for (float sample : recorder_.Stop(recorder_.Position()))
            stream.WriteShort(static_cast<std::int16_t>(std::clamp(sample, -1.0f, 1.0f) * 32767));
        // The file must be written before Publish copies it and TextOf measures it. If either
        // saving or publishing fails, the url is empty and the event brings kNoFile, while the
        // call itself still answers kDone.
        const std::string url = stream.SaveTo(file_) ? Publish(file_) : "";
        pending_.push_back([url, file = file_, text = TextOf(file_)](Events& events) {
            events.OnRecognized(url.empty() ? kNoFile : kDone, url, file, text);
        });
        return kDone;
    }

    int CancelRecording() override {
        // No event is queued, so a cancelled recording has no OnRecognized.
        recorder_.Drop();
        return kDone;
    }

    int Upload(const std::string& file) override {
        const std::string url = Publish(file);
        pending_.push_back([=](Events& events) { events.OnUploaded(url.empty() ? kNoFile : kDone, file, url); });
        return kDone;
    }

    int Download(const std::string& url, const std::string& file) override {
        const std::string sent = FileOf(url);
        const bool isThere = !sent.empty() && CopyFile(sent, file, true);
        pending_.push_back([=](Events& events) { events.OnDownloaded(isThere ? kDone : kNoFile, file, url); });
        return kDone;
    }

    int ConvertToText(const std::string& url, const Languages&) override {
        pending_.push_back(
            [=, text = TextOf(FileOf(url))](Events& events) { events.OnTextConverted(kDone, url, text); });
        return kDone;
    }

    int Play(const std::string& file) override {
        SoundSingleton* player = SoundSingleton::Instance;
        const auto bytes = core::FileUtils::ReadFile(file);
        if (!bytes || !player) return bytes ? kNoSound : kNoFile;
        core::QelmarStream stream(*bytes);
        // Two bytes make a sample; an odd last byte is left out.
        std::vector<float> samples(bytes->size() / 2);
        for (float& sample : samples) sample = stream.ReadShort() / 32767.0f;
        const auto onStop = [this, file] {
            // Queued rather than told directly, since events may only come from within Poll.
            if (!isStopping_) pending_.push_back([file](Events& events) { events.OnPlayed(kDone, file); });
        };
        return player->PlayVoice(samples, {.rate = kRate}, onStop) ? kDone : kNoSound;
    }

    int StopPlaying() override {
        // Up just for this call, in which onStop runs. SdkVoiceBackend::StopVoice closes the
        // message itself and needs no OnPlayed.
        isStopping_ = true;
        if (SoundSingleton::Instance) SoundSingleton::Instance->StopPlayVoice();
        isStopping_ = false;
        return kDone;
    }

    int Milliseconds(const std::string& file) override {
        const auto bytes = core::FileUtils::ReadFile(file);
        // 112000 bytes are 56000 samples, or 3500 milliseconds at kRate.
        return bytes ? static_cast<int>(bytes->size() / 2 * 1000 / kRate) : 0;
    }
    int MicrophoneLevel() override { return static_cast<int>(recorder_.Level()); }
    int SetPaused(bool) override { return kDone; }
    int SetMicrophoneVolume(int) override { return kDone; }

private:
    /// What was sent lies in a folder that all clients of this user share, and nobody else. A url is the number of a
    /// file there. Empty where there is no such folder or number.
    static std::string FileOf(const std::string& url) {
        // The user's number in the name gives each user a folder of their own within the common
        // temporary one.
        const std::string folder = std::filesystem::temp_directory_path() / ("voices-" + std::to_string(geteuid()));
        // The result isn't looked at, since the folder may be there already; the check below
        // decides.
        mkdir(folder.c_str(), S_IRWXU);
        struct stat found;
        // lstat looks at the entry itself, not at what a link points to, so only a real folder
        // that belongs to this user counts.
        const bool isOurs = lstat(folder.c_str(), &found) == 0 && S_ISDIR(found.st_mode) && found.st_uid == geteuid();
        // Asking for a number keeps a url like "../x" from leading out of the folder.
        return isOurs && engine::ParseNumber<std::uint32_t>(url) ? folder + "/" + url + ".silk" : "";
    }
    /// Its url; empty where it can't be kept.
    static std::string Publish(const std::string& file) {
        // Clients share the folder without a common counter, so the number is drawn at random.
        const std::string url = std::to_string(std::random_device()()), sent = FileOf(url);
        return !sent.empty() && CopyFile(file, sent, true) ? url : "";
    }
    // Made up from the length in whole seconds: 3500 milliseconds give "♪ 3″".
    std::string TextOf(const std::string& file) { return "♪ " + std::to_string(Milliseconds(file) / 1000) + "″"; }

    VoiceRecorder recorder_;
    std::string file_;
    int maxSeconds_ = 10;
    bool isStopping_ = false;  ///< such an end is no event
    std::vector<std::function<void(Events&)>> pending_;
};

}  // namespace

// Both objects are made once, so calling this again changes nothing.
void VoiceChatStandIn::SwitchOn() {
    static Service& service = *new Service;  // it holds what ends before statics do
    static core::Provided<VoiceChatSdk> provided(service);
}

}  // namespace media
