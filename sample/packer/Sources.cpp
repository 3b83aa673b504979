/*
 * Finds, reads and sums source files from one folder and, if it is set, an older one, whose files
 * win over others of the same name. Path makes that choice, and List merges the names of both
 * folders. ReadText builds on ReadScript, which, like ReadTable, starts with Read and so refuses
 * empty files. The sums go over sorted names, so the order in which a disk lists its files doesn't
 * matter.
 */
#include "packer/Sources.h"

#include <filesystem>
#include <set>
#include <span>
#include <sstream>

#include "core/files/Md5Util.h"
#include "data/table/ConvertUtil.h"
#include "data/table/TextEncoding.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/strings/Utf8.h"

namespace sample {

namespace fs = std::filesystem;

std::string Sources::Path(const std::string& name) const {
    const std::string older = olderFolder_ + "/" + name;
    return !olderFolder_.empty() && fs::exists(older) ? older : folder_ + "/" + name;
}

namespace {

/// Letters of another encoding would come out wrong in the game, and nobody would know why. UTF-16 without its mark
/// passes for UTF-8, with zeros between the letters.
void CheckLetters(const std::string& text, const std::string& name) {
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (!engine::IsUtf8(line) || line.find('\0') != line.npos)
            throw engine::DataError(name + ": line " + std::to_string(number) +
                                    ": these letters can't be read; save the file as UTF-8");
    }
}

}  // namespace

core::Bytes Sources::Read(const std::string& name) const {
    core::Bytes file = engine::File::ReadBytes(Path(name));
    if (file.empty()) throw engine::DataError(name + ": the file is empty");
    return file;
}

std::string Sources::ReadScript(const std::string& name) const {
    const core::Bytes file = Read(name);
    constexpr std::uint8_t kCompiled = 0x1B;
    if (file[0] == kCompiled) return {file.begin(), file.end()};
    data::TextEncoding encoding = data::DetectEncoding(file);
    // What looks like GBK is treated as UTF-8, so that CheckLetters can name the line with the
    // wrong letters instead of having them decoded.
    if (encoding == data::TextEncoding::GBK) encoding = data::TextEncoding::UTF8;
    if (encoding == data::TextEncoding::UTF8) CheckLetters({file.begin(), file.end()}, name);
    return data::ConvertUtil::Replace(data::DecodeText(file, encoding), "\r\n", "\n");
}

std::string Sources::ReadText(const std::string& name) const {
    std::string text = ReadScript(name);
    // Only tabs in the indentation become two spaces; one behind the first letter stays. After a
    // replacement, i steps over both spaces. Then it goes behind the next line break, or to the
    // end if there is none.
    for (std::size_t i = 0; i < text.size(); i = std::min(text.find('\n', i), text.size() - 1) + 1)
        for (; text[i] == ' ' || text[i] == '\t'; ++i)
            if (text[i] == '\t') text.replace(i++, 1, "  ");
    return text;
}

std::string Sources::ReadTable(const std::string& name) const {
    std::string text = data::DecodeText(Read(name));
    CheckLetters(text, name);
    std::size_t rows = 0;  // where they begin
    for (int header = 0; header < 4 && rows < text.size(); ++header)
        rows = std::min(text.find('\n', rows), text.size()) + 1;
    const std::size_t last = text.find_last_not_of(", \t\r\n");
    if (last == text.npos || rows >= text.size()) return text;
    // Cuts off the last rows if they hold nothing but commas and blanks. With "1,a,," before a
    // final ",,,", last is at the "a" and the cut at the line break after it, so that row keeps
    // its own commas. The break at rows - 1 ends the four header lines, which therefore stay even
    // if they are empty.
    text.resize(std::min(text.find('\n', std::max(last, rows - 1)), text.size()));
    return text + "\n";
}

namespace {

/// What editors and file managers put beside the sources. The folder .well-known is for web servers.
bool IsByproduct(std::string_view name) {
    return (name.starts_with('.') && name != ".well-known") || name.starts_with('#') || name.starts_with("~$") ||
           name.ends_with('~') || name == "Thumbs.db" || name == "desktop.ini";
}

}  // namespace

std::vector<std::string> Sources::List(const std::string& folder) const {
    std::set<std::string> names;
    for (const std::string& root : {folder_, olderFolder_}) {
        if (root.empty() || !fs::exists(root + "/" + folder)) continue;
        // Names are relative to the root, as Path needs them: List("art") gives "art/bell.tune".
        // Folders that are byproducts aren't entered.
        for (fs::recursive_directory_iterator entry(root + "/" + folder), end; entry != end; ++entry)
            if (IsByproduct(entry->path().filename().string()))
                entry.disable_recursion_pending();
            else if (entry->is_regular_file())
                names.insert(entry->path().lexically_relative(root).generic_string());
    }
    return {names.begin(), names.end()};
}

namespace {

void AddFile(core::Md5& sum, const std::string& name, std::span<const std::uint8_t> file) {
    // The zero that ends the name is summed too, so a file "ab" with "c" differs from "a" with
    // "bc".
    sum.Add({reinterpret_cast<const std::uint8_t*>(name.data()), name.size() + 1});
    sum.Add(file);
}

}  // namespace

std::string Sources::Sum() const {
    core::Md5 sum;
    for (const std::string& name : List("")) AddFile(sum, name, engine::File::ReadBytes(Path(name)));
    return sum.Text();
}

std::string Sources::OlderSum() const {
    core::Md5 sum;
    for (const std::string& name : Sources(olderFolder_).List("")) {
        std::string text = engine::File::ReadText(Path(name));
        // This comes before the loop below, which would otherwise stop at a "\r": "a\r\n\r\n"
        // becomes "a\n\n" and then "a", so both give the same sum.
        std::erase(text, '\r');
        if (text.starts_with("\uFEFF")) text.erase(0, 3);
        while (text.ends_with('\n')) text.pop_back();
        AddFile(sum, name, {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
    }
    return sum.Text();
}

// Sums the bytes as they are, with other rules for names than List: Thumbs.db counts here, and
// .well-known is hidden like other names with a dot in front. With hasHiddenFolders, hidden
// folders are entered, but files with such names are still left out. A folder that can't be opened
// gives the sum of no files.
std::string Sources::OlderByteSum(bool hasHiddenFolders) const {
    std::set<std::string> names;
    std::error_code none;
    for (fs::recursive_directory_iterator entry(olderFolder_, none), end; entry != end; ++entry) {
        const std::string name = entry->path().filename();
        if (name.find_first_of(".#") != 0 && !name.starts_with("~$") && !name.ends_with('~')) {
            if (entry->is_regular_file()) names.insert(entry->path().lexically_relative(olderFolder_).generic_string());
        } else if (!hasHiddenFolders) {
            entry.disable_recursion_pending();
        }
    }
    core::Md5 sum;
    for (const std::string& name : names) AddFile(sum, name, engine::File::ReadBytes(Path(name)));
    return sum.Text();
}

}  // namespace sample
