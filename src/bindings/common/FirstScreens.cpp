#include <filesystem>

#include "bindings/common/CommonBridge.h"
#include "bindings/ui/Component.h"
#include "client/global/GameGlobal.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "media/movie/MovieView.h"
#include "net/wire/MessageParser.h"
#include "script/binder/LuaState.h"
#include "script/binder/Nilable.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaSceneBehaviour.h"
#include "script/state/LuaEngineBridge.h"
#include "startup/first/FirstLogoView.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/Repairs.h"
#include "startup/update/ResSkinManager.h"
#include "ui/templates/UIResManager.h"

namespace bindings {

namespace {

using script::LuaSceneBehaviour;
using startup::FirstLogoView;
using startup::FirstMeet;
using startup::ResSkinManager;
using Text = std::optional<std::string>;

// ---- Screens before the game, and films ----

void ShowFirstLoading(const std::string& text, bool isFull, float seconds) {
    FirstMeet::Instance->ShowLoading(text, isFull, seconds);
}

void HideFirstLoading(float seconds) {
    if (!FirstMeet::IsDestory) FirstMeet::Instance->HideView(seconds);
}

void UnloadFirstLoading() {
    FirstMeet::Unload();
    client::GameGlobal::SetHasEnterSelectServer(true);
}

void OnLogoFinished() {
    FirstLogoView::onFinish = {};
    script::CsCallLuaMgr::LogoMovieOnFinish();
}

void ShowLogoMovie() {
    FirstLogoView::onFinish = &OnLogoFinished;
    if (!FirstLogoView::ShowLogoMovie()) OnLogoFinished();  // the package has none
}

/// Over everything else, without buttons, until it ends. A relative path lies in the package.
void PlayFullScreenMovie(const std::string& path) {
    static engine::Handle<media::MovieView> view;
    if (!view) view = media::MovieView::Make();
    const auto close = [] { engine::DestroyImmediate(&view->GetNode()); };
    view->PlayMovie({.path = path, .isFullPath = std::filesystem::path(path).is_absolute(), .onFinish = close});
}

// ---- Skins ----

Text GetSkinPath(const std::string& name) {
    return ResSkinManager::Instance->GetResSkinPath(name);
}
Text GetSkinPlace(const std::string& name) {
    return ResSkinManager::Instance->GetResSkinPathLocalOrUrl(name);
}

bool PlaySkinVideo(int findId, int index, const std::string& name) {
    ResSkinManager::Instance->PlaySkinVideo(findId, index, name);
    return true;
}

// ---- Scripts ----

void RunScript(const std::string& file) {
    script::Need(script::Need(script::LuaEngineBridge::Instance).lua()).DoFile(file);
    engine::Log::Info("执行LuaDoFile " + file);
}

void CreateLuaBehaviour(const std::string& parent, const Text& name, const script::ScriptTable& table) {
    LuaSceneBehaviour::MakeNode(parent.empty() ? nullptr : engine::Node::Find(parent), script::Need(name), table);
}

void CreateLuaBehaviourInWindow(int findId, int index, const Text& name, const script::ScriptTable& table) {
    LuaSceneBehaviour::MakeNode(ui::FindPart(findId, std::max(index, 0), ui::PartRules::kTween), script::Need(name),
                                table);
}

}  // namespace

void AddFirstScreens(CommonClass& c) {
    c.fn("ShowFirstLoading", &ShowFirstLoading, false, 2);
    c.fn("HideFirstLoading", &HideFirstLoading);
    c.fn("UnloadFirstLoading", &UnloadFirstLoading);
    c.fn("ShowLogoMovie", &ShowLogoMovie);
    c.fn("UnLoadLogoMovie", &FirstLogoView::Unload);
    c.fn("PlayFullScreenMovie", &PlayFullScreenMovie);
    c.fn("ReCheckJinHua", [] { FirstMeet::Instance->ReCheckJinHua(); });

    c.fn("SkinInit", [](const std::string& name) { ResSkinManager::Instance->init(name); });
    c.fn("SkinGetResSkinPath", &GetSkinPath);
    c.fn("GetResSkinPathLocalOrUrl", &GetSkinPlace);
    c.fn("SkinGetResVersion", [](const std::string& name) { return ResSkinManager::Instance->GetResVersion(name); });
    c.fn("SkinGetSkinName", [] { return ResSkinManager::Instance->GetSkinName(); });
    c.fn("SkinPlayVideo", &PlaySkinVideo);

    c.fn("LuaDoFile", &RunScript);
    c.fn("CreateLuaBehaviour", &CreateLuaBehaviour);
    c.fn("CreateLuaBehaviourByParentId", &CreateLuaBehaviourInWindow);
    c.fn("PreLoadUIResByName", [](const std::string& name) {
        const ui::UIResRequest request{.callback = [](auto&&...) {}};
        script::Need(ui::UIResManager::Instance).PreLoadUIResByName(name, request);
    });
    c.fn("InitData", &net::MessageParser::InitData);
    // For a program that tests from outside; there is none.
    c.fn("AddPoco", [](bool /*isOn*/) {});

    c.fn("ClearLuaCache", &startup::Repairs::ClearLuaCache);
    c.fn("ClearGameRes", &startup::Repairs::ClearGameRes);
    c.fn("ApplicationQuit", &engine::Application::Quit);
}

}  // namespace bindings
