#include "core/enums/TableTypes.h"

#include <algorithm>
#include <string>

#include "core/enums/EnumTable.h"
#include "engine/strings/Utf8.h"

namespace core {
namespace {

constexpr EnumName<CsvKind> kCsvKinds[] = {
    {CsvKind::eResinfo, "resinfo"},
    {CsvKind::eAnimation, "animation"},
    {CsvKind::eDisplay, "displayconfig"},
    {CsvKind::eMap, "map"},
    {CsvKind::ePhotoStage, "photostage"},
    {CsvKind::eObjectAnimationResID, "objectanimationresid"},
    {CsvKind::eResourceReleaseship, "resourcereleaseship"},
    {CsvKind::eVirtualPoint, "virtualpoint"},
    {CsvKind::eShaderIndex, "shaderindex"},
    {CsvKind::ePostEffect, "posteffect"},
    {CsvKind::eUIInfo, "uiinfo"},
    {CsvKind::eFloatString, "floatstring"},
    {CsvKind::eFeatureInfo, "featureinfo"},
    {CsvKind::eElementInfo, "elementinfo"},
    {CsvKind::eCutSceneInfo, "cutsceneinfo"},
    {CsvKind::eScene2DInfo, "scene2dinfo"},
};

constexpr EnumName<CsvLoadResult> kLoadResults[] = {
    {CsvLoadResult::eNullStream, "无效的文件"},
    {CsvLoadResult::eChineseNameRepeat, "中文名字重复"},
    {CsvLoadResult::eCSVRuleError, "CSV语法规则错误"},
    {CsvLoadResult::eEnglishNameRepeat, "英文名字重复"},
    {CsvLoadResult::eValueTypeError, "无法识别的变量类型"},
    {CsvLoadResult::eRowColNumError, "行列数据不对称"},
    {CsvLoadResult::eNone, "None"},
};

/// The first name of a type is the one that is written.
constexpr EnumName<CsvValueType> kValueTypes[] = {
    {CsvValueType::eTypeNumber, "float"},    {CsvValueType::eTypeNumber, "number"},
    {CsvValueType::eTypeInt, "int"},         {CsvValueType::eTypeUint, "uint"},
    {CsvValueType::eTypeBool, "boolean"},    {CsvValueType::eTypeBool, "bool"},
    {CsvValueType::eTypeString, "string"},   {CsvValueType::eTypeArray, "array"},
    {CsvValueType::eTypeObject, "object"},   {CsvValueType::eTypeDouble, "double"},
    {CsvValueType::eTypeJsonLua, "jsonlua"}, {CsvValueType::eTypeJsonLua, "luajson"},
    {CsvValueType::eTypeLua, "lua"},         {CsvValueType::eTypeArrayGen, "array_"},
};

}  // namespace

CsvKind CsvKindUtil::FromInt(int value) {
    if (auto kind = InRange(value, CsvKind::eResinfo, CsvKind::eScene2DInfo)) return *kind;
    throw engine::Error("未知的csv文件---" + std::to_string(value));
}

CsvKind CsvKindUtil::FromName(std::string_view name) {
    return FindValue(kCsvKinds, name).value_or(CsvKind::eCoreEnd);
}

std::string_view CsvKindUtil::ToName(CsvKind kind) {
    return FindName(kCsvKinds, kind).value_or("");
}

XlsxKind XlsxKindUtil::FromName(std::string_view name) {
    if (name == "xlsx") return XlsxKind::eCommXlsx;
    throw engine::Error(std::string(name) + "未知的csv类型");
}

std::string_view CsvLoadResultUtil::ToMessage(CsvLoadResult result) {
    return FindName(kLoadResults, result).value_or("未知错误");
}

CsvValueType CsvValueTypeUtil::FromName(std::string_view name) {
    constexpr std::string_view kBlanks = " \t\r\n\v\f";
    name.remove_prefix(std::min(name.find_first_not_of(kBlanks), name.size()));
    name = name.substr(0, name.find_last_not_of(kBlanks) + 1);
    const std::string lower = engine::ToLower(name);
    if (auto type = FindValue(kValueTypes, lower)) return *type;
    return lower.starts_with("array") ? CsvValueType::eTypeArrayGen : CsvValueType::eTypeUnknown;
}

std::string_view CsvValueTypeUtil::ToName(CsvValueType type) {
    return FindName(kValueTypes, type).value_or("");
}

}  // namespace core
