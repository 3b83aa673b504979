#include "packer/Models.h"

#include <sstream>

#include "core/stream/QelmarStream.h"
#include "data/table/ConvertUtil.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "packer/Names.h"
#include "packer/Obj.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/TemplateWriter.h"

namespace sample {

using engine::DataError;
using engine::Vector3;
using resource::ResType;
using resource::StoredMaterial;
using resource::TemplateWriter;

namespace {

template <class Map, class Key>
int Find(const Map& numbers, const Key& key, const std::string& what) {
    const auto found = numbers.find(key);
    if (found == numbers.end()) throw DataError("there is no " + what);
    return found->second;
}

/// Each line without its remark, and its words.
template <class Use>
void ForEachLine(std::string_view text, Use use) {
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        line = line.substr(0, line.find("//"));
        std::istringstream words(line);
        std::string first;
        if (!(words >> first)) continue;
        try {
            use(line.find_first_not_of(' '), first, words);
        } catch (const std::exception& error) {
            throw DataError("line " + std::to_string(number) + ": " + error.what());
        }
    }
}

Vector3 ReadVector(const std::string& text) {
    const std::vector<std::string> pieces = data::ConvertUtil::Split(text, ',');
    float values[3];
    for (std::size_t i = 0; i < 3; ++i) {
        const auto value = pieces.size() == 3 ? engine::ParseNumber<float>(pieces[i]) : std::nullopt;
        if (!value) throw DataError("these are no three numbers: " + text);
        values[i] = *value;
    }
    return {values[0], values[1], values[2]};
}

}  // namespace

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
    const std::size_t end = source.find(" $");
    core::Bytes picture = sources.Read(source.substr(0, end));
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
    ForEachLine(text, [&](std::size_t, const std::string& key, std::istringstream& words) {
        std::vector<std::string> values;
        for (std::string word; words >> word;) values.push_back(word);
        if (values.empty()) throw DataError(key + " has no value");
        if (key == "shader") {
            material.shaderId = numbers.Shader(values[0]);
            material.renderQueue = engine::FindShaderRecipe(values[0])->queue;
            return;
        }
        if (key == "queue") {
            const auto queue = engine::ParseNumber<int>(values[0]);
            if (!queue) throw DataError("this is no number: " + values[0]);
            material.renderQueue = *queue;
            return;
        }
        StoredMaterial::Property property{
            .key = numbers.Property(key), .kind = StoredMaterial::Property::eVector, .value = {}};
        if (values.size() == 1 && !engine::ParseNumber<float>(values[0])) {
            property.kind = StoredMaterial::Property::eTexture;
            property.value = {1, 1, 0, 0};
            property.texture = numbers.Resource(ResType::eTex, values[0]);
            needs.push_back(property.texture);
        } else {
            if (values.size() == 1) property.kind = StoredMaterial::Property::eFloat;
            float* places[] = {&property.value.x, &property.value.y, &property.value.z, &property.value.w};
            if (values.size() > 4) throw DataError(key + " can't have more than 4 numbers");
            if (key.ends_with("Color")) {
                if (values.size() < 3) throw DataError(key + " needs 3 numbers or 4: red, green, blue, opacity");
                property.value.w = 1;
            }
            for (std::size_t i = 0; i < values.size(); ++i) {
                const auto number = engine::ParseNumber<float>(values[i]);
                if (!number) throw DataError("this is no number: " + values[i]);
                *places[i] = *number;
            }
        }
        material.properties.push_back(property);
    });
    if (!material.shaderId) throw DataError("a shader is missing");
    core::QelmarStream stream;
    resource::MaterialLoader::Write(stream, material);
    return std::move(*stream.DetachMemoryStream());
}

core::Bytes MakeModel(const Sources& sources, std::string_view text, const Numbers& numbers, std::vector<int>& needs) {
    TemplateWriter writer;
    std::vector<std::pair<std::size_t, int>> parents;  // how far they stand from the left, and their numbers
    ForEachLine(text, [&](std::size_t indent, const std::string& name, std::istringstream& words) {
        TemplateWriter::Node node{.name = name};
        TemplateWriter::Renderer renderer;
        for (std::string word; words >> word;) {
            const std::size_t mark = std::min(word.find('='), word.size() - 1);
            const std::string key = word.substr(0, mark), value = word.substr(mark + 1);
            if (key == "position") {
                node.position = ReadVector(value);
            } else if (key == "angles") {
                node.eulerAngles = ReadVector(value);
            } else if (key == "scale") {
                node.scale = ReadVector(value);
            } else if (key == "material" || key == "sprite") {
                if (key == "sprite") renderer.kind = TemplateWriter::Renderer::eSprite;
                renderer.material = numbers.Resource(ResType::eMaterial, value);
                needs.push_back(renderer.material);
            } else if (key == "mesh") {
                engine::Handle<engine::Mesh> mesh = ReadObj(sources, value);
                mesh->name = name;
                renderer.mesh = writer.AddMesh(*mesh);
                engine::DestroyImmediate(mesh);
            } else {
                throw DataError("a node has no " + key);
            }
        }
        while (!parents.empty() && parents.back().first >= indent) parents.pop_back();
        CheckIndent(parents, indent);
        if (!parents.empty()) node.parent = parents.back().second;
        parents.emplace_back(indent, writer.AddNode(node));
        if (renderer.mesh >= 0 || renderer.kind == TemplateWriter::Renderer::eSprite)
            writer.AddRenderer(parents.back().second, renderer);
    });
    return writer.Write();
}

}  // namespace sample
