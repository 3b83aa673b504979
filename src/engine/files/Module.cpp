#include "engine/files/Module.h"

#include <string>

#include <dlfcn.h>

#include "engine/log/Error.h"

namespace engine {

void* Module::Find(const char* module, const char* function) {
    const std::string path = std::string(MODULE_FOLDER "/") + module + ".so";
    void* file = dlopen(path.c_str(), RTLD_LAZY);
    void* found = file ? dlsym(file, function) : nullptr;
    if (!found) throw FileError(dlerror());
    return found;
}

}  // namespace engine
