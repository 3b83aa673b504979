/*
 * Follows a label's style from the key that names the label, through a stored table, to the label
 * on the screen. A key is made of the label's path and text, and its hash is what a table is
 * searched by. Styles are put on labels that were marked before they became active, and Capture
 * reads a style back from a label for comparison. The tables in LabelStyleUtil outlive a test, so
 * the fixture empties them at its end. The last tests cover LabelLocalization, which keeps a
 * label's first text and reacts to a change of language.
 */
#include <filesystem>

#include "core/language/Localization.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "engine/text/Font.h"
#include "resource/template/LanguageMarks.h"
#include "ui/Interface.h"
#include "ui/font/UIFont.h"
#include "ui/label/UILabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/style/LabelLocalization.h"
#include "ui/style/LabelStyleUtil.h"
#include "ui/style/Types.h"
#include "ui/style/UILabelMark.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

class StyleTest : public Interface {
protected:
    StyleTest() { RegisterStyleTypes(); }
    ~StyleTest() override { LabelStyleUtil::InitData(nullptr); }

    // The hash has to come from the path, as tables are searched by it and two paths with one hash
    // are refused. The style object already exists when the entry is made; only some of its fields
    // are changed here.
    static UILabelStyleSysData::Entry MakeEntry(const std::string& path) {
        auto entry = std::make_shared<UILabelStyleMainData>();
        entry->m_objPath = path;
        entry->m_hashID = LabelStyleUtil::HashKey(path);
        entry->m_styleInfo->fontSize = 33;
        entry->m_styleInfo->effectDistance = {2, 3};
        entry->m_styleInfo->overflowMethod = LabelOverflow::eClampContent;
        entry->m_styleInfo->EffectGradientColorDown = {0.5f, 0, 1, 1};
        return entry;
    }
    // Names the fields in which two styles differ, in the order in which CollectDiffs reports
    // them. An empty list means that they are equal.
    static std::vector<std::string> Diffs(const UILabelStylePropData& a, const UILabelStylePropData& b) {
        std::vector<LabelStyleDiff> diffs;
        a.CollectDiffs(&b, diffs);
        std::vector<std::string> names;
        for (const LabelStyleDiff& diff : diffs) names.push_back(diff.name);
        return names;
    }
};

TEST_F(StyleTest, HashesAsStoredNumbersDo) {
    EXPECT_EQ(LabelStyleUtil::HashKey(""), 0);
    EXPECT_EQ(LabelStyleUtil::HashKey("a"), 97);
    // Each step multiplies by 31 and adds the next character: 97 * 31 + 98 = 3105, then 3105 * 31
    // + 99 = 96354.
    EXPECT_EQ(LabelStyleUtil::HashKey("abc"), 96354);
    // The character counts as one unit of UTF-16, not as its three bytes in UTF-8.
    EXPECT_EQ(LabelStyleUtil::HashKey("中"), 0x4E2D);
    EXPECT_LT(LabelStyleUtil::HashKey("mainpanel.Bg.Title_Hello there"), 0x7fffffff);
}

TEST_F(StyleTest, KeepsATableInBothForms) {
    UILabelStyleSysData table;
    auto entry = MakeEntry("a.b");
    table.m_allLabelListDatas = {entry, MakeEntry("a.c")};
    // Entries were put into the list directly, so the map from hash to entry has to be filled from
    // it.
    table.SyncMapFromList();
    core::QelmarStream out;
    table.WriteData(out);
    // Four bytes, then 303 for each entry, 610 in all. A field added to or removed from the stored
    // form changes this number.
    EXPECT_EQ(out.Length(), 4u + 2 * 303);
    core::QelmarStream in(*out.DetachMemoryStream());
    auto read = LabelStyleUtil::ReadStyles(in);
    ASSERT_NE(read->Find(entry->m_hashID), nullptr);
    EXPECT_EQ(Diffs(*entry->m_styleInfo, *read->Find(entry->m_hashID)->m_styleInfo), std::vector<std::string>());

    LabelStyleUtil::SaveStylesToFile(table, "styles/en.json", false);
    auto loaded = LabelStyleUtil::LoadStylesFromFile("styles/en.json");
    ASSERT_NE(loaded->Find(entry->m_hashID), nullptr);
    EXPECT_EQ(loaded->Find(entry->m_hashID)->m_objPath, "a.b");
    EXPECT_EQ(Diffs(*entry->m_styleInfo, *loaded->Find(entry->m_hashID)->m_styleInfo), std::vector<std::string>());
    // The loaded table has its own copies, so changing the entry here makes exactly these two
    // fields differ.
    entry->m_styleInfo->color = kRed;
    entry->m_styleInfo->fontSize = 1;
    EXPECT_EQ(Diffs(*entry->m_styleInfo, *loaded->Find(entry->m_hashID)->m_styleInfo),
              (std::vector<std::string>{"fontSize", "color"}));
    // A missing file gives an empty table, not a null pointer.
    EXPECT_TRUE(LabelStyleUtil::LoadStylesFromFile("nowhere")->m_allLabelDatas.empty());
}

TEST_F(StyleTest, RefusesStylesThatWouldHitAnotherLabel) {
    auto entry = MakeEntry("a.b");
    EXPECT_TRUE(LabelStyleUtil::CanWriteStyle(*entry) && LabelStyleUtil::AddOrReplaceStyle(entry));
    auto other = MakeEntry("a.c");
    // Another path with the same hash: stored, it would take the place of the first label's style.
    // The same path with the same hash may replace its entry, as the last line shows.
    other->m_hashID = entry->m_hashID;
    EXPECT_FALSE(LabelStyleUtil::CanWriteStyle(*other));
    EXPECT_FALSE(LabelStyleUtil::AddOrReplaceStyle(other));
    EXPECT_TRUE(LabelStyleUtil::AddOrReplaceStyle(MakeEntry("a.b")));
}

/// A template's label is marked, and the language's style is on it when it shows.
TEST_F(StyleTest, GivesEachLabelTheStyleOfItsPlace) {
    LabelStyleUtil::AddOrReplaceStyle(MakeEntry("mainpanel.Bg.Title_Hello"));
    engine::Node* top = AddNode("MainPanel", panel->GetTransform());
    // Keeps the label inactive until it has its text and its mark. The style is put on when the
    // tree becomes active, so a mark made later would miss that moment.
    top->SetActive(false);
    engine::Node* title = AddNode("Title", AddNode("Bg", top->GetTransform())->GetTransform());
    UILabel* label = title->AddComponent<UILabel>();
    label->SetTrueTypeFont(engine::Font::Default());
    label->SetText("Hello");
    core::Ask<resource::LanguageMarks>().MarkLabels(*top);
    top->SetActive(true);
    engine::Frame::Run();
    EXPECT_TRUE(title->GetComponent<UILabelMark>()->StyleEnable());
    EXPECT_EQ(label->fontSize(), 33);
    EXPECT_EQ(label->overflowMethod(), LabelOverflow::eClampContent);
    EXPECT_EQ(title->GetComponent<LabelLocalization>()->PrefabText(), "Hello");

    // Recorded again, it is the same style but for what the label doesn't have.
    UILabelStylePropData captured;
    captured.Capture(title->GetTransform());
    EXPECT_EQ(Diffs(captured, *MakeEntry("")->m_styleInfo), std::vector<std::string>{"EffectGradientColorDown"});

    auto* wrapped = AddNode("wrapped", panel->GetTransform())->AddComponent<UIFont>();
    wrapped->SetDynamicFont(engine::Font::Default());
    label->SetBitmapFont(wrapped);
    // The label now has a UIFont that wraps a dynamic font. The style records the font inside, not
    // the wrapper.
    captured.Capture(title->GetTransform());
    EXPECT_TRUE(captured.mTrueFont);
    EXPECT_EQ(captured.mFontName, engine::Font::Default()->name) << "by which the style finds it again";

    std::string key;
    // Without a root to stop at, the path goes up to the topmost node and keeps the names' case.
    // The text follows after an underscore.
    LabelStyleUtil::BuildLabelKey(*label, nullptr, key);
    EXPECT_EQ(key, "root.root.panel.MainPanel.Bg.Title_Hello");
}

TEST_F(StyleTest, PutsLabelsWhereTheyWereRecorded) {
    auto* label = AddNode("title", panel->GetTransform())->AddComponent<UILabel>();
    UILabelStylePropData style;
    style.mPos = {10, 20, 0};
    style.pivot = Pivot::eLeft;
    // Position and pivot are set in one call. A change of pivot must not leave the label anywhere
    // but at the recorded position.
    style.Apply(label->GetTransform());
    EXPECT_EQ(label->GetTransform().LocalPosition(), style.mPos);
}

TEST_F(StyleTest, LabelsFollowANewLanguage) {
    for (const bool isAuthored : {true, false}) {
        engine::Node* node = AddNode("title", panel->GetTransform());
        node->SetActive(false);
        auto* label = node->AddComponent<UILabel>();
        auto* localization = node->AddComponent<LabelLocalization>();
        localization->key = "Hello";
        if (isAuthored) localization->label = label;
        label->SetText("Salut");
        node->SetActive(true);
        // The text from before activation is kept, even though the label may show another one
        // later.
        EXPECT_EQ(localization->PrefabText(), "Salut");
        root->Broadcast("OnLocalize");
        // The component that was given its label writes the text for its key, here "Hello" itself.
        // The one without leaves the label alone.
        EXPECT_EQ(label->text(), isAuthored ? "Hello" : "Salut");
    }
}

TEST_F(StyleTest, UnescapesLineEndsOnce) {
    // Only a single backslash before an n becomes a line end. A doubled backslash stays doubled
    // and protects its n, while an unknown pair and a backslash at the very end stay as they are.
    EXPECT_EQ(LabelLocalization::UnescapeLineEnds("a\\nb\\\\nc\\d\\"), "a\nb\\\\nc\\d\\");
}

}  // namespace
}  // namespace ui
