/*
 * Passes scripts' calls for capturing, caching and sharing the screen on to the platform's
 * executors, mostly by binding their static functions directly. The two functions that take lists
 * have wrappers, in which each list arrives as a pointer and goes through Need first.
 */
#include "bindings/ui/UIBindings.h"
#include "platform/phone/ScreenCapture.h"
#include "script/binder/Binder.h"
#include "script/binder/Nilable.h"
#include "script/binder/ScriptManual.h"

namespace bindings {

namespace {

using platform::CaptureIds;
using script::Need;
using Ids = const CaptureIds*;

// Nine of the ten arguments are lists, sizes and offsets included; only the callback id in third
// place is a single number. The lengths of the lists aren't compared here.
void Capture(Ids targetFindIds, Ids targetKeys, int callback, Ids findIds, Ids alphaFindIds, Ids width, Ids height,
             Ids offsetX, Ids offsetY, Ids corner) {
    platform::ScreenCaptureExecutor::ExecuteCapture(Need(targetFindIds), Need(targetKeys), callback, Need(findIds),
                                                    Need(alphaFindIds), Need(width), Need(height), Need(offsetX),
                                                    Need(offsetY), Need(corner));
}

void ShowCached(Ids targetFindIds, Ids targetKeys, int cacheId) {
    platform::ScreenCacheExecutor::ExecuteSetScreenCacheTex(Need(targetFindIds), Need(targetKeys), cacheId);
}

}  // namespace

void BindCapture(script::Binder& binder) {
    // An empty type that only gives the binder a class to register. No component is involved, so
    // the functions take no find-id and index pair to look one up.
    struct ScreenCaptureBridge {};
    using namespace platform;
    auto c = binder.cls<ScreenCaptureBridge>("luaBridge.UIBridge.ScreenCaptureBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("ExecuteCapture", &Capture);
    c.fn("DestroyCaptureView", &ScreenCaptureExecutor::DestroyCaptureView);
    c.fn("SaveFile", &ScreenCaptureExecutor::SaveFile);
    c.fn("ExecuteScreenCache", &ScreenCacheExecutor::ExecuteScreenCache);
    c.fn("ExecuteSetScreenCacheTex", &ShowCached);
    c.fn("ExecuteDestoryScreenCacheById", &ScreenCacheExecutor::ExecuteDestoryScreenCacheById);
    c.fn("ExecuteDestoryScreenCache", &ScreenCacheExecutor::ExecuteDestoryScreenCache);
    c.fn("ExecuteShareScreenCache", &ShareScreenCacheExecutor::ExecuteShareScreenCache);
    c.fn("ExecuteShareScreenCache2", &ShareScreenCacheExecutor::ExecuteShareScreenCache2);
    // The path repeats the names given to cls and fn, so renaming either means changing this
    // string as well.
    script::NameArguments("luaBridge.UIBridge.ScreenCaptureBridge.ExecuteShareScreenCache2",
                          "callback x y width height");
    c.fn("ExecuteDestoryShareScreenCache", &ShareScreenCacheExecutor::ExecuteDestoryShareScreenCache);
}

}  // namespace bindings
