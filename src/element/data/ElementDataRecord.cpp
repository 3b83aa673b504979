#include <algorithm>

#include "element/data/RecordStream.h"

namespace element {

void ElementDataRecord::Load(core::QelmarStream& stream, int version) {
    RecordStream records(stream, version);
    Transfer(records);
}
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

void ElementDataRecord::Set(Settings& settings) {
    RecordStream records(settings);
    Transfer(records);
}

std::optional<std::string> RecordStream::TakeSetting(const char*& names) {
    const std::string_view rest(names), name = rest.substr(0, rest.find(','));
    names += std::min(rest.size(), rest.find_first_not_of(", ", name.size()));
    const auto found = settings_->find(name);
    if (found == settings_->end()) return std::nullopt;
    std::string setting = std::move(found->second);
    settings_->erase(found);
    return setting;
}

core::TextTokenStream RecordStream::SplitSetting(std::string setting) {
    std::ranges::replace(setting, ',', ';');
    return core::TextTokenStream(setting);
}

}  // namespace element
