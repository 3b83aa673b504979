/*
 * Runs the engine, display, photo stage and input bridges from Lua against the small world of
 * ScriptedFigures. Many rows ask for things that do not exist, such as handle 99 or stage 9, to
 * pin down whether a call then logs, stays quiet or gives a fallback. The other tests let a script
 * act, move the world on by steps or frames, and look at the C++ side or at the calls noted in
 * Lua. Figures appear some steps after they are created, so tests that need a visible one wait for
 * D.IsShowing first.
 */
#include "bindings/engine/EngineBindings.h"
#include "bindings/manager/ManagerBindings.h"
#include "bindings/manager/ScriptedFigures.h"
#include "bridge/display/LostHpBridgeManager.h"
#include "bridge/engine/EnginePreloads.h"
#include "core/input/TouchManager.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "object/floating/FloatStringManager.h"
#include "object/photostage/PhotoStageManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/sprite/UIAtlas.h"

namespace bindings {
namespace {

class World : public ScriptedFigures {
protected:
    World() : ScriptedFigures({BindEngineBridge, BindWorld, BindDisplay, BindInput}) {
        Run("E, M = luaBridge.EngineBridge.EngineBridgeManager, luaBridge.manager P = M.PhotoBridgeManager"
            " N = M.EmptyDisplayObjectBridge D = M.DisplayBridgeManager Answer('LuaCallBackMgr')");
    }
    object::PhotoStageManager stages;
};

TEST_F(World, PlacesHoldThings) {
    Run("place = E.CreateEmptyDisplayObject(0, {1, 2, 3}, {0, 90, 0}, 2)");
    // The rows run in order and share place. Positions and angles need three numbers. On an
    // unknown place, attaching a figure answers 0, and the other N calls pass without a log line.
    Check({{"E.GetEmptyDisplayObject(place) ~= nil, E.GetEmptyDisplayObject(99)", "true,nil"},
           {"E.CreateEmptyDisplayObject(0, {1, 2}, {0, 90, 0}, 2)", "", "3"},
           {"E.CreateEmptyDisplayObject(0, nil, {0, 90, 0}, 2)", "", "none was used as a list"},
           {"N.SetSize(place, 3)", ""},
           {"N.setPosXYZ(place, 4, 5, 6)", ""},
           {"N.AttachDisplayObject(place, 1, {x = 0, y = 0, z = 0}, {x = 0, y = 0, z = 0}, 1) > 0", "true"},
           {"N.AttachDisplayObject(99, 1, {x = 0, y = 0, z = 0}, {x = 0, y = 0, z = 0}, 1)", "0"},
           {"N.RemoveAttachedDisplayObject(place)", ""},
           {"N.RemoveAttachedDisplayObject(99)", ""},
           {"N.AttachObject(99, 'lantern', {x = 0, y = 0, z = 0}, {x = 0, y = 0, z = 0}, 1)", ""},
           {"N.AttachObject(place, 'nothing', {x = 0, y = 0, z = 0}, {x = 0, y = 0, z = 0}, 1)", "", "nothing"},
           {"N.DetachObject(place, 'nothing')", ""},
           {"N.SetSize(-1, 3)", ""}});
    // The place made by the script has number 1 here, and its (4, 5, 6) comes from setPosXYZ,
    // which replaced the (1, 2, 3) it was created with.
    EXPECT_EQ(objects->GetEmptyDisplayObject(1)->GetNode()->GetTransform().LocalPosition(), (engine::Vector3{4, 5, 6}));
    // Lua evaluates these from left to right, so the lookup already runs after the deletion. A
    // call inside a list counts as one value, which is why the deletion shows up as nil.
    Check({{"E.DeleteEmptyDisplayObject(place), E.GetEmptyDisplayObject(place)", "nil,nil"}});
}

TEST_F(World, StagesThatThereArentAreLogged) {
    // A missing stage is logged, and the call still returns: 33 as the world type, nil as the
    // target. OnReSize names no stage and stays quiet.
    Check({{"P.ActiveStage(9)", "", "photoStage"},
           {"P.GetStageWorldType(9)", "33", "photoStage"},
           {"P.GetTarget(9)", "nil", "photoStage"},
           {"P.SetDisplayObject(9, -1, 0)", "", "photoStage"},
           {"P.SetEmptyDisplayObject(9, 99, 0)", "", "photoStage"},
           {"P.DeleteEmptyDisplayObject(9, 0)", "", "photoStage"},
           {"P.DeactiveStage(9, 7, 1)", "", "photoStage"},
           {"P.OnReSize(1, 2)", ""}});
    for (const char* call :
         {"UseBackground(9, -1)", "SetDirection(9, 0, 1)", "SetWorldRotation(9, 0, 1, 2, 3)",
          "SetWorldRotation_IgnoreDefaultYRot(9, 0, 1, 2, 3)", "ResetDisplay(9, 0)", "SetLayer(9, 1)",
          "SetStagePosition(9, 1, 2)", "GetHeight(9)", "GetWidth(9)", "GetDisplayHeight(9, 0)",
          "SetStageCameraPosition(9, {x = 1, y = 2, z = 3})", "GetStageCameraPosition(9)"}) {
        // What these calls return is left open; the log line is what counts, so Eval() is used
        // without comparing its result.
        Eval(std::string("P.") + call);
        EXPECT_THAT(log, testing::HasSubstr("photoStage")) << call;
    }
}

TEST_F(World, FilesAndThingsOnTheGround) {
    // The last row compares two reads of Ins, which must be equal for Lua even though it fetches
    // the object twice.
    Check({{"M.DPItemBridgeManager.CreateItem(5)", "", "DPItemBridgeManager->CreateItem id = 5"},
           {"M.DPItemBridgeManager.SetPos(5, 1, 2, 3)", "", "5"},
           {"M.DPItemBridgeManager.Release(5)", "", "5"},
           {"M.CustomResourceBridgeManager.LoadCustomResource('nothing')", "", "none was used as a Resource"},
           {"M.UIObjectBridgeManager.DestroyUIByName('nothing', true)", "", "UIResManager"},
           {"CCore.LostHpBridgeManager.Ins == CCore.LostHpBridgeManager.Ins", "true"}});

    // The scripts say which number a word has.
    Run("CallTimer = {SingletonUpdate = print} LostHpManager = {getFightResultKeyByType = function(word) return word "
        "== 'crit' and 3 or 0 end}");
    // Has to follow the tables defined just above, since the numbers of the words are asked from
    // them.
    script::CsCallLuaMgr::InitLuaTable();
    // A key is the word's number times 100 plus the glyph: crit is 3, so its 7 is 307, "+" is 310
    // and "-" is 311. The digit 0 gets 312, because 300 is already the word itself. A word that
    // the scripts answer with 0, like miss, and names with too few or too many parts give 0.
    const std::pair<const char*, int> glyphs[] = {{"pre_fightword_crit", 300},   {"pre_fightword_crit_7", 307},
                                                  {"pre_fightword_crit_+", 310}, {"pre_fightword_crit_-", 311},
                                                  {"pre_fightword_crit_0", 312}, {"pre_fightword_miss", 0},
                                                  {"pre_fightword", 0},          {"a_b_c_d_e", 0}};
    for (const auto& [name, key] : glyphs) EXPECT_EQ(bridge::LostHpBridgeManager::GlyphKey(name), key) << name;

    object::FloatStringManager floating;
    auto* atlas = engine::Create<engine::Node>("digits")->AddComponent<ui::UIAtlas>();
    const auto seven = std::make_shared<ui::UISpriteData>();
    seven->name = "pre_fightword_crit_7";
    seven->SetRect(0, 0, 8, 8);
    // The second sprite has no name set; TakeGlyphs has to get past it without losing the first.
    atlas->SetSpriteList({seven, std::make_shared<ui::UISpriteData>()});
    atlas->SetSpriteMaterial(engine::Create<engine::Material>());
    // The texture is larger than the sprite, so the size of 8 by 8 checked below can come from the
    // sprite's rectangle but not from the whole picture.
    atlas->spriteMaterial()->SetMainTexture(engine::Create<engine::Texture2D>(32, 16));
    bridge::LostHpBridgeManager::TakeGlyphs(*atlas);
    // 307 is the key that GlyphKey gives for "pre_fightword_crit_7".
    const auto glyph = object::FloatSpriteRegistry::Instance->GetSpriteInfo(307, core::CombineType::eCT_ImageTrans);
    ASSERT_TRUE(glyph);
    EXPECT_EQ(glyph->Size(), (engine::Vector2{8, 8}));
}

struct Preloads : bridge::EnginePreloads {};

TEST_F(World, FiguresOfTheNextMapAreLoadedAhead) {
    // Looking a resource up is paired with UnloadResource, so that asking does not itself keep it
    // loaded; the local pointer still allows the question about the lock afterwards. A resource
    // that is not loaded counts as not locked.
    const auto isLocked = [&](int id) {
        const resource::ResourcePtr loaded = resources->GetLoadedResource(id);
        if (!loaded) return false;
        resources->UnloadResource(loaded);
        return loaded->IsLocked();
    };
    const std::vector<int> figures = {kLampman, kGhost, 99};
    const std::vector<std::uint32_t> nobody = {77};
    Preloads preloads;
    // With nothing requested, the progress is already complete.
    EXPECT_EQ(preloads.GetPreLoadProgress(), 1);
    // 99 is no known figure: it is logged, and the two before it are loaded and locked all the
    // same.
    preloads.PreLoadResource(figures, true);
    EXPECT_THAT(lines.Take(), testing::Contains(testing::HasSubstr("displayID = 99")));
    Steps(6);
    EXPECT_TRUE(isLocked(401) && isLocked(kLantern));
    for (int i = 0; i < 2; ++i) preloads.UnLockResource(nobody, figures);  // a second time does no harm
    // The unknown handle 77 is logged on the way and does not keep the figures from being
    // unlocked.
    EXPECT_FALSE(isLocked(401) || isLocked(kLantern));
    EXPECT_THAT(lines.Take(), testing::Contains(testing::HasSubstr("handle = 77")));
}

TEST_F(World, ATapTellsWhatItHit) {
    engine::Host::Start();
    core::TouchManager touches;
    touches.InitSingleton();
    Run("H = D.CreateDisplayObject(1, 0, 0, 0, 1, false, true, 0, 0, 0, 7)"
        " CallTimer = {SingletonUpdate = print} Answer('LuaDisplayBridgeManager')"
        " M.TouchStateBridgeManager.AutoRegTouchState(5, 3, 'tap', -1)");
    // As above, the script tables come first, LuaDisplayBridgeManager with them, because the
    // results of a tap are told to it.
    script::CsCallLuaMgr::InitLuaTable();
    // The pick below takes the figure's root node, so the figure has to be showing before the
    // first tap.
    ASSERT_TRUE(StepUntil([&] { return Eval("D.IsShowing(H)") == "true"; }));
    bool hits = true;
    // Adds the figure to the pick by hand, so the test does not depend on where the tap lands.
    // hits is captured by reference, which lets the loop switch from a hit to a miss.
    const int finger = object::DisplayObjectService::s_extendPickResult.Add([&](object::PickResult& pick) {
        if (hits) pick.Add(objects->GetDisplayObject(1)->GetRootNode()->GetPickResult());
    });
    // The first round hits the figure, whose leading 7 is the last number given to
    // CreateDisplayObject; the second hits nothing. Without arguments a note is its key and a
    // space, hence the space before the semicolon. The 5 is the number registered with
    // AutoRegTouchState.
    for (const char* told : {"InstSavePickResultData 7,1,0,0,0,0,0; InstSavePickResultList "
                             "int[],int[],float[],float[],float[],int[],int[]; ForceCallOnTouch 5",
                             "InstSaveNullResultData ; ForceCallOnTouch 5"}) {
        Notes();
        engine::Input::PlayTap({5, 6});
        for (int i = 0; i < 4; ++i) {
            // The frame goes first, so that the touch manager works on the input of that same
            // frame.
            engine::Frame::Run();
            touches.SingletonUpdate(0, 0.1f);
        }
        // Cuts what follows the first number after "Touch", so the remaining arguments are not
        // compared. gsub also returns a count, which the assignment drops.
        EXPECT_EQ(Run("local t = {} for _, note in ipairs(notes) do"
                      " t[#t + 1] = note:gsub('(Touch %d+).*', '%1') end return "
                      "table.concat(t, '; ')"),
                  told);
        hits = false;
    }
    // The list of pick handlers is static and this handler refers to local variables, so it must
    // be gone before the test returns.
    object::DisplayObjectService::s_extendPickResult.Remove(finger);
    engine::Host::Stop();
}

TEST_F(World, TheEngineBridgeMovesAndShowsFigures) {
    Run("H = D.CreateDisplayObject(1, 0, 0, 0, 1, false, true)");
    ASSERT_TRUE(StepUntil([&] { return Eval("D.IsShowing(H)") == "true"; }));
    // Handle 99 is unknown, and the calls differ on it: forcing it to show logs, asking whether it
    // shows answers false, GotoPath ignores it and GetMovePath reports an error. SetMousePos comes
    // before GetMousePos in its row, so the 2 is read back. Loading and unlocking refuse nil in
    // place of a list, where an empty list would do.
    Check({{"E.SetVIPObject(H)", ""},
           {"E.SetVIPObject(0)", "", "MPV"},
           {"E.ForceShowDisplay(H)", ""},
           {"E.ForceShowDisplay(99)", "", "EngineBridge.ForceDisplayShow Invalid display handle = 99"},
           {"E.IsDisplayReallyShow(H, false), E.IsDisplayReallyShow(99, false)", "true,false"},
           {"E.GetMovePath(H), E.Go(H, 0, 0, 0, 1, 0)", "nil,nil"},
           {"E.GetMovePath(99)", "", "none was used as a DisplayObject"},
           {"E.GotoPath(99, {{x = 0, y = 0, z = 0}}, 1, 0)", ""},
           {"E.GotoPath(H, {{x = 0, y = 0, z = 0}, {x = 5, y = 0, z = 0}}, 1, 0)", ""},
           {"E.DisplayObjectTskNums()", "1"},
           {"E.SetMousePos(1, 2, 3), E.GetMousePos().y", "nil,2"},
           {"E.SetShadowInfo(true, {x = 0, y = -1, z = 0, w = 2})", ""},
           {"E.HasResourceByDisplayID(1), E.HasResourceByDisplayID(99)", "true,false"},
           {"E.UnLockResource({H}, {1}, nil)", "", "none was used as a value"},
           {"E.PreLoadResource(nil, {1}, {})", "", "none was used as a value"},
           {"E.GetCameraFar(0)", "", "RenderSystemManager"}});
}

}  // namespace
}  // namespace bindings
