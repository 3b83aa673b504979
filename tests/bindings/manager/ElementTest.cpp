/*
 * Plays elements through the script managers and checks when hits and ends are told, how handles
 * age and what scripts can ask about an element. The fixture puts two records into a resource file
 * by hand and gives them a track that does nothing but last. Time passes only when After is
 * called: it updates the combine manager, flushes the callback queue and takes the notes that the
 * Lua functions wrote.
 */
#include "bindings/engine/EngineBindings.h"
#include "bindings/manager/ManagerBindings.h"
#include "bindings/manager/ScriptedFigures.h"
#include "element/manager/ElementCombineManager.h"
#include "element/manager/Types.h"
#include "element/play/ElementTrackFactory.h"
#include "script/calls/CsCallLuaMgr.h"

namespace bindings {
namespace {

using element::ElementData;
using element::ElementTrackType;
using element::TrackData;
using testing::HasSubstr;

// Begins successfully and does nothing else, so that an element runs by time alone and needs no
// effect to be loaded.
class IdleTrack : public element::ElementTrack {
public:
    using ElementTrack::ElementTrack;
    bool Begin() override { return true; }
};

// A base class and not a member, because bases are built in the order they are listed: the element
// types are registered before ScriptedFigures and everything after it is constructed.
struct KnownElements {
    KnownElements() { element::RegisterElementTypes(); }
};

/// Element 1 lasts a quarter of a second and hits after a tenth; 2 wants a target.
class ScriptedElements : KnownElements, public ScriptedFigures {
protected:
    ScriptedElements() : ScriptedFigures({BindEngineBridge, BindElements, BindDisplay}) {
        // Puts the idle track in for eHide, the type that both records below use.
        element::RegisterTrack<IdleTrack, TrackData>(ElementTrackType::eHide);
        manager.InitSingleton();
        const auto file = std::dynamic_pointer_cast<element::ElementDataFile>(
            resources->LoadResource(Add(6, nullptr, "", resource::ResType::eElement), {}));
        for (int id : {1, 2}) {
            const auto record = std::make_shared<ElementData>();
            record->Name = id == 1 ? "flare" : "signal";
            record->Settings.RequiresTarget = id == 2;
            record->Id = id;
            const auto track = TrackData::Create(ElementTrackType::eHide);
            track->EndTime = 0.25f;
            // Three frames for a tenth of a second means 30 frames to the second: 3 / 30 = 0.1.
            track->HitFrame = 3;
            track->TrackIndex = 4;
            record->Tracks = {track};
            file->AddElementData(id, record);
        }
        // Note installs a callback that takes one value from each named buffer for each entry and
        // joins them behind the callback's name, in the order the buffers are listed. Play hides a
        // long argument list in which only the element, the two callback numbers and autoDelete
        // vary.
        Run(R"(
            E, M, D = luaBridge.EngineBridge.EngineBridgeManager, luaBridge.manager.ElementBridgeManager,
                luaBridge.manager.DisplayBridgeManager
            CallTimer = {SingletonUpdate = print}
            Answer('LuaCallBackMgr')
            local function Note(name, ...)
                local lists = {...}
                LuaCallBackMgr[name] = function(count)
                    for i = 1, count do
                        local t = {name}
                        for _, list in ipairs(lists) do t[#t + 1] = LuaCallBackMgr['CallOnTouchDic_' .. list][i] end
                        notes[#notes + 1] = table.concat(t, ' ')
                    end
                end
            end
            Note('CallOnElementConfigTimeDic', 'intBuffer0', 'uintBuffer0', 'intBuffer1', 'intBuffer2', 'intBuffer3')
            Note('CallOnPlayCombineComDic', 'intBuffer0', 'intBuffer1', 'uintBuffer0')
            function Play(element, playEnd, hit, autoDelete)
                return M.CreateElementCombine(element, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, false, 0, playEnd, 0, 1, 1, 1, false,
                    0, '', nil, '', '', false, '', 0, 0, 0, 0, hit, autoDelete, 1, 1, 1, 0, nil)
            end)");
        script::CsCallLuaMgr::InitLuaTable();
    }
    // This body runs before members and bases are destroyed, so the manager is taken down while
    // the figures and resources it may use still exist.
    ~ScriptedElements() override { manager.UnInitSingleton(); }
    // The update fills the queue, the flush passes it to Lua and Notes collects the result; in
    // another order the notes would come one call late.
    std::string After(float seconds) {
        manager.SingletonUpdate(0, seconds);
        script::LuaCallbackQueue::Flush();
        return Notes();
    }

    element::ElementCombineManager manager;
};

TEST_F(ScriptedElements, TheyTellOfHitsAndEnds) {
    EXPECT_EQ(Eval("Play(1, 21, 22, true) % 1000"), "1");
    EXPECT_EQ(After(0.05f), "");
    // The time is now 0.15, past the hit at 0.1 but short of the end at 0.25, which the next step
    // to 0.35 crosses. In the note, 22 is the hit number given to Play and 4 is the TrackIndex of
    // the record.
    EXPECT_EQ(After(0.1f), "CallOnElementConfigTimeDic 22 1 1 4 11");
    EXPECT_EQ(After(0.2f), "CallOnPlayCombineComDic 21 1 1");
    EXPECT_EQ(Eval("Play(1, 0, 0, true) % 1000"), "1") << "the number is used again";
    // With 0 for both callbacks nothing is told, although a whole second covers the hit and the
    // end.
    EXPECT_EQ(After(1), "");
}

TEST_F(ScriptedElements, AnOldHandleMeansNothing) {
    Run("old = Play(1, 0, 0, false)");
    Check({{"M.DeleteElementCombine(old)", ""}});
    Run("new = Play(1, 0, 0, false)");
    // The last three digits of a handle are the place in the manager, and each new use of a place
    // adds 1000. The old handle therefore names the same place but an earlier use, and deleting by
    // it leaves the new element alive.
    Check({{"new - old", "1000"},
           {"M.DeleteElementCombine(old, false)", ""},
           {"M.DeleteElementCombine(900)", "", "the element 900"}});
    EXPECT_EQ(manager.GetLiveCount(), 1);
    // Works with the manager's own number 1 and not with a script handle. The element made next
    // from C++ gets that number again, yet the script's handle must not reach it.
    manager.DeleteCombine(1, true);
    const auto others = element::ElementCombineParam::Take();
    others->ElementId = 1;
    EXPECT_EQ(manager.CreateCombine(others, false), 1u);
    Check({{"M.DeleteElementCombine(new)", ""}});
    EXPECT_EQ(manager.GetLiveCount(), 1) << "a cut-scene plays it";
    manager.DeleteCombine(1, true);
    Check({{"M.DeleteElementCombine(Play(1, 0, 0, false))", ""}, {"Play(77, 0, 0, true)", "0", "can not find ID:77"}});
    EXPECT_EQ(manager.GetLiveCount(), 0);
}

TEST_F(ScriptedElements, ScriptsAskWhatAnElementNeeds) {
    // Element 2 requires a target, and only the last argument counts as one: 5 in the middle is
    // not enough, 5 at the end is.
    Check({{"M.GetElementName(1)", "flare"},
           {"E.CanCreateElement(1, 0, 0)", "true"},
           {"E.CanCreateElement(2, 5, 0)", "false"},
           {"E.CanCreateElement(2, 0, 5)", "true"},
           {"E.HasElementAnimationInfo(1)", "false"},
           {"E.GetElementAttackTime(1)", "0"},
           {"E.GetElementMinBlankTime(1) > 5", "true"},
           {"D.SetElementGroupLimit(3, 2)", ""},
           {"D.ClearElementGroupLimit()", ""},
           {"D.SetElementItemLimit(1, 2)", ""}});
    // The limit of 2 set for group 3 is gone after the clearing. 2147483647, the largest 32-bit
    // int, is what the text shows for a group without a limit.
    EXPECT_THAT(Eval("E.GetElementUseInfoString()"), HasSubstr("[第3组元素上限2147483647"));
}

}  // namespace
}  // namespace bindings
