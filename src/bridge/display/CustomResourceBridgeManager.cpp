/*
 * Finds a resource by its name in the feature table, loads it and hands its name and bytes to the
 * scripts from the load's callback.
 */
#include "bridge/display/CustomResourceBridgeManager.h"

#include <memory>

#include "bridge/engine/ServiceOf.h"
#include "core/stream/QelmarStream.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/DataResources.h"
#include "script/calls/CsCallLuaMgr.h"

namespace bridge {

bool CustomResourceBridgeManager::LoadCustomResource(const std::string& name) {
    const auto table = object::TableOf<object::FeatureTable>();
    const int id = table ? table->GetResId(name) : 0;
    if (!ServiceOf<resource::ResourceManager>().GetResInfo(id)) throw engine::NullReferenceError("Resource");
    // The callback shares ownership of the reference, so the load outlives this call. Moving it
    // into `done` lets go of it when the callback ends.
    const auto file = std::make_shared<resource::ResourceRef>();
    file->Load({.id = id, .priority = 1}, [file] {
        const resource::ResourceRef done = std::move(*file);
        // A resource of another kind, or one without a stream, gives the scripts no call, although
        // LoadCustomResource has returned true.
        const auto* data = dynamic_cast<const resource::CustomResource*>(done.Get());
        if (data && data->Stream())
            script::CsCallLuaMgr::CsCallCustomResLoaded(data->Info()->name(), data->Stream()->GetBytes());
    });
    return true;
}

}  // namespace bridge
