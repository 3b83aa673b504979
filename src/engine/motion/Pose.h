#pragma once

#include <array>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Object.h"

namespace engine {

class AnimationClip;
class Node;

/// Blends what several clips say about the nodes below one root, then writes it.
///
/// Clips come layer by layer, the strongest first; a layer gets what those before it left over.
class Pose {
public:
    void Add(Node& root, const AnimationClip& clip, float time, float weight);
    void EndLayer();
    /// Writes and starts afresh. What it switches on or off may run any code.
    void Apply();
    /// Looks again for what wasn't there when a clip was first added, or is gone since.
    void Rebind();

    /// How one kind of property is read and written.
    struct Access {
        Vector4 (*get)(Object&, const std::string& property);
        void (*set)(Object&, const std::string& property, Vector4);
        bool isRotation = false, isSwitch = false;
    };

private:
    using Numbers = std::array<float, 4>;
    struct Target {
        AnyHandle object;
        const Access* access;
        std::string property;
        Numbers sum{}, weight{}, layerSum{}, layerWeight{};
    };
    struct Group {
        std::size_t target;
        std::array<int, 4> track;  ///< of x, y, z and w; -1 for none
    };
    /// A field that holds an object shows the one that weighs most.
    struct Choice {
        AnyHandle owner;
        std::string property;
        AnyHandle object;
        float weight = 0;
        bool settled = false;  ///< by a stronger layer
    };
    struct Binding {
        int version = -1;
        std::vector<Group> groups;
        std::vector<std::pair<std::size_t, std::size_t>> choices;  ///< choice and track
    };

    const Binding& Bind(Node& root, const AnimationClip& clip);
    void BindObjects(Node& root, const AnimationClip& clip, Binding& binding);
    void ApplyChoices();

    std::vector<Target> targets_;
    std::vector<Choice> choices_;
    std::unordered_map<int, Binding> bindings_;  ///< by the clip's id
    bool incomplete_ = false;
};

}  // namespace engine
