#pragma once

#include <string>
#include <vector>

#include <gmock/gmock.h>

#include "element/play/ElementCombine.h"
#include "element/play/ElementTrackFactory.h"
#include "object/registry/Figures.h"

namespace element {

/// Two figures and one element, for tests of tracks. The keeper stands at 0, the gull ten units to his right.
///
///     class HideTest : public Stage {
///         HideTest() { RegisterLookTracks(); }
///     };
///     TEST_F(HideTest, ...) {
///         Add<HideTrackData>(ElementTrackType::eHide, 0, 1).ShowState = false;
///         Play();                                     // from the keeper, at the gull
///         Steps(8);                                   // eight steps are a second
///         EXPECT_THAT(told, ElementsAre("end 1"));
///     }
///
/// Things are loaded in the frame after the one that wants them. After each test nothing may be left of the element:
/// its figures are deleted, and then there must be no object at all.
class Stage : public object::Figures {
protected:
    static constexpr int kElement = 7;

    Stage() {
        core::QualityLevel::InstantiationBudget = 50;
        keeper = MakeNow(kKeeper);
        gull = MakeNow(kGull, {10, 0});
        data->Id = kElement;
        param->ElementId = kElement;
        param->SourceId = keeper->GetDisplayHandle();
        param->TargetId = gull->GetDisplayHandle();
        param->TargetPos = {10, 0, 0};
        const auto tell = [this](const char* what) {
            return [this, what](std::uint32_t, ElementCombineParam&, int track, ElementTrackType) {
                told.push_back(what + std::to_string(track));
                return goesOn;
            };
        };
        param->BeAttackedCallback = tell("hit ");
        param->HitCallback = tell("time ");
        param->TrackEndCallback = [this](int track, ElementCombineParam&, ElementTrackType) {
            told.push_back("end " + std::to_string(track));
        };
        param->PlayEndCallback = [this](ElementCombineParam&) { told.emplace_back("over"); };
    }
    ~Stage() override {
        if (combine) combine->Destroy(true);
        for (const auto& figure : {keeper, gull}) Delete(*figure);
        EXPECT_TRUE(StepUntil([this] { return objects->ObjectNums() == 0; }))
            << "something of the element is still there";
    }

    /// The first one has the index 1. From `start` to `end`, in seconds.
    template <class Data>
    Data& Add(ElementTrackType kind, float start = 0, float end = 1) {
        const auto track = std::dynamic_pointer_cast<Data>(TrackData::Create(kind));
        if (!track) throw engine::ArgumentError("nobody has registered this kind with this record");
        track->StartTime = start;
        track->EndTime = end;
        data->Tracks.push_back(track);
        track->TrackIndex = static_cast<int>(data->Tracks.size());
        if constexpr (std::derived_from<Data, ObjectTrackData>) {
            track->ResId = kSpark;
            track->ResName = "spark";
        }
        return *track;
    }
    /// Of the latest track.
    TrackFrameKeys& KeysOfLast() {
        const auto keys = std::make_shared<TrackFrameKeys>();
        data->FrameKeys.resize(data->Tracks.size());
        data->FrameKeys.back() = keys;
        return *keys;
    }
    /// What data and param say now.
    void Play() {
        combine = std::make_shared<ElementCombine>(1, param, data);
        combine->CreateTrackPlayers();
    }

    /// A frame of objects and element. The element lives on after its end, until the test destroys it.
    void Step(float seconds = 0.125f) {
        Figures::Step(seconds);
        if (combine && !isOver) isOver = combine->Advance(seconds);
    }
    void Steps(int count) {
        while (count-- > 0) Step();
    }
    void Delete(const object::DisplayObject& figure) {
        if (objects->GetDisplayObject(figure.GetDisplayHandle()).get() == &figure)
            objects->DeleteDisplayObject(figure.GetDisplayHandle());
    }
    /// Those that no figure has: what the element has put into the scene.
    std::vector<std::shared_ptr<object::ObjectWrapper>> Things() const {
        std::vector<std::shared_ptr<object::ObjectWrapper>> things;
        for (const auto& [id, element] : objects->GetFrameworkObjectMap(false))
            if (id != keeper->GetElementId() && id != gull->GetElementId())
                things.push_back(std::dynamic_pointer_cast<object::ObjectWrapper>(element));
        return things;
    }

    std::shared_ptr<object::DisplayObject> keeper, gull;
    std::shared_ptr<ElementData> data = std::make_shared<ElementData>();
    std::shared_ptr<ElementCombineParam> param = ElementCombineParam::Take();
    std::shared_ptr<ElementCombine> combine;
    bool isOver = false;
    std::vector<std::string> told;  ///< what the caller heard: "hit 1", "time 1", "end 1", "over"
    bool goesOn = true;             ///< what the caller answers to hits
};

}  // namespace element
