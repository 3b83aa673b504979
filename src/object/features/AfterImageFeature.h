#pragma once

#include "engine/graphics/Mesh.h"
#include "object/features/FeatureSlots.h"

namespace engine {
class SkinnedMeshRenderer;
}

namespace object {

/// Pictures of how something stood a moment ago, which fade while it moves on. One that stands still has none to see.
///
/// They are drawn without nodes, and used again. It needs skinned meshes. Main thread only.
class SkinnedAfterImage {
public:
    SkinnedAfterImage() = default;
    SkinnedAfterImage(const SkinnedAfterImage&) = delete;
    ~SkinnedAfterImage();

    /// Drops all pictures. What is added to the target after the next one isn't in them.
    void SetTarget(engine::Node* target);
    /// Once a frame. While it is switched off, pictures neither show nor fade.
    void Update();
    void Clear();

    AfterImageSlot::Settings settings{.mixColor = {0.7f, 0.7f, 0.7f, 1}, .duration = 1, .interval = 0.2f};

private:
    struct Part {
        engine::Handle<engine::Mesh> mesh;
        engine::Handle<engine::Texture> texture;
        engine::Matrix4x4 place;
    };
    struct Snapshot {
        std::vector<Part> parts;
        engine::Vector3 position;
        double time = 0;
        float duration = 0;
        engine::Color tint;
    };
    void Take();
    /// False when it is over.
    bool Show(Snapshot& snapshot) const;
    static void End(const std::vector<Snapshot>& snapshots);

    engine::Handle<engine::Node> target_;
    std::vector<engine::Handle<engine::SkinnedMeshRenderer>> renderers_;
    engine::Handle<engine::Material> material_;
    std::vector<Snapshot> shown_, free_;
    float sinceLast_ = 0;
};

class AfterImageFeature : public AfterImageSlot {
    ENGINE_TYPE(AfterImageFeature);

public:
    using AfterImageSlot::AfterImageSlot;
    Settings GetSettings() const override { return trail_.settings; }
    void SetSettings(const Settings& settings) override { trail_.settings = settings; }
    void Clear() override { trail_.Clear(); }

    void OnCreated() override { trail_.SetTarget(Handle()->GetNode()); }
    void Update(float, float) override { trail_.Update(); }
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;

private:
    SkinnedAfterImage trail_;
};

}  // namespace object
