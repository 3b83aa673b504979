#pragma once

#include "resource/template/EngineObjectResource.h"

namespace resource {

class TemplateLoader;
class TemplatePrototype;

/// A tree of nodes in the framework's own format. Models, effects and other kinds derive from it.
///
/// Its record's m_ResExr is 1 for a file that holds its textures, materials and animations itself.
class TemplateResource : public EngineObjectResource {
    ENGINE_TYPE(TemplateResource);

public:
    explicit TemplateResource(ResInfoPtr info);
    ~TemplateResource() override;

    bool Compress() const override;
    void SetStream(StreamPtr stream) override;
    /// In one go, where there are no steps.
    bool DoParse() override;
    bool DoParseStep(double start, float budget) override;
    engine::Value Instantiate(core::CameraLayer layer) override;
    /// Wakes the copy.
    void OnInstanceCreated(const engine::Value& instance, core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    std::shared_ptr<TemplateLoader> loader_;
    std::unique_ptr<TemplatePrototype> prototype_;
};

}  // namespace resource
