/*
 * Checks which pictures come from renderers, materials, meshes, sprites and direct draw calls. The
 * tests put plain colours on the Stage, draw, and compare one letter for each point looked at,
 * with k for black. The view is 4 units by 2 on 64 by 32 pixels, and an unscaled square is one
 * unit wide, so at x 0 it covers -0.5 to 0.5. Where things overlap, the letter tells which one
 * came out on top.
 */
#include "engine/render/SortingGroup.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Stage.h"
#include "engine/render/Types.h"

namespace engine {
namespace {

TEST_F(Stage, SortingDecidesWhatIsOnTop) {
    struct Place {
        int layer, order, queue;
        float z;
    };
    // After the first pair the lower one is the nearer, at z 1 against 5, and in the third it has
    // the later queue as well. The stronger rule must win nevertheless.
    struct {
        const char* what;
        Place lower, upper;
    } cases[] = {
        {"nearer", {0, 0, 3000, 5}, {0, 0, 3000, 1}},
        {"queue before distance", {0, 0, 3000, 1}, {0, 0, 3001, 5}},
        {"order before queue", {0, 1, 3001, 1}, {0, 2, 3000, 5}},
        {"negative order", {0, -5, 3000, 1}, {0, 0, 3000, 5}},
        {"layer before order",
         {SortingLayer::Find("Terrain"), 9, 3000, 1},
         {SortingLayer::Find("Top Most"), 0, 3000, 5}},
    };
    // Both orders of creation are tried, so that the result can't come from which square was made
    // first.
    for (const auto& c : cases)
        for (bool upperFirst : {true, false}) {
            auto add = [](const Place& place, Color color) {
                Material* material = Paint(kClearPaint, color);
                material->SetRenderQueue(place.queue);
                MeshRenderer* renderer = AddSquare({0, 0, place.z}, material);
                renderer->sortingLayer = place.layer;
                renderer->sortingOrder = place.order;
                return &renderer->GetNode();
            };
            Node* one = upperFirst ? add(c.upper, kGreen) : add(c.lower, kRed);
            Node* other = upperFirst ? add(c.lower, kRed) : add(c.upper, kGreen);
            EXPECT_EQ(Draw(), "g") << c.what;
            DestroyImmediate(one);
            DestroyImmediate(other);
        }
}

TEST_F(Stage, GroupsStayTogether) {
    // Two figures of two parts each. Without groups the orders of the parts would mix them.
    auto addFigure = [](int order, Color back, Color front) {
        Node* figure = Create<Node>("figure");
        figure->AddComponent<SortingGroup>()->sortingOrder = order;
        int part = 0;
        for (Color color : {back, front}) {
            MeshRenderer* renderer = AddSquare({part * 0.5f, 0, 0}, Paint(kClearPaint, color));
            // The position used the number before it goes up here: the parts stand at x 0 and 0.5
            // with the orders 0 and 1, and the second covers the right half of the first.
            renderer->sortingOrder = part++;
            renderer->GetTransform().SetParent(&figure->GetTransform());
        }
        return figure;
    };
    Node* front = addFigure(2, kRed, kGreen);
    Node* back = addFigure(1, kBlue, kWhite);
    EXPECT_EQ(Draw({{-0.3f, 0}, {0.3f, 0}}), "rg");
    back->GetComponent<SortingGroup>()->sortingOrder = 3;
    EXPECT_EQ(Draw({{-0.3f, 0}, {0.3f, 0}}), "bw");
    // A group in a group: the inner ones only count below the outer one.
    Node* above = Create<Node>("above");
    above->AddComponent<SortingGroup>()->sortingOrder = 4;
    front->GetTransform().SetParent(&above->GetTransform());
    // The outer 4 beats the other figure's 3; the inner group's 2 would have lost to it.
    EXPECT_EQ(Draw({{-0.3f, 0}, {0.3f, 0}}), "rg");
}

TEST_F(Stage, DrawCallsOfOnePanelKeepTheirPlaces) {
    auto add = [](Color color, int place, int queue) {
        Material* material = Paint(kClearPaint, color);
        material->SetRenderQueue(queue);
        MeshRenderer* renderer = AddSquare({}, material);
        renderer->sortingPlace = place;
        return renderer;
    };
    MeshRenderer* upper = add(kGreen, 1, 3000);
    MeshRenderer* lower = add(kRed, 0, 3000);
    EXPECT_EQ(Draw(), "g");
    std::swap(upper->sortingPlace, lower->sortingPlace);
    EXPECT_EQ(Draw(), "r");

    // An effect lies between two of them, whatever the queues of its own materials are.
    MeshRenderer* window = add(kWhite, 0, 3004);
    window->GetTransform().SetPosition({0.5f, 0, 0});
    MeshRenderer* spark = add(kBlue, 0, 3900);
    // The group's queue 3002 stands in for the material's 3900: above the two at 3000, below the
    // window at 3004.
    spark->GetNode().AddComponent<SortingGroup>()->renderQueue = 3002;
    EXPECT_EQ(Draw({{-0.3f, 0}, {0.3f, 0}}), "bw");
}

TEST_F(Stage, QuadsThatShareATextureAreOneCall) {
    // 4 pixels at 10 to the unit make 0.4 units, so neighbours 0.5 apart leave a gap of 0.1. The
    // point x 0.25 lies in the gap between red and green.
    Sprite* red = Create<Sprite>(Filled({255, 0, 0, 255}, 4, 4), Rect{0, 0, 4, 4}, Vector2{0.5f, 0.5f}, 10.0f);
    Sprite* green = Create<Sprite>(Filled({0, 255, 0, 255}, 4, 4), Rect{0, 0, 4, 4}, Vector2{0.5f, 0.5f}, 10.0f);
    auto add = [](Sprite* sprite, float x) {
        SpriteRenderer* renderer = Create<Node>()->AddComponent<SpriteRenderer>();
        renderer->sprite = sprite;
        renderer->GetTransform().SetPosition({x, 0, 0});
        return renderer;
    };
    for (float x : {-1.5f, -1.0f, -0.5f, 0.0f}) add(red, x);
    for (float x : {0.5f, 1.0f, 1.5f}) add(green, x);
    Frame::Run();
    // One call for each texture; seven quads of two triangles make 14.
    EXPECT_EQ(Frame::Costs().drawCalls, 2);
    EXPECT_EQ(Frame::Costs().triangles, 14);
    EXPECT_EQ(Draw({{-1.5f, 0}, {0, 0}, {0.25f, 0}, {1.5f, 0}}), "rrkg");
}

TEST_F(Stage, SpritesShowTheirPartOfATexture) {
    Texture2D* sheet = Filled({0, 0, 0, 0}, 4, 2);
    // The rows go upward: red and green below, blue and white above, in the right half of the
    // sheet.
    sheet->SetPixels(2, 0, 2, 2,
                     std::vector<Color32>{{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 255, 255}});
    sheet->Apply();
    sheet->filterMode = FilterMode::Point;
    // The left half of the whole picture was trimmed away.
    Sprite* sprite = Create<Sprite>(sheet, Rect{0, 0, 4, 2}, Vector2{0, 0}, 2.0f);
    // At 2 pixels to the unit the sprite is 2 wide, from x -1 to 1. The offset moves the kept part
    // by 2 pixels, one unit, so it covers x 0 to 1 and -0.5 shows nothing.
    sprite->textureRect = {2, 0, 2, 2};
    sprite->textureRectOffset = {2, 0};
    SpriteRenderer* renderer = Create<Node>()->AddComponent<SpriteRenderer>();
    renderer->sprite = sprite;
    renderer->GetTransform().SetPosition({-1, -0.5f, 0});
    EXPECT_EQ(Draw({{-0.5f, 0}, {0.25f, -0.25f}, {0.75f, -0.25f}, {0.25f, 0.25f}, {0.75f, 0.25f}}), "krgbw");
    // Mirrored about its pivot at x 1, the sprite reaches from 1 to -1 with the green column
    // outermost. The magenta tint turns green to black and white to magenta.
    renderer->flipX = true;
    renderer->color = {1, 0, 1, 1};
    renderer->GetTransform().SetPosition({1, -0.5f, 0});
    EXPECT_EQ(Draw({{-0.75f, -0.25f}, {-0.25f, -0.25f}, {-0.75f, 0.25f}}), "krm");
}

TEST_F(Stage, MaterialsAreCopiedOnceAndBlocksGoBeforeThem) {
    Material* shared = Paint(kSolidPaint, kRed);
    MeshRenderer* left = AddSquare({-1, 0, 0}, shared);
    MeshRenderer* right = AddSquare({1, 0, 0}, shared);
    EXPECT_EQ(left->SharedMaterial(), shared);
    // The first GetMaterial gives the renderer a copy of its own and later calls return that copy.
    // Otherwise the green would reach the right square through the shared material.
    Handle<Material> own = left->GetMaterial();
    EXPECT_NE(own.Get(), shared);
    EXPECT_EQ(left->GetMaterial(), own.Get());
    EXPECT_EQ(left->SharedMaterial(), own.Get());
    own->SetMainColor(kGreen);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "gr");

    MaterialPropertyBlock block;
    block.SetColor("_Color", kBlue);
    // The block's colour goes before the material's, and null takes it off again: the right square
    // is red in the next picture.
    right->SetPropertyBlock(&block);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "gb");
    right->SetPropertyBlock(nullptr);

    // The copy lives on in a clone.
    Node* clone = left->GetNode().Clone({0, 0, 0}, {});
    DestroyImmediate(&left->GetNode());
    Graphics::FreeUnused();
    EXPECT_EQ(Draw({{-1, 0}, {0, 0}, {1, 0}}), "kgr");
    DestroyImmediate(clone);
    // Frames free what is unused after a while, within 600 here. The handle doesn't keep the
    // material alive and turns empty.
    for (int i = 0; i < 600; ++i) Frame::Run();
    EXPECT_FALSE(own);

    Material* given = Paint(kSolidPaint, kWhite);
    // A material handed over this way counts as the renderer's own, so GetMaterial makes no copy
    // of it.
    right->SetMaterial(given);
    EXPECT_EQ(right->GetMaterial(), given);
    // The callback takes the materials away just before the renderer is drawn; drawing must then
    // cope with none.
    right->beforeDraw = [&] { right->SetSharedMaterials({}); };
    EXPECT_EQ(Draw({{1, 0}}), "k");
}

TEST_F(Stage, BonesMoveVertices) {
    Mesh* mesh = SharedPrimitive(Primitive::Quad)->Copy();
    std::vector<BoneWeight> weights(4);
    for (int vertex : {0, 3}) weights[static_cast<std::size_t>(vertex)] = {{0}, {1}};              // left
    for (int vertex : {1, 2}) weights[static_cast<std::size_t>(vertex)] = {{1, 2}, {0.5f, 0.5f}};  // right
    mesh->SetBoneWeights(weights);
    mesh->SetBindPoses(std::vector<Matrix4x4>(3));
    Node* body = Create<Node>("body");
    std::vector<Handle<Transform>> bones;
    for (int i = 0; i < 2; ++i) {
        bones.emplace_back(&Create<Node>("bone")->GetTransform());
        bones.back()->SetParent(&body->GetTransform());
    }
    bones.emplace_back();  // an empty slot follows the node itself
    SkinnedMeshRenderer* renderer = body->AddComponent<SkinnedMeshRenderer>();
    renderer->SetSharedMesh(mesh);
    renderer->SetBones(bones);
    renderer->SetSharedMaterial(Paint(kSolidPaint, kRed));
    renderer->SetLocalBounds({{}, {5, 5, 5}});
    EXPECT_EQ(Draw({{0, 0}, {0.7f, 0}}), "rk");
    bones[1]->SetLocalPosition({1, 0, 0});  // the right edge follows by half
    EXPECT_EQ(Draw({{0, 0}, {0.7f, 0}, {1.2f, 0}}), "rrk");

    Node* clone = body->Clone({0, 0, 0}, {});
    DestroyImmediate(body);
    // The clone must follow its own bones, as the old ones are gone. The second child is bone 1,
    // and with half its weight the edge comes to 0.5 + 2 / 2 = 1.5, past the point 1.2.
    clone->GetTransform().Child(1)->SetLocalPosition({2, 0, 0});
    EXPECT_EQ(Draw({{0, 0}, {1.2f, 0}}), "rr");

    clone->GetTransform().SetPosition({7, 0, 0});
    clone->GetTransform().SetLocalScale({1, 3, 1});
    Mesh* baked = Create<Mesh>();
    clone->GetComponent<SkinnedMeshRenderer>()->BakeMesh(*baked);
    // Baking leaves out the node's position of 7 but keeps its scale: 0.5 * 3 = 1.5 in y.
    EXPECT_EQ(baked->Vertices()[0], (Vector3{-0.5f, -1.5f, 0}));
    EXPECT_EQ(baked->Vertices()[1], (Vector3{1.5f, 1.5f, 0}));
}

TEST_F(Stage, SomeThingsShowForOneFrame) {
    Material* red = Paint(kClearPaint, kRed);
    Material* sprites = Create<Material>(Shader::Find("tessark/2d/sprite"));
    Graphics::DrawMesh(SharedPrimitive(Primitive::Quad), Matrix4x4::Translate({-1, 0, 0}), red);
    std::vector<QuadVertex> quad{
        {{0.5f, -0.5f, 0}, {0, 0}}, {{0.5f, 0.5f, 0}, {0, 1}}, {{1.5f, 0.5f, 0}, {1, 1}}, {{1.5f, -0.5f, 0}, {1, 0}}};
    Graphics::DrawQuads(quad, sprites, Filled({0, 255, 0, 255}), {.sortingOrder = 1});
    Graphics::DrawQuads(quad, sprites, Filled({0, 0, 255, 255}), {.layer = 4});
    // The mask of 1 leaves out layer 4, and with it the blue quad.
    camera->cullingMask = 1;
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "rg");
    Frame::Run();
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "kk");
}

TEST_F(Stage, BlitsReadTheirSourceNeverTheirTarget) {
    RenderTexture* target = Create<RenderTexture>(64, 32);
    Graphics::Blit(Filled({0, 255, 0, 255}), target);
    RenderTexture::SetActive(target);
    EXPECT_EQ(Name(See()), "g");
    // Five pictures into their places, onto a target that is named as its own source.
    Material* atlas = Create<Material>(Shader::Find("tessark/imageeffect/equipment_atlas"));
    Color32 colors[] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 0, 255}, {0, 255, 255, 255}};
    for (int i = 0; i < 5; ++i) atlas->SetTexture("_Texture" + std::to_string(i + 1), Filled(colors[i]));
    Graphics::Blit(target, target, atlas);
    EXPECT_EQ(Name(See(-1.9f, -0.9f)) + Name(See(1.9f, -0.9f)) + Name(See(1.9f, -0.3f)) + Name(See(-1.9f, 0.9f)) +
                  Name(See(1.9f, 0.9f)),
              "rgbyc");

    // A line one pixel wide, blurred across.
    Texture2D* line = Filled({0, 0, 0, 255}, 64, 32);
    for (int y = 0; y < 32; ++y) line->SetPixel(32, y, {255, 255, 255, 255});
    line->Apply();
    Material* blur = Create<Material>(Shader::Find("tessark/imageeffect/dof_gaussian"));
    blur->SetVector("_Offsets", {1, 0, 0, 0});
    Graphics::Blit(line, target, blur);
    // 16 pixels make a unit, so these read the line itself, 2 pixels beside it and 8 beside it,
    // where the blur no longer reaches.
    int middle = See(0).r, beside = See(2 / 16.0f).r, far = See(8 / 16.0f).r;
    EXPECT_GT(middle, beside);
    EXPECT_GT(beside, 10);
    EXPECT_EQ(far, 0);
    RenderTexture::SetActive(nullptr);
}

TEST_F(Stage, CapturesCountFromTheLowerLeft) {
    AddSquare({1.5f, 0.5f, 0}, Paint(kSolidPaint, kRed));
    // No frame has drawn the square yet and a hidden one won't, so the capture has to draw the
    // picture itself.
    Frame::SetHidden(true);
    Frame::Run();  // draws nothing
    Texture2D* whole = Graphics::Capture();
    Frame::SetHidden(false);
    EXPECT_EQ(whole->Width(), 64);
    EXPECT_EQ(Name(whole->GetPixel(60, 30)) + Name(whole->GetPixel(60, 2)) + Name(whole->GetPixel(2, 30)), "rkk");
    Texture2D* part = Graphics::Capture({50, 20, 20, 20});  // reaches out of the window
    // Pixel (5, 5) of the part is (55, 25) of the window, on the square. (15, 15) would be (65,
    // 35), outside the 64 by 32, and comes out black.
    EXPECT_EQ(Name(part->GetPixel(5, 5)) + Name(part->GetPixel(15, 15)), "rk");
}

TEST_F(Stage, ComponentsAreKnownByName) {
    RegisterRenderTypes();
    Node* node = Create<Node>();
    for (const char* name : {"Camera", "MeshFilter", "MeshRenderer", "SkinnedMeshRenderer", "SpriteRenderer",
                             "SortingGroup", "Light", "TrailRenderer", "LineRenderer"}) {
        const Type* type = Type::Find(name);
        ASSERT_TRUE(type) << name;
        EXPECT_TRUE(node->AddComponent(*type));
    }
    EXPECT_EQ(node->GetComponents<Renderer>().size(), 5u);
}

TEST_F(Stage, BrokenMeshesAreReportedAndLeftOut) {
    MeshRenderer* renderer = AddSquare({}, Paint(kSolidPaint, kRed));
    // GetMesh gives the filter a copy first, else the changes below would reach the quad that
    // others share.
    Mesh* mesh = renderer->GetNode().GetComponent<MeshFilter>()->GetMesh();
    EXPECT_NE(mesh, SharedPrimitive(Primitive::Quad));
    // The quad has the vertices 0 to 3, so 4 is one too far. Both frames leave the mesh out, but
    // the message comes once.
    mesh->SetTriangles(std::vector{0, 1, 4});
    EXPECT_EQ(Draw(), "k");
    EXPECT_EQ(Draw(), "k");
    EXPECT_EQ(logged, "mesh Quad has triangles with vertices that it lacks");
    mesh->SetTriangles(std::vector{0, 1, 2, 1, 0, 3});
    mesh->SetNormals(std::vector<Vector3>(2));
    std::vector<Vector3> moved = mesh->Vertices();
    for (Vector3& vertex : moved) vertex.x += 1;
    mesh->SetVertices(moved);  // the triangles stay
    EXPECT_EQ(Draw({{0, 0}, {1, 0}}), "kr");
    // The second triangle needs vertex 3, which is gone now, so the mesh is left out again.
    mesh->SetVertices(std::span(moved).first(3));
    EXPECT_EQ(Draw({{1, 0}}), "k");
    for (Vector3& vertex : moved) vertex.x -= 1;
    mesh->SetVertices(moved);
    // Upload(true) gives up the program's own copy of the vertices: they can't be read any more,
    // yet the mesh still draws.
    mesh->Upload(true);
    EXPECT_EQ(Draw(), "r");
    EXPECT_TRUE(mesh->Vertices().empty());
    EXPECT_EQ(Draw(), "r");
}

TEST_F(Stage, AMeshThatTheGraphicsMemoryHasAloneCanBeCopied) {
    auto* filter = AddSquare({}, Paint(kSolidPaint, kRed))->GetNode().GetComponent<MeshFilter>();
    // The test needs a quad of its own, since Upload(true) would strip the one that
    // SharedPrimitive hands to everyone.
    Handle<Mesh> shared = CreatePrimitive(Primitive::Quad);
    shared->Upload(true);
    filter->SetSharedMesh(shared);
    EXPECT_EQ(Draw(), "r");
    filter->GetMesh()->SetVertices({});  // there is nothing that it could change
    // The filter's copy has to draw without the mesh that it was made from.
    DestroyImmediate(shared);
    EXPECT_EQ(Draw(), "r");
    filter->GetMesh()->Clear();
    EXPECT_EQ(Draw(), "k");
}

}  // namespace
}  // namespace engine
