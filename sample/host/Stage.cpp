/*
 * Gives scripts a small scene: a backdrop picture, a turning model, texts, buttons and sounds.
 * Open makes the stage, and the other bound functions reach it through Current. What has to be
 * loaded goes through WithResource, whose callback may come later, so each callback holds handles
 * and checks them before it touches the scene. Texts and buttons are kept by name, so a repeated
 * name changes the widget that is there.
 */
#include "host/Stage.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <string>

#include "client/global/GameGlobal.h"
#include "core/stream/QelmarStream.h"
#include "engine/base/Log.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Font.h"
#include "resource/base/ResourceManager.h"
#include "script/binder/Binder.h"
#include "script/calls/LuaCallbackQueue.h"
#include "startup/first/FirstMeet.h"

namespace sample {
namespace {

using namespace engine;
using resource::ResourceManager;
using resource::ResourcePtr;

/// Calls it at once for a resource that is there already.
template <class Use>
void WithResource(int id, Use use) {
    // Holds a copy of `use`, since it may be called after this function has returned. A resource
    // that isn't loaded is passed over.
    auto onLoaded = [use](const ResourcePtr& resource) {
        if (resource->IsLoaded()) use(resource);
    };
    const ResourcePtr resource = ResourceManager::Instance->LoadResourceById(id, onLoaded);
    if (resource && resource->IsLoaded()) onLoaded(resource);
}

/// None for another kind of resource, which is logged.
template <class T>
Handle<T> Make(const ResourcePtr& resource) {
    // On success the caller holds the instance and has to release it. One of the wrong type goes
    // back to its resource at once, because nobody else gets to know it.
    const engine::Value instance = resource->CreateInstance();
    if (T* object = dynamic_cast<T*>(instance.AsObject().Peek())) return object;
    resource->ReleaseInstance(instance);
    engine::Log::Error("resource " + std::to_string(resource->ResID()) + " is none of the kind " + TypeOf<T>().name);
    return nullptr;
}

class Stage : public Component {
    ENGINE_TYPE(Stage);

public:
    static void Open();

    void Awake() override;
    void Update() override;

    // Places count from the upper left corner of the canvas, x to the right and y downwards.
    void ShowText(const std::string& name, Vector2 place, const std::string& text, int size);
    void SetFont(const std::string& name, int id);
    void ShowButton(const std::string& name, Vector2 place, const std::string& text, int callback);
    void ShowPicture(int id);
    void ShowModel(int id);
    void PlaySound(int id);

    // While this is empty, Open makes a new stage.
    static inline Handle<Stage> s_open;

private:
    void Play(Handle<AudioClip> sound);
    Node* AddNode(const char* name);
    template <class T>
    T* AddWidget(Component& parent, const std::string& name, Vector2 place, Vector2 size);

    Handle<Canvas> canvas_;
    Handle<MeshRenderer> backdrop_;
    Handle<Node> place_;  ///< of the model
    // Changes together with shownModel_: an instance must be released to the resource that made
    // it.
    ResourcePtr model_;
    Handle<Node> shownModel_;
    std::map<std::string, Handle<engine::Text>> texts_;
    std::map<std::string, Handle<Button>> buttons_;
    // By resource number, so that a sound is loaded once and then played from here.
    std::map<int, Handle<AudioClip>> sounds_;
};
ENGINE_DEFINE(Stage, Component, "Sample.Stage") {}

// The camera and the size of the backdrop both follow from these, so the picture still fills the
// view when they change.
constexpr float kFar = 30, kFieldOfView = 40;

// A further call keeps the stage and its content, but still unloads FirstMeet and sets the flag.
void Stage::Open() {
    if (!s_open) s_open = Create<Node>("stage")->AddComponent<Stage>();
    startup::FirstMeet::Unload();
    client::GameGlobal::SetHasEnterSelectServer(true);
}

void Stage::Awake() {
    auto* camera = AddNode("camera")->AddComponent<Camera>();
    camera->background = {0.03f, 0.05f, 0.11f, 1};
    camera->fieldOfView = kFieldOfView;
    auto* moon = AddNode("moon")->AddComponent<Light>();
    moon->GetTransform().SetEulerAngles({30, 50, 0});

    Node* backdrop = AddNode("backdrop");
    backdrop->AddComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Quad));
    backdrop_ = backdrop->AddComponent<MeshRenderer>();
    backdrop_->SetSharedMaterial(Create<Material>(Shader::Find("tessark/2d/sprite")));
    backdrop_->SetEnabled(false);  // until there is a picture
    backdrop->GetTransform().SetPosition({0, 0, kFar});
    // At distance 30 an angle of 40 degrees sees 2 * 30 * tan(20°), about 21.8. A tenth more makes
    // 24 high and 48 wide, which covers screens up to about 2.2 to 1.
    const float height = 1.1f * 2 * kFar * std::tan(kFieldOfView / 2 * kDegToRad);
    backdrop->GetTransform().SetLocalScale({2 * height, height, 1});

    place_ = AddNode("place");

    canvas_ = AddNode("canvas")->AddComponent<Canvas>();
}

void Stage::Update() {
    // Scaled by the time passed, so the speed of turning doesn't depend on the frame rate.
    place_->GetTransform().Rotate({0, 12 * Time::DeltaTime(), 0}, true);
    // On a narrow screen it stands farther away, at the same distance from the left.
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    // 16:9 and wider give 1. A 4:3 screen gives 1.33, which puts the model at y -2.53 and z 9.33;
    // both grow alike, so it keeps its height on the screen. The limit of 4 means z 28, still in
    // front of the backdrop at 30.
    const float distance = std::clamp(16.0f / 9 / aspect, 1.0f, 4.0f);
    place_->GetTransform().SetPosition({-2.3f, -1.9f * distance, 7 * distance});
}

Node* Stage::AddNode(const char* name) {
    Node* node = Create<Node>(name);
    node->GetTransform().SetParent(&GetTransform());
    return node;
}

void Stage::ShowPicture(int id) {
    // Takes the backdrop's handle rather than the stage, as it needs nothing else when the picture
    // arrives.
    WithResource(id, [backdrop = backdrop_](const ResourcePtr& resource) {
        const Handle<Texture2D> picture = backdrop ? Make<Texture2D>(resource) : nullptr;
        if (!picture) return;
        // The material was made in Awake for this quad alone, so no other object changes with it.
        backdrop->SharedMaterial()->SetMainTexture(picture);
        backdrop->SetEnabled(true);
    });
}

void Stage::ShowModel(int id) {
    // `this` may only be used after `self` has shown that the stage still exists.
    WithResource(id, [this, self = Handle<Stage>(this)](const ResourcePtr& resource) {
        const Handle<Node> model = self ? Make<Node>(resource) : nullptr;
        if (!model) return;
        // The old model goes only when the new one has been made, so a failed load leaves it
        // standing. Its instance is released before its resource is unloaded.
        if (model_) model_->ReleaseInstance(shownModel_);
        ResourceManager::Instance->UnloadResource(std::exchange(model_, resource));
        shownModel_ = model;
        shownModel_->GetTransform().SetParent(&place_->GetTransform(), false);
    });
}

// Plays a known sound at once. A new one plays as soon as it has loaded, which may be well after
// the call.
void Stage::PlaySound(int id) {
    if (const auto known = sounds_.find(id); known != sounds_.end()) return Play(known->second);
    WithResource(id, [this, self = Handle<Stage>(this), id](const ResourcePtr& resource) {
        // A resource without a stream has no bytes to make a clip from, and nothing is stored, so
        // a later call tries again.
        if (!self || !resource->Stream()) return;
        sounds_[id] = Create<AudioClip>();
        sounds_[id]->LoadFile(resource->Stream()->GetBytes());
        Play(sounds_[id]);
    });
}

// There is one source for the whole stage, so a new sound takes the place of the last one.
void Stage::Play(Handle<AudioClip> sound) {
    auto* source = GetNode().GetOrAddComponent<AudioSource>();
    source->clip = sound;
    source->Play();
}

// Makes a node with the widget below the parent and pins it to the parent's upper left corner.
template <class T>
T* Stage::AddWidget(Component& parent, const std::string& name, Vector2 place, Vector2 size) {
    Node* node = Create<Node>(name);
    node->GetTransform().SetParent(&parent.GetTransform(), false);
    T* widget = node->AddComponent<T>();
    auto* rectangle = node->GetOrAddComponent<RectTransform>();
    rectangle->anchorMin = rectangle->anchorMax = rectangle->pivot = {0, 1};
    // The canvas counts y upwards, so a place of 40, 100 becomes 40, -100.
    rectangle->position = {place.x, -place.y};
    rectangle->size = size;
    return widget;
}

// Only the first call for a name sets place, box and colour. Later ones change the text and its
// size, and ignore the place.
void Stage::ShowText(const std::string& name, Vector2 place, const std::string& text, int size) {
    Handle<Text>& shown = texts_[name];
    // Also true for the empty entry that SetFont leaves behind for an unknown name.
    if (!shown) {
        shown = AddWidget<Text>(*canvas_, name, place, {760, 400});
        shown->anchor = TextAnchor::UpperLeft;
        shown->color = {0.96f, 0.93f, 0.86f, 1};
    }
    shown->text = text;
    shown->fontSize = size;
}

void Stage::SetFont(const std::string& name, int id) {
    // The handle is copied now, not when the font arrives. The text must therefore be shown first,
    // or the font goes nowhere.
    WithResource(id, [text = texts_[name]](const ResourcePtr& resource) {
        if (const Handle<Font> font = text ? Make<Font>(resource) : nullptr) text->font = font;
    });
}

// The place counts only the first time, while label and callback are set anew at each call. An
// empty text hides the button, and a later one brings it back.
void Stage::ShowButton(const std::string& name, Vector2 place, const std::string& text, int callback) {
    constexpr Vector2 kSize{220, 52};
    Handle<Button>& shown = buttons_[name];
    if (!shown) {
        auto* face = AddWidget<Image>(*canvas_, name, place, kSize);
        face->color = {0.95f, 0.76f, 0.42f, 1};
        // Sits on the same node as the image, which is also the parent of the label.
        shown = face->GetNode().AddComponent<Button>();
        auto* label = AddWidget<Text>(*face, "label", {}, kSize);
        label->color = {0.05f, 0.07f, 0.12f, 1};
    }
    // Only the button's handle is kept, so the label is found again among its children.
    shown->GetNode().GetComponentInChildren<Text>(true)->text = text;
    // A click only queues the callback's number. Assigning replaces the earlier handler, so a
    // click doesn't run old callbacks too.
    shown->onClick = [callback] { script::LuaCallbackQueue::AddCallback(callback); };
    shown->GetNode().SetActive(!text.empty());
}

/// The stage that is open. Throws NullReferenceError before Open.
Stage& Current() {
    return *Stage::s_open;
}

}  // namespace

// The functions look up the stage when they are called, so they can be bound before there is one.
// Scripts must call Open before the others.
void BindStage(script::Binder& binder) {
    auto c = binder.lib("Stage");
    c.fn("Open", &Stage::Open);
    c.fn(
        "Text", +[](const std::string& name, float x, float y, const std::string& text, int size) {
            Current().ShowText(name, {x, y}, text, size);
        });
    c.fn(
        "Font", +[](const std::string& name, int id) { Current().SetFont(name, id); });
    c.fn(
        "Button", +[](const std::string& name, float x, float y, const std::string& text, int callback) {
            Current().ShowButton(name, {x, y}, text, callback);
        });
    c.fn(
        "Picture", +[](int id) { Current().ShowPicture(id); });
    c.fn(
        "Model", +[](int id) { Current().ShowModel(id); });
    c.fn(
        "Sound", +[](int id) { Current().PlaySound(id); });
}

}  // namespace sample
