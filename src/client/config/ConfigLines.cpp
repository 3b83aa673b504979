#include "client/config/ConfigLines.h"

#include <fstream>

#include "data/table/ConvertUtil.h"

namespace client {

using data::ConvertUtil::Split;

std::vector<ConfigLine> SplitConfig(std::string_view text) {
    std::vector<ConfigLine> lines;
    int index = -1;
    for (std::string& line : Split(text, '\n')) {
        ++index;
        std::erase(line, '\r');
        if (line.empty()) continue;
        std::vector<std::string> pieces = Split(line, '=');
        const bool isWhole = pieces.size() > 1;
        lines.push_back({index, std::move(pieces[0]), isWhole ? std::move(pieces[1]) : "", isWhole});
    }
    return lines;
}

bool EndsInsideLine(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return file.seekg(-1, std::ios::end) && file.get() != '\n';
}

}  // namespace client
