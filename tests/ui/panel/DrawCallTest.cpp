/*
 * Draws small screens through the Interface fixture and checks what lies between a panel and its
 * pixels: pooled materials, reused draw calls, clipping and masking by texture, the second UV
 * channel and merging. AddPatch puts widgets in, and See answers with one letter per place, a dot
 * where nothing shows. The merger switch is static and outlives a test, so the tests that turn it
 * on turn it off again.
 */
#include "ui/Interface.h"
#include "ui/base/UIConfig.h"
#include "ui/draw/MaterialPools.h"
#include "ui/panel/UIMergerDrawCall.h"

namespace ui {

namespace {

using engine::Material;

constexpr const char* kShader = "Unlit/Transparent Colored";

TEST_F(Interface, PoolsGiveMaterialsBackClean) {
    Material* clipped = UIDrawCallMaterialPool::TakeClipMaterial(kShader, 2);
    EXPECT_EQ(clipped->GetShader()->name, "Hidden/Unlit/Transparent Colored 2");
    // A value left over from the last user. It must be gone when the pool hands the same material
    // out again below.
    clipped->SetVector("_ClipRange1", {9, 9, 9, 9});
    EXPECT_TRUE(UIDrawCallMaterialPool::ReturnClipMaterial(clipped, kShader, 2));
    EXPECT_NE(UIDrawCallMaterialPool::TakeMaterial(kShader), clipped);
    EXPECT_EQ(UIDrawCallMaterialPool::TakeClipMaterial(kShader, 2), clipped);
    EXPECT_EQ(clipped->GetVector("_ClipRange1"), (engine::Vector4{0, 0, 1, 1}));
    // The material's shader is the one for 2 clips, so the pool for 4 refuses it.
    EXPECT_FALSE(UIDrawCallMaterialPool::ReturnClipMaterial(clipped, kShader, 4));

    int kept = 0;
    // The pool says whether it kept the material, so the sum counts those that fit: 128 of the 200
    // offered.
    for (int i = 0; i < 200; ++i)
        kept +=
            UIDrawCallMaterialPool::ReturnMaterial(engine::Create<Material>(engine::Shader::Find(kShader)), kShader);
    EXPECT_EQ(kept, 128);
    UIDrawCallMaterialPool::ClearAll();
    EXPECT_EQ(logged, "");
    // An unknown shader name still yields a usable material, with the fallback shader and a line
    // in the log.
    EXPECT_EQ(UIDrawCallMaterialPool::TakeMaterial("Unlit/Lamp")->GetShader()->name, kShader);
    EXPECT_NE(logged.find("未知的ui shader类型!Unlit/Lamp"), std::string::npos);
}

TEST_F(Interface, DrawCallsAreUsedAgain) {
    AddPatch({.color = kRed, .texture = Filled({255, 255, 255, 255})});
    Picture();
    UIDrawCall* first = panel->drawCalls()[0].Get();
    EXPECT_EQ(UIDrawCall::Count(*panel), 1);
    for (int i = 0; i < 3; ++i) {
        panel->RebuildAllDrawCalls();
        EXPECT_EQ(See({{0, 0}}), "r");
        EXPECT_EQ(panel->drawCalls()[0].Get(), first);
    }
    // Merging draws with other objects, so the ordinary draw call is put aside on the inactive
    // list until it is wanted again.
    UIConfig::s_bUIMerger = true;
    panel->RebuildAllDrawCalls();
    EXPECT_EQ(See({{0, 0}}), "r");
    EXPECT_EQ(UIDrawCall::inactiveList().size(), 1u);
    UIConfig::s_bUIMerger = false;
    panel->SetEnabled(false);
    EXPECT_TRUE(UIDrawCall::activeList().empty());
    EXPECT_TRUE(UIDrawCall::inactiveList().empty());
}

TEST_F(Interface, ATextureCutsAPanelOut) {
    engine::Texture2D* hole = engine::Create<engine::Texture2D>(2, 1);
    hole->filterMode = engine::FilterMode::Point;
    hole->SetPixels(std::vector<engine::Color32>{{255, 255, 255, 255}, {255, 255, 255, 0}});
    hole->Apply();
    AddPatch({.width = 60, .height = 40, .color = kGreen});
    panel->SetBaseClipRegion({0, 0, 40, 20});
    panel->SetClipTexture(hole);
    panel->SetClipping(ClipMode::eTextureMask);
    // The region spans x -20 to 20 and y -10 to 10, with the opaque texel on its left half. So the
    // first place shows, the second meets the clear texel, and the last two lie outside.
    std::initializer_list<engine::Vector2> places = {{-10, 0}, {10, 0}, {-25, 0}, {-10, 15}};
    EXPECT_EQ(See(places), "g...");
    panel->SetClipping(ClipMode::eConstrainButDontClip);
    EXPECT_EQ(See(places), "gggg");
    EXPECT_EQ(logged, "");
}

TEST_F(Interface, AMaskSaysHowClearATextureIs) {
    AddPatch({.x = -20, .texture = Filled({255, 255, 255, 255})});
    // The mask is black but opaque, and still the patch vanishes: the mask's colour counts here,
    // not its alpha.
    AddPatch({.x = 20, .texture = Filled({255, 255, 255, 255})})->mask = Filled({0, 0, 0, 255});
    for (bool isMerged : {false, true}) {
        UIConfig::s_bUIMerger = isMerged;
        panel->RebuildAllDrawCalls();
        EXPECT_EQ(See({{-20, 0}, {20, 0}}), "w.") << isMerged;
    }
    UIConfig::s_bUIMerger = false;
}

TEST_F(Interface, WidgetsWithAndWithoutASecondChannelShareADrawCall) {
    AddPatch({.x = -20});  // fills nothing there
    Patch* flowing = AddPatch({.x = 20, .color = engine::kBlack});
    flowing->onFill = [](UIGeometry& geometry) {
        for (float corner : {0.0f, 1.0f, 3.0f, 2.0f})
            geometry.extraUVs.push_back({corner, 255 * 65536, 255 * 65536, 255 * 65536});
    };
    for (Patch* patch : panel->GetNode().GetComponentsInChildren<Patch>()) {
        patch->isUVScrollWidget = true;
        patch->shaderName = "Unlit/Transparent Colored UV EX";
    }
    Picture();
    ASSERT_EQ(panel->drawCalls().size(), 1u);
    engine::Mesh* mesh = panel->drawCalls()[0]->GetNode().GetComponent<engine::MeshFilter>()->SharedMesh();
    ASSERT_EQ(mesh->UV4(1).size(), 8u);
    // The first patch brings no extra UVs, so its four vertices are padded with zeros. Without
    // them index 5 would not be the second corner of the other patch, whose x is 1.
    EXPECT_EQ(mesh->UV4(1)[3], engine::Vector4());
    EXPECT_EQ(mesh->UV4(1)[5].x, 1);
}

TEST_F(Interface, MergedDrawCallsHoldEightTextures) {
    UIConfig::s_bUIMerger = true;
    std::vector<engine::Vector2> places;
    for (int i = 0; i < 10; ++i) {
        // The patches touch without overlapping, at -32, -25 and so on up to 31, and alternate
        // between red and yellow.
        auto place = static_cast<float>(i * 7 - 32);
        auto shade = static_cast<std::uint8_t>(i % 2 * 255);
        AddPatch({.x = place, .width = 7, .depth = i, .texture = Filled({255, shade, 0, 255})});
    }
    Patch* glowing = AddPatch({.x = 38, .width = 4, .depth = 11, .texture = Filled({0, 0, 255, 255})});
    glowing->shaderName = "Unlit/Transparent Colored Add";
    EXPECT_EQ(
        See({{-32, 0}, {-25, 0}, {-18, 0}, {-11, 0}, {-4, 0}, {3, 0}, {10, 0}, {17, 0}, {24, 0}, {31, 0}, {38, 0}}),
        "ryryryryryb");
    // Ten textures take two draw calls, eight and two, and the patch with another shader takes the
    // third.
    EXPECT_EQ(panel->drawCalls().size(), 3u);
    UIConfig::s_bUIMerger = false;
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace ui
