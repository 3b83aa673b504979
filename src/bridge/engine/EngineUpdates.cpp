/*
 * Passes each request on to the update manager, if there is one. Without it the calls that take
 * handlers report success, or that nothing is new, through the first handler, and the error
 * handler is dropped. That answer comes before the call returns, so callers must be ready for
 * their handler to run inside it. Pausing and restarting have no handler and answer false instead.
 */
#include "bridge/engine/EngineUpdates.h"

#include <utility>

#include "resource/update/ResUpdateManager.h"

namespace bridge {

using resource::ResUpdateManager;

void EngineUpdates::CheckResUpdate(resource::CheckResUpdateHandler onCheck, const std::vector<std::string>& names,
                                   int serverVersion, bool force, resource::ResUpdateErrorHandler onError) {
    // The same form of answer as after a real check: no update, and zero for both numbers. A
    // caller needs no special case for a client without the manager.
    if (!ResUpdateManager::Instance) return onCheck(false, 0, 0);
    ResUpdateManager::Instance->CheckResUpdate(std::move(onCheck), names, serverVersion, force, std::move(onError));
}

void EngineUpdates::StartResUpdate(resource::ResUpdateSuccessHandler onSuccess,
                                   resource::ResUpdateProgressHandler onProgress,
                                   resource::ResUpdateErrorHandler onError) {
    // Counts as a finished update, so whoever waits for onSuccess goes on. onProgress is never
    // called in this case.
    if (!ResUpdateManager::Instance) return onSuccess();
    ResUpdateManager::Instance->StartResUpdate(std::move(onSuccess), std::move(onProgress), std::move(onError));
}

void EngineUpdates::LiteCheck(resource::VersionTaskDoneHandler onDone, resource::VersionTaskProgressHandler onProgress,
                              resource::VersionTaskErrorHandler onError) {
    if (!ResUpdateManager::Instance) return onDone();
    ResUpdateManager::Instance->LiteCheck(std::move(onDone), std::move(onProgress), std::move(onError));
}

void EngineUpdates::DownloadResExtPack(int extensionVersion, resource::CheckExtraUpdateHandler onCheck,
                                       int serverVersion) {
    // This handler takes three numbers after the flag, one more than that of CheckResUpdate.
    if (!ResUpdateManager::Instance) return onCheck(false, 0, 0, 0);
    ResUpdateManager::Instance->CheckExtraUpdate(extensionVersion, std::move(onCheck), serverVersion);
}

void EngineUpdates::StartExtraUpdate(resource::ResUpdateSuccessHandler onSuccess,
                                     resource::ResUpdateProgressHandler onProgress,
                                     resource::ResUpdateErrorHandler onError) {
    if (!ResUpdateManager::Instance) return onSuccess();
    ResUpdateManager::Instance->StartExtraUpdate(std::move(onSuccess), std::move(onProgress), std::move(onError));
}

bool EngineUpdates::PauseExtraUpdate(std::string& error) {
    // Without a manager the right side isn't evaluated, so the result is false and `error` keeps
    // whatever the caller had in it.
    return ResUpdateManager::Instance && ResUpdateManager::Instance->PauseExtraUpdate(error);
}

bool EngineUpdates::RestartExtraUpdate(std::string& error) {
    return ResUpdateManager::Instance && ResUpdateManager::Instance->RestartExtraUpdate(error);
}

}  // namespace bridge
