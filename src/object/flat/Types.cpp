/*
 * Ties the kinds of files, display objects and elements of flat games to the code that makes them.
 * RegisterFlatTypes only hands over makers; a factory comes into being when its maker is called.
 * Most makers use one factory template that differs by element, while effects have a factory of
 * their own. Whether the game is flat is asked inside the makers, so it counts at the time of the
 * call, not at registration.
 */
#include "object/flat/Types.h"

#include "core/config/GameConfig.h"
#include "object/flat/DirSpriteObject2D.h"
#include "object/flat/FlatDisplayObjects.h"
#include "object/flat/SkeletonObject2D.h"
#include "object/info/ObjectConfig.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResourceConfig.h"
#include "resource/template/TemplateResource.h"

namespace object {
namespace {

using core::GameConfig;
using core::ObjectType;

// An Element needs a constructor that takes the number, the info, the kind and the callback, in
// this order.
template <class Element>
class FlatObjectFactory : public FastObjectFactory {
public:
    FlatObjectFactory(ObjectType kind, std::string name) : FastObjectFactory(kind, std::move(name)) {
        constexpr int kCached = 32;
        // Keeps up to 32 elements, or none if models aren't cached. The setting is read at
        // construction, so a later change doesn't reach a factory that exists.
        SetCacheMax(ObjectConfig::s_bCacheModel ? kCached : 0);
    }

protected:
    std::shared_ptr<DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                              const DisplayCreateCallback& onCreated) override {
        return std::make_shared<Element>(id, std::move(info), GetObjectType(), onCreated);
    }
};

template <class Object>
std::shared_ptr<DisplayObject> MakeFlat(DisplayObject::Birth birth) {
    return std::make_shared<Object>(std::move(birth));
}

using Factory = std::shared_ptr<FastObjectFactory>;

}  // namespace

void RegisterFlatTypes() {
    using resource::ResType;
    // The address of the setting is handed over, not its present value.
    resource::RegisterKind<SpriteAnimResource>(
        {.kind = ResType::eSprite, .isCached = &resource::ResourceConfig::s_bCacheAnim});
    // These files follow the same setting as the elements of FlatObjectFactory.
    resource::RegisterKind<resource::TemplateResource>(
        {.kind = ResType::eSkeletonModel2D, .isCached = &ObjectConfig::s_bCacheModel});
    RegisterDisplayObject(DisplayObjectKind::eSprite2D, MakeFlat<SpriteObject2D>);
    RegisterDisplayObject(DisplayObjectKind::eAnimated2D, MakeFlat<AnimatedObject2D>);

    RegisterObjectFactory(ObjectType::eSpriteObject2D, []() -> Factory {
        return std::make_shared<FlatObjectFactory<DirSpriteObject2D>>(ObjectType::eSpriteObject2D, "sprite2d");
    });
    RegisterObjectFactory(ObjectType::eBallObject2D, []() -> Factory {
        return std::make_shared<FlatObjectFactory<BallObject2D>>(ObjectType::eBallObject2D, "animation2d");
    });
    RegisterObjectFactory(ObjectType::eMinDynamicObject2D, []() -> Factory {
        return std::make_shared<FlatObjectFactory<MinDynamicObject2D>>(ObjectType::eMinDynamicObject2D,
                                                                       "MinDynamicObject2D");
    });
    // Outside flat games the maker returns null, so whoever calls it must be ready for no factory.
    RegisterObjectFactory(ObjectType::eSkeletonObject2D, []() -> Factory {
        if (!GameConfig::Is2DGame()) return nullptr;
        return std::make_shared<FlatObjectFactory<SkeletonObject2D>>(ObjectType::eSkeletonObject2D, "skeleton2d");
    });
    RegisterObjectFactory(ObjectType::eEffectObject2D, []() -> Factory {
        return GameConfig::Is2DGame() ? std::make_shared<EffectObject2DFactory>() : nullptr;
    });
    // In flat games the general kind of effect gets the flat factory too. That one passes
    // eEffectObject2D to its base whichever of the two kinds was asked for.
    RegisterObjectFactory(ObjectType::eEffectObject, []() -> Factory {
        if (GameConfig::Is2DGame()) return std::make_shared<EffectObject2DFactory>();
        return std::make_shared<EffectObjectFactory>();
    });
}

}  // namespace object
