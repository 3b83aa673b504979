/*
 * Checks what a panel puts on the screen after its widgets, its clipping, its alpha or its place
 * in the tree change. Most tests build a few patches, change something and compare the letters
 * that See returns, or whole pictures, with what must show. Some also look at meshes, fill counts
 * and draw call lists, to tell cheap updates from full ones. The later tests compare the screen
 * after a change with the same screen rebuilt from scratch, which must look alike. Static switches
 * such as the merger's are put back, since they outlive a test.
 */
#include "engine/graphics/Primitives.h"
#include "engine/objects/Value.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Time.h"
#include "ui/Interface.h"
#include "ui/base/UIConfig.h"
#include "ui/base/UIQuestions.h"
#include "ui/panel/UIDrawCall.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

/// As clips, scripts and reflection do.
void Write(UIRect& rect, const char* name, const engine::Value& value) {
    // A failed ASSERT leaves this function but not the test that called it. The write goes past
    // the setters, so the widget has to notice the new value by itself.
    ASSERT_TRUE(engine::SetField(rect.GetType(), &rect, name, value));
}

TEST_F(Interface, ShowsAWidgetWhereItLies) {
    AddPatch({.x = 10, .color = kRed});
    // The patch is 20 by 20 about its centre, so it spans x 0 to 20 and y -10 to 10. The places
    // lie just inside and just outside these edges.
    EXPECT_EQ(See({{10, 0}, {0.5f, -9.5f}, {-1, 0}, {19, 9}, {21, 0}, {10, 10.5f}}), "rr.r..");
    EXPECT_EQ(logged, "");
}

TEST_F(Interface, DepthDecidesWhatLiesInFront) {
    UIPanel* front = AddPanel("front", root->GetTransform(), 1);
    // The depth of the panel counts before that of the widget: -5 in the panel at depth 1 still
    // covers 100 in the panel below it.
    AddPatch(front->GetTransform(), {.x = -20, .depth = -5, .color = kBlue});
    AddPatch({.x = -15, .depth = 100, .color = kGreen});
    Patch* red = AddPatch({.x = 10, .depth = 2, .color = kRed});
    Patch* green = AddPatch({.x = 20, .depth = 1, .color = kGreen, .texture = Filled({255, 255, 255, 255})});
    std::initializer_list<engine::Vector2> places = {{-12, 0}, {-7, 0}, {15, 0}, {25, 0}};
    EXPECT_EQ(See(places), "bgrg");
    // Green now covers red where they overlap, between 10 and 20, and the blue patch sinks behind
    // the whole lower panel.
    green->SetDepth(3);
    front->SetDepth(-1);
    EXPECT_EQ(See(places),
              "ggg"
              "g");
    red->SetDepth(4);
    EXPECT_EQ(See(places), "ggrg");
    // The front panel has moved down to -1, so depth 1 is free again.
    EXPECT_EQ(UIPanel::nextUnusedDepth(), 1);
}

/// Paints the meshes of all draw calls over. What is filled again afterwards shows its own colours.
void PaintMeshes(engine::Color color) {
    for (const engine::Handle<UIDrawCall>& drawCall : UIDrawCall::activeList()) {
        // The widgets are not told, so blue stays until something writes the colours of that mesh
        // again. A letter thus tells whether a mesh was filled since.
        engine::Mesh* mesh = drawCall->GetNode().GetComponent<engine::MeshFilter>()->SharedMesh();
        mesh->SetColors(std::vector(static_cast<std::size_t>(mesh->VertexCount()), color));
    }
}

TEST_F(Interface, FillsOnlyWhatChanged) {
    UIPanel* list = AddPanel("list", panel->GetTransform(), 1);
    list->SetClipping(ClipMode::eSoftClip);
    list->SetBaseClipRegion({0, 0, 40, 40});
    list->SetClipSoftness({0, 0});
    std::vector<Patch*> rows;
    // The rows lie at -15, -5, 5 and 15 and fill the clip region from -20 to 20 without a gap.
    for (int i = 0; i < 4; ++i)
        rows.push_back(
            AddPatch(list->GetTransform(), {.y = static_cast<float>(i * 10 - 15), .height = 10, .color = kRed}));
    Patch* other = AddPatch({.x = 35, .width = 10, .color = kRed});
    std::initializer_list<engine::Vector2> places = {{0, 0}, {35, 0}, {0, 18}, {0, 25}};
    EXPECT_EQ(See(places), "rrr.");
    PaintMeshes(kBlue);
    EXPECT_EQ(See(places), "bbb.");

    // The list scrolls: its rectangle stays where it is, and so do the draw call's vertices.
    list->GetTransform().SetLocalPosition({0, -8, 0});
    list->SetClipOffset({0, 8});
    EXPECT_EQ(See(places), "bb..");
    // This patch belongs to the outer panel, whose draw call is filled again. The list keeps its
    // blue.
    other->SetColor(kGreen);
    EXPECT_EQ(See(places), "bg..");
    // Local 25 less the scroll of 8 is 17, so the row spans 12 to 22 and covers the place at 18.
    // It is still blue because its colours were not written.
    rows[3]->GetTransform().SetLocalPosition({0, 25, 0});
    EXPECT_EQ(See(places), "bgb.") << "nothing but its place is written";
    // Hiding a row fills the list's draw call anew, so red returns. The fill counts below stay at
    // 1, as the remaining rows reuse the geometry they have.
    rows[1]->GetNode().SetActive(false);
    EXPECT_EQ(See(places), "rgr.");
    EXPECT_EQ(rows[0]->fills, 1);
    EXPECT_EQ(rows[3]->fills, 1);
}

TEST_F(Interface, PanelsCutOffWhateverLiesBelowThem) {
    UIPanel* window = AddPanel("window", panel->GetTransform(), 1);
    window->GetTransform().SetLocalPosition({10, 0, 0});
    window->SetClipping(ClipMode::eSoftClip);
    // With the window at x 10 the visible part spans x 0 to 20 and y -15 to 15.
    window->SetBaseClipRegion({0, 0, 20, 30});
    window->SetClipSoftness({0, 0});
    UIPanel* inner = AddPanel("inner", window->GetTransform(), 2);
    UIPanel* strip = AddPanel("strip", inner->GetTransform(), 3);
    strip->SetClipSoftness({0, 0});
    // Both patches are far larger than the window, so whatever ends inside the view was cut off by
    // a clip region.
    AddPatch(inner->GetTransform(), {.width = 900, .height = 900, .color = kGreen});
    AddPatch(strip->GetTransform(), {.width = 900, .height = 900, .color = kRed});
    strip->SetBaseClipRegion({0, 0, 8, 200});
    strip->SetClipping(ClipMode::eSoftClip);
    // The window's middle, its edges from inside and outside, and the strip's edges.
    std::initializer_list<engine::Vector2> places = {{10, 0}, {1, 14},  {19, -14}, {-1, 0},
                                                     {21, 0}, {10, 16}, {10, -16}};
    for (bool merged : {false, true}) {
        UIConfig::s_bUIMerger = merged;
        for (float angle : {0.0f, 30.0f, 90.0f, 200.0f}) {
            SCOPED_TRACE(angle);
            inner->GetTransform().SetLocalEulerAngles({0, 0, angle});
            for (float scale : {1.0f, 0.5f, 3.0f}) {
                inner->GetTransform().SetLocalScale({scale, scale, 1});
                // The middle is red at any angle and scale. The next two places are left out here,
                // because whether the narrow strip reaches them depends on the angle.
                EXPECT_EQ(See(places).substr(0, 1), "r");
                EXPECT_EQ(See(places).substr(3), "....");
                // Even at scale 0.5 the strip lies about 212 units away and reaches some 50 from
                // its middle, so it misses the window and green fills the view.
                strip->GetTransform().SetLocalPosition({300, 300, 0});
                EXPECT_EQ(See(places), "ggg....");
                strip->GetTransform().SetLocalPosition({});
            }
        }
        inner->GetTransform().SetLocalScale(engine::kOne);
        inner->GetTransform().SetLocalEulerAngles({0, 0, 90});
        // Turned by 90 degrees, the strip of width 8 lies flat and spans y -4 to 4. So 3 is inside
        // it and 5 is outside.
        EXPECT_EQ(See({{1, 3}, {19, -3}, {1, 5}, {19, -5}}), "rrgg");
        panel->RebuildAllDrawCalls();
    }
    UIConfig::s_bUIMerger = false;
    // The window's 20 by 30 becomes 30 by 20: x -5 to 25 and y -10 to 10. The strip has now turned
    // by 180 degrees in all, so it stands upright again from x 6 to 14.
    window->GetTransform().SetLocalEulerAngles({0, 0, 90});
    EXPECT_EQ(See({{10, 9}, {24, 0}, {10, 11}, {26, 0}}), "rg..");
    EXPECT_EQ(logged, "");
}

TEST_F(Interface, AWidgetGrowsIntoTheViewOfItsPanel) {
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 20, 20});
    Patch* patch = AddPatch({.x = 20, .width = 4, .color = kRed});
    // The patch spans 18 to 22, outside the view that ends at 10. The picture is needed so that
    // the panel has already left it out when it grows to span 0 to 40.
    Picture();
    Write(*patch, "mWidth", 40);
    EXPECT_EQ(See({{4, 0}}), "r");
}

TEST_F(Interface, WorksWithTheScrollViewThatMovesIt) {
    // Stands in for a scroll view. It counts what the panel asks of it and lets the test say
    // whether a drag is going on.
    struct Scroll : PanelScroll {
        explicit Scroll(UIPanel* panel) : panel(panel) { EnterScrolls(); }
        UIPanel* ScrolledPanel() const override { return panel; }
        bool IsDragging() const override { return drags; }
        void UpdatePosition() override { ++placed; }
        void UpdateScrollbars(bool) override { ++counted; }
        void StayWithContent() override {}
        UIPanel* panel;
        bool drags = false;
        int placed = 0, counted = 0;
    } scroll(panel);
    auto verticesOf = [&] {
        // Looks the draw call up afresh each time, since a change of visible widgets may have
        // replaced it.
        return panel->drawCalls().at(0)->GetNode().GetComponent<engine::MeshFilter>()->SharedMesh()->VertexCount();
    };
    panel->SetClipping(ClipMode::eSoftClip);
    panel->SetBaseClipRegion({0, 0, 20, 20});
    EXPECT_EQ(scroll.placed, 1);
    // The patches are 20 high and 25 apart, so the second starts at 15, beyond the view's edge at
    // 10. One patch in view means 4 vertices.
    for (int i = 0; i < 4; ++i) AddPatch({.y = static_cast<float>(i * 25)});
    Picture();
    EXPECT_EQ(scroll.counted, 1);
    EXPECT_EQ(verticesOf(), 4);  // the others lie outside
    scroll.drags = true;
    Picture();
    EXPECT_EQ(verticesOf(), 4);
    // With this off, a drag keeps the widgets outside the view in the mesh too: 4 patches with 4
    // vertices make 16. The end of the drag culls them again.
    panel->cullWhileDragging = false;
    Picture();
    EXPECT_EQ(verticesOf(), 16);
    scroll.drags = false;
    Picture();
    EXPECT_EQ(verticesOf(), 4);
    // The culling and the drag have not called for the scrollbars a second time.
    EXPECT_EQ(scroll.counted, 1);
}

TEST_F(Interface, AFadingPanelHasThatPartOfItsColours) {
    UIPanel* inner = AddPanel("inner", panel->GetTransform(), 1);
    Patch* white = AddPatch(inner->GetTransform(), {});
    // A child of the white patch, not of the panel, so it must take on the alpha of the patch as
    // well.
    AddPatch(white->GetTransform(), {.x = 20});
    Picture();
    panel->SetAlpha(0.5f);
    EXPECT_NEAR(SeeColor({0, 0}).r, 128, 1);
    inner->SetAlpha(0.5f);
    EXPECT_NEAR(SeeColor({0, 0}).r, 64, 1);
    white->SetAlpha(0.5f);
    // Three halves multiply: 255 * 0.5 * 0.5 * 0.5 is about 32. The tolerance of 1 leaves room for
    // rounding.
    EXPECT_NEAR(SeeColor({0, 0}).r, 32, 1);
    EXPECT_NEAR(SeeColor({20, 0}).r, 32, 1);
    inner->SetAlpha(0);
    EXPECT_EQ(See({{0, 0}, {20, 0}}), "..");
    inner->SetAlpha(1);
    panel->SetAlpha(1);
    Write(*white, "mColor", engine::kWhite);  // as an animation clip does
    EXPECT_EQ(See({{0, 0}, {20, 0}}), "ww");
    Write(*white, "mColor", engine::Color{1, 1, 1, 0.5f});
    EXPECT_NEAR(SeeColor({20, 0}).r, 128, 1) << "what lies below fades with it";
    // The alpha has to pass through the disabled widget to reach its child, whose parent it still
    // is.
    white->SetEnabled(false);
    inner->SetAlpha(0);
    EXPECT_EQ(See({{20, 0}}), ".") << "also below a widget that is switched off";
    inner->SetAlpha(1);
    white->SetEnabled(true);
    white->SetAlpha(1);
    EXPECT_EQ(See({{0, 0}, {20, 0}}), "ww");

    const int frame = engine::Time::FrameCount();
    EXPECT_EQ(inner->CalculateFinalAlpha(frame), 1);
    // The same frame number is passed again below, so a value remembered for that frame must not
    // outlive a change further up.
    panel->SetAlpha(0.5f);
    EXPECT_EQ(inner->CalculateFinalAlpha(frame), 0.5f) << "also twice in a frame";
}

TEST_F(Interface, WhatJoinsLaterLooksAsAfterARebuild) {
    panel->onCreateDrawCall = [](UIDrawCall*, engine::MeshFilter*, engine::MeshRenderer*) {};
    AddPatch({.x = -20, .color = {1, 1, 1, 0.5f}});
    Picture();
    Patch* other = AddPatch({.x = 20, .color = {1, 1, 1, 0.5f}});
    // The patch changes its shader while it belongs to no panel, so it joins again under the new
    // one in the next picture.
    other->RemoveFromPanel();
    other->shaderName = "Unlit/Premultiplied Colored";
    Picture();
    // The picture before this one has already taken the patch in. This one is the state that the
    // rebuild must reproduce exactly.
    const std::vector<engine::Color32> before = Picture();
    panel->RebuildAllDrawCalls();
    EXPECT_TRUE(Picture() == before);
}

TEST_F(Interface, AWidgetThatWasEmptyWhenItWasHiddenShowsAgain) {
    Patch* patches[] = {AddPatch({.x = -20, .color = kRed}), AddPatch({.x = 20, .color = kBlue})};
    for (Patch* patch : patches) {
        bool isEmpty = true;
        // The hook runs on geometry that is already filled, so clearing it leaves the patch
        // without vertices.
        patch->onFill = [&](UIGeometry& geometry) {
            if (isEmpty) geometry.Clear();
        };
        patch->MarkAsChanged();
        engine::Frame::Run();
        for (bool isShown : {false, true}) {
            patch->GetNode().SetActive(isShown);
            // Set before the frame runs, so the patch is empty while hidden and has something to
            // fill once it is shown again.
            isEmpty = !isShown;
            engine::Frame::Run();
        }
        EXPECT_EQ(See({{-20, 0}, {20, 0}}), "rb");
        // The hook refers to isEmpty, which ends with this round of the loop. It must be gone
        // before the patch can be filled again.
        patch->onFill = {};
    }
}

TEST_F(Interface, AnEffectLiesBetweenTwoWidgets) {
    // An effect is a foreign renderer in a sorting group. The blank widget beside the group draws
    // nothing itself but gives the effect its depth among the panel's widgets.
    auto addEffect = [&](int depth, engine::Color color) {
        engine::Node* node = AddNode("effect", panel->GetTransform());
        node->AddComponent<engine::SortingGroup>();
        node->AddComponent<UIBlankWidget>()->SetDepth(depth);
        engine::Node* square = AddNode("square", node->GetTransform());
        // The quad becomes 10 wide and 40 high, so it crosses all three places and the order alone
        // decides which colour shows.
        square->GetTransform().SetLocalScale({10, 40, 1});
        square->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
        engine::Material* material = engine::Create<engine::Material>(engine::Shader::Find("tessark/other/color"));
        material->SetMainColor(color);
        square->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    };
    AddPatch({.y = 5, .height = 10, .depth = 0, .color = kRed});
    addEffect(1, kGreen);
    Patch* front = AddPatch({.y = -5, .height = 10, .depth = 2, .color = kBlue});
    AddPatch(AddPanel("window", root->GetTransform(), 1)->GetTransform(), {.y = 15, .height = 10, .color = kRed});
    std::initializer_list<engine::Vector2> places = {{0, 5}, {0, -5}, {0, 15}};
    // The effect at depth 1 covers the red patch at 0 and lies behind the blue one at 2. The
    // window's panel is in front of both.
    EXPECT_EQ(See(places), "gbr");
    front->SetDepth(1);  // beside the effect, and then behind it
    front->SetDepth(0);
    EXPECT_EQ(See(places), "ggr");
    panel->RebuildAllDrawCalls();
    EXPECT_EQ(See(places), "ggr");

    // The switch is static, so the panels are rebuilt under it here and it is turned off again at
    // the end.
    UIPanel::s_bUseExSortingModel = true;
    front->SetDepth(2);
    panel->RebuildAllDrawCalls();
    UIPanel::list().back()->RebuildAllDrawCalls();
    EXPECT_EQ(See(places), "gbr") << "also where draw calls have groups of their own";
    UIPanel::s_bUseExSortingModel = false;
}

TEST_F(Interface, ABrokenWidgetCostsItselfAlone) {
    AddPatch({.x = -25, .width = 10, .color = kRed});
    // Three ways to fail side by side: a hook that throws, one colour too few for four vertices,
    // and more vertices than a draw call takes. Each is left out and logged, while its neighbours
    // still show.
    AddPatch({.x = -15, .width = 10})->onFill = [](UIGeometry&) { throw engine::Error("no lamp"); };
    AddPatch({.x = -5, .width = 10})->onFill = [](UIGeometry& geometry) { geometry.colors.pop_back(); };
    AddPatch({.x = 5, .width = 10})->onFill = [](UIGeometry& geometry) {
        // The three arrays grow alike, so it is their size that is refused and not a mismatch
        // between them.
        geometry.verts.resize(65000);
        geometry.uvs.resize(65000);
        geometry.colors.resize(65000);
    };
    AddPatch({.x = 15, .width = 10, .color = kGreen});
    EXPECT_EQ(See({{-25, 0}, {-15, 0}, {-5, 0}, {5, 0}, {15, 0}}), "r...g");
    for (const char* message : {"no lamp", "Found 4 of patch", "Too many vertices on one panel: 65000"})
        EXPECT_NE(logged.find(message), std::string::npos) << message;

    // The patch is alone in its panel, so when it breaks there is nothing left to draw. Mending it
    // must bring the drawing back from nothing.
    UIPanel* other = AddPanel("other", panel->GetTransform(), 1);
    Patch* alone = AddPatch(other->GetTransform(), {.y = 20, .width = 10, .color = kBlue});
    for (const bool isBroken : {false, true, false}) {
        alone->onFill = [isBroken](UIGeometry& geometry) { geometry.colors.resize(isBroken ? 3 : 4); };
        alone->MarkAsChanged();
        EXPECT_EQ(See({{0, 20}}), isBroken ? "." : "b") << "once mended it shows again";
    }
}

TEST_F(Interface, ManyVerticesNeedSeveralDrawCalls) {
    // The first four corners keep their values and the added vertices are zero, so the patch looks
    // as before but weighs 40000.
    auto grow = [](UIGeometry& geometry) {
        geometry.verts.resize(40000);
        geometry.uvs.resize(40000);
        geometry.colors.resize(40000);
    };
    Patch* red = AddPatch({.x = -10, .color = kRed});
    AddPatch({.x = 10, .color = kGreen})->onFill = grow;
    // 40000 and 4 vertices still fit one draw call. Once both patches have 40000, the sum of 80000
    // does not, and the panel has to split them.
    EXPECT_EQ(See({{-10, 0}, {10, 0}}), "rg");
    EXPECT_EQ(panel->drawCalls().size(), 1u);
    red->onFill = grow;
    red->MarkAsChanged();
    EXPECT_EQ(See({{-10, 0}, {10, 0}}), "rg");
    EXPECT_EQ(panel->drawCalls().size(), 2u);
    EXPECT_EQ(logged, "");
}

TEST_F(Interface, CallbacksMayChangeThePanelThatTheyRunIn) {
    Patch* first = AddPatch({.x = -20, .color = kRed});
    Patch* second = AddPatch({.color = kRed});
    Patch* third = AddPatch({.x = 20, .color = kGreen});
    Picture();
    // The hook destroys a sibling and then its own widget, adds another and refreshes the panel,
    // while the panel is still at work on its widgets.
    first->onChange = [&] {
        engine::DestroyImmediate(&second->GetNode());
        engine::DestroyImmediate(&first->GetNode());
        AddPatch({.color = kBlue});
        panel->Refresh();
    };
    // The hook keeps a handle of its own, which turns empty when the panel dies. Later calls then
    // do nothing instead of destroying it twice.
    third->onPostFill = [panel = engine::Handle<UIPanel>(panel)](UIWidget*, int, auto&, auto&, auto&) {
        if (panel) engine::DestroyImmediate(panel);
    };
    first->GetTransform().SetLocalPosition({-21, 0, 0});
    EXPECT_EQ(See({{-20, 0}, {0, 0}, {20, 0}}), "..g");
    // The blue patch was added in the midst of the last update and shows one picture later.
    EXPECT_EQ(See({{-20, 0}, {0, 0}, {20, 0}}), ".bg");
    third->MarkAsChanged();
    Picture();
    Picture();  // by now there is a new panel
    // A draw call without a manager would be one that the destroyed panel left behind.
    for (const engine::Handle<UIDrawCall>& drawCall : UIDrawCall::activeList()) EXPECT_TRUE(drawCall->manager);
    EXPECT_TRUE(third->panel);
    EXPECT_EQ(logged, "");
}

TEST_F(Interface, AWidgetShowsWhereItWasPutLast) {
    Patch* held = AddPatch({.color = kRed});
    Patch* hidden = AddPatch({.color = {0, 1, 0, 0}});
    panel->widgetsAreStatic = true;
    Picture();
    // The hook moves its own widget while the change of width is being handled. The panel must use
    // the last place: the patch then spans -1 to 21 and leaves -5 empty.
    held->onChange = [held] { held->GetTransform().SetLocalPosition({10, 0, 0}); };
    held->SetWidth(22);
    // Moved while its alpha is 0. The new place must not be lost, although it matters only once
    // the patch becomes visible.
    hidden->GetTransform().SetLocalPosition({-20, 0, 0});
    Picture();
    hidden->SetAlpha(1);
    EXPECT_EQ(See({{-20, 0}, {-5, 0}, {10, 0}}), "g.r");
}

/// Many small screens, with a few changes at a time. Each looks at once as if everything had been built anew.
TEST_F(Interface, AnyChangeLooksAsAfterARebuild) {
    engine::Texture* textures[] = {nullptr, Filled({255, 255, 255, 255}), Filled({255, 200, 100, 200})};
    std::uint32_t state = 0;
    auto pick = [&](int count) {
        // The arithmetic wraps at 32 bits, and the lowest ten bits are dropped because they repeat
        // soonest in such a generator.
        state = state * 1664525 + 1013904223;
        return static_cast<int>((state >> 10) % static_cast<std::uint32_t>(count));
    };
    // Both ends are included and the result is a float, so between(0, 4) / 4 gives 0, 0.25, 0.5,
    // 0.75 or 1.
    auto between = [&](int low, int high) { return static_cast<float>(low + pick(high - low + 1)); };
    for (std::uint32_t seed = 0; seed < 60; ++seed) {
        // Starting from the seed lets a failing screen be repeated by the number in its message.
        // Odd seeds run with the merger.
        state = seed * 7919 + 13;
        UIConfig::s_bUIMerger = seed % 2;
        engine::Node* top = AddNode("top", panel->GetTransform());
        UIPanel* list = AddPanel("list", top->GetTransform(), 1);
        std::vector<engine::Handle<Patch>> patches;
        // May return null, since a patch can have been destroyed in an earlier step while its
        // handle stays in the list.
        auto any = [&] { return patches[static_cast<std::size_t>(pick(static_cast<int>(patches.size())))].Get(); };
        auto somewhere = [&]() -> engine::Transform& {
            // The test for an empty list comes first, because any() would otherwise divide by a
            // count of zero. One pick in three then hangs the patch below another, and the rest go
            // to the list or the top node.
            Patch* above = patches.empty() || pick(3) > 0 ? nullptr : any();
            return above ? above->GetTransform() : pick(2) ? list->GetTransform() : top->GetTransform();
        };
        for (int i = 0; i < 8; ++i)
            patches.push_back(AddPatch(somewhere(), {.x = between(-25, 25),
                                                     .y = between(-20, 20),
                                                     .width = 4 + pick(30),
                                                     .height = 4 + pick(30),
                                                     .depth = pick(5),
                                                     .color = {between(0, 4) / 4, 1, between(0, 4) / 4, 1},
                                                     .texture = textures[pick(3)]}));
        for (int step = 0; step < 10; ++step) {
            for (int changes = 1 + pick(3); changes > 0; --changes) {
                Patch* patch = any();
                if (!patch) continue;
                const float alpha = between(0, 4) / 4;
                // Built anew for each change, as the entries refer to the patch and the alpha just
                // picked. One of them runs, at the end of the loop.
                const std::function<void()> all[] = {
                    [&] { Write(*patch, "mDepth", pick(6)); },
                    [&] { patch->SetAlpha(alpha); },
                    [&] {
                        patch->SetColor({1, between(0, 4) / 4, 1, pick(2) ? alpha : patch->GetAlpha()});
                    },
                    [&] {
                        // The patch leaves its draw call before the texture changes and joins a
                        // fitting one afterwards.
                        patch->RemoveFromPanel();
                        patch->texture = textures[pick(3)];
                        patch->MarkAsChanged();
                    },
                    [&] {  // it scrolls
                        // The region moves by as much as the list, the other way, so it stays
                        // where it was on the screen.
                        const float y = between(-30, 30);
                        list->GetTransform().SetLocalPosition({0, y, 0});
                        list->SetClipOffset({0, -y});
                    },
                    [&] {
                        top->GetTransform().SetLocalPosition({between(-9, 9), 0, 0});
                    },
                    [&] { list->SetAlpha(alpha); },
                    [&] { patch->GetNode().SetActive(!patch->GetNode().ActiveSelf()); },
                    [&] {
                        patch->GetTransform().SetLocalPosition({between(-30, 30), between(-25, 25), 0});
                    },
                    [&] { Write(*patch, pick(2) ? "mWidth" : "mHeight", 2 + pick(40)); },
                    [&] { Write(*patch, "mPivot", pick(9)); },
                    [&] {
                        engine::Transform& above = somewhere();
                        // A patch hung below its own descendant would close a circle in the tree,
                        // so such a pick changes nothing.
                        if (above.IsChildOf(patch->GetTransform())) return;
                        patch->GetTransform().SetParent(&above);
                        // Moving the transform does not by itself stand for telling the rects, so
                        // they are told here that their parent is another one.
                        for (UIRect* rect : patch->GetNode().GetComponentsInChildren<UIRect>(true))
                            rect->ParentHasChanged();
                    },
                    [&] { pick(4) ? void() : engine::DestroyImmediate(&patch->GetNode()); },
                    [&] {  // as clips do
                        engine::Color color = patch->color();
                        color.a = alpha;
                        Write(*patch, "mColor", color);
                    },
                    [&] { Write(*list, "mAlpha", alpha); },
                    [&] { list->SetEnabled(!list->IsEnabled()); },
                    [&] { list->SetClipping(pick(2) ? ClipMode::eSoftClip : ClipMode::eNone); },
                    [&] {
                        Write(*list, "mClipRange",
                              engine::Vector4{between(-9, 9), 0, between(10, 60), between(10, 60)});
                    },
                };
                all[pick(std::size(all))]();
            }
            // This picture relies on the panels noticing the changes themselves. The next one
            // comes after everything was marked and rebuilt, and must match it in each pixel.
            const std::vector<engine::Color32> before = Picture();
            for (const engine::Handle<Patch>& patch : patches)
                if (patch) patch->MarkAsChanged();
            for (UIPanel* each : UIPanel::list()) each->RebuildAllDrawCalls();
            ASSERT_TRUE(Picture() == before) << "screen " << seed << ", step " << step;
        }
        // Whatever the screen added hangs below this node, so the next seed starts with an empty
        // panel.
        engine::DestroyImmediate(top);
    }
    UIConfig::s_bUIMerger = false;
    EXPECT_EQ(logged, "");
}

/// A screen with all that can go wrong: several textures, grey and half transparent widgets, nested and turned clips.
class Screen : public Interface {
protected:
    Screen() {
        engine::Texture2D* checks = engine::Create<engine::Texture2D>(2, 2);
        checks->SetPixels(
            std::vector<engine::Color32>{{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {99, 9, 99, 0}});
        checks->filterMode = engine::FilterMode::Point;
        checks->Apply();
        engine::Texture2D* plain = Filled({200, 100, 50, 255});
        engine::Texture* textures[] = {checks, plain, nullptr};
        // Four columns and three rows, 15 apart and 18 wide, so that neighbours overlap. 5 and 12
        // share no divisor, so i * 5 % 12 gives each depth from 0 to 11 once. Patches next to each
        // other in depth have different textures: depths 0, 1 and 2 belong to patches 0, 5 and 10,
        // with textures 0, 2 and 1.
        for (int i = 0; i < 12; ++i) {
            patches.push_back(AddPatch({.x = static_cast<float>(i % 4 * 15 - 25),
                                        .y = static_cast<float>(i / 4 * 15 - 15),
                                        .width = 18,
                                        .height = 14 + i,
                                        .depth = i * 5 % 12,
                                        .color = {1, 1, 1, i % 5 == 0 ? 0.5f : 1},
                                        .texture = textures[i % 3]}));
            if (i % 4 == 1) patches.back()->SetGrayState(true);
        }
        window = AddPanel("window", panel->GetTransform(), 3);
        window->GetTransform().SetLocalPosition({10, 5, 0});
        window->SetClipping(ClipMode::eSoftClip);
        window->SetBaseClipRegion({0, 0, 40, 30});
        window->SetClipSoftness({3, 3});
        list = AddPanel("list", window->GetTransform(), 4);
        // Turned against the window, so the hard edge of this region crosses the window's soft one
        // at a slant.
        list->GetTransform().SetLocalEulerAngles({0, 0, 30});
        list->GetTransform().SetLocalScale({0.8f, 0.8f, 1});
        list->SetClipping(ClipMode::eSoftClip);
        list->SetBaseClipRegion({0, 0, 30, 50});
        list->SetClipSoftness({0, 0});
        // The rows are wider than the region, and the first and last, at -30 and 30, just touch
        // its edges at -25 and 25 from outside.
        for (int i = 0; i < 6; ++i)
            AddPatch(list->GetTransform(), {.y = static_cast<float>(i * 12 - 30),
                                            .width = 60,
                                            .height = 10,
                                            .depth = i,
                                            .color = {0.2f * static_cast<float>(i), 1, 0.3f, 1},
                                            .texture = textures[i % 2]});
        AddPatch(window->GetTransform(), {.width = 36, .height = 26, .color = {0.1f, 0.1f, 0.4f, 0.7f}});
    }
    // Runs after a failed assertion too, so the switch does not carry over into the next test.
    ~Screen() override { UIConfig::s_bUIMerger = false; }

    static void Rebuild() {
        for (UIPanel* each : UIPanel::list()) each->RebuildAllDrawCalls();
    }
    static std::size_t DrawCalls() {
        std::size_t count = 0;
        for (UIPanel* each : UIPanel::list()) count += each->drawCalls().size();
        return count;
    }
    /// How many pixels differ by more than what rounding does.
    static int Difference(const std::vector<engine::Color32>& a, const std::vector<engine::Color32>& b) {
        // Pictures of different size count as wholly different, and the same number keeps the loop
        // from reading past the shorter one.
        int count = a.size() == b.size() ? 0 : 1000000;
        // The sum over red, green and blue is compared with 6 first, and the outcome adds 0 or 1.
        // Differences of 2, 2 and 2 pass, while 3, 2 and 2 count as one pixel.
        for (std::size_t i = 0; count < 1000000 && i < a.size(); ++i)
            count += std::abs(a[i].r - b[i].r) + std::abs(a[i].g - b[i].g) + std::abs(a[i].b - b[i].b) > 6;
        return count;
    }

    std::vector<Patch*> patches;
    UIPanel *window, *list;
};

TEST_F(Screen, LooksTheSameMergedAndRebuiltAtEverySize) {
    // The odd size shifts the pixel centres against the edges of the widgets, which brings out
    // rounding that the even sizes may hide.
    for (auto [width, height] : {std::pair{80, 60}, {81, 61}, {240, 180}}) {
        SCOPED_TRACE(width);
        engine::Window::SetSize(width, height);
        UIConfig::s_bUIMerger = false;
        Rebuild();
        Picture();
        // The second picture after the rebuild is the reference, while the later ones are the
        // first after theirs. A rebuild thus has to be right at once.
        std::vector<engine::Color32> first = Picture();
        std::size_t drawCalls = DrawCalls();
        Rebuild();
        EXPECT_EQ(Difference(Picture(), first), 0);
        UIConfig::s_bUIMerger = true;
        Rebuild();
        EXPECT_EQ(Difference(Picture(), first), 0);
        // Without merging, the change of texture from one depth to the next splits the patches
        // into many draw calls. Merged ones hold several textures, so there must be fewer.
        EXPECT_LT(DrawCalls(), drawCalls);
        Save("screen" + std::to_string(width));
    }
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace ui
