#pragma once

namespace resource {

/// Provides the loaders. The start calls it once.
void RegisterFetchTypes();

}  // namespace resource
