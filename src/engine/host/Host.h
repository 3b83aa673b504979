#pragma once

/// Connects this folder with the frames: input and plug-in replies arrive in Phase::Input, and a wish to
/// quit is carried out when the frame ends. The program starts it once; so does a test that needs it.
namespace engine::Host {

/// A second call changes nothing.
void Start();
/// Ends the client without waiting for the frame's end, whether or not it wished to. It ends only once.
void Finish();
/// Lets go of all keys and fingers and drops what is still to arrive.
void Stop();

}  // namespace engine::Host
