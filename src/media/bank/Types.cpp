/*
 * Registers one factory for sound resources, which picks the class for each new resource.
 */
#include "media/bank/Types.h"

#include "core/config/GameConfig.h"
#include "media/bank/SoundResources.h"
#include "resource/items/ResMgr.h"

void media::RegisterBankTypes() {
    resource::RegisterKind({.kind = resource::ResType::eSound, .unloadDelay = 15},
                           [](resource::ResInfoPtr info) -> resource::ResourcePtr {
                               // The flag is read whenever a resource is made, not at
                               // registration, so it must be set before the first sound resource.
                               if (core::GameConfig::s_bUseAudioEngine)
                                   return std::make_shared<StudioBankResource>(std::move(info));
                               return std::make_shared<EngineAudioClipResource>(std::move(info));
                           });
}
