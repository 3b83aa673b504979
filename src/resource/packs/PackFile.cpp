/*
 * Reads and writes packs: a head, a count, each file's fields with its bytes right behind, then
 * sums and, for updates, ids. Reading notes where the bytes lie and jumps over them, so a caller
 * seeks to a position to get them. A PackWriter is used in the order constructor, Add for each
 * file, Finish, and the count at the front is set last.
 */
#include "resource/packs/PackFile.h"

#include <limits>

#include "core/files/Md5Util.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace resource {
namespace {

/// Follows the files. Any other number means that there are no sums.
constexpr std::int16_t kSumsFollow = 0;
/// A file without a name and without bytes.
constexpr std::int64_t kLeastFile = 2 + 4 + 4 + 4;

template <class Stream>
PackedFile ReadFile(Stream& pack) {
    PackedFile file;
    file.name = pack.ReadString();
    file.version = pack.ReadInt();
    const int kind = pack.ReadInt();
    file.length = pack.ReadInt();
    file.position = static_cast<std::int64_t>(pack.GetPosition());
    if (kind < 0 || kind > static_cast<int>(ResType::eUnDefine))
        throw engine::DataError("a pack has a file of no kind: " + file.name);
    file.kind = static_cast<ResType>(kind);
    if (file.name.empty() || !engine::File::StaysInside(file.name))
        throw engine::DataError("a pack has a file that leaves the folder: " + file.name);
    // Without this the jump below could go backwards or past the end.
    if (file.length < 0 || std::cmp_greater(file.length, pack.GetRemaining()))
        throw engine::DataError("a pack is cut off in " + file.name);
    pack.Seek(static_cast<std::size_t>(file.position + file.length));
    return file;
}

template <class Stream>
PackContent Read(Stream& pack, std::string_view head) {
    PackContent content;
    pack.Seek(0);
    content.head = pack.ReadString();
    // The content stays without files and trailer, so IsWhole is false too.
    if (content.head != head) return content;
    const int count = pack.ReadInt();
    // With 100 bytes left at most seven files of 14 bytes fit, so a count of 8 throws before
    // anything is read.
    if (count < 0 || std::cmp_greater(count, pack.GetRemaining() / kLeastFile))
        throw engine::DataError("a pack has too few bytes for its files");
    for (int i = 0; i < count; ++i) content.files.push_back(ReadFile(pack));

    content.hasTrailer = pack.GetRemaining() > 0;
    // A pack that ends here isn't whole. One with another number here is, since sumCount stays -1.
    if (!content.hasTrailer || pack.ReadShort() != kSumsFollow) return content;
    pack.ReadInt();
    content.sumCount = pack.ReadInt();
    // If fewer sums are announced, the last files keep an empty one. If there are more, the
    // surplus stays unread, and IsWhole is false.
    for (int i = 0; i < content.sumCount && i < count; ++i)
        content.files[static_cast<std::size_t>(i)].md5 = pack.ReadString();
    // The ids can be found only after exactly one sum for each file.
    if (head != VERSION_DIFF_TAG || content.sumCount != count || pack.GetRemaining() == 0) return content;
    // With another number of ids nobody knows whose they are.
    if (pack.ReadInt() == count)
        for (PackedFile& file : content.files) file.id = pack.ReadInt();
    return content;
}

}  // namespace

std::string PackedFile::Path(bool isPlain) const {
    return name + (isPlain ? "" : "_v" + std::to_string(version)) + ResKindUtil::GetKindExtension(kind);
}

PackContent ReadPack(core::QelmarStream& pack, std::string_view head) {
    return Read(pack, head);
}
PackContent ReadPack(FileByteStream& pack, std::string_view head) {
    return Read(pack, head);
}

PackWriter::PackWriter(const std::string& path, std::string_view head)
    : file_(path, FileByteStream::Mode::Create), hasIds_(head == VERSION_DIFF_TAG) {
    file_.WriteString(head);
    countPosition_ = file_.GetPosition();
    // Holds the place for the count, which isn't known until Finish.
    file_.WriteInt(0);
}

void PackWriter::Add(const std::string& name, int version, ResType kind, std::span<const std::uint8_t> bytes, int id) {
    // The format has 32 bits with a sign for the length. Checked before the first write, so a
    // refused file leaves no half entry.
    if (bytes.size() > std::numeric_limits<std::int32_t>::max())
        throw engine::ArgumentError(name + " is too large for a pack");
    file_.WriteString(name);
    file_.WriteInt(version);
    file_.WriteInt(static_cast<int>(kind));
    file_.WriteInt(static_cast<std::int32_t>(bytes.size()));
    file_.Write(bytes);
    sums_.push_back(core::Md5Util::GetBytesMd5(bytes));
    if (hasIds_) ids_.push_back(id);
}

void PackWriter::Finish() {
    const auto count = static_cast<std::int32_t>(sums_.size());
    file_.WriteShort(kSumsFollow);
    file_.WriteInt(0);
    file_.WriteInt(count);
    for (const std::string& sum : sums_) file_.WriteString(sum);
    // Left out with no ids, where Read expects the end of the pack.
    if (!ids_.empty()) file_.WriteInt(count);
    for (int id : ids_) file_.WriteInt(id);
    file_.Seek(countPosition_);
    file_.WriteInt(count);
    file_.Close();
}

}  // namespace resource
