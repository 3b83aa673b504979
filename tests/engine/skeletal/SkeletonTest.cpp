/*
 * Reads a small two-bone figure from text and checks where its wing ends up while motions play,
 * loop, mix and mirror, which pictures its skins give, and how bad data is refused. Update moves
 * the time on and places the bones; the tests then read a bone's placement or the vertices of a
 * freshly written mesh.
 */
#include <gtest/gtest.h>

#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/skeletal/Skeleton.h"

namespace engine {
namespace {

constexpr const char* kAtlas = "100 100\nfist 0 0 10 20\npalm 50 50 50 50\n";
// A key is a time and a value. The x keys of the wing stand in reverse order, and must still give
// 4 at half a second.
constexpr const char* kGull = R"({
    "bones": [{"name": "body", "x": 5}, {"name": "wing", "parent": "body", "y": 10}],
    "slots": [{"name": "tip", "bone": "wing", "picture": "fist"}],
    "skins": {"winter": {"tip": {"fist": {"width": 2, "height": 2}}},
              "default": {"tip": {"fist": {"width": 10, "height": 20}, "palm": {"width": 4, "height": 4}}}},
    "motions": {"flap": {"bones": {"wing": {"angle": [[0, 0], [1, 90]], "x": [[1, 8], [0, 0]]}},
                         "slots": {"tip": {"picture": [[0, "fist"], [0.5, "palm"]]}}},
                "glide": {"bones": {"body": {"y": [[0, 100]]}}}}})";

class SkeletonTest : public testing::Test {
protected:
    ~SkeletonTest() override { ObjectStore::Clear(); }
    void ExpectWing(float x, float y, float angle, const char* why) {
        const Skeleton::Placement& wing = gull_.BonePlacement(1);
        EXPECT_NEAR(wing.position.x, x, 1e-3f) << why;
        EXPECT_NEAR(wing.position.y, y, 1e-3f) << why;
        EXPECT_NEAR(wing.Angle(), angle, 1e-3f) << why;
    }
    std::vector<Vector3> Vertices() {
        Mesh* mesh = Create<Mesh>();
        gull_.WriteMesh(*mesh, 0.5f, 1);
        return mesh->Vertices();
    }
    Skeleton gull_{SkeletonData::Read(kGull, kAtlas)};
};

TEST_F(SkeletonTest, MotionsPlayMixAndFollowEachOther) {
    ExpectWing(5, 10, 0, "at rest");
    EXPECT_FALSE(gull_.SetMotion(0, "swim", true));
    Skeleton::Entry flap = gull_.SetMotion(0, "flap", true);
    gull_.Update(0.5f);
    ExpectWing(9, 10, 45, "half way");
    // The time is now 1.75, which is 0.75 into the second round: x is 5 + 6 and the angle 0.75 *
    // 90.
    gull_.Update(1.25f);
    ExpectWing(11, 10, 67.5f, "in the second round");

    Skeleton::Entry glide = gull_.AddMotion(0, "glide", false);
    glide->mixDuration = 2;
    gull_.Update(0);
    EXPECT_EQ(gull_.Current(0), glide);
    // Holds the flap at 0.75 while it fades out, so that the mix can be worked out. Half way, x is
    // 5 + 6 / 2, y is 10 + 100 / 2 and the angle 67.5 / 2.
    flap->timeScale = 0;
    gull_.Update(1);
    ExpectWing(8, 60, 33.75f, "half of each");
    gull_.Update(1);
    ExpectWing(5, 110, 0, "glides");
    gull_.flipX = true;
    gull_.Update(0);
    ExpectWing(-5, 110, 180, "mirrored");
}

TEST_F(SkeletonTest, ShowsThePicturesOfItsSkin) {
    // The picture of 10 by 20 is centred on the wing at (5, 10), so it spans 0 to 10 and 0 to 20,
    // and the scale of 0.5 halves that.
    EXPECT_EQ(Vertices(), (std::vector<Vector3>{{0, 0, 0}, {0, 10, 0}, {5, 10, 0}, {5, 0, 0}}));
    gull_.skin = "winter";
    EXPECT_EQ(Vertices()[0], (Vector3{2, 4.5f, 0}));
    gull_.SetMotion(0, "flap", false);
    gull_.Update(0.5f);
    EXPECT_EQ(Vertices().size(), 4u) << "the default skin has what this one lacks";
}

TEST_F(SkeletonTest, NamesWhatIsWrong) {
    struct {
        const char *json, *atlas, *message;
    } cases[] = {{"{", kAtlas, "a figure can't be read"},
                 {"{}", kAtlas, "the figure has no bones"},
                 {R"({"bones": [{"name": "a", "parent": "b"}]})", kAtlas, "there is no bone b"},
                 {kGull, "", "the pictures' texture has no size"},
                 {kGull, "9 9 fist 1 2 3 4", "the texture has no picture palm"}};
    // Each text has one fault, and the error must name it. The last atlas is well formed but lacks
    // the palm that the figure uses.
    for (const auto& each : cases) {
        try {
            SkeletonData::Read(each.json, each.atlas);
            ADD_FAILURE() << each.message;
        } catch (const DataError& error) {
            EXPECT_NE(std::string(error.what()).find(each.message), std::string::npos) << error.what();
        }
    }
}

}  // namespace
}  // namespace engine
