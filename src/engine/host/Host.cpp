/*
 * Adds three steps to the frame and keeps their handles, so that Stop can take them out again; the
 * first handle also tells Start that it has already run.
 */
#include "engine/host/Host.h"

#include "engine/host/Steps.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Frame.h"

namespace engine::Host {
namespace {
int s_steps[3] = {};
}

void Start() {
    if (s_steps[0]) return;
    ForgetEnding();
    s_steps[0] = Frame::AddStep(Phase::Input, &AdvanceInput);
    s_steps[1] = Frame::AddStep(Phase::Input, &DeliverReplies);
    s_steps[2] = Frame::AddStep(Phase::EndOfFrame, &FinishEnding, 1000);
}

void Finish() {
    AskForEnd();
    Guard("the client's end", &FinishEnding);
}

void Stop() {
    for (int& step : s_steps) {
        Frame::RemoveStep(step);
        // Zero marks the step as gone, so that a later Start adds all three again.
        step = 0;
    }
    ResetInput();
    DropReplies();
    CloseControllers();
}

}  // namespace engine::Host
