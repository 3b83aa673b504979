/*
 * Publishes sprites, their basic form and sprite animations to scripts, each as a bridge class
 * whose calls begin with a findId and an index. Most bindings forward to one method of the
 * component found. The functions ahead of the binders do more: they share an atlas between
 * sprites, report picture names the atlas lacks, or restart an animation. BindSprites registers
 * the three classes on the same binder.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "script/binder/ScriptManual.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UISpriteAnimation.h"

namespace bindings {

namespace {

// Gives the first sprite the atlas of the second. If the first is missing, nothing happens and the
// source is not even looked up; once the first is found, the source is required and must be a
// UISprite too.
void TakeAtlas(int findId, int index, int sourceFindId, int sourceIndex) {
    using Sprite = Component<ui::UISprite>;
    if (ui::UISprite* sprite = Sprite::Find(findId, index))
        sprite->SetAtlas(Sprite::At(sourceFindId, sourceIndex).atlas());
}

std::string GetAtlasName(int findId, int index) {
    const engine::Handle<ui::UIAtlas> atlas = Component<ui::UISprite>::At(findId, index).atlas();
    // The name is that of the node carrying the atlas, returned as a copy. The sprite has to have
    // an atlas, because the handle is dereferenced without a test.
    return atlas->GetNode().name;
}

void ResetAnimation(int findId, int index) {
    // Finds the node first and then asks it for the animation, so a missing node or a node without
    // an animation ends the call quietly.
    const engine::Node* node = ui::FindPart(findId, index, ui::PartRules::kWidget);
    auto* animation = node ? node->GetComponent<ui::UISpriteAnimation>() : nullptr;
    if (!animation) return;
    // Rewinding comes before playing, so a script that calls ResetToBeginning also sets a paused
    // animation going from its start.
    animation->ResetToBeginning();
    animation->Play();
}

void SetSpriteName(int findId, int index, const std::string& name) {
    ui::UISprite* sprite = Component<ui::UISprite>::Find(findId, index);
    if (!sprite) return;
    // This has to be worked out before the name is set, because afterwards the old name is gone.
    // An empty name is still applied, but never counts as new.
    const bool isNew = !name.empty() && sprite->spriteName() != name;
    sprite->SetSpriteName(name);
    // The validity test needs the new name in place. Going from "a" to a "b" that the atlas lacks
    // logs an error; setting "b" again logs nothing, since the sprite already holds it. Without an
    // atlas there is no message either, so a name may be set before its atlas.
    if (isNew && sprite->atlas() && !sprite->isValid())
        engine::Log::Error("the atlas " + sprite->atlas()->GetNode().name + " has no picture " + sprite->spriteName());
}

void BindSprite(script::Binder& binder) {
    using ui::UISprite;
    using Sprite = Component<UISprite>;
    auto c = binder.cls<Sprite>("luaBridge.UIBridge.UISpriteBridge");
    c.ctor();
    c.fn("spriteName", Sprite::Call<&UISprite::spriteName>).fn("spriteNameSet", &SetSpriteName);
    // The third argument is ignored; the name in fourth place takes the same path as
    // spriteNameSet, with the same error report.
    c.fn("loadSpriteName", [](int findId, int index, const char* /*unused*/, const std::string& name) {
        SetSpriteName(findId, index, name);
    });
    c.fn("setAtlas", &TakeAtlas);
    c.fn("getAtlasName", &GetAtlasName);
    c.fn("name", [](int findId, int index) { return Sprite::At(findId, index).GetNode().name; });
    // Renames the node the sprite sits on, not the picture it shows.
    c.fn("nameSet",
         [](int findId, int index, const std::string& name) { Sprite::At(findId, index).GetNode().name = name; });
    c.fn("isValid", Sprite::Call<&UISprite::isValid>);
    c.fn("applyGradient", Sprite::Call<&UISprite::applyGradient>)
        .fn("applyGradientSet", Sprite::Call<&UISprite::SetApplyGradient>);
    c.fn("GetBorder", Sprite::Call<&UISprite::GetBorder>);
    c.fn("GetPixelSize", Sprite::Call<&UISprite::GetPixelSize>);
    c.fn("GetMinWidth", Sprite::Call<&UISprite::GetMinWidth>);
    c.fn("GetMinHeight", Sprite::Call<&UISprite::GetMinHeight>);
    c.fn("GetDrawingDimensions", Sprite::Call<&UISprite::GetDrawingDimensions>);
    c.fn("GetPremultipliedAlpha", Sprite::Call<&UISprite::GetPremultipliedAlpha>);
    c.fn("MakePixelPerfect", Sprite::Call<&UISprite::MakePixelPerfect>);
    c.fn("setSpriteType", Sprite::Call<&UISprite::SetSpriteType>)
        .fn("getSpriteType", Sprite::Call<&UISprite::spriteType>);
    c.fn("SetIconEquipName", Sprite::Call<&UISprite::SetIconEquipName>);
    using Channels = void (ui::UIBasicSprite::*)(int, int, int, int, int, int, int, int, int);
    using Packed = void (ui::UIBasicSprite::*)(int, int, int);
    c.fn("SetIconFlowColor", Sprite::Call<Channels{&UISprite::SetIconFlowColor}>);
    // Adds the short form under the same script name. Counting findId and index, a script passes
    // 11 arguments for the long form and 5 for this one.
    c.alt("SetIconFlowColor", Sprite::Call<Packed{&UISprite::SetIconFlowColor}>);
    script::NameArguments("luaBridge.UIBridge.UISpriteBridge.SetIconFlowColor",
                          "window part red1 green1 blue1 red2 green2 blue2 red3 green3 blue3");
    c.fn("ClearIconFlowEffect", Sprite::Call<&UISprite::ClearIconFlowEffect>);
}

void BindBasicSprite(script::Binder& binder) {
    using ui::UIBasicSprite;
    using BasicSprite = Component<UIBasicSprite>;
    auto c = binder.cls<BasicSprite>("luaBridge.UIBridge.UIBasicSpriteBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("fillAmount", BasicSprite::Call<&UIBasicSprite::fillAmount>)
        .fn("fillAmountSet", BasicSprite::Call<&UIBasicSprite::SetFillAmount>);
    // Does nothing, yet scripts that call it still find a function.
    c.fn("InitTempData", [] {});
    c.fn("GetMinWidth", BasicSprite::Call<&UIBasicSprite::GetMinWidth>);
    c.fn("GetMinHeight", BasicSprite::Call<&UIBasicSprite::GetMinHeight>);
    c.fn("invert", BasicSprite::Call<&UIBasicSprite::invert>)
        .fn("invertSet", BasicSprite::Call<&UIBasicSprite::SetInvert>);
    c.fn("hasBorder", BasicSprite::Call<&UIBasicSprite::hasBorder>);
    c.fn("GetPremultipliedAlpha", BasicSprite::Call<&UIBasicSprite::GetPremultipliedAlpha>);
    c.fn("GetPixelSize", BasicSprite::Call<&UIBasicSprite::GetPixelSize>);
}

void BindSpriteAnimation(script::Binder& binder) {
    using ui::UISpriteAnimation;
    using Animation = Component<UISpriteAnimation>;
    auto c = binder.cls<Animation>("luaBridge.UIBridge.UISpriteAnimationBridge", script::kNilIsFalse);
    c.ctor();
    Animation::Field<&UISpriteAnimation::frameIndex>(c, "frameIndex", "frameIndexSet");
    // Despite their plain names, these five write the field and do not read it. Further down,
    // "loop" and "framesPerSecond" read, and their writers end in "Set".
    c.fn("useClientData", Animation::Set<&UISpriteAnimation::useClientData>);
    c.fn("clientSpritePrefix", Animation::Set<&UISpriteAnimation::clientSpritePrefix>);
    c.fn("clientLoopStartIndex", Animation::Set<&UISpriteAnimation::clientLoopStartIndex>);
    c.fn("clientLoopEndIndex", Animation::Set<&UISpriteAnimation::clientLoopEndIndex>);
    c.fn("clientLoopIndexDigit", Animation::Set<&UISpriteAnimation::clientLoopIndexDigit>);
    c.fn("frames", Animation::Call<&UISpriteAnimation::frames>);
    c.fn("framesPerSecond", Animation::Call<&UISpriteAnimation::framesPerSecond>)
        .fn("framesPerSecondSet", Animation::Call<&UISpriteAnimation::SetFramesPerSecond>);
    c.fn("namePrefix", Animation::GetText<&UISpriteAnimation::namePrefix>)
        .fn("namePrefixSet", Animation::Call<&UISpriteAnimation::SetNamePrefix>);
    c.fn("loop", Animation::Call<&UISpriteAnimation::loop>).fn("loopSet", Animation::Call<&UISpriteAnimation::SetLoop>);
    c.fn("pixelSnapSet", Animation::Call<&UISpriteAnimation::SetPixelSnap>);
    c.fn("isPlaying", Animation::Call<&UISpriteAnimation::isPlaying>);
    c.fn("RebuildSpriteList", Animation::Call<&UISpriteAnimation::RebuildSpriteList>);
    // Compares two strings and needs no component, so it takes no findId or index.
    c.fn("StrCompAB", [](const std::string& a, const std::string& b) { return UISpriteAnimation::StrCompAB(a, b); });
    c.fn("Play", Animation::Call<&UISpriteAnimation::Play>);
    c.fn("Pause", Animation::Call<&UISpriteAnimation::Pause>);
    c.fn("ResetToBeginning", &ResetAnimation);
}

}  // namespace

void BindSprites(script::Binder& binder) {
    for (auto bind : {BindSprite, BindBasicSprite, BindSpriteAnimation}) bind(binder);
}

}  // namespace bindings
