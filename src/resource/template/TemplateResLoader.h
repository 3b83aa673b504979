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
    bool ReadMeshRecord(int token, bool isNew) override;
    bool ReadAnimation(bool isNew) override;
    bool ReadRendererMaterial(RendererInst& renderer, bool isNew) override;
    void ReadNodeTemplateRefs() override;
    void ReadBoneTemplateRefs() override { ReadNodeTemplateRefs(); }

private:
    /// The list goes on with the loader that is running, or with a new one from `make`. `take` gets each that
    /// has ended well.
    template <class Make, class Take>
    bool ReadList(bool isNew, const char* failure, Make make, Take take);

    const int depth_;
    std::shared_ptr<TexturedMaterialLoader::Textures> textures_;
    std::vector<std::shared_ptr<MaterialLoader>> materials_;

    std::vector<std::shared_ptr<TokenStreamLoader>> loaders_;  ///< of all that was in the template
    std::shared_ptr<TokenStreamLoader> running_;
    int left_ = 0;  ///< elements of the list that is being read

    std::shared_ptr<AnimationInst> animation_;
    std::vector<engine::Handle<engine::AnimationClip>> clips_;
};

}  // namespace resource
