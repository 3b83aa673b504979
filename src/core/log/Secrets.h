#pragma once

#include <string>

namespace core {

/// A text as the log may have it, which travels: "***" in place of tokens and passwords, in addresses, forms, JSON and
/// Lua's tables.
std::string WithoutSecrets(std::string text);

}  // namespace core
