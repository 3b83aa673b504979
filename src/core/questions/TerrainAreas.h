#pragma once

#include "core/service/Provided.h"

namespace core {

/// What cut-scenes ask of a map's area effects, such as fog that lies on parts of it.
class TerrainAreas {
public:
    /// They are seen in the cut-scenes' own world too, from the first call to the second.
    virtual void EnterCutSceneWorld() = 0;
    virtual void LeaveCutSceneWorld() = 0;

    static TerrainAreas& Nobody();

protected:
    ~TerrainAreas() = default;
};

inline TerrainAreas& TerrainAreas::Nobody() {
    static struct : TerrainAreas {
        void EnterCutSceneWorld() override {}
        void LeaveCutSceneWorld() override {}
    } none;
    return none;
}

}  // namespace core
