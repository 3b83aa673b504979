#pragma once

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "core/stream/TextTokenStream.h"
#include "engine/log/Error.h"
#include "resource/stored/TokenStreamLoader.h"

/// One list of a record's values serves both ways: they are read from a stream that reads, and written to one
/// that writes. The stream is a core::QelmarStream, or a core::TextTokenStream for all that has a text form.
///
///     Transfer(stream, width, linkTime, names);
namespace resource {

template <class Stream, class T, class Written>
void Transfer(Stream& stream, T& value, T (Stream::*read)(), void (Stream::*write)(Written)) {
    if (stream.IsRead())
        value = (stream.*read)();
    else
        (stream.*write)(value);
}

template <class Stream>
void Transfer(Stream& stream, std::int32_t& value) {
    Transfer(stream, value, &Stream::ReadInt, &Stream::WriteInt);
}
template <class Stream>
void Transfer(Stream& stream, std::uint32_t& value) {
    Transfer(stream, value, &Stream::ReadUInt, &Stream::WriteUInt);
}
template <class Stream>
void Transfer(Stream& stream, float& value) {
    Transfer(stream, value, &Stream::ReadFloat, &Stream::WriteFloat);
}
template <class Stream>
void Transfer(Stream& stream, bool& value) {
    Transfer(stream, value, &Stream::ReadBool, &Stream::WriteBool);
}
template <class Stream>
void Transfer(Stream& stream, std::string& value) {
    Transfer(stream, value, &Stream::ReadString, &Stream::WriteString);
}
template <class Stream>
void Transfer(Stream& stream, engine::Vector2& value) {
    Transfer(stream, value, &Stream::ReadVector2, &Stream::WriteVector2Ref);
}
template <class Stream>
void Transfer(Stream& stream, engine::Vector3& value) {
    Transfer(stream, value, &Stream::ReadVector3, &Stream::WriteVector3);
}
template <class Stream>
void Transfer(Stream& stream, engine::Vector4& value) {
    Transfer(stream, value, &Stream::ReadVector4, &Stream::WriteVector4);
}
template <class Stream>
void Transfer(Stream& stream, engine::Color& value) {
    Transfer(stream, value, &Stream::ReadColor, &Stream::WriteColor);
}
template <class Stream>
void Transfer(Stream& stream, engine::Rect& value) {
    Transfer(stream, value, &Stream::ReadRect, &Stream::WriteRect);
}
/// These stand behind a 16-bit count.
template <class Stream>
void Transfer(Stream& stream, std::vector<std::int32_t>& list) {
    Transfer(stream, list, &Stream::ReadIntList, &Stream::WriteIntList);
}
template <class Stream>
void Transfer(Stream& stream, std::vector<float>& list) {
    Transfer(stream, list, &Stream::ReadFloatList, &Stream::WriteFloatList);
}
template <class Stream>
void Transfer(Stream& stream, std::vector<engine::Vector2>& list) {
    Transfer(stream, list, &Stream::ReadVector2Array, &Stream::WriteVector2Array);
}

/// A record that reads and writes itself.
template <class Record>
requires requires(Record& record, core::QelmarStream& stream) {
    record.Read(stream), record.Write(stream);
}
void Transfer(core::QelmarStream& stream, Record& record) {
    if (stream.IsRead())
        record.Read(stream);
    else
        record.Write(stream);
}

/// Specialize it for any other type.
template <class T>
struct Stored;
template <class T>
requires requires {
    &Stored<T>::Transfer;
}
void Transfer(core::QelmarStream& stream, T& value) {
    Stored<T>::Transfer(stream, value);
}

template <class Stream, class First, class Second, class... More>
requires(!std::is_member_function_pointer_v<Second>) void Transfer(Stream& stream, First& first, Second& second,
                                                                   More&... more) {
    Transfer(stream, first);
    Transfer(stream, second, more...);
}

/// Whole numbers that are stored in 16 and in 8 bits.
inline void TransferShort(core::QelmarStream& stream, int& value) {
    if (stream.IsRead())
        value = stream.ReadShort();
    else
        stream.WriteShortByInt(value);
}
inline void TransferByte(core::QelmarStream& stream, int& value) {
    if (stream.IsRead())
        value = stream.ReadOneByte();
    else
        stream.WriteOneByteByInt(value);
}

/// In a text each element takes at least one token.
inline int ReadCount(core::TextTokenStream& text, std::size_t) {
    const int count = std::max(text.ReadInt(), 0);
    if (count > text.Remaining()) throw engine::DataError("the text ends in a list");
    return count;
}

/// A list behind a 32-bit count. Each element takes at least so many bytes.
template <class Stream, class T, class Each>
void TransferList(Stream& stream, std::vector<T>& list, std::size_t bytesEach, Each&& each) {
    if (stream.IsRead())
        list.assign(static_cast<std::size_t>(ReadCount(stream, bytesEach)), T());
    else
        stream.WriteInt(static_cast<int>(list.size()));
    for (T& element : list) each(element);
}
/// The same behind a 16-bit count.
template <class T, class Each>
void TransferShortList(core::QelmarStream& stream, std::vector<T>& list, Each&& each) {
    int count = static_cast<int>(list.size());
    TransferShort(stream, count);
    if (stream.IsRead()) list.assign(static_cast<std::size_t>(std::max(count, 0)), T());
    for (T& element : list) each(element);
}

}  // namespace resource
