/*
 * Reads and writes the binary form of a table: a header, the row count, then the cells row by row
 * with no marks between them. So writer and reader must agree on the column types, the skipped
 * columns, the pool and TableConfig::s_bTableStreamRead, which chooses between two headers. With
 * that flag on, loading stops behind the column types and the getters take the rest from the
 * stream; otherwise all rows are read into memory here.
 */
#include <algorithm>

#include "core/log/Errors.h"
#include "data/table/ConvertUtil.h"
#include "data/table/CsvTable.h"
#include "data/table/TableConfig.h"

namespace data {

namespace {

/// The cells behind the control cell of a header row.
std::vector<std::string> ReadHeaderCells(core::QelmarStream& stream) {
    std::vector<std::string> cells = ConvertUtil::Split(stream.ReadString(), ',');
    // WriteBinary puts a control cell or nothing before the first comma: ",id,name" splits into an
    // empty text, id and name, and the first is dropped.
    cells.erase(cells.begin());
    return cells;
}

/// Throws OutOfRangeError for more things than there are bytes left.
std::size_t ReadCount(core::QelmarStream& stream, std::size_t bytesEach) {
    int count = std::max(stream.ReadInt(), 0);
    // Dividing instead of multiplying can't overflow: 40 bytes at 4 each allow 10 things.
    if (static_cast<std::size_t>(count) > stream.GetRemaining() / bytesEach) throw core::OutOfRangeError("table ");
    return static_cast<std::size_t>(count);
}

}  // namespace

CsvLoadResult CsvTable::LoadFromStream(core::QelmarStream& stream, const std::set<int>& skipColumns,
                                       std::shared_ptr<const StringPool> pool) {
    Clear();
    pool_ = std::move(pool);
    skipColumns_ = skipColumns;
    // Set before anything is read, so that an early return or an exception leaves the table
    // marked; it is cleared at the two points of success.
    isDamaged_ = true;
    if (stream.GetRemaining() == 0) return CsvLoadResult::eNullStream;
    isBytes_ = !TableConfig::s_bTableStreamRead;
    if (!isBytes_) {
        columns_.resize(ReadCount(stream, sizeof(std::int32_t)));
        for (Column& column : columns_) column.type = static_cast<CsvValueType>(stream.ReadInt());
        stream_ = &stream;
        isDamaged_ = false;
        return CsvLoadResult::eNone;
    }
    CsvLoadResult result = ReadTextHeader(stream);
    if (result != CsvLoadResult::eNone) return result;
    // A cell takes at least one byte, so three columns and 30 bytes allow ten rows. The 1 keeps
    // the divisor from being 0.
    std::size_t rowCount = ReadCount(stream, std::max<std::size_t>(columns_.size(), 1));
    // Its destructor detaches the stream even when a cell throws, so that later getters turn to
    // the complete rows read so far.
    struct Reading {
        ~Reading() { table.DetachStream(); }
        CsvTable& table;
    } reading{*this};
    stream_ = &stream;
    for (std::size_t i = 0; i < rowCount; ++i) {
        Row row;
        for (int column = 0; column < GetColumnCount(); ++column) row.push_back(ReadCell(column));
        rows_.push_back(std::move(row));
    }
    isDamaged_ = false;
    return CsvLoadResult::eNone;
}

void CsvTable::DetachStream() {
    if (stream_) isBytes_ = true;
    stream_ = nullptr;
}

CsvLoadResult CsvTable::ReadTextHeader(core::QelmarStream& stream) {
    preamble_ = stream.ReadString();
    std::vector<std::string> titles = ReadHeaderCells(stream), keys = ReadHeaderCells(stream),
                             typeNames = ReadHeaderCells(stream);
    fourthRow_ = stream.ReadString();
    if (titles.empty() || keys.empty() || typeNames.empty()) return CsvLoadResult::eCSVRuleError;
    std::vector<CsvValueType> types;
    for (const std::string& name : typeNames) types.push_back(core::CsvValueTypeUtil::FromName(name));
    SetColumns(titles, keys, types);
    // Keys are checked before titles, so a table that repeats both reports the key.
    if (!CheckRepeats(&Column::key)) return CsvLoadResult::eEnglishNameRepeat;
    return CheckRepeats(&Column::title) ? CsvLoadResult::eNone : CsvLoadResult::eChineseNameRepeat;
}

std::string CsvTable::ReadTextCell(int column) const {
    if (!pool_ || (keepsSkipped_ && skipColumns_.contains(column))) return stream_->ReadString();
    if (!skipColumns_.contains(column)) return pool_->At(stream_->ReadInt());
    // A skipped text stands as a short with its length, then its bytes. The check keeps Seek
    // inside the stream; a negative length turns into a huge one and fails it too.
    auto length = static_cast<std::size_t>(stream_->ReadShort());
    if (length > stream_->GetRemaining()) throw core::OutOfRangeError("table ");
    stream_->Seek(stream_->GetPosition() + length);
    return "";
}

engine::Value CsvTable::ReadCell(int column) const {
    switch (GetColumnType(column)) {
        case CsvValueType::eTypeNumber:
            return double{stream_->ReadFloat()};
        case CsvValueType::eTypeInt:
            return stream_->ReadInt();
        case CsvValueType::eTypeUint:
            return stream_->ReadUInt();
        case CsvValueType::eTypeBool:
            return stream_->ReadBool();
        case CsvValueType::eTypeDouble:
            return stream_->ReadDouble();
        case CsvValueType::eTypeString:
        case CsvValueType::eTypeArray:
        case CsvValueType::eTypeObject:
            return ReadTextCell(column);
        default:
            // A cell of unknown type has an unknown size, so nothing behind it could be read
            // either.
            throw core::OutOfRangeError();
    }
}

void CsvTable::WriteBinary(core::QelmarStream& stream, const std::set<int>& skipColumns, StringPool* pool) const {
    if (!isBytes_ || TableConfig::s_bTableStreamRead) {
        stream.WriteInt(GetColumnCount());
        for (const Column& column : columns_) stream.WriteInt(static_cast<std::int32_t>(column.type));
    } else {
        // These five strings must keep the order in which ReadTextHeader takes them; the first and
        // last stand in the places of preamble_ and fourthRow_.
        stream.WriteString("");
        stream.WriteString("控制列," + GetColumnTitleList());
        stream.WriteString("," + GetColumnKeyList());
        stream.WriteString("," + GetColumnTypeList());
        stream.WriteString("");
    }
    stream.WriteInt(GetRowCount());
    for (int row = 0; row < GetRowCount(); ++row) {
        for (int column = 0; column < GetColumnCount(); ++column) {
            // The getters convert, so a text "12" in an eTypeInt column goes out as the number 12,
            // and one that is no number as 0.
            switch (GetColumnType(column)) {
                case CsvValueType::eTypeNumber:
                    stream.WriteFloat(GetFloatData(row, column));
                    break;
                case CsvValueType::eTypeInt:
                    stream.WriteInt(GetIntData(row, column));
                    break;
                case CsvValueType::eTypeUint:
                    stream.WriteUInt(GetUIntData(row, column));
                    break;
                case CsvValueType::eTypeBool:
                    stream.WriteBool(GetBoolData(row, column));
                    break;
                case CsvValueType::eTypeDouble:
                    stream.WriteDouble(GetDoubleData(row, column));
                    break;
                case CsvValueType::eTypeString:
                case CsvValueType::eTypeArray:
                case CsvValueType::eTypeObject:
                    // Must mirror ReadTextCell: an index for a pooled text, the string itself for
                    // a skipped one.
                    if (pool && !skipColumns.contains(column))
                        stream.WriteInt(pool->Add(GetData(row, column)));
                    else
                        stream.WriteString(GetData(row, column));
                    break;
                default:
                    throw engine::Error("无法认知的数据格式导致csv保存失败在" + fileName_ + "第" + std::to_string(row) +
                                        "行" + std::to_string(column) + "列");
            }
        }
    }
}

}  // namespace data
