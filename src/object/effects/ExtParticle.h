#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/maths/Vector.h"

namespace core {
class QelmarStream;
}

/// What tools say of an effect that shows models instead of particles. Each record reads and writes itself, in the
/// order of its fields.
namespace object::extparticle {

struct AnimationAttr {
    int kind = 0;
    bool flagA = true, flagB = true, flagC = false;
    std::string name, path;
    std::vector<AnimationAttr> children;  ///< writing numbers their paths: "root,0", "root,1"

    void Transfer(core::QelmarStream& stream, int depth = 0);
};

struct AnimationFlagsAttr : AnimationAttr {
    bool option1 = false, option2 = false;
    int index = -1;
    bool option3 = true;
    std::array<bool, 8> displayFlags{true, true, true, true, true, true, true, true};
};

struct BehaviorType4Attr {
    int type = 4;
    bool enabled = true;
    int value = -1;

    void Transfer(core::QelmarStream& stream);
};

/// A number that doesn't change; other modes are for later.
struct OneDConstant {
    int mode = 0;
    float constant = 0;
};

struct BehaviorType15Attr {
    int type = 15;
    bool enabled = true;
    int a = 1, b = 4;
    bool c = false;
    int d = 999;
    bool e = true;
    OneDConstant curve1{0, 1};
    bool f = false;
    OneDConstant curve2{0, 1};

    void Transfer(core::QelmarStream& stream);
};

struct ModelAttr : AnimationFlagsAttr {
    explicit ModelAttr(std::string modelName = "model");

    std::uint32_t resourceId = 0;  ///< 0 for none; then three of the flags are stored as off
    std::string resourceName;      ///< "无" for none
    std::string resourceExtra;
    BehaviorType4Attr behaviorA;  ///< its switch is that of the model
    BehaviorType15Attr behaviorB;

    void Transfer(core::QelmarStream& stream);
};

struct ShapeType0Attr {
    int type = 0;
    int mode = 0;
    engine::Vector3 vector;
    float radius = 0;

    void Transfer(core::QelmarStream& stream);
};

struct ExtParticleFile {
    std::uint32_t version = 0;
    ModelAttr animations;
    ShapeType0Attr shapes;

    /// Both throw engine::DataError for a text that is too long or a file that ends too early.
    void Write(core::QelmarStream& stream);
    void Read(core::QelmarStream& stream);

private:
    void Transfer(core::QelmarStream& stream);
};

}  // namespace object::extparticle
