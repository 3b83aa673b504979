#include "bridge/engine/EnginePreloads.h"

#include <utility>

#include "core/base/FrameworkLog.h"
#include "resource/registry/ResPreloader.h"

namespace bridge {

void EnginePreloads::PreloadResourceIds(std::span<const int> resIds, bool locked, PreloadDoneHandler onDone,
                                        const engine::Value& userData) {
    if (resIds.empty()) return onDone(userData);
    if (elementPreloader_)
        elementPreloader_->Reset();
    else
        elementPreloader_ = std::make_shared<resource::ResPreloader>();
    onElementsDone_ = [onDone = std::move(onDone), userData] { onDone(userData); };
    for (int id : resIds) {
        if (resource::ResourceManager::Instance->HasResource(id))
            elementPreloader_->AddResource(id, 2, locked, 1);
        else
            core::FrameworkLog::Warning("预加载资kq源不存在,请检查是否在ruvevuv中, resID=" + std::to_string(id));
    }
}

void EnginePreloads::UpdateElementPreload() {
    if (!onElementsDone_) return;
    elementPreloader_->Progress();
    if (elementPreloader_->IsDone()) std::exchange(onElementsDone_, {})();
}

}  // namespace bridge
