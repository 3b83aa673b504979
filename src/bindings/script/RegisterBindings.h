#pragma once

namespace bindings {

/// Declares all that scripts may use. The program calls it once, after it has registered the types of all floors:
/// each state of the scripts gets what is declared when it starts.
void RegisterBindings();

}  // namespace bindings
