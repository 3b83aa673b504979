/*
 * Turns message bodies into objects or into flat lists of values, and passes finished objects to
 * their handlers. Parse asks the registry first; an id without a class is walked field by field as
 * the table says. The walk adds the counts, codes and flag bytes it meets as well as the plain
 * values, in reading order, because whoever reads the lists needs them to find the way. The table
 * is handed out as a shared_ptr, so a parse that holds one can go on while another table is set.
 */
#include "net/wire/MessageParser.h"

#include <mutex>

#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "net/wire/MessageRegistry.h"
#include "net/wire/NetShared.h"
#include "net/wire/ProtoStream.h"
#include "net/wire/ProtocolDefinitionCache.h"

namespace net {
namespace {

/// Goes through one message as the table says and adds every value that it meets.
class Walk {
public:
    Walk(const PoolFirstTypeCC* table, ByteReader& body, MessageData& values, int id, int limit)
        : table_(table), body_(body), values_(values), id_(id), limit_(limit) {}

    void ReadMessage(int id) {
        const std::vector<PoolFirstTypeCCAttrEx>* fields = table_ ? table_->Find(id) : nullptr;
        // An id that the table doesn't know, or no table at all, adds nothing and is no error.
        if (!fields) return;
        // Messages can hold messages, so this method can call itself; all levels of one walk share
        // depth_.
        Nesting nesting(depth_);
        for (const PoolFirstTypeCCAttrEx& field : *fields) ReadField(field);
    }

private:
    void ReadField(const PoolFirstTypeCCAttrEx& field) {
        switch (field.type) {
            case PoolTypeCodes::List:
                return ReadList(field.vt);
            case PoolTypeCodes::Array:
                return ReadArray(field.vt);
            case PoolTypeCodes::Map:
                return ReadMap(field.kt, field.vt);
            default:
                return ReadElement(field.type);
        }
    }

    void ReadList(int type) {
        // Unlike an array or a map, a list has no code in front and no flag byte. Elements that
        // aren't built in each bring their own id.
        ReadEach(Count(), [&] { ReadElement(type); });
    }

    void ReadArray(int type) {
        // A null array ends after its code, an empty one after its count. An array of three ints
        // adds seven values: code, count, flag byte, element code and the three ints.
        if (Code() == CollectionTypeCode::Null) return;
        int count = Count();
        if (count == 0) return;
        bool isShared = Byte() == 1;
        if (PoolTypeCodes::IsBuiltIn(type)) {
            // Built-in elements have one code for all of them, whatever the flag byte says. It
            // must be read to reach the first element.
            Code();
            ReadEach(count, [&] { ReadValue(type); });
        } else if (isShared) {
            int id = Code();
            ReadEach(count, [&] { ReadMessage(id); });
        } else {
            ReadEach(count, [&] { ReadMessage(Code()); });
        }
    }

    void ReadMap(int keyType, int valueType) {
        if (Code() == CollectionTypeCode::Null) return;
        int count = Count();
        if (count == 0) return;
        // Bit 0 puts the key code once before the entries, bit 1 the value code; where a bit is
        // clear, each entry carries its own. With flags 1 the key code comes first, then key,
        // value code and value for each entry.
        int flags = Byte();
        if (flags & 1) Code();
        int sharedCode = flags & 2 ? Code() : 0;
        ReadEach(count, [&] {
            if (!(flags & 1)) Code();
            ReadValue(keyType);
            // Read for built-in values too, since it stands in the stream before them. A null
            // value consists of this code alone.
            int code = flags & 2 ? sharedCode : Code();
            if (PoolTypeCodes::IsBuiltIn(valueType))
                ReadValue(valueType);
            else if (code != CollectionTypeCode::Null && code != CollectionTypeCode::NullValue)
                ReadMessage(code);
        });
    }

    /// A plain value, or a message behind its id.
    void ReadElement(int type) {
        if (PoolTypeCodes::IsBuiltIn(type)) return ReadValue(type);
        int id = Code();
        if (id != CollectionTypeCode::Null) ReadMessage(id);
    }

    void ReadValue(int type) {
        switch (type) {
            case PoolTypeCodes::Bool:
            case PoolTypeCodes::Byte:
                Byte();
                break;
            case PoolTypeCodes::Short:
                // A short has the form of a code: two bytes, stored as an int.
                Code();
                break;
            case PoolTypeCodes::Int:
                values_.AddInt(body_.ReadInt());
                break;
            case PoolTypeCodes::Long:
            case PoolTypeCodes::LongObject:
                values_.AddLong(body_.ReadQelmarLong().ToLong());
                break;
            case PoolTypeCodes::Float:
                // ReadFloat alone would give 0 for a body that is cut off; this makes it an error.
                body_.Require(4);
                values_.AddFloat(body_.ReadFloat());
                break;
            case PoolTypeCodes::String: {
                int length = body_.ReadInt();
                // Rejects a negative length or one beyond the end before the view below is taken.
                body_.Require(length);
                auto bytes = body_.Rest().first(static_cast<std::size_t>(length));
                values_.AddString({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
                body_.Skip(length);
                break;
            }
            default:
                break;  // has no payload
        }
    }

    /// Stops at an element that takes no bytes: the others won't either, however many there may be.
    template <class Read>
    void ReadEach(int count, Read read) {
        // No position is -1, so the first element is read whenever the count is above 0. For a
        // count of 1000 messages without fields, one is read, the position stays and the loop
        // ends.
        for (int before = -1; count > 0 && body_.Position() != before; --count) {
            before = body_.Position();
            read();
        }
    }

    // Gives the value back, so that what steers the walk is also what the lists record.
    int Add(int value) {
        values_.AddInt(value);
        return value;
    }
    int Byte() { return Add(body_.ReadByte()); }
    int Code() {
        body_.Require(2);
        return Add(body_.ReadShort());
    }
    int Count() {
        int count = body_.ReadInt();
        if (count < 0) throw engine::DataError("a count of " + std::to_string(count));
        // Holds for each collection on its own, not for the whole message; a count equal to the
        // limit passes.
        if (count > limit_)
            throw engine::DataError("数组长度超过" + std::to_string(limit_) + ",检查下是不是协议不匹配了 正在解析 " +
                                    std::to_string(id_));
        return Add(count);
    }

    const PoolFirstTypeCC* table_;
    ByteReader& body_;
    MessageData& values_;
    int id_, limit_;
    int depth_ = 0;
};

// The mutex guards only the pointer. The table behind it is const and is read without the lock.
struct SharedTable {
    std::mutex mutex;
    std::shared_ptr<const PoolFirstTypeCC> table;
};
SharedTable s_table;

}  // namespace

std::shared_ptr<const PoolFirstTypeCC> MessageParser::Table() {
    std::lock_guard lock(s_table.mutex);
    return s_table.table;
}

void MessageParser::InitData() {
    ProtocolDefinitionCache::Instance->InitData();
}

void MessageParser::SetTable(std::shared_ptr<const PoolFirstTypeCC> table) {
    std::lock_guard lock(s_table.mutex);
    s_table.table = std::move(table);
}

std::unique_ptr<ReceivedMessage> MessageParser::Parse(ByteReader& body, int id, const PoolFirstTypeCC* table,
                                                      MessageData& values, int collectionLimit) {
    if (std::unique_ptr<NetMessage> message = MessageRegistry::Instance->CreateMessage(id)) {
        // Kept because reading moves the position. The bytes from here to the new position are
        // copied as the body, without any that the message left unread.
        const std::uint8_t* start = body.Rest().data();
        ProtoStream stream(body);
        message->Read(stream);
        return std::make_unique<ReceivedMessage>(std::move(message), core::Bytes(start, body.Rest().data()));
    }
    // The id goes in front of the fields, so that whoever reads the lists knows which message
    // follows. It counts among the message's ints.
    values.AddInt(id);
    Walk(table, body, values, id, collectionLimit).ReadMessage(id);
    // Not reached when the walk throws: the lists then hold part of a message that has no lengths.
    values.EndMessage();
    return nullptr;
}

void MessageParser::Dispatch(std::vector<ReceivedMessage> messages) {
    for (ReceivedMessage& received : messages) {
        // Taken before the body is moved away in the next statement.
        auto length = static_cast<int>(received.body.size());
        NetShared::ReadBuffer.SetBuffer(std::move(received.body), length);
        NetMessage& message = *received.message;
        // Each message has its own guard, so a handler that throws doesn't keep the later messages
        // from theirs.
        engine::Guard("message " + std::to_string(message.GetMessageId()),
                      [&message] { MessageRegistry::Instance->Dispatch(message.GetMessageId(), message); });
    }
}

}  // namespace net
