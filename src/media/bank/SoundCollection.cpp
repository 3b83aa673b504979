/*
 * Registers the banks and sounds of a config and finds sounds by name, ignoring case because both
 * Add and Find lower it.
 */
#include "media/bank/SoundCollection.h"

#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "media/bank/SoundConfig.h"

namespace media {

void SoundInfo::Preload() {
    // Repeated calls don't start a second load while one is on its way or the bank is there.
    if (preload_.GetState() != resource::ResourceRef::State::eOnItsWay && !preload_.IsThere())
        preload_.Load({.id = Bank->ResID});
}

std::shared_ptr<SoundInfo> SoundCollection::Find(std::string_view name) const {
    const auto found = SoundMap.find(engine::ToLower(name));
    return found == SoundMap.end() ? nullptr : found->second;
}

void SoundCollection::Add(const SoundConfig& config) {
    for (const SoundConfig::Bank& bank : config.banks)
        Banks.push_back(std::make_shared<SoundBank>(SoundBank{bank.name, bank.resName, bank.resId}));
    for (const SoundConfig::Sound& sound : config.sounds) {
        // A negative index becomes huge in the cast, so the one check below rejects it too.
        const auto place = static_cast<std::size_t>(sound.bank);
        if (place >= Banks.size()) {
            engine::Log::Error("The sound " + sound.name + " has no bank");
            continue;
        }
        const std::string name = engine::ToLower(sound.name);
        // A later sound of the same name replaces the earlier one.
        SoundMap[name] = std::make_shared<SoundInfo>(name, sound.eventPath, Banks[place]);
    }
}

}  // namespace media
