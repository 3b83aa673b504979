/*
 * Checks how handlers are registered and dispatched when they change the list or throw while it is
 * being walked. Each handler appends its name and the argument to one string, so a single
 * comparison proves who was called, how often and in which order.
 */
#include <gtest/gtest.h>

#include "core/objects/EventNotifier.h"
#include "engine/log/Error.h"

namespace core {
namespace {

TEST(EventNotifier, CallsHandlersOnceAndInOrder) {
    EventNotifier notifier(false, 6);
    std::string calls;
    auto handler = [&calls](const char* name) {
        return EventHandler([&calls, name](const engine::Value& argument) { calls += name + argument.AsText() + " "; });
    };
    EventHandler a = handler("a"), b = handler("b"), c = handler("c"), late = handler("late");
    EventHandler once, adding, failing = [](const engine::Value&) { throw engine::Error("on purpose"); };
    once = [&](const engine::Value&) {
        calls += "once ";
        notifier.RemoveEventHandler("event", once);
    };
    adding = [&](const engine::Value&) { notifier.AddEventHandler("event", late); };

    notifier.DispatchEvent("event", "0");
    EXPECT_FALSE(notifier.HasEventHandler("event"));
    // The second a is ignored as a duplicate. In the first round, once removes itself without
    // making b be skipped, failing doesn't stop the rest, and late, added on the way, is still
    // called at the end.
    for (const EventHandler& added : {a, once, b, a, failing, adding, c}) notifier.AddEventHandler("event", added);
    notifier.DispatchEvent("event", "1");
    notifier.RemoveEventHandler("event", b);
    notifier.DispatchEvent("event", "2");
    notifier.DispatchEvent("other", "3");
    EXPECT_EQ(calls, "a1 once b1 c1 late1 a2 c2 late2 ");

    notifier.RemoveAllEventHandlers("event");
    notifier.DispatchEvent("event", "4");
    // Removing the handlers leaves the event itself known, unlike one that was merely dispatched.
    EXPECT_TRUE(notifier.HasEventHandler("event"));
    EXPECT_EQ(calls, "a1 once b1 c1 late1 a2 c2 late2 ");
}

}  // namespace
}  // namespace core
