#pragma once

#include "resource/base/ComponentInst.h"
#include "resource/base/ResourceItem.h"
#include "resource/base/TokenStreamLoader.h"

namespace resource {

/// How the user interface reads what only it understands.
struct UILoaderHooks {
    /// Sprites, as templates store the objects of plain data classes. None where that is no such object.
    static inline engine::Delegate<std::shared_ptr<engine::Record>(core::QelmarStream&)> ReadDataObject;
    /// Lets the font component read itself, and take the resources that it names.
    static inline engine::Delegate<bool(engine::Component& font, core::QelmarStream&, const RelatedResources&)>
        ReadFont;
};

/// Reads into a component on a node of its own, which stands below the resource manager's nodes and isn't the
/// loader's to destroy. Main thread only.
class UIComponentLoader : public TokenStreamLoader {
    ENGINE_TYPE(UIComponentLoader);

public:
    engine::Handle<engine::Node> GetObject() const { return node_; }

protected:
    UIComponentLoader(std::string name, StreamPtr stream, engine::Transform* parent);
    int EndToken() const override;
    bool ParseAtOnce() const override { return true; }
    void HandleToken(int token) override;
    /// False for bad data.
    virtual bool ReadComponent() = 0;
    /// None where nobody brought the class, which is logged.
    engine::Component* AddComponent(const char* type);

private:
    engine::Handle<engine::Node> node_;
};

/// Reads an atlas: its sprites, and its textures with their material, unless they come from elsewhere.
class UIAtlasLoader : public UIComponentLoader {
    ENGINE_TYPE(UIAtlasLoader);

public:
    UIAtlasLoader(std::string name, StreamPtr stream);
    engine::Handle<engine::Node> AtlasObject() const { return GetObject(); }

protected:
    bool ReadComponent() override;
};

/// Reads a font of pictures.
class UIFontLoader : public UIComponentLoader {
    ENGINE_TYPE(UIFontLoader);

public:
    UIFontLoader(std::string name, StreamPtr stream);
    /// What the font may refer to. Before the first step.
    void AddRelatedResource(const ResourcePtr& resource) { resources_[resource->ResID()] = resource; }

protected:
    bool ReadComponent() override;

private:
    RelatedResources resources_;
};

}  // namespace resource
