#pragma once

namespace engine {
class Node;
}

namespace ui {

/// Which node scripts mean by a find-id and an index. An index that names no part can stand for the instance's top
/// node, but functions differ in which one does, and in what they say of a missing node. Each follows a rule below.
struct PartRule {
    enum Top { kNone, kZero, kZeroAndMinusOne, kBelowOne } top;
    /// What can be missing: the instance, its binder, or what is bound under the index.
    enum Missing { kNothing = 0, kTop = 1, kBinder = 2, kPart = 4, kAny = 7 };
    int logged, fails;        ///< of these; a call that fails throws ArgumentError
    const char* text;         ///< in the log before the find-id, and before the index where a missing part is logged
    bool isQuestion = false;  ///< the binder says nothing either
};

namespace PartRules {

inline constexpr const char* kNoInstance = "there is no instance of a template with the find-id ";
using R = PartRule;
inline constexpr PartRule
    // clang-format off
    //                 the top node         logged                  fails        text
    // Grids, lists, trees, drag and drop, touches.
    kContainer      = {R::kBelowOne,        R::kTop | R::kBinder,   R::kNothing, kNoInstance},
    // Transforms, widgets, sprites, cameras.
    kWidget         = {R::kZeroAndMinusOne, R::kTop | R::kBinder,   R::kNothing, kNoInstance},
    // Whom an event is for.
    kTarget         = {R::kNone,            R::kTop | R::kBinder,   R::kNothing, kNoInstance},
    // UIEventListenerBridge.
    kListener       = {R::kBelowOne,        R::kAny,                R::kAny,     "can not find component "},
    // GameObjectBridge, and the functions that ask whether something is there.
    kObject         = {R::kBelowOne,        R::kAny,                R::kNothing, "GameObjectBridge GetGameObject null "},
    kObjectIfThere  = {R::kBelowOne,        R::kNothing,            R::kNothing, ""},
    kIsThere        = {R::kZeroAndMinusOne, R::kNothing,            R::kNothing, "", true},
    // PrefabBinderUtil and GameObjectUtilBridge.
    kUtil           = {R::kBelowOne,        R::kTop,                R::kNothing, "找不到 GameObject fatherId:"},
    // Tweens, and behaviours of scripts.
    kTween          = {R::kBelowOne,        R::kNothing,            R::kBinder,  ""},
    // UIResFacade and UIUtilBridge.
    kResource       = {R::kZeroAndMinusOne, R::kBinder,             R::kNothing, "can not find PrefabBinder by fatherId = "},
    // UIShowFacade: what goes to a layer, or to a slot of one, what is hidden or catches touches, and what lets them
    // through.
    kOnLayer        = {R::kZeroAndMinusOne, R::kNothing,            R::kBinder,  ""},
    kInSlot         = {R::kNone,            R::kNothing,            R::kBinder,  ""},
    kHidden         = {R::kZero,            R::kNothing,            R::kBinder,  ""},
    kTouchable      = {R::kZero,            R::kNothing,            R::kNothing, ""};
// clang-format on

}  // namespace PartRules

/// Null where it is missing and the rule lets the call go on.
engine::Node* FindPart(int findId, int index, const PartRule& rule);
/// Fails wherever it is missing.
engine::Node& NeedPart(int findId, int index, const PartRule& rule);

}  // namespace ui
