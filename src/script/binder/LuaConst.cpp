/*
 * Builds the folders that scripts are read from, each at its first call and then kept for good.
 * The first call must therefore come after the application knows its folders. Only sourceScriptDir
 * and zbsDir end in a slash.
 */
#include "script/binder/LuaConst.h"

#include "engine/host/Application.h"

namespace script {

namespace Application = engine::Application;

namespace {
const std::string& DownloadDir() {
    // Pointers of 4 bytes choose "/32/", others "/64/".
    static const std::string dir = Application::PersistentFolder() + (sizeof(void*) == 4 ? "/32/" : "/64/");
    return dir;
}
}  // namespace

const std::string& LuaConst::sourceScriptDir() {
    static const std::string dir = Application::DataFolder() + "/Scripts/sourcelua/";
    return dir;
}

const std::string& LuaConst::bindingScriptDir() {
    static const std::string dir = Application::DataFolder() + "/Vakre/Lua";
    return dir;
}

const std::string& LuaConst::downloadScriptDir() {
    static const std::string dir = DownloadDir() + "Scripts";
    return dir;
}

const std::string& LuaConst::downloadBindingScriptDir() {
    static const std::string dir = DownloadDir() + "Vakre";
    return dir;
}

const std::string& LuaConst::zbsDir() {
    static const std::string dir = downloadScriptDir() + "/mobdebug/";
    return dir;
}

}  // namespace script
