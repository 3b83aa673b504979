/*
 * Gives cut-scene tests a running world: it starts the player, the cameras and the sounds, builds
 * a small film, stores it as a loadable resource and drives the frames. A film has to be added
 * with AddFilm() before the player is asked for it by name. The callbacks made by Request() write
 * into told, which the waiting methods watch while Play() and PlayUntil() step the world and the
 * player together. State() boils everything down to one text, so that a text taken before a
 * playing can be compared with one taken after it.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "cutscene/play/CutScenesSingleton.h"
#include "cutscene/play/Types.h"
#include "engine/render/RenderSettings.h"
#include "media/sound/SoundSingleton.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"

namespace cutscene {

/// The small world of object::Figures with a camera, and cut-scenes that play there.
///
/// All of them last two seconds, and show the keeper, who walks from (1, 0, 0) to (3, 0, 0), as role 7.
template <class World = object::Figures>
class Theatre : public World {
protected:
    using World::Add, World::Step, World::kKeeper, World::now, World::objects, World::table, World::tables;

    // The members at the end have initializers, so the player, the cameras and the sounds already
    // exist when this body runs.
    template <class... Arguments>
    explicit Theatre(Arguments... arguments) : World(std::move(arguments)...) {
        RegisterCutSceneTypes();
        resource::RegisterKindManagers(*this->resources);
        player->InitSingleton();
        cameras->InitSingleton();
        // Place and field of view differ from those in MakeFilm(), (0, 1, -5) and 50, so State()
        // reveals a camera that was not put back.
        cameras->GetMainCamera()->GetTransform().SetPosition({0, 2, -9});
        cameras->GetMainCamera()->fieldOfView = 33;
        cameras->GetCachedMainCamera();
        // With one group muted from the start, State() can show a mute that was lifted as well as
        // one that was left behind.
        sounds->SetGroupMute(media::SoundGroup::eSG_Group2, true);
    }
    // The player is shut down and destroyed while the cameras are still initialised. Left to the
    // destruction of the members, it would live on past their UnInitSingleton().
    ~Theatre() override {
        player->UnInitSingleton();
        player = nullptr;
        cameras->UnInitSingleton();
    }

    // The camera becomes items[0] and the keeper items[1]. Tests reach into the film by these
    // indices, so the order of the two Add() calls matters. Each call builds a new film, which a
    // test may alter freely.
    static std::shared_ptr<CutSceneData> MakeFilm(bool inTrueWorld = false) {
        auto film = std::make_shared<CutSceneData>();
        film->settings.IsTrueWold = inTrueWorld;
        film->settings.TotalTime = 2;
        auto camera = std::make_unique<CameraCutSceneData>();
        camera->EndTime = 2;
        camera->SetFov(50);
        camera->Keys<CutSceneCamPosKey>(CutSceneKeyType::ePosition).emplace_back().Points = {{0, 1, -5}};
        film->Add(std::move(camera));
        auto keeper = std::make_unique<ObjectCutSceneData>();
        keeper->EndTime = 2;
        keeper->RoleEditID = 7;
        keeper->DisplayID = kKeeper;
        auto& way = keeper->Keys<CutScenePositionKey>(CutSceneKeyType::ePosition);
        way.resize(2);
        way[0].interpolationCoe = 0.5f;
        way[0].Points = {{1, 0, 0}};
        way[1].KeyTime = 2;
        way[1].Points = {{3, 0, 0}};
        film->Add(std::move(keeper));
        return film;
    }
    /// As the resource of that number. None is a file that can't be read.
    void AddFilm(const std::string& name, int id, const std::shared_ptr<CutSceneData>& film) {
        core::QelmarStream stream;
        if (film)
            film->Write(stream);
        else
            stream.WriteShort(99);
        // Has to come before the bytes are filed, because their address is read from the table
        // entry that this makes.
        Add(id, nullptr, "", resource::ResType::eCutScene);
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
        rows += "," + name + "," + std::to_string(id) + ",1,1\n";
        // A filled holder ignores further loads, so it is reset and given all rows again, those of
        // earlier films included. For "wreck" and 900 the new row is ",wreck,900,1,1".
        const auto names = tables.GetHolder(static_cast<int>(core::CsvKind::eCutSceneInfo));
        names->ResetForLoad();
        EXPECT_EQ(names->LoadFromText(rows), core::CsvLoadResult::eNone);
    }

    /// Notes who calls: "start wreck 5", "stop wreck 6".
    PlayRequestPtr Request(const std::string& next = "", PlayRequestPtr nextRequest = nullptr) {
        // The callbacks keep a pointer to this Theatre, so the request must not be told anything
        // after the Theatre is gone.
        const auto request = std::make_shared<CutScenePlayRequest>();
        const auto note = [this](const char* what) {
            return [this, what](const std::string& name, int, int argument) {
                told.push_back(what + name + " " + std::to_string(argument));
            };
        };
        request->StartArg = 5;
        request->OnStarted = note("start ");
        request->StopArg = 6;
        request->OnStopped = note("stop ");
        request->NextCutName = next;
        request->Next = std::move(nextRequest);
        return request;
    }

    // A step of 1/8 second is exact in binary, so whole seconds give exact counts: Play(1) makes 8
    // frames and Play(3) makes 24. Other lengths are rounded up to the next step. The world moves
    // first, so the player sees the new time.
    void Play(float seconds) {
        constexpr float kStep = 0.125f;
        for (; seconds > 0; seconds -= kStep) {
            Step(kStep);
            player->SingletonUpdate(static_cast<float>(now), kStep);
            player->PrepareRender();
        }
    }
    // Steps with a delta of 0, so that loading can go on without using up any of the film. The
    // condition is checked before each step, and one that already holds costs no frame.
    template <class Condition>
    bool PlayUntil(Condition holds) {
        return core::Until([&] {
            if (holds()) return true;
            Step(0);
            player->SingletonUpdate(static_cast<float>(now), 0);
            player->PrepareRender();
            return false;
        });
    }
    /// From the first frame on, with its figures.
    void Begin() {
        // told must be empty at the call, or an entry from an earlier playing ends this wait at
        // once. A failed ASSERT leaves only this method, not the test that called it.
        ASSERT_TRUE(PlayUntil([&] { return !told.empty(); }));
        ASSERT_TRUE(PlayUntil([&] {
            // Looked up anew each time, since the figure may not exist yet when the start is told.
            const auto keeper = objects->GetDisplayObject(1);
            return keeper && keeper->IsShowing();
        }));
    }

    /// What could tell that a cut-scene has played.
    std::string State() {
        const engine::Camera& camera = *cameras->GetMainCamera();
        const engine::Vector3 place = camera.GetTransform().Position(), angles = camera.GetTransform().EulerAngles();
        std::string text = "camera";
        for (float value : {place.x, place.y, place.z, angles.x, angles.y, angles.z, camera.fieldOfView})
            text += " " + std::to_string(value);
        const engine::RenderSettings& fog = engine::RenderSettings::Get();
        for (float value : {fog.fogStartDistance, fog.fogEndDistance, fog.fogDensity})
            text += " " + std::to_string(value);
        text += camera.seesFog ? " seen" : " unseen";
        text += camera.GetNode().ActiveInHierarchy() ? " on" : " off";
        text += cameras->GetCachedMainCamera() == &camera ? " main" : " second";
        text += cameras->GetPipeline(core::WorldType::eTrueWorld)->IsShaking() ? " shaking" : " still";
        text += objects->EnableLookAndPick() && objects->LookFollow() ? ", picking" : ", no picking";
        text += ", mute";
        for (int group = 0; group < 10; ++group)
            text += sounds->GetGroupMute(static_cast<media::SoundGroup>(group)) ? "1" : "0";
        const auto figures = objects->GetDisplayObjects();
        // Empty entries in the list are not counted.
        text += ", figures " + std::to_string(std::ranges::count_if(figures, [](const auto& each) { return !!each; }));
        text += player->IsInCutSceneMode() ? ", playing" : ", idle";
        // Films are numbered from 900 on, so one that is still held shows up as ", 1 of 900",
        // while the world's own resources stay out of the text.
        for (const auto& [id, count] : resource::ResourceItem::InstanceCounts())
            if (count != 0 && id >= 900) text += ", " + std::to_string(count) + " of " + std::to_string(id);
        return text;
    }

    // Starts with the header rows. AddFilm() appends one row for each film and loads the whole
    // text again.
    std::string rows = "控制列,name,number,size,size 2\n,name,id,size,size2\n,string,int,float,float\n,,,,\n";
    std::vector<std::string> told;
    std::unique_ptr<media::SoundSingleton> sounds = std::make_unique<media::SoundSingleton>();
    std::unique_ptr<render::RenderSystemManager> cameras = std::make_unique<render::RenderSystemManager>();
    std::unique_ptr<CutScenesSingleton> player = std::make_unique<CutScenesSingleton>();
};

}  // namespace cutscene
