/*
 * Registers the maker of the equipment manager feature; it reads s_bUseEquipCombine on each call,
 * so a change of that setting reaches only features made afterwards.
 */
#include "object/merge/Types.h"

#include "object/info/ObjectConfig.h"
#include "object/merge/MergeEquipManagerFeature.h"
#include "object/merge/PlayerColorScript.h"
#include "object/outfit/CombineRenderEquipFeature.h"

void object::RegisterMergeTypes() {
    engine::TypeOf<PlayerColorScript>();
    RegisterFeature(FeatureType::eFT_EquitManager, [](ObjectFeature::Owner owner) -> std::unique_ptr<ObjectFeature> {
        if (ObjectConfig::s_bUseEquipCombine) return std::make_unique<MergeEquipManagerFeature>(std::move(owner));
        return std::make_unique<CombineRenderEquipFeature>(std::move(owner));
    });
}
