/*
 * Turns a resource record into a line of text and back. Both directions use the same order of
 * fields, and kinds are written by name. Broken text throws a DataError out of the constructor, so
 * no half-read record is left.
 */
#include "startup/chain/ResDebugger.h"

#include "data/table/ConvertUtil.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"

namespace startup {
namespace {

int ToNumber(const std::string& text) {
    const auto number = engine::ParseNumber<int>(text);
    if (!number) throw engine::DataError(text + " is no number");
    return *number;
}

resource::ResType ToKind(const std::string& name) {
    // Asks for the name of each value in turn, the maximum included, so the names must match
    // exactly, case and all.
    for (int i = 0; i <= static_cast<int>(resource::ResType::eMaxResTypeNum); ++i)
        if (auto kind = static_cast<resource::ResType>(i); resource::ResTypeName(kind) == name) return kind;
    throw engine::DataError("there is no kind " + name);
}

}  // namespace

ResDebugRecord::ResDebugRecord(const std::string& text) {
    const std::vector<std::string> pieces = data::ConvertUtil::Split(text, "\t\n", true);
    // Pieces after the fourth are ignored.
    if (pieces.size() < 4) throw engine::DataError("this is no record: " + text);
    id = ToNumber(pieces[0]);
    kind = ToKind(pieces[1]);
    name = pieces[2];
    count = ToNumber(pieces[3]);
}

// The handle `obj` is left out, so a record read back has none.
std::string ResDebugRecord::ToString() const {
    return std::to_string(id) + "\t" + resource::ResTypeName(kind) + "\t" + name + "\t" + std::to_string(count);
}

}  // namespace startup
