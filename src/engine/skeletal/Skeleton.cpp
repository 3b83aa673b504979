/*
 * Plays motions on a tree of bones and turns the pose into a mesh of textured quads. Callers set
 * or queue motions on numbered tracks; Update returns bones and slots to rest, advances the
 * tracks, blends their motions from track 0 upward and then places the bones, parents first.
 * WriteMesh reads the pose that the last Update left, so it comes after it. OverrideBone comes
 * before, since that Update uses the overrides up. The SkeletonData is shared and only read.
 */
#include "engine/skeletal/Skeleton.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/graphics/Mesh.h"

namespace engine {
namespace {

using Data = SkeletonData;

constexpr float kRadians = std::numbers::pi_v<float> / 180;

// The angle is in degrees. The result holds where the two unit axes end up: 90 degrees and a scale
// of 2,1 give x = (0, 2) and y = (-1, 0), so scaling comes before turning.
Skeleton::Placement MakePlacement(Vector2 position, float angle, Vector2 scale) {
    const float sine = std::sin(angle * kRadians), cosine = std::cos(angle * kRadians);
    return {{cosine * scale.x, sine * scale.x}, {-sine * scale.y, cosine * scale.y}, position};
}

// Applies own first, then parent; the order matters. Axes are directions and go through the
// parent's axes alone, while the position is a point and goes through Apply.
Skeleton::Placement Join(const Skeleton::Placement& parent, const Skeleton::Placement& own) {
    return {parent.x * own.x.x + parent.y * own.x.y, parent.x * own.y.x + parent.y * own.y.y,
            parent.Apply(own.position)};
}

// Needs at least one key, in order of time. Outside the keys the first or last value holds.
// Between 10 at time 1 and 20 at time 2, time 1.25 gives 12.5.
float ValueAt(const std::vector<Data::Key>& keys, float time) {
    // The first key strictly later than `time`. It is therefore also later than the one before it,
    // and the division below is never by zero, even where two keys share a time; there the second
    // takes over at once.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Data::Key::time);
    if (next == keys.begin()) return next->value;
    if (next == keys.end()) return keys.back().value;
    const Data::Key& before = next[-1];
    return before.value + (next->value - before.value) * (time - before.time) / (next->time - before.time);
}

float RestOf(const Data::Bone& bone, int channel) {
    // The order has to match the channel numbers of SkeletonData, which index this array.
    const float rest[] = {bone.position.x, bone.position.y, bone.angle, bone.scale.x, bone.scale.y};
    return rest[channel];
}

float TimeWithin(const SkeletonEntry& entry, const Data::Motion& motion) {
    // A loop without length would divide by zero below, so it is held still like a motion that
    // does not loop.
    if (!entry.loop || !(motion.length > 0)) return std::clamp(entry.trackTime, 0.0f, motion.length);
    // floor also brings negative times into range: with a length of 2, both 5.5 and -0.5 become
    // 1.5.
    return entry.trackTime - std::floor(entry.trackTime / motion.length) * motion.length;
}

}  // namespace

// Read from the x axis alone, so a negative scale.x counts as half a turn.
float Skeleton::Placement::Angle() const {
    return std::atan2(x.y, x.x) / kRadians;
}

// The data must not be null. Members are initialised in the order of the class, so data_ and
// bones_ have to be declared before those that read them here. Update(0) gives a rest pose that
// can be drawn before any motion is set.
Skeleton::Skeleton(std::shared_ptr<const SkeletonData> data)
    : data_(std::move(data)), bones_(data_->bones.size()), slots_(data_->slots.size()), placements_(bones_.size()) {
    Update(0);
}

Skeleton::Entry Skeleton::MakeEntry(std::string_view motion, bool loop) const {
    // Unknown names stop here. Advance and Show rely on it: they use the result of FindMotion
    // without a test.
    if (!data_->FindMotion(motion)) return nullptr;
    return std::make_shared<SkeletonEntry>(
        SkeletonEntry{.motion = std::string(motion), .loop = loop, .mixDuration = defaultMix});
}

// Creates the tracks up to the one asked for; -1 means 0 and 70 means 63. Growing moves the
// tracks, so an earlier reference does not outlive another call.
Skeleton::Track& Skeleton::TrackAt(int track) {
    const auto place = static_cast<std::size_t>(std::clamp(track, 0, 63));
    if (place >= tracks_.size()) tracks_.resize(place + 1);
    return tracks_[place];
}

Skeleton::Entry Skeleton::SetMotion(int track, std::string_view motion, bool loop) {
    // Made before the track is touched, so an unknown name leaves what is playing and waiting as
    // it was.
    Entry entry = MakeEntry(motion, loop);
    if (!entry) return nullptr;
    Track& on = TrackAt(track);
    on.waiting.clear();
    // The old motion stays to be mixed from. One that was itself still fading out is dropped, and
    // on an empty track there is nothing to mix, so the new motion shows in full.
    on.before = std::exchange(on.current, entry);
    on.mixed = 0;
    return entry;
}

// On an empty track the motion starts at once and the delay is not used.
Skeleton::Entry Skeleton::AddMotion(int track, std::string_view motion, bool loop, float delay) {
    Track& on = TrackAt(track);
    if (!on.current) return SetMotion(track, motion, loop);
    Entry entry = MakeEntry(motion, loop);
    if (!entry) return nullptr;
    entry->delay = delay;
    on.waiting.push_back(entry);
    return entry;
}

// Unlike TrackAt it neither clamps nor creates: a track that does not exist gives null.
Skeleton::Entry Skeleton::Current(int track) const {
    const auto place = static_cast<std::size_t>(track);
    return track >= 0 && place < tracks_.size() ? tracks_[place].current : nullptr;
}

void Skeleton::Advance(Track& track, float seconds) {
    if (!track.current) return;
    if (track.before) track.before->trackTime += seconds * track.before->timeScale;
    track.current->trackTime += seconds * track.current->timeScale;
    track.mixed += seconds;
    if (!track.waiting.empty()) {
        const SkeletonEntry& next = *track.waiting.front();
        const float end = track.current->loop ? 0 : data_->FindMotion(track.current->motion)->length;
        // A positive delay is measured in the current motion's own trackTime, which timeScale
        // stretches. Otherwise the next one waits for the end, or, behind a loop, takes over at
        // this very update.
        if (track.current->trackTime >= (next.delay > 0 ? next.delay : end)) {
            track.before = std::exchange(track.current, track.waiting.front());
            track.waiting.erase(track.waiting.begin());
            track.mixed = 0;
        }
    }
    // Also keeps Update from dividing by a mixDuration of 0: then `before` is gone at once and the
    // weight is 1.
    if (track.mixed >= track.current->mixDuration) track.before = nullptr;
}

void Skeleton::Update(float seconds) {
    // Motions are blended onto the rest pose afresh, so nothing carries over from the last frame.
    for (std::size_t i = 0; i < bones_.size(); ++i)
        for (int channel = 0; channel < Data::eChannelCount; ++channel)
            bones_[i].values[channel] = RestOf(data_->bones[i], channel);
    for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i] = {data_->slots[i].picture, 1};
    for (std::size_t i = 0; i < tracks_.size(); ++i) {
        Track& track = tracks_[i];
        Advance(track, seconds);
        if (track.before) Show(*track.before, 1, i == 0);
        // The old motion has been laid down in full, and the new one covers it bit by bit: 0.05
        // seconds into a mix of 0.2 its weight is 0.25.
        if (track.current) Show(*track.current, track.before ? track.mixed / track.current->mixDuration : 1, i == 0);
    }
    PlaceBones();
}

// isWhole marks track 0, which decides the whole body: channels without keys go back to rest.
// Higher tracks change only what they have keys for and leave the rest to those below.
void Skeleton::Show(const SkeletonEntry& entry, float weight, bool isWhole) {
    const Data::Motion& motion = *data_->FindMotion(entry.motion);
    const float time = TimeWithin(entry, motion);
    if (isWhole)
        for (std::size_t i = 0; i < bones_.size(); ++i)
            for (int channel = 0; channel < Data::eChannelCount; ++channel) {
                float& value = bones_[i].values[channel];
                value += (RestOf(data_->bones[i], channel) - value) * weight;
            }
    for (const Data::BoneMotion& moved : motion.bones) {
        const auto bone = static_cast<std::size_t>(moved.bone);
        for (int channel = 0; channel < Data::eChannelCount; ++channel) {
            if (moved.channels[channel].empty()) continue;
            const float rest = RestOf(data_->bones[bone], channel), change = ValueAt(moved.channels[channel], time);
            // Keys are relative to rest, scales as factors and the others as sums: a rest scale of
            // 2 with key 1.5 aims at 3, a rest angle of 10 with key 40 at 50. This needs the scale
            // channels to be the last ones.
            const float aim = channel >= Data::eScaleX ? rest * change : rest + change;
            float& value = bones_[bone].values[channel];
            // On the lowest track the value has gone its part of the way to rest already.
            value += (aim - (isWhole ? rest : value)) * weight;
        }
    }
    for (const Data::SlotMotion& changed : motion.slots) {
        SlotPose& slot = slots_[static_cast<std::size_t>(changed.slot)];
        if (!changed.alpha.empty()) slot.alpha += (ValueAt(changed.alpha, time) - slot.alpha) * weight;
        // Pictures cannot be blended, so they change over once the mix is half done.
        if (weight < 0.5f) continue;
        // The last picture that has begun wins, so the list has to be in order of time.
        for (const auto& [from, picture] : changed.pictures)
            if (from <= time) slot.picture = picture;
    }
}

// One pass is enough only if parents stand before their children in data_->bones, because a child
// reads the placement its parent has just got.
void Skeleton::PlaceBones() {
    const Vector2 mirror{flipX ? -1.0f : 1.0f, flipY ? -1.0f : 1.0f};
    for (std::size_t i = 0; i < bones_.size(); ++i) {
        const float(&v)[Data::eChannelCount] = bones_[i].values;
        const int parent = data_->bones[i].parent;
        const Placement above =
            parent < 0 ? MakePlacement({}, 0, mirror) : placements_[static_cast<std::size_t>(parent)];
        placements_[i] = Join(
            above, MakePlacement({v[Data::eX], v[Data::eY]}, v[Data::eAngle], {v[Data::eScaleX], v[Data::eScaleY]}));
        // A held bone ignores its parent, scale and the mirror; its position counts from the
        // skeleton's origin. Children come later in the pass and follow it. Of several overrides
        // for one bone the last holds.
        for (const Override& held : overrides_)
            if (held.bone == static_cast<int>(i)) placements_[i] = MakePlacement(held.position, held.angle, {1, 1});
    }
    // An override lasts for one placing, so a bone that is to stay held needs a new one before
    // each Update.
    overrides_.clear();
}

void Skeleton::OverrideBone(int bone, Vector2 position, float angle) {
    overrides_.push_back({bone, position, angle});
}

void Skeleton::WriteMesh(Mesh& mesh, float scale, float spacing) const {
    std::vector<Vector3> vertices;
    std::vector<Vector2> uvs;
    std::vector<Color> colors;
    std::vector<int> triangles;
    float depth = 0;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const Data::Picture* picture = data_->FindPicture(skin, static_cast<int>(i), slots_[i].picture);
        // A slot that shows nothing adds no quad and takes no step in depth.
        if (!picture || !(slots_[i].alpha > 0)) continue;
        const Placement place = Join(placements_[static_cast<std::size_t>(data_->slots[i].bone)],
                                     MakePlacement(picture->position, picture->angle, picture->size));
        Color color = data_->slots[i].color;
        color.a *= slots_[i].alpha;
        const int first = static_cast<int>(vertices.size());
        // Corners of a unit square, centred by taking off a half; the picture's size has gone into
        // `place` as its scale. The same corners pick the texture coordinates out of the picture's
        // rectangle.
        for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            const Vector2 point = place.Apply(corner - Vector2{0.5f, 0.5f}) * scale;
            vertices.push_back({point.x, point.y, depth});
            uvs.push_back(
                {picture->uv.x + corner.x * picture->uv.width, picture->uv.y + corner.y * picture->uv.height});
            colors.push_back(color);
        }
        // Two triangles share the diagonal from corner 0 to 2. For the third quad `first` is 8,
        // giving 8, 9, 10 and 8, 10, 11.
        for (const int corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
        // Later slots lie at lower z, apart by `spacing`, which `scale` does not touch.
        depth -= spacing;
    }
    mesh.SetVertices(vertices);
    mesh.SetUV(0, std::span<const Vector2>(uvs));
    mesh.SetColors(colors);
    mesh.SetTriangles(triangles);
}

}  // namespace engine
