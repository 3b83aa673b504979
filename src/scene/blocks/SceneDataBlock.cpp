/*
 * Drives the one list of values that a kind of block gives in Transfer, for reading and writing
 * alike. Known versions get a reader of their own, others fall back to a substitute version, and
 * both ways meet in ReadAs.
 */
#include "scene/blocks/SceneDataBlock.h"

#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"

namespace scene {

SceneDataBlock::SceneDataBlock(data::DataBlockId id, Versions versions)
    : DataBlock(versions.written, std::move(id)), versions_(versions), slot_(GetId().Identity) {
    lastObsoleteVersion = versions.refused;
}

void SceneDataBlock::VersionInitialization() {
    for (int known = versions_.oldest; known <= versions_.written; ++known)
        AddReader(known, {this, &SceneDataBlock::ReadStored});
}

bool SceneDataBlock::ReadStored(core::QelmarStream& stream) {
    return ReadAs(stream, GetVersion().ReadVersion);
}

bool SceneDataBlock::ReadDefault(core::QelmarStream& stream) {
    // `slot_` keeps the identity from construction; a block whose id has changed since is refused
    // before any value is touched.
    if (GetId().Identity != slot_)
        throw engine::DataError("a block of the kind " + std::to_string(GetId().Identity) + " stands in slot " +
                                std::to_string(slot_));
    return versions_.others == 0 || ReadAs(stream, versions_.others);
}

bool SceneDataBlock::ReadAs(core::QelmarStream& stream, int version) {
    Transfer(stream, version);
    // Checked after the values are filled. With a start of 100 and a length of 20, ending at 120
    // or before passes and 121 throws.
    if (stream.GetPosition() > GetVersion().dataStart + static_cast<std::size_t>(GetDataLength()))
        throw engine::DataError("the data goes on behind its end");
    return true;
}

bool SceneDataBlock::WriteData(core::QelmarStream& stream) const {
    const_cast<SceneDataBlock*>(this)->Transfer(stream,
                                                GetVersion().WriteVersion);  // a stream that writes changes nothing
    return true;
}

}  // namespace scene
