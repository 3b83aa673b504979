#pragma once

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
    void Transfer(RecordStream& stream) override;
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
