#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/sound/AudioClip.h"

/// Records from the machine's microphone, one recording at a time. Main thread only.
namespace engine::Microphone {

/// The names of all that there are, the usual one first. Empty on a machine without any.
std::vector<std::string> Devices();

/// Ends a running recording and starts one of that many seconds, in one channel. It fills the clip, which is the
/// caller's, until the clip is full or destroyed. Without a microphone silence is recorded.
AudioClip* Start(int seconds, int rate);
void End();
bool IsRecording();
/// Off where silence is recorded, since there is no microphone or it can't be opened.
bool IsHearing();
/// Samples recorded so far; stays what it was after the end.
int Position();

/// Speaks into the microphone in place of the world, as tests do: it is asked for so many samples, from -1 to 1.
/// None gives the machine's own back. Counts from the next Start on.
void SetVoice(std::function<void(std::span<float> samples)> voice);

}  // namespace engine::Microphone
