#pragma once

#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "resource/items/ResourceRef.h"

namespace bridge {
class EngineBridge;
}
namespace object {
class DisplayObject;
}

namespace tools {

/// Starts the framework in a scene of its own, without the client's start and without scripts, and ends it with itself.
/// Beside a running client it does nothing but log an error: there is only one of each service.
class EngineStarter : public engine::Component {
    ENGINE_TYPE(EngineStarter);

public:
    bridge::EngineBridge* GetEngine() const { return engine_.get(); }
    /// The game's tables, and all resources that it needs at first, are there.
    bool IsReady() const { return isReady_; }

    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void OnApplicationQuit() override { Stop(); }
    void OnDestroy() override { Stop(); }

protected:
    virtual bool UsesDevelop() const { return true; }
    virtual void Stop();

private:
    void LoadTables();
    void LoadShaders(int result);
    static engine::Routine UseRestTime(std::shared_ptr<bridge::EngineBridge> engine);

    std::shared_ptr<bridge::EngineBridge> engine_;
    resource::ResourceRef shaders_;
    bool isReady_ = false;
};

/// For trying skills.
class EffectElementRunInGameMode : public EngineStarter {
    ENGINE_TYPE(EffectElementRunInGameMode);
};

/// Buttons that make figures, dress them, and end them.
class Release : public EngineStarter {
    ENGINE_TYPE(Release);

public:
    // Rows and resources of the game that is looked at.
    int mainModel = 80000, npcModel = 202100100, suitModel = 80801, suitResource = 20000854;
    std::string suitParts[2] = {"mg000", "mg004"};
    std::string mainWindow = "winmainui";

    void NPC();
    void DeleteNPC();
    void Display();
    void Ground();
    /// Adds a row for it to the table of figures, once.
    void NewSuit(int displayId);
    void ChangeBody() { ChangePart(17, isOtherBody_); }
    void ChangeHelmet() { ChangePart(18, isOtherHelmet_); }
    /// Below the scene's node "UIRoot", or else below the game's own root for windows.
    void ShowWindow();
    /// Lines around all figures, until the end.
    void ShowBounds() { showsBounds_ = true; }

    void Start() override;
    void Update() override;

protected:
    bool UsesDevelop() const override { return false; }
    void Stop() override;

private:
    using Figure = std::shared_ptr<object::DisplayObject>;
    Figure Make(int displayId, engine::Vector2 place);
    void ChangePart(int part, bool& isOther);
    void ShowButtons();

    Figure npc_, main_, suit_;
    bool isOtherBody_ = false, isOtherHelmet_ = false, showsBounds_ = false;
    int panel_ = 0;
};

/// The same for development runs. It also logs what is typed.
class TestBehaviour : public Release {
    ENGINE_TYPE(TestBehaviour);

public:
    TestBehaviour() { npcModel = 202103500; }
    void Update() override;

protected:
    bool UsesDevelop() const override { return true; }
};

}  // namespace tools
