#include "engine/sound/Microphone.h"

#include <algorithm>

#include "engine/scene/Time.h"

namespace engine::Microphone {
namespace {
double s_startedAt = 0;
int s_rate = 0, s_length = 0;
}  // namespace

AudioClip* Start(int seconds, int rate) {
    AudioClip* clip = Create<AudioClip>("Microphone", seconds * rate, 1, rate);
    s_startedAt = Time::RealSeconds();
    s_rate = rate;
    s_length = clip->Frames();
    return clip;
}

void End() {
    s_length = 0;
}
bool IsRecording() {
    return Position() < s_length;
}

int Position() {
    return static_cast<int>(std::clamp((Time::RealSeconds() - s_startedAt) * s_rate, 0.0, double{1} * s_length));
}

}  // namespace engine::Microphone
