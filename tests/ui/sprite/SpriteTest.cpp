/*
 * Builds sprites, textures and atlases under a panel, runs frames and checks the outcome twice
 * over: in the geometry that a widget holds and in the colours seen at points of the drawn
 * picture. The fixture's small atlas is shared by the sprites of a test, so a change to its sprite
 * data reaches all of them. Widgets are set up on inactive nodes, and a later change needs another
 * frame before the geometry shows it. Further tests cover finding sprites by name, replacing
 * atlases, loading them from a stream and stepping through animations with a clock of their own.
 */
#include <array>

#include "core/stream/QelmarStream.h"
#include "engine/scene/Time.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/components/Types.h"
#include "resource/components/UILoaders.h"
#include "resource/template/TypedValue.h"
#include "ui/Interface.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/sprite/Types.h"
#include "ui/sprite/UI2DSprite.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/sprite/UITexture.h"

namespace ui {
namespace {

using engine::Vector2;
using engine::Vector4;

/// An atlas of 16 by 16 pixels: a lamp of 8 by 8 in its upper left corner, whose left half is red and whose right one
/// is green, with a border of 2.
class SpriteTest : public Interface {
protected:
    // Rows of a texture count from the bottom, those of a sprite's rectangle from the top: the
    // pixels set at y = 8 to 15 are the ones that SetRect(0, 0, 8, 8) covers. The rest stays blue,
    // so a sprite that reads past its part shows at once.
    SpriteTest() {
        picture = engine::Create<engine::Texture2D>(16, 16);
        picture->filterMode = engine::FilterMode::Point;
        picture->SetPixels(0, 0, 16, 16, std::vector<engine::Color32>(256, {0, 0, 255, 255}));
        picture->SetPixels(0, 8, 4, 8, std::vector<engine::Color32>(32, {255, 0, 0, 255}));
        picture->SetPixels(4, 8, 4, 8, std::vector<engine::Color32>(32, {0, 255, 0, 255}));
        picture->Apply();
        atlas = MakeAtlas();
        AddSprite(*atlas, "lamp")->SetRect(0, 0, 8, 8);
    }
    UIAtlas* MakeAtlas() {
        auto* made = engine::Create<engine::Node>("atlas")->AddComponent<UIAtlas>();
        made->material = engine::Create<engine::Material>(engine::Shader::Find("Unlit/Transparent Colored"));
        made->material->SetMainTexture(picture);
        return made;
    }
    // The atlas owns the data. The returned pointer stays good when further sprites are added, as
    // the list holds shared pointers and growing it doesn't move what they point to.
    static UISpriteData* AddSprite(UIAtlas& atlas, const char* name) {
        atlas.mSprites.push_back(std::make_shared<UISpriteData>());
        atlas.mSprites.back()->name = name;
        return atlas.mSprites.back().get();
    }
    // Makes a widget that is complete before it becomes active: the node is off while setUp runs,
    // then switched on and given one frame to build its geometry. Atlas and name are set before
    // setUp, which can therefore override them, for instance by clearing the name. Widgets of
    // other types start without a picture.
    template <class T = UISprite, class F>
    T* Add(int width, int height, F setUp) {
        engine::Node* node = AddNode("sprite", panel->GetTransform());
        node->SetActive(false);
        T* sprite = node->AddComponent<T>();
        sprite->SetDimensions(width, height);
        if constexpr (std::is_same_v<T, UISprite>) {
            sprite->mAtlas = atlas;
            sprite->mSpriteName = "lamp";
        }
        setUp(*sprite);
        node->SetActive(true);
        engine::Frame::Run();
        return sprite;
    }

    engine::Texture2D* picture;
    UIAtlas* atlas;
};

// Sums the edges of each quad by the shoelace formula. Quads that run clockwise count as positive:
// (0,0), (0,1), (1,1), (1,0) gives 1. One that runs the other way is subtracted, so a wrong order
// of corners shows up in the sum. The number of vertices must be a multiple of four.
float Area(const UIGeometry& geometry) {
    float area = 0;
    for (std::size_t i = 0; i < geometry.verts.size(); i += 4)
        for (std::size_t k = 0; k < 4; ++k) {
            const engine::Vector3 a = geometry.verts[i + k], b = geometry.verts[i + (k + 1) % 4];
            area += (b.x * a.y - a.x * b.y) / 2;
        }
    return area;
}

TEST_F(SpriteTest, EachTypeShowsItsPartOfThePicture) {
    const struct {
        const char* what;
        SpriteType type;
        FlipMode flip;
        // Four for each quad: nine quads when sliced, two for a mirrored picture, twice nine for
        // its slices. A tile is the sprite without its borders, 8 - 2 - 2 = 4 units, so 32 / 4 = 8
        // of them fit each way.
        std::size_t vertices;
        const char* seen;  ///< from left to right, in steps of 4 units
    } cases[] = {
        {"plain", SpriteType::eSimple, FlipMode::eNothing, 4, "rrrrgggg"},
        {"turned", SpriteType::eSimple, FlipMode::eBoth, 4, "ggggrrrr"},
        {"sliced", SpriteType::eSliced, FlipMode::eNothing, 36, "rrrrgggg"},
        {"sliced and turned", SpriteType::eSliced, FlipMode::eHorizontally, 36, "ggggrrrr"},
        {"tiled", SpriteType::eTiled, FlipMode::eNothing, 8 * 8 * 4, "rgrgrgrg"},
        {"in parts", SpriteType::eAdvanced, FlipMode::eNothing, 36, "rrrrgggg"},
        {"mirrored", SpriteType::eMirror, FlipMode::eNothing, 8, "rrrgggrr"},
        {"mirrored in slices", SpriteType::eMirrorSliced, FlipMode::eNothing, 72, "rrggggrr"},
        {"mirrored, turned", SpriteType::eMirrorSliced, FlipMode::eHorizontally, 72, "ggrrrrgg"},
    };
    atlas->mSprites[0]->SetBorder(2, 2, 2, 2);
    for (const auto& c : cases) {
        UISprite* sprite = Add(32, 32, [&](UISprite& s) {
            s.SetSpriteType(c.type);
            s.SetFlip(c.flip);
        });
        EXPECT_EQ(sprite->geometry.verts.size(), c.vertices) << c.what;
        // The points from -15 to 13 don't lie evenly around the middle, so a mirrored row needn't
        // read the same backwards. "rrrgggrr" has red at -7 and green at 5, which fits a symmetric
        // picture whose colours meet between 5 and 7 units from its middle.
        std::string seen = See({{-15, 1}, {-11, 1}, {-7, 1}, {-3, 1}, {1, 1}, {5, 1}, {9, 1}, {13, 1}});
        // A tile is 4 units wide, of which each colour has 2.
        if (c.type == SpriteType::eTiled)
            seen = See({{-15, 1}, {-13, 1}, {-11, 1}, {-9, 1}, {-7, 1}, {-5, 1}, {-3, 1}, {-1, 1}});
        EXPECT_EQ(seen, c.seen) << c.what;

        for (const bool hasGradient : {false, true}) {
            sprite->SetApplyGradient(hasGradient);
            engine::Frame::Run();
            // Blue differs between the two passes, otherwise the second would set the colour that
            // the sprite already has.
            sprite->SetColor({0.2f, 1, hasGradient ? 0.7f : 0.3f, 0.5f});
            engine::Frame::Run();
            const std::vector<engine::Color> colors = sprite->geometry.colors;
            // Forces a rebuild. The colours that SetColor alone left behind must be the same as
            // those computed afresh, with and without a gradient.
            sprite->MarkAsChanged();
            engine::Frame::Run();
            EXPECT_TRUE(sprite->geometry.colors == colors) << c.what << " in another colour";
        }
        // The next case puts its sprite in the same place, so this one has to go first.
        engine::DestroyImmediate(&sprite->GetNode());
    }
    EXPECT_EQ(logged, "");
}

TEST_F(SpriteTest, FillingsCompleteEachOtherAndKeepThePicture) {
    // Amounts run from 0.05 to 0.95. A filling and the inverted filling of the remaining amount
    // must cover the widget exactly once: 40 * 20 = 800 square units, however the direction cuts
    // it.
    for (FillDirection direction : {FillDirection::eHorizontal, FillDirection::eVertical, FillDirection::eRadial90,
                                    FillDirection::eRadial180, FillDirection::eRadial360})
        for (float amount = 0.05f; amount < 1; amount += 0.1f) {
            float area = 0;
            for (bool invert : {false, true}) {
                UISprite* sprite = Add(40, 20, [&](UISprite& s) {
                    s.SetSpriteType(SpriteType::eFilled);
                    s.SetFillDirection(direction);
                    s.SetInvert(invert);
                    s.SetFillAmount(invert ? 1 - amount : amount);
                });
                area += Area(sprite->geometry);
                for (std::size_t i = 0; i < sprite->geometry.verts.size(); ++i) {
                    const engine::Vector3 place = sprite->geometry.verts[i];
                    const Vector2 uv = sprite->geometry.uvs[i];
                    // The sprite takes the left half and the upper half of the texture, so a
                    // corner's place alone determines its uv: the middle (0, 0) maps to (0.25,
                    // 0.75). A filling may cut the picture but not stretch or shift it.
                    EXPECT_NEAR(uv.x, (place.x + 20) / 40 * 0.5f, 0.001f);
                    EXPECT_NEAR(uv.y, 0.5f + (place.y + 10) / 20 * 0.5f, 0.001f);
                }
                engine::DestroyImmediate(&sprite->GetNode());
            }
            EXPECT_NEAR(area, 800, 0.1f) << static_cast<int>(direction) << " at " << amount;
        }

    UISprite* quarter = Add(40, 20, [&](UISprite& s) {
        s.SetSpriteType(SpriteType::eFilled);
        s.SetFillAmount(0.25f);
    });
    EXPECT_FLOAT_EQ(Area(quarter->geometry), 200);
    // An amount this close to zero leaves no geometry, rather than a sliver.
    quarter->SetFillAmount(0.0005f);
    engine::Frame::Run();
    EXPECT_FALSE(quarter->hasVertices());
    quarter->SetFillAmount(1.5f);
    // Amounts are clamped when they are set, so no frame is needed before reading.
    EXPECT_EQ(quarter->fillAmount(), 1);
}

TEST_F(SpriteTest, SizesFollowThePicture) {
    // The rectangle changes at once, when setUp is called and thus before Add makes the sprite;
    // type and flip wait in the returned function until Add runs it.
    auto setUp = [this](int width, int height, SpriteType type, FlipMode flip) {
        atlas->mSprites[0]->SetRect(0, 0, width, height);
        return [=](UISprite& s) {
            s.SetSpriteType(type);
            s.SetFlip(flip);
        };
    };
    // Pictures of an odd size have an empty column.
    UISprite* sprite = Add(62, 40, setUp(31, 20, SpriteType::eSimple, FlipMode::eNothing));
    // Each pixel is 62 / 31 = 2 units wide, so the empty column takes 2 units off the right edge,
    // 31 - 2 = 29. Turned over, the gap is on the left.
    EXPECT_EQ(sprite->GetDrawingDimensions(), (Vector4{-31, -20, 29, 20}));
    sprite->SetFlip(FlipMode::eHorizontally);
    EXPECT_EQ(sprite->GetDrawingDimensions(), (Vector4{-29, -20, 31, 20}));
    sprite->MakePixelPerfect();
    // The width of 31 goes up to the next even number, the height is even already.
    EXPECT_EQ(std::pair(sprite->width(), sprite->height()), std::pair(32, 20));

    // Borders keep their room, and a widget can't be smaller than they are.
    atlas->mSprites[0]->SetBorder(5, 4, 6, 4);
    sprite->SetSpriteType(SpriteType::eSliced);
    sprite->SetDimensions(50, 50);
    sprite->MakePixelPerfect();
    EXPECT_EQ(sprite->width(), 50);
    sprite->SetWidth(1);
    // The borders at the left and right need 5 + 6 = 11, which is rounded up to an even 12.
    EXPECT_EQ(sprite->width(), 12);

    UITexture* texture = Add<UITexture>(40, 40, [&](UITexture& t) {
        t.mTexture = engine::Create<engine::Texture2D>(32, 16);
        t.mFixedAspect = true;
    });
    // A picture of 32 by 16 fills the width of 40 with a height of 20. That is half the widget, so
    // a quarter stays free below and above.
    EXPECT_EQ(texture->drawRegion(), (Vector4{0, 0.25f, 1, 0.75f}));

    engine::Sprite* odd = engine::Create<engine::Sprite>(picture, engine::Rect{0, 0, 33, 17});
    odd->textureRect = odd->rect;
    // The picture is given as the next one; by the time Add returns it has become the current one.
    UI2DSprite* flat = Add<UI2DSprite>(40, 40, [&](UI2DSprite& s) { s.nextSprite = odd; });
    EXPECT_EQ(flat->sprite2D(), odd);
    flat->MakePixelPerfect();
    // Both sides are odd, 33 and 17, and both go up by one.
    EXPECT_EQ(std::pair(flat->width(), flat->height()), std::pair(34, 18));
}

TEST_F(SpriteTest, ExtremeTilesEndAndFlowingLightKeepsStep) {
    // Tiles of 8 units would make 12500 * 12500 quads here. The widget has to stop at its limit of
    // vertices instead of filling memory.
    UISprite* sprite = Add(100000, 100000, [&](UISprite& s) { s.SetSpriteType(SpriteType::eTiled); });
    EXPECT_LE(sprite->geometry.verts.size(), 65000u);

    engine::Shader* flowing = engine::Shader::Find("Unlit/Transparent Colored UV EX");
    ASSERT_TRUE(flowing);
    atlas->material->SetShader(flowing);
    sprite = Add(20, 20, [&](UISprite& s) { s.SetIconFlowColor(1, 2, 3, 0, 0, 4, 0, 0, 5); });
    ASSERT_EQ(sprite->geometry.extraUVs.size(), 4u);
    // The first three numbers are packed into one float, 1 * 65536 + 2 * 256 + 3, while the 4 and
    // the 5 are passed on as they are.
    EXPECT_EQ(sprite->geometry.extraUVs[2], (Vector4{3, 65536 + 512 + 3, 4, 5}));
    sprite->SetSpriteType(SpriteType::eFilled);
    sprite->SetFillAmount(0.5f);
    engine::Frame::Run();
    // Filling replaces the vertices. The extra values have to be made again along with them, one
    // for each vertex.
    EXPECT_EQ(sprite->geometry.extraUVs.size(), sprite->geometry.verts.size());
}

TEST_F(SpriteTest, ATextureAloneInItsDrawCallChangesInPlace) {
    engine::Texture2D *red = Filled({255, 0, 0, 255}), *green = Filled({0, 255, 0, 255});
    UITexture* texture = Add<UITexture>(20, 20, [&](UITexture& t) { t.mTexture = red; });
    engine::Handle<UIDrawCall> drawCall = texture->drawCall;
    EXPECT_EQ(See({{0, 0}}), "r");
    texture->SetMainTexture(green);
    // The same draw call takes the new texture; it isn't thrown away and made again.
    EXPECT_EQ(texture->drawCall, drawCall);
    EXPECT_EQ(See({{0, 0}}), "g");

    // Starts with the texture that the first widget shows. Giving the second another one must
    // leave the first as it is, hence "gr". At x = 25 the two don't overlap.
    UITexture* second = Add<UITexture>(20, 20, [&](UITexture& t) { t.mTexture = green; });
    second->GetTransform().SetLocalPosition({25, 0, 0});
    second->SetMainTexture(red);
    EXPECT_EQ(See({{0, 0}, {25, 0}}), "gr");
    engine::DestroyImmediate(red);
    EXPECT_EQ(See({{0, 0}, {25, 0}}), "g.") << "what lost its texture shows nothing";

    texture->SetMainTexture(nullptr);
    EXPECT_EQ(See({{0, 0}}), ".");
    texture->SetMainTexture(green);
    texture->SetSpriteType(SpriteType::eSliced);
    texture->SetBorder({4, 4, 4, 4});
    // Draws once with the green texture, so that the next change meets geometry that is already
    // built.
    Picture();
    texture->SetMainTexture(picture);
    const std::vector<engine::Color32> before = Picture();
    // Forces a rebuild to compare with. Borders are given in pixels, so their uvs depend on the
    // size of the texture, and a change of texture can't keep the old ones.
    texture->MarkAsChanged();
    EXPECT_TRUE(Picture() == before) << "borders count pixels of the texture";
}

// ---- Atlases ----

TEST_F(SpriteTest, AtlasesFindSpritesByName) {
    AddSprite(*atlas, "button red");
    AddSprite(*atlas, "Button_big_red");
    UISpriteData* late = AddSprite(*atlas, "lamp");
    EXPECT_EQ(atlas->GetSprite("lamp").get(), late) << "the last of that name";
    // Renames the data directly, without telling the atlas. A lookup must neither return it under
    // the old name nor miss it under the new one.
    late->name = "lantern";
    EXPECT_EQ(atlas->GetSprite("lantern").get(), late);
    EXPECT_EQ(atlas->GetSprite("lamp"), atlas->mSprites[0]);
    EXPECT_FALSE(atlas->GetSprite("oil"));

    using Names = std::vector<std::string>;
    // Each word has to occur, in any order and case. A name that equals the whole search but for
    // case is returned alone, as the next line shows.
    EXPECT_EQ(atlas->GetListOfSprites("RED button"), (Names{"button red", "Button_big_red"}));
    EXPECT_EQ(atlas->GetListOfSprites("Button red"), (Names{"button red"}));
    EXPECT_EQ(atlas->GetRandomSprite("lan"), "lantern");
    EXPECT_EQ(atlas->GetRandomSprite("x"), "");

    UISprite* unnamed = Add(10, 10, [](UISprite& s) { s.mSpriteName.clear(); });
    // A name that was empty from the start falls back to the atlas's first sprite.
    EXPECT_EQ(unnamed->spriteName(), "lamp");
    for (const char* nothing : {"oil", ""}) {
        // Setting an unknown or empty name is different: the sprite then shows nothing and doesn't
        // fall back to the first one, and a clone keeps that state.
        unnamed->SetSpriteName(nothing);
        engine::Frame::Run();
        EXPECT_FALSE(unnamed->isValid()) << nothing;
        EXPECT_FALSE(unnamed->hasVertices()) << nothing;
    }
    EXPECT_FALSE(unnamed->GetNode().Clone()->GetComponent<UISprite>()->isValid()) << "neither do its copies";
}

TEST_F(SpriteTest, AReplacedAtlasChangesWhatShows) {
    UIAtlas *other = MakeAtlas(), *third = MakeAtlas();
    AddSprite(*other, "lamp")->SetRect(8, 8, 8, 8);  // all blue
    Add(20, 20, [](UISprite&) {});
    EXPECT_EQ(See({{-5, 0}}), "r");
    atlas->SetReplacement(other);
    EXPECT_EQ(See({{-5, 0}}), "b");

    // No ring, be it by a call or by a template.
    other->SetReplacement(third);
    third->SetReplacement(atlas);
    EXPECT_FALSE(third->replacement());
    // Writes the field directly and so gets past the check in SetReplacement. Now atlas, other and
    // third form a ring, and both calls below have to return instead of following it for ever.
    third->mReplacement = atlas;
    EXPECT_FALSE(atlas->GetSprite("oil"));
    atlas->MarkAsChanged();
}

TEST_F(SpriteTest, AtlasResourcesHoldTheirSprites) {
    RegisterSpriteTypes();
    resource::RegisterComponentTypes();
    // The loader reads values in the order in which they are written here, so the two must change
    // together. The float comes back as the pixel size.
    auto stream = std::make_shared<core::QelmarStream>();
    stream->WriteInt(700);
    stream->WriteFloat(2);
    stream->WriteInt(1);
    stream->WriteString("Tessark.CommonSystem.UICommon.UI.UISpriteData");
    using namespace resource;
    ScriptFields{.type = &engine::TypeOf<UISpriteData>(),
                 .fields = {{.name = "name", .token = TypedValue::kString, .value = "bell"},
                            {.name = "width", .token = TypedValue::kInt, .value = 12}}}
        .Write(*stream, true);
    stream->WriteBool(false);
    stream->WriteInt(799);

    UIAtlasLoader loader("harbour", std::make_shared<core::QelmarStream>(stream->DetachMemoryStream(), true));
    while (!loader.ParseStep(0, 0)) continue;
    ASSERT_TRUE(loader.IsVaild()) << logged;
    auto* loaded = loader.AtlasObject()->GetComponent<UIAtlas>();
    ASSERT_TRUE(loaded && loaded->GetSprite("bell"));
    EXPECT_EQ(loaded->GetSprite("bell")->width, 12);
    EXPECT_EQ(loaded->pixelSize(), 2);
}

// ---- Animation ----

TEST_F(SpriteTest, FramesFollowTheClock) {
    double clock = 0;
    // The engine reads the local variable through a reference, so time moves only when the test
    // adds to it.
    engine::Time::SetClock([&] { return clock; });
    // Frames are sorted by name as text, which puts a10 before a2; "b" lacks the prefix and is
    // left out.
    for (const char* name : {"a10", "a2", "a1", "b"}) AddSprite(*atlas, name)->SetRect(0, 0, 8, 8);
    UISprite* sprite = Add(10, 10, [](UISprite&) {});
    auto* animation = sprite->GetNode().AddComponent<UISpriteAnimation>();
    animation->mFPS = 10;
    animation->mLoop = false;
    animation->SetNamePrefix("a");
    animation->ResetToBeginning();
    animation->Play();
    engine::Frame::Run();
    std::string seen = sprite->spriteName();
    // At 10 frames a second a step takes 0.1. The first pause completes one, the two of 0.05
    // complete one together, and the long one finds the last frame, where an animation without a
    // loop stops.
    for (double pause : {0.1, 0.05, 0.05, 0.9}) {
        clock += pause;
        engine::Frame::Run();
        seen += " " + sprite->spriteName();
    }
    EXPECT_EQ(seen, "a1 a10 a10 a2 a2");
    EXPECT_FALSE(animation->isPlaying());

    auto* flat = AddNode("flat", panel->GetTransform())->AddComponent<UI2DSprite>();
    auto* film = flat->GetNode().AddComponent<UI2DSpriteAnimation>();
    for (int i = 0; i < 3; ++i)
        film->frames.push_back(engine::Create<engine::Sprite>(picture, engine::Rect{0, 0, 8, 8}));
    // A negative rate plays backwards and wraps from frame 0 to 2. Each 0.11 is one step of 0.1,
    // and the 0.01 left over each time doesn't add up to another within five rounds.
    film->framerate = -10;
    std::string order;
    for (int i = 0; i < 5; ++i) {
        engine::Frame::Run();
        order += std::to_string(film->frameIndex);
        clock += 0.11;
    }
    EXPECT_EQ(order, "02102");
    // The function refers to a local variable, so it must be taken out before the test returns.
    engine::Time::SetClock(nullptr);
}

}  // namespace
}  // namespace ui
