#include "packer/Sources.h"

#include <filesystem>
#include <set>

#include "core/files/Md5Util.h"
#include "data/table/ConvertUtil.h"
#include "data/table/TextEncoding.h"
#include "engine/files/File.h"

namespace sample {

namespace fs = std::filesystem;

std::string Sources::Path(const std::string& name) const {
    const std::string older = olderFolder_ + "/" + name;
    return !olderFolder_.empty() && fs::exists(older) ? older : folder_ + "/" + name;
}

core::Bytes Sources::Read(const std::string& name) const {
    return engine::File::ReadBytes(Path(name));
}

std::string Sources::ReadText(const std::string& name) const {
    return data::ConvertUtil::Replace(engine::File::ReadText(Path(name)), "\r\n", "\n");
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

std::vector<std::string> Sources::List(const std::string& folder) const {
    std::set<std::string> names;
    for (const std::string& root : {folder_, olderFolder_}) {
        if (root.empty() || !fs::exists(root + "/" + folder)) continue;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root + "/" + folder))
            if (entry.is_regular_file()) names.insert(entry.path().lexically_relative(root).generic_string());
    }
    return {names.begin(), names.end()};
}

std::string Sources::Sum() const {
    core::Md5 sum;
    for (const std::string& name : List("")) {
        sum.Add({reinterpret_cast<const std::uint8_t*>(name.data()), name.size() + 1});
        sum.Add(Read(name));
    }
    return sum.Text();
}

}  // namespace sample
