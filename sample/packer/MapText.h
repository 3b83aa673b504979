#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Geometry.h"

namespace sample {

/// A line of a map's text: what it is about, names and switches, and settings. "thing rock far at=3,4" has all of
/// them. What asks for something that isn't there, and has no other value for it, throws engine::DataError.
class MapLine {
public:
    explicit MapLine(std::string_view line);

    std::size_t Indent() const { return indent_; }
    /// Empty for a line without anything.
    const std::string& Word() const { return word_; }
    /// A name that follows the word.
    const std::string& Name(std::size_t place = 0);
    /// The first of them, where it is a number.
    int NumberedName();
    /// The line has this word after its name.
    bool Is(const std::string& option);
    bool Has(const std::string& setting);
    std::vector<std::string> Settings() const;

    std::string Text(const std::string& setting);
    std::string Text(const std::string& setting, const std::string& otherwise);
    std::vector<float> Numbers(const std::string& setting, std::size_t least = 1);
    float Number(const std::string& setting) { return Numbers(setting)[0]; }
    float Number(const std::string& setting, float otherwise) { return Has(setting) ? Number(setting) : otherwise; }
    /// "x,z". On flat maps z is the height.
    engine::Vector2 Place(const std::string& setting);
    /// "x,z" on the ground, or "x,y,z".
    engine::Vector3 Point(const std::string& setting, float ground = 0);
    engine::Vector3 Triple(const std::string& setting, engine::Vector3 otherwise);
    engine::Color Color(const std::string& setting, engine::Color otherwise);

    /// Throws for what nobody has asked for.
    void CheckAllUsed() const;

private:
    std::size_t indent_ = 0;
    std::string word_;
    std::vector<std::string> names_;
    std::map<std::string, std::string> settings_;
    std::set<std::string> used_, options_, asked_;  ///< names, words and settings that somebody knows
};

/// "#rrggbb" or "#rrggbbaa".
engine::Color ReadMapColor(const std::string& text);

/// Each line without its remark, which begins with "//". What is wrong in it is thrown with the line's number.
void ForEachMapLine(std::string_view text, const std::function<void(MapLine&)>& use);

}  // namespace sample
