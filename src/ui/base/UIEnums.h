/*
 * Declares each enumeration in one line and derives the rest from it: the enum class, a text
 * object that knows the members by name, and a Util struct that converts to and from int. The text
 * object keeps the list as it was written and reads it when its type is first wanted. FromInt asks
 * it whether a number is a member, so a number from outside becomes a listed member or the
 * fallback.
 */
#pragma once

#include "engine/objects/Type.h"
#include "engine/text/CharacterInfo.h"

/// The enumerations of the user interface. Each has a converter beside it, so that a number from a script or a
/// file never becomes an undefined value:
///
///     ClipMode mode = ClipModeUtil::FromInt(number);    // eNone for a number that has no member
///
/// Templates store members by name: "Tessark.CommonSystem.UICommon.UIEnum.ClipMode" and "eSoftClip".
namespace ui {

/// One enumeration, as UI_ENUM writes it down. Known by name once RegisterBaseTypes has run.
class EnumText {
public:
    // Both texts are kept as pointers, not copied, so they must last as long as the object; the
    // macro passes string literals.
    EnumText(const char* name, const char* members);
    // Builds the type on the first call and returns the same one afterwards.
    const engine::Type& GetType() const;
    // Compares with each member, so gaps count as missing: for ClipMode 3 is found and 2 isn't.
    bool Has(int value) const;
    static void RegisterAll();

private:
    const char *name_, *members_;
    // Mutable because the const GetType fills it in.
    mutable const engine::Type* type_ = nullptr;
    const EnumText* next_;  ///< all of them hang together
    static const EnumText* s_first;
};

// The member list is used twice, as code and as text, so names and numbers can't drift apart. The
// text reader understands plain decimal numbers after an equals sign, not expressions or other
// members' names. A member put in the middle shifts the numbers of those after it, up to the next
// written number, and with them the meaning of numbers that scripts or files hold.
#define UI_ENUM_OR(Name, fallback, ...)                                                                             \
    enum class Name : int { __VA_ARGS__ };                                                                          \
    inline const EnumText k##Name##Text(#Name, #__VA_ARGS__);                                                       \
    struct Name##Util {                                                                                             \
        static const engine::Type& GetType() { return k##Name##Text.GetType(); }                                    \
        static Name FromInt(int value) { return static_cast<Name>(k##Name##Text.Has(value) ? value : (fallback)); } \
        static int ToInt(Name value) { return static_cast<int>(value); }                                            \
    }
// Falls back to 0, so an enumeration declared this way needs a member with that number.
#define UI_ENUM(Name, ...) UI_ENUM_OR(Name, 0, __VA_ARGS__)

// ---- Rectangles, widgets, panels ----

UI_ENUM(AnchorType, None, Unified, Advanced);
UI_ENUM(AnchorUpdate, eOnEnable, eOnUpdate, eOnStart);
// Runs clockwise from the bottom left, with eCenter last as 8. Pivot numbers the same places
// differently, so the two can't be cast into each other.
UI_ENUM(AnchorSide, eBottomLeft, eLeft, eTopLeft, eTop, eTopRight, eRight, eBottomRight, eBottom, eCenter);
// Row by row from the top: the number divided by 3 gives the row and the remainder the column, so
// eRight, 5, is row 1, column 2.
UI_ENUM(Pivot, eTopLeft, eTop, eTopRight, eLeft, eCenter, eRight, eBottomLeft, eBottom, eBottomRight);
UI_ENUM(AspectRatioSource, eFree, eBasedOnWidth, eBasedOnHeight);
/// A panel cuts off what lies outside its rectangle, or only knows the rectangle and keeps lists inside it.
UI_ENUM(ClipMode, eNone, eTextureMask, eSoftClip = 3, eConstrainButDontClip);
UI_ENUM(RenderQueueMode, eAutomatic, eStartAt, eExplicit);
UI_ENUM(ShadowMode, eNone, eReceive, eCastAndReceive);
UI_ENUM(ScalingStyle, eFlexible, eConstrained, eConstrainedOnMobiles);
UI_ENUM(Constraint, eFit, eFill, eFitWidth, eFitHeight);
UI_ENUM(StretchStyle, eNone, eHorizontal, eVertical, eBoth, eBasedOnHeight, eFillKeepingRatio,
        eFitInternalKeepingRatio);

// ---- Pictures ----

UI_ENUM(SpriteType, eSimple, eSliced, eTiled, eFilled, eAdvanced, eMirror, eMirrorSliced);
UI_ENUM(AdvancedType, eAT_Invisible, eAT_Sliced, eAT_Tiled);
UI_ENUM(FillDirection, eHorizontal, eVertical, eRadial90, eRadial180, eRadial360);
UI_ENUM(FlipMode, eNothing, eHorizontally, eVertically, eBoth);
UI_ENUM(AtlasCoordinates, ePixels, eTexCoords);

// ---- Texts ----

UI_ENUM(LabelEffect, eNone, eShadow, eOutline, eOutline8, eOutlight);
UI_ENUM(LabelOverflow, eShrinkContent, eClampContent, eResizeFreely, eResizeHeight);
UI_ENUM(KeepCrispMode, eNever, eOnDesktop, eAlways);
UI_ENUM(SymbolStyle, eNone, eNormal, eColored);
UI_ENUM(TextAlignment, eA_Automatic, eA_Left, eA_Center, eA_Right, eA_Justified);
// eCustom stands apart at 255; 3 to 254 are no members and become eNone.
UI_ENUM(TextModifier, eNone, eToUppercase, eToLowercase, eCustom = 255);
UI_ENUM(TextListStyle, eText, eChat);

// ---- Text fields ----

UI_ENUM(InputType, eStandard, eAutoCorrect, ePassword);
UI_ENUM(InputValidation, eNone, eInteger, eFloat, eAlphanumeric, eUsername, eName, eFilename);
UI_ENUM(KeyboardType, eDefault, eASCIICapable, eNumbersAndPunctuation, eURL, eNumberPad, ePhonePad, eNamePhonePad,
        eEmailAddress);
UI_ENUM(ReturnKeyAction, eDefault, eSubmit, eNewLine);

// ---- Touches and keys ----

UI_ENUM(ClickNotification, eNone, eAlways, eBasedOnDelta);
UI_ENUM(ControlScheme, eMouse, eTouch, eController);
UI_ENUM(EventProcessPhase, eUpdate, eLateUpdate);
UI_ENUM(UICameraEventType, eWorld_3D, eUI_3D, eWorld_2D, eUI_2D);
UI_ENUM(KeyBindingAction, ePressAndClick, eSelect, eAll);
// eNone is the last member here, 4, so an unknown number becomes eAny instead.
UI_ENUM(KeyModifier, eAny, eShift, eControl, eAlt, eNone);
UI_ENUM(KeyNavigationConstraint, eNone, eVertical, eHorizontal, eExplicit);

// ---- Lists and scrolling ----

UI_ENUM(ScrollMovement, eHorizontal, eVertical, eUnrestricted, eCustom);
UI_ENUM(ScrollBarVisibility, eAlways, eOnlyIfNeeded, eWhenDragging);
UI_ENUM(ScrollBarDirection, eHorizontal, eVertical, eUpgraded);
UI_ENUM(SliderDirection, eHorizontal, eVertical, eUpgraded);
UI_ENUM(ProgressFillDirection, eLeftToRight, eRightToLeft, eBottomToTop, eTopToBottom);
UI_ENUM(DragEffect, eNone, eMomentum, eMomentumAndSpring);
// eHorizontal is 1 and eVertical 2 here, while ScrollMovement has them as 0 and 1.
UI_ENUM(DragRestriction, eNone, eHorizontal, eVertical, ePressAndHold);
UI_ENUM(GridArrangement, eHorizontal, eVertical, eCellSnap);
UI_ENUM(ChildSorting, eNone, eAlphabetic, eHorizontal, eVertical, eCustom);
UI_ENUM(TableDirection, eDown, eUp);
UI_ENUM(PopupOpenTrigger, eClickOrTap, eRightClick, eDoubleClick, eManual);
UI_ENUM(PopupPosition, eAuto, eAbove, eBelow);

// ---- What buttons do ----

UI_ENUM(ButtonState, eNormal, eHover, ePressed, eDisabled);
UI_ENUM(ButtonMessageTrigger, eOnClick, eOnMouseOver, eOnMouseOut, eOnPress, eOnRelease, eOnDoubleClick);
// The first five agree with ButtonMessageTrigger, but 5 is eCustom here and eOnDoubleClick there.
UI_ENUM(SoundTrigger, eOnClick, eOnMouseOver, eOnMouseOut, eOnPress, eOnRelease, eCustom, eOnEnable, eOnDisable);
UI_ENUM(AnimationTrigger, eOnClick, eOnHover, eOnPress, eOnHoverTrue, eOnHoverFalse, eOnPressTrue, eOnPressFalse,
        eOnActivate, eOnActivateTrue, eOnActivateFalse, eOnDoubleClick, eOnSelect, eOnSelectTrue, eOnSelectFalse,
        eNonAuto);
// Counts from -1, so the fallback 0 is eToggle, the second member.
UI_ENUM(PlayDirection, eReverse = -1, eToggle, eForward);
UI_ENUM(EnableCondition, eDoNothing, eEnableThenPlay, eIgnoreDisabledState);
// An unknown number becomes 1, eDisableAfterForward, where UI_ENUM would have given 0,
// eDoNotDisable.
UI_ENUM_OR(DisableCondition, 1, eDisableAfterReverse = -1, eDoNotDisable, eDisableAfterForward);

// ---- Tweens and bindings ----

UI_ENUM(TweenMethod, eLinear, eEaseIn, eEaseOut, eEaseInOut, eBounceIn, eBounceOut);
UI_ENUM(TweenStyle, eOnce, eLoop, ePingPong);
UI_ENUM(AnimationLoopOrder, eALO_Forward, eALO_Reverse, eALO_Random);
UI_ENUM(BindingDirection, eSourceUpdatesTarget, eTargetUpdatesSource, eBiDirectional);
UI_ENUM(BindingUpdate, eOnStart, eOnUpdate, eOnLateUpdate, eOnFixedUpdate);

#undef UI_ENUM
#undef UI_ENUM_OR

// This enumeration is the engine's and has no text object here, so the range is checked by hand:
// -1 or 4 gives Normal.
struct FontStyleUtil {
    static engine::FontStyle FromInt(int value) {
        return value >= 0 && value <= 3 ? static_cast<engine::FontStyle>(value) : engine::FontStyle::Normal;
    }
};

}  // namespace ui
