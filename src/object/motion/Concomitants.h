#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"
#include "resource/items/ResourceItem.h"
#include "resource/items/ResourceRef.h"

namespace core {
class QelmarStream;
}

namespace object {

class AnimObjectWrapper;

/// An accompanying event: an effect, a sound and a shaking camera that go along with an animation. Times are seconds,
/// and count from the beginning of the clip.
struct ConcomitantDef {
    int Id = 0;
    std::string Name = "伴随事件";
    std::string EffectName, AudioName, MaterialName;  ///< empty where it has no such part
    int EffectId = 0, AudioId = 0, MaterialId = 0;    ///< resources
    float EffectStart = 0, AudioStart = 0;
    float EffectDuration = 50, AudioDuration = 2, MaterialDuration = 5;
    bool EndWithOwner = false;  ///< they all do
    bool CameraShake = false;
    float ShakeDuration = 1;
    bool FollowOwner = false;  ///< kept for the editor

    /// When its last part is over.
    float TotalEnd() const;
    void Transfer(core::QelmarStream& stream);
};

/// The events of a model in one state, both lists by animation.
struct ConcomitantStateTable {
    int State = 0;
    std::vector<int> EventIds;             ///< 0 for none
    std::vector<engine::Vector3> Offsets;  ///< of the effects, from the model and turned with it
};

/// The file "concomitantevent". One list reads and writes it.
struct ConcomitantFile {
    struct Model {
        int resourceId = 0;
        std::vector<ConcomitantStateTable> states;
    };
    std::vector<Model> models;
    std::vector<ConcomitantDef> definitions;

    /// Throws engine::DataError for a file that isn't whole.
    void Transfer(core::QelmarStream& stream);
    /// In the place of what was in use. What runs goes on.
    void Install() &&;
    static void Uninstall();
};

/// Brings the accompanying events. A broken file leaves those that were in use.
class ConcomitantRes : public resource::ResourceItem {
    ENGINE_TYPE(ConcomitantRes);

public:
    using ResourceItem::ResourceItem;
    bool Parse() override;
    bool IsLoaded() const override { return isRead_; }

protected:
    void ReleaseAssets() override;

private:
    bool isRead_ = false;
};

/// One that runs. Its effect, sound and shaking end with it.
class ConcomitantEvent {
public:
    /// `owner` outlives it.
    ConcomitantEvent(const AnimObjectWrapper& owner, std::shared_ptr<const ConcomitantDef> definition,
                     engine::Vector3 offset);
    ConcomitantEvent(const ConcomitantEvent&) = delete;
    ~ConcomitantEvent();

    /// False when it is over.
    bool Tick(float deltaTime);

private:
    void ShowEffect();
    void FollowVisibility() const;
    void PlaySound();
    void Shake(bool on);

    const AnimObjectWrapper& owner_;
    std::shared_ptr<const ConcomitantDef> def_;
    engine::Vector3 offset_;
    float elapsed_ = 0;
    bool hasEffect_ = false, hasSound_ = false, isShaking_ = false;
    std::uint32_t effect_ = 0;
    int sound_ = 0, shake_ = 0;  ///< their numbers
    resource::ResourceRef material_;
};

class ConcomitantManager {
public:
    /// The state whose events count, for all models.
    static inline int ConComitantCurState = 0;
    /// For whoever wants to note an animation and its model. Events don't depend on them.
    static inline int ConComitantCurAnimID = 0, ConComitantCurModelID = 0;
    /// What goes along with this animation of this model. None where nothing does.
    static std::unique_ptr<ConcomitantEvent> Create(const AnimObjectWrapper& owner, int animation);
};

}  // namespace object
