/*
 * Gives scripts their web requests, error reports and a few text helpers. A script names its
 * callback by a number, which travels with the request; the answer returns through CsCallLuaMgr,
 * or through LuaCallbackQueue for LoadText and the notice. Answer unzips or decodes what
 * SendHttpRequest fetched, and posts that have a callback end in AnswerPost. Two things outlive a
 * call: the list of who waits for each address, and the growing text of error reports. Addresses
 * and replies pass through WithoutSecrets before they are logged here.
 */
#include <map>

#include "bindings/common/CommonBridge.h"
#include "client/config/BuildConfig.h"
#include "client/config/ResNameEncoder.h"
#include "client/config/SplitPackageConst.h"
#include "client/events/ClickStreamMgr.h"
#include "client/events/LogCatch.h"
#include "client/log/CLog.h"
#include "client/log/LocalTime.h"
#include "core/files/Gunzip.h"
#include "core/files/Md5Util.h"
#include "core/log/Secrets.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Encoding.h"
#include "engine/strings/Utf8.h"
#include "engine/web/WebRequest.h"
#include "script/binder/ScriptKinds.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bindings {

namespace {

using client::ClickStreamMgr;
using client::CLog;
using client::SplitPackageConst;
using core::HttpUtils;
using script::CsCallLuaMgr;
using Request = HttpUtils::Request;
using Text = std::optional<std::string>;

// ---- Answers ----

std::string DescribeFailure(const Request& request) {
    return "http请求错误 url：" + core::WithoutSecrets(request->call.url) + "\n  error：" + request->ErrorText();
}

/// In the charset that the server names.
std::string Decode(const Request& request) {
    // Lowered as a whole, so that "Charset=GBK" is found as well.
    const std::string type = engine::ToLower(request->ContentType());
    const std::size_t at = type.find("charset=");
    if (at == type.npos) return request->Text();
    // 8 is the length of "charset=". From `text/html; charset="gbk"; a=1` this leaves `"gbk";
    // a=1`, the next step cuts at the semicolon, and the last one takes the quotes away.
    std::string charset = type.substr(at + 8);
    charset = charset.substr(0, charset.find_first_of("; "));
    std::erase(charset, '"');
    try {
        return *engine::ConvertEncoding(request->Text(), charset, "utf-8", "?");
    } catch (const engine::ArgumentError&) {
        return request->Text();  // nobody knows it
    }
}

/// None where the bytes are no gzip data, which is logged.
std::shared_ptr<std::vector<std::uint8_t>> Unzip(std::span<const std::uint8_t> bytes) {
    try {
        // Held by pointer so that null can mean failure, while an empty vector remains a valid
        // result.
        return std::make_shared<std::vector<std::uint8_t>>(core::ZipUtil::Gunzip(bytes));
    } catch (const std::exception&) {
        engine::Log::Error("DecompressFromGzip get server list");
        return nullptr;
    }
}

// The two are separate so that a request can be quiet about its answers and still log its
// failures.
struct Reports {
    bool answers = true, errors = true;
};

// On each path the script hears exactly once, by OnHttpError or by OnHttpResponse. Data that can't
// be unzipped counts as an error, though the request itself went well.
void Answer(const Request& request, int callback, Reports reports) {
    if (!request->ErrorText().empty()) {
        if (reports.errors) CLog::Error(DescribeFailure(request));
        return CsCallLuaMgr::OnHttpError(callback);
    }
    const auto& bytes = request->Bytes();
    std::string text;
    // The address tells whether the reply is zipped, not the reply's headers. An empty body goes
    // to Decode instead of failing as gzip data. Unzipped bytes become the text as they are, with
    // no change of charset.
    if (request->call.url.find("isZip=1") != std::string::npos && !bytes.empty()) {
        if (reports.answers) CLog::Info("http bytes:" + std::to_string(bytes.size()));
        const auto unzipped = Unzip(bytes);
        if (!unzipped) return CsCallLuaMgr::OnHttpError(callback);
        text.assign(unzipped->begin(), unzipped->end());
    } else {
        text = Decode(request);
    }
    if (reports.answers) {
        CLog::Info("http返回");
        CLog::Info(core::WithoutSecrets(request->call.url));
        // Counted in UTF-16 units, so a Chinese character that takes three bytes in UTF-8 usually
        // counts as one. Of a reply with 200 units or more, neither length nor text is logged.
        const std::size_t length = engine::ToUtf16(text).size();
        if (length < 200) {
            CLog::Info(std::to_string(length));
            CLog::Info(core::WithoutSecrets(text));
        }
    }
    CsCallLuaMgr::OnHttpResponse(callback, text);
}

// ---- Requests ----

void SendHttpRequest2(int callback, std::string url, bool addStamp, bool log, bool logErrors) {
    if (log) CLog::Info("CommonBridge.SendHttpRequest");
    // The minutes stand where a month is expected; servers know it so.
    if (addStamp) url += "&v=" + client::LocalTime("%Y%M%d%I%M%S");
    if (log) CLog::Info(core::WithoutSecrets(url));
    // Asking for the log includes the errors. SendHttpRequest passes true for the last flag, so
    // its failures are logged even when the rest is quiet.
    const Reports reports{.answers = log, .errors = log || logErrors};
    HttpUtils::Instance->Get(url, [=](Request request) { Answer(request, callback, reports); });
}

void SendHttpRequest(int callback, std::string url, bool addStamp, bool log) {
    SendHttpRequest2(callback, std::move(url), addStamp, log, true);
}

/// Callbacks of 0 and below hear nothing.
void AnswerPost(int callback, const std::string& reply, const std::string& error) {
    // Logged before the callback is looked at, so a failure that no script listens for still
    // leaves a trace.
    if (!error.empty()) engine::Log::Error("http pos 错误 url：\n  error：" + error);
    if (callback <= 0) return;
    if (error.empty())
        CsCallLuaMgr::OnHttpResponse(callback, reply);
    else
        CsCallLuaMgr::OnHttpError(callback);
}

void PostWWW(const std::string& url, int callback, const std::vector<std::string>& keys,
             const std::vector<std::string>& values) {
    // Without this check the loop would read past the end of `values`. Surplus values are simply
    // ignored.
    if (values.size() < keys.size()) throw engine::ArgumentError("a form has fewer values than names");
    std::vector<std::pair<std::string, std::string>> fields;
    for (std::size_t i = 0; i < keys.size(); ++i) fields.emplace_back(keys[i], values[i]);
    HttpUtils::Instance->PostForm(
        url, fields, [callback](Request request) { AnswerPost(callback, request->Text(), request->ErrorText()); });
}

void PostWebRequest(const std::string& url, const std::string& text) {
    HttpUtils::Instance->PostWebRequestAsync(url, text);
}

void PostWebRequestAsync(const std::string& url, const std::string& text, const Text& contentType,
                         const Text& requestEncoding, const Text& responseEncoding, int callback) {
    HttpUtils::Instance->PostWebRequestAsync(
        url, text,
        [callback](const std::string& reply, const std::string& error) { AnswerPost(callback, reply, error); },
        contentType.value_or(""), requestEncoding.value_or("utf-8"), responseEncoding.value_or("utf-8"));
}

/// Who waits for the text of an address: one request serves them all.
std::map<std::string, std::vector<int>> s_textWaiters;

void LoadText(const std::string& url, int callback) {
    std::vector<int>& waiters = s_textWaiters[url];
    waiters.push_back(callback);
    // Three calls for one address before the answer arrives make one request and three callbacks.
    if (waiters.size() > 1) return;
    HttpUtils::Instance->Get(url, [url](Request request) {
        // Taken out of the map first, whether the request went well or not. If the list stayed,
        // the next LoadText of this address would find it filled, take a request to be under way
        // and send none.
        const auto waiting = s_textWaiters.extract(url);
        if (!request->ErrorText().empty()) {
            CLog::Error(DescribeFailure(request));
            engine::Log::Error(DescribeFailure(request));
            return;
        }
        const std::string text = Decode(request);
        CLog::Info("http返回");
        CLog::Info(core::WithoutSecrets(url));
        CLog::Info(core::WithoutSecrets(text));
        for (int id : waiting.mapped()) script::LuaCallbackQueue::AddEventCallback(id, text);
    });
}

/// The package's notice, of which the write folder gets a copy.
void LoadGainInfoNotice(int callback) {
    std::string text;
    try {
        text = engine::File::ReadText(engine::Application::PackageFolder() + "/gaininfonotice.json");
        // Written before the byte order mark is cut off, so the copy has the mark and the script's
        // text doesn't.
        engine::File::Write(client::BuildConfig::GetWritePath() + "/gaininfonotice.json", text);
        if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    } catch (const engine::FileError& error) {
        engine::Log::Error("the notice file is missing: " + std::string(error.what()));
    }
    // Queued after a failure too. If the file couldn't be read, the script gets an empty text.
    script::LuaCallbackQueue::AddEventCallback(callback, text);
}

// ---- Reports to the makers ----

/// Of all errors so far. Each report sends it whole.
std::string s_errorReports;

void ReportFirstError(const std::string& text, int ordinal) {
    // Any ordinal except 2 and 3 counts as the first.
    const char* label = ordinal == 3 ? "ThirdError" : ordinal == 2 ? "SecondError" : "FirstError";
    // The entry is added to those before it: label and time, the context in braces, the text, and
    // a semicolon as the end. After a second error the post therefore has both.
    s_errorReports += std::string(label) + ":" + client::LocalTime("%-m/%-d %-H:%-M:%-S") + "\n{" +
                      ClickStreamMgr::BuildContextText() + "}\n" + text + ";";
    PostWebRequest(SplitPackageConst::BSD_URL, s_errorReports);
}

void UploadStartLog() {
    const std::string log = CLog::EarlyLogText();
    if (log.empty()) return;
    engine::Log::Info("UpdateLoadClientCLog");
    PostWebRequest(SplitPackageConst::BSD_URL, log);
}

// ---- Texts ----

/// As servers of this game expect it, which isn't the usual way.
std::string EscapeQuery(const std::string& text) {
    // "a b&c" becomes "a+b%26c". The hex digits are lower case, and characters such as - _ . ~ * (
    // ) stay as they are.
    constexpr std::string_view special = "@&;:<>=?'/\\!#%+$,{}|^[]\"`", digits = "0123456789abcdef";
    std::string escaped;
    for (const char character : text) {
        // A plain char may be signed; a byte such as 0xE4 would then be negative, and shifting it
        // would give an index outside `digits`.
        const auto byte = static_cast<unsigned char>(character);
        if (byte == ' ')
            escaped += '+';
        else if (byte < 32 || byte > 126 || special.find(character) != special.npos)
            (escaped += '%') += {digits[byte >> 4], digits[byte & 15]};
        else
            escaped += character;
    }
    return escaped;
}

std::span<const std::uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

std::string GetMD5(const std::string& text) {
    return engine::ToLower(core::Md5Util::GetBytesMd5(BytesOf(text)));
}

}  // namespace

void AddWebCalls(CommonClass& c) {
    c.fn("SendHttpRequest", &SendHttpRequest, false, true);
    c.fn("SendHttpRequest2", &SendHttpRequest2, false, true, true);
    c.fn("PostWWW", &PostWWW);
    c.fn("PostWebRequest", &PostWebRequest);
    c.fn("PostWebRequestAsync", &PostWebRequestAsync);
    c.fn("LuaCallCSLoadTextByUrl", &LoadText);
    c.fn("LoadGainInfoNotice", &LoadGainInfoNotice);

    c.fn("SetIsSend2BSD", &ClickStreamMgr::SetIsSend2BSD);
    c.fn("AppedClickStream", &ClickStreamMgr::AppedClickStream);
    c.fn("AppedClickStreamStr", &ClickStreamMgr::AppedClickStreamStr);
    c.fn("ReportKaoShiKelvane", [](const std::string& /*text*/) {});
    c.fn("ReportFirstErrorKelvane", &ReportFirstError, 1);
    c.fn("UpdateLoadClientCLog", &UploadStartLog);
    c.var("KelvaneGlobalStr", &s_errorReports);
    // LogCatch gets the same function as scripts do, so errors from both sides collect in one
    // text.
    client::LogCatch::ReportFirstError = &ReportFirstError;

    c.fn("EscapeURL", &EscapeQuery);
    c.fn("GetEncodeUrl", [](const std::string& path) { return client::ResNameEncoder::GetEncodeUrl(path); });
    c.fn("GetEncodeStr", [](const std::string& name) { return client::ResNameEncoder::GetEncodeStr(name); });
    c.fn("GetMD5", &GetMD5);
    c.fn("DecompressFromGzip", [](script::RawBytes bytes) { return Unzip(BytesOf({bytes.data, bytes.length})); });
    c.fn("Decode", [](script::RawBytes /*bytes*/) { return Text(); });
}

}  // namespace bindings
