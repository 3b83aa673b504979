/*
 * Puts several sprites of one atlas into the cells of a single SplitSprite and reads the colours
 * back from what the panel draws. The node stays inactive until atlas, grid, names and flips are
 * set, and Wait then gives it time to show. Later changes to the name list are announced by
 * MarkAsChanged.
 */
#include "ui/Fingers.h"
#include "ui/sprite/SplitSprite.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Node;

class SplitSpriteTest : public Fingers {};

TEST_F(SplitSpriteTest, OneSpriteShowsSeveralPictures) {
    auto* picture = engine::Create<engine::Texture2D>(4, 2);
    using engine::Color32;
    const Color32 r{255, 0, 0, 255}, g{0, 255, 0, 255}, b{0, 0, 255, 255};
    picture->SetPixels(std::vector{r, r, g, b, r, r, g, b});
    picture->filterMode = engine::FilterMode::Point;
    picture->Apply();
    auto* atlas = AddNode("atlas", root->GetTransform())->AddComponent<UIAtlas>();
    auto* paint = engine::Create<engine::Material>(engine::Shader::Find("Unlit/Transparent Colored"));
    paint->SetMainTexture(picture);
    atlas->material = paint;
    auto part = [](const char* name, int x) {
        auto data = std::make_shared<UISpriteData>();
        data->name = name;
        data->SetRect(x, 0, 2, 2);
        return data;
    };
    atlas->mSprites = {part("red", 0), part("two", 2)};
    Node* node = AddNode("split", panel->GetTransform());
    node->SetActive(false);
    auto* split = node->AddComponent<SplitSprite>();
    split->mAtlas = atlas;
    split->mSpriteName = "red";
    split->SetDimensions(40, 20);
    split->gridX = 2;
    split->gridY = 2;
    // Cells run from the top left, row by row, each 20 by 10 units. The turned "two" shows blue
    // before green; the atlas has no "none", so its cell stays empty.
    split->allSpriteNames = {"red", "two", "two", "none"};
    split->allFlipType = {FlipMode::eNothing, FlipMode::eNothing, FlipMode::eHorizontally};
    node->SetActive(true);
    Wait();
    EXPECT_EQ(See({{-15, 5}, {-5, 5}, {2, 5}, {15, 5}, {-15, -5}, {-3, -5}, {5, -5}, {15, -5}}), "rrgbbg..");
    Save("split");
    // With three names for four cells, even the first cell is empty.
    split->allSpriteNames.pop_back();
    split->MarkAsChanged();
    EXPECT_EQ(See({{-15, 5}}), ".");
}

}  // namespace
}  // namespace ui
