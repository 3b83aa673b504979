/*
 * Checks two unrelated things: effects that CameraEffect places before a camera node, and the
 * binary form of ExtParticleFile. The first test switches one effect on and off around its loading
 * and counts the active nodes; the second writes a file to a stream and reads it back into a fresh
 * object.
 */
#include <gmock/gmock.h>

#include "object/effects/CameraEffect.h"
#include "object/effects/ExtParticle.h"
#include "object/registry/Figures.h"

namespace object {
namespace {

using engine::Vector3;

TEST_F(Figures, EffectsStandBeforeTheCamera) {
    auto* eye = engine::Create<engine::Node>("eye");
    eye->GetTransform().SetPosition({1, 2, 3});
    eye->GetTransform().SetLocalEulerAngles({0, 90, 0});
    auto find = [] {
        std::vector<engine::Node*> sparks;
        for (engine::Node* node : engine::FindObjects<engine::Node>())
            if (node->name == "spark" && node->ActiveInHierarchy()) sparks.push_back(node);
        return sparks;
    };
    {
        // The block ends the life of effects, which has to take its spark along.
        CameraEffect effects(core::WorldType::eTrueWorld, *eye);
        effects.SetCameraEffect(true, kSpark);
        effects.SetCameraEffect(false, kSpark);  // before it is there
        Steps(5);
        EXPECT_EQ(find().size(), 0u);
        effects.SetCameraEffect(true, kSpark);
        effects.SetCameraEffect(true, kSpark);
        ASSERT_TRUE(StepUntil([&] { return !find().empty(); }));
        EXPECT_EQ(find().size(), 1u);
        // Turned by 90 degrees the camera looks along x, and the spark stands 10 before it: 1 + 10
        // = 11.
        EXPECT_LT(engine::Distance(find()[0]->GetTransform().Position(), {11, 2, 3}), 0.001f);
        effects.RemoveCameraEffect(7);
    }
    EXPECT_EQ(find().size(), 0u);
}

TEST(ExtParticleTest, FilesHoldAllThatWasWritten) {
    using namespace extparticle;
    ExtParticleFile file;
    core::QelmarStream plain;
    file.Write(plain);
    EXPECT_EQ(plain.GetMemoryStream()->size(), 131u);

    file.animations.path = "p";
    file.animations.children.resize(2);
    file.animations.children[1].name = "second";
    file.animations.resourceId = 7;
    file.animations.resourceName = "无";
    file.animations.behaviorB.curve2.constant = 0.5f;
    file.shapes.radius = 3;
    core::QelmarStream stream;
    file.Write(stream);
    ExtParticleFile copy;
    core::QelmarStream back(*stream.GetMemoryStream());
    copy.Read(back);
    // A child's path is made of its parent's path, a comma and its index: p,1.
    EXPECT_EQ(copy.animations.children.at(1).path + copy.animations.children[1].name, "p,1second");
    // Under the name 无 neither the id 7 nor the name survives the round trip.
    EXPECT_EQ(copy.animations.resourceId, 0u);
    EXPECT_EQ(copy.animations.resourceName, "");
    EXPECT_TRUE(copy.animations.displayFlags[5]) << "they were stored before";
    EXPECT_EQ(copy.animations.behaviorB.curve2.constant, 0.5f);
    EXPECT_EQ(copy.shapes.radius, 3);
}

}  // namespace
}  // namespace object
