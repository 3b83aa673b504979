#pragma once

#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace ui {

/// The named layers of the interface, on which everything lies. Part of UIShowFacade, which says what they are called.
class UILayers {
public:
    using Node = engine::Node;
    using Transform = engine::Transform;

    /// Each at its depth. DragDrop and HidePool hold no windows.
    enum Layer : int {
        UpAlert = -1,
        Effect = 0,
        Msg = 1,
        Tip = 2,
        Alert = 3,
        Story = 4,
        MainUI = 5,
        Photograph = 6,
        NpcTalkUI = 7,
        DefaultUI = 8,
        Head = 9,
        MiracleUIEffect = 10,
        PhotoHide = 11,
        DragDrop = 12,
        HidePool = 14,
    };

    /// The base depths. Scripts see the table itself.
    const std::shared_ptr<std::map<int, int>>& LayerDepth() const { return layerDepths_; }
    /// Null where there is none.
    Transform* GetLayer(int layer) const;
    int GetLayerByTf(const Transform* node) const;
    /// Moved out of sight and back, or made invisible, or switched.
    void SetLayerVisible(int layer, bool visible, bool byMove = true, bool byAlpha = false);
    void LayerIsShowInCamera(int layer, bool shown, const std::vector<int>& others = {});
    void SetHideLayerEnable(bool enabled);

protected:
    /// What the interface's camera draws, and what no camera does.
    static constexpr int kSeenLayer = 5, kUnseenLayer = 21;

    void FindLayers(Transform& root);
    /// What is hidden for photos goes below the layer PhotoHide.
    void GatherForPhotos();
    Transform& NeedLayer(int layer) const;
    /// A node of the interface, however deep. Fails where the template lacks it.
    static Transform& Need(const Transform& top, std::string_view path);

    std::map<int, engine::Handle<Transform>> layerNodes_;
    std::shared_ptr<std::map<int, int>> layerDepths_ = std::make_shared<std::map<int, int>>();
};

}  // namespace ui
