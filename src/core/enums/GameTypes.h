#pragma once

namespace core {

/// What GameConfig::GameType answers.
enum GameTypes : int {
    eGame2D = 0,  ///< figures are pictures
    eGame25D = 1,
    eGame3D = 2,
    eTerrainGame3D = 3,  ///< the ground has heights
    eRoundGame2D = 4,    ///< figures are animated, and their colliders are round
};

}  // namespace core
