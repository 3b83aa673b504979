/*
 * Handles the parts of a transfer that don't depend on a field's type: passing markers, and
 * finding settings by the names that FIELDS made.
 */
#include "element/data/RecordStream.h"

#include <algorithm>

#include "core/log/Errors.h"

namespace element {

void RecordStream::Marker(const char* name) {
    // Settings have no markers, so Unused ignores them there.
    if (!bytes_ || !isRead_) return Unused(std::string(name));
    const std::size_t length = bytes_->ReadUShort();
    // The stored text isn't compared with the name, only skipped by its length; that length is
    // checked before the position moves.
    if (length > bytes_->GetRemaining()) throw core::OutOfRangeError(name);
    bytes_->Seek(bytes_->GetPosition() + length);
}

std::optional<std::string> RecordStream::TakeSetting(const char*& names) {
    const std::string_view rest(names), name = rest.substr(0, rest.find(','));
    // From "Time, Value" this takes "Time" and moves on to "Value"; after the last name it stops
    // at the terminating zero.
    names += std::min(rest.size(), rest.find_first_not_of(", ", name.size()));
    known_.emplace(name);
    const auto found = settings_->find(name);
    if (found == settings_->end()) return std::nullopt;
    std::string setting = std::move(found->second);
    settings_->erase(found);
    return setting;
}

core::TextTokenStream RecordStream::SplitSetting(std::string setting) {
    // "0,1.5,0" becomes "0;1.5;0" before it is split into tokens.
    std::ranges::replace(setting, ',', ';');
    return core::TextTokenStream(setting);
}

}  // namespace element
