/*
 * Turns the binary description of packs into a PackDescription and back. Read takes the earlier
 * form and today's, while Write makes today's only. The fields have no names or offsets, so both
 * must keep the same order, and the flags at the front decide which lists follow.
 */
#include "resource/packs/PackDescription.h"

#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace resource {

using core::FrameworkLog;
using core::QelmarStream;

namespace {

constexpr const char* PACK_DESC_HEAD = "tsk_pack_desc";
constexpr int PACK_DESC_VERSION = 3, PACK_DESC_VERSION_OLD = 2;

std::vector<int> ReadIds(QelmarStream& stream) {
    const int count = stream.ReadInt();
    // Checked before the memory is taken, so that a broken count can't ask for gigabytes. With 10
    // bytes left there is room for two ids, and a count of 3 throws.
    if (count < 0 || static_cast<std::size_t>(count) > stream.GetRemaining() / sizeof(int))
        throw engine::DataError("a description of packs is cut off");
    std::vector<int> ids(static_cast<std::size_t>(count));
    for (int& id : ids) id = stream.ReadInt();
    return ids;
}

void WriteIds(QelmarStream& stream, const std::vector<int>& ids) {
    stream.WriteInt(static_cast<int>(ids.size()));
    for (int id : ids) stream.WriteInt(id);
}

}  // namespace

std::optional<PackDescription> PackDescription::Read(QelmarStream& stream) {
    if (stream.ReadString() != PACK_DESC_HEAD) {
        FrameworkLog::Warning("非法pack_desc文件 头部不一致");
        return std::nullopt;
    }
    PackDescription description;
    const int version = stream.ReadInt();
    // What the earlier form implies: its list of packs follows without a flag, and it has no list
    // of missing resources.
    bool hasPacks = true, hasMissing = false;
    if (version == PACK_DESC_VERSION) {
        hasPacks = stream.ReadBool();
        hasMissing = stream.ReadBool();
        description.hasExtensionPack = stream.ReadBool();
        description.extensionSize = stream.ReadInt();
        // The number of packs is only logged, as the list brings its own. The sums have to be read
        // past, or the list would begin at the wrong place.
        const int packCount = stream.ReadInt(), sumCount = stream.ReadInt();
        for (int i = 0; i < sumCount; ++i) {
            stream.ReadString();
            stream.ReadInt();
        }
        auto text = [](bool flag) { return flag ? "True" : "False"; };
        FrameworkLog::Log(std::string("bzip=") + text(hasPacks) + " bex=" + text(hasMissing) +
                              " bexpak=" + text(*description.hasExtensionPack) +
                              " exsize=" + std::to_string(description.extensionSize) +
                              " nzip=" + std::to_string(packCount) + " nMD5=" + std::to_string(sumCount),
                          2);
    } else if (version != PACK_DESC_VERSION_OLD) {
        FrameworkLog::Warning("pack_desc 非法文件 版本不一致");
        return std::nullopt;
    }
    if (hasPacks)
        for (int count = stream.ReadInt(); count > 0; --count) {
            std::string name = stream.ReadString();
            // The name becomes part of a path later.
            if (!engine::File::StaysInside(name)) throw engine::DataError("a pack lies outside the package: " + name);
            description.packs.push_back({std::move(name), ReadIds(stream)});
        }
    if (hasMissing) description.missing = ReadIds(stream);
    return description;
}

core::Bytes PackDescription::Write() const {
    QelmarStream stream;
    stream.WriteString(PACK_DESC_HEAD);
    stream.WriteInt(PACK_DESC_VERSION);
    // Without packs not even their count is written below, and Read relies on this flag to skip
    // it.
    stream.WriteBool(!packs.empty());
    // An empty list still counts as given and is written with count 0, so that it doesn't come
    // back as none.
    stream.WriteBool(missing.has_value());
    stream.WriteBool(hasExtensionPack.value_or(false));
    stream.WriteInt(extensionSize);
    stream.WriteInt(static_cast<int>(packs.size()));
    // No sums, so no pairs of string and number may follow.
    stream.WriteInt(0);
    if (!packs.empty()) {
        stream.WriteInt(static_cast<int>(packs.size()));
        for (const Pack& pack : packs) {
            stream.WriteString(pack.name);
            WriteIds(stream, pack.resources);
        }
    }
    if (missing) WriteIds(stream, *missing);
    return *stream.DetachMemoryStream();
}

}  // namespace resource
