/*
 * Converts single values to and from a stream, with the layout chosen by a token. Neither Read nor
 * Write touches the token in the stream, so the caller has to store and read it. Scalars have
 * cases of their own, while vectors share one path: VectorSize says how many floats there are and
 * kNumbers which members they fill. SmallestSize relies on the same count, so the three stay in
 * step.
 */
#include "resource/template/TypedValue.h"

#include "engine/strings/Convert.h"

namespace resource {
namespace {

/// How many numbers a vector has; 0 for other types.
int VectorSize(int token) {
    switch (token) {
        case TypedValue::kVector2:
            return 2;
        case TypedValue::kVector3:
            return 3;
        case TypedValue::kColor:
        case TypedValue::kVector4:
        case TypedValue::kQuaternion:
        case TypedValue::kRect:
            return 4;
        default:
            return 0;
    }
}

// In stored order. VectorSize must not exceed the four entries here.
constexpr float engine::Vector4::*kNumbers[] = {&engine::Vector4::x, &engine::Vector4::y, &engine::Vector4::z,
                                                &engine::Vector4::w};

}  // namespace

std::size_t TypedValue::SmallestSize(int token) {
    switch (token) {
        case kBool:
            return 1;
        case kShort:
        case kString:
            return 2;
        case kInt:
        case kFloat:
            return 4;
        case kDouble:
            return 8;
        default:
            // A kVector3 gives 3 * 4 = 12 bytes, and an unknown token 0 * 4 = 0.
            return static_cast<std::size_t>(VectorSize(token)) * sizeof(float);
    }
}

std::optional<engine::Value> TypedValue::Read(core::QelmarStream& stream, int token) {
    switch (token) {
        case kBool:
            return stream.ReadBool();
        case kShort:
            return stream.ReadShort();
        case kInt:
            return stream.ReadInt();
        case kFloat:
            return stream.ReadFloat();
        case kDouble:
            return stream.ReadDouble();
        case kString:
            return stream.ReadString();
    }
    const int size = VectorSize(token);
    if (size == 0) return std::nullopt;
    engine::Vector4 vector;
    for (int i = 0; i < size; ++i) vector.*kNumbers[i] = stream.ReadFloat();
    // The result doesn't remember its token: a kVector2 sets only x and y, and TokenFor would call
    // it a kVector4.
    return vector;
}

void TypedValue::Write(core::QelmarStream& stream, int token, const engine::Value& value) {
    switch (token) {
        case kBool:
            return stream.WriteBool(value.AsBool());
        case kShort:
            // Saturated rather than wrapped: 40000 is written as 32767.
            return stream.WriteShort(engine::Saturate<std::int16_t>(value.AsInteger()));
        case kInt:
            return stream.WriteInt(engine::Saturate<std::int32_t>(value.AsInteger()));
        case kFloat:
            return stream.WriteFloat(static_cast<float>(value.AsNumber()));
        case kDouble:
            return stream.WriteDouble(value.AsNumber());
        case kString:
            return stream.WriteString(value.AsText());
    }
    // An unknown token has size 0, so nothing is written.
    for (int i = 0; i < VectorSize(token); ++i) stream.WriteFloat(value.AsVector().*kNumbers[i]);
}

int TypedValue::TokenFor(const engine::Value& value) {
    if (value.IsBool()) return kBool;
    // Tested before IsNumber, so that an integer gets kInt and not kDouble.
    if (value.IsInteger()) return kInt;
    if (value.IsNumber()) return kDouble;
    if (value.IsText()) return kString;
    return value.IsVector() ? kVector4 : 0;
}

}  // namespace resource
