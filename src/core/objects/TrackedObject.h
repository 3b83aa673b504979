#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/objects/Type.h"

namespace core {

/// The base of the framework's shared things that are no engine components: pooled records, caches,
/// features, table rows. Always held by std::shared_ptr.
///
/// Destroy releases what the object holds, never its own memory.
class TrackedObject : public engine::Record {
    ENGINE_TYPE(TrackedObject);

public:
    explicit TrackedObject(std::optional<std::string> name = std::nullopt) : name_(std::move(name)) {}

    /// "none" where there is no name.
    virtual std::string name() const { return name_.value_or("none"); }
    virtual void SetName(std::optional<std::string> name) { name_ = std::move(name); }
    /// A fresh object of the same class, from its pool where it has one. Needed by Clone.
    virtual std::shared_ptr<TrackedObject> NewInstance() const;
    virtual void Destroy() {}
    /// Copies the state into an object of the same class. Overrides call their base too.
    virtual void CopyTo(TrackedObject* target, bool copyFlag) const;
    virtual std::shared_ptr<TrackedObject> Clone(bool copyFlag = false) const;

    /// True on an object that another one was copied to.
    bool bClone() const { return clone_; }
    int hideFlags = 0;

    /// The heading of a list of live objects; objects are not counted.
    static std::string DumpAlive();

private:
    std::optional<std::string> name_;
    bool clone_ = false;
};

}  // namespace core
