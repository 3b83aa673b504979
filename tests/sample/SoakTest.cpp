// Plays at random, and balances the books whenever the game rests.
//
// SOAK_ROUNDS=1000 plays for hours, SOAK_SEED=2 otherwise.
#include <cstdlib>
#include <filesystem>
#include <map>
#include <random>

#include <gmock/gmock.h>
#include <malloc.h>

#include "Client.h"
#include "engine/host/Key.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/render/PrivateCopies.h"
#include "engine/sound/Microphone.h"
#include "resource/items/ResourceManager.h"
#include "script/state/LuaEngineBridge.h"

#ifdef __SANITIZE_ADDRESS__
// Declared by hand for builds with the address sanitizer, whose runtime provides it; C linkage is
// needed for the names to match.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace sample {
namespace {

/// What scripts do meanwhile. Each deed gets two random numbers below 1.
constexpr const char* kDeeds = R"(
local Display = luaBridge.manager.DisplayBridgeManager
local Engine = luaBridge.EngineBridge.EngineBridgeManager
local Sound = luaBridge.manager.SoundBridgeManager
local Photos = luaBridge.manager.PhotoBridgeManager
local Things = luaBridge.manager.DPItemBridgeManager
local Places = luaBridge.manager.EmptyDisplayObjectBridge
local Scene = luaBridge.manager.OriginSceneBridgeManager
local Movies = luaBridge.manager.MovieBridgeManager
local CutScenes = luaBridge.manager.CutSceneBridgeManager
local Resources = luaBridge.load.UIResFacade

Soak = { deeds = {} }

-- Those of the game come when they like. One lies there for the signals.
local pass, ship = Ships.Pass
function Ships.Pass() end
function Ships.Nearest()
    ship = ship or pass(0.001, 3)
    return ship
end
function Weather.Begin() end

local isIn = false
local succeed = LoginManager.Succeed
function LoginManager.Succeed()
    isIn = true
    succeed()
end
Events.On("SocketError", function() isIn = false end)

local function deed(name, act)
    table.insert(Soak.deeds, { name = name, act = act })
end

local function any(list, a)
    return list[math.floor(a * #list) + 1]
end

-- Something that deeds make, and end(it) ends.
local all = {}
local function kind(finish)
    local list = {}
    table.insert(all, { list = list, finish = finish })
    return list
end

local function endAny(list, a)
    if #list > 0 then
        local it = table.remove(list, math.floor(a * #list) + 1)
        for _, each in ipairs(all) do
            if each.list == list then each.finish(it) end
        end
    end
end

-- ---- Figures ----

local figures = kind(function(figure) figure:Remove() end)
local Outfits = { "oilskin", "slicker" }
local Pieces = { "coat", "hat", "gloves", "trousers", "boots" }

local function make(a, b)
    local figure = World.Add(any({ 5, 5, 6, 7, 10, 12, 13, 13 }, a), b * 5, -1 - a)
    table.insert(figures, figure)
    return figure
end

local function withFigure(name, act)
    deed(name, function(a, b)
        if #figures > 0 then act(any(figures, a), b) end
    end)
end

deed("make a figure", make)
deed("make and dress a figure", function(a, b)
    local figure = make(a < 0.5 and 0 or 0.99, b)
    for i, piece in ipairs(Pieces) do figure:Wear(piece, Outfits[i % 2 + 1]) end
end)
deed("make and delete a figure", function(a, b)
    make(a, b):Remove()
    table.remove(figures)
end)
deed("delete a figure", function(a) endAny(figures, a) end)
withFigure("dress", function(figure, b) figure:Wear(any(Pieces, b), any(Outfits, b * 7 % 1)) end)
withFigure("undress", function(figure, b) figure:Wear(any(Pieces, b)) end)
withFigure("go", function(figure, b) figure:Go(b * 5, -1.2, 3, function() figure:Turn(180) end) end)
withFigure("hide or show", function(figure, b) figure:Show(b < 0.5) end)
withFigure("colour", function(figure, b)
    Display.SetColor(figure.handle, math.floor(b * 2 ^ 32))
    Display.ForceSetAlpha(figure.handle, b)
end)
withFigure("ride", function(figure, b) Display.AddRefObject(figure.handle, any(figures, b).handle, 16, true) end)
withFigure("get off", function(figure, b) Display.RemoveRefObject(figure.handle, any(figures, b).handle) end)
withFigure("earn", function(figure, b) figure:Earn("ring", 1, b) end)
withFigure("speak", function(figure, b) Speech.Say(figure, b, "Ahoy") end)
withFigure("hang up", function(figure, b)
    Display.AttachByInfo(figure.handle, 16, any({ "lantern", "slicker" }, b), false, 1, true, 0, 1, 0, false)
end)
withFigure("take down", function(figure, b) Display.DetachObject(figure.handle, 16, any({ "lantern", "slicker" }, b)) end)

local places = kind(Engine.DeleteEmptyDisplayObject)
deed("make a place", function(a, b)
    local nought = { x = 0, y = 0, z = 0 }
    local place = Engine.CreateEmptyDisplayObject(0, { a * 5, 0, -1 }, { 0, 0, 0 }, 1)
    Places.AttachObject(place, "lantern", nought, nought, 1)
    Places.AttachDisplayObject(place, any({ 5, 11 }, b), nought, nought, 1)
    table.insert(places, place)
end)
deed("delete a place", function(a) endAny(places, a) end)

local crates, lastCrate = kind(Things.Release), 1000
deed("lay a crate", function(a)
    lastCrate = lastCrate + 1
    Things.CreateItem(lastCrate)
    Things.SetPos(lastCrate, a * 5, 0, -1)
    table.insert(crates, lastCrate)
end)

-- As Game/Portrait.lua does.
local function upvalue(call, name)
    for i = 1, 60 do
        local known, value = debug.getupvalue(call, i)
        if known == name then return value end
    end
end
local function showPortrait()
    Photos.ActiveStage(0)
    Photos.SetDisplayObject(0, upvalue(Portrait.Open, "keeper").handle, 0)
    luaBridge.UIBridge.UITextureBridge.SetMainTextureByPhoto(Windows.portrait.id, 2, 0)
end
deed("another stage", function()
    Photos.DeactiveStage(0, Windows.portrait.id, 2)
    showPortrait()
end)

-- ---- Sounds, films, scenes ----

local sounds = kind(function(sound) Sound.SoundStop(sound, 0) end)
deed("play", function(a, b)
    table.insert(sounds, Sound.SoundPlay2D(any({ "bell", "horn", "surf", "song", "thunder" }, a), 2, 1, b, b < 0.5))
end)
deed("stop", function(a) endAny(sounds, a) end)
deed("film", function() Film.Show() end)
deed("skip", function() Movies.SkipMovie() end)

-- One at a time: loading, there, leaving.
local scene
local sceneLoaded = Callbacks.Add(function() scene = "there" end)
deed("load a scene", function()
    if not scene then
        scene = "loading"
        Scene.LoadScene("keepers", sceneLoaded)
    end
end)
local function unloadScene()
    if scene == "there" then
        scene = "leaving"
        Scene.UnloadScene()
        Timers.After(1, function() scene = nil end)
    end
end
deed("unload a scene", unloadScene)

-- ---- The game's chapters ----

deed("sail to the island", function() upvalue(Keeper.Come, "tap")(upvalue(Keeper.Come, "boat")) end)
deed("see the wreck", function()
    if not CutScenes.IsInCutSceneMode() then Wreck.Play() end
end)
deed("give a signal", function(a) Signals.Give(math.floor(a * Signals.Count()) + 1) end)

-- ---- Windows ----

local Names = { "book", "coast", "sounds", "question", "photo", "speech", "workbench" }
deed("open the book", function() Book.Open() end)
deed("open the coast", function() Coast.Open() end)
deed("open the sounds", function() Sounds.Open() end)
deed("ask", function() Question.Ask("Well?", function() end) end)
deed("take a photo", function() Photo.Take() end)
deed("open the workbench", function() Workbench.Open() end)
deed("open or close the signals", function() Signals.Switch() end)
deed("close a window", function(a) Windows[any(Names, a)]:Close() end)
deed("speak otherwise", function() Language.Switch() end)
deed("look otherwise", function() Quality.SetFine(not Quality.IsFine()) end)

-- ---- Resources ----

local loads = kind(function(load) Resources.inst:ExeDestroyResourcesByUid(load, true) end)
deed("load a window", function(a)
    local paths = { (any({ "entry", "coast_item", "choice", "ui_chat_face" }, a)) }
    table.insert(loads, Resources.inst:LoadByPathWithAutoUid(0, 0, false, paths, true))
end)
deed("unload a window", function(a) endAny(loads, a) end)

local preloads = kind(function(ids) Engine.UnLockResource({}, ids, {}) end)
deed("preload", function(a, b)
    local ids = { math.floor(a * 14) + 1, 5 }
    Engine.PreLoadResource({}, ids, {}, b < 0.5, { "bell", "horn" })
    table.insert(preloads, ids)
end)
deed("unlock", function(a) endAny(preloads, a) end)

-- ---- Rest ----

-- False while something still has to come before it can end.
function Soak.Rest()
    for _, each in ipairs(all) do
        while #each.list > 0 do each.finish(table.remove(each.list)) end
    end
    unloadScene()
    for _, name in ipairs(Names) do Windows[name]:Close() end
    Movies.SkipMovie()
    CutScenes.StopCutScene(true)
    Signals.Close()
    Island.Close()
    Quality.SetFine(true)
    if Language.Word("yes") ~= "Yes" then Language.Switch() end
    return isIn and not scene and not CutScenes.IsInCutSceneMode()
end

function Soak.Count()
    jit.flush()
    collectgarbage()
    collectgarbage()
    return { collectgarbage("count"), #debug.getregistry(), #upvalue(Callbacks.Add, "handlers"),
             #upvalue(Timers.After, "waiting") }
end
)";

/// How much there is of what.
using Books = std::map<std::string, double>;

// Heap in use, in millions of bytes. Only differences between two calls matter, so what the
// allocator itself adds does no harm as long as one build is compared with itself.
double MegabytesInUse() {
#ifdef __SANITIZE_ADDRESS__
    // The sanitizer brings its own allocator, so the figures of the C library would miss these
    // allocations.
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    // Large blocks are mapped on their own and are missing from uordblks, hence the sum:
    // 52,000,000 bytes in the heap and 8,000,000 mapped make 60.
    const struct mallinfo2 info = mallinfo2();
    return static_cast<double>(info.uordblks + info.hblkhd) / 1e6;
#endif
}

// Plays the client with random deeds and touches on a clock of its own. Begin comes first, then
// Rest before each Count, as counts taken in the middle of play cannot be compared. All chance
// comes from one seeded generator, so an added or removed draw changes everything that follows for
// a given seed.
class Player {
public:
    // Has to run before the client enters: the deeds wrap LoginManager.Succeed, and only that
    // wrapper sets the flag without which Soak.Rest never returns true.
    Player(Client& client, unsigned seed) : client_(client), random_(seed) {
        lua_.DoString(kDeeds, "deeds");
        // Deeds are numbered from 1, as in Lua, so this length is also the last valid number.
        deeds_ = script::ScriptTable(lua_.DoString("return Soak.deeds")).Ref()->Length();
    }
    // The clock captures this and reads now_, so it must not outlive the player.
    ~Player() { engine::Time::SetClock(nullptr); }

    /// From now on a frame takes as long as the play wants.
    void Begin() {
        now_ = engine::Time::RealSeconds();
        engine::Time::SetClock([this] { return now_.load(); });
        // Does every deed once, in the order of the script, so that what a first use loads and
        // keeps is in the first count. The order matters: the first four deeds make two figures,
        // make and delete a third, and delete one, which leaves one figure for the deeds that need
        // one.
        for (int i = 1; i <= deeds_; ++i) {
            Do(i);
            Frames(2, 0.05);
        }
    }
    // About six steps in ten are deeds and the others touches. The one to five frames after each,
    // 0.05 to 0.25 s, are often too few for it to finish, so the steps run into each other.
    void Play(int steps) {
        while (steps-- > 0) {
            if (Part() < 0.6)
                Do(1 + Below(deeds_));
            else
                Touch();
            Frames(1 + Below(5), 0.05);
        }
    }
    /// Ends all that was begun, and waits for a line to the server.
    void Rest() {
        doing = "rest";
        // Touches may have left keys or fingers down, and a resize another picture size; both are
        // put back first, so that each count starts from the same state.
        engine::Input::Play({engine::InputEvent::ReleaseAll});
        engine::Screen::SetResolution(kWidth, kHeight, false);
        // These 1.5 s come before the question because a line that was just dropped counts as up
        // until SocketError arrives. The loop after them has no limit: Soak.Rest is asked again
        // every 0.2 s until the login has succeeded, no scene is left and no cut scene runs. A
        // scene that is still loading is unloaded by a later call, once it is there.
        Frames(15, 0.1);
        while (!lua_.DoString("return Soak.Rest()").AsBool()) Frames(2, 0.1);
        Frames(15, 0.1);
    }
    // Books everything under its name: live objects by type, loaded resources and their uses, the
    // four figures of Soak.Count, and the heap. It runs frames itself, so time moves on while it
    // counts.
    Books Count() {
        for (int i = 0; i < 2; ++i) {  // what sleeps needs things that sleep then
            engine::Frame::Send(engine::Frame::Event::LowMemory);
            Frames(4, 0.1);
        }
        // Comes before the objects are counted, so that what it clears away is not booked.
        engine::PrivateCopies::Sweep();
        Books books;
        // A type that is seen for the first time starts at 0, so only types with a living object
        // get an entry.
        for (const engine::Object* object : engine::FindObjects<engine::Object>()) ++books[object->GetType().name];
        // Not every kind has a manager, and those without one are passed over. Two loaded
        // resources with 3 and 1 references add 2 to "resources" and 4 to "uses of resources", so
        // a reference that is never given back shows even when no new resource appears.
        for (int kind = 0; kind < static_cast<int>(resource::ResType::eMaxResTypeNum); ++kind)
            if (const auto* manager =
                    resource::ResourceManager::Instance->GetManager(static_cast<resource::ResType>(kind)))
                for (const auto& [id, item] : manager->GetLoadedResources()) {
                    ++books["resources"];
                    books["uses of resources"] += item->RefCount();
                }
        // Soak.Count collects garbage twice before it measures, since objects with finalizers are
        // only freed in a later cycle than the one that finds them.
        const script::ScriptTable counts(lua_.DoString("return Soak.Count()"));
        int place = 0;
        // The names must stand in the order of the table that Soak.Count returns, whose places
        // begin at 1.
        for (const char* name : {"KB of Lua", "references to Lua", "callbacks", "timers of scripts"})
            books[name] = counts.Ref()->GetNumber(++place);
        // Measured last, when the Lua garbage has been collected and no longer weighs on the heap.
        books["MB"] = MegabytesInUse();
        return books;
    }

    // The latest deed or touch, set before it acts, so that the log listener can tell what an
    // error came after.
    std::string doing;

private:
    static constexpr int kWidth = 640, kHeight = 360;

    // The generator gives 0 to 4294967295, so dividing by 2^32 yields at least 0 and always less
    // than 1.
    double Part() { return static_cast<double>(random_()) / 4294967296.0; }
    // From 0 to count - 1: with a count of 14, a part of 0.5 gives 7 and the largest part gives
    // 13.
    int Below(int count) { return static_cast<int>(Part() * count); }
    engine::Vector2 Place() {
        const double x = Part(), y = Part();
        return {static_cast<float>(x * engine::Screen::Width()), static_cast<float>(y * engine::Screen::Height())};
    }
    void Frames(int count, double seconds) {
        while (count-- > 0) {
            // Time moves before the frame runs, so each frame already sees the new time.
            now_ = now_ + seconds;
            engine::Frame::Run();
        }
    }

    void Do(int deed) {
        // Drawn in a statement of their own, which fixes their order; as operands of the + below
        // they could be drawn either way round, and a seed would not mean the same play
        // everywhere.
        const double a = Part(), b = Part();
        const std::string name = "Soak.deeds[" + std::to_string(deed) + "]";
        doing = lua_.DoString("return " + name + ".name").AsText();
        lua_.DoString(name + ".act(" + std::to_string(a) + ", " + std::to_string(b) + ")");
    }
    // Does one random thing that a player or the system might do. The places and the key are drawn
    // whether the case needs them or not.
    void Touch() {
        using engine::InputEvent;
        const engine::Vector2 from = Place(), to = Place();
        // Stays below the first mouse button, so that only other keys are pressed here.
        const int key = Below(engine::Key::Mouse0);
        // Cases 0 to 7 come up once in 14 each; the remaining six numbers, 8 to 13, are all taps,
        // about 43 in 100.
        switch (Below(14)) {
            case 0:
                doing = "swipe";
                return Client::Swipe(from, to);
            case 1:
                doing = "two fingers";
                // Finger 0 goes from one place to the other while finger 1 stays put until it
                // lifts. The numbers after the events interleave the two, 1 and 2 for down, 3 and
                // 4 for move, 5 and 6 for up, although the loop handles one finger after the
                // other.
                for (int finger : {0, 1}) {
                    engine::Input::Play({InputEvent::FingerDown, finger, from}, 1 + finger);
                    engine::Input::Play({InputEvent::FingerMove, finger, finger ? from : to}, 3 + finger);
                    engine::Input::Play({InputEvent::FingerUp, finger, to}, 5 + finger);
                }
                return;
            case 2:
                doing = "key " + std::to_string(key);
                engine::Input::Play({InputEvent::KeyDown, key});
                return engine::Input::Play({InputEvent::KeyUp, key}, 3);
            case 3:
                doing = "type";
                return engine::Input::Play({InputEvent::Text, 0, {}, "雾 :)"});
            case 4:
                doing = "wheel";
                return engine::Input::Play({InputEvent::Wheel, 0, {0, 1}});
            case 5:
                doing = "resize";
                // From 200 by 200 up to 999 by 699; Rest goes back to the usual size.
                return engine::Screen::SetResolution(200 + Below(800), 200 + Below(500), false);
            case 6:
                doing = "leave and come back";
                // First pauses and takes the focus away, then resumes and gives it back.
                for (bool left : {true, false}) {
                    engine::Frame::Send(engine::Frame::Event::Pause, left);
                    engine::Frame::Send(engine::Frame::Event::Focus, !left);
                }
                return engine::Frame::Send(engine::Frame::Event::LowMemory);
            case 7:
                // Four times in five nothing happens and doing keeps its old text. That leaves
                // about one touch in 70, as each drop makes the next Rest wait for a new login.
                if (Part() > 0.2) return;
                doing = "drop the line";
                return client_.game.server->DropLines();
            default:
                doing = "tap";
                return engine::Input::PlayTap(from);
        }
    }

    Client& client_;
    std::mt19937 random_;
    // Bound before the constructor's body runs, which already uses it, so the bridge must have its
    // Lua state by then.
    script::LuaState& lua_ = *script::LuaEngineBridge::Instance->lua();
    int deeds_ = 0;
    std::atomic<double> now_ = 0;
};

/// What is more than it was, with some room for what is kept for the next time: clothes, faces in the rows of the
/// book, tweens of buttons, shaders, and what the driver made of them.
std::string Growth(const Books& before, const Books& now) {
    // Fixed room for names that are known to vary. Any other name may grow by 12 and a twentieth
    // of what it was.
    static const Books kRoom = {
        {"MB", 60},       {"KB of Lua", 100}, {"callbacks", 100},
        {"Shader", 1000}, {"Mesh", 150},      {"SkinnedMeshRenderer", 40},
        {"Node", 150},    {"Transform", 150}, {"Tessark.CommonSystem.UICommon.Tweening.TweenScale", 60}};
    std::string text;
    // Only growth is reported; what shrank or vanished is passed over.
    for (const auto& [name, count] : now) {
        const auto known = before.find(name);
        // A name missing from the first books counts as 0. So 13 objects of a new type are too
        // many and 12 are not, while a type that had 200 has room for 22 and is reported from 223
        // on.
        const double was = known == before.end() ? 0 : known->second;
        const double room = kRoom.contains(name) ? kRoom.at(name) : 12 + was / 20;
        if (count > was + room) text += name + ": " + std::to_string(was) + " -> " + std::to_string(count) + "\n";
    }
    return text;
}

// An unset variable gives the default, but text that is no number gives 0, which for SOAK_ROUNDS
// means that no round is played.
int Setting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

TEST(Soak, BalancesTheBooks) {
    std::filesystem::remove_all("soak");
    InOwnProcess([] {
        Client client(std::filesystem::absolute("soak"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Until([] { return Client::PlaceOf("Go up").x > 0; }));
        // Every sample is 0.5, so the microphone hears the same in each run.
        engine::Microphone::SetVoice([](std::span<float> samples) { std::ranges::fill(samples, 0.5f); });
        Player player(client, static_cast<unsigned>(Setting("SOAK_SEED", 1)));
        // Adds a failure without ending the test, so that one run can show several errors. It
        // refers to player, and therefore has to be removed before player is gone.
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                ADD_FAILURE() << "after " << player.doing << ": " << line.text;
        });
        ASSERT_TRUE(client.Enters());
        player.Begin();
        player.Rest();
        // Taken once and never renewed: a small leak in each round adds up over the rounds until
        // it exceeds its room.
        const Books first = player.Count();
        for (int round = 1; round <= Setting("SOAK_ROUNDS", 2); ++round) {
            player.Play(40);
            std::string growth;
            // Something may end late, so a surplus gets up to ten tries, each with a new Rest and
            // a new count, and the first clean one is enough. A real leak is still there after the
            // tenth.
            for (int tries = 0; tries < 10 && (tries == 0 || !growth.empty()); ++tries) {
                player.Rest();
                growth = Growth(first, player.Count());
            }
            EXPECT_EQ(growth, "") << "in round " << round;
        }
        // Comes before the listener is removed, so that errors handed over only now still count.
        engine::Log::Deliver();
        engine::Log::RemoveListener(listener);
        engine::Microphone::SetVoice(nullptr);
    });
}

}  // namespace
}  // namespace sample
