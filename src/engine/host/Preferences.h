#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Small values that stay between two runs, in one file among the client's data. Changes are written by
/// Save, when the client pauses and when the program quits. Main thread only.
namespace engine::Preferences {

inline constexpr const char* kFile = "preferences";  ///< in the persistent folder

bool Has(std::string_view key);
/// Each gives the fallback where there is no such key or it holds something else.
std::string GetText(std::string_view key, std::string_view fallback = "");
std::int64_t GetInteger(std::string_view key, std::int64_t fallback = 0);
double GetNumber(std::string_view key, double fallback = 0);

void SetText(std::string_view key, std::string_view value);
void SetInteger(std::string_view key, std::int64_t value);
void SetNumber(std::string_view key, double value);
void Delete(std::string_view key);
void DeleteAll();

/// Throws Error and keeps the changes where they can't be written.
void Save();

}  // namespace engine::Preferences
