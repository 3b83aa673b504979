/*
 * Plays small made-up films under a clock that only the tests move, and checks the pictures, the
 * time and the events. Run moves the clock and runs one frame, while Wait repeats frames without
 * moving it until the reading beside them has caught up. Events are gathered as letters in
 * events_, so their order and number can be compared in one go: P and S come at the start, L at
 * the end of a round, F when playing is over and E on errors.
 */
#include <string>

#include <gtest/gtest.h>

#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/graphics/Picture.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/video/VideoPlayer.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

/// Ten pictures a second of 4 by 4 pixels: black above, below brighter with each picture.
std::string MakeVideo(int pictures) {
    std::string file = "YUV4MPEG2 W4 H4 F10:1 Ip A1:1 C444\n";
    // A picture has 16 brightness bytes, two black rows and then two at 16 + 20 * i, followed by
    // 32 neutral colour bytes. From i = 12 on the value no longer fits a byte and wraps, so
    // brightness rises only over the first twelve pictures.
    for (int i = 0; i < pictures; ++i)
        file +=
            "FRAME\n" + std::string(8, 16) + std::string(8, static_cast<char>(16 + 20 * i)) + std::string(32, '\x80');
    return file;
}

/// A second of sound without a picture.
std::string MakeSound() {
    // The length is given because the header contains zero bytes, at the first of which a plain C
    // string would end.
    std::string file("RIFF\xA4\x3E\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1F\0\0\x80\x3E\0\0\2\0\x10\0data\x80\x3E\0\0",
                     44);
    return file + std::string(16000, '\0');
}

class VideoTest : public testing::Test {
protected:
    VideoTest() {
        Time::SetClock([this] { return now_; });
        Frame::Run();
        player_ = Create<Node>("screen")->AddComponent<VideoPlayer>();
        player_->listeners.push_back([this](VideoPlayer&, VideoEvent event, const std::string&) {
            // The event's number picks its letter, so the letters must stand in the order of the
            // VideoEvent values.
            events_ += "PSLFE"[static_cast<int>(event)];
        });
    }
    ~VideoTest() override {
        Frame::Clear();
        // The clock reads now_ through this fixture, so it has to be taken away before the fixture
        // is gone.
        Time::SetClock(nullptr);
    }
    void Run(double seconds) {
        now_ += seconds;
        Frame::Run();
    }
    /// Reading happens beside the frames.
    template <class Done>
    bool Wait(Done done) {
        // Run(0) keeps the frames going with the clock standing still; the comma then makes the
        // result false, so the waiting goes on.
        return core::Until([&] { return done() || (Run(0), false); });
    }
    bool WaitFor(std::string_view events) {
        return Wait([&] { return events_ == events; });
    }
    /// Of the lowest row, once a new picture has come.
    int Brightness() { return player_->Picture() ? player_->Picture()->GetPixel(0, 0).g : -1; }

    double now_ = 5;
    Handle<VideoPlayer> player_;
    std::string events_;
};

TEST_F(VideoTest, PicturesComeInTimeAndTheEndIsTold) {
    File::Write("clip.y4m", MakeVideo(10));
    EXPECT_TRUE(player_->Open("clip.y4m"));
    ASSERT_TRUE(WaitFor("PS"));
    EXPECT_NEAR(player_->Length(), 1, 0.01);
    ASSERT_TRUE(Wait([&] { return Brightness() == 0; }));
    // At 0.55 seconds picture 5 is due, with a brightness byte of 16 + 20 * 5 = 116. That is 100
    // of 219 steps, or about 116 of 255. Picture 4 would give about 93, so waiting for more than
    // 110 rules it out.
    Run(0.55);
    ASSERT_TRUE(Wait([&] { return Brightness() > 110; }));
    EXPECT_NEAR(Brightness(), 116, 2);  // 100 of the 219 steps from black to white
    EXPECT_EQ(player_->Picture()->GetPixel(0, 3).g, 0);

    player_->Pause();
    // Nine seconds pass while paused and must not count, so playing goes on from 0.55.
    Run(9);
    EXPECT_NEAR(player_->Time(), 0.55, 1e-6);
    player_->isLooping = true;
    player_->Play();
    Run(0.4);
    ASSERT_TRUE(Wait([&] { return Brightness() > 170; })) << "the last one";
    // Passes the end at 1.05 seconds. While looping this gives an L but no F, and the black first
    // picture returns.
    Run(0.1);
    EXPECT_EQ(events_, "PSL");
    ASSERT_TRUE(Wait([&] { return Brightness() == 0; }));
    Run(0.55);
    EXPECT_TRUE(Wait([&] { return Brightness() > 110; })) << "the next round moves too";
    player_->isLooping = false;
    // Without looping the end gives L and then F, and the player stops.
    Run(2);
    EXPECT_EQ(events_, "PSLLF");
    EXPECT_FALSE(player_->IsPlaying());
    player_->Play();
    EXPECT_TRUE(WaitFor("PSLLFS"));
}

TEST_F(VideoTest, TheEndIsRealWithoutPictures) {
    std::string sound = MakeSound();
    player_->clip = Create<VideoClip>(std::make_shared<std::vector<std::uint8_t>>(sound.begin(), sound.end()));
    player_->Play();
    ASSERT_TRUE(WaitFor("PS"));
    Run(0.5);
    // Play on a playing clip must neither start over nor send events: the time goes on to 0.75.
    player_->Play();  // again
    Run(0.25);
    EXPECT_EQ(events_, "PS");
    EXPECT_NEAR(player_->Time(), 0.75, 0.01);
    Run(0.5);
    Run(0.5);
    EXPECT_EQ(events_, "PSLF");
    EXPECT_EQ(player_->Picture(), nullptr);
}

TEST_F(VideoTest, AFilmWithoutSoundGoesOnAfterAnHour) {
    File::Write("clip.y4m", MakeVideo(30));
    player_->Open("clip.y4m");
    ASSERT_TRUE(WaitFor("PS"));
    // One step of an hour, far beyond the film's 3 seconds, must not end it in the same frame. The
    // end is awaited in the frames after it.
    Run(3600);
    EXPECT_EQ(events_, "PS");
    Run(1);
    Run(1);
    EXPECT_TRUE(WaitFor("PSLF"));
}

TEST_F(VideoTest, AFilmThatTellsNoLengthEndsWithItsPictures) {
    std::vector<std::uint8_t> file;
    const std::vector<std::uint8_t> picture = Picture::EncodeJpeg(16, 16, std::vector<Color32>(256), 75);
    // The pictures simply follow each other with nothing around them to tell a length, hence the 0
    // below. The end can only be noticed when they run out, here between 0.5 and 1.1 seconds.
    for (int i = 0; i < 25; ++i) file.insert(file.end(), picture.begin(), picture.end());
    File::Write("clip.mjpeg", file);
    player_->Open("clip.mjpeg");
    ASSERT_TRUE(WaitFor("PS"));
    EXPECT_EQ(player_->Length(), 0);
    Run(0.5);
    EXPECT_EQ(events_, "PS");
    Run(0.6);
    EXPECT_TRUE(WaitFor("PSLF"));
}

TEST_F(VideoTest, WhatCantBeOpenedIsAnError) {
    EXPECT_FALSE(player_->Open("missing.mp4"));
    EXPECT_FALSE(player_->Open("../secret.mp4", false));
    EXPECT_EQ(events_, "EE");
    File::Write("broken.mp4", std::string(500, 'x'));
    // The file exists, so Open succeeds; that it is no film shows only while reading, and the
    // third E comes in a later frame.
    EXPECT_TRUE(player_->Open("broken.mp4"));
    EXPECT_TRUE(WaitFor("EEE"));
    EXPECT_FALSE(player_->IsPlaying());
}

TEST_F(VideoTest, AListenerMayEndItAll) {
    File::Write("clip.y4m", MakeVideo(3));
    player_->listeners.push_back([](VideoPlayer& player, VideoEvent event, const std::string&) {
        // Destroys the player from inside its own event. The fixture's listener was added earlier
        // and still notes the L, but no F may follow, and the last Run must do without the player.
        if (event == VideoEvent::LoopPoint) DestroyImmediate(&player.GetNode());
    });
    player_->Open("clip.y4m");
    ASSERT_TRUE(WaitFor("PS"));
    Run(1);
    EXPECT_EQ(events_, "PSL");
    EXPECT_FALSE(player_);
    Run(1);
}

TEST_F(VideoTest, PicturesFillTheTargetTexture) {
    Window::Open({.width = 64, .height = 64, .headless = true});
    RenderTexture* target = Create<RenderTexture>(8, 8);
    player_->targetTexture = target;
    File::Write("clip.y4m", MakeVideo(10));
    player_->Open("clip.y4m");
    ASSERT_TRUE(WaitFor("PS"));
    // Picture 8 is due, at about 186 of 255, while picture 7 would give only about 163.
    Run(0.85);
    ASSERT_TRUE(Wait([&] { return Brightness() > 180; }));
    RenderTexture::SetActive(target);
    Texture2D* read = Create<Texture2D>(8, 8);
    Graphics::ReadPixels(*read, {0, 0, 8, 8});
    RenderTexture::SetActive(nullptr);
    // The 4 by 4 picture is stretched over 8 by 8 pixels, so row 1 lies in the bright lower half
    // and row 7 in the black upper one.
    EXPECT_NEAR(read->GetPixel(1, 1).r, Brightness(), 2);
    EXPECT_EQ(read->GetPixel(6, 7).r, 0);
    // Done here because the fixture clears the frame only after the window has been closed.
    Frame::Clear();
    Window::Close();
}

}  // namespace
}  // namespace engine
