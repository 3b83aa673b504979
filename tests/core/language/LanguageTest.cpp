/*
 * Follows a language from its configuration to its texts: the list of the build configuration, the
 * choice by device, the font table, the dictionary stream and the loader that fetches fonts and
 * dictionary. The fixture collects log output, and TakeLog hands it over and empties it, so an
 * expectation sees only what was logged since the last call. Localization is one shared instance,
 * so its texts and its ReadLabelStyles hook outlive a test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/language/LanguageLoader.h"
#include "core/language/LanguageManager.h"
#include "core/language/Localization.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"

using namespace core;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

class Languages : public testing::Test {
protected:
    ~Languages() override { engine::Log::RemoveListener(listener_); }

    std::string TakeLog() { return std::exchange(log_, {}); }

    // Stands before listener_, whose callback writes here, and that before manager_, so messages
    // from the manager's construction are caught as well.
    std::string log_;
    int listener_ = engine::Log::AddListener([this](const auto& message) { log_ += message.text + "\n"; });
    LanguageManager manager_;
};

QelmarStream Reader(const QelmarStream& written) {
    return QelmarStream(Bytes(*written.GetMemoryStream()));
}

void WriteTexts(QelmarStream& stream, std::vector<std::pair<std::string, std::string>> texts) {
    stream.WriteInt(static_cast<int>(texts.size()));
    for (const auto& [key, text] : texts) {
        stream.WriteString(key);
        stream.WriteString(text);
    }
}

// After the first number come two lists of texts, then the count of images and, for each, its name
// and a list of keys with their styles. 商店 occurs twice and its first text wins; Inn has no text
// and is shown as its key.
QelmarStream Dictionary() {
    QelmarStream stream;
    stream.WriteInt(7);
    WriteTexts(stream, {{"商店", "Shop"}, {"商店", "Store"}});
    WriteTexts(stream, {{"bag", "Rucksack"}});
    stream.WriteInt(1);
    stream.WriteString("atlas-sign");
    WriteTexts(stream, {{"商店", R"({"fontSize": 32, "position": {"x": 1.5, "y": 2, "z": 0}})"}, {"Inn", ""}});
    stream.WriteInt(42);  // the next reader's
    return stream;
}

}  // namespace

TEST_F(Languages, ListOfTheBuildConfiguration) {
    struct {
        const char* list;
        std::vector<std::pair<std::string, std::string>> languages;
        const char* logged;
    } cases[] = {
        {"english|English;spain|Español", {{"english", "English"}, {"spain", "Español"}}, ""},
        {"english|English;english|Again", {{"english", "English"}}, "语言配置错误！， 重复配置english\n"},
        {"english|English;spain", {{"english", "English"}}, "语言配置错误！english|English;spain\n"},
        {"a|b|c;english|English", {}, "语言配置错误！a|b|c;english|English\n"},
        {"", {}, "语言配置错误！\n"},
    };
    // Entries are read in order up to the first malformed one: "english|English;spain" keeps
    // english, while "a|b|c" in front leaves nothing. A repeated name is only logged, and its
    // first label stays.
    for (const auto& row : cases) {
        LanguageManager manager;
        manager.ParseLanguageList(row.list);
        EXPECT_EQ(manager.GetLanguageList(), row.languages) << row.list;
        EXPECT_EQ(TakeLog(), row.logged);
    }
}

TEST_F(Languages, FollowTheDeviceWhereNoneIsSet) {
    struct {
        const char *device, *set, *chosen;
    } cases[] = {
        {"es_ES.UTF-8", "", "spain"},      {"zh_CN.UTF-8", "", "english"},      {"fr_FR.UTF-8", "", "english"},
        {"es_ES.UTF-8", "korea", "korea"}, {"es_ES.UTF-8", "latin", "english"},
    };
    // A set language wins if the list has it. latin is not listed and ends at english, even though
    // the device would give spain. Device languages missing from the list end at english too.
    for (const auto& row : cases) {
        setenv("LC_ALL", row.device, 1);
        LanguageManager manager;
        manager.ParseLanguageList("english|English;spain|Español;korea|한국어");
        manager.SetLanguage(row.set);
        EXPECT_EQ(manager.GetSystemLanguage(), row.chosen) << row.device << row.set;
    }
    EXPECT_THAT(TakeLog(), HasSubstr("don't support language latin, use englishinstead"));
}

TEST_F(Languages, TableGivesEachItsFonts) {
    const std::vector<std::vector<std::string>> table = {
        {"english", "song;hei", "roman", "font_roman", "", "", "dic_english"},
        {"english", "other", "", "", "", "", ""},
        {"spain", "song", "latin", "font_latin", "extra", "font_extra", "dic_spain"},
    };
    // The first row names two old fonts but one new one. It is logged and still kept, so song
    // becomes roman and hei stays. The second row repeats english and is dropped, so song does not
    // become other.
    manager_.SetLanguageEntries(LanguageManager::ParseLanguageTable(3, [&](int row, int column) {
        return table[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)];
    }));
    EXPECT_EQ(TakeLog(),
              "解析Language表时出现错误， 原字体与新字体个数不匹配！\n解析Language表时出现错误，重复的Key：english\n");

    EXPECT_EQ(manager_.MapFontName("song"), "song") << "no language yet";
    manager_.SetLanguage("english");
    EXPECT_TRUE(LanguageManager::s_bLabelLanguage && LanguageManager::s_bImageLanguage);
    EXPECT_TRUE(manager_.GetLanguageEntry()->addedFonts.empty());
    EXPECT_EQ(manager_.MapFontName("song"), "roman");
    EXPECT_EQ(manager_.MapFontName("hei"), "hei") << "its target is missing";
    EXPECT_EQ(manager_.MapFontName("kai"), "kai");
}

TEST_F(Languages, DictionaryIsReplacedWholeOrNotAtAll) {
    Localization& texts = *Localization::Instance;
    int styles = 0;
    Localization::ReadLabelStyles = [&](QelmarStream& stream) { styles = stream.ReadInt(); };
    QelmarStream stream = Reader(Dictionary());
    texts.LoadDictionary(&stream);
    // 42 lies straight behind the dictionary, so reading it here proves that loading took exactly
    // its own bytes.
    EXPECT_EQ(styles, 42);
    EXPECT_EQ(texts.Get("bag"), "Rucksack");
    EXPECT_EQ(texts.Get("no such"), "no such");
    const std::vector<ImageText> sign = texts.GetTexts("atlas-sign");
    ASSERT_EQ(sign.size(), 2u);
    EXPECT_EQ(sign[0].text, "Shop");
    EXPECT_EQ(sign[0].style->fontSize, 32);
    EXPECT_EQ(sign[0].style->position.x, 1.5f);
    EXPECT_EQ(sign[1].text, "Inn");
    EXPECT_FALSE(sign[1].style);

    const Bytes whole = *Dictionary().GetMemoryStream();
    // Each cut loses part of the dictionary itself; the last 4 bytes are the 42, and without those
    // alone the dictionary would still be whole. A failed load leaves the earlier texts in place.
    for (std::size_t length = 0; length + 4 < whole.size(); length += 7) {
        QelmarStream cut(Bytes(whole.begin(), whole.begin() + static_cast<std::ptrdiff_t>(length)));
        texts.LoadDictionary(&cut);
        EXPECT_EQ(texts.Get("bag"), "Rucksack") << length;
    }
    texts.LoadDictionary(nullptr);
    EXPECT_EQ(texts.Get("bag"), "bag");
    // The hook refers to the local variable styles, so it must not outlive this test.
    Localization::ReadLabelStyles = nullptr;
}

TEST_F(Languages, LoaderBringsFontsAndDictionary) {
    QelmarStream config;
    config.WriteString(R"([{"language": "spain", "fontResources": ["Font_Latin"], "dictionary": "dic_spain"}])");
    struct : LanguageResources {
        int FindResource(const std::string& name) override {
            return name == "custom_1" ? 300 : name == "dic_spain" ? 301 : 0;
        }
        std::string FontResourceName(int id) override { return id == 62 ? "font_other" : id == 63 ? "font_latin" : ""; }
        // Keeps the callback instead of loading, so the test decides when and in which order the
        // resources arrive.
        void Load(int id, engine::Delegate<void(const Loaded&)> onLoaded) override { loads[id] = onLoaded; }
        float LoadProgress(int) override { return 0.5f; }
        void Release(int id) override { released.push_back(id); }

        std::map<int, engine::Delegate<void(const Loaded&)>> loads;
        std::vector<int> released;
    } resources;
    const Provided<LanguageResources> provided(resources);
    auto& loads = resources.loads;
    std::map<int, QelmarStream> streams;
    streams.emplace(300, Reader(config));
    streams.emplace(63, QelmarStream());
    streams.emplace(301, Reader(Dictionary()));
    // extract takes the entry out of the map before its callback runs, because the callback for
    // 300 adds new loads to the same map.
    auto finish = [&](int id) { loads.extract(id).mapped()({.id = id, .name = "", .stream = &streams.at(id)}); };
    GameConfig::SetUseDevelop(false);
    manager_.SetLanguage("spain");

    auto loader = std::make_shared<LanguageLoader>();
    loader->Start();
    EXPECT_FLOAT_EQ(loader->Progress(), 0.05f);
    loader->Start();
    EXPECT_THAT(TakeLog(), HasSubstr("错误，须先卸载cfg资源"));

    finish(300);
    // The configuration asks for Font_Latin and gets 63, whose name is font_latin: upper and lower
    // case are not told apart.
    EXPECT_THAT(loads, ElementsAre(Pair(63, testing::_), Pair(301, testing::_)));
    // The configuration makes up 0.1 of the progress and the other loads share 0.9. With each at
    // 0.5 that was 0.1 * 0.5 = 0.05 before and is 0.1 + 0.9 * 0.5 = 0.55 now; with the dictionary
    // done it is 0.1 + 0.9 * 1.5 / 2 = 0.775.
    EXPECT_FLOAT_EQ(loader->Progress(), 0.55f);
    finish(301);
    EXPECT_FALSE(loader->IsDone());
    EXPECT_FLOAT_EQ(loader->Progress(), 0.775f);
    finish(63);
    EXPECT_TRUE(loader->IsDone());
    EXPECT_FLOAT_EQ(loader->Progress(), 1);
    // Configuration and dictionary are given back once they have been read, while font 63 is kept.
    EXPECT_THAT(resources.released, ElementsAre(300, 301));
    EXPECT_EQ(Localization::Instance->Get("bag"), "Rucksack");

    // Makes the loader request 300 again; this time it arrives without a stream, which is logged
    // as a failure.
    loader->OnResInfoUpdated();
    loads.extract(300).mapped()({.id = 300, .name = "custom_1", .state = 4});
    EXPECT_THAT(TakeLog(), HasSubstr("加载语言配置失败！"));
}
