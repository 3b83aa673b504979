#pragma once

/// What scripts do about a client whose files are damaged. Each shows the first screen and ends in a new start, once
/// the player agrees. Main thread only.
namespace startup::Repairs {

/// That start installs the scripts anew.
void ClearLuaCache();
/// That start downloads everything anew. Only the player's settings and the device's id stay.
void ClearGameRes();

}  // namespace startup::Repairs
