#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/Component.h"

/// Pictures of the screen for scripts. The user interface has the classes that take them, derived from those
/// here and known by the names beside them. Each lives on the node tagged "Game", is made at its first use
/// and serves until it is destroyed. Without that node or that class, nothing happens.
namespace platform {

using CaptureIds = std::vector<int>;

/// Pictures laid over the one of the screen, in its corners. The n-th values belong together.
struct CaptureOverlays {
    const CaptureIds &findIds, alphaFindIds, width, height, offsetX, offsetY, corner;
};

/// "CCore.ScreenCaptureView"
class CaptureView : public engine::Component {
    ENGINE_TYPE(CaptureView);

public:
    virtual void StartCapture(const CaptureIds& targetFindIds, const CaptureIds& targetKeys, int callbackId,
                              const CaptureOverlays& overlays) = 0;
    virtual void SaveFile() = 0;
    virtual void DestroyView() = 0;
};

/// "CCore.ScreenCacheTextureView"
class ScreenCacheView : public engine::Component {
    ENGINE_TYPE(ScreenCacheView);

public:
    virtual void StartScreenCache(int callbackId, const CaptureOverlays& overlays, int cacheId) = 0;
    virtual void SetScreenCacheTexture(const CaptureIds& targetFindIds, const CaptureIds& targetKeys, int cacheId) = 0;
    virtual void DestroyScreenCacheById(int cacheId) = 0;
    virtual void DestroyAllScreenCaches() = 0;
};

/// "CCore.ShareScreenCacheView"
class ShareView : public engine::Component {
    ENGINE_TYPE(ShareView);

public:
    virtual void ShareScreenCache(int callbackId) = 0;
    virtual void ShareScreenCacheRegion(int callbackId, engine::Vector2 position, engine::Vector2 size) = 0;
    virtual void DestroyShareView() = 0;
    virtual std::vector<std::uint8_t> GetPhotoBytes() const = 0;
};

namespace ScreenCaptureExecutor {
void ExecuteCapture(const CaptureIds& targetFindIds, const CaptureIds& targetKeys, int callbackId,
                    const CaptureIds& overlayFindIds, const CaptureIds& overlayAlphaFindIds,
                    const CaptureIds& overlayWidth, const CaptureIds& overlayHeight, const CaptureIds& overlayOffsetX,
                    const CaptureIds& overlayOffsetY, const CaptureIds& overlayCorner);
void SaveFile();
void DestroyCaptureView();
}  // namespace ScreenCaptureExecutor

namespace ScreenCacheExecutor {
void ExecuteScreenCache(int callbackId, const CaptureIds& overlayFindIds, const CaptureIds& overlayAlphaFindIds,
                        const CaptureIds& overlayWidth, const CaptureIds& overlayHeight,
                        const CaptureIds& overlayOffsetX, const CaptureIds& overlayOffsetY,
                        const CaptureIds& overlayCorner, int cacheId);
/// An error before the first picture; later one that isn't there changes nothing.
void ExecuteSetScreenCacheTex(const CaptureIds& targetFindIds, const CaptureIds& targetKeys, int cacheId);
void ExecuteDestoryScreenCacheById(int cacheId);
void ExecuteDestoryScreenCache();
}  // namespace ScreenCacheExecutor

namespace ShareScreenCacheExecutor {
void ExecuteShareScreenCache(int callbackId);
/// Pixels, from the lower left.
void ExecuteShareScreenCache2(int callbackId, int x, int y, int width, int height);
void ExecuteDestoryShareScreenCache();
/// The last picture's file; empty without one.
std::vector<std::uint8_t> GetSharePhotoBytes();
}  // namespace ShareScreenCacheExecutor

/// Does nothing. Scenes may name it.
class ChangeMainWindowTitle : public engine::Component {
    ENGINE_TYPE(ChangeMainWindowTitle);
};

}  // namespace platform
