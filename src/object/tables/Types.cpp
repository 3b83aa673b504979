#include "object/tables/Types.h"

#include "core/service/Provided.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/ResTables.h"
#include "resource/questions/FeatureTable.h"
#include "ui/base/UIQuestions.h"

namespace object {
namespace {

struct FeatureNames : resource::FeatureTable {
    int GetFeatureResId(const std::string& name) const override {
        const auto table = TableOf<object::FeatureTable>();
        return table ? table->GetResId(name) : 0;
    }
    core::Provided<resource::FeatureTable> provided{*this};
};

struct EquipmentColors : ui::FlowColors {
    std::array<int, 3> Find(const std::string& equipment) const override {
        EquipFlowColorInfo info;
        EquipFlowColorInfo::TryGetFlowParams(equipment, info);
        return info.colors;
    }
    core::Provided<ui::FlowColors> provided{*this};
};

}  // namespace

void RegisterTableTypes() {
    resource::AddResourceTable<DisplayConfigTable>("displayconfig");
    resource::AddResourceTable<ObjectAnimResTable>("objectanimationresid");
    resource::AddResourceTable<VirtualPointTable>("virtualpoint");
    resource::AddResourceTable<FeatureTable>("featureinfo");
    resource::AddResourceTable<FloatStringTable>("floatstring");
    resource::AddResourceTable<CutSceneCSV>("cutsceneinfo");
    resource::AddResourceTable<Scene2DInfoTable>("scene2dinfo");
    static FeatureNames names;
    static EquipmentColors colors;
}

}  // namespace object
