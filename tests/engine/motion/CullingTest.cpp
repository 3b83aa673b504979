/*
 * Checks that an animation out of the camera's sight keeps its time running while its node mostly
 * rests. Each step adds an eighth of a second, runs a frame and renders, since the renderer comes
 * from the Stage fixture and seeing needs a picture.
 */
#include "engine/motion/Animation.h"
#include "engine/motion/Types.h"
#include "engine/render/Stage.h"

namespace engine {
namespace {

TEST_F(Stage, WhatNobodySeesRestsButItsTimeGoesOn) {
    RegisterMotionTypes();
    double now = 50;
    Time::SetClock([&] { return now; });
    auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            now += 0.125;
            Frame::Run();
            camera->Render();
        }
    };
    run(1);
    Node* door = &AddSquare({0, 0, 0}, Paint("Unlit/Color"))->GetNode();
    Node* handle = Create<Node>("handle");
    handle->GetTransform().SetParent(&door->GetTransform(), false);
    AnimationClip* clip = Create<AnimationClip>();
    clip->name = "open";
    clip->SetCurve("handle", "transform", "m_LocalPosition.x", Curve({{0, 0, 8, 8}, {1, 8, 8, 8}}));
    Animation* animation = door->AddComponent<Animation>();
    animation->cullingType = 1;
    const Animation::State state = animation->AddClip(*clip);
    auto x = [&] { return handle->GetTransform().LocalPosition().x; };

    animation->Play("open");
    run(2);
    EXPECT_FLOAT_EQ(x(), 2);
    door->GetTransform().SetPosition({50, 0, 0});
    run(4);
    // The clip moves 8 units a second, so after 0.75 s a door in sight would have its handle at 6.
    // The end at 8 is applied even unseen, or the handle would stay halfway.
    EXPECT_LT(x(), 5);
    EXPECT_FLOAT_EQ(state->time, 0.75f);
    run(2);
    EXPECT_FLOAT_EQ(x(), 8) << "how it ends is shown to nobody, too";
    EXPECT_FALSE(animation->IsPlaying());
    Time::SetClock(nullptr);
}

}  // namespace
}  // namespace engine
