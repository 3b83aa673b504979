/*
 * Keeps a material's own values over the defaults of its shader. A read goes to the sheet of set
 * values first and then to the shader's recipe, through the fallback_ that SetShader points there.
 * Keywords and switched-off passes are plain lists of names, and the queue is a number that
 * overrides the shader's.
 */
#include "engine/graphics/Material.h"

#include <algorithm>

#include "engine/graphics/ShaderRecipe.h"

namespace engine {

ENGINE_DEFINE(Material, Object, "Material") {}

Material::Material(Shader* shader) {
    SetShader(shader);
}

void Material::SetShader(Shader* shader) {
    shader_ = shader;
    // Points into the shader's recipe rather than copying it, so it has to change together with
    // shader_.
    fallback_ = shader ? &shader->Recipe().defaults : nullptr;
}

Material* Material::Copy() const {
    Material* copy = Create<Material>(GetShader());
    copy->name = name;
    copy->CopyPropertiesFrom(*this);
    return copy;
}

void Material::CopyPropertiesFrom(const Material& other) {
    // The assignment below overwrites the whole sheet, fallback_ included. This material keeps its
    // own shader, so its own defaults are put back afterwards.
    const PropertySheet* own = fallback_;
    static_cast<PropertySheet&>(*this) = other;
    fallback_ = own;
    queue_ = other.queue_;
    keywords_ = other.keywords_;
    disabledPasses_ = other.disabledPasses_;
}

bool Material::HasProperty(PropertyId id) const {
    return GetShader() ? GetShader()->HasProperty(id) : Contains(id);
}

namespace {
PropertyId MainTextureId() {
    static const PropertyId id("_MainTex");
    return id;
}
PropertyId MainColorId() {
    static const PropertyId id("_Color");
    return id;
}
}  // namespace

Texture* Material::MainTexture() const {
    return GetTexture(MainTextureId());
}
void Material::SetMainTexture(Handle<Texture> texture) {
    SetTexture(MainTextureId(), texture);
}
Color Material::MainColor() const {
    return GetColor(MainColorId());
}
void Material::SetMainColor(Color color) {
    SetColor(MainColorId(), color);
}

int Material::RenderQueue() const {
    // Any negative queue counts as not set; 2000 serves where there is no shader either.
    if (queue_ >= 0) return queue_;
    return GetShader() ? GetShader()->RenderQueue() : 2000;
}

namespace {
bool Has(const std::vector<std::string>& list, std::string_view word) {
    return std::find(list.begin(), list.end(), word) != list.end();
}
void Put(std::vector<std::string>& list, std::string_view word, bool present) {
    // Leaves early when nothing would change, so a word is in the list at most once.
    if (Has(list, word) == present) return;
    if (present)
        list.emplace_back(word);
    else
        std::erase(list, word);
}
}  // namespace

void Material::EnableKeyword(std::string_view keyword) {
    Put(keywords_, keyword, true);
}
void Material::DisableKeyword(std::string_view keyword) {
    Put(keywords_, keyword, false);
}
bool Material::IsKeywordEnabled(std::string_view keyword) const {
    return Has(keywords_, keyword);
}
void Material::SetPassEnabled(std::string_view passSwitch, bool enabled) {
    // The list holds what is switched off, hence the negation: a pass that was never mentioned is
    // enabled.
    Put(disabledPasses_, passSwitch, !enabled);
}
bool Material::IsPassEnabled(std::string_view passSwitch) const {
    return !Has(disabledPasses_, passSwitch);
}

}  // namespace engine
