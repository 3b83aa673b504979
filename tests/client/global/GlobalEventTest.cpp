/*
 * Checks that an event reaches the handlers added in C++ first and the scripts second, once each.
 * Both sides append to `heard`, so the one list proves the order as well as the values.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/Fakes.h"
#include "client/global/GlobalEvent.h"

namespace client {
namespace {

// A value that is neither none, bool nor text is read as an integer, so no other kind may be
// passed.
std::string Text(const engine::Value& value) {
    if (value.IsNone()) return "";
    return value.IsBool()   ? value.AsBool() ? "True" : "False"
           : value.IsText() ? value.AsText()
                            : std::to_string(value.AsInteger());
}

TEST(GlobalEvent, ReachesHandlersAndThenTheScriptsOnce) {
    std::vector<std::string> heard;
    FakeScripts scripts;
    scripts.onEvent = [&](const std::string& name, const engine::Value& value) {
        heard.push_back("script " + name + Text(value));
    };
    GlobalEventManager manager;
    manager.AddEventHandler("E", [&](const engine::Value& value) { heard.push_back("handler " + Text(value)); });
    // The handler gets the 5, but the scripts hear of this event without a value; the RaiseEvent
    // calls hand it to both.
    manager.DispatchEvent("E", 5);
    manager.RaiseEventBool("E", true);
    manager.RaiseEventInt("E", -7);
    manager.RaiseEventString("E", "text");
    // No handler was added for this name, and the scripts are still told.
    manager.RaiseEventBool(GlobalEventName::SocketLost, false);
    EXPECT_THAT(heard, testing::ElementsAre("handler 5", "script E", "handler True", "script ETrue", "handler -7",
                                            "script E-7", "handler text", "script Etext", "script SocketLostFalse"));
}

}  // namespace
}  // namespace client
