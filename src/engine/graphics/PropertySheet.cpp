/*
 * Gives shader property names lasting numbers and stores values under them. A sheet keeps one
 * entry per property, which points at a run of floats in a common array and may also hold a
 * texture. The number setters go through Write and their getters through AnyNumbers, which moves
 * on to the fallback sheets when this one has no numbers. Textures are looked up in the sheet
 * itself only.
 */
#include "engine/graphics/PropertySheet.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "engine/graphics/Texture.h"

namespace engine {
namespace {

struct Names {
    std::deque<std::string> byNumber;  // never moves, so that the map may point into it
    std::vector<int> scaleAndOffset;   // -1 until it is asked for
    std::unordered_map<std::string_view, int> numbers;
};

Names& AllNames() {
    // Never deleted, so properties can still be looked up while other static objects are being
    // destroyed.
    static Names& names = *new Names;
    return names;
}

}  // namespace

PropertyId::PropertyId(std::string_view name) {
    Names& names = AllNames();
    auto found = names.numbers.find(name);
    if (found == names.numbers.end()) {
        names.byNumber.emplace_back(name);
        names.scaleAndOffset.push_back(-1);
        // The key must view the stored copy, because the caller's characters may be gone after
        // this call. A property's number is its index in byNumber and scaleAndOffset, which grow
        // together.
        found = names.numbers.emplace(names.byNumber.back(), static_cast<int>(names.byNumber.size()) - 1).first;
    }
    number_ = found->second;
}

const std::string& PropertyId::Name() const {
    static const std::string none;
    const std::deque<std::string>& names = AllNames().byNumber;
    return number_ >= 0 && number_ < static_cast<int>(names.size()) ? names[static_cast<std::size_t>(number_)] : none;
}

PropertyId PropertyId::ScaleAndOffset() const {
    const std::string& name = Name();
    if (name.empty()) return -1;
    auto index = static_cast<std::size_t>(number_);
    if (int known = AllNames().scaleAndOffset[index]; known >= 0) return known;
    PropertyId made(name + "_ST");
    // Looked up afresh, since making the new property may have grown the vector and moved its
    // contents. From now on the number is found without building the string.
    AllNames().scaleAndOffset[index] = made.number_;
    return made;
}

const PropertySheet::Entry* PropertySheet::FindEntry(int id) const {
    for (const Entry& entry : entries_)
        if (entry.id == id) return &entry;
    return nullptr;
}

PropertySheet::Entry& PropertySheet::MakeEntry(int id) {
    if (const Entry* found = FindEntry(id)) return const_cast<Entry&>(*found);
    return entries_.emplace_back(Entry{.id = id});
}

// A value that fits the entry's room is overwritten in place; a longer one gets a new run at the
// end. One float at 0 followed by an array of three moves the entry to 1 with room 3, and a later
// pair stays there with count 2.
void PropertySheet::Write(PropertyId id, const float* values, std::size_t count) {
    if (id.Number() < 0) return;
    Entry& entry = MakeEntry(id.Number());
    if (count > entry.room) {  // the old place is lost until Clear
        entry.room = static_cast<std::uint32_t>(count);
        entry.first = static_cast<std::uint32_t>(numbers_.size());
        numbers_.resize(numbers_.size() + count);
    }
    entry.count = static_cast<std::uint32_t>(count);
    std::copy_n(values, count, numbers_.begin() + entry.first);
}

void PropertySheet::Clear() {
    entries_.clear();
    numbers_.clear();
}

// The span points into numbers_, so it must not be kept across a later set or Clear. It is also
// empty for an entry that has only a texture.
std::span<const float> PropertySheet::Numbers(PropertyId id) const {
    const Entry* entry = FindEntry(id.Number());
    return entry ? std::span(numbers_).subspan(entry->first, entry->count) : std::span<const float>();
}

void PropertySheet::SetTexture(PropertyId id, Handle<Texture> texture) {
    if (id.Number() >= 0) MakeEntry(id.Number()).texture = texture;
}

// Scale and offset share one vector, so the other half is read first and written back. If it comes
// from the fallback, this sheet then holds its own copy of it.
void PropertySheet::SetTextureScale(PropertyId texture, Vector2 scale) {
    Vector2 offset = GetTextureOffset(texture);
    SetVector(texture.ScaleAndOffset(), {scale.x, scale.y, offset.x, offset.y});
}

void PropertySheet::SetTextureOffset(PropertyId texture, Vector2 offset) {
    Vector2 scale = GetTextureScale(texture);
    SetVector(texture.ScaleAndOffset(), {scale.x, scale.y, offset.x, offset.y});
}

void PropertySheet::SetVectorArray(PropertyId id, std::span<const Vector4> values) {
    Write(id, reinterpret_cast<const float*>(values.data()), values.size() * 4);
}

void PropertySheet::SetMatrixArray(PropertyId id, std::span<const Matrix4x4> values) {
    Write(id, reinterpret_cast<const float*>(values.data()), values.size() * 16);
}

namespace {
// An incomplete last element is dropped: six floats read as Vector4 give one vector from the first
// four. T must consist of floats alone.
template <class T>
std::vector<T> Assemble(std::span<const float> numbers) {
    std::vector<T> values(numbers.size() * sizeof(float) / sizeof(T));
    std::copy_n(numbers.begin(), values.size() * sizeof(T) / sizeof(float), reinterpret_cast<float*>(values.data()));
    return values;
}
}  // namespace

// The nearest sheet with any numbers wins as a whole; shorter values are not filled up from
// further back. The chain must end in null, or a search for an unset property would not stop.
std::span<const float> PropertySheet::AnyNumbers(PropertyId id) const {
    for (const PropertySheet* sheet = this; sheet; sheet = sheet->fallback_)
        if (std::span<const float> numbers = sheet->Numbers(id); !numbers.empty()) return numbers;
    return {};
}

float PropertySheet::GetFloat(PropertyId id) const {
    std::span<const float> numbers = AnyNumbers(id);
    return numbers.empty() ? 0 : numbers[0];
}

Vector4 PropertySheet::GetVector(PropertyId id) const {
    Vector4 value;
    std::span<const float> numbers = AnyNumbers(id);
    // A property set as a single float thus reads as x, and the remaining parts keep their
    // defaults.
    std::copy_n(numbers.begin(), std::min<std::size_t>(numbers.size(), 4), &value.x);
    return value;
}

Color PropertySheet::GetColor(PropertyId id) const {
    Vector4 value = GetVector(id);
    return {value.x, value.y, value.z, value.w};
}

Matrix4x4 PropertySheet::GetMatrix(PropertyId id) const {
    std::vector<Matrix4x4> matrices = GetMatrixArray(id);
    return matrices.empty() ? Matrix4x4() : matrices[0];
}

Texture* PropertySheet::GetTexture(PropertyId id) const {
    const Entry* entry = FindEntry(id.Number());
    return entry ? entry->texture.Get() : nullptr;
}

Vector2 PropertySheet::GetTextureScale(PropertyId texture) const {
    PropertyId id = texture.ScaleAndOffset();
    // An unset scale has to read as 1, not as GetVector's 0, so that setting only the offset
    // leaves the texture's size alone.
    Vector4 value = AnyNumbers(id).empty() ? Vector4{1, 1, 0, 0} : GetVector(id);
    return {value.x, value.y};
}

Vector2 PropertySheet::GetTextureOffset(PropertyId texture) const {
    Vector4 value = GetVector(texture.ScaleAndOffset());
    return {value.z, value.w};
}

std::vector<float> PropertySheet::GetFloatArray(PropertyId id) const {
    return Assemble<float>(AnyNumbers(id));
}
std::vector<Vector4> PropertySheet::GetVectorArray(PropertyId id) const {
    return Assemble<Vector4>(AnyNumbers(id));
}
std::vector<Matrix4x4> PropertySheet::GetMatrixArray(PropertyId id) const {
    return Assemble<Matrix4x4>(AnyNumbers(id));
}

}  // namespace engine
