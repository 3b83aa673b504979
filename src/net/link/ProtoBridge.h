#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "net/wire/NetShared.h"

namespace net {

/// Lets scripts write a message's fields into the shared write buffer, and read those of the message that
/// the client itself handled last. Main thread only.
class ProtoBridge {
public:
    /// The low 8 bits.
    static void WriteOneByte(std::uint32_t value) { Out().WriteByte(static_cast<std::uint8_t>(value)); }
    static void WriteBool(bool value) { Out().WriteBool(value); }
    static void WriteShort(std::int32_t value) { Out().WriteShort(value); }
    static void WriteInt(std::int32_t value) { Out().WriteInt(value); }
    static void WriteFloat(float value) { Out().WriteFloat(value); }
    static void WriteLong(std::int64_t value) { Out().WriteLong(value); }
    static void WriteQelmarLong(std::uint32_t low, std::uint32_t high) { Out().WriteQelmarLong(low, high); }
    /// The bytes as they are.
    static void WriteBigString(std::string_view bytes) { Out().WriteBigString(bytes); }
    static void WriteBigStringAsc(std::string_view text) { Out().WriteBigStringAsc(text); }

    static std::int32_t ReadOneByte() { return In().ReadByte(); }
    static std::int32_t ReadShort() { return In().ReadShort(); }
    static std::int32_t ReadInt() { return In().ReadInt(); }
    static float ReadFloat() { return In().ReadFloat(); }
    static std::int64_t ReadQelmarLong() { return In().ReadQelmarLong().ToLong(); }
    /// None where the text would end behind the message.
    static std::optional<std::string> ReadBigString() { return In().ReadBigString(); }
    static std::optional<std::string> ReadBigStringAsc() { return In().ReadBigStringAsc(); }

private:
    static ByteBuffer& Out() { return NetShared::WriteBuffer; }
    static ByteBuffer& In() { return NetShared::ReadBuffer; }
};

}  // namespace net
