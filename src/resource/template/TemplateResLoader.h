#pragma once

#include "resource/kinds/MaterialLoader.h"
#include "resource/template/TemplateLoader.h"

namespace resource {

/// Reads templates that hold their textures, materials and animations themselves.
///
/// Templates may be nested in it; they are read and then left alone.
class TemplateResLoader : public TemplateLoader {
    ENGINE_TYPE(TemplateResLoader);

public:
    /// `depth` counts the templates around it.
    TemplateResLoader(std::string name, StreamPtr stream, bool parseAtOnce, int depth = 0)
        : TemplateLoader(std::move(name), std::move(stream), parseAtOnce), depth_(depth) {}
    /// Ends textures, materials and animations too.
    void Destroy() override;

protected:
    Steps ReadMeshRecord(int token) override;
    Steps ReadAnimation() override;
    Steps ReadRendererMaterial(RendererInst& renderer) override;
    void ReadNodeTemplateRefs() override;
    void ReadBoneTemplateRefs() override { ReadNodeTemplateRefs(); }

private:
    /// Of one loader for each element, from `make`. `take` gets each that has ended well, and may refuse it.
    template <class Make, class Take>
    Steps ReadList(const char* failure, Make make, Take take);

    const int depth_;
    std::shared_ptr<TexturedMaterialLoader::Textures> textures_;
    std::vector<std::shared_ptr<MaterialLoader>> materials_;

    std::vector<std::shared_ptr<TokenStreamLoader>> loaders_;  ///< of all that was in the template
    std::vector<engine::Handle<engine::AnimationClip>> clips_;
};

}  // namespace resource
