/*
 * Draws widgets into a headless window and judges them by the pixels that come out. The fixture
 * takes a picture at the end of each frame, and the tests change widgets, run a frame and read
 * that picture, often through Row(). Time comes from the clock field, so fades move only when a
 * test moves it. Fingers are played in through Input and take effect in the frames that follow.
 * The last test needs no window and counts the draw calls of CanvasPainter directly.
 */
#include <algorithm>

#include <gtest/gtest.h>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

/// A screen of 144 by 90 pixels, on which ten units of the canvas are one pixel.
class CanvasTest : public testing::Test {
protected:
    CanvasTest() {
        Window::Open({.width = 144, .height = 90, .headless = true});
        Host::Start();
        Graphics::Start();
        // The clock holds this, which is why the destructor puts nullptr in its place.
        Time::SetClock([this] { return clock; });
        canvas = Create<Node>("canvas")->AddComponent<Canvas>();
        shooter = Frame::AddStep(Phase::EndOfFrame, {this, &CanvasTest::Shoot});
        // Fills shot, so that a test has a picture and a laid out canvas from the start.
        Frame::Run();
    }
    ~CanvasTest() override {
        // Shoot captures through Graphics, so its step is removed before Graphics stops. The rest
        // is taken down in the reverse order of the constructor.
        Frame::RemoveStep(shooter);
        Frame::Clear();
        Time::SetClock(nullptr);
        Graphics::Stop();
        Host::Stop();
        Window::Close();
    }
    void Shoot() {
        // Frees the last picture, so that captures don't pile up over the frames of a test. On the
        // first call the handle is still empty.
        DestroyImmediate(shot);
        shot = Graphics::Capture();
    }

    template <class T>
    T* Add(Component* parent, Vector2 position, Vector2 size, Color color = kWhite) {
        Node* node = Create<Node>("widget");
        node->GetTransform().SetParent(&parent->GetTransform(), false);
        T* widget = node->AddComponent<T>();
        widget->color = color;
        RectTransform* rect = node->GetComponent<RectTransform>();
        rect->position = position;
        rect->size = size;
        return widget;
    }
    /// A letter for each of 12 points that lie a dozen pixels apart on a row through the middle.
    std::string Row() {
        Frame::Run();
        std::string row;
        // In canvas units the points lie at -660, -540 and so on up to 660, which tells which
        // letters a widget covers.
        for (int x = 6; x < 144; x += 12) {
            Color32 c = shot->GetPixel(x, 45);
            // A channel counts as lit from 128 on, with red worth 1, green 2 and blue 4. Yellow
            // gives 1 + 2 = 3, the letter 'y', and white gives 7, the letter 'w'.
            row += "krgybmcw"[c.r / 128 + c.g / 128 * 2 + c.b / 128 * 4];
        }
        return row;
    }

    double clock = 0;
    Canvas* canvas;
    Handle<Texture2D> shot;
    int shooter;
};

TEST_F(CanvasTest, RectanglesHoldOnToTheirParents) {
    EXPECT_EQ(canvas->GetRect(), (Rect{-720, -450, 1440, 900}));
    Image* parent = Add<Image>(canvas, {100, 0}, {400, 200});
    // The parent's own rectangle runs from (-200, -100) to (200, 100). Size is added to the
    // distance between the anchors: in the third case they span the parent, so a size of -20 gives
    // a width of 400 - 20 = 380. Place is the pivot seen from the parent: in the second case the
    // anchor is the lower left corner, so position (5, 5) lands at (-195, -95). The rectangle
    // itself is measured from the pivot.
    const struct {
        Vector2 anchorMin, anchorMax, pivot, position, size;
        Rect rect;
        Vector2 place;
    } cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {10, 20}, {50, 40}, {-25, -20, 50, 40}, {10, 20}},
        {{0, 0}, {0, 0}, {0, 0}, {5, 5}, {50, 40}, {0, 0, 50, 40}, {-195, -95}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, 0}, {-190, -100, 380, 200}, {0, 0}},
        {{0, 1}, {1, 1}, {0, 1}, {0, 0}, {0, 30}, {0, -30, 400, 30}, {-200, 100}},
    };
    for (const auto& c : cases) {
        Image* child = Add<Image>(parent, c.position, c.size);
        RectTransform* rect = child->GetNode().GetComponent<RectTransform>();
        rect->anchorMin = c.anchorMin;
        rect->anchorMax = c.anchorMax;
        rect->pivot = c.pivot;
        Frame::Run();
        Frame::Run();
        Vector3 place = rect->GetTransform().LocalPosition();
        EXPECT_EQ(rect->GetRect(), c.rect);
        EXPECT_EQ((Vector2{place.x, place.y}), c.place);

        // Who moves the node moves the rectangle, for good and in copies.
        rect->GetTransform().SetLocalPosition({0, 7, 0});
        // The copy is made before a frame has carried the move over into position, and must still
        // end up in the moved place.
        Node* copy = child->GetNode().Clone(&parent->GetTransform());
        Frame::Run();
        EXPECT_EQ(rect->GetTransform().LocalPosition(), (Vector3{0, 7, 0}));
        EXPECT_EQ(copy->GetTransform().LocalPosition(), (Vector3{0, 7, 0}));
        // The difference between new and old place is added to position. In the second case that
        // is (5, 5) + (0, 7) - (-195, -95) = (200, 107).
        EXPECT_EQ(rect->position, (c.position + Vector2{0, 7} - c.place));
    }
}

TEST_F(CanvasTest, ShowsWidgetsInTheOrderOfTheTree) {
    Image* bar = Add<Image>(canvas, {0, 0}, {1200, 100}, kRed);
    // The bar reaches from -600 to 600, and half of it ends at 0, so the points from -540 to -60
    // are red.
    bar->fillAmount = 0.5f;
    EXPECT_EQ(Row(), "krrrrrkkkkkk");
    Image* below = Add<Image>(bar, {-120, 0}, {240, 100}, kGreen);
    // Later siblings cover earlier ones, and a child covers its parent. Green spans -240 to 0 and
    // blue -120 to 120, so of green only the point at -180 stays in sight.
    Add<Image>(canvas, {0, 0}, {240, 100}, kBlue);
    EXPECT_EQ(Row(), "krrrgbbkkkkk");
    // Green now spans -360 to 120, growing around its pivot, while blue still lies on top.
    below->GetTransform().SetLocalScale({2, 1, 1});
    EXPECT_EQ(Row(), "krrggbbkkkkk");
    // Takes the green child away too, because it sits below the bar in the tree.
    bar->GetNode().SetActive(false);
    EXPECT_EQ(Row(), "kkkkkbbkkkkk");

    Canvas* above = Create<Node>("above")->AddComponent<Canvas>();
    Add<Image>(above, {0, 0}, {240, 100}, kRed);
    // With equal sortingOrder the canvas that was made later lies on top.
    EXPECT_EQ(Row(), "kkkkkrrkkkkk");
    canvas->sortingOrder = 1;
    EXPECT_EQ(Row(), "kkkkkbbkkkkk");
    canvas->GetTransform().SetParent(&above->GetTransform());  // takes its own place all the same
    EXPECT_EQ(Row(), "kkkkkbbkkkkk");
}

TEST_F(CanvasTest, ShowsPartsOfTextures) {
    Texture2D* texture = Create<Texture2D>(4, 1);
    // Blending between neighbouring texels would blur the borders that the letters are read from.
    texture->filterMode = FilterMode::Point;
    texture->SetPixels(std::vector{Color32(kRed), Color32(kGreen), Color32(kBlue), Color32(kWhite)});
    texture->Apply();
    Image* image = Add<Image>(canvas, {0, 0}, {1440, 100});
    image->sprite = Create<Sprite>(texture, Rect{0, 0, 4, 1});
    EXPECT_EQ(Row(), "rrrgggbbbwww");
    // Only the two middle texels are left, and the offset puts them back where they were in the
    // full sprite of four. The outer quarters stay empty instead of the middle being stretched.
    image->sprite->textureRect = {1, 0, 2, 1};  // trimmed on both sides
    image->sprite->textureRectOffset = {1, 0};
    EXPECT_EQ(Row(), "kkkgggbbbkkk");
    image->fillAmount = 0.5f;
    EXPECT_EQ(Row(), "kkkgggkkkkkk");
    DestroyImmediate(image);
    RawImage* raw = Add<RawImage>(canvas, {0, 0}, {1440, 100});
    raw->texture = texture;
    // Shows the right half of the texture over the full width, so blue and white take six points
    // each.
    raw->uvRect = {0.5f, 0, 0.5f, 1};
    EXPECT_EQ(Row(), "bbbbbbwwwwww");
}

TEST_F(CanvasTest, ShowsText) {
    Text* text = Add<Text>(canvas, {0, 0}, {1440, 300}, kGreen);
    text->text = "中文字";
    text->fontSize = 240;
    Frame::Run();
    // Three characters of 24 pixels in the middle, and nothing beside them.
    std::string seen;
    // The text covers pixels 36 to 108, so it fills columns 2 and 3 and half of columns 1 and 4. A
    // column with up to 50 lit pixels becomes '?', which fails the comparison and tells stray
    // pixels from real strokes.
    for (int column = 0; column < 6; ++column) {
        int lit = 0;
        for (const Color32& c : shot->GetPixels(column * 24, 33, 24, 24)) lit += c.g > 127;
        seen += lit > 50 ? '#' : lit > 0 ? '?' : '.';
    }
    EXPECT_EQ(seen, ".####.");
    EXPECT_EQ(text->BestWidth(), 720);

    // The last tag is never closed and is therefore shown as written, which makes the text wider
    // than its three characters.
    text->text = "中<color=#ff0000>文</color>字<color=red>";
    // Without wrapping the longer text stays on one line, and the left anchor puts its first
    // character at pixel 0, where the columns are read.
    text->wraps = false;
    text->anchor = TextAnchor::MiddleLeft;
    EXPECT_GT(text->BestWidth(), 720) << "what is no tag is text";
    Frame::Run();
    seen.clear();
    for (int column = 0; column < 3; ++column) {
        int red = 0, green = 0;
        for (const Color32& c : shot->GetPixels(column * 24, 33, 24, 24)) red += c.r > 127, green += c.g > 127;
        // A letter needs one color without a trace of the other, so a color that ran over into the
        // next character shows as '?'.
        seen += red > 50 && green == 0 ? 'r' : green > 50 && red == 0 ? 'g' : '?';
    }
    EXPECT_EQ(seen, "grg");

    // What was laid out once stays only while nothing changes.
    auto count = [&] {
        Frame::Run();
        std::vector<Color32> pixels = shot->GetPixels(0, 33, 24, 24);
        return std::count_if(pixels.begin(), pixels.end(), [](Color32 c) { return c.g > 127; });
    };
    auto lit = count();
    EXPECT_EQ(count(), lit);
    // The field is written directly, with no call that could announce the change, so the text has
    // to find out by itself that its stored layout is out of date.
    text->color.g = 0;
    EXPECT_EQ(count(), 0);
    text->color.g = 1;
    EXPECT_EQ(count(), lit);
    // 500 units are 50 pixels, which carries the first character out of the 24 pixels that are
    // counted.
    text->GetTransform().SetLocalPosition({500, 0, 0});
    EXPECT_EQ(count(), 0);
}

TEST_F(CanvasTest, ButtonsAreClicked) {
    Image* image = Add<Image>(canvas, {0, 0}, {400, 200}, kRed);
    Text* label = Add<Text>(image, {0, 0}, {400, 200});
    Button* button = image->GetNode().AddComponent<Button>();
    int clicks = 0;
    button->onClick = [&] { ++clicks; };
    const Vector2 on{72, 45}, off{10, 10};
    // Plays a whole gesture, runs frames until it has been dealt with, and returns the clicks it
    // caused. The exchange sets the counter back to zero, so one tap doesn't count in the next.
    auto tap = [&](Vector2 down, Vector2 up) {
        Input::Play({.kind = InputEvent::FingerDown, .position = down}, 1);
        Input::Play({.kind = InputEvent::FingerMove, .position = up}, 2);
        Input::Play({.kind = InputEvent::FingerUp, .position = up}, 3);
        for (int i = 0; i < 5; ++i) Frame::Run();
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tap(on, on), 1);
    // Press and release must both be on the button.
    EXPECT_EQ(tap(on, off), 0);
    EXPECT_EQ(tap(off, on), 0);
    EXPECT_FALSE(Canvas::Catches(off));
    label->catchesFingers = true;
    // The label now takes the finger itself, and the click still reaches the button on its parent.
    EXPECT_EQ(tap(on, on), 1);
    button->interactable = false;
    EXPECT_EQ(tap(on, on), 0);
    button->interactable = true;
    // A later sibling over the whole canvas takes the finger, although it has no button of its
    // own.
    Image* cover = Add<Image>(canvas, {0, 0}, {1440, 900});
    EXPECT_EQ(tap(on, on), 0);
    EXPECT_TRUE(Canvas::Catches(on));
    // At scale zero the cover has no area left to be hit.
    cover->GetTransform().SetLocalScale({});
    EXPECT_EQ(tap(on, on), 1);
    // The handler destroys its own button, goes on to use what it captured and then throws. It
    // must therefore outlive the button while it runs, and its exception must not leave
    // Frame::Run.
    button->onClick = [&] {
        DestroyImmediate(&button->GetNode());
        ++clicks;
        throw Error("closed");
    };
    EXPECT_EQ(tap(on, on), 1);
    EXPECT_EQ(tap(on, on), 0);
}

TEST_F(CanvasTest, ButtonsFadeToTheColorOfTheirState) {
    Button* button = Add<Image>(canvas, {0, 0}, {400, 200})->GetNode().AddComponent<Button>();
    button->pressedColor = {0.5f, 0, 0, 1};
    // A multiplier of zero must not turn the tint black, since pressedColor itself is expected at
    // the end.
    button->colorMultiplier = 0;
    button->fadeDuration = 2;
    Input::Play({.kind = InputEvent::FingerDown, .position = {72, 45}}, 1);
    Frame::Run();
    auto after = [&](double seconds) {
        clock += seconds;
        Frame::Run();
        return button->Tint();
    };
    // Runs one more frame with the clock standing still, so that the time measured below starts
    // with the fade.
    after(0);
    // One of two seconds is half the way from white to pressedColor: red goes from 1 to 0.5 and
    // stands at 0.75, green and blue go from 1 to 0 and stand at 0.5.
    EXPECT_EQ(after(1), (Color{0.75f, 0.5f, 0.5f, 1}));
    EXPECT_EQ(after(1), button->pressedColor);
}

TEST(CanvasPainterTest, JoinsWhatSharesATexture) {
    Texture2D *a = Create<Texture2D>(), *b = Create<Texture2D>();
    auto add = [](CanvasPainter& painter, float x, Texture* texture) {
        const QuadVertex quad[] = {{{x, 0, 0}, {}}, {{x, 1, 0}, {}}, {{x + 1, 1, 0}, {}}, {{x + 1, 0, 0}, {}}};
        painter.Add(quad, texture);
    };
    CanvasPainter row, heap;
    // The twenty quads touch but don't overlap, so drawing all of a before all of b changes
    // nothing on the screen and two calls are enough.
    for (float x = 0; x < 20; x += 2) add(row, x, a), add(row, x + 1, b);
    EXPECT_EQ(row.Calls(), 2);
    // Here each quad covers part of the one before it. Joining those of the same texture would
    // change what lies on top, so all six keep their own call.
    for (int i = 0; i < 3; ++i) add(heap, 0.5f, a), add(heap, 0, b);
    EXPECT_EQ(heap.Calls(), 6);
    Frame::Clear();
}

}  // namespace
}  // namespace engine
