/*
 * Plugs sounds and videos into the general object code, which then makes them through a hook and
 * two factory makers.
 */
#include "object/media/Types.h"

#include "object/media/SoundObject.h"
#include "object/media/VideoSingleton.h"

void object::RegisterMediaTypes() {
    engine::TypeOf<VideoSingleton>();
    // AttachItem gets its sounds through this function and needn't know SoundAttachItem.
    AttachItem::s_makeSound = [](const DisplayAttachInfo& info, float scale,
                                 const AttachTransform& place) -> std::shared_ptr<AttachItem> {
        return std::make_shared<SoundAttachItem>(info, scale, place);
    };
    // Registers a maker; each call of it gives a new factory.
    RegisterObjectFactory(core::ObjectType::eSoundObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<SoundObjectFactory>();
    });
    RegisterObjectFactory(core::ObjectType::eVideoObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<VideoObjectFactory>();
    });
}
