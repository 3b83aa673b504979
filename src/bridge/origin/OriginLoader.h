#pragma once

#include <optional>
#include <string>

#include "engine/bundle/AssetBundle.h"
#include "engine/objects/Delegate.h"
#include "engine/render/BorrowedSettings.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

namespace bridge {

using OriginLoadCallback = engine::Delegate<void()>;

/// Brings the scene behind the login in, and takes it out again. One is there at a time.
///
/// A scene "harbour" is a bundle of that name with a node of that name, and may have a second bundle "harbour_data"
/// whose first asset carries a SceneData. Both are copied from the package to the device's folder "scenes" before their
/// first use; files that are there already win. Main thread only.
class OriginLoader : public engine::Component {
    ENGINE_TYPE(OriginLoader);

public:
    /// The callback comes when the scene is there, or can't be had: CurrentScene tells. While one is on its way in or
    /// out, an error is logged and no callback comes.
    void LoadScene(const std::string& name, OriginLoadCallback onLoaded) { StartRoutine(Load(name, onLoaded)); }
    void UnloadScene() { StartRoutine(Unload()); }
    /// Fetches a newer bundle of the scene, for its next load. The callback comes in any case.
    void UpdateScene(const std::string& baseUrl, const std::string& name, OriginLoadCallback onDone);

    /// Empty where there is none.
    const std::string& CurrentScene() const { return currSceneName_; }

private:
    engine::Routine Load(std::string name, OriginLoadCallback onLoaded);
    engine::Routine Unload();
    engine::Routine AddScene(std::string name);
    engine::Routine LoadSceneData(std::string name);
    /// Copies the file from the package where the device doesn't have it.
    engine::Routine Bring(std::string file, std::string path);
    void End(engine::Handle<engine::AssetBundle>& bundle);

    bool isLoading_ = false, isUnloading_ = false;
    engine::Handle<engine::AssetBundle> sceneBundle_, dataBundle_;
    engine::Handle<engine::Node> sceneDataObject_;
    std::optional<engine::BorrowedSettings> surroundings_;  ///< of the world that the scene hides
    std::string currSceneName_, toLoadSceneName_;
};

}  // namespace bridge
