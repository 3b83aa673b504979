-- What the framework and the game need of each other.

math.randomseed(os.time())  -- or each start would deal the same cards

require "Core.Timers"
require "Core.Events"
require "Core.Callbacks"
require "Core.Messages"
require "Core.Windows"
require "Core.World"
require "Core.Portraits"
require "Core.Absent"
