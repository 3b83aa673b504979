#include <gtest/gtest.h>

#include "core/language/LanguageManager.h"
#include "engine/host/Preferences.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "ui/base/ByteLineReader.h"
#include "ui/base/FontRegistry.h"
#include "ui/base/Localization.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/Types.h"
#include "ui/base/UIBufferCache.h"
#include "ui/base/UIEnums.h"
#include "ui/base/WidgetState.h"

namespace ui {
namespace {

using Row = std::vector<std::string>;

TEST(UIEnums, NumbersBecomeMembers) {
    EXPECT_EQ(ClipModeUtil::FromInt(2), ClipMode::eNone);
    EXPECT_EQ(ClipModeUtil::FromInt(4), ClipMode::eConstrainButDontClip);
    EXPECT_EQ(SpriteTypeUtil::FromInt(6), SpriteType::eMirrorSliced);
    EXPECT_EQ(SpriteTypeUtil::FromInt(-1), SpriteType::eSimple);
    EXPECT_EQ(PlayDirectionUtil::FromInt(-1), PlayDirection::eReverse);
    EXPECT_EQ(PlayDirectionUtil::FromInt(2), PlayDirection::eToggle);
    EXPECT_EQ(DisableConditionUtil::FromInt(2), DisableCondition::eDisableAfterForward);
    EXPECT_EQ(TextModifierUtil::FromInt(255), TextModifier::eCustom);
    RegisterBaseTypes();
    const engine::Type* type = engine::Type::Find("Tessark.CommonSystem.UICommon.UIEnum.ClipMode");
    ASSERT_TRUE(type);
    EXPECT_STREQ(type->members[2].first, "eSoftClip");
    EXPECT_EQ(type->members[2].second, 3);
}

TEST(CallbackIds, EndWithTheirNodes) {
    CallbackIds ids;
    engine::Node* lamp = engine::Create<engine::Node>("lamp");
    ids.Set(*lamp, 7);
    EXPECT_EQ(StreamDataBehaviour::TakeUserID(ids, *lamp), 7);
    for (int i = 0; i < 1000; ++i) {
        engine::Node* node = engine::Create<engine::Node>("row");
        ids.Set(*node, i);
        engine::DestroyImmediate(node);
    }
    EXPECT_LT(ids.Count(), 200);
    EXPECT_EQ(ids.Find(*lamp), 7);
    ids.Remove(*lamp);
    EXPECT_EQ(StreamDataBehaviour::TakeUserID(ids, *lamp), 0);
    engine::Frame::Clear();
}

TEST(UIBufferCache, GivesRoomyListsAgain) {
    using Node = UICachePriorityListNode<int>;
    std::shared_ptr<Node> list = Node::CreateFirst();
    EXPECT_FALSE(Node::Seach(*list, 0));
    for (int capacity : {16, 36, 64}) Node::StackFor(*list, capacity).push_back(capacity);
    EXPECT_EQ(Node::Seach(*list, 10)->back(), 36);  // in the order of the stacks
    EXPECT_EQ(Node::Seach(*list, 37)->back(), 64);
    EXPECT_FALSE(Node::Seach(*list, 65));

    std::vector<engine::Vector2> points(100);
    const engine::Vector2* storage = points.data();
    UIBufferCache::Return(points);
    EXPECT_TRUE(points.empty());
    UIBufferCache::Take(points, 50);
    EXPECT_EQ(points.data(), storage);
    std::vector<engine::Vector2> large(5000);
    UIBufferCache::Return(large);
    UIBufferCache::Take(large, 4500);
    EXPECT_EQ(large.capacity(), 4500u);
}

TEST(WidgetStateSet, FindsTheStateForASize) {
    WidgetStateSet set;
    EXPECT_FALSE(set.FindState(1));
    set.Add({.key = 10, .size = 1, .fontSize = 12});
    set.Add({.key = 20, .size = 3, .interpolate = false});
    set.Add({.key = 30, .size = 9});
    EXPECT_EQ(set.FindState(5)->size, 1);
    EXPECT_EQ(set.FindState(15)->size, 2);
    EXPECT_EQ(set.FindState(15)->fontSize, 12);
    EXPECT_EQ(set.FindState(25)->size, 3);
    EXPECT_EQ(set.FindState(99)->size, 9);
}

TEST(ByteLineReader, ReadsTablesAndRows) {
    std::map<std::string, std::string> table =
        ByteLineReader("// lamps\r\n\tred = 1\r\nblue=a=b\\nc\r\nnothing\r\nempty=\n").ReadKeyValueTable();
    EXPECT_EQ(table, (std::map<std::string, std::string>{{"red", "1"}, {"blue", "a=b\nc"}}));

    struct Case {
        const char* text;
        std::vector<Row> rows;
    };
    const Case cases[] = {
        {"a,b\nc,,d,\n", {{"a", "b"}, {"c", "", "d"}}},
        {"\"a,\"\"b\"\"\",c\n", {{"a,\"b\"", "c"}}},
        {"\"two\nlines\",x\ny\n", {{"two\nlines", "x"}, {"y"}}},
        {"x,\"open\nuntil the end", {}},
        {"x,\"\ny", {{"x"}, {"y"}}},
    };
    for (const Case& c : cases) {
        ByteLineReader reader(c.text);
        std::vector<Row> rows;
        while (std::optional<Row> row = reader.ReadCsvRow()) rows.push_back(*row);
        EXPECT_EQ(rows, c.rows) << c.text;
    }
}

TEST(Localization, FindsTextsInTheChosenLanguage) {
    engine::Preferences::SetText("Language", "中文");
    int told = 0;
    Localization::onLocalize = [&told] { ++told; };
    ASSERT_TRUE(Localization::LoadCsv("KEY,English,中文\nlamp,Lamp,灯\nbell,Bell,\n"));
    EXPECT_EQ(Localization::language(), "中文");
    EXPECT_EQ(Localization::Get("lamp"), "灯");
    EXPECT_EQ(Localization::Get("bell"), "Bell");  // not translated yet
    EXPECT_EQ(Localization::Get("door"), "door");
    EXPECT_FALSE(Localization::SelectLanguage("Klingon"));
    EXPECT_EQ(Localization::Get("lamp"), "灯");
    EXPECT_TRUE(Localization::SelectLanguage("English"));
    EXPECT_EQ(Localization::Get("lamp"), "Lamp");
    EXPECT_EQ(told, 2);
    EXPECT_TRUE(Localization::LoadCsv("KEY,Deutsch\nlamp,Lampe\n", true));
    EXPECT_TRUE(Localization::SelectLanguage("Deutsch"));
    EXPECT_EQ(Localization::Get("lamp"), "Lampe");
    EXPECT_EQ(Localization::Get("bell"), "Bell");
    Localization::SetReplacement("lamp", "Leuchte");
    EXPECT_EQ(Localization::Get("lamp"), "Leuchte");
    Localization::SetReplacement("lamp", "");
    Localization::Set("Latin", {{"lamp", "lucerna"}});
    EXPECT_EQ(Localization::knownLanguages(), Row{"Latin"});
    EXPECT_EQ(Localization::Get("lamp"), "lucerna");
    Localization::onLocalize = nullptr;
}

TEST(FontRegistry, FindsFontsByNameAndSize) {
    FontRegistry registry;
    engine::Font *small = engine::Create<engine::Font>(), *any = engine::Create<engine::Font>();
    registry.AddFont("Arial", 20, small, nullptr);
    registry.AddFont("Song", 0, any, nullptr);
    EXPECT_EQ(registry.GetFont("ARIAL", 20), small);
    EXPECT_EQ(registry.GetFont("arial", 22), nullptr);
    EXPECT_EQ(registry.GetFont("song", 31), any);
    registry.InitSingleton();
    EXPECT_EQ(core::LanguageManager::FindFont("song", 12), engine::AnyHandle(any));
    registry.UnInitSingleton();
    EXPECT_FALSE(core::LanguageManager::FindFont("song", 12));
    registry.RemoveFont("Arial");
    EXPECT_EQ(registry.GetFont("arial", 20), small);
    registry.RemoveFont("arial");
    EXPECT_EQ(registry.GetFont("arial", 20), nullptr);
    EXPECT_FALSE(registry.LoadFont("Arial", {}));
    engine::Frame::Clear();
}

}  // namespace
}  // namespace ui
