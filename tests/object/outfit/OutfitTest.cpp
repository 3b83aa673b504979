/*
 * Checks what figures wear by the colours that are seen. Look samples the picture at fixed points
 * and writes one letter per piece, so an outfit reads like "ygwww". Clothes may take several steps
 * to load, so a test asks for a change and waits with IsDressed or StepUntil before it judges the
 * end result; a look without a wait checks what holds in between. The same means serve the shared
 * mesh and the cache, changes of model, clones, flashes, and paint that must go over to new
 * clothes.
 */
#include <gmock/gmock.h>

#include "object/outfit/EquipFlashFeature.h"
#include "object/outfit/MaterialSwapObject3D.h"
#include "object/outfit/Wardrobe.h"
#include "render/lod/EffectLODCollectExt.h"
#include "render/option/GameObjectOption.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object {
namespace {

using engine::Color32;
using engine::Transform;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class OutfitTest : public Wardrobe {
protected:
    // The order of the questions decides. White is known by its blue; yellow has both red and
    // green, so it must be asked before red, or {200, 200, 0} would be 'r'. A green of about 127,
    // with no red or blue, gets as far as the last question and passes it, being above 50.
    static char NameOf(Color32 c) {
        return c.b > 150 ? 'w' : c.r > 100 && c.g > 100 ? 'y' : c.r > 100 ? 'r' : c.g > 50 ? 'g' : '-';
    }
    /// The colours of the pieces, from the chest to the shoes; or that of the whole suit, where it shows as one mesh.
    std::string Look(const DisplayObject& object) {
        const Transform* whole = object.GetRootNode()->GetNode()->GetTransform().Find("combine_render");
        if (whole && whole->GetNode().ActiveInHierarchy()) return std::string("whole ") + NameOf(See(1, 1));
        std::string look;
        // Samples x = -1.82, -0.82, 0.18, 1.18 and 2.18. Parts 17 to 21 show in this order: body,
        // helmet, hand, leg, shoes. The points are fixed and not bound to the object, so another
        // figure in the same place must be hidden first.
        for (int i = 0; i < 5; ++i) look += NameOf(See(-1.82f + static_cast<float>(i), 0.18f));
        return look;
    }
    static const engine::SkinnedMeshRenderer* Chest(const DisplayObject& object) {
        return Clothes(object).GetPartObject(Part::ePart_body)->GetComponent<engine::SkinnedMeshRenderer>();
    }
    // Half a second a frame, so 150 frames are 75 seconds.
    void Wait(int frames) {
        while (frames-- > 0) Step(0.5f);
    }
};

TEST_F(OutfitTest, PiecesAreChangedOneByOneAndAWholeSuitIsOneMesh) {
    const auto sailor = MakeNow(kSailor);
    EXPECT_EQ(Look(*sailor), "wwwww");
    std::string looks;
    for (int part = 17; part < 22; ++part) {
        // One more piece each time; with the fifth the separate pieces give way to the joined
        // mesh, and the text changes from letters to "whole y".
        EXPECT_EQ(sailor->ChangeEquipment("oilskin", part, false), 1);
        ASSERT_TRUE(IsDressed(*sailor));
        looks += Look(*sailor) + " ";
    }
    EXPECT_EQ(looks, "ywwww yywww yyyww yyyyw whole y ");
    sailor->ChangeEquipment("coat", 18, false);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "ygyyy");
    // From "ygyyy" the body goes back to white, and the name "0" empties part 19 in the same way,
    // which gives "wgwyy".
    sailor->RemoveEquipment(Part::ePart_body);
    EXPECT_EQ(sailor->ChangeEquipment("0", 19, false), 0);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "wgwyy");
    Dress(*sailor, kCoat);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "ggggg") << "the coat brings no whole suit";

    // The skin follows the bones of the one who wears it.
    sailor->GetRootNode()->GetNode()->GetTransform().Find("bip001/arm")->SetLocalPosition({0, 1, 0});
    EXPECT_EQ(NameOf(See(-1.82f, 1.18f)), 'g');
}

TEST_F(OutfitTest, FiftyInOneSuitShareItsMeshAndACachedSuitIsThereAtOnce) {
    const auto first = MakeNow(kSailor);
    Dress(*first, kOilskin);
    ASSERT_TRUE(IsDressed(*first));
    std::vector<std::shared_ptr<DisplayObject>> crew;
    for (int i = 0; i < 50; ++i) crew.push_back(MakeNow(kSailor));
    const std::size_t meshes = engine::FindObjects<engine::Mesh>().size();
    for (const auto& sailor : crew) {
        // The suit is in the cache since the first figure wore it, so the mesh is there before the
        // next step. The number of meshes below stays the same only if nobody gets a copy.
        sailor->SetEquip(kOilskin, 17, false);
        EXPECT_EQ(Chest(*sailor)->SharedMesh(), Chest(*first)->SharedMesh()) << "without a frame";
    }
    EXPECT_EQ(engine::FindObjects<engine::Mesh>().size(), meshes);

    // They keep it when the cache has forgotten it, and the last one gives it back.
    EquipResCache::Shared().Clear();
    // A long wait, to show that the wearers and not the cache keep the mesh alive. The same wait
    // further down gives the unused suit time to be unloaded.
    Wait(150);
    EXPECT_TRUE(Chest(*crew[0])->SharedMesh());
    for (const auto& sailor : crew) sailor->RemoveEquipment(Part::ePart_body);
    first->RefreshEquipment();
    ASSERT_TRUE(IsDressed(*first) && IsDressed(*crew.back()));
    Wait(150);
    EXPECT_FALSE(resources->GetLoadedResource(kOilskin));
}

TEST_F(OutfitTest, WeakDevicesShowWholeBodies) {
    const auto sailor = MakeNow(kSailor);
    sailor->SetUseEffectLod(true);
    // Static and shared with other tests, so the old value is put back. An ASSERT in between would
    // return early and leave 0 behind.
    const int before = std::exchange(render::EffectLODCollectExt::LodLv, 0);
    Steps(2);
    EXPECT_EQ(Look(*sailor), "wwwww");
    render::EffectLODCollectExt::LodLv = before;
}

TEST_F(OutfitTest, TheLastWishWins) {
    core::LogLines log;
    const std::uint32_t handle = Make(kSailor);
    const auto sailor = objects->GetDisplayObject(handle);
    // The wishes are kept until the model comes: for part 17 the oilskin replaces the coat, for 18
    // the removal cancels it, and 4 is ignored. What is left is "ywwww".
    EXPECT_EQ(sailor->SetEquip(kCoat, 17, false), 0) << "there is no model yet";
    EXPECT_EQ(sailor->SetEquip(kCoat, 18, false), 0);
    sailor->SetEquip(kOilskin, 17, false);
    sailor->RemoveEquipment(Part::ePart_helmet);
    sailor->SetEquip(kCoat, 4, false);  // no piece of clothing
    bool wasBare = false;
    ASSERT_TRUE(StepUntil([&] {
        Step(0.02f);
        // Remembers a frame in which the figure shows while its clothes are still loading; the end
        // state alone wouldn't tell.
        wasBare |= sailor->IsShowing() && !Clothes(*sailor).TryFinishLoading();
        return sailor->IsShowing();
    }));
    EXPECT_FALSE(wasBare) << "it appears in its clothes";
    EXPECT_EQ(Look(*sailor), "ywwww");

    // While it changes.
    sailor->SetEquip(kCoat, 17, false);
    Step(0.02f);
    sailor->SetEquip(kParade, 17, false);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "rwwww");
    // With the coat still cached it would be there at once, and the removal wouldn't meet a change
    // under way.
    EquipResCache::Shared().Clear();
    sailor->SetEquip(kCoat, 17, false);
    Step(0.02f);
    sailor->RemoveEquipment(Part::ePart_body);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "wwwww");

    // What can't be had is said once, and holds up nobody.
    log.Take();
    Add(525, "no model", "");
    sailor->SetEquip(kLost, 17, false);
    sailor->SetEquip(525, 18, false);
    sailor->SetEquip(77, 19, false);
    sailor->ChangeEquipment("nothing of that name", 20, false);
    ASSERT_TRUE(IsDressed(*sailor));
    Steps(3);
    const std::vector<std::string> lines = log.Take();
    // Four wishes fail: three lines have this wording, and the text below covers another case.
    // Steps went by after the failures, so a message repeated at each step would raise the number.
    EXPECT_EQ(std::ranges::count_if(lines, [](const auto& l) { return l.find("suit resource: ") != l.npos; }), 3);
    EXPECT_THAT(lines, Contains(HasSubstr("换装时加载了非模kq型资源作为部件")));
    EXPECT_EQ(Look(*sailor), "wwwww");
}

TEST_F(OutfitTest, ADeletedFigureLeavesItsClothesBehind) {
    const auto sailor = MakeNow(kSailor);
    Dress(*sailor, kOilskin);
    ASSERT_TRUE(IsDressed(*sailor));
    sailor->SetEquip(kCoat, 18, false);
    const engine::Handle<engine::Node> node = sailor->GetRootNode()->GetNode();
    // The coat is still on its way when the figure is deleted, and neither it nor the oilskin may
    // turn up on the copy's next owner.
    objects->DeleteDisplayObject(sailor->GetDisplayHandle());
    Steps(3);
    EXPECT_EQ(objects->DisplayObjectTskNums(), 0) << "its end doesn't wait for anything";
    const auto next = MakeNow(kSailor);
    EXPECT_EQ(next->GetRootNode()->GetNode(), node.Get()) << "the copy is used again";
    EXPECT_EQ(Look(*next), "wwwww");
}

TEST_F(OutfitTest, OneThatIsDeletedAsSoonAsItIsThereEnds) {
    const auto row = TableOf<DisplayConfigTable>()->GetInfo(kSailor);
    row->bodyPart = "oilskin";
    row->bodyPartId = kOilskin;
    DisplayHandlers handlers;
    handlers.onCreated = [&](DisplayObject& object, int, const engine::Value&) {
        objects->DeleteDisplayObject(object.GetDisplayHandle());
    };
    // Held only weakly: a shared pointer here would keep the figure alive, and expired() could
    // never come true.
    const std::weak_ptr<DisplayObject> sailor = objects->GetDisplayObject(Make(kSailor, handlers));
    EXPECT_TRUE(StepUntil([&] { return sailor.expired(); }));
}

TEST_F(OutfitTest, AnotherModelWearsTheSame) {
    TableOf<DisplayConfigTable>()->GetInfo(kBaker)->shoesPart = "parade";
    TableOf<DisplayConfigTable>()->GetInfo(kBaker)->shoesPartId = kParade;
    const auto figure = MakeNow(kSailor);
    figure->SetEquip(kCoat, 18, false);
    ASSERT_TRUE(IsDressed(*figure));
    // The coat belongs to the figure and goes along to the baker; the red shoes come from the
    // baker's row and stay with that model.
    EXPECT_TRUE(figure->ChangeModel(kBaker));
    ASSERT_TRUE(StepUntil([&] {
        Step(0.02f);
        return figure->IsShowing();
    }));
    EXPECT_EQ(Look(*figure), "wgwwr");
    EXPECT_TRUE(figure->ChangeModel(kSailor));
    ASSERT_TRUE(StepUntil([&] {
        Step(0.02f);
        return figure->IsShowing();
    }));
    EXPECT_EQ(Look(*figure), "wgwww") << "the shoes were the baker's";
    EquipResCache::Shared().Clear();
    figure->SetEquip(kParade, 17, false);
    ASSERT_TRUE(IsDressed(*figure));
    figure->RemoveEquipment(Part::ePart_body);  // while it changes
    EXPECT_TRUE(figure->ChangeModel(kBaker) && figure->ChangeModel(kSailor));
    ASSERT_TRUE(StepUntil([&] {
        Step(0.02f);
        return figure->IsShowing();
    }));
    EXPECT_EQ(Look(*figure), "wgwww");

    const auto copy = objects->GetDisplayObject(objects->CloneDisplayObject(figure->GetDisplayHandle(), false));
    ASSERT_TRUE(StepUntil([&] {
        Step(0.02f);
        return copy->IsShowing();
    }));
    // The clone and the original would stand before the same points, so the original is hidden.
    figure->SetVisible(false);
    EXPECT_EQ(Look(*copy), "wgwww");
}

TEST_F(OutfitTest, TheCacheHoldsSoManyAndForgetsTheMostUsed) {
    EquipResCache cache;
    engine::Handle<engine::Node> first;
    for (int id = 601; id <= 622; ++id) {
        AddPerson(id, "suit", engine::kWhite, false);
        resource::ResourceRef suit;
        suit.Load({.id = id});
        ASSERT_TRUE(StepUntil([&] { return suit.IsThere(); }));
        const engine::Handle<engine::Node> copy = cache.Obtain(*suit.Get());
        EXPECT_TRUE(copy);
        if (id == 601) first = copy;
        // Two more uses make 607 the most used. The limit is 21, so the 22nd suit, 622, pushes one
        // out, and that is 607 and not the oldest, 601.
        if (id == 607) cache.GetName(id), cache.GetName(id);
        EXPECT_LE(cache.Count(), 21);
    }
    EXPECT_FALSE(cache.Contains(607));
    EXPECT_TRUE(cache.Contains(601));
    EXPECT_EQ(cache.GetName(607), "");
    cache.EvictOldest();
    EXPECT_FALSE(cache.Contains(601));
    Step(0.02f);
    EXPECT_FALSE(first) << "its copy ends with it";
}

TEST_F(OutfitTest, NewThingsFlashAndFade) {
    const auto sailor = MakeNow(kSailor);
    auto flashOf = [&] { return Chest(*sailor)->SharedMaterial()->GetFloat("_FlashCol"); };
    sailor->SetEquip(kOilskin, 17, true);
    std::vector<float> values;
    ASSERT_TRUE(StepUntil([&] {
        Step(0.25f);
        // Zeros before the flash are left out, and the wait needs one value above 0, or it would
        // end before the flash began. The flash then fades by a quarter at a time.
        if (flashOf() > 0) values.push_back(flashOf());
        return !values.empty() && flashOf() == 0;
    }));
    EXPECT_THAT(values, ElementsAre(1, 0.75f, 0.5f, 0.25f));
    auto& man = dynamic_cast<MaterialSwapObject3D&>(*sailor);
    man.FlashPart(Part::ePart_body);
    Step();
    EXPECT_EQ(flashOf(), 1);
    sailor->Get<EquipFlashFeature>()->StopFlash(*Clothes(*sailor).GetPartObject(Part::ePart_body));
    EXPECT_EQ(flashOf(), 0);

    for (int part = 17; part < 22; ++part) sailor->SetEquip(kParade, part, true);
    ASSERT_TRUE(IsDressed(*sailor));
    Step();
    const Transform* whole = sailor->GetRootNode()->GetNode()->GetTransform().Find("combine_render");
    EXPECT_GT(whole->GetNode().GetComponent<engine::Renderer>()->SharedMaterial()->GetFloat("_FlashCol"), 0.5f);

    const auto friendOfHis = MakeNow(kSailor);
    Dress(*friendOfHis, kCoat);
    // The sailor drives the flash on the friend. Once he is deleted nothing would lower it, so his
    // end must set it to 0.
    man.FlashObject(*friendOfHis->GetRootNode()->GetNode());
    Step();
    EXPECT_EQ(Chest(*friendOfHis)->SharedMaterial()->GetFloat("_FlashCol"), 1);
    objects->DeleteDisplayObject(sailor->GetDisplayHandle());
    Steps(2);
    EXPECT_EQ(Chest(*friendOfHis)->SharedMaterial()->GetFloat("_FlashCol"), 0) << "nobody is left to let it fade";
}

TEST_F(OutfitTest, WhatIsPaintedOnAFigureIsOnItsNewClothesToo) {
    const auto sailor = MakeNow(kSailor);
    // Asked anew each time, because new clothes bring another material; a reference kept from
    // before would still show the old one.
    const auto look = [&]() -> const engine::Material& { return *Chest(*sailor)->SharedMaterial(); };
    sailor->SetEquip(kCoat, 17, false);
    ASSERT_TRUE(IsDressed(*sailor));
    const std::string shader = look().GetShader()->name;
    sailor->SetCastOutline(1, {1, 0, 0, 1}, engine::kWhite, 3);
    sailor->SetColor(0xFF0000);
    sailor->SetPropertyVector4("_Reflection", {1, 2, 3, 4});
    Step();
    Dress(*sailor, kOilskin);
    ASSERT_TRUE(IsDressed(*sailor));
    Step();
    EXPECT_EQ(look().GetFloat("_OutLineWidth"), 3);
    EXPECT_EQ(look().GetVector("_Reflection"), (engine::Vector4{1, 2, 3, 4}));
    sailor->SetCastOutline(0, {}, {}, 0);
    sailor->ResetColor();
    Step();
    EXPECT_EQ(look().GetShader()->name, shader);
    EXPECT_EQ(look().MainColor(), engine::kWhite);

    sailor->SetXRayColor(0x00FF00);
    sailor->SetXRayEnable(true);
    Dress(*sailor, kParade);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(look().GetColor("_RimColor"), (engine::Color{0, 1, 0, 1}));
    sailor->SetXRayEnable(false);
    EXPECT_EQ(look().GetShader()->name, shader);
}

TEST_F(OutfitTest, LooksOfAPieceWaitForIt) {
    auto* paint = engine::Create<engine::Material>(engine::Shader::Find("tessark/other/color"));
    paint->SetMainColor({0, 0.5f, 0, 1});
    const auto sailor = objects->GetDisplayObject(Make(kSailor));
    sailor->Ensure<EquipSlot>();
    sailor->SetPartMaterial(Part::ePart_hand, paint);
    ASSERT_TRUE(StepUntil([&] { return sailor->IsShowing(); }));
    EXPECT_EQ(Look(*sailor), "wwgww") << "wanted before there was a model";
    // New clothes drop the paint: the hand is yellow again, and the joined mesh can show.
    Dress(*sailor, kOilskin);
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "whole y");
    sailor->SetPartMaterial(Part::ePart_hand, paint);
    EXPECT_EQ(Look(*sailor), "yygyy") << "a painted piece isn't in the picture of the whole";
    sailor->SetVecColor(1, 0, 0);
    sailor->RefreshEquipment();
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "rrrrr") << "also where the paint was";
    sailor->ResetColor();

    // The oilskin is gone after the refresh, so the rest is white here. The paint for the helmet
    // waits for the piece and then covers its red: "wgwwg", not "wrwwg".
    sailor->SetEquip(kParade, 18, false);
    sailor->SetPartMaterial(Part::ePart_helmet, paint);
    sailor->SetPartMaterial(Part::ePart_shoes, paint);
    EXPECT_EQ(Look(*sailor), "wwwwg") << "the helmet isn't there yet";
    ASSERT_TRUE(IsDressed(*sailor));
    EXPECT_EQ(Look(*sailor), "wgwwg");

    auto* effect = Clothes(*sailor).GetPartObject(Part::ePart_leg)->AddComponent<render::PlayerEffectControl>();
    Step();
    const engine::Color green{0, 1, 0, 1};
    // A count of 1 is refused and changes nothing; with 3 the green reaches the material as
    // _Color1.
    sailor->SetPartEffectColor(Part::ePart_leg, 1, {green, green, green});
    EXPECT_EQ(effect->Color1, engine::kWhite) << "there are two colours or three";
    sailor->SetPartEffectColor(Part::ePart_leg, 3, {green, engine::kWhite, engine::kWhite});
    EXPECT_EQ(Clothes(*sailor)
                  .GetPartObject(Part::ePart_leg)
                  ->GetComponent<engine::Renderer>()
                  ->SharedMaterial()
                  ->GetColor("_Color1"),
              green);
}

TEST_F(OutfitTest, AFigureWhoseModelHasEndedItselfWaitsForAnother) {
    core::LogLines log;
    const auto sailor = MakeNow(kSailor), dressed = MakeNow(kSailor);
    dressed->SetEquip(kOilskin, 17, false);
    ASSERT_TRUE(IsDressed(*dressed));
    // Both figures lose their node but live on, and what they are told now must last until the
    // next model. The sailor gets the coat's material on the leg, the oilskin by the copied state
    // and the coat on part 18, hence "ygwgw"; the other has no change to its leg, hence "ygwww".
    for (const auto& each : {sailor, dressed}) engine::DestroyImmediate(each->GetRootNode()->GetNode());
    sailor->ChangeDisplayMaterial("coat", Part::ePart_leg);
    dressed->CopyDisplayStateTo(*sailor);
    dressed->ChangeEquipment("coat", 18, false);
    sailor->ChangeEquipment("coat", 18, false);
    Wait(3);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("has ended itself")));
    for (const auto& [each, look] : {std::pair(sailor, "ygwgw"), std::pair(dressed, "ygwww")}) {
        EXPECT_TRUE(each->ChangeModel(kBaker));
        EXPECT_TRUE(StepUntil([&] {
            Step(0.02f);
            return each->IsShowing() && Look(*each) == look;
        })) << look;
        // Hidden so that the second figure alone stands before the points of Look.
        each->SetVisible(false);
    }
}

TEST_F(OutfitTest, SuitsLendTheirMaterial) {
    core::LogLines log;
    const auto sailor = MakeNow(kSailor);
    sailor->ChangeDisplayMaterial("coat", Part::ePart_hand);
    sailor->ChangeDisplayMaterial("coat", Part::ePart_leg);
    ASSERT_TRUE(StepUntil([&] { return Look(*sailor) == "wwggw"; })) << Look(*sailor);
    sailor->ChangeDisplayMaterial("coat", Part::ePart_leg);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("change material duplicate, resID=523")));
    sailor->ChangeDisplayMaterial("nothing", Part::ePart_leg);
    EXPECT_THAT(log.Take(), Contains(HasSubstr("Can not find suit resource: nothing")));
    const auto copy = objects->GetDisplayObject(objects->CloneDisplayObject(sailor->GetDisplayHandle(), false));
    // Deleted before the wait for the copy, so the clone must hold the borrowed material by
    // itself.
    objects->DeleteDisplayObject(sailor->GetDisplayHandle());
    ASSERT_TRUE(StepUntil([&] { return copy->IsShowing(); }));
    EXPECT_EQ(Look(*copy), "wwggw");
    EXPECT_TRUE(copy->ChangeModel(kBaker));
    EXPECT_TRUE(StepUntil([&] {
        Step(0.02f);
        return copy->IsShowing() && Look(*copy) == "wwggw";
    })) << "another model has the same look";
}

}  // namespace
}  // namespace object
