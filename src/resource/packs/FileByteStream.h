#pragma once

#include <cstdint>
#include <cstdio>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/QelmarStream.h"

namespace resource {

/// Typed values straight in a file, as core::QelmarStream keeps them in memory.
///
/// Reading more than is left throws core::OutOfRangeError, a disk that refuses engine::FileError. Once closed, it
/// ignores writes and reads what a closed QelmarStream does. One thread at a time.
class FileByteStream {
public:
    enum class Mode { Read, Create };
    /// A created file is empty at first, and can also be read.
    explicit FileByteStream(const std::string& path, Mode mode = Mode::Read, bool bigEndian = false);

    bool IsClosed() const { return !m_file; }
    /// Throws where the last bytes can't be written.
    void Close();
    std::int64_t Length() const { return m_file ? length_ : 0; }
    std::int64_t GetPosition() const { return m_file ? position_ : 0; }
    std::int64_t GetRemaining() const { return Length() - GetPosition(); }
    /// Ignored beyond the length.
    void Seek(std::int64_t position);
    /// Empties the file.
    void Reset();

    /// The number of bytes read. -1 for no buffer, a count of 0 or a closed stream. A count of -2 fills the buffer.
    int Read(std::span<std::uint8_t> buffer, int count);
    /// -1 when the buffer is too short.
    int ReadBytes(std::span<std::uint8_t> buffer, int count);
    void Write(std::span<const std::uint8_t> bytes);
    void WriteBytes(std::span<const std::uint8_t> bytes, std::size_t count) { Write(bytes.first(count)); }
    /// Without a count before it.
    void WriteRawString(std::string_view text);

    std::uint8_t ReadOneByte() { return Get(&Stream::ReadOneByte, 1); }
    bool ReadBool() { return Get(&Stream::ReadBool, 1); }
    std::int16_t ReadShort() { return Get(&Stream::ReadShort, 2); }
    std::uint16_t ReadUShort() { return Get(&Stream::ReadUShort, 2); }
    std::int32_t ReadInt() { return Get(&Stream::ReadInt, 4); }
    std::uint32_t ReadUInt() { return Get(&Stream::ReadUInt, 4); }
    std::uint32_t ReadPackedColor() { return ReadUInt(); }
    float ReadFloat() { return Get(&Stream::ReadFloat, 4); }
    double ReadDouble() { return Get(&Stream::ReadDouble, 8); }
    engine::Vector2 ReadVector2() { return Get(&Stream::ReadVector2, 8); }
    engine::Vector3 ReadVector3() { return Get(&Stream::ReadVector3, 12); }
    engine::Vector4 ReadVector4() { return Get(&Stream::ReadVector4, 16); }
    engine::Quaternion ReadQuaternion() { return Get(&Stream::ReadQuaternion, 16); }
    engine::Rect ReadRect() { return Get(&Stream::ReadRect, 16); }
    engine::Color ReadColor() { return Get(&Stream::ReadColor, 16); }

    std::string ReadString() { return GetCounted(&Stream::ReadString, 1); }
    std::string ReadAsciiString() { return GetCounted(&Stream::ReadASCIIString, 1); }
    std::string ReadBigString();
    // Without a count before them.
    std::string ReadStringChars(std::uint32_t count);
    std::string ReadStringOfLength(std::int32_t count) { return ReadStringChars(static_cast<std::uint32_t>(count)); }
    std::string ReadAsciiChars(std::uint32_t count);
    std::vector<std::string> ReadStringList();
    std::vector<std::int32_t> ReadIntList() { return GetCounted(&Stream::ReadIntList, 4); }
    std::vector<std::uint32_t> ReadUIntList() { return GetCounted(&Stream::ReadUIntList, 4); }
    std::vector<float> ReadFloatList() { return GetCounted(&Stream::ReadFloatList, 4); }
    std::vector<engine::Vector2> ReadVector2Array() { return GetCounted(&Stream::ReadVector2Array, 8); }
    std::vector<engine::Vector3> ReadVector3List() { return GetCounted(&Stream::ReadVector3List, 12); }

    void WriteOneByte(std::uint8_t value) { Put(&Stream::WriteOneByte, value); }
    void WriteBool(bool value) { Put(&Stream::WriteBool, value); }
    void WriteShort(std::int16_t value) { Put(&Stream::WriteShort, value); }
    void WriteUShort(std::uint16_t value) { Put(&Stream::WriteUShort, value); }
    void WriteInt(std::int32_t value) { Put(&Stream::WriteInt, value); }
    void WriteUInt(std::uint32_t value) { Put(&Stream::WriteUInt, value); }
    void WritePackedColor(std::uint32_t value) { WriteUInt(value); }
    void WriteFloat(float value) { Put(&Stream::WriteFloat, value); }
    void WriteDouble(double value) { Put(&Stream::WriteDouble, value); }
    void WriteVector2(const engine::Vector2& value) { Put(&Stream::WriteVector2Ref, value); }
    void WriteVector3(const engine::Vector3& value) { Put(&Stream::WriteVector3, value); }
    void WriteVector4(const engine::Vector4& value) { Put(&Stream::WriteVector4, value); }
    void WriteQuaternion(const engine::Quaternion& value) { Put(&Stream::WriteQuaternion, value); }
    void WriteRect(const engine::Rect& value) { Put(&Stream::WriteRect, value); }
    void WriteColor(const engine::Color& value) { Put(&Stream::WriteColor, value); }

    void WriteString(std::string_view text) { Put(&Stream::WriteString, text); }
    void WriteAsciiString(std::string_view text) { Put(&Stream::WriteASCIIString, text); }
    void WriteBigString(std::string_view text) { Put(&Stream::WriteBigString, text); }
    void WriteStringList(std::span<const std::string> list) { Put(&Stream::WriteStringList, list); }
    void WriteIntList(std::span<const std::int32_t> list) { Put(&Stream::WriteIntList, list); }
    void WriteUIntList(std::span<const std::uint32_t> list) { Put(&Stream::WriteUIntList, list); }
    void WriteFloatList(std::span<const float> list) { Put(&Stream::WriteFloatList, list); }
    void WriteVector2Array(std::span<const engine::Vector2> list) { Put(&Stream::WriteVector2Array, list); }
    void WriteVector3List(std::span<const engine::Vector3> list) { Put(&Stream::WriteVector3List, list); }

private:
    using Stream = core::QelmarStream;

    template <class T>
    T Get(T (Stream::*read)(), std::size_t size) {
        scratch_->clear();
        Append(size);
        return (Scratch().*read)();
    }
    /// Behind a 16-bit count of elements.
    template <class T>
    T GetCounted(T (Stream::*read)(), std::size_t elementSize) {
        const std::size_t count = ReadUShort();
        Append(count * elementSize);
        return (Scratch().*read)();
    }
    template <class A, class T>
    void Put(void (Stream::*write)(A), const T& value) {
        Stream bytes(nullptr, false, order_);
        (bytes.*write)(value);
        Write(bytes.GetBytes());
    }
    /// Reads so many bytes behind those in scratch_.
    void Append(std::size_t size);
    /// Over scratch_, closed when this one is.
    Stream Scratch();
    void CheckRead(std::size_t size) const;
    void Fill(std::span<std::uint8_t> buffer);
    /// The file needs to know when reading turns to writing, or back.
    void Turn(bool toWriting);

    std::unique_ptr<std::FILE, int (*)(std::FILE*)> m_file;
    std::string path_;
    std::string_view order_;
    std::int64_t position_ = 0, length_ = 0;
    bool isWriting_ = false;
    core::SharedBytes scratch_ = std::make_shared<core::Bytes>();
};

}  // namespace resource
