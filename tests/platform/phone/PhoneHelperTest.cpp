/*
 * Checks PhoneHelper and its script bridge against a fake phone: what is answered on a desktop,
 * what happens when a phone method is missing or gives the wrong type, and how answers are parsed,
 * cut to size or remembered. A test registers answers first, calls the helper, and then looks at
 * the recorded calls and console lines. The fixture starts as an Android phone with no methods, so
 * a call without a registered answer fails.
 */
#include <gmock/gmock.h>

#include "core/web/HttpUtils.h"
#include "engine/host/Device.h"
#include "engine/log/Error.h"
#include "platform/phone/FakePhone.h"
#include "platform/phone/PhoneHelperBridge.h"

namespace platform {
namespace {

using engine::RuntimePlatform;
using engine::Value;
using testing::ElementsAre;

class PhoneHelperTest : public testing::Test {
protected:
    ~PhoneHelperTest() override {
        // Device facts are global and would reach later tests; the empty value takes the pretence
        // back.
        for (const char* fact : {"batteryLevel", "hasNetwork"}) engine::Device::Pretend(fact, {});
    }
    FakePhone phone;
};

TEST_F(PhoneHelperTest, ADesktopAnswersWithoutThePhonesCode) {
    phone.Use(RuntimePlatform::WindowsPlayer);
    // 9 differs from the answers expected below, and a call would also show in phone.calls.
    for (const char* method : {"GetKQSDKInitStatus", "GetSignalStr", "ReportEvent", "getSdkId"})
        phone.Answer(method, 9);
    EXPECT_TRUE(PhoneHelper::GetKQSDKInitStatus());
    EXPECT_EQ(PhoneHelper::GetSignalStr(), 3);
    EXPECT_FALSE(PhoneHelper::IsHasSomePermission(PhoneHelper::CameraPermission));
    EXPECT_EQ(PhoneHelper::GetGid(), "0");
    EXPECT_EQ(PhoneHelperBridge::GetSubMemoryLine(), "2048");
    EXPECT_TRUE(PhoneHelperBridge::RequestPermission("any"));
    PhoneHelper::ReportEvent("500", "1", "", "");
    EXPECT_THAT(phone.calls, ElementsAre());
    PhoneHelper::CopyTextToClipboard("text");
    EXPECT_EQ(PhoneHelper::GetTextFromClipboard(), "text");
    EXPECT_THROW(PhoneHelper::CallStatic("ThrowException", {}), engine::Error);
}

TEST_F(PhoneHelperTest, AFailingPhoneGivesNeutralAnswersAndSaysWhy) {
    // No method is registered yet, so these calls fail inside and fall back to false or nullopt.
    EXPECT_FALSE(PhoneHelper::GetKQSDKInitStatus());
    EXPECT_FALSE(PhoneHelper::HasCamera());
    EXPECT_EQ(PhoneHelper::CallStaticParmReturn("Some", {}), std::nullopt);
    phone.Answer("GetVersion", 5);
    EXPECT_EQ(PhoneHelper::GetVersion(), "") << "a number is no text";
    EXPECT_THAT(PhoneHelper::CurCallError(), testing::StartsWith("phonehelper GetVersion:"));
    EXPECT_TRUE(phone.HasLogged(PhoneHelper::CurCallError()));
    phone.Answer("GetVersion", "13");
    EXPECT_EQ(PhoneHelper::GetVersion(), "13");
    // A call that succeeds clears the error of the one before.
    EXPECT_EQ(PhoneHelper::CurCallError(), "");

    // These three pass the failure on to the caller instead of giving a neutral answer.
    EXPECT_THROW(PhoneHelper::GetFreeDiskSpace(), engine::Error);
    EXPECT_THROW(PhoneHelper::CallStatic("ThrowException", {}), engine::Error);
    EXPECT_THROW(PhoneHelper::OpenMovie("a.mp4"), engine::Error);
}

TEST_F(PhoneHelperTest, TheSdkTellsItsIdsOnce) {
    // The answer is split at underscores, the second piece being the gid and the third the pid.
    // x_1001_7_y is whole; x_1001_7 gives both ids but is still logged as an error. Without an
    // underscore the whole text is the gid and the pid stays -1, with no error.
    const struct {
        const char *answer, *gid, *pid;
        bool isWhole;
    } cases[] = {{"x_1001_7_y", "1001", "7", true},
                 {"x_1001_7", "1001", "7", false},
                 {"x_1001", "1001", "-1", false},
                 {"1001", "1001", "-1", true},
                 {"", "", "-1", true}};
    for (const auto& c : cases) {
        // Setting the phone up again forgets the ids of the case before, so the cached gid is back
        // at -1.
        phone.Use(RuntimePlatform::Android);
        phone.Answer("getSdkId", c.answer);
        EXPECT_EQ(PhoneHelper::GetCachedGid(), "-1");
        EXPECT_EQ(PhoneHelper::GetPid(), c.pid) << c.answer;
        EXPECT_EQ(PhoneHelper::GetGid(), c.gid) << c.answer;
        // GetPid asks the phone and GetGid uses what that call brought.
        EXPECT_EQ(phone.TakeCalls().size(), 1u);
        EXPECT_EQ(phone.HasLogged(std::string("get gid__pid error!!!") + c.gid + "__" + c.pid), !c.isWhole) << c.answer;
        // The cases x_1001 and 1001 share the ids 1001 and -1, so the error line of the first
        // would make the second fail if it stayed.
        phone.console.clear();
    }
}

TEST_F(PhoneHelperTest, NetworkTypesComeAsNamesOrNumbers) {
    // Case does not matter for wifi, and 2 is taken as a number. An unknown name such as _5G, or
    // an empty text, falls back to _4G.
    const struct {
        const char* answer;
        NetworkType type;
    } cases[] = {{"wifi", NetworkType::WIFI}, {"_3G", NetworkType::_3G}, {"2", NetworkType::_2G},
                 {"NONE", NetworkType::NONE}, {"_5G", NetworkType::_4G}, {"", NetworkType::_4G}};
    engine::Device::Pretend("hasNetwork", true);
    for (const auto& c : cases) {
        phone.Answer("GetCurrentNetType", c.answer);
        EXPECT_EQ(PhoneHelper::GetCurNetType(), c.type) << c.answer;
    }
    // The device's own word goes first: without a network the result is 0 although the phone says
    // WIFI.
    engine::Device::Pretend("hasNetwork", false);
    phone.Answer("GetCurrentNetType", "WIFI");
    EXPECT_EQ(PhoneHelperBridge::GetCurNetType(), 0);
}

TEST_F(PhoneHelperTest, ArgumentsReachThePhone) {
    for (const char* method : {"setBrightness", "saveBrightness", "showKZWebDialog", "ShareImageByBitMap", "Any"})
        phone.Answer(method, "answer");
    PhoneHelper::ResetBrightness();
    PhoneHelper::saveBrightness(5);
    PhoneHelper::ShowKZWebDialogByUrl("https://a.example");
    PhoneHelper::ShareImageByBitMap("a.png", 720, 1280);
    // An empty path makes no call, so the eight calls here leave seven entries.
    PhoneHelper::ShareImageByBitMap("", 720, 1280);
    PhoneHelper::CallStaticParm("Any", true);
    PhoneHelperBridge::CallStatic("Any");
    EXPECT_EQ(PhoneHelper::CallStaticParmReturn("Any", {}), "answer");
    // JoinArgs puts a space after each argument, so the single space shows that the path and both
    // sizes travel as one text. A bool is written as True.
    EXPECT_THAT(phone.TakeCalls(),
                ElementsAre("setBrightness(-2 )", "saveBrightness()", "showKZWebDialog(https://a.example )",
                            "ShareImageByBitMap(a.png*720*1280 )", "Any(True )", "Any()", "Any()"));
    EXPECT_TRUE(phone.HasLogged("CallStatic AnyTrue "));
    EXPECT_TRUE(phone.HasLogged("CallStatic Any"));
    EXPECT_EQ(PhoneHelper::JoinArgs({}), "null");
}

TEST_F(PhoneHelperTest, MemoryAndDiskFiguresFitTheScripts) {
    // The figure is divided by 1024 and cut towards zero, so -1025 gives -1 and not -2. Likewise
    // 2^42 becomes 2^32, which is more than 32 bits hold and is told as text.
    phone.Answer("GetSubMemoryLine", -1025);
    EXPECT_EQ(PhoneHelper::GetSubMemoryLine(), -1);
    phone.Answer("GetCurUseMemorySize", std::int64_t{1} << 42);
    EXPECT_EQ(PhoneHelperBridge::GetCurUseMemorySize(), "4294967296");
    // 3000000000 is above the largest 32-bit int and is held at that limit; a plain conversion
    // would wrap to -1294967296.
    phone.Answer("GetFreeDiskSpace", 3'000'000'000);
    EXPECT_EQ(PhoneHelperBridge::GetFreeDiskSpace(), 2147483647) << "not below 0";
    EXPECT_GT(PhoneHelperBridge::GetFreeDiskSpaceCommon(), 0);
}

TEST_F(PhoneHelperTest, ReportsEndAfterTheFirstFailure) {
    phone.Answer("ReportEvent");
    // Serve makes PhoneHelper the one that answers for client::PhoneProxy, so the question below
    // ends in the same phone method.
    PhoneHelper::Serve();
    core::Ask<client::PhoneProxy>().ReportEvent("500", "200", "", "");
    // Two underscores stand between the four fields, so the two empty ones leave four underscores
    // after 200.
    EXPECT_THAT(phone.TakeCalls(), ElementsAre("ReportEvent(500__200____ )"));
    // With the method gone the next report fails, and reports stay off even once the method is
    // back.
    engine::Plugins::Clear();
    PhoneHelper::ReportEvent("500", "201", "", "");
    phone.Answer("ReportEvent");
    PhoneHelper::ReportEvent("500", "202", "", "");
    EXPECT_THAT(phone.calls, ElementsAre());
    EXPECT_FALSE(phone.HasLogged("500__202____"));
}

TEST_F(PhoneHelperTest, ADeviceWithoutAnIdKeepsTheOneItGets) {
    // The phone has no GetIMEI method here, so an id is made up.
    const std::string id = PhoneHelper::GetIMEI();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]+-[0-9a-f]+-[0-9a-f]+-[0-9a-f]+-[0-9a-f]+"));
    EXPECT_EQ(id.size(), 36u);
    // Use does not empty the phone's folder as a new FakePhone does, and the made id has to come
    // back.
    phone.Use(RuntimePlatform::Android);
    EXPECT_EQ(PhoneHelper::GetIMEI(), id);
    PhoneHelper::Serve();
    EXPECT_EQ(core::HttpUtils::DeviceId(), id);
    PhoneHelper::Serve();
    EXPECT_EQ(core::HttpUtils::DeviceId(), id);
    phone.Answer("GetIMEI", "86");
    // The id is asked for anew, without another Serve, and the phone's own goes before the made
    // one.
    EXPECT_EQ(core::HttpUtils::DeviceId(), "86") << "the phone may learn it late";
    EXPECT_EQ(PhoneHelper::GetIMEI(), "86");
}

TEST_F(PhoneHelperTest, TheBatteryIsToldInWholePercent) {
    // The level times 100 is cut, not rounded: 0.456 is 45.6 and gives 45. A level of -1 is
    // treated like the others and gives -100.
    for (auto [level, percent] : {std::pair(0.456, 45), std::pair(-1.0, -100), std::pair(1.0, 100)}) {
        engine::Device::Pretend("batteryLevel", level);
        EXPECT_EQ(PhoneHelper::GetBattery(), percent);
    }
}

TEST_F(PhoneHelperTest, PermissionsAreAskedForOnce) {
    const std::string record = PhoneHelper::RecordAudioPermission;
    // Plays the user's choice. A refusal is not final: once the answer changes, the next request
    // succeeds.
    engine::Application::SetPermissionAnswer(record, false);
    EXPECT_FALSE(PhoneHelperBridge::RequestPermission(record));
    engine::Application::SetPermissionAnswer(record, true);
    EXPECT_TRUE(PhoneHelperBridge::RequestPermission(record));
    EXPECT_TRUE(PhoneHelperBridge::RequestPermission(record));
    EXPECT_TRUE(phone.HasLogged("HasUserAuthorizedPermission yes   " + record));

    phone.Answer("IsHasSomePermission", true);
    EXPECT_EQ(PhoneHelper::JudgeCanRequestRecord(), 0);
    phone.Answer("IsHasSomePermission", false);
    // 0 means the permission was held already, 2 that it is still missing at the end, and 1 that
    // the request brought it.
    EXPECT_EQ(PhoneHelper::JudgeCanRequestRecord(), 2);
    // Plays a user who agrees: the request itself changes what IsHasSomePermission says, so the
    // result 1 depends on checking again after the request.
    engine::Plugins::Register(PhonePlugin::ClassName, "RequestRecordPermission", [this](const Value::List&) {
        phone.Answer("IsHasSomePermission", true);
        return Value();
    });
    EXPECT_EQ(PhoneHelper::JudgeCanRequestRecord(), 1);
}

}  // namespace
}  // namespace platform
