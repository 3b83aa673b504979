/*
 * Takes whole resources through loading, use and release. AddFile puts bytes into a fake file
 * table, Load runs frames until the resource has loaded or failed, and the tests then ask for
 * instances. They check which kinds share one instance and which make new ones, when objects die,
 * and what reaches the fake registries and the log. Several switches and counters are static, so
 * the tests that change them set them again at their end.
 */
#include <gmock/gmock.h>

#include "core/animation/AnimRecords.h"
#include "core/stream/Zlib.h"
#include "data/table/TableConfig.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Log.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Types.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "engine/text/Types.h"
#include "engine/video/VideoPlayer.h"
#include "resource/items/ResourceConfig.h"
#include "resource/kinds/AnimationCsv.h"
#include "resource/kinds/DataResources.h"
#include "resource/kinds/FontRegistry.h"
#include "resource/kinds/FontResource.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MaterialResources.h"
#include "resource/kinds/ModelResources.h"
#include "resource/kinds/Stored.h"
#include "resource/kinds/StoredTree.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/kinds/Types.h"
#include "resource/registry/Loads.h"

namespace resource {
namespace {

using engine::BundleWriter;
using engine::Handle;
using testing::HasSubstr;

/// Gives bundles too.
class BundleLoader : public FakeLoader {
public:
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(TakeBytes()); }
};

class UIAtlas : public engine::Component {
    ENGINE_TYPE(UIAtlas);
};
ENGINE_DEFINE(UIAtlas, engine::Component, "Tessark.CommonSystem.UICommon.UI.UIAtlas") {}

/// The registry of fonts while it lives.
class FakeFonts : public FontRegistry {
public:
    // Keeps the calls and their order in one string: font song of size 0 owned by r1022 becomes
    // "song0r1022 ".
    void AddFont(const std::string& name, int size, Handle<engine::Font>, const ResourcePtr& owner) override {
        registered += name + std::to_string(size) + owner->name() + " ";
    }
    void RemoveOtherFont(const ResourcePtr&) override {}
    std::string registered;

private:
    core::Provided<FontRegistry> provided_{*this};
};

// As the first base of KindsTest it is destroyed last, after the fixture's members and Loads, so
// the store is cleared when they no longer hold objects.
struct NoObjectsLeft {
    ~NoObjectsLeft() { engine::ObjectStore::Clear(); }
};

class KindsTest : NoObjectsLeft, public Loads {
protected:
    KindsTest() {
        engine::RegisterTextTypes();
        engine::RegisterMotionTypes();
        engine::TypeOf<UIAtlas>();
        RegisterKindTypes();
    }
    ~KindsTest() override { engine::Log::RemoveListener(listener_); }

    // The record has to be added first, because the file is stored under the address that the
    // record gives.
    void AddFile(int id, ResType kind, core::Bytes bytes) {
        s_files[Add(id, nullptr, "", kind)->GetFullUrl()] = std::move(bytes);
    }
    /// None where the load ended without success.
    ResourcePtr Load(int id) {
        ResourcePtr resource = resources->LoadResourceById(id);
        // States from eLoaded upward count as ended, so a failed load stops the wait too and the
        // exact state then tells the two apart. This rests on the order of the values in
        // ResLoadState.
        EXPECT_TRUE(FramesUntil([&] { return resource->LoadState() >= ResLoadState::eLoaded; })) << id;
        return resource->LoadState() == ResLoadState::eLoaded ? resource : nullptr;
    }
    template <class T>
    static T* ObjectOf(const engine::Value& value) {
        engine::Object* object = value.AsObject().Peek();
        return object && object->GetType().Is(engine::TypeOf<T>()) ? static_cast<T*>(object) : nullptr;
    }

    FakeLoaders<BundleLoader> loaders_;
    FakeRegistries registries_;
    std::string logged_;
    int listener_ =
        engine::Log::AddListener([this](const engine::Log::Message& message) { logged_ += message.text + "\n"; });
};

TEST_F(KindsTest, StoredFormatsBecomeSharedObjects) {
    auto* triangle = engine::Create<engine::Mesh>();
    triangle->SetVertices(std::vector<engine::Vector3>(3));
    AddFile(1001, ResType::eMesh,
            core::ZlibUtil::CompressBuffer(Written([&](auto& stream) { MeshLoader::Write(stream, *triangle); })));
    AddFile(1002, ResType::eBone, core::ZlibUtil::CompressBuffer(Written([](auto& stream) {
                BoneLoader::Write(stream, std::vector<BoneData>(1));
            })));
    AddFile(1003, ResType::eMaterial, Written([](auto& stream) {
                MaterialLoader::Write(stream, {.name = "bark", .shaderId = FakeRegistries::kShader});
            }));
    core::AnimClipData clip;
    clip.name = "wave";
    AddFile(1004, ResType::eAnim, core::ZlibUtil::CompressBuffer(Written([&](auto& stream) { clip.Write(stream); })));

    for (int id = 1001; id <= 1004; ++id) {
        ResourcePtr resource = Load(id);
        ASSERT_TRUE(resource) << id;
        const engine::Value instance = resource->CreateInstance();
        EXPECT_FALSE(instance.IsNone());
        EXPECT_EQ(instance, resource->CreateInstance()) << "all share it";
        // The comparison above made a second instance, so mesh and material count 2. Bones and
        // animations are not counted and stay at 0.
        EXPECT_EQ(resource->InstanceCount(), id == 1001 || id == 1003 ? 2 : 0);
        resources->UnloadResource(resource);
        Frame();
        Frame(100);
        EXPECT_TRUE(resource->IsDestroyed());
        EXPECT_FALSE(resource->IsLoaded());
        // A value that held an engine object reads as none once the object is destroyed, while one
        // that holds a record may live on.
        EXPECT_TRUE(instance.IsRecord() || instance.IsNone()) << id;
    }
    EXPECT_EQ(logged_, "");

    for (ResType kind : {ResType::eMesh, ResType::eBone, ResType::eMaterial, ResType::eAnim})
        for (const core::Bytes& bad :
             {core::Bytes(), core::Bytes(50, 7), core::ZlibUtil::CompressBuffer(core::Bytes(50, 7)),
              core::ZlibUtil::CompressBuffer(core::Bytes())}) {
            // The number grows with the table, so a bad file does not land on the record of an
            // earlier one.
            const int id = 1010 + static_cast<int>(table->GetRecords().size());
            AddFile(id, kind, bad);
            EXPECT_FALSE(Load(id));
        }
}

TEST_F(KindsTest, BundlesGiveWhatIsInThem) {
    auto* atlas = engine::Create<engine::Node>("atlas");
    auto* plain = engine::Create<engine::Node>("plain");
    atlas->AddComponent<UIAtlas>();
    BundleWriter both, wrong, film, font;
    // The plain node goes in first, so simply taking the first tree of the bundle would give the
    // wrong node.
    both.Add("plain", "tree", StoredTree::Write(*plain));
    both.Add("atlas", "tree", StoredTree::Write(*atlas));
    wrong.Add("plain", "tree", StoredTree::Write(*plain));
    // Resource 1023 is named r1023, and the clip is stored under that same name.
    film.Add("r1023", "video", "film");
    font.Add("song", "font", engine::File::ReadBytes("/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf"));
    AddFile(1020, ResType::eUIAtlas, both.Bytes());
    AddFile(1021, ResType::eUIAtlas, wrong.Bytes());
    AddFile(1022, ResType::eFont, font.Bytes());
    AddFile(1023, ResType::eVideo, film.Bytes());

    ResourcePtr resource = Load(1020);
    ASSERT_TRUE(resource);
    engine::Node* node = ObjectOf<engine::Node>(resource->CreateInstance());
    ASSERT_TRUE(node);
    EXPECT_EQ(node->name, "atlas");
    EXPECT_FALSE(Load(1021)) << "there is no atlas in it";

    FakeFonts fonts;
    resource = Load(1022);
    ASSERT_TRUE(resource);
    EXPECT_TRUE(ObjectOf<engine::Font>(resource->CreateInstance()));
    EXPECT_EQ(fonts.registered, "song0r1022 ");

    resource = Load(1023);
    ASSERT_TRUE(resource);
    // Unlike a mesh or a material, a video makes a new clip for each call. Both clips use the same
    // file, and releasing one leaves the other alive.
    const engine::Value first = resource->CreateInstance(), second = resource->CreateInstance();
    ASSERT_TRUE(ObjectOf<engine::VideoClip>(first));
    EXPECT_FALSE(first == second);
    EXPECT_EQ(ObjectOf<engine::VideoClip>(first)->File(), ObjectOf<engine::VideoClip>(second)->File());
    resource->ReleaseInstance(first);
    EXPECT_TRUE(first.IsNone());
    EXPECT_FALSE(second.IsNone());
}

TEST_F(KindsTest, FontsOfPicturesAreMadeForEachSize) {
    core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWebGLAndroid);
    auto font = [](std::uint32_t size) { return Text("Song") + Int(size) + Text("") + Int(0) + Int(0); };
    auto info = std::make_shared<ResInfo>("pictures", "", 0, ResType::eFont, 0, 61);
    auto resource = std::static_pointer_cast<FontResource>(MakeFontResource(info));
    EXPECT_TRUE(resource->Compress());
    // The resource expects compressed data, but the bytes below are plain, so unpacking has to be
    // skipped.
    resource->SkipCompressOnSetStream = true;
    // Two fonts, of sizes 18 and 24, without aliases or characters. The lone 1299 ends the picture
    // at once, so it holds no pixels.
    resource->SetStream(StreamOf(Int(1) + Int(2) + font(18) + font(24) + Int(1299) + Int(1399)));
    ASSERT_TRUE(resource->Parse());
    FakeFonts fonts;
    // Size 24 is in the data and is registered once; asking for it again adds nothing. Size 30 is
    // not there, so the default font is used, with a message, and is registered as well. Size 0 is
    // not there either but gives no message.
    for (int size : {0, 24, 24, 30}) {
        logged_.clear();
        resource->FontSize = size;
        EXPECT_FALSE(resource->CreateInstance().IsNone());
        EXPECT_EQ(logged_.find("Use defualt font because can not get font: pictures, size: 30") != std::string::npos,
                  size == 30);
    }
    EXPECT_EQ(fonts.registered, "Song0pictures Song24pictures Song30pictures ");
    resource->Destroy();
    // The platform is set for the whole process, so it is left at Windows for the tests that
    // follow.
    core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
}

TEST_F(KindsTest, ShadersGoToTheirRegistryForGood) {
    BundleWriter writer;
    writer.Add("Mobile/Diffuse", "shader", "");
    AddFile(1030, ResType::eShader, writer.Bytes());
    ResourcePtr resource = Load(1030);
    ASSERT_TRUE(resource);
    // The registry holds on to the bundle, so its shaders must still load after the resource is
    // gone.
    resource->Destroy();
    ASSERT_TRUE(registries_.bundle);
    EXPECT_TRUE(registries_.bundle->LoadAsset("Mobile/Diffuse"));

    ResourceConfig::s_bKeepKindBundle = false;
    s_files[Add(1031, nullptr, "", ResType::eShader)->GetFullUrl()] = writer.Bytes();
    resource = Load(1031);
    ASSERT_TRUE(resource);
    EXPECT_EQ(registries_.added, 1);
    // This switch and the counter below are static and would carry over into other tests.
    ResourceConfig::s_bKeepKindBundle = true;
    ShaderResource::s_nShaderCount = 0;
}

TEST_F(KindsTest, PlainDataAndTables) {
    AddFile(1040, ResType::eCustom, core::ZlibUtil::CompressBuffer(core::Bytes{1, 2, 3}));
    Add(1041, nullptr, "", ResType::eCustom);
    std::size_t length = 0;
    // The length is taken in the callback, which the frames run by Load below give time to happen;
    // 3 is the size after unpacking.
    resources->LoadResourceById(1040, [&](const ResourcePtr& resource) { length = resource->Stream()->Length(); });
    EXPECT_TRUE(Load(1040));
    EXPECT_EQ(length, 3u);
    EXPECT_FALSE(Load(1041));
    EXPECT_FALSE(resources->GetLoadedResource(1041)->IsLoaded());

    // A pack of tables is read when somebody asks for one of them.
    data::TableConfig::s_bTableStreamRead = true;
    tables.RegisterKind(10, "posteffect", [] { return std::make_shared<data::CsvTableHolder>(); });
    AddFile(1042, ResType::eCsvList,
            core::ZlibUtil::CompressBuffer(Int(0) + Int(1) + Text("posteffect") + Int(16) + Int(1) + Int(2) + Int(1) +
                                           Int(7)));
    EXPECT_TRUE(Load(1042));
    EXPECT_FALSE(tables.GetHolder(10)->IsLoaded());
    EXPECT_TRUE(tables.LoadCsvByNames());
    EXPECT_TRUE(tables.GetHolder(10)->IsLoaded());
    AddFile(1043, ResType::eCsvList, core::ZlibUtil::CompressBuffer(Int(5)));
    EXPECT_FALSE(Load(1043));
    EXPECT_THAT(logged_, HasSubstr("加载策划表时出现错误"));
    data::TableConfig::s_bTableStreamRead = false;
}

// Four heading rows: titles, column names, types and an empty one. The first column is for
// control, so data rows begin with a comma.
constexpr const char* kAnimationHead = "控制列,编号,名字,循环\n,id,name,flag\n,int,string,bool\n,\n";

TEST_F(KindsTest, AnimationsHaveNumbers) {
    AnimationCsv table;
    EXPECT_EQ(AnimationCsv::GetAnimName(1), "stand");
    EXPECT_THAT(logged_, HasSubstr("anim out of rance!1"));
    logged_.clear();
    // Row 9 has no name and is not counted: the expected 5 is the four named rows and one more.
    // Number 4 is missing, so 5 is reported as breaking the sequence.
    ASSERT_EQ(table.LoadFromText(std::string(kAnimationHead) + ",1,idle,0\n,2,stand,True\n,9,,\n,3,run,1\n,5,far,1\n"),
              data::CsvLoadResult::eNone);
    EXPECT_THAT(logged_, HasSubstr("animation CSV , ID不连续，ID:5"));
    EXPECT_EQ(AnimationCsv::GetAnimCount(), 5);
    EXPECT_EQ(AnimationCsv::AnimSlotCount(), 5);
    EXPECT_EQ(AnimationCsv::GetStandAnimId(), 2);
    EXPECT_EQ(AnimationCsv::GetAnimIdByName("far"), 5);
    EXPECT_EQ(AnimationCsv::GetAnimIdByName("fly"), 0);
    EXPECT_EQ(AnimationCsv::GetAnimName(3), "run");
    EXPECT_EQ(AnimationCsv::GetAnimName(4), "");
    // The slots run from 0 to 4. Number 5 has a row and is found by its name, but it lies past the
    // slots and gives stand, just as 0 and -1 do.
    for (int outside : {0, -1, 5}) EXPECT_EQ(AnimationCsv::GetAnimName(outside), "stand");
    EXPECT_TRUE(AnimationCsv::GetAnimFlagByName("stand"));
    // Number 1 has flag 0, 4 has no row, and 5 is past the slots in spite of its flag of 1.
    for (int plain : {-1, 0, 1, 4, 5, 6}) EXPECT_FALSE(AnimationCsv::GetAnimFlag(plain)) << plain;

    // A new table on its way leaves the old one in use; then names are new, and numbers keep their slots.
    AnimationCsv next;
    next.ClearTable();
    EXPECT_EQ(AnimationCsv::GetAnimIdByName("run"), 3);
    std::string rows;
    for (int id = 1; id < 9; ++id) rows += "," + std::to_string(id) + ",a" + std::to_string(id) + ",1\n";
    next.LoadFromText(kAnimationHead + rows);
    // Eight rows give a count of 9, but the slots stay at the 5 of the first load, so 3 is still
    // run and 7 has no slot.
    EXPECT_EQ(AnimationCsv::GetAnimCount(), 9);
    EXPECT_EQ(AnimationCsv::AnimSlotCount(), 5);
    EXPECT_EQ(AnimationCsv::GetAnimIdByName("run"), 0);
    EXPECT_EQ(AnimationCsv::GetAnimName(3), "run");
    EXPECT_FALSE(AnimationCsv::GetAnimFlag(7));
    next.ReleaseData(true);
    EXPECT_EQ(next.GetRowCount(), 8);

    // The length of an animation is in its record: 500 of a second's thousandths, of animation 3, 1 and 2.
    for (auto [id, animation] : {std::pair(1050, 2), {1051, 1}, {1052, 2}})
        Add(id, nullptr, "", ResType::eAnim)->m_ResExr = animation << 24 | 500;
    // Animation 2 is stand, whose flag is set, so its length is given as 10,000,000 and not as 500
    // / 1000 = 0.5. Animation 1 keeps flag 0 from the first table and gives 0.5. The raw length of
    // 1052 passes over the flag, but 1050 was first asked through GetAnimLength and that answer is
    // kept, so the order of these calls matters. 1053 has no record and gives 0.
    EXPECT_EQ(AnimResource::GetAnimLength(1050), 10'000'000);
    EXPECT_EQ(AnimResource::GetAnimLength(1051), 0.5f);
    EXPECT_EQ(AnimResource::GetRawAnimLength(1052), 0.5f);
    EXPECT_EQ(AnimResource::GetRawAnimLength(1050), 10'000'000) << "what was said first stays";
    EXPECT_EQ(AnimResource::GetAnimLength(1053), 0);
}

}  // namespace
}  // namespace resource
