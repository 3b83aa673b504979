/*
 * Turns sources that people write into the bytes of textures, materials and models. MakeMaterial
 * and MakeModel go through their text line by line, look names up in Numbers, and append the
 * resources that they refer to to `needs`, a list that belongs to the caller. MakeModel gets its
 * meshes from ReadObj and destroys them once the writer has had them. An unknown name or a
 * malformed line ends in a DataError, so bytes come back for a text that was read to its end.
 */
#include "packer/Models.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Lines.h"
#include "packer/Names.h"
#include "packer/Obj.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/TemplateWriter.h"

namespace sample {

using engine::DataError;
using resource::ResType;
using resource::StoredMaterial;
using resource::TemplateWriter;

namespace {

// The one lookup behind the numbers of resources, shaders and properties. Callers put `what`
// together at each call, also when the name is found; it ends the message when it isn't.
template <class Map, class Key>
int Find(const Map& numbers, const Key& key, const std::string& what) {
    const auto found = numbers.find(key);
    if (found == numbers.end()) throw DataError("there is no " + what);
    return found->second;
}

}  // namespace

// Kind and name are the key together, so a texture and a material may both be called `cloth`.
int Numbers::Resource(ResType kind, const std::string& name) const {
    return Find(resources, std::pair(kind, name), resource::ResKindUtil::GetKindName(kind) + " " + name);
}
void Numbers::CheckSound(const std::string& name) const {
    if (!sounds.contains(name)) throw DataError("there is no sound " + name);
}
int Numbers::Shader(const std::string& name) const {
    return Find(shaders, name, "shader " + name);
}
int Numbers::Property(const std::string& name) const {
    return Find(properties, name, "shader with a property " + name);
}

core::Bytes ReadTexture(const Sources& sources, const std::string& source) {
    // Without a setting `end` is npos, and substr(0, npos) takes the whole text. "art/sea.png
    // $repeat" is cut into the file "art/sea.png" and the setting " $repeat", with its blank.
    const std::size_t end = source.find(" $");
    core::Bytes picture = sources.Read(source.substr(0, end));
    // Decoded just to find out whether that works: the pixels are dropped, and the file's own
    // bytes go on.
    if (engine::Picture::Pixels pixels; !engine::Picture::Decode(picture, pixels))
        throw DataError(std::string("this") + kNoPicture);
    if (end == source.npos) return picture;
    if (source.substr(end) != " $repeat") throw DataError("a picture has no setting" + source.substr(end));
    core::QelmarStream stream;
    resource::TextureLoader::Write(stream, {.wrap = engine::WrapMode::Repeat, .pixels = std::move(picture)});
    return {stream.GetBytes().begin(), stream.GetBytes().end()};
}

core::Bytes MakeMaterial(std::string_view text, const std::string& name, const Numbers& numbers,
                         std::vector<int>& needs) {
    StoredMaterial material{.name = name};
    std::set<std::string> known;
    ForEachLine(text, [&](Line& line) {
        const std::string& key = line.Word();
        if (!known.insert(key).second) throw DataError("there is another " + key + " above");
        if (key == "shader") {
            material.shaderId = numbers.Shader(line.Name());
            // The shader's own queue, which a `queue` line further down replaces.
            material.renderQueue = engine::FindShaderRecipe(line.Name())->queue;
            return;
        }
        if (key == "queue") {
            material.renderQueue = line.NumberedName();
            return;
        }
        const std::vector<std::string> values = line.NamesFrom(0);
        if (values.empty()) throw DataError(key + " has no value");
        // Has to come before the values are told apart: "1,1,1" is a single word, and could be
        // taken for the name of a texture.
        if (std::ranges::any_of(values, [](const std::string& value) { return value.find(',') != value.npos; }))
            throw DataError(key + " wants blanks between its numbers, not commas");
        if (key.ends_with("Color") && values.size() < 3)
            throw DataError(key + " needs 3 numbers or 4: red, green, blue, opacity");
        StoredMaterial::Property property{
            .key = numbers.Property(key), .kind = StoredMaterial::Property::eVector, .value = {}};
        // A single word that is no number names a texture. A colour doesn't get here with one, as
        // it needs three values above.
        if (values.size() == 1 && !engine::ParseNumber<float>(values[0])) {
            property.kind = StoredMaterial::Property::eTexture;
            property.value = {1, 1, 0, 0};
            property.texture = numbers.Resource(ResType::eTex, values[0]);
            needs.push_back(property.texture);
        } else {
            // One number makes a float, two to four make a vector: "_Color 1 1 0.9" becomes 1, 1,
            // 0.9 and the opacity 1.
            if (values.size() == 1) property.kind = StoredMaterial::Property::eFloat;
            float* places[] = {&property.value.x, &property.value.y, &property.value.z, &property.value.w};
            // `places` has four entries, and the loop below would write beyond them.
            if (values.size() > 4) throw DataError(key + " can't have more than 4 numbers");
            // Set before the loop, so that a fourth number can replace it.
            if (key.ends_with("Color")) property.value.w = 1;
            for (std::size_t i = 0; i < values.size(); ++i) {
                const auto number = engine::ParseNumber<float>(values[i]);
                if (!number) throw DataError("this is no number: " + values[i]);
                *places[i] = *number;
            }
        }
        material.properties.push_back(property);
    });
    // An id of 0 counts as no shader, so the numbers of shaders can't begin with it.
    if (!material.shaderId) throw DataError("a shader is missing");
    core::QelmarStream stream;
    resource::MaterialLoader::Write(stream, material);
    return std::move(*stream.DetachMemoryStream());
}

core::Bytes MakeModel(const Sources& sources, std::string_view text, const Numbers& numbers, std::vector<int>& needs) {
    TemplateWriter writer;
    std::vector<std::pair<std::size_t, int>> parents;  // how far they stand from the left, and their numbers
    ForEachLine(text, [&](Line& line) {
        // Drops what stands as far right as this line or further, so that the last one left is its
        // parent. With `tower` at 0 and `flag` at 2, a third line at 2 drops `flag` and hangs on
        // `tower`; one at 0 empties the list and gets the parent -1.
        StepBack(parents, line.Indent());
        const int node = writer.AddNode({.name = line.Word(),
                                         .parent = parents.empty() ? -1 : parents.back().second,
                                         .position = line.Triple("position", {}),
                                         .eulerAngles = line.Triple("angles", {}),
                                         .scale = line.Triple("scale", engine::kOne)});
        // Done before the return below, so that a node that shows nothing can still have others
        // under it.
        parents.emplace_back(line.Indent(), node);

        TemplateWriter::Renderer renderer;
        const bool isSprite = line.Has("sprite");
        if (!isSprite && !line.Has("mesh") && !line.Has("material")) return;
        renderer.material = numbers.Resource(ResType::eMaterial, line.Text(isSprite ? "sprite" : "material"));
        needs.push_back(renderer.material);
        if (isSprite) {
            renderer.kind = TemplateWriter::Renderer::eSprite;
        } else {
            // The mesh is this function's to destroy, which it does after AddMesh has had it, name
            // and all.
            engine::Handle<engine::Mesh> mesh = ReadObj(sources, line.Text("mesh"));
            mesh->name = line.Word();
            renderer.mesh = writer.AddMesh(*mesh);
            engine::DestroyImmediate(mesh);
        }
        writer.AddRenderer(node, renderer);
    });
    // Each line leaves its own node in the list, so an empty list means that there was no line.
    if (parents.empty()) throw DataError("there is no node in it");
    return writer.Write();
}

}  // namespace sample
