#pragma once

namespace data {

/// How tables are read. Set before the first one is loaded.
struct TableConfig {
    /// The start loads all tables at once, and they give their sources back.
    static inline bool s_bLoadAllCsv = true;
    /// From 2 on, the texts of a binary table stand before its rows.
    static inline int s_nTableFormatVersion = 2;
    /// Binary tables are read cell by cell from their stream.
    static inline bool s_bTableStreamRead = false;
};

}  // namespace data
