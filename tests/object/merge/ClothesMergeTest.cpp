/*
 * Checks that a figure whose clothes were joined into one mesh looks the same as it did in
 * separate pieces. The fixture turns merging on and gives the merge manager its turn from the
 * BeforeUpdate event, so that stepping the stage also drives the merges. Several tests take a
 * photo while the pieces are separate, wait with IsMerged, and compare a second photo with the
 * first. The others change, delete or spoil figures around a merge, and the last one drives a
 * manager of its own by hand to see in which order requests are served.
 */
#include <gmock/gmock.h>

#include "object/info/ObjectConfig.h"
#include "object/merge/EquipmentCombineManager.h"
#include "object/merge/Types.h"
#include "object/outfit/MaterialSwapObject3D.h"
#include "object/outfit/Wardrobe.h"
#include "render/graph/TextureManager.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object {
namespace {

using engine::Color32;
using testing::Contains;
using testing::HasSubstr;

class ClothesMergeTest : public Wardrobe {
protected:
    // The listener calls merges, which is a member with an initializer, so it already exists when
    // this body runs.
    ClothesMergeTest() {
        RegisterMergeTypes();
        ObjectConfig::s_bUseEquipCombine = true;
        listener = DisplayObjectManager::BeforeUpdate.Add(
            [this](float time, float deltaTime) { merges->SingletonUpdate(time, deltaTime); });
    }
    // The combine flag is static and would reach into other tests, so it is put back. The listener
    // holds this and has to go before merges is destroyed, which happens after this body; the
    // figures are therefore released while the manager still exists.
    ~ClothesMergeTest() override {
        ObjectConfig::s_bUseEquipCombine = false;
        DisplayObjectManager::BeforeUpdate.Remove(listener);
        objects->UnInitSingleton();
        engine::Frame::Clear();
    }

    /// A sailor, seen.
    std::shared_ptr<DisplayObject> Sailor() {
        const auto sailor = MakeNow(kSailor);
        sailor->SetEquip(kOilskin, 18, false);
        EXPECT_TRUE(IsDressed(*sailor));
        return sailor;
    }
    // The condition itself moves time on by 0.05 while the pieces are separate and then asks
    // again, so a merge that ends in that very step counts at once.
    bool IsMerged(const DisplayObject& object) {
        return StepUntil([&] {
            if (object.IsSeparateParts()) Step(0.05f);
            return !object.IsSeparateParts();
        });
    }
    /// The largest difference of a colour, of 255.
    static int Compare(engine::Texture2D* a, engine::Texture2D* b) {
        // Keeps the worst single channel instead of a sum: (200, 100, 50) against (198, 103, 50)
        // gives 3. Alpha is not compared.
        int most = 0;
        for (int y = 0; y < kHeight; ++y)
            for (int x = 0; x < kWidth; ++x) {
                const Color32 c = a->GetPixel(x, y), d = b->GetPixel(x, y);
                most = std::max({most, std::abs(c.r - d.r), std::abs(c.g - d.g), std::abs(c.b - d.b)});
            }
        return most;
    }
    // Counts live meshes and materials together, so a merge that leaves one of either behind
    // raises the number.
    static std::size_t CountLeft() {
        return engine::FindObjects<engine::Mesh>().size() + engine::FindObjects<engine::Material>().size();
    }

    render::TextureManager textures;
    std::unique_ptr<EquipmentCombineManager> merges = std::make_unique<EquipmentCombineManager>();
    int listener;
};

TEST_F(ClothesMergeTest, TheMergedCharacterLooksLikeTheSeparateOne) {
    const auto sailor = Sailor();
    sailor->SetVecColor(1, 0.8f, 0.9f);
    // Moves a bone before the photo, so the merged mesh has to follow the pose as well as the
    // tint.
    sailor->GetRootNode()->GetNode()->GetTransform().Find("bip001/arm")->SetLocalPosition({0, 0.3f, 0});
    engine::Texture2D* separate = Photo();
    ASSERT_TRUE(IsMerged(*sailor));
    EXPECT_LE(Compare(separate, Photo()), 4);
    Step();
    EXPECT_EQ(engine::Frame::Costs().drawCalls, 2) << "it and its shadow";

    // What is done to it later shows too, and new clothes at once.
    sailor->SetVecColor(0, 1, 0);
    // The tint has no red, so a pixel of the merged mesh must lose its red without a new merge.
    EXPECT_EQ(See(0.18f, 0.48f).r, 0);
    sailor->SetEquip(kOilskin, 21, false);
    EXPECT_TRUE(sailor->IsSeparateParts());
    // The photo is taken untinted, but the merge then runs under a green tint which is removed
    // afterwards. If the tint were baked into the merged result, the two photos would differ.
    sailor->ResetColor();
    separate = Photo();
    sailor->SetVecColor(0, 1, 0);
    ASSERT_TRUE(IsMerged(*sailor));
    sailor->ResetColor();
    EXPECT_LE(Compare(separate, Photo()), 4);
}

TEST_F(ClothesMergeTest, ClothesFollowTheBonesOfWhoWearsThem) {
    const auto sailor = MakeNow(kSailor);
    sailor->AttachByInfo(DisplayAttachInfo::Create(Part::eWeapon_r, kLantern));  // which has an "arm" too
    // The lantern must hang on the figure before the clothes come, so that two bones called "arm"
    // are there when the clothes look for theirs.
    ASSERT_TRUE(
        StepUntil([&] { return sailor->GetAttachFeature()->GetAttachedList(Part::eWeapon_r)[0]->IsAttached(); }));
    sailor->SetEquip(kOilskin, 18, false);
    ASSERT_TRUE(IsDressed(*sailor));
    engine::Texture2D* separate = Photo();
    ASSERT_TRUE(IsMerged(*sailor));
    EXPECT_LE(Compare(separate, Photo()), 4);
}

TEST_F(ClothesMergeTest, LargeBodiesHaveALayoutOfTheirOwn) {
    AddPerson(503, "pre_acrobat", {0.9f, 0.5f, 0.9f, 1}, false);
    // MakeNow(13) gets its model through this row: display id 13 leads to model 503.
    auto row = std::make_shared<ModelResInfo>();
    row->displayId = 13;
    row->modelResId = 503;
    TableOf<DisplayConfigTable>()->AddInfo(row);
    const auto acrobat = MakeNow(13);
    acrobat->SetEquip(kOilskin, 17, false);
    ASSERT_TRUE(IsDressed(*acrobat));
    engine::Texture2D* separate = Photo();
    ASSERT_TRUE(IsMerged(*acrobat));
    EXPECT_LE(Compare(separate, Photo()), 4);
}

TEST_F(ClothesMergeTest, LooksOfAMomentSurviveAMerge) {
    const auto sailor = Sailor();
    // The effect, the X-ray and the outline are set on the separate pieces, so the merge has to
    // carry them over to the new object.
    auto* chest = Clothes(*sailor).GetPartObject(Part::ePart_body);
    auto* effect = chest->AddComponent<render::PlayerEffectControl>();
    effect->SetColors(3, engine::kWhite, {1, 0, 0, 1}, {0, 0, 1, 1});
    sailor->SetXRayEnable(true);
    sailor->SetCastOutline(1, {1, 0, 0, 1}, {1, 0, 0, 1}, 30);
    auto& man = dynamic_cast<MaterialSwapObject3D&>(*sailor);
    ASSERT_TRUE(IsMerged(*sailor));
    // The same renderer is asked before and after the X-ray ends, which shows that its shader is
    // exchanged in place and no second merge is needed.
    auto* merged = Clothes(*sailor).GetMergedObject()->GetComponent<engine::SkinnedMeshRenderer>();
    EXPECT_EQ(merged->SharedMaterial()->GetShader()->name, "tessark/specific/zr/player_merge_x_ray");
    sailor->SetXRayEnable(false);
    EXPECT_EQ(merged->SharedMaterial()->GetShader()->name, "tessark/specific/zr/player_merge");

    // Pieces flash one by one.
    const Color32 before = See(0.18f, 0.18f);
    man.FlashPart(Part::ePart_body);
    Step(0.1f);
    EXPECT_EQ(See(-1.82f, 0.18f), (Color32{255, 255, 255, 255}));
    EXPECT_EQ(See(0.18f, 0.18f), before);
    // New clothes bring back the separate pieces in the middle of the flash, which has to go on
    // there until it ends by itself within the next twelve steps.
    sailor->SetEquip(kOilskin, 21, false);
    Step(0.1f);
    EXPECT_GT(See(-1.82f, 0.18f).b, 200) << "also while clothes change";
    Steps(12);
    EXPECT_NE(See(-1.82f, 0.18f), (Color32{255, 255, 255, 255}));
}

TEST_F(ClothesMergeTest, ChangesAndDeletionsDuringAMergeLeaveNothing) {
    Sailor();
    Steps(10);
    const auto sailor = Sailor();
    const std::size_t nodes = engine::FindObjects<engine::Node>().size();
    // At every moment of a merge.
    for (int frames = 0; frames < 14; ++frames) {
        const auto other = MakeNow(kSailor);
        other->SetEquip(kOilskin, 17, false);
        for (int i = 0; i < frames; ++i) Step(0.05f);
        other->SetEquip(frames % 2 ? kOilskin : 501, 17, false);
        if (frames % 3 == 0) Step(0.05f);
        objects->DeleteDisplayObject(other->GetDisplayHandle());
    }
    Steps(6);
    // The two sailors are what remains, so the tasks of the fourteen deleted figures must be gone.
    EXPECT_EQ(merges->TaskCount(), 2);
    EXPECT_TRUE(IsMerged(*sailor));
    EXPECT_LE(engine::FindObjects<engine::Node>().size(), nodes + 60) << "what sleeps in the cache";
    // Taken while the sailor is merged. After five more merges the number must be the same, so
    // each merge has to release what the one before it made.
    const std::size_t left = CountLeft();
    for (int i = 0; i < 5; ++i) {
        sailor->SetEquip(i % 2 ? kOilskin : 501, 17, false);
        EXPECT_TRUE(sailor->IsSeparateParts());
        ASSERT_TRUE(IsMerged(*sailor)) << i;
    }
    Step();
    EXPECT_EQ(CountLeft(), left);
    // Without a working manager new clothes must still appear, just in separate pieces. The
    // listener goes on calling the manager meanwhile.
    merges->UnInitSingleton();
    sailor->SetEquip(kOilskin, 17, false);
    Steps(6);
    EXPECT_TRUE(sailor->IsSeparateParts());
    EXPECT_TRUE(sailor->IsShowing());
}

TEST_F(ClothesMergeTest, WhatCantBeMergedShowsItsPieces) {
    core::LogLines log;
    const auto keeper = MakeNow(kKeeper);
    keeper->SetEquip(kOilskin, 17, false);
    const auto sailor = Sailor();
    // One piece with a shader that the merge does not accept is enough to keep the whole figure in
    // pieces.
    Clothes(*sailor)
        .GetPartObject(Part::ePart_leg)
        ->GetComponent<engine::Renderer>()
        ->GetMaterial()
        ->SetShader(engine::Shader::Find("tessark/other/color"));
    Steps(8);
    EXPECT_TRUE(keeper->IsSeparateParts() && sailor->IsSeparateParts());
    EXPECT_TRUE(keeper->IsShowing() && sailor->IsShowing());
    EXPECT_THAT(log.Take(), Contains(HasSubstr("combine wrong shader + tessark/other/color , require tessark/")));
    // Nothing was ever combined under 9999 and the callback is empty, so the request has to end in
    // a log line.
    merges->RequestPartReplace(9999, {}, {});
    EXPECT_THAT(log.Take(), Contains(HasSubstr("因找不到骨kq骼信息")));
}

TEST_F(ClothesMergeTest, TheHighestPriorityIsMergedFirstAndBurstsMakeOneMerge) {
    const auto sailor = Sailor();
    EquipmentCombineManager::Request request;
    for (int i = 0; i < 5; ++i)
        request.parts[static_cast<std::size_t>(i)] = Clothes(*sailor).GetPartObject(static_cast<Part>(17 + i));
    std::string told;
    // The callback notes its name, or "?" when it gets no node, and destroys the merged node,
    // which nobody else here takes.
    auto tell = [&told](const char* name) {
        return [&told, name](engine::Node* merged) {
            told += merged ? name : "?";
            engine::Destroy(merged);
        };
    };
    // This manager is not tied to BeforeUpdate, so it works only when run calls it.
    EquipmentCombineManager own;
    // Gives the manager a single update and then waits for the expected text. The twenty further
    // steps with a pause leave time for a result that should not come; with an empty expectation
    // they are the real check, as the wait ends at once.
    auto run = [&](float seconds, const std::string& expected) {
        Step(seconds);
        own.SingletonUpdate(0, 0);
        StepUntil([&] { return told == expected; });
        for (int i = 0; i < 20; ++i) Step(0), std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_EQ(told, expected);
    };
    request.priority = EquipmentCombineManager::eLow;
    own.RequestCombine(1, request, tell("low "));
    request.priority = EquipmentCombineManager::eHigh;
    own.RequestCombine(2, request, tell("first "));
    run(0.3f, "");
    // Takes the place of the waiting request with the same id, so "first" is not told at all. The
    // next update serves 2 for its higher priority, and 1 has to wait for the update after it.
    own.RequestCombine(2, request, tell("high "));
    run(0.49f, "high ");
    run(0, "high low ");
    own.RequestPartReplace(1, {{2, nullptr}}, tell("none "));
    run(0, "high low ?");  // a piece is missing
}

}  // namespace
}  // namespace object
