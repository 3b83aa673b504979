/*
 * Brings up thread pool, tables, resources, downloads and display objects as one value and steps
 * them by hand, without an application around them. The constructor registers the types, installs
 * the singletons and gives a resource bundle an empty table. Add then lists a resource in that
 * table and stores its bytes under the same URL, and Frame moves all services on by one tick. A
 * figure's resources must be added before something asks for them.
 */
#pragma once

#include <string>

#include "Files.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/ThreadPool.h"
#include "core/service/QualityLevel.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/scene/Frame.h"
#include "object/display/Types.h"
#include "object/features/Types.h"
#include "object/motion/Types.h"
#include "object/node/Types.h"
#include "object/registry/DisplayObjectService.h"
#include "object/tables/Types.h"
#include "render/scenery/Types.h"
#include "resource/kinds/Types.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"

/// The services that show figures.
namespace bench {

class World {
public:
    World() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        core::GameConfig::s_bEngineInited = true;
        // The assignment runs from right to left, so both budgets become 1000.
        core::QualityLevel::InstantiationBudget = core::QualityLevel::DisplayWorkBudget = 1000;
        resource::RegisterRegistryTypes();
        resource::RegisterKindTypes();
        render::RegisterSceneryTypes();
        object::RegisterTableTypes();
        object::RegisterNodeTypes();
        object::RegisterMotionTypes();
        object::RegisterFeatureTypes();
        object::RegisterDisplayTypes();
        // The destructor takes these down in exactly the reverse order. The load below already
        // goes through the installed services.
        threads.InitSingleton();
        resources.InitSingleton();
        downloads.InitSingleton();
        objects.InitSingleton();
        // The cast is unchecked and the result is used at once, so eResInfo has to yield a
        // ResInfoResource here.
        auto bundle = std::static_pointer_cast<resource::ResInfoResource>(resources.LoadResource(
            std::make_shared<resource::ResInfo>("resinfo", "bytes/", 0, resource::ResType::eResInfo, 0, 1), {}));
        table = std::make_shared<resource::ResInfoTable>();
        bundle->SetTable(table);
    }
    ~World() {
        objects.UnInitSingleton();
        downloads.UnInitSingleton();
        resources.UnInitSingleton();
        threads.UnInitSingleton();
        engine::Frame::Clear();
    }

    void Add(int id, resource::ResType kind, int extra, core::Bytes bytes) {
        // The id is both name and number: 7 gives "r7".
        auto info = std::make_shared<resource::ResInfo>("r" + std::to_string(id), "", 0, kind, 10, id);
        info->m_ResExr = extra;
        table->AddResInfo(info);
        s_files[info->GetFullUrl()] = std::move(bytes);
    }
    void Frame() {
        core::GameConfig::UpdateFrameClock();
        threads.UpdateForCreate(0, 0.1f);
        resources.SingletonUpdate(0, 0.1f);
        downloads.UpdateForDestroy(0, 0.1f);
        objects.SingletonUpdate(0, 0.1f);
        objects.UpdateForDestroy(0, 0.1f);
        // Comes after the updates, so that it prepares what they changed in this tick.
        objects.PrepareRender();
        engine::Frame::Run();
    }

    // Members are built in this order and destroyed in reverse, so the loaders exist before the
    // services and outlast them.
    MemoryLoaders loaders;
    core::ThreadPoolManager threads;
    data::CsvTableRegistry tables;
    resource::ResourceService resources;
    resource::DownloadManager downloads;
    std::shared_ptr<resource::ResInfoTable> table;
    object::DisplayObjectService objects;
};

}  // namespace bench
