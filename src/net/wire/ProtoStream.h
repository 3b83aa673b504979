#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "net/wire/NetMessage.h"
#include "net/wire/NetShared.h"

namespace net {

/// Codes in front of collections and of what they hold.
namespace CollectionTypeCode {
enum : std::int16_t {
    Null = -1,
    Byte = -3,
    Int = -6,
    Long = -15,
    String = -18,
    List = -24,
    Map = -33,
    NullValue = -1611  ///< a map's value that isn't there; so is Null
};
}

/// All codes of the protocol. Those that the client tells apart have names, here and in PoolTypeCodes.
inline constexpr std::int16_t kNetCodes[] = {-2,  -3,  -4,  -5,  -6,  -7,  -8,  -9,    -10,  -11,
                                             -12, -13, -14, -15, -16, -17, -18, -21,   -22,  -24,
                                             -27, -29, -30, -31, -32, -33, -39, -1000, -1611};

/// How the entries of a typed collection say what they are: a shared code, or 0 where each has its own.
struct CollectionHeader {
    std::int16_t keyType = 0, valueType = 0;
    bool perEntryValueType = true, perEntryKeyType = true;
};

template <class T>
inline constexpr bool kIsMessage = false;
template <class M>
inline constexpr bool kIsMessage<std::shared_ptr<M>> = true;

/// One message inside another, for as long as it lives. Throws where they lie deeper than can be meant.
class Nesting {
public:
    explicit Nesting(int& depth);
    ~Nesting() { --depth_; }

private:
    int& depth_;
};

/// Writes and reads the fields of messages. The C++ type decides the form: bool, 8-, 16- and 32-bit
/// integers, float, texts (the big form), LongValue or 64 bits, and std::shared_ptr of messages, which
/// travel behind their id.
///
/// Writes go to the shared write buffer. Reading throws where the bytes end too early, a count can't be
/// true or a nested message has no class: whatever follows would be read out of step.
class ProtoStream {
public:
    /// Reads from what the scripts read from, unless it is given a body.
    explicit ProtoStream(ByteReader& body = NetShared::ReadBuffer) : body_(body) {}

    template <class... T>
    void Write(const T&... fields) {
        (WriteField(fields), ...);
    }
    template <class... T>
    void Read(T&... fields) {
        ((fields = ReadField<T>()), ...);
    }

    /// Texts with "?" for each character that isn't ASCII.
    static void WriteBigStringAsc(std::string_view text) { NetShared::WriteBuffer.WriteBigStringAsc(text); }
    std::string ReadBigStringAsc() { return body_.ReadBigStringAsc().value_or(""); }

    /// Plain sequences: a count and the elements.
    template <class T>
    void WriteArray(const std::vector<T>& elements) {
        Write(Count(elements));
        for (const T& element : elements) Write(element);
    }
    template <class T>
    std::vector<T> ReadArray() {
        return ReadElements<T>(ReadField<std::int32_t>(), [this] { return ReadField<T>(); });
    }
    /// The same, but a negative count means that there are none.
    template <class T>
    std::vector<T> ReadList() {
        return ReadElements<T>(std::max(ReadField<std::int32_t>(), 0), [this] { return ReadField<T>(); });
    }

    /// Typed sequences tell what they hold. Messages are all of one class there and have no ids of their
    /// own, unless one of them is absent. An empty one is written as none.
    template <class T>
    void WriteTypedList(const std::vector<T>& elements) {
        if (elements.empty()) return WriteCode(CollectionTypeCode::Null);
        WriteCode(CollectionTypeCode::List);
        if constexpr (kIsMessage<T>)
            if (std::find(elements.begin(), elements.end(), nullptr) != elements.end()) {
                Write(Count(elements), std::uint8_t{0});  // a body alone can't say that there is none
                for (const T& element : elements) Write(element);
                return;
            }
        Write(Count(elements), std::uint8_t{1}, TypeCode(elements.front()));
        for (const T& element : elements) {
            if constexpr (kIsMessage<T>)
                element->Write(*this);
            else
                Write(element);
        }
    }
    template <class T>
    std::optional<std::vector<T>> ReadTypedList() {
        if (ReadField<std::int16_t>() == CollectionTypeCode::Null) return std::nullopt;
        auto count = ReadField<std::int32_t>();
        if (count == 0) return std::vector<T>();
        bool hasSharedType = ReadField<std::uint8_t>() == 1 || !kIsMessage<T>;
        std::int16_t type = hasSharedType ? ReadField<std::int16_t>() : std::int16_t{0};
        return ReadElements<T>(count, [&] {
            if constexpr (kIsMessage<T>)
                return Cast<T>(ReadMessage(hasSharedType ? type : ReadField<std::int16_t>()));
            else
                return ReadField<T>();
        });
    }

    /// Null is a map that isn't there.
    template <class K, class V>
    void WriteMap(const std::map<K, V>* map) {
        if (!map) return WriteCode(CollectionTypeCode::Null);
        WriteCode(CollectionTypeCode::Map);
        Write(Count(*map));
        if (map->empty()) return;
        Write(std::uint8_t{3}, TypeCode(map->begin()->first), TypeCode(map->begin()->second));
        for (const auto& [key, value] : *map) Write(key, value);
    }
    /// Adds to the map. Of entries with the same key the last one stays.
    template <class K, class V>
    void ReadMap(std::map<K, V>& map) {
        std::int32_t count = ReadCollectionCount();
        if (count <= 0) return;
        CollectionHeader header = ReadCollectionHeader();
        if (std::is_same_v<K, std::int32_t> && std::is_same_v<V, std::int32_t>) CheckLength(count, header);
        body_.Require(count);
        while (count-- > 0) {
            if (header.perEntryKeyType) ReadField<std::int16_t>();
            K key = ReadField<K>();
            std::int16_t type = header.perEntryValueType ? ReadField<std::int16_t>() : header.valueType;
            if constexpr (kIsMessage<V>)
                map[key] = Cast<V>(type == CollectionTypeCode::NullValue ? nullptr : ReadMessage(type));
            else
                map[key] = ReadField<V>();
        }
    }

    /// The beginning of a map: 0 where it isn't there, and what stands before its entries otherwise.
    std::int32_t ReadCollectionCount();
    CollectionHeader ReadCollectionHeader();

private:
    template <class T>
    void WriteField(const T& value) {
        ByteBuffer& buffer = NetShared::WriteBuffer;
        if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::uint8_t>)
            buffer.WriteByte(value);
        else if constexpr (std::is_same_v<T, std::int16_t>)
            buffer.WriteShort(value);
        else if constexpr (std::is_same_v<T, std::int32_t>)
            buffer.WriteInt(value);
        else if constexpr (std::is_same_v<T, std::int64_t>)
            WriteField(core::LongValue::From(value));
        else if constexpr (std::is_same_v<T, core::LongValue>)
            buffer.WriteQelmarLong(value.low, value.high);
        else if constexpr (std::is_same_v<T, float>)
            buffer.WriteFloat(value);
        else if constexpr (std::is_same_v<T, std::string>)
            buffer.WriteBigString(value);
        else
            WriteMessage(value.get());
    }

    template <class T>
    T ReadField() {
        if constexpr (std::is_same_v<T, bool>) {
            return body_.ReadByte() != 0;
        } else if constexpr (std::is_same_v<T, std::uint8_t>) {
            return body_.ReadByte();
        } else if constexpr (std::is_same_v<T, std::int16_t>) {
            body_.Require(2);
            return body_.ReadShort();
        } else if constexpr (std::is_same_v<T, std::int32_t>) {
            return body_.ReadInt();
        } else if constexpr (std::is_same_v<T, std::int64_t>) {
            return body_.ReadQelmarLong().ToLong();
        } else if constexpr (std::is_same_v<T, core::LongValue>) {
            return body_.ReadQelmarLong();
        } else if constexpr (std::is_same_v<T, float>) {
            body_.Require(4);
            return body_.ReadFloat();
        } else if constexpr (std::is_same_v<T, std::string>) {
            return ReadText();
        } else {
            return Cast<T>(ReadMessage(ReadField<std::int16_t>()));
        }
    }

    template <class T, class Element>
    std::vector<T> ReadElements(std::int32_t count, Element readElement) {
        body_.Require(count);
        std::vector<T> elements;
        elements.reserve(static_cast<std::size_t>(count));
        while (count-- > 0) elements.push_back(readElement());
        return elements;
    }

    /// Null for a message of another class.
    template <class T>
    static T Cast(std::shared_ptr<NetMessage> message) {
        return std::dynamic_pointer_cast<typename T::element_type>(std::move(message));
    }

    template <class T>
    static std::int16_t TypeCode(const T& example) {
        if constexpr (std::is_same_v<T, std::uint8_t>)
            return CollectionTypeCode::Byte;
        else if constexpr (std::is_same_v<T, std::int32_t>)
            return CollectionTypeCode::Int;
        else if constexpr (std::is_same_v<T, core::LongValue>)
            return CollectionTypeCode::Long;
        else if constexpr (std::is_same_v<T, std::string>)
            return CollectionTypeCode::String;
        else
            return example->GetMessageId();
    }
    template <class List>
    static std::int32_t Count(const List& list) {
        return static_cast<std::int32_t>(list.size());
    }

    void WriteCode(std::int16_t code) { WriteField(code); }
    void WriteMessage(const NetMessage* message);
    std::string ReadText();
    /// The body of a message of this id; null for Null.
    std::shared_ptr<NetMessage> ReadMessage(std::int16_t id);
    static void CheckLength(std::int32_t count, const CollectionHeader& header);

    ByteReader& body_;
    int depth_ = 0;
};

}  // namespace net
