#include "object/tables/ObjectTables.h"

#include <algorithm>
#include <iterator>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using core::eBoneName;
using core::FrameworkLog;
using data::ConvertUtil::ParseIntOrKeyword;

ENGINE_DEFINE(DisplayConfigTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.DisplayConfigTable") {}
ENGINE_DEFINE(FeatureTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.FeatureTable") {}
ENGINE_DEFINE(ModelPointInfo, engine::Record, "Tessark.CommonSystem.DataDefine.Csv.ModelPointInfo") {}
ENGINE_DEFINE(VirtualPointTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.VirtualPointTable") {}
ENGINE_DEFINE(ObjectAnimResTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.ObjectAnimResTable") {}
ENGINE_DEFINE(FloatStringTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.FloatStringTable") {}
ENGINE_DEFINE(Scene2DInfoTable, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.Scene2DInfoTable") {}
ENGINE_DEFINE(CutSceneCSV, data::CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.CutSceneCSV") {}

template <class Table>
std::shared_ptr<Table> TableOf() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    return tables ? std::dynamic_pointer_cast<Table>(tables->GetHolder(static_cast<int>(Table::kKind))) : nullptr;
}
template std::shared_ptr<DisplayConfigTable> TableOf();
template std::shared_ptr<FeatureTable> TableOf();
template std::shared_ptr<VirtualPointTable> TableOf();
template std::shared_ptr<ObjectAnimResTable> TableOf();
template std::shared_ptr<FloatStringTable> TableOf();
template std::shared_ptr<Scene2DInfoTable> TableOf();
template std::shared_ptr<CutSceneCSV> TableOf();

namespace {

constexpr eBoneName kAttachColumns[] = {eBoneName::eWeapon_l,   eBoneName::eWeapon_r,   eBoneName::eHead,
                                        eBoneName::eClavicle_l, eBoneName::eClavicle_r, eBoneName::eBuff,
                                        eBoneName::eBack,       eBoneName::eEffect,     eBoneName::eEffect1,
                                        eBoneName::eEffect2,    eBoneName::eEffect3};
constexpr eBoneName kPointParts[] = {eBoneName::eClavicle_l, eBoneName::eClavicle_r, eBoneName::eBuff,
                                     eBoneName::eEffect1,    eBoneName::eEffect2,    eBoneName::eRide_link};

template <class Map, class Key>
auto Find(const Map& map, const Key& key) -> typename Map::mapped_type {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : found->second;
}

}  // namespace

// ---- Figures ----

std::shared_ptr<ModelResInfo> DisplayConfigTable::GetInfo(int displayId) const {
    return Find(rows_, displayId);
}
const std::vector<int>* DisplayConfigTable::GetDisplayIds(int modelResId) const {
    const auto found = groups_.find(modelResId);
    return found == groups_.end() ? nullptr : &found->second;
}
void DisplayConfigTable::AddInfo(std::shared_ptr<ModelResInfo> info) {
    if (info) rows_[info->displayId] = info;
}

std::string_view DisplayConfigTable::GetAttachColumnName(int column) {
    if (column < GetFirstAttachColumn() || column >= GetAttachColumnEnd()) return "nullres";
    return core::ModelPartUtil::GetPartName(static_cast<int>(kAttachColumns[column - GetFirstAttachColumn()]));
}

void DisplayConfigTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
    groups_.clear();
}

void DisplayConfigTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        auto info = std::make_shared<ModelResInfo>();
        int column = 0;
        auto read = [&](auto& field) {
            using Field = std::remove_reference_t<decltype(field)>;
            if constexpr (std::is_same_v<Field, int>)
                field = table.GetIntData(row, column);
            else if constexpr (std::is_same_v<Field, float>)
                field = table.GetFloatData(row, column);
            else if constexpr (std::is_same_v<Field, bool>)
                field = table.GetBoolData(row, column);
            else
                field = table.GetData(row, column);
            ++column;
        };
        read(info->displayId);
        read(info->modelResId);
        read(info->name);
        read(info->desc);
        read(info->scale);
        read(info->height);
        read(info->heightOffset);
        read(info->headNameHeight);
        read(info->hasShadow);
        read(info->animEventTreeId);
        read(info->spareValue);
        std::string text;
        for (eBoneName part : kAttachColumns) {
            read(text);
            info->ParseAttachText(part, text);
        }
        read(info->boxText);
        info->ParseBoxes();
        read(info->displayParam);
        read(info->modelName);
        auto readPart = [&](std::string& name, int& id) {
            read(text);
            name = ModelResInfo::ParseEntryName(text);
            id = ModelResInfo::ParseEntryId(text, name);
        };
        readPart(info->bodyPart, info->bodyPartId);
        readPart(info->helmetPart, info->helmetPartId);
        readPart(info->handPart, info->handPartId);
        readPart(info->legPart, info->legPartId);
        readPart(info->shoesPart, info->shoesPartId);
        read(info->fakeShadowSize);
        groups_[info->modelResId].push_back(info->displayId);
        AddInfo(std::move(info));
    }
}

// ---- Features ----

int FeatureTable::GetResId(const std::string& name) const {
    const auto row = rows_.find(name);
    if (row != rows_.end()) return row->second.resId;
    engine::Log::Error("Feature表中找不到资源" + name + "的信息，请使用kq动态配置刷表工具，或检查该kq资源是否正确");
    return 0;
}

std::string FeatureTable::GetParam(const std::string& name) const {
    const auto row = rows_.find(name);
    return row == rows_.end() ? "" : row->second.param;
}

void FeatureTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void FeatureTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        const std::string name = table.GetData(row, 0);
        const int resId = table.GetIntData(row, 1);
        rows_[name] = {resId, table.GetData(row, 2)};
    }
}

bool EquipFlowColorInfo::TryGetFlowParams(const std::string& name, EquipFlowColorInfo& info) {
    info = {};
    const auto table = TableOf<FeatureTable>();
    const std::string text = table ? table->GetParam(name) : "";
    if (text.empty()) return false;
    std::vector<std::string> fields = data::ConvertUtil::Split(text, ';');
    fields.resize(7);
    for (std::size_t i = 0; i < 6; ++i)
        (i < 3 ? info.colors : info.extra)[i % 3] = engine::ParseNumber<std::int32_t>(fields[i]).value_or(0);
    info.value = engine::ParseNumber<float>(fields[6]).value_or(0);
    return true;
}

// ---- Points ----

void ModelPointInfo::SetPoint(int index, std::string_view text) {
    Point& point = points.at(static_cast<std::size_t>(index));
    point.isEnabled = !text.empty() && text != "0";
    if (!point.isEnabled) return;
    std::vector<std::string> fields = data::ConvertUtil::Split(text, '_');
    fields.resize(7);
    auto vector = [&](std::size_t first) {
        auto number = [&](std::size_t i) { return engine::ParseNumber<float>(fields[i]).value_or(0); };
        return engine::Vector3{number(first), number(first + 1), number(first + 2)};
    };
    point.position = vector(0);
    point.direction = vector(3);
    point.rotatesOffset = fields[6] == "1" || fields[6] == "3";
    point.takesRotation = fields[6] == "2" || fields[6] == "3";
}

int ModelPointInfo::CountEnabled() const {
    return static_cast<int>(std::ranges::count_if(points, &Point::isEnabled));
}

eBoneName ModelPointInfo::GetPointPart(int index) {
    if (index >= 0 && index < kPoints) return kPointParts[index];
    engine::Log::Error("超出索kq引范围!!");
    return eBoneName::eBody;
}

int ModelPointInfo::GetPointIndex(eBoneName part) {
    const auto found = std::ranges::find(kPointParts, part);
    return found == std::end(kPointParts) ? -1 : static_cast<int>(found - kPointParts);
}

const ModelPointInfo::Point* ModelPointInfo::Find(eBoneName part) const {
    const int index = GetPointIndex(part);
    if (index < 0) return nullptr;
    const Point& point = points[static_cast<std::size_t>(index)];
    return point.isEnabled ? &point : nullptr;
}

std::shared_ptr<ModelPointInfo> VirtualPointTable::GetPointInfo(int displayId) const {
    return Find(rows_, displayId);
}
void VirtualPointTable::AddPointInfo(std::shared_ptr<ModelPointInfo> info) {
    if (info) rows_[info->displayId] = info;
}

void VirtualPointTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void VirtualPointTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        auto info = std::make_shared<ModelPointInfo>();
        info->displayId = table.GetIntData(row, 0);
        for (int point = 0; point < ModelPointInfo::kPoints; ++point)
            info->SetPoint(point, table.GetData(row, point + 1));
        AddPointInfo(std::move(info));
    }
}

// ---- Clips ----

int ObjectAnimResInfo::GetResId(int animation) const {
    return animation >= 0 && animation < static_cast<int>(animResIds.size())
               ? animResIds[static_cast<std::size_t>(animation)]
               : 0;
}

std::string ObjectAnimResInfo::ToString() const {
    std::string text = "0_" + std::to_string(modelResId) + ";1_" + (desc.empty() ? "autocreate" : desc);
    for (std::size_t i = 0; i < animResIds.size(); ++i)
        text += ";" + std::to_string(i + 2) + "_" + std::to_string(animResIds[i]);
    return text;
}

const ObjectAnimResInfo* ObjectAnimResTable::GetInfo(int modelResId) const {
    const auto found = rows_.find(modelResId);
    return found == rows_.end() ? nullptr : &found->second;
}
void ObjectAnimResTable::AddInfo(ObjectAnimResInfo info) {
    const int key = info.modelResId;
    rows_[key] = std::move(info);
}

std::vector<int> ObjectAnimResTable::GetPreloadedClips(int modelResId) {
    const auto table = core::GameConfig::UseDevelop() ? nullptr : TableOf<ObjectAnimResTable>();
    const ObjectAnimResInfo* info = table ? table->GetInfo(modelResId) : nullptr;
    std::vector<int> clips;
    for (int animation : s_preloadedAnimations)
        if (const int id = info ? info->GetResId(animation) : 0; id > 0) clips.push_back(id);
    return clips;
}

void ObjectAnimResTable::DefineColumns() {
    using core::CsvValueType;
    std::vector<std::string> names{"id", "desc", "error"};
    std::vector<CsvValueType> types{CsvValueType::eTypeInt, CsvValueType::eTypeString, CsvValueType::eTypeString};
    for (int animation = 1; animation < resource::AnimationCsv::GetAnimCount(); ++animation) {
        names.push_back(resource::AnimationCsv::GetAnimName(animation));
        types.push_back(CsvValueType::eTypeInt);
    }
    SetColumns(names, names, types);
}

void ObjectAnimResTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void ObjectAnimResTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    const int columns = table.GetColumnCount();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        ObjectAnimResInfo info;
        info.animResIds.resize(static_cast<std::size_t>(columns));
        info.modelResId = table.GetIntData(row, 0);
        info.desc = table.GetData(row, 1);
        if (columns > 2) table.GetData(row, 2);
        for (int column = 3; column < columns; ++column)
            info.animResIds[static_cast<std::size_t>(column) - 2] = table.GetIntData(row, column);
        AddInfo(std::move(info));
    }
}

void ObjectAnimResTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    if (!Csv()) return;
    for (const auto& [key, info] : rows_) {
        const int row = Csv()->AddRow();
        Csv()->SetObjectData(row, 0, key);
        Csv()->SetObjectData(row, 1, info.desc);
        for (int column = 2; column < Csv()->GetColumnCount(); ++column)
            Csv()->SetObjectData(row, column, info.GetResId(column - 2));
    }
}

// ---- Floating numbers ----

const FloatStringTable::FloatStringRow* FloatStringTable::GetBySpriteName(const std::string& spriteName) const {
    const auto found = bySpriteName_.find(spriteName);
    return found == bySpriteName_.end() ? nullptr : &found->second;
}

void FloatStringTable::ClearTable() {
    CsvTableHolder::ClearTable();
    spriteNames_.clear();
    bySpriteName_.clear();
}

void FloatStringTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        const std::string key = table.GetData(row, 0), spriteName = table.GetData(row, 1);
        spriteNames_[key] = spriteName;
        bySpriteName_[spriteName] = {key, spriteName};
    }
}

void FloatStringTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    if (!Csv()) return;
    for (const auto& [key, spriteName] : spriteNames_) {
        const int row = Csv()->AddRow();
        Csv()->SetObjectData(row, 0, key);
        Csv()->SetObjectData(row, 1, spriteName);
    }
}

// ---- Flat maps ----

const Scene2DInfoTable::Scene2DInfoRow* Scene2DInfoTable::FindByName(const std::string& name) const {
    const auto found = std::ranges::find(rows_, name, &Scene2DInfoRow::name);
    return found == rows_.end() ? nullptr : &*found;
}
const Scene2DInfoTable::Scene2DInfoRow* Scene2DInfoTable::FindById(int id) const {
    const auto found = std::ranges::find(rows_, id, &Scene2DInfoRow::id);
    return found == rows_.end() ? nullptr : &*found;
}

int Scene2DInfoTable::GetIdByName(const std::string& name) {
    const auto table = TableOf<Scene2DInfoTable>();
    const Scene2DInfoRow* row = table ? table->FindByName(name) : nullptr;
    return row ? row->id : 0;
}
std::string Scene2DInfoTable::GetNameById(int id) {
    const auto table = TableOf<Scene2DInfoTable>();
    const Scene2DInfoRow* row = table ? table->FindById(id) : nullptr;
    return row ? row->name : "nullres";
}

void Scene2DInfoTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
}

void Scene2DInfoTable::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        std::string name = table.GetData(row, 0);
        rows_.push_back({std::move(name), table.GetIntData(row, 1)});
    }
}

// ---- Cut-scenes ----

int CutSceneCSV::GetResIdByName(const std::string& name) const {
    if (name.empty()) {
        engine::Log::Error("CutSceneCSV.GetResIdByName empty name");
        return 0;
    }
    const std::string wanted = engine::ToLower(name);
    const auto found = idsByName_.find(wanted);
    if (found != idsByName_.end()) return found->second;
    engine::Log::Error("CutSceneCSV.GetResIdByName invalid name = " + wanted);
    return 0;
}

std::string CutSceneCSV::GetCutNameByResID(int resId) const {
    const auto found = namesById_.find(resId);
    if (found != namesById_.end()) return found->second;
    FrameworkLog::Warning("CutSceneCSV.GetCutNameByResID invalid resID = " + std::to_string(resId));
    return "nullres";
}

void CutSceneCSV::ClearTable() {
    CsvTableHolder::ClearTable();
    idsByName_.clear();
    namesById_.clear();
}

void CutSceneCSV::BuildRecords() {
    const data::CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        const std::string name = table.GetData(row, 0);
        const int resId = table.GetIntData(row, 1);
        table.GetFloatData(row, 2);  // two numbers that nobody needs, but a stream has to be read
        table.GetFloatData(row, 3);
        if (!idsByName_.insert_or_assign(name, resId).second)
            engine::Log::Error("CutSceneCsv._Load 重复的剧情名称 = " + name);
        namesById_[resId] = name;
    }
}

}  // namespace object
