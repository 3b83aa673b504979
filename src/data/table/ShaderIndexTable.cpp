/*
 * Keeps the rows of a CSV table as records, and maps shader ids to the ids of their variants.
 * BuildRecords feeds each row to AddRecord, which puts one shared record into a map by id and a
 * map by name, and notes the id in row order. ReleaseData writes the records back as rows. The
 * static lookups read only constant range lists and UseAlternateIds, so they answer without a
 * loaded table.
 */
#include "data/table/ShaderIndexTable.h"

#include <span>

#include "engine/log/Log.h"

namespace data {

ENGINE_DEFINE(ShaderIndexTable, CsvTableHolder, "Tessark.CommonSystem.DataDefine.Csv.ShaderIndexTable") {}

namespace {

/// The ids from `first` to `last` become those from `to` on, or `to` alone.
struct Variant {
    int first, last, to;
    bool isSingle = false;
};

// Both ends of a range count, and the first range that holds the id wins. In kOutline, 30006 lies
// one above 30005 and gives 30503 + 1 = 30504. With isSingle the distance is dropped, so in k21000
// both 10002 and 10004 give 21002.
int Find(std::span<const Variant> variants, int id, int otherwise = 0) {
    for (const Variant& variant : variants)
        if (id >= variant.first && id <= variant.last) return variant.to + (variant.isSingle ? 0 : id - variant.first);
    return otherwise;
}

constexpr Variant kTransparent[] = {{1, 8, 10001}};
// 1 gives 11000, while 2 to 8 give 11002 to 11008, so 11001 is never a result.
constexpr Variant kCutout[] = {{1, 1, 11000}, {2, 8, 11002}};
// 4 and 5 give 14002 and 14003; 2, 3, 6 and 7 have no entry and end as 0.
constexpr Variant kVertexColored[] = {{1, 1, 14001}, {4, 5, 14002}, {8, 8, 14004}};
constexpr Variant kOutline[] = {
    {30305, 30305, 30501}, {30002, 30002, 30502}, {30005, 30006, 30503}, {30101, 30101, 30505}, {30103, 30104, 30506},
    {30201, 30202, 30508}, {30307, 30307, 30510}, {30301, 30301, 30511}, {30008, 30008, 30512}, {22017, 22017, 30525},
    {30312, 30312, 30526}, {37002, 37002, 37007}, {37004, 37004, 37008}, {37006, 37006, 37009}, {37001, 37001, 37010}};
constexpr Variant k2DOutline[] = {{40001, 40002, 40003}};
constexpr Variant k22000[] = {
    {16001, 16001, 22005}, {16002, 16002, 22007}, {16003, 16003, 22006}, {16004, 16004, 22008}, {16005, 16008, 22001}};
// The keys include results of kTransparent: 2 becomes 10002 there, and both give 21002 here. The
// last range keeps its distance, so 16005 to 16008 give 21003 to 21006.
constexpr Variant k21000[] = {{2, 2, 21002},         {4, 4, 21002},         {10002, 10004, 21002, true},
                              {6, 6, 21001},         {8, 8, 21001},         {10006, 10006, 21001},
                              {16001, 16001, 21007}, {16002, 16002, 21009}, {16003, 16003, 21008},
                              {16004, 16004, 21010}, {16005, 16008, 21003}};
// Results of k21000 are keys here too, so the way taken doesn't matter: 2 gives 13004 at once, and
// so does 21002, which k21000 gives for 2.
constexpr Variant k13000[] = {{2, 2, 13004}, {4, 4, 13004}, {10002, 10004, 13004, true}, {21002, 21002, 13004},
                              {6, 6, 13003}, {8, 8, 13003}, {10006, 10006, 13003},       {21001, 21001, 13003}};
// Besides plain ids this takes those of kTransparent (10001, 10005 to 10008) and kVertexColored
// (14002, 14004).
constexpr Variant k17000[] = {
    {1, 1, 17004},         {10001, 10001, 17004}, {6, 8, 17002, true},  {10005, 10008, 17002, true},
    {14002, 14002, 17003}, {14005, 14005, 17003}, {14004, 14004, 17001}};
constexpr Variant k24Group[] = {{1, 4, 24, true}, {5, 8, 25, true}};
constexpr Variant k9Group[] = {{1, 2, 9}, {8, 8, 11}};
// The keys are what GetId9Group gives: 9 to 11, or 13 to 15 with UseAlternateIds. Both sets lead
// to the same answers, as 9 and 13 give 0, and 10, 11, 14 and 15 give 1.
constexpr Variant k9To15[] = {{9, 10, 0}, {11, 11, 1}, {13, 14, 0}, {15, 15, 1}};

}  // namespace

int ShaderIndexTable::GetTransparentId(int id) {
    return Find(kTransparent, id);
}
int ShaderIndexTable::GetCutoutId(int id) {
    return Find(kCutout, id);
}
int ShaderIndexTable::GetVertexColoredId(int id) {
    return Find(kVertexColored, id);
}
int ShaderIndexTable::GetOutlineId(int id) {
    return Find(kOutline, id);
}
int ShaderIndexTable::Get2DOutlineId(int id) {
    return Find(k2DOutline, id);
}
int ShaderIndexTable::GetId22000(int id) {
    return Find(k22000, id);
}
int ShaderIndexTable::GetId21000(int id) {
    return Find(k21000, id);
}
int ShaderIndexTable::GetId13000(int id) {
    return Find(k13000, id);
}
int ShaderIndexTable::GetId17000(int id) {
    return Find(k17000, id, 17005);
}
int ShaderIndexTable::GetGroupOf9To15(int id) {
    // 0 is a real result of this list, so an unlisted id such as 12 needs another number.
    return Find(k9To15, id, 5);
}

int ShaderIndexTable::GetId24Group(int id) {
    int group = Find(k24Group, id);
    // A 0 must stay 0, or an id without a variant would seem to have one. Id 3 gives 24, or 26
    // with the alternate ids.
    return group && UseAlternateIds ? group + 2 : group;
}

int ShaderIndexTable::GetId9Group(int id) {
    int group = Find(k9Group, id);
    // Id 8 gives 11, or 15 with the alternate ids; 0 is kept as in GetId24Group.
    return group && UseAlternateIds ? group + 4 : group;
}

std::string_view ShaderIndexTable::GetCategoryName(int id) {
    if (id > 10000 && id < 10999) return "Transparent";
    if (id > 11000 && id < 11999) return "Cutout1";
    if (id > 12000 && id < 12999) return "ImageEffect";
    return "";
}

std::string_view ShaderIndexTable::GetRangeText() {
    return "Transparent^10000^10999;hidden_Transparent/Cutout1^11000^11999;hidden_ImageEffect^12000^12999;"
           "VertexColored^14000^14999;LightFlow^15000^15999;Handle^19002^19004;Particle^16000^16999;"
           "NonTransparent^0^19";
}

std::string ShaderIndexTable::GetVisibleShaderText() const {
    std::string text;
    for (int id : idOrder) {
        // at() finds each id: AddRecord puts it into both containers, and only ClearTable takes it
        // out, from both. For a repeated id the newer record is written twice.
        const ShaderIndexRecord& record = *recordsById.at(id);
        // The name check leaves out what RemoveByName took away, since that record stays in
        // recordsById. Without a "/" rfind gives npos, and npos + 1 wraps to 0, which keeps the
        // whole name.
        if (recordsByName.contains(record.name) && !record.name.starts_with("hidden/"))
            text += std::to_string(id) + "^" + record.name.substr(record.name.rfind('/') + 1) + ";";
    }
    return text;
}

void ShaderIndexTable::DefineColumns() {
    // BuildRecords and ReleaseData address these columns by position, 0 to 3, so a change of order
    // here must be made there as well.
    SetColumns({"名字", "id", "transparent", "path"}, {"matname", "matid", "transid", "path"},
               {CsvValueType::eTypeString, CsvValueType::eTypeInt, CsvValueType::eTypeInt, CsvValueType::eTypeString});
}

void ShaderIndexTable::ClearTable() {
    CsvTableHolder::ClearTable();
    recordsById.clear();
    recordsByName.clear();
    idOrder.clear();
}

void ShaderIndexTable::BuildRecords() {
    // Csv() is used without a check, so the table must be there before this is called.
    CsvTable& table = *Csv();
    for (int row = 0, count = table.GetRowCount(); row < count; ++row) {
        ShaderIndexRecord record;
        record.name = table.GetData(row, 0);
        record.id = table.GetIntData(row, 1);
        record.transparentId = table.GetIntData(row, 2);
        record.path = table.GetData(row, 3);
        AddRecord(std::move(record));
    }
}

void ShaderIndexTable::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    // Asked after the base call, because that call may change whether there is a table to write
    // to.
    if (!Csv()) return;
    // Rows come out by rising id, not in the order they were read, and a repeated id gives one
    // row.
    for (const auto& [id, record] : recordsById) {
        int row = Csv()->AddRow();
        Csv()->SetObjectData(row, 0, record->name);
        Csv()->SetObjectData(row, 1, record->id);
        Csv()->SetObjectData(row, 2, record->transparentId);
        Csv()->SetObjectData(row, 3, record->path);
    }
}

void ShaderIndexTable::AddRecord(ShaderIndexRecord added) {
    // Must come before the insertion, after which the id would always be found. The record is
    // added all the same.
    if (recordsById.contains(added.id)) engine::Log::Error("重复的id" + std::to_string(added.id));
    // `added` is empty-handed after this move, so the lines below read from `record`.
    auto record = std::make_shared<ShaderIndexRecord>(std::move(added));
    idOrder.push_back(record->id);
    recordsByName[record->name] = record;
    recordsById[record->id] = std::move(record);
}

std::shared_ptr<const ShaderIndexRecord> ShaderIndexTable::GetByName(const std::string& name) const {
    auto record = recordsByName.find(name);
    return record == recordsByName.end() ? nullptr : record->second;
}

std::shared_ptr<const ShaderIndexRecord> ShaderIndexTable::GetById(int id) const {
    auto record = recordsById.find(id);
    return record == recordsById.end() ? nullptr : record->second;
}

std::string ShaderIndexTable::GetShaderName(int id) const {
    // Ids below 1 count as unknown without a search, even if the table has such a row; GetById
    // would still find it.
    std::shared_ptr<const ShaderIndexRecord> record = id < 1 ? nullptr : GetById(id);
    if (record) return record->name;
    engine::Log::Error("无法通过ID查找到shader , ID: " + std::to_string(id));
    return "";
}

}  // namespace data
