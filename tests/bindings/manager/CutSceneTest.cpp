/*
 * Plays cut-scene films from scripts while the player's own figure takes part, and checks what
 * state that figure is in during and after them. The fixture joins a theatre of films to the
 * scripted figures; films find the player through the Lua global hero, whose handle CharacterMgr
 * returns. The start and the end of a film go into a callback queue and reach Lua only when it is
 * flushed, where they become notes such as '1 wreck' and '2 wreck'.
 */
#include "bindings/manager/ManagerBindings.h"
#include "bindings/manager/ScriptedFigures.h"
#include "client/events/TimerManager.h"
#include "cutscene/play/Theatre.h"
#include "object/display/AttachFeature.h"
#include "script/calls/CsCallLuaMgr.h"

namespace bindings {
namespace {

using cutscene::CutSceneEquipKey;
using cutscene::EquipKeyAction;
using cutscene::ObjectCutSceneData;
using engine::Vector3;
using testing::HasSubstr;
using Binds = std::initializer_list<void (*)(script::Binder&)>;

/// Films with the hero of the scripts in them.
class ScriptedCutScenes : public cutscene::Theatre<ScriptedFigures> {
protected:
    ScriptedCutScenes() : Theatre(Binds{BindCutScenes}) {
        // GetMultiPlayerHandles reads hero anew at each call, so a test may change it at any time;
        // with hero nil it returns an empty table. The callback writes one note for each buffered
        // entry, the number and the film's name with a space between.
        Run(R"(
            C = luaBridge.manager.CutSceneBridgeManager
            CallTimer = {SingletonUpdate = print}
            CharacterMgr = {GetMultiPlayerHandles = function() return {hero} end}
            Answer('LuaCallBackMgr')
            LuaCallBackMgr.CallStringDelegateList = function(count)
                for i = 1, count do
                    notes[#notes + 1] = LuaCallBackMgr.CallOnTouchDic_intBuffer0[i] .. ' '
                        .. LuaCallBackMgr.CallOnTouchDic_stringBuffer0[i]
                end
            end)");
        // Comes after the script, so that CallTimer and CharacterMgr exist by the time it runs.
        script::CsCallLuaMgr::InitLuaTable();
    }

    // The film's second item has to be an ObjectCutSceneData, or the reference cast throws
    // std::bad_cast. With copiesHim the film acts with a copy; without it, the player's own figure
    // is used and has to be restored at the end. The equip key hangs a spark on eWeapon_l, so that
    // there is something to take off again.
    void AddHeroFilm(const std::string& name, int id, bool copiesHim) {
        const auto film = MakeFilm();
        auto& role = dynamic_cast<ObjectCutSceneData&>(*film->items[1]);
        role.IsUseClone = copiesHim;
        auto& keys = role.Keys<CutSceneEquipKey>(cutscene::CutSceneKeyType::eEquip);
        keys.emplace_back().EquipActions = {{EquipKeyAction::eAttachRes, core::eBoneName::eWeapon_l, "", kSpark}};
        film->SetMultiPlayerIdx(7, 0);
        AddFilm(name, id, film);
    }
    void PlayFilms(const std::string& names) {
        EXPECT_EQ(Eval("C.ActiveCutScenes({" + names + "}, 1, 2, 3, false, 0, 0, 0, 0, 0, 0, 0)"), "");
    }
    // Reading the notes also takes them away: after '1 wreck' was heard, the next call can give '2
    // wreck' alone.
    std::string Heard() {
        script::LuaCallbackQueue::Flush();
        return Notes();
    }
    // Each Heard takes its notes away, so they are added up over the frames. The match is exact:
    // one wrong or extra note and the wait can no longer succeed.
    bool UntilHeard(const std::string& wanted) {
        std::string heard;
        return PlayUntil([&] { return (heard += Heard()) == wanted; });
    }
    // Puts place, turn, layer, attached things, visibility, physics and animation into one text,
    // so that a single comparison covers them all and a failure prints both states. std::to_string
    // writes six decimals; smaller differences go unseen.
    std::string HeroState() const {
        const engine::Transform& place = hero->GetRootNode()->GetNode()->GetTransform();
        std::string text = std::to_string(place.Position().x) + " " + std::to_string(place.Position().z) + " " +
                           std::to_string(place.EulerAngles().y) + " layer " + std::to_string(place.GetNode().layer);
        for (const auto& item : hero->GetAttachFeature()->GetAttachedList(core::eBoneName::eMax_Bone))
            text += " " + std::to_string(item->ResId());
        text += hero->IsShowing() ? " seen" : " hidden";
        return text + (hero->GetFeature(object::FeatureType::eFT_Physics) ? " picked" : "") + " plays " +
               std::to_string(hero->GetCurAnimId());
    }

    std::shared_ptr<object::DisplayObject> hero;
};

TEST_F(ScriptedCutScenes, ThePlayersFigureIsAsBeforeWhenItHasPlayed) {
    hero = MakeNow(kLampman, {4, 5});
    hero->SetDirection(90);
    Run("hero = " + std::to_string(hero->GetDisplayHandle()));
    // The state is taken only once the figure stands, since the text holds its animation and a
    // figure still loading would give another one.
    ASSERT_TRUE(StepUntil([&] { return hero->IsPlayingAnim(kStand); }));
    const std::string before = HeroState();
    for (bool copiesHim : {false, true}) {
        const std::string name = copiesHim ? "copied" : "borrowed";
        AddHeroFilm(name, copiesHim ? 901 : 900, copiesHim);
        // Each film runs twice: once to its own end, well within 9 seconds, and once stopped by
        // the script after 1 second. Both ways must leave the same state and the same note.
        for (float stopAfter : {9.0f, 1.0f}) {
            SCOPED_TRACE(name);
            PlayFilms("'" + name + "'");
            // A request made while a film plays starts nothing; the log names the film that is
            // running.
            EXPECT_THAT(Eval("C.ActiveCutScenes({'other'}, 4, 5, 6, false, 0, 0, 0, 0, 0, 0, 0)"), "");
            EXPECT_THAT(log, HasSubstr("正在播放剧情" + name));
            ASSERT_TRUE(UntilHeard("1 " + name));
            Play(0.5f);
            // One comparison covers both films: a copy acts in the player's place, so his state is
            // unchanged, whereas the borrowed figure must differ by now.
            EXPECT_EQ(HeroState() == before, copiesHim) << HeroState();
            Play(stopAfter);
            if (stopAfter < 9) Run("C.StopCutScene(true)");
            EXPECT_EQ(HeroState(), before);
            EXPECT_EQ(Heard(), "2 " + name);
            EXPECT_EQ(Eval("C.IsInCutSceneMode()"), "false");
        }
    }
}

TEST_F(ScriptedCutScenes, WhatThePlayerGetsMeanwhileIsHis) {
    hero = MakeNow(kKeeper);
    Run("hero = " + std::to_string(hero->GetDisplayHandle()));
    hero->SetUseAnimationEventTree(true, 1);
    hero->SetVisible(false);
    const auto things = [&](core::eBoneName hand) { return hero->GetAttachFeature()->GetAttachedList(hand).size(); };
    AddHeroFilm("wreck", 900, false);
    PlayFilms("'wreck'");
    ASSERT_TRUE(UntilHeard("1 wreck"));
    Play(0.5f);
    EXPECT_EQ(things(core::eBoneName::eWeapon_l), 1u);
    EXPECT_EQ(hero->GetAnimEventParam(), 0) << "the film alone animates him";
    // This spark is given to the figure while the film runs. The end of the film must take off its
    // own spark at eWeapon_l and leave this one at eWeapon_r.
    hero->AttachByInfo(object::DisplayAttachInfo::Create(core::eBoneName::eWeapon_r, kSpark));
    Play(3);
    EXPECT_EQ(things(core::eBoneName::eWeapon_l), 0u);
    EXPECT_EQ(things(core::eBoneName::eWeapon_r), 1u);
    EXPECT_FALSE(hero->WantsVisible()) << "nor does it show him to the game";
}

TEST_F(ScriptedCutScenes, ThePlayersFigureMayGoMeanwhile) {
    hero = MakeNow(kKeeper);
    Run("hero = " + std::to_string(hero->GetDisplayHandle()));
    AddHeroFilm("wreck", 900, false);
    PlayFilms("'wreck'");
    ASSERT_TRUE(UntilHeard("1 wreck"));
    Play(0.5f);
    objects->DeleteDisplayObject(hero->GetDisplayHandle());
    // The Lua global hero still holds the handle of the deleted figure. The film has to run to its
    // end without it and must not move the figure made in the meantime.
    hero = MakeNow(kGull, {4, 5});
    const Vector3 place = hero->GetRootNode()->GetNode()->GetTransform().Position();
    Play(3);
    EXPECT_EQ(hero->GetRootNode()->GetNode()->GetTransform().Position(), place);
    EXPECT_EQ(Heard(), "2 wreck");

    // And there may be none.
    Run("hero = nil");
    PlayFilms("'wreck'");
    Play(4);
    EXPECT_EQ(Heard(), "1 wreck; 2 wreck");
    PlayFilms("'wreck', '', 'wreck'");
    // No frame is played in between, so the answer comes at once: one '2 wreck' and no '1 wreck',
    // meaning that nothing in the list was told as begun.
    EXPECT_EQ(Heard(), "2 wreck") << "one of them has no name";
}

}  // namespace
}  // namespace bindings
