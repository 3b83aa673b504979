#pragma once

#include <gmock/gmock.h>

#include "script/binder/ScriptFixture.h"

namespace bindings {

/// A call, its results as Lua writes them, and what has to stand in the log. Nothing may where that is empty.
struct ScriptCase {
    const char *call, *result, *logged = "";
};

class BindingsFixture : public script::ScriptFixture {
protected:
    void Bind(std::initializer_list<void (*)(script::Binder&)> binds) {
        script::Binder binder;
        for (auto bind : binds) bind(binder);
        state->AddClasses();
    }
    void Check(std::initializer_list<ScriptCase> cases) {
        for (const auto& [call, result, logged] : cases) {
            EXPECT_EQ(Eval(call), result) << call;
            EXPECT_THAT(log, testing::HasSubstr(logged)) << call;
            EXPECT_EQ(log.empty(), !*logged) << call << ": " << log;
        }
    }
};

}  // namespace bindings
