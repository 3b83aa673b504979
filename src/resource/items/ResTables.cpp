/*
 * Turns the rows of two tables into records that are looked up by id: what each resource is and
 * where it lies, and which others it uses. BuildRecords reads the cells by column number, drops
 * rows that can't be used and fills the maps, which the getters then search. Resource records can
 * also be found by name in some runs, through a second map that shares the same objects, so adding
 * and removing must keep both maps in step. Relation rows keep their ids by category, and a joined
 * list of them is prepared for quick reading.
 */
#include "resource/items/ResTables.h"

#include <algorithm>
#include <optional>
#include <set>
#include <unordered_set>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "data/table/ConvertUtil.h"
#include "data/table/TableConfig.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;

namespace {

/// Of a few folders with many files each.
class FolderCheck {
public:
    // A folder that ends with a slash is checked once and remembered, after which only the names
    // in it are checked. Without the slash the two texts can form a new piece where they meet:
    // "ui/." and "./x" give "ui/../x", a step up that neither shows alone. So these are checked
    // joined.
    bool IsInside(const std::string& folder, const std::string& name) {
        using engine::File::StaysInside;
        if (!folder.ends_with('/') || name.empty()) return StaysInside("./" + folder + name);
        if (!good_.contains(folder)) {
            if (!StaysInside(folder)) return false;
            good_.insert(folder);
        }
        return StaysInside(name);
    }

private:
    std::unordered_set<std::string> good_;
};

/// Finds the kinds of many rows, whose neighbours are mostly of one kind.
class KindNames {
public:
    // The optional starts without a value and so differs from any name, even an empty one; the
    // first call therefore looks the kind up.
    ResType Find(std::string name) {
        if (name != name_) {
            kind_ = ResKindUtil::GetKindByName(name, false);
            name_ = std::move(name);
        }
        return kind_;
    }

private:
    std::optional<std::string> name_;
    ResType kind_ = ResType::eUnDefine;
};

// The numbers are positions in the lists of DefineColumns, from ID at 0 to ExtString at 8. Both
// must change together.
enum InfoColumn { kId, kName, kSize, kVersion, kUrl, kType, kResExr, kMd5, kExtString };

/// Development runs know names and folders in small letters.
ResInfoPtr ReadInfo(data::CsvTable& table, int row, bool isDevelop, KindNames& kinds) {
    auto info = std::make_shared<ResInfo>();
    info->m_ResID = table.GetIntData(row, kId);
    info->m_OrgName = table.GetData(row, kName);
    if (isDevelop) info->SetName(engine::ToLower(info->m_OrgName));
    info->m_Size = table.GetIntData(row, kSize);
    info->m_Version = table.GetIntData(row, kVersion);
    info->m_Url = table.GetData(row, kUrl);
    if (isDevelop) {
        std::string url = engine::ToLower(info->m_Url);
        if (url != info->m_Url) engine::Log::Error("ResInfo表中url不允许存在大写！！" + info->m_Url);
        info->m_Url = std::move(url);
    }
    info->m_Type = kinds.Find(table.GetData(row, kType));
    // Comes after the url was put in small letters, so in development "UI/icons/" counts as well.
    // A texture there becomes eUITex, one in "scene/" stays eTex.
    if (info->m_Type == ResType::eTex && info->m_Url.starts_with("ui/")) info->m_Type = ResType::eUITex;
    info->m_ResExr = table.GetIntData(row, kResExr);
    info->m_MD5 = table.GetData(row, kMd5);
    info->m_ExtString = table.GetData(row, kExtString);
    return info;
}

}  // namespace

ENGINE_DEFINE(ResInfoTable, data::CsvTableHolder, "Tessark.ResourceSystem.csv.ResInfoTable") {}
ENGINE_DEFINE(ResRelationTable, data::CsvTableHolder, "Tessark.ResourceSystem.csv.ResRelationTable") {}

ResInfoTable::ResInfoTable() {
    lazyRecords = false;
    // The MD5 column is listed for skipping only where no remote file server is used.
    if (GameConfig::s_bUseRemoteFileServer) return;
    mapSkipStrPool = {kMd5};
    keepsSkipColumns = true;
}

ResInfoPtr ResInfoTable::GetResInfo(int id) const {
    auto found = byId_.find(id);
    return found == byId_.end() ? nullptr : found->second;
}

int ResInfoTable::GetIdByName(const std::string& name) const {
    // Only logs; the search goes on and finds whatever names the map holds.
    if (!GameConfig::UseDevelop()) engine::Log::Error("GetIdByName is forbidden when UseDevelop is false !!!");
    auto found = byName_.find(name);
    return found == byName_.end() ? 0 : found->second->m_ResID;
}

std::string ResInfoTable::GetResNameById(int id) const {
    ResInfoPtr info = GetResInfo(id);
    return info ? info->m_OrgName : "nullres";
}

// The caller must keep the record alive during the call, since the first erase may drop the last
// pointer that a map has to it. The keys are copied so that they don't depend on the entry being
// erased.
void ResInfoTable::RemoveResInfo(const ResInfo& info) {
    byName_.erase(std::string(info.m_OrgName));
    byId_.erase(int(info.m_ResID));
}

// Name and id can clash with two different records, and then both go. With 5 "a" and 6 "b" in the
// table, adding 6 "a" removes 5 for its name and 6 for its id, so that TryAddResInfo finds both
// free.
void ResInfoTable::AddResInfo(ResInfoPtr info) {
    if (!info) return engine::Log::Error("nani!!");
    auto report = [](const std::string& text) {
        if (GameConfig::s_nRunMode != 1) engine::Log::Error(text);
    };
    if (auto held = byName_.find(info->m_OrgName); held != byName_.end()) {
        // The temporary pointer keeps the record alive while its entries are erased.
        RemoveResInfo(*ResInfoPtr(held->second));
        report("添加了重名资源" + info->m_OrgName);
    }
    if (ResInfoPtr held = GetResInfo(info->m_ResID)) {
        RemoveResInfo(*held);
        report("添加了重复的id" + info->m_OrgName + " " + std::to_string(info->m_ResID));
    }
    TryAddResInfo(std::move(info));
}

void ResInfoTable::TryAddResInfo(ResInfoPtr info) {
    if (!info) return engine::Log::Error("nani!!");
    if (byName_.contains(info->m_OrgName) || byId_.contains(info->m_ResID)) return;
    byId_[info->m_ResID] = info;
    byName_[info->m_OrgName] = std::move(info);
}

ResInfoPtr ResInfoTable::ReplaceResInfo(ResInfoPtr info) {
    // An unknown id gets an empty entry here, so the caller receives null for it.
    ResInfoPtr& held = byId_[info->m_ResID];
    return std::exchange(held, std::move(info));
}

bool ResInfoTable::IsIdInKindRange(ResType kind, int id) {
    if (id < 1000) return true;
    // A kind without ids of its own has 0 for both ends, so every id from 1000 on is refused for
    // it.
    const auto [first, last] = GetIdRange(kind);
    return id >= first && id <= last;
}

int ResInfoTable::AllocResId(ResType kind) {
    const int first = GetIdRange(kind).first;
    if (first == 0) return 0;
    // The counter starts at the first id of the range and is raised before use: a range from 5000
    // gives 5001, then 5002. try_emplace leaves a counter that exists as it is.
    return ++lastIds_.try_emplace(first, first).first->second;
}

int ResInfoTable::FindFreeResId(ResType kind) const {
    int id = GetIdRange(kind).first + 1;
    // 1 means that the range starts at 0, so the kind has no ids of its own.
    if (id == 1) return 0;
    while (byId_.contains(id)) ++id;
    // Nothing is reserved: until a record with this id is added, the next call gives the same one.
    return id;
}

void ResInfoTable::DefineColumns() {
    using enum data::CsvValueType;
    SetColumns(
        {"ID", "文件", "大小", "版本只会增加", "路径",
         "类型（只能是如下几种 model tex bone effect sceneCfg csvList resinfo model）", "资源信息扩展", "资源码",
         "扩展字符串"},
        {"ResID", "ResName", "Size", "version", "url", "type", "resexr", "MD5", "ExtString"},
        {eTypeInt, eTypeString, eTypeInt, eTypeInt, eTypeString, eTypeString, eTypeInt, eTypeString, eTypeString});
}

// The counters of AllocResId stay, so ids given before a reload aren't given again after it.
void ResInfoTable::ClearTable() {
    CsvTableHolder::ClearTable();
    byId_.clear();
    byName_.clear();
}

// Tests the name first, so a row that clashes in both is logged once, for its name.
bool ResInfoTable::IsRefused(const ResInfo& info) const {
    const std::string id = std::to_string(info.m_ResID);
    if (byName_.contains(info.m_OrgName)) {
        engine::Log::Error("读取到一个重名资源(" + info.name() + ") 新id(" + id + "), 抛弃新id");
        return true;
    }
    ResInfoPtr held = GetResInfo(info.m_ResID);
    if (held)
        engine::Log::Error("读取到一个重复资源Id(" + id + ") 原资源名(" + held->m_OrgName + ") 新资源名(" +
                           info.name() + "),新资源在表中有一个重名资源，抛弃新资源信息");
    return held != nullptr;
}

void ResInfoTable::BuildRecords() {
    data::CsvTable& table = *Csv();
    // The development rules hold for text tables only; a binary one is read as it stands, even in
    // a development run.
    const bool isBinary = table.IsBytes(), isDevelop = !isBinary && GameConfig::UseDevelop();
    const bool hasNames = isBinary ? GameConfig::UseDebug() : isDevelop;
    if (isBinary) FrameworkLog::Warning("Resinfo表暂时还添加name的字典，之后发布版本要去掉");
    const int count = table.GetRowCount();
    // A negative count would become a huge number in the cast, hence the max.
    byId_.reserve(static_cast<std::size_t>(std::max(count, 0)));
    FolderCheck folders;
    KindNames kinds;
    for (int row = 0; row < count; ++row) {
        ResInfoPtr info = ReadInfo(table, row, isDevelop, kinds);
        if (info->m_Type == ResType::eUnDefine) {
            if (isBinary) engine::Log::Error("不支持的资源：" + std::to_string(info->m_ResID) + "--" + info->name());
            continue;
        }
        if (!folders.IsInside(info->m_Url, info->m_OrgName)) {
            engine::Log::Error("the resource " + std::to_string(info->m_ResID) +
                               " lies outside its folder: " + info->m_Url + info->name());
            continue;
        }
        // In development the first row with an id or name wins. Elsewhere nothing is refused, and
        // a later row with the same id replaces the earlier one in the map.
        if (isDevelop && IsRefused(*info)) continue;
        // Must come before the record is moved into byId_ below.
        if (hasNames) byName_[info->m_OrgName] = info;
        int id = info->m_ResID;
        byId_[id] = std::move(info);
    }
}

int ResRelationRow::GetCategoryIndex(std::string_view category) {
    auto found = std::ranges::find(kCategories, category);
    return found == std::end(kCategories) ? -1 : static_cast<int>(found - kCategories);
}

// The ids 3 and 7 give "3_7". The category must be from 0 to 8, as it indexes the array directly.
std::string ResRelationRow::GetIds(int category) const {
    std::string text;
    for (int related : ids[category]) text += (text.empty() ? "" : "_") + std::to_string(related);
    return text;
}

void ResRelationRow::AddIds(int category, std::string_view text) {
    if (text.empty()) return;
    for (const std::string& piece : data::ConvertUtil::Split(text, '_'))
        ids[category].push_back(data::ConvertUtil::ParseIntOrKeyword(piece));
}

std::string ResRelationRow::GetNames(std::string_view category) const {
    auto list = names.find(category);
    if (list == names.end()) return "";
    std::string text;
    // The first entry is told by its address and not by an empty text, so an empty first name
    // still gets its separator: "" and "a" give ";a".
    for (const std::string& each : list->second) text += (&each == list->second.data() ? "" : ";") + each;
    return text;
}

void ResRelationRow::AddNames(std::string_view category, std::string_view text) {
    // Returns before the list is looked up, since that would create an empty one.
    if (category.empty() || text.empty()) return;
    std::vector<std::string>& list = names[std::string(category)];
    std::ranges::move(data::ConvertUtil::Split(text, ';'), std::back_inserter(list));
}

void ResRelationRow::RemoveDuplicates() {
    // Insertion fails for a value seen before, and that entry is erased; the order of the others
    // stays. 4, 9, 4 becomes 4, 9.
    auto keepFirst = [](auto& list) {
        std::set<typename std::decay_t<decltype(list)>::value_type> seen;
        std::erase_if(list, [&](const auto& value) { return !seen.insert(value).second; });
    };
    for (std::vector<int>& list : ids) keepFirst(list);
    for (auto& [category, list] : names) keepFirst(list);
}

// The row is shared, so whoever holds it can go on reading it after ClearTable.
std::shared_ptr<const ResRelationRow> ResRelationTable::GetRelation(int id) const {
    auto row = rows_.find(id);
    return row == rows_.end() ? nullptr : row->second;
}

std::vector<int> ResRelationTable::GetRelatedIds(int id) const {
    if (auto found = relatedIds_.find(id); found != relatedIds_.end()) return found->second;
    FrameworkLog::Warning(std::to_string(id) + "资源没有引用kq其他资源但刷表了，需要将其kq删除");
    return {};
}

void ResRelationTable::ClearTable() {
    CsvTableHolder::ClearTable();
    rows_.clear();
    relatedIds_.clear();
}

void ResRelationTable::BuildRecords() {
    // Each column holds the ids of a category, or its names.
    enum { kMesh, kBone, kTexture, kMaterial, kSound, kCombine, kAtlas, kPrefabs };
    struct Column {
        int category;
        bool isNames;
    };
    // In the order of the table's columns, which isn't that of the categories: column 3 holds
    // material ids for category 3, column 4 texture ids for category 2.
    constexpr Column kColumns[] = {{kMesh, false},  {kBone, false}, {kMaterial, false}, {kTexture, false},
                                   {kMesh, true},   {kBone, true},  {kMaterial, true},  {kTexture, true},
                                   {kSound, false}, {kSound, true}, {kCombine, false},  {kCombine, true},
                                   {kAtlas, false}, {kAtlas, true}, {kPrefabs, false},  {kPrefabs, true}};
    data::CsvTable& table = *Csv();
    const bool keepsNames = !table.IsBytes() && GameConfig::UseDevelop();
    for (int index = 0, count = table.GetRowCount(); index < count; ++index) {
        auto row = std::make_shared<ResRelationRow>();
        row->id = table.GetIntData(index, 0);
        // Column 0 is the id, so these start at 1. The number rises for names that aren't kept
        // too, or the later cells would land in the wrong category.
        for (int column = 1; const Column& meaning : kColumns) {
            const std::string cell = table.GetData(index, column++);
            if (!meaning.isNames)
                row->AddIds(meaning.category, cell);
            else if (keepsNames)
                row->AddNames(std::string(ResRelationRow::kCategories[meaning.category]) + "Name", cell);
        }
        // A row with id 0 is dropped, and a later row with the same id replaces the earlier one.
        if (row->id != 0) rows_[row->id] = std::move(row);
    }
    // Here relatedIds_ stays empty, and GetRelatedIds finds nothing, while GetRelation still gives
    // the rows.
    if (!table.IsBytes() && !data::TableConfig::s_bTableStreamRead) return;
    // Joined once all rows are in, so a replaced row leaves no ids behind. Repeats stay: mesh 3
    // with textures 3 and 8 gives 3, 3, 8.
    for (const auto& [id, row] : rows_) {
        std::vector<int> all;
        for (const std::vector<int>& list : row->ids) all.insert(all.end(), list.begin(), list.end());
        if (!all.empty()) relatedIds_[id] = std::move(all);
    }
}

}  // namespace resource
