#pragma once

#include <optional>
#include <string>
#include <vector>

namespace client {

/// What the content servers say at each start: the current versions, and who has to update. Main thread only.
class StartConfig {
public:
    static inline int codeVersion = 0, natcodeVersion = 0, csvVersion = 0, resVersion = 0, luaVersion = 0,
                      skinVersion = 0;
    static inline std::string appVersionStr = "0", minAppVersion, serverVersion, language;
    static inline int tag = 0;
    /// The whole text, as it came.
    static inline std::string content;
    /// The text was read, or nobody wants it.
    static inline bool loadedConfig = false;

    /// The file's name on the servers, and where to ask for it, or for another one: all at once.
    static std::string FileName();
    static std::vector<std::string> Urls(const std::string& fileName = FileName());
    /// Gives the index of the first line that is broken, 0 for a text without any setting, and logs it. Then all stays
    /// as it was.
    static std::optional<int> Parse(const std::string& text);

    /// Blanks, tabs and line breaks don't count.
    static bool CompareServerVersion(const std::string& a, const std::string& b);

    /// In the time of review the client neither updates nor reports. Decided once, at the first call.
    static bool InKaoShiTime();
    /// Whether the first screen keeps to what a reviewer may see.
    static bool IsKaoShiDefault() { return InKaoShiTime() || !loadedConfig; }
    static constexpr bool IsKaoShi() { return false; }
    /// -1 until it is decided, then 0 or 1.
    static inline int reviewState = -1;
};

}  // namespace client
