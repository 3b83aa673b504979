#pragma once

#include "engine/sound/AudioClip.h"

/// A microphone that hears nothing: recordings have their length and are silent.
namespace engine::Microphone {

/// Starts a recording of that many seconds, in one channel. It fills the clip, which is the caller's.
AudioClip* Start(int seconds, int rate);
void End();
bool IsRecording();
/// Samples recorded so far.
int Position();

}  // namespace engine::Microphone
