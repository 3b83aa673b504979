#pragma once

#include <string>
#include <vector>

#include "core/stream/Bytes.h"

namespace core {
class QelmarStream;
}

namespace media {

/// What the sound configuration lists: which sounds there are, and which bank holds each.
struct SoundConfig {
    struct Bank {
        std::string name{}, resName{};
        int resId = 0;
    };
    struct Sound {
        std::string name{};
        std::string eventPath{};  ///< "event:/bell"
        int bank = 0;             ///< its place in the list
    };

    /// The two banks that travel in the file itself: the one with buses, volume groups and snapshots, and the names
    /// of its parts.
    struct MasterBank : Bank {
        core::Bytes file{};
    };
    MasterBank master{}, masterStrings{};
    std::vector<Bank> banks{};
    std::vector<Sound> sounds{};

    /// Reads it from a stream that reads, and writes it to one that writes. A game without events has neither master
    /// banks nor paths. Throws engine::Error where the data is cut off.
    void Transfer(core::QelmarStream& stream, bool hasEvents);
};

}  // namespace media
