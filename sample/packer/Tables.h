#pragma once

#include <memory>
#include <string>

#include "data/table/CsvTable.h"
#include "packer/Sources.h"

namespace sample {

constexpr const char *kShaderTable = "tables/client/shaderindex.csv", *kAnimationTable = "tables/client/animation.csv",
                     *kFigureTable = "tables/client/displayconfig.csv",
                     *kClipTable = "tables/client/objectanimationresid.csv";
constexpr int kFirstLine = 5;  ///< of a table's rows

/// All functions here throw engine::DataError, which names the table.
std::unique_ptr<data::CsvTable> LoadTable(const Sources& sources, const std::string& name);

/// A comma too many or too few shifts what follows it, and the client would read nonsense. So does a column that is
/// new, missing or elsewhere in a table that the client reads, since it goes by their order.
void CheckTable(const Sources& sources, const std::string& name);

/// See CheckName.
void CheckNameInLine(const std::string& path, int line, const std::string& name);
[[noreturn]] void ThrowInLine(const std::string& path, int line, const std::string& what);

}  // namespace sample
