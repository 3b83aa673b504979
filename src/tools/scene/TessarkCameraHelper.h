#pragma once

#include "data/types/CameraRecords.h"
#include "engine/scene/Component.h"

namespace tools {

/// Tunes the game's camera while the game runs: whoever sets the fields sees at once what comes of it.
///
/// The bias is along the camera's own axes, right, up and forward over the ground, unless `worldBias` is on. It stays
/// the same in the world when the camera turns or follows another figure.
class TessarkCameraHelper : public engine::Component {
    ENGINE_TYPE(TessarkCameraHelper);

public:
    bool Copy = false, Paste = false;  ///< wishes, which go off once they are fulfilled
    bool Use = true;                   ///< off, the camera goes back to what the map asks for
    float Speed = 5, Angle = 45;
    engine::Vector3 CameraBias;
    float CameraDistance = -1;  ///< below 0, the map's
    bool worldBias = false;
    /// A wish, too. Rows of figures have no place for a view, so the log gets it, beside the figure's display id.
    bool Save = false;

    const data::CameraSetting& View() const { return view_; }
    void Start() override { Save = false; }
    void Update() override;

private:
    struct Axes {
        engine::Vector3 right, up, forward;
        bool operator==(const Axes&) const = default;
    };
    void FollowFigure();
    void SaveView() const;

    static inline data::CameraSetting s_clipboard;
    data::CameraSetting view_;
    Axes axes_{{}, engine::kUp, {}}, readAxes_;
    engine::Vector3 bias_;  ///< in the world
    int displayId_ = 0;
    bool isApplied_ = false, isPasted_ = false;
};

}  // namespace tools
