#pragma once

namespace element {

/// Makes all kinds of tracks known, and the resource and table that come with them. The start calls it once.
void RegisterElementTypes();

}  // namespace element
