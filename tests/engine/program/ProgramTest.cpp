/*
 * Runs the program twice in one process: start, look at a picture, run, stop, and again. It checks
 * that a stop leaves no objects, that a saved preference reaches the second run, and that each run
 * tells of its end once. Look draws into the running program, so Start has to come before it.
 */
#include <filesystem>

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/graphics/Primitives.h"
#include "engine/host/Preferences.h"
#include "engine/objects/Type.h"
#include "engine/program/Program.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

Program::Options Small() {
    return {.application = {.persistentFolder = "program", .cacheFolder = "program/cache"},
            .window = {.width = 32, .height = 32, .headless = true}};
}

/// Shows a white square and tells how bright the middle of the picture is.
int Look() {
    Camera* camera = Create<Node>()->AddComponent<Camera>();
    camera->GetTransform().SetPosition({0, 0, -1});
    Node* square = Create<Node>();
    square->AddComponent<MeshFilter>()->SetSharedMesh(SharedPrimitive(Primitive::Quad));
    square->AddComponent<MeshRenderer>()->SetSharedMaterial(Create<Material>(Shader::Find("tessark/other/color")));
    int brightness = -1;
    // The step writes into a local variable, so it must be removed before the return. If it
    // doesn't run, the -1 stays.
    int step = Frame::AddStep(Phase::EndOfFrame, [&] { brightness = Graphics::Capture()->GetPixel(16, 16).r; });
    Frame::Run();
    Frame::RemoveStep(step);
    return brightness;
}

TEST(ProgramTest, StartsAgainAfterItsEndAndKeepsWhatWasSaved) {
    // A preference left by an earlier run of the test would hide a failure to save.
    std::filesystem::remove_all("program");
    int ends = 0;
    int listener = Frame::AddListener([&](Frame::Event event, bool) { ends += event == Frame::Event::Quit; });
    Program::Start(Small());
    EXPECT_TRUE(Type::Find("Transform") && Type::Find("Node"));
    EXPECT_EQ(Look(), 255);
    Preferences::SetText("seen", "yes");
    int frames = 0;
    // False on the third call ends the loop, but Quit is told by the Stop after it.
    Program::Run([&] { return ++frames < 3; });  // ends without a wish of the client
    EXPECT_EQ(ends, 0);
    Program::Stop();
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(ObjectStore::Count(), 0u);

    Program::Start(Small());
    EXPECT_EQ(Application::Ended(), Application::Ending::None);
    EXPECT_EQ(Preferences::GetText("seen"), "yes");
    SDL_HideWindow(SDL_GL_GetCurrentWindow());
    EXPECT_EQ(Look(), 255) << "who takes a picture gets one, also of a hidden window";
    Application::Restart();
    // The wish to restart ends this loop and Quit comes inside Run, so the Stop below doesn't tell
    // it again.
    Program::Run();
    EXPECT_EQ(ends, 2);
    Program::Stop();
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(Application::Ended(), Application::Ending::Restart);
    Frame::RemoveListener(listener);
}

}  // namespace
}  // namespace engine
