#include "engine/log/Error.h"
#include "startup/chain/FakeScreen.h"

namespace startup {
namespace {

using testing::HasSubstr;

/// Does in Start what the test says.
class TestStep : public InitStep {
public:
    TestStep(std::function<void(TestStep&)> onStart, int id, std::vector<int> dependsOn = {})
        : InitStep(id, std::move(dependsOn)), onStart(std::move(onStart)) {}
    using InitStep::Finish;
    using InitStep::Pass;

private:
    void Start() override { onStart(*this); }
    std::function<void(TestStep&)> onStart;
};

class QueueTest : public StepsFixture {
protected:
    std::shared_ptr<TestStep> Add(std::function<void(TestStep&)> onStart, int id, std::vector<int> dependsOn = {}) {
        auto step = std::make_shared<TestStep>(std::move(onStart), id, std::move(dependsOn));
        queue.Add("step", step, id * 100000);
        return step;
    }
    static void Wait(TestStep&) {}
    static void Finish(TestStep& step) { step.Finish(); }
    static void Pass(TestStep& step) { step.Pass(); }
};

TEST_F(QueueTest, BeginsStepsWhenTheirTurnHasCome) {
    Add(Finish, 1);  // the silent type
    auto passed = Add(Pass, 2);
    auto running = Add(Wait, 3);
    Add(Finish, 4, {1, 2});
    Add(Finish, 5, {4});
    queue.Run();
    EXPECT_EQ(Take(), "200001 300001 ");
    running->Finish();
    EXPECT_EQ(Take(), "309999 Wait 4 ");
    passed->Finish();
    EXPECT_EQ(Take(), "209999 400001 409999 500001 509999 All Complete  ");
    EXPECT_EQ(completed, 1);
}

TEST_F(QueueTest, EndsWithTheLastPassedStep) {
    auto first = Add(Pass, 2), last = Add(Pass, 3);
    queue.Run();
    last->Finish();
    EXPECT_EQ(completed, 0);
    first->Finish();
    EXPECT_EQ(completed, 1);
}

TEST_F(QueueTest, AStepCountsOnce) {
    auto passed = Add(
        [](TestStep& step) {
            step.Pass();
            step.Pass();
        },
        2);
    auto running = Add(Wait, 3);
    Add(Finish, 4, {2});
    queue.Run();
    EXPECT_EQ(Take(), "200001 300001 ") << "the second pass begins nothing";
    passed->Finish();
    passed->Pass();
    passed->Finish();
    running->Finish();
    running->Finish();
    EXPECT_EQ(completed, 1);
}

TEST_F(QueueTest, AStepMayFinishWhileItPasses) {
    auto passed = Add(Pass, 2);
    Add([&](TestStep& step) { passed->Finish(), step.Finish(); }, 3);
    Add(Finish, 4, {2});
    queue.Run();
    EXPECT_EQ(completed, 1);
}

TEST_F(QueueTest, StepsMayShareANumber) {
    Add(Finish, 16);
    auto second = Add(Pass, 16);
    Add(Finish, 4, {16});
    queue.Run();
    EXPECT_THAT(Take(), HasSubstr("Wait 4"));
    second->Finish();
    EXPECT_EQ(completed, 1);
}

TEST_F(QueueTest, AStepThatFailsEndsTheStart) {
    auto fail = [](TestStep&) { throw engine::Error("broken"); };
    Add(Pass, 2);
    Add(fail, 3);
    Add(Finish, 4);
    queue.Run();
    EXPECT_THAT(Take(), "200001 300001 ");
    EXPECT_THAT(screen.alert, HasSubstr("启动失败"));

    screen.alert.clear();
    queue.Clear();
    Add([&](TestStep& step) { step.Finish(), fail(step); }, 2);
    queue.Run();
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(screen.alert, "") << "its work was done";
}

TEST_F(QueueTest, AnOldChainLeavesTheNewOneAlone) {
    auto passed = Add(Pass, 2), running = Add(Wait, 3);
    queue.Run();
    queue.Clear();
    Add(Wait, 4);
    Add(Finish, 5, {2});
    queue.Run();
    Take();
    passed->Finish();
    running->Finish();
    EXPECT_EQ(Take(), "209999 309999 ");
}

}  // namespace
}  // namespace startup
