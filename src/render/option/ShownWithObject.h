#pragma once

namespace render {

/// Derive a component from this too where it makes what it shows, or shows and hides it by itself. The option of its
/// object tells it whether the object is to be seen.
class ShownWithObject {
public:
    virtual ~ShownWithObject() = default;
    virtual void SetObjectShown(bool shown) = 0;
};

}  // namespace render
