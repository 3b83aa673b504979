/*
 * Connects three object types of flat maps with the classes that stand for them. Registration has
 * to happen before a SceneMap2D creates its first object, because the map asks the object manager
 * for things by type and not by class.
 */
#include "scene/flat/Types.h"

#include "scene/flat/SceneObjects2D.h"

namespace scene {
namespace {

using core::ObjectType;
using object::FastObjectFactory;

// One template serves all three, since their constructors take the same arguments.
template <class Thing>
class FlatThingFactory : public FastObjectFactory {
public:
    using FastObjectFactory::FastObjectFactory;

protected:
    std::shared_ptr<object::DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                                      const object::DisplayCreateCallback& onCreated) override {
        // The type comes from the factory itself, so an object can't disagree with the factory
        // that made it.
        return std::make_shared<Thing>(id, std::move(info), GetObjectType(), onCreated);
    }
};

}  // namespace

void RegisterFlatMapTypes() {
    using Factory = std::shared_ptr<FastObjectFactory>;
    // What is registered is a function that makes the factory, and each call of it returns a new
    // one.
    object::RegisterObjectFactory(ObjectType::eTerrainObject2D, []() -> Factory {
        return std::make_shared<FlatThingFactory<TerrainObject2D>>(ObjectType::eTerrainObject2D, "TerrainObject2D");
    });
    object::RegisterObjectFactory(ObjectType::eSceneObject2D, []() -> Factory {
        return std::make_shared<FlatThingFactory<SceneObject2D>>(ObjectType::eSceneObject2D, "SceneObject2D");
    });
    object::RegisterObjectFactory(ObjectType::eSceneBackground2D, []() -> Factory {
        return std::make_shared<FlatThingFactory<BackgroundObject2D>>(ObjectType::eSceneBackground2D,
                                                                      "BackgrundObject2D");
    });
}

}  // namespace scene
