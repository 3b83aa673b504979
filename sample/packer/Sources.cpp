#include "packer/Sources.h"

#include <filesystem>
#include <set>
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

/// Letters of another encoding would come out wrong in the game, and nobody would know why.
void CheckLetters(const core::Bytes& file, const std::string& name) {
    std::istringstream lines(std::string(file.begin(), file.end()));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (!engine::IsUtf8(line))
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
    if (encoding == data::TextEncoding::GBK) {
        CheckLetters(file, name);
        encoding = data::TextEncoding::UTF8;
    }
    return data::ConvertUtil::Replace(data::DecodeText(file, encoding), "\r\n", "\n");
}

std::string Sources::ReadText(const std::string& name) const {
    std::string text = ReadScript(name);
    for (std::size_t i = 0; i < text.size(); i = std::min(text.find('\n', i), text.size() - 1) + 1)
        for (; text[i] == ' ' || text[i] == '\t'; ++i)
            if (text[i] == '\t') text.replace(i++, 1, "  ");
    return text;
}

std::string Sources::ReadTable(const std::string& name) const {
    std::string text = data::DecodeText(Read(name));
    std::size_t rows = 0;  // where they begin
    for (int header = 0; header < 4 && rows < text.size(); ++header)
        rows = std::min(text.find('\n', rows), text.size()) + 1;
    const std::size_t last = text.find_last_not_of(", \t\r\n");
    if (last == text.npos || rows >= text.size()) return text;
    text.resize(std::min(text.find('\n', std::max(last, rows - 1)), text.size()));
    return text + "\n";
}

namespace {

/// What editors and file managers put beside the sources.
bool IsByproduct(std::string_view name) {
    return name.starts_with('.') || name.starts_with('#') || name.starts_with("~$") || name.ends_with('~');
}

}  // namespace

std::vector<std::string> Sources::List(const std::string& folder) const {
    std::set<std::string> names;
    for (const std::string& root : {folder_, olderFolder_}) {
        if (root.empty() || !fs::exists(root + "/" + folder)) continue;
        for (fs::recursive_directory_iterator entry(root + "/" + folder), end; entry != end; ++entry)
            if (IsByproduct(entry->path().filename().string()))
                entry.disable_recursion_pending();
            else if (entry->is_regular_file())
                names.insert(entry->path().lexically_relative(root).generic_string());
    }
    return {names.begin(), names.end()};
}

std::string Sources::Sum() const {
    core::Md5 sum;
    for (const std::string& name : List("")) {
        sum.Add({reinterpret_cast<const std::uint8_t*>(name.data()), name.size() + 1});
        sum.Add(engine::File::ReadBytes(Path(name)));
    }
    return sum.Text();
}

}  // namespace sample
