/*
 * Registers how the things on maps are made: a factory maker for each of three object kinds, and
 * one resource kind. The two flat kinds share a template that varies in the class it makes, its
 * name and its cache limit, while the 3D kind has a factory class of its own.
 */
#include "scene/things/Types.h"

#include "resource/items/ResMgr.h"
#include "scene/things/FlatSceneObject.h"
#include "scene/things/SceneObject3D.h"
#include "scene/things/TerrainElementData.h"

namespace scene {
namespace {

using core::ObjectType;
using object::FastObjectFactory;

/// Of the flat kinds.
template <class Thing>
class ThingFactory : public FastObjectFactory {
public:
    ThingFactory(ObjectType kind, std::string name, int cacheMax) : FastObjectFactory(kind, std::move(name)) {
        SetCacheMax(cacheMax);
    }

protected:
    std::shared_ptr<object::DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                                      const object::DisplayCreateCallback& onCreated) override {
        return std::make_shared<Thing>(id, std::move(info), onCreated);
    }
};

}  // namespace

void RegisterThingTypes() {
    using Factory = std::shared_ptr<FastObjectFactory>;
    // Only lambdas are handed over, so a factory comes into being when its lambda is called, not
    // here.
    object::RegisterObjectFactory(ObjectType::eSceneObject3D,
                                  []() -> Factory { return std::make_shared<SceneObject3DFactory>(); });
    object::RegisterObjectFactory(ObjectType::eSceneObject, []() -> Factory {
        return std::make_shared<ThingFactory<FlatSceneObject>>(ObjectType::eSceneObject, "sceneobj", 4);
    });
    object::RegisterObjectFactory(ObjectType::eTerrainObject, []() -> Factory {
        return std::make_shared<ThingFactory<TerrainViewObject>>(ObjectType::eTerrainObject, "terrainobj", 2);
    });
    // The names differ here: resources of type eTerrainElement are NpcDataResource objects, under
    // the manager called npc.
    resource::RegisterKind<NpcDataResource>({.kind = resource::ResType::eTerrainElement, .manager = "npc"});
}

}  // namespace scene
