/*
 * Turns calls on voice messages into requests to the SDK and follows them up when Tick polls it
 * and the events come back. A recording runs from OnRecognized, where needed through OnUploaded
 * and RequestText, to a Tell with the outcome. Playing goes from PlayVoice straight to PlayFile
 * when the file is known, else through a download and OnDownloaded, and closes in EndCurrent. Both
 * paths share records_, which maps urls to files, lengths and texts. InitVoice has to succeed
 * first, since it starts the SDK and sets the callback.
 */
#include "media/voice/SdkVoiceBackend.h"

#include <utility>

#include "client/config/BuildConfig.h"
#include "client/log/CLog.h"
#include "core/files/FileHelper.h"
#include "core/files/FileUtils.h"

namespace media {

using client::CLog;

namespace {

/// One line for each call and event. The code comes back.
int Note(std::string_view what, int code, std::string_view url = {}, std::string_view file = {},
         std::string_view text = {}) {
    std::string line = "[Voice] " + std::string(what) + " " + std::to_string(code);
    for (const auto& [name, value] : {std::pair("url", url), {"filePath", file}, {"text", text}})
        if (!value.empty()) line.append("\n").append(name).append(" : ").append(value);
    CLog::Info(line);
    return code;
}

// For the steps InitVoice can't do without: a code other than kDone is logged as an error and
// becomes false.
bool Succeeds(std::string_view what, int code) {
    if (code == VoiceChatSdk::kDone) return Note(what, code) == VoiceChatSdk::kDone;
    CLog::Error("[Voice] " + std::string(what) + "失败 " + std::to_string(code));
    return false;
}

}  // namespace

bool SdkVoiceBackend::InitVoice(const VoiceSettings& settings, RecognitionCallback onRecognized) {
    // Comes before ClearAllData, which empties current_: the stop event would otherwise go out
    // without its url.
    if (!current_.empty() || !playing_.empty()) StopVoice();
    ClearAllData();
    core::FileUtils::EnsureDirectory(VoiceFiles::Folder());
    if (!settings.speechLanguage.empty()) languages_.speech = settings.speechLanguage;
    if (!settings.textLanguage.empty()) languages_.text = settings.textLanguage;
    // If ending fails, isStarted_ stays true, so the next InitVoice tries to end the SDK again
    // before starting it.
    if (isStarted_ && !Succeeds("SDK反初始化", Sdk().End())) return false;
    isStarted_ = false;
    const std::string appId = client::BuildConfig::GetArgsValue("voice_app_id").value_or("");
    const std::string authKey = client::BuildConfig::GetArgsValue("voice_auth_key").value_or("");
    if (!Succeeds("SDK初始化", Sdk().Start(appId, settings.openId))) return false;
    // Set before the authorization, so that a start which gets no further is still ended next
    // time.
    isStarted_ = true;
    if (!Succeeds("离线语音授权", Sdk().Authorize(appId, settings.openId, authKey))) return false;
    // The code is only logged: a refused length doesn't fail the whole start.
    Note("设置最大语音长度", Sdk().SetMaxLength(settings.maxRecordLength));
    onRecognized_ = std::move(onRecognized);
    return true;
}

void SdkVoiceBackend::ClearAllData() {
    core::FileHelper::ClearDirectory(VoiceFiles::Folder());
    records_.clear();
    downloads_.clear();
    texts_.clear();
    current_ = "";  // what is heard goes on, and tells of its end
    last_ = "";
}

void SdkVoiceBackend::Keep(const std::string& url, const std::string& file, const std::string& text) {
    if (url.empty()) return CLog::Error("[Voice] 语音数据没有url");
    VoiceRecord& record = records_[url];
    // Empty arguments leave what is known alone, so file and text can arrive in separate events.
    if (!text.empty()) record.translation = text;
    if (file.empty()) return;
    record.filePath = file;
    // Rounds down: 2999 milliseconds count as 2 seconds.
    record.seconds = Sdk().Milliseconds(file) / 1000;
}

int SdkVoiceBackend::GetVoiceRecordTime(const std::string& url) {
    const auto record = records_.find(url);
    return record == records_.end() ? 0 : record->second.seconds;
}

// ---- Recording: each ends in one call of onRecognized_ ----

int SdkVoiceBackend::BeginRecord(std::uint32_t& recordId) {
    return Note("开始录音", Sdk().StartRecording(files_.Next(recordId), languages_));
}

int SdkVoiceBackend::FinishRecord() {
    return Note("停止录音", Sdk().StopRecording());
}

int SdkVoiceBackend::CancelRecord() {
    return Note("取消录音", Sdk().CancelRecording());
}

void SdkVoiceBackend::OnRecognized(int code, const std::string& url, const std::string& file, const std::string& text) {
    Note("流式识别回调", code, url, file, text);
    const bool isRecorded = code == VoiceChatSdk::kDone || code == VoiceChatSdk::kNoText ||
                            code == VoiceChatSdk::kNoTextButUploaded || code == VoiceChatSdk::kNoStreamedText;
    if (!isRecorded) return Tell({code, url, file, text});
    // Without a url others can't fetch the recording, so it is uploaded first and OnUploaded
    // carries on. Only a refused upload is told here, as no event will follow.
    if (code != VoiceChatSdk::kDone && url.empty()) {
        if (Note("上传语音", Sdk().Upload(file)) != VoiceChatSdk::kDone) Tell({code, url, file, text});
        return;
    }
    Keep(url, file, text);
    // Has a url but no text. If text did come along, the recording is told as kDone whatever the
    // code was.
    if (code != VoiceChatSdk::kDone && text.empty()) return RequestText(url, file);
    Tell({VoiceChatSdk::kDone, url, file, text});
}

void SdkVoiceBackend::OnUploaded(int code, const std::string& file, const std::string& url) {
    Note("上传语音完成的回调", code, url, file);
    if (code != VoiceChatSdk::kDone) return Tell({code, url, file});
    Keep(url, file, "");
    RequestText(url, file);
}

void SdkVoiceBackend::RequestText(const std::string& url, const std::string& file) {
    const std::string known = records_[url].translation;
    if (!known.empty()) return Tell({VoiceChatSdk::kDone, url, file, known});
    // The url is already waiting for its text, and the answer to that request serves this one too.
    if (!texts_.emplace(url, file).second) return;
    const int code = Note("翻译录音", Sdk().ConvertToText(url, languages_), url);
    if (code == VoiceChatSdk::kDone) return;
    // Nothing will answer a refused request, and an entry left behind would block a later try.
    texts_.erase(url);
    Tell({code, url, file});
}

void SdkVoiceBackend::OnTextConverted(int code, const std::string& url, const std::string& text) {
    Note("翻译完成", code, url, {}, text);
    // The event names no file, so it comes from the entry made in RequestText. Taking the entry
    // out means a repeated answer finds nothing, nor does one that arrives after ClearAllData.
    const auto asked = texts_.extract(url);
    if (!asked) return;
    if (code == VoiceChatSdk::kDone) Keep(url, "", text);
    Tell({code, url, asked.mapped(), text});
}

// ---- Playing ----

void SdkVoiceBackend::PlayVoice(const std::string& url) {
    if (url.empty()) return;
    if (!current_.empty() || !playing_.empty()) StopVoice();
    current_ = url;
    const auto record = records_.find(url);
    if (record != records_.end() && !record->second.filePath.empty()) return PlayFile(record->second.filePath);
    // OnDownloaded plays it on arrival, as current_ names it again.
    if (!downloads_.insert(url).second) return;  // it is on its way
    std::uint32_t id = 0;
    const std::string file = files_.Next(id);
    if (Note("下载语音文件", Sdk().Download(url, file), url, file) == VoiceChatSdk::kDone) return;
    downloads_.erase(url);
    EndCurrent();
}

void SdkVoiceBackend::OnDownloaded(int code, const std::string& file, const std::string& url) {
    Note("语音文件下载完成", code, url, file);
    // ClearAllData has forgotten this download, so its file is not kept either.
    if (downloads_.erase(url) == 0) return;
    if (code == VoiceChatSdk::kDone) Keep(url, file, "");
    // Another message was chosen meanwhile. If B is asked for while A loads, A's file is kept for
    // later but stays silent.
    if (url != current_) return;
    if (code == VoiceChatSdk::kDone)
        PlayFile(file);
    else
        EndCurrent();
}

void SdkVoiceBackend::PlayFile(const std::string& file) {
    playing_ = file;
    if (Note("播放语音", Sdk().Play(file), {}, file) == VoiceChatSdk::kDone)
        RaiseStarted(current_);
    else
        EndCurrent();
}

int SdkVoiceBackend::StopVoice() {
    const int code = Sdk().StopPlaying();
    EndCurrent();
    return code;
}

void SdkVoiceBackend::OnPlayed(int code, const std::string& file) {
    Note("语音播放完成", code, {}, file);
    if (file == playing_) EndCurrent();  // else it is late, and another one plays
}

void SdkVoiceBackend::EndCurrent() {
    // Either name is enough to go on: a message still loading has only current_, a sound that
    // outlived ClearAllData only playing_. Both are emptied before the event, so its receivers
    // find nothing playing.
    if (std::exchange(playing_, "").empty() && current_.empty()) return;
    last_ = std::exchange(current_, "");
    RaiseStopped(*last_);
}

}  // namespace media
