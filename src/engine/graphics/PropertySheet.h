#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace engine {

class Texture;

/// A shader property, by name or by its number. A name keeps its number while the client runs. Hot
/// code keeps the number; -1 is no property: what is set under it is dropped. Main thread only.
class PropertyId {
public:
    PropertyId(int number) : number_(number) {}
    PropertyId(std::string_view name);
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}

    int Number() const { return number_; }
    const std::string& Name() const;
    /// Where the scale (x, y) and offset (z, w) of a texture lie: "_MainTex_ST" for "_MainTex".
    PropertyId ScaleAndOffset() const;
    friend bool operator==(PropertyId, PropertyId) = default;

private:
    int number_;
};

/// Values for shader properties. A value that was never set reads as the fallback's, or as 0 and none.
class PropertySheet {
public:
    void SetFloat(PropertyId id, float value) { Write(id, &value, 1); }
    void SetInt(PropertyId id, int value) { SetFloat(id, static_cast<float>(value)); }
    void SetVector(PropertyId id, Vector4 value) { Write(id, &value.x, 4); }
    void SetColor(PropertyId id, Color value) { Write(id, &value.r, 4); }
    void SetMatrix(PropertyId id, const Matrix4x4& value) { Write(id, value.m, 16); }
    void SetTexture(PropertyId id, Handle<Texture> texture);
    void SetTextureScale(PropertyId texture, Vector2 scale);
    void SetTextureOffset(PropertyId texture, Vector2 offset);
    void SetFloatArray(PropertyId id, std::span<const float> values) { Write(id, values.data(), values.size()); }
    void SetVectorArray(PropertyId id, std::span<const Vector4> values);
    void SetMatrixArray(PropertyId id, std::span<const Matrix4x4> values);

    float GetFloat(PropertyId id) const;
    int GetInt(PropertyId id) const { return static_cast<int>(GetFloat(id)); }
    Vector4 GetVector(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    Matrix4x4 GetMatrix(PropertyId id) const;
    Texture* GetTexture(PropertyId id) const;
    Vector2 GetTextureScale(PropertyId texture) const;
    Vector2 GetTextureOffset(PropertyId texture) const;
    std::vector<float> GetFloatArray(PropertyId id) const;
    std::vector<Vector4> GetVectorArray(PropertyId id) const;
    std::vector<Matrix4x4> GetMatrixArray(PropertyId id) const;

    /// True when a value was set here.
    bool Contains(PropertyId id) const { return FindEntry(id.Number()) != nullptr; }
    bool IsEmpty() const { return entries_.empty(); }
    void Clear();

    /// All numbers of a value that was set here, those of arrays one after the other.
    std::span<const float> Numbers(PropertyId id) const;
    /// The same, or those of the fallback.
    std::span<const float> AnyNumbers(PropertyId id) const;

protected:
    const PropertySheet* fallback_ = nullptr;

private:
    struct Entry {
        int id;
        std::uint32_t first = 0, count = 0, room = 0;  ///< in numbers_
        Handle<Texture> texture{};
    };
    const Entry* FindEntry(int id) const;
    Entry& MakeEntry(int id);
    void Write(PropertyId id, const float* values, std::size_t count);

    std::vector<Entry> entries_;
    std::vector<float> numbers_;
};

/// What one renderer changes of its materials, without a copy of them.
using MaterialPropertyBlock = PropertySheet;

}  // namespace engine
