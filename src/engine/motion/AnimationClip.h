#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/objects/Object.h"
#include "engine/objects/Value.h"

namespace engine {

class Node;

/// Curves that move the properties of a node and of what lies below it, and the calls that go with them.
///
///     clip->SetCurve("arm/hand", "Transform", "localPosition.x", curve);
///
/// A property is a field of the component, or of a transform "localPosition", "localRotation",
/// "localEulerAngles" and "localScale"; "m_IsActive" of the node; "m_Enabled" of any component; and
/// "material._Color" and the like of a renderer. A single number of it follows after a dot: x, y, z, w
/// or r, g, b, a. Names may start with "m_". What can't be found when the clip plays stays as it is.
///
/// A field that holds an object, such as a renderer's "sprite", changes from one object to the next:
///
///     clip->SetObjects("body", "SpriteRenderer", "sprite", {{0, step1}, {0.1f, step2}});
class AnimationClip : public Object {
    ENGINE_TYPE(AnimationClip);

public:
    struct Track {
        std::string path;  ///< below the node that plays; empty for itself
        const Type* type;
        std::string property;
        Curve curve;
    };
    struct ObjectKey {
        float time = 0;
        Handle<Object> object;  ///< shown from that time on
    };
    struct ObjectTrack {
        std::string path;
        const Type* type;
        std::string property;
        std::vector<ObjectKey> keys;  ///< by ascending time
        /// The first key's before its time; none without keys.
        Handle<Object> At(float time) const;
    };
    struct Event {
        float time = 0;
        std::string method;  ///< of any component of the node that plays
        Value argument;
    };

    float frameRate = 60;
    MotionWrap wrapMode = MotionWrap::Default;
    bool legacy = false;
    std::vector<Event> events;

    /// Replaces the curve that stands for the same property. Without a type it does nothing.
    void SetCurve(std::string_view path, const Type* type, std::string_view property, Curve curve);
    /// The type by name, whatever its case and namespace.
    void SetCurve(std::string_view path, std::string_view typeName, std::string_view property, Curve curve);
    /// Replaces what stands for the same property. The keys are put in order.
    void SetObjects(std::string_view path, std::string_view typeName, std::string_view property,
                    std::vector<ObjectKey> keys);
    void ClearCurves();
    const std::vector<Track>& Tracks() const { return tracks_; }
    const std::vector<ObjectTrack>& ObjectTracks() const { return objectTracks_; }

    /// Seconds until the last key. The last object is shown for one more frame of the clip.
    float Length() const { return length_; }
    /// Rises with each change of the tracks.
    int Version() const { return version_; }

    /// Puts the node and what is below it where the clip has them at that time.
    void SampleOn(Node& node, float time) const;

private:
    /// The tracks have changed.
    void Measure();

    std::vector<Track> tracks_;
    std::vector<ObjectTrack> objectTracks_;
    float length_ = 0;
    int version_ = 0;
};

}  // namespace engine
