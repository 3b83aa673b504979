#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace ui {

/// Reads a text line by line: plain lines, tables of "key = value", and rows of values between commas. It only moves
/// forward.
class ByteLineReader {
public:
    explicit ByteLineReader(std::string text) : text_(std::move(text)) {}
    /// Throws an Error for a file that can't be read.
    static ByteLineReader Open(const std::string& path);

    bool canRead() const { return at_ < text_.size(); }
    /// Ends at either kind of line end, so the two together leave an empty line, unless blank lines and tabs in front
    /// are skipped. None at the end of the text.
    std::optional<std::string> NextLine(bool skipControlBytes = true);

    /// Lines without "=" and those that begin with "//" are left out. "\n" in a value becomes a line end.
    std::map<std::string, std::string> ReadKeyValueTable();
    /// A value between double quotes may hold commas, line ends and, doubled, quotes. None at the end of the text, and
    /// for a row whose last quote is missing.
    std::optional<std::vector<std::string>> ReadCsvRow();

private:
    std::string text_;
    std::size_t at_ = 0;
};

}  // namespace ui
