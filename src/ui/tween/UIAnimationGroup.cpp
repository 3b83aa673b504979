/*
 * Plays named animations on animators and rebuilds their keyframe curves while the program runs. A
 * group finds an animation by name, an animation holds states, and a state holds one item per
 * animated property. New data for an item makes its state rebuild: one standard curve is built
 * first, then each item derives its target curve, and the results fill a clip that overrides the
 * authored one. The authored `curves` are read and never changed, so each rebuild starts from the
 * same keys. The group releases the made clips when it is destroyed.
 */
#include "ui/tween/UIAnimationGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Kinds.h"

namespace ui {

using engine::Curve;
using engine::Keyframe;

// ---- What templates store ----

ENGINE_DEFINE(MyUIAnimationItemBaseData, engine::Record, "MyUIAnimationItemBaseData") {}

ENGINE_DEFINE(MyUIAnimationItemScaleData, MyUIAnimationItemBaseData, "MyUIAnimationItemScaleData") {
    type.Stored("valFrom", &MyUIAnimationItemScaleData::valFrom)
        .Stored("valTo", &MyUIAnimationItemScaleData::valTo)
        .Stored("isFixTime", &MyUIAnimationItemScaleData::isFixTime)
        .Stored("timeScale", &MyUIAnimationItemScaleData::timeScale)
        .Stored("isFixSpeed", &MyUIAnimationItemScaleData::isFixSpeed)
        .Stored("speedScale", &MyUIAnimationItemScaleData::speedScale);
}

ENGINE_DEFINE(MyUIAnimationSectionStruct, engine::Record, "MyUIAnimationSectionStruct") {
    type.Stored("extendKey", &MyUIAnimationSectionStruct::extendKey)
        .Stored("valTo", &MyUIAnimationSectionStruct::valTo)
        .Stored("timeScale", &MyUIAnimationSectionStruct::timeScale)
        .Stored("speedScale", &MyUIAnimationSectionStruct::speedScale)
        .Stored("isFixTime", &MyUIAnimationSectionStruct::isFixTime)
        .Stored("isFixSpeed", &MyUIAnimationSectionStruct::isFixSpeed);
}

ENGINE_DEFINE(MyUIAnimationSectionItemStruct, engine::Record, "MyUIAnimationSectionItemStruct") {}

ENGINE_DEFINE(MyAnimationItemPartExtendData, MyUIAnimationItemBaseData, "MyAnimationItemPartExtendData") {
    type.Stored("isStandard", &MyAnimationItemPartExtendData::isStandard)
        .Stored("sections", &MyAnimationItemPartExtendData::sections);
}

ENGINE_DEFINE(MyUIAnimationItemStruct, engine::Record, "MyUIAnimationItemStruct") {
    type.Stored("path", &MyUIAnimationItemStruct::path)
        .Stored("propertyName", &MyUIAnimationItemStruct::propertyName)
        .Stored("typeName", &MyUIAnimationItemStruct::typeName)
        .Stored("isFix", &MyUIAnimationItemStruct::isFix)
        .Stored("isAllScale", &MyUIAnimationItemStruct::isAllScale)
        .Stored("isPartExtend", &MyUIAnimationItemStruct::isPartExtend)
        .Stored("curType", &MyUIAnimationItemStruct::curType)
        .Stored("scaleData", &MyUIAnimationItemStruct::scaleData)
        .Stored("partExtendData", &MyUIAnimationItemStruct::partExtendData)
        .Stored("curves", &MyUIAnimationItemStruct::curves)
        .Stored("targetCurve", &MyUIAnimationItemStruct::targetCurve);
}

ENGINE_DEFINE(MyUIAnimationStruct, engine::Record, "MyUIAnimationStruct") {
    type.Stored("animator", &MyUIAnimationStruct::animator)
        .Stored("clipName", &MyUIAnimationStruct::clipName)
        .Stored("items", &MyUIAnimationStruct::items);
}

ENGINE_DEFINE(MyUIAnimation, engine::Record, "MyUIAnimation") {
    type.Stored("animationName", &MyUIAnimation::animationName).Stored("m_animator", &MyUIAnimation::m_animator);
}

ENGINE_DEFINE(MyUIAnimationGroup, engine::Component, "MyUIAnimationGroup") {
    type.Stored("m_animations", &MyUIAnimationGroup::m_animations)
        .Stored("testScale", &MyUIAnimationGroup::testScale)
        .Stored("testExtend", &MyUIAnimationGroup::testExtend)
        .Method("PlayUIAnim", &MyUIAnimationGroup::PlayUIAnim);
}

// ---- One property ----

const MyUIAnimationSectionStruct* MyAnimationItemPartExtendData::FindSection(std::size_t key) const {
    // Searches from the back, so the last of several sections with the same key wins.
    // std::cmp_equal compares by value across signed and unsigned types, so a negative `extendKey`
    // matches no key.
    for (auto section = sections.rbegin(); section != sections.rend(); ++section)
        if (*section && std::cmp_equal((*section)->extendKey, key)) return section->get();
    return nullptr;
}

// Tries the exact name and falls back to the looser search. A name without a comma is used whole,
// since find then returns npos and substr takes everything.
const engine::Type* MyUIAnimationItemStruct::GetComponentType() const {
    // The module's name may follow after a comma.
    const std::string name = typeName.substr(0, typeName.find(','));
    const engine::Type* found = engine::Type::Find(name);
    return found ? found : engine::Type::FindLoosely(name);
}

namespace {

// Spans, ratios and scales up to this count as zero: they are neither divided by nor applied.
constexpr float kLeast = 0.001f;

// Tangents are slopes, value over time. Stretching values by a factor multiplies them by it, and
// stretching times divides them.
void ScaleTangents(Keyframe& key, float by) {
    key.inTangent *= by;
    key.outTangent *= by;
}

/// Where a section ends: its own value, or so many times the authored way from the key before.
float EndOf(const MyUIAnimationSectionStruct& section, float factor, const std::vector<Keyframe>& built,
            const std::vector<Keyframe>& authored) {
    // The number of keys built so far is the index of the key in hand, so callers must push
    // exactly one key per authored key.
    const std::size_t i = built.size();
    // A factor of 0 means that the section names its own end, and the first key has no way before
    // it to multiply. Otherwise, with authored values 0 and 100, a built key before at 20 and
    // factor 1.5, the end is 20 + 1.5 * 100 = 170.
    if (factor == 0 || i == 0) return section.valTo;
    return built[i - 1].value + factor * (authored[i].value - authored[i - 1].value);
}

}  // namespace

// Walks the authored keys and carries two shifts along: `moved` for values and `later` for times.
// Keys without a section take both over, so what follows a changed section keeps its shape. Where
// both flags are set, `isFixTime` wins.
MyUIAnimationItemStruct::CurvePtr MyUIAnimationItemStruct::BuildStandardCurve() const {
    if (!curves || !partExtendData) return std::make_shared<Curve>();
    const std::vector<Keyframe>& authored = curves->Keys();
    std::vector<Keyframe> built;
    float moved = 0, later = 0;
    for (std::size_t i = 0; i < authored.size(); ++i) {
        Keyframe key = authored[i];
        const auto* section = partExtendData->FindSection(i);
        if (section && section->isFixTime) {
            moved = EndOf(*section, section->speedScale, built, authored) - key.value;
        } else if (section && section->isFixSpeed) {
            // Here `timeScale` multiplies the way, and the time grows with it. Take keys (0 s, 0),
            // (1 s, 100), (2 s, 100) and a section on the second with `valTo` 150 and no factor:
            // `later` becomes (150 - 0 - 100) / 100 * 1 = 0.5 and `moved` 50, which gives (1.5 s,
            // 150) and (2.5 s, 150).
            const float end = EndOf(*section, section->timeScale, built, authored);
            const float way = i > 0 ? key.value - authored[i - 1].value : 0;
            // Without a way there is no speed to keep.
            if (way != 0) later += (end - built[i - 1].value - way) / way * (key.time - authored[i - 1].time);
            moved = end - key.value;
        }
        key.value += moved;
        key.time += later;
        built.push_back(key);
    }
    return std::make_shared<Curve>(std::move(built));
}

// A fixed item keeps the target curve that it has. For others a part extension replaces the result
// of a rescale, provided there is a standard curve.
void MyUIAnimationItemStruct::BuildTargetCurve(const CurvePtr& standard) {
    if (isFix) return;
    // A new object each time, because the old one may be the standard curve that several items
    // share; setting keys in it would change theirs as well.
    targetCurve = std::make_shared<Curve>();
    if (!curves) return;
    if (isAllScale && scaleData && !(scaleData->isFixTime && scaleData->isFixSpeed)) RescaleAll();
    if (!isPartExtend || !partExtendData || !standard) return;
    if (partExtendData->isStandard)
        targetCurve = standard;
    else
        ExtendParts(*standard);
}

// Fits the whole curve to `valFrom` and `valTo` where both spans are large enough, and otherwise
// applies `timeScale` and `speedScale`. It writes into the curve that BuildTargetCurve has just
// made.
void MyUIAnimationItemStruct::RescaleAll() {
    std::vector<Keyframe> keys = curves->Keys();
    if (keys.empty()) return;
    const float first = keys.front().value, span = keys.back().value - first;
    const MyUIAnimationItemScaleData& scale = *scaleData;
    // Keys of 0 to 100 with `valFrom` 50 and `valTo` 250 give ratio 2 and so run from 50 to 250.
    // The ratio has no sign: the curve rises or falls as it was authored.
    const float ratio = std::abs(span) > kLeast ? std::abs((scale.valTo - scale.valFrom) / span) : 0;
    for (Keyframe& key : keys) {
        auto stretch = [&](float by) { key.value = (key.value - first) * by + first; };
        if (ratio > kLeast) {
            key.value = scale.valFrom + ratio * (key.value - first);
            // With the time fixed the slopes grow with the values. Otherwise the time grows by the
            // same ratio, and the tangents stay right as they are.
            if (scale.isFixTime)
                ScaleTangents(key, ratio);
            else
                key.time *= ratio;
            continue;
        }
        // Both blocks may apply to one key. With `timeScale` 2 and `speedScale` 3, nothing fixed
        // and a first value of 0, a key at 1 s and 100 moves to 2 s and 300, and its tangents are
        // multiplied by 1/2 * 3 = 1.5, as 300 / 2 is to 100 / 1.
        if (!scale.isFixTime && scale.timeScale > kLeast) {
            key.time *= scale.timeScale;
            if (scale.isFixSpeed)
                stretch(scale.timeScale);
            else
                ScaleTangents(key, 1 / scale.timeScale);
        }
        if (!scale.isFixSpeed && scale.speedScale > kLeast) {
            stretch(scale.speedScale);
            ScaleTangents(key, scale.speedScale);
        }
    }
    targetCurve->SetKeys(std::move(keys));
}

// Shifts values by the item's own sections but takes the times from the standard curve, key by
// key, so that this property keeps pace with it. The sections' fix flags are not asked here.
void MyUIAnimationItemStruct::ExtendParts(const Curve& standard) {
    const std::vector<Keyframe>&authored = curves->Keys(), &times = standard.Keys();
    std::vector<Keyframe> built;
    float moved = 0;
    for (std::size_t i = 0; i < authored.size(); ++i) {
        Keyframe key = authored[i];
        if (const auto* section = partExtendData->FindSection(i))
            moved = EndOf(*section, section->speedScale, built, authored) - key.value;
        key.value += moved;
        // Keys beyond the standard curve keep their authored distance: after a built time of 1.5
        // s, authored keys at 1 s and 2 s put the next one at 2.5 s.
        if (i < times.size())
            key.time = times[i].time;
        else if (i > 0)
            key.time = built[i - 1].time + authored[i].time - authored[i - 1].time;
        built.push_back(key);
    }
    targetCurve->SetKeys(std::move(built));
}

// A flag that disagrees with `curType` is taken as the newer choice. If `curType` is ePartExtend
// and both `isPartExtend` and `isAllScale` are set, the answer is eAllScale.
AnimationItemType MyUIAnimationItemStruct::ResolveType() const {
    if (isAllScale && curType != AnimationItemType::eAllScale) return AnimationItemType::eAllScale;
    if (isPartExtend && curType != AnimationItemType::ePartExtend) return AnimationItemType::ePartExtend;
    return isFix ? AnimationItemType::eFix : curType;
}

// After a change exactly one of the three flags is set, the one of the new type. Without a change
// the flags are left alone.
void MyUIAnimationItemStruct::SyncType() {
    const AnimationItemType type = ResolveType();
    if (type == curType) return;
    curType = type;
    isFix = type == AnimationItemType::eFix;
    isPartExtend = type == AnimationItemType::ePartExtend;
    isAllScale = type == AnimationItemType::eAllScale;
}

// ---- One state ----

void MyUIAnimationStruct::Play() {
    if (!animator) return;
    // It may be off: ActiveAnimation, for one, switches off the animator that it plays.
    animator->SetEnabled(true);
    animator->Play(clipName, 0, 0);
}

// Both names must match, since one path can have several animated properties. The first match
// wins.
MyUIAnimationItemStruct* MyUIAnimationStruct::FindItem(const std::string& path, const std::string& propertyName) const {
    for (const auto& item : items)
        if (item && item->path == path && item->propertyName == propertyName) return item.get();
    return nullptr;
}

void MyUIAnimationStruct::Rebuild() {
    if (!animator || items.empty()) return;
    // The clip and the override are made together, once, and used again by later rebuilds. Making
    // them each time would wrap the animator's controller in one override after another.
    if (!override_) {
        clip_ = engine::Create<engine::AnimationClip>();
        clip_->legacy = true;
        override_ = engine::Create<engine::AnimatorOverrideController>(animator->Controller());
        override_->SetClip(clipName, clip_);
        animator->SetController(override_);
    }
    // The clip is reused, so the curves of the last rebuild must go, or an item that no longer has
    // one would still be animated.
    clip_->ClearCurves();
    // The standard curve is needed before the loop, since items that stand ahead of the standard
    // one in the list take their times from it too.
    const auto first = std::ranges::find_if(items, [](const auto& item) { return item && item->isStandard(); });
    const MyUIAnimationItemStruct::CurvePtr standard = first != items.end() ? (*first)->BuildStandardCurve() : nullptr;
    for (const auto& item : items) {
        if (!item) continue;
        item->BuildTargetCurve(standard);
        if (const auto& curve = item->GetPlayCurve())
            clip_->SetCurve(item->path, item->GetComponentType(), item->propertyName, *curve);
    }
}

void MyUIAnimationStruct::Release() {
    // The override refers to the clip, so it goes first.
    engine::Destroy(override_);
    engine::Destroy(clip_);
}

// ---- Animations by name ----

void MyUIAnimation::Play() {
    // In spite of its name `m_animator` is a list of states, and all of them are started within
    // this call.
    for (const auto& state : m_animator)
        if (state) state->Play();
}

MyUIAnimationStruct* MyUIAnimation::FindStruct(const std::string& clipName) const {
    for (const auto& state : m_animator)
        if (state && state->clipName == clipName) return state.get();
    return nullptr;
}

MyUIAnimation* MyUIAnimationGroup::FindAnimation(const std::string& wanted) const {
    for (const auto& animation : m_animations)
        if (animation && animation->animationName == wanted) return animation.get();
    return nullptr;
}

// An unknown name does nothing.
void MyUIAnimationGroup::PlayUIAnim(const std::string& animationName) {
    if (MyUIAnimation* animation = FindAnimation(animationName)) animation->Play();
}

// Does nothing unless all four names lead to an item. The data takes effect only if the item's
// `isAllScale` is set, which this doesn't do, and nothing is played.
void MyUIAnimationGroup::SetUIAnimScaleData(const std::string& animationName, const std::string& clipName,
                                            const std::string& path, const std::string& propertyName,
                                            std::shared_ptr<MyUIAnimationItemScaleData> data) {
    const MyUIAnimation* animation = FindAnimation(animationName);
    MyUIAnimationStruct* state = animation ? animation->FindStruct(clipName) : nullptr;
    MyUIAnimationItemStruct* item = state ? state->FindItem(path, propertyName) : nullptr;
    if (!item) return;
    item->scaleData = std::move(data);
    state->Rebuild();
}

void MyUIAnimationGroup::SetUIAnimPartExtendData(const std::string& animationName, const std::string& clipName,
                                                 const std::string& path, const std::string& propertyName,
                                                 std::shared_ptr<MyAnimationItemPartExtendData> data) {
    const MyUIAnimation* animation = FindAnimation(animationName);
    MyUIAnimationStruct* state = animation ? animation->FindStruct(clipName) : nullptr;
    MyUIAnimationItemStruct* item = state ? state->FindItem(path, propertyName) : nullptr;
    if (!item) return;
    item->partExtendData = std::move(data);
    // The whole state is rebuilt and not just this item, because the item may be the standard one,
    // whose times the others follow.
    state->Rebuild();
}

// The states are records without an OnDestroy of their own here, so the group releases what their
// Rebuild made.
void MyUIAnimationGroup::OnDestroy() {
    for (const auto& animation : m_animations)
        if (animation)
            for (const auto& state : animation->m_animator)
                if (state) state->Release();
}

}  // namespace ui
