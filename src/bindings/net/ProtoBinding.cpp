/*
 * Puts the protocol bridge's write and read functions on one script class. 64-bit numbers and raw
 * text pass through two small adapters that unwrap the script-side types; the rest are bound
 * straight.
 */
#include "bindings/net/NetBindings.h"
#include "net/link/ProtoBridge.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptKinds.h"

namespace bindings {

namespace {

void WriteLong(script::Long8 value) {
    net::ProtoBridge::WriteLong(value.value);
}
void WriteBytes(script::RawBytes text) {
    // Pointer and length travel together, so a zero byte inside the text doesn't cut it short.
    net::ProtoBridge::WriteBigString({text.data, text.length});
}

}  // namespace

void BindProto(script::Binder& binder) {
    using P = net::ProtoBridge;
    auto c = binder.cls<P>("luaBridge.utils.ProtoBridge");
    c.fn("WriteOneByte", &P::WriteOneByte);
    // Two script names share one function, so a change to WriteOneByte shows under both.
    c.fn("WriteOneByteByUInt", &P::WriteOneByte);
    c.fn("WriteBool", &P::WriteBool);
    c.fn("WriteShort", &P::WriteShort);
    c.fn("WriteInt", &P::WriteInt);
    c.fn("WriteFloat", &P::WriteFloat);
    c.fn("WriteLong", &WriteLong);
    c.fn("WriteQelmarLong", &P::WriteQelmarLong);
    c.fn("WriteBigString", &WriteBytes);
    c.fn("WriteBigStringIntPtr", &WriteBytes);
    c.fn("WriteBigStringAsc", &P::WriteBigStringAsc);
    c.fn("ReadOneByte", &P::ReadOneByte);
    c.fn("ReadShort", &P::ReadShort);
    c.fn("ReadInt", &P::ReadInt);
    c.fn("ReadFloat", &P::ReadFloat);
    c.fn("ReadQelmarLong", &P::ReadQelmarLong);
    c.fn("ReadBigString", &P::ReadBigString);
    c.fn("ReadBigStringAsc", &P::ReadBigStringAsc);
    c.ctor();
}

}  // namespace bindings
