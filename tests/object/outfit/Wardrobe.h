/*
 * Builds a small world in which figures are dressed and their look is read back from the screen.
 * The constructor opens a headless window, sets up a camera and shaders, and writes each model as
 * bytes into the fake file store, where a load by resource id finds them. A test then calls Dress,
 * which orders clothes part by part, and waits with IsDressed, which steps the world until loading
 * is finished. See and Photo render the camera anew and read the window. The numbers of parts,
 * shader properties and resources are shared between the tables and the models, so they have to be
 * changed together.
 */
#pragma once

#include "core/enums/TableTypes.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/window/Window.h"
#include "object/outfit/EquipManagerFeature.h"
#include "object/outfit/EquipResCache.h"
#include "object/outfit/Types.h"
#include "object/registry/Figures.h"
#include "render/graph/GraphManager.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/questions/FeatureTable.h"

namespace object {

/// Figures that can be dressed, and a camera that looks at them.
///
/// Display id 11 is the sailor and 12 the baker, with models of five pieces in a row, each a square with a colour of
/// its own. Clothes: 521 the oilskin and 522 the parade dress, who also have their whole suit as one mesh, 523 a coat
/// without one, and 524, which has no file. All names of clothes are known, such as "oilskin".
class Wardrobe : public Figures {
protected:
    static constexpr int kSailor = 11, kBaker = 12;
    static constexpr int kOilskin = 521, kParade = 522, kCoat = 523, kLost = 524;
    static constexpr int kPartShader = 30312;
    static constexpr int kWidth = 200, kHeight = 80;
    using Part = core::eBoneName;

    // The window comes before the graphics, and both before the camera and the textures and meshes
    // that AddPerson makes.
    Wardrobe() {
        RegisterOutfitTypes();
        engine::Window::Open({.width = kWidth, .height = kHeight, .headless = true});
        engine::Graphics::Start();
        camera = engine::Create<engine::Node>("camera")->AddComponent<engine::Camera>();
        camera->GetTransform().SetPosition({0, 0, -10});
        camera->orthographic = true;
        // Half the height of the view, so 80 pixels show 4 units, which is 20 pixels for a unit
        // and 10 units across. See relies on this factor.
        camera->orthographicSize = 2;
        camera->clearFlags = engine::ClearFlags::SolidColor;
        camera->background = {0, 0, 0.2f, 1};
        AddShaders();
        AddPerson(501, "sailor", {0.9f, 0.9f, 0.9f, 1}, true);
        AddPerson(502, "baker", {0.6f, 0.6f, 0.6f, 1}, false);
        AddPerson(kOilskin, "oilskin", {1, 0.9f, 0, 1}, true);
        AddPerson(kParade, "parade", {1, 0, 0.2f, 1}, true);
        AddPerson(kCoat, "coat", {0, 0.5f, 0.1f, 1}, false);
        // The table gets a row for it, but nothing is put into s_files, so a load knows the
        // resource and finds no bytes.
        Add(kLost, nullptr, "", resource::ResType::eModel);
        for (int id : {kSailor, kBaker}) {
            auto row = std::make_shared<ModelResInfo>();
            row->displayId = id;
            // 11 becomes 501 and 12 becomes 502, the ids under which AddPerson stored the two
            // models above.
            row->modelResId = id + 490;
            row->hasShadow = true;
            TableOf<DisplayConfigTable>()->AddInfo(row);
        }
        core::QualityLevel::InstantiationBudget = 100;
        // Counted last, so that the camera's node belongs to the count that tests start from.
        nodesBefore = engine::FindObjects<engine::Node>().size();
    }
    // Takes things down in the reverse order: the figures go while graphics and window are still
    // there.
    ~Wardrobe() override {
        objects->UnInitSingleton();
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }

    // Fills the shader table, then has the maps built from it, and then hands over the shaders
    // themselves. The property keys come last, from a stream.
    void AddShaders() {
        tables.RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex",
                            &data::ShaderIndexTable::Create);
        auto rows = std::make_shared<data::ShaderIndexTable>();
        // The holder and this function share one table, so the records added below are seen by
        // BuildShaderMaps.
        tables.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), rows);
        std::vector<std::pair<int, std::string>> names = {
            {kPartShader, "tessark/specific/zr/player_flow_light_phone"},
            {22017, "tessark/specific/zr/player_merge"},
            {12025, "tessark/imageeffect/equipment_atlas"},
            {30005, "tessark/other/after_image"},
            {resource::FakeRegistries::kShader, "tessark/3d/normal/opaque/texture"}};
        // Takes the names at 0 and 1 as stems, so these two must stay first in the list. 30526,
        // for example, gets the name of kPartShader with "_outline" behind it. The new strings are
        // complete before the list grows, so its growing doesn't disturb them.
        names.insert(names.end(), {{30526, names[0].second + "_outline"},
                                   {30525, names[1].second + "_outline"},
                                   {60037, names[0].second + "_x_ray"},
                                   {60038, names[1].second + "_x_ray"}});
        for (const auto& [id, name] : names) rows->AddRecord({name, id, 0, ""});
        shaders.BuildShaderMaps();
        for (const auto& [id, name] : names) shaders.AddShader(engine::Shader::Find(name));
        core::QelmarStream keys;
        // The number of pairs comes first, then a name and its key for each. It has to be raised
        // when a pair is added to the loop.
        keys.WriteInt(2);
        for (const auto& [name, key] : {std::pair("_MainTex", kTexture), std::pair("_Color", kColor)}) {
            keys.WriteASCIIString(name);
            keys.WriteInt(key);
        }
        core::QelmarStream read(*keys.GetMemoryStream());
        shaders.ReadPropertyKeys(read);
    }

    /// A square of 0.9 units from a corner on, that follows the second bone.
    static engine::Mesh* Square(const std::string& name, float x, float y, float size = 0.9f) {
        auto* mesh = engine::Create<engine::Mesh>();
        mesh->name = name;
        mesh->SetVertices(
            std::vector<engine::Vector3>{{x, y, 0}, {x, y + size, 0}, {x + size, y + size, 0}, {x + size, y, 0}});
        // The normals point to the camera, which stands at z = -10, and the corners run clockwise
        // as seen from there.
        mesh->SetNormals(std::vector<engine::Vector3>(4, {0, 0, -1}));
        mesh->SetUV(0, std::vector<engine::Vector2>{{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        mesh->SetTriangles(std::vector<int>{0, 1, 2, 0, 2, 3});
        engine::BoneWeight weight;
        // An index into the renderer's own list of bones, which AddPerson gives as {0, 1}. Number
        // 1 is "arm", so a piece moves when the arm does.
        weight.boneIndex[0] = 1;
        weight.weight[0] = 1;
        mesh->SetBoneWeights(std::vector<engine::BoneWeight>(4, weight));
        // One bind pose for each of the renderer's two bones.
        mesh->SetBindPoses(std::vector<engine::Matrix4x4>(2));
        return mesh;
    }
    /// Darker on its left side and below, so that one sees how it lies.
    static resource::StoredTexture Cloth(const std::string& name, engine::Color color) {
        constexpr int kSize = 32;
        auto* texture = engine::Create<engine::Texture2D>(kSize, kSize);
        std::vector<engine::Color32> pixels;
        // Rows start below. The upper right quarter keeps its colour, the upper left has 0.6 of
        // it, the lower right 0.5 and the lower left 0.3, so a turned or mirrored cloth gives
        // itself away.
        for (int y = 0; y < kSize; ++y)
            for (int x = 0; x < kSize; ++x)
                pixels.push_back(engine::Color32(color * ((x < kSize / 2 ? 0.6f : 1) * (y < kSize / 2 ? 0.5f : 1))));
        texture->SetPixels(pixels);
        texture->Apply();
        resource::StoredTexture stored = resource::StoredTexture::Of(*texture);
        stored.name = name;
        // The stored copy has to be taken before this. The texture was only a means to get it.
        engine::DestroyImmediate(texture);
        return stored;
    }

    // Writes a model with its skeleton and five skinned pieces, and a hidden whole suit if asked,
    // then files it under the address that the table gives for the id.
    void AddPerson(int id, const std::string& name, engine::Color color, bool hasCombined) {
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = name});
        writer.AddNode({.name = "bip001", .parent = root});
        // Parents are indices into this same list: the arm hangs on bip001, and v_weapon_r on the
        // arm.
        std::vector<resource::BoneData> bones(3);
        bones[0].name = "bip001";
        bones[1].name = "arm";
        bones[1].parent = 0;
        bones[2].name = "v_weapon_r";
        bones[2].parent = 1;
        writer.SetBones(bones);
        // Works from the inside out, as each record refers to the one before by its index:
        // texture, material, then node and renderer. It takes over the mesh and destroys it once
        // it is written, so a caller must not use it again.
        auto addPiece = [&](const std::string& piece, engine::Mesh* mesh, engine::Color tint, bool isActive) {
            const int texture = writer.AddTexture(Cloth(name + piece, tint));
            const int material =
                writer.AddMaterial({.name = name + piece,
                                    .shaderId = kPartShader,
                                    .properties = {{.key = kTexture,
                                                    .kind = resource::StoredMaterial::Property::eTexture,
                                                    .value = {1, 1, 0, 0},
                                                    .texture = texture}}});
            writer.AddRenderer(writer.AddNode({.name = piece, .parent = root, .active = isActive}),
                               {.kind = resource::TemplateWriter::Renderer::eSkinnedMesh,
                                .mesh = writer.AddMesh(*mesh),
                                .material = material,
                                .bones = {0, 1},
                                .localBounds = {{}, {5, 2, 1}}});
            engine::DestroyImmediate(mesh);
        };
        // Piece i covers x from -2.5 + i to -1.6 + i and y from -0.5 to 0.4, which leaves a gap of
        // 0.1 units to the next. Red and green fade from 1 to 0.52 of the colour while blue stays,
        // so the pieces can be told apart by their shade.
        for (int i = 0; i < 5; ++i) {
            const std::string piece(core::ModelPartUtil::GetPartName(17 + i));
            const float shade = 1 - 0.12f * static_cast<float>(i);
            addPiece(piece, Square(name + piece, -2.5f + static_cast<float>(i), -0.5f),
                     {color.r * shade, color.g * shade, color.b, 1}, true);
        }
        // One square from (-2, -1.8) to (1.6, 1.8), on a node that starts inactive. It reaches far
        // above and below the row of pieces, so a look at y = 1 tells the whole suit from single
        // pieces.
        if (hasCombined) addPiece("combine_render", Square(name + "whole", -2, -1.8f, 3.6f), color, false);
        Add(id, nullptr, "", resource::ResType::eModel)->m_ResExr = 1;
        // The address comes from the row, so Add has to come first.
        resource::s_files[table->GetResInfo(id)->GetFullUrl()] = writer.Write();
    }

    // The figure must have this feature already: the pointer is followed unchecked, and a feature
    // of another type makes the cast throw.
    static EquipManagerFeature& Clothes(const DisplayObject& object) {
        return dynamic_cast<EquipManagerFeature&>(*object.GetFeature(FeatureType::eFT_EquitManager));
    }
    /// All five pieces. The numbers are resources.
    static void Dress(DisplayObject& object, int clothes) {
        // The same numbers 17 to 21 from which AddPerson names the pieces.
        for (int part = 17; part < 22; ++part) object.SetEquip(clothes, part, false);
    }
    bool IsDressed(const DisplayObject& object) {
        // When loading isn't finished, the comma expression takes a step of 0.02 and yields false.
        // Once it is finished, no further step is taken.
        return core::Until([&] { return Clothes(object).TryFinishLoading() || (Step(0.02f), false); });
    }

    // The whole window, freshly rendered. The texture is the caller's to destroy.
    engine::Texture2D* Photo() {
        camera->Render();
        auto* photo = engine::Create<engine::Texture2D>(kWidth, kHeight);
        engine::Graphics::ReadPixels(*photo, {0, 0, kWidth, kHeight});
        return photo;
    }
    /// What is seen there, in units from the middle of the picture.
    engine::Color32 See(float x, float y) {
        camera->Render();
        auto* pixel = engine::Create<engine::Texture2D>(1, 1);
        // The middle is pixel (100, 40) and a unit is 20 pixels, so See(2, 1) reads pixel (140,
        // 60).
        engine::Graphics::ReadPixels(*pixel, {kWidth / 2 + x * 20, kHeight / 2 + y * 20, 1, 1});
        const engine::Color32 seen = pixel->GetPixel(0, 0);
        engine::DestroyImmediate(pixel);
        return seen;
    }

    // Numbers by which stored materials name their properties. AddShaders ties them to "_MainTex"
    // and "_Color", and AddPerson uses kTexture, so both sides follow a change here.
    static constexpr int kTexture = 71, kColor = 72;
    render::GraphManager shaders;
    struct Names : resource::FeatureTable {
        int GetFeatureResId(const std::string& name) const override {
            // A name other than these three gives 0.
            return name == "oilskin" ? kOilskin : name == "parade" ? kParade : name == "coat" ? kCoat : 0;
        }
        core::Provided<resource::FeatureTable> provided{*this};
    } names;
    engine::Camera* camera;
};

}  // namespace object
