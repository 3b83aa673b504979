#pragma once

#include <optional>
#include <variant>

#include "element/data/FrameKeys.h"

/// Frame keys with one to four numbers each. Files of elements don't have them.
namespace element {

/// A key's numbers are of the kind that its channel says.
class FrameKeyExValue : public ElementDataRecord {
public:
    using Numbers = std::variant<float, engine::Vector2, engine::Vector3, engine::Vector4>;  ///< by FrameKeyValueType

    float Time = 0;
    Numbers Value;

    const Numbers& GetValue() const { return Value; }
    void Transfer(RecordStream& stream) override;
};

class FrameKeyExChannel : public ElementDataRecord {
public:
    explicit FrameKeyExChannel(std::string name = "", FrameKeyChannelKind kind = FrameKeyChannelKind::eNone,
                               FrameKeyValueType valueType = FrameKeyValueType::eFloat)
        : Name(std::move(name)), Kind(kind), ValueType(valueType), Default(NewValue()) {}

    std::string Name;
    bool Flag = false;
    FrameKeyChannelKind Kind;
    FrameKeyValueType ValueType;
    FrameKeyExValue Default;
    std::vector<FrameKeyExValue> Keys;  ///< by ascending time

    /// Zero.
    FrameKeyExValue NewValue() const;
    /// Of all keys, in their order. None for a key of another kind.
    std::vector<std::optional<float>> FloatKeys() const { return KeysOf<float>(); }
    std::vector<std::optional<engine::Vector2>> Vector2Keys() const { return KeysOf<engine::Vector2>(); }
    std::vector<std::optional<engine::Vector3>> Vector3Keys() const { return KeysOf<engine::Vector3>(); }
    std::vector<std::optional<engine::Vector4>> Vector4Keys() const { return KeysOf<engine::Vector4>(); }
    void Transfer(RecordStream& stream) override;

private:
    template <class T>
    std::vector<std::optional<T>> KeysOf() const {
        std::vector<std::optional<T>> values;
        for (const FrameKeyExValue& key : Keys)
            values.push_back(std::holds_alternative<T>(key.Value) ? std::optional(std::get<T>(key.Value))
                                                                  : std::nullopt);
        return values;
    }
};

class FrameKeyExSet : public ElementDataRecord {
public:
    std::vector<FrameKeyExChannel> Channels;
    void Transfer(RecordStream& stream) override;
};

/// Blends from key to key. The channel has to stay where it is.
class FrameKeyExPlayer {
public:
    /// False where nothing will move: there are less than two keys.
    bool Init(const FrameKeyExChannel& channel);
    void Advance(float seconds);
    bool IsActive() const { return isActive_; }

    /// These throw std::bad_variant_access for a channel of another kind.
    float SampleFloat() const { return std::get<float>(Sample()); }
    engine::Vector2 SampleVector2() const { return std::get<engine::Vector2>(Sample()); }
    engine::Vector3 SampleVector3() const { return std::get<engine::Vector3>(Sample()); }
    engine::Vector4 SampleVector4() const { return std::get<engine::Vector4>(Sample()); }

private:
    FrameKeyExValue::Numbers Sample() const;

    const FrameKeyExChannel* channel_ = nullptr;
    std::size_t index_ = 0;
    float elapsed_ = 0;
    bool isActive_ = false;
};

}  // namespace element
