/*
 * Implementations that do nothing, for the interfaces through which resources reach shaders,
 * textures, loaders and features. Each Nobody function returns one shared object by reference, so
 * code that has no real implementation yet can call it without a null check. The answers are empty
 * handles, zero, false or null, and callers must be able to live with them.
 */
#include "resource/items/ResourceItem.h"
#include "resource/questions/FeatureTable.h"
#include "resource/questions/ShaderRegistry.h"
#include "resource/questions/TextureRegistry.h"
#include "resource/questions/URLLoaderBase.h"

namespace resource {
namespace {

// The overrides are private, and calls reach them through the base class. ReadPropertyKeys returns
// false without taking anything from the stream.
class NoShaders : public ShaderRegistry {
    engine::Handle<engine::Shader> GetShader(int) override { return {}; }
    void SetShaderBundle(engine::Handle<engine::AssetBundle>) override {}
    void AddShader(engine::Handle<engine::Shader>) override {}
    int ShaderCount() const override { return 0; }
    bool ReadPropertyKeys(core::QelmarStream&) override { return false; }
    std::string GetPropertyName(int) const override { return {}; }
};

class NoTextures : public TextureRegistry {
    void RegisterTexture(engine::Handle<engine::Texture>, int, const std::string&) override {}
    // The one method here that acts: with no registry to take the texture over, it is destroyed at
    // once instead of staying in memory.
    void ReleaseTexture(int, engine::Handle<engine::Texture> texture) override { DestroyAsset(texture); }
    void SetDistortionTexture(engine::Handle<engine::Texture>) override {}
    void SetDistortionAlphaTexture(engine::Handle<engine::Texture>) override {}
};

class NoBuiltinTextures : public BuiltinTextures {
    void SetBuiltinTexture(const std::string&, engine::Handle<engine::Texture>) override {}
    engine::Handle<engine::Texture> GetBuiltinTexture(const std::string&) const override { return {}; }
};

// The factory exists, but what it makes is null, so the result needs a check before use.
class NoLoaders : public LoaderFactory {
    std::unique_ptr<URLLoaderBase> MakeLoader(URLLoaderKind) override { return nullptr; }
    std::unique_ptr<HttpFileLoader> MakeHttpFileLoader() override { return nullptr; }
};

// Zero is the interface's own answer for a name without a resource, so every feature looks absent.
class NoFeatures : public FeatureTable {
    int GetFeatureResId(const std::string&) const override { return 0; }
};

}  // namespace

// Built at the first call, which C++ makes thread-safe for local statics, and the same object from
// then on. The other Nobody functions work alike. As it is shared by all callers, it must stay
// without state.
ShaderRegistry& ShaderRegistry::Nobody() {
    static NoShaders nobody;
    return nobody;
}

TextureRegistry& TextureRegistry::Nobody() {
    static NoTextures nobody;
    return nobody;
}

BuiltinTextures& BuiltinTextures::Nobody() {
    static NoBuiltinTextures nobody;
    return nobody;
}

LoaderFactory& LoaderFactory::Nobody() {
    static NoLoaders nobody;
    return nobody;
}

FeatureTable& FeatureTable::Nobody() {
    static NoFeatures nobody;
    return nobody;
}

}  // namespace resource
