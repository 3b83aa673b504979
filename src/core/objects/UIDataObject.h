#pragma once

#include <unordered_map>

#include "core/objects/TrackedObject.h"

namespace core {

class QelmarStream;

/// The base of the plain data that components of the user interface hold: sprites, anchors, events.
///
/// Templates fill the described fields by name. A class may also read itself from a stream of its own.
class UIDataObject : public TrackedObject {
    ENGINE_TYPE(UIDataObject);

public:
    using TrackedObject::TrackedObject;

    /// False for broken data.
    virtual bool ReadFrom(QelmarStream& /*stream*/) { return true; }
    /// Takes the objects of a template's copy in place of the numbers that were read.
    virtual bool ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& /*objects*/) { return true; }
};

}  // namespace core
