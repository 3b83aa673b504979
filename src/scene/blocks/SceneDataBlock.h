#pragma once

#include <string>
#include <vector>

#include "data/block/DataBlock.h"

namespace scene {

/// A part of a map's file. One list of its values reads and writes it:
///
///     class FogData : public SceneDataBlock {
///     public:
///         explicit FogData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2}) {}
///         float density = 0.02f;
///         float drift = 0;
///
///     private:
///         void Transfer(core::QelmarStream& stream, int version) override {
///             TransferAll(stream, density);
///             if (version >= 2) TransferAll(stream, drift);
///         }
///     };
///
/// Values that a file lacks keep their defaults. A file is read once, and then nobody changes it: blocks that are
/// shared can be read from any thread.
class SceneDataBlock : public data::DataBlock {
public:
    /// A file was read that has the block. Else it holds defaults that nobody has chosen.
    bool IsStored() const { return GetVersion().dataStart != 0; }
    /// Resources that the block's map needs before it is shown.
    virtual std::vector<std::string> GetResourceNames() const { return {}; }

    bool WriteData(core::QelmarStream& stream) const override;

protected:
    struct Versions {
        int written = 1;
        int oldest = 1;    ///< older ones aren't known
        int refused = -1;  ///< this one and older ones end the whole file
        int others = 0;    ///< unknown ones are read as this one; 0 leaves them alone
    };
    SceneDataBlock(data::DataBlockId id, Versions versions);

    /// What is logged where an old version lacks something that a map can't do without.
    static constexpr const char* kTooOld = "场景数据包太旧 请重新导出场景";

    /// Throws engine::DataError for values that can't be.
    virtual void Transfer(core::QelmarStream& stream, int version) = 0;

private:
    void VersionInitialization() override;
    void DataInitialization() override {}
    bool ReadDefault(core::QelmarStream& stream) override;
    bool ReadStored(core::QelmarStream& stream);
    bool ReadAs(core::QelmarStream& stream, int version);

    Versions versions_;
    int slot_;
};

}  // namespace scene
