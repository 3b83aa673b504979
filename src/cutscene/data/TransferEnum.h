#pragma once

#include "resource/stored/Transfer.h"

namespace cutscene {

/// Files of cut-scenes keep enumerations in 16 bits. `convert` says what an unknown number gives.
template <class E>
void TransferEnum(core::QelmarStream& stream, E& value, E (*convert)(int)) {
    int number = static_cast<int>(value);
    resource::TransferShort(stream, number);
    if (stream.IsRead()) value = convert(number);
}

}  // namespace cutscene
