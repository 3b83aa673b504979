/*
 * Keeps the entries in memory and, where a file is named, also adds them to its end, so that a new
 * book on the same file reads them back. A tab parts the keeper from the text, and a line break
 * ends the entry.
 */
#include "server/HarbourBook.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace sample {

HarbourBook::HarbourBook(std::string file) : file_(std::move(file)) {
    std::ifstream lines(file_);
    for (std::string line; std::getline(lines, line);) {
        const std::size_t tab = line.find('\t');
        // A line without a tab is passed over. Only the first tab parts, and the rest of the line
        // is text.
        if (tab != line.npos) entries_.push_back({line.substr(0, tab), line.substr(tab + 1)});
    }
}

void HarbourBook::Write(Entry entry) {
    // A tab or a line break within an entry would split it when the file is read again, so they
    // become spaces first.
    for (std::string* part : {&entry.keeper, &entry.text})
        std::ranges::replace_if(
            *part, [](char c) { return c == '\t' || c == '\n' || c == '\r'; }, ' ');
    if (!file_.empty()) {
        std::filesystem::create_directories(std::filesystem::path(file_).parent_path());
        std::ofstream(file_, std::ios::app) << entry.keeper << '\t' << entry.text << '\n';
    }
    entries_.push_back(std::move(entry));
}

}  // namespace sample
