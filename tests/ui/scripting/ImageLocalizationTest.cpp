/*
 * Checks that a picture with painted words gets labels carrying the loaded texts for whichever
 * texture it shows. The fixture writes a small dictionary into a stream and loads it into the
 * shared Localization. The test then marks the pictures below a window and swaps the texture, and
 * the labels follow at once, without a frame being run.
 */
#include <gmock/gmock.h>

#include "core/language/LanguageManager.h"
#include "core/language/Localization.h"
#include "core/stream/QelmarStream.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "ui/base/UIQuestions.h"
#include "ui/label/UILabelExt.h"
#include "ui/scripting/ImageLocalization.h"
#include "ui/scripting/Types.h"
#include "ui/sprite/UITexture.h"

namespace ui {
namespace {

using engine::Node;

/// A sign whose painted words are "Shop" and "Inn".
class ImageLocalizationTest : public testing::Test {
protected:
    ImageLocalizationTest() {
        RegisterScriptingTypes();
        manager.ParseLanguageList("english|English");
        manager.SetLanguage("english");
        core::QelmarStream writer;
        // The stream has no field names, so these writes must keep the order in which
        // LoadDictionary reads them.
        for (int empty : {1, 0, 0, 1}) writer.WriteInt(empty);  // version, two empty lists of texts, and one picture
        writer.WriteString("-sign");
        // Two texts follow, each written as a pair of strings: the words and then their layout.
        writer.WriteInt(2);
        // This holds a backslash and an n as two characters; the label is expected to show a real
        // line break.
        writer.WriteString("Shop\\nopen");
        writer.WriteString(R"({"fontSize":32,"position":{"x":5,"y":6,"z":0},"size":{"x":30,"y":20}})");
        writer.WriteString("Inn");
        writer.WriteString("");
        writer.WriteInt(0);
        core::QelmarStream reader(*writer.GetMemoryStream());
        core::Localization::Instance->LoadDictionary(&reader);
    }
    ~ImageLocalizationTest() override {
        // The dictionary and the language flags are static and outlive the fixture, so they are
        // reset for the next test.
        core::Localization::Instance->LoadDictionary(nullptr);
        core::LanguageManager::s_bLabelLanguage = core::LanguageManager::s_bImageLanguage = false;
        engine::Frame::Clear();
    }
    static engine::Texture2D* Named(const char* name) {
        auto* texture = engine::Create<engine::Texture2D>();
        texture->name = name;
        return texture;
    }

    core::LanguageManager manager;
};

TEST_F(ImageLocalizationTest, TextsFollowWhatThePictureShows) {
    Node* window = engine::Create<Node>("window");
    auto* sign = engine::Create<Node>("sign")->AddComponent<UITexture>();
    sign->GetTransform().SetParent(&window->GetTransform());
    sign->SetDimensions(100, 50);
    // The sign must already be below the window to be found here. It has no texture yet, so it
    // gets the component but no labels.
    core::Ask<ImageLocalizer>().MarkImages(*window);
    const auto* texts = sign->GetNode().GetComponent<ImageLocalizationEx>();
    ASSERT_TRUE(texts);
    EXPECT_TRUE(texts->labels.empty());

    sign->SetMainTexture(Named("sign_rgb"));
    ASSERT_EQ(texts->labels.size(), 2u);
    const UILabelExt& shop = *texts->labels[0];
    EXPECT_EQ(shop.text(), "Shop\nopen");
    EXPECT_EQ(shop.fontSize(), 32);
    EXPECT_EQ(shop.GetTransform().LocalPosition(), engine::Vector3(5, 6, 0));
    EXPECT_EQ(shop.width(), 90);
    EXPECT_EQ(shop.prefab_root.Get(), &window->GetTransform());
    EXPECT_EQ(texts->labels[1]->text(), "Inn");

    sign->SetMainTexture(Named("plain"));
    // The label is hidden rather than destroyed, so the reference taken above can still be read.
    EXPECT_FALSE(shop.GetNode().ActiveSelf());
}

}  // namespace
}  // namespace ui
