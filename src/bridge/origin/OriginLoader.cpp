/*
 * Brings one scene at a time onto the device and into the program. Load gives up the scene before
 * it, has Bring fetch the bundle file where it is missing, and AddScene then adds the scene and
 * loads its companion bundle, whose name ends in _data. The flags isLoading_ and isUnloading_ keep
 * runs from overlapping, and currSceneName_ is set only once a scene has been added. Unload takes
 * things down in reverse, the data before the scene.
 */
#include "bridge/origin/OriginLoader.h"

#include <filesystem>
#include <memory>

#include "bridge/origin/OriginSceneManager.h"
#include "bridge/origin/SceneData.h"
#include "client/config/BuildConfig.h"
#include "client/config/ResNameEncoder.h"
#include "client/log/CLog.h"
#include "core/web/HttpUtils.h"
#include "engine/bundle/BundleLoad.h"
#include "engine/bundle/Scenes.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/render/RenderSettings.h"
#include "engine/web/WebRequest.h"
#include "resource/fetch/ABFileStream.h"

namespace bridge {

using client::BuildConfig;
using client::CLog;
using engine::AssetBundle;
namespace Log = engine::Log;
using engine::Routine;

ENGINE_DEFINE(OriginLoader, engine::Component, "OriginLoad.OriginLoader") {}

namespace {

/// Where the device has it.
std::string PathOf(const std::string& bundle) {
    // The scene "town" is kept as scenes/town_v0.assetbundle and its data as
    // scenes/town_data_v0.assetbundle.
    return BuildConfig::GetWritePath() + "/scenes/" + bundle + "_v0.assetbundle";
}

const char* Text(bool value) {
    return value ? "True" : "False";
}

}  // namespace

Routine OriginLoader::Load(std::string name, OriginLoadCallback onLoaded) {
    // Refused calls only log and don't run onLoaded, whereas asking for the scene that is already
    // there counts as a success.
    if (isUnloading_) {
        Log::Error("正在卸载场景" + currSceneName_ + "中..，无法加载场景：" + name);
        co_return;
    }
    if (currSceneName_ == name) {
        CLog::Info("KeyLog LoadScene _currSceneName == name :" + name);
        onLoaded();
        co_return;
    }
    if (isLoading_) {
        Log::Error("已经有场景：" + toLoadSceneName_ + "在加载了， 无法加载场景：" + name);
        co_return;
    }
    toLoadSceneName_ = name;
    // Has to finish before isLoading_ is set, since Unload refuses to work during a load.
    if (!currSceneName_.empty()) co_await Unload();
    isLoading_ = true;
    try {
        co_await Bring(name, PathOf(name));
        co_await AddScene(name);
    } catch (const std::exception& error) {
        Log::Error("加载场景资源失败：" + PathOf(name) + " " + error.what());
    }
    isLoading_ = false;
    // Runs after a failure too: it says that the attempt is over, not that the scene is there.
    onLoaded();
}

Routine OriginLoader::AddScene(std::string name) {
    const std::string path = PathOf(name);
    CLog::Info("KeyLog loadScene requst" + path + "  loadingName:" + name);
    const auto load = engine::BundleLoad::FromStream(std::make_shared<resource::ABFileStream>(path));
    co_await load;
    sceneBundle_ = load->Bundle();
    if (!sceneBundle_ || !engine::Scenes::Add(name)) {
        Log::Error("加载场景资源失败：" + path);
        // currSceneName_ is still empty here, so the next Load doesn't try to unload a scene that
        // was never added.
        End(sceneBundle_);
        co_return;
    }
    // Set before the data is loaded: a scene without usable data still counts as the current one
    // and can be unloaded.
    currSceneName_ = name;
    engine::RenderSettings::Get().lightmapsMode = 0;
    co_await LoadSceneData(name + "_data");
}

Routine OriginLoader::LoadSceneData(std::string name) {
    const std::string path = PathOf(name);
    co_await Bring(name, path);
    // Bring logs a failed download and returns normally, so the file itself has to be checked.
    if (!std::filesystem::exists(path)) co_return;
    dataBundle_ = AssetBundle::LoadFromStream(std::make_shared<resource::ABFileStream>(path));
    if (!dataBundle_ || dataBundle_->AssetNames().empty()) co_return;
    const auto* stored = dataBundle_->LoadAsset<engine::Node>(dataBundle_->AssetNames().front());
    if (!stored) co_return;
    // The stored node belongs to the bundle; the clone is what stands in the scene and what Unload
    // destroys.
    sceneDataObject_ = stored->Clone();
    surroundings_.emplace();
    if (const auto* settings = sceneDataObject_->GetComponent<SceneData>()) settings->ApplyRenderSettings();
}

Routine OriginLoader::Bring(std::string file, std::string path) {
    // A file that is already there is used without a look at its age; UpdateScene is the way to
    // replace it.
    if (std::filesystem::exists(path)) co_return;
    using client::ResNameEncoder::GetEncodeStr;
    const std::string packaged =
        engine::Application::PackageFolder() + "/" + GetEncodeStr("scenes") + "/" + GetEncodeStr(file + ".assetbundle");
    if (std::filesystem::exists(packaged)) {
        engine::File::Copy(packaged, path);
        co_return;
    }
    // Reached where the package can't be read as plain files, as with an Android archive, or where
    // it lacks the file.
    const auto request = std::make_shared<engine::WebRequest>(packaged);
    request->timeout = 30;
    request->Send();
    co_await request;
    if (request->ErrorText().empty())
        engine::File::Write(path, request->Bytes());
    else
        Log::Error("_DownloadFile：" + packaged + "  \n Error:" + request->ErrorText());
}

Routine OriginLoader::Unload() {
    if (currSceneName_.empty()) {
        Log::Error("要卸载的场景名字为空！");
        co_return;
    }
    if (isLoading_ || isUnloading_) {
        Log::Error(std::string("卸载场景异常！ loading:") + Text(isLoading_) + "  _isDispossing:" + Text(isUnloading_) +
                   " _currSceneName:" + currSceneName_ + " _toLoadSceneName:" + toLoadSceneName_);
        co_return;
    }
    isUnloading_ = true;
    CLog::Info("KeyLog UnloadScene:" + currSceneName_);
    // The controller goes while its scene still stands, and the clone goes before its bundle,
    // because End also unloads the assets the clone uses.
    engine::Guard(*this, "UnloadScene", [this] {
        OriginSceneManager::Instance->DestroyActionController();
        surroundings_.reset();
        if (sceneDataObject_) engine::DestroyImmediate(sceneDataObject_);
        End(dataBundle_);
    });
    // The scene follows a frame after its contents. isUnloading_ stays set meanwhile, so Load and
    // a second Unload are refused.
    co_await engine::NextFrame();
    engine::Guard(*this, "UnloadScene", [this] {
        engine::Scenes::Unload(currSceneName_);
        End(sceneBundle_);
    });
    CLog::Info("KeyLog UnloadScene " + currSceneName_ + " succ");
    // Cleared last, since the steps and messages above still need the name.
    currSceneName_.clear();
    isUnloading_ = false;
}

// Takes the handle by reference and empties it, so calling it again for the same bundle does
// nothing.
void OriginLoader::End(engine::Handle<AssetBundle>& bundle) {
    if (bundle) bundle->Unload(true);
    bundle = nullptr;
}

// Writes to the path where Bring looks, so the next load finds the new file; a scene that is
// already shown isn't reloaded. The request's outcome isn't examined, so onDone doesn't tell
// success from failure.
void OriginLoader::UpdateScene(const std::string& baseUrl, const std::string& name, OriginLoadCallback onDone) {
    core::HttpUtils::Instance->DownloadFile(
        baseUrl + "/scenes/" + name + ".assetbundle", PathOf(name),
        [onDone](const core::HttpUtils::Request&) { onDone(); }, true);
}

}  // namespace bridge
