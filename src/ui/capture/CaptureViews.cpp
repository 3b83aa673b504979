/*
 * Runs the captures that scripts start: each is a routine that waits for the end of the frame,
 * works inside engine::Guard and then queues a callback under the scripts' number. The first view
 * keeps its texture and the JPEG bytes, the second a texture per cache number, the third the PNG
 * bytes alone. A later save writes those kept bytes, so it does nothing before a capture has
 * finished.
 */
#include "ui/capture/CaptureViews.h"

#include <ctime>
#include <filesystem>

#include "client/config/BuildConfig.h"
#include "core/files/FileUtils.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/render/Graphics.h"
#include "platform/phone/PhoneHelper.h"
#include "script/calls/LuaCallbackQueue.h"

namespace ui {

using engine::Texture2D;
using platform::PhoneHelper;
using script::LuaCallbackQueue;

// ---- Showing and saving ----

ENGINE_DEFINE(ScreenCaptureView, platform::CaptureView, "CCore.ScreenCaptureView") {}

void ScreenCaptureView::StartCapture(const Ids& targetFindIds, const Ids& targetKeys, int callbackId,
                                     const platform::CaptureOverlays& overlays) {
    StartRoutine(Capture(targetFindIds, targetKeys, callbackId, CornerPictures(overlays)));
}

// The lists come by value, since the routine goes on after StartCapture has returned and a
// reference to the caller's lists could dangle by then.
engine::Routine ScreenCaptureView::Capture(Ids targetFindIds, Ids targetKeys, int callbackId, CornerPictures corners) {
    co_await engine::EndOfFrame();
    engine::Guard(*this, "Capture", [&] {
        Texture2D* picture = TakePicture(corners);
        // The old picture goes only once the new one is there, so if TakePicture throws, picture_
        // and jpeg_ still hold the former capture.
        engine::Destroy(picture_);
        picture_ = picture;
        jpeg_ = picture->EncodeJpeg();
        ShowPicture(*picture, targetFindIds, targetKeys, true);
    });
    LuaCallbackQueue::AddCallback(callbackId);
}

namespace {

/// Such as "ZRsScreenshot_202411251345.png"; one that is there already keeps its name.
std::string NewPhotoName(const std::string& folder) {
    const std::time_t now = std::time(nullptr);
    const std::tm time = *std::localtime(&now);
    std::string name = "ZRsScreenshot_";
    // Parts get no leading zeros, so 13:04:05 ends in 1345, and 01:11:05 and 11:01:05 on one day
    // both end in 1115. The loop below then tries "_1", "_2" and so on until a name is free.
    for (int part : {time.tm_year + 1900, time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec})
        name += std::to_string(part);
    std::string free = name + ".png";
    for (int i = 1; std::filesystem::exists(folder + free); ++i) free = name + "_" + std::to_string(i) + ".png";
    return free;
}

bool MayUseCamera() {
    const bool may = PhoneHelper::IsHasSomePermission(PhoneHelper::CameraPermission);
    engine::Log::Info(std::string("是否有相机权限：") + (may ? "True" : "False"));
    return may;
}

/// Writes the file into the client's own folder, and tells the phone of it.
void SaveForPhone(const std::string& name, const std::vector<std::uint8_t>& bytes) {
    const std::string folder = client::BuildConfig::GetWritePath() + "/";
    if (core::FileUtils::CreateFile(folder, name, bytes)) PhoneHelper::CallStaticParm("SavePictureFile", folder + name);
}

}  // namespace

void ScreenCaptureView::CheckCameraPermission() {
    if (!MayUseCamera()) PhoneHelper::RequestCameraPermission();
}

void ScreenCaptureView::SaveToWritePath() const {
    if (!jpeg_.empty()) SaveForPhone(NewPhotoName(client::BuildConfig::GetWritePath() + "/"), jpeg_);
}

void ScreenCaptureView::SaveFile() {
    if (jpeg_.empty()) return;
    MayUseCamera();
    const std::string& own = client::BuildConfig::GetWritePath();
    const std::size_t end = own.find("Android");
    if (end == own.npos) return;
    // For "/sdcard/Android/data/app" this gives "/sdcard/" and then "/DCIM/Camera"; the doubled
    // slash counts as one in a path. Where the write path has no "Android", nothing is saved.
    const std::string gallery = own.substr(0, end) + "/DCIM/Camera";
    if (core::FileUtils::CreateFile(gallery + "/", NewPhotoName(gallery + "/"), jpeg_)) AnnouncePicture(gallery);
}

void ScreenCaptureView::OnDestroy() {
    engine::Destroy(picture_);
}

// ---- Keeping ----

ENGINE_DEFINE(ScreenCacheTextureView, platform::ScreenCacheView, "CCore.ScreenCacheTextureView") {}

void ScreenCacheTextureView::StartScreenCache(int callbackId, const platform::CaptureOverlays& overlays, int cacheId) {
    CornerPictures corners(overlays);
    // A first find-id of 0 or less means no corner pictures at all, which also keeps TakePicture
    // from cutting the screen.
    if (!corners.IsEmpty() && corners.findIds[0] <= 0) corners = {};
    // From here until the routine has run, SetScreenCacheTexture finds nothing under this number.
    DestroyScreenCacheById(cacheId);
    StartRoutine(Capture(callbackId, cacheId, std::move(corners)));
}

engine::Routine ScreenCacheTextureView::Capture(int callbackId, int cacheId, CornerPictures corners) {
    co_await engine::EndOfFrame();
    engine::Guard(*this, "Capture", [&] {
        Texture2D* picture = TakePicture(corners);
        // Two requests for one number may wait for the same end of frame. The second to run must
        // destroy the first one's picture here, or the map would lose its handle to it.
        DestroyScreenCacheById(cacheId);
        pictures_[cacheId] = picture;
    });
    LuaCallbackQueue::AddIntArrCallback(callbackId, {cacheId});
}

void ScreenCacheTextureView::SetScreenCacheTexture(const Ids& targetFindIds, const Ids& targetKeys, int cacheId) {
    const auto found = pictures_.find(cacheId);
    // The last argument leaves the target's width alone when no frame is given.
    if (found != pictures_.end() && found->second) ShowPicture(*found->second, targetFindIds, targetKeys, false);
}

void ScreenCacheTextureView::DestroyScreenCacheById(int cacheId) {
    const auto found = pictures_.find(cacheId);
    if (found == pictures_.end()) return;
    engine::Destroy(found->second);
    pictures_.erase(found);
}

void ScreenCacheTextureView::OnDestroy() {
    for (const auto& [id, picture] : pictures_) engine::Destroy(picture);
}

// ---- Sharing ----

ENGINE_DEFINE(ShareScreenCacheView, platform::ShareView, "CCore.ShareScreenCacheView") {}

static constexpr const char* kShareFile = "VemraShareTemp.png";

void ShareScreenCacheView::ShareScreenCache(int callbackId) {
    StartRoutine(Share(callbackId, {}));
}

void ShareScreenCacheView::SaveSharePicture() const {
    if (!png_.empty()) SaveForPhone(kShareFile, png_);
}

void ShareScreenCacheView::ShareScreenCacheRegion(int callbackId, engine::Vector2 position, engine::Vector2 size) {
    StartRoutine(Share(callbackId, {position.x, position.y, size.x, size.y}));
}

engine::Routine ShareScreenCacheView::Share(int callbackId, engine::Rect region) {
    co_await engine::EndOfFrame();
    engine::Guard(*this, "Share", [&] {
        // ShareScreenCache passes a default Rect, which stands for the whole screen.
        const bool isWhole = region == engine::Rect();
        Texture2D* picture = isWhole ? engine::Graphics::Capture() : engine::Graphics::Capture(region);
        png_ = picture->EncodePng();
        // Only the bytes are needed from here on. They are kept before the file is written, so
        // GetPhotoBytes has them even if writing fails.
        engine::DestroyImmediate(picture);
        const std::string& folder = client::BuildConfig::GetWritePath();
        if (core::FileUtils::CreateFile(folder + "/", kShareFile, png_)) AnnouncePicture(folder);
    });
    LuaCallbackQueue::AddCallback(callbackId);
}

}  // namespace ui
