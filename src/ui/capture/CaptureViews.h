#pragma once

#include <map>

#include "ui/capture/ScreenPicture.h"

/// The views behind the scripts' ScreenCaptureExecutor, ScreenCacheExecutor and ShareScreenCacheExecutor. Each takes
/// its picture at the end of the frame, and always calls the scripts back, also where something failed.
namespace ui {

/// Shows a picture of the screen, and saves it among the phone's photos.
class ScreenCaptureView : public platform::CaptureView {
    ENGINE_TYPE(ScreenCaptureView);

public:
    using Ids = platform::CaptureIds;

    void StartCapture(const Ids& targetFindIds, const Ids& targetKeys, int callbackId,
                      const platform::CaptureOverlays& overlays) override;
    void SaveFile() override;
    void DestroyView() override { engine::DestroyImmediate(this); }
    /// Into the client's own folder, and tells the phone of the file.
    void SaveToWritePath() const;
    /// Asks the person for the camera where the client may not use it.
    static void CheckCameraPermission();

    void OnDestroy() override;

private:
    engine::Routine Capture(Ids targetFindIds, Ids targetKeys, int callbackId, CornerPictures corners);

    engine::Handle<engine::Texture2D> picture_;
    std::vector<std::uint8_t> jpeg_;  ///< of the last picture
};

/// Keeps pictures of the screen under numbers, for whoever wants to show them later.
class ScreenCacheTextureView : public platform::ScreenCacheView {
    ENGINE_TYPE(ScreenCacheTextureView);

public:
    using Ids = platform::CaptureIds;

    void StartScreenCache(int callbackId, const platform::CaptureOverlays& overlays, int cacheId) override;
    void SetScreenCacheTexture(const Ids& targetFindIds, const Ids& targetKeys, int cacheId) override;
    void DestroyScreenCacheById(int cacheId) override;
    void DestroyAllScreenCaches() override { engine::DestroyImmediate(this); }

    void OnDestroy() override;

private:
    engine::Routine Capture(int callbackId, int cacheId, CornerPictures corners);

    std::map<int, engine::Handle<engine::Texture2D>> pictures_;
};

/// Writes a picture of the screen, or of a part of it, to the file that the phone's share function takes.
class ShareScreenCacheView : public platform::ShareView {
    ENGINE_TYPE(ShareScreenCacheView);

public:
    void ShareScreenCache(int callbackId) override;
    void ShareScreenCacheRegion(int callbackId, engine::Vector2 position, engine::Vector2 size) override;
    void DestroyShareView() override { engine::DestroyImmediate(this); }
    std::vector<std::uint8_t> GetPhotoBytes() const override { return png_; }
    /// The last picture's file once more, and tells the phone of it.
    void SaveSharePicture() const;

private:
    engine::Routine Share(int callbackId, engine::Rect region);

    std::vector<std::uint8_t> png_;  ///< of the last picture
};

}  // namespace ui
