#pragma once

#include <string>

#include "engine/objects/Delegate.h"

/// Unpacks the client's scripts from a pack in its write folder, and keeps the record of which version of
/// them is installed. Main thread only.
namespace script::LuaCodeUnpacker {

using UnpackDoneHandler = engine::Delegate<void(bool success)>;
using AlertButtonHandler = engine::Delegate<void()>;

/// "origin_lua.zip" into the scripts' folder, over several frames. `onDone` is called once; wait for it before
/// you unpack again.
void Unpack(UnpackDoneHandler onDone);

/// The pack of that name, at once: into memory, or for developers into the scripts' folder. False after a
/// failure, which is logged.
bool UnpackSync(const std::string& name, int version);

/// Deletes pack and unpacked scripts, so that the next start installs them anew.
void ForgetScripts();
/// The same, and asks for that start.
void ClearLuaCache();
/// Tells the player that everything is repaired, and restarts when he has agreed.
void AskForRestart();

/// The dialog of the client's start. Without `onCancel` it has one button.
inline engine::Delegate<void(const std::string& content, const AlertButtonHandler& onOk,
                             const AlertButtonHandler& onCancel, const std::string& title, const std::string& okText,
                             const std::string& cancelText)>
    ShowAlert;

}  // namespace script::LuaCodeUnpacker
