/*
 * Checks that an effect listed for an animation appears, follows and ends with the figure that
 * plays it. The fixture writes a small event file into the table of resources and loads it before
 * a test makes its figure. The test then walks, waits and looks for the spark among the framework
 * objects, first through a whole life of the effect and then with the walk broken off or the
 * figure deleted.
 */
#include "core/stream/QelmarStream.h"
#include "object/motion/Concomitants.h"
#include "object/registry/Figures.h"

namespace object {
namespace {

/// The keeper's walk has an event with a spark, which comes after half a second and is over in one more.
class ConcomitantsTest : public Figures {
protected:
    ConcomitantsTest() {
        ConcomitantFile file;
        ConcomitantDef event;
        event.Id = 5;
        event.EffectName = "spark";
        event.EffectId = kSpark;
        event.EffectStart = 0.5f;
        event.EffectDuration = 1;
        file.definitions = {event};
        // The two lists of model 401 run side by side: event 5 stands in the third place and takes
        // the offset in the third place, (0, 1, 2).
        file.models = {{401, {{.EventIds = {0, 0, 5}, .Offsets = {{}, {}, {0, 1, 2}}}}}};
        core::QelmarStream stream;
        file.Transfer(stream);
        Add(13, nullptr, "", resource::ResType::eConcomitant);
        resource::s_files[table->GetResInfo(13)->GetFullUrl()] =
            core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream());
        events.Load({.id = 13});
        EXPECT_TRUE(StepUntil([&] { return events.IsThere(); }));
    }
    ~ConcomitantsTest() override { objects->ReleaseAll(); }

    // Looks through both object maps, flagged and not, and returns the first element with the
    // spark's resource, or null if there is none.
    std::shared_ptr<DisplayElement> Spark() const {
        for (bool flagged : {true, false})
            for (const auto& [id, element] : objects->GetFrameworkObjectMap(flagged))
                if (element->GetInfo()->m_uResID == kSpark) return element;
        return nullptr;
    }
    resource::ResourceRef events;
};

TEST_F(ConcomitantsTest, AnEffectGoesAlongWithAnAnimation) {
    const std::shared_ptr<DisplayObject> keeper = MakeNow(kKeeper, {10, 10});
    // With the figure turned and away from the origin, an offset that was added in world space
    // would miss the expected place.
    keeper->SetDirection(90);
    Steps(2);
    auto play = [&](int animation) {
        keeper->PlayAnim(animation, 0, true, 0);
        ASSERT_TRUE(StepUntil([&] { return keeper->IsPlayingAnim(animation); }));
    };
    play(kWalk);
    // Three steps end before the start at 0.5, two more pass it.
    Steps(3);
    EXPECT_FALSE(Spark()) << "too early";
    Steps(2);
    ASSERT_TRUE(Spark());
    const engine::Transform& figure = keeper->GetRootNode()->GetNode()->GetTransform();
    EXPECT_LT((Spark()->GetInfo()->m_pos - figure.TransformPoint({0, 1, 2})).Magnitude(), 0.01f);
    for (bool isSeen : {false, true}) {
        keeper->SetShield(!isSeen);
        Step();
        EXPECT_EQ(Spark()->GetInfo()->m_bVisible, isSeen) << "with its figure";
    }
    // The spark starts at 0.5 and lasts 1, so these steps take the walk past 1.5.
    Steps(9);
    EXPECT_FALSE(Spark()) << "it is over";

    play(kWalk);
    Steps(5);
    EXPECT_TRUE(Spark());
    play(kStand);
    EXPECT_FALSE(Spark()) << "something else plays";
    play(kWalk);
    Steps(5);
    EXPECT_TRUE(Spark());
    // The walk still goes on here, so the spark has to vanish because of the deletion and not
    // because its time is up.
    objects->DeleteDisplayObject(keeper->GetDisplayHandle());
    Step();
    EXPECT_FALSE(Spark());
}

}  // namespace
}  // namespace object
