#pragma once

#include <mutex>
#include <span>

namespace engine {

/// Where all sound of the client goes.
///
/// The first sound opens it. Where nobody wants it heard, and where the machine has no device, it is silent but alive:
/// time runs with the frames, and what plays comes to its end.
namespace SoundDevice {

/// Wants it heard. Before the first sound.
void Open();
/// Holds everything that sounds, or lets it go on.
void SetSuspended(bool suspended);
bool IsSuspended();

/// What a silent device played last: left and right side by side.
std::span<const float> LastPlayed();
inline constexpr int kSilentRate = 8000;

/// Makes sure that it is open. Any thread.
void Ensure();
/// Keeps the library at work until the lock goes, for threads that may still run while the program ends. Owns
/// nothing once the library has ended: then nobody may call it.
std::unique_lock<std::mutex> Hold();
/// This folder's part. Lets it follow the frames: each begins with what sounded since the last one. Main thread.
void Run();

}  // namespace SoundDevice
}  // namespace engine
