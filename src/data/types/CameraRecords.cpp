/*
 * Blends camera settings and turns them into text and back. Numbers fixes the order of the six
 * fields for both ToString and FromString, so changing it alters the meaning of stored texts.
 */
#include "data/types/CameraRecords.h"

#include <array>

#include "core/math/MathEx.h"
#include "data/table/ConvertUtil.h"

namespace data {

namespace {
// A template, so that a const setting gives pointers to const for ToString and a mutable one gives
// pointers that FromString writes through.
template <class Setting>
auto Numbers(Setting& setting) {
    return std::array{&setting.position.x, &setting.position.y, &setting.position.z,
                      &setting.distance,   &setting.angle,      &setting.speed};
}
}  // namespace

void CameraSetting::Lerp(const CameraSetting& from, const CameraSetting& to, CameraSetting& out, float start, float end,
                         float t) {
    // `start` and `end` must differ, as their difference is the divisor. From 2 to 4, a `t` of 3
    // gives 0.5.
    LerpTo(from, to, out, engine::Clamp01((t - start) / (end - start)));
}

void CameraSetting::LerpTo(const CameraSetting& from, const CameraSetting& to, CameraSetting& out, float part) {
    out.position = core::MathEx::LerpVector3(from.position, to.position, part);
    out.distance = core::MathEx::LerpClamped(from.distance, to.distance, part);
    out.angle = core::MathEx::LerpClamped(from.angle, to.angle, part);
}

std::string CameraSetting::ToString() const {
    std::string text;
    for (const float* number : Numbers(*this)) text += (text.empty() ? "" : "_") + ConvertUtil::FloatToString(*number);
    return text;
}

void CameraSetting::FromString(std::string_view text) {
    const std::vector<std::string> pieces = ConvertUtil::Split(text, '_');
    const auto numbers = Numbers(*this);
    // Pieces after the sixth are ignored.
    if (pieces.size() < numbers.size()) return;
    for (std::size_t i = 0; i < numbers.size(); ++i) *numbers[i] = ConvertUtil::ParseFloat(pieces[i]);
}

}  // namespace data
