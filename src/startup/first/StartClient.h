#pragma once

namespace startup {

/// Makes the classes of all floors known and connects the floors with each other. Tests of the framework without the
/// client's own start need no more.
void PrepareClient();
/// The same, and makes the root node, from which everything else follows. The program calls it once, after
/// Program::Start.
void StartClient();

}  // namespace startup
