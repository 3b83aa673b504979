/*
 * Turns the text of a scene into one bundle that holds the tree and what its figures and clips
 * need. MakeTree gets Set as a callback, which builds figures and animators on the nodes and adds
 * their meshes, textures, materials, clips and controllers to the bundle on the way. The tree
 * itself comes last, once MakeTree has returned. The objects made for the nodes live until the
 * SceneMaker is destroyed.
 */
#include "packer/Scenes.h"

#include <algorithm>
#include <map>
#include <span>
#include <utility>

#include "core/stream/QelmarStream.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"
#include "packer/Figures.h"
#include "packer/Names.h"
#include "packer/Trees.h"
#include "resource/kinds/MeshLoader.h"
#include "resource/kinds/MotionAssets.h"

namespace sample {
namespace {

using core::QelmarStream;
using engine::Object;
using resource::ResType;

class SceneMaker {
public:
    SceneMaker(const Sources& sources, const Numbers& numbers) : sources_(sources), numbers_(numbers) {}
    SceneMaker(const SceneMaker&) = delete;
    ~SceneMaker() {
        for (const engine::Handle<Object>& object : referred_) engine::DestroyImmediate(object.Get());
    }

    core::Bytes Make(std::string_view text, const std::string& name) {
        std::vector<int> none;
        Add(name, "tree", MakeTree(text, numbers_, none, [this](auto& node, const auto& setting, const auto& value) {
                return Set(node, setting, value);
            }));
        return bundle_.Bytes();
    }

private:
    // Clothes are only remembered here, and the next figure takes them and leaves clothes_ empty.
    // In "clothes=oilskin figure=keeper" the keeper wears the oilskin; the other order would dress
    // a later figure instead.
    bool Set(engine::Node& node, const std::string& setting, const std::function<std::string()>& value) {
        if (setting == "clothes")
            clothes_ = value();
        else if (setting == "figure")
            AddFigure(node, value(), std::exchange(clothes_, {}));
        else if (setting == "clips")
            AddClips(node, value());
        else
            return false;
        return true;
    }

    std::string FigureSource(const std::string& name) const {
        // A model of this name comes first. Otherwise a name with a dot counts as a file, so
        // "art/keeper.figure" passes as it stands, while "keeper" without a model throws.
        const auto model = numbers_.sources.find({ResType::eModel, name});
        if (model == numbers_.sources.end() && name.find('.') == name.npos)
            throw engine::DataError("there is no model " + name);
        return model == numbers_.sources.end() ? name : model->second;
    }

    /// Gives its place in the bundle. What is there already stays.
    int Add(const std::string& name, const char* kind, std::span<const std::uint8_t> bytes) {
        // The size is taken before the name is inserted, so the first name gets 0 and the second
        // 1, in step with the calls to bundle_.Add.
        const auto [place, isNew] = places_.emplace(name, static_cast<int>(places_.size()));
        if (isNew) bundle_.Add(name, kind, bytes);
        return place->second;
    }

    void AddFigure(engine::Node& node, const std::string& name, const std::string& clothes) {
        const std::string figure = FigureSource(name), worn = clothes.empty() ? "" : FigureSource(clothes);
        const std::vector<engine::Handle<Object>> all = BuildFigure(node, sources_, figure, worn);
        // Kept before the lookups below, so that the destructor still destroys the objects if one
        // of those throws.
        referred_.insert(referred_.end(), all.begin(), all.end());
        for (const engine::Handle<Object>& made : all) {
            if (!made->GetType().Is(engine::TypeOf<engine::Mesh>())) {
                InSource(figure, [&] { return numbers_.Resource(ResType::eMaterial, made->name); });
                AddMaterial(made->name);
                continue;
            }
            // The clothes are part of the name, since they can change the meshes:
            // "keeper/oilskin/body", or "keeper//body" without clothes. The same pair on two nodes
            // is stored once.
            made->name = name + "/" + clothes + "/" + made->name;
            QelmarStream stream;
            resource::MeshLoader::Write(stream, static_cast<const engine::Mesh&>(*made));
            Add(made->name, "mesh", stream.GetBytes());
        }
    }

    /// In a bundle, materials know their textures by the places that those have there.
    void AddMaterial(const std::string& name) {
        const std::string &source = numbers_.sources.at({ResType::eMaterial, name}), text = sources_.ReadText(source);
        std::vector<int> textures, none;
        // The material is made twice. This pass collects the numbers of its textures; then a copy
        // of the numbers gets their places in the bundle instead, and the second pass is the one
        // that is stored. If a texture has the number 57 and is the first thing added, the stored
        // material refers to it as 0.
        InSource(source, [&] { return MakeMaterial(text, name, numbers_, textures); });
        Numbers placed = numbers_;
        for (auto& [resource, number] : placed.resources)
            if (std::ranges::find(textures, number) != textures.end())
                number = Add(resource.second, "texture", ReadTexture(sources_, numbers_.sources.at(resource)));
        Add(name, "material", MakeMaterial(text, name, placed, none));
    }

    void AddClips(engine::Node& node, const std::string& file) {
        auto* controller = engine::Create<engine::AnimatorController>();
        controller->name = file;
        referred_.push_back(controller);
        node.AddComponent<engine::Animator>()->SetController(controller);
        // Each node has an Animator and a controller of its own, but the clips of a file are
        // stored once. The controller is added after them under the name of the file, so finding
        // that name means that they are there too.
        if (places_.contains(file)) return;
        resource::ControllerAsset asset;
        auto& states = asset.layers.emplace_back().states;
        const auto clips = InSource(file, [&] { return ReadClips(sources_, sources_.ReadText(file)); });
        for (const core::AnimClipData& clip : clips) {
            QelmarStream stream;
            clip.Write(stream);
            states.push_back({.name = clip.name, .clip = file + "/" + clip.name});
            Add(file + "/" + clip.name, "clip", stream.GetBytes());
        }
        Add(file, "controller", resource::WriteAsset(asset));
    }

    const Sources& sources_;
    const Numbers& numbers_;
    std::string clothes_;
    std::vector<engine::Handle<Object>> referred_;  ///< by the tree, until it is written
    std::map<std::string, int> places_;
    engine::BundleWriter bundle_;
};

}  // namespace

core::Bytes MakeScene(const Sources& sources, std::string_view text, const std::string& name, const Numbers& numbers) {
    return SceneMaker(sources, numbers).Make(text, name);
}

}  // namespace sample
