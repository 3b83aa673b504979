/*
 * Each entry point wraps its source in a RecordStream and passes that to the virtual Transfer, so
 * that one list of fields serves bytes, text and settings by name.
 */
#include "element/data/RecordStream.h"

namespace element {

void ElementDataRecord::Load(core::QelmarStream& stream, int version) {
    RecordStream records(stream, version);
    Transfer(records);
}
// The stream's own IsRead decides the direction, not the method called here.
void ElementDataRecord::Save(core::QelmarStream& stream) {
    RecordStream records(stream);
    Transfer(records);
}
void ElementDataRecord::LoadText(core::TextTokenStream& stream, int version) {
    RecordStream records(stream, version);
    Transfer(records);
}
void ElementDataRecord::SaveText(core::TextTokenStream& stream) {
    RecordStream records(stream);
    Transfer(records);
}

std::set<std::string> ElementDataRecord::Set(Settings& settings) {
    RecordStream records(settings);
    Transfer(records);
    // Filled by Transfer, which notes a name whether or not a setting was given for it.
    return records.KnownSettings();
}

}  // namespace element
