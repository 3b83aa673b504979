/*
 * Hands the scripts' requests for pictures of the screen to view components that are found by
 * class name at run time, so this code needs no link to the user interface. The requests that
 * start a picture go through FindOrAdd, which finds or creates the view and remembers it in a
 * handle. Saving, destroying and reading use that handle alone and never create a view, so they
 * have an effect only after a request that started one.
 */
#include "platform/phone/ScreenCapture.h"

#include "engine/log/Error.h"
#include "engine/scene/Node.h"

namespace platform {

// These three are the abstract bases. The classes that FindOrAdd looks up have other names, such
// as "CCore.ScreenCaptureView", and must derive from them.
ENGINE_DEFINE(CaptureView, engine::Component, "CCore.CaptureView") {}
ENGINE_DEFINE(ScreenCacheView, engine::Component, "CCore.ScreenCacheView") {}
ENGINE_DEFINE(ShareView, engine::Component, "CCore.ShareView") {}
ENGINE_DEFINE(ChangeMainWindowTitle, engine::Component, "CCore.ChangeMainWindowTitle") {}

namespace {

// Shared by the functions below, one view of each kind. They are tested before each use, since a
// view can be gone while its handle is still set.
engine::Handle<CaptureView> captureView;
engine::Handle<ScreenCacheView> cacheView;
engine::Handle<ShareView> shareView;

/// Leaves `view` as it is where the root node or the class is missing.
template <class View>
View* FindOrAdd(engine::Handle<View>& view, const char* className) {
    engine::Node* root = engine::Node::FindWithTag("Game");
    const engine::Type* type = engine::Type::Find(className);
    // The check against the base is what makes the static_cast below valid.
    if (!root || !type || !type->Is(engine::TypeOf<View>())) return nullptr;
    // Looked up by the base class, so a view that is already on the node is used again and no
    // second one is added.
    View* found = root->GetComponent<View>();
    if (!found) found = static_cast<View*>(root->AddComponent(*type));
    view = found;
    return found;
}

}  // namespace

void ScreenCaptureExecutor::ExecuteCapture(const CaptureIds& targetFindIds, const CaptureIds& targetKeys,
                                           int callbackId, const CaptureIds& overlayFindIds,
                                           const CaptureIds& overlayAlphaFindIds, const CaptureIds& overlayWidth,
                                           const CaptureIds& overlayHeight, const CaptureIds& overlayOffsetX,
                                           const CaptureIds& overlayOffsetY, const CaptureIds& overlayCorner) {
    // The lists are matched to the fields of CaptureOverlays by position. The struct ends with
    // this call and its findIds refers to the caller's list, so a view that works on later must
    // copy what it needs.
    if (CaptureView* view = FindOrAdd(captureView, "CCore.ScreenCaptureView"))
        view->StartCapture(targetFindIds, targetKeys, callbackId,
                           {overlayFindIds, overlayAlphaFindIds, overlayWidth, overlayHeight, overlayOffsetX,
                            overlayOffsetY, overlayCorner});
}

void ScreenCaptureExecutor::SaveFile() {
    if (captureView) captureView->SaveFile();
}

void ScreenCaptureExecutor::DestroyCaptureView() {
    if (captureView) captureView->DestroyView();
}

void ScreenCacheExecutor::ExecuteScreenCache(int callbackId, const CaptureIds& overlayFindIds,
                                             const CaptureIds& overlayAlphaFindIds, const CaptureIds& overlayWidth,
                                             const CaptureIds& overlayHeight, const CaptureIds& overlayOffsetX,
                                             const CaptureIds& overlayOffsetY, const CaptureIds& overlayCorner,
                                             int cacheId) {
    if (ScreenCacheView* view = FindOrAdd(cacheView, "CCore.ScreenCacheTextureView"))
        view->StartScreenCache(callbackId,
                               {overlayFindIds, overlayAlphaFindIds, overlayWidth, overlayHeight, overlayOffsetX,
                                overlayOffsetY, overlayCorner},
                               cacheId);
}

void ScreenCacheExecutor::ExecuteSetScreenCacheTex(const CaptureIds& targetFindIds, const CaptureIds& targetKeys,
                                                   int cacheId) {
    // Tells two cases apart: a handle that was never filled means the calls came in the wrong
    // order and throws, while a view that has since gone is passed over in the next line.
    if (!cacheView.WasSet()) throw engine::NullReferenceError("screen cache");
    if (cacheView) cacheView->SetScreenCacheTexture(targetFindIds, targetKeys, cacheId);
}

void ScreenCacheExecutor::ExecuteDestoryScreenCacheById(int cacheId) {
    if (cacheView) cacheView->DestroyScreenCacheById(cacheId);
}

void ScreenCacheExecutor::ExecuteDestoryScreenCache() {
    if (cacheView) cacheView->DestroyAllScreenCaches();
}

void ShareScreenCacheExecutor::ExecuteShareScreenCache(int callbackId) {
    if (ShareView* view = FindOrAdd(shareView, "CCore.ShareScreenCacheView")) view->ShareScreenCache(callbackId);
}

void ShareScreenCacheExecutor::ExecuteShareScreenCache2(int callbackId, int x, int y, int width, int height) {
    // The region uses the same view as the whole picture, so GetSharePhotoBytes and the destroy
    // call serve both.
    if (ShareView* view = FindOrAdd(shareView, "CCore.ShareScreenCacheView"))
        view->ShareScreenCacheRegion(callbackId, {static_cast<float>(x), static_cast<float>(y)},
                                     {static_cast<float>(width), static_cast<float>(height)});
}

void ShareScreenCacheExecutor::ExecuteDestoryShareScreenCache() {
    if (shareView) shareView->DestroyShareView();
}

std::vector<std::uint8_t> ShareScreenCacheExecutor::GetSharePhotoBytes() {
    return shareView ? shareView->GetPhotoBytes() : std::vector<std::uint8_t>();
}

}  // namespace platform
