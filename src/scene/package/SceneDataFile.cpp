/*
 * Ties the named blocks of a map's package to numbered slots, reads them and checks the numbers by
 * which they refer to things. Subclasses give the list of kinds, add their blocks in the
 * constructor and supply RemoveLostThings, which runs only after a complete read.
 */
#include "scene/package/SceneDataFile.h"

#include <algorithm>

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace scene {
namespace {

data::DataBlockFactory MakeSlots(const std::vector<std::string>& kinds) {
    data::DataBlockFactory slots;
    for (const std::string& kind : kinds) slots.Register(kind);
    return slots;
}

}  // namespace

// Only a reference to the list is kept, so it must outlive the file.
SceneDataFile::SceneDataFile(std::string name, const BlockKinds& kinds)
    : DataBlockFile(std::move(name), kTypeId, MakeSlots(kinds)), kinds_(kinds) {}

data::DataBlockId SceneDataFile::GetKind(const std::string& name) const {
    const auto kind = std::ranges::find(kinds_, name);
    if (kind == kinds_.end()) throw engine::ArgumentError("maps have no block " + name);
    // Slots count from 1: the first name in the list has slot 1.
    return {static_cast<std::int32_t>(kind - kinds_.begin()) + 1, name};
}

bool SceneDataFile::Initialize(core::QelmarStream& stream) {
    loadFailed_ = !DataBlockFile::Initialize(stream);
    if (!loadFailed_) RemoveLostThings();
    return !loadFailed_;
}

std::vector<std::string> SceneDataFile::GetResourceNames() const {
    std::vector<std::string> names;
    for (std::size_t slot = 1; slot <= kinds_.size(); ++slot) {
        const auto block = GetBlock({static_cast<std::int32_t>(slot), ""});
        // A kind may have a slot but no block, because none was added or it was removed.
        if (!block) continue;
        std::ranges::copy(static_cast<const SceneDataBlock&>(*block).GetResourceNames(), std::back_inserter(names));
    }
    return names;
}

int SceneDataFile::CheckThing(int index, std::size_t count, const char* who) {
    // -1 stands for no thing and passes without an error. With 5 things, 4 passes too, while 5 or
    // -2 is logged and becomes -1.
    if (index == -1 || (index >= 0 && std::cmp_less(index, count))) return index;
    engine::Log::Error(GetName() + ": there is no thing " + std::to_string(index) + ", which " + who + " names");
    return -1;
}

}  // namespace scene
