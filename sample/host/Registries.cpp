/*
 * Gives the resource code its lookups for shaders and property names, and a manager for models.
 * ServeShaders merely sets function pointers, so tables may come later; ReadPropertyKeys fills the
 * map that GetPropertyName reads. ServeModels needs an existing ResourceManager.
 */
#include "host/Registries.h"

#include <map>
#include <memory>
#include <string>

#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/graphics/Shader.h"
#include "resource/base/ResMgr.h"
#include "resource/base/ResourceHooks.h"
#include "resource/base/ResourceManager.h"
#include "resource/template/TemplateResource.h"

namespace sample {

using resource::ResourceHooks;

namespace {

std::map<int, std::string> s_properties;

engine::Handle<engine::Shader> GetShader(int id) {
    // Asks for the table at each call, and gets null if it is absent or of another type.
    const auto table = std::dynamic_pointer_cast<data::ShaderIndexTable>(
        data::CsvTableRegistry::Instance->GetHolder(static_cast<int>(core::CsvKind::eShaderIndex)));
    return engine::Shader::Find(table ? table->GetShaderName(id) : "");
}

// Replaces all earlier names. The stream holds a count, then a name and its number for each entry;
// a repeated number keeps the last name.
bool ReadPropertyKeys(core::QelmarStream& stream) {
    s_properties.clear();
    for (int count = stream.ReadInt(); count > 0; --count) {
        std::string name = stream.ReadASCIIString();
        s_properties[stream.ReadInt()] = std::move(name);
    }
    return true;
}

}  // namespace

void ServeShaders() {
    ResourceHooks::GetShader = &GetShader;
    ResourceHooks::ReadPropertyKeys = &ReadPropertyKeys;
    // The plus turns the lambda into a plain function pointer. Unknown keys give an empty name.
    ResourceHooks::GetPropertyName = +[](int key) {
        const auto found = s_properties.find(key);
        return found == s_properties.end() ? std::string() : found->second;
    };
}

void ServeModels() {
    constexpr resource::ResType kModel = resource::ResType::eModel;
    resource::ResourceManager& resources = *resource::ResourceManager::Instance;
    // A manager that is there already stays, so a second call changes nothing.
    if (resources.GetManager(kModel)) return;
    resource::RegisterResourceClass<resource::TemplateResource>(kModel);
    resources.RegisterManager(std::make_unique<resource::ResMgr>(kModel, "model", true, 30));
}

}  // namespace sample
