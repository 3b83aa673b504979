#pragma once

namespace resource {

/// Makes the classes of this folder known by name, and gives earlier floors what they ask of the resources. The
/// start calls it once.
void RegisterBaseTypes();

}  // namespace resource
