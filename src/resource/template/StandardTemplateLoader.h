#pragma once

#include "resource/template/TemplateLoader.h"

namespace resource {

/// Reads templates that refer to other resources by their ids: materials, animations and other templates.
class StandardTemplateLoader : public TemplateLoader {
    ENGINE_TYPE(StandardTemplateLoader);

public:
    /// With `deferBinding`, whoever uses the descriptions binds their resources. Animations and templates have
    /// to be there all the same.
    StandardTemplateLoader(std::string name, StreamPtr stream, bool parseAtOnce, bool deferBinding = false)
        : TemplateLoader(std::move(name), std::move(stream), parseAtOnce), defersBinding_(deferBinding) {}

protected:
    Steps ReadAnimation() override;
    Steps ReadRendererMaterial(RendererInst& renderer) override;
    void ReadNodeTemplateRefs() override;
    void ReadBoneTemplateRefs() override;
    bool BindsAtOnce() const override { return !defersBinding_; }

private:
    const bool defersBinding_;
};

}  // namespace resource
