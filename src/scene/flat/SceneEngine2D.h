#pragma once

#include "scene/flat/LoadedScene2D.h"
#include "scene/maps/SceneEngine.h"

namespace scene {

/// Opens the maps of a flat game.
class SceneEngine2D : public SceneEngine {
    ENGINE_TYPE(SceneEngine2D);

public:
    /// x and y are numbers of the map's cells. False without a map.
    bool GetTransparency(float x, float y) const;
    void SetTransparency(float x, float y, bool isTransparent);
    /// Null without a map.
    SceneLayerRoots* Layer() const;

    void MoveFocus(float x, float y) override { SetFocus({x, y, 0}); }

protected:
    std::unique_ptr<LoadedScene> MakeScene() override { return std::make_unique<LoadedScene2D>(); }

private:
    /// Null without one.
    LoadedScene2D* FlatScene() const { return dynamic_cast<LoadedScene2D*>(&Scene()); }
};

}  // namespace scene
