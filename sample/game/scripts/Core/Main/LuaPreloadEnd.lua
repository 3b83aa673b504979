-- The game itself.

require "Game.Lighthouse"
require "Game.Login"
