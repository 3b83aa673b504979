/*
 * Tests the parts behind the log and performance panels: the console's memory of messages, the
 * ring buffers, the averages of frame costs and the text for a playing time. The console is
 * static, so its fixture switches it on before each test and afterwards clears it and shows the
 * hidden channel again. Messages are handed directly to OnLogMessage, and the tests read back what
 * would be shown.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/scene/Node.h"
#include "tools/panels/ArrayTrackHook.h"
#include "tools/panels/LogConsole.h"
#include "tools/panels/PerformanceText.h"

namespace tools {
namespace {

using engine::LogType;
using testing::ElementsAre;

class Console : public testing::Test {
protected:
    Console() { LogConsole::EnableLog = true; }
    ~Console() override {
        LogConsole::EnableLog = false;
        LogConsole::Channel(LogConsole::kLog).isShown = true;
        LogConsole::Clear();
    }
    static void Tell(LogType type, const std::string& text) { LogConsole::OnLogMessage({type, text, ""}); }
    static std::vector<std::string> Shown() {
        std::vector<std::string> texts;
        for (const auto& [kind, entry] : LogConsole::ShownEntries()) texts.push_back(entry->message);
        return texts;
    }
};

TEST_F(Console, KeepsTheLatestOfEachKindInTheirOrder) {
    Tell(LogType::Error, "first error");
    for (int i = 0; i < 201; ++i) Tell(LogType::Info, "line " + std::to_string(i));
    Tell(LogType::Warning, "warning");
    Tell(LogType::Exception, "last error");
    const std::vector<std::string> all = Shown();
    ASSERT_EQ(all.size(), 203);
    EXPECT_EQ(all[0], "first error");
    EXPECT_EQ(all[1], "line 1") << "there is room for 200";
    EXPECT_EQ(all[201], "warning");
    // Hiding a channel only filters the view, and the other kinds keep their order.
    LogConsole::Channel(LogConsole::kLog).isShown = false;
    EXPECT_THAT(Shown(), ElementsAre("first error", "warning", "last error"));
    // Switching the console off stops new messages but keeps those it has.
    LogConsole::EnableLog = false;
    Tell(LogType::Warning, "unheard");
    EXPECT_THAT(Shown(), ElementsAre("first error", "warning", "last error"));
}

TEST(Buffers, KeepTheirOrderWhileTheyGrowAndTurn) {
    DynamicCircularBuffer<int> buffer(4);
    int last = 0, first = 1;
    const auto add = [&](int count) {
        for (int i = 0; i < count; ++i) buffer.AddReturnCache() = ++last;
    };
    // Each round adds 7 and removes 5, so 2, 4, 6 and then 8 values remain, which outgrows the
    // initial 4 while the start moves along. At the end the buffer holds 21 to 28.
    for (int round = 0; round < 4; ++round) {
        add(7);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(*buffer.RemoveFirst(), first++);
    }
    ASSERT_EQ(buffer.Count(), 8);
    for (std::size_t i = 0; i < 8; ++i) EXPECT_EQ(*buffer[i], first + static_cast<int>(i));
    EXPECT_EQ(*buffer.RemoveLast(), last);

    const std::size_t capacity = buffer.Capacity();
    // The address identifies the slot. Getting the same one after RemoveLast proves that neither a
    // new object nor more capacity was needed.
    const int* const next = &buffer.AddReturnCache();
    buffer.RemoveLast();
    EXPECT_EQ(&buffer.AddReturnCache(), next) << "what was taken out is used again";
    EXPECT_EQ(buffer.Capacity(), capacity);

    // This one doesn't grow: after 1 to 5 the oldest two are overwritten, and 3, 4, 5 remain with
    // the oldest at index 0.
    CircularBuffer<int> latest(3);
    for (int i = 1; i <= 5; ++i) latest.Add(i);
    EXPECT_EQ(latest.Count(), 3);
    EXPECT_EQ(latest[0], 3);
    EXPECT_EQ(latest[2], 5);
}

TEST(FrameMeter, ReadsTheMeanOfTheFramesSinceTheLastTime) {
    FrameMeter meter;
    // The frames cost 2 and 6, then 6 and 10, which gives means of 4 and 8. If Read didn't start
    // afresh, the second mean would be 6.
    for (int calls : {4, 8}) {
        for (int change : {-2, 2}) meter.Count({.drawCalls = calls + change});
        meter.Read();
        EXPECT_EQ(meter.Costs().drawCalls, calls);
    }
}

TEST(PlayTime, HasAllItsUnits) {
    const std::pair<int, const char*> cases[] = {
        {59, "59秒"}, {60, "1分0秒"}, {3725, "1小时2分5秒"}, {86400 + 3661, "1天1小时1分1秒"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(DescribePlayTime(seconds), text);
}

TEST(EngineObjectTest, ADestroyedObjectWasSet) {
    const engine::Handle<engine::Object> object = engine::Create<engine::Node>();
    engine::DestroyImmediate(object);
    // IsNull tells whether a reference was ever set, not whether its object still lives, so a
    // destroyed object doesn't count as null.
    EXPECT_FALSE(EngineObjectTest::IsNull(object));
    EXPECT_FALSE(EngineObjectTest::IsNotNull(nullptr));
}

}  // namespace
}  // namespace tools
