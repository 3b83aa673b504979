/*
 * Turns a stored material into an engine material, and writes that layout too. A block is a head
 * with name, shader, pass switch, render queue and property count, followed by the properties.
 * Reading may stop between two properties and go on in a later step, with isRunning_ and
 * nextProperty_ holding the place. What a texture reference means is left to ReadTexture:
 * TexturedMaterialLoader looks in a list or reads an embedded texture, and ResourceCollector looks
 * among resources added beforehand.
 */
#include "resource/kinds/MaterialLoader.h"

#include "core/config/ConfigNames.h"
#include "core/log/Errors.h"
#include "core/service/Provided.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/questions/TextureRegistry.h"

namespace resource {
namespace {

using engine::Handle;
using engine::Texture;

enum MaterialToken { kMaterial = 1100, kMaterialEnd = 1199 };
/// The versions since which the pass switch is stored, and textures are places in a list.
constexpr int kWithPassSwitch = 2, kWithTextureList = 3;
// Bytes of the shortest property, a float: key, kind and value, 12 in all. Vectors and textures
// take more.
constexpr std::size_t kSmallestProperty = 4 + 4 + sizeof(float);

}  // namespace

ENGINE_DEFINE(MaterialLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.MaterialLoader") {}
ENGINE_DEFINE(TexturedMaterialLoader, MaterialLoader, "Tessark.ResourceSystem.ResourceLoader.TexturedMaterialLoader") {}
ENGINE_DEFINE(ResourceCollector, MaterialLoader, "Tessark.ResourceSystem.ResourceLoader.ResourceCollector") {}

// ---- Materials ----

Handle<Texture> MaterialLoader::ReadTexture() {
    // The base knows no kind of reference, so a material with a texture property needs a derived
    // loader.
    throw core::AbstractMethodError();
}

Handle<Texture> MaterialLoader::Pink() {
    return core::Ask<BuiltinTextures>().GetBuiltinTexture(std::string(core::ConfigNames::kPink));
}

int MaterialLoader::EndToken() const {
    return kMaterialEnd;
}

// While a material is half read, the stream stands before a property and not before a token.
// Giving kMaterial again without reading leads HandleToken back into the block; a real read would
// take the property's key for a token.
int MaterialLoader::ReadToken() {
    return isRunning_ ? kMaterial : TokenStreamLoader::ReadToken();
}

void MaterialLoader::HandleToken(int token) {
    if (token == kMaterial) {
        if (!ReadMaterialBlock()) m_valid = false;
        return;
    }
    // The length of an unknown block can't be told, so nothing after it could be read reliably.
    engine::Log::Error("未知Token" + std::to_string(token) + " 资源" + m_name);
    m_valid = false;
}

// Returns true both for a pause and for the end; isRunning_ tells them apart. With 5 properties
// and a loader that pauses, each call reads one. The pause after the fifth leaves isRunning_ set,
// and the sixth call finds nothing left and clears it.
bool MaterialLoader::ReadMaterialBlock() {
    if (!isRunning_ && !ReadHead()) return false;
    while (nextProperty_ < propertyCount_) {
        if (!ReadProperty()) return false;
        ++nextProperty_;
        if (!parseAtOnce_ && PauseAfterProperty()) return true;
    }
    isRunning_ = false;
    return true;
}

// The reads follow the stored order. An unknown shader ends it before the earlier material is
// touched and before isRunning_ is set.
bool MaterialLoader::ReadHead() {
    const std::string name = m_stream->ReadASCIIString();
    const int shaderId = m_stream->ReadInt();
    engine::Shader* shader = core::Ask<ShaderRegistry>().GetShader(shaderId).Get();
    if (!shader) {
        engine::Log::Error("错误的shaderid " + std::to_string(shaderId) + " 资源" + m_name);
        return false;
    }
    // A further material block in the same stream replaces the material made before.
    if (material_) engine::DestroyImmediate(material_);
    material_ = engine::Create<engine::Material>(shader);
    material_->name = name;
    // Before version 2 no switch is stored, so nothing may be read here, and a SHADOW pass in the
    // shader decides instead. From version 2 on the stored bool decides.
    if (m_version < kWithPassSwitch ? shader->FindPass("SHADOW") >= 0 : m_stream->ReadBool())
        material_->SetPassEnabled("Vertex", false);
    material_->SetRenderQueue(m_stream->ReadInt());
    propertyCount_ = ReadCount(kSmallestProperty);
    nextProperty_ = 0;
    isRunning_ = true;
    return true;
}

bool MaterialLoader::ReadProperty() {
    // What the shaders' table doesn't know is read all the same, and dropped.
    const std::string property = core::Ask<ShaderRegistry>().GetPropertyName(m_stream->ReadInt());
    const engine::PropertyId id = property.empty() ? engine::PropertyId(-1) : engine::PropertyId(property);
    switch (m_stream->ReadInt()) {
        case StoredMaterial::Property::eVector:
            material_->SetVector(id, m_stream->ReadVector4());
            return true;
        case StoredMaterial::Property::eFloat:
            material_->SetFloat(id, m_stream->ReadFloat());
            return true;
        case StoredMaterial::Property::eTexture: {
            // Scale and offset stand before the reference, so they are read first: x and y are the
            // scale, z and w the offset.
            const engine::Vector4 place = m_stream->ReadVector4();
            const Handle<Texture> texture = ReadTexture();
            // Checked only after ReadTexture, because the reference has to be consumed even when
            // its property is dropped; otherwise the next key would be read from the wrong place.
            if (property.empty()) return true;
            material_->SetTexture(id, texture);
            material_->SetTextureScale(id, {place.x, place.y});
            material_->SetTextureOffset(id, {place.z, place.w});
            return true;
        }
        // The size of an unknown kind's value isn't known, so the next property can't be found.
        default:
            engine::Log::Error("无法识别的材质属性" + std::to_string(property.empty() ? 0 : id.Number()) + " 资源" +
                               m_name);
            return false;
    }
}

void MaterialLoader::Destroy() {
    TokenStreamLoader::Destroy();
    if (material_) engine::DestroyImmediate(material_);
}

// Writes the newest version, 3, in the order in which ReadHead and ReadProperty read. Any change
// here needs its counterpart there.
void MaterialLoader::Write(core::QelmarStream& stream, const StoredMaterial& material) {
    stream.WriteInt(kVersionToken);
    stream.WriteInt(kWithTextureList);
    stream.WriteInt(kMaterial);
    stream.WriteASCIIString(material.name);
    stream.WriteInt(material.shaderId);
    stream.WriteBool(material.vertexPassOff);
    stream.WriteInt(material.renderQueue);
    stream.WriteInt(static_cast<int>(material.properties.size()));
    for (const StoredMaterial::Property& property : material.properties) {
        stream.WriteInt(property.key);
        stream.WriteInt(property.kind);
        // Only a float is shortened to the single x; the other kinds store all four components,
        // and a texture adds its reference after them.
        if (property.kind == StoredMaterial::Property::eFloat)
            stream.WriteFloat(property.value.x);
        else
            stream.WriteVector4(property.value);
        if (property.kind == StoredMaterial::Property::eTexture) stream.WriteInt(property.texture);
    }
    stream.WriteInt(kMaterialEnd);
}

// ---- Where textures come from ----

Handle<Texture> TexturedMaterialLoader::ReadTexture() {
    // The index is checked against the list as it is now, since the list may still grow. With 4
    // textures, 3 gives the last, 4 is logged and becomes pink, and -1 means none and becomes pink
    // without a message.
    if (m_version >= kWithTextureList) {
        const int index = m_stream->ReadInt();
        if (textures_ && index >= 0 && static_cast<std::size_t>(index) < textures_->size())
            return (*textures_)[static_cast<std::size_t>(index)];
        if (index != -1)
            engine::Log::Error("resource load error，combine resource " + m_name + "的纹理" + std::to_string(index) +
                               "找不到");
        return Pink();
    }
    if (!m_stream->ReadBool()) return Pink();
    // The nested loader reads from the same stream, so the material goes on where the texture
    // ended. The counter gives each embedded texture a new id.
    auto loader = std::make_shared<TextureLoader>(m_name, m_stream, ResourceManager::m_nNextInnerTexId++);
    loader->ParseStep(0, 0);
    if (!loader->IsVaild()) {
        // Marks the whole material as invalid, although the property itself still counts as read.
        m_valid = false;
        return Pink();
    }
    // Kept because Destroy ends the embedded textures through their loaders.
    ownTextures_.push_back(loader);
    return loader->GetTexture();
}

// The shared list is only let go, as its textures belong to others; the embedded ones are ended
// here, before the material.
void TexturedMaterialLoader::Destroy() {
    textures_.reset();
    for (const std::shared_ptr<TokenStreamLoader>& texture : ownTextures_) texture->Destroy();
    ownTextures_.clear();
    MaterialLoader::Destroy();
}

// A null resource is ignored, and a later one with the same id replaces the earlier.
void ResourceCollector::AddResource(const ResourcePtr& resource) {
    if (resource) resources_[resource->ResID()] = resource;
}

Handle<Texture> ResourceCollector::ReadTexture() {
    const int id = m_stream->ReadInt();
    if (id == -1) return Pink();
    auto found = resources_.find(id);
    if (found == resources_.end()) {
        engine::Log::Error("material has " + std::to_string(id) +
                           " resource but missing in resourcerelationship  resource ->(" + m_name + ")");
        return Pink();
    }
    ResourceItem& resource = *found->second;
    const ResType kind = resource.Info() ? resource.Info()->m_Type : ResType::eUnDefine;
    // A resource of another kind gives pink without a message, and no instance of it is made.
    if (kind != ResType::eTex && kind != ResType::eUITex) return Pink();
    engine::Object* texture = resource.CreateInstance().AsObject().Peek();
    const bool isTexture = texture && texture->GetType().Is(engine::TypeOf<Texture>());
    // The type is checked before the cast. An instance that is missing or no texture gives an
    // empty handle here, not pink.
    return isTexture ? static_cast<Texture*>(texture) : nullptr;
}

}  // namespace resource
