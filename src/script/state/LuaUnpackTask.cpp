#include "script/state/LuaUnpackTask.h"

#include "client/global/CPUUseManager.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Time.h"

namespace script {

namespace {

constexpr double kFrameShare = 0.05;  // seconds

}  // namespace

void LuaUnpackTask::Schedule(const std::string& packPath, const std::string& folder, DoneHandler onDone) {
    if (LuaUnPackThreadMgr::UseThreads && LuaUnPackThreadMgr::IsRunning()) {
        engine::Log::Error("LuaUnPackThreadMgr IsRunning");
        onDone(false);
        return;
    }
    auto task = std::make_shared<LuaUnpackTask>();
    task->packPath_ = packPath;
    task->folder_ = folder;
    task->onDone_ = std::move(onDone);
    client::CPUUseManager::Instance->AddTask({task, &LuaUnpackTask::Run}, false);
}

void LuaUnpackTask::Run() {
    std::optional<bool> success = false;
    engine::Guard("lua unpack", [&] { success = Unpack(); });
    if (!success) return;
    unpacking_.reset();
    client::CPUUseManager::Instance->RemoveTask({shared_from_this(), &LuaUnpackTask::Run});
    onDone_(*success);
}

std::optional<bool> LuaUnpackTask::Unpack() {
    if (!unpacking_) {
        const bool threaded = LuaUnPackThreadMgr::UseThreads;
        if (threaded && LuaUnPackThreadMgr::IsRunning()) return std::nullopt;
        unpacking_ = std::make_unique<FolderUnpacking>(packPath_, folder_, threaded);
    }
    const double end = engine::Time::RealSeconds() + kFrameShare;
    while (unpacking_->Next())
        if (engine::Time::RealSeconds() > end) return std::nullopt;
    return unpacking_->Finish();
}

}  // namespace script
