/*
 * Runs a SingletonManager on a clock set by hand and checks which services it calls, in which
 * order and in which frame state. Noted writes its calls into one shared list, with the state as
 * the last digit; Frame moves the clock, runs FrameUpdate and takes the list away, so its result
 * holds the calls of one frame. The settings used are static, which is why the fixture sets them
 * anew for its tests. The other tests cover the limits of QualityLevel and the counts of
 * CollectionWatch.
 */
#include <optional>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/containers/PoolSingleton.h"
#include "core/log/Errors.h"
#include "core/service/CollectionWatch.h"
#include "core/service/PostEffects.h"
#include "core/service/QualityLevel.h"
#include "core/service/ScriptFrame.h"
#include "core/service/SingletonManager.h"
#include "engine/scene/Time.h"

using namespace core;
using testing::ElementsAre;

namespace {

std::vector<std::string> s_calls;

std::vector<std::string> TakeCalls() {
    return std::exchange(s_calls, {});
}

/// Notes what is called on it, and what `during` does then happens inside its update.
class Noted : public Singleton {
public:
    Noted(std::string name, int order, int kind) : Singleton(true, order, kind), name_(std::move(name)) {}

    std::function<void()> during;
    bool endsOnQuit = true;
    float passed = 0;

    void InitSingleton() override { Note("init"); }
    void UnInitSingleton() override {
        Note("end");
        // Runs at the end too, so a `during` that throws tries both the update and the shutdown.
        if (during) during();
    }
    bool UnInitOnQuit() const override { return endsOnQuit; }
    void QuestIOData(float, float) override { Note("io"); }
    void UpdateForCreate(float, float) override { Note("create"); }
    void SingletonUpdate(float, float deltaTime) override {
        Note("update");
        passed += deltaTime;
        if (during) during();
    }
    void PrepareRender() override { Note("render"); }
    void OnReSize(float width, float) override { Note("size " + std::to_string(static_cast<int>(width))); }

private:
    void Note(const std::string& what) { s_calls.push_back(name_ + " " + what + std::to_string(s_CurFrameState)); }
    std::string name_;
};

class Services : public testing::Test {
protected:
    Services() {
        engine::Time::SetClock([this] { return now_; });
        GameConfig::SetTargetFPS(45);
        GameConfig::s_fMinLowRateInterval = 0.033f;
        GameConfig::UpdateFrameClock();
        ScreenConfig::SetScreenSize(1280, 720);
        Singleton::s_CurFrameState = 0;
        TakeCalls();
    }
    ~Services() override { engine::Time::SetClock(nullptr); }

    std::shared_ptr<Noted> Add(const std::string& name, int order, int kind) {
        auto service = std::make_shared<Noted>(name, order, kind);
        EXPECT_TRUE(manager_.AddSingleton(service));
        return service;
    }
    std::vector<std::string> Frame(double seconds = 0.01) {
        now_ += seconds;
        manager_.FrameUpdate();
        return TakeCalls();
    }

    double now_ = 1000;
    SingletonManager manager_;
};

}  // namespace

TEST_F(Services, StartRunAndEndInTheirOrders) {
    Add("scene", 208, 205)->during = [] { throw AbstractMethodError(); };
    Add("touch", 4, 4);
    Add("language", 13, 231)->endsOnQuit = false;
    // A kind can be taken once, and 4 already belongs to touch.
    EXPECT_FALSE(manager_.AddSingleton(std::make_shared<Noted>("second", 1, 4)));
    EXPECT_FALSE(manager_.AddSingleton(nullptr));

    manager_.InitSingleton();
    // The start goes by falling kind, 231, 205, 4, while the frames below go by rising order, 4,
    // 13, 208.
    EXPECT_THAT(TakeCalls(), ElementsAre("language init0", "scene init0", "touch init0"));
    EXPECT_TRUE(PoolSingleton::Instance);

    GameConfig::s_bUseLuaScript = true;
    struct : ScriptFrame {
        void UpdatePre() override { s_calls.push_back("scripts before"); }
        void Update() override { s_calls.push_back("scripts after"); }
    } scripts;
    auto provided = std::make_optional<Provided<ScriptFrame>>(scripts);
    // A step runs through the services before the next step begins. The scripts enclose the
    // updates, and their second call comes although the update of scene throws.
    EXPECT_THAT(Frame(), ElementsAre("touch io0", "language io0", "scene io0", "touch create0", "language create0",
                                     "scene create0", "scripts before", "touch update1", "language update1",
                                     "scene update1", "scripts after"));
    provided.reset();
    manager_.LateFrameUpdate();
    EXPECT_THAT(TakeCalls(), ElementsAre("touch render2", "language render2", "scene render2"));

    // While quitting, services whose UnInitOnQuit is false are passed over, so language is missing
    // below.
    SingletonManager::IsQuitting = [] { return true; };
    manager_.UnInitSingleton();
    EXPECT_THAT(TakeCalls(), ElementsAre("scene end2", "touch end2")) << "also after one that throws";
    EXPECT_FALSE(PoolSingleton::Instance);
    SingletonManager::IsQuitting = nullptr;

    manager_.OnReSize(1, 1);  // events after the end reach nobody
    EXPECT_THAT(Frame(), ElementsAre());
}

TEST_F(Services, LowRateOnesRunOnceAnInterval) {
    const auto timers = Add("timers", 64, 64);
    int updates[6] = {};
    // A run notes three calls, io, create and update, hence the division. Three steps of 0.0143
    // make 0.0429 s, just over 1.9 / 45 = 0.0422, so the fourth frame runs again and is given the
    // time of the skipped ones as well.
    for (int& count : updates) count = static_cast<int>(Frame(0.0143).size() / 3);
    EXPECT_THAT(updates, ElementsAre(1, 0, 0, 1, 0, 0)) << "1.9 frames of 1/45 seconds apart";
    EXPECT_FLOAT_EQ(timers->passed, 4 * 0.0143f) << "no time is lost in between";
    GameConfig::s_bFrameThrottle = false;
    EXPECT_EQ(Frame(0.001).size(), 3u);
    GameConfig::s_bFrameThrottle = true;
}

TEST_F(Services, MayLeaveWhileTheyRun) {
    auto leaver = Add("leaver", 1, 1);
    // Takes a plain pointer: a shared one in the object's own callback would keep it alive, and
    // `left` wouldn't expire.
    leaver->during = [this, self = leaver.get()] { manager_.RemoveSingleton(self); };
    std::weak_ptr<Noted> left = leaver;
    leaver.reset();
    Add("next", 2, 2);
    Add("last", 3, 3);
    // `next` isn't demanded here, as it may miss the frame in which the service before it leaves.
    EXPECT_THAT(Frame(), testing::IsSupersetOf({"leaver update1", "last update1"}));
    EXPECT_TRUE(left.expired());
    EXPECT_THAT(Frame(), testing::Contains("next update1"));
}

TEST_F(Services, HearOfANewScreenSizeOnce) {
    Add("ui", 6, 6);
    ScreenConfig::SetScreenSize(100, 100);
    // The digits are the width 1280 and the state 0; the width told isn't the 100 that was set.
    // The next frame begins in state 1, since LateFrameUpdate wasn't called in between.
    EXPECT_EQ(Frame().front(), "ui size 12800");
    EXPECT_EQ(Frame().front(), "ui io1");
}

TEST(QualityLevel, SetsLimitsAndEffects) {
    int told = -1;
    struct : PostEffects {
        void SetEnabled(PostEffectKind kind, bool on) override {
            if (on) kinds.push_back(static_cast<int>(kind));
        }
        void SetFloat(int, int, const std::string&, float) override {}
        std::vector<int> kinds;
    } effects;
    const Provided<PostEffects> provided(effects);
    QualityLevel::OnChange = [&](int level) { told = level; };
    // A level above 2 becomes 2. The first -1 after it goes one step below the limits of level 1,
    // to 50 - 3, 50 - 5, 200 - 5 and 25 - 2, and is told as level 0; the next -1 takes the same
    // steps off again.
    struct {
        int set, level;
        std::vector<int> limits, effects;
    } cases[] = {
        {5, 2, {80, 60, 255, 35}, {1, 2, 3, 7, 9, 11, 10, 12}},
        {-1, 0, {47, 45, 195, 23}, {}},
        {-1, 0, {44, 40, 190, 21}, {}},  // still lower, not back to the level's own limits
        {1, 1, {50, 50, 200, 25}, {1, 9, 11}},
        {0, 0, {30, 40, 100, 10}, {}},
        {-1, 0, {27, 35, 95, 8}, {}},
    };
    for (const auto& row : cases) {
        effects.kinds.clear();
        QualityLevel::SetQLevel(row.set);
        EXPECT_EQ(QualityLevel::QLevel(), row.level);
        EXPECT_EQ(told, row.level);
        EXPECT_EQ(effects.kinds, row.effects);
        EXPECT_THAT(
            row.limits,
            ElementsAre(QualityLevel::MaxShowComplexObjectNum.current, QualityLevel::MaxSameTimeElementCombines.current,
                        QualityLevel::MaxSameTimeCreatedElements.current, QualityLevel::MaxTrailBehaviour.current));
    }
    // Steps of 2 from 8 and of 5 from 95 stop at 2 and 30, however often a lower level is asked
    // for.
    for (int i = 0; i < 30; ++i) QualityLevel::SetQLevel(-1);
    EXPECT_EQ(QualityLevel::MaxTrailBehaviour.current, 2);
    EXPECT_EQ(QualityLevel::MaxSameTimeCreatedElements.current, 30);

    // The three values must fall strictly, so 20 after 20 is refused.
    EXPECT_FALSE(QualityLevel::MaxTrailBehaviour.SetLevels(30, 20, 20));
    EXPECT_TRUE(QualityLevel::MaxTrailBehaviour.SetLevels(30, 20, 5));
    QualityLevel::SetQLevel(0);
    EXPECT_EQ(QualityLevel::MaxTrailBehaviour.current, 5);
    // The callback refers to the local `told`.
    QualityLevel::OnChange = nullptr;
}

TEST_F(Services, SlowFramesLowerTheQuality) {
    QualityLevel::SetQLevel(2);
    QualityLevel::SetEnableAutoQLevel(true);
    // Brings the measured rate down to 20 frames a second, which the checks below then judge.
    for (int i = 0; i < 30; ++i) Frame(0.05);
    int frames = 1;
    while (!QualityLevel::CheckAutoLower(0.5f)) ++frames;
    // Forty checks pass and the 41st lowers the level. That starts the count anew, so the next
    // forty are refused too.
    EXPECT_EQ(frames, 41);
    EXPECT_EQ(QualityLevel::QLevel(), 1);

    for (int i = 0; i < 40; ++i) EXPECT_FALSE(QualityLevel::CheckAutoLower(0.5f));
    for (int i = 0; i < 30; ++i) Frame(0.02);
    EXPECT_FALSE(QualityLevel::CheckAutoLower(0.5f)) << "a fast frame starts the count anew";
    QualityLevel::SetEnableAutoQLevel(false);
}

TEST(CollectionWatch, CountsWhatLives) {
    CollectionWatch& watch = *CollectionWatch::Instance;
    auto list = watch.NewWatchedList<int>("ids");
    auto names = watch.NewWatchedDictionary<int, std::string>("ids");
    // The watch doesn't keep its collections alive: nobody else holds this one, so it is missing
    // from the counts below.
    watch.WatchList(std::make_shared<std::vector<int>>(9), "gone");
    EXPECT_THROW(watch.WatchList(list, ""), engine::Error);
    watch.NewWatchedList<int>("ids");  // refused, the first one stays
    list->assign(3, 0);
    watch.Refresh();
    EXPECT_THAT(watch.ListCounts(), ElementsAre(testing::Pair("ids", 3)));
    EXPECT_THAT(watch.DictionaryCounts(), ElementsAre(testing::Pair("ids", 0)));
    watch.Destroy();
    EXPECT_TRUE(watch.ListCounts().empty());
}
