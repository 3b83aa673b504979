#pragma once

#include <functional>
#include <limits>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/maths/Geometry.h"

namespace sample {

/// A line as all kinds of art have it: a word that says what it is about, names and switches, and settings.
///
///     $sand = #dcc795
///     thing rock far at=3,4 color=$sand  // a remark
///
/// "$" and a word stand for what a line above says, and "//" begins a remark. Colours are #rrggbb or #rrggbbaa. Kinds
/// that hang things on each other do it by how far lines stand from the left.
///
/// What asks for something that isn't there, and has no other value for it, throws engine::DataError. So does what is
/// something else, and numbers that are too many or too few.
class Line {
public:
    static constexpr std::size_t kAny = std::numeric_limits<std::size_t>::max();

    explicit Line(std::string_view text, int number = 0);

    /// From 1.
    int LineNumber() const { return number_; }
    std::size_t Indent() const { return indent_; }
    const std::string& Word() const { return word_; }

    /// What follows the word. `what` says what is missing there.
    const std::string& Name(std::size_t place = 0, const std::string& what = "a name");
    std::vector<std::string> NamesFrom(std::size_t place);
    template <class T = int>
    T NumberedName(std::size_t place = 0, const std::string& what = "a number");
    /// The line has this word after its names, which are asked for first.
    bool Is(const std::string& option);

    bool Has(const std::string& setting);
    using Setting = std::pair<std::string, std::string>;
    /// Those that nobody has asked for yet, in their order.
    std::vector<Setting> Others() const;
    /// Somebody else knows these settings.
    void Allow(const std::set<std::string>& settings) { asked_.insert(settings.begin(), settings.end()); }
    /// Somebody else reads the whole line.
    void AllowAll();

    const std::string& Text(const std::string& setting);
    std::string Text(const std::string& setting, const std::string& otherwise);
    /// "this,that"
    std::vector<std::string> List(const std::string& setting);
    template <class T = float>
    std::vector<T> Numbers(const std::string& setting, std::size_t least = 1, std::size_t most = kAny);
    template <class T = float>
    T Number(const std::string& setting) {
        return Numbers<T>(setting, 1, 1)[0];
    }
    template <class T = float>
    T Number(const std::string& setting, std::type_identity_t<T> otherwise) {
        return Has(setting) ? Number<T>(setting) : otherwise;
    }
    /// "x,z". On flat maps z is the height.
    engine::Vector2 Place(const std::string& setting);
    /// "x,z" on the ground, or "x,y,z".
    engine::Vector3 Point(const std::string& setting, float ground = 0);
    engine::Vector3 Triple(const std::string& setting);
    engine::Vector3 Triple(const std::string& setting, engine::Vector3 otherwise);
    engine::Color Color(const std::string& setting);
    engine::Color Color(const std::string& setting, engine::Color otherwise);
    /// Which of these words it is.
    std::size_t Choice(const std::string& setting, const std::vector<std::string>& words);
    /// For a setting that can only have this value, as loop=yes.
    bool Has(const std::string& setting, const std::string& value) {
        return Has(setting) && Choice(setting, {value}) == 0;
    }

    /// Throws for what nobody has asked for.
    void CheckAllUsed() const;

private:
    int number_;
    std::size_t indent_;
    std::string word_;
    std::vector<std::string> names_;
    std::size_t usedNames_ = 0;
    std::vector<Setting> settings_;
    std::set<std::string> options_, asked_;  ///< words and settings that somebody knows
};

/// `name` is what wants them.
template <class T = float>
std::vector<T> SplitNumbers(const std::string& name, const std::string& text, std::size_t least = 1,
                            std::size_t most = Line::kAny, char separator = ',');
float ReadSeconds(const std::string& text);
engine::Color ReadColor(const std::string& text);

/// What is wrong in a line is thrown with its number, also what nobody has asked for.
void ForEachLine(std::string_view text, const std::function<void(Line&)>& use);
/// The same for lines that may say anything. They come without their remarks, and none is blank. Messages go by a line
/// as `use` leaves it.
void ForEachText(std::string_view text, const std::function<void(std::string& line, int number)>& use);

/// The first names of all lines with this word, as "element 3 flare" has it.
std::set<std::string> ListNames(std::string_view text, std::string_view word);

}  // namespace sample
