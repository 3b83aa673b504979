/*
 * Checks how long objects live, how their fields and methods are reached by name, and how
 * delegates and listener lists behave, using small types declared here. Each ENGINE_DEFINE body
 * ties names to members, and the tests reach those through SetField, GetField, CopyStored and
 * Invoke. Tests share one object store, so those that leave objects behind end with
 * ObjectStore::Clear. Thing::alive counts objects whose memory still exists, which can outlast the
 * moment when their handles read none.
 */
#include <gtest/gtest.h>

#include "engine/log/Error.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Kinds.h"
#include "engine/objects/Listeners.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"

namespace engine {
namespace {

class Note : public Record {
    ENGINE_TYPE(Note);

public:
    int id = 0;
    Handle<Object> target;
    int cache = 0;
};
ENGINE_DEFINE(Note, Record, "Test.Note") {
    // cache is left out here, so a copy made through the type keeps the default 0 even when its
    // source holds 9.
    type.Stored("id", &Note::id).Stored("target", &Note::target);
}

enum class Mood : std::uint8_t { Calm, Wild };

class Thing : public Object {
    ENGINE_TYPE(Thing);

public:
    ~Thing() override { --alive; }
    Thing() { ++alive; }
    int Add(int a, int b) { return total += a + b; }
    std::string Greet(std::string_view who, Vector3 where) const { return std::string(who) + ToText(where.z); }
    void Halve(float& value) { value /= 2; }
    std::optional<std::string> Shout(std::string& text) {
        return text.empty() ? std::nullopt : std::optional(text += "!");
    }
    std::vector<int> Twice(const std::vector<int>& list) {
        std::vector<int> result = list;
        result.insert(result.end(), list.begin(), list.end());
        return result;
    }
    void End() {
        // The write to total that follows is valid because DestroyImmediate ends the object for
        // its handles but keeps the memory until the frame ends.
        DestroyImmediate(this);
        total = 7;  // still our memory
    }
    static inline int alive = 0;
    int total = 0;

protected:
    Handle<Thing> parent_;
    std::vector<std::shared_ptr<Note>> notes_;
    std::vector<Handle<Thing>> friends_;
    Mood mood_ = Mood::Calm;
    friend class ThingTest;
};
ENGINE_DEFINE(Thing, Object, "Test.Thing") {
    // What is given to Stored is what CopyStored carries over. total is a Member instead, so the
    // copy of a Thing whose total is 3 still has 0.
    type.Stored("parent", &Thing::parent_)
        .Stored("notes", &Thing::notes_)
        .Stored("friends", &Thing::friends_)
        .Stored("mood", &Thing::mood_)
        .Member("total", &Thing::total)
        .Method("Add", &Thing::Add)
        .Method("Greet", &Thing::Greet)
        .Method("Halve", &Thing::Halve)
        .Method("Shout", &Thing::Shout)
        .Method("Twice", &Thing::Twice);
}

class Loud : public Thing {
    ENGINE_TYPE(Loud);
};
ENGINE_DEFINE(Loud, Thing, "Test.Loud") {}

// Has no ENGINE_TYPE, so a field that holds it can't become a Value: reading it gives none and
// writing it is refused.
struct Unknown {};

/// Tells of each write to its depth.
class Watchful : public Object {
    ENGINE_TYPE(Watchful);

public:
    int Depth() const { return depth_; }
    void SetDepth(int depth) { depth_ = depth, ++told; }
    float Half() const { return static_cast<float>(depth_) / 2; }
    int told = 0;

private:
    int depth_ = 0;
    std::vector<std::shared_ptr<Unknown>> unknown_{nullptr};
};
ENGINE_DEFINE(Watchful, Object, "Test.Watchful") {
    // With a getter and a setter given, SetField goes through SetDepth and counts in told, while
    // SetStored and CopyStored write depth_ directly. V_Half has a getter alone, so SetField fails
    // on it.
    type.Stored("mDepth", &Watchful::depth_, &Watchful::Depth, &Watchful::SetDepth)
        .Member("V_Half", &Watchful::Half)
        .Member("unknown", &Watchful::unknown_);
}

class OneCopy : public CloneMap {
public:
    OneCopy(AnyHandle from, AnyHandle to) : from_(from), to_(to) {}
    // Swaps the source for its copy and leaves other objects as they are, so links within the
    // copied thing lead to the copy and links to outsiders stay.
    AnyHandle Map(AnyHandle object) const override { return object == from_ ? to_ : object; }

private:
    AnyHandle from_, to_;
};

TEST(Objects, HandlesReadNoneOnceTheObjectIsGone) {
    Handle<Thing> thing = Create<Thing>();
    Handle<Thing> other = Create<Thing>();
    EXPECT_NE(thing, other);
    thing->End();
    EXPECT_FALSE(thing);
    EXPECT_TRUE(thing.WasSet());
    EXPECT_THROW(thing->Add(1, 2), NullReferenceError);
    EXPECT_EQ(thing, nullptr);
    EXPECT_EQ(Thing::alive, 2) << "memory stays until the frame ends";

    Destroy(other);
    EXPECT_TRUE(other);
    ObjectStore::EndFrame(0);
    EXPECT_FALSE(other);
    EXPECT_EQ(Thing::alive, 0);

    Handle<Thing> reused = Create<Thing>();  // takes a place that an older handle still names
    EXPECT_FALSE(thing);
    // The delay of 5 counts from the next EndFrame, at 100, and so ends at 105. Counted from the
    // earlier EndFrame(0), it would have run out by 100.
    Destroy(reused, 5);
    ObjectStore::EndFrame(100);
    ObjectStore::EndFrame(104);
    EXPECT_TRUE(reused);
    ObjectStore::EndFrame(105);
    EXPECT_FALSE(reused);
}

TEST(Types, FillReadAndCopyFieldsByName) {
    const Type* type = Type::Find("Test.Loud");
    if (!type) type = &TypeOf<Loud>();
    EXPECT_TRUE(type->Is(TypeOf<Thing>()));
    EXPECT_FALSE(TypeOf<Thing>().Is(*type));
    EXPECT_EQ(Type::FindLoosely("thing"), &TypeOf<Thing>());

    auto* thing = static_cast<Thing*>(static_cast<Object*>(type->make()));
    Thing* copy = Create<Loud>();
    Thing* outside = Create<Thing>();
    auto note = std::make_shared<Note>();
    note->id = 5;
    note->target = thing;
    note->cache = 9;
    EXPECT_TRUE(SetField(*type, thing, "parent", thing));
    EXPECT_TRUE(SetField(*type, thing, "notes", Value::List{note}));
    EXPECT_TRUE(SetField(*type, thing, "friends", Value::List{thing, outside}));
    EXPECT_TRUE(SetField(*type, thing, "mood", 1));
    EXPECT_FALSE(SetField(*type, thing, "parent", "a text"));
    EXPECT_FALSE(SetField(*type, thing, "notes", Value::List{thing}));
    EXPECT_FALSE(SetField(*type, thing, "nothing", 1));
    thing->total = 3;

    CopyStored(*type, copy, thing, OneCopy(thing, copy));
    EXPECT_EQ(GetField(*type, copy, "parent"), Value(copy));
    EXPECT_EQ(GetField(*type, copy, "friends"), Value(Value::List{copy, outside}));
    EXPECT_EQ(GetField(*type, copy, "mood"), Value(1));
    EXPECT_EQ(copy->total, 0);
    // A note is a record and is copied along with its owner, whereas objects are only mapped. The
    // new note's target goes through the same map and names the copy.
    auto copied = std::static_pointer_cast<Note>(GetField(*type, copy, "notes").AsList()[0].AsRecord());
    EXPECT_NE(copied, note);
    EXPECT_EQ(copied->id, 5);
    EXPECT_EQ(copied->cache, 0);
    EXPECT_EQ(copied->target, copy);
    ObjectStore::Clear();
}

TEST(Types, AWriteThatMustBeNoticedGoesThroughItsFunction) {
    const Type& type = TypeOf<Watchful>();
    auto* thing = Create<Watchful>();
    EXPECT_TRUE(SetField(type, thing, "mDepth", 6));
    EXPECT_EQ(thing->told, 1);
    EXPECT_EQ(GetField(type, thing, "V_Half"), Value(3.0));
    EXPECT_FALSE(SetField(type, thing, "V_Half", 1));

    EXPECT_TRUE(SetStored(type, thing, "mDepth", 8)) << "as templates do, while half of it is missing";
    auto* copy = Create<Watchful>();
    CopyStored(type, copy, thing, OneCopy(thing, copy));
    EXPECT_EQ(copy->Depth(), 8);
    EXPECT_EQ(thing->told + copy->told, 1);

    EXPECT_TRUE(GetField(type, thing, "unknown").IsNone()) << "what only the scripts' binder knows is no value";
    EXPECT_FALSE(SetField(type, thing, "unknown", Value::List{1}));
    ObjectStore::Clear();
}

TEST(Types, CallMethodsByName) {
    Thing* thing = Create<Thing>();
    auto call = [&](const char* name, Value::List arguments) {
        return Invoke(*TypeOf<Thing>().FindMethod(name), thing, arguments);
    };
    // The fraction is cut off: 2.9 becomes 2, and 1 + 2 is 3. Rounding would give 4.
    EXPECT_EQ(call("Add", {1, 2.9}), Value(3));
    EXPECT_EQ(call("Greet", {"you", Vector3{0, 0, 1.5f}}), Value("you1.5"));
    EXPECT_EQ(call("Twice", {Value(Value::List{1, 2})}), Value(Value::List{1, 2, 1, 2}));
    EXPECT_EQ(call("Shout", {"a"}), Value("a!"));
    EXPECT_EQ(call("Shout", {""}), Value());
    EXPECT_THROW(call("Add", {1}), ArgumentError);
    EXPECT_THROW(call("Add", {1, "b"}), ArgumentError);

    const Method& halve = *TypeOf<Thing>().FindMethod("Halve");
    CallFrame frame;
    // slot[1] carries the first argument. Halve takes a reference, so its result, 5 / 2 = 2.5, is
    // read back from the same slot.
    frame.slot[1].f = 5;
    halve.call(halve, thing, frame);
    EXPECT_EQ(frame.slot[1].f, 2.5f);
    ObjectStore::Clear();
}

TEST(Delegates, CompareAndHoldTheirTargetsAsTheyShould) {
    Thing* thing = Create<Thing>();
    using Adder = Delegate<int(int, int)>;
    Adder first(thing, &Thing::Add), same(thing, &Thing::Add), other(Create<Thing>(), &Thing::Add);
    EXPECT_EQ(first, same);
    EXPECT_NE(first, other);
    EXPECT_EQ(first(1, 2), 3);
    DestroyImmediate(thing);
    EXPECT_FALSE(first);
    // Once the target is gone, the call gives 0 without reaching Add, which would have raised
    // total from 3 to 6.
    EXPECT_EQ(first(1, 2), 0);

    auto counter = std::make_shared<int>(0);
    Delegate<void()> count = [counter] { ++*counter; };
    Delegate<void()> copy = count;
    EXPECT_EQ(count, copy);
    EXPECT_NE(count, Delegate<void()>([counter] { ++*counter; }));
    copy();
    EXPECT_EQ(*counter, 1);

    Delegate<void()> replacesItself;
    // The closure clears the delegate that holds it and then still uses what it captured, so the
    // call must keep the closure alive until it returns.
    replacesItself = [&] {
        replacesItself = nullptr;
        ++*counter;
    };
    replacesItself();
    EXPECT_EQ(*counter, 2);
    EXPECT_FALSE(replacesItself);
    ObjectStore::Clear();
}

TEST(Listeners, ComeAndGoWhileTheyAreTold) {
    Listeners<int> listeners;
    std::string heard;
    int first = 0, second = 0;
    listeners.Add([&](int) { heard += "late "; }, 1);
    // first is captured by reference because its number is known only after Add returns. Told 1,
    // this listener removes itself and the second, adds a new one and tells 0 from within, which
    // the new one and the late one hear. The outer call then reaches just the late one: the second
    // is gone, and the new one came after that call began.
    first = listeners.Add([&](int told) {
        heard += "first ";
        listeners.Remove(first);
        listeners.Remove(second);
        listeners.Add([&](int) { heard += "new "; });
        if (told) listeners.Tell("a listener", told - 1);
    });
    second = listeners.Add([&](int) { heard += "second "; });
    // An exception from one listener must neither reach the caller of Tell nor keep the late one,
    // whose order of 1 puts it behind, from being heard.
    listeners.Add([&](int) { throw Error("trouble"); });
    listeners.Tell("a listener", 1);
    EXPECT_EQ(heard, "first new late late ");  // the inner call, which knows the new one, then the outer
}

}  // namespace
}  // namespace engine
