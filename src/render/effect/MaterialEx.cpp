/*
 * Reads shader properties from a stream and puts shader code together from pieces. Load takes a
 * type name, the registers and then a value whose layout depends on the type. ShaderCodeTemplate
 * cuts its code once when built, and Compose joins the pieces again with texture flags between
 * them.
 */
#include "render/effect/MaterialEx.h"

#include <algorithm>
#include <iterator>

#include "core/log/Errors.h"
#include "engine/log/Log.h"

namespace render {
namespace {

enum class Content { Texture, Number, Range, Numbers, Matrix };
struct PropertyKind {
    std::string_view name;
    Content content;
    int count = 0;  ///< of numbers
};
constexpr PropertyKind kKinds[] = {
    {"2D", Content::Texture},        {"2d", Content::Texture},        {"float", Content::Number},
    {"float2", Content::Numbers, 2}, {"float3", Content::Numbers, 3}, {"range", Content::Range},
    {"Color", Content::Numbers, 4},  {"color", Content::Numbers, 4},  {"float4", Content::Numbers, 4},
    {"float3x3", Content::Matrix},   {"float3x4", Content::Matrix},   {"float4x4", Content::Matrix}};

}  // namespace

void ShaderPropertyDesc::Load(core::QelmarStream& stream) {
    typeName = stream.ReadString();
    const int count = stream.ReadInt();
    // Checked before the loop, so a broken count can't make the list grow without end: 3 registers
    // need 12 bytes left.
    if (count > 0 && static_cast<std::size_t>(count) > stream.GetRemaining() / sizeof(int))
        throw core::OutOfRangeError("registers of a " + typeName);
    for (int i = 0; i < count; ++i) registers.push_back(stream.ReadInt());

    const auto* kind = std::ranges::find(kKinds, typeName, &PropertyKind::name);
    // For an unknown type no value is read, and the stream stays right behind the registers.
    if (kind == std::end(kKinds)) return;
    switch (kind->content) {
        case Content::Texture:
            value = stream.ReadString();
            break;
        case Content::Number:
        case Content::Range: {
            const float number = stream.ReadFloat();
            value = engine::Vector4{number, number, number, number};
            // Read and dropped, as the next read has to start behind them.
            if (kind->content == Content::Range) stream.ReadVector2();  // its limits
            break;
        }
        case Content::Numbers: {
            engine::Vector4 numbers;
            float* const into[] = {&numbers.x, &numbers.y, &numbers.z, &numbers.w};
            for (int i = 0; i < kind->count; ++i) *into[i] = stream.ReadFloat();
            value = numbers;
            break;
        }
        case Content::Matrix:
            // A matrix takes nothing from the stream; it starts out as all zeros.
            engine::Matrix4x4 empty;
            std::ranges::fill(empty.m, 0.0f);
            value = empty;
    }
}

ShaderCodeTemplate::ShaderCodeTemplate(std::string_view code, std::vector<int> cutOffsets)
    : cutOffsets_(std::move(cutOffsets)) {
    const int length = static_cast<int>(code.size());
    int from = 0;
    auto cut = [&](int to) {
        segments_.emplace_back(code.substr(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from)));
        from = to;
    };
    // Clamping keeps the cuts in order and inside the code, and n offsets always give n + 1
    // pieces. For 10 characters and the offsets 4, 2, 20 the pieces are 0 to 4, an empty one, 4 to
    // 10, and an empty one.
    for (int offset : cutOffsets_) cut(std::clamp(offset, from, length));
    cut(length);
}

std::string ShaderCodeTemplate::Compose(const std::vector<unsigned>& formats) const {
    if (formats.size() != cutOffsets_.size()) {
        engine::Log::Error("错误传入的纹理参数个kq数和当前shader需求的个数不一致！");
        return {};
    }
    constexpr std::string_view kFlags[] = {" dxt1 , ", " dxt5 , "};
    std::string text = segments_[0];
    for (std::size_t i = 0; i < cutOffsets_.size(); ++i) {
        // Only the first two cuts have a flag, and a negative offset leaves its flag out. Offsets
        // 4 and -1 give the first piece, the dxt1 flag, an empty piece and the rest.
        if (i < std::size(kFlags) && cutOffsets_[i] >= 0) text += kFlags[i];
        text += segments_[i + 1];
    }
    return text;
}

}  // namespace render
