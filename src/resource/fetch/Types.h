#pragma once

namespace resource {

/// Fills FetchHooks. The start calls it once.
void RegisterFetchTypes();

}  // namespace resource
