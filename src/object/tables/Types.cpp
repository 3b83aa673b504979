#include "object/tables/Types.h"

#include "core/service/Provided.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/ResTables.h"
#include "resource/questions/FeatureTable.h"

namespace object {
namespace {

struct FeatureNames : resource::FeatureTable {
    int GetFeatureResId(const std::string& name) const override {
        const auto table = TableOf<object::FeatureTable>();
        return table ? table->GetResId(name) : 0;
    }
    core::Provided<resource::FeatureTable> provided{*this};
};

}  // namespace

void RegisterTableTypes() {
    resource::AddResourceTable<DisplayConfigTable>("displayconfig");
    resource::AddResourceTable<ObjectAnimResTable>("objectanimationresid");
    resource::AddResourceTable<VirtualPointTable>("virtualpoint");
    resource::AddResourceTable<FeatureTable>("featureinfo");
    resource::AddResourceTable<FloatStringTable>("floatstring");
    resource::AddResourceTable<CutSceneCSV>("cutsceneinfo");
    static FeatureNames names;
}

}  // namespace object
