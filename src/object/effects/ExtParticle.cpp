/*
 * Reads and writes the records of an effect file with the same code: the stream's mode decides the
 * direction, so both keep one order of fields. ExtParticleFile starts the chain and hands the
 * stream to the model, which passes it to its animations and behaviors, and then to the shape. A
 * change to any Transfer changes reading and writing together.
 */
#include "object/effects/ExtParticle.h"

#include "engine/log/Error.h"
#include "resource/stored/Transfer.h"

namespace object::extparticle {

using core::QelmarStream;
using resource::Transfer;

namespace {

constexpr int kDeepest = 64;
constexpr const char* kNone = "无";

void TransferId(QelmarStream& stream, std::uint32_t& value) {
    Transfer(stream, value, &QelmarStream::ReadUInt, &QelmarStream::WriteUInt);
}

/// A place in the file that always holds the same.
template <class T>
void Fixed(QelmarStream& stream, T value) {
    // The value is a copy: writing puts out the constant, and what reading brings in is dropped.
    Transfer(stream, value);
}

void TransferCurve(QelmarStream& stream, OneDConstant& curve) {
    Transfer(stream, curve.mode, curve.constant);
}

}  // namespace

void AnimationAttr::Transfer(QelmarStream& stream, int depth) {
    // The root has depth 0, so 64 levels below it pass and the next throws. This bounds the
    // recursion when a file nests without end.
    if (depth > kDeepest) throw engine::DataError("animations lie too deep in each other");
    resource::Transfer(stream, kind, flagA, flagB, flagC, name, path);
    int number = 0;
    resource::TransferList(stream, children, 15, [&](AnimationAttr& child) {
        // The number goes on the parent's path, so the first child of "root,1" becomes "root,1,0".
        // Writing therefore changes the children's paths in memory too. Reading takes them from
        // the file.
        if (!stream.IsRead()) child.path = path + "," + std::to_string(number++);
        child.Transfer(stream, depth + 1);
    });
}

void BehaviorType4Attr::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, type, enabled, value);
}

void BehaviorType15Attr::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, type, enabled, a, b, c, d, e);
    TransferCurve(stream, curve1);
    // It holds a place between the two curves; without it, all that follows would be read from the
    // wrong position.
    Fixed(stream, 0.0f);
    resource::Transfer(stream, f);
    TransferCurve(stream, curve2);
}

ModelAttr::ModelAttr(std::string modelName) {
    kind = 1;
    name = std::move(modelName);
    behaviorA.enabled = behaviorB.enabled = false;
}

void ModelAttr::Transfer(QelmarStream& stream) {
    AnimationAttr::Transfer(stream);
    resource::Transfer(stream, option1, option2, index, option3);
    // Works on a copy, so that writing a model without a resource stores flags 4 to 6 as off and
    // leaves displayFlags alone. Reading overwrites all eight and then keeps them.
    std::array<bool, 8> flags = displayFlags;
    if (resourceId == 0) flags[4] = flags[5] = flags[6] = false;
    for (bool& flag : flags) resource::Transfer(stream, flag);
    if (stream.IsRead()) displayFlags = flags;
    Fixed(stream, 0);
    if (resourceName == kNone) {
        resourceName.clear();
        resourceId = 0;
    }
    TransferId(stream, resourceId);
    // The switch of behaviorA is stored here and again in its own record. On reading, the later
    // one stays.
    resource::Transfer(stream, resourceName, resourceExtra, behaviorA.enabled);
    behaviorA.Transfer(stream);
    behaviorB.Transfer(stream);
}

void ShapeType0Attr::Transfer(QelmarStream& stream) {
    resource::Transfer(stream, type, mode, vector, radius);
}

void ExtParticleFile::Transfer(QelmarStream& stream) {
    TransferId(stream, version);
    Fixed(stream, std::string());
    animations.Transfer(stream);
    shapes.Transfer(stream);
    Fixed(stream, -1);
}
void ExtParticleFile::Write(QelmarStream& stream) {
    Transfer(stream);
}
void ExtParticleFile::Read(QelmarStream& stream) {
    Transfer(stream);
}

}  // namespace object::extparticle
