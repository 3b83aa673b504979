#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/skeletal/SkeletonData.h"

namespace engine {

class Mesh;

/// One playing of a motion. Whoever holds it may change it at any time.
struct SkeletonEntry {
    std::string motion;
    bool loop = false;
    float trackTime = 0;  ///< seconds since its start, loops counted
    float timeScale = 1;
    float mixDuration = 0;  ///< seconds in which it takes over from the one before
    float delay = 0;        ///< seconds into the one before at which it starts; 0 at that one's end
};

/// A figure as it stands at one moment: motions play on tracks, the higher ones over the lower.
class Skeleton {
public:
    using Entry = std::shared_ptr<SkeletonEntry>;

    explicit Skeleton(std::shared_ptr<const SkeletonData> data);

    const SkeletonData& Data() const { return *data_; }
    /// For entries that don't say otherwise.
    float defaultMix = 0;
    std::string skin = "default";
    bool flipX = false, flipY = false;

    /// At once; what waited on the track is dropped. Null where there is no such motion.
    Entry SetMotion(int track, std::string_view motion, bool loop);
    /// After the last one of the track. One that loops is followed at the next frame.
    Entry AddMotion(int track, std::string_view motion, bool loop, float delay = 0);
    /// The playing one; null for none.
    Entry Current(int track) const;
    void ClearTracks() { tracks_.clear(); }

    /// Moves the motions on and poses the bones.
    void Update(float seconds);

    /// Of a bone, in the figure's space.
    struct Placement {
        Vector2 x{1, 0}, y{0, 1}, position;
        Vector2 Apply(Vector2 point) const { return x * point.x + y * point.y + position; }
        float Angle() const;
    };
    const Placement& BonePlacement(int bone) const { return placements_.at(static_cast<std::size_t>(bone)); }
    /// Holds a bone where somebody else wants it, from the next Update on.
    void OverrideBone(int bone, Vector2 position, float angle);

    /// Writes what is seen, one quad for each shown slot, lengths times `scale`, and each slot `spacing` nearer.
    void WriteMesh(Mesh& mesh, float scale, float spacing) const;

private:
    struct Track {
        Entry current, before;  ///< `before` while they mix
        float mixed = 0;
        std::vector<Entry> waiting;
    };
    struct BonePose {
        float values[SkeletonData::eChannelCount];
    };
    struct SlotPose {
        std::string picture;
        float alpha = 1;
    };
    Entry MakeEntry(std::string_view motion, bool loop) const;
    Track& TrackAt(int track);
    void Advance(Track& track, float seconds);
    /// `isWhole`: what the motion doesn't move goes back to rest.
    void Show(const SkeletonEntry& entry, float weight, bool isWhole);
    void PlaceBones();

    std::shared_ptr<const SkeletonData> data_;
    std::vector<Track> tracks_;
    std::vector<BonePose> bones_;
    std::vector<SlotPose> slots_;
    std::vector<Placement> placements_;
    struct Override {
        int bone;
        Vector2 position;
        float angle;
    };
    std::vector<Override> overrides_;
};

}  // namespace engine
