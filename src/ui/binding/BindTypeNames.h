/*
 * Spells out the class names that a variable's TypeName is compared with or looked up by.
 * PrefabBinder.cpp treats GameObject, Transform and PrefabBinder in ways of their own and finds
 * the others in the engine's type table. Variables hold these names as text, so a name changed
 * here no longer equals the one in a variable that was stored before.
 */
#pragma once

namespace ui {

/// What a PrefabVariable stands for most often: a node itself, or one of these components. Any other class will do too.
struct BindTypeNames {
    static constexpr const char* UIButton = "Tessark.CommonSystem.UICommon.Interaction.UIButton";
    static constexpr const char* UIEventListener = "Tessark.CommonSystem.UICommon.Internal.UIEventListener";
    // Not the same as UIButton: FindComponent compares the whole TypeName, so an entry made under
    // one name isn't found under the other.
    static constexpr const char* MyUIButton = "UIExtend.List.MyUIButton";
    static constexpr const char* MyUIGrid = "UIExtend.List.MyUIGrid";
    static constexpr const char* UIGrid = "Tessark.CommonSystem.UICommon.Interaction.UIGrid";
    static constexpr const char* UILabel = "Tessark.CommonSystem.UICommon.UI.UILabel";
    static constexpr const char* UISprite = "Tessark.CommonSystem.UICommon.UI.UISprite";
    static constexpr const char* UIWidget = "Tessark.CommonSystem.UICommon.Internal.UIWidget";
    // Means the node itself, not a component. Resolve returns the node for it without looking up a
    // type.
    static constexpr const char* GameObject = "GameObject";
    // Resolve answers this with the node's own transform. DestroyComponent ends nothing for it
    // unless the whole node is to go.
    static constexpr const char* Transform = "Transform";
    static constexpr const char* ChatFaceLabel = "UIExtend.Label.ChatFaceLabel";
    static constexpr const char* UIPanel = "Tessark.CommonSystem.UICommon.UI.UIPanel";
    // Begins with Core, while the class is registered under a name with CCore. FindType therefore
    // maps this text to the class before it looks up anything.
    static constexpr const char* PrefabBinder = "Core.PrefabBinder.PrefabBinder";
    static constexpr const char* UITexture = "Tessark.CommonSystem.UICommon.UI.UITexture";
    static constexpr const char* UIPlayAnimation = "Tessark.CommonSystem.UICommon.Interaction.UIPlayAnimation";
    static constexpr const char* MyUISlider = "UIExtend.List.MyUISlider";
    static constexpr const char* BoxCollider2DQuick = "Tessark.CommonSystem.Proxy.UPhysics.BoxCollider2DQuick";
    static constexpr const char* MyUITable = "UIExtend.List.MyUITable";
    static constexpr const char* TweenAlpha = "Tessark.CommonSystem.UICommon.Tweening.TweenAlpha";
    static constexpr const char* TweenScale = "Tessark.CommonSystem.UICommon.Tweening.TweenScale";
    static constexpr const char* TweenPosition = "Tessark.CommonSystem.UICommon.Tweening.TweenPosition";
    static constexpr const char* UIInput = "Tessark.CommonSystem.UICommon.UI.UIInput";
    static constexpr const char* MyUITab = "UIExtend.List.MyUITab";
    static constexpr const char* MyUIScrollView = "UIExtend.List.MyUIScrollView";
    static constexpr const char* UISpriteAnimation = "Tessark.CommonSystem.UICommon.UI.UISpriteAnimation";
    static constexpr const char* UIToggle = "Tessark.CommonSystem.UICommon.Interaction.UIToggle";
    static constexpr const char* MyUIScrollBar = "UIExtend.List.MyUIScrollBar";
    static constexpr const char* UIButtonScale = "Tessark.CommonSystem.UICommon.Interaction.UIButtonScale";
    static constexpr const char* MyMenuList = "UIExtend.List.MyMenuList";
    static constexpr const char* MyTree = "UIExtend.Tree.MyTree";
    static constexpr const char* UIMaterial = "CCore.UI.UIMaterial";
    static constexpr const char* FilterScript = "UIExtend.Guide.FilterScript";
    static constexpr const char* TweenColor = "Tessark.CommonSystem.UICommon.Tweening.TweenColor";
    static constexpr const char* TweenCallback = "UIExtend.Tween.TweenCallback";
    static constexpr const char* UICenterOnSelect = "CCore.UI.UICenterOnSelect";
    static constexpr const char* MyUIGridEx = "UIExtend.List.MyUIGridEx";
};

}  // namespace ui
