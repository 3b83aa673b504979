/*
 * Checks how resource records turn a name, folder, version and kind into paths and addresses, and
 * that a record survives being written and read. The result depends on static settings: platform,
 * roots, version table, file server switch and packing key. The fixture sets the common ones
 * before each test, and the tests change the others as they go.
 */
#include <set>

#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "client/config/ResNameEncoder.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/log/Errors.h"
#include "core/stream/QelmarStream.h"
#include "resource/items/ResInfo.h"
#include "resource/items/ResourceItem.h"

namespace resource {
namespace {

using core::GameConfig;
using core::PlatformType;

class RecordsTest : public testing::Test {
protected:
    // The platform is set again here for each test, which is why the destructor need not restore
    // it after the platform test.
    RecordsTest() {
        ResKindUtil::Init();
        GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(PlatformType::eAndroid);
        ResInfo::s_writableRoot = "/data/";
        ResInfo::s_packageRoot = "/package/";
        ResourceItem::s_strResourceRoot = "http://files:80/res";
    }
    // A key left behind would encode the paths of later tests, and a left version table could
    // raise their versions.
    ~RecordsTest() override {
        GameConfig::s_bUseRemoteFileServer = false;
        GameConfig::s_dicSingleResVersion.reset();
        client::BuildConfig::splite_packreskey.clear();
    }
};

TEST_F(RecordsTest, ExtensionsFollowThePlatform) {
    struct Row {
        PlatformType platform;
        const char *texture, *bone, *scene, *sound;
    };
    const Row rows[] = {
        {PlatformType::eAndroid, ".assetbundle", ".kq", ".assetbundle", ".kq"},
        {PlatformType::eErrorPlatform, ".assetbundle", ".kq", ".assetbundle", ".kq"},
        {PlatformType::eWebGLIOS, ".kq", ".kq", ".assetbundle", ".kq"},
        {PlatformType::eWebGLEngine, ".web3d", ".web3d", ".assetbundle", ".web3d"},
    };
    for (const Row& row : rows) {
        // The row with eErrorPlatform sets nothing, so it repeats the check on the Android
        // platform left by the row before.
        if (row.platform != PlatformType::eErrorPlatform) core::PlatformHolder::SetEngineRuntimePlatform(row.platform);
        EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eTex), row.texture);
        EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eBone), row.bone);
        EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eOriginScene), row.scene);
        EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eSound), row.sound);
    }
    // With the second argument true the extension is that of the source file: a texture gives .png
    // although the last row left a platform that uses .web3d. Kinds without one give .err.
    EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eTex, true), ".png");
    EXPECT_EQ(ResKindUtil::GetKindExtension(ResType::eBone, true), ".err");
}

TEST_F(RecordsTest, KindsHaveNumbersAndNames) {
    // Numbers without a kind give eUnDefine instead of throwing, below zero as well as far above
    // the range.
    for (int none : {-1, 16, 39, 40, 1000}) EXPECT_EQ(ResKindUtil::GetKindType(none), ResType::eUnDefine) << none;
    EXPECT_EQ(ResKindUtil::GetKindType(34), ResType::eCustom);
    EXPECT_EQ(ResKindUtil::GetKindByName("overridecontroller", true), ResType::eSprite);
    EXPECT_EQ(ResKindUtil::GetKindByName("Tex", false), ResType::eUnDefine);
    EXPECT_EQ(ResKindUtil::GetKindName(ResType::eTerrain), "undefine");
    // State names are stricter than kinds: 7 is the last, and 8 throws.
    EXPECT_THROW(HttpStateNames::GetName(8), core::OutOfRangeError);
    EXPECT_EQ(HttpStateNames::GetName(7), "HttpStop");
}

TEST_F(RecordsTest, NamesAreEncodedPartByPart) {
    using client::ResNameEncoder::EncodeWithKey;
    using client::ResNameEncoder::GetEncodeUrl;
    EXPECT_EQ(GetEncodeUrl("ui/a//b.kq", ""), "ui/a//b.kq");

    const std::string key = "k3";
    // The slashes stay where they are, doubled and trailing ones too; the parts between them are
    // encoded one at a time.
    EXPECT_EQ(GetEncodeUrl("a//b/", key), EncodeWithKey("a", key) + "//" + EncodeWithKey("b", key) + "/");
    EXPECT_NE(EncodeWithKey("bytes", key), EncodeWithKey("bytes", "k4"));
    // The first two characters become a word, whatever their case, and so do the last two of four or more.
    const std::string head = EncodeWithKey("zy", key), tail = EncodeWithKey("kq", key);
    // Three characters are too few for a tail, so the x stays as it is.
    EXPECT_EQ(EncodeWithKey("ZYx", key), head + "x");
    EXPECT_EQ(EncodeWithKey("zy99kq", key), head + "99" + tail);
    EXPECT_EQ(EncodeWithKey("zy99kq", "00000000"), EncodeWithKey("zy", "00000000") + "99kq");
    // What lies between counts in characters: here there is nothing left of it.
    EXPECT_EQ(EncodeWithKey("中", key).size(), 4u);
    // Each of these characters takes three bytes in UTF-8. One gives 4 bytes and two give 8, so
    // the name is not cut in the middle of a character.
    EXPECT_EQ(EncodeWithKey("中文", key).size(), 8u);
    // No two pairs share a word.
    std::set<std::string> words;
    for (char a = 'a'; a <= 'z'; ++a)
        for (char b = 'a'; b <= 'z'; ++b) words.insert(EncodeWithKey(std::string{a, b}, "00000000"));
    // A set drops repeats, so 676 entries mean 676 different words.
    EXPECT_EQ(words.size(), 26u * 26u);
}

TEST_F(RecordsTest, PathsAndAddresses) {
    ResInfo icon("sword", "ui/icon/", 7, ResType::eUITex, 100, 40000001);
    // The package path carries no version, while the path in the writable root does.
    EXPECT_EQ(icon.GetFullUrl(), "/package/ui/icon/sword.assetbundle");
    EXPECT_EQ(icon.GetPackFilePath(), "/data/ui/icon/sword_v7.assetbundle");
    // The higher version wins: 6 in the table does not lower the record's 7, but 9 below replaces
    // it.
    GameConfig::s_dicSingleResVersion = std::map<int, int>{{40000001, 6}};
    EXPECT_EQ(icon.GetPackFilePath(), "/data/ui/icon/sword_v7.assetbundle");
    GameConfig::s_dicSingleResVersion = std::map<int, int>{{40000001, 9}};
    EXPECT_EQ(icon.GetPackFilePath(), "/data/ui/icon/sword_v9.assetbundle");
    icon.m_bIsFirstRes = false;
    EXPECT_EQ(icon.GetFullUrl(), "/package/ui/icon/sword.assetbundle") << "stays as it was";

    // A new record is needed, since the first one keeps the address it has already given.
    ResInfo remote("sword", "ui/icon/", 7, ResType::eUITex);
    remote.m_bIsFirstRes = false;
    EXPECT_EQ(remote.GetLoadUrl(), "http://files:80/res/StreamingAssets/ui/icon/sword_v7.assetbundle");
    // Version 0 adds no _v part to the name; with the remote file server on, the address ends in
    // ?0 instead.
    ResInfo plain("sword", "ui/icon/", 0, ResType::eUITex);
    GameConfig::s_bUseRemoteFileServer = true;
    plain.m_bIsFirstRes = false;
    EXPECT_EQ(plain.GetLoadUrl(), "http://files:80/res/StreamingAssets/ui/icon/sword.assetbundle?0");
    GameConfig::s_bUseRemoteFileServer = false;

    client::BuildConfig::splite_packreskey = "k3";
    // Made after the key is set. Folder and file name are encoded apart, and the extension counts
    // as part of the file name.
    ResInfo packed("sword", "ui/", 0, ResType::eUITex);
    EXPECT_EQ(packed.GetPath(), client::ResNameEncoder::EncodeWithKey("ui", "k3") + "/" +
                                    client::ResNameEncoder::EncodeWithKey("sword.assetbundle", "k3"));
}

TEST_F(RecordsTest, RecordsSurviveTheStream) {
    ResInfo written("sword", "ui/icon/", 7, ResType::eUITex, 100, 40000001);
    written.m_MD5 = "AB";
    written.m_ExtString = "x";
    written.m_ResExr = 3;
    core::QelmarStream out;
    written.WriteToStream(out);
    // The reader takes over the memory of the writer, so out is finished with from here on.
    core::QelmarStream in(out.DetachMemoryStream(), true);
    ResInfo read;
    read.LoadFromStream(in);
    EXPECT_EQ(read.ToString(), written.ToString());
    EXPECT_EQ(read.name(), "sword");
    EXPECT_EQ(read.m_Size, 100);
}

}  // namespace
}  // namespace resource
