/*
 * Stores blocks in numbered slots behind a common file header. Initialize checks the header, then
 * goes through the stored slots in order, each with a flag that tells whether a block follows.
 * Write produces the same layout. A block's number is its index in blocks_, whose size comes from
 * the factory, so both sides depend on the order of registration.
 */
#include "data/block/DataBlockFile.h"

#include <algorithm>
#include <utility>

#include "core/log/Errors.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"

namespace data {

using core::QelmarStream;
using engine::Log::Error;

namespace {
constexpr std::int32_t kFormat = 2;
/// Its lengths can't be relied on, and its blocks read what they always read.
constexpr std::int32_t kOldFormat = 1;
}  // namespace

DataBlockId DataBlockFactory::Register(std::string name) {
    // The number is the size before the insertion. The constructor has already taken 0 for the
    // error kind, so the first real kind gets 1.
    return ids_.emplace_back(DataBlockId{static_cast<std::int32_t>(ids_.size()), std::move(name)});
}

DataBlockFile::DataBlockFile(std::string name, std::int32_t typeId, const DataBlockFactory& factory)
    : TrackedObject(std::move(name)), typeId_(typeId), blocks_(factory.Size()) {}

void DataBlockFile::AddBlock(std::shared_ptr<DataBlock> block) {
    // PutBlock doesn't initialise, so a block put in directly must have been initialised by its
    // owner.
    block->InitializeBlock();
    PutBlock(std::move(block));
}

void DataBlockFile::PutBlock(std::shared_ptr<DataBlock> block) {
    // A negative number becomes a huge index here and fails the range check too.
    const auto slot = static_cast<std::size_t>(block->GetId().Identity);
    if (slot >= blocks_.size()) throw core::OutOfRangeError(block->GetId().Name);
    blocks_[slot] = std::move(block);
}

std::shared_ptr<DataBlock> DataBlockFile::GetBlock(const DataBlockId& identity) const {
    const auto slot = static_cast<std::size_t>(identity.Identity);
    return slot < blocks_.size() ? blocks_[slot] : nullptr;
}

void DataBlockFile::RemoveBlock(std::size_t index) {
    if (index >= blocks_.size() || !blocks_[index]) return;
    blocks_[index]->Destroy();
    blocks_[index].reset();
}

bool DataBlockFile::Initialize(QelmarStream& stream) {
    try {
        if (!ReadHeader(stream)) return false;
        // Reset only once the header is accepted: a refused header leaves the result of the
        // previous read, while an exception in ReadBlocks leaves false.
        loaded_ = false;
        loaded_ = ReadBlocks(stream);
    } catch (const engine::Error& error) {
        engine::Log::Exception(error, GetName());
        return false;
    }
    return loaded_;
}

bool DataBlockFile::ReadHeader(QelmarStream& stream) {
    // A foreign type number ends the read before anything else is stored. A wrong name is noticed
    // later, when userValue and the format have already been replaced.
    if (!AcceptTypeId(stream.ReadInt())) return false;
    const std::string storedName = stream.ReadString();
    formatVersion_ = stream.ReadInt();
    storedSlotCount_ = stream.ReadInt();
    userValue = stream.ReadInt();
    return (GetName().empty() || GetName() == storedName) && AcceptName(storedName);
}

bool DataBlockFile::ReadBlocks(QelmarStream& stream) {
    if (formatVersion_ != kFormat && formatVersion_ != kOldFormat) {
        Error("datablockfile版本号错误: 版本号 - " + std::to_string(formatVersion_));
        return false;
    }
    // Fewer slots are fine: a file with 3 slots read into 5 leaves the blocks in slots 3 and 4 as
    // they are.
    if (std::cmp_greater(storedSlotCount_, blocks_.size())) {
        Error(GetName() + ": the file has " + std::to_string(storedSlotCount_) + " slots, not " +
              std::to_string(blocks_.size()));
        return false;
    }
    for (std::int32_t slot = 0; slot < storedSlotCount_; ++slot)
        if (stream.ReadBool() && !ReadSlot(stream, static_cast<std::size_t>(slot))) return false;
    return true;
}

bool DataBlockFile::ReadSlot(QelmarStream& stream, std::size_t slot) {
    // Stands in for a missing block, so that its header can be read and its data passed over by
    // length.
    DataBlock unknown(0, {});
    const bool isKnown = blocks_[slot] != nullptr;
    DataBlock& block = isKnown ? *blocks_[slot] : unknown;
    if (!isKnown)
        engine::Log::Warning("所存储的Block具有数据 但当前工厂没有对应的Block 请检查是否出现问题 id:" +
                             std::to_string(slot));

    // The order matters: Fits relies on the version that ReadHeader has just read.
    const bool isSound = block.ReadHeader(stream) && block.GetVersion().Fits(stream);
    // Comes before the check for soundness, which includes the length. The next slot begins
    // wherever ReadBodyV1 stops.
    if (isKnown && formatVersion_ == kOldFormat) {
        block.ReadBodyV1(stream);
        return true;
    }
    if (!isSound) {
        Error("读取Block Header出现数据异常 Block名:" + block.GetId().Name);
        return false;
    }
    if (isKnown && !block.ReadBody(stream)) {
        Error("读取Block出现数据异常 Block名:" + block.GetId().Name);
        return false;
    }
    // A reader may stop early or go too far. With data from 40 and length 20, one that stops at 52
    // is moved to 60, where the next slot's flag lies.
    if (block.GetVersion().IsOffEnd(stream)) block.GetVersion().SeekToEnd(stream);
    return true;
}

bool DataBlockFile::Write(QelmarStream& stream) const {
    stream.WriteInt(typeId_);
    stream.WriteString(GetName());
    // Writes the current format even if the file was read in the old one.
    stream.WriteInt(kFormat);
    stream.WriteInt(static_cast<std::int32_t>(blocks_.size()));
    stream.WriteInt(userValue);

    QelmarStream data;
    for (const std::shared_ptr<DataBlock>& block : blocks_) {
        stream.WriteBool(block != nullptr);
        if (!block) continue;
        block->WriteHeader(stream);
        // The data goes into a stream of its own first, because its length stands before it in the
        // file.
        data.Reset();
        if (!block->WriteData(data)) return false;
        stream.WriteSubStream(data);
    }
    return true;
}

std::size_t DataBlockFile::GetHeaderSize() const {
    return QelmarStream::StringByteSize(GetName()) + 4 * sizeof(std::int32_t);
}

std::size_t DataBlockFile::GetTotalSize() const {
    // Adds one byte for each slot's flag, also for empty slots.
    std::size_t size = GetHeaderSize() + blocks_.size();
    for (const std::shared_ptr<DataBlock>& block : blocks_)
        if (block) size += block->GetHeaderSize() + static_cast<std::size_t>(block->GetDataLength());
    return size;
}

void DataBlockFile::CopyTo(TrackedObject* target, bool copyFlag) const {
    TrackedObject::CopyTo(target, copyFlag);
    auto* file = dynamic_cast<DataBlockFile*>(target);
    if (!file) return;
    file->typeId_ = typeId_;
    file->userValue = userValue;
    // Copies where both files have a block; it creates none in the target.
    for (std::size_t i = 0; i < std::min(blocks_.size(), file->blocks_.size()); ++i)
        if (blocks_[i] && file->blocks_[i]) blocks_[i]->CopyTo(file->blocks_[i].get(), copyFlag);
}

void DataBlockFile::Destroy() {
    for (std::size_t i = 0; i < blocks_.size(); ++i) RemoveBlock(i);
    // This leaves no slots at all, so PutBlock throws from then on.
    blocks_.clear();
}

}  // namespace data
