#pragma once

#include <unordered_map>

#include "engine/scene/Component.h"

namespace ui {

/// The numbers of the callbacks that scripts registered for one kind of event, by node. Entries end with their
/// nodes.
class CallbackIds {
public:
    void Set(const engine::Node& node, int id);
    void Remove(const engine::Node& node) { entries_.erase(Key(node)); }
    /// 0 where there is none.
    int Find(const engine::Node& node) const;
    int Count() const { return static_cast<int>(entries_.size()); }

private:
    struct Entry {
        engine::AnyHandle node;
        int id;
    };
    static int Key(const engine::Node& node);

    std::unordered_map<int, Entry> entries_;  ///< by instance id
    std::size_t nextSweep_ = 64;
};

/// The base of nearly all components of the user interface: widgets, panels, lists, tweens, event targets.
///
/// It holds the tables by which an event finds the scripts' callback of a node. Whoever tells of an event takes the
/// number along:
///
///     handler(&node, TakeUserID(s_DicClickID, node));
class StreamDataBehaviour : public engine::Component {
    ENGINE_TYPE(StreamDataBehaviour);

public:
    static inline CallbackIds s_DicSubmitID, s_DicBeforeClickID, s_DicClickID, s_DicAfterClickID, s_DicDoubleClickID,
        s_DicDragID, s_DicPressID, s_DicTooltipID, s_DicKey, s_DicDrop, s_DicDragEnd, s_DicDragOut, s_DicDragOver,
        s_DicDragStart, s_DicProgressFiniish, s_DicScroll, s_DicSelect, s_DicHover, s_DicTouch, s_DicTouchPress,
        s_DicTouchDragged, s_DicReposition, s_DicPopListChange, s_DicFinish, s_Dictoggle, s_DicTextLabelChange,
        s_DicSliderChange, s_DicCheckChange;

    /// The number of the callback that was looked up last; 0 is none.
    static inline int s_UserID = 0;
    static int TakeUserID(const CallbackIds& ids, const engine::Node& node) { return s_UserID = ids.Find(node); }
};

}  // namespace ui
