/*
 * Keeps creators of blocks under both name and number, and separately the identity that belongs to
 * each name. The maps are filled and emptied independently, so a kind may be found in one and not
 * in another.
 */
#include "data/block/DataBlockRegistry.h"

#include "core/enums/ServiceTypes.h"
#include "engine/log/Error.h"

namespace data {

namespace {
template <class Map>
const auto& Find(const Map& map, const typename Map::key_type& key) {
    // The reference points into the map and holds until that entry is erased.
    auto found = map.find(key);
    if (found == map.end()) throw engine::ArgumentError("unknown kind of data block");
    return found->second;
}
}  // namespace

ENGINE_DEFINE(DataBlockRegistry, core::Singleton, "Tessark.CommonSystem.DataDefine.DataBlockFile.DataBlockRegistry") {}

DataBlockRegistry::DataBlockRegistry()
    : Singleton(false, core::SingletonUpdateType::eDataBlockSingleton, core::eDataBlockSingleton) {}

void DataBlockRegistry::Register(const DataBlockId& identity, const DataBlockCreator& creator) {
    // Names and numbers are judged apart. If "road" is registered as 3 and then as 5, the name
    // keeps creator and identity 3, but number 5 gets the new creator.
    if (creatorsByName_.emplace(identity.Name, creator).second) idsByName_[identity.Name] = identity;
    creatorsById_.emplace(identity.Identity, creator);
}

void DataBlockRegistry::Unregister(const DataBlockId& identity) {
    creatorsByName_.erase(identity.Name);
    creatorsById_.erase(identity.Identity);
}

const DataBlockRegistry::DataBlockCreator& DataBlockRegistry::GetCreator(const std::string& name) const {
    return Find(creatorsByName_, name);
}

const DataBlockRegistry::DataBlockCreator& DataBlockRegistry::GetCreatorById(std::int32_t identity) const {
    return Find(creatorsById_, identity);
}

DataBlockId DataBlockRegistry::GetId(const std::string& name) const {
    // An identity found here doesn't prove that a creator is still registered.
    auto found = idsByName_.find(name);
    return found == idsByName_.end() ? DataBlockId{} : found->second;
}

void DataBlockRegistry::ClearAll() {
    creatorsByName_.clear();
    creatorsById_.clear();
    idsByName_.clear();
}

}  // namespace data
