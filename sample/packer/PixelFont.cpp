/*
 * Builds a TrueType font in memory from a text that draws characters in # and dots. ReadCharacters
 * checks the drawing and sorts the rows by character, MakeOutline turns the rows of one character
 * into rectangles, and MakePixelFont puts them into the font's tables. The order of the map
 * decides the glyph numbers, so cmap, hmtx, loca and glyf have to grow together in one loop. The
 * directory with places and lengths is written before the tables themselves.
 */
#include "packer/PixelFont.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <string>
#include <utility>
#include <vector>

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "engine/strings/Utf8.h"

namespace sample {
namespace {

using core::QelmarStream;

// An em is eight pixels of 125 units: seven rows stand on the baseline, up to 875, and one pixel
// is left below, down to -125.
constexpr int kRows = 7, kPixel = 125, kEm = 1000;

using Rows = std::vector<std::string>;

std::map<char32_t, Rows> ReadCharacters(std::string_view text) {
    std::map<char32_t, Rows> characters;
    std::istringstream lines{std::string(text)};
    Rows* rows = nullptr;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.empty() || line.starts_with("//")) continue;
        const auto fail = [&](const char* what) {
            throw engine::DataError("line " + std::to_string(number) + what + line);
        };
        // A character is due at the start and after seven full rows, so a line "#" is either the
        // character # or a row one pixel wide.
        if (!rows || rows->size() == kRows) {
            std::size_t end = 0;
            const char32_t character = engine::NextCharacter(line, end);
            if (end != line.size()) fail(" should be one character: ");
            rows = &characters[character];
            if (!rows->empty()) fail(" draws a character again: ");
        } else {
            if (line.find_first_not_of("#.") != line.npos) fail(" is no row of # and .: ");
            if (!rows->empty() && line.size() != rows->front().size()) fail(" is not as long as the row above: ");
            rows->push_back(line);
        }
    }
    // An empty text ends here, too, as rows still points at nothing.
    if (!rows || rows->size() != kRows) throw engine::DataError("the last character has too few rows");
    return characters;
}

/// A run of ink in one row; the outline goes round clockwise.
struct Bar {
    int left, right, bottom;
};

QelmarStream MakeOutline(const Rows& rows) {
    std::vector<Bar> bars;
    for (int row = 0; row < kRows; ++row) {
        const std::string& ink = rows[static_cast<std::size_t>(row)];
        // "##..#" in the top row gives the bars 0 to 2 and 4 to 5, without their right ends, both
        // with bottom 6.
        for (std::size_t from = ink.find('#'); from != ink.npos;) {
            const std::size_t to = std::min(ink.find('.', from), ink.size());
            bars.push_back({static_cast<int>(from), static_cast<int>(to), kRows - 1 - row});
            from = ink.find('#', to);
        }
    }
    QelmarStream outline(nullptr, false, "bigEndian");
    // A character without ink, such as a space, gets no bytes: its two offsets in loca are equal.
    if (bars.empty()) return outline;
    outline.WriteShortByInt(static_cast<int>(bars.size()));
    for (int edge : {0, 0, static_cast<int>(rows[0].size()), kRows}) outline.WriteShortByInt(edge * kPixel);
    // The last point of each bar: 3, 7, 11 and so on.
    for (std::size_t i = 1; i <= bars.size(); ++i) outline.WriteShortByInt(static_cast<int>(4 * i - 1));
    outline.WriteShort(0);  // no instructions
    for (std::size_t i = 0; i < 4 * bars.size(); ++i)
        outline.WriteOneByteByInt(1);  // a corner, its distance in two bytes
    int last = 0;
    // Points are stored as distances from the one before, across bars as well. Bars 0 to 2 and 4
    // to 5 give x as 0, 0, 250, 0, 250, 0, 125, 0. Only between x and y does last start again.
    const auto go = [&](int to) { outline.WriteShortByInt((to - std::exchange(last, to)) * kPixel); };
    for (const Bar& bar : bars)
        for (int x : {bar.left, bar.left, bar.right, bar.right}) go(x);
    last = 0;
    for (const Bar& bar : bars)
        for (int y : {bar.bottom, bar.bottom + 1, bar.bottom + 1, bar.bottom}) go(y);
    while (outline.Length() % 4) outline.WriteOneByteByInt(0);
    return outline;
}

}  // namespace

core::Bytes MakePixelFont(std::string_view text, std::string_view family) {
    const std::map<char32_t, Rows> characters = ReadCharacters(text);
    const int count = static_cast<int>(characters.size()) + 1;  // the first one stands for all that are missing
    std::map<std::string, QelmarStream> tables;
    for (const char* tag : {"cmap", "glyf", "head", "hhea", "hmtx", "loca", "maxp", "name"})
        tables.emplace(tag, QelmarStream(nullptr, false, "bigEndian"));

    QelmarStream &cmap = tables.at("cmap"), &glyf = tables.at("glyf"), &hmtx = tables.at("hmtx"),
                 &loca = tables.at("loca");
    const auto shorts = [](QelmarStream& table, std::initializer_list<int> values) {
        for (int value : values) table.WriteShortByInt(value);
    };
    shorts(cmap, {0, 1, 3, 10});  // one list, of characters by their full numbers
    // The length is 16 bytes and 12 more per character, 40 for two.
    for (int value : {12, 12 << 16, 16 + 12 * (count - 1), 0, count - 1}) cmap.WriteInt(value);
    shorts(hmtx, {6 * kPixel, 0});
    // Glyph 0 begins and ends at 0, so it is blank. Each later glyph adds just its end.
    for (int none : {0, 0}) loca.WriteInt(none);
    int widest = 6, glyph = 0;
    for (const auto& [character, rows] : characters) {
        ++glyph;
        // Groups must ascend by character, which the order of the map ensures.
        for (int value : {static_cast<int>(character), static_cast<int>(character), glyph}) cmap.WriteInt(value);
        // One blank column parts neighbours: five columns advance by 750 units.
        const int width = static_cast<int>(rows[0].size()) + 1;
        widest = std::max(widest, width);
        shorts(hmtx, {width * kPixel, 0});
        glyf.Write(MakeOutline(rows).GetBytes());
        loca.WriteInt(static_cast<int>(glyf.Length()));
    }

    QelmarStream& head = tables.at("head");
    for (int value : {1 << 16, 1 << 16, 0, 0x5F0F3CF5}) head.WriteInt(value);
    shorts(head, {0, kEm, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, widest * kPixel, kRows * kPixel, 0, 8, 2, 1, 0});
    QelmarStream& hhea = tables.at("hhea");
    shorts(hhea, {1, 0, kRows * kPixel, kRows * kPixel - kEm, 0, widest * kPixel, 0, 0, widest * kPixel, 1, 0, 0, 0, 0,
                  0, 0, 0, count});
    // Room for four bars in each of seven rows: 28 outlines with 112 points.
    shorts(tables.at("maxp"), {1, 0, count, 4 * 4 * kRows, 4 * kRows, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0});
    QelmarStream& name = tables.at("name");
    shorts(name, {0, 1, 18, 3, 1, 0x409, 1, 2 * static_cast<int>(family.size()), 0});
    for (char letter : family) name.WriteShort(letter);

    QelmarStream file(nullptr, false, "bigEndian");
    file.WriteInt(1 << 16);
    // 128 and 3 follow from eight tables, as 8 * 16 and the power of two. They change with the
    // list of tags.
    shorts(file, {static_cast<int>(tables.size()), 128, 3, 0});
    int place = 12 + 16 * static_cast<int>(tables.size());
    for (auto& [tag, table] : tables) {
        file.WriteUTF8Chars(tag);
        // The length goes in before the padding, but the next place counts it, so that tables
        // start at multiples of four.
        for (int value : {0, place, static_cast<int>(table.Length())})
            file.WriteInt(value);  // readers don't ask for sums
        while (table.Length() % 4) table.WriteOneByteByInt(0);
        place += static_cast<int>(table.Length());
    }
    for (const auto& [tag, table] : tables) file.Write(table.GetBytes());
    return std::move(*file.DetachMemoryStream());
}

}  // namespace sample
