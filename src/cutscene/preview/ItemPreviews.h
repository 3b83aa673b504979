#pragma once

#include <memory>
#include <set>
#include <vector>

#include "cutscene/preview/KeyPreviews.h"
#include "engine/motion/Animator.h"
#include "engine/objects/Value.h"
#include "resource/items/ResourceRef.h"

namespace engine {
class Camera;
}

namespace cutscene {

class CutScenePreview;
class CutSceneItemBaseData;

/// Shows an item as it is at any time. What it is made of stays, until the authoring tool changes the item's data.
class CutSceneItemPreview {
public:
    CutSceneItemPreview(CutScenePreview& preview, CutSceneItemBaseData& data) : preview_(preview), data_(data) {}
    CutSceneItemPreview(const CutSceneItemPreview&) = delete;
    virtual ~CutSceneItemPreview() = default;

    /// By which the tool knows it.
    int EditID = 0;
    CutSceneItemBaseData& Data() const { return data_; }
    /// The tool has changed these keys.
    std::set<CutSceneKeyType> changedKeys;

    virtual void Prepare() {}
    virtual void Simulate(float /*time*/) {}
    virtual void SetActive(bool /*active*/, float /*time*/) {}

protected:
    bool IsInSpan(float time) const;

    CutScenePreview& preview_;
    CutSceneItemBaseData& data_;
};

class CameraPreview : public CutSceneItemPreview {
public:
    using CutSceneItemPreview::CutSceneItemPreview;
    ~CameraPreview() override;
    void Prepare() override;
    void Simulate(float time) override;
    void SetActive(bool active, float time) override;
    /// No other camera but that of the interface, which draws after it.
    void RefreshCameras();

private:
    engine::Handle<engine::Camera> camera_;
    bool isTrueWorld_ = false, isAlone_ = false;  ///< as it was prepared
};

class ObjectItemPreview : public CutSceneItemPreview {
public:
    using CutSceneItemPreview::CutSceneItemPreview;
    ~ObjectItemPreview() override { Clear(); }
    void Prepare() override;
    void Simulate(float time) override;
    void SetActive(bool active, float time) override;

private:
    void OnDisplayCreated(object::DisplayObject& display, int, const engine::Value&);
    void Clear();

    AnimKeyPreview animations_;
    EquKeyPreview clothes_;
    std::weak_ptr<object::DisplayObject> figure_;
    engine::Handle<engine::Node> node_;
    int displayId_ = 0;  ///< as it was prepared
    bool isTrueWorld_ = false, isThere_ = false;
    float time_ = 0;
};

/// A skill isn't shown. It only has its place in the order, behind its roles.
class ElementItemPreview : public CutSceneItemPreview {
public:
    using CutSceneItemPreview::CutSceneItemPreview;
};

class UIItemPreview : public CutSceneItemPreview {
public:
    using CutSceneItemPreview::CutSceneItemPreview;
    ~UIItemPreview() override { Clear(); }
    void Simulate(float time) override;
    void SetActive(bool active, float time) override;

private:
    void Load();
    void OnUIResLoaded();
    void Record(engine::Animator& animator) const;
    void Sample(float time) const;
    void Clear();

    resource::ResourceRef template_;
    engine::Handle<engine::Node> window_;
    std::vector<engine::Handle<engine::Animator>> animators_;
    int resId_ = 0;  ///< as it was loaded
    float begin_ = 0, time_ = 0;
};

/// None for items that aren't seen.
std::unique_ptr<CutSceneItemPreview> CreateItemPreview(CutScenePreview& preview, CutSceneItemBaseData& data);

}  // namespace cutscene
