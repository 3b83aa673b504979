#pragma once

#include "engine/host/Input.h"

/// What the sources of this folder do for each other, and Host::Start for all of them.
namespace engine {

/// Hands over what SDL has for us, oldest first, and sends application events on.
void ReadSystemEvents(void (*take)(InputEvent));
void CloseControllers();

void AdvanceInput();
void ResetInput();

/// The on-screen keyboard takes what is typed while it is open. Wait: the event must come again next frame.
enum class Taken { No, Yes, Wait };
Taken TakeTyped(const InputEvent& event);

void DeliverReplies();
void DropReplies();

void SetFocused(bool focused);
void ForgetEnding();
/// Sends Event::Quit and saves the preferences, once, when someone asked for the end.
void FinishEnding();
void AskForEnd();

}  // namespace engine
