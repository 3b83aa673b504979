/*
 * Asks several servers for the same small text and settles on the first good answer. Start sends
 * the requests, OnAnswer sorts the replies into text and failure, and the derived steps judge
 * them. Accept ends the step, Reject asks the player and begins again at Start, and until one of
 * them comes a bad answer is merely counted. The version step decides review and test flags, and
 * the configuration step reads the file that comes after it.
 */
#include "startup/chain/SourceTextStep.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <vector>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "client/log/CLog.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/scene/Time.h"
#include "engine/web/WebRequest.h"

namespace startup {

using client::BuildConfig;
using client::CLog;
using client::StartConfig;
using data::ConvertUtil::Split;

void SourceTextStep::Start() {
    // Start is also the retry button's handler, so the count of the last round must go.
    failCount_ = 0;
    CLog::Info(std::string(name_) + " Start, jinhua:" + (BuildConfig::fuhua ? "True" : "False"));
    startTime_ = engine::Time::RealSeconds();
    if (!BuildConfig::fuhua || StartConfig::InKaoShiTime()) {
        OnSkip();
        return Finish();
    }
    // Asked for at each start, not at construction, since the name can depend on what earlier
    // steps have learned.
    fileName_ = FileName();
    std::vector<std::string> urls = StartConfig::Urls(fileName_);
    // Taken before the list is moved away; IsLastFailure measures against it.
    urlCount_ = static_cast<int>(urls.size());
    Screen().StartLoaderWithMultiRequest(std::move(urls), On(&SourceTextStep::OnAnswer), 3, true);
}

// Comes once for each source until the loader is stopped, so the handlers below must count a bad
// answer exactly once.
void SourceTextStep::OnAnswer(std::shared_ptr<engine::WebRequest> request) {
    if (request->ErrorText().empty())
        OnText(request->Text());
    else
        OnNetworkFailure(request->ErrorText());
}

// The loader stops first: late answers would otherwise reach a finished step, and Finish may begin
// the next step's download in this call.
void SourceTextStep::Accept() {
    Screen().StopLoader();
    // Seconds to milliseconds: 0.25 gives 250. After a retry it measures the last round only.
    const int milliseconds = static_cast<int>((engine::Time::RealSeconds() - startTime_) * 1000);
    CLog::Info(std::string(name_) + " Finish 时间差:" + std::to_string(milliseconds) + "毫秒");
    Finish();
}

void SourceTextStep::Reject(const std::string& question) {
    Screen().StopLoader();
    Screen().ShowAlert(question, On(&SourceTextStep::Start));
}

// ---- Review and test ----

namespace {

/// Whether one of the entries passes, blanks in them aside.
template <class Test>
bool AnyEntry(const std::string& group, Test test) {
    // Split gives copies, so the blanks are erased there and not in the caller's text: "1.2 | 1.3"
    // is tested as "1.2" and "1.3".
    return std::ranges::any_of(Split(group, '|'), [&](std::string& entry) {
        std::erase(entry, ' ');
        return test(entry);
    });
}

}  // namespace

bool VerConfigStep::MatchAddressPattern(const std::string& address, const std::string& pattern) {
    return !address.empty() && !pattern.empty() &&
           std::ranges::equal(Split(address, '.'), Split(pattern, '.'),
                              [](const auto& a, const auto& b) { return a == b || a == "*" || b == "*"; });
}

// The first line holds groups of versions, the second, if there is one, groups of addresses.
// Groups are parted by ";" and their entries by "|"; the first group is for review, the second for
// the test. With "1.2|1.3;2.0", version 2.0 sets StartConfigCeshi and clears StartConfigKaoShi,
// unless an address matches. All checks come before the flags are written, so a throw leaves both
// as they were.
void VerConfigStep::ParseConfig(const std::string& text) {
    // Kept even if the text turns out to be broken.
    BuildConfig::verConfigContent = text;
    if (text.empty()) throw engine::DataError("ver.txt 内容为null");
    // Some network wants a login. Behind the addresses the file may hold anything.
    const std::size_t start = text.find_first_not_of(" \t\r\n\xEF\xBB\xBF");
    // Blanks and a byte order mark before the "<" are skipped, so they can't hide a web page.
    if (start != text.npos && text[start] == '<') throw engine::DataError("ver.txt is a web page");
    CLog::Info("ver:" + text);
    const std::vector<std::string> lines = Split(text, '\n');
    const std::vector<std::string> versions = Split(lines[0], ';');
    // A line with nothing but the carriage return of a Windows line end counts as empty.
    const bool hasAddresses = lines.size() > 1 && !lines[1].empty() && lines[1] != "\r";
    const std::vector<std::string> addresses = Split(hasAddresses ? lines[1] : "", ';');
    // Makes addresses[i] valid for every i in the loop below.
    if (hasAddresses && addresses.size() < versions.size())
        throw engine::DataError("ver.txt has fewer groups of addresses than of versions");

    const std::array flags = {&BuildConfig::StartConfigKaoShi, &BuildConfig::StartConfigCeshi};
    // With a single group of versions only the first flag is written; the second keeps its value.
    for (std::size_t i = 0; i < std::min(versions.size(), flags.size()); ++i)
        *flags[i] =
            AnyEntry(versions[i], [](const std::string& entry) { return entry == BuildConfig::appVersionStr; }) ||
            (hasAddresses && AnyEntry(addresses[i], [](const std::string& entry) {
                 return MatchAddressPattern(BuildConfig::LocalIP, entry);
             }));
    engine::Log::Info("ParseConfig ver.txt \n" + text + " \nkaoshi：" +
                      (BuildConfig::StartConfigKaoShi ? "True" : "False"));
}

std::string VerConfigStep::FileName() const {
    return BuildConfig::GetSplitPackageUrlAdd() + "ver.txt";
}

// A broken text counts as a failed source, like a network error, but has a code of its own.
void VerConfigStep::OnText(const std::string& text) {
    try {
        ParseConfig(text);
    } catch (const engine::DataError& error) {
        engine::Log::Error(std::string("VerConfig ParseConfig Error:") + error.what());
        return OnFailure("", "1001.1");
    }
    // Outside the try, since Finish can begin the next steps, and what they throw is no parse
    // error.
    Accept();
}

void VerConfigStep::OnNetworkFailure(const std::string& error) {
    OnFailure(error, "1001");
}

void VerConfigStep::OnFailure(const std::string& error, const std::string& errorCode) {
    // With three sources the first two failures return here, and the third asks the player. The
    // code shown is that of the last failure.
    if (!IsLastFailure()) return;
    Screen().ShowLoading("", 1, 6);
    engine::Log::Error("下载ver.txt失败！！" + error);
    Reject("由于网络异常，请检查网络后重试。\n错误码：" + errorCode);
}

// ---- The start configuration ----

std::string StartConfigStep::FileName() const {
    return StartConfig::FileName();
}

void StartConfigStep::OnSkip() {
    // Marks the configuration as loaded although nothing was read.
    StartConfig::loadedConfig = true;
}

void StartConfigStep::OnText(const std::string& text) {
    CLog::Info("startconfig:" + text);
    // Parse returns true for a text it can't use, so this branch is the failure.
    if (StartConfig::Parse(text)) {
        if (!IsLastFailure()) return;  // another server may have a good one
        return Reject(fileName_ + "格式不正确，请检查网络是否正确。\n错误码：1003");
    }
    // Has to come before Accept, which may already begin the next step.
    Screen().ApplyLayout();
    Accept();
}

// Shares its count with the badly formed texts of OnText, so a mix of both also ends in one
// question.
void StartConfigStep::OnNetworkFailure(const std::string& error) {
    if (!IsLastFailure()) return;
    Screen().ShowLoading(fileName_ + "下载失败，请您检查一下网络是否顺畅", 1, 6);
    engine::Log::Error("下载" + fileName_ + "失败！！" + error);
    Reject("由于网络异常，请检查网络后重试。\n错误码：1002");
}

}  // namespace startup
