/*
 * Turns the lines of a version list into items and picks the one to update with. Choose splits the
 * list into lines and gives each to Parse, which splits it again into fields and refuses it as a
 * whole if one is wrong. Write gives back the form that Parse reads, and CheckMD5 compares a
 * pack's sum with that of its part.
 */
#include "resource/update/VersionItem.h"

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/packs/ResourceFiles.h"

namespace resource {

using core::FrameworkLog;
using engine::ParseNumber;

namespace {

std::vector<std::string_view> Split(std::string_view text, char mark) {
    std::vector<std::string_view> pieces;
    // Empty pieces are kept: an empty text gives one, and two marks in a row give one between
    // them. So a line break at the end of a list makes Parse refuse one more, empty line. The
    // pieces point into the text and hold no copy.
    for (;;) {
        const std::size_t end = text.find(mark);
        pieces.push_back(text.substr(0, end));
        if (end == text.npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

}  // namespace

bool VersionItem::CheckMD5(std::size_t index, std::string_view md5) const {
    if (index >= parts.size()) {
        engine::Log::Error("update CheckMD5 index out of array " + std::to_string(parts.size()) + " , " +
                           std::to_string(index));
        return false;
    }
    if (IsSameSum(parts[index].md5, md5)) return true;
    engine::Log::Error("diff packet " + std::to_string(index) + " MD5验证失败, 正确MD5=" + parts[index].md5 +
                       ",文件MD5=" + std::string(md5));
    return false;
}

std::optional<VersionItem> VersionItem::Parse(std::string_view line) {
    constexpr std::size_t kHead = 4;
    const std::vector<std::string_view> fields = Split(line, ' ');
    const std::string about = "parse version line " + std::string(line);
    auto refuse = [&](const std::string& why) {
        FrameworkLog::Warning(about + why);
        return std::nullopt;
    };
    // This comes before the first four fields are touched, as a short line has fewer.
    if (fields.size() < kHead) return refuse(" len_part only " + std::to_string(fields.size()));
    const auto source = ParseNumber<int>(fields[0]), destination = ParseNumber<int>(fields[1]);
    const auto size = ParseNumber<std::int64_t>(fields[2]);
    const auto count = ParseNumber<int>(fields[3]);
    if (!source || !destination || !size || !count || *size < 0 || *count < 0) return refuse(": not a number");
    // Each part takes two fields, its sum and its size: "3 5 4096 2 aa 1024 bb 3072" has a count
    // of 2 and needs 4 + 2 * 2 = 8. A negative count is refused above, since it would turn into a
    // huge number in this cast.
    if (const std::size_t needed = kHead + 2 * static_cast<std::size_t>(*count); fields.size() != needed)
        return refuse(", need_part_len (" + std::to_string(needed) + ") > real_part_len (" +
                      std::to_string(fields.size()) + ")");
    VersionItem item{*source, *destination, *size, {}};
    for (std::size_t i = kHead; i < fields.size(); i += 2) {
        const auto partSize = ParseNumber<std::int64_t>(fields[i + 1]);
        if (!partSize || *partSize < 0) return refuse(": not a number");
        item.parts.push_back({std::string(fields[i]), *partSize});
    }
    return item;
}

std::string VersionItem::Write() const {
    std::string line = std::to_string(m_srcVersion) + " " + std::to_string(m_destVersion) + " " + std::to_string(size) +
                       " " + std::to_string(parts.size());
    for (const Part& part : parts) line += " " + part.md5 + " " + std::to_string(part.size);
    return line;
}

std::optional<VersionItem> VersionItem::Choose(std::string_view list, int version) {
    std::optional<VersionItem> chosen, lowest;
    for (std::string_view line : Split(list, '\n')) {
        std::optional<VersionItem> item = Parse(line);
        if (!item) continue;
        if (item->m_srcVersion == version)
            FrameworkLog::Warning("src_v == cur_res_version) " + std::to_string(version));
        if (item->m_srcVersion == version && (!chosen || item->m_destVersion > chosen->m_destVersion))
            chosen = std::move(item);
        else if (!chosen && (!lowest || item->m_srcVersion < lowest->m_srcVersion))
            lowest = std::move(item);
    }
    const std::optional<VersionItem>& found = chosen ? chosen : lowest;
    // Nothing is found only if no line could be parsed. Past this point, lowest has a value
    // whenever chosen has none, which the last warning relies on.
    if (!found) return found;
    if (!chosen) FrameworkLog::Warning("找不到kq原版本diff信息 采用最小版本号的来diff: ");
    FrameworkLog::Warning("m_destVersionItem " + std::to_string(version) + " " + found->Write());
    if (!chosen && version < lowest->m_destVersion)
        FrameworkLog::Warning("Diff配置找不到源版本" + std::to_string(version) + ",采用当前最小版本" + lowest->Write() +
                              "到最新版本的Diff包更新");
    return found;
}

}  // namespace resource
