/*
 * Moves the sound configuration through a stream in either direction, with one order of fields for
 * reading and writing. With events, two master banks and their bytes come before the lists.
 * `hasEvents` isn't stored, so reader and writer must pass the same value.
 */
#include "media/bank/SoundConfig.h"

#include "resource/stored/Transfer.h"

namespace media {
namespace {

void TransferBank(core::QelmarStream& stream, SoundConfig::Bank& bank) {
    resource::Transfer(stream, bank.name, bank.resName, bank.resId);
}

void TransferMaster(core::QelmarStream& stream, SoundConfig::MasterBank& bank) {
    TransferBank(stream, bank);
    if (stream.IsRead()) {
        bank.file.resize(static_cast<std::size_t>(resource::ReadCount(stream, 1)));
        stream.ReadBytes(bank.file, static_cast<int>(bank.file.size()));
    } else {
        stream.WriteInt(static_cast<int>(bank.file.size()));
        stream.Write(bank.file);
    }
}

}  // namespace

void SoundConfig::Transfer(core::QelmarStream& stream, bool hasEvents) {
    if (hasEvents) {
        TransferMaster(stream, master);
        TransferMaster(stream, masterStrings);
    }
    constexpr std::size_t kText = 2, kNumber = 4;  // at least so many bytes
    resource::TransferList(stream, banks, 2 * kText + kNumber, [&](Bank& bank) { TransferBank(stream, bank); });
    // A sound takes at least 2 + 4 = 6 bytes. With events its path adds 2 or more, so the lower
    // bound holds for both layouts.
    resource::TransferList(stream, sounds, kText + kNumber, [&](Sound& sound) {
        resource::Transfer(stream, sound.name);
        if (hasEvents) resource::Transfer(stream, sound.eventPath);
        resource::Transfer(stream, sound.bank);
    });
}

}  // namespace media
