/*
 * Reads and writes the frame around one block's data and picks the reader for its stored version.
 * InitializeBlock has to come first, as it registers the readers. ReadHeader then fills in the id
 * and version, on which ReadBody bases its choice.
 */
#include "data/block/DataBlock.h"

#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"

namespace data {

using core::QelmarStream;
using engine::Log::Error;
using engine::Log::Warning;

void DataBlockVersion::Read(QelmarStream& stream) {
    ReadVersion = stream.ReadInt();
    Length = stream.ReadInt();
    dataStart = stream.GetPosition();
}

void DataBlockVersion::Write(QelmarStream& stream) const {
    // The length that Read takes next isn't written here; it has to come with the data.
    stream.WriteInt(WriteVersion);
}

bool DataBlockVersion::Fits(const QelmarStream& stream) const {
    // Subtracting avoids an overflowing sum. With data from 40 in a stream of 100 bytes, length 60
    // fits and 61 doesn't.
    return Length >= 0 && static_cast<std::size_t>(Length) <= stream.Length() - dataStart;
}

bool DataBlockVersion::IsOffEnd(const QelmarStream& stream) const {
    return stream.GetPosition() != dataStart + static_cast<std::size_t>(Length);
}

void DataBlockVersion::SeekToEnd(QelmarStream& stream) const {
    stream.Seek(dataStart + static_cast<std::size_t>(Length));
}

DataBlock::DataBlock(std::int32_t writeVersion, DataBlockId identity) : id(std::move(identity)) {
    version.WriteVersion = writeVersion;
}

void DataBlock::InitializeBlock() {
    VersionInitialization();
    DataInitialization();
}

void DataBlock::VersionInitialization() {
    Error("子类没有实现_VersionInitialization()方法 必须写入版本读取器");
}

void DataBlock::DataInitialization() {
    Error("子类没有实现_DataInitialization()方法 必须写入版本读取器");
}

void DataBlock::AddReader(std::int32_t storedVersion, DataBlockReader reader) {
    // The key takes the block's number at this moment, while ReadHeader replaces that number with
    // the stored one. If they differ, ReadBody finds no reader.
    readers_[{storedVersion, id.Identity}] = std::move(reader);
}

bool DataBlock::ReadHeader(QelmarStream& stream) {
    id.Identity = stream.ReadInt();
    id.Name = stream.ReadString();
    // Too few bytes for version and length leave the version as it was, so it mustn't be used
    // after false.
    if (stream.GetRemaining() < 2 * sizeof(std::int32_t)) return false;
    version.Read(stream);
    return id.Legit();
}

bool DataBlock::ReadBody(QelmarStream& stream) {
    // The default of -1 lets version 0 and later pass; with 3, version 3 is refused and 4 is read.
    if (version.ReadVersion <= lastObsoleteVersion) {
        engine::Log::Error("当前场景的kq数据块版本太旧 请重新导kq出场景");
        return false;
    }
    auto reader = readers_.find({version.ReadVersion, id.Identity});
    if (reader == readers_.end())
        Warning("没有找到 类型为:" + id.Name + " 版本号为:" + std::to_string(version.ReadVersion) +
                "的读取方法 使用默认方法读取");
    try {
        return reader == readers_.end() ? ReadDefault(stream) : reader->second(stream);
    } catch (const std::exception& error) {
        engine::Log::Exception(error, id.Name);
        return false;
    }
}

void DataBlock::WriteHeader(QelmarStream& stream) const {
    stream.WriteInt(id.Identity);
    stream.WriteString(id.Name);
    version.Write(stream);
}

std::size_t DataBlock::GetHeaderSize() const {
    // The three numbers are the kind, the version and the length.
    return QelmarStream::StringByteSize(id.Name) + 3 * sizeof(std::int32_t);
}

void DataBlock::Destroy() {
    readers_.clear();
}

}  // namespace data
