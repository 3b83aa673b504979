#include "packer/Sources.h"

#include <filesystem>
#include <set>

#include "core/files/Md5Util.h"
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
    return engine::File::ReadText(Path(name));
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
