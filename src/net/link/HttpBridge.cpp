/*
 * Fetches files to disk for scripts and then answers with a text or feeds the file's content to
 * the message parser. The download methods share one pattern: a file that is there already is used
 * at once unless forced, and otherwise Download runs the follow-up step after saving. Byte files
 * go to ThreadedMessageParser, and decoded ones are picked up from NetShared::HttpData in
 * SingletonUpdate.
 */
#include "net/link/HttpBridge.h"

#include <filesystem>
#include <functional>

#include "core/files/FileUtils.h"
#include "core/service/Provided.h"
#include "core/web/HttpUtils.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Utf8.h"
#include "net/link/MessageReceiver.h"
#include "net/wire/MessageParser.h"
#include "net/wire/NetShared.h"
#include "net/wire/ThreadedMessageParser.h"

namespace net {
namespace {

// The error_code overload doesn't throw; a path that can't be examined counts as missing, so a
// download is tried.
bool Exists(const std::string& path) {
    std::error_code ignored;
    return std::filesystem::exists(path, ignored);
}

/// Empty for a file that can't be read.
std::string ReadText(const std::string& path) {
    std::string text;
    engine::Guard(path, [&] {
        if (auto bytes = core::FileUtils::ReadFile(path)) text.assign(bytes->begin(), bytes->end());
    });
    // A byte order mark would otherwise reach the script as the first character of the text.
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    // Text that isn't valid UTF-8 takes a round trip through UTF-16, so the script still gets
    // UTF-8.
    return engine::IsUtf8(text) ? text : engine::ToUtf8(engine::ToUtf16(text));
}

void UnPackFile(const std::string& path, bool littleEndian, int callbackId) {
    if (auto bytes = core::FileUtils::ReadFile(path))
        HttpBridge::UnPackBytes(std::move(*bytes), littleEndian, callbackId);
}

/// Calls `onSaved` once the file is there, and otherwise reports why it isn't.
void Download(const std::string& url, const std::string& path, bool logErrors, int callbackId, const char* failure,
              const char* unknown, std::function<void()> onSaved,
              std::int64_t longest = core::HttpUtils::kLongestFile) {
    // Captures copies, because the download may end long after the caller's strings are gone.
    // `failure` and `unknown` are copied as bare pointers, so pass literals. An error text brings
    // `failure`; an `onSaved` that throws after a good download brings `unknown`.
    auto report = [=](core::HttpUtils::Request request) {
        if (!request->ErrorText().empty())
            core::Ask<MessageReceiver>().AddEventCallback(callbackId, failure);
        else if (!engine::Guard(url, onSaved))
            core::Ask<MessageReceiver>().AddEventCallback(callbackId, unknown);
    };
    core::HttpUtils::Instance->DownloadFile(url, path, report, logErrors, longest);
}

}  // namespace

void HttpBridge::DownloadFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                              bool logErrors) {
    // Checked before the url, so a file that is there answers "exist" even when the url is empty.
    if (!force && Exists(savePath)) return core::Ask<MessageReceiver>().AddEventCallback(callbackId, "exist");
    if (url.empty()) return;
    Download(url, savePath, logErrors, callbackId, "networkerror", "unknow",
             [=] { core::Ask<MessageReceiver>().AddEventCallback(callbackId, "ok"); });
}

void HttpBridge::DownloadStringFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                                    bool logErrors) {
    // One closure serves the file on disk and the fresh download alike. The kLongestText limit
    // applies only to the download, not to a file that was there before.
    auto report = [=] { core::Ask<MessageReceiver>().AddEventCallback(callbackId, ReadText(savePath)); };
    if (!force && Exists(savePath)) return report();
    Download(url, savePath, logErrors, callbackId, "ERROR", "ERROR", report, core::HttpUtils::kLongestText);
}

void HttpBridge::DownloadByteFile(const std::string& url, const std::string& savePath, int callbackId, bool force,
                                  bool logErrors, bool littleEndian) {
    auto unpack = [=] { UnPackFile(savePath, littleEndian, callbackId); };
    if (!force && Exists(savePath)) return unpack();
    if (url.empty()) return;
    Download(url, savePath, logErrors, callbackId, "networkerror", "unknow", unpack);
}

void HttpBridge::UnPackBytes(core::Bytes bytes, bool littleEndian, int callbackId) {
    if (!bytes.empty()) ThreadedMessageParser::Enqueue(std::move(bytes), littleEndian, callbackId);
}

void HttpBridge::SingletonUpdate(float, float) {
    HttpMessageData& batch = NetShared::HttpData;
    if (!batch.ready) return;
    // The guard keeps a failure in the scripts from skipping the reset and the dispatch below.
    if (!batch.values.IsEmpty())
        engine::Guard("ReceiveHttpMessage", [&] { core::Ask<MessageReceiver>().ReceiveSocketMessage(batch.values); });
    // Moved out before Reset so that they survive it. Dispatching last means the batch is already
    // free if a handler throws, and the same messages don't come again in the next frame.
    std::vector<ReceivedMessage> messages = std::move(batch.messages);
    batch.Reset();
    MessageParser::Dispatch(std::move(messages));
}

}  // namespace net
