/*
 * Loads interface atlases and fonts from a token stream into a component on a node made for it.
 * The base class creates the node under its parent, accepts a single kind of token and hands the
 * stream to the derived ReadComponent. Component classes are looked up by name and filled through
 * reflection or the StoredFont interface, so their headers aren't needed here. The stream is read
 * strictly forwards, so the order of the reads is the stored format.
 */
#include "resource/components/UILoaders.h"

#include "core/objects/UIDataObject.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/TextureLoader.h"

namespace resource {
namespace {

enum Token { kComponent = 700, kEnd = 799 };
/// The name of its class, and the number of its fields.
constexpr std::size_t kSmallestDataObject = 2 + 4;

/// As templates store the objects of plain data classes. None where that is no such object.
std::shared_ptr<engine::Record> ReadSprite(core::QelmarStream& stream) {
    ScriptFields fields;
    if (!ScriptDataSetConstructor::ReadDataSet(stream, fields)) return nullptr;
    return ScriptDataSetConstructor::BuildDataObject(fields, InstantiateContext());
}

}  // namespace

ENGINE_DEFINE(UIComponentLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.UIComponentLoader") {}
ENGINE_DEFINE(UIAtlasLoader, UIComponentLoader, "Tessark.ResourceSystem.ResourceLoader.UIAtlasLoader") {}
ENGINE_DEFINE(UIFontLoader, UIComponentLoader, "Tessark.ResourceSystem.ResourceLoader.UIFontLoader") {}

UIComponentLoader::UIComponentLoader(std::string name, StreamPtr stream, engine::Transform* parent)
    : TokenStreamLoader(std::move(name), std::move(stream)), node_(engine::Create<engine::Node>(m_name)) {
    // The parent is null where there is no ResourceManager, as the derived constructors pass it
    // on.
    node_->GetTransform().SetParent(parent);
}

int UIComponentLoader::EndToken() const {
    return kEnd;
}

// For an unknown token the && stops before ReadComponent, so nothing is read from data whose
// layout isn't known.
void UIComponentLoader::HandleToken(int token) {
    if (token != kComponent) engine::Log::Error("未知Token" + std::to_string(token) + " 资源" + m_name);
    m_valid = token == kComponent && ReadComponent();
}

engine::Component* UIComponentLoader::AddComponent(const char* name) {
    const engine::Type* type = engine::Type::Find(name);
    if (!type) engine::Log::Error(m_name + " needs a " + name);
    return type ? node_->AddComponent(*type) : nullptr;
}

UIAtlasLoader::UIAtlasLoader(std::string name, StreamPtr stream)
    : UIComponentLoader(std::move(name), std::move(stream),
                        ResourceManager::Instance ? ResourceManager::Instance->UIAtlasRoot() : nullptr) {}

bool UIAtlasLoader::ReadComponent() {
    engine::Component* atlas = AddComponent("Tessark.CommonSystem.UICommon.UI.UIAtlas");
    if (!atlas) return false;
    // Writes a field by its name, because the atlas is known here only as a Component.
    auto set = [&](const char* field, const engine::Value& value) {
        engine::SetField(atlas->GetType(), atlas, field, value);
    };
    set("mPixelSize", m_stream->ReadFloat());
    engine::Value::List sprites;
    // An entry takes at least 6 bytes, 2 for the name and 4 for the number of fields, and
    // ReadCount is given that size. A sprite that can't be read leaves a null in its place.
    for (int left = ReadCount(kSmallestDataObject); left > 0; --left) sprites.push_back(ReadSprite(*m_stream));
    set("mSprites", std::move(sprites));
    // An atlas without textures of its own ends here and counts as valid, with its material field
    // untouched.
    if (!m_stream->ReadBool()) return true;

    auto textures = std::make_shared<TexturedMaterialLoader::Textures>();
    for (int left = ReadCount(sizeof(std::int32_t)); left > 0; --left) {
        // The loader shares this stream, so parsing one texture moves on to the next, and after
        // the last to the material. Each texture takes the next number of a common counter as its
        // id. GetTexture has a result only after ParseStep.
        TextureLoader loader(m_name, m_stream, ResourceManager::m_nNextInnerTexId++);
        loader.ParseStep(0, 0);
        textures->push_back(loader.GetTexture());
        if (textures->back()) continue;
        engine::Log::Error("Load texture fail in uiatlas(" + m_name + ")");
        return false;
    }
    // Takes over the list of textures just read, which is why they have to be parsed first.
    TexturedMaterialLoader material(m_name, m_stream, true, std::move(textures));
    material.ParseStep(0, 0);
    set("material", material.GetMaterial());
    return material.IsVaild();
}

UIFontLoader::UIFontLoader(std::string name, StreamPtr stream)
    : UIComponentLoader(std::move(name), std::move(stream),
                        ResourceManager::Instance ? ResourceManager::Instance->UIFontsRoot() : nullptr) {}

bool UIFontLoader::ReadComponent() {
    // The cast passes a null on, so the one check below covers both a class that isn't registered
    // and one that isn't a StoredFont.
    auto* font = dynamic_cast<StoredFont*>(AddComponent("Tessark.CommonSystem.UICommon.UI.UIFont"));
    return font && font->ReadFont(*m_stream, resources_);
}

}  // namespace resource
