#pragma once

#include <string>
#include <string_view>

/// The names under which content servers and packages store resources, when the package has a key for them.
///
/// Each part of a path becomes words of a fixed table. Nothing turns them back. Any thread.
namespace client::ResNameEncoder {

/// For the current package. Without a key they give the text itself.
std::string GetEncodeStr(std::string_view name);
std::string GetEncodeUrl(std::string_view path);

/// One part of a path, and a path part by part.
std::string EncodeWithKey(std::string_view segment, std::string_view key);
std::string GetEncodeUrl(std::string_view path, std::string_view key);

}  // namespace client::ResNameEncoder

namespace client {
namespace ResPathEncoder = ResNameEncoder;
}
