/*
 * Reads the stored form of a bundle through a ReadStream, which is a file, a block of memory or a
 * source of the caller's. The constructor checks the head and the list of assets and works out
 * where each asset's bytes start; Read then fetches one asset by seeking there. ReadAhead swaps
 * the stream for a copy in memory, and since that copy begins at position 0 the entries stay
 * valid.
 */
#include "engine/bundle/BundleContent.h"

#include <algorithm>
#include <cstring>
#include <fstream>
#include <unordered_set>

#include "engine/bundle/BundleFormat.h"
#include "engine/log/Error.h"

namespace engine {
namespace {

class FileStream : public ReadStream {
public:
    // Opens at the end, so that tellg gives the length.
    explicit FileStream(const std::filesystem::path& path) : file_(path, std::ios::binary | std::ios::ate) {
        std::error_code none;
        // Opening a directory succeeds on some platforms, hence the second test. The error_code
        // keeps is_directory itself from throwing.
        if (!file_ || std::filesystem::is_directory(path, none)) throw FileError("can't open " + path.string());
        length_ = file_.tellg();
    }
    std::size_t Read(std::span<std::uint8_t> into) override {
        file_.read(reinterpret_cast<char*>(into.data()), static_cast<std::streamsize>(into.size()));
        return static_cast<std::size_t>(file_.gcount());
    }
    void Seek(std::int64_t position) override {
        // A read that met the end leaves the fail bit set, and seekg would then do nothing.
        file_.clear();
        file_.seekg(position);
    }
    std::int64_t Length() override { return length_; }

private:
    std::ifstream file_;
    std::int64_t length_;
};

class MemoryStream : public ReadStream {
public:
    explicit MemoryStream(std::vector<std::uint8_t> bytes) : bytes_(std::move(bytes)) {}
    std::size_t Read(std::span<std::uint8_t> into) override {
        std::size_t count = std::min(into.size(), bytes_.size() - place_);
        std::copy_n(bytes_.data() + place_, count, into.data());
        place_ += count;
        return count;
    }
    // Clamps to the end, so place_ never exceeds the size and the subtraction in Read can't wrap.
    void Seek(std::int64_t position) override { place_ = std::min(static_cast<std::size_t>(position), bytes_.size()); }
    std::int64_t Length() override { return static_cast<std::int64_t>(bytes_.size()); }

private:
    std::vector<std::uint8_t> bytes_;
    std::size_t place_ = 0;
};

/// Numbers and texts of the list of assets.
class ListReader {
public:
    explicit ListReader(std::span<const std::uint8_t> bytes) : left_(bytes) {}

    // The low byte comes first: the bytes 02 01 give 1 + 1 * 256 + 1 = 258, as the second byte is
    // shifted by 8.
    std::uint64_t Number(std::size_t size) {
        std::span<const std::uint8_t> bytes = Take(size);
        std::uint64_t number = 0;
        // Widened before the shift, because an int can't be shifted by the 56 bits that the last
        // of eight bytes needs.
        for (std::size_t i = 0; i < size; ++i) number |= std::uint64_t{bytes[i]} << (8 * i);
        return number;
    }
    std::string Text() {
        std::span<const std::uint8_t> bytes = Take(Number(2));
        return {bytes.begin(), bytes.end()};
    }
    std::size_t Left() const { return left_.size(); }

private:
    // Each read of the list passes through here, so a length that points past the end throws
    // before a byte is touched.
    std::span<const std::uint8_t> Take(std::size_t size) {
        if (size > left_.size()) throw DataError("the list of assets is cut short");
        std::span<const std::uint8_t> taken = left_.first(size);
        left_ = left_.subspan(size);
        return taken;
    }
    std::span<const std::uint8_t> left_;
};

// A short read counts as a damaged bundle. Assets without bytes never reach the stream.
void ReadWhole(ReadStream& stream, std::span<std::uint8_t> into) {
    if (!into.empty() && stream.Read(into) != into.size()) throw DataError("the bundle is cut short");
}

}  // namespace

BundleContent::BundleContent(std::shared_ptr<ReadStream> stream) : stream_(std::move(stream)) {
    using namespace bundle_format;
    // A negative length counts as 0; cast directly, it would become a huge number.
    auto length = static_cast<std::uint64_t>(std::max<std::int64_t>(stream_->Length(), 0));
    if (length < kHeadSize) throw DataError("this is no bundle");
    std::vector<std::uint8_t> bytes(kHeadSize);
    stream_->Seek(0);
    ReadWhole(*stream_, bytes);
    if (std::memcmp(bytes.data(), kMark.data(), kMark.size()) != 0) throw DataError("this is no bundle");
    ListReader head(std::span<const std::uint8_t>(bytes).subspan(kMark.size()));
    std::uint64_t count = head.Number(4), listSize = head.Number(4);
    std::uint64_t place = kHeadSize + listSize;
    // Checked before the list is allocated. An entry takes at least 2 + 2 + 8 = 12 bytes, so a
    // list of 30 bytes can hold no more than 2.
    if (place > length || count > listSize / kSmallestEntry) throw DataError("the list of assets can't be right");

    bytes.resize(listSize);
    // Reads on from the end of the head, so nothing may move the stream in between.
    ReadWhole(*stream_, bytes);
    ListReader list(bytes);
    std::unordered_set<std::string> names;
    while (entries_.size() < count) {
        // Braces evaluate from left to right, which makes the first text the name and the second
        // the kind.
        Entry entry{list.Text(), list.Text(), static_cast<std::int64_t>(place), 0};
        std::uint64_t size = list.Number(8);
        // The place never exceeds the length, so this difference can't wrap, while place + size
        // could overflow.
        if (size > length - place) throw DataError(entry.name + " is longer than the bundle");
        if (!names.insert(entry.name).second) throw DataError(entry.name + " is there twice");
        entry.size = static_cast<std::int64_t>(size);
        // Starts aren't stored: with a head of 16 and a list of 40, the first asset starts at 56,
        // and if it has 10 bytes the second starts at 66.
        place += size;
        entries_.push_back(std::move(entry));
    }
    if (list.Left() > 0) throw DataError("the list of assets is too long");
}

std::vector<std::uint8_t> BundleContent::Read(const Entry& entry) {
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(entry.size));
    stream_->Seek(entry.start);
    ReadWhole(*stream_, bytes);
    return bytes;
}

void BundleContent::ReadAhead(std::atomic<float>& progress, const std::atomic<bool>& isGivenUp) {
    constexpr std::size_t kPiece = 256 * 1024;
    if (entries_.empty()) return;
    // Ends with the last asset; whatever the stream holds after it isn't read.
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(entries_.back().start + entries_.back().size));
    stream_->Seek(0);
    // Reading in pieces lets the flag be looked at in between: 600 KiB are read as 256, 256 and
    // 88.
    for (std::size_t place = 0; place < bytes.size(); place += kPiece) {
        if (isGivenUp) throw Error("the load was given up");
        ReadWhole(*stream_, std::span(bytes).subspan(place, std::min(kPiece, bytes.size() - place)));
        progress = static_cast<float>(place) / static_cast<float>(bytes.size());
    }
    // Swapped only after everything was read, so a failure leaves the old stream in place.
    stream_ = MakeMemoryStream(std::move(bytes));
}

std::shared_ptr<ReadStream> OpenFileStream(const std::filesystem::path& path) {
    return std::make_shared<FileStream>(path);
}
std::shared_ptr<ReadStream> MakeMemoryStream(std::vector<std::uint8_t> bytes) {
    return std::make_shared<MemoryStream>(std::move(bytes));
}

}  // namespace engine
