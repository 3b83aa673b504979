#include "packer/Names.h"

#include <sstream>

namespace sample {

std::string Only(const std::set<std::string>& names) {
    std::string list;
    for (const std::string& name : names) list += (list.empty() ? ", only " : ", ") + name;
    return list;
}

std::set<int> ListNumbers(std::string_view text, std::string_view word) {
    std::set<int> numbers;
    std::istringstream lines{std::string(text)};
    for (std::string line, first; std::getline(lines, line);)
        if (std::istringstream words(line); words >> first && first == word)
            if (int number = 0; words >> number) numbers.insert(number);
    return numbers;
}

}  // namespace sample
