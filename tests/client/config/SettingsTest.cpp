#include <csignal>
#include <filesystem>

#include <gmock/gmock.h>
#include <sys/resource.h>

#include "client/Fakes.h"
#include "client/config/BuildConfig.h"
#include "client/config/ChatCacheUtil.h"
#include "client/config/LoginBridge.h"
#include "client/config/SettingBridge.h"
#include "engine/files/File.h"
#include "engine/host/Preferences.h"
#include "engine/log/Error.h"

namespace client {
namespace {

namespace fs = std::filesystem;
using engine::File::ReadText;
using engine::File::Write;
using testing::ElementsAre;
using testing::Pair;
using testing::SizeIs;

constexpr const char* kSettings = "s/zrstg.a";

std::string Repeat(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

class SettingsTest : public testing::Test {
protected:
    SettingsTest() {
        fs::remove_all("s");
        engine::Application::SetUp({.persistentFolder = "s"});
        BuildConfig::StaticInit();
        SettingBridge::Forget();
        ChatCacheUtil::ClearCache();
        scripts.onPrivate = [this](const std::string& json) { messages.push_back(json); };
    }

    std::vector<std::string> messages;
    FakeScripts scripts;
};

TEST_F(SettingsTest, SettingsStandInTheFileAtOnceAndTheLastOneCounts) {
    EXPECT_EQ(SettingBridge::ReadValue("a"), "");
    SettingBridge::SetValue("a", "1");
    SettingBridge::SetValue("", "");
    SettingBridge::SetValue("a", "2\r");
    EXPECT_EQ(ReadText(kSettings), "a\t1\n\t\na\t2\r\n");
    SettingBridge::Forget();
    EXPECT_THAT(SettingBridge::keyvalue(), ElementsAre(Pair("a", "2\r"), Pair("", "")));

    SettingBridge::SetValue("k\t\n", "v");
    SettingBridge::SetValue("k", "v\n");
    EXPECT_THAT(SettingBridge::keyvalue(), SizeIs(2));
}

TEST_F(SettingsTest, WhatIsNoSettingIsPassedOver) {
    Write(kSettings,
          "\xEF\xBB\xBF"
          "a\t1\nno tab\n\nb\t1\t2\nc\t3");
    EXPECT_THAT(SettingBridge::keyvalue(), ElementsAre(Pair("a", "1"), Pair("c", "3")));
}

TEST_F(SettingsTest, AWriteThatWasCutOffCostsOnlyItsOwnLine) {
    Write(kSettings, "a\t1\nb");
    SettingBridge::SetValue("c", "3");
    SettingBridge::Forget();
    EXPECT_THAT(SettingBridge::keyvalue(), ElementsAre(Pair("a", "1"), Pair("c", "3")));
}

TEST_F(SettingsTest, TheFileIsWrittenAnewAfterManyChanges) {
    SettingBridge::SetValue("a", "0");
    for (int i = 1; i < 1000; ++i) SettingBridge::SetValue("a", "x");
    EXPECT_EQ(ReadText(kSettings), "a\t0\n" + Repeat("a\tx\n", 999));
    SettingBridge::SetValue("a", "last");
    EXPECT_EQ(ReadText(kSettings), "a\tlast\n");

    for (auto [duplicates, kept] : {std::pair(1000, 1001), std::pair(1001, 1)}) {
        Write(kSettings, Repeat("a\tx\n", duplicates + 1));
        SettingBridge::Forget();
        EXPECT_EQ(SettingBridge::ReadValue("a"), "x");
        EXPECT_EQ(ReadText(kSettings).size(), 4u * static_cast<unsigned>(kept));
    }
}

TEST_F(SettingsTest, AFullDiskDoesntHideThem) {
    Write(kSettings, Repeat("a\tx\n", 1002));
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit full = {0, before.rlim_max};
    const auto handler = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_EQ(SettingBridge::ReadValue("a"), "x");
    setrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, handler);
}

TEST_F(SettingsTest, SavedTexts) {
    EXPECT_EQ(LoginBridge::LoadSavedInfo("n"), std::nullopt);
    LoginBridge::AppendInfo("n", "ab");
    LoginBridge::AppendInfo("n", "c");
    EXPECT_EQ(LoginBridge::LoadSavedInfo("n"), "abc");
    fs::permissions("s/n", fs::perms::owner_read);
    LoginBridge::SaveInfo("n", "new");
    EXPECT_EQ(LoginBridge::LoadSavedInfo("n"), "new");
    EXPECT_THROW(LoginBridge::SaveInfo("n/below", ""), engine::FileError);
    LoginBridge::DeleteFile("s/n");
    LoginBridge::DeleteFile("s/n");
    EXPECT_EQ(LoginBridge::LoadSavedInfo("n"), std::nullopt);

    engine::Application::SetUp({.platform = engine::RuntimePlatform::WindowsEditor, .dataFolder = "s/data"});
    fs::create_directories("s/data");
    LoginBridge::SaveInfo("n", "editor");
    EXPECT_EQ(ReadText("s/pack/setting/n"), "editor");
}

TEST_F(SettingsTest, PreferencesAreOnTheDiskAtOnce) {
    EXPECT_EQ(LoginBridge::GetStringPlayerPrefs("account"), "");
    LoginBridge::SetStringPlayerPrefs("account", "u");
    bool isOnDisk = false;
    for (const fs::directory_entry& entry : fs::directory_iterator("s"))
        isOnDisk |= entry.is_regular_file() && ReadText(entry.path()).find("account") != std::string::npos;
    EXPECT_TRUE(isOnDisk);
    LoginBridge::ClearAllPrefs();
    EXPECT_EQ(LoginBridge::GetStringPlayerPrefs("account"), "");
}

constexpr core::LongValue kMe(7, 1), kFriend(5);
constexpr const char* kConversation = "s/cc/4294967303_5";

TEST_F(SettingsTest, ConversationsLoadTheirLastMessagesOnce) {
    Write(kConversation, Repeat("120\n", 69) + "broken\n97\n" + Repeat("98,99\n", 49));
    ChatCacheUtil::LoadCache(kMe, kFriend);
    ASSERT_EQ(messages.size(), 50u);
    EXPECT_EQ(messages.front(), "a");
    EXPECT_EQ(messages.back(), "bc");
    ChatCacheUtil::LoadCache(kMe, kFriend);
    EXPECT_EQ(messages.size(), 50u);

    ChatCacheUtil::AddCache(kMe, kFriend, "聊");
    EXPECT_EQ(ReadText(kConversation), Repeat("120\n", 19) + "broken\n97\n" + Repeat("98,99\n", 49) + "232,129,138\n");
}

TEST_F(SettingsTest, NewMessagesDontHideTheStoredOnes) {
    Write(kConversation, "97\n98");
    ChatCacheUtil::AddCache(kMe, kFriend, "new");
    ChatCacheUtil::LoadCache(kMe, kFriend);
    EXPECT_THAT(messages, ElementsAre("a", "b"));
    ChatCacheUtil::ClearCache();
    ChatCacheUtil::LoadCache(kMe, kFriend);
    EXPECT_THAT(messages, ElementsAre("a", "b", "a", "b", "new"));
    ChatCacheUtil::DeleteCache(kMe, kFriend);
    EXPECT_FALSE(fs::exists(kConversation));
}

TEST_F(SettingsTest, ALongConversationKeepsItsLastMessages) {
    for (int i = 0; i < 101; ++i) ChatCacheUtil::AddCache(kMe, kFriend, std::string(1, static_cast<char>(i)));
    EXPECT_TRUE(ReadText(kConversation).starts_with("50\n51\n"));
    for (int i = 0; i < 50; ++i) ChatCacheUtil::AddCache(kMe, kFriend, "x");
    Write(kConversation, "97\n");
    ChatCacheUtil::AddCache(kMe, kFriend, "b");
    EXPECT_EQ(ReadText(kConversation), "97\n98\n") << "the file was shorter than counted";
}

TEST_F(SettingsTest, ChannelsOfTheChat) {
    EXPECT_EQ(ChatCacheUtil::GetChannelCache(kMe), "31,15,6");
    ChatCacheUtil::AddChannelCache(kMe, 1, 2, 3);
    ChatCacheUtil::AddChannelCache(kMe, 4, 5, -6);
    EXPECT_EQ(ChatCacheUtil::GetChannelCache(kMe), "4,5,-6");
    EXPECT_THROW(ChatCacheUtil::DecodeStr("97,x"), engine::DataError);
}

}  // namespace
}  // namespace client
