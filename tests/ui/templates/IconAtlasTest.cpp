/*
 * Asks the icon cache for icons by name and type, and lets frames pass until the atlases have come
 * and the sprites show them. The cache maps a type to atlases, which are loaded as windows through
 * UIResFacade, so a request made before that is kept and answered later. Cache and facade are
 * singletons that outlast a test; atlases loaded here have to be cleared again.
 */
#include <gmock/gmock.h>

#include "ui/templates/IconAtlasCache.h"
#include "ui/templates/Windows.h"

namespace ui {
namespace {

/// Icons of type 1 lie in the atlases "icons0" and "icons1", those of type 2 in "skills".
class IconAtlasTest : public Windows {
protected:
    IconAtlasTest() {
        engine::TypeOf<UIAtlas>();
        for (const auto& [atlas, icon] : {std::pair("icons0", "rope"), {"icons1", "lamp"}, {"skills", "dive"}})
            AddWindow(atlas, [icon](engine::Node& top) {
                auto sprite = std::make_shared<UISpriteData>();
                sprite->name = icon;
                top.AddComponent<UIAtlas>()->mSprites.push_back(sprite);
            });
        // The name given for a type can be the common beginning of numbered atlases, as here for
        // "icons0" and "icons1", or an atlas's own name, as for type 2.
        icons.SetIconTypeAtlas(1, "icons");
        icons.SetIconTypeAtlas(2, "skills");
    }
    ~IconAtlasTest() override {
        for (const char* atlas : {"icons0", "icons1", "skills"}) icons.ClearIconAtlas(atlas);
    }
    static UISprite* AddSprite() { return engine::Create<engine::Node>("sprite")->AddComponent<UISprite>(); }
    // Runs frames, since an atlas arrives some time after the request. The atlas is checked too,
    // because the name alone doesn't prove that there is a picture.
    bool Shows(const UISprite& sprite, const std::string& icon) {
        return FramesUntil([&] { return sprite.atlas() && sprite.spriteName() == icon; });
    }

    IconAtlasCache& icons = *IconAtlasCache::Instance;
};

TEST_F(IconAtlasTest, IconsShowOnceTheirAtlasHasCome) {
    UISprite &first = *AddSprite(), &second = *AddSprite(), &moved = *AddSprite();
    // The same sprite is asked for twice before anything has come: the later request wins. The
    // same goes for a sprite whose second icon is of another type, whichever atlas arrives first.
    icons.SetItemIcon(first, {.name = "rope", .type = 1});
    icons.SetItemIcon(first, {.name = "lamp", .type = 1});
    icons.SetItemIcon(second, {.name = "rope", .type = 1});
    icons.SetItemIcon(moved, {.name = "rope", .type = 1});
    icons.SetItemIcon(moved, {.name = "dive", .type = 2});
    EXPECT_FALSE(first.atlas());
    EXPECT_TRUE(Shows(first, "lamp"));
    EXPECT_TRUE(Shows(second, "rope"));
    EXPECT_TRUE(Shows(moved, "dive"));
    EXPECT_EQ(first.atlas()->Name(), "icons1");

    // An icon that none of the loaded atlases has leaves the sprite as it was.
    icons.SetItemIcon(first, {.name = "nobody", .type = 1});
    EXPECT_EQ(first.spriteName(), "lamp");
    UISprite& other = *AddSprite();
    // With a second sprite given, the icon goes to that one and the first one's node is switched
    // off.
    icons.SetItemIcon(first, {.name = "lamp", .type = 1}, &other);
    EXPECT_EQ(other.spriteName(), "lamp");
    EXPECT_FALSE(first.GetNode().ActiveSelf());
}

TEST_F(IconAtlasTest, AnAtlasThatWentWithTheInterfaceIsMadeAgain) {
    UISprite &first = *AddSprite(), &second = *AddSprite();
    icons.SetItemIcon(first, {.name = "dive", .type = 2});
    ASSERT_TRUE(Shows(first, "dive"));
    // Destroys the object behind the cache's back. The next request must notice and make another;
    // it does so at once, without a frame, as nothing has to be loaded.
    engine::DestroyImmediate(&first.atlas()->GetNode());
    icons.SetItemIcon(second, {.name = "dive", .type = 2});
    EXPECT_TRUE(second.atlas());
}

TEST_F(IconAtlasTest, ClearedAtlasesLeaveNothing) {
    UISprite& sprite = *AddSprite();
    icons.SetItemIcon(sprite, {.name = "lamp", .type = 1});
    ASSERT_TRUE(Shows(sprite, "lamp"));
    // One load brought both atlases of the type, so clearing one doesn't release the other. Both
    // are gone only after the second is cleared and the waiting time is over.
    icons.ClearIconAtlas("icons1");
    Pass(31);
    EXPECT_TRUE(UIResFacade::Instance->IsResLoaded("icons0"));  // it was loaded with the other
    icons.ClearIconAtlas("icons0");
    Pass(31);
    EXPECT_FALSE(UIResFacade::Instance->IsResLoaded("icons0"));
    EXPECT_FALSE(UIResFacade::Instance->IsResLoaded("icons1"));
}

TEST_F(IconAtlasTest, AMissingAtlasIsTriedAgain) {
    // The name is listed but has no window behind it, so loading fails. Twenty frames later it has
    // been asked for once, not in every frame.
    AddRow("gems", 110'000'001);
    icons.SetIconTypeAtlas(3, "gems");
    UISprite& sprite = *AddSprite();
    icons.SetItemIcon(sprite, {.name = "ruby", .type = 3});
    Frames(20);
    EXPECT_EQ(resource::s_asked.size(), 1u);
    AddWindow("jewels", [](engine::Node& top) {
        auto data = std::make_shared<UISpriteData>();
        data->name = "ruby";
        top.AddComponent<UIAtlas>()->mSprites.push_back(data);
    });
    // The failed load must not block the type: with another atlas name the same request succeeds.
    icons.SetIconTypeAtlas(3, "jewels");
    icons.SetItemIcon(sprite, {.name = "ruby", .type = 3});
    EXPECT_TRUE(Shows(sprite, "ruby"));
    // The fixture's destructor doesn't know this atlas, so the test clears it.
    icons.ClearIconAtlas("jewels");
}

}  // namespace
}  // namespace ui
