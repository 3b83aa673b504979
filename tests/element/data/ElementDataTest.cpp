/*
 * Checks how element records are stored, read and edited, and how their keys are played. Flare()
 * builds an element that differs from the defaults; it goes through the binary and the text form,
 * and the copies are compared by the text they give. Further tests feed texts of older versions,
 * cut or wrong input, and settings by field name. The last ones follow key channels over time and
 * look up track kinds by name and number. Loading a track needs its kind registered first, which
 * the fixture does through Know.
 */
#include <gmock/gmock.h>

#include "core/stream/QelmarStream.h"
#include "core/stream/TextTokenStream.h"
#include "element/data/ElementData.h"
#include "engine/log/Error.h"

namespace element {
namespace {

using core::QelmarStream;
using core::TextTokenStream;
using testing::ElementsAre;

// Registers how to create a record of this kind and how to copy one. The copier casts without a
// check, so both records handed to it must really be of the type Data.
template <class Data>
void Know(ElementTrackType kind) {
    TrackData::Register(
        kind, {[]() -> std::shared_ptr<TrackData> { return std::make_shared<Data>(); },
               [](const TrackData& from, TrackData& to) { static_cast<Data&>(to) = static_cast<const Data&>(from); }});
}

struct ElementDataTest : testing::Test {
    ElementDataTest() {
        Know<AttachBoneTrackData>(ElementTrackType::eAttachBone);
        Know<AnimationTrackData>(ElementTrackType::eAniamtion);
        Know<AttachBoneTrackData>(ElementTrackType::eFly);
    }
};

/// Nothing in it is as by default.
ElementData Flare() {
    ElementData element;
    element.Id = 12;
    element.Name = "flare";
    element.Description = "over the harbour";
    element.MaxPlayTime = 3;
    element.PlayForever = element.Loop = true;
    element.CasterDependent = false;
    element.GroupId = 4;
    element.Settings.RequiresTarget = element.Settings.ExtraFlag2 = true;
    element.Settings.MinBlankTime = 2;
    const auto spark = std::make_shared<AttachBoneTrackData>();
    spark->Kind = ElementTrackType::eAttachBone;
    spark->StartTime = 0.5f;
    spark->EndTime = 2;
    spark->OnSource = false;
    spark->UseCombineSpeed = spark->Enabled = spark->AllowResReplace = false;
    spark->TrackIndex = 1;
    spark->LinkTrackIndex = 2;
    spark->LinkType = TrackLinkType::eLinkEnd;
    spark->HitFrame = 9;
    spark->ResId = 412;
    spark->ResName = "spark";
    spark->AttachOffset = {1, 2, 3};
    spark->AttachPoint = core::eBoneName::eHead;
    spark->UseGrowScale = true;
    const auto arm = std::make_shared<AnimationTrackData>();
    arm->Kind = ElementTrackType::eAniamtion;
    arm->HitFrame = 15;
    arm->ActionId = 5;
    arm->EventEndFrame = 6;
    element.Tracks = {spark, arm};
    const auto keys = std::make_shared<TrackFrameKeys>();
    keys->Offset.Keys = {{0, {1, 2, 3}}, {1, {4, 5, 6}}};
    // Entries stand at the index of their track: the spark has no keys and the arm has some. The
    // null entry is there so that the gap has to survive storing too.
    element.FrameKeys = {nullptr, keys};
    return element;
}

// Takes the element by value, so whatever SaveText does to it, the caller's own stays as it was.
template <class Stream>
std::string TextOf(ElementData element, Stream stream = {}) {
    element.SaveText(stream);
    return stream.Text();
}

TEST_F(ElementDataTest, BothFormsKeepEverything) {
    ElementData flare = Flare();
    QelmarStream bytes;
    flare.Save(bytes);
    ElementData copy;
    QelmarStream stored(*bytes.GetMemoryStream());
    copy.Load(stored);
    // Nothing may be left over: a field that is written but not read would show here, even if the
    // fields before it are right.
    EXPECT_EQ(stored.GetRemaining(), 0u);
    // Checked apart, because the comparison of texts below can't notice a lost ResId: the text
    // form holds the name only.
    EXPECT_EQ(static_cast<const ObjectTrackData&>(*copy.Tracks[0]).ResId, 412);
    const std::string text = TextOf<TextTokenStream>(flare);
    EXPECT_EQ(TextOf<TextTokenStream>(copy), text);

    TextTokenStream storedText(text);
    ElementData second;
    second.LoadText(storedText);
    EXPECT_FALSE(storedText.HasMore());
    EXPECT_EQ(second.MaxPlayTime, 5) << "a text's own is never used";
    EXPECT_EQ(static_cast<const ObjectTrackData&>(*second.Tracks[0]).ResId, 0) << "a text knows resources by name";
    // Loading a text gives 5 instead of the stored 3. Without this line the two texts would differ
    // in that one field.
    second.MaxPlayTime = flare.MaxPlayTime;
    EXPECT_EQ(TextOf<TextTokenStream>(second), text);
}

TEST_F(ElementDataTest, OldFilesLackSomeFields) {
    // Marker, id, name, description, time, forever, group, loop; then what the version has; one track, no keys.
    const std::string head = "x;1;a;b;9;False;0;True", track = ";1;x;7;0;1;False;-1;1;2;15;True;True";
    // Each row adds what its version brought: 31 two flags at the track, 32 the dependence on the
    // caster, 33 a number that 34 replaces by four flags, and 39 one number in the settings and
    // one in the track. A flag the text lacks shows its fallback: in version 26 onSource is false
    // and isDependent true.
    const struct {
        int version;
        std::string settings, last;
        bool onSource, isDependent;
    } cases[] = {
        {26, "", ";5;10;1;0", false, true},
        {31, "", ";True;True;5;10;1;0", true, true},
        {32, ";False", ";True;True;5;10;1;0", true, false},
        {33, ";False;99", ";True;True;5;10;1;0", true, false},
        {34, ";False;True;True;True;True", ";True;True;5;10;1;0", true, false},
        {39, ";False;True;True;True;True;3", ";True;True;5;10;1;6;0", true, false},
    };
    for (const auto& row : cases) {
        TextTokenStream text(head + row.settings + track + row.last);
        ElementData element;
        element.LoadText(text, row.version);
        // The version decides how many fields are read. One too few would leave tokens here; one
        // too many would shift the values checked below.
        EXPECT_FALSE(text.HasMore()) << row.version;
        ASSERT_EQ(element.Tracks.size(), 1u) << row.version;
        // The cast to a reference throws if the kind 7 has led to another type of record.
        const auto& arm = dynamic_cast<const AnimationTrackData&>(*element.Tracks[0]);
        EXPECT_EQ(arm.ActionId, 5) << row.version;
        EXPECT_EQ(arm.LinkType, TrackLinkType::eLinkStart) << "there is no link of kind 2";
        EXPECT_EQ(arm.ValueOnSource, row.onSource) << row.version;
        EXPECT_EQ(element.CasterDependent, row.isDependent) << row.version;
    }
}

TEST_F(ElementDataTest, BrokenFilesThrow) {
    ElementData flare = Flare();
    QelmarStream whole;
    flare.Save(whole);
    const core::Bytes bytes = *whole.GetMemoryStream();
    // The loop tries each length short of the whole, from the empty file to one that lacks its
    // last byte, so a cut within any field has to be noticed.
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        QelmarStream cut(core::Bytes(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(length)));
        EXPECT_THROW(ElementData().Load(cut), engine::Error) << length;
    }
    // In turn: two billion tracks announced and none there, a word where a flag belongs, and a
    // track of the kind 99, which nobody has registered.
    for (const char* text : {"x;1;a;b;9;False;0;True;False;True;True;True;True;3;2000000000", "x;1;a;b;9;maybe",
                             "x;1;a;b;9;False;0;True;False;True;True;True;True;3;1;x;99;0;1"}) {
        TextTokenStream stream{std::string_view(text)};
        EXPECT_THROW(ElementData().LoadText(stream), engine::Error) << text;
    }
}

TEST_F(ElementDataTest, PeopleSetFieldsByTheirNames) {
    // Set takes the settings it knows out of the map and leaves the rest, so the caller can tell
    // which names had no field. A comma parts the numbers of a vector but is plain text in a name,
    // and a field that isn't named keeps its value.
    ElementDataRecord::Settings settings = {
        {"AttachOffset", "0,1.5,-2"}, {"AttachPoint", "7"}, {"Enabled", "false"}, {"ResName", "a,b"}, {"Speed", "4"}};
    AttachBoneTrackData spark;
    spark.Set(settings);
    EXPECT_EQ(spark.AttachOffset, (engine::Vector3{0, 1.5f, -2}));
    EXPECT_EQ(spark.AttachPoint, core::eBoneName::eHead);
    EXPECT_FALSE(spark.Enabled);
    EXPECT_TRUE(spark.ScaleByModel);
    EXPECT_EQ(spark.ResName, "a,b");
    EXPECT_THAT(settings, ElementsAre(testing::Pair("Speed", "4"))) << "it has no such field";
    // A vector needs exactly three numbers: one fewer, one more or a word among them throws.
    for (const char* offset : {"1,2", "1,2,3,4", "1,2,up"}) {
        settings = {{"AttachOffset", offset}};
        EXPECT_THROW(spark.Set(settings), engine::Error) << offset;
    }
}

TEST_F(ElementDataTest, TellsOfItsLastAnimation) {
    ElementData element = Flare();
    ElementAnimationInfo info;
    EXPECT_TRUE(info.Fill(element));
    EXPECT_EQ(info.ActionId, 5);
    EXPECT_EQ(info.AttackTime, 0.5f);
    // The arm is the last track and the only animation. With just the spark left there is nothing
    // to tell of, so Fill returns false.
    element.Tracks.pop_back();
    EXPECT_FALSE(info.Fill(element));
}

TEST(FrameKeysTest, AWalkFollowsTheKeys) {
    FrameKeyChannel channel;
    // Two at one time, as an editor leaves them for a jump.
    channel.Keys = {{0, {2, 0, 0}}, {1, {10, 0, 0}}, {1, {20, 0, 0}}, {2, {30, 0, 0}}};
    KeyWalk walk(channel);
    std::vector<float> values = {walk.Value().x};
    // At 0.5 it is halfway from 2 to 10, so 6. At 1.0 the later of the two equal keys counts, so
    // 20 and not 10. At 1.5 it is halfway from 20 to 30, and 5.0 is held at the last key's 30.
    for (float time : {0.5f, 1.0f, 1.5f, 5.0f}) {
        EXPECT_TRUE(walk.MoveTo(time)) << time;
        values.push_back(walk.Value().x);
    }
    EXPECT_THAT(values, ElementsAre(2, 6, 20, 25, 30));
    // The move that reaches the last key still returns true; only the one after it returns false.
    // With a single key there is nowhere to go, so the first move is already false.
    EXPECT_FALSE(walk.MoveTo(6)) << "the last key was reached";

    channel.Keys.resize(1);
    KeyWalk single(channel);
    EXPECT_EQ(single.Value().x, 2);
    EXPECT_FALSE(single.MoveTo(1));
}

TEST(FrameKeysTest, ExtendedKeysPlayAndAreStored) {
    FrameKeyExSet set;
    FrameKeyExChannel& channel =
        set.Channels.emplace_back("way", FrameKeyChannelKind::eOffset, FrameKeyValueType::eVector2);
    for (float time : {0.0f, 1.0f}) {
        FrameKeyExValue& key = channel.Keys.emplace_back();
        key.Time = time;
        // The keys are {0, 1} at 0 and {4, 1} at 1, so half a second gives {2, 1}.
        key.Value = engine::Vector2{time * 4, 1};
    }
    QelmarStream bytes;
    set.Save(bytes);
    QelmarStream stored(*bytes.GetMemoryStream());
    FrameKeyExSet copy;
    copy.Load(stored);
    FrameKeyExPlayer player;
    ASSERT_TRUE(player.Init(copy.Channels.at(0)));
    player.Advance(0.5f);
    EXPECT_EQ(player.SampleVector2(), (engine::Vector2{2, 1}));
    // This takes the player to its last key or beyond: the value stays at that key, and the player
    // is no longer active.
    player.Advance(1);
    EXPECT_EQ(player.SampleVector2(), (engine::Vector2{4, 1}));
    EXPECT_FALSE(player.IsActive());
}

TEST(TrackKindsTest, NamesLeadToKinds) {
    using Names = ElementTrackTypeNames;
    EXPECT_EQ(Names::KeyName(ElementTrackType::eInverseVisible), "Inserve");
    // KeyName and KindFromName are no inverse of each other: what the first gives for this kind
    // means nothing to the second, which wants the enumerator's name. An unknown name gives -1, an
    // unknown number eNone.
    EXPECT_EQ(Names::KindFromName("Inserve"), -1);
    EXPECT_EQ(Names::KindFromName("eInverseVisible"), 23);
    EXPECT_EQ(Names::KindFromName("FlyVarySpeed"), 41);
    EXPECT_EQ(Names::KindFromName("nullres"), -1);
    EXPECT_EQ(Names::ToKind(45), ElementTrackType::eNone);
    EXPECT_TRUE(Names::IsKindFor2D(ElementTrackType::eKnockBack2D));
    EXPECT_FALSE(Names::IsKindFor3D(ElementTrackType::eKnockBack2D));
    EXPECT_FALSE(Names::IsKindFor3D(ElementTrackType::eSceneLight)) << "nobody uses it";
}

}  // namespace
}  // namespace element
