#pragma once

#include "core/objects/Singleton.h"
#include "data/block/DataBlock.h"

namespace data {

/// Makes blocks by the name or number of their kind. For both, the first one registered stays.
class DataBlockRegistry : public core::Singleton {
    ENGINE_TYPE(DataBlockRegistry);

public:
    using DataBlockCreator = engine::Delegate<std::shared_ptr<DataBlock>(int, int)>;

    DataBlockRegistry();
    void InitSingleton() override {}
    void UnInitSingleton() override { ClearAll(); }

    void Register(const DataBlockId& identity, const DataBlockCreator& creator);
    /// Its identity can still be had by name.
    void Unregister(const DataBlockId& identity);
    /// These throw ArgumentError for a kind that is not registered.
    const DataBlockCreator& GetCreator(const std::string& name) const;
    const DataBlockCreator& GetCreatorById(std::int32_t identity) const;
    /// The kind 0 for an unknown name.
    DataBlockId GetId(const std::string& name) const;
    const std::map<std::string, DataBlockCreator>& CreatorsByName() const { return creatorsByName_; }
    const std::map<std::int32_t, DataBlockCreator>& CreatorsById() const { return creatorsById_; }
    void ClearAll();

private:
    std::map<std::string, DataBlockCreator> creatorsByName_;
    std::map<std::int32_t, DataBlockCreator> creatorsById_;
    std::map<std::string, DataBlockId> idsByName_;
};

}  // namespace data
