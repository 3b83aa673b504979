/*
 * Draws quads and primitives with shaders found by name and checks the colours that come out, for
 * panels, packed glyphs, merged meshes, particles, shadows and texture formats. Most tests build
 * vertices with Pane(), turn them into a mesh and renderer with AddQuads(), set the material's
 * arrays or vectors, and then read the picture through Draw() or See(). Many of these shaders take
 * instructions from vertex data, such as a part number in a spare texture coordinate or an offset
 * added to uv, so the order of the corners matters. Where a test draws several cases in the same
 * place, it destroys each node before adding the next.
 */
#include "engine/render/Light.h"
#include "engine/render/Stage.h"

namespace engine {
namespace {

// One vertex as AddQuads() takes it. The white default lets a test leave the colour out when only
// the texture or material should count.
struct Corner {
    Vector3 position;
    Vector2 uv;
    Color color = kWhite;
};

/// Quads of four corners each, going round.
MeshRenderer* AddQuads(std::vector<Corner> corners, Material* material) {
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Color> colors;
    std::vector<int> triangles;
    for (const Corner& corner : corners) {
        int i = static_cast<int>(vertices.size());
        // Every fourth corner opens a new quad and adds both its triangles ahead of the vertices
        // they name. The number of corners must therefore be a multiple of four, or the last
        // indices point past the end.
        if (i % 4 == 0) triangles.insert(triangles.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
        vertices.push_back(corner.position);
        uv.push_back(corner.uv);
        colors.push_back(corner.color);
    }
    // Each call makes a mesh of its own, so tests may add further texture coordinates to it
    // afterwards without changing another quad.
    Mesh* mesh = Create<Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetTriangles(triangles);
    mesh->SetUV(0, uv);
    mesh->SetColors(colors);
    Node* node = Create<Node>();
    node->AddComponent<MeshFilter>()->SetSharedMesh(mesh);
    MeshRenderer* renderer = node->AddComponent<MeshRenderer>();
    renderer->SetSharedMaterial(material);
    return renderer;
}

// Corners go lower left, upper left, upper right, lower right, the order AddQuads() needs; data
// added later for each vertex has to follow it. The texture spans one unit from uv, so an offset
// of whole numbers moves the coordinates without changing their size.
std::vector<Corner> Pane(Rect at, Vector2 uv = {}, Color color = kWhite) {
    return {{{at.x, at.y, 0}, uv, color},
            {{at.x, at.YMax(), 0}, {uv.x, uv.y + 1}, color},
            {{at.XMax(), at.YMax(), 0}, {uv.x + 1, uv.y + 1}, color},
            {{at.XMax(), at.y, 0}, {uv.x + 1, uv.y}, color}};
}

TEST_F(Stage, EveryShaderNameCanBeDrawn) {
    std::vector<std::string> names = Shader::AllNames();
    // Keeps the loop below from passing on an empty or nearly empty list.
    EXPECT_GT(names.size(), 100u);
    for (const std::string& name : names) EXPECT_TRUE(Shader::Find(name)->IsSupported()) << name;
    EXPECT_EQ(logged, "");
}

TEST_F(Stage, PanelsClipAndGreyTheirWidgets) {
    Texture2D* red = Filled({255, 0, 0, 255});
    auto material = [&](const char* shader) {
        Material* made = Create<Material>(Shader::Find(shader));
        made->SetMainTexture(red);
        return made;
    };
    std::vector<Corner> wide = Pane({-2, -1, 4, 2});

    MeshRenderer* plain = AddQuads(wide, material("Unlit/Transparent Colored"));
    EXPECT_EQ(Draw({{-1.9f, 0}, {1.9f, 0}}), "rr");
    // The first number is the panel's alpha: half of 255 over black gives 128.
    plain->GetMaterial()->SetVector("_PanelAlphaMix", {0.5f, 10, 0, 0});
    camera->Render();
    EXPECT_NEAR(See().r, 128, 1);
    DestroyImmediate(&plain->GetNode());

    // The clipping panel lies around (0.5, 0) and is one unit wide; the outer one is turned by 90 degrees.
    MeshRenderer* clipped = AddQuads(wide, material("Hidden/Unlit/Transparent Colored 2"));
    Material* own = clipped->GetMaterial();
    // A range holds an offset in xy and a scale in zw, and the result must lie within -1 and 1.
    // Here x * 2 - 1 keeps 0 to 1, so -0.2 gives -1.4 and is cut.
    own->SetVector("_ClipRange0", {-1, 0, 2, 1});
    own->SetVector("_ClipArgs0", {1000, 1000, 0, 1});
    // The quarter turn lets height decide: 0.7 / 0.6 is 1.17, so the last point is cut by this
    // panel alone, as the inner one lets heights up to 1 through.
    own->SetVector("_ClipRange1", {0, 0, 1 / 0.6f, 0.5f});
    own->SetVector("_ClipArgs1", {1000, 1000, 1, 0});
    EXPECT_EQ(Draw({{0.5f, 0}, {-0.2f, 0}, {1.2f, 0}, {0.5f, 0.7f}}), "rkkk");
    own->SetVector("_ClipArgs0", {1, 1000, 0, 1});  // soft to the middle
    camera->Render();
    // The fade rises from 0 at x = 0 to 1 at 0.5. The expected 143 is 0.56 of 255, the value at x
    // = 0.28, a little to the right of the point asked for.
    EXPECT_NEAR(See(0.25f).r, 143, 2);
    DestroyImmediate(&clipped->GetNode());

    MeshRenderer* masked = AddQuads(wide, material("Hidden/Unlit/Transparent Colored (TextureClip)"));
    Texture2D* mask = Filled({255, 255, 255, 255}, 2, 1);
    mask->SetPixel(0, 0, {255, 255, 255, 0});
    mask->Apply();
    // Smoothing between the two pixels would blur the border between the hidden left half and the
    // visible right half.
    mask->filterMode = FilterMode::Point;
    masked->GetMaterial()->SetVector("_ClipRange0", {0, 0, 1, 1});
    masked->GetMaterial()->SetTexture("_ClipTex", mask);
    // The mask hides the first point, and the last lies outside the range of -1 to 1.
    EXPECT_EQ(Draw({{-0.5f, 0}, {0.5f, 0}, {1.5f, 0}}), "krk");
    DestroyImmediate(&masked->GetNode());

    // A v that starts at 20 asks for grey. Pure red then becomes 0.299 * 255 = 76 in all channels.
    AddQuads(Pane({-2, -1, 4, 2}, {0, 20}), material("Unlit/Transparent Colored"));
    camera->Render();
    EXPECT_NEAR(See().r, 76, 1);
    EXPECT_EQ(See().r, See().b);
}

TEST_F(Stage, APanelsAlphaCountsOnce) {
    // Vertices of most widgets hold their panel's alpha; those of some hold 1.
    constexpr Color kHalf{1, 1, 1, 0.5f}, kHalfOfIt{0.5f, 0.5f, 0.5f, 0.5f}, kPacked{0.49f, 1, 0.49f, 0.49f * 0.5f};
    // The panel's alpha is 0.5 throughout, and seen is 255 times the smaller of that and the
    // vertex's alpha: 1 and 0.5 both give 128, and 0.25 gives 64. Multiplying the two would count
    // the panel twice and show 64 for a vertex that already holds 0.5. In packed vertices 0.49
    // stands for a full value, so 0.49 * 0.5 is a half.
    struct {
        const char* shader;
        Color vertex;
        int seen;
    } cases[] = {
        {"Unlit/Transparent Colored", kHalf, 128},
        {"Unlit/Transparent Colored", kWhite, 128},
        {"Unlit/Transparent Colored", {1, 1, 1, 0.25f}, 64},
        {"Unlit/Premultiplied Colored", kHalfOfIt, 128},
        {"Unlit/Premultiplied Colored", kWhite, 128},
        {"Unlit/Transparent Packed", kPacked, 128},
        {"Unlit/Transparent Packed", {0.49f, 1, 0.49f, 0.49f}, 128},
        {"Hidden/Merger/Transparent Colored", kHalf, 128},
        {"Hidden/Merger/Premultiplied Colored", kHalfOfIt, 128},
        {"Hidden/Merger/Premultiplied Colored", kWhite, 128},
        {"Hidden/Merger/Transparent Packed", kPacked, 128},
    };
    for (const auto& c : cases) {
        Material* material = Create<Material>(Shader::Find(c.shader));
        material->SetMainTexture(Filled({255, 255, 255, 255}));
        material->SetVector("_PanelAlphaMix", {0.5f, 10, 0, 0});
        MeshRenderer* widget = AddQuads(Pane({-2, -1, 4, 2}, {}, c.vertex), material);
        camera->Render();
        EXPECT_NEAR(See().g, c.seen, 2) << c.shader << ' ' << c.vertex.a;
        DestroyImmediate(&widget->GetNode());
    }
}

TEST_F(Stage, PackedPicturesShowOneChannel) {
    for (const char* shader : {"Unlit/Transparent Packed", "Hidden/Merger/Transparent Packed"}) {
        Material* material = Create<Material>(Shader::Find(shader));
        material->SetMainTexture(Filled({255, 0, 255, 0}));
        // In a packed vertex the channel above one half selects which channel of the texture to
        // read. The left pane picks red, which is full, and the right one green, which is empty;
        // 0.49 elsewhere still counts as full colour, so the left is white.
        std::vector<Corner> corners = Pane({-2, -1, 2, 2}, {}, {1, 0.49f, 0.49f, 0.49f});
        for (Corner corner : Pane({0, -1, 2, 2}, {}, {0.49f, 1, 0.49f, 0.49f})) corners.push_back(corner);
        MeshRenderer* widget = AddQuads(corners, material);
        EXPECT_EQ(Draw({{-1, 0}, {1, 0}}), "wk") << shader;
        DestroyImmediate(&widget->GetNode());
    }
}

TEST_F(Stage, LightRunsOverIconsThatHoldColorsForIt) {
    Material* material = Create<Material>(Shader::Find("Hidden/Unlit/Transparent Colored UV EX 1"));
    material->SetMainTexture(Filled({0, 0, 0, 255}));
    MeshRenderer* icon = AddQuads(Pane({-2, -1, 4, 2}), material);
    Mesh* mesh = icon->GetNode().GetComponent<MeshFilter>()->SharedMesh();
    double now = 0;
    // The clock reads a local variable by reference, so it has to be taken back before the test
    // returns.
    Time::SetClock([&] { return now; });
    Frame::Run();
    // Puts the given numbers into the second texture coordinate and returns the highest value each
    // channel reaches along a diagonal of the icon during two seconds. The icon itself is black,
    // so whatever shows is the light. Alpha is left at 0 to make results easy to compare.
    auto brightest = [&](float first, float second, float third) {
        std::vector<Vector4> flow;
        // The corner's number is 1 for the top plus 2 for the right, which in the order of Pane()
        // gives 0, 1, 3, 2.
        for (float corner : {0.0f, 1.0f, 3.0f, 2.0f}) flow.push_back({corner, first, second, third});
        mesh->SetUV(1, flow);
        Color32 most{0, 0, 0, 0};
        for (int i = 0; i < 8; ++i) {  // while it runs over the whole icon
            now += 0.25;
            Frame::Run();
            camera->Render();
            for (float x = -1.95f; x < 1.95f; x += 0.05f) {
                Color32 seen = See(x, x * 0.45f);
                most = {std::max(most.r, seen.r), std::max(most.g, seen.g), std::max(most.b, seen.b), 0};
            }
        }
        return most;
    };
    EXPECT_EQ(brightest(0, 0, 0), Color32(0, 0, 0, 0));
    // Colours are packed into one number: 255 * 65536 is red and 255 is blue. Both must pass over
    // the icon at some time, though not together.
    Color32 two = brightest(255 * 65536, 255, 0);
    EXPECT_GT(std::min(two.r, two.b), 120);
    EXPECT_EQ(two.g, 0);
    Time::SetClock(nullptr);
}

TEST_F(Stage, MergedPanelsReadEightTextures) {
    Material* material = Create<Material>(Shader::Find("Hidden/Merger/Transparent Colored"));
    material->SetMainTexture(Filled({255, 0, 0, 255}));
    material->SetTexture("_Texture2", Filled({0, 255, 0, 255}));
    material->SetTexture("_Texture8", Filled({0, 0, 255, 255}));
    Texture2D* halfClear = Filled({0, 0, 0, 0});
    material->SetTexture("_TextureAlpha2", halfClear);
    std::vector<Corner> corners;
    // u counts textures in steps of 2; v + 2 marks glyphs.
    for (Corner corner : Pane({-2, -1, 1, 2}, {0, 0})) corners.push_back(corner);
    for (Corner corner : Pane({-1, -1, 1, 2}, {2, 2})) corners.push_back(corner);
    // 14 / 2 is 7, counted from 0, and so the eighth texture.
    for (Corner corner : Pane({0, -1, 1, 2}, {14, 0})) corners.push_back(corner);
    AddQuads(corners, material);
    // The second pane is a glyph whose alpha texture is empty, so nothing shows; the last point
    // has no pane at all.
    EXPECT_EQ(Draw({{-1.5f, 0}, {-0.5f, 0}, {0.5f, 0}, {1.5f, 0}}), "rkbk");
    material->SetTexture("_TextureAlpha2", nullptr);
    // Without an alpha texture the second texture shows by itself. The points lie near opposite
    // corners, where the coordinates come close to the next step of 2.
    EXPECT_EQ(Draw({{-0.9f, 0.9f}, {-0.1f, -0.9f}}), "gg");
}

TEST_F(Stage, PanesStandWhereTheirArraysSay) {
    // Two of many unit quads in one mesh, each with its number in z.
    std::vector<Corner> corners;
    for (float i : {0.0f, 1.0f})
        for (Corner corner : {Corner{{0, -1, i}, {0, 0}}, Corner{{0, 0, i}, {0, 1}}, Corner{{1, 0, i}, {1, 1}},
                              Corner{{1, -1, i}, {1, 0}}})
            corners.push_back(corner);
    Material* material = Create<Material>(Shader::Find("tessark/screen/tinted_panes"));
    Texture2D* texture = Filled({0, 0, 0, 255}, 2, 2);
    texture->SetPixel(0, 1, {255, 255, 255, 255});
    texture->SetPixel(1, 1, {255, 0, 0, 255});
    texture->Apply();
    texture->filterMode = FilterMode::Point;
    material->SetMainTexture(texture);
    // Places count down from the middle, and the first row of an atlas is on top.
    material->SetVectorArray("_PosOffset", std::vector<Vector4>{{-1, 1, 0.5f, 0.5f}, {0.5f, -0.5f, 0.5f, 0.5f}});
    // The panes take the upper left and upper right quarters of the texture: white, tinted green
    // by the colour array, and red. The lower pixels are black, so an atlas read upside down would
    // fail.
    material->SetVectorArray("_UVOffset", std::vector<Vector4>{{0, 0, 0.5f, 0.5f}, {0.5f, 0, 0.5f, 0.5f}});
    material->SetVectorArray("_Color", std::vector<Vector4>{{0, 1, 0, 1}, {1, 1, 1, 1}});
    AddQuads(corners, material)->GetTransform().SetPosition({500, 0, 0});  // its own place means nothing
    EXPECT_EQ(Draw({{-1.5f, -0.75f}, {-1.5f, -0.25f}, {1.5f, 0.75f}, {1.5f, 0.25f}}), "gkrk");
}

TEST_F(Stage, GlyphsAndBlobShadowsHaveLayoutsOfTheirOwn) {
    // Glyphs: every corner has its own number, and a place on the screen.
    Material* glyphs = Create<Material>(Shader::Find("tessark/screen/glyphs"));
    glyphs->SetVectorArray("_PosUV",
                           std::vector<Vector4>{{-1, 0, 0, 0}, {-1, -1, 0, 1}, {-0.5f, -1, 1, 1}, {-0.5f, 0, 1, 0}});
    glyphs->SetVectorArray("_Color", std::vector<Vector4>{{1, 1, 0, 1}});
    // All four corners share one position and differ only in z, so the glyph has an area only if
    // the array places them. One colour entry serves the whole glyph.
    AddQuads({{{0, 0, 0}, {}}, {{0, 0, 1}, {}}, {{0, 0, 2}, {}}, {{0, 0, 3}, {}}}, glyphs);
    EXPECT_EQ(Draw({{-1.5f, 0.5f}, {-0.5f, 0.5f}, {-1.5f, -0.5f}}), "ykk");

    // Shadows lie on the ground, each with its number in y.
    camera->GetTransform().SetPosition({0, 10, 0});
    camera->GetTransform().SetEulerAngles({90, 0, 0});
    Material* shadows = Create<Material>(Shader::Find("tessark/other/bottom_shadow"));
    shadows->SetMainTexture(Filled({255, 0, 0, 255}));
    // The quads have 1 in y and take the second entry: centre x = 1, z = -0.5, half a unit wide.
    // It ends at z = -0.25, so the point at (1, 0) stays black.
    shadows->SetVectorArray("_PosOffset", std::vector<Vector4>{{}, {1, -0.5f, 0.5f, 0.5f}});
    AddQuads({{{-0.5f, 1, 0.5f}, {}}, {{0.5f, 1, 0.5f}, {}}, {{0.5f, 1, -0.5f}, {}}, {{-0.5f, 1, -0.5f}, {}}}, shadows);
    EXPECT_EQ(Draw({{1, -0.5f}, {1, 0}, {0, -0.5f}}), "rkk");
}

TEST_F(Stage, MergedCharactersFindTheirPartsOfTheAtlas) {
    Color32 colors[] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}, {255, 255, 0, 255}, {0, 255, 255, 255}};
    struct {
        Vector4 first, second;
    } layouts[] = {
        {{0.390625f, 0.390625f, 0.390625f, 0.390625f}, {0.640625f, 0.296875f, 1, 0.43359375f}},
        {{0.511667f, 0.456667f, 0.511667f, 0.456667f}, {0.527778f, 0.263333f, 0.527778f, 0}},
    };
    Material* material = Create<Material>(Shader::Find("tessark/specific/zr/player_merge"));
    material->SetFloatArray("_FlashCol", std::vector<float>(5));
    std::vector<Corner> corners;
    std::vector<Vector2> parts;
    for (int part = 0; part < 5; ++part)
        for (Corner corner : Pane({-2 + 0.8f * static_cast<float>(part), -1, 0.8f, 2})) {
            // Shrinks the coordinates to 0.05 to 0.95, so that no sample falls on the border to a
            // neighbouring part of the atlas.
            corner.uv = corner.uv * 0.9f + Vector2{0.05f, 0.05f};
            corners.push_back(corner);
            parts.push_back({static_cast<float>(part), static_cast<float>(part)});
        }
    MeshRenderer* renderer = AddQuads(corners, material);
    renderer->GetNode().GetComponent<MeshFilter>()->SharedMesh()->SetUV(2, parts);
    for (const auto& layout : layouts) {
        RenderTexture* atlas = RenderTexture::GetTemporary(512, 512);
        Material* filler = Create<Material>(Shader::Find("tessark/imageeffect/equipment_atlas"));
        // The shader that fills the atlas and the one that reads it must get the same layout, or
        // the characters would show the wrong parts.
        for (Material* each : {filler, material}) {
            each->SetVector("_UVPos1", layout.first);
            each->SetVector("_UVPos2", layout.second);
        }
        for (int i = 0; i < 5; ++i) filler->SetTexture("_Texture" + std::to_string(i + 1), Filled(colors[i]));
        Graphics::Blit(atlas, atlas, filler);
        material->SetMainTexture(atlas);
        // One point in each strip of 0.8, in the order of the parts.
        EXPECT_EQ(Draw({{-1.9f, -0.9f}, {-0.8f, 0}, {0, 0.9f}, {0.8f, 0}, {1.9f, 0.9f}}), "rgbyc");
    }
}

TEST_F(Stage, LightsAndShadowsFollowTheirDirection) {
    camera->GetTransform().SetPosition({0, 10, 0});
    camera->GetTransform().SetEulerAngles({90, 0, 0});  // from above: z is up in the picture
    Node* ground = Create<Node>("ground");
    ground->AddComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Plane));
    ground->AddComponent<MeshRenderer>()->SetSharedMaterial(Paint("Mobile/Diffuse"));
    EXPECT_EQ(Draw(), "w");  // without a light all is as bright as it can be

    Material* paint = Paint(kSolidPaint, kRed);
    Node* box = Create<Node>("box");
    // The cube is shared with others, so its vertices are moved in a copy.
    Mesh* raised = SharedPrimitive(Primitive::Cube)->Copy();
    std::vector<Vector3> vertices = raised->Vertices();
    // Half the size and one up: the box spans heights from 0.75 to 1.25, while its node stays on
    // the ground.
    for (Vector3& vertex : vertices) vertex = vertex * 0.5f + kUp;
    raised->SetVertices(vertices);
    box->AddComponent<MeshFilter>()->SetSharedMesh(raised);
    box->AddComponent<MeshRenderer>()->SetSharedMaterial(paint);
    // The shadow moves as far along x as the box is high, so the middle at height 1 falls on x =
    // 1, clear of the box seen from above.
    paint->SetVector("_SDirection", {1, -1, 0, 1});
    camera->Render();
    EXPECT_EQ(Name(See()), "r");
    // 153 is 0.6 of white. A second triangle darkening the same pixel would leave 0.36, about 92.
    EXPECT_NEAR(See(1).r, 153, 2);  // drawn once, although many triangles fall there
    // The shadow comes from this pass alone; without it the ground is white again.
    paint->SetPassEnabled("Vertex", false);
    EXPECT_EQ(Draw({{1, 0}}), "w");

    Light* sun = Create<Node>("sun")->AddComponent<Light>();
    sun->color = {0, 0, 0.5f, 1};
    sun->GetTransform().SetEulerAngles({90, 0, 0});
    camera->Render();
    Color32 lit = See(1);
    sun->GetTransform().SetEulerAngles({-90, 0, 0});
    camera->Render();
    // A sun shining down adds its blue, 0.5 * 255 = 128, and one shining up adds nothing. Red
    // stays equal, as the sun has none.
    EXPECT_NEAR(lit.b - See(1).b, 128, 2);
    EXPECT_EQ(lit.r, See(1).r);
}

TEST_F(Stage, SilhouettesShowBehindWallsOnly) {
    Material* hero = Paint("tessark/3d/normal/opaque/texture_x_ray", kRed);
    hero->SetColor("_RimColor", kBlue);
    hero->SetRenderQueue(1999);
    AddSquare({-0.75f, 0, 0.5f}, hero);
    AddSquare({-0.75f, 0, 1}, hero);  // its own front doesn't hide anything
    AddSquare({0, 0, 0}, Paint(kSolidPaint, kGreen));
    camera->Render();
    // At -1 there is only the hero, whose rear square must not show through the front one; at 0.2
    // there is only the wall.
    EXPECT_EQ(Name(See(-1)) + Name(See(0.2f)), "rg");
    // Here the green wall stands before the red hero, so blue can only come from the rim colour.
    EXPECT_GT(See(-0.4f).b, 50);
}

TEST_F(Stage, OutlinesStayAroundTheirModel) {
    MeshRenderer* hero = AddSquare({}, nullptr);
    // An outline needs a body with sides, so a cube replaces the flat square.
    hero->GetNode().GetComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Cube));
    for (const char* shader :
         {"tessark/3d/normal/opaque/texture_outline", "tessark/3d/normal/transparent/texture_outline"}) {
        hero->SetSharedMaterial(Paint(shader, kRed));
        // The middle must show the model's own red, not the outline drawn across it.
        EXPECT_EQ(Draw(), "r") << shader;
    }
}

TEST_F(Stage, ManyCopiesInOneMeshStandWhereTheirArrayPutsThem) {
    Material* drops = Create<Material>(Shader::Find("Hidden/merge/static/drops"));
    // The last number is a scale. The second copy covers only 0.75 to 1.25, so 1.4 is black,
    // although at full size it would reach 1.5.
    drops->SetVectorArray("_Transforms", std::vector<Vector4>{{-1, 0, 0, 1}, {1, 0, 0, 0.5f}});
    std::vector<Corner> corners = Pane({-0.5f, -0.5f, 1, 1}, {}, kRed);
    for (Corner corner : Pane({-0.5f, -0.5f, 1, 1}, {}, kGreen)) corners.push_back(corner);
    MeshRenderer* renderer = AddQuads(corners, drops);
    std::vector<Vector2> numbers(8);
    // The first four vertices keep number 0 and the other four get 1, which picks their entry in
    // the array.
    for (std::size_t i = 4; i < 8; ++i) numbers[i].x = 1;
    renderer->GetNode().GetComponent<MeshFilter>()->SharedMesh()->SetUV(2, numbers);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {1.4f, 0}, {0, 0}}), "rgkk");

    camera->SetReplacementShader(Shader::Find("Hidden/tessark/other/overdraw"), "RenderType");
    camera->Render();
    // If the replacement ignored the array, both quads would lie on the origin, and the middle
    // would not be empty.
    EXPECT_TRUE(See(-1).r > 0 && See(1).r > 0 && See(0).r == 0) << "also with another shader";
}

TEST_F(Stage, EffectsLeaveOutWhatTheirMaterialSays) {
    // One value for each shader, with the letters expected at x = -1.5, -0.25 and 1.5. The cut at
    // 0.6 is measured in the texture's u, where these points lie at 0.125, 0.44 and 0.875, so only
    // the last is gone.
    struct {
        const char* shader;
        const char* property;
        Vector4 value;
        const char* seen;
    } cases[] = {
        {"tessark/particle/particle_add_color", "_ClipRange0", {-1, 1, 0, -1}, "kwk"},  // left, upper, right, lower
        {"tessark/effect/cut", "_CutX", {0.6f, 0, 0, 0}, "wwk"},
        {"tessark/particle/particle_dissolve", "_EdgeColor", {}, "wwk"},
    };
    for (const auto& c : cases) {
        Material* material = Create<Material>(Shader::Find(c.shader));
        material->SetColor("_TintColor", {0.5f, 0.5f, 0.5f, 0.5f});
        material->SetVector(c.property, c.value);
        material->SetTexture("_DissolveTex", Filled({255, 255, 255, 255}));
        MeshRenderer* effect = AddQuads(Pane({-2, -1, 4, 2}), material);
        // How much is gone grows to the right.
        effect->GetNode().GetComponent<MeshFilter>()->SharedMesh()->SetUV(
            1, std::vector<Vector2>{{-1, 0}, {-1, 0}, {3, 0}, {3, 0}});
        EXPECT_EQ(Draw({{-1.5f, 0}, {-0.25f, 0}, {1.5f, 0}}), c.seen) << c.shader;
        DestroyImmediate(&effect->GetNode());
    }
}

TEST_F(Stage, WhatDissolvesFallsApartWithoutATextureForIt) {
    Material* material = Create<Material>(Shader::Find("tessark/particle/particle_dissolve"));
    material->SetColor("_TintColor", kWhite);
    material->SetColor("_EdgeColor", kClear);
    MeshRenderer* effect = AddQuads(Pane({-2, -1, 4, 2}), material);
    // The amount is the same at all corners, so any holes must come from the shader's own pattern.
    effect->GetNode().GetComponent<MeshFilter>()->SharedMesh()->SetUV(1, std::vector<Vector2>(4, {0.5f, 0}));
    camera->Render();
    int left = 0;
    // Takes 40 samples. The limits below ask only for a mixture, neither a whole pane nor an empty
    // one, and don't depend on the exact pattern.
    for (float x = -1.95f; x < 2; x += 0.1f) left += See(x).r == 255;
    EXPECT_GT(left, 5);
    EXPECT_LT(left, 35);
}

TEST_F(Stage, TexturesLookTheSameInEveryFormat) {
    // What is left of (204, 102, 51, 153) in each format. Rgb565 rounds: 204 becomes step 25 of
    // 31, which reads back as 206, and 102 becomes step 25 of 63, which is 101. In Rgba4444 all
    // four are multiples of 17 and survive exactly.
    struct {
        TextureFormat format;
        Color32 seen;
    } cases[] = {
        {TextureFormat::R8, {204, 0, 0, 255}},          {TextureFormat::Alpha8, {255, 255, 255, 153}},
        {TextureFormat::Rgb24, {204, 102, 51, 255}},    {TextureFormat::Rgba32, {204, 102, 51, 153}},
        {TextureFormat::Argb32, {204, 102, 51, 153}},   {TextureFormat::Rgb565, {206, 101, 49, 255}},
        {TextureFormat::Rgba4444, {204, 102, 51, 153}},
    };
    RenderTexture* target = Create<RenderTexture>(64, 32);
    for (const auto& c : cases)
        for (bool mipmaps : {false, true}) {
            // Rows of three pixels take 3 bytes in R8 and 9 in Rgb24, so an upload that expects
            // rows padded to four bytes would show here.
            Texture2D* texture = Create<Texture2D>(3, 3, c.format, mipmaps);
            texture->SetPixels(std::vector<Color32>(9, {204, 102, 51, 153}));
            texture->Apply();
            Graphics::Blit(texture, target);
            // See() must read the target here instead of the camera's picture, until the end of
            // the test sets it back.
            RenderTexture::SetActive(target);
            Color32 seen = See();
            EXPECT_NEAR(seen.r, c.seen.r, 1) << static_cast<int>(c.format);
            EXPECT_NEAR(seen.g, c.seen.g, 1);
            EXPECT_NEAR(seen.b, c.seen.b, 1);
            EXPECT_NEAR(seen.a, c.seen.a, 1);
        }
    // One row changes, the rest stays.
    Texture2D* texture = Filled({255, 0, 0, 255}, 1, 4);
    texture->filterMode = FilterMode::Point;
    // Using the texture once before the change makes the second Apply() an update of a texture
    // already drawn.
    Graphics::Blit(texture, target);
    texture->SetPixel(0, 3, {0, 255, 0, 255});
    texture->Apply();
    Graphics::Blit(texture, target);
    // Row 3 is the top one, so the green appears above and the red remains below.
    EXPECT_EQ(Name(See(0, 0.9f)) + Name(See(0, -0.9f)), "gr");

    // A compressed block of one colour: a base of red in both halves, no steps.
    Texture2D* packed = Create<Texture2D>(4, 4, TextureFormat::Etc2Rgb);
    packed->LoadRawData(std::vector<std::uint8_t>{0xF8, 0, 0, 2, 0, 0, 0, 0});
    packed->Apply();
    Graphics::Blit(packed, target);
    EXPECT_GT(See().r, 240);
    EXPECT_LT(See().g, 10);
    RenderTexture::SetActive(nullptr);
}

}  // namespace
}  // namespace engine
