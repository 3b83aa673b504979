#pragma once

namespace resource {

/// A package from the store that is newer than what was downloaded leaves all that on the device, and no update looks
/// for it. While the package's own table is in use, this deletes files in versions that the table has left behind. What
/// no record names stays.
///
/// Workers do it, and nobody waits for them. Main thread only.
void DeleteOutdatedFiles();

}  // namespace resource
