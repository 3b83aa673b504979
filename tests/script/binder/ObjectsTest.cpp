/*
 * Checks how C++ objects live on in scripts: engine objects and services held weakly, records and
 * plain structs shared, lists and dictionaries seen live, functions turned into delegates. The
 * fixture binds World, whose static functions and variables are the doors through which objects
 * pass in both directions. A test fills such a variable or calls such a function, works on the
 * object from a script and then looks at both sides. The statics outlast a test, so what is left
 * there could reach the next one.
 */
#include <map>
#include <numeric>
#include <unordered_map>

#include <gmock/gmock.h>

#include "core/objects/Singleton.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/ScriptDelegate.h"
#include "script/binder/ScriptFixture.h"

using testing::HasSubstr;

namespace script {
namespace {

class Item : public engine::Record {
    ENGINE_TYPE(Item);

public:
    ~Item() override { --alive; }
    Item() { ++alive; }
    int Value() const { return value; }
    virtual std::string ToString() const { return "item " + std::to_string(value); }

    static inline int alive = 0;
    int value = 7;
    std::shared_ptr<std::vector<int>> places;
    std::vector<bool> marks = {false, true};
};
ENGINE_DEFINE(Item, engine::Record, "objectTest.Item") {
    type.Method("Value", &Item::Value).Method("ToString", &Item::ToString).Member("value", &Item::value);
    type.Member("places", &Item::places).Member("marks", &Item::marks);
}

/// Nobody binds it: scripts see what it says about itself.
class Sword : public Item {
    ENGINE_TYPE(Sword);

public:
    std::string ToString() const override { return "sword"; }
    int Edge() const { return 3; }
};
ENGINE_DEFINE(Sword, Item, "objectTest.Sword") {
    type.Method("Edge", &Sword::Edge);
}

class Actor : public engine::Object {
    ENGINE_TYPE(Actor);

public:
    // The next one takes the place of the last one, also where the sanitizer would give it another.
    static void* operator new(std::size_t size) {
        // The slot is emptied on use, so one block is not handed out twice. The block was sized
        // for an Actor; a larger derived class must not draw from it.
        return place_ ? std::exchange(place_, nullptr) : ::operator new(size);
    }
    static void operator delete(void* place) { ::operator delete(std::exchange(place_, place)); }
    static inline void* place_ = nullptr;

    int life = 100;
    std::vector<int> wounds;
    int Hit(int points) { return wounds.push_back(points), life -= points; }
};
ENGINE_DEFINE(Actor, engine::Object, "objectTest.Actor") {
    type.Method("Hit", &Actor::Hit).Member("life", &Actor::life).Member("wounds", &Actor::wounds);
}

/// A plain struct that only the binder knows.
struct Pick {
    int id = 0;
    engine::Vector3 place;
    int Double() const { return 2 * id; }
};

/// What the framework ends, and nobody has bound.
struct Ticket {};
class Guest : public engine::Record {
    ENGINE_TYPE(Guest);
};
ENGINE_DEFINE(Guest, engine::Record, "objectTest.Guest") {}

using Names = std::map<std::string, std::string>;
using Click = engine::Delegate<int(int, const std::string&)>;

struct World {
    static Actor* Find(int id) { return id == 1 ? actor.Get() : nullptr; }
    static std::shared_ptr<Item> Take(bool sword) {
        return sword ? std::make_shared<Sword>() : std::make_shared<Item>();
    }
    static int Weigh(const std::shared_ptr<Item>& item) { return item ? item->value : -1; }
    static int Strike(Actor* target) { return target ? target->Hit(1) : -1; }
    static bool IsService(const core::Singleton* service) { return service; }
    static int Sum(const std::vector<int>* list) { return list ? std::accumulate(list->begin(), list->end(), 0) : -1; }
    static std::shared_ptr<Pick> Touch(int id) { return std::make_shared<Pick>(Pick{id, {1, 2, 3}}); }
    static std::vector<std::shared_ptr<Pick>> TouchAll(std::shared_ptr<Pick> first) {
        return {first, nullptr, Touch(2)};
    }
    static std::shared_ptr<Ticket> Admit(std::shared_ptr<Ticket> ticket) { return ticket ? ticket : s_ticket; }
    static bool IsIn(const std::shared_ptr<Guest>& asked) { return asked != nullptr; }
    static void AddClick(Click click) { clicks.push_back(std::move(click)); }
    // Works only if turning the same script function into a delegate twice gives equal delegates.
    static void RemoveClick(Click click) { std::erase(clicks, click); }

    static inline engine::Handle<Actor> actor;
    static inline std::shared_ptr<core::Singleton> service;
    static inline std::shared_ptr<Names> names;
    static inline std::shared_ptr<std::vector<int>> numbers;
    static inline std::vector<Click> clicks;
    static inline std::shared_ptr<Ticket> s_ticket = std::make_shared<Ticket>();
    static inline std::shared_ptr<Guest> guest;
    static inline std::unordered_map<int, std::shared_ptr<std::vector<std::string>>> rooms;
};

class ObjectsTest : public ScriptFixture {
protected:
    ObjectsTest() {
        Binder b;
        b.cls<Item>().ctor();
        b.cls<Actor>();
        b.cls<core::Singleton>().ctor<bool, int, int>();
        // Names a base that is bound further down, so the binder meets objectTest.Later before its
        // members exist.
        auto c = b.cls<World>("objectTest.World", 0, "objectTest.Later");
        c.fn("Find", &World::Find).fn("Take", &World::Take).fn("Weigh", &World::Weigh).fn("Strike", &World::Strike);
        c.fn("IsService", &World::IsService).fn("Sum", &World::Sum).var("service", &World::service);
        c.var("names", &World::names).var("numbers", &World::numbers);
        c.fn("AddClick", &World::AddClick).fn("RemoveClick", &World::RemoveClick);
        c.fn("Touch", &World::Touch).fn("TouchAll", &World::TouchAll).fn("Admit", &World::Admit);
        c.fn("IsIn", &World::IsIn).var("guest", &World::guest).var("rooms", &World::rooms);
        b.cls<Guest>(kHeldWeakly);
        b.cls<Pick>("objectTest.Pick")
            .ctor()
            .fn("Double", &Pick::Double)
            .var("id", &Pick::id)
            .var("place", &Pick::place);
        struct Later {
            static int Answer() { return 42; }
        };
        b.cls<Later>("objectTest.Later").fn("Answer", &Later::Answer);
        state->AddClasses();
        state->DoString("W, Item = objectTest.World, objectTest.Item");
        World::actor = engine::Create<Actor>();
    }
    // Runs before the base class ends the state; the clicks refer to script functions, so they go
    // while those still exist.
    ~ObjectsTest() override {
        World::service.reset();
        World::names.reset();
        World::rooms.clear();
        World::numbers.reset();
        World::clicks.clear();
    }
};

TEST_F(ObjectsTest, EngineObjectsAreHeldWeakly) {
    state->DoString("a = W.Find(1)");
    EXPECT_EQ(Eval("a:Hit(10), a.life, a == W.Find(1), W.Find(2)"), "90,90,true,nil");
    state->DoString("a.life = 50 a.life = {}");
    EXPECT_EQ(Eval("W.Strike(a), W.Strike(nil)"), "49,-1");
    EXPECT_EQ(Eval("W.Strike(Item.new())"), "");
    EXPECT_THAT(log, HasSubstr("objectTest.Actor expected, got objectTest.Item"));

    engine::DestroyImmediate(World::actor);
    // A destroyed actor reads as nil and passes as null, both without a message; calling a method
    // on it is what gets refused.
    EXPECT_EQ(Eval("a.life, W.Strike(a), W.Find(1)"), "nil,-1,nil");
    EXPECT_EQ(log, "");
    EXPECT_EQ(Eval("a:Hit(1)"), "");
    EXPECT_THAT(log, HasSubstr("objectTest.Actor"));
    // Ending the frame lets the destroyed actor's block go back to Actor's own slot, so the next
    // actor gets the same address. The script's old a must still not be equal to it.
    engine::ObjectStore::EndFrame(0);
    World::actor = engine::Create<Actor>();
    EXPECT_EQ(Eval("W.Find(1) == a, W.Find(1).life"), "false,100");
}

TEST_F(ObjectsTest, RecordsAreSharedAndEndWithTheLastHolder) {
    state->DoString("i = Item.new() i.value = 9 s = W.Take(true)");
    EXPECT_EQ(Eval("W.Weigh(i), W.Weigh(nil), i, s, s:Edge(), s:Value(), Item.Value(s), s.value"),
              "9,-1,item 9,sword,3,7,7,7");
    EXPECT_EQ(Eval("Item.Value(nil)"), "");
    EXPECT_THAT(log, HasSubstr("none was used as a objectTest.Item"));
    EXPECT_EQ(Eval("Item.Value(W.Find(1))"), "");
    EXPECT_THAT(log, HasSubstr("bad argument #1 to 'Value' (objectTest.Item expected, got objectTest.Actor)"));
    EXPECT_EQ(Item::alive, 2);
    // The first pass runs the finalizers; the second clears what those still held.
    state->DoString("i, s = nil collectgarbage() collectgarbage()");
    EXPECT_EQ(Item::alive, 0);
}

TEST_F(ObjectsTest, ServicesEndWhenTheFrameworkWants) {
    World::service = std::make_shared<core::PlainSingleton>(true, 63, 5);
    state->DoString("s = W.service own = Tessark.CommonSystem.Core.Singleton.new(true, 100, 7)");
    EXPECT_EQ(Eval("W.IsService(s), W.IsService(own), W.service == s"), "true,true,true");
    // Resetting the one C++ owner ends the service although s still refers to it; own was made by
    // the script, which keeps it alive.
    World::service.reset();
    EXPECT_EQ(Eval("W.IsService(s), W.IsService(own)"), "false,true");
}

TEST_F(ObjectsTest, ListsAndDictionariesAreLive) {
    World::names = std::make_shared<Names>(Names{{"a", "x"}});
    World::numbers = std::make_shared<std::vector<int>>(std::vector{1, 2, 3});
    state->DoString("n, d = W.numbers, W.names n[0] = 10 d.b = 'y'");
    World::numbers->push_back(4);
    EXPECT_EQ(Eval("n[0], n[3], n[4], n[-1], n.Length, #n, W.numbers == n, n"), "10,4,nil,nil,4,4,true,int[]");
    EXPECT_EQ(Eval("d.a, d.b, d.c, d.Count"), "x,y,nil,2");
    EXPECT_EQ(Eval("W.Sum(n), W.Sum(nil), W.Sum({1, 2})"), "19,-1,3");

    // 6.7 is stored as 6. i.places and W.numbers share one vector, so writing 8 through the former
    // shows in the latter. Reading past the end gives nil, but writing there is an index error.
    state->DoString("W.numbers = {5, 6.7} i = Item.new() i.places = W.numbers i.places[1] = 8 n[9] = 1");
    EXPECT_THAT(log, HasSubstr("index error"));
    EXPECT_THAT(*World::numbers, testing::ElementsAre(5, 8));
    // Setting W.names to nil drops the share of World alone; d keeps the dictionary, and the
    // refused assignment leaves the two numbers in place.
    state->DoString("W.names = nil W.numbers = d");
    EXPECT_THAT(log, HasSubstr("int[] expected, got dictionary of string"));
    EXPECT_EQ(Eval("W.names, d.b, W.numbers.Length"), "nil,y,2");
}

TEST_F(ObjectsTest, DictionariesAreMadeWalkedAndEmptiedLikeTables) {
    // The helper sorts its pairs because an unordered map promises no order. Lists are walked from
    // 0, so W.rooms[7][1] is the second name, and Bo gives way to Cy.
    state->DoString(
        "function all(list) local t = {} for key, value in list do t[#t + 1] = key .. '=' .. tostring(value) end"
        "  table.sort(t) return table.concat(t, ' ') end"
        " W.names = {a = 'x', b = 'y', c = 'z'} d = W.names d.b = nil"
        " W.rooms[7] = {'Ada', 'Bo'} W.rooms[9] = {} W.rooms[7][1] = 'Cy'");
    EXPECT_EQ(Eval("all(d), d.Count, all(W.rooms[7]), all(W.rooms[9]), W.rooms.Count"), "a=x c=z,2,0=Ada 1=Cy,,2");
    EXPECT_EQ(World::rooms[7]->at(1), "Cy");
    // Each step removes the key it stands on, so the walk must not depend on that entry still
    // being there.
    state->DoString("for key in d do d[key] = nil end W.rooms = {}");
    EXPECT_TRUE(World::names->empty() && World::rooms.empty());
    EXPECT_EQ(log, "");
    for (const char* wrong : {"W.names = {5}", "W.names = {a = {}}", "d[1] = 'x'", "W.rooms = {a = {}}"}) {
        log.clear();
        state->DoString(wrong);
        EXPECT_THAT(log, HasSubstr("expected, got")) << wrong;
    }
}

TEST_F(ObjectsTest, ListsInsideObjectsAreTheirOwn) {
    // i is let go and collected while marks stays in use, so the list has to keep its Item alive.
    state->DoString(
        "i, a = W.Take(false), W.Find(1) marks = i.marks marks[0] = true i = nil collectgarbage()"
        " a:Hit(5) wounds = a.wounds wounds[0] = 6 W.numbers = wounds");
    EXPECT_EQ(Eval("marks[0], marks[1], marks[2], #marks, a.wounds[0], a.wounds == wounds"), "true,true,nil,2,6,true");
    EXPECT_THAT(*World::numbers, testing::ElementsAre(6));
    engine::DestroyImmediate(World::actor);
    // The actor is held weakly, so its wounds end with it and read as an empty list: Sum gives 0,
    // not the -1 of a null list. marks still has its two flags.
    EXPECT_EQ(Eval("#wounds, wounds[0], W.Sum(wounds), #marks"), "0,nil,0,2");
    EXPECT_EQ(log, "");
}

TEST_F(ObjectsTest, WhatNobodyBindsIsHandedOn) {
    // Admit(nil) gives out s_ticket; passing that back in returns the same object, so an unbound
    // type keeps its identity through the script.
    EXPECT_EQ(Eval("W.Admit(W.Admit(nil)) == W.Admit(nil), W.Admit(nil) ~= nil"), "true,true");
    World::guest = std::make_shared<Guest>();
    state->DoString("guest = W.guest");
    EXPECT_EQ(Eval("W.IsIn(guest)"), "true");
    // With kHeldWeakly the script's guest is no owner: this reset ends the record, which then
    // passes as null.
    World::guest.reset();
    EXPECT_EQ(Eval("W.IsIn(guest), W.guest"), "false,nil");
}

TEST_F(ObjectsTest, FunctionsBecomeDelegatesThatCanBeFoundAgain) {
    state->DoString(
        "function twice(n, text) said = text return 2 * n end"
        " function bad() error('lost') end"
        " W.AddClick(twice) W.AddClick(bad) W.AddClick(nil) W.AddClick(function() return 'x' end)");
    ASSERT_EQ(World::clicks.size(), 4u);
    EXPECT_EQ(World::clicks[0](21, "hello"), 42);
    EXPECT_EQ(Eval("said"), "hello");
    // A delegate has to return something after a script error: the message is logged and the
    // result is 0, as with the text 'x' that is no number.
    EXPECT_EQ(World::clicks[1](1, ""), 0);
    EXPECT_THAT(log, HasSubstr("lost"));
    EXPECT_FALSE(World::clicks[2]);
    EXPECT_EQ(World::clicks[3](1, ""), 0);
    EXPECT_THAT(log, HasSubstr("number expected, got string"));
    state->DoString("W.RemoveClick(twice)");
    EXPECT_EQ(World::clicks.size(), 3u);
    state.reset();
    // twice was removed, so this is bad; with its state gone the call gives 0.
    EXPECT_EQ(World::clicks[0](1, ""), 0);
}

TEST_F(ObjectsTest, PlainStructsNeedNoDescription) {
    // The assignment replaces the whole vector, so y falls from 2 to 0.
    state->DoString("p = W.Touch(5) p.place = {x = 7} all = W.TouchAll(p)");
    EXPECT_EQ(Eval("p.id, p:Double(), p.place.x, p.place.y, all[0] == p, all[1], all[2].id, #all, all"),
              "5,10,7,0,true,nil,2,3,objectTest.Pick[]");
    EXPECT_EQ(Eval("objectTest.Pick.new().id, objectTest.Pick.id"), "0,nil");
    EXPECT_EQ(log, "");
}

TEST_F(ObjectsTest, MissingBasesAreMadeAtOnce) {
    // Answer is found through the base, while Take is looked up in Later and isn't there, as
    // inheritance goes one way.
    EXPECT_EQ(Eval("W.Answer(), objectTest.Later.Answer(), W.Take == objectTest.Later.Take"), "42,42,false");
}

}  // namespace
}  // namespace script
