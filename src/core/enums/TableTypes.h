#pragma once

#include <string_view>

namespace core {

/// The configuration tables that the client itself reads.
enum class CsvKind : int {
    eResinfo = 1,
    eAnimation = 2,
    eDisplay = 3,
    eMap = 4,
    ePhotoStage = 5,
    eObjectAnimationResID = 6,
    eResourceReleaseship = 7,
    eVirtualPoint = 8,
    eShaderIndex = 9,
    ePostEffect = 10,
    eUIInfo = 11,
    eFloatString = 12,
    eFeatureInfo = 13,
    eElementInfo = 14,
    eCutSceneInfo = 15,
    eScene2DInfo = 16,
    eCoreEnd = 100,
};

namespace CsvKindUtil {
/// Throws engine::Error for an unknown number.
CsvKind FromInt(int value);
/// Exact spelling; eCoreEnd for any other name.
CsvKind FromName(std::string_view name);
inline int NameToInt(std::string_view name) {
    return static_cast<int>(FromName(name));
}
std::string_view ToName(CsvKind kind);
}  // namespace CsvKindUtil

enum class XlsxKind : int { eCommXlsx = 1 };

namespace XlsxKindUtil {
/// Throws engine::Error for an unknown name.
XlsxKind FromName(std::string_view name);
}  // namespace XlsxKindUtil

/// How loading a table ended; eNone is success.
enum class CsvLoadResult : int {
    eNullStream = 0,
    eChineseNameRepeat = 1,
    eCSVRuleError = 2,
    eEnglishNameRepeat = 3,
    eValueTypeError = 4,
    eRowColNumError = 5,
    eNone = 6,
};

namespace CsvLoadResultUtil {
std::string_view ToMessage(CsvLoadResult result);
}

/// What the cells of a table's column hold.
enum class CsvValueType : int {
    eTypeUnknown = 0,
    eTypeNumber = 1,
    eTypeInt = 2,
    eTypeUint = 3,
    eTypeBool = 4,
    eTypeString = 5,
    eTypeArray = 6,
    eTypeObject = 7,
    eTypeDouble = 8,
    eTypeJsonLua = 9,
    eTypeLua = 10,
    eTypeArrayGen = 11,
};

namespace CsvValueTypeUtil {
/// Ignores case and the blanks around the name.
CsvValueType FromName(std::string_view name);
std::string_view ToName(CsvValueType type);
}  // namespace CsvValueTypeUtil

}  // namespace core
