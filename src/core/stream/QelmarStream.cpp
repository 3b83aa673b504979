/*
 * Reads and writes binary values at one cursor over a shared byte buffer. Reads compare their size
 * with what is left before the cursor moves, single values through Get and blocks through Take,
 * while written values end in Append, which overwrites at the cursor and grows the buffer as
 * needed. Texts, lists and sub-streams are a count followed by their content, so reads must follow
 * the order of the writes. Compressing and uncompressing swap in a new buffer and set the cursor
 * anew. A null buffer means closed, but CheckRead and CheckWrite test the direction first, so the
 * wrong one throws even then.
 */
#include "core/stream/QelmarStream.h"

#include <algorithm>
#include <limits>

#include "core/log/Errors.h"
#include "core/stream/Zlib.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"

namespace core {

namespace {

// The limits are the signed ones, 32767 and 2147483647, because the counts are written as signed
// numbers and a larger one would turn negative.
constexpr std::size_t kLongestShort = std::numeric_limits<std::int16_t>::max(),
                      kLongestBig = std::numeric_limits<std::int32_t>::max();

void CheckLength(std::size_t length, std::size_t longest) {
    if (length > longest) throw OutOfRangeError("写入长度");
}

bool IsZlib(std::string_view method) {
    return method.empty() || method == "zlib";
}

std::string ToAscii(std::string_view text) {
    std::string ascii;
    for (unsigned char c : text) {
        if (c < 0x80) ascii += static_cast<char>(c);
        if (c >= 0xC0) ascii += '?';
        if (c >= 0xF0) ascii += '?';  // two units
    }
    return ascii;
}

}  // namespace

// The buffer is shared with the caller, not copied. A null one is replaced by an empty one, so
// that no stream starts out closed.
QelmarStream::QelmarStream(SharedBytes bytes, bool isRead, std::string_view endianName)
    : bytes_(bytes ? std::move(bytes) : std::make_shared<Bytes>()),
      isRead_(isRead),
      isBigEndian_(endianName == "bigEndian") {}

// The length itself is allowed, and the next write there appends. A closed stream has length 0 and
// takes only 0.
void QelmarStream::Seek(std::size_t position) {
    if (position <= Length()) position_ = position;
}

void QelmarStream::Reset() {
    // Empties the shared buffer itself, so whoever else holds it sees the content go as well.
    if (bytes_) bytes_->clear();
    position_ = 0;
}

std::span<const std::uint8_t> QelmarStream::GetBytes() const {
    if (!bytes_) return {};
    return *bytes_;
}

std::string QelmarStream::Describe() const {
    return bytes_ ? std::to_string(position_) + " of " + std::to_string(Length()) + " bytes" : "";
}

void QelmarStream::RefuseRead() const {
    if (!isRead_) throw StreamWriteOnlyError();
    throw OutOfRangeError("读取字节超出流限制");
}

/// True when `size` bytes can be read, false when closed.
bool QelmarStream::CheckRead(std::size_t size) const {
    // A closed read stream passes this test whatever the size, and the result below tells the
    // caller to give its default.
    if (!isRead_ || (bytes_ && size > GetRemaining())) RefuseRead();
    return bytes_ != nullptr;
}

void QelmarStream::CheckWrite() const {
    if (isRead_) throw StreamReadOnlyError();
}

void QelmarStream::Append(const void* data, std::size_t size) {
    CheckWrite();
    // A closed write stream drops the bytes without an error, after the direction has been
    // checked.
    if (!bytes_ || size == 0) return;
    // Grows only by what sticks out past the end: with 10 bytes and the cursor at 8, writing 4
    // replaces two and makes the length 12. Bytes beyond the written part stay.
    if (bytes_->size() < position_ + size) bytes_->resize(position_ + size);
    std::memcpy(bytes_->data() + position_, data, size);
    position_ += size;
}

void QelmarStream::WriteBytes(std::span<const std::uint8_t> bytes, std::size_t count) {
    CheckWrite();
    if (bytes.empty()) return;
    // first() has no check of its own, so a count beyond the span must be refused before it. An
    // empty span has returned already, whatever the count.
    CheckLength(count, bytes.size());
    Write(bytes.first(count));
}

// `length` matters only when both streams share a buffer. WriteSubStream has then already put its
// prefix into that buffer: 6 bytes with the cursor at the end have become 10, and only the first 6
// of the copy are to be appended.
void QelmarStream::AppendContent(const QelmarStream& other, std::size_t length) {
    if (bytes_ && other.bytes_ == bytes_)
        WriteBytes(Bytes(*bytes_), length);  // the content may move while it grows
    else
        Write(other.GetBytes());
}

LongValue QelmarStream::ReadQelmarLong() {
    // The high word needs a statement of its own: it comes first in the stream but second in the
    // braces, which are evaluated from left to right.
    std::uint32_t high = ReadUInt();
    return {ReadUInt(), high};
}

void QelmarStream::WriteQelmarLong(LongValue value) {
    WriteUInt(value.high);
    WriteUInt(value.low);
}

// Gives a view into the buffer, not a copy, so callers must use it up before the content changes.
// When too little is left, the check throws with the cursor unmoved.
std::string_view QelmarStream::Take(std::size_t count) {
    if (!CheckRead(count) || count == 0) return {};
    position_ += count;
    return {reinterpret_cast<const char*>(bytes_->data()) + position_ - count, count};
}

std::string QelmarStream::ReadUTF8Chars(std::size_t count) {
    std::string_view text = Take(count);
    return engine::IsUtf8(text) ? std::string(text) : DecodeUTF8(text);
}

std::string QelmarStream::ReadASCIIChars(std::size_t count) {
    std::string text(Take(count));
    for (char& c : text)
        if (static_cast<unsigned char>(c) >= 0x80) c = '?';
    return text;
}

// A negative count becomes a huge one and is refused. A closed stream gives -1 as well, and no text.
std::string QelmarStream::ReadString() {
    return ReadUTF8Chars(static_cast<std::size_t>(ReadShort()));
}
std::string QelmarStream::ReadBigString() {
    return ReadUTF8Chars(ReadUInt());
}
std::string QelmarStream::ReadASCIIString() {
    return ReadASCIIChars(static_cast<std::size_t>(ReadShort()));
}

std::optional<std::string> QelmarStream::ReadLine() {
    // Asking for 0 bytes checks only the direction and whether the stream is closed.
    if (!CheckRead(0)) return std::nullopt;
    return "";
}

std::nullptr_t QelmarStream::ReadObject() {
    CheckRead(0);
    return nullptr;
}

void QelmarStream::WriteUTF8Chars(std::string_view text) {
    Append(text.data(), text.size());
}

void QelmarStream::WriteString(std::string_view text) {
    CheckWrite();
    // Checked before the count is written, so a refused text leaves nothing behind in the stream.
    CheckLength(text.size(), kLongestShort);
    WriteShort(static_cast<std::int16_t>(text.size()));
    WriteUTF8Chars(text);
}

void QelmarStream::WriteBigString(std::string_view text) {
    CheckWrite();
    CheckLength(text.size(), kLongestBig);
    WriteInt(static_cast<std::int32_t>(text.size()));
    WriteUTF8Chars(text);
}

void QelmarStream::WriteASCIIString(std::string_view text) {
    // Replacing comes first, so that the count and its limit apply to the shortened text.
    WriteString(ToAscii(text));
}
void QelmarStream::WriteLine(std::string_view text) {
    // The line feed is part of the count, which leaves 32766 bytes for the text.
    WriteString(std::string(text) + '\n');
}

template <class T, class Word>
std::vector<T> QelmarStream::GetList() {
    int count = ReadShort();
    // Covers the -1 of a closed stream as well as a count of 0 or less.
    if (count <= 0) return {};
    std::size_t size = static_cast<std::size_t>(count) * sizeof(T);
    // Taken before the list is allocated. If the elements aren't all there this throws, with the
    // cursor left just behind the count.
    std::string_view bytes = Take(size);
    std::vector<T> list(static_cast<std::size_t>(count));
    std::memcpy(list.data(), bytes.data(), size);
    // Elements are copied as one block and then turned round word by word: a Vector3 is three
    // 4-byte floats, each reversed in its place, so x, y and z keep their order.
    if (isBigEndian_)
        for (T& value : list) value = Reversed<T, Word>(value);
    return list;
}

template <class T, class Word>
void QelmarStream::PutList(std::span<const T> list) {
    CheckWrite();
    CheckLength(list.size(), kLongestShort);
    WriteShort(static_cast<std::int16_t>(list.size()));
    for (const T& value : list) Put<T, Word>(value);
}

std::vector<std::int32_t> QelmarStream::ReadIntList() {
    return GetList<std::int32_t, std::int32_t>();
}
std::vector<std::uint32_t> QelmarStream::ReadUIntList() {
    return GetList<std::uint32_t, std::uint32_t>();
}
std::vector<float> QelmarStream::ReadFloatList() {
    return GetList<float, float>();
}
std::vector<engine::Vector3> QelmarStream::ReadVector3List() {
    return GetList<engine::Vector3, float>();
}
std::vector<engine::Vector2> QelmarStream::ReadVector2Array() {
    return GetList<engine::Vector2, float>();
}
void QelmarStream::WriteIntList(std::span<const std::int32_t> list) {
    PutList<std::int32_t, std::int32_t>(list);
}
void QelmarStream::WriteUIntList(std::span<const std::uint32_t> list) {
    PutList<std::uint32_t, std::uint32_t>(list);
}
void QelmarStream::WriteFloatList(std::span<const float> list) {
    PutList<float, float>(list);
}
void QelmarStream::WriteVector3List(std::span<const engine::Vector3> list) {
    PutList<engine::Vector3, float>(list);
}
void QelmarStream::WriteVector2Array(std::span<const engine::Vector2> list) {
    PutList<engine::Vector2, float>(list);
}

std::vector<std::string> QelmarStream::ReadStringList() {
    std::vector<std::string> list;
    for (int count = ReadShort(); count > 0; --count) list.push_back(ReadString());
    return list;
}

void QelmarStream::WriteStringList(std::span<const std::string> list) {
    CheckWrite();
    CheckLength(list.size(), kLongestShort);
    // All texts are measured before anything is written. Otherwise one that is too long would be
    // refused halfway, behind a count that no longer fits.
    for (const std::string& text : list) CheckLength(text.size(), kLongestShort);
    WriteShort(static_cast<std::int16_t>(list.size()));
    for (const std::string& text : list) WriteString(text);
}

QelmarStream QelmarStream::ReadSubStream() {
    // A closed stream gives an open, empty one here. ReadSubStreamFixed closes it afterwards.
    if (!CheckRead(0)) return QelmarStream(Bytes());
    auto length = static_cast<std::size_t>(ReadInt());  // a negative one is huge, and refused
    std::string_view bytes = Take(length);
    return QelmarStream(Bytes(bytes.begin(), bytes.end()));
}

QelmarStream QelmarStream::ReadSubStreamFixed() {
    QelmarStream stream = ReadSubStream();
    if (IsClosed()) stream.Close();
    return stream;
}

int QelmarStream::Read(std::span<std::uint8_t> buffer, int count) {
    if (!buffer.data()) return -1;
    if (!CheckRead(0) || count == 0) return -1;
    // With a buffer of 8 and 5 bytes left this gives 5, and 0 at the end of the content. The third
    // limit keeps the cast to int in range.
    if (count == -2) count = static_cast<int>(std::min({buffer.size(), GetRemaining(), kLongestBig}));
    return ReadBytes(buffer, count);
}

int QelmarStream::ReadBytes(std::span<std::uint8_t> buffer, int count) {
    if (!buffer.data()) return -1;
    // The sign is tested before the cast, which would make a negative count huge. A count that
    // fits the buffer but exceeds the content is not -1: Take throws.
    if (!CheckRead(0) || count < 0 || buffer.size() < static_cast<std::size_t>(count)) return -1;
    std::ranges::copy(Take(static_cast<std::size_t>(count)), buffer.begin());
    return count;
}

void QelmarStream::CopyTo(const QelmarStream& other) {
    AppendContent(other, other.Length());
}

void QelmarStream::WriteSubStream(const QelmarStream& other) {
    CheckWrite();
    // Measured before the prefix is written, because `other` may share this buffer and grow with
    // it.
    std::size_t length = other.Length();
    CheckLength(length, kLongestBig);
    WriteInt(static_cast<std::int32_t>(length));
    AppendContent(other, length);
}

void QelmarStream::WriteStream(QelmarStream& other) {
    CheckWrite();
    if (other.IsClosed()) return;
    WriteSubStream(other);
    other.Seek(other.Length());
}

void QelmarStream::Compress(std::string_view method) {
    bool isZlib = IsZlib(method);
    // Only bare deflate insists on a write stream; zlib also works on a read stream.
    if (!isZlib) CheckWrite();
    if (!bytes_) return;
    // A new buffer is made, so holders of the old one keep the unpacked bytes.
    bytes_ = std::make_shared<Bytes>(isZlib ? ZlibUtil::CompressBuffer(*bytes_) : ZlibUtil::DeflateRaw(*bytes_));
    // After zlib the next write starts over the packed bytes, after bare deflate it goes behind
    // them.
    position_ = isZlib ? 0 : bytes_->size();
}

bool QelmarStream::Uncompress(std::string_view method) {
    if (!bytes_) return true;
    bool isWhole = true;
    // Unpacked into a local first, so that an exception leaves buffer and cursor as they were.
    Bytes content =
        IsZlib(method) ? ZlibUtil::UncompressBytes(*bytes_, &isWhole) : ZlibUtil::InflateRaw(*bytes_, &isWhole);
    bytes_ = std::make_shared<Bytes>(std::move(content));
    position_ = 0;
    return isWhole;
}

bool QelmarStream::Save(const std::string& path, const char* self) const {
    try {
        engine::File::Write(path, GetBytes());
        return true;
    } catch (const std::exception& error) {
        engine::Log::Error(std::string(self) + " write file error @ SaveTo()");
        engine::Log::Error(error.what());
        return false;
    }
}

void QelmarStream::SaveCompressedTo(const std::string& path) {
    // The buffer stays packed even if the writing below throws, and a second call would pack the
    // packed bytes again.
    CompressZlib();
    engine::File::Write(path, GetBytes());
}

std::string QelmarStream::DecodeUTF8(std::string_view bytes) {
    std::u16string units;
    for (std::size_t i = 0; i < bytes.size();) {
        // Each call moves `i` on, so the length check below counts only the bytes behind the lead.
        auto byte = [&] { return static_cast<unsigned char>(bytes[i++]); };
        unsigned lead = byte();
        int more = lead < 0xC0 ? 0 : lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : lead < 0xF8 ? 3 : lead < 0xFC ? 4 : 5;
        // A character cut off by the end becomes one replacement, and decoding stops there.
        if (bytes.size() - i < static_cast<std::size_t>(more)) {
            engine::AppendCharacter(units, engine::kNoCharacter);
            break;
        }
        // The mask keeps the payload bits of the lead, and each further byte adds six. For E4 BD
        // A0, `more` is 2 and the mask 0F: 4, then 13D, then 4F60.
        std::uint32_t character = more == 0 ? lead : lead & (0x3Fu >> more);
        for (; more > 0; --more) character = character << 6 | (byte() & 0x3Fu);
        engine::AppendCharacter(units, character);
    }
    return engine::ToUtf8(units);
}

}  // namespace core
