#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/Handle.h"

namespace engine {

/// Anything that the engine layer owns: nodes, components, textures, meshes, clips.
///
/// Made with Create, ended with Destroy or DestroyImmediate, never with new and delete, and only on
/// the main thread. Everyone else holds a Handle.
class Object {
public:
    std::string name;

    /// Never 0, never used twice while the client runs.
    int GetInstanceID() const { return id_; }
    /// The class as the type registry knows it.
    virtual const Type& GetType() const { return StaticType(); }
    static const Type& StaticType();
    using TypeSelf = Object;

    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

protected:
    Object();
    virtual ~Object();

    /// Runs the hooks that a destroy brings, while handles still find the object.
    virtual void OnDismantle() {}

private:
    friend class AnyHandle;
    friend class ObjectStore;
    friend void DestroyImmediate(AnyHandle object);
    friend std::vector<Object*> FindObjects(const Type& type);
    void MakeNone();

    std::uint32_t index_, generation_;
    int id_;
    bool dismantling_ = false;
};

/// What the frame loop does with objects. Everyone else uses the functions below.
class ObjectStore {
public:
    /// Destroys what waited for the frame's end, then frees the memory of all that is gone.
    static void EndFrame(double now);
    /// Destroys everything that is left, in the order of making.
    static void Clear();
    static std::size_t Count();
};

template <class T, class... Args>
T* Create(Args&&... args) {
    return new T(std::forward<Args>(args)...);
}

/// Destroys the object at the end of this frame, or of the first one after that many seconds.
void Destroy(AnyHandle object, double seconds = 0);

/// When this returns, the hooks have run and every handle reads none. The memory stays until the
/// frame's end, so that code may destroy the object that it runs in.
void DestroyImmediate(AnyHandle object);

/// Every live object of a kind, assets included, in the order of making.
std::vector<Object*> FindObjects(const Type& type);

template <class T>
std::vector<T*> FindObjects() {
    std::vector<T*> found;
    for (Object* object : FindObjects(TypeOf<T>())) found.push_back(static_cast<T*>(object));
    return found;
}

}  // namespace engine
