#pragma once

#include <map>

#include "resource/items/ResourceItem.h"
#include "resource/stored/TokenStreamLoader.h"

namespace engine {
class Material;
class Texture;
}  // namespace engine

namespace resource {

/// A material as it is stored, for whoever writes one.
struct StoredMaterial {
    struct Property {
        enum Kind : int { eVector = 0, eFloat = 1, eTexture = 2 };
        int key;  ///< a number for the property's name that the client's tables give
        Kind kind;
        engine::Vector4 value;  ///< a float in x; of a texture the scale in x and y, the offset in z and w
        /// A resource's id or the place in a list, whatever the reader goes by. -1 for none.
        int texture = -1;
    };
    std::string name{};
    int shaderId = 0;
    bool vertexPassOff = false;
    int renderQueue = 2000;
    std::vector<Property> properties{};
};

/// Reads a material and makes it with a shader of the registry. Those who derive from it say what a texture is.
/// Main thread only.
class MaterialLoader : public TokenStreamLoader {
    ENGINE_TYPE(MaterialLoader);

public:
    MaterialLoader(std::string name, StreamPtr stream, bool parseAtOnce)
        : TokenStreamLoader(std::move(name), std::move(stream)), parseAtOnce_(parseAtOnce) {}

    /// None before it was read.
    engine::Handle<engine::Material> GetMaterial() const { return material_; }
    /// Ends the material too.
    void Destroy() override;

    static void Write(core::QelmarStream& stream, const StoredMaterial& material);

protected:
    /// Reads the reference and gives the texture.
    virtual engine::Handle<engine::Texture> ReadTexture();
    /// There is time for a look at the clock.
    virtual bool PauseAfterProperty() const { return false; }

    /// What stands in for a missing one.
    static engine::Handle<engine::Texture> Pink();

    int EndToken() const override;
    bool ParseAtOnce() const override { return parseAtOnce_; }
    int ReadToken() override;
    void HandleToken(int token) override;

    int propertyCount_ = -1;

private:
    bool ReadMaterialBlock();
    bool ReadHead();
    bool ReadProperty();

    const bool parseAtOnce_;
    bool isRunning_ = false;
    int nextProperty_ = -1;
    engine::Handle<engine::Material> material_;
};

/// Its textures are places in a list, or, in old files, stand in the material itself.
class TexturedMaterialLoader : public MaterialLoader {
    ENGINE_TYPE(TexturedMaterialLoader);

public:
    using Textures = std::vector<engine::Handle<engine::Texture>>;

    /// The list may be none, and may still grow.
    TexturedMaterialLoader(std::string name, StreamPtr stream, bool parseAtOnce,
                           std::shared_ptr<const Textures> textures)
        : MaterialLoader(std::move(name), std::move(stream), parseAtOnce), textures_(std::move(textures)) {}
    void Destroy() override;

protected:
    engine::Handle<engine::Texture> ReadTexture() override;
    bool PauseAfterProperty() const override { return propertyCount_ >= 2; }

private:
    std::shared_ptr<const Textures> textures_;
    std::vector<std::shared_ptr<TokenStreamLoader>> ownTextures_;
};

/// Its textures are resources that were loaded before.
class ResourceCollector : public MaterialLoader {
    ENGINE_TYPE(ResourceCollector);

public:
    ResourceCollector(std::string name, StreamPtr stream) : MaterialLoader(std::move(name), std::move(stream), true) {}
    void AddResource(const ResourcePtr& resource);

protected:
    engine::Handle<engine::Texture> ReadTexture() override;

private:
    std::map<int, ResourcePtr> resources_;
};

}  // namespace resource
