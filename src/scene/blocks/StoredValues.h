#pragma once

#include <cstdint>
#include <vector>

#include "resource/stored/Transfer.h"

/// What the files of maps store in forms of their own, for the lists of values that read and write them:
///
///     TransferAll(stream, position, rotation, bounds, runs);
namespace scene {

using core::QelmarStream;
using resource::Transfer;
using resource::TransferList;

inline void Transfer(QelmarStream& stream, std::uint16_t& value) {
    Transfer(stream, value, &QelmarStream::ReadUShort, &QelmarStream::WriteUShort);
}
inline void Transfer(QelmarStream& stream, engine::Quaternion& value) {
    Transfer(stream, value, &QelmarStream::ReadQuaternion, &QelmarStream::WriteQuaternion);
}
/// The centre, then the whole size.
inline void Transfer(QelmarStream& stream, engine::Bounds& bounds) {
    engine::Vector3 size = bounds.Size();
    Transfer(stream, bounds.center, size);
    bounds.extents = size * 0.5f;
}
template <class Record>
requires requires(Record& record, QelmarStream& stream) {
    record.Transfer(stream);
}
void Transfer(QelmarStream& stream, Record& record) {
    record.Transfer(stream);
}

template <class... Values>
void TransferAll(QelmarStream& stream, Values&... values) {
    (Transfer(stream, values), ...);
}

/// A colour in 32 bits: alpha above red, green and blue.
void TransferPacked(QelmarStream& stream, engine::Color& color);
/// A number in whole hundredths; what is less is cut off.
int ToHundredths(float value);
void TransferHundredths(QelmarStream& stream, float& value);

/// A list behind a 32-bit count. `bytesEach` is the least that one of them takes.
template <class T>
void TransferRecords(QelmarStream& stream, std::vector<T>& list, std::size_t bytesEach) {
    TransferList(stream, list, bytesEach, [&](T& each) { Transfer(stream, each); });
}
/// The same behind a 16-bit count. Throws engine::DataError for a longer list.
void TransferShortCount(QelmarStream& stream, std::size_t& count, std::size_t bytesEach);
template <class T>
void TransferShortRecords(QelmarStream& stream, std::vector<T>& list, std::size_t bytesEach) {
    std::size_t count = list.size();
    TransferShortCount(stream, count, bytesEach);
    list.resize(count);
    for (T& each : list) Transfer(stream, each);
}

}  // namespace scene
