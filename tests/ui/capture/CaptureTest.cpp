/*
 * Drives the executors that capture, keep and share the screen, and checks what scripts hear, what
 * a widget shows and what lands on disk. The fixture puts up the shared bridge, facade and data
 * path before it builds the scene, and its destructor puts them back. Most tests ask for a
 * capture, let Heard run a frame and deliver the callbacks, and then look at the texture or file.
 * The last test draws corner pictures straight onto textures instead.
 */
#include <filesystem>

#include "client/config/BuildConfig.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/Interface.h"
#include "ui/capture/CaptureViews.h"
#include "ui/capture/Types.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/UIResFacade.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Color32;
using engine::Texture2D;
using Ids = platform::CaptureIds;

/// A red patch on the left of the screen, scripts that note their callbacks, and a window with a UITexture.
class CaptureTest : public Interface {
protected:
    CaptureTest() {
        RegisterCaptureTypes();
        client::BuildConfig::CachePersistentDataPath = folder + "/Android/files";
        // Files left by an earlier run would spoil the exact count of saved pictures. The folder
        // member is declared below but is already set, as members are initialised before this body
        // runs.
        std::filesystem::remove_all(folder);
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        // A missing name in LuaCallBackMgr yields a function that appends the first count entries
        // of int buffer 0 to heard, so one callback with 11 leaves "11 ". The buffers are real
        // fields because __index answers just for absent ones; without them a read would give a
        // function.
        Lua().DoString(R"lua(
            heard = ""
            LuaCallBackMgr = setmetatable({}, {__index = function(_, name)
                return function(count)
                    local ids = LuaCallBackMgr.CallOnTouchDic_intBuffer0
                    for i = 1, count do heard = heard .. ids[i] .. " " end
                end
            end})
            for _, kind in ipairs {"int", "uint", "string", "float", "bool"} do
                for i = 0, 5 do rawset(LuaCallBackMgr, "CallOnTouchDic_" .. kind .. "Buffer" .. i, {}) end
            end)lua");
        UIResFacade::inst = std::make_shared<UIResFacade>();

        AddPatch({.x = -20, .width = 40, .height = 60, .color = kRed});
        engine::Node* game = AddNode("Game", root->GetTransform());
        game->tag = "Game";
        engine::Node* window = AddNode("window", panel->GetTransform());
        shown = AddNode("shown", window->GetTransform())->AddComponent<UITexture>();
        shown->SetHeight(30);
        // Variable 1 of the window's binder points at the texture, so the pair {findId}, {1} in
        // the tests names this widget.
        auto variable = std::make_shared<PrefabVariable>();
        variable->Id = 1;
        variable->gObj = &shown->GetNode();
        variable->TypeName = shown->GetType().name;
        window->AddComponent<PrefabBinder>()->Variables = {variable};
        window->GetComponent<PrefabBinder>()->SetIsPrefabRoot(true);
        findId = UIResFacade::Instance->CreateCellByGameObject(window);
        engine::Frame::Run();
    }
    ~CaptureTest() override {
        UIResFacade::inst = std::make_shared<UIResFacade>();
        script::LuaEngineBridge::Instance.reset();
        client::BuildConfig::CachePersistentDataPath.clear();
    }
    static script::LuaState& Lua() { return *script::LuaEngineBridge::Instance->lua(); }
    // Callbacks wait in the queue until Flush, so a frame and a flush come before the read. The
    // script hands over the list and empties it, and each expectation sees just what came since
    // the last call.
    std::string Heard() {
        engine::Frame::Run();
        script::LuaCallbackQueue::Flush();
        return Lua().DoString("local all = heard heard = '' return all").AsText();
    }
    static int CountFiles(const std::string& path) {
        int count = 0;
        // A folder that was never made counts as 0; the iterator would throw on it.
        if (std::filesystem::exists(path))
            for (const auto& entry : std::filesystem::directory_iterator(path)) count += entry.is_regular_file();
        return count;
    }

    const std::string folder = std::filesystem::current_path().string() + "/phone";
    UITexture* shown;
    int findId = 0;
};

TEST_F(CaptureTest, AWindowShowsAPictureOfTheScreen) {
    platform::ScreenCaptureExecutor::ExecuteCapture({findId}, {1}, 11, {}, {}, {}, {}, {}, {}, {});
    EXPECT_EQ(Heard(), "11 ");
    ASSERT_TRUE(shown->mainTexture());
    // The height is still 30, so 40 keeps a 4:3 shape. The texture itself is larger than the
    // widget: pixel 70 is read from it below.
    EXPECT_EQ(shown->width(), 40) << "as wide as the screen's shape wants";
    auto* picture = dynamic_cast<Texture2D*>(shown->mainTexture());
    EXPECT_EQ(picture->GetPixel(5, 30).r, 255);
    EXPECT_EQ(picture->GetPixel(70, 30).r, 0);

    platform::ScreenCaptureExecutor::SaveFile();
    platform::ScreenCaptureExecutor::SaveFile();
    EXPECT_EQ(CountFiles(folder + "/DCIM/Camera"), 2) << "within a second, too, none replaces another";

    platform::ScreenCaptureExecutor::ExecuteCapture({404}, {1}, 12, {}, {}, {}, {}, {}, {}, {});
    EXPECT_EQ(Heard(), "12 ") << "the scripts don't wait for ever";
    // No frame runs between giving the view up and asking again, so cleaning up the old capture
    // must not take the new picture with it.
    platform::ScreenCaptureExecutor::DestroyCaptureView();
    platform::ScreenCaptureExecutor::ExecuteCapture({findId}, {1}, 13, {}, {}, {}, {}, {}, {}, {});
    EXPECT_EQ(Heard(), "13 ");
    EXPECT_TRUE(shown->mainTexture()) << "a new picture right after the old one was given up";
    platform::ScreenCaptureExecutor::DestroyCaptureView();
}

TEST_F(CaptureTest, KeptPicturesHaveNumbers) {
    // 21 is what the scripts hear, 7 the number the picture is kept under. Keeping it leaves the
    // widget empty until ExecuteSetScreenCacheTex puts it there.
    platform::ScreenCacheExecutor::ExecuteScreenCache(21, {}, {}, {}, {}, {}, {}, {}, 7);
    EXPECT_EQ(Heard(), "21 ");
    EXPECT_FALSE(shown->mainTexture());
    platform::ScreenCacheExecutor::ExecuteSetScreenCacheTex({findId}, {1}, 7);
    EXPECT_TRUE(shown->mainTexture());
    platform::ScreenCacheExecutor::ExecuteDestoryScreenCacheById(7);
    engine::Frame::Run();
    EXPECT_FALSE(shown->mainTexture());
    platform::ScreenCacheExecutor::ExecuteSetScreenCacheTex({findId}, {1}, 7);
    EXPECT_FALSE(shown->mainTexture());

    for (int id : {8, 9}) platform::ScreenCacheExecutor::ExecuteScreenCache(id, {}, {}, {}, {}, {}, {}, {}, id);
    EXPECT_EQ(Heard(), "8 9 ") << "two in one frame";
    platform::ScreenCacheExecutor::ExecuteSetScreenCacheTex({findId}, {1}, 8);
    EXPECT_TRUE(shown->mainTexture());
    platform::ScreenCacheExecutor::ExecuteDestoryScreenCache();
}

TEST_F(CaptureTest, APartOfTheScreenIsShared) {
    // The cut takes columns 30 to 49 and the red patch ends at 40, so the first pixel of a row is
    // red and the twentieth isn't.
    platform::ShareScreenCacheExecutor::ExecuteShareScreenCache2(31, 30, 0, 20, 10);
    EXPECT_EQ(Heard(), "31 ");
    engine::Picture::Pixels picture;
    ASSERT_TRUE(
        engine::Picture::Decode(engine::File::ReadBytes(folder + "/Android/files/VemraShareTemp.png"), picture));
    EXPECT_EQ(picture.width, 20);
    EXPECT_EQ(picture.colors[0].r, 255);
    EXPECT_EQ(picture.colors[19].r, 0);
    EXPECT_FALSE(platform::ShareScreenCacheExecutor::GetSharePhotoBytes().empty());
    // A rectangle with no area still has to be answered, or a script would wait on.
    platform::ShareScreenCacheExecutor::ExecuteShareScreenCache2(32, -5, -5, -1, 0);
    EXPECT_EQ(Heard(), "32 ");
    platform::ShareScreenCacheExecutor::ExecuteDestoryShareScreenCache();
}

TEST_F(CaptureTest, PicturesLieInCorners) {
    // A 2x2 picture at offset 1 in corner 1 covers x 1 to 2 and y 7 to 8, four pixels. At offset
    // -1 in corner 4 it hangs over the edge and just (9, 0) is left. Corner 9 doesn't exist and
    // draws nothing.
    const struct {
        int corner, offset, x, y;  ///< of a pixel of it
    } cases[] = {{1, 1, 1, 8}, {2, 1, 1, 1}, {3, 1, 8, 8}, {4, 1, 8, 1}, {4, -1, 9, 0}, {9, 0, -1, -1}};
    Texture2D *white = Filled({255, 255, 255, 255}, 4, 4), *half = Filled({0, 0, 0, 128}, 4, 4);
    for (const auto& [corner, offset, x, y] : cases) {
        Texture2D* picture = Filled({0, 0, 0, 255}, 10, 10);
        CornerPicture{*white, *half, 2, 2, offset, offset, corner}.DrawOn(*picture);
        int drawn = 0;
        // White at the mask's alpha of 128 over black gives 255 * 128 / 255 = 128, which marks the
        // drawn pixels.
        for (Color32 pixel : picture->GetPixels()) drawn += pixel.r == 128;
        EXPECT_EQ(drawn, corner == 9 ? 0 : offset < 0 ? 1 : 4) << corner;
        if (drawn > 0) {
            EXPECT_EQ(picture->GetPixel(x, y).r, 128) << corner;
        }
    }
}

}  // namespace
}  // namespace ui
