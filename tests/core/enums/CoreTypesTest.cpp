#include <gtest/gtest.h>

#include "core/enums/EnumConstant.h"
#include "core/enums/ObjectTypes.h"
#include "core/enums/Platform.h"
#include "core/enums/RenderTypes.h"
#include "core/enums/ServiceTypes.h"
#include "core/enums/TableTypes.h"
#include "core/enums/WorldTypes.h"
#include "core/log/Errors.h"
#include "core/math/ColorEx.h"
#include "core/math/FloatUtil.h"
#include "engine/log/Log.h"

namespace core {
namespace {

/// What a conversion gives for each number from `first` on.
template <class F>
std::vector<int> Row(F convert, int first, int last) {
    std::vector<int> results;
    for (int i = first; i <= last; ++i) results.push_back(static_cast<int>(convert(i)));
    return results;
}
using Numbers = std::vector<int>;

TEST(TableTypes, ReadNames) {
    EXPECT_EQ(CsvKindUtil::FromName("resinfo"), CsvKind::eResinfo);
    EXPECT_EQ(CsvKindUtil::FromName("ResInfo"), CsvKind::eCoreEnd);
    EXPECT_EQ(CsvKindUtil::NameToInt(CsvKindUtil::ToName(CsvKind::eScene2DInfo)), 16);
    EXPECT_THROW(CsvKindUtil::FromInt(17), engine::Error);
    EXPECT_THROW(XlsxKindUtil::FromName("xls"), engine::Error);
    EXPECT_EQ(CsvLoadResultUtil::ToMessage(CsvLoadResult(7)), "未知错误");
    struct Case {
        const char* name;
        CsvValueType type;
        const char* written;
    };
    for (Case c :
         {Case{" Array ", CsvValueType::eTypeArray, "array"}, Case{"array<int>", CsvValueType::eTypeArrayGen, "array_"},
          Case{"Boolean\t", CsvValueType::eTypeBool, "boolean"}, Case{"number", CsvValueType::eTypeNumber, "float"},
          Case{"LuaJson", CsvValueType::eTypeJsonLua, "jsonlua"}, Case{"  ", CsvValueType::eTypeUnknown, ""},
          Case{"floats", CsvValueType::eTypeUnknown, ""}}) {
        EXPECT_EQ(CsvValueTypeUtil::FromName(c.name), c.type) << c.name;
        EXPECT_EQ(CsvValueTypeUtil::ToName(c.type), c.written);
    }
}

TEST(WorldTypes, MapToLayersAndBack) {
    EXPECT_EQ(Row([](int i) { return LayerIdUtil::FromWorld(WorldType(i)); }, -1, 17),
              (Numbers{0, 0, 0, 0, 17, 9, 10, 11, 12, 13, 14, 15, 16, 18, 19, 20, 0, 8, 0}));
    EXPECT_EQ(Row([](int i) { return LayerIdUtil::ToWorld(i); }, 7, 21),
              (Numbers{0, 0, 4, 5, 6, 7, 8, 9, 10, 11, 3, 12, 13, 14, 0}));
    EXPECT_EQ(Row(RenderLayerUtil::FromInt, -1, 12), (Numbers{6, 0, 1, 6, 3, 4, 5, 6, 7, 6, 9, 6, 11, 6}));
    EXPECT_EQ(Row([](int i) { return WorldTypeConvert::GetWorldLayer(WorldType(i)); }, 0, 8),
              (Numbers{3, 0, 0, 0, 6, 6, 6, 6, 0}));
    struct Case {
        WorldType world;
        int mask;
    };
    for (Case c : {Case{WorldType::eTrueWorld, 275}, Case{WorldType::eCutSceneWorld, 131344},
                   Case{WorldType::eCustomWorld3, 65536}, Case{WorldType::eOnlyCutScene, 131072}})
        EXPECT_EQ(LayerMaskUtil::FromWorld(c.world), c.mask);
    for (WorldType world : {WorldType::eUIWorld3D, WorldType::ePosteffectWorld, WorldType::eDynamicSceneWorld})
        EXPECT_THROW(LayerMaskUtil::FromWorld(world), OutOfRangeError);
}

TEST(WorldTypes, LogWhatScriptsGetWrong) {
    std::vector<std::string> lines;
    int id = engine::Log::AddListener([&](const engine::Log::Message& message) { lines.push_back(message.text); });
    EXPECT_EQ(Row(WorldTypeConvert::MapWorldType, 11, 15), (Numbers{11, 5, 13, 14, 5}));
    EXPECT_EQ(WorldTypeConvert::MapWorldType(33), WorldType::eNormalPhotoWorld);
    EXPECT_EQ(Row(WorldTypeConvert::ToCustomWorldType, 11, 14), (Numbers{11, 5, 5, 5}));
    engine::Log::RemoveListener(id);
    EXPECT_EQ(lines, (std::vector<std::string>{"不支持的世界类型", "不支持的世界类型", "世界类型错误请检查",
                                               "世界类型错误请检查", "世界类型错误请检查",
                                               "这个函数不对外开放使用。请使用其他接口。"}));
}

TEST(RenderTypes, ConvertWithTheirOwnFallbacks) {
    EXPECT_EQ(Row([](int i) { return RenderQueueUtil::ToBand(i * 1000 - 1); }, 0, 5),
              (Numbers{1000, 1000, 1000, 2000, 3000, 4000}));
    EXPECT_EQ(RenderStateKeyUtil::FromName("_Cull"), RenderStateKey::eCullMode);
    EXPECT_EQ(RenderStateKeyUtil::FromName("_cull"), RenderStateKey::eMax);
    EXPECT_EQ(ShaderPropertyTypeUtil::FromName("matrixArray"), ShaderPropertyType::eMatrixArray);
    EXPECT_EQ(ShaderPropertyTypeUtil::FromInt(13), ShaderPropertyType::eEmpty);
    EXPECT_EQ(ShadingGroupUtil::FromName("CutScene"), ShadingGroup::eSG_Group8);
    EXPECT_EQ(ShadingGroupUtil::GetGroupNames(),
              "Group0_Group1_Group2_Group3_Group4_Group5_Group6_Group7_Group8_UnGroup_");
    EXPECT_EQ(TextureOptionUtil::BuildSamplerText(2, TextureOption::eRepeat, TextureOption::eLinear),
              "<2d,linear,dxt1,repeat>");
    EXPECT_EQ(TextureOptionUtil::BuildSamplerText(1, TextureOption::eNearest, TextureOption::eRepeat),
              "<2d,point,point>");
    EXPECT_THROW(TextureOptionUtil::BuildSamplerText(0, TextureOption::eRepeat, TextureOption::eLinear),
                 OutOfRangeError);
    EXPECT_THROW(TextureOptionUtil::FromInt(14), OutOfRangeError);
    EXPECT_EQ(Row([](int i) { return VertexElementUtil::ComponentCount(VertexElement(i)); }, 0, 15),
              (Numbers{3, 3, 4, 4, 2, 2, 2, 2, 2, 2, 2, 3, 4, 4, 1, 3}));
    EXPECT_EQ(VertexElementUtil::FromName("texcoord"), VertexElement::eUV);
    EXPECT_EQ(VertexElementUtil::FromName("posistion"), VertexElement::eColor);
    EXPECT_THROW(VertexElementUtil::ToName(VertexElement::eError), engine::Error);
}

TEST(OtherTypes, ConvertWithTheirOwnFallbacks) {
    EXPECT_EQ(Row(AnimPropertyTypeUtil::FromInt, 0, 12), (Numbers{1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 1}));
    EXPECT_EQ(AnimPropertyTypeUtil::ToName(AnimPropertyType::eSprite), "UnKnow");
    EXPECT_THROW(BillboardAxisUtil::FromInt(0), engine::Error);
    EXPECT_EQ(Row(InitStateUtil::FromInt, 3, 9), (Numbers{3, 0, 5, 6, 7, 8, 0}));
    EXPECT_EQ(Row(PoolObjectTypeUtil::FromInt, 9, 19), (Numbers{9, 10, 256, 256, 256, 256, 15, 256, 256, 18, 256}));
    EXPECT_EQ(WaitResultUtil::FromInt(-1), WaitResult::eSF_Error);
    EXPECT_THROW(TaskStateUtil::FromInt(4), OutOfRangeError);
    EXPECT_EQ(PlatformTypeUtil::ToName(PlatformType::eWindows), "Error");
    EXPECT_TRUE(FloatUtil::Approximately(1, 1.000005f));
    EXPECT_FALSE(FloatUtil::Approximately(1, 1.00002f));
}

TEST(ColorEx, PacksAndScalesChannels) {
    using namespace ColorEx;
    EXPECT_EQ(PackArgbFloat(1, 1, 0.5f, 0), 0xFFFF7F00);
    EXPECT_EQ(PackArgbFloat(2, -1, NAN, 0), 0xFF000000);
    EXPECT_EQ(Scale(0x80FF4020, 2), 0xFFFF8040);
    EXPECT_EQ(Scale(0x80FF4000, -1), 0xFFFFFF00);
    EXPECT_EQ(b(Lerp(0xFF000000 | 200, 0xFF000000 | 100, 0.5f)), 150u);
    EXPECT_EQ(ToVector4(0x00FF3300), (engine::Vector4{1, 51 * (1 / 255.0f), 0, 0}));
}

TEST(EnumConstant, LogsAValueThatIsUsedTwice) {
    struct Colour : EnumConstant {
        explicit Colour(int value) : EnumConstant("Colour", value) {}
    };
    std::vector<std::string> lines;
    int id = engine::Log::AddListener([&](const engine::Log::Message& message) { lines.push_back(message.text); });
    Colour red(1), green(2), blue(1);
    engine::Log::RemoveListener(id);
    EXPECT_EQ(lines, (std::vector<std::string>{"枚举有重复的数据定义Colour"}));
    EXPECT_EQ(blue.value, red.value);
}

}  // namespace
}  // namespace core
