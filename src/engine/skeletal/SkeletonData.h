#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

namespace engine {

/// A flat figure: pictures that hang on bones, and how the bones move. Shared by all that show the figure.
///
/// It is written as JSON. Lengths are in pixels, angles in degrees against the clock, times in seconds; y points
/// upwards. All but names may be left out:
///
///     {"bones":  [{"name": "body"},
///                 {"name": "arm", "parent": "body", "x": 10, "y": 40, "angle": 15, "scaleX": 1, "scaleY": 1}],
///      "slots":  [{"name": "hand", "bone": "arm", "picture": "fist", "color": [1, 1, 1, 1]}],
///      "skins":  {"default": {"hand": {"fist": {"x": 0, "y": -8, "angle": 0, "width": 12, "height": 16}}}},
///      "motions": {"wave": {"bones": {"arm": {"angle": [[0, 0], [0.5, 90], [1, 0]]}},
///                           "slots": {"hand": {"picture": [[0, "fist"], [0.5, "palm"]], "alpha": [[0, 1]]}}}}}
///
/// Slots are drawn in their order, later ones in front. A motion's numbers are added to the bone at rest, those of
/// scales multiplied with it. Where the pictures lie in the texture stands in a text of its own: a first line with
/// the texture's width and height, then for each picture its name, left, top, width and height.
class SkeletonData {
public:
    /// Throws DataError, which names what is wrong.
    static std::shared_ptr<const SkeletonData> Read(std::string_view json, std::string_view atlas);

    struct Bone {
        std::string name;
        int parent = -1;  ///< stands before it
        Vector2 position, scale{1, 1};
        float angle = 0;
    };
    struct Picture {
        std::string name;
        Vector2 position, size;
        float angle = 0;
        Rect uv;  ///< in parts of the texture, from its lower left corner
    };
    struct Slot {
        std::string name;
        int bone = 0;
        std::string picture;  ///< empty for none
        Color color{1, 1, 1, 1};
    };
    struct Skin {
        std::string name;
        std::vector<std::vector<Picture>> pictures;  ///< by slot
    };

    struct Key {
        float time = 0, value = 0;
    };
    enum Channel { eX, eY, eAngle, eScaleX, eScaleY, eChannelCount };
    struct BoneMotion {
        int bone = 0;
        std::vector<Key> channels[eChannelCount];
    };
    struct SlotMotion {
        int slot = 0;
        std::vector<Key> alpha;
        std::vector<std::pair<float, std::string>> pictures;
    };
    struct Motion {
        std::string name;
        float length = 0;
        std::vector<BoneMotion> bones;
        std::vector<SlotMotion> slots;
    };

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins;  ///< the one named "default" first
    std::vector<Motion> motions;

    /// -1 where there is none of that name.
    int FindBone(std::string_view name) const;
    const Motion* FindMotion(std::string_view name) const;
    /// Of the skin, or else of the default one. Null where neither has it.
    const Picture* FindPicture(std::string_view skin, int slot, std::string_view picture) const;
};

}  // namespace engine
