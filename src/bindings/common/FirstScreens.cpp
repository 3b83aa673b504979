#include <filesystem>

#include "bindings/common/CommonBridge.h"
#include "bindings/ui/Component.h"
#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "media/movie/MoviePlayHelper.h"
#include "media/movie/MovieView.h"
#include "net/wire/MessageParser.h"
#include "resource/update/ResUpdateManager.h"
#include "script/binder/LuaState.h"
#include "script/binder/Nilable.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaSceneBehaviour.h"
#include "script/state/LuaCodeUnpacker.h"
#include "script/state/LuaEngineBridge.h"
#include "startup/first/FirstLogoView.h"
#include "startup/first/FirstMeet.h"
#include "startup/update/ResSkinManager.h"
#include "ui/templates/UIResManager.h"

namespace bindings {

namespace {

using client::CLog;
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
    FirstLogoView::ShowLogoMovie();
}

/// Over everything else, without buttons. A relative path lies in the package.
void PlayFullScreenMovie(const std::string& path) {
    static engine::Handle<media::MovieView> view;
    if (!view) view = media::MovieView::Make();
    view->PlayMovie({.path = path, .isFullPath = std::filesystem::path(path).is_absolute()});
}

// ---- Skins ----

Text GetSkinPath(const std::string& name) {
    return ResSkinManager::Instance->GetResSkinPath(name);
}
Text GetSkinPlace(const std::string& name) {
    return ResSkinManager::Instance->GetResSkinPathLocalOrUrl(name);
}

bool PlaySkinVideo(int findId, int index, const std::string& name) {
    ResSkinManager::Instance->FetchSkinVideo(name, [=](bool success, const std::string& path) {
        if (!success) return;
        CLog::Info("SkinPlayVideo True " + path);
        media::MoviePlayHelper::Instance->PlayUIVideoFullPath(findId, index, path);
    });
    return true;
}

// ---- Scripts ----

void RunScript(const std::string& file) {
    script::Need(script::Need(script::LuaEngineBridge::Instance).lua()).DoFile(file);
    engine::Log::Info("执行LuaDoFile " + file);
}

void MakeBehaviour(engine::Node* parent, const Text& name, const script::ScriptTable& table) {
    auto* node = engine::Create<engine::Node>(script::Need(name));
    if (parent) node->GetTransform().SetParent(&parent->GetTransform());
    node->AddComponent<script::LuaSceneBehaviour>()->SetLuaObj(table);
}

void CreateLuaBehaviour(const std::string& parent, const Text& name, const script::ScriptTable& table) {
    MakeBehaviour(parent.empty() ? nullptr : engine::Node::Find(parent), name, table);
}

void CreateLuaBehaviourInWindow(int findId, int index, const Text& name, const script::ScriptTable& table) {
    MakeBehaviour(ui::FindPart(findId, std::max(index, 0), ui::PartRules::kTween), name, table);
}

// ---- Repairs ----

void ClearLuaCache() {
    ShowFirstLoading("Orlind出现异常，我们正在紧张处理中...", true, 6);
    script::LuaCodeUnpacker::ClearLuaCache();
}

/// Everything that was downloaded goes. The next start installs it anew.
void ClearGameRes() {
    CLog::Info("ClearGameRes");
    ShowFirstLoading("Orlind出现异常，我们正在紧张处理中，请您耐心等候", true, 6);
    // An update that went on would record files that are gone.
    FirstMeet::Instance->StopChain();
    if (auto* updates = resource::ResUpdateManager::Instance) {
        updates->UnInitSingleton();
        updates->InitSingleton();
    }

    const std::string folder = client::BuildConfig::GetWritePath(), record = folder + "/res_version.kq";
    CLog::Info("writePath = " + folder);
    if (std::filesystem::exists(record)) {
        core::FileUtils::DeleteFile(record);
        CLog::Info("Delete = " + record);
    }
    CLog::Dispose();  // its file lies there
    core::FileUtils::DeletePath(folder);
    engine::Log::Info("delete persistentDataPath finish");
    script::LuaCodeUnpacker::AskForRestart();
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

    c.fn("ClearLuaCache", &ClearLuaCache);
    c.fn("ClearGameRes", &ClearGameRes);
    c.fn("ApplicationQuit", &engine::Application::Quit);
}

}  // namespace bindings
