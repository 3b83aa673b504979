#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace engine {
class Value;
}

namespace ui {

/// Stands at the top of an interface and scales it, so that one unit is one pixel of a screen with the height that the
/// interface was made for. With it come and go the spare materials of draw calls.
class UIRoot : public StreamDataBehaviour {
    ENGINE_TYPE(UIRoot);

public:
    ScalingStyle scalingStyle = ScalingStyle::eFlexible;
    /// The size that a constrained interface was made for.
    int manualWidth = 1280, manualHeight = 720;
    /// Between these a flexible interface has as many units as the screen has pixels.
    int minimumHeight = 320, maximumHeight = 1536;
    bool fitWidth = false, fitHeight = true;
    bool adjustByDPI = false;
    bool shrinkPortraitUI = false;

    /// All that are enabled, in the order of enabling.
    static const std::vector<UIRoot*>& list() { return s_list; }

    Constraint constraint() const;
    ScalingStyle activeScaling() const;
    /// The screen's height in units.
    int activeHeight() const;
    /// Units for each pixel of the screen.
    float pixelSizeAdjustment() const;
    float GetPixelSizeAdjustment(int height) const;
    /// Of the root above the node; 1 without one.
    static float GetPixelSizeAdjustmentOf(const engine::Node& node);
    void UpdateScale();

    /// Sends the message to all nodes below all roots.
    static void Broadcast(const std::string& message);
    static void BroadcastParam(const std::string& message, const engine::Value& parameter);

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDisable() override;

private:
    static inline std::vector<UIRoot*> s_list;
};

}  // namespace ui
