/*
 * Cuts a text into lines and builds key tables and comma rows out of them. Both table readers draw
 * their lines from NextLine, which moves the one position at_ forward, so calls can be mixed and
 * each goes on where the last one stopped. To read a text again takes a new reader.
 */
#include "ui/language/ByteLineReader.h"

#include <algorithm>

#include "engine/files/File.h"

namespace ui {
namespace {

void ReplaceAll(std::string& text, std::string_view part, std::string_view by) {
    // The search goes on behind what was put in, so four quotes in a row become two, not one. The
    // part must not be empty, or the loop would not end.
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += by.size())
        text.replace(at, part.size(), by);
}

std::string Trimmed(std::string_view text) {
    constexpr std::string_view kBlank = " \t\r\n\f\v";
    std::size_t first = text.find_first_not_of(kBlank);
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(kBlank) + 1 - first));
}

}  // namespace

ByteLineReader ByteLineReader::Open(const std::string& path) {
    return ByteLineReader(engine::File::ReadText(path));
}

std::optional<std::string> ByteLineReader::NextLine(bool skipControlBytes) {
    // The cast keeps bytes from 128 up, as in UTF-8 letters, from counting as negative where char
    // is signed and being skipped here.
    if (skipControlBytes)
        while (canRead() && static_cast<unsigned char>(text_[at_]) < 32) ++at_;
    if (!canRead()) return std::nullopt;
    std::size_t end = std::min(text_.find_first_of("\r\n", at_), text_.size());
    std::string line = text_.substr(at_, end - at_);
    at_ = std::min(end + 1, text_.size());
    return line;
}

std::map<std::string, std::string> ByteLineReader::ReadKeyValueTable() {
    std::map<std::string, std::string> table;
    while (std::optional<std::string> line = NextLine()) {
        // Signs of equality in front belong to neither part.
        std::size_t start = std::min(line->find_first_not_of('='), line->size()), equals = line->find('=', start);
        // "=a=b=c" has start 1 and equals 2, which gives the key "a" and the value "b=c".
        if (line->starts_with("//") || equals == line->npos || equals + 1 == line->size()) continue;
        std::string value = Trimmed(line->substr(equals + 1));
        ReplaceAll(value, "\\n", "\n");
        table[Trimmed(line->substr(start, equals - start))] = std::move(value);
    }
    return table;
}

std::optional<std::vector<std::string>> ByteLineReader::ReadCsvRow() {
    std::vector<std::string> row;
    std::string line;
    std::size_t start = 0, i = 0;
    bool inQuotes = false;
    auto add = [&](std::size_t end) {
        std::string value = line.substr(start, end - start);
        if (inQuotes) ReplaceAll(value, "\"\"", "\"");
        row.push_back(std::move(value));
    };
    while (std::optional<std::string> next = NextLine(!inQuotes)) {
        ReplaceAll(*next, "\\n", "\n");
        if (inQuotes) line += '\n';
        line += *next;
        for (; i < line.size(); ++i) {
            if (!inQuotes && line[i] == ',') {
                add(i);
                start = i + 1;
            } else if (line[i] == '"' && !inQuotes) {
                inQuotes = true;
                start = i + 1;
            } else if (line[i] == '"' && i + 1 < line.size() && line[i + 1] == '"') {
                ++i;
            } else if (line[i] == '"') {
                // Must come before inQuotes is cleared, since add turns doubled quotes into single
                // ones only while it is set.
                add(i);
                inQuotes = false;
                if (i + 1 == line.size()) return row;
                if (line[i + 1] == ',') start = ++i + 1;
            }
        }
        // A comma at the end adds no empty value: "a,b," gives two.
        if (start >= line.size()) return row;
        if (!inQuotes) {
            add(line.size());
            return row;
        }
    }
    return std::nullopt;
}

}  // namespace ui
