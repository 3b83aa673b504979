/*
 * Builds the first screens in code, from nodes, canvases, widgets and small painted textures, and
 * wires them into the fields of their view components. The helpers stack on one another, from a
 * bare node up to a text widget, and the Make functions combine them. A root is switched off
 * before its view component is added and switched on at the end, so the view wakes with its fields
 * filled. Sprites are painted pixel by pixel or read from the package folder, and
 * DestroyWithAssets takes a node down together with what it shows.
 */
#include "startup/first/FirstTemplates.h"

#include <cmath>
#include <filesystem>
#include <initializer_list>
#include <memory>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/scene/Node.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/FirstLoadingView.h"
#include "startup/first/FirstLogoView.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/SafeAreaPanel.h"

namespace startup {
namespace {

using namespace engine;

constexpr Color kGold{0.95f, 0.76f, 0.42f, 1}, kInk{0.05f, 0.07f, 0.12f, 1}, kPaper{0.93f, 0.9f, 0.83f, 1};
constexpr Vector2 kBottom{0.5f, 0}, kMiddle{0.5f, 0.5f};
/// Above everything that the game itself draws.
enum Order { kBackdrop = 1000, kLoading, kAlert, kMovie };

// Without a parent the node stays a root, which MakeFirstAlert needs until it has switched the
// node off.
Node* AddNode(const char* name, Transform* parent) {
    Node* node = Create<Node>(name);
    if (parent) node->GetTransform().SetParent(parent, false);
    return node;
}

// T needs a color field. Both anchors get the same point, so size is the widget's whole size and
// position counts from that point of the parent. A widget that should fill its parent gets an
// empty size here and a Stretch() afterwards.
template <class T>
T* AddWidget(Component* parent, const char* name, Vector2 anchor, Vector2 position, Vector2 size,
             Color color = kWhite) {
    T* widget = AddNode(name, &parent->GetTransform())->AddComponent<T>();
    widget->color = color;
    auto* rect = widget->GetNode().template GetOrAddComponent<RectTransform>();
    rect->anchorMin = rect->anchorMax = anchor;
    rect->position = position;
    rect->size = size;
    return widget;
}

Text* AddText(Component* parent, const char* name, Vector2 anchor, Vector2 position, Vector2 size, int fontSize,
              Color color = kPaper) {
    Text* text = AddWidget<Text>(parent, name, anchor, position, size, color);
    text->fontSize = fontSize;
    return text;
}

// The enum counts up from 1000, so an alert at 1002 lies over the loading canvas at 1001 and under
// the movie at 1003.
Canvas* AddCanvas(const char* name, Transform* parent, Order order) {
    Canvas* canvas = AddNode(name, parent)->AddComponent<Canvas>();
    canvas->sortingOrder = order;
    return canvas;
}

// Calls colorAt once for each pixel, row by row, and makes a sprite of the whole texture. Sprite
// and texture are separate objects, and both have to be destroyed, as DestroyWithAssets does.
template <class F>
Sprite* Paint(int width, int height, const F& colorAt) {
    auto* texture = Create<Texture2D>(width, height);
    texture->wrapMode = WrapMode::Clamp;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) texture->SetPixel(x, y, Color32(colorAt(x, y)));
    texture->Apply();
    return Create<Sprite>(texture, Rect{0, 0, static_cast<float>(width), static_cast<float>(height)});
}

/// The sky before sunrise.
Sprite* MakeSky() {
    // One pixel wide and five high: y picks the colour, and the size of the widget stretches the
    // result over the screen.
    constexpr Color kColors[] = {{0.2f, 0.16f, 0.2f, 1},
                                 {0.42f, 0.28f, 0.28f, 1},
                                 {0.17f, 0.2f, 0.33f, 1},
                                 {0.07f, 0.1f, 0.2f, 1},
                                 {0.03f, 0.05f, 0.11f, 1}};
    return Paint(1, static_cast<int>(std::size(kColors)), [&](int, int y) { return kColors[y]; });
}

}  // namespace

Node* FirstTemplates::MakeFirstMeet() {
    // Nothing in it wakes before it is whole.
    Node* root = Create<Node>("FirstMeet");
    root->SetActive(false);
    FirstMeet* screen = root->AddComponent<FirstMeet>();
    Node* viewNode = AddNode("loading", &root->GetTransform());
    FirstLoadingView* view = viewNode->AddComponent<FirstLoadingView>();
    screen->loadingview = view;

    Canvas* backdrop = AddCanvas("backdrop", &viewNode->GetTransform(), kBackdrop);
    // With no reference size this canvas counts in pixels. SafeAreaPanel depends on that when it
    // compares the background's 1440 by 720 with the size of the screen.
    backdrop->referenceSize = {};
    Image* background = AddWidget<Image>(backdrop, "bg", kMiddle, {}, {1440, 720});
    background->sprite = MakeSky();
    view->img_bg = background;

    Canvas* canvas = AddCanvas("canvas", &viewNode->GetTransform(), kLoading);
    screen->mCanvas = canvas;
    AddWidget<Image>(canvas, "bg4", kBottom, {0, 70}, {4000, 140}, {0, 0, 0, 0.4f});
    auto* panel = AddNode("panel", &canvas->GetTransform())->AddComponent<RectTransform>();
    // Lays the panel over the whole canvas first; SafeAreaPanel then only has to move the anchors
    // inwards.
    panel->Stretch();
    // The background sits on the other canvas, so it is handed over here. This has to happen while
    // the root is still off, because SafeAreaPanel::Awake already reads bg.
    panel->GetNode().AddComponent<SafeAreaPanel>()->bg = background;

    constexpr float kWidth = 960, kBarHeight = 52;
    // Three strips share one middle line. 966 by 16 around 962 by 12 leaves an edge of 2 on every
    // side, and the bar of 960 by 10 leaves 1 more.
    AddWidget<Image>(panel, "bg3", kBottom, {0, kBarHeight}, {kWidth + 6, 16}, kGold * Color{0.6f, 0.6f, 0.6f, 1});
    AddWidget<Image>(panel, "bg2", kBottom, {0, kBarHeight}, {kWidth + 2, 12}, kInk);
    view->bar_loading = AddWidget<Image>(panel, "bar_loading", kBottom, {-kWidth / 2, kBarHeight}, {kWidth, 10}, kGold);
    // With the pivot at its left end the bar begins at -480 and reaches 480, and a change of width
    // moves only its right end.
    view->bar_loading->GetNode().GetComponent<RectTransform>()->pivot = {0, 0.5f};
    AddWidget<Image>(panel, "bar_thumb", kBottom, {-kWidth / 2, kBarHeight}, {6, 24}, kPaper);
    // Its middle is at 540 and its width 90, so it begins at 495, clear of the bar's end at 480.
    view->lab_prog = AddText(panel, "lab_prog", kBottom, {kWidth / 2 + 60, kBarHeight}, {90, 30}, 22);
    view->lab_desc = AddText(panel, "lab_desc", kBottom, {0, 96}, {1200, 60}, 24);

    root->SetActive(true);
    return root;
}

Node* FirstTemplates::MakeFirstLogo() {
    Node* root = Create<Node>("FirstLogo");
    root->SetActive(false);
    FirstLogoView* view = root->AddComponent<FirstLogoView>();
    Canvas* canvas = AddCanvas("canvas", &root->GetTransform(), kMovie);
    canvas->referenceSize = {};
    view->movieImg = AddWidget<RawImage>(canvas, "movie", kMiddle, {}, {});
    view->movieImg->GetNode().GetComponent<RectTransform>()->Stretch();

    view->moviePlayer = root->AddComponent<VideoPlayer>();
    // Switching the root on below would otherwise start the movie by itself.
    view->moviePlayer->playOnAwake = false;
    const std::string movie = Application::PackageFolder() + "/firstloading/logo.mp4";
    // Without the file the clip stays unset and the screen is still built, so users of the view
    // have to expect a player with no clip. The clip shares ownership of the file's bytes, which
    // are read into memory whole.
    if (std::filesystem::exists(movie))
        view->moviePlayer->clip =
            Create<VideoClip>(std::make_shared<const std::vector<std::uint8_t>>(File::ReadBytes(movie)));
    root->SetActive(true);
    return root;
}

Node* FirstTemplates::MakeFirstAlert(Transform* parent) {
    // Made without a parent, so that the node can be switched off before it joins the parent and
    // before FirstAlert is added.
    Canvas* canvas = AddCanvas("ui_first_alert", nullptr, kAlert);
    Node* root = &canvas->GetNode();
    root->SetActive(false);
    root->GetTransform().SetParent(parent, false);
    FirstAlert* alert = root->AddComponent<FirstAlert>();

    Image* shade = AddWidget<Image>(canvas, "shade", kMiddle, {}, {}, {0, 0, 0, 0.6f});
    shade->GetNode().GetComponent<RectTransform>()->Stretch();
    // Being 4 larger than the paper in both directions, it shows as a border 2 wide.
    Image* frame = AddWidget<Image>(canvas, "frame", kMiddle, {}, {664, 324}, kGold * Color{0.6f, 0.6f, 0.6f, 1});
    Image* paper = AddWidget<Image>(frame, "paper", kMiddle, {}, {660, 320}, {0.1f, 0.12f, 0.18f, 1});
    alert->lab_title = AddText(paper, "lab_title", kMiddle, {0, 126}, {600, 40}, 28, kGold);
    AddWidget<Image>(paper, "line", kMiddle, {0, 98}, {600, 1}, kGold * Color{0.6f, 0.6f, 0.6f, 1});
    alert->lab_content = AddText(paper, "lab_content", kMiddle, {0, 16}, {600, 150}, 24);

    // Returns the button and fills the label through the reference, since the alert keeps both.
    // Positions count from the middle of the paper: at 139 and -139 with a width of 200, the two
    // buttons leave a gap of 78.
    auto addButton = [&](const char* name, Vector2 position, Color color, Color ink, Handle<Text>& label) {
        Image* face = AddWidget<Image>(paper, name, kMiddle, position, {200, 54}, color);
        label = AddText(face, "label", kMiddle, {}, {190, 50}, 24, ink);
        return face->GetNode().AddComponent<Button>();
    };
    alert->btn_ok = addButton("btn_ok", {139, -100}, kGold, kInk, alert->lab_ok_text);
    alert->btn_cancel = addButton("btn_cancel", {-139, -100}, {0.27f, 0.3f, 0.4f, 1}, kPaper, alert->lab_cancel_text);
    root->SetActive(true);
    return root;
}

// Tries .png before .jpg. A .png that exists but cannot be decoded does not end the search; the
// .jpg still gets its turn. The caller owns the sprite and its texture.
Sprite* FirstTemplates::LoadSprite(const std::string& path) {
    for (const char* ending : {".png", ".jpg"}) {
        const std::string file = Application::PackageFolder() + "/" + path + ending;
        if (!std::filesystem::exists(file)) continue;
        auto* texture = Create<Texture2D>();
        if (texture->LoadPicture(File::ReadBytes(file))) {
            texture->Apply();
            return Create<Sprite>(
                texture, Rect{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())});
        }
        // Nothing else refers to the texture of a failed try, so it is ended here.
        DestroyImmediate(texture);
    }
    return nullptr;
}

Sprite* FirstTemplates::MakeSpinner() {
    constexpr int kSize = 100;
    return Paint(kSize, kSize, [](int x, int y) {
        // 49.5 is the middle of the pixels 0 to 99.
        const float dx = static_cast<float>(x) - 49.5f, dy = static_cast<float>(y) - 49.5f;
        // The ring has a radius of 40. It is solid up to 4 pixels from that line and gone at 5,
        // while turn rises from 0 to 1 once around, starting at the left. A pixel 44.5 to the
        // right of the middle gets about 0.5 * 0.5 = 0.25 as its alpha.
        const float fromRing = std::abs(std::hypot(dx, dy) - 40), turn = (std::atan2(dy, dx) + 3.1416f) / 6.2832f;
        return Color{kGold.r, kGold.g, kGold.b, Clamp01(5 - fromRing) * turn};
    });
}

// Collects the assets while the components can still be asked, then ends the node, and the assets
// last, so no living widget shows a dead picture. Assets shared with something outside the node
// end too, so only use it on a node that has its own.
void FirstTemplates::DestroyWithAssets(Node& node) {
    std::vector<AnyHandle> assets;
    for (const Image* image : node.GetComponentsInChildren<Image>(true))
        if (image->sprite) assets.insert(assets.end(), {image->sprite->texture, image->sprite});
    for (const RawImage* image : node.GetComponentsInChildren<RawImage>(true)) assets.push_back(image->texture);
    for (const VideoPlayer* player : node.GetComponentsInChildren<VideoPlayer>(true)) assets.push_back(player->clip);
    DestroyImmediate(&node);
    for (AnyHandle asset : assets) DestroyImmediate(asset);
}

}  // namespace startup
