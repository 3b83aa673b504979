#pragma once

namespace object {

/// Makes known what figures in space wear.
void RegisterOutfitTypes();

}  // namespace object
