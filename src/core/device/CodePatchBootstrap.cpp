#include "core/device/CodePatchBootstrap.h"

#include <filesystem>

#include "engine/host/Application.h"
#include "engine/host/Plugins.h"

namespace core {
namespace {

std::string Call(const char* function, const engine::Value::List& arguments) {
    try {
        return engine::Plugins::CallStatic("bootstrap", function, arguments).AsText();
    } catch (const engine::PluginAbsentError&) {
        throw engine::PluginAbsentError(std::string("Unable to find method for p/invoke: '") + function + "'");
    }
}

}  // namespace

std::string CodePatchBootstrap::DataDir() {
    return engine::Application::PersistentFolder() + "/natcode_raw/";
}
bool CodePatchBootstrap::IsThere() {
    try {
        get_arch_abi();
        return true;
    } catch (const engine::PluginAbsentError&) {
        return false;
    }
}
std::string CodePatchBootstrap::get_arch_abi() {
    return Call("get_arch_abi", {});
}
std::string CodePatchBootstrap::use_data_dir(const std::string& folder, const std::string& second) {
    return Call("use_data_dir", {folder, second});
}

std::string CodePatchBootstrap::GetFilesDir() {
    return engine::Application::PersistentFolder();
}
bool CodePatchBootstrap::HasPatchedCode() {
    return std::filesystem::exists(GetFilesDir() + "/user.db");
}

void CodePatchBootstrap::RestartApp() {
    engine::Application::Restart();
}

}  // namespace core
