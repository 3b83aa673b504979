#pragma once

#include "resource/items/ResourceItem.h"
#include "resource/stored/ComponentInst.h"
#include "resource/stored/TokenStreamLoader.h"

namespace resource {

/// What the font component of the user interface derives from besides, so that it can be loaded.
class StoredFont {
public:
    virtual ~StoredFont() = default;
    /// Reads itself, and takes the resources that it names. False for bad data.
    virtual bool ReadFont(core::QelmarStream& stream, const RelatedResources& resources) = 0;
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

/// Reads a font of pictures into a component that is a StoredFont.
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
