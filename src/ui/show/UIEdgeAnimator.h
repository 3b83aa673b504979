#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace ui {

class UIPlayTween;

/// Slides the parts of the main screen out at its edges, and back in.
///
/// There are 15 of them. Each is a node of the template "uiroot" with a UIPlayTween, right below its layer:
/// - 1 to 8 and 15 in "defaultlayer": "leftTran", "rightTran", "rightTran2", "rightTran3", "upTran", "downTran",
///   "downTran2", "downTran3" and "expbarTran"
/// - 9 to 13 in "mainlayer": "leftTran", "rightTran", "upTran", "downTran" and "downTran2"
/// - 14 in "npctalklayer": "rightTran"
///
/// While a window covers the main screen all are out, but for the one that it keeps. Scripts can also have one of them
/// out for longer, or move all until the next window comes or goes.
class UIEdgeAnimator {
public:
    using Transform = engine::Transform;
    using Layers = std::map<int, engine::Handle<Transform>>;

    /// Throws where a node is missing.
    explicit UIEdgeAnimator(const Layers& layers);

    /// The layer's own node for a name that it hasn't. Throws for an unknown layer.
    Transform& GetGroupNode(int layer, const std::string& name) const;

    /// One for each window that covers the main screen: what it keeps, or -1.
    void SetCovers(std::vector<int> kept);
    /// All parts go where they belong, and everybody is told that the main screen has gone, or is back.
    void PlayCovers(bool out);

    void PlayMainUIAnim(bool out);
    void PlaySingleDirectionAnim(int index, bool out);
    /// Back to where the windows want it.
    void RemoveSingleDirectionAnim(int index);
    void RemoveAllSingleDirectionAnim();
    void SetDirVisible(int index, bool visible);

    bool IsPlayingTween() const;
    bool IsMainUIPlayOut() const { return isPlayedOut_; }
    bool IsAllDefaultUIHide() const { return !covers_.empty() || singles_.size() == kCount; }
    bool IsAnyDefaultUIHide() const { return !covers_.empty() || !singles_.empty(); }
    bool IsSingleDirectionHide(int index) const;
    std::vector<int> GetAllHideUIDirection() const;

private:
    static constexpr std::size_t kCount = 15;
    struct Group {
        int layer = 0;
        engine::Handle<engine::Node> node{};
        engine::Handle<UIPlayTween> tween{};
        bool isOut = false;
    };
    struct Single {
        int index;
        bool out;
    };

    static std::size_t Place(int index);
    bool WantsOut(int index) const;
    void Apply();
    void Raise(bool out);

    const Layers& layers_;
    std::array<Group, kCount> groups_;
    std::vector<int> covers_;
    std::vector<Single> singles_;  ///< in the order in which scripts moved them
    std::optional<bool> all_;      ///< what scripts want for all, until the next window
    bool isPlayedOut_ = false;
};

}  // namespace ui
