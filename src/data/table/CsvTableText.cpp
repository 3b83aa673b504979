/*
 * Reads a table from comma-separated text and writes it back. Reading splits the text into lines,
 * looks for the control row, takes the columns from the header rows that start there, and then
 * parses the rows behind them, leaving out the cells of dropped columns. What stands before the
 * control row and the fourth header row are kept as text, so that WriteText can repeat them.
 * ParseBracketRow is a separate way to split a line, led by the column types, for cells whose
 * brackets hold commas.
 */
#include <algorithm>

#include "core/log/Errors.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvTable.h"
#include "engine/log/Log.h"

namespace data {

namespace {

using Lines = std::vector<std::string_view>;

// Gives one piece more than there are separators, so the result is never empty: "a,,b" gives "a",
// "" and "b", and an empty text gives one empty piece. The pieces point into `text`, which has to
// outlive them.
Lines SplitAt(std::string_view text, char separator) {
    Lines pieces;
    for (;;) {
        std::size_t end = text.find(separator);
        pieces.push_back(text.substr(0, end));
        if (end == std::string_view::npos) return pieces;
        text.remove_prefix(end + 1);
    }
}

struct HeaderLine {
    std::string_view control;
    Lines cells;
    /// Nothing stands behind the control cell.
    bool isEmpty = true;

    HeaderLine() = default;
    explicit HeaderLine(std::string_view line) {
        // "CLIENT,id,name" gives the control "CLIENT" and the cells "id" and "name". A line
        // without a comma has no control and becomes a single cell. Quotes mean nothing here,
        // unlike in ParseRow.
        std::size_t comma = line.find(',');
        control = comma == std::string_view::npos ? "" : line.substr(0, comma);
        line.remove_prefix(comma == std::string_view::npos ? 0 : comma + 1);
        cells = SplitAt(line, ',');
        isEmpty = line.empty();
    }
    // Header rows may differ in length, so an index past the end reads as an empty cell.
    std::string_view operator[](std::size_t i) const { return i < cells.size() ? cells[i] : std::string_view(); }
};

/// The cells behind the control cell. Quotes that begin a cell keep commas and, doubled, quotes in it.
std::vector<std::string> ParseRow(std::string_view line) {
    std::size_t comma = line.find(',');
    if (comma != std::string_view::npos) line.remove_prefix(comma + 1);
    std::vector<std::string> cells;
    std::string cell;
    // isStart holds until the first character of a cell. A quote after that is plain text: a"b
    // stays as it is, while "a,b" in quotes becomes the one cell a,b.
    bool isQuoted = false, isStart = true;
    for (std::size_t i = 0; i < line.size(); ++i) {
        char c = line[i];
        if (c == '\r') continue;
        if (isQuoted) {
            if (c != '"') {
                cell += c;
            } else if (i + 1 < line.size() && line[i + 1] == '"') {
                // A doubled quote gives one quote, and the second is stepped over so that it
                // doesn't end the quoted part.
                cell += c, ++i;
            } else {
                isQuoted = false;
            }
        } else if (c == ',') {
            cells.push_back(std::move(cell));
            // A moved-from string may hold anything, so it is cleared before the next cell is
            // gathered.
            cell.clear();
            isStart = true;
            continue;
        } else if (c == '"' && isStart) {
            isQuoted = true;
        } else {
            cell += c;
        }
        isStart = false;
    }
    // The last cell has no comma behind it to push it. "x,1," gives "1" and an empty cell, since
    // the closing comma starts another one.
    if (!cell.empty() || line.ends_with(',')) cells.push_back(std::move(cell));
    return cells;
}

/// What follows the next comma from `start` on.
std::string_view BehindComma(std::string_view line, std::size_t start) {
    std::size_t comma = line.find(',', start);
    return comma == std::string_view::npos ? "" : line.substr(comma + 1);
}

/// A line can't hold a line feed, in quotes or not.
std::string Quote(std::string text) {
    std::ranges::replace(text, '\n', ' ');
    // A quote further inside needs no quoting, since ParseRow reads it as text. With a comma,
    // a,"b" is written as "a,""b""".
    if (text.find(',') == std::string::npos && !text.starts_with('"')) return text;
    return '"' + ConvertUtil::Replace(text, "\"", "\"\"") + '"';
}

}  // namespace

CsvLoadResult CsvTable::LoadFromText(std::string_view text) {
    CsvLoadResult result = ReadText(text);
    // ReadText has many ways out, and some leave columns or rows behind, so the mark is set here
    // for all of them.
    isDamaged_ = result != CsvLoadResult::eNone;
    return result;
}

CsvLoadResult CsvTable::ReadText(std::string_view text) {
    Clear(true);
    isBytes_ = false;
    if (text.empty()) return CsvLoadResult::eNullStream;
    Lines lines = SplitAt(text, '\n');
    for (std::string_view& line : lines)
        if (line.ends_with('\r')) line.remove_suffix(1);
    // A line feed at the end of the text leaves one empty piece, which is no row. Only one is
    // taken off: a further empty line counts as a row and fails below.
    if (lines.back().empty()) lines.pop_back();

    auto control = std::ranges::find_if(lines, [](std::string_view line) { return line.starts_with("控制列,"); });
    if (control == lines.end()) return CsvLoadResult::eCSVRuleError;
    preamble_.clear();
    for (auto line = lines.begin(); line != control; ++line)
        preamble_.append(line == lines.begin() ? "" : "\n").append(*line);
    if (lines.size() < 3) {
        engine::Log::Error("无法打开表格请检查");
        return CsvLoadResult::eNullStream;
    }

    // The header is counted from the control row, so the lines before it don't shift anything.
    std::span<const std::string_view> rest(control, lines.end());
    std::vector<bool> isKept;
    std::size_t headerLength = 0;
    CsvLoadResult result = ReadHeader(rest, headerLength, isKept);
    if (result != CsvLoadResult::eNone) return result;
    if (!CheckRepeats(&Column::key)) return CsvLoadResult::eEnglishNameRepeat;
    if (!CheckRepeats(&Column::title)) return CsvLoadResult::eChineseNameRepeat;
    for (std::size_t i = headerLength; i < rest.size(); ++i) {
        Row row;
        bool isEmpty = true;
        std::vector<std::string> cells = ParseRow(rest[i]);
        for (std::size_t column = 0; column < cells.size(); ++column) {
            // With isKept {true, false, true} the cells 7, x, 9 become 7, 9, in step with
            // columns_. Cells past the last key are not in isKept and stay, so a row can be longer
            // than columns_.
            if (column < isKept.size() && !isKept[column]) continue;
            isEmpty &= cells[column].empty();
            row.emplace_back(std::move(cells[column]));
        }
        // One row without text in its kept cells fails the whole table, even if a dropped column
        // has some.
        if (isEmpty) return CsvLoadResult::eValueTypeError;
        rows_.push_back(std::move(row));
    }
    return CsvLoadResult::eNone;
}

/// `lines` start with the titles. Columns that lack a title, a key or a type are for others than the
/// client; only an editor keeps them.
CsvLoadResult CsvTable::ReadHeader(std::span<const std::string_view> lines, std::size_t& headerLength,
                                   std::vector<bool>& isKept) {
    auto line = [&](std::size_t i) { return i < lines.size() ? HeaderLine(lines[i]) : HeaderLine(); };
    HeaderLine titles = line(0), keys = line(1), types = line(2), extra = line(3);
    fourthRow_ = lines.size() > 3 ? lines[3] : "";
    // With "CLIENTTYPE" in the control cell of the types, a client table has six header rows, and
    // the fourth gives the extra cells. An editor table takes extra cells from the fourth row in
    // any case.
    bool isExtended = !isEditor_ && types.control == "CLIENTTYPE", usesExtra = isExtended || isEditor_;
    if (titles.isEmpty || keys.isEmpty || types.isEmpty || (usesExtra && extra.isEmpty))
        return CsvLoadResult::eCSVRuleError;
    headerLength = isExtended ? 6 : 4;
    std::string untitled;
    // The row of keys sets the number of columns. With two titles and three keys, the third column
    // has no title: a client table drops it and names it in the warning if its key and type are
    // good.
    for (std::size_t i = 0; i < keys.cells.size(); ++i) {
        Column column{core::CsvValueTypeUtil::FromName(types[i]), std::string(titles[i]), std::string(keys[i]),
                      std::string(usesExtra ? extra[i] : "")};
        bool isNamed = column.type != CsvValueType::eTypeUnknown && !column.key.empty();
        isKept.push_back(isEditor_ || (isNamed && !column.title.empty()));
        if (isNamed && i >= titles.cells.size()) untitled += " " + column.key;
        if (isKept.back()) columns_.push_back(std::move(column));
    }
    if (!untitled.empty() && !isEditor_)
        engine::Log::Warning(fileName_ + ": the row of titles ends early, which leaves out" + untitled);
    return CsvLoadResult::eNone;
}

std::string CsvTable::WriteText(std::string_view keyMark, std::string_view extraMark, std::string_view lastMark) const {
    // Without a preamble, three columns give "c,,,".
    std::string preamble = preamble_.empty() ? "c" + std::string(columns_.size(), ',') : preamble_;
    // Takes the last line of the preamble. Without a line feed rfind gives npos, and npos + 1
    // wraps to 0, which takes all of it.
    std::string fourthRow = fourthRow_.empty() ? preamble.substr(preamble.rfind('\n') + 1) : fourthRow_;
    if (!extraMark.empty() && !columns_.empty()) {
        fourthRow = extraMark;
        for (const Column& column : columns_) fourthRow.append(",").append(column.extra);
    }
    std::string text = preamble + "\n控制列," + GetColumnTitleList() + "\n";
    text.append(keyMark).append("," + GetColumnKeyList() + "\n," + GetColumnTypeList() + "\n" + fourthRow + "\n");
    for (int row = 0; row < static_cast<int>(rows_.size()); ++row) {
        if (row + 1 == static_cast<int>(rows_.size())) text += lastMark;
        // Takes the longer of the two, so short rows are filled up to all columns and long ones
        // lose no cells.
        std::size_t count = std::max(columns_.size(), rows_[static_cast<std::size_t>(row)].size());
        for (int column = 0; column < static_cast<int>(count); ++column) text += "," + Quote(GetData(row, column));
        text += "\n";
    }
    return text;
}

std::optional<std::vector<std::string>> CsvTable::ParseBracketRow(int row, const std::map<int, CsvValueType>& dropped,
                                                                  std::string_view line) const {
    line = BehindComma(line, 0);
    std::vector<std::string> cells;
    // `column` counts the cells of the line, cells.size() those that are kept. For "c,5,[1,2],x"
    // with column 1 dropped as an array, the result is "5" and "x". The type of a dropped column
    // is needed too, to get past the commas in its brackets.
    for (int column = 0; cells.size() < columns_.size(); ++column) {
        auto drop = dropped.find(column);
        CsvValueType type = drop == dropped.end() ? columns_[cells.size()].type : drop->second;
        std::size_t first = 0, end = std::min(line.find(','), line.size());
        if (type == CsvValueType::eTypeArray || type == CsvValueType::eTypeObject) {
            char open = type == CsvValueType::eTypeArray ? '[' : '{';
            char close = type == CsvValueType::eTypeArray ? ']' : '}';
            first = end = line.find(open);
            if (first == std::string_view::npos) {
                if (!line.starts_with(','))
                    engine::Log::Error("配置表" + fileName_ + "有错误" + std::to_string(row) + "行" +
                                       std::to_string(column) + "列配置错误");
                return std::nullopt;
            }
            // Counts nested brackets of the same sort: "[1,[2,3]]" goes 1, 2, 1, 0, and `end` then
            // stands behind the last one. A line that ends earlier gives no row.
            int depth = 0;
            do {
                if (end == line.size()) return std::nullopt;
                depth += (line[end] == open) - (line[end] == close);
                ++end;
            } while (depth > 0);
        }
        if (drop == dropped.end()) cells.emplace_back(line.substr(first, end - first));
        // Searches from `end`, so commas within the brackets don't count.
        line = BehindComma(line, end);
    }
    return cells;
}

}  // namespace data
