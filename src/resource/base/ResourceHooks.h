#pragma once

#include <string>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "resource/base/ComponentInst.h"

namespace core {
class QelmarStream;
}
namespace engine {
class AssetBundle;
class Shader;
class Texture;
class Texture2D;
}  // namespace engine

namespace resource {

/// Destroys it at once, but never in development runs, where assets belong to the editor.
void DestroyAsset(engine::AnyHandle asset);
/// As the record on the disk has it.
int ReadLocalResVersion();

/// What the resources ask of those who come later. Each of them fills its part when it starts; until then the
/// answers are those of a client without it. Main thread only.
struct ResourceHooks {
    // ---- The registry of shaders ----

    /// By the number in the table of shaders. None where there is none.
    static inline engine::Delegate<engine::Handle<engine::Shader>(int id)> GetShader;
    /// Keeps the bundle, and loads shaders from it as they are needed.
    static inline engine::Delegate<void(engine::Handle<engine::AssetBundle>)> SetShaderBundle;
    static inline engine::Delegate<void(engine::Handle<engine::Shader>)> AddShader;
    static inline engine::Delegate<int()> ShaderCount;
    /// Reads the numbers that stored materials have for the properties of shaders.
    static inline engine::Delegate<bool(core::QelmarStream&)> ReadPropertyKeys;
    /// The property's name by such a number; empty where there is none.
    static inline engine::Delegate<std::string(int key)> GetPropertyName;

    // ---- The registries of textures ----

    static inline engine::Delegate<void(engine::Handle<engine::Texture> texture, int id, const std::string& name)>
        RegisterTexture;
    /// Forgets the texture and destroys it, but not in development runs.
    static inline engine::Delegate<void(int id, engine::Handle<engine::Texture> texture)> ReleaseTexture =
        +[](int, engine::Handle<engine::Texture> texture) { DestroyAsset(texture); };
    /// By the names of core::ConfigNames: what stands in for a missing texture, and the like.
    static inline engine::Delegate<void(const std::string& name, engine::Handle<engine::Texture>)> SetBuiltinTexture;
    static inline engine::Delegate<engine::Handle<engine::Texture>(const std::string& name)> GetBuiltinTexture;
    /// What distorts the picture, and its alpha.
    static inline engine::Delegate<void(engine::Handle<engine::Texture>)> SetDistortionTexture,
        SetDistortionAlphaTexture;

    // ---- Objects ----

    /// One copy of a template, as it is handed out.
    struct Instance {
        struct Part {
            engine::Handle<engine::Node> node;
            NodeComponentType kind;
            engine::Handle<engine::Component> component;
        };
        engine::Handle<engine::Node> root;
        bool hasAnimation = false;
        std::vector<Part> parts;  ///< as the tree has them, the root's first
        std::vector<engine::Handle<engine::Transform>> bones;
        std::vector<engine::Handle<engine::Node>> attached;  ///< copies of other templates below it
    };
    /// Puts the component on the root by which scene objects find the parts of a copy.
    static inline engine::Delegate<void(const Instance&)> OnInstanceMade;
    /// The id of a resource by its name in the table of features; 0 where there is none.
    static inline engine::Delegate<int(const std::string& name)> GetFeatureResId;

    // ---- The client ----

    /// Tells the player, through the scripts.
    static inline engine::Delegate<void(const std::string& text)> Alert;
    /// The version of the resources on the device, as the updates have left it.
    static inline engine::Delegate<int()> GetLocalResVersion = &ReadLocalResVersion;
};

}  // namespace resource
