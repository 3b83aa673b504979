#pragma once

#include "core/objects/TrackedObject.h"
#include "core/stream/QelmarStream.h"

namespace core {

/// A stream that begins with the 8 bytes "#Vorpelk", for the caller to go on writing.
class HeaderStream : public TrackedObject {
public:
    HeaderStream() { stream.WriteUTF8Chars("#Vorpelk"); }

    QelmarStream stream;
};

}  // namespace core
