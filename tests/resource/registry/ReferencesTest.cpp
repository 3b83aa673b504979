/*
 * Tests ResourceRef, which holds a resource for as long as it lives, and how it gets along with
 * locks, preloaders and failures. The tests load through one or more references, run frames and
 * then compare the state, the number of calls and the count on the resource. The count is one
 * higher than the number of references that hold it.
 */
#include <gmock/gmock.h>

#include "resource/registry/Loads.h"
#include "resource/registry/ResPreloader.h"

namespace resource {
namespace {

using State = ResourceRef::State;
using testing::Contains;
using testing::Not;

class References : public Loads {
protected:
    References() { resources->GetManager(ResType::eCustom)->SetUnloadDelay(0); }

    // Expects one call, whether the load succeeds or fails. The callback writes to a local
    // variable, so the load has to end within these frames.
    ResourceRef::State LoadAndWait(ResourceRef& reference, int id) {
        int calls = 0;
        reference.Load({.id = id}, [&] { ++calls; });
        Frames();
        EXPECT_EQ(calls, 1) << id;
        return reference.GetState();
    }
};

TEST_F(References, GiveThemselvesBackAndTellTheEndOnce) {
    Add(300, "a");
    Add(301, nullptr);
    ResourceRef reference;
    EXPECT_EQ(reference.GetState(), State::eNone);
    EXPECT_EQ(LoadAndWait(reference, 300), State::eThere);
    EXPECT_EQ(reference.Progress(), 1);
    const ResourcePtr resource = reference.Shared();
    {
        ResourceRef second, moved;
        EXPECT_EQ(LoadAndWait(second, 300), State::eThere);
        moved = std::move(second);
        // Moving hands the hold over and adds none: reference and moved make 2, plus 1 is 3. The
        // pointer from Shared doesn't count.
        EXPECT_EQ(resource->RefCount(), 3);
    }
    EXPECT_EQ(resource->RefCount(), 2);
    // The second 301 falls into the retry delay and 4711 has no record, yet both must report their
    // failure once. Loading anew also gives up 300, which is destroyed by that.
    for (int id : {301, 301, 4711}) EXPECT_EQ(LoadAndWait(reference, id), State::eFailed) << id;
    EXPECT_TRUE(resource->IsDestroyed());

    // Nobody hears of what it gave up, even in the middle of the calls.
    ResourceRef first, other;
    int calls = 0;
    Add(302, "b");
    // Each callback resets the other reference, so whichever comes first silences the second and
    // one call remains.
    first.Load({.id = 302}, [&] { ++calls, other.Reset(); });
    other.Load({.id = 302}, [&] { ++calls, first.Reset(); });
    EXPECT_EQ(first.GetState(), State::eOnItsWay);
    Frames();
    EXPECT_EQ(calls, 1);
}

TEST_F(References, StayWhateverElseIsUnlocked) {
    Add(300, "a");
    ResourcePtr preloaded = resources->LoadResourceById({.id = 300, .locked = true});
    Frames();
    ResourceRef held;
    held.Load({.id = 300});
    // There is one lock to take back. The three calls too many must not eat into the reference
    // that held has.
    for (int i = 0; i < 4; ++i) resources->UnLockResource(300);
    Frames();
    EXPECT_TRUE(held.IsThere());
    held.Reset();
    Frames();
    EXPECT_TRUE(preloaded->IsDestroyed());

    // A preloader gives back what nobody has unlocked, and nothing twice.
    auto preloader = std::make_shared<ResPreloader>();
    preloader->AddResource(300, 1, true);
    preloader->AddResource(300, 1);
    Frames();
    held.Load({.id = 300});
    // Takes back the preloader's locked hold. The Reset after it must not return that hold again,
    // or the one of held would be lost.
    resources->UnLockResource(300);
    preloader->Reset();
    Frames();
    EXPECT_TRUE(held.IsThere());
    EXPECT_EQ(held->RefCount(), 2);
}

TEST_F(References, WithoutThemNothingIsFetched) {
    std::vector<ResourceRef> all(40);
    for (std::size_t i = 0; i < all.size(); ++i) {
        const int id = 300 + static_cast<int>(i);
        Add(id, "a");
        all[i].Load({.id = id});
    }
    const std::string last = resources->GetResInfo(339)->GetFullUrl();
    // Given up before the first frame, so the file of 339 must not be asked for at all.
    all.back().Reset();
    Frames(60);
    EXPECT_THAT(s_asked, Not(Contains(last)));
    EXPECT_TRUE(all[38].IsThere());
    all.back().Load({.id = 339});
    Frames();
    EXPECT_TRUE(all.back().IsThere());
}

TEST_F(References, OneMissingFileHarmsOnlyItself) {
    Add(310, "first");
    Add(311, "second");
    Add(312, nullptr);
    class Needs : public TestResource {
    public:
        using TestResource::TestResource;
        std::vector<int> GetDependencyIds() override { return ResID() < 312 ? std::vector{312} : std::vector<int>(); }
        // Fails if the missing dependency isn't in the list, so the list has to keep 312 even
        // though it couldn't be loaded.
        bool Parse() override { return Dependencies().FindDependency(312) && TestResource::Parse(); }
    };
    RegisterKind<Needs>({.kind = ResType::eCustom});
    ResourceRef first, second;
    EXPECT_EQ(LoadAndWait(first, 310), State::eThere);
    // 312 is still in its retry delay here, where a load of its own would be refused. 311 must
    // find it all the same.
    EXPECT_EQ(LoadAndWait(second, 311), State::eThere) << "right after the file was found missing";
}

TEST_F(References, PreloadersNoticeALateSuccess) {
    Add(300, nullptr);
    auto preloader = std::make_shared<ResPreloader>();
    preloader->AddResource(300, 1);
    Frames();
    preloader->Progress();
    EXPECT_FALSE(preloader->IsDone());
    s_files[resources->GetResInfo(300)->GetFullUrl()] = {'a'};
    ResourceService::s_fRetryDelay = 0;
    ResourceRef again;
    // Somebody else brings the resource in. The preloader isn't told and nothing is added again,
    // but its next Progress has to see the success.
    EXPECT_EQ(LoadAndWait(again, 300), State::eThere);
    ResourceService::s_fRetryDelay = 5;
    preloader->Progress();
    EXPECT_TRUE(preloader->IsDone());
    preloader->Reset();
}

}  // namespace
}  // namespace resource
