#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "engine/files/File.h"
#include "net/wire/MessageParser.h"
#include "net/wire/ProtocolDefinitionCache.h"

namespace net {
namespace {

namespace fs = std::filesystem;
using client::BuildConfig;
using engine::File::ReadText;
using engine::File::Write;
using testing::ElementsAre;

/// Definitions of one message.
std::string Definition(int id) {
    return R"([{"mid":)" + std::to_string(id) + R"(,"attr":[{"name":"","type":-6}]}])";
}

class ProtocolDefinitionCacheTest : public testing::Test {
protected:
    ProtocolDefinitionCacheTest() {
        fs::remove_all("p");
        fs::create_directory("p");
        BuildConfig::messageVersion.clear();
        BuildConfig::CachePersistentDataPath = "p";
        ProtocolDefinitionCache::ShowAlert = [this](const std::string&, const std::string& message, const std::string&,
                                                    const std::string&) { alerts_.push_back(message); };
    }
    ~ProtocolDefinitionCacheTest() override {
        ProtocolDefinitionCache::ShowAlert = {};
        MessageParser::SetTable(nullptr);
        BuildConfig::messageVersion.clear();
    }
    static bool Knows(int id) { return MessageParser::Table() && MessageParser::Table()->Find(id); }

    std::vector<std::string> alerts_;
};

TEST_F(ProtocolDefinitionCacheTest, OnlyNewDescriptionsAreKept) {
    ProtocolDefinitionCache first;
    first.InitData();
    first.UpdateVersion("1", Definition(1));
    first.UpdateVersion("1", "");
    EXPECT_TRUE(Knows(1));

    BuildConfig::messageVersion.clear();
    MessageParser::SetTable(nullptr);
    ProtocolDefinitionCache next;
    next.InitData();
    next.UpdateVersion("1", "");
    EXPECT_TRUE(Knows(1)) << "from the disk";
    next.UpdateVersion("1", Definition(3));
    EXPECT_TRUE(Knows(3) && !Knows(1)) << "what was kept is damaged, or from somebody else's server";
    EXPECT_EQ(ReadText("p/messageLua.json"), Definition(3));
    next.UpdateVersion("2", Definition(2));
    EXPECT_TRUE(Knows(2) && !Knows(3));
    EXPECT_EQ(ReadText("p/messagever.txt") + ReadText("p/messageLua.json"), "2" + Definition(2));
    EXPECT_EQ(BuildConfig::messageVersion, "2");
}

TEST_F(ProtocolDefinitionCacheTest, AVersionWithoutAGoodDescriptionTakesTheServers) {
    for (const char* kept : {"", "broken"}) {
        Write("p/messagever.txt", "1");
        Write("p/messageLua.json", kept);
        ProtocolDefinitionCache cache;
        cache.InitData();
        cache.UpdateVersion("1", Definition(1));
        EXPECT_TRUE(Knows(1)) << kept;
        EXPECT_EQ(ReadText("p/messageLua.json"), Definition(1));
    }
}

TEST_F(ProtocolDefinitionCacheTest, AVersionNeverStandsBesideAnOlderDescription) {
    Write("p/messagever.txt", "1");
    fs::create_directories("p/messageLua.json/in the way");
    ProtocolDefinitionCache cache;
    cache.InitData();
    cache.UpdateVersion("2", Definition(2));
    EXPECT_TRUE(Knows(2));
    EXPECT_EQ(ReadText("p/messagever.txt"), "1");
    EXPECT_THAT(alerts_, ElementsAre("缓存文件到本地失败，请检查空间或权限是否足够。errorCode：MessageError"));
}

TEST_F(ProtocolDefinitionCacheTest, DoubledQuotesAreUndoneWhereTheyMustBe) {
    ProtocolDefinitionCache cache;
    cache.SetDefinitionText(R"([{""mid"":7}])");
    EXPECT_TRUE(cache.ApplyDefinitions());
    EXPECT_TRUE(Knows(7));
    EXPECT_FALSE(cache.ApplyDefinitions()) << "it was handed over";
    EXPECT_EQ(WrapJsonArray("\"\"\"\"", "k"), "{\"k\":[\"\"]}");
}

TEST_F(ProtocolDefinitionCacheTest, NoDescriptionEndsTheClient) {
    const std::string deep(500'000, '[');
    for (const std::string& text :
         {deep, deep + std::string(500'000, ']'), "[{\"attr\":" + deep, std::string(8'000'000, '"')}) {
        ProtocolDefinitionCache cache;
        cache.SetDefinitionText(text);
        EXPECT_FALSE(cache.ApplyDefinitions());
    }
}

}  // namespace
}  // namespace net
