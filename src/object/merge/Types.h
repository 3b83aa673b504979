#pragma once

namespace object {

/// Lets figures be drawn as one mesh where the game wants that. After the types of outfits.
void RegisterMergeTypes();

}  // namespace object
