#pragma once

#include <functional>

namespace engine::Time {

/// Of the running frame; the first one is 1.
int FrameCount();
/// Game seconds at the start of this frame; stands still while the scale is 0.
double Now();
float DeltaTime();
/// The same without the scale.
double UnscaledNow();
float UnscaledDeltaTime();

float TimeScale();
/// Negative values count as 0.
void SetTimeScale(float scale);
float FixedDeltaTime();

/// Seconds since start, read from the clock at the call. Any thread may ask.
double RealSeconds();
/// Replaces the monotonic clock, for tests; none brings it back. The next frame takes no time.
void SetClock(std::function<double()> clock);

}  // namespace engine::Time
