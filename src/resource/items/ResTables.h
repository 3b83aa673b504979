#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/table/CsvTableHolder.h"
#include "resource/items/ResInfo.h"

namespace resource {

/// Every resource that can be asked for. It shares its records with those who load them.
class ResInfoTable : public data::CsvTableHolder {
    ENGINE_TYPE(ResInfoTable);

public:
    using Records = std::unordered_map<int, ResInfoPtr>;

    ResInfoTable();
    static std::shared_ptr<data::CsvTableHolder> Create() { return std::make_shared<ResInfoTable>(); }

    const Records& GetRecords() const { return byId_; }
    /// These two give none for what isn't there.
    ResInfoPtr GetResInfo(int id) const;
    ResInfoPtr GetResInfoByName(const std::string& name) const { return GetResInfo(GetIdByName(name)); }
    /// 0 where there is none. Names are known in development and debug runs only, and for added records.
    int GetIdByName(const std::string& name) const;
    /// "nullres" where there is none.
    std::string GetResNameById(int id) const;

    /// Takes the place of records with the same name or id, which is logged.
    void AddResInfo(ResInfoPtr info);
    /// Leaves them, and the new one out.
    void TryAddResInfo(ResInfoPtr info);
    void RemoveResInfo(const ResInfo& info);
    /// By id alone, without a word. Gives the record that was there.
    ResInfoPtr ReplaceResInfo(ResInfoPtr info);
    bool RemoveById(int id) { return byId_.erase(id) != 0; }

    /// True for any id below 1000.
    static bool IsIdInKindRange(ResType kind, int id);
    /// The next id after those that it has given; the records aren't looked at. 0 for a kind without ids of its own.
    int AllocResId(ResType kind);
    /// The first id of the kind that no record has.
    int FindFreeResId(ResType kind) const;

    void DefineColumns() override;
    void ClearTable() override;
    void BuildRecords() override;

private:
    bool IsRefused(const ResInfo& info) const;

    Records byId_;
    std::unordered_map<std::string, ResInfoPtr> byName_;
    std::map<int, int> lastIds_;
};

/// The resources that one resource uses: lists of ids in nine categories.
struct ResRelationRow {
    static constexpr int kCategoryCount = 9;
    static constexpr std::string_view kCategories[kCategoryCount] = {"MeshRes",      "BoneRes",        "TexRes",
                                                                     "MaterialRes",  "SoundRes",       "CombineDataRes",
                                                                     "AtlasDataRes", "PrefabsDataRes", "ShaderRes"};

    int id = 0;
    std::vector<int> ids[kCategoryCount];
    /// In development runs, by the category's name with "Name" behind it.
    std::map<std::string, std::vector<std::string>, std::less<>> names;

    /// -1 for an unknown name.
    static int GetCategoryIndex(std::string_view category);
    /// As the cells of the table hold them: ids with "_" between them, names with ";". Adding keeps what is there.
    std::string GetIds(int category) const;
    void AddIds(int category, std::string_view text);
    std::string GetNames(std::string_view category) const;
    void AddNames(std::string_view category, std::string_view text);
    /// Keeps the first of equal entries.
    void RemoveDuplicates();
};

/// Which resources need which others.
class ResRelationTable : public data::CsvTableHolder {
    ENGINE_TYPE(ResRelationTable);

public:
    static std::shared_ptr<data::CsvTableHolder> Create() { return std::make_shared<ResRelationTable>(); }

    /// None where there is no row.
    std::shared_ptr<const ResRelationRow> GetRelation(int id) const;
    /// By category, in the order of the categories. One without any is logged.
    std::vector<int> GetRelatedIds(int id) const;

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::unordered_map<int, std::shared_ptr<const ResRelationRow>> rows_;
    std::unordered_map<int, std::vector<int>> relatedIds_;
};

/// The tables that come with the resources. The resource manager registers them before any is read; a folder
/// that has another one adds it when its types are registered.
struct ResourceTable {
    core::CsvKind kind;
    const char* name;
    std::shared_ptr<data::CsvTableHolder> (*make)();
};
inline std::vector<ResourceTable> s_resourceTables = {
    {core::CsvKind::eResinfo, "resinfo", &ResInfoTable::Create},
    {core::CsvKind::eResourceReleaseship, "resourcereleaseship", &ResRelationTable::Create},
};
/// Once, however often it is called.
template <class Table>
void AddResourceTable(const char* name) {
    if (std::ranges::find(s_resourceTables, Table::kKind, &ResourceTable::kind) != s_resourceTables.end()) return;
    s_resourceTables.push_back(
        {Table::kKind, name, []() -> std::shared_ptr<data::CsvTableHolder> { return std::make_shared<Table>(); }});
}

}  // namespace resource
