/*
 * Reads and writes a whole collection of elements behind a version number. Loading checks that
 * number first, then builds a RecordStream with it, so that later fields are skipped for older
 * data; saving puts the latest number in front. All four ways meet in one Transfer, which goes
 * through the elements in the same order for bytes and text.
 */
#include "element/data/ElementFile.h"

#include "element/data/RecordStream.h"
#include "engine/log/Log.h"

namespace element {
namespace {

constexpr int kOldest = ElementDataConst::kOldestVersion, kLatest = ElementDataConst::kVersion;

/// Where it isn't empty, the file can't be read.
std::string CheckBytes(int version) {
    const std::string own = std::to_string(version);
    // With versions 26 to 39 supported, 40 gives this message, 25 the next one, and both 26 and 39
    // pass.
    if (version > kLatest)
        return "elementdata load Fail， code version is to low(" + std::to_string(kLatest) + ") data version(" + own +
               "）";
    if (version < kOldest)
        return "elementdata load Fail， data version is to low(" + own + ") engine support min version(" +
               std::to_string(kOldest) + "）";
    return "";
}
std::string CheckText(int version) {
    const std::string latest = std::to_string(kLatest);
    if (version > kLatest)
        return "元素数据读取异常，无法使用低版本逻辑(" + latest + ") 解析高版本数据(" + std::to_string(version) + "）";
    return version < kOldest ? "元素数据版本过低，已经被引擎抛弃！！" + latest : "";
}

// Logs the message itself, so callers only have to return false.
bool IsGood(const std::string& error) {
    if (!error.empty()) engine::Log::Error(error);
    return error.empty();
}

}  // namespace

void ElementFile::Transfer(RecordStream& stream) {
    stream(FIELDS(description));
    constexpr std::size_t kElementBytes = 30;
    int place = 0;
    stream.List(elements, kElementBytes, [&](std::shared_ptr<const ElementData>& element) {
        // Elements are shared as const, so the work is done on a copy; an empty pointer gives a
        // default element to fill.
        const auto record = element ? std::make_shared<ElementData>(*element) : std::make_shared<ElementData>();
        // People find their way in a text by places and names.
        if (stream.IsText() && place == 0) stream.Unused(std::string());
        // Unused takes its values by copy: written, they are labels for people; read, they are
        // passed over and change nothing in the record.
        if (stream.IsText()) stream.Unused(place), stream.Unused(record->Name);
        record->Transfer(stream);
        if (stream.IsText()) stream.Unused(std::string());
        ++place;
        // This happens when saving too: afterwards the list holds the copies instead of the
        // pointers that were put in.
        element = record;
    });
}

bool ElementFile::Load(core::QelmarStream& stream) {
    // The number has to be taken before the RecordStream is made, since its version decides which
    // fields are expected.
    const int version = stream.ReadInt();
    if (!IsGood(CheckBytes(version))) return false;
    RecordStream records(stream, version);
    Transfer(records);
    return true;
}
bool ElementFile::LoadText(core::TextTokenStream& stream) {
    const int version = stream.ReadInt();
    if (!IsGood(CheckText(version))) return false;
    RecordStream records(stream, version);
    Transfer(records);
    return true;
}
void ElementFile::Save(core::QelmarStream& stream) {
    stream.WriteInt(kLatest);
    RecordStream records(stream);
    Transfer(records);
}
void ElementFile::SaveText(core::TextTokenStream& stream) {
    stream.WriteInt(kLatest);
    RecordStream records(stream);
    Transfer(records);
}

}  // namespace element
