/*
 * Clears away a client's stored files when scripts ask for a repair, with the loading screen put
 * up first. The larger repair stops the start chain and resets the updater before it deletes, then
 * empties the write folder except for two files and asks for a restart last.
 */
#include "startup/first/Repairs.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/log/CLog.h"
#include "engine/host/Device.h"
#include "engine/host/Preferences.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "resource/questions/UnpackManager.h"
#include "resource/update/ResUpdateManager.h"
#include "script/state/LuaCodeUnpacker.h"
#include "startup/first/FirstMeet.h"

namespace startup {

namespace fs = std::filesystem;
using client::CLog;

void Repairs::ClearLuaCache() {
    FirstMeet::Instance->ShowLoading("Orlind出现异常，我们正在紧张处理中...", 1, 6);
    script::LuaCodeUnpacker::ClearLuaCache();
}

void Repairs::ClearGameRes() {
    CLog::Info("ClearGameRes");
    FirstMeet::Instance->ShowLoading("Orlind出现异常，我们正在紧张处理中，请您耐心等候", 1, 6);
    // An update that went on would record files that are gone.
    FirstMeet::Instance->StopChain();
    if (auto* updates = resource::ResUpdateManager::Instance) {
        updates->UnInitSingleton();
        updates->InitSingleton();
    }

    const fs::path folder = client::BuildConfig::GetWritePath(), record = folder / "res_version.kq";
    CLog::Info("writePath = " + folder.string());
    // Goes before the sweep, so a sweep that breaks off cannot leave the record beside missing
    // files. A record that is not there is no error; remove() just returns false.
    if (fs::remove(record)) CLog::Info("Delete = " + record.string());
    CLog::Dispose();  // its file lies there
    engine::Guard("ClearGameRes", [&] {
        for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
            const fs::path name = entry.path().filename();
            if (name == engine::Preferences::kFile || name == engine::Device::kIdFile) continue;
            // Guarded for each entry, so one that cannot be deleted does not save the rest. The
            // outer guard covers the walk through the folder itself.
            engine::Guard("ClearGameRes", [&] { fs::remove_all(entry.path()); });
        }
    });
    resource::UnpackManager::WishForRepair();  // of the package's own files
    engine::Log::Info("delete persistentDataPath finish");
    script::LuaCodeUnpacker::AskForRestart();
}

}  // namespace startup
