#pragma once

#include <memory>
#include <string>

#include "core/service/Provided.h"

namespace core {
class Singleton;
}
namespace engine {
class Node;
}

/// Parts of the game that the start sets going: `core::Ask<DropMerge>().LoadDropMergeRes()`. Each is answered by
/// whoever brings that part; without it, the start goes on. Main thread only.
namespace client {

class OriginScene {
public:
    virtual void Init(engine::Node& root) = 0;
    static OriginScene& Nobody();

protected:
    ~OriginScene() = default;
};

class VoiceChat {
public:
    /// The service that the engine has to run; none without voices.
    virtual std::shared_ptr<core::Singleton> Manager() = 0;
    static VoiceChat& Nobody();

protected:
    ~VoiceChat() = default;
};

class DropMerge {
public:
    virtual void LoadDropMergeRes() = 0;
    static DropMerge& Nobody();

protected:
    ~DropMerge() = default;
};

class ElementChecks {
public:
    /// Presentations are checked again for missing resources.
    virtual void Forget() = 0;
    static ElementChecks& Nobody();

protected:
    ~ElementChecks() = default;
};

class AnimationEvents {
public:
    /// For all events of animations.
    virtual void SetEventIdsValue(float value) = 0;
    static AnimationEvents& Nobody();

protected:
    ~AnimationEvents() = default;
};

class SceneSettings {
public:
    /// Whether scripts take part in what can be walked on.
    virtual void UseLogicCheck(bool use) = 0;
    virtual void AttachCustomDepthTexture() = 0;
    static SceneSettings& Nobody();

protected:
    ~SceneSettings() = default;
};

class CrashReports {
public:
    virtual void Start(const std::string& applicationId) = 0;
    /// Whose game it is, from the login on.
    virtual void SetUserId(const std::string& playerId) = 0;
    static CrashReports& Nobody();

protected:
    ~CrashReports() = default;
};

}  // namespace client
