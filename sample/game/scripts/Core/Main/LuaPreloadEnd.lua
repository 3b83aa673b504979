-- The game itself.

require "Game.Question"
require "Game.Book"
require "Game.Sounds"
require "Game.Stores"
require "Game.Speech"
require "Game.Harbour"
require "Game.Keeper"
require "Game.Ships"
require "Game.Weather"
require "Game.Lighthouse"
require "Game.Login"
