/*
 * Finds characters that look like others, and words the ends of messages. Lookalike walks through
 * a text, compares the characters outside of quotes with a table of ranges, and lets PlaceBetween
 * say where a match stands; CheckName rests on it. FieldsOf gathers the kind of set that Only puts
 * into words.
 */
#include "packer/Names.h"

#include <algorithm>

#include "engine/objects/Type.h"
#include "engine/strings/Utf8.h"

namespace sample {

// The list is still empty at the first name alone, which is how that one gets the "only". The set
// keeps them sorted.
std::string Only(const std::set<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? ", only " : ", ") + name;
    return list;
}

namespace {

constexpr std::string_view kBlank = " ", kNothing;

/// What the keyboard has in place of characters, from one to another.
constexpr struct {
    // Both ends belong to the range; a single character has the same one twice.
    char32_t from, to;
    std::string_view plain;
} kLookalikes[] = {{0xA0, 0xA0, kBlank},       {0x2000, 0x200A, kBlank},   {0x202F, 0x202F, kBlank},
                   {0x205F, 0x205F, kBlank},   {0x3000, 0x3000, kBlank},   {0xAD, 0xAD, kNothing},
                   {0x200B, 0x200F, kNothing}, {0x2028, 0x202E, kNothing}, {0x2060, 0x206F, kNothing},
                   {0xFEFF, 0xFEFF, kNothing}, {0x2010, 0x2015, "-"},      {0x2212, 0x2212, "-"},
                   {0xFF0D, 0xFF0D, "-"},      {0x201C, 0x201F, "\""},     {0xFF02, 0xFF02, "\""},
                   {0xFF0C, 0xFF0C, ","},      {0xFF0E, 0xFF0E, "."},      {0xFF1D, 0xFF1D, "="}};

/// "behind box" or "before size=1,1,1".
std::string PlaceBetween(std::string_view before, std::string_view after) {
    // Names the next word if a blank or nothing stands before the character, else the last word
    // before it. Between "thing " and "box=1 far" that gives "before box=1", between "box" and "
    // =1" it gives "behind box".
    after = after.substr(0, after.find_first_of(" \t"));
    if (!after.empty() && (before.empty() || before.back() == ' ')) return "before " + std::string(after);
    before = before.substr(0, before.find_last_not_of(" \t") + 1);
    return "behind " + std::string(before.substr(before.find_last_of(" \t") + 1));
}

}  // namespace

std::string Lookalike(std::string_view text, bool onlyHidden) {
    // Flips at each straight quote, so what follows an open one is passed over up to the next, or
    // to the end of the text.
    bool isQuoted = false;
    for (std::size_t end = 0; end < text.size();) {
        const std::size_t start = end;
        // Moves `end` behind the character, whose bytes then lie between `start` and `end`.
        const char32_t character = engine::NextCharacter(text, end);
        isQuoted ^= character == '"';
        const auto found = std::ranges::find_if(
            kLookalikes, [&](const auto& each) { return character >= each.from && character <= each.to; });
        if (isQuoted || found == std::end(kLookalikes)) continue;
        const std::string place = PlaceBetween(text.substr(0, start), text.substr(end));
        if (found->plain == kBlank) return "; what stands " + place + " only looks like a blank: type it anew";
        if (found->plain == kNothing) return "; something that can't be seen stands " + place + ": delete it";
        if (!onlyHidden)
            return "; " + std::string(text.substr(start, end - start)) + " only looks like " +
                   std::string(found->plain) + ": type it anew";
    }
    return {};
}

void CheckName(const std::string& name) {
    if (name.find('/') == name.npos && !Lookalike(name, true).empty())
        throw engine::DataError(name + " has more in it than one sees");
}

std::set<std::string> FieldsOf(const engine::Type& type) {
    std::set<std::string> names;
    // Goes up through the base classes; a name that two of them share is there once.
    for (const engine::Type* each = &type; each; each = each->base)
        for (const engine::Field& field : each->fields)
            if (field.stored) names.insert(field.name);
    return names;
}

}  // namespace sample
