/*
 * Moves the letters of a label by changing its vertices whenever the label is filled. OnUpdate
 * only marks the label as changed; the refill calls AnimateLetters through onPostFill, which
 * places each letter by the tween's current factor. BuildLetters draws offsets and an order when
 * the number of letters or the text length changes, and SpreadTimes gives each letter its share of
 * the duration. OnEnable hooks the callback in and OnDisable takes it out.
 */
#include "ui/label/TweenLetters.h"

#include <algorithm>
#include <numeric>

#include "core/stream/QelmarStream.h"
#include "engine/maths/Random.h"
#include "engine/objects/Kinds.h"

namespace ui {

using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(AnimationProperties, core::UIDataObject, "Tessark.CommonSystem.UICommon.Tweening.AnimationProperties") {
    type.Stored("animationOrder", &AnimationProperties::animationOrder)
        .Stored("overlap", &AnimationProperties::overlap)
        .Stored("randomDurations", &AnimationProperties::randomDurations)
        .Stored("randomness", &AnimationProperties::randomness)
        .Stored("offsetRange", &AnimationProperties::offsetRange)
        .Stored("pos", &AnimationProperties::pos)
        .Stored("rot", &AnimationProperties::rot)
        .Stored("scale", &AnimationProperties::scale)
        .Stored("alpha", &AnimationProperties::alpha);
}
ENGINE_DEFINE(LetterProperties, core::UIDataObject, "Tessark.CommonSystem.UICommon.Tweening.LetterProperties") {
    type.Stored("start", &LetterProperties::start)
        .Stored("duration", &LetterProperties::duration)
        .Stored("offset", &LetterProperties::offset);
}
ENGINE_DEFINE(TweenLetters, UITweener, "Tessark.CommonSystem.UICommon.Tweening.TweenLetters") {
    type.Stored("hoverOver", &TweenLetters::hoverOver).Stored("hoverOut", &TweenLetters::hoverOut);
}

namespace {

float RandomBetween(float from, float to) {
    return engine::Lerp(from, to, engine::RandomValue());
}

}  // namespace

bool AnimationProperties::ReadFrom(core::QelmarStream& stream) {
    // The fields are read in the order in which the stream holds them; another order would shift
    // the values after it.
    animationOrder = AnimationLoopOrderUtil::FromInt(stream.ReadInt());
    overlap = stream.ReadFloat();
    randomDurations = stream.ReadBool();
    randomness = stream.ReadVector2();
    offsetRange = stream.ReadVector2();
    pos = stream.ReadVector3();
    rot = stream.ReadVector3();
    scale = stream.ReadVector3();
    alpha = stream.ReadFloat();
    return true;
}

void AnimationProperties::CopyTo(core::TrackedObject* target, bool deep) const {
    // Throws std::bad_cast if the target is of another class.
    dynamic_cast<AnimationProperties&>(*target) = *this;
    UIDataObject::CopyTo(target, deep);
}

bool LetterProperties::ReadFrom(core::QelmarStream& stream) {
    start = stream.ReadFloat();
    duration = stream.ReadFloat();
    offset = stream.ReadVector2();
    return true;
}

void LetterProperties::CopyTo(core::TrackedObject* target, bool deep) const {
    dynamic_cast<LetterProperties&>(*target) = *this;
    UIDataObject::CopyTo(target, deep);
}

void TweenLetters::Awake() {
    UITweener::Awake();
    label_ = GetNode().GetComponent<UILabel>();
    current_ = hoverOver;
}

void TweenLetters::OnEnable() {
    UITweener::OnEnable();
    // With no letters kept, the next fill draws new offsets and times.
    letters_.clear();
    if (label_) label_->onPostFill = PostFillCallback(this, &TweenLetters::AnimateLetters);
}

void TweenLetters::OnDisable() {
    UITweener::OnDisable();
    if (!label_) return;
    label_->onPostFill = PostFillCallback();
    // One more fill without the callback puts the letters back in their places.
    label_->mChanged = true;
}

void TweenLetters::Play(bool forward) {
    current_ = forward ? hoverOver : hoverOut;
    UITweener::Play(forward);
}

void TweenLetters::OnUpdate(float, bool) {
    if (label_) label_->mChanged = true;
}

void TweenLetters::AnimateLetters(UIWidget*, int, std::vector<Vector3>& verts, std::vector<Vector2>&,
                                  std::vector<engine::Color>& colors) {
    if (!label_ || !current_ || verts.empty()) return;
    std::size_t corners = label_->isRectRender ? 4 : 6, copies = static_cast<std::size_t>(label_->CopiesOfText());
    // Ten letters with a shadow make 2 copies of 10 times 4 corners: 80 / 2 / 4 is 10.
    std::size_t count = verts.size() / copies / corners, length = label_->printedText().size();
    if (count != letters_.size() || length != textLength_) {
        textLength_ = length;
        BuildLetters(count);
    }

    const AnimationProperties& from = *current_;
    float angle;
    Vector3 axis;
    Quaternion::Euler(from.rot).ToAngleAxis(angle, axis);
    // The shorter way round: 270 degrees become -90.
    if (angle > 180) angle -= 360;
    for (std::size_t i = 0; i < count * copies; ++i) {
        // The copies lie one after another in the same letter order, so the modulo moves a letter
        // and its effects together.
        const LetterProperties& letter = letters_[i % count];
        // 1 at the start of the letter's way and 0 at its place in the text, where position, turn
        // and size no longer change anything.
        float left = 1 - PartOfWay(letter);
        Vector3 place = (from.pos + Vector3{letter.offset.x, letter.offset.y, 0}) * left;
        Quaternion turn = Quaternion::AngleAxis(angle * left, axis);
        Vector3 size = engine::Lerp(engine::kOne, from.scale, left);
        float alpha = engine::Lerp(1, from.alpha, left);

        std::size_t first = i * corners;
        // With six corners two opposite ones count twice, which leaves the mean in the middle of
        // the rectangle.
        Vector3 centre =
            std::accumulate(&verts[first], &verts[first] + corners, Vector3()) * (1 / static_cast<float>(corners));
        for (std::size_t corner = first; corner < first + corners; ++corner) {
            // Sized and turned around its own centre before it is moved.
            verts[corner] = centre + place + turn * engine::Scale(size, verts[corner] - centre);
            colors[corner].a = alpha;
        }
    }
}

float TweenLetters::PartOfWay(const LetterProperties& letter) const {
    float time = tweenFactor() * duration - letter.start;
    // A duration of 0 or less counts as arrived, which also avoids the division.
    float part = letter.duration > 0 ? engine::Clamp01(time / letter.duration) : 1.0f;
    return animationCurve ? animationCurve->Evaluate(part) : part;
}

void TweenLetters::BuildLetters(std::size_t count) {
    letters_.assign(count, {});
    order_.resize(count);
    std::iota(order_.begin(), order_.end(), std::size_t{0});
    Vector2 range = current_->offsetRange;
    for (LetterProperties& letter : letters_) {
        letter.offset.x = RandomBetween(-range.x, range.x);
        letter.offset.y = RandomBetween(-range.y, range.y);
    }
    if (current_->animationOrder == AnimationLoopOrder::eALO_Reverse) std::reverse(order_.begin(), order_.end());
    if (current_->animationOrder == AnimationLoopOrder::eALO_Random)
        for (std::size_t last = count; last > 1; --last) {
            // A shuffle from the end: each place gets one of the letters not yet settled. The min
            // is for a random value of 1, which would reach one too far.
            auto other = static_cast<std::size_t>(engine::RandomValue() * static_cast<float>(last));
            std::swap(order_[std::min(other, last - 1)], order_[last - 1]);
        }
    SpreadTimes();
}

void TweenLetters::SpreadTimes() {
    if (current_->randomDurations) {
        for (LetterProperties& letter : letters_) {
            // With a duration of 2 and the default randomness, a letter starts within the first
            // 0.5 and ends between 1.5 and 2.
            letter.start = RandomBetween(0, current_->randomness.x * duration);
            letter.duration = RandomBetween(current_->randomness.y * duration, duration) - letter.start;
        }
        return;
    }
    // The last letter ends with the tween.
    float step = 1 - current_->overlap;
    // Three letters over a duration of 2 with an overlap of 0.5 get 2 / (3 * 0.5 + 0.5) = 1 each
    // and start at 0, 0.5 and 1, so the last ends at 2.
    float each = duration / (static_cast<float>(letters_.size()) * step + current_->overlap), start = 0;
    for (std::size_t letter : order_) {
        letters_[letter].start = start;
        letters_[letter].duration = each;
        start += step * each;
    }
}

}  // namespace ui
