// Plays at random. SOAK_ROUNDS=1000 plays for long, SOAK_SEED=2 otherwise.
#include <cstdlib>
#include <random>

#include "core/stream/TextTokenStream.h"
#include "element/manager/ElementCombineManager.h"
#include "element/manager/Types.h"
#include "element/play/ElementTrackFactory.h"
#include "engine/strings/Convert.h"
#include "object/registry/Figures.h"
#include "render/camera/RenderSystemManager.h"
#include "render/posteffect/PostEffectManager.h"
#include "render/posteffect/Types.h"

namespace element {
namespace {

using engine::ToText;

int SoakSetting(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

struct AllKinds {
    AllKinds() {
        RegisterElementTypes();
        render::RegisterPostEffectTypes();
    }
};

/// Plays tracks of all kinds that the client knows, with values at random, on figures that come and go.
class SoakTest : AllKinds, public object::Figures {
protected:
    SoakTest() {
        core::QualityLevel::InstantiationBudget = 5;
        manager->InitSingleton();
        cameras->InitSingleton();
        effects->InitSingleton();
        EXPECT_EQ(
            tables.GetHolder(static_cast<int>(core::CsvKind::ePostEffect))
                ->LoadFromText("控制列,id,name,note,params\n,id,name,note,params\n,int,string,string,string\n,,,,\n"
                               ",3,haze,,\n,5,grey,,\n,7,far,,\n,10,waves,,\n"),
            core::CsvLoadResult::eNone);
        file = std::dynamic_pointer_cast<ElementDataFile>(
            resources->LoadResource(Add(ElementDataFile::kId, nullptr, "", resource::ResType::eElement), {}));
        for (int number = 1; number <= static_cast<int>(ElementTrackType::eSplineFly3D); ++number)
            if (TrackData::Create(ElementTrackType{number})) kinds.push_back(ElementTrackType{number});
    }

    ~SoakTest() override {
        effects->UnInitSingleton();
        cameras->UnInitSingleton();
    }

    int Pick(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }
    std::uint32_t Anybody() {
        const auto figure = figures.empty() ? nullptr : figures[random() % figures.size()].lock();
        return figure ? figure->GetDisplayHandle() : 0;
    }

    /// Numbers in its text are changed, whatever they mean.
    std::shared_ptr<TrackData> MakeTrack() {
        const std::shared_ptr<TrackData> track = TrackData::Create(kinds[random() % kinds.size()]);
        core::TextTokenStream plain;
        track->SaveText(plain);
        core::TextTokenStream tokens(plain.Text()), changed;
        while (tokens.HasMore()) {
            std::string token = tokens.ReadToken();
            static constexpr const char* kNumbers[] = {"0", "1", "-1", "2", "3", "10"};
            if (Pick(4) == 0 && engine::ParseNumber<float>(token)) token = kNumbers[Pick(6)];
            if (Pick(6) == 0 && (token == "True" || token == "False")) token = Pick(2) ? "True" : "False";
            changed.WriteToken(token);
        }
        core::TextTokenStream stored(changed.Text());
        if (!engine::Guard("values that no file has", [&] { track->LoadText(stored); })) return MakeTrack();
        track->Enabled = true;
        track->StartTime = static_cast<float>(Pick(4)) / 8;
        if (!track->IsEndless()) track->EndTime = track->StartTime + static_cast<float>(Pick(8)) / 8;
        if (auto* shown = dynamic_cast<ObjectTrackData*>(track.get())) {
            shown->ResId = Pick(8) ? kSpark : 0;
            shown->ResName = Pick(8) ? "spark" : "";
        }
        return track;
    }
    int MakeElement() {
        const auto element = std::make_shared<ElementData>();
        element->Id = ++lastElement;
        element->Loop = Pick(6) == 0;
        element->PlayForever = Pick(8) == 0;
        for (int i = 1 + Pick(4); i > 0; --i) {
            const auto track = MakeTrack();
            track->TrackIndex = i;
            element->Tracks.push_back(track);
            const auto keys = std::make_shared<TrackFrameKeys>();
            element->FrameKeys.push_back(keys);
            for (int key = Pick(4); key > 0; --key)
                keys->Offset.Keys.push_back({static_cast<float>(Pick(3)), {1, 2, 3}});
        }
        file->AddElementData(element->Id, element);
        return element->Id;
    }
    void Play() {
        const auto param = ElementCombineParam::Take();
        param->ElementId = MakeElement();
        param->SourceId = Anybody();
        param->TargetId = Anybody();
        param->DropItemId = param->DropFlyId = Pick(4) ? 0 : Anybody();
        param->TargetIds = {Anybody(), Anybody()};
        param->SourcePos = {static_cast<float>(Pick(5)), 0, 1};
        param->CaptureOnPrepare = Pick(2);
        param->Force = true;
        const auto meddle = [this] {
            if (Pick(3) == 0) manager->DeleteCombine(static_cast<std::uint32_t>(1 + Pick(9)), restores);
            if (Pick(5) == 0) objects->DeleteDisplayObject(Anybody());
            return Pick(2) == 0;
        };
        param->BeAttackedCallback = param->HitCallback = [meddle](std::uint32_t, ElementCombineParam&, int,
                                                                  ElementTrackType) { return meddle(); };
        param->TrackEndCallback = [meddle](int, ElementCombineParam&, ElementTrackType) { meddle(); };
        if (Pick(2)) objects->SetVIPObject(param->SourceId);
        manager->CreateCombine(param, Pick(4));
    }
    void Frame() {
        Step();
        manager->SingletonUpdate(0, 0.125f);
        cameras->GetPipeline(core::WorldType::eTrueWorld)->Render();
    }
    /// What no element may leave behind, however it has ended.
    std::string Camera() const {
        const engine::Node& camera = *cameras->GetMainCameraObject();
        const engine::Vector3 shaken = cameras->GetShakeOffset() + cameras->GetLookAtOffset();
        std::string text = shaken == engine::Vector3() ? "still" : "shaking";
        for (const auto* effect : camera.GetComponents<render::PostEffectsBase>())
            text += std::string(" ") + effect->GetType().name;
        return text + " " + std::to_string(camera.GetTransform().ChildCount());
    }
    static std::string LookOf(const object::DisplayObject& figure) {
        engine::Vector3 place;
        figure.GetPosValue(place);
        std::string text = std::isfinite(place.x + place.y + place.z) ? "" : "nowhere ";
        return text + (figure.IsShow() ? "seen" : "hidden") + (figure.GetAfterImage().enable ? " twice" : "");
    }

    std::unique_ptr<ElementCombineManager> manager = std::make_unique<ElementCombineManager>();
    std::unique_ptr<render::RenderSystemManager> cameras = std::make_unique<render::RenderSystemManager>();
    std::unique_ptr<render::PostEffectManager> effects = std::make_unique<render::PostEffectManager>();
    std::shared_ptr<ElementDataFile> file;
    std::vector<ElementTrackType> kinds;
    std::vector<std::weak_ptr<object::DisplayObject>> figures;
    int lastElement = 0;
    bool restores = true;  ///< figures, when a combine is deleted
    std::mt19937 random{static_cast<unsigned>(SoakSetting("SOAK_SEED", 7))};
};

TEST_F(SoakTest, WhateverIsDeletedHalfwayNothingIsLeft) {
    if (kinds.empty()) GTEST_SKIP() << "there are no tracks yet";
    engine::Log::SetEnabled(false);
    const std::string camera = Camera();
    for (int round = 0; round < SoakSetting("SOAK_ROUNDS", 40); ++round) {
        restores = round % 2;
        for (int i = 0; i < 60; ++i) {
            if (Pick(4) == 0) figures.push_back(objects->GetDisplayObject(Make(1 + Pick(2))));
            if (Pick(3) == 0) Play();
            if (Pick(9) == 0) objects->DeleteDisplayObject(Anybody());
            if (Pick(9) == 0) manager->SetCombineVisible(static_cast<std::uint32_t>(1 + Pick(9)), Pick(2));
            Frame();
        }
        manager->ClearAllCombines(true, restores);
        EXPECT_EQ(manager->GetLiveCount(), 0) << round;
        EXPECT_EQ(Camera(), camera) << round;
        for (const auto& weak : figures)
            if (const auto figure = weak.lock(); figure && !figure->bWillDestroy()) {
                EXPECT_TRUE(LookOf(*figure) == "seen" || (!restores && LookOf(*figure) == "hidden"))
                    << round << ": " << LookOf(*figure);
                objects->DeleteDisplayObject(figure->GetDisplayHandle());
            }
        figures.clear();
        file->ClearElements();
        ASSERT_TRUE(StepUntil([this] { return objects->DisplayObjectTskNums() == 0 && objects->ObjectNums() == 0; }))
            << round << ": " << objects->ObjectNums() << " things are still there";
    }
    engine::Log::SetEnabled(true);
    manager->UnInitSingleton();
    objects->OnLowMemoryCallback();
    if (const resource::ResourcePtr spark = resources->GetLoadedResource(kSpark)) {
        EXPECT_EQ(spark->InstanceCount(), 0);
        EXPECT_EQ(spark->RefCount(), 2) << "the manager's and this one";
        resources->UnloadResource(spark);
    }
}

}  // namespace
}  // namespace element
