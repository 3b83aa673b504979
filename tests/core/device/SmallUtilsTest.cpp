#include <cmath>
#include <filesystem>
#include <limits>

#include <gtest/gtest.h>

#include "core/device/CodePatchBootstrap.h"
#include "core/device/CommonUtil.h"
#include "core/math/PlaneUtil.h"
#include "core/objects/ComponentAccessor.h"
#include "core/text/RuntimeUtil.h"
#include "core/web/HttpUtils.h"
#include "core/web/Types.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/host/Plugins.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"

namespace core {
namespace {

TEST(CommonUtil, LargeNumbersGetChineseUnits) {
    struct Case {
        double value;
        int decimals;
        bool exact;
        const char* text;
    };
    for (auto [value, decimals, exact, text] : {Case{9999, 1, true, "9999"},
                                                {-3.9, 1, true, "-3"},
                                                {-1e300, 1, true, "-2147483648"},
                                                {12345, 1, false, "1万"},
                                                {12345, 1, true, "1.2万"},
                                                {99999999, 1, true, "10000万"},
                                                {1.5e8, 1, false, "1.5亿"},
                                                {1234567890123456, 2, false, "12345678.9亿"},
                                                {std::nan(""), 1, true, ""}})
        EXPECT_EQ(CommonUtil::FormatLargeNumber(value, decimals, exact), text);
}

TEST(CommonUtil, HalvesGoToTheEvenNeighbour) {
    struct Case {
        double value;
        int decimals;
        double rounded;
    };
    for (auto [value, decimals, rounded] : {Case{2.5, 0, 2},
                                            {3.5, 0, 4},
                                            {-2.5, 0, -2},
                                            {-2.6, 0, -3},
                                            {1.4999, 0, 1},
                                            {1.015, 2, 1.02},
                                            {0.125, 2, 0.12}})
        EXPECT_EQ(CommonUtil::RoundHalfEven(value, decimals), rounded) << value;
}

TEST(CommonUtil, PlaceholdersAndLengths) {
    const std::string values[] = {"a{1}", "b"};
    EXPECT_EQ(CommonUtil::FillPlaceholders("{0}-{1}{0}{2}", values), "ab-bab{2}");
    EXPECT_EQ(CommonUtil::FillPlaceholders("{0}", {}), "{0}");
    for (auto [text, length] : {std::pair{"", 0}, {"a", 2}, {"é", 2}, {"协议", 6}, {"😀", 6}})
        EXPECT_EQ(TextLengthUtil::GetWeightedByteLength(text), length) << text;
}

TEST(CommonUtil, TellsTheGraphicsVersion) {
    for (auto [told, version] : {std::pair{"OpenGL ES 3.2 Mesa", "30002"}, {"OpenGL ES 2.0", "20000"}, {"", "0"}}) {
        engine::Device::Pretend("graphicsDeviceVersion", told);
        EXPECT_EQ(CommonUtil::GetOpenGLVer(), version);
    }
    engine::Device::Pretend("graphicsDeviceVersion", {});
}

TEST(CodePatch, AsksTheDevicesLibrary) {
    std::filesystem::remove_all("patch");
    engine::Application::SetUp({.persistentFolder = "patch"});
    try {
        CodePatchBootstrap::get_arch_abi();
        FAIL();
    } catch (const engine::PluginAbsentError& error) {
        EXPECT_STREQ(error.what(), "Unable to find method for p/invoke: 'get_arch_abi'");
    }
    engine::Plugins::Register("bootstrap", "use_data_dir", [](const engine::Value::List& arguments) {
        engine::File::Write("patch/user.db", "");
        return engine::Value(arguments[0].AsText() + arguments[1].AsText());
    });
    EXPECT_FALSE(CodePatchBootstrap::HasPatchedCode());
    EXPECT_EQ(CodePatchBootstrap::use_data_dir("a", "b"), "ab");
    EXPECT_TRUE(CodePatchBootstrap::HasPatchedCode());
    engine::Plugins::Clear();
}

TEST(ClassesByName, AreFoundAndAdded) {
    RegisterWebTypes();
    auto* node = engine::Create<engine::Node>();
    const char* name = "CCore.Util.HttpUtils";
    EXPECT_EQ(ComponentAccessor::GetComponentByName(*node, name), nullptr);
    engine::Component* added = ComponentAccessor::AddComponentByName(*node, name);
    EXPECT_EQ(ComponentAccessor::GetComponentByName(*node, name), added);
    EXPECT_EQ(ComponentAccessor::AddComponentByName(*node, "No.Such"), nullptr);
    EXPECT_EQ(RuntimeUtil::GetTypeFullName(added), name);
    ComponentAccessor::findHook = [](engine::Node&, std::string_view) -> engine::Component* { return nullptr; };
    EXPECT_EQ(ComponentAccessor::GetComponentByName(*node, name), nullptr);
    ComponentAccessor::findHook = {};

    EXPECT_EQ(RuntimeUtil::GetType(name, true, false), &engine::TypeOf<HttpUtils>());
    EXPECT_EQ(RuntimeUtil::GetType("ccore.util.httputils", false, false), nullptr);
    EXPECT_EQ(RuntimeUtil::GetType("ccore.util.httputils", false, true), &engine::TypeOf<HttpUtils>());
    EXPECT_THROW(RuntimeUtil::GetType("No.Such", true, false), engine::ArgumentError);
    engine::Frame::Clear();
}

TEST(RuntimeUtil, SplitsNumbersThatTravelAsDoubles) {
    for (auto [value, high] : {std::pair{4294967296.0, 1u}, {4294967295.0, 0u}, {-1.0, 4294967295u}})
        EXPECT_EQ(RuntimeUtil::HighWordOf(value), high) << value;
}

TEST(PlaneUtil, MeetsRays) {
    engine::Vector3 point{7, 7, 7};
    const engine::Plane ground(engine::kUp, 5.0f);
    EXPECT_FALSE(PlaneUtil::RaycastPoint(ground, {{0, 1, 0}, {1, 0, 0}}, point));
    EXPECT_EQ(point, (engine::Vector3{7, 7, 7}));
    EXPECT_TRUE(PlaneUtil::RaycastPoint(ground, {{1, 1, 1}, {0, -1, 0}}, point));
    EXPECT_EQ(point, (engine::Vector3{1, -5, 1}));
    EXPECT_EQ(PlaneUtil::ToString(ground), "Plane [a : 0, b : 1, c : 0].");
}

}  // namespace
}  // namespace core
