/*
 * Checks how protocol descriptions are cached on disk by version and handed to the socket layer.
 * The fixture replaces that layer and the alert box with hooks that record what they get.
 * UpdateVersion compares the announced version with the stored one and applies either the stored
 * description or the one it was given. InitData comes before UpdateVersion in these tests, and a
 * second cache object stands for the next start of the program.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/util/ProtocolDefinitionCache.h"
#include "engine/base/File.h"
#include "engine/host/Application.h"

namespace core {
namespace {

namespace fs = std::filesystem;
using engine::File::ReadText;
using engine::File::Write;
using testing::ElementsAre;

/// Stands for the socket layer, which reads everything but "broken", and only plain quotes.
class ProtocolDefinitionCacheTest : public testing::Test {
protected:
    // The folder and the static version outlive a single test, so both are cleared before the
    // application is set up on the folder.
    ProtocolDefinitionCacheTest() {
        fs::remove_all("p");
        ProtocolDefinitionCache::messageVersion.clear();
        engine::Application::SetUp({.persistentFolder = "p"});
        ProtocolDefinitionCache::ReadDefinitions = [this](const std::string& json) {
            // The second pattern is a doubled quote followed by x, which makes the cache try again
            // with the doubling undone.
            if (json.find("broken") != json.npos || json.find("\"\"x") != json.npos) return false;
            read_.push_back(json);
            return true;
        };
        ProtocolDefinitionCache::ShowAlert = [this](const std::string&, const std::string& message, const std::string&,
                                                    const std::string&) { alerts_.push_back(message); };
    }
    // The static hooks capture this fixture and must not outlive it.
    ~ProtocolDefinitionCacheTest() override {
        ProtocolDefinitionCache::ReadDefinitions = {};
        ProtocolDefinitionCache::ShowAlert = {};
    }
    /// The descriptions that the socket layer got since the last call.
    std::vector<std::string> Read() { return std::exchange(read_, {}); }

    std::vector<std::string> read_, alerts_;
};

std::string Object(const std::string& list) {
    return "{\"poolFirstTypeCCAttrs\":" + list + "}";
}

TEST_F(ProtocolDefinitionCacheTest, OnlyNewDescriptionsAreKept) {
    ProtocolDefinitionCache first;
    first.InitData();
    first.UpdateVersion("1", "[1]");
    // The version is already known, so the differing content is ignored.
    first.UpdateVersion("1", "[other]");
    EXPECT_THAT(Read(), ElementsAre(Object("[1]")));

    // Forgets the version in memory, as a new start would, so that it has to come from the disk.
    ProtocolDefinitionCache::messageVersion.clear();
    ProtocolDefinitionCache next;
    next.InitData();
    next.UpdateVersion("1", "[other]");
    EXPECT_THAT(Read(), ElementsAre(Object("[1]"))) << "from the disk";
    next.UpdateVersion("2", "[2]");
    EXPECT_THAT(Read(), ElementsAre(Object("[2]")));
    EXPECT_EQ(ReadText("p/messagever.txt") + ReadText("p/messageLua.json"), "2[2]");
    EXPECT_EQ(ProtocolDefinitionCache::messageVersion, "2");
}

TEST_F(ProtocolDefinitionCacheTest, AVersionWithoutAGoodDescriptionTakesTheServers) {
    // An empty description and one that the reader refuses both count as absent, even though the
    // version matches.
    for (const char* kept : {"", "broken"}) {
        Write("p/messagever.txt", "1");
        Write("p/messageLua.json", kept);
        ProtocolDefinitionCache cache;
        cache.InitData();
        cache.UpdateVersion("1", "[1]");
        EXPECT_THAT(Read(), ElementsAre(Object("[1]"))) << kept;
        EXPECT_EQ(ReadText("p/messageLua.json"), "[1]");
    }
}

TEST_F(ProtocolDefinitionCacheTest, AVersionNeverStandsBesideAnOlderDescription) {
    Write("p/messagever.txt", "1");
    // A directory in place of the description file makes writing it fail.
    fs::create_directories("p/messageLua.json/in the way");
    ProtocolDefinitionCache cache;
    cache.InitData();
    cache.UpdateVersion("2", "[2]");
    EXPECT_THAT(Read(), ElementsAre(Object("[2]")));
    // The new description is in use, but version 2 must not be stored: the next start would take
    // the old description for the new one.
    EXPECT_EQ(ReadText("p/messagever.txt"), "1");
    EXPECT_THAT(alerts_, ElementsAre("缓存文件到本地失败，请检查空间或权限是否足够。errorCode：MessageError"));
}

TEST_F(ProtocolDefinitionCacheTest, DoubledQuotesAreUndoneWhereTheyMustBe) {
    ProtocolDefinitionCache cache;
    // The reader accepts this text as it is, so its empty string keeps both quotes. The next text
    // is refused at first and passes once each doubled quote has become one.
    cache.SetDefinitionText("[{\"name\":\"\"}]");
    EXPECT_TRUE(cache.ApplyDefinitions());
    cache.SetDefinitionText("[\"\"x\"\"]");
    EXPECT_TRUE(cache.ApplyDefinitions());
    EXPECT_THAT(Read(), ElementsAre(Object("[{\"name\":\"\"}]"), Object("[\"x\"]")));
    // The text was used up by the call before.
    EXPECT_FALSE(cache.ApplyDefinitions());
    EXPECT_EQ(WrapJsonArray("\"\"\"\"", "k"), "{\"k\":[\"\"]}");
}

TEST_F(ProtocolDefinitionCacheTest, TheLoginFollowsEveryVersion) {
    int logins = 0;
    MessageVersionHandler::SendLogin = [&] { ++logins; };
    // Three bytes that are no valid content: nothing is stored, yet the login must still go out.
    MessageVersionHandler::OnMessageVersion("3", {1, 2, 3});
    EXPECT_EQ(logins, 1) << "although the content is broken";
    EXPECT_FALSE(fs::exists("p/messagever.txt"));
    // The hook refers to the local counter.
    MessageVersionHandler::SendLogin = {};
}

}  // namespace
}  // namespace core
