/*
 * Turns text into lines of names and settings, and treats what nobody has asked for as an error.
 * ForEachText cuts off remarks and counts lines; ForEachLine puts in what "$" words stand for,
 * builds a Line from the result and hands it to the caller's function. Asking a Line for something
 * also notes in usedNames_, options_ or asked_ that it is known. CheckAllUsed compares these notes
 * with the line after the caller's function returns, so even a question whose answer is no has its
 * effect.
 */
#include "packer/Lines.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "data/table/ConvertUtil.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Names.h"

namespace sample {

using engine::DataError;

// ---- Values ----

template <class T>
std::vector<T> SplitNumbers(const std::string& name, const std::string& text, std::size_t least, std::size_t most,
                            char separator) {
    std::vector<T> numbers;
    for (const std::string& piece : data::ConvertUtil::Split(text, separator)) {
        const auto number = engine::ParseNumber<T>(piece);
        if (!number) throw DataError(name + " wants " + (std::is_integral_v<T> ? "whole " : "") + "numbers: " + text);
        numbers.push_back(*number);
    }
    // Clamping gives the nearest count that is allowed, which the message then names: three
    // numbers where exactly two are wanted give 2 and throw, while a count within the range stays
    // as it is and passes.
    const std::size_t wanted = std::clamp(numbers.size(), least, most);
    if (numbers.size() != wanted)
        throw DataError(name + " wants " + (wanted == 1 ? "one number: " : std::to_string(wanted) + " numbers: ") +
                        text);
    return numbers;
}

float ReadSeconds(const std::string& text) {
    const auto seconds = engine::ParseNumber<float>(text);
    if (!seconds) throw DataError("this is no time: " + text);
    return *seconds;
}

engine::Color ReadColor(const std::string& text) {
    // A colour without alpha becomes opaque, so that one path reads both forms: "#dcc795" turns
    // into "#dcc795ff", and its red is dc, 220 of 255 or about 0.86.
    const std::string digits = text.size() == 7 ? text + "ff" : text;
    // The digits are checked before std::stoi sees them, as it would read "1g" as 1 and throw an
    // exception of its own for "gg".
    if (digits.size() != 9 || digits[0] != '#' || digits.find_first_not_of("0123456789abcdefABCDEF", 1) != digits.npos)
        throw DataError("this is no colour: " + text);
    const auto part = [&](std::size_t at) {
        return static_cast<float>(std::stoi(digits.substr(at, 2), nullptr, 16)) / 255;
    };
    return {part(1), part(3), part(5), part(7)};
}

// ---- One line ----

Line::Line(std::string_view text, int number) : number_(number), indent_(text.find_first_not_of(' ')) {
    std::istringstream words{std::string(text)};
    words >> word_;
    CheckName(word_);
    if (word_.find('=') != word_.npos) throw DataError("a line begins with what it is about, not with " + word_);
    for (std::string word; words >> word;) {
        CheckName(word);
        const std::size_t equals = word.find('=');
        if (equals == word.npos) {
            names_.push_back(word);
            continue;
        }
        // Finds blanks around the signs: "at= 3,4" and "at=3, 4" leave a piece that ends in a
        // sign, and "at =3" one that begins with it. Without this, the rest of the value would
        // pass for a name.
        if (equals == 0 || word.back() == '=' || word.back() == ',')
            throw DataError("a setting is written without blanks, such as at=1,2, and not " + word);
        const std::string setting = word.substr(0, equals);
        if (std::ranges::find(settings_, setting, &Setting::first) != settings_.end())
            throw DataError(setting + " is given twice");
        settings_.emplace_back(setting, word.substr(equals + 1));
    }
}

const std::string& Line::Name(std::size_t place, const std::string& what) {
    if (names_.size() <= place) throw DataError(word_ + " needs " + what);
    // Asking for a place also counts the names before it as used, and asking for an earlier one
    // later takes nothing back.
    usedNames_ = std::max(usedNames_, place + 1);
    return names_[place];
}

// All names count as used afterwards, so Is finds no switch any more. A place beyond the last name
// gives an empty list.
std::vector<std::string> Line::NamesFrom(std::size_t place) {
    usedNames_ = names_.size();
    return {names_.begin() + static_cast<std::ptrdiff_t>(std::min(place, names_.size())), names_.end()};
}

template <class T>
T Line::NumberedName(std::size_t place, const std::string& what) {
    const auto number = engine::ParseNumber<T>(Name(place, what));
    if (!number) throw DataError(word_ + " needs " + what + ", not " + Name(place));
    return *number;
}

// The search begins behind the names used so far, so that a name that happens to read like a
// switch isn't taken for one. The option is noted even where the line lacks it, which lets
// CheckAllUsed list it among the possible words.
bool Line::Is(const std::string& option) {
    options_.insert(option);
    return std::find(names_.begin() + static_cast<std::ptrdiff_t>(usedNames_), names_.end(), option) != names_.end();
}

// This alone makes the setting known to CheckAllUsed, whether or not its value is read afterwards.
bool Line::Has(const std::string& setting) {
    asked_.insert(setting);
    return std::ranges::find(settings_, setting, &Setting::first) != settings_.end();
}

std::vector<Line::Setting> Line::Others() const {
    std::vector<Setting> others;
    for (const Setting& setting : settings_)
        if (!asked_.contains(setting.first)) others.push_back(setting);
    return others;
}

void Line::AllowAll() {
    usedNames_ = names_.size();
    for (const auto& [setting, value] : settings_) asked_.insert(setting);
}

const std::string& Line::Text(const std::string& setting) {
    asked_.insert(setting);
    for (const auto& [name, value] : settings_)
        if (name == setting) return value;
    throw DataError(word_ + " needs " + setting + "=");
}

std::string Line::Text(const std::string& setting, const std::string& otherwise) {
    return Has(setting) ? Text(setting) : otherwise;
}

std::vector<std::string> Line::List(const std::string& setting) {
    return data::ConvertUtil::Split(Text(setting), ',');
}

template <class T>
std::vector<T> Line::Numbers(const std::string& setting, std::size_t least, std::size_t most) {
    return SplitNumbers<T>(setting, Text(setting), least, most);
}

engine::Vector2 Line::Place(const std::string& setting) {
    const std::vector<float> numbers = Numbers(setting, 2, 2);
    return {numbers[0], numbers[1]};
}

engine::Vector3 Line::Point(const std::string& setting, float ground) {
    const std::vector<float> numbers = Numbers(setting, 2, 3);
    // Of two numbers the second is z and not y: "3,4" with a ground of 0 gives 3, 0, 4.
    return numbers.size() < 3 ? engine::Vector3{numbers[0], ground, numbers[1]}
                              : engine::Vector3{numbers[0], numbers[1], numbers[2]};
}

engine::Vector3 Line::Triple(const std::string& setting) {
    const std::vector<float> numbers = Numbers(setting, 3, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

engine::Vector3 Line::Triple(const std::string& setting, engine::Vector3 otherwise) {
    return Has(setting) ? Triple(setting) : otherwise;
}

engine::Color Line::Color(const std::string& setting) {
    return ReadColor(Text(setting));
}

engine::Color Line::Color(const std::string& setting, engine::Color otherwise) {
    return Has(setting) ? Color(setting) : otherwise;
}

// The result is the place in `words`, from 0, so callers depend on the order in which they list
// them.
std::size_t Line::Choice(const std::string& setting, const std::vector<std::string>& words) {
    const auto found = std::ranges::find(words, Text(setting));
    if (found == words.end())
        throw DataError(setting + " can't be " + Text(setting) + Only({words.begin(), words.end()}));
    return static_cast<std::size_t>(found - words.begin());
}

// Names behind the used ones must be switches that Is was asked about, and settings must be in
// asked_. Only the first stranger is reported.
void Line::CheckAllUsed() const {
    for (std::size_t i = usedNames_; i < names_.size(); ++i)
        if (!options_.contains(names_[i])) throw DataError(word_ + " can't be " + names_[i] + Only(options_));
    if (!Others().empty()) throw DataError(word_ + " has no " + Others()[0].first + Only(asked_));
}

// The templates are defined here and not in the header, so other files can link only against the
// types listed below. Another type needs a line of its own.
template int Line::NumberedName(std::size_t, const std::string&);
template float Line::NumberedName(std::size_t, const std::string&);
template double Line::NumberedName(std::size_t, const std::string&);
template std::vector<float> SplitNumbers(const std::string&, const std::string&, std::size_t, std::size_t, char);
template std::vector<int> Line::Numbers(const std::string&, std::size_t, std::size_t);
template std::vector<float> Line::Numbers(const std::string&, std::size_t, std::size_t);

// ---- All of them ----

void ForEachText(std::string_view text, const std::function<void(std::string&, int)>& use) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        // Blank lines count too, or the numbers in messages wouldn't match the text.
        ++number;
        std::size_t remark = line.find("//");
        while (remark != line.npos && remark > 0 && line[remark - 1] == ':')  // an address keeps it
            remark = line.find("//", remark + 2);
        line.resize(std::min(remark, line.size()));
        if (line.find_first_not_of(" \t\r") != line.npos) InLine(number, line, [&] { use(line, number); });
    }
}

void ForEachLine(std::string_view text, const std::function<void(Line&)>& use) {
    std::map<std::string, std::string> meanings;
    ForEachText(text, [&](std::string& line, int number) {
        const std::size_t first = line.find_first_not_of(" \t");
        const bool isMeaning = line[first] == '$';
        // In a line that gives a meaning, the search skips the leading "$", so that its own word
        // stays and only what follows is replaced. Meanings are stored after this loop and thus
        // hold no "$" themselves, which is why starting over after each replacement comes to an
        // end.
        for (std::size_t begin; (begin = line.find('$', first + isMeaning)) != line.npos;) {
            // A comma ends the word as well, so "$a,$b" is two of them.
            const std::string word = line.substr(begin, line.find_first_of(" \t\r,", begin) - begin);
            if (!meanings.contains(word)) throw DataError("nothing is known as " + word);
            line.replace(begin, word.size(), meanings[word]);
        }
        if (!isMeaning) {
            Line read(line, number);
            use(read);
            return read.CheckAllUsed();
        }
        std::istringstream words(line);
        std::string word, equals, meaning, more;
        words >> word >> equals >> meaning;
        // Exactly three words are allowed, so a meaning can't have blanks, and "$sand=#dcc795" is
        // refused.
        if (equals != "=" || meaning.empty() || words >> more)
            throw DataError("this should be: " + word + " = something");
        CheckName(word);
        if (!meanings.emplace(word, meaning).second) throw DataError("there is another " + word + " above");
    });
}

std::set<std::string> ListNames(std::string_view text, std::string_view word) {
    std::set<std::string> names;
    ForEachLine(text, [&](Line& line) {
        if (line.Word() == word) names.insert(line.Name());
        // Lines are read here for their names alone; without this, ForEachLine would throw for
        // their other words and settings.
        line.AllowAll();
    });
    return names;
}

}  // namespace sample
