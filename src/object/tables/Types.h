#pragma once

namespace object {

/// Makes the tables of this folder known, and answers for the names of features.
void RegisterTableTypes();

}  // namespace object
