/*
 * Keeps the table of objects that handles look into, and ends those objects in two steps.
 * DestroyImmediate runs the hook and makes all handles read as none; EndFrame later frees the
 * memory, so raw pointers still in use up the call stack stay valid until then. Destroy only
 * queues a request, which EndFrame carries out.
 */
#include "engine/objects/Object.h"

#include <algorithm>
#include <new>

#include <sys/mman.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Type.h"

namespace engine {
namespace {

constexpr std::size_t kMostObjects = 1u << 24;

// Reserves address space only; a page takes memory when first touched and starts as zeros, so
// unused entries have no object and generation 0.
template <class T>
T* ReserveTable() {
    void* memory = mmap(nullptr, sizeof(T) * kMostObjects, PROT_READ | PROT_WRITE,
                        MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED) throw std::bad_alloc();
    return static_cast<T*>(memory);
}

struct Waiting {
    AnyHandle object;
    double seconds;  ///< until the end, then the time of it
    bool timed;
};

struct Store {
    // Starts at 1 because a default handle has index 0, whose entry must stay empty.
    std::uint32_t next = 1;
    std::vector<std::uint32_t> free;
    int lastId = 0;
    std::size_t count = 0;
    std::vector<Object*> gone;  ///< destroyed, memory still in use
    std::vector<Waiting> waiting;
};

Store& GetStore() {
    static Store& store = *new Store;  // outlives every static
    return store;
}

}  // namespace

AnyHandle::Entry* const AnyHandle::s_entries = ReserveTable<AnyHandle::Entry>();

AnyHandle::AnyHandle(const Object* object) {
    if (!object) return;
    index_ = object->index_;
    generation_ = object->generation_;
}

void AnyHandle::ThrowNone(const Type& type) {
    throw NullReferenceError(type.name);
}

// Takes a free entry, or the next new one, and raises its generation. An entry's first object gets
// generation 1, its end makes that 2 and the next object gets 3, so a handle that kept 1 never
// matches the newcomer.
Object::Object() {
    MainThreadOnly();
    Store& store = GetStore();
    if (store.free.empty()) {
        if (store.next == kMostObjects) throw Error("too many objects");
        index_ = store.next++;
    } else {
        index_ = store.free.back();
        store.free.pop_back();
    }
    AnyHandle::Entry& entry = AnyHandle::s_entries[index_];
    entry.object = this;
    generation_ = ++entry.generation;
    id_ = ++store.lastId;
    ++store.count;
}

Object::~Object() {
    AnyHandle::Entry& entry = AnyHandle::s_entries[index_];
    if (entry.object == this) MakeNone();  // a constructor of a derived class threw
    // The entry is free only now, not in MakeNone, so it can't be reused while the old object's
    // memory exists.
    GetStore().free.push_back(index_);
}

void Object::MakeNone() {
    AnyHandle::Entry& entry = AnyHandle::s_entries[index_];
    entry.object = nullptr;
    ++entry.generation;
    --GetStore().count;
}

const Type& Object::StaticType() {
    static Type& type = [&]() -> Type& {
        Type& made = Type::Add("Object", nullptr, nullptr);
        Describe<Object>(made).Member("name", &Object::name).Method("GetInstanceID", &Object::GetInstanceID);
        return made;
    }();
    return type;
}

std::vector<Object*> FindObjects(const Type& type) {
    std::vector<Object*> found;
    for (std::uint32_t i = 1; i < GetStore().next; ++i) {
        Object* object = AnyHandle::s_entries[i].object;
        if (object && !object->dismantling_ && object->GetType().Is(type)) found.push_back(object);
    }
    // Entries are reused, so table order says nothing about age; ids only grow, which puts the
    // oldest first.
    std::sort(found.begin(), found.end(), [](const Object* a, const Object* b) { return a->id_ < b->id_; });
    return found;
}

void DestroyImmediate(AnyHandle handle) {
    MainThreadOnly();
    Object* object = handle.Peek();
    if (!object || object->dismantling_) return;
    // Set before the hook, so that a nested call for the same object returns at once. Handles
    // still work inside the hook.
    object->dismantling_ = true;
    object->OnDismantle();
    object->MakeNone();
    GetStore().gone.push_back(object);
}

void Destroy(AnyHandle object, double seconds) {
    MainThreadOnly();
    if (object.Peek()) GetStore().waiting.push_back({object, seconds, false});
}

// A delay counts from the first EndFrame that sees it: 2 seconds seen at 10 become the time 12,
// and the object ends in the first frame at or after that.
void ObjectStore::EndFrame(double now) {
    Store& store = GetStore();
    // Hooks may ask for more, which then goes in the same frame.
    for (std::size_t i = 0; i < store.waiting.size(); ++i) {
        Waiting& entry = store.waiting[i];
        if (entry.seconds > 0 && !entry.timed) {
            entry.seconds += now;
            entry.timed = true;
        }
        if (entry.timed && entry.seconds > now) continue;
        // Taken out before the call, because a hook may add to the queue and move it, which leaves
        // `entry` dangling.
        AnyHandle object = std::exchange(entry.object, AnyHandle());
        DestroyImmediate(object);
    }
    std::erase_if(store.waiting, [](const Waiting& entry) { return !entry.object.Peek(); });
    // A destructor may still end other objects.
    while (!store.gone.empty()) {
        // Swapped out first, so a destructor can add to `gone` without disturbing this loop.
        std::vector<Object*> gone = std::exchange(store.gone, {});
        for (Object* object : gone) delete object;
    }
}

void ObjectStore::Clear() {
    // Repeats because hooks may create objects. One that another's hook has already ended is
    // skipped through its outdated generation, and its memory lasts until EndFrame below.
    while (Count() > 0)
        for (Object* object : FindObjects(TypeOf<Object>())) DestroyImmediate(object);
    GetStore().waiting.clear();
    EndFrame(0);
}

std::size_t ObjectStore::Count() {
    return GetStore().count;
}

}  // namespace engine
