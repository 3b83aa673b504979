/*
 * Finds shaders by the ids and names of the shader table and loads them from a bundle. Loading
 * needs both the table, which BuildShaderMaps fetches, and the bundle, which SetShaderBundle
 * gives; until then lookups find only what is in shaders_ already. SingletonUpdate loads ahead,
 * one id a call, and GetShader loads at once what is still missing. Both go through LoadShader and
 * AddShader, which files a shader under the id that the table has for its name.
 */
#include "render/graph/GraphManager.h"

#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/enums/TableTypes.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/graphics/Shader.h"
#include "engine/log/Log.h"

namespace render {

using engine::Handle;
using engine::Shader;

ENGINE_DEFINE(GraphManager, core::Singleton, "Tessark.CommonSystem.Graph.GraphManager") {
    type.Method("GetShader", &GraphManager::GetShader)
        .Method("GetShaderId", &GraphManager::GetShaderId)
        .Method("GetTransparentShader", &GraphManager::GetTransparentShader)
        .Method("GetRenderTargetShader", &GraphManager::GetRenderTargetShader)
        .Method("SetRenderTargetShader", &GraphManager::SetRenderTargetShader)
        .Method("AddShader", &GraphManager::AddShader)
        .Method("ShaderCount", &GraphManager::ShaderCount)
        .Method("GetPropertyName", &GraphManager::GetPropertyName);
}

GraphManager::GraphManager() : Service(true, core::SingletonUpdateType::eShaderManager, core::eShaderManager) {}
void GraphManager::InitSingleton() {
    using core::ScreenConfig;
    constexpr const char* kTextures[] = {"_MainTex", "_Texture2", "_Texture3", "_Texture4"};
    // The order of the names is the order of the slots: _MainTex is slot 0, _Texture4 slot 3.
    for (std::size_t slot = 0; slot < std::size(kTextures); ++slot)
        ScreenConfig::TexturePropertyIds[slot] = engine::PropertyId(kTextures[slot]).Number();
    ScreenConfig::ColorPropertyId = engine::PropertyId(core::ConfigNames::kColor).Number();
    ScreenConfig::EffectSymbolPropertyId = engine::PropertyId(core::ConfigNames::kEffectSymbol).Number();
}

// Without the table GetShader gives null and GetShaderId -1, until BuildShaderMaps is called
// again.
void GraphManager::UnInitSingleton() {
    shaders_.clear();
    table_ = nullptr;
}

void GraphManager::BuildShaderMaps() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // Null both where the holder is missing and where it is another kind of table.
    table_ = tables ? std::dynamic_pointer_cast<const data::ShaderIndexTable>(
                          tables->GetHolder(static_cast<int>(core::CsvKind::eShaderIndex)))
                    : nullptr;
    if (!table_) return engine::Log::Error("there is no table of shaders");
    if (!core::GameConfig::UseDevelop()) return;
    // Names that the engine does not find get no entry, which GetShaderId relies on.
    for (const auto& [id, record] : table_->GetRecordsById())
        if (Shader* shader = Shader::Find(record->name)) shaders_[id] = shader;
}

void GraphManager::SetShaderBundle(Handle<engine::AssetBundle> bundle) {
    bundle_ = bundle;
    // A new bundle is gone through from the first id, but shaders that are there already stay. An
    // empty one only halts the loading.
    if (bundle) preloadCursor_ = 0;
}

void GraphManager::SingletonUpdate(float, float) {
    if (!bundle_ || !table_ || preloadCursor_ >= table_->GetIdOrder().size()) return;
    // Moves on even if the load fails, so a missing shader does not hold up the rest; GetShader
    // will still try it.
    const int id = table_->GetIdOrder()[preloadCursor_++];
    if (!shaders_.contains(id)) LoadShader(id, true);
}

void GraphManager::LoadShader(int id, bool withTransparent) {
    const auto record = table_ ? table_->GetById(id) : nullptr;
    if (!record || !bundle_) return;
    if (!record->path.empty()) AddShader(bundle_->LoadAsset<Shader>(record->path));
    // Passing false ends it after one level: if 10 names 11 as transparent and 11 names 10,
    // loading 10 loads 11 and stops.
    if (withTransparent && record->transparentId > 0) LoadShader(record->transparentId, false);
}

void GraphManager::AddShader(Handle<Shader> shader) {
    const auto record = table_ && shader ? table_->GetByName(shader->name) : nullptr;
    if (record) shaders_[record->id] = shader;
}

Handle<Shader> GraphManager::GetShader(int id) {
    auto found = shaders_.find(id);
    if (found != shaders_.end() && found->second) [[likely]]
        return found->second;
    // Also reached when an entry's handle has become empty. The second search is needed because
    // the load may add nothing, or file the shader under another id.
    LoadShader(id, true);
    found = shaders_.find(id);
    return found == shaders_.end() ? nullptr : found->second;
}

// Gives -1 for an unknown name. Outside development runs the shader need not be loaded yet, as
// GetShader can do that.
int GraphManager::GetShaderId(const std::string& name) const {
    const auto record = table_ ? table_->GetByName(name) : nullptr;
    // In development runs those that nobody could find are no shaders.
    return record && (!core::GameConfig::UseDevelop() || shaders_.contains(record->id)) ? record->id : -1;
}

Handle<Shader> GraphManager::GetTransparentShader(Handle<Shader> shader) const {
    // By name: the bundle's shaders are other objects than those that materials find by name.
    const auto record = table_ && shader ? table_->GetByName(shader->name) : nullptr;
    // Only looks and never loads: null may mean that there is no transparent shader or that it
    // isn't loaded yet.
    const auto found = record && record->transparentId ? shaders_.find(record->transparentId) : shaders_.end();
    return found == shaders_.end() ? nullptr : found->second;
}

// The shader must not be empty, since its name is read. Without a replacement it comes back
// itself, with a warning.
Handle<Shader> GraphManager::GetRenderTargetShader(Handle<Shader> shader) const {
    const auto found = renderTargetShaders_.find(shader->name);
    if (found != renderTargetShaders_.end()) return found->second;
    engine::Log::Warning("没有找到替换的RenderTarget shader --" + shader->name);
    return shader;
}

void GraphManager::SetRenderTargetShader(const std::string& name, Handle<Shader> replacement) {
    renderTargetShaders_[name] = replacement;
}

bool GraphManager::ReadPropertyKeys(core::QelmarStream& stream) {
    for (int count = stream.ReadInt(); count > 0; --count) {
        // In the stream the name comes before its key. A key that comes again takes the later
        // name, and names from earlier reads remain.
        std::string name = stream.ReadASCIIString();
        propertyNames_[stream.ReadInt()] = std::move(name);
    }
    return true;
}

std::string GraphManager::GetPropertyName(int key) const {
    const auto found = propertyNames_.find(key);
    return found == propertyNames_.end() ? std::string() : found->second;
}

}  // namespace render
