/*
 * Splits a map's text into lines, and a line into its word, names and settings. ForEachMapLine
 * makes a MapLine for each line that has a word, hands it to the caller and then checks it. The
 * methods that ask for something also note what was asked, even if it is absent. CheckAllUsed
 * compares these notes with the line, so a misspelt name or setting is an error and isn't silently
 * dropped.
 */
#include "packer/MapText.h"

#include <algorithm>
#include <sstream>

#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Names.h"

namespace sample {

using engine::DataError;

// Only spaces count as indent. A line without anything else gets npos, which does no harm in
// ForEachMapLine, as it skips lines without a word.
MapLine::MapLine(std::string_view line) : indent_(line.find_first_not_of(' ')) {
    std::istringstream words{std::string(line.substr(0, line.find("//")))};
    words >> word_;
    for (std::string word; words >> word;) {
        // The first "=" divides, so a value may contain more of them. In "thing rock far at=3,4",
        // "rock" and "far" become names, and "at" a setting with the value "3,4".
        const std::size_t equals = word.find('=');
        if (equals == word.npos)
            names_.push_back(word);
        else if (!settings_.emplace(word.substr(0, equals), word.substr(equals + 1)).second)
            throw DataError(word.substr(0, equals) + " is given twice");
    }
}

const std::string& MapLine::Name(std::size_t place) {
    if (names_.size() <= place) throw DataError(word_ + (place == 0 ? " needs a name" : " needs another name"));
    used_.insert(names_[place]);
    return names_[place];
}

int MapLine::NumberedName() {
    const auto number = engine::ParseNumber<int>(Name());
    if (!number) throw DataError(word_ + " needs a number, not " + Name());
    return *number;
}

bool MapLine::Is(const std::string& option) {
    // Noted before the search, so that the word counts as known whatever the answer is.
    options_.insert(option);
    return std::ranges::find(names_, option) != names_.end();
}

bool MapLine::Has(const std::string& setting) {
    asked_.insert(setting);
    return settings_.contains(setting);
}

// Sorted by name. It doesn't mark them as asked for, so the caller still has to read each one.
std::vector<std::string> MapLine::Settings() const {
    std::vector<std::string> names;
    for (const auto& [name, value] : settings_) names.push_back(name);
    return names;
}

std::string MapLine::Text(const std::string& setting) {
    asked_.insert(setting);
    const auto found = settings_.find(setting);
    if (found == settings_.end()) throw DataError(word_ + " needs " + setting + "=");
    return found->second;
}

std::string MapLine::Text(const std::string& setting, const std::string& otherwise) {
    return Has(setting) ? Text(setting) : otherwise;
}

// More numbers than the least are let through, and the caller decides whether they matter. An
// empty value has no pieces, so it fails the check of the count.
std::vector<float> MapLine::Numbers(const std::string& setting, std::size_t least) {
    const std::string text = Text(setting);
    std::vector<float> numbers;
    std::istringstream pieces(text);
    for (std::string piece; std::getline(pieces, piece, ',');) {
        const auto number = engine::ParseNumber<float>(piece);
        if (!number) throw DataError(setting + " wants numbers: " + text);
        numbers.push_back(*number);
    }
    if (numbers.size() < least) throw DataError(setting + " wants " + std::to_string(least) + " numbers: " + text);
    return numbers;
}

engine::Vector2 MapLine::Place(const std::string& setting) {
    const std::vector<float> numbers = Numbers(setting, 2);
    return {numbers[0], numbers[1]};
}

engine::Vector3 MapLine::Point(const std::string& setting, float ground) {
    const std::vector<float> numbers = Numbers(setting, 2);
    // With the ground at 2, "3,4" becomes 3,2,4, while "3,1,4" is taken as it stands.
    return numbers.size() < 3 ? engine::Vector3{numbers[0], ground, numbers[1]}
                              : engine::Vector3{numbers[0], numbers[1], numbers[2]};
}

engine::Vector3 MapLine::Triple(const std::string& setting, engine::Vector3 otherwise) {
    if (!Has(setting)) return otherwise;
    const std::vector<float> numbers = Numbers(setting, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

engine::Color MapLine::Color(const std::string& setting, engine::Color otherwise) {
    return Has(setting) ? ReadMapColor(Text(setting)) : otherwise;
}

// Only sensible after everything has been asked for, as whatever nobody has asked for by now
// throws.
void MapLine::CheckAllUsed() const {
    for (const std::string& name : names_)
        if (!used_.contains(name) && !options_.contains(name))
            throw DataError(word_ + " can't be " + name + Only(options_));
    for (const auto& [setting, value] : settings_)
        if (!asked_.contains(setting)) throw DataError(word_ + " has no " + setting + Only(asked_));
}

engine::Color ReadMapColor(const std::string& text) {
    // Without its last pair a colour is opaque: "#ff8000" becomes "#ff8000ff", which gives about
    // 1, 0.5, 0 and 1.
    const std::string digits = text.size() == 7 ? text + "ff" : text;
    // Checking every digit here keeps std::stoi below from throwing or from stopping halfway
    // through a pair.
    if (digits.size() != 9 || digits[0] != '#' || digits.find_first_not_of("0123456789abcdefABCDEF", 1) != digits.npos)
        throw DataError("this is no colour: " + text);
    const auto part = [&](std::size_t at) {
        return static_cast<float>(std::stoi(digits.substr(at, 2), nullptr, 16)) / 255;
    };
    return {part(1), part(3), part(5), part(7)};
}

void ForEachMapLine(std::string_view text, const std::function<void(MapLine&)>& use) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string each; std::getline(lines, each);) {
        // Empty lines count too, so the number is the one that an editor shows.
        ++number;
        try {
            // Made inside the try, so that a setting given twice is also reported with its line.
            // The first error ends the reading.
            MapLine line(each);
            if (line.Word().empty()) continue;
            use(line);
            line.CheckAllUsed();
        } catch (const std::exception& error) {
            throw DataError("line " + std::to_string(number) + ": " + error.what());
        }
    }
}

}  // namespace sample
