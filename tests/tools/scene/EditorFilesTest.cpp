/*
 * Checks helpers of the scene editor tools, each by itself: templates that cut values out of a
 * text, a sample record read from fields, the search for files below the data folder, and a
 * component that shows its children in turn. The tests share no fixture, so those that change
 * global state, such as the data folder or the clock, put it back at their end.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "tools/scene/EditorFiles.h"
#include "tools/scene/EffectMake.h"

namespace tools {
namespace {

using testing::ElementsAre;

TEST(EditorFiles, TemplatesFindTheirPieces) {
    struct Case {
        const char *form, *input;
        std::vector<const char*> values;
        bool matches = true;
    };
    // A match may start in the middle of the input: "b: a1b2" fits from its "a" on. A slot ends at
    // the first place where the text after it comes, so "12.5." gives 12, and a slot at the end
    // takes the rest. Without slots the result is an empty list, not a failure. Forms that begin
    // with a slot, leave one open, close one too many or nest them don't match.
    const Case cases[] = {{"a{-x-}b{-y-}", "b: a1b2", {"1", "2"}},
                          {"at {-x-}.", "now at 12.5.", {"12"}},
                          {"plain", "anything", {}},
                          {"a{-x-}b", "a1", {}, false},
                          {"{-a-}x{-b-}", "1x2", {}, false},
                          {"a{-x", "a1", {}, false},
                          {"a-}", "a1", {}, false},
                          {"a{-x{-y-}-}", "a1", {}, false}};
    for (const Case& it : cases) {
        SCOPED_TRACE(it.form);
        const auto slots = ParseTemplate(it.form, it.input);
        ASSERT_EQ(slots.has_value(), it.matches);
        if (!slots) continue;
        ASSERT_EQ(slots->size(), it.values.size());
        for (std::size_t i = 0; i < slots->size(); ++i) EXPECT_EQ((*slots)[i].Value, it.values[i]);
    }
}

TEST(EditorFiles, ABrokenSampleChangesNothing) {
    EditorSampleRecord sample;
    std::vector<std::string> fields = {"7", "buoy", "1", "2", "3", "4", "bell", "5", "6", "[8,9]", "end"};
    sample.Parse(fields);
    EXPECT_EQ(sample.name, "buoy");
    EXPECT_THAT(sample.list, ElementsAre(8, 9));
    fields[0] = "8";
    // Field 9 holds the list. As field 0 says 8 by now, an id that is still 7 proves that Parse
    // checks the list before it changes the record.
    for (const char* broken : {"", "x", "[1,x]"}) {
        fields[9] = broken;
        EXPECT_THROW(sample.Parse(fields), engine::ArgumentError) << broken;
        EXPECT_EQ(sample.id, 7);
    }
}

TEST(EditorFiles, ListsWhatLiesBelowAFolder) {
    const std::string folder = std::filesystem::absolute("data");
    // Files left by an earlier run would turn up in the search.
    std::filesystem::remove_all(folder);
    engine::Application::SetUp({.dataFolder = folder});
    // The third name contains ".prefab" but doesn't end with it, so it has to stay out. Results
    // name the data folder "Assets" and include the folders below; a folder that doesn't exist
    // gives an empty list.
    for (const char* file : {"skill/b.prefab", "skill/fire/a.prefab", "skill/a.prefab.meta"}) {
        std::filesystem::create_directories(std::filesystem::path(folder + "/" + file).parent_path());
        engine::File::Write(folder + "/" + file, std::string_view("x"));
    }
    EXPECT_THAT(EffectMakeHelper::FindFiles("skill", ".prefab", true),
                ElementsAre("Assets/skill/b.prefab", "Assets/skill/fire/a.prefab"));
    EXPECT_THAT(EffectMakeHelper::FindFiles("nowhere", ".prefab", true), testing::IsEmpty());
    engine::Application::SetUp({});
}

TEST(TskShow, ShowsOneChildAfterAnother) {
    double now = 0;
    engine::Time::SetClock([&] { return now; });
    engine::Frame::Run();
    auto* parent = engine::Create<engine::Node>("buoys");
    for (const char* name : {"A", "B", "C"})
        engine::Create<engine::Node>(name)->GetTransform().SetParent(&parent->GetTransform());
    parent->AddComponent<TskShow>();
    std::string shown;
    // 24 turns of a quarter of a second make six seconds, and four signs make one. The parent
    // shows nothing for a second, then A, B and C for a second each, then nothing again before A
    // returns.
    for (int i = 0; i < 24; ++i) {
        engine::Frame::Run();
        now += 0.25;
        // The dash stays when no child is active.
        shown += '-';
        for (const engine::Transform* child : parent->GetTransform().Children())
            if (child->GetNode().ActiveSelf()) shown.back() = child->Name()[0];
    }
    EXPECT_EQ(shown, "----AAAABBBBCCCC----AAAA");
    engine::Frame::Clear();
    // The clock refers to the local `now`, so it must go before the test returns.
    engine::Time::SetClock({});
}

}  // namespace
}  // namespace tools
