#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace core {

/// Values as a text that people can compare: tokens with a semicolon between them.
///
///     TextTokenStream text;                       TextTokenStream copy(text.Text());
///     text.WriteInt(7);                           copy.ReadInt();     // 7
///     text.WriteString("lamp");                   copy.ReadString();  // "lamp"
///
/// The functions are called as those of QelmarStream, so that one code reads and writes both. Tokens have neither names
/// nor lines: reads have to mirror the writes. A token of another type throws engine::DataError and is used up, and
/// reading after the last one throws OutOfRangeError. One thread at a time.
class TextTokenStream {
public:
    /// Writes from nothing.
    TextTokenStream() = default;
    /// Reads this text. Nothing between two semicolons is an empty token.
    explicit TextTokenStream(std::string_view text);

    /// Which of both it was made for. Every stream can do the other, too.
    bool IsRead() const { return isRead_; }
    std::string Text() const;
    bool HasMore() const { return next_ < tokens_.size(); }
    int Remaining() const { return static_cast<int>(tokens_.size() - next_); }

    std::string ReadToken();
    std::string ReadString() { return ReadToken(); }
    /// In any letter case.
    bool ReadBool();
    /// The low 16 bits of a whole number.
    std::int16_t ReadShort() { return static_cast<std::int16_t>(ReadInt()); }
    std::int32_t ReadInt();
    std::uint32_t ReadUInt();
    float ReadFloat();
    engine::Vector2 ReadVector2();
    engine::Vector3 ReadVector3();
    engine::Vector4 ReadVector4();
    engine::Quaternion ReadQuaternion();
    engine::Color ReadColor();
    void ReadVector2Into(engine::Vector2& vector) { vector = ReadVector2(); }
    void ReadVector3Into(engine::Vector3& vector) { vector = ReadVector3(); }
    void ReadVector4Into(engine::Vector4& vector) { vector = ReadVector4(); }
    /// Lists stand behind a 16-bit count.
    std::vector<std::int32_t> ReadIntList();
    std::vector<float> ReadFloatList();
    std::vector<engine::Vector3> ReadVector3List();

    /// Throws engine::ArgumentError for a text with a semicolon: nobody could read what follows it.
    void WriteToken(std::string_view token);
    void WriteString(std::string_view text) { WriteToken(text); }
    void WriteBool(bool value) { WriteToken(value ? "True" : "False"); }
    void WriteShort(std::int32_t value) { WriteInt(value); }
    void WriteShortByInt(std::int32_t value) { WriteInt(value); }
    void WriteInt(std::int32_t value) { WriteToken(std::to_string(value)); }
    void WriteUInt(std::uint32_t value) { WriteToken(std::to_string(value)); }
    void WriteFloat(float value);
    void WriteVector2(const engine::Vector2& vector);
    void WriteVector2Ref(const engine::Vector2& vector) { WriteVector2(vector); }
    void WriteVector3(const engine::Vector3& vector);
    void WriteVector4(const engine::Vector4& vector);
    void WriteColor(const engine::Color& color);
    void WriteIntList(std::span<const std::int32_t> list);
    void WriteFloatList(std::span<const float> list);
    void WriteVector3List(std::span<const engine::Vector3> list);

private:
    template <class T>
    T ReadNumber();
    template <class T, class Read>
    std::vector<T> ReadList(Read read);
    template <class T, class Write>
    void WriteList(std::span<const T> list, Write write);

    std::vector<std::string> tokens_;
    std::size_t next_ = 0;
    bool isRead_ = false;
};

}  // namespace core
