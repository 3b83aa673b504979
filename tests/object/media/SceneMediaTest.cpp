/*
 * Plays sounds and videos as objects of the scene and checks when they are heard, when they end
 * and what they leave behind. The fixture brings up cameras, the object service and a listener;
 * Step then drives everything frame by frame, and StepUntil waits for work that takes several
 * frames. Sounds are judged by the left and right loudness from Heard, videos by the letters that
 * their end callbacks collect.
 */
#include "engine/files/File.h"
#include "engine/video/VideoPlayer.h"
#include "media/sound/Sounds.h"
#include "media/sound/StudioListener.h"
#include "object/media/SoundObject.h"
#include "object/media/Types.h"
#include "object/media/VideoSingleton.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/kinds/DataResources.h"

namespace object {
namespace {

using engine::Vector2;
using resource::ResType;

class SceneMediaTest : public media::Sounds {
protected:
    SceneMediaTest() {
        RegisterMediaTypes();
        cameras.InitSingleton();
        objects.InitSingleton();
        media::SoundSingleton::EnsureListener(*engine::Create<engine::Node>("ear"));
    }
    // The singletons go down in the reverse order of the constructor.
    ~SceneMediaTest() override {
        objects.UnInitSingleton();
        cameras.UnInitSingleton();
    }
    void Step(int frames = 1) {
        // One frame is an eighth of a second. Objects are updated first, then the destroyed ones
        // are dealt with, then rendering is prepared, and only then does Run go on.
        while (frames-- > 0) {
            objects.SingletonUpdate(0, 0.125f);
            objects.UpdateForDestroy(0, 0.125f);
            objects.PrepareRender();
            Run();
        }
    }
    template <class Condition>
    bool StepUntil(Condition holds) {
        // The comma makes a whole frame pass before each check, so the condition is never tested
        // on the state it started from.
        return core::Until([&] { return Step(), holds(); });
    }

    render::RenderSystemManager cameras;
    DisplayObjectService objects;
};

TEST_F(SceneMediaTest, SoundsStandInTheScene) {
    const auto make = [&](const char* name) {
        const std::shared_ptr<render::DisplayInfo> info = player->CreateSoundInfo(name);
        info->m_pos = {-5, 0, 0};
        int created = 0;
        // The callback counts in a local variable by reference, so make has to wait for it before
        // it returns.
        const std::uint32_t id = objects.CreateFrameworkObject(
            [&](DisplayElement&, int, const std::shared_ptr<engine::Record>&) { ++created; }, info);
        EXPECT_TRUE(StepUntil([&] { return created > 0; })) << name;
        return std::dynamic_pointer_cast<SoundObject>(objects.GetFrameworkObject(id));
    };
    std::shared_ptr<SoundObject> surf = make("surf");
    // Changes get two frames to reach the output before each measurement.
    Step(2);
    const Vector2 left = Heard();
    EXPECT_GT(left.x, 4 * left.y);
    surf->SetPos({5, 0, 0});
    Step(2);
    // The place is mirrored from x -5 to 5, so the right ear must now get what the left one got.
    // That first value, left.x, is the measure for all later checks.
    EXPECT_NEAR(Heard().y, left.x, 0.01f);
    surf->SetVolume(0.5f);
    Step(2);
    EXPECT_NEAR(Heard().y, left.x / 2, 0.01f);
    // The handle is fetched before the release, so that the end of the sound can still be asked
    // for afterwards.
    const int handle = surf->GetSound()->Handle();
    objects.ReleaseFrameworkObject(surf->GetId());
    Step(2);
    EXPECT_TRUE(IsOver(handle));
    EXPECT_EQ(Heard(), Vector2());

    // One that hangs on a figure is heard from there.
    engine::Node* hand = engine::Create<engine::Node>("hand");
    hand->GetTransform().SetPosition({5, 0, 0});
    std::shared_ptr<AttachItem> item =
        AttachItem::Make(DisplayAttachInfo::CreateSound(core::eBoneName::eWeapon_r, 0, "surf"), 1, {});
    // Creating only loads the sound. It has to stay silent until Attach gives it a place.
    item->Create(core::CameraLayer::eCL_Default, 0);
    EXPECT_TRUE(StepUntil([&] { return item->IsReadyToAttach(); }));
    Step(2);
    EXPECT_EQ(Heard(), Vector2()) << "not before it hangs there";
    item->Attach(*hand, 1, engine::kOne, core::WorldType::eTrueWorld);
    Step(2);
    EXPECT_NEAR(Heard().y, left.x, 0.01f);
    // Dropping the last reference is all it takes to stop the sound.
    item = nullptr;
    Step(2);
    EXPECT_EQ(Heard(), Vector2());

    // The object ends with its sound, and nothing is left for the next one.
    for (int i = 0; i < 3; ++i) {
        const std::shared_ptr<SoundObject> bell = make("bell");
        // Nobody releases the bell: the service lets go of it once its sound is over. The test's
        // own pointer keeps the object alive so that it can be asked whether it was destroyed.
        EXPECT_TRUE(StepUntil([&] { return !objects.GetFrameworkObject(bell->GetId()); }));
        EXPECT_TRUE(bell->IsDestroyed());
    }
    EXPECT_EQ(objects.ObjectNums(), 0);
}

/// Streams a film, which is there for resource 400 alone. 402 is a damaged clip.
class Film : public resource::VideoResource {
public:
    explicit Film(resource::ResInfoPtr info) : VideoResource(std::move(info)) {
        // The address decides the way: 400 and 401 are streamed, while 402 has none and goes
        // through Instantiate, which makes a clip of 500 meaningless bytes.
        if (ResID() != 402) Url = ResID() == 400 ? "film.y4m" : "missing.y4m";
    }
    resource::ResFormat Format() const override { return resource::ResFormat::Data(); }
    bool IsLoaded() const override { return true; }
    engine::Value Instantiate(core::CameraLayer) override {
        if (IsUseUrl()) return {};
        return engine::Create<engine::VideoClip>(std::make_shared<const std::vector<std::uint8_t>>(500, 'x'));
    }
};

TEST_F(SceneMediaTest, VideosEndOnceAndAlone) {
    std::string file = "YUV4MPEG2 W4 H4 F10:1 Ip A1:1 C444\n";
    // A frame of 4 by 4 pixels has three full planes in C444, so 3 * 16 = 48 bytes. Ten frames at
    // ten a second make a film of one second.
    for (int i = 0; i < 10; ++i) file += "FRAME\n" + std::string(48, '\x80');
    engine::File::Write("film.y4m", file);
    resource::RegisterKind<Film>({.kind = ResType::eVideo});
    for (int id : {400, 401, 402}) AddFile(id, ResType::eVideo, {'x'});

    VideoSingleton videos;
    std::string ends;
    // The letter is captured by value because the parameter is gone when the video ends; the
    // string is shared by all callbacks.
    const auto note = [&](char name) { return [&ends, name](VideoObject&) { ends += name; }; };
    const std::uint32_t once = videos.CreateVideo(400, note('a')),
                        loop = videos.CreateVideo(400, note('b'), true, true);
    videos.CreateVideo(401, note('c'));
    videos.CreateVideo(999, note('d'));  // there is no such resource
    const resource::ResInfoPtr damaged = table->GetResInfo(402);
    // The checksum no longer fits the file, which is put both on the disk and into the served
    // files.
    damaged->m_MD5 = "00";
    engine::File::Write(damaged->GetPackFilePath(), "x");
    resource::s_files[damaged->GetPackFilePath()] = {'x'};
    videos.CreateVideo(402, note('e'));
    ASSERT_TRUE(StepUntil([&] { return videos.IsPlaying(once) && videos.IsPlaying(loop); }));
    videos.SetVolume(once, 0.25f);
    EXPECT_EQ(videos.GetVolume(loop), 1) << "each has a player of its own";
    const auto count = [&](char name) { return std::ranges::count(ends, name); };
    // The looping video reports each round, so it alone may add its letter more than once.
    ASSERT_TRUE(StepUntil([&] { return count('a') && count('b') > 1 && count('c') && count('d') && count('e'); }))
        << ends;
    // Gives a wrong second report time to show up. Each of the four letters is there already, so a
    // sum of 4 means exactly one each.
    Step(20);
    EXPECT_EQ(count('a') + count('c') + count('d') + count('e'), 4);
    EXPECT_FALSE(std::filesystem::exists(damaged->GetPackFilePath())) << "a better one has to come";
    EXPECT_FALSE(videos.IsPlaying(once));
    EXPECT_TRUE(videos.IsLoop(loop));
    videos.DestroyVideo(loop);
    Step(2);
    // The players sit on the main camera's object, and each of them must be gone, also those of
    // the videos that failed.
    EXPECT_EQ(cameras.GetMainCameraObject()->GetComponents<engine::VideoPlayer>().size(), 0u);
    EXPECT_EQ(objects.ObjectNums(), 0);
}

}  // namespace
}  // namespace object
