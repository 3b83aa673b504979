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

    ResFormat Format() const override;
    void SetStream(StreamPtr stream) override;
    /// In one go, where there are no steps.
    bool Parse() override;
    bool ParseStep(double start, float budget) override;
    /// A copy that is awake.
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

private:
    std::shared_ptr<TemplateLoader> loader_;
    std::unique_ptr<TemplatePrototype> prototype_;
};

}  // namespace resource
