/*
 * Finds and deletes temporary files whose names, in the pattern of Writer, carry the number of
 * another process.
 */
#include "engine/files/Leftovers.h"

#include <regex>
#include <vector>

#include <unistd.h>

namespace engine {

bool File::IsLeftover(const std::string& name) {
    // As Writer calls them.
    static const std::regex s_temporary(R"(.*\.(\d+)-\d+\.tmp)");
    std::smatch parts;
    // For process 900, "a.txt.812-1.tmp" is a leftover and "a.txt.900-1.tmp" is not.
    return name.ends_with(".tmp") && std::regex_match(name, parts, s_temporary) && parts[1] != std::to_string(getpid());
}

void File::SweepLeftovers(const std::filesystem::path& folder) {
    // Gathered first, since deleting while the iterator runs could disturb it.
    std::vector<std::filesystem::path> leftovers;
    std::error_code none;
    for (std::filesystem::directory_iterator entry(folder, none), end; entry != end; entry.increment(none))
        if (IsLeftover(entry->path().filename())) leftovers.push_back(entry->path());
    for (const std::filesystem::path& path : leftovers) std::filesystem::remove(path, none);
}

}  // namespace engine
