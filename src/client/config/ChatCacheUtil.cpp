#include "client/config/ChatCacheUtil.h"

#include <algorithm>
#include <map>
#include <vector>

#include "client/config/BuildConfig.h"
#include "client/config/ConfigLines.h"
#include "client/global/ScriptProxy.h"
#include "core/files/FileUtils.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/objects/Guard.h"

namespace client {

using core::LongValue;

namespace {

constexpr int kLineLimit = 100;
constexpr const char* kChannels = "31,15,6";

struct Conversation {
    int lines = 0;  ///< as counted; the file may hold more
    int added = 0;  ///< of them, since the start and before the stored ones were loaded
    bool isLoaded = false;
};
std::map<std::string, Conversation>& LineCounts() {
    static auto& counts = *new std::map<std::string, Conversation>;
    return counts;
}

std::string MakeCacheKey(LongValue first, LongValue second) {
    return first.ToStringByRadix() + "_" + second.ToStringByRadix();
}
std::string CacheFolder() {
    return BuildConfig::GetWritePath() + "/cc/";
}
std::string ChannelPath(LongValue id) {
    return BuildConfig::GetWritePath() + "/cchannel/" + id.ToStringByRadix();
}

std::vector<std::string> ReadLines(const std::string& path) {
    std::optional<core::Bytes> bytes = core::FileUtils::ReadFile(path);
    if (!bytes) return {};
    std::vector<std::string> lines = data::ConvertUtil::Split(std::string(bytes->begin(), bytes->end()), '\n');
    if (lines.back().empty()) lines.pop_back();
    return lines;
}

void TrimCache(const std::string& path) {
    std::vector<std::string> lines = ReadLines(path);
    const auto surplus = static_cast<int>(lines.size()) - ChatCacheUtil::CacheLineMax;
    lines.erase(lines.begin(), lines.begin() + std::clamp(surplus, 0, ChatCacheUtil::CacheLineMax));
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    engine::File::Write(path, text);
}

}  // namespace

void ChatCacheUtil::LoadCache(LongValue first, LongValue second, int) {
    const std::string key = MakeCacheKey(first, second);
    if (LineCounts()[key].isLoaded) return;
    std::vector<std::string> lines = ReadLines(CacheFolder() + key);
    const auto count = static_cast<int>(lines.size()), known = std::max(count - LineCounts()[key].added, 0);
    LineCounts()[key] = {count, 0, true};
    lines.erase(lines.begin() + known, lines.end());
    lines.erase(lines.begin(), lines.begin() + std::max(known - CacheLineMax, 0));
    for (const std::string& line : lines)
        engine::Guard("LoadCache", [&] { core::Ask<ScriptProxy>().AddPrivateByJson(DecodeStr(line)); });
}

void ChatCacheUtil::AddCache(LongValue first, LongValue second, const std::string& message) {
    const std::string key = MakeCacheKey(first, second), path = CacheFolder() + key;
    Conversation& conversation = LineCounts()[key];
    ++conversation.lines;
    if (!conversation.isLoaded) ++conversation.added;
    const std::string line = (EndsInsideLine(path) ? "\n" : "") + EecodeStr(message) + "\n";
    core::FileUtils::AppendFile(CacheFolder(), key, {reinterpret_cast<const std::uint8_t*>(line.data()), line.size()});
    if (conversation.lines <= kLineLimit) return;
    engine::Guard("TrimCache", [&] { TrimCache(path); });
    conversation.lines = CacheLineMax;
}

void ChatCacheUtil::DeleteCache(LongValue first, LongValue second) {
    const std::string key = MakeCacheKey(first, second);
    core::FileUtils::DeleteFile(CacheFolder() + key);
    LineCounts().erase(key);
}

void ChatCacheUtil::ClearCache() {
    LineCounts().clear();
}

void ChatCacheUtil::AddChannelCache(LongValue id, int a, int b, int c) {
    const std::string text = std::to_string(a) + "," + std::to_string(b) + "," + std::to_string(c);
    engine::Guard("AddChannelCache", [&] { engine::File::Write(ChannelPath(id), EecodeStr(text) + "\n"); });
}

std::string ChatCacheUtil::GetChannelCache(LongValue id) {
    const std::vector<std::string> lines = ReadLines(ChannelPath(id));
    return lines.empty() ? kChannels : DecodeStr(lines[0]);
}

std::string ChatCacheUtil::EecodeStr(const std::string& text) {
    std::string numbers;
    for (char byte : text) numbers += (numbers.empty() ? "" : ",") + std::to_string(static_cast<unsigned char>(byte));
    return numbers;
}

std::string ChatCacheUtil::DecodeStr(const std::string& numbers) {
    std::string text;
    if (numbers.empty()) return text;
    for (const std::string& piece : data::ConvertUtil::Split(numbers, ',')) {
        const auto byte = engine::ParseNumber<std::int32_t>(piece);
        if (!byte) throw engine::DataError("no number of a byte: " + piece);
        text += static_cast<char>(*byte);
    }
    return text;
}

}  // namespace client
