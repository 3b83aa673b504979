#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/table/CsvTableHolder.h"

namespace data {

struct ShaderIndexRecord {
    std::string name;
    int id = 0, transparentId = 0;
    std::string path;
};

/// Every shader of the client by its number, and the numbers of its variants.
class ShaderIndexTable : public CsvTableHolder {
    ENGINE_TYPE(ShaderIndexTable);

public:
    ShaderIndexTable() { lazyRecords = false; }
    static std::shared_ptr<CsvTableHolder> Create() { return std::make_shared<ShaderIndexTable>(); }

    void DefineColumns() override;
    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

    /// A repeated id is logged; the new record takes the place of the old one.
    void AddRecord(ShaderIndexRecord record);
    void RemoveByName(const std::string& name) { recordsByName.erase(name); }
    /// None where there is no such record.
    std::shared_ptr<const ShaderIndexRecord> GetByName(const std::string& name) const;
    std::shared_ptr<const ShaderIndexRecord> GetById(int id) const;
    bool ContainsName(const std::string& name) const { return recordsByName.contains(name); }
    const std::map<int, std::shared_ptr<const ShaderIndexRecord>>& GetRecordsById() const { return recordsById; }
    /// In the order of the table; a repeated id stands twice.
    const std::vector<int>& GetIdOrder() const { return idOrder; }
    /// An unknown id is logged.
    std::string GetShaderName(int id) const;

    /// Empty outside the categories, and for the first and last id of each.
    static std::string_view GetCategoryName(int id);
    /// "category^first^last" of each range, with ";" between them.
    static std::string_view GetRangeText();
    /// "id^name;" of each shader whose name doesn't start with "hidden/", without its folders.
    std::string GetVisibleShaderText() const;

    /// Numbers of variants; 0 for a shader without one, where nothing else is said.
    static int GetTransparentId(int id);
    static int GetCutoutId(int id);
    static int GetVertexColoredId(int id);
    static int GetOutlineId(int id);
    static int Get2DOutlineId(int id);
    static int GetId22000(int id);
    static int GetId21000(int id);
    static int GetId13000(int id);
    static int GetId17000(int id);  ///< else 17005
    static bool IsId17000(int id) { return id >= 17001 && id <= 17005; }
    static int GetId24Group(int id);
    static int GetId9Group(int id);
    static int GetGroupOf9To15(int id);  ///< else 5
    /// GetId24Group and GetId9Group then give a second set of numbers.
    static inline bool UseAlternateIds = false;

private:
    std::map<int, std::shared_ptr<const ShaderIndexRecord>> recordsById;
    std::map<std::string, std::shared_ptr<const ShaderIndexRecord>> recordsByName;
    std::vector<int> idOrder;
    std::vector<std::string> nameOrder;  ///< of the first with each name
};

}  // namespace data
