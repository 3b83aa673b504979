/*
 * Lists the question classes that have no provider at the time of the call, sorted by readable
 * name.
 */
#include "core/service/Provided.h"

#include <cstdlib>
#include <memory>

#include <cxxabi.h>

namespace core {

std::vector<std::string> UnansweredQuestions() {
    std::vector<std::string> names;
    for (const detail::Desk* desk : detail::Desk::All()) {
        if (!desk->providers.empty()) continue;
        // The demangled text is allocated with malloc, hence std::free. On failure it is null, and
        // the raw type name is used.
        const std::unique_ptr<char, decltype(&std::free)> name(
            abi::__cxa_demangle(desk->questions.name(), nullptr, nullptr, nullptr), &std::free);
        names.emplace_back(name ? name.get() : desk->questions.name());
    }
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace core
