/*
 * Loads a shared library from the module folder beside the program and looks up a function in it.
 */
#include "engine/files/Module.h"

#include <filesystem>
#include <string>

#include <dlfcn.h>

#include "engine/log/Error.h"

namespace engine {

void* Module::Find(const char* module, const char* function) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    const std::string path = program.parent_path() / MODULE_FOLDER / (std::string(module) + ".so");
    // Never closed, so the functions found stay valid; opening it again gives the same library.
    void* file = dlopen(path.c_str(), RTLD_LAZY);
    void* found = file ? dlsym(file, function) : nullptr;
    if (!found) throw FileError(dlerror());
    return found;
}

}  // namespace engine
