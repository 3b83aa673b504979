-- Question.Ask("Put the lamp out?", function() ... end) calls the function if the answer is yes.

Question = {}

local texts = require "Game.Texts"

local Parts = { text = 1, yes = 2, yesText = 3, no = 4, noText = 5 }
local onYes

local function prepare()
    local question = Windows.question
    Language.Follow(function()
        question:Text(Parts.yesText, texts.yes)
        question:Text(Parts.noText, texts.no)
    end)
    question:OnClick(Parts.yes, function()
        question:Close()
        onYes()
    end)
    question:OnClick(Parts.no, function() question:Close() end)
end

function Question.Ask(text, answer)
    Windows.question:Open { dims = true, layer = Windows.Layers.Alert, first = prepare }
    onYes = answer
    Windows.question:Text(Parts.text, text)
end

-- The answer isn't needed any more. Another question stays open.
function Question.Withdraw(answer)
    if answer == onYes then
        Windows.question:Close()
    end
end

-- The back key of phones, and escape: the way out of a film, of a window, and then of the game.
function Question.FollowBackKey()
    LuaGlobal.ShowExit = function()
        if not (Film.Skip() or Wreck.Skip() or Windows.Leave()) then
            Question.Ask(texts.leave, luaBridge.EngineBridge.CommonBridge.ApplicationQuit)
        end
    end
end
