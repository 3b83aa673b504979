/*
 * Holds one table of the services that the bridge makes: each row ties a kind to the function that
 * makes it and, for some, to a question whether this game wants it. Make walks the table from top
 * to bottom and hands the root node to each factory, so the order of the rows is the order of
 * construction. SetFactory swaps the factory inside the same table, and so has an effect only on
 * calls of Make that come after it. The services are returned as shared pointers; the table itself
 * keeps none of them.
 */
#include "bridge/engine/EngineServices.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/containers/VectorCacheManager.h"
#include "core/input/TouchManager.h"
#include "core/language/LanguageManager.h"
#include "core/parallel/ThreadPool.h"
#include "cutscene/play/CutScenesSingleton.h"
#include "data/block/DataBlockRegistry.h"
#include "data/table/CsvTableRegistry.h"
#include "data/types/BitSetFactory.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/log/Error.h"
#include "media/sound/SoundSingleton.h"
#include "object/floating/FloatStringManager.h"
#include "object/media/VideoSingleton.h"
#include "object/merge/EquipmentCombineManager.h"
#include "object/photostage/PhotoStageManager.h"
#include "object/quads/CombineObjectManager.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/LightingSettings.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/GraphManager.h"
#include "render/graph/LightManager.h"
#include "render/graph/TextureManager.h"
#include "render/posteffect/PostEffectManager.h"
#include "resource/packs/PackService.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResourceService.h"
#include "resource/update/ResUpdateManager.h"
#include "scene/environment/EnvironmentManager.h"
#include "scene/flat/SceneEngine2D.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "scene/land/SceneEngine3D.h"
#include "scene/things/TerrainElementManager.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/font/FontRegistry.h"
#include "ui/templates/UIResManager.h"

namespace bridge {
namespace {

using Service = std::shared_ptr<core::Singleton>;

// The plain factory for services that need nothing from the root node. It takes the node all the
// same, so that it has the signature of EngineServices::Factory and can stand in a row.
template <class T>
Service New(engine::Node&) {
    return std::make_shared<T>();
}

Service NewScripts(engine::Node&) {
    // Instance is set here, before the service is even in Make's list. The assignment yields the
    // same pointer, so the caller and Instance share one object.
    return script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
}

// Both engines stand behind the one kind eSceneSingleton. The choice is made when Make runs and
// not when the table is built, so the game's mode has to be settled by then.
Service NewMaps(engine::Node&) {
    if (core::GameConfig::Is3DGame()) return std::make_shared<scene::SceneEngine3D>();
    return std::make_shared<scene::SceneEngine2D>();
}

// The switch is a variable, but a row takes a function. This wraps it, so that its value is read
// at the time of Make.
bool UsesScripts() {
    return core::GameConfig::s_bUseLuaScript;
}

struct Row {
    core::SingletonId kind;
    EngineServices::Factory make;
    // None means that the service is wanted in every game.
    bool (*isWanted)() = nullptr;
};

// The table is built at the first call and then lives until the program ends. It is handed out by
// reference, so what SetFactory changes holds for all later calls of Make. Moving a row changes
// what has already been made when that service's factory runs.
std::vector<Row>& Rows() {
    static std::vector<Row> rows = {
        {core::eTextureSingleton, New<render::TextureManager>},
        {core::eSceneSingleton, NewMaps},
        {core::eRenderSingleton, New<render::RenderSystemManager>},
        {core::eShadowMapManagerSingleton, New<render::LightingSettings>},
        {core::eDownloadSingleton, New<resource::DownloadManager>},
        {core::eDataBlockSingleton, New<data::DataBlockRegistry>},
        {core::eCsvSingleton, New<data::CsvTableRegistry>},
        {core::ePackageManager, New<resource::PackService>},
        {core::eMergeEquipManager, New<object::EquipmentCombineManager>},
        {core::eTerrainAreaEffectManager, New<scene::TerrainAreaEffectManager>, &core::GameConfig::Is3DGame},
        {core::eEnvironmentSingleton, New<scene::EnvironmentManager>},
        {core::eTerrainElementSingleton, New<scene::TerrainElementManager>},
        {core::eResourceSingleton, New<resource::ResourceService>},
        {core::eObjectsSingleton, New<object::DisplayObjectService>},
        {core::eShaderManager, New<render::GraphManager>},
        {core::eVideoSingleton, New<object::VideoSingleton>},
        {core::eVersionManager, New<resource::ResUpdateManager>},
        {core::eVectorCacheManager, New<core::VectorCacheManager>},
        {core::eBitFactorySingleton, New<data::BitSetFactory>},
        {core::eCustomFontManager, New<ui::FontRegistry>},

        {core::eTouchManager, New<core::TouchManager>},

        {core::eLightingSingleton, New<render::LightManager>, &core::GameConfig::Is3DGame},
        {core::eThreadPool, New<core::ThreadPoolManager>},
        {core::eSoundSinleton, New<media::SoundSingleton>},
        {core::eElementSingleton, New<element::ElementCombineManager>},
        {core::eCutScenesSingleton, New<cutscene::CutScenesSingleton>},
        {core::ePostEffectSingleton, New<render::PostEffectManager>},
        {core::eLanguageSingleton, New<core::LanguageManager>},
        {core::ePhotoSingleton, New<object::PhotoStageManager>},
        {core::eUIObjectFactory, New<object::CombineObjectManager>},
        {core::eUIResourceSingleton, New<ui::UIResManager>},
        {core::eFloatStringEffectManager, New<object::FloatStringManager>},
        {core::eLuaSingleton, NewScripts, &UsesScripts},
    };
    return rows;
}

}  // namespace

void EngineServices::SetFactory(core::SingletonId kind, Factory make) {
    // Finds the first row of that kind only, so each kind should stand in the table once.
    auto row = std::ranges::find(Rows(), kind, &Row::kind);
    if (row == Rows().end()) throw engine::ArgumentError("no such service");
    // Only the factory is replaced; place and isWanted stay. A factory set for eLightingSingleton,
    // for example, is still not called where Is3DGame says no.
    row->make = std::move(make);
}

std::vector<Service> EngineServices::Make(engine::Node& root) {
    std::vector<Service> services;
    // A row is passed over if its factory is empty or its question is answered with no. Whatever a
    // factory returns goes into the list unchecked, so a factory that returns null leaves a null
    // entry there.
    for (const Row& row : Rows())
        if (row.make && (!row.isWanted || row.isWanted())) services.push_back(row.make(root));
    return services;
}

}  // namespace bridge
