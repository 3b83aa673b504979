#include "object/tables/Types.h"

#include <algorithm>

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

template <class Table>
void AddTable(const char* name) {
    if (std::ranges::find(resource::s_resourceTables, Table::kKind, &resource::ResourceTable::kind) !=
        resource::s_resourceTables.end())
        return;
    resource::s_resourceTables.push_back(
        {Table::kKind, name, []() -> std::shared_ptr<data::CsvTableHolder> { return std::make_shared<Table>(); }});
}

}  // namespace

void RegisterTableTypes() {
    AddTable<DisplayConfigTable>("displayconfig");
    AddTable<ObjectAnimResTable>("objectanimationresid");
    AddTable<VirtualPointTable>("virtualpoint");
    AddTable<FeatureTable>("featureinfo");
    AddTable<FloatStringTable>("floatstring");
    AddTable<CutSceneCSV>("cutsceneinfo");
    AddTable<Scene2DInfoTable>("scene2dinfo");
    static FeatureNames names;
    static EquipmentColors colors;
}

}  // namespace object
