/*
 * Checks how the manager numbers elements, refuses or limits them, plays them out and deletes
 * them, and how it takes in a new data file. The fixture puts idle tracks in place of real ones,
 * builds a file of four small elements and loads it through the resource system. A test then
 * creates elements, lets time pass with Update and looks at numbers, counts or callbacks. The
 * quality limits and the pack flag are static, so the destructor sets them back.
 */
#include <gmock/gmock.h>

#include "element/manager/ElementCombineManager.h"
#include "element/manager/Types.h"
#include "element/play/ElementTrackFactory.h"
#include "object/registry/Figures.h"
#include "resource/items/ResourceConfig.h"

namespace element {
namespace {

using core::QualityLevel;
using testing::ElementsAre;
using testing::IsEmpty;

/// Does nothing but take its time.
class IdleTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;
    bool Begin() override { return true; }
};

/// Needs a figure.
class FigureTrack : public IdleTrack {
public:
    using IdleTrack::IdleTrack;
    bool Prepare() override { return WatchTrackObject(); }
};

// Bases are constructed in the order they are listed, so as the first base of the fixture this
// registers the element types before Figures is set up.
struct KnownElements {
    KnownElements() { RegisterElementTypes(); }
};

/// Elements: 1 lasts a second, 2 shows a spark, 3 is in a group, 4 loops on a figure.
class ManagerTest : KnownElements, public object::Figures {
protected:
    static constexpr int kPlain = 1, kSparkling = 2, kGrouped = 3, kLooping = 4;

    ManagerTest() {
        // The three kinds merely serve as slots for the test's tracks, whatever their names say.
        // ObjectTrackData under eFly brings the ResId that the sparkling element needs.
        RegisterTrack<IdleTrack, TrackData>(ElementTrackType::eHide);
        RegisterTrack<FigureTrack, TrackData>(ElementTrackType::eMove);
        RegisterTrack<IdleTrack, ObjectTrackData>(ElementTrackType::eFly);
        manager->InitSingleton();
        // The file's entry must be in the table before Bring, which asks it for the address to
        // store the bytes under.
        Add(ElementDataFile::kId, nullptr, "", resource::ResType::eElement);
        Bring(FileWith("plain"));
    }
    ~ManagerTest() override {
        resource::ResourceConfig::s_bHasExtraPack = false;
        manager->UnInitSingleton();
        EXPECT_EQ(manager->GetLiveCount() + manager->GetForcedCount() + manager->AllowElementCombineNums(), 0);
        QualityLevel::MaxSameTimeElementCombines.current = 40;
        QualityLevel::MaxSameTimeCreatedElements.current = 255;
    }

    static core::Bytes FileWith(const std::string& name) {
        ElementFile file;
        for (int id : {kPlain, kSparkling, kGrouped, kLooping}) {
            const auto element = std::make_shared<ElementData>();
            element->Id = id;
            element->Name = name;
            element->GroupId = id == kGrouped ? 1 : 0;
            element->Loop = id == kLooping;
            element->CasterDependent = id == kSparkling;
            const auto track = TrackData::Create(id == kSparkling ? ElementTrackType::eFly
                                                 : id == kLooping ? ElementTrackType::eMove
                                                                  : ElementTrackType::eHide);
            track->EndTime = 1;
            track->HitFrame = 3;
            // Unlike the track's place in the list, which is 0: the hit callback further down is
            // told 0, not 5.
            track->TrackIndex = 5;
            if (auto* shown = dynamic_cast<ObjectTrackData*>(track.get())) shown->ResId = kSpark;
            element->Tracks = {track};
            file.elements.push_back(element);
        }
        core::QelmarStream stream;
        file.Save(stream);
        return *stream.GetMemoryStream();
    }
    /// As the start does, and each update.
    void Bring(const core::Bytes& bytes) {
        // The first call stores the bytes compressed and waits until they are loaded as a
        // resource. Later calls hand plain bytes to the resource already loaded and parse them at
        // once, inside Guard, as they may be broken.
        if (!file) {
            resource::s_files[table->GetResInfo(ElementDataFile::kId)->GetFullUrl()] =
                core::ZlibUtil::CompressBuffer(bytes);
            file = resources->LoadResourceById(ElementDataFile::kId);
            ASSERT_TRUE(FramesUntil([&] { return file->IsLoaded(); }));
            return;
        }
        file->SkipCompressOnSetStream = true;
        engine::Guard("an update", [&] {
            file->SetStream(std::make_shared<core::QelmarStream>(bytes));
            file->Parse();
        });
    }

    std::shared_ptr<ElementCombineParam> Param(int element) const {
        const auto param = ElementCombineParam::Take();
        param->ElementId = element;
        return param;
    }
    std::uint32_t Create(int element = kPlain, bool autoRelease = true) {
        return manager->CreateCombine(Param(element), autoRelease);
    }
    void Update(int steps = 1) {
        while (steps-- > 0) manager->SingletonUpdate(0, 0.25f);
    }

    std::unique_ptr<ElementCombineManager> manager = std::make_unique<ElementCombineManager>();
    resource::ResourcePtr file;
};

TEST_F(ManagerTest, NumbersAreUsedAgain) {
    for (std::uint32_t id = 1; id <= 5; ++id) EXPECT_EQ(Create(), id);
    // 3 and 5 become free, and 5 must do so once although it is deleted twice, or it would be
    // given out twice. The highest number falls to 4. The one freed last comes back first: 5, then
    // 3, then the new 6.
    manager->DeleteCombine(3, true);
    manager->DeleteCombine(5, true);
    manager->DeleteCombine(5, true);
    manager->DeleteCombine(4000, true);
    EXPECT_EQ(manager->GetMaxCombineId(), 4u);
    EXPECT_EQ(Create(), 5u);
    EXPECT_EQ(Create(), 3u);
    EXPECT_EQ(Create(), 6u);
    while (manager->GetLiveCount() < 255) ASSERT_NE(Create(), 0u);
    EXPECT_EQ(Create(), 0u) << "all numbers are in use";
    // Four updates of 0.25 s make up the one second that a plain element lasts.
    Update(4);
    EXPECT_EQ(manager->GetLiveCount(), 0);
    EXPECT_EQ(manager->GetMaxCombineId(), 0u);
}

TEST_F(ManagerTest, RefusesWhatCannotPlay) {
    auto param = Param(kPlain);
    param->TargetPos.z = NAN;
    EXPECT_EQ(manager->CreateCombine(param, true), 0u);
    EXPECT_EQ(Create(77), 0u);
    // A limit of 1 lets two through, since creation is refused once more than that many are alive.
    // Force passes the limit.
    QualityLevel::MaxSameTimeCreatedElements.current = 1;
    EXPECT_EQ(Create(), 1u);
    EXPECT_EQ(Create(), 2u);
    EXPECT_EQ(Create(), 0u);
    param = Param(kPlain);
    param->Force = true;
    EXPECT_EQ(manager->CreateCombine(param, true), 3u);
}

TEST_F(ManagerTest, ACallerHearsOfHitsThatCannotBeShown) {
    std::vector<std::string> told;
    const auto make = [&] {
        const auto param = Param(kSparkling);
        param->HitCallback = [&](std::uint32_t id, ElementCombineParam&, int track, ElementTrackType) {
            told.push_back("time " + std::to_string(id) + " " + std::to_string(track));
            return true;
        };
        param->BeAttackedCallback = [&](std::uint32_t, ElementCombineParam&, int, ElementTrackType) {
            return told.emplace_back("hit"), true;
        };
        param->PlayEndCallback = [&](ElementCombineParam&) {
            told.emplace_back("over");
            // The list has three messages at the first end and more at later ones, so one element
            // follows and not an endless chain.
            if (told.size() == 3) Create(kSparkling);  // waits for the next frame
        };
        return manager->CreateCombine(param, true);
    };
    resource::ResourceConfig::s_bHasExtraPack = true;
    // 256 lies beyond the numbers 1 to 255 of elements that play. The hit is told in the next
    // Update and not inside CreateCombine, so the caller has its number first.
    EXPECT_EQ(make(), 256u);
    EXPECT_THAT(told, IsEmpty());
    Update();
    EXPECT_THAT(told, ElementsAre("time 256 0", "hit", "over"));
    resource::ResourceConfig::s_bHasExtraPack = false;
    EXPECT_EQ(make(), 1u) << "all is here now";
    // The element is marked CasterDependent, so having found its parts once must not settle the
    // question for the next call.
    resource::ResourceConfig::s_bHasExtraPack = true;
    EXPECT_EQ(make(), 256u) << "another caster needs other things";
}

TEST_F(ManagerTest, TheLastCallbackMayMakeTheNextOne) {
    const auto param = Param(kPlain);
    std::uint32_t next = 0;
    param->PlayEndCallback = [&](ElementCombineParam& over) {
        // The element deletes itself, twice, inside its last callback. Its number must be free at
        // once and just once: the next element gets the same one, no free number is left over, and
        // the one after takes id + 1.
        manager->DeleteCombine(over.CombineId, true);
        manager->DeleteCombine(over.CombineId, true);
        next = Create();
    };
    const std::uint32_t id = manager->CreateCombine(param, true);
    Update(4);
    EXPECT_EQ(next, id);
    EXPECT_EQ(manager->GetLiveCount(), 1);
    EXPECT_EQ(manager->GetFreeIdCount(), 0);
    EXPECT_EQ(Create(), id + 1);
}

TEST_F(ManagerTest, NothingBeginsOnceTheServiceEnds) {
    const auto param = Param(kPlain);
    int made = 0;
    param->TrackEndCallback = [&](int, ElementCombineParam& ended, ElementTrackType) {
        const auto next = std::make_shared<ElementCombineParam>();
        ended.CopyTo(next.get(), false);
        // The copy takes the callback along, so if creation still worked during the shutdown, each
        // end would make another element. The bound of 10 keeps such a failure finite.
        if (++made < 10) manager->CreateCombine(next, true);
    };
    manager->CreateCombine(param, true);
    manager->UnInitSingleton();
    EXPECT_EQ(manager->GetLiveCount(), 0);
    EXPECT_EQ(made, 1);
}

TEST_F(ManagerTest, WhoKeepsACombineDeletesIt) {
    const std::uint32_t own = Create(kPlain, false);
    Create();
    manager->ClearAllCombines(false, true);
    EXPECT_EQ(manager->GetLiveCount(), 1);
    // Two seconds are twice the element's length. Created without autoRelease, it stays after its
    // end until a clear that includes such elements.
    Update(8);
    EXPECT_TRUE(manager->GetCombine(own));
    manager->ClearAllCombines(true, true);
    EXPECT_FALSE(manager->GetCombine(own));
}

TEST_F(ManagerTest, ALoopEndsWhereItsFigureIsGone) {
    // Param names no figure for the looping track to watch, so the element created with
    // autoRelease goes at the first update instead of looping on.
    const std::uint32_t own = Create(kLooping, false);
    Create(kLooping);
    Update();
    EXPECT_EQ(manager->GetLiveCount(), 1);
    EXPECT_TRUE(manager->GetCombine(own)) << "its owner deletes it";
}

TEST_F(ManagerTest, TooManyAreShownInPart) {
    const auto limits = std::dynamic_pointer_cast<ElementLimitTable>(
        data::CsvTableRegistry::Instance->GetHolder(static_cast<int>(ElementLimitTable::kKind)));
    // Element 3 may play twice at a time and belongs to group 9. That is the group which
    // SetElementGroupLimit restricts below, not the GroupId 1 from the file.
    ASSERT_EQ(limits->LoadFromText("控制列,a,b,c,d\n,id,name,max,group\n,int,string,int,int\n,,,,\n,3,plain,2,9\n"),
              core::CsvLoadResult::eNone);
    // A limited element is created nevertheless; the manager notes its verdict in the caller's own
    // param, which is read after the call.
    const auto isLimited = [&](auto&& wish) {
        const auto param = Param(kGrouped);
        wish(*param);
        manager->CreateCombine(param, true);
        return param->Limited;
    };
    const auto plain = [](ElementCombineParam&) {};
    EXPECT_FALSE(isLimited(plain));
    EXPECT_FALSE(isLimited(plain));
    EXPECT_TRUE(isLimited(plain)) << "the table allows two";
    EXPECT_FALSE(isLimited([](ElementCombineParam& param) { param.Force = true; }));
    EXPECT_FALSE(isLimited([](ElementCombineParam& param) { param.WorldType = core::WorldType::eCutSceneWorld; }));
    manager->ClearAllCombines(true, true);
    manager->SetElementGroupLimit(9, 1);
    EXPECT_FALSE(isLimited(plain));
    manager->ClearAllCombines(true, true);
    EXPECT_FALSE(isLimited(plain)) << "the last one has gone";
    EXPECT_TRUE(isLimited(plain)) << "its group allows one";
    manager->ClearElementGroupLimit(0);
    manager->SetElementItemLimit(kGrouped, 50);
    EXPECT_FALSE(isLimited(plain));
    // Sets the overall limit to the manager's present count, so the next element exceeds it. The
    // live count of 4 below includes the two that were limited.
    QualityLevel::MaxSameTimeElementCombines.current = manager->AllowElementCombineNums();
    EXPECT_TRUE(isLimited(plain));
    ElementLimitInfo info;
    ASSERT_TRUE(manager->GetLimitInfo(info));
    EXPECT_EQ(info.liveCount, 4);
    EXPECT_EQ(info.elements.at(kGrouped)->count, 3);
}

TEST_F(ManagerTest, AnUpdateBringsOtherElements) {
    const std::uint32_t id = Create();
    Bring({1, 2, 3});
    EXPECT_EQ(manager->GetElementName(kPlain), "plain") << "a broken file changes nothing";
    Bring(FileWith("newer"));
    EXPECT_EQ(manager->GetElementName(kPlain), "newer");
    // An element that plays holds on to the record it started with, so a new file matters to later
    // ones.
    EXPECT_EQ(manager->GetCombine(id)->GetName(), "plain") << "what plays goes on as it was";
}

}  // namespace
}  // namespace element
