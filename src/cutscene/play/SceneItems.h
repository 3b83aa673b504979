#pragma once

#include "cutscene/play/CutSceneItem.h"
#include "engine/render/Camera.h"
#include "resource/items/ResourceRef.h"

namespace cutscene {

/// The view moves, in the game's own world or in that of cut-scenes.
class CamraSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~CamraSceneItem() override;

protected:
    bool Start(float time) override;
    void Update() override;

private:
    void Apply(engine::Camera& camera) const;
};

/// A skill, from role to role or from place to place.
class ElementSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~ElementSceneItem() override;

protected:
    bool Start(float time) override;

private:
    std::uint32_t combine_ = 0;
};

/// A window. The scripts hear when it comes and goes, and fill it.
class UIItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~UIItem() override;

protected:
    bool Start(float time) override;

private:
    void OnLoaded();

    resource::ResourceRef template_;
    bool isThere_ = false;  ///< until then its node is a placeholder, which the keys move
};

/// Weather, which changes nothing, but lasts.
class EnvSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
};

class SoundSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~SoundSceneItem() override;

protected:
    bool Start(float time) override;

private:
    int sound_ = 0;
};

/// The view shakes: a cut-scene's camera at the end of each frame, see CutSceneView, and the game's where it is placed.
///
/// The cut-scenes' own world has no camera before the first one of its items: until then the shake waits.
class ShakeSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~ShakeSceneItem() override;

protected:
    bool Start(float) override { return Update(), true; }
    void Update() override;

private:
    int shake_ = 0;
};

}  // namespace cutscene
