#pragma once

#include <memory>
#include <vector>

#include "data/block/DataBlock.h"

namespace data {

/// The kinds of blocks that one kind of file has, in the order of their slots. One constant for each
/// kind of file; the order is part of its format.
class DataBlockFactory {
public:
    static constexpr const char* ErrorName = "error";

    DataBlockFactory() { Register(ErrorName); }

    /// The kinds get the numbers 1, 2, 3 and so on.
    DataBlockId Register(std::string name);
    const DataBlockId& Error() const { return ids_[0]; }
    std::size_t Size() const { return ids_.size(); }

private:
    std::vector<DataBlockId> ids_;
};

/// A file of versioned blocks, each in a slot of its own.
///
/// A derived class passes its name, number and kinds of blocks, accepts its number in AcceptTypeId,
/// and adds its blocks in its constructor. Slots may stay empty.
class DataBlockFile : public core::TrackedObject {
public:
    /// With an empty name it reads files of any name.
    DataBlockFile(std::string name, std::int32_t typeId, const DataBlockFactory& factory);

    /// Reads the file. What is wrong with it is logged and gives false; the blocks before the fault
    /// then have their data, the others their defaults.
    virtual bool Initialize(core::QelmarStream& stream);
    /// How the latest read of blocks went.
    bool IsLoaded() const { return loaded_; }
    /// After false, the output is incomplete and must not be kept.
    bool Write(core::QelmarStream& stream) const;

    /// Initialises the block and puts it into its slot.
    void AddBlock(std::shared_ptr<DataBlock> block);
    /// Throws OutOfRangeError for a kind that the file doesn't have.
    void PutBlock(std::shared_ptr<DataBlock> block);
    /// Null where there is none.
    std::shared_ptr<DataBlock> GetBlock(const DataBlockId& identity) const;
    void RemoveBlock(std::size_t index);

    std::string GetName() const { return name(); }
    std::int32_t GetTypeId() const { return typeId_; }
    std::size_t GetHeaderSize() const;
    /// With the blocks' data as long as it was when it was read.
    std::size_t GetTotalSize() const;

    /// Also each block's, into that of the same kind.
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    void Destroy() override;

    /// A number that goes along with the file.
    std::int32_t userValue = 0;

protected:
    virtual bool AcceptTypeId(std::int32_t /*storedTypeId*/) const { return false; }
    virtual bool AcceptName(const std::string& /*storedName*/) const { return true; }

private:
    bool ReadHeader(core::QelmarStream& stream);
    bool ReadBlocks(core::QelmarStream& stream);
    bool ReadSlot(core::QelmarStream& stream, std::size_t slot);

    std::int32_t typeId_, formatVersion_ = 2, storedSlotCount_ = 0;
    bool loaded_ = false;
    std::vector<std::shared_ptr<DataBlock>> blocks_;
};

}  // namespace data
