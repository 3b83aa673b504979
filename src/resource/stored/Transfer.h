#pragma once

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "resource/stored/TokenStreamLoader.h"

/// One list of a record's values serves both ways: they are read from a stream that reads, and written to one
/// that writes.
///
///     Transfer(stream, width, linkTime, names);
namespace resource {

template <class T, class Written>
void Transfer(core::QelmarStream& stream, T& value, T (core::QelmarStream::*read)(),
              void (core::QelmarStream::*write)(Written)) {
    if (stream.IsRead())
        value = (stream.*read)();
    else
        (stream.*write)(value);
}

inline void Transfer(core::QelmarStream& stream, std::int32_t& value) {
    Transfer(stream, value, &core::QelmarStream::ReadInt, &core::QelmarStream::WriteInt);
}
inline void Transfer(core::QelmarStream& stream, float& value) {
    Transfer(stream, value, &core::QelmarStream::ReadFloat, &core::QelmarStream::WriteFloat);
}
inline void Transfer(core::QelmarStream& stream, bool& value) {
    Transfer(stream, value, &core::QelmarStream::ReadBool, &core::QelmarStream::WriteBool);
}
inline void Transfer(core::QelmarStream& stream, std::string& value) {
    Transfer(stream, value, &core::QelmarStream::ReadString, &core::QelmarStream::WriteString);
}
inline void Transfer(core::QelmarStream& stream, engine::Vector2& value) {
    Transfer(stream, value, &core::QelmarStream::ReadVector2, &core::QelmarStream::WriteVector2Ref);
}
inline void Transfer(core::QelmarStream& stream, engine::Vector3& value) {
    Transfer(stream, value, &core::QelmarStream::ReadVector3, &core::QelmarStream::WriteVector3);
}
inline void Transfer(core::QelmarStream& stream, engine::Vector4& value) {
    Transfer(stream, value, &core::QelmarStream::ReadVector4, &core::QelmarStream::WriteVector4);
}
inline void Transfer(core::QelmarStream& stream, engine::Color& value) {
    Transfer(stream, value, &core::QelmarStream::ReadColor, &core::QelmarStream::WriteColor);
}
inline void Transfer(core::QelmarStream& stream, engine::Rect& value) {
    Transfer(stream, value, &core::QelmarStream::ReadRect, &core::QelmarStream::WriteRect);
}
/// These stand behind a 16-bit count.
inline void Transfer(core::QelmarStream& stream, std::vector<std::int32_t>& list) {
    Transfer(stream, list, &core::QelmarStream::ReadIntArray, &core::QelmarStream::WriteIntArray);
}
inline void Transfer(core::QelmarStream& stream, std::vector<float>& list) {
    Transfer(stream, list, &core::QelmarStream::ReadFloatArray, &core::QelmarStream::WriteFloatArray);
}
inline void Transfer(core::QelmarStream& stream, std::vector<engine::Vector2>& list) {
    Transfer(stream, list, &core::QelmarStream::ReadVector2Array, &core::QelmarStream::WriteVector2Array);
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

template <class First, class Second, class... More>
requires(!std::is_member_function_pointer_v<Second>) void Transfer(core::QelmarStream& stream, First& first,
                                                                   Second& second, More&... more) {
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

/// A list behind a 32-bit count. Each element takes at least so many bytes.
template <class T, class Each>
void TransferList(core::QelmarStream& stream, std::vector<T>& list, std::size_t bytesEach, Each&& each) {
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
