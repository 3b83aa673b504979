/*
 * Collects assets and lays them out as one bundle. Add appends an entry to list_ and the contents
 * to data_, and Bytes joins both behind the head. The reader finds contents by adding up sizes, so
 * both buffers must grow in the same order.
 */
#include "engine/bundle/BundleWriter.h"

#include <algorithm>
#include <limits>

#include "engine/bundle/BundleFormat.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace engine {
namespace {

// Low byte first, the reverse of ListReader::Number: 258 in two bytes becomes 02 01.
void AddNumber(std::vector<std::uint8_t>& to, std::uint64_t number, int size) {
    for (int i = 0; i < size; ++i) to.push_back(static_cast<std::uint8_t>(number >> (8 * i)));
}

void AddText(std::vector<std::uint8_t>& to, const std::string& text) {
    AddNumber(to, text.size(), 2);
    to.insert(to.end(), text.begin(), text.end());
}

}  // namespace

void BundleWriter::Add(std::string name, std::string kind, std::span<const std::uint8_t> bytes) {
    constexpr std::size_t kLongest = std::numeric_limits<std::uint16_t>::max();
    // The lengths are stored in two bytes, so 65535 is the limit. The checks precede the first
    // append, so a refused asset leaves the writer unchanged.
    if (name.empty() || name.size() > kLongest || kind.size() > kLongest)
        throw ArgumentError("a bad asset name: " + name);
    if (std::find(names_.begin(), names_.end(), name) != names_.end()) throw ArgumentError(name + " is there already");
    AddText(list_, name);
    AddText(list_, kind);
    AddNumber(list_, bytes.size(), 8);
    data_.insert(data_.end(), bytes.begin(), bytes.end());
    names_.push_back(std::move(name));
}

void BundleWriter::Add(std::string name, std::string kind, std::string_view bytes) {
    Add(std::move(name), std::move(kind), std::span(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()));
}

std::vector<std::uint8_t> BundleWriter::Bytes() const {
    // The mark and two numbers make 8 + 4 + 4 = 16 bytes. An asset "a" of kind "text" with 3 bytes
    // adds 17 to the list, giving 36 in all.
    std::vector<std::uint8_t> bytes(bundle_format::kMark.begin(), bundle_format::kMark.end());
    AddNumber(bytes, names_.size(), 4);
    AddNumber(bytes, list_.size(), 4);
    bytes.insert(bytes.end(), list_.begin(), list_.end());
    bytes.insert(bytes.end(), data_.begin(), data_.end());
    return bytes;
}

void BundleWriter::Write(const std::filesystem::path& path) const {
    File::Write(path, Bytes());
}

}  // namespace engine
