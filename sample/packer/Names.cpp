#include "packer/Names.h"

#include "engine/objects/Type.h"

namespace sample {

std::string Only(const std::set<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? ", only " : ", ") + name;
    return list;
}

std::set<std::string> FieldsOf(const engine::Type& type) {
    std::set<std::string> names;
    for (const engine::Type* each = &type; each; each = each->base)
        for (const engine::Field& field : each->fields)
            if (field.stored) names.insert(field.name);
    return names;
}

}  // namespace sample
