/*
 * Feeds hand-made byte streams to the loaders of meshes, bones, textures, materials and fonts, and
 * checks the objects that come out. Some streams are put together from helpers such as Int, Text
 * and Floats, others come from a loader's own Write, so reading and writing are held against one
 * another. A loader gets its stream when it is made, ParseStep runs until it returns true, and
 * then the object is fetched; meshes need BuildMesh in between. Bad data shows as an exception or
 * as IsVaild turning false.
 */
#include <functional>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/kinds/BoneLoader.h"
#include "resource/kinds/FontLoaders.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/kinds/Stored.h"
#include "resource/kinds/TextureLoader.h"

namespace resource {
namespace {

using engine::BoneWeight;
using engine::Color;
using engine::Handle;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;
using testing::HasSubstr;

class Loaders : public testing::Test {
protected:
    Loaders() { core::GameConfig::SetUseDevelop(false); }
    // The listener writes into logged_ through this, so it is removed here, before the members are
    // destroyed.
    ~Loaders() override {
        engine::Log::RemoveListener(listener_);
        engine::ObjectStore::Clear();
    }

    FakeRegistries registries_;
    std::string logged_;
    int listener_ =
        engine::Log::AddListener([this](const engine::Log::Message& message) { logged_ += message.text + "\n"; });
};

// Calls ParseStep until it returns true and counts that last call too, so a loader that is done at
// once gives 1.
int StepsOf(TokenStreamLoader& loader) {
    int steps = 1;
    while (!loader.ParseStep(0, 0)) ++steps;
    return steps;
}

/// A triangle with everything that a mesh can have.
core::Bytes StoredMesh() {
    // Two matrices of 16 floats, row by row. The fourth number of the first three rows is the
    // translation, so pose 1 moves the origin to (5, 6, 7).
    core::Bytes poses = Int(253) + Int(2);
    for (int pose = 0; pose < 2; ++pose) poses = poses + Floats({1, 0, 0, 5, 0, 1, 0, 6, 0, 0, 1, 7, 0, 0, 0, 1});
    // The floats after 222 are the largest corner and then the smallest: (4, 4, 4) and (-2, 0, 0)
    // give the centre (1, 2, 2) and half size (3, 2, 2) expected of the bounds. In the bone
    // weights a byte leads the pairs of index and weight of a vertex; 3, binary 11, goes with two
    // pairs, so it is no plain count.
    return Int(16) + Int(1) + Int(221) + Text("wing") + Int(222) + Floats({4, 4, 4}) + Floats({-2, 0, 0}) + Int(223) +
           data::Bytes({0, 1, 1, 1, 1, 1, 1, 9, 9}) + Int(250) + Int(3) + Floats({0, 0, 0, 0, 1, 0, 1, 0, 0}) +
           Floats({0, 0, 1, 0, 0, 1, 0, 0, 1}) + Floats({0, 0, 0, 1, 1, 0}) + Floats({2, 2, 2, 2, 2, 2}) +
           Floats({3, 3, 3, 3, 3, 3}) + data::Bytes({1}) + Short(1) + Floats({1}) + data::Bytes({3}) + Short(0) +
           Floats({0.25f}) + Short(1) + Floats({0.75f}) + data::Bytes({1}) + Short(0) + Floats({1}) +
           Floats({1, 0, 0, 1, 0, 1, 0, 1, 0, 0, 1, 1}) + Int(251) + Int(3) + Short(0) + Short(1) + Short(2) + poses +
           Int(399);
}

// The second round reads what MeshLoader::Write made of the first round's mesh, so the same
// expectations cover the hand-made bytes and the writer.
TEST_F(Loaders, MeshesComeAsTheyAreStored) {
    core::Bytes bytes = StoredMesh();
    for (int time = 0; time < 2; ++time) {
        MeshLoader loader("wing", StreamOf(bytes), true);
        ASSERT_TRUE(loader.ParseStep(0, 0));
        EXPECT_FALSE(loader.GetMesh());
        loader.BuildMesh();
        const Handle<engine::Mesh> mesh = loader.GetMesh();
        ASSERT_TRUE(mesh);
        EXPECT_EQ(mesh->name, "wing");
        EXPECT_THAT(mesh->Vertices(), ElementsAre(Vector3{0, 0, 0}, Vector3{0, 1, 0}, Vector3{1, 0, 0}));
        EXPECT_EQ(mesh->Normals()[2], (Vector3{0, 0, 1}));
        EXPECT_THAT(mesh->UV(0), ElementsAre(Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 0}));
        EXPECT_EQ(mesh->UV(1)[0], (Vector2{2, 2}));
        EXPECT_EQ(mesh->UV(2)[0], (Vector2{3, 3}));
        EXPECT_EQ(mesh->Colors()[1], (Color{0, 1, 0, 1}));
        EXPECT_THAT(mesh->BoneWeights(),
                    ElementsAre(BoneWeight{{1}, {1}}, BoneWeight{{0, 1}, {0.25f, 0.75f}}, BoneWeight{{0}, {1}}));
        EXPECT_THAT(mesh->Triangles(), ElementsAre(0, 1, 2));
        ASSERT_EQ(mesh->BindPoses().size(), 2u);
        EXPECT_EQ(mesh->BindPoses()[1].MultiplyPoint3x4({}), (Vector3{5, 6, 7}));
        EXPECT_EQ(mesh->bounds, (engine::Bounds{{1, 2, 2}, {3, 2, 2}}));

        // Written before Destroy, because Destroy takes the mesh with it and leaves the handle
        // empty.
        bytes = Written([&](core::QelmarStream& stream) { MeshLoader::Write(stream, *mesh, true); });
        loader.Destroy();
        EXPECT_FALSE(mesh);
    }
}

// With false as its last argument a loader spreads a long list over several steps. 1500 vertices
// take two shares and the end, 3 steps, while 999 fit in one share. Poses need a second share at
// 64 but not at 62. 25 bones take three shares besides the version and the end, 5 steps in all.
TEST_F(Loaders, LongListsAreReadInShares) {
    auto mesh = [](core::Bytes list) { return std::make_shared<MeshLoader>("m", StreamOf(list + Int(399)), false); };
    auto bones = [](int count) {
        std::vector<BoneData> list(static_cast<std::size_t>(count));
        // A chain: bone 0 gets -1, the mark of a root, and the others hang on the bone before
        // them.
        for (int i = 0; i < count; ++i) list[static_cast<std::size_t>(i)].parent = i - 1;
        return std::make_shared<BoneLoader>(
            "b", StreamOf(Written([&](core::QelmarStream& stream) { BoneLoader::Write(stream, list); })), false);
    };
    struct Row {
        std::shared_ptr<TokenStreamLoader> loader;
        int steps;  ///< the end, and the version of bones, have one each
    };
    const Row rows[] = {
        {mesh(Int(250) + Int(1500) + core::Bytes(1500 * 12)), 3},
        {mesh(Int(250) + Int(999) + core::Bytes(999 * 12)), 2},
        {mesh(Int(253) + Int(64) + core::Bytes(64 * 64)), 3},
        {mesh(Int(253) + Int(62) + core::Bytes(62 * 64)), 2},
        {bones(25), 5},
        {bones(9), 3},
    };
    for (const Row& row : rows) {
        EXPECT_EQ(StepsOf(*row.loader), row.steps) << &row - rows;
        EXPECT_TRUE(row.loader->IsVaild());
    }
}

TEST_F(Loaders, BonesBecomeATreeOfNodes) {
    // The second three floats are the rotation's x, y and z divided by w. (0, 1, 0) therefore
    // means equal y and w, which is a turn of 90 degrees about the y axis.
    auto bone = [](const char* name, std::uint32_t parent, float x) {
        return Text(name) + Int(parent) + Floats({x, 0, 0}) + Floats({0, 1, 0}) + Floats({1, 1, 1});
    };
    const core::Bytes list = Int(1000) + Int(3);
    const core::Bytes matrix(64);
    // Hand is stored before its parent arm, so a parent may have a higher index than its child and
    // cannot be expected to be read already.
    const core::Bytes root = bone("root", ~0u, 1), hand = bone("hand", 2, 3), arm = bone("arm", 0, 2);
    // Version 2 stores a bone without a matrix, version 1 puts 64 more bytes after it; both must
    // give the same tree.
    for (const core::Bytes& bytes :
         {Int(16) + Int(2) + list + root + hand + arm + Int(1099),
          Int(16) + Int(1) + list + root + matrix + hand + matrix + arm + matrix + Int(1099)}) {
        BoneLoader loader("bones", StreamOf(bytes), true);
        ASSERT_TRUE(loader.ParseStep(0, 0));
        ASSERT_TRUE(loader.GetBoneTree());
        EXPECT_EQ(loader.BoneNum(), 3);

        auto* node = engine::Create<engine::Node>("bip001");
        // The table keeps the order of the stored list, not of the tree, so index 1 is hand. The
        // root bone becomes the given node itself and has an empty path, which is why arm is found
        // directly under bip001.
        std::shared_ptr<BoneTable> table = loader.GetBoneTree()->Instantiate(*node);
        EXPECT_THAT(table->paths, ElementsAre("", "|arm|hand", "|arm"));
        engine::Transform* found = node->GetTransform().Find("arm/hand");
        ASSERT_TRUE(found);
        EXPECT_EQ(table->transforms[1].Get(), found);
        EXPECT_EQ(table->instanceIds[1], found->GetInstanceID());
        EXPECT_EQ(found->LocalPosition(), (Vector3{3, 0, 0}));
        EXPECT_NEAR(found->LocalRotation().EulerAngles().y, 90, 0.01f);
    }
    // Bones that are no way to a root, and half a turn, which has no w to divide by.
    for (std::uint32_t parent : {0u, 1u, 2u, 3u, 0x80000000u}) {
        // Bone a has parent 1, which is b. For b, 0 leads back to a, 1 is b itself, 2 leads back
        // through arm, 3 lies past the last of three bones, and 0x80000000 is negative as a signed
        // number without being -1.
        BoneLoader loader("bones", StreamOf(Int(16) + Int(2) + list + bone("a", 1, 0) + bone("b", parent, 0) + arm),
                          true);
        EXPECT_THROW(loader.ParseStep(0, 0), std::exception);
        EXPECT_FALSE(loader.GetBoneTree());
    }
    const std::vector<BoneData> turned(1);
    const_cast<BoneData&>(turned[0]).rotation = {0, 1, 0, 0};
    BoneLoader loader("b", StreamOf(Written([&](auto& stream) { BoneLoader::Write(stream, turned); })), true);
    loader.ParseStep(0, 0);
    // Here y / w would be 1 / 0, yet the half turn must come back from its stored form with y near
    // 1.
    EXPECT_NEAR(loader.GetBoneTree()->rootBone->rotation.y, 1, 1e-5f);
}

TEST_F(Loaders, TexturesComeInAnyOrder) {
    const core::Bytes header = Int(1201) + Text("leaf") + Int(2) + Int(1) + data::Bytes({0}) + Int(5) + Int(2) +
                               Int(4) + Int(3),
                      pixels = Int(1200) + Int(8) + data::Bytes({1, 2, 3, 4, 5, 6, 7, 8});
    // With the pixels first, their size and format are not known yet when they are read, so they
    // have to be kept until the header has come.
    for (const core::Bytes& bytes : {header + pixels + Int(1299), pixels + header + Int(1299)}) {
        TextureLoader loader("leaf", StreamOf(bytes), 7);
        ASSERT_TRUE(loader.ParseStep(0, 0));
        const Handle<engine::Texture2D> texture = loader.GetTexture();
        ASSERT_TRUE(texture);
        EXPECT_EQ(texture->name, "leaf");
        EXPECT_EQ(texture->GetPixel(1, 0), (engine::Color32{5, 6, 7, 8}));
        EXPECT_EQ(texture->wrapMode, engine::WrapMode::Clamp);
        EXPECT_EQ(texture->filterMode, engine::FilterMode::Bilinear);
        EXPECT_EQ(texture->anisoLevel, 3);
        EXPECT_EQ(loader.GetTexture(), texture);

        // Read back with other modes, so that a loader which gave Clamp and Bilinear to whatever
        // it read would fail here.
        StoredTexture again = StoredTexture::Of(*texture);
        again.wrap = engine::WrapMode::Repeat;
        again.filter = engine::FilterMode::Point;
        TextureLoader second("", StreamOf(Written([&](auto& stream) { TextureLoader::Write(stream, again); })), 8);
        second.ParseStep(0, 0);
        EXPECT_EQ(second.GetTexture()->wrapMode, engine::WrapMode::Repeat);
        EXPECT_EQ(second.GetTexture()->filterMode, engine::FilterMode::Point);
        EXPECT_EQ(second.GetTexture()->GetPixel(0, 0), (engine::Color32{1, 2, 3, 4}));
        loader.Destroy();
        EXPECT_FALSE(texture);
    }
    // Sizes that would take all memory, and unknown formats.
    for (StoredTexture bad :
         {StoredTexture{.name = "a", .width = 60000, .height = 60000, .format = engine::TextureFormat::Rgba32},
          StoredTexture{.name = "b", .width = 1 << 30, .height = 1 << 30, .format = engine::TextureFormat::Alpha8},
          StoredTexture{.name = "c", .width = 1, .height = 1, .pixels = core::Bytes(4)}}) {
        // 60000 * 60000 * 4 is 14,400,000,000 bytes and 2^30 * 2^30 is 2^60, both too large for 32
        // bits; the second would wrap to 0 there and agree with its empty pixel list. ParseStep
        // still returns true, since the load is over, and IsVaild tells that it failed.
        TextureLoader loader("bad", StreamOf(Written([&](auto& stream) { TextureLoader::Write(stream, bad); })), 9);
        EXPECT_TRUE(loader.ParseStep(0, 0));
        EXPECT_FALSE(loader.GetTexture());
        EXPECT_FALSE(loader.IsVaild());
    }
    EXPECT_THAT(logged_, HasSubstr("an error occur in loading texture :"));
}

// What stands before the properties, up to the render queue of 2450. The extra byte exists from
// version 2 on; in a version 1 stream it would shift all that follows by one.
core::Bytes MaterialHead(int version, std::uint32_t shader = FakeRegistries::kShader) {
    return Int(16) + Int(static_cast<std::uint32_t>(version)) + Int(1100) + Text("bark") + Int(shader) +
           (version > 1 ? data::Bytes({1}) : core::Bytes()) + Int(2450);
}

TEST_F(Loaders, MaterialsTakeTheirTexturesFromAList) {
    const Handle<engine::Texture> own = engine::Create<engine::Texture2D>();
    const auto textures = std::make_shared<TexturedMaterialLoader::Textures>(1, own);
    auto texture = [](std::uint32_t key, std::uint32_t index) {
        return Int(key) + Int(2) + Floats({2, 3, 0.5f, 0.25f}) + Int(index);
    };
    const core::Bytes color = Int(FakeRegistries::kColorKey) + Int(0) + Floats({1, 2, 3, 4});
    struct Row {
        std::uint32_t index;
        Handle<engine::Texture> expected;
        const char* log;
    };
    // Index ~0u gives the pink texture in silence. Index 1 is just past the list of one texture
    // and gives the pink one with a message.
    for (const Row& row :
         {Row{0, own, ""}, Row{~0u, registries_.pink, ""}, Row{1, registries_.pink, "的纹理1找不到"}}) {
        logged_.clear();
        const core::Bytes bytes = MaterialHead(3) + Int(4) + Int(99) + Int(1) + Floats({9}) + texture(99, 0) +
                                  texture(FakeRegistries::kTextureKey, row.index) + color + Int(1199);
        TexturedMaterialLoader loader("bark", StreamOf(bytes), false, textures);
        // Four properties take four steps; the other three match the tokens 16, 1100 and 1199
        // around them.
        EXPECT_EQ(StepsOf(loader), 7) << "one for each property";
        ASSERT_TRUE(loader.IsVaild());
        const Handle<engine::Material> material = loader.GetMaterial();
        EXPECT_EQ(material->name, "bark");
        EXPECT_EQ(material->RenderQueue(), 2450);
        EXPECT_FALSE(material->IsPassEnabled("Vertex"));
        EXPECT_EQ(material->MainTexture(), row.expected.Get());
        EXPECT_EQ(material->GetTextureScale("_MainTex"), (Vector2{2, 3}));
        EXPECT_EQ(material->GetTextureOffset("_MainTex"), (Vector2{0.5f, 0.25f}));
        EXPECT_EQ(material->GetVector("_Color"), (Vector4{1, 2, 3, 4}));
        EXPECT_THAT(logged_, HasSubstr(row.log));
        // HasSubstr accepts whatever was logged when the row expects no text, so this line is what
        // catches an unwanted message.
        EXPECT_EQ(logged_.empty(), !*row.log);
        loader.Destroy();
        EXPECT_FALSE(material);
    }

    // In old files the texture stands in the material, or none does.
    const StoredTexture leaf{
        .name = "leaf", .width = 1, .height = 1, .format = engine::TextureFormat::Rgba32, .pixels = core::Bytes(4)};
    // Version 1 has a byte where later ones have an index: 1 is followed by a whole stored
    // texture, 0 by nothing. No list is needed, so nullptr is passed.
    const core::Bytes old = MaterialHead(1) + Int(1) + Int(FakeRegistries::kTextureKey) + Int(2) + Floats({1, 1, 0, 0});
    TexturedMaterialLoader with(
        "old", StreamOf(old + data::Bytes({1}) + Written([&](auto& s) { TextureLoader::Write(s, leaf); }) + Int(1199)),
        true, nullptr);
    ASSERT_TRUE(with.ParseStep(0, 0) && with.IsVaild());
    EXPECT_EQ(with.GetMaterial()->MainTexture()->name, "leaf");
    EXPECT_FALSE(with.GetMaterial()->IsPassEnabled("Vertex")) << "the shader has a pass for shadows";
    TexturedMaterialLoader without("old", StreamOf(old + data::Bytes({0}) + Int(1199)), true, nullptr);
    without.ParseStep(0, 0);
    EXPECT_EQ(without.GetMaterial()->MainTexture(), registries_.pink.Get());

    for (const auto& [bytes, log] :
         {std::pair(MaterialHead(3, 6), "错误的shaderid 6 资源bad"),
          {MaterialHead(3) + Int(1) + Int(99) + Int(11) + Int(0), "无法识别的材质属性0 资源bad"},
          {Int(5) + Int(1199), "未知Token5 资源bad"}}) {
        // These loads end with a message and IsVaild false, not with an exception. logged_ is not
        // cleared between the rows, which works because the expected texts differ.
        TexturedMaterialLoader loader("bad", StreamOf(bytes), true, nullptr);
        EXPECT_TRUE(loader.ParseStep(0, 0));
        EXPECT_FALSE(loader.IsVaild());
        EXPECT_THAT(logged_, HasSubstr(log));
    }
}

core::Bytes StoredFonts() {
    // Style and advance come first, then three numbers that are not checked, then maxX, maxY, minX
    // and minY.
    const core::Bytes numbers = Int(4) + Int(10) + Int(1) + Int(1) + Int(1) + Int(7) + Int(8) + Int(2) + Int(3);
    // Of the eight floats the second pair, (0.5, 1), is the top right corner in the picture. The
    // picture is a complete texture stream with its own end, and 1399 then closes the whole.
    return Int(1) + Int(1) + Text("Song") + Int(20) + Text("all") + Int(1) + Text("Hei") + Int(1) + Text("字") +
           Int(0x5B57) + numbers + data::Bytes({0}) + Floats({0, 0, 0.5f, 1, 9, 9, 9, 9}) + Written([](auto& stream) {
               TextureLoader::Write(stream, {.name = "sheet",
                                             .width = 1,
                                             .height = 1,
                                             .format = engine::TextureFormat::Alpha8,
                                             .pixels = core::Bytes(1)});
           }) +
           Int(1399);
}

TEST_F(Loaders, FontsComeAsPicturesOfTheirCharacters) {
    CachedFontLoader loader("font", StreamOf(StoredFonts()), 61);
    ASSERT_TRUE(loader.ParseStep(0, 0));
    ASSERT_EQ(loader.Fonts().size(), 1u);
    const CachedFontInfo& font = *loader.Fonts()[0];
    EXPECT_TRUE(font.Matches("Hei", 20));
    EXPECT_FALSE(font.Matches("Kai", 20));
    ASSERT_EQ(font.characterInfos.size(), 1u);
    const engine::CharacterInfo& info = font.characterInfos[0];
    EXPECT_EQ(info.index, U'字');
    EXPECT_EQ(info.style, engine::FontStyle::Normal) << "style 4 is none";
    EXPECT_THAT((std::vector{info.advance, info.maxX, info.maxY, info.minX, info.minY}), ElementsAre(10, 7, 8, 2, 3));
    EXPECT_EQ(info.uvTopRight, (Vector2{0.5f, 1}));
    EXPECT_EQ(font.texture->name, "sheet");

    FontListLoader list(
        "list", StreamOf(Int(1) + Int(1) + Text("Song") + Int(18) + Int(1) + Text("Hei") + Text("字") + Int(1399)));
    ASSERT_TRUE(list.ParseStep(0, 0));
    ASSERT_EQ(list.GetFontList().size(), 1u);
    EXPECT_EQ(list.GetFontList()[0]->characters, "字");
    EXPECT_THAT(list.GetFontList()[0]->aliasNames, ElementsAre("Hei"));
}

TEST_F(Loaders, BrokenFilesEndTheirLoadAndNothingElse) {
    struct Format {
        const char* name;
        core::Bytes bytes;
        /// False for a loader that found the data bad.
        std::function<bool(StreamPtr)> load;
    };
    // Asks IsVaild again after take, so data that is found bad only while the object is made
    // counts as a failure too. Exceptions pass through to the caller.
    auto run = [](auto loader, auto take) {
        loader->ParseStep(0, 0);
        if (loader->IsVaild()) take(*loader);
        return loader->IsVaild();
    };
    const std::vector<BoneData> bones(3);
    const Format formats[] = {
        {"mesh", StoredMesh(),
         [&](StreamPtr stream) {
             return run(std::make_shared<MeshLoader>("m", stream, true),
                        [](MeshLoader& loader) { loader.BuildMesh(); });
         }},
        {"bones", Written([&](auto& stream) { BoneLoader::Write(stream, bones); }),
         [&](StreamPtr stream) {
             return run(std::make_shared<BoneLoader>("b", stream, true), [](BoneLoader& loader) {
                 if (loader.GetBoneTree()) loader.GetBoneTree()->Instantiate(*engine::Create<engine::Node>());
             });
         }},
        {"fonts", StoredFonts(),
         [&](StreamPtr stream) {
             return run(std::make_shared<CachedFontLoader>("f", stream, 1), [](CachedFontLoader&) {});
         }},
        {"material", MaterialHead(3) + Int(1) + Int(1) + Int(0) + Floats({1, 2, 3, 4}) + Int(1199),
         [&](StreamPtr stream) {
             return run(std::make_shared<ResourceCollector>("m", stream), [](ResourceCollector&) {});
         }},
    };
    for (const Format& format : formats) {
        EXPECT_TRUE(format.load(StreamOf(format.bytes))) << format.name;
        // Cuts the data at every length short of the whole. A cut file must throw or be refused,
        // and a refusal is turned into a throw so that one macro covers both.
        for (std::size_t length = 0; length < format.bytes.size(); ++length)
            EXPECT_ANY_THROW({
                if (!format.load(StreamOf({format.bytes.begin(), format.bytes.begin() + length}))) throw length;
            }) << format.name
               << " of " << length;
        // Spoils one byte at a time. The load may succeed, be refused or throw a std::exception;
        // the test fails only if it crashes or throws something else.
        for (std::size_t place = 0; place < format.bytes.size(); ++place)
            for (std::uint8_t wrong : {0x00, 0x7F, 0xFF}) {
                core::Bytes bytes = format.bytes;
                bytes[place] = wrong;
                try {
                    format.load(StreamOf(bytes));
                } catch (const std::exception&) {
                }
            }
    }
}

}  // namespace
}  // namespace resource
