/*
 * Checks how chat text with face codes becomes label text with gaps and sprites laid over them.
 * The fixture registers a window to serve as the face and ties a ChatFaceLabel to a UILabel on the
 * same node. Tests set a text, then compare the label's text, the sprites found below it and the
 * manager's count of open objects. Measuring matters as much as replacing, since a face's place
 * follows from the width of the text before it and the line it falls on.
 */
#include <ctime>

#include <gmock/gmock.h>

#include "engine/text/Font.h"
#include "ui/chat/ChatFaceLabel.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/templates/Windows.h"

namespace ui {
namespace {

class ChatFaceTest : public Windows {
protected:
    ChatFaceTest() {
        engine::TypeOf<UISprite>();
        engine::TypeOf<UISpriteAnimation>();
        AddWindow("ui_chat_face", [](engine::Node& top) {
            top.AddComponent<UISprite>();
            top.AddComponent<UISpriteAnimation>();
        });
        UIResFacade::Instance->DestroyObject(Open("ui_chat_face"));
        auto* node = engine::Create<engine::Node>("chat");
        label = node->AddComponent<UILabel>();
        label->SetTrueTypeFont(engine::Font::Default());
        label->SetFontSize(20);
        label->SetOverflowMethod(LabelOverflow::eResizeHeight);
        label->SetWidth(200);
        chat = node->AddComponent<ChatFaceLabel>();
        chat->label = label;
    }
    /// Such as "f0401 32x32 at 7 -22".
    std::string Faces() const {
        // The casts cut towards zero, so expected places have to be cut the same way. No faces
        // give an empty string.
        std::string text;
        for (UISprite* face : label->GetNode().GetComponentsInChildren<UISprite>()) {
            const engine::Vector3 place = face->GetTransform().LocalPosition();
            text += face->mSpriteName + " " + std::to_string(face->width()) + "x" + std::to_string(face->height()) +
                    " at " + std::to_string(static_cast<int>(place.x)) + " " +
                    std::to_string(static_cast<int>(place.y)) + "; ";
        }
        return text;
    }
    UILabel* label;
    ChatFaceLabel* chat;
};

TEST_F(ChatFaceTest, FacesTakeTheirCodesPlace) {
    const std::string gap(6, ' ');
    // A code is #f and two digits, so the b of "#f05b" stays text. The sprite's name has the
    // number less one and then 01: 05 gives f0401. Numbers out of range, letters and a lone digit
    // stay as typed. A second line lies 24 lower, which turns -22 into -46.
    const struct {
        std::string text, shown, faces;
    } cases[] = {{"#f05b", gap + "b", "f0401 32x32 at -5 -22; "},
                 {"&PS*", gap, "f3001 22x30 at 0 -24; "},
                 {"#f31 #f35 #f00 #fab #f3", "#f31 #f35 #f00 #fab #f3", ""},
                 {"灯\n#f01", "灯\n" + gap, "f0001 32x32 at -5 -46; "}};
    for (const auto& [text, shown, faces] : cases) {
        chat->SetTxt(text);
        EXPECT_EQ(label->text(), shown) << text;
        EXPECT_EQ(Faces(), faces) << text;
    }
    EXPECT_EQ(manager->GetUIObjectNums(), 1) << "one face serves them all";
    // Common text keeps its codes as plain characters, and the faces of the text before it go.
    chat->SetCommonTxt("#f01");
    EXPECT_EQ(label->text(), "#f01");
    EXPECT_EQ(Faces(), "");

    label->SetWidth(40);
    chat->SetTxt("lamp#f01");
    EXPECT_EQ(label->text(), "lamp\n" + gap) << "a face that doesn't fit has a line of its own";
    chat->Destory();
    Run(2);
    EXPECT_EQ(manager->GetUIObjectNums(), 0);
}

TEST_F(ChatFaceTest, FacesFollowTheLabelsLines) {
    const float lamp = chat->CalculateTxtSize("lamp", 1000).x;
    const int width = static_cast<int>(2 * lamp);
    // Two lamps and the space between them are wider than this, so the second lamp wraps and the
    // face starts one lamp in. The last text sends its first 灯 down along with the face, which
    // then starts one 灯 in.
    label->SetWidth(width);
    const struct {
        std::string text;
        float before;  ///< the face, on the second line
    } cases[] = {{"lamp lamp#f01", lamp},
                 {"灯 lamp lamp#f01", chat->CalculateTxtSize("灯 lamp lamp", width).x},
                 {"a 灯#f01灯灯灯", chat->CalculateTxtSize("灯", width).x}};
    for (const auto& [text, before] : cases) {
        chat->SetTxt(text);
        // A face sits 5 left of the end of the text before it; the subtraction comes before the
        // cut, as in Faces.
        EXPECT_EQ(Faces(), "f0001 32x32 at " + std::to_string(static_cast<int>(before - 5)) + " -46; ") << text;
    }
}

TEST_F(ChatFaceTest, ALongMessageHoldsNobodyUp) {
    UIResFacade::inst = std::make_shared<UIResFacade>();  // without pictures
    std::string text;
    for (int i = 0; i < 20'000; ++i) text += "#f01";
    // The clock counts processor time, so a busy machine doesn't fail the test. The bound is loose
    // and catches work that grows with the square of the length.
    const std::clock_t start = std::clock();
    chat->SetTxt(text);
    EXPECT_LT(std::clock() - start, 10 * CLOCKS_PER_SEC);
    EXPECT_EQ(label->text().find('#'), std::string::npos);
}

TEST_F(ChatFaceTest, FacesEndWithTheirWindow) {
    chat->SetTxt("#f05#f06");
    EXPECT_EQ(manager->GetUIObjectNums(), 2);
    // The node goes without a call to Destory, and the faces must still be given back within two
    // frames.
    engine::DestroyImmediate(&chat->GetNode());
    Run(2);
    EXPECT_EQ(manager->GetUIObjectNums(), 0);
}

TEST_F(ChatFaceTest, ScriptsMeasureTexts) {
    // The y of a size counts lines, not pixels, and an empty text has one. Tags such as [b] add no
    // width.
    EXPECT_EQ(chat->CalculateTxtSize("", 100), (engine::Vector2{0, 1}));
    const engine::Vector2 lamp = chat->CalculateTxtSize("lamp", 1000);
    EXPECT_EQ(lamp.y, 1);
    EXPECT_EQ(chat->CalculateTxtSize("[b]lamp[/b]\nlamp", 1000), (engine::Vector2{lamp.x, 2}));
    // The cast drops a fraction; the 1 makes sure that one lamp fits and two don't, so the word is
    // broken.
    EXPECT_EQ(chat->CalculateTxtSize("lamplamp", static_cast<int>(lamp.x) + 1).y, 2);
    EXPECT_FLOAT_EQ(chat->CalculateSingleLineX("A1", 20), 25.4f);
}

}  // namespace
}  // namespace ui
