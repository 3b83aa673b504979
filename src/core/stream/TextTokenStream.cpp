/*
 * Keeps values as a list of text tokens, joined by semicolons only when Text is called. Writes
 * append to the list and reads take the token at `next_`, which moves forward only, so a stream
 * can also read back what it wrote itself. Numbers, vectors and lists are built from single
 * tokens: a vector is one token per component, a list its count and then its elements.
 */
#include "core/stream/TextTokenStream.h"

#include <algorithm>

#include "core/log/Errors.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace core {

namespace {

constexpr const char* kUnreadable = "读取文件异常";

/// As 16 bits keep it; a negative one means nothing.
std::size_t ShortCount(std::size_t count) {
    // Counts up to 32767 stay as they are. 40000 wraps to -25536 and gives 0, and 65537 gives 1.
    return static_cast<std::size_t>(std::max<int>(static_cast<std::int16_t>(count), 0));
}

}  // namespace

TextTokenStream::TextTokenStream(std::string_view text) : isRead_(true) {
    // Without this, an empty text would give one empty token instead of none.
    if (text.empty()) return;
    for (std::size_t end; (end = text.find(';')) != std::string_view::npos; text.remove_prefix(end + 1))
        tokens_.emplace_back(text.substr(0, end));
    // What follows the last semicolon is a token too, even when empty: "7;" gives "7" and "".
    tokens_.emplace_back(text);
}

std::string TextTokenStream::Text() const {
    std::string text;
    for (const std::string& token : tokens_) text.append(token).append(1, ';');
    // Removes the semicolon behind the last token, which the constructor would otherwise read as
    // an extra empty one.
    if (!text.empty()) text.pop_back();
    return text;
}

// ---- Reading ----

std::string TextTokenStream::ReadToken() {
    if (!HasMore()) throw OutOfRangeError("text ");
    return tokens_[next_++];
}

template <class T>
T TextTokenStream::ReadNumber() {
    const std::optional<T> number = engine::ParseNumber<T>(ReadToken());
    if (!number) throw engine::DataError(kUnreadable);
    return *number;
}

std::int32_t TextTokenStream::ReadInt() {
    return ReadNumber<std::int32_t>();
}
std::uint32_t TextTokenStream::ReadUInt() {
    return ReadNumber<std::uint32_t>();
}
float TextTokenStream::ReadFloat() {
    return ReadNumber<float>();
}

bool TextTokenStream::ReadBool() {
    // WriteBool writes "True" and "False", so the case has to be evened out before comparing.
    const std::string token = engine::ToLower(ReadToken());
    if (token != "true" && token != "false") throw engine::DataError(kUnreadable);
    return token == "true";
}

// Braces read from left to right.
engine::Vector2 TextTokenStream::ReadVector2() {
    return {ReadFloat(), ReadFloat()};
}
engine::Vector3 TextTokenStream::ReadVector3() {
    return {ReadFloat(), ReadFloat(), ReadFloat()};
}
engine::Vector4 TextTokenStream::ReadVector4() {
    return {ReadFloat(), ReadFloat(), ReadFloat(), ReadFloat()};
}
engine::Quaternion TextTokenStream::ReadQuaternion() {
    return {ReadFloat(), ReadFloat(), ReadFloat(), ReadFloat()};
}
engine::Color TextTokenStream::ReadColor() {
    return {ReadFloat(), ReadFloat(), ReadFloat(), ReadFloat()};
}

template <class T, class Read>
std::vector<T> TextTokenStream::ReadList(Read read) {
    // The count comes from the text, so the allocation is capped by the tokens that are left. The
    // 1 on top keeps a short list an error: for "500;1;2" the list gets at most 4 elements, and
    // the third read throws instead of returning two numbers as if they were all.
    std::vector<T> list(std::min(ShortCount(static_cast<std::size_t>(ReadInt())), tokens_.size() - next_ + 1));
    for (T& element : list) element = (this->*read)();
    return list;
}
std::vector<std::int32_t> TextTokenStream::ReadIntList() {
    return ReadList<std::int32_t>(&TextTokenStream::ReadInt);
}
std::vector<float> TextTokenStream::ReadFloatList() {
    return ReadList<float>(&TextTokenStream::ReadFloat);
}
std::vector<engine::Vector3> TextTokenStream::ReadVector3List() {
    return ReadList<engine::Vector3>(&TextTokenStream::ReadVector3);
}

// ---- Writing ----

void TextTokenStream::WriteToken(std::string_view token) {
    // The token would be split in two when read back, shifting every later read by one.
    if (token.find(';') != std::string_view::npos)
        throw engine::ArgumentError("\"" + std::string(token) + "\" has a semicolon");
    tokens_.emplace_back(token);
}

void TextTokenStream::WriteFloat(float value) {
    WriteToken(engine::ToText(value));
}
void TextTokenStream::WriteVector2(const engine::Vector2& vector) {
    // The order of the components must match the braces in ReadVector2, as nothing in the text
    // names them. The same holds for the other vectors and the color.
    for (float value : {vector.x, vector.y}) WriteFloat(value);
}
void TextTokenStream::WriteVector3(const engine::Vector3& vector) {
    for (float value : {vector.x, vector.y, vector.z}) WriteFloat(value);
}
void TextTokenStream::WriteVector4(const engine::Vector4& vector) {
    for (float value : {vector.x, vector.y, vector.z, vector.w}) WriteFloat(value);
}
void TextTokenStream::WriteColor(const engine::Color& color) {
    for (float value : {color.r, color.g, color.b, color.a}) WriteFloat(value);
}

template <class T, class Write>
void TextTokenStream::WriteList(std::span<const T> list, Write write) {
    // True for any size above 32767, which ReadList would take for a smaller count. Nothing has
    // been written at this point.
    if (list.size() != ShortCount(list.size())) throw OutOfRangeError("list ");
    WriteInt(static_cast<std::int32_t>(list.size()));
    for (const T& element : list) (this->*write)(element);
}
void TextTokenStream::WriteIntList(std::span<const std::int32_t> list) {
    WriteList(list, &TextTokenStream::WriteInt);
}
void TextTokenStream::WriteFloatList(std::span<const float> list) {
    WriteList(list, &TextTokenStream::WriteFloat);
}
void TextTokenStream::WriteVector3List(std::span<const engine::Vector3> list) {
    // The count is of vectors, not of tokens: two vectors give "2" and six numbers.
    WriteList(list, &TextTokenStream::WriteVector3);
}

}  // namespace core
