/*
 * Turns the numbers found in cut-scene files into enum values, and enum values into names for
 * logs. Two templates do the work: Convert checks a number against a range and NameOf searches a
 * table, while the public functions merely supply the range, the fallback and the text to log.
 * Nothing here throws or keeps state of its own; a bad number ends as the fallback value.
 */
#include "cutscene/data/CutSceneEnums.h"

#include <string>

#include "core/enums/EnumTable.h"
#include "engine/log/Log.h"

namespace cutscene {
namespace {

constexpr core::EnumName<CutSceneKeyType> kKeyTypes[] = {
    {CutSceneKeyType::ePosition, "eCutSceneKeyType.ePosition"},
    {CutSceneKeyType::eScale, "eCutSceneKeyType.eScale"},
    {CutSceneKeyType::eRotation, "eCutSceneKeyType.eRotation"},
    {CutSceneKeyType::eColor, "eCutSceneKeyType.eColor"},
    {CutSceneKeyType::eAnim, "eCutSceneKeyType.eAnim"},
    {CutSceneKeyType::eEquip, "eCutSceneKeyType.eEquip"},
    {CutSceneKeyType::eCamClip, "eCutSceneKeyType.eCamClip"},
    {CutSceneKeyType::eUIText1, "eCutSceneKeyType.eUIText1"},
    {CutSceneKeyType::eUIText2, "eCutSceneKeyType.eUIText2"},
};
constexpr core::EnumName<CutSceneTransitionMode> kModes[] = {
    {CutSceneTransitionMode::eSmooth, "eCutSceneTransitionMode.eSmooth"},
    {CutSceneTransitionMode::eImmediately, "eCutSceneTransitionMode.eImmediately"},
    {CutSceneTransitionMode::eLazy, "eCutSceneTransitionMode.eLazy"},
};

// Gives `other` for what InRange refuses. A key type of 12, for instance, logs the complaint with
// 12 at its end and comes back as ePosition, so the caller can't tell it from a real ePosition.
template <class E>
E Convert(int value, E first, E last, E other, const char* complaint) {
    const auto found = core::InRange(value, first, last);
    if (!found && complaint) engine::Log::Error(complaint + std::to_string(value));
    return found.value_or(other);
}

// Unlike in Convert, complaint must not be null here. A value without a row, such as
// CutSceneKeyType::eMax, is logged and gives an empty name.
template <class E, std::size_t N>
std::string_view NameOf(const core::EnumName<E> (&names)[N], E value, const char* complaint) {
    const auto found = core::FindName(names, value);
    if (!found) engine::Log::Error(complaint + std::to_string(static_cast<int>(value)));
    return found.value_or("");
}

}  // namespace

CutSceneItemType CutSceneItemTypeUtil::IntToType(int value) {
    using enum CutSceneItemType;
    return Convert(value, eCSI_Camera, eCSI_Shake, eCSI_NONE, "CutSceneItemsType.IntToType 无效的 val = ");
}

CutSceneKeyType CutSceneKeyTypeUtil::ToType(int value) {
    using enum CutSceneKeyType;
    return Convert(value, ePosition, eUIText2, ePosition, "CutSceneKeyType.ToType Invalid val = ");
}
std::string_view CutSceneKeyTypeUtil::TypeToString(CutSceneKeyType type) {
    return NameOf(kKeyTypes, type, "CutSceneKeyType.TypeToString Invalid type = ");
}

CutSceneDirType CutSceneDirTypeUtil::IntToType(int value) {
    using enum CutSceneDirType;
    return Convert(value, eEulerKey, eTargetObject, eEulerKey, "CutSceneDirectionType.IntToType invalid val = ");
}

// The range starts at eAttachRes, so a plain 0 takes the fallback path too. The null complaint
// keeps that ordinary case out of the log.
EquipKeyAction EquipKeyActionUtil::ToType(int value) {
    using enum EquipKeyAction;
    return Convert(value, eAttachRes, eChangePart, eNone, nullptr);
}

CutSceneTransitionMode CamAnimClipInOutType::ToType(int value) {
    using enum CutSceneTransitionMode;
    return Convert(value, eSmooth, eLazy, eSmooth, "CamAnimClipInOutType.ToType Invalid val = ");
}
std::string_view CamAnimClipInOutType::TypeToString(CutSceneTransitionMode mode) {
    return NameOf(kModes, mode, "CamAnimClipInOutType.TypeToString Invalid type = ");
}

}  // namespace cutscene
