/*
 * Checks how many small quads are kept and drawn together: records in pools, shadows, pictures and
 * things on the ground. The first tests look at the pools alone, without a window. Those with
 * QuadsTest change quads through the manager and then call Draw, which lets the manager prepare
 * its meshes before a frame is run and captured, and See turns chosen pixels into letters. Things
 * on the ground have batches of their own, which need UpdateBatches before Take.
 */
#include <gmock/gmock.h>

#include "core/questions/SceneProxy.h"
#include "engine/render/MeshRenderer.h"
#include "object/info/ObjectConfig.h"
#include "object/quads/CombineObjectManager.h"
#include "object/quads/WorldPicture.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/Types.h"
#include "script/calls/PickResultVo.h"

namespace object {
namespace {

using core::CombineType;
using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(CombineRecordTest, AQuadThatWaitsTakesThePlaceThatIsFreed) {
    SlotRecordPool pool(3);
    // The pool has three places, so ids 3 and 4 are given out but have to wait.
    for (int id : {0, 1, 2, 3, 4}) EXPECT_EQ(pool.Allocate(), id);
    pool.GetRecord(3)->rect.x = 33;
    pool.GetRecord(4)->rect.x = 44;
    EXPECT_EQ(pool.GetRecords().size(), 3u);
    // Id 3 moves into place 1, while 4 goes on waiting. The id stays valid across the move, as the
    // next write through it shows.
    EXPECT_TRUE(pool.Free(1));
    EXPECT_EQ(pool.GetRecords()[1]->rect.x, 33) << "the one that waits longest";
    pool.GetRecord(3)->rect.x = 34;
    EXPECT_EQ(pool.GetRecords()[1]->rect.x, 34);
    // Frees the one that still waits, so nobody is left to follow when 3 goes. Place 1 is then
    // blank, with x at 0.
    EXPECT_TRUE(pool.Free(4));
    EXPECT_TRUE(pool.Free(3));
    EXPECT_EQ(pool.GetRecords()[1]->rect.x, 0);
    core::LogLines log;
    EXPECT_FALSE(pool.Free(3));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("找不到对应ID:的数据3")));
    // The ids were freed in the order 1, 4, 3, and the latest is used first.
    EXPECT_EQ(pool.Allocate(), 3) << "the number that was freed last";
}

TEST(CombineRecordTest, OthersAreDrawnInTheOrderInWhichTheyCame) {
    OrderedRecordPool pool;
    for (int id : {0, 1, 2}) EXPECT_EQ(pool.Allocate(), id);
    // These pointers are taken before a record is freed and must stay good after it.
    CombineRecord *first = pool.GetRecord(0), *last = pool.GetRecord(2);
    pool.GetRecord(1)->color.x = 0;
    pool.Free(1);
    EXPECT_THAT(pool.GetRecords(), ElementsAre(first, last));
    // Unlike in the other pool, the freed number 1 isn't used again.
    EXPECT_EQ(pool.Allocate(), 3);
    // A new record starts with 1, whatever the freed one was set to.
    EXPECT_EQ(pool.GetRecord(3)->color.x, 1);
}

class QuadsTest : public WorldPicture {
protected:
    QuadsTest() { resource::RegisterTemplateTypes(); }
    // The flag is static and would outlive the test that sets it.
    ~QuadsTest() override { ObjectConfig::s_bBottomShadowAlways = false; }

    void Draw(const char* name) {
        // Has to come before the frame, so that changes since the last one are in the picture.
        manager.PrepareRender();
        Take(name);
    }
    /// A model that shows two of the hundred copies.
    static engine::Node& CrateModel() {
        auto* mesh = engine::Create<engine::Mesh>();
        std::vector<Vector3> corners;
        std::vector<engine::Vector2> numbers;
        std::vector<int> triangles;
        // The copies lie on top of each other, and only the number in the third UV channel tells
        // one from the next, for the shader to place it. Copy 2 has the corners 8 to 11 and the
        // triangles 8, 9, 10 and 8, 10, 11.
        for (int copy = 0; copy < DropItemBatch::MaxCount; ++copy) {
            for (int corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(copy * 4 + corner);
            for (Vector3 corner : {Vector3{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}}) {
                corners.push_back(corner);
                numbers.push_back({static_cast<float>(copy), 0});
            }
        }
        mesh->SetVertices(corners);
        mesh->SetUV(2, numbers);
        mesh->SetTriangles(triangles);
        auto* material = engine::Create<engine::Material>(engine::Shader::Find("Hidden/merge/static/drops"));
        auto* node = engine::Create<engine::Node>("crate");
        node->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
        node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
        return *node;
    }

    CombineObjectManager manager;
};

TEST_F(QuadsTest, ShadowsLieUnderTheFigures) {
    core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWebGLWindows);  // without bundles
    const core::Bytes blob = engine::Picture::EncodePng(1, 1, std::vector{engine::Color32(255, 0, 0, 255)});
    resource::s_files[Add(4, nullptr, "", resource::ResType::eTex)->GetFullUrl()] =
        resource::Written([&](auto& stream) { resource::TextureLoader::Write(stream, {.pixels = blob}); });
    // Looks straight down from 10 units up, so x runs to the right and z upwards in the picture.
    LookFrom({0, 10, 0}, {90, 0, 0});
    auto& blobs = core::Ask<BlobShadows>();
    EXPECT_EQ(blobs.Add({}, 1), 0) << "nobody has asked for shadows yet";
    DisplayObjectManager::ShowBlobShadows(true);
    // At 20 pixels a unit from the middle (160, 90), the first lies at (80, 130) and the second at
    // (240, 50).
    const int first = blobs.Add({-4, 2}, 1), second = blobs.Add({4, -2}, 2);
    EXPECT_EQ(CombineObjectManager::GetCombineType(first), CombineType::eCT_Shadow);
    EXPECT_EQ(CombineObjectManager::GetCombineIndex(second), 1);
    manager.PrepareRender();
    // A reference of the test's own to the shadow's picture, to know when it has been loaded.
    resource::ResourceRef texture;
    texture.Load({.id = 4});
    ASSERT_TRUE(StepUntil([&] { return texture.IsThere(); }));
    Draw("shadows-hidden");
    EXPECT_EQ(See({{80, 130}, {240, 50}}), "..") << "no scene has a ground";
    ObjectConfig::s_bBottomShadowAlways = true;
    Draw("shadows");
    // The looks 15 pixels above the centres tell the sizes apart: a shadow of size 1 doesn't reach
    // that far, one of size 2 does.
    EXPECT_EQ(See({{80, 130}, {80, 145}, {240, 50}, {240, 65}}), "r.rr");
    blobs.Move(first, {0, 0}, 1);
    blobs.Remove(second);
    Draw("shadows-moved");
    EXPECT_EQ(See({{80, 130}, {160, 90}, {240, 50}}), ".r.");
    manager.SetVisibleByType(CombineType::eCT_Shadow, false);
    Draw("shadows-off");
    EXPECT_EQ(See({{160, 90}}), ".");
    DisplayObjectManager::ShowBlobShadows(false);
    // The shadows have been switched off, so this id is out of date. The call has to put up with
    // it, and Add gives 0 again.
    blobs.Move(first, {}, 1);
    EXPECT_EQ(blobs.Add({}, 1), 0);
}

TEST_F(QuadsTest, PicturesOfOneTextureTakeACallForEachEighty) {
    auto item = std::make_shared<ImageCombineItem>(CombineType::eCT_ImageTrans);
    // 1 means taken. A second item of the same type is turned down with 0.
    EXPECT_EQ(manager.AddCombineItem(item), 1);
    EXPECT_EQ(manager.AddCombineItem(std::make_shared<ImageCombineItem>(CombineType::eCT_ImageTrans)), 0);
    auto* look = engine::Create<engine::Material>(engine::Shader::Find("tessark/2d/sprite"));
    look->SetMainTexture(Filled(engine::Color32(255, 255, 255, 255)));
    item->SetTexture(look);
    std::vector<int> ids;
    for (int i = 0; i < 81; ++i) {
        // The columns are 2/9 apart and none covers x = 0. The division of i by 9 is one of
        // floats, so y rises a little with each picture instead of row by row.
        const float x = static_cast<float>(i % 9) / 4.5f - 1, y = static_cast<float>(i) / 9 / 4.5f - 1;
        ids.push_back(manager.CreateCombineObject(CombineType::eCT_ImageTrans, x, y, 0.1f, 0.1f));
    }
    // Puts the 81st picture over the free middle, and the next line tints it red. It is the one
    // picture on the second sheet, so red there shows that this sheet is drawn too.
    EXPECT_TRUE(manager.SetCombineRect(ids[80], -0.05f, 0.05f, 0.1f, 0.1f));
    EXPECT_TRUE(manager.SetCombineParamB(ids[80], 1, 0, 0, 1));
    Draw("pictures");
    EXPECT_EQ(item->SheetCount(), 2);
    EXPECT_EQ(See({{160, 90}}), "r");
    for (int id : ids) manager.DeleteCombineObject(id);
    // An id that has been deleted is refused.
    EXPECT_FALSE(manager.SetCombinePos(ids[80], 0, 0));
    Draw("pictures-gone");
    EXPECT_EQ(item->SheetCount(), 0);
    EXPECT_EQ(See({{160, 90}}), ".");
}

TEST_F(QuadsTest, SinglePicturesHaveTexturesOfTheirOwn) {
    const int red = manager.CreateTextureObject(Filled(engine::Color32(255, 0, 0, 255)));
    const int green = manager.CreateTextureObject(Filled(engine::Color32(0, 255, 0, 255)), 1);
    // The part above 400,000,000 is the index, and red has index 0.
    EXPECT_EQ(green, 400'000'001);
    // Places run from -1 to 1 across the window, so red fills the lower left quarter and green the
    // upper right one. Both looks below are at the middle of a quarter.
    manager.SetCombineRect(red, -1, -1, 1, 1);
    manager.SetCombineRect(green, 0, 0, 1, 1);
    Draw("singles");
    EXPECT_EQ(See({{80, 45}, {240, 135}}), "rg");
    manager.SetVisibleByType(CombineType::eCT_Object, false);
    Draw("singles-hidden");
    EXPECT_EQ(See({{80, 45}, {240, 135}}), ".g") << "the second one is its caller's";
    manager.DeleteCombineObject(red);
    // The number that was freed is given again, and a null texture is accepted.
    EXPECT_EQ(manager.CreateTextureObject(nullptr), red);
    core::LogLines log;
    EXPECT_FALSE(manager.SetCombinePos(400'000'007, 0, 0));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("ui对象不存在，7")));
    // None of these was given out: one is negative, one lies below the range of single pictures
    // and one above it.
    for (int unknown : {-1, 7, 600'000'000}) {
        EXPECT_FALSE(manager.SetCombinePos(unknown, 0, 0));
        manager.SetCombineVisible(unknown, false);
        manager.DeleteCombineObject(unknown);
    }
}

TEST_F(QuadsTest, ThingsOnTheGroundShareOneMesh) {
    DropItemCreator crates;
    std::vector<std::shared_ptr<DropItem>> items;
    // A batch holds 100, so the last item opens a second one.
    for (int id = 0; id < 101; ++id) items.push_back(crates.CreateItem(id + 1000));
    items[0]->SetPosition({-4, 0, 0});
    crates.UpdateBatches();
    crates.SetModel(CrateModel());  // what was laid before is seen as well
    items[100]->SetPosition({4, 0, 0});
    items[100]->SetScale(2);
    for (int i = 1; i < 100; ++i) items[static_cast<std::size_t>(i)]->SetPosition({0, 3, 0});
    crates.UpdateBatches();
    Take("crates");
    // Half a crate is 10 pixels, so 15 beside the first shows nothing. The one with scale 2
    // reaches 20 and is still seen there. The rest are piled up at (160, 150), and the middle
    // stays empty.
    EXPECT_EQ(See({{80, 90}, {95, 90}, {240, 90}, {255, 90}, {160, 150}, {160, 90}}), "w.www.");
    // One call for each batch, however few items are in the second.
    EXPECT_EQ(engine::Frame::Costs().drawCalls, 2);

    // The place that was freed is the next one's, and a second release doesn't give it to two.
    const std::shared_ptr<DropItem> before = items[50];
    before->Release();
    before->Release();
    EXPECT_EQ(before->ID(), -1);
    EXPECT_EQ(crates.CreateItem(7)->Index(), 50);
    // The 101st item has place 0 there.
    EXPECT_EQ(crates.CreateItem(8)->Index(), 1) << "of the second hundred";
}

TEST_F(QuadsTest, TheStartLoadsTheModelOfThingsOnTheGroundAndTapsFindThem) {
    EXPECT_EQ(DropMergeManager::background(), nullptr);
    AddModel(19, "merge_dropitem");
    core::Ask<client::DropMerge>().LoadDropMergeRes();
    // The creator is there as soon as loading starts, and items can be made before the model has
    // arrived.
    DropItemCreator& creator = *DropMergeManager::background();
    const auto coin = creator.CreateItem(3), cask = creator.CreateItem(4);
    EXPECT_EQ(coin->ID(), 3);
    EXPECT_EQ(coin->Position(), Vector3());

    // A tap finds them, the nearest first.
    const auto tap = [&](int x) {
        // Taps in the middle row, with x in pixels.
        objects->PickAt(core::WorldType::eTrueWorld, {1.0f * x, 90, 0});
        std::vector<int> found;
        for (const auto& item : objects->GetLastPickResult().m_items) {
            const auto picked = std::dynamic_pointer_cast<script::PickResultVo>(item->PickResultObj.AsRecord());
            EXPECT_EQ(picked->type, script::PickResultVo::eDropItem);
            EXPECT_EQ(picked->pos, (picked->id == 3 ? coin : cask)->Position());
            found.push_back(picked->id);
        }
        return found;
    };
    coin->SetPosition({4, 0, 0});
    cask->SetPosition({5, 0, -2});
    cask->SetScale(3);
    // Nothing can be hit before the model is loaded, so this taps once a frame until something
    // answers.
    EXPECT_TRUE(FramesUntil([&] { return !tap(160 + 4 * 20).empty(); }));
    // Pixel 240 is x = 4. The cask, three units wide around 5, covers it too and stands two units
    // nearer to the camera, so it comes first. At x = 6 the cask is alone, and at 0 there is
    // nothing.
    EXPECT_THAT(tap(160 + 4 * 20), ElementsAre(4, 3));
    EXPECT_THAT(tap(160 + 6 * 20), ElementsAre(4));
    EXPECT_THAT(tap(160), ElementsAre());
    creator.SetRotation(engine::Quaternion::Euler({0, 0, 45}));
    cask->Release();
    // 13 pixels from the coin's middle is beyond its side, at 10, but within its corner when
    // turned by 45 degrees, at about 14. The hit thus needs the rotation, and the released cask
    // must be gone.
    EXPECT_THAT(tap(160 + 4 * 20 + 13), ElementsAre(3)) << "its corner";
}

}  // namespace
}  // namespace object
