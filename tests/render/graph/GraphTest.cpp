/*
 * Checks the managers of the render graph with small data built in memory: shader lookup,
 * textures, lights, shader names, shared meshes, pooled render states and matrix placement. The
 * shader tests share one table of four records and build the shader maps before they ask for
 * anything, because ids come from the table while the shaders follow later, out of a bundle or by
 * name. The texture and light tests make managers of their own, so their counts start from
 * nothing.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/TableTypes.h"
#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/ShaderRecipe.h"
#include "engine/scene/Frame.h"
#include "render/graph/GraphManager.h"
#include "render/graph/LightManager.h"
#include "render/graph/LightmapInfo.h"
#include "render/graph/PrimitiveMeshFactory.h"
#include "render/graph/RenderPass.h"
#include "render/graph/ShaderNameTables.h"
#include "render/graph/TextureManager.h"

namespace render {
namespace {

using core::GameConfig;
using engine::Handle;
using engine::RenderTexture;
using engine::Shader;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* kOpaque = "tessark/3d/normal/opaque/texture";
constexpr const char* kTransparent = "tessark/3d/normal/transparent/texture";
constexpr const char* kSprite = "tessark/2d/sprite";

class GraphTest : public testing::Test {
protected:
    // Development mode is switched off so that shaders have to come from a bundle; the test that
    // wants them by name switches it on. The flag is static, so the destructor puts back true for
    // the tests that follow.
    GraphTest() {
        GameConfig::SetUseDevelop(false);
        tables_.RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex",
                             &data::ShaderIndexTable::Create);
        auto table = std::make_shared<data::ShaderIndexTable>();
        // The first number is the shader's id and the second the id of its transparent variant, so
        // 1 leads to 10001 while 0 stands for none. The text at the end names the asset in the
        // bundle.
        table->AddRecord({kOpaque, 1, 10001, "opaque"});
        table->AddRecord({kTransparent, 10001, 0, "transparent"});
        table->AddRecord({kSprite, 40001, 0, ""});
        table->AddRecord({"no/such", 7, 0, "broken"});
        tables_.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), table);
    }
    ~GraphTest() override {
        GameConfig::SetUseDevelop(true);
        engine::Frame::Clear();
    }

    static engine::AssetBundle* MakeBundle() {
        // The assets carry no data, so the loader goes by name alone: opaque gives the opaque
        // recipe and any other name the transparent one.
        engine::RegisterAssetLoader("shader", [](const engine::StoredAsset& asset) -> engine::Object* {
            auto* shader =
                engine::Create<Shader>(*engine::FindShaderRecipe(asset.name == "opaque" ? kOpaque : kTransparent));
            return shader;
        });
        engine::BundleWriter writer;
        writer.Add("opaque", "shader", "");
        writer.Add("transparent", "shader", "");
        return engine::AssetBundle::LoadFromMemory(writer.Bytes());
    }

    data::CsvTableRegistry tables_;
    GraphManager graph;
};

TEST_F(GraphTest, ShadersComeOutOfTheBundleWhenTheyAreAskedFor) {
    graph.BuildShaderMaps();
    EXPECT_FALSE(graph.GetShader(1));
    EXPECT_EQ(graph.GetShaderId(kOpaque), 1) << "known before it is loaded";
    graph.SetShaderBundle(MakeBundle());
    EXPECT_EQ(graph.GetShader(1)->name, kOpaque);
    EXPECT_EQ(graph.GetTransparentShader(Shader::Find(kOpaque))->name, kTransparent)
        << "also for a shader that was found by name";
    EXPECT_FALSE(graph.GetTransparentShader(Shader::Find(kSprite)));
    // Three ways to get nothing: 7 names an asset that is not in the bundle, 40001 has no asset
    // name, and 5 has no record.
    for (int id : {7, 40001, 5}) EXPECT_FALSE(graph.GetShader(id)) << id;
    EXPECT_EQ(core::Ask<resource::ShaderRegistry>().GetShader(1), graph.GetShader(1));
}

TEST_F(GraphTest, TheOtherShadersAreLoadedOneAFrame) {
    graph.BuildShaderMaps();
    graph.SetShaderBundle(MakeBundle());
    // Handing over the bundle loads nothing by itself. The first update loads id 1 together with
    // 10001, which makes 2; the records that cannot be loaded must not raise the count in later
    // frames.
    EXPECT_EQ(graph.ShaderCount(), 0);
    graph.SingletonUpdate(0, 0);
    EXPECT_EQ(graph.ShaderCount(), 2) << "with its variant that can fade";
    for (int frame = 0; frame < 5; ++frame) graph.SingletonUpdate(0, 0);
    EXPECT_EQ(graph.ShaderCount(), 2);
}

TEST_F(GraphTest, InDevelopmentAllAreFoundByName) {
    GameConfig::SetUseDevelop(true);
    graph.BuildShaderMaps();
    // This record has no asset name and so gives nothing from a bundle, but by name its shader is
    // found. A name without a shader gets -1 here, not its recorded 7.
    EXPECT_EQ(graph.GetShader(40001), Shader::Find(kSprite));
    EXPECT_EQ(graph.GetShaderId("no/such"), -1);
}

TEST_F(GraphTest, StoredMaterialsNameTheirPropertiesByNumber) {
    core::QelmarStream out;
    out.WriteInt(1);
    out.WriteASCIIString("_MainTex");
    out.WriteInt(17);
    core::QelmarStream in(out.DetachMemoryStream(), true);
    EXPECT_TRUE(graph.ReadPropertyKeys(in));
    EXPECT_EQ(graph.GetPropertyName(17), "_MainTex");
    EXPECT_EQ(graph.GetPropertyName(18), "");
    graph.InitSingleton();
    EXPECT_EQ(core::ScreenConfig::GetTextureSlotId(0), engine::PropertyId("_MainTex").Number());
}

// ---- Textures ----

TEST_F(GraphTest, TexturesThatAreLeftOverAreLoggedAndEnded) {
    TextureManager textures;
    const Handle<RenderTexture> kept = textures.CreateRenderTexture(8, 4, "stagetar");
    const Handle<RenderTexture> given = textures.CreateRenderTexture(8, 4, "other");
    EXPECT_THROW(textures.CreateRenderTexture(8, 4, "stagetar"), engine::ArgumentError);
    textures.ReleaseRenderTexture("other");
    EXPECT_FALSE(given);
    RenderTexture* temporary = textures.GetTemporaryRenderTexture(4, 4);
    textures.ReleaseTemporaryRenderTexture(temporary);
    // Giving back the same temporary twice must do no harm. The count of 1 below is stagetar:
    // other was released, and a temporary that was given back does not count.
    textures.ReleaseTemporaryRenderTexture(temporary);
    EXPECT_EQ(textures.RenderTexCount(), 1);
    EXPECT_THROW(textures.CreateCustomRenderTexture(8, 4, "mine"), core::AbstractMethodError);

    core::LogLines log;
    // Ending the manager logs the name of a texture that is still held and destroys it; stagetar
    // is the one left.
    textures.UnInitSingleton();
    EXPECT_THAT(log.Take(), ElementsAre("游戏退出未释放贴图--stagetar"));
    EXPECT_FALSE(kept);
}

TEST_F(GraphTest, ALateReleaseEndsItsOwnTextureOnly) {
    TextureManager textures;
    const Handle<engine::Texture2D> old = engine::Create<engine::Texture2D>(1, 1);
    const Handle<engine::Texture2D> fresh = engine::Create<engine::Texture2D>(1, 1);
    textures.RegisterTexture(old, 5, "");
    // The second registration takes over number 5 while old is still alive. Releasing 5 with old
    // must therefore end old but keep the entry, which by now belongs to fresh, so the count stays
    // 1 until fresh is released too.
    textures.RegisterTexture(fresh, 5, "");
    textures.ReleaseTexture(5, old);
    EXPECT_FALSE(old);
    EXPECT_TRUE(fresh);
    EXPECT_EQ(textures.NormalTexCount(), 1);
    textures.ReleaseTexture(5, fresh);
    EXPECT_EQ(textures.NormalTexCount(), 0);
}

// ---- Lights, tables, records ----

TEST_F(GraphTest, LightsWaitUntilTheyAreSwitchedOn) {
    LightManager lights;
    lights.InitSingleton();
    EXPECT_EQ(lights.GetSceneLight()->cullingMask, 0x113);
    EXPECT_EQ(lights.GetWorldLight(7)->cullingMask, 0x20110);
    EXPECT_FALSE(lights.GetWorldLight(8));
    EXPECT_FALSE(lights.GetModelLight()->GetNode().ActiveSelf());
    // A point light that is switched off takes no settings and the call returns false, so callers
    // must activate it first.
    EXPECT_FALSE(lights.SetPointLight(3, {1, 2, 3}, 4, 5, engine::kWhite));
    lights.SetPointLightActive(3, true);
    EXPECT_TRUE(lights.SetPointLight(3, {1, 2, 3}, 4, 5, engine::kWhite));
    EXPECT_EQ(lights.GetPointLight(3)->range, 4);
    // An index beyond the end is clamped to 127; taken modulo 128, 500 would end at 116.
    EXPECT_EQ(lights.GetPointLight(500), lights.GetPointLight(127));
    LightManager::HideAllPointLights();
    EXPECT_FALSE(lights.GetPointLight(3)->GetNode().ActiveSelf());
    lights.UnInitSingleton();
    engine::Frame::Run();
    EXPECT_TRUE(engine::FindObjects<engine::Light>().empty());
}

TEST_F(GraphTest, MergedObjectsHaveShadersOfTheirOwn) {
    using namespace ShaderNameTables;
    EXPECT_EQ(GetStaticShaderIndex("tessark/surface/cutoff"), 8);
    EXPECT_EQ(GetStaticShaderIndex("tessark/scenelight/surface_cutout_spark"), 8);
    // Names are compared whole: this one begins with a name that has index 8 and still gets -1.
    EXPECT_EQ(GetStaticShaderIndex("tessark/scenelight/surface_cutout_spark_dark"), -1);
    EXPECT_EQ(GetMergeShaderName(4), "tessark/particle/particle_uv_add");
    EXPECT_EQ(GetMergeShaderName(10), "");
    EXPECT_TRUE(IsUvParticleShader("Hidden/merge/particle/particle_uv_add_vectex_colored"));
    EXPECT_FALSE(IsUvParticleShader("Hidden/merge/particle/particle_uv_alpha_vectex_colored"));
    EXPECT_FALSE(FindParticleShader(1, true));
    EXPECT_EQ(GetShadowBranchShaderName(nullptr), "");
    InitPropertyIds();
    EXPECT_EQ(engine::PropertyId(TransRow2Id).Name(), "_TransRow2");
}

TEST_F(GraphTest, PrimitivesAreSharedByAllWhoAsk) {
    for (int kind = 1; kind <= 6; ++kind) {
        const auto type = static_cast<MeshType>(kind);
        EXPECT_EQ(MeshTypeHelper::Parse(MeshTypeHelper::GetName(type)), type);
        EXPECT_EQ(PrimitiveMeshFactory::GetMesh(type), PrimitiveMeshFactory::GetMesh(type));
        EXPECT_EQ(PrimitiveMeshFactory::GetMesh(type)->name, MeshTypeHelper::GetName(type));
    }
    // What matches no primitive falls back to the normal mesh instead of failing: cube is not one
    // of the names, and 6 is outside the engine's primitives.
    EXPECT_EQ(MeshTypeHelper::Parse("cube"), MeshType::eNormalMesh);
    EXPECT_EQ(MeshTypeHelper::FromEnginePrimitive(3), MeshType::ePrimitiveCube);
    EXPECT_EQ(MeshTypeHelper::FromEnginePrimitive(6), MeshType::eNormalMesh);
    core::LogLines log;
    EXPECT_FALSE(PrimitiveMeshFactory::GetMesh(MeshType::eUndefine));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("Normal Mesh should not use Primitive Factory")));
}

TEST_F(GraphTest, RecordsOfPassesComeBackAsTheirPoolKeptThem) {
    RenderStatePool pool("states");
    EXPECT_EQ(pool.Count(), 512);
    auto state = pool.Create();
    auto& info = dynamic_cast<RenderStateInfo&>(*state);
    info.key = info.intA = 7;
    // Gives the record back to the pool, which keeps it alive, so the reference info stays valid.
    // The next Create hands out the same record with key cleared to 0 but intA still 7, so whoever
    // takes a record must not count on cleared fields.
    state.reset();
    state = pool.Create();
    EXPECT_EQ(state.get(), &info);
    EXPECT_EQ(info.key, 0);
    EXPECT_EQ(info.intA, 7);
}

TEST_F(GraphTest, AMatrixPlacesATransform) {
    const auto rotation = engine::Quaternion::Euler({10, 90, 20});  // its first element is 0
    engine::Transform& place = engine::Create<engine::Node>()->GetTransform();
    TransformMatrixHelper::ApplyMatrix(place, engine::Matrix4x4::TRS({1, 2, 3}, rotation, {1, 2, 3}));
    EXPECT_EQ(place.LocalPosition(), (engine::Vector3{1, 2, 3}));
    EXPECT_LT(Angle(place.LocalRotation(), rotation), 0.1f);
    EXPECT_NEAR(place.LocalScale().z, 3, 1e-4);
}

}  // namespace
}  // namespace render
