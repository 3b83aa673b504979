#include "packer/Names.h"

namespace sample {

std::string Only(const std::set<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? ", only " : ", ") + name;
    return list;
}

}  // namespace sample
