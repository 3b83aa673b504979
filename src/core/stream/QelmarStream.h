#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/math/LongValue.h"
#include "core/stream/Bytes.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace core {

/// Typed values over bytes in memory: every binary format is read and written through it.
///
/// A stream either reads or writes for its whole life; the other way throws StreamWriteOnlyError or
/// StreamReadOnlyError. Reading more than is left throws OutOfRangeError, and so does writing a text
/// or list that is too long for its count. A closed stream ignores writes and reads -1 for signed
/// numbers and floats, else 0, false or nothing. One thread at a time.
class QelmarStream {
public:
    /// Writes from nothing.
    QelmarStream() : QelmarStream(nullptr, false) {}
    /// Reads these bytes.
    explicit QelmarStream(Bytes bytes) : QelmarStream(std::make_shared<Bytes>(std::move(bytes)), true) {}
    /// Starts at the first byte; without bytes it starts empty. Any order but "bigEndian" is little-endian.
    QelmarStream(SharedBytes bytes, bool isRead, std::string_view endianName = "littleEndian");
    QelmarStream(QelmarStream&&) = default;
    QelmarStream& operator=(QelmarStream&&) = default;

    bool IsRead() const { return isRead_; }
    bool IsClosed() const { return !bytes_; }
    std::size_t Length() const { return bytes_ ? bytes_->size() : 0; }
    std::size_t GetPosition() const { return bytes_ ? position_ : 0; }
    std::size_t GetRemaining() const { return Length() > position_ ? Length() - position_ : 0; }
    std::size_t GetUnreadLength() const { return GetRemaining(); }
    /// Ignored beyond the length.
    void Seek(std::size_t position);
    /// Drops the content.
    void Reset();
    void Close() { bytes_.reset(); }
    /// The content itself, which the stream goes on using.
    const SharedBytes& GetMemoryStream() const { return bytes_; }
    /// Hands the content over and closes the stream.
    SharedBytes DetachMemoryStream() { return std::move(bytes_); }
    /// Valid until the next write.
    std::span<const std::uint8_t> GetBytes() const;
    std::string Describe() const;

    std::uint8_t ReadOneByte() { return Get<std::uint8_t>(0); }
    bool ReadBool() { return ReadOneByte() != 0; }
    std::int16_t ReadShort() { return Get<std::int16_t>(-1); }
    std::uint16_t ReadUShort() { return Get<std::uint16_t>(0); }
    std::int32_t ReadInt() { return Get<std::int32_t>(-1); }
    std::uint32_t ReadUInt() { return Get<std::uint32_t>(0); }
    std::uint32_t ReadPackedColor() { return ReadUInt(); }
    float ReadFloat() { return Get<float>(-1); }
    double ReadDouble() { return Get<double>(-1); }
    /// The high word comes first.
    LongValue ReadQelmarLong();
    engine::Vector2 ReadVector2() { return Get<engine::Vector2, float>({-1, -1}); }
    engine::Vector2 ReadVector2Value() { return ReadVector2(); }
    void ReadVector2Into(engine::Vector2& vector) { vector = ReadVector2(); }
    engine::Vector3 ReadVector3() { return Get<engine::Vector3, float>({-1, -1, -1}); }
    void ReadVector3Into(engine::Vector3& vector) { vector = ReadVector3(); }
    engine::Vector4 ReadVector4() { return Get<engine::Vector4, float>({-1, -1, -1, -1}); }
    void ReadVector4Into(engine::Vector4& vector) { vector = ReadVector4(); }
    engine::Quaternion ReadQuaternion() { return Get<engine::Quaternion, float>({-1, -1, -1, -1}); }
    engine::Color ReadColor() { return Get<engine::Color, float>({-1, -1, -1, -1}); }
    engine::Rect ReadRect() { return Get<engine::Rect, float>({-1, -1, -1, -1}); }

    /// Texts are UTF-8 behind a count of bytes: 16 bits, or 32 for the big form.
    std::string ReadString();
    std::string ReadBigString();
    std::string ReadASCIIString();
    /// Bare bytes, without a count in the stream.
    std::string ReadUTF8Chars(std::size_t count);
    std::string ReadUTF8Text(std::size_t count) { return ReadUTF8Chars(count); }
    std::string ReadASCIIChars(std::size_t count);
    /// Reads nothing: an empty text, or none when closed.
    std::optional<std::string> ReadLine();
    /// Always none.
    std::nullptr_t ReadObject();

    /// Lists stand behind a 16-bit count of elements.
    std::vector<std::string> ReadStringList();
    std::vector<std::int32_t> ReadIntList();
    std::vector<std::uint32_t> ReadUIntList();
    std::vector<float> ReadFloatList();
    std::vector<engine::Vector3> ReadVector3List();
    std::vector<std::int32_t> ReadIntArray() { return ReadIntList(); }
    std::vector<float> ReadFloatArray() { return ReadFloatList(); }
    std::vector<engine::Vector2> ReadVector2Array();

    /// Content behind a 32-bit length, as a little-endian read stream with bytes of its own.
    QelmarStream ReadSubStream();
    /// The same, but closed when this stream is.
    QelmarStream ReadSubStreamFixed();

    /// The number of bytes read. -1 for no buffer, a count of 0 or a closed stream. A count of -2 fills
    /// the buffer as far as the content goes.
    int Read(std::span<std::uint8_t> buffer, int count);
    /// -1 when the buffer is too short.
    int ReadBytes(std::span<std::uint8_t> buffer, int count);

    void WriteOneByte(std::uint8_t value) { Put(value); }
    void WriteOneByteByInt(std::int32_t value) { Put(static_cast<std::uint8_t>(value)); }
    void WriteOneByteByUInt(std::uint32_t value) { Put(static_cast<std::uint8_t>(value)); }
    void WriteBool(bool value) { Put(static_cast<std::uint8_t>(value)); }
    void WriteShort(std::int16_t value) { Put(value); }
    void WriteShortByInt(std::int32_t value) { Put(static_cast<std::int16_t>(value)); }
    void WriteUShort(std::uint16_t value) { Put(value); }
    void WriteInt(std::int32_t value) { Put(value); }
    void WriteUInt(std::uint32_t value) { Put(value); }
    void WritePackedColor(std::uint32_t value) { Put(value); }
    void WriteFloat(float value) { Put(value); }
    void WriteDouble(double value) { Put(value); }
    void WriteQelmarLong(LongValue value);
    void WriteVector2(float x, float y) { WriteVector2Ref({x, y}); }
    void WriteVector2Ref(const engine::Vector2& vector) { Put<engine::Vector2, float>(vector); }
    void WriteVector3(const engine::Vector3& vector) { Put<engine::Vector3, float>(vector); }
    void WriteVector4(const engine::Vector4& vector) { Put<engine::Vector4, float>(vector); }
    void WriteQuaternion(const engine::Quaternion& rotation) { Put<engine::Quaternion, float>(rotation); }
    void WriteColor(const engine::Color& color) { Put<engine::Color, float>(color); }
    void WriteRect(const engine::Rect& rect) { Put<engine::Rect, float>(rect); }

    void WriteString(std::string_view text);
    void WriteBigString(std::string_view text);
    /// Other characters become "?".
    void WriteASCIIString(std::string_view text);
    void WriteUTF8Chars(std::string_view text);
    /// A short string that ends in a line feed.
    void WriteLine(std::string_view text);

    void WriteStringList(std::span<const std::string> list);
    void WriteIntList(std::span<const std::int32_t> list);
    void WriteUIntList(std::span<const std::uint32_t> list);
    void WriteFloatList(std::span<const float> list);
    void WriteVector3List(std::span<const engine::Vector3> list);
    void WriteIntArray(std::span<const std::int32_t> list) { WriteIntList(list); }
    void WriteFloatArray(std::span<const float> list) { WriteFloatList(list); }
    void WriteVector2Array(std::span<const engine::Vector2> list);

    void Write(std::span<const std::uint8_t> bytes) { Append(bytes.data(), bytes.size()); }
    void WriteBytes(std::span<const std::uint8_t> bytes, std::size_t count);
    /// The name notwithstanding, appends the whole content of `other` to this stream.
    void CopyTo(const QelmarStream& other);
    void WriteSubStream(const QelmarStream& other);
    /// Like WriteSubStream, but leaves `other` at its end, and writes nothing when it is closed.
    void WriteStream(QelmarStream& other);

    /// These replace the whole content. No method and "zlib" mean zlib, any other bare deflate data, which
    /// only a write stream can make.
    void Compress(std::string_view method = {});
    /// Broken data throws ZlibError and leaves the content. False when the data was cut off: what came
    /// before the cut is there.
    bool Uncompress(std::string_view method = {});
    void CompressZlib() { Compress(); }
    bool UncompressZlib() { return Uncompress(); }

    /// Replaces the file in one step, whatever the position. A failure is logged and gives false.
    bool SaveTo(const std::string& path, bool skip = false) const { return skip || Save(path, "QelmarStream"); }
    /// Compresses the content first, and leaves it so. A failure throws.
    void SaveCompressedTo(const std::string& path);

    /// What WriteString takes for it, count included.
    static std::size_t StringByteSize(std::string_view text) { return text.size() + 2; }
    /// UTF-8 as older writers left it: a lone byte from 80 to BF stands for the character of that
    /// number, and characters may come as two halves or in too many bytes.
    static std::string DecodeUTF8(std::string_view bytes);

protected:
    void CheckWrite() const;
    /// `self` is the class that a failure is logged for.
    bool Save(const std::string& path, const char* self) const;

private:
    /// `Word` is what the byte order turns round.
    template <class T, class Word = T>
    T Get(T whenClosed) {
        if (!isRead_ || !bytes_ || bytes_->size() < position_ + sizeof(T)) [[unlikely]] {
            if (isRead_ && !bytes_) return whenClosed;
            RefuseRead();
        }
        T value;
        std::memcpy(&value, bytes_->data() + position_, sizeof(T));
        position_ += sizeof(T);
        return isBigEndian_ ? Reversed<T, Word>(value) : value;
    }
    template <class T, class Word = T>
    void Put(T value) {
        if (isBigEndian_) value = Reversed<T, Word>(value);
        Append(&value, sizeof(T));
    }
    template <class T, class Word>
    static T Reversed(T value) {
        std::uint8_t bytes[sizeof(T)];
        std::memcpy(bytes, &value, sizeof(T));
        for (std::size_t i = 0; i < sizeof(T); i += sizeof(Word))
            for (std::size_t a = i, b = i + sizeof(Word) - 1; a < b; ++a, --b) std::swap(bytes[a], bytes[b]);
        std::memcpy(&value, bytes, sizeof(T));
        return value;
    }
    template <class T, class Word>
    std::vector<T> GetList();
    template <class T, class Word>
    void PutList(std::span<const T> list);

    [[noreturn]] void RefuseRead() const;
    bool CheckRead(std::size_t size) const;
    std::string_view Take(std::size_t count);
    void Append(const void* data, std::size_t size);
    void AppendContent(const QelmarStream& other, std::size_t length);

    SharedBytes bytes_;
    std::size_t position_ = 0;
    bool isRead_;
    bool isBigEndian_;
};

}  // namespace core
