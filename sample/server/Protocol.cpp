/*
 * Turns the text of the messages into a table and lets that table lead both directions of the
 * wire. The constructor fills ids_ by name and messages_ by id; the other methods only read them.
 * Write hands the values to a Writer, which follows the fields of the message, calls itself for
 * messages inside it, and leaves bytes for one frame. Read goes the other way for requests, which
 * are flat. Greeting carries the table itself, so that the client can follow the same layout.
 */
#include "server/Protocol.h"

#include <new>
#include <set>
#include <sstream>

#include <zlib.h>

#include "core/files/Md5Util.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "net/wire/ByteBuffer.h"
#include "net/wire/FrameReader.h"
#include "net/wire/Messages.h"
#include "net/wire/ProtoStream.h"

namespace sample {

namespace Codes = net::PoolTypeCodes;
using engine::DataError;
using engine::Value;

namespace {

const std::map<std::string, int, std::less<>> kTypes = {
    {"bool", Codes::Bool}, {"byte", Codes::Byte},   {"short", Codes::Short},  {"int", Codes::Int},
    {"long", Codes::Long}, {"float", Codes::Float}, {"string", Codes::String}};
// Collections are kept apart from the types so that TypeCode doesn't find them: a collection can't
// be the element of another one.
const std::map<std::string, int, std::less<>> kCollections = {
    {"list", Codes::List}, {"array", Codes::Array}, {"map", Codes::Map}};

core::Bytes Gzip(std::string_view text) {
    z_stream z = {};
    // The 16 on top of MAX_WBITS asks zlib for a gzip header and trailer in place of its own.
    if (deflateInit2(&z, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // The bound is the most that this text can take up, so a single call of deflate finishes the
    // job, and the resize below cuts off what wasn't needed.
    core::Bytes bytes(deflateBound(&z, text.size()));
    // The cast is for zlib's type only: deflate reads these bytes and doesn't change them.
    z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    z.avail_in = static_cast<uInt>(text.size());
    z.next_out = bytes.data();
    z.avail_out = static_cast<uInt>(bytes.size());
    deflate(&z, Z_FINISH);  // there is room for all of it
    bytes.resize(z.total_out);
    deflateEnd(&z);
    return bytes;
}

}  // namespace

// ---- The list of messages ----

Protocol::Protocol(std::string_view text)
    : version_(core::Md5Util::GetBytesMd5({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()})) {
    const auto fail = [](int number, const std::string& what) {
        throw DataError("messages.txt: line " + std::to_string(number) + ": " + what);
    };
    std::vector<std::pair<int, std::vector<std::string>>> lines;  // with their numbers
    std::set<int> known;
    std::istringstream stream{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(stream, line);) {
        ++number;
        // From // on the rest is a comment; without one, find gives npos and the whole line stays.
        // A carriage return at the end counts as a space to >> and drops out.
        std::istringstream words(line.substr(0, line.find("//")));
        std::vector<std::string> pieces;
        for (std::string word; words >> word;) pieces.push_back(word);
        if (pieces.empty()) continue;
        // What isn't a number becomes 0, which is no valid id. An id must also fit into 16 bits,
        // as it travels as a short: 40000 would turn into -25536, differs from itself and is
        // refused.
        const int id = engine::ParseNumber<int>(pieces[0]).value_or(0);
        if (id == 0 || id != static_cast<std::int16_t>(id) || pieces.size() < 2)
            fail(number, "a message has a number and a name");
        // Both the number and the name must be unique, since Read finds a message by the one and
        // Write by the other.
        if (!known.insert(id).second) fail(number, "there is another message " + pieces[0] + " above");
        if (!ids_.emplace(pieces[1], id).second) fail(number, "there is another message " + pieces[1] + " above");
        lines.emplace_back(number, std::move(pieces));
    }
    // Messages may name those below them.
    for (const auto& [at, line] : lines) {
        Message& message = messages_[ids_.at(line[1])];
        message.name = line[1];
        try {
            for (std::size_t i = 2; i < line.size(); ++i) message.fields.push_back(ReadField(line[i]));
        } catch (const DataError& error) {
            // ReadField doesn't know which line it reads, so its error is thrown again with the
            // number in front.
            fail(at, error.what());
        }
    }
}

// The code of a message is its id, so one int serves for both kinds of type. The built-in names
// are looked up first: a field of type int stays a number even if a message has that name.
int Protocol::TypeCode(const std::string& name) const {
    if (auto type = kTypes.find(name); type != kTypes.end()) return type->second;
    if (auto message = ids_.find(name); message != ids_.end()) return message->second;
    throw DataError("there is no type " + name);
}

net::PoolFirstTypeCCAttrEx Protocol::ReadField(const std::string& text) const {
    // The separators part "stock:map<string,int>" into stock, map, string and int, and
    // "boats:list<Boat>" into boats, list and Boat. Hence a map needs four pieces, and a list or
    // an array three.
    std::vector<std::string> pieces = data::ConvertUtil::Split(text, ":<,>", true);
    if (pieces.size() < 2) throw DataError("a field without a type: " + text);
    auto collection = kCollections.find(pieces[1]);
    // A field that is no collection has no key or element type, and both stay 0.
    if (collection == kCollections.end()) return {pieces[0], TypeCode(pieces[1]), 0, 0};
    const bool isMap = collection->second == Codes::Map;
    if (pieces.size() != (isMap ? 4u : 3u)) throw DataError("a collection of what? " + text);
    return {pieces[0], collection->second, isMap ? TypeCode(pieces[2]) : 0, TypeCode(pieces.back())};
}

// Login with the field account:int becomes
// {"mid":1001,"name":"Login","attr":[{"name":"account","type":...,"kt":0,"vt":0}]}. The messages
// stand in the order of their ids, negative ones first, so the same list gives the same text.
std::string Protocol::Json() const {
    std::string json;
    for (const auto& [id, message] : messages_) {
        json += (json.empty() ? "[" : ",") + ("{\"mid\":" + std::to_string(id)) + ",\"name\":\"" + message.name +
                "\",\"attr\":[";
        const char* comma = "";
        for (const net::PoolFirstTypeCCAttrEx& field : message.fields) {
            json += comma + ("{\"name\":\"" + field.name) + "\",\"type\":" + std::to_string(field.type) +
                    ",\"kt\":" + std::to_string(field.kt) + ",\"vt\":" + std::to_string(field.vt) + "}";
            comma = ",";
        }
        json += "]}";
    }
    return json + "]";
}

// ---- The wire ----

class Protocol::Writer {
public:
    explicit Writer(const Protocol& protocol) : protocol_(protocol) {}

    // Writes the fields alone, without the id: for the outermost message the frame carries it, and
    // for one inside another WriteElement may have put it in front. A wrong number of values
    // throws, because the reader finds its place by the fields alone and would lose it.
    void WriteMessage(int id, const Value::List& values) {
        const Message& message = protocol_.messages_.at(id);
        if (values.size() != message.fields.size())
            throw engine::ArgumentError(message.name + " has another number of fields");
        for (std::size_t i = 0; i < values.size(); ++i) WriteField(message.fields[i], values[i]);
    }

    net::ByteBuffer buffer{false, true};

private:
    // There are three layouts. A list is a count and its elements, a plain field is one element,
    // and an array or a map first says what it is and then which types it holds. An array<int> of
    // 7 and 8 is the collection's code, 2, the byte 1, the code of int, 7, 8.
    void WriteField(const net::PoolFirstTypeCCAttrEx& field, const Value& value) {
        if (field.type == Codes::List) return WriteList(field.vt, value.AsList());
        if (field.type != Codes::Array && field.type != Codes::Map) return WriteElement(field.type, value);
        buffer.WriteShort(field.type == Codes::Map ? net::CollectionTypeCode::Map : net::CollectionTypeCode::List);
        const Value::List& elements = value.AsList();
        buffer.WriteInt(static_cast<int>(elements.size()));
        // An empty array or map ends after its count, with no types behind it.
        if (elements.empty()) return;
        // All are of one type, which is said once.
        buffer.WriteByte(field.type == Codes::Map ? 3 : 1);
        if (field.type == Codes::Map) buffer.WriteShort(field.kt);
        buffer.WriteShort(field.vt);
        for (const Value& element : elements) {
            // The entry of a map is a list of key and value. With fewer than two parts at()
            // throws, and no frame is made.
            if (field.type == Codes::Map) WriteValue(field.kt, element.AsList().at(0));
            WriteValue(field.vt, field.type == Codes::Map ? element.AsList().at(1) : element);
        }
    }

    // No type is named for the list as a whole. The client knows it from the table, and only
    // messages bring their id, one for each element.
    void WriteList(int type, const Value::List& elements) {
        buffer.WriteInt(static_cast<int>(elements.size()));
        for (const Value& element : elements) WriteElement(type, element);
    }

    /// A message stands behind its id here.
    void WriteElement(int type, const Value& value) {
        if (!Codes::IsBuiltIn(type)) buffer.WriteShort(type);
        WriteValue(type, value);
    }

    // Writes the bare value, as arrays and maps need it, since they have named the type already.
    // Integers are cut to the width of their type: 300 goes into a byte as 44.
    void WriteValue(int type, const Value& value) {
        switch (type) {
            case Codes::Bool:
                return buffer.WriteBool(value.AsBool());
            case Codes::Byte:
                return buffer.WriteByte(static_cast<std::uint8_t>(value.AsInteger()));
            case Codes::Short:
                return buffer.WriteShort(static_cast<std::int32_t>(value.AsInteger()));
            case Codes::Int:
                return buffer.WriteInt(static_cast<std::int32_t>(value.AsInteger()));
            case Codes::Long:
                return buffer.WriteLong(value.AsInteger());
            case Codes::Float:
                return buffer.WriteFloat(static_cast<float>(value.AsNumber()));
            case Codes::String:
                return buffer.WriteBigString(value.AsText());
            default:
                return WriteMessage(type, value.AsList());
        }
    }

    const Protocol& protocol_;
};

// Each call has a Writer of its own, so nothing is shared between frames, and an error halfway
// leaves no half-written one behind.
core::Bytes Protocol::Write(const std::string& message, const Value::List& values) const {
    const auto found = ids_.find(message);
    if (found == ids_.end()) throw DataError("messages.txt has no message " + message);
    const int id = found->second;
    Writer writer(*this);
    writer.WriteMessage(id, values);
    return net::MakeFrame(id, writer.buffer.Bytes());
}

core::Bytes Protocol::Greeting() const {
    const core::Bytes table = Gzip(Json());
    net::ByteBuffer body(false, true);
    // The version is an MD5 of the whole text, so even a changed comment in the list makes another
    // version.
    body.WriteBigString(version_);
    // This is the length of the packed table, not of the JSON: it tells the reader how many bytes
    // follow.
    body.WriteInt(static_cast<int>(table.size()));
    body.WriteBytes(table);
    return net::MakeFrame(net::MessageVersion::kId, body.Bytes());
}

// Fields are read in the order of the table, one value for each, which is what lets Lighthouse use
// fixed indices. An unknown id or a type that requests can't have throws, and no part of the
// request is returned.
Protocol::Heard Protocol::Read(std::span<const std::uint8_t> content) const {
    net::ByteReader body(content);
    // This int stands before the id and is read only to get past it.
    body.ReadInt();
    const auto message = messages_.find(body.ReadShort());
    if (message == messages_.end()) throw DataError("an unknown message");
    Heard heard{message->second.name, {}};
    for (const net::PoolFirstTypeCCAttrEx& field : message->second.fields) {
        switch (field.type) {
            case Codes::Bool:
                heard.values.push_back(body.ReadBool());
                break;
            case Codes::Byte:
                heard.values.push_back(body.ReadByte());
                break;
            case Codes::Short:
                heard.values.push_back(body.ReadShort());
                break;
            case Codes::Int:
                heard.values.push_back(body.ReadInt());
                break;
            case Codes::Long:
                heard.values.push_back(body.ReadLong());
                break;
            case Codes::Float:
                heard.values.push_back(double{body.ReadFloat()});
                break;
            case Codes::String: {
                std::optional<std::string> text = body.ReadBigString();
                // A text that can't be read to its end comes back empty-handed, and the request
                // fails rather than going on with a missing value.
                if (!text) throw DataError(heard.message + " is cut off");
                heard.values.push_back(std::move(*text));
                break;
            }
            default:
                throw DataError(heard.message + " isn't for the server");
        }
    }
    return heard;
}

}  // namespace sample
