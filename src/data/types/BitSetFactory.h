#pragma once

#include "core/objects/Singleton.h"
#include "data/types/BitSet.h"

namespace data {

/// Owns the pools of bit sets, through the PoolSingleton, which must be there before.
class BitSetFactory : public core::Singleton {
    ENGINE_TYPE(BitSetFactory);

public:
    BitSetFactory();
    void InitSingleton() override;
    void UnInitSingleton() override;

    /// With no bit set. 32, 64 and 128 are numbers of bits, any other number is the highest bit.
    core::Pooled<BitSet> GetBitSet(int bits);
};

}  // namespace data
