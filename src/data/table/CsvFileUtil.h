#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "data/table/CsvTableHolder.h"
#include "data/table/EditorCsvTable.h"
#include "data/table/TextEncoding.h"

namespace data {

/// Tables as files: where they lie, loading, saving, and the binary forms that the client ships.
namespace CsvFileUtil {

/// What stands before table paths, at first the program's data folder.
void SetDataPath(std::string path);
/// Empty for a number that is no table's.
std::string GetTablePath(core::CsvKind kind, bool relative);
/// Empty for an unknown name.
std::string GetTableFolder(std::string_view name);
/// 1, 6 and 7 for three tables of the engine, 8 for all others.
int GetKindIdOfName(std::string_view name);

/// In whatever encoding. A file that can't be read throws FileError; one that is no table gives a
/// damaged one, which Save refuses.
std::unique_ptr<CsvTable> LoadCsv(const std::string& path);
/// As GBK or UTF-8. Sorts the rows first where the first column holds whole numbers.
void SaveCsv(CsvTable& table, const std::string& path, bool toUtf8, bool sortById);
void SaveCsvWithEnd(CsvTable& table, const std::string& path, bool toUtf8, bool sortById);
void SaveEditorCsvAs(EditorCsvTable& table, const std::string& path, TextEncoding encoding, bool sortById);
/// Does nothing without a file.
void ConvertFileToUtf8(const std::string& path);

core::Bytes HolderToBytes(const CsvTableHolder& holder);
core::Bytes CsvTextToBytes(std::span<const std::uint8_t> csv, const std::string& fileName);
/// Writes the pack that CsvTableRegistry::LoadPack reads, a table for each file and named after it. The
/// kinds must be registered as in the client: their holders say which texts stay out of the shared ones.
void WriteTablePack(core::QelmarStream& stream, std::span<const std::string> csvFiles);
/// The packing of shaders expects the file to be there.
void EnsureShaderBytesFile();

}  // namespace CsvFileUtil
}  // namespace data
