/*
 * Registers one pool for each kind of bit set with the PoolSingleton and draws sets from them.
 * InitSingleton has to run before GetBitSet, which relies on those pools.
 */
#include "data/types/BitSetFactory.h"

#include "core/containers/PoolSingleton.h"

namespace data {

using core::PoolObjectType;
using core::PoolSingleton;

ENGINE_DEFINE(BitSetFactory, core::Singleton, "Tessark.CommonSystem.DataDefine.DataClass.BitSetFactory") {}

BitSetFactory::BitSetFactory()
    : Singleton(false, core::SingletonUpdateType::eBitFactorySingleton, core::eBitFactorySingleton) {}

void BitSetFactory::InitSingleton() {
    PoolSingleton& pools = *PoolSingleton::Instance;
    pools.RegisterPool(PoolObjectType::eBitAny, core::MakePool<BitSetAny>(32));
    pools.RegisterPool(PoolObjectType::eBit32, core::MakePool<BitSet32>(256));
    pools.RegisterPool(PoolObjectType::eBit64, core::MakePool<BitSet64>(128));
    pools.RegisterPool(PoolObjectType::eBit128, core::MakePool<BitSet128>(128));
}

void BitSetFactory::UnInitSingleton() {
    // The PoolSingleton may already be gone at shutdown, and then there is nothing to clear.
    if (!PoolSingleton::Instance) return;
    for (auto kind : {PoolObjectType::eBitAny, PoolObjectType::eBit32, PoolObjectType::eBit64, PoolObjectType::eBit128})
        PoolSingleton::Instance->ClearCache(kind);
}

core::Pooled<BitSet> BitSetFactory::GetBitSet(int bits) {
    PoolSingleton& pools = *PoolSingleton::Instance;
    switch (bits) {
        case 32:
            return pools.CreateObject<BitSet>(PoolObjectType::eBit32);
        case 64:
            return pools.CreateObject<BitSet>(PoolObjectType::eBit64);
        case 128:
            return pools.CreateObject<BitSet>(PoolObjectType::eBit128);
    }
    // 33 gives bits 0 to 33, so 34 of them. 31 has the same range as a set of 32 but another kind,
    // so SameBits never matches the two.
    auto set = pools.CreateObject<BitSetAny>(PoolObjectType::eBitAny);
    // Sizes the set on every request, since the size depends on `bits`. A negative number throws
    // OutOfRangeError from SetSize.
    set->Reset(bits);
    return set;
}

}  // namespace data
