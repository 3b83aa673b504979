/*
 * Runs the bridge's engine from a plain component. Start creates the bridge, whose callback leads
 * through base data, tables and shader maps to a shader pack, and the pack's arrival marks the
 * starter ready. The component's own frame calls then drive the bridge until Stop shuts it down.
 * Release adds a panel of buttons that make and change figures, and it lets go of its panel and
 * figures before the base ends the engine.
 */
#include "tools/qa/EngineStarters.h"

#include "bridge/engine/EngineBridge.h"
#include "client/global/GameGlobal.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "engine/graphics/Primitives.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "engine/panels/Panels.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/outfit/EquipManagerFeature.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/GraphManager.h"
#include "ui/input/UIDebugOverlay.h"
#include "ui/templates/UIResManager.h"

namespace tools {

using object::DisplayObjectService;

ENGINE_DEFINE(EngineStarter, engine::Component, "EngineStarter") {}
ENGINE_DEFINE(EffectElementRunInGameMode, EngineStarter, "EffectElementRunInGameMode") {}
ENGINE_DEFINE(Release, EngineStarter, "Release") {}
ENGINE_DEFINE(TestBehaviour, Release, "TestBehaviour") {}

void EngineStarter::Start() {
    using core::GameConfig;
    // After this return engine_ stays null, which is what the frame methods, Stop and
    // Release::Start check for.
    if (client::GameGlobal::Engine || GameConfig::s_bEngineInited)
        return engine::Log::Error(Name() + " can't start a second engine beside the client's");
    GameConfig::s_nRunMode = 0;
    // The choice is virtual, so a derived starter decides it. These settings are made before the
    // bridge exists, so they are in place for whatever it reads while starting.
    GameConfig::SetUseDevelop(UsesDevelop());
    GameConfig::s_bIsFlash = false;
    core::ScreenConfig::CameraDepth = 5;
    engine_ = std::make_shared<bridge::EngineBridge>(*engine::Create<engine::Node>("engine"),
                                                     engine::Delegate<void()>(this, &EngineStarter::LoadTables));
    engine_->BeginAddSingleton();
    engine_->EndAddSingleton();
}

/// In the client this is the work of the start's steps.
void EngineStarter::LoadTables() {
    engine_->LoadBaseData({this, &EngineStarter::LoadShaders});
}

// The tables come first, then the shader maps, then the pack. GraphManager's instance is used
// unchecked, so it must exist by the time base data has loaded.
void EngineStarter::LoadShaders(int) {
    constexpr int kShaderPack = 8;
    engine_->LoadAllCsv();
    render::GraphManager::Instance->BuildShaderMaps();
    shaders_.Load({.id = kShaderPack}, [this] { isReady_ = true; });
}

void EngineStarter::Update() {
    if (engine_) engine_->UpdateFrame();
}

void EngineStarter::LateUpdate() {
    if (!engine_) return;
    engine_->LateUpdateFrame();
    StartRoutine(UseRestTime(engine_));
}

// Static, with its own shared pointer, so the bridge object outlives the wait even if Stop clears
// engine_ before the frame ends.
engine::Routine EngineStarter::UseRestTime(std::shared_ptr<bridge::EngineBridge> engine) {
    co_await engine::EndOfFrame();
    engine->UpdateRestTime();
}

// Quitting and destruction both lead here, so it must bear a second call: engine_ is null by then
// and Shutdown isn't repeated.
void EngineStarter::Stop() {
    shaders_.Reset();
    if (engine_) engine_->Shutdown();
    engine_ = nullptr;
    isReady_ = false;
}

// ---- Figures ----

void Release::Start() {
    EngineStarter::Start();
    if (!GetEngine()) return;
    object::EquipManagerFeature::s_fChangeDelay = 0.5f;
    panel_ = engine::Panels::Add({this, &Release::ShowButtons});
}

// The panel goes first since its delegate points to this object, and the figures are let go while
// the engine still runs.
void Release::Stop() {
    engine::Panels::Remove(panel_);
    npc_ = main_ = suit_ = nullptr;
    EngineStarter::Stop();
}

void Release::Update() {
    EngineStarter::Update();
    if (!showsBounds_) return;
    for (const Figure& figure : {npc_, main_, suit_}) {
        // Buttons may not have made a figure yet, or it may still be loading, and its root node is
        // only asked for once it is inited.
        if (!figure || !figure->IsInited()) continue;
        for (const auto* renderer : figure->GetRootNode()->GetNode()->GetComponentsInChildren<engine::Renderer>())
            ui::UIDebugOverlay::DrawBounds(renderer->GetBounds());
    }
}

Release::Figure Release::Make(int displayId, engine::Vector2 place) {
    DisplayObjectService* objects = DisplayObjectService::Instance;
    if (!objects) return nullptr;
    // Whichever figure was created, the main one gets the event. While the main figure itself is
    // being made, main_ is still null, so it gets the event only if the callback comes after Make
    // has returned.
    const auto greet = [this](object::DisplayObject&, int, const engine::Value&) {
        if (main_) main_->FireEvent(0, {}, {}, 0);
    };
    object::DisplayRequest request;
    request.m_nDisplayId = displayId;
    request.m_pos = place;
    return objects->GetDisplayObject(objects->CreateDisplayObject(request, 0, {}, {.onCreated = greet}));
}

void Release::NPC() {
    if (!npc_) npc_ = Make(npcModel, {-1, 1});
}

void Release::DeleteNPC() {
    if (npc_) DisplayObjectService::Instance->DeleteDisplayObject(npc_->GetDisplayHandle());
    // Clearing it lets the NPC button make another.
    npc_ = nullptr;
}

void Release::Display() {
    if (main_) return;
    main_ = Make(mainModel, {});
    if (main_) DisplayObjectService::Instance->SetVIPObject(main_->GetDisplayHandle());
}

void Release::Ground() {
    auto* ground = engine::Create<engine::Node>("ground");
    ground->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Cube));
    auto* grey = engine::Create<engine::Material>(engine::Shader::Find("Mobile/Diffuse"));
    grey->SetColor("_Color", {0.5f, 0.5f, 0.5f, 1});
    ground->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(grey);
    // The cube becomes a thin slab, stretched 100 times along x and z and squeezed to a tenth in
    // height.
    ground->GetTransform().SetLocalScale({100, 0.1f, 100});
}

void Release::NewSuit(int displayId) {
    const auto table = object::TableOf<object::DisplayConfigTable>();
    // An existing row ends the call, so pressing the button again neither adds a row nor makes
    // another figure.
    if (!table || table->GetInfo(displayId)) return;
    auto row = std::make_shared<object::ModelResInfo>();
    row->displayId = displayId;
    row->name = row->modelName = "test";
    row->modelResId = suitResource;
    row->bodyPart = suitParts[1];
    // The row has to be in the table before Make asks for a figure by this id.
    table->AddInfo(row);
    suit_ = Make(displayId, {-1, 1});
}

void Release::ChangePart(int part, bool& isOther) {
    if (!suit_) return;
    // The suit's row starts with suitParts[1] and the flags start false, so the first press puts
    // on "mg000", the next "mg004", and so on. Body and helmet have their own flags and alternate
    // separately.
    suit_->ChangeEquipment(suitParts[isOther], part, true);
    isOther = !isOther;
}

void Release::ShowWindow() {
    auto* windows = ui::UIResManager::Instance;
    if (!windows) return;
    const bool hasRoot = engine::Node::Find("UIRoot");
    // This may run long after the press, so it holds a handle to the component rather than a bare
    // pointer, and stops if either side is gone.
    const auto show = [self = engine::Handle(this), hasRoot](const engine::Value& window, int, const engine::Value&) {
        const auto node = engine::Handle<engine::Node>::Cast(window.AsObject());
        if (!node || !self) return;
        node->SetActive(true);
        if (!hasRoot) {
            // Another root may have come while this one loaded; the name then stays with that one.
            // Otherwise the new root takes the name, and the second ShowWindow finds it and opens
            // the window itself.
            if (engine::Node::Find("UIRoot")) return;
            node->name = "UIRoot";
            return self->ShowWindow();
        }
        engine::Node* root = engine::Node::Find("UIRoot");
        if (!root) return;
        node->GetTransform().SetParent(&root->GetTransform());
        node->GetTransform().SetLocalScale(engine::kOne);
    };
    // A window that is returned at once is shown here; one that comes later goes through the
    // callback.
    if (engine::Node* window = windows->CreateUIByName(hasRoot ? mainWindow : "uiroot", {.callback = show}))
        show(window, 0, {});
}

void Release::ShowButtons() {
    struct Button {
        float y;
        const char* caption;
        void (*press)(Release&);
    };
    // Place on the screen comes from y alone, not from the order of rows. Buttons are 30 high, so
    // neighbours need at least that much between their y values.
    static constexpr Button kButtons[] = {
        {50, "NPC", [](Release& self) { self.NPC(); }},
        {10, "New Scene",
         [](Release& self) {
             self.Display();
             self.NPC();
             self.Ground();
             const auto* cameras = render::RenderSystemManager::Instance;
             if (engine::Camera* camera = cameras ? cameras->GetMainCamera() : nullptr) camera->orthographic = false;
         }},
        {170, "Delete NPC", [](Release& self) { self.DeleteNPC(); }},
        {205, "Visible Bound", [](Release& self) { self.ShowWindow(); }},
        {280, "New Suit", [](Release& self) { self.NewSuit(self.suitModel); }},
        {315, "ChangeBody", [](Release& self) { self.ChangeBody(); }},
        {350, "ChangeHelmet", [](Release& self) { self.ChangeHelmet(); }}};
    for (const Button& button : kButtons)
        if (engine::Panels::Button(button.caption, {0, button.y, 100, 30})) button.press(*this);
}

void TestBehaviour::Update() {
    Release::Update();
    if (const std::string typed = engine::Input::TypedText(); !typed.empty()) engine::Log::Info(typed);
}

}  // namespace tools
