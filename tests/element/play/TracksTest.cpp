/*
 * Checks how a combine runs the tracks of an element: when they begin, tell their hits and end,
 * and what the caller's wishes, a vanished figure or a callback change about it. A typical test
 * adds records to the data, sets wishes on param, calls Play and then moves time on in steps of an
 * eighth of a second. Small track classes take the place of real ones, and one of them writes its
 * calls into a shared diary. Results are read from that diary, from what the caller was told and
 * from the objects on show, mostly with their exact order or number.
 */
#include "core/parallel/Waiting.h"
#include "element/Stage.h"
#include "element/play/ObjectTrack.h"

namespace element {
namespace {

using enum ElementTrackType;
using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Writes down its life. Made for the keeper, it ends with him.
class DiaryTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;
    // Shared by all diary tracks, so it shows the order of calls across tracks. It outlives a
    // test, which is why the fixture's constructor clears it.
    static inline std::vector<std::string> s_diary;

    // The line is written before the figure is looked for, so a track without one still leaves
    // "prepare1" behind. The comma discards the empty result of Write and returns the answer to
    // its right.
    bool Prepare() override { return Write("prepare"), WatchTrackObject(); }
    bool Begin() override { return Write("begin"), true; }
    bool OnUpdate(float) override { return Write("update"), true; }
    void OnDestroy(bool restore) override { Write(restore ? "restore" : "leave"); }

private:
    void Write(const char* what) const { s_diary.push_back(what + std::to_string(Record().TrackIndex)); }
};

/// Stands where the caller says.
class SparkTrack : public ObjectTrack {
public:
    using ObjectTrack::ObjectTrack;
    bool Begin() override {
        return CreateObject({.resId = Param().GetResId(Record<ObjectTrackData>()),
                             .position = GetParamPosition(Record().OnSource),
                             .withFrameKeys = true});
    }
};

/// Waits for its figure, even in vain.
class PatientTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;
    bool Begin() override { return TrackFigure().GetReady() != nullptr; }
};

class TracksTest : public Stage {
protected:
    TracksTest() {
        RegisterTrack<PatientTrack, TrackData>(eColorEx);
        // The kind still matters although the class is the same: eCharge hits at its end, and
        // eMove is not prolonged in an element that plays forever.
        RegisterTrack<DiaryTrack, TrackData>(eHide, eMove, eCharge);
        RegisterTrack<SparkTrack, ObjectTrackData>(eAttachPos, eFly);
        DiaryTrack::s_diary.clear();
    }
};

TEST_F(TracksTest, ATrackShowsItsSparkForItsTime) {
    Add<ObjectTrackData>(eAttachPos, 0.25f, 1).HitFrame = 15;
    param->SourcePos = {0, 2, 0};
    KeysOfLast().Offset.Keys = {{0, {}}, {1, {4, 0, 0}}};
    Play();
    Step();
    EXPECT_THAT(Things(), IsEmpty());
    // Three steps make 0.375 seconds, just past the start at 0.25.
    Steps(2);
    ASSERT_EQ(Things().size(), 1u);
    EXPECT_EQ(Things()[0]->GetInfo()->m_pos, (Vector3{0, 2, 0}));
    Steps(4);
    // Seven steps make 0.875 seconds, of which the spark has been there for 0.625. A straight run
    // from 0 to 4 within a second puts it near 2.5, well beyond the bound.
    const Vector3 place = Things()[0]->GetWorldPos();
    EXPECT_GT(place.x, 1) << "its keys move it from the moment on in which it is there";
    EXPECT_EQ(place.y, 2);
    EXPECT_THAT(told, ElementsAre("time 1"));
    Step();
    EXPECT_TRUE(isOver);
    EXPECT_THAT(told, ElementsAre("time 1", "end 1", "over"));
    EXPECT_THAT(Things(), IsEmpty());
}

// ---- What the caller changes ----

TEST_F(TracksTest, TheCallerChoosesResources) {
    // Makes "flame" a name for resource 411, which the test expects back as kLantern. The caller's
    // name goes before the record's own id only if the table knows it and the record allows the
    // replacement.
    ASSERT_EQ(object::TableOf<object::FeatureTable>()->LoadFromText(
                  "控制列,a,b,c\n,name,resource,param\n,string,int,string\n,,,\n,flame,411,\n"),
              core::CsvLoadResult::eNone);
    ObjectTrackData& shot = Add<ObjectTrackData>(eFly);
    EXPECT_EQ(param->GetResId(shot), kSpark);
    param->FlyResName = "flame";
    param->AttachPosResName = "nothing";
    EXPECT_EQ(param->GetResId(shot), kLantern);
    EXPECT_EQ(param->GetResId(Add<ObjectTrackData>(eAttachPos)), kSpark) << "there is nothing of that name";
    shot.AllowResReplace = false;
    EXPECT_EQ(param->GetResId(shot), kSpark);
}

TEST_F(TracksTest, TheCallerShortensEffects) {
    Add<TrackData>(eHide);
    Add<ObjectTrackData>(eAttachPos);
    const std::map<int, float> none, half = {{1, 0.5f}};
    // The text holds pairs of track index and milliseconds. The first pair for an index wins, and
    // 9, 0 and -1 are dropped, as there are just two tracks. Order matters among the rows: "1" and
    // "1,700," are no whole pairs and leave the 0.5 of the first row standing, whereas "1,-5"
    // wipes it and adds nothing.
    const std::pair<const char*, std::map<int, float>> cases[] = {{"1,500,1,700,9,100,0,5,-1,5", half},
                                                                  {"1", half},
                                                                  {"1,700,", half},
                                                                  {"", half},
                                                                  {"1,-5", none},
                                                                  {"1,500", half},
                                                                  {"1,soon", none}};
    for (const auto& [text, times] : cases) {
        param->SetAttachTrackTimes(text, *data);
        EXPECT_EQ(param->AttachTrackTimes, times) << text;
    }
}

// ---- Who begins, and when ----

TEST_F(TracksTest, TheCallerShiftsAndSpeedsTracks) {
    const struct {
        const char* what;
        void (*wish)(ElementCombineParam&);
        int begins, ends;  ///< steps of an eighth of a second
    } cases[] = {
        {"nothing", [](ElementCombineParam&) {}, 4, 8},
        {"twice as fast", [](ElementCombineParam& param) { param.Speed = 2; }, 2, 4},
        {"a piece cut off", [](ElementCombineParam& param) { param.BlankTimeCut = 0.25f; }, 2, 6},
        {"all of it cut off", [](ElementCombineParam& param) { param.BlankTimeCut = 1; }, 0, 0},
        {"a frame later", [](ElementCombineParam& param) { param.DelayByFrames = true; }, 5, 9},
        {"less time than it wants", [](ElementCombineParam& param) { param.MaxTime = 0.75f; }, 4, 6},
    };
    Add<TrackData>(eHide, 0.5f, 1);
    for (const auto& row : cases) {
        DiaryTrack::s_diary.clear();
        // Undoes the wish of the row before. The source has to be named again afterwards.
        param->Initialize();
        param->SourceId = keeper->GetDisplayHandle();
        row.wish(*param);
        Play();
        int begins = 0, ends = 0;
        for (int step = 1; step < 12 && ends == 0 && !isOver; ++step) {
            if (combine->Advance(0.125f)) ends = step;
            if (begins == 0 && std::ranges::count(DiaryTrack::s_diary, "begin1")) begins = step;
        }
        // A track that never began has no end worth comparing, so the row with everything cut off
        // expects 0 for both.
        if (begins == 0) ends = 0;
        EXPECT_EQ(std::pair(begins, ends), std::pair(row.begins, row.ends)) << row.what;
    }
}

TEST_F(TracksTest, LinkedTracksWaitForOthers) {
    Add<TrackData>(eHide, 0.25f, 0.5f);
    TrackData& after = Add<TrackData>(eHide, 0, 0.25f);
    // In effect, eLinkStart begins a track when the other one ends, and eLinkEnd begins it
    // together with the other. Track 1 runs from 0.25 to 0.5, so track 3 begins with it in step 2
    // and track 2 follows in step 4.
    after.LinkTrackIndex = 1, after.LinkType = TrackLinkType::eLinkStart;
    TrackData& with = Add<TrackData>(eHide, 0, 0.75f);
    with.LinkTrackIndex = 1, with.LinkType = TrackLinkType::eLinkEnd;
    // These two wait for each other, and the last one for nobody.
    for (int other : {5, 4}) {
        TrackData& lost = Add<TrackData>(eHide);
        lost.LinkTrackIndex = other, lost.LinkType = TrackLinkType::eLinkEnd;
    }
    TrackData& free = Add<TrackData>(eHide, 0, 0.125f);
    free.LinkTrackIndex = 99, free.LinkType = TrackLinkType::eLinkEnd;
    Play();
    std::vector<std::string> begins;
    for (int step = 1; step < 8; ++step) {
        // Cleared before each step, so that what is found afterwards belongs to this step and can
        // carry its number.
        DiaryTrack::s_diary.clear();
        Step();
        for (const std::string& line : DiaryTrack::s_diary)
            if (line.starts_with("begin")) begins.push_back(std::to_string(step) + " " + line);
    }
    EXPECT_THAT(begins, ElementsAre("1 begin6", "2 begin1", "2 begin3", "4 begin2"));
}

TEST_F(TracksTest, TheCallerCallsOffWhatWaitsForAHit) {
    Add<TrackData>(eHide, 0, 1).HitFrame = 5;
    TrackData& after = Add<TrackData>(eHide, 0, 1);
    after.LinkTrackIndex = 1, after.LinkType = TrackLinkType::eLinkStart;
    // The hit callback answers no, which ends the track still waiting for track 1. Track 1 itself
    // plays on, so only "end 2" is told.
    goesOn = false;
    Play();
    Steps(2);
    EXPECT_THAT(told, ElementsAre("time 1", "end 2"));

    // The first one has nobody to act on, and ends while the element is made.
    combine->Destroy(true);
    // An eCharge track hits at its end, and without a source it ends as soon as it is prepared.
    // The refusal thus reaches track 2 before its own turn to prepare, hence "restore2" with no
    // "prepare2".
    const_cast<TrackData&>(*data->Tracks[0]).Kind = eCharge;
    param->SourceId = 0;
    DiaryTrack::s_diary.clear();
    Play();
    EXPECT_THAT(DiaryTrack::s_diary, ElementsAre("prepare1", "restore1", "restore2"));
}

TEST_F(TracksTest, LongFramesLoseNoHits) {
    Add<TrackData>(eHide, 0, 0.5f).HitFrame = 12;
    Play();
    // The second step leaps from 0.25 to 0.75, past the end at 0.5, yet the hit has to be told,
    // and before the end.
    for (float seconds : {0.25f, 0.5f}) Step(seconds);
    EXPECT_THAT(told, ElementsAre("time 1", "end 1", "over"));
}

TEST_F(TracksTest, AShortenedTrackTellsTheHitThatIsDue) {
    const struct {
        const char* what;
        int hitFrame;
        float cut;
        int steps;
        bool isDeleted, isTold;
    } cases[] = {
        {"in time", 10, 0.5f, 3, false, true},
        {"at its new end", 25, 0.5f, 4, false, true},
        {"with nothing left of it", 25, 1, 0, false, true},
        {"beyond its own end", 35, 0.5f, 4, false, false},
        {"deleted before", 25, 0.5f, 3, true, false},
    };
    Add<TrackData>(eHide, 0, 1);
    for (const auto& row : cases) {
        const_cast<TrackData&>(*data->Tracks[0]).HitFrame = row.hitFrame;
        param->BlankTimeCut = row.cut;
        told.clear();
        isOver = false;
        Play();
        Steps(row.steps);
        if (row.isDeleted) combine->Destroy(true);
        EXPECT_EQ(std::ranges::count(told, "time 1"), row.isTold) << row.what;
        combine->Destroy(true);
    }
    // It lasts a second from the end of the first one on, and its hit would come later.
    TrackData& after = Add<TrackData>(eHide, 1, 2);
    after.LinkTrackIndex = 1, after.LinkType = TrackLinkType::eLinkStart;
    after.HitFrame = 35;
    param->BlankTimeCut = 2;
    Play();
    EXPECT_EQ(std::ranges::count(told, "time 2"), 0);
}

// ---- Who ends, and how ----

TEST_F(TracksTest, ATrackEndsWithItsFigureAndLeavesTheNextOneAlone) {
    Add<TrackData>(eHide, 0, 3);
    Play();
    Steps(2);
    const std::uint32_t handle = keeper->GetDisplayHandle();
    Delete(*keeper);
    const auto next = MakeNow(kGull);
    // The rest proves something only if the gull has got the keeper's old handle: the track must
    // notice that the figure behind it is another one.
    ASSERT_EQ(next->GetDisplayHandle(), handle);
    DiaryTrack::s_diary.clear();
    Step();
    EXPECT_THAT(DiaryTrack::s_diary, ElementsAre("restore1"));
    EXPECT_TRUE(isOver);
    Delete(*next);
}

TEST_F(TracksTest, ACallbackMayDestroyTheCombine) {
    Add<TrackData>(eHide, 0, 1).HitFrame = 5;
    Add<TrackData>(eCharge);  // would hit at its end
    Add<ObjectTrackData>(eAttachPos);
    param->HitCallback = [this](std::uint32_t, ElementCombineParam&, int, ElementTrackType) {
        // The combine is destroyed from within its own call. All three tracks have to end, each
        // once, and the eCharge track must not tell its hit on the way out.
        combine->Destroy(false);
        return true;
    };
    Play();
    Steps(2);
    EXPECT_TRUE(isOver);
    EXPECT_THAT(told, ElementsAre("end 1", "end 2", "end 3"));
    EXPECT_EQ(std::ranges::count(DiaryTrack::s_diary, "leave1"), 1);
    EXPECT_THAT(Things(), IsEmpty());
}

TEST_F(TracksTest, ALoopStartsOverUntilItsFigureIsGone) {
    data->Loop = true;
    data->MaxPlayTime = 0.5f;
    Add<TrackData>(eHide, 0, 0.25f).HitFrame = 3;
    Add<ObjectTrackData>(eAttachPos).ResId = 0;  // nothing to show, which must not hold the others up
    Play();
    Steps(16);
    // The loop starts over as soon as its tracks are done, without waiting for MaxPlayTime: one
    // pass takes 0.25 seconds or two steps, so 16 steps make 8 passes.
    EXPECT_EQ(std::ranges::count(DiaryTrack::s_diary, "begin1"), 8);
    EXPECT_EQ(std::ranges::count(told, "time 1"), 8);
    EXPECT_FALSE(combine->EndIfIdle());
    Delete(*keeper);
    Steps(2);
    told.clear();
    Steps(8);
    EXPECT_THAT(told, IsEmpty());
    // Without its figure the loop falls silent but does not end by itself. EndIfIdle has to be
    // asked to end it.
    EXPECT_FALSE(isOver);
    EXPECT_TRUE(combine->EndIfIdle());
}

TEST_F(TracksTest, ALoopGoesOnForThoseWhoCanPlay) {
    data->Loop = true;
    Add<TrackData>(eHide, 0, 0.25f).OnSource = false;
    Add<TrackData>(eColorEx, 0, 0.5f);
    Add<TrackData>(eColorEx, 0.5f, 1);
    Delete(*keeper);
    Play();
    for (int i = 0; i < 16; ++i) {
        Step();
        EXPECT_FALSE(combine->EndIfIdle()) << i;
    }
    // Tracks 2 and 3 wait in vain for the keeper but still take up their time, so a pass lasts
    // until 1 second. That makes two passes in 16 steps, and the combine must not count as idle in
    // the gaps after track 1.
    EXPECT_EQ(std::ranges::count(DiaryTrack::s_diary, "begin1"), 2);
    Delete(*gull);
    Steps(16);
    EXPECT_TRUE(combine->EndIfIdle());
}

TEST_F(TracksTest, WhatPlaysForeverEndsWhereItsFigureIsGone) {
    data->PlayForever = true;
    Add<TrackData>(eColorEx);
    Delete(*keeper);
    Play();
    Steps(2);
    EXPECT_TRUE(combine->EndIfIdle());
    EXPECT_THAT(told, ElementsAre("over")) << "the caller may wait for it";
}

TEST_F(TracksTest, WhatPlaysForeverDoesNotChangeItsRecord) {
    data->PlayForever = true;
    Add<TrackData>(eHide, 0, 0.25f);
    Add<TrackData>(eMove, 0, 0.25f);  // can't be longer than it is
    Play();
    // Ten seconds, twice the MaxPlayTime of the record. Track 1 goes on past its own end, but the
    // record, from which later plays start, must keep its 0.25.
    Steps(80);
    EXPECT_FALSE(isOver);
    EXPECT_THAT(told, ElementsAre("end 2"));
    EXPECT_EQ(data->Tracks[0]->EndTime, 0.25f);
    EXPECT_EQ(data->MaxPlayTime, 5);
}

TEST_F(TracksTest, WhatIsShownTooOftenOnlyHits) {
    Add<ObjectTrackData>(eFly, 0.25f, ElementDataConst::kEndlessTime);
    Add<ObjectTrackData>(eAttachPos, 0, 1).HitFrame = 12;
    param->Limited = true;
    Play();
    Steps(4);
    EXPECT_THAT(Things(), IsEmpty());
    Step();
    EXPECT_TRUE(isOver);
    // Nothing is shown, so tracks need not last their full time: track 2 ends once its hit is
    // told, well before its second is over, and the endless flight hits and ends too.
    EXPECT_THAT(told, ElementsAre("time 2", "end 2", "hit 1", "end 1", "over"));

    // Flights have no end of their own.
    const_cast<TrackData&>(*data->Tracks[0]).LinkTrackIndex = 2;
    // Tries the flight both after track 2 has ended and together with it. Its hit has to come
    // either way, within nine steps.
    for (TrackLinkType link : {TrackLinkType::eLinkStart, TrackLinkType::eLinkEnd}) {
        const_cast<TrackData&>(*data->Tracks[0]).LinkType = link;
        told.clear();
        isOver = false;
        Play();
        Steps(9);
        EXPECT_THAT(told, Contains("hit 1")) << static_cast<int>(link);
        combine->Destroy(true);
    }
    // In a loop the flight is shown in spite of Limited.
    data->Loop = true;
    isOver = false;
    Play();
    Steps(5);
    EXPECT_THAT(Things(), testing::SizeIs(1)) << "it has to arrive";
}

}  // namespace
}  // namespace element
