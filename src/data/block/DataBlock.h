#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "core/objects/TrackedObject.h"
#include "engine/objects/Delegate.h"

namespace core {
class QelmarStream;
}

namespace data {

/// A kind of block. Its number is also the slot of such blocks in their file; 0 is no kind.
struct DataBlockId {
    std::int32_t Identity = 0;
    std::string Name = "error";

    bool Legit() const { return Identity != 0; }
};

/// In which version a block's data was stored, and where it lies in the stream.
struct DataBlockVersion {
    std::int32_t ReadVersion = 0, WriteVersion = 0, Length = 0;
    std::size_t dataStart = 0;

    void Read(core::QelmarStream& stream);
    void Write(core::QelmarStream& stream) const;
    /// Whether the stream holds as many bytes as the length says.
    bool Fits(const core::QelmarStream& stream) const;
    bool IsOffEnd(const core::QelmarStream& stream) const;
    void SeekToEnd(core::QelmarStream& stream) const;
};

/// Called where the block's data begins. False means that the data is broken.
using DataBlockReader = engine::Delegate<bool(core::QelmarStream&)>;

/// One part of a data-block file. It writes its data in one version and reads all that there ever were.
///
/// A derived class registers a reader for each version:
///
///     void VersionInitialization() override { AddReader(1, {this, &RoadBlock::ReadV1}); }
class DataBlock : public core::TrackedObject {
public:
    DataBlock(std::int32_t writeVersion, DataBlockId identity);

    /// After a read, what the file says.
    const DataBlockId& GetId() const { return id; }
    const DataBlockVersion& GetVersion() const { return version; }
    /// Makes the block ready to be read or filled.
    void InitializeBlock();

    bool ReadHeader(core::QelmarStream& stream);
    /// False also for a reader that throws.
    bool ReadBody(core::QelmarStream& stream);
    /// For files of the oldest format, which don't tell versions apart.
    virtual bool ReadBodyV1(core::QelmarStream& stream) { return ReadDefault(stream); }
    void WriteHeader(core::QelmarStream& stream) const;
    /// False gives up the whole file.
    virtual bool WriteData(core::QelmarStream& /*stream*/) const { return true; }

    std::size_t GetHeaderSize() const;
    std::int32_t GetDataLength() const { return version.Length; }

    void Destroy() override;

protected:
    virtual void VersionInitialization();
    /// Sets the data to its defaults.
    virtual void DataInitialization();
    /// Reads versions that have no reader of their own. What it leaves of the data is passed over.
    virtual bool ReadDefault(core::QelmarStream& /*stream*/) { return true; }
    /// Replaces an earlier one of that version.
    void AddReader(std::int32_t storedVersion, DataBlockReader reader);

    DataBlockId id;
    DataBlockVersion version;
    /// Data of this version and older ones is refused.
    std::int32_t lastObsoleteVersion = -1;

private:
    std::map<std::pair<std::int32_t, std::int32_t>, DataBlockReader> readers_;  ///< by version and kind
};

}  // namespace data
