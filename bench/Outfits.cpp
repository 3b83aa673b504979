// uses: object/merge object/registry object/display resource/registry resource/template resource/kinds core/parallel

#include <benchmark/benchmark.h>

#include "World.h"
#include "core/enums/TableTypes.h"
#include "data/table/ShaderIndexTable.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/merge/EquipMerger.h"
#include "object/outfit/EquipResCache.h"
#include "object/outfit/Types.h"
#include "render/graph/GraphManager.h"
#include "render/graph/TextureManager.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/template/TemplateWriter.h"

namespace {

// Times how characters change clothes, with people, shaders and tables made up in memory. Wardrobe
// writes three models of five skinned parts each, 501 to be loaded as a character and 521 and 522
// as suits for it. The benchmarks then put on suits that are cached or not, dress fifty in one
// suit to count meshes, and run the merging of parts by itself. Loading and merging may take
// several frames, so Make and DressNow run frames until the object says it is done, while Dress
// returns at once.
constexpr int kSailor = 501, kOilskin = 521, kParade = 522;
constexpr int kPartShader = 30312, kBones = 40, kSide = 40;  ///< each piece has 1,600 vertices

/// Characters of five pieces, and clothes for them.
class Wardrobe : public bench::World {
public:
    // The people's parts use kPartShader, and the row at the end ties display 1, which Make asks
    // for, to the model of kSailor.
    Wardrobe() {
        object::RegisterOutfitTypes();
        AddShaders();
        for (int id : {kSailor, kOilskin, kParade}) AddPerson(id);
        auto row = std::make_shared<object::ModelResInfo>();
        row->displayId = 1;
        row->modelResId = kSailor;
        object::TableOf<object::DisplayConfigTable>()->AddInfo(row);
    }
    // The body of a destructor runs before the members go, so the objects are taken down while
    // shaders and textures still exist.
    ~Wardrobe() {
        objects.UnInitSingleton();
        engine::Frame::Clear();
    }

    std::shared_ptr<object::DisplayObject> Make() {
        object::DisplayRequest request;
        request.m_nDisplayId = 1;
        const auto sailor = objects.GetDisplayObject(objects.CreateDisplayObject(request));
        while (!sailor->IsInited()) Frame();
        return sailor;
    }
    // The five clothes are parts 17 to 21, the same numbers under which AddPerson names its nodes.
    void Dress(object::DisplayObject& sailor, int clothes) {
        for (int part = 17; part < 22; ++part) sailor.SetEquip(clothes, part, false);
    }
    /// Until it wears them.
    void DressNow(object::DisplayObject& sailor, int clothes) {
        Dress(sailor, clothes);
        while (!sailor.Get<object::EquipSlot>()->TryFinishLoading()) Frame();
    }
    // The nodes are filed by part number, so the clothes begin at 17. The list has to reach at
    // least 17 plus the number of pieces.
    static object::EquipMerger::Parts PiecesOf(const object::DisplayObject& sailor) {
        object::SceneObjectUtil::PartNodes nodes;
        object::SceneObjectUtil::CollectSuitParts(*sailor.GetRootNode()->GetNode(), nodes);
        object::EquipMerger::Parts pieces;
        std::copy_n(nodes.begin() + 17, pieces.size(), pieces.begin());
        return pieces;
    }

private:
    void AddShaders() {
        tables.RegisterKind(static_cast<int>(core::CsvKind::eShaderIndex), "shaderindex",
                            &data::ShaderIndexTable::Create);
        auto rows = std::make_shared<data::ShaderIndexTable>();
        tables.SetHolder(static_cast<int>(core::CsvKind::eShaderIndex), rows);
        const std::pair<int, const char*> names[] = {{kPartShader, "tessark/specific/zr/player_flow_light_phone"},
                                                     {22017, "tessark/specific/zr/player_merge"},
                                                     {12025, "tessark/imageeffect/equipment_atlas"}};
        for (const auto& [id, name] : names) rows->AddRecord({name, id, 0, ""});
        // The maps are built after the last row is in, and the shaders themselves are added after
        // that.
        shaders.BuildShaderMaps();
        for (const auto& [id, name] : names) shaders.AddShader(engine::Shader::Find(name));
    }
    // One node for the person holds the bone root and five parts, and each part has a mesh and a
    // material of its own.
    void AddPerson(int id) {
        resource::TemplateWriter writer;
        const int root = writer.AddNode({.name = "person"});
        writer.AddNode({.name = "bip001", .parent = root});
        std::vector<resource::BoneData> bones(kBones);
        std::vector<int> all(kBones);
        for (int i = 0; i < kBones; ++i) {
            bones[static_cast<std::size_t>(i)].name = i == 0 ? "bip001" : "bone" + std::to_string(i);
            // The bones form a chain: bone 0 has -1, no parent, and bone 39 hangs on bone 38. Bone
            // 0 has the name of the node made above.
            bones[static_cast<std::size_t>(i)].parent = i - 1;
            // Each part is tied to the whole list of bones in order, so a bone index in a vertex
            // weight is the same number here.
            all[static_cast<std::size_t>(i)] = i;
        }
        writer.SetBones(bones);
        for (int part = 17; part < 22; ++part) {
            engine::Mesh* mesh = MakeCloth();
            writer.AddRenderer(
                writer.AddNode({.name = std::string(core::ModelPartUtil::GetPartName(part)), .parent = root}),
                {.kind = resource::TemplateWriter::Renderer::eSkinnedMesh,
                 .mesh = writer.AddMesh(*mesh),
                 .material = writer.AddMaterial({.name = "cloth", .shaderId = kPartShader}),
                 .bones = all});
            // MakeCloth leaves the mesh to its caller, so it is destroyed here once the renderer
            // has been added.
            engine::DestroyImmediate(mesh);
        }
        Add(id, resource::ResType::eModel, 1, writer.Write());
    }
    static engine::Mesh* MakeCloth() {
        std::vector<engine::Vector3> vertices;
        std::vector<engine::BoneWeight> weights;
        std::vector<int> triangles;
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                vertices.push_back({static_cast<float>(x), static_cast<float>(y), 0});
                // Half the weight goes to the bone of the column and half to that of the row: the
                // vertex at x 3, y 5 follows bones 3 and 5. The remainder keeps the index below
                // kBones if kSide should grow.
                weights.push_back({{x % kBones, y % kBones}, {0.5f, 0.5f}});
                const int here = y * kSide + x;
                // The last column and the last row begin no square, which leaves 39 * 39 squares
                // or 3,042 triangles. The first square is 0, 40, 1 and 1, 40, 41.
                if (x + 1 < kSide && y + 1 < kSide)
                    triangles.insert(triangles.end(),
                                     {here, here + kSide, here + 1, here + 1, here + kSide, here + kSide + 1});
            }
        auto* mesh = engine::Create<engine::Mesh>();
        mesh->name = "cloth";
        mesh->SetVertices(vertices);
        // The normals agree with the order of the corners: from 0 to 40 is up, from 0 to 1 is
        // right, and their cross product points to -z.
        mesh->SetNormals(std::vector<engine::Vector3>(vertices.size(), {0, 0, -1}));
        mesh->SetUV(0, std::vector<engine::Vector2>(vertices.size()));
        mesh->SetTriangles(triangles);
        mesh->SetBoneWeights(weights);
        // One pose for each bone, as many as AddPerson lists for the renderer.
        mesh->SetBindPoses(std::vector<engine::Matrix4x4>(kBones));
        return mesh;
    }

    // Members are made before the constructor's body runs, and AddShaders counts on that.
    render::GraphManager shaders;
    render::TextureManager textures;
};

// ---- Changing into a suit: one that somebody has worn, and one of which a copy is made each time ----

void FreshSuits(benchmark::State& state) {
    Wardrobe world;
    const auto sailor = world.Make();
    resource::ResourceRef suits[2];
    // Both suits are loaded beforehand, so the loop times the work on them and not the loading.
    for (int i : {0, 1}) suits[i].Load({.id = i == 0 ? kOilskin : kParade});
    while (!suits[0].IsThere() || !suits[1].IsThere()) world.Frame();
    int next = 0;
    for (auto _ : state) {
        state.PauseTiming();
        // Without this the third round would find its suit in the cache. The clearing and the
        // frame after it aren't timed.
        object::EquipResCache::Shared().Clear();
        world.Frame();
        state.ResumeTiming();
        object::EquipResCache::Shared().Obtain(*suits[next].Get());
        world.Dress(*sailor, suits[next]->ResID());
        // Goes 0, 1, 0, 1, so each round changes into the other suit.
        next = 1 - next;
    }
}
BENCHMARK(FreshSuits)->Unit(benchmark::kMicrosecond);

void CachedSuits(benchmark::State& state) {
    Wardrobe world;
    const auto sailor = world.Make();
    // Both suits are worn once, which fills the cache. The last one on is kParade, so the first
    // timed change, to kOilskin, is a real one.
    for (int suit : {kOilskin, kParade}) world.DressNow(*sailor, suit);
    int suit = kOilskin;
    for (auto _ : state) {
        world.Dress(*sailor, suit);
        // The sum is 1,043: less 521 it gives 522, and less 522 it gives 521.
        suit = kOilskin + kParade - suit;
    }
    // No frame has run since the last change, so this holds only if a cached suit needs none.
    if (!sailor->Get<object::EquipSlot>()->TryFinishLoading()) state.SkipWithError("it didn't change at once");
}
BENCHMARK(CachedSuits)->Unit(benchmark::kMicrosecond);

/// `meshes`: how many more there are for fifty who wear one suit than for one.
void FiftyInOneSuit(benchmark::State& state) {
    Wardrobe world;
    world.DressNow(*world.Make(), kOilskin);
    // Counted when the first person is already dressed, so what the suit itself needs is left out.
    const std::size_t before = engine::FindObjects<engine::Mesh>().size();
    for (auto _ : state)
        for (int i = 1; i < 50; ++i) world.DressNow(*world.Make(), kOilskin);
    // The loop adds 49 people to the first one. If they share the merged mesh, this number stays
    // small.
    state.counters["meshes"] = static_cast<double>(engine::FindObjects<engine::Mesh>().size() - before);
}
// One round only, since the people of a second would be added to the same count.
BENCHMARK(FiftyInOneSuit)->Unit(benchmark::kMillisecond)->Iterations(1);

// ---- Merging a suit: all of it, and what is left to the main thread ----
// There is no window, so what the graphics processor does isn't in it.

void Merges(benchmark::State& state) {
    // 1 times the whole merge. 0 stops the clock during MergeGeometry, which leaves the
    // constructor and Finish.
    const bool isInline = state.range(0) != 0;
    Wardrobe world;
    const auto sailor = world.Make();
    const auto pieces = Wardrobe::PiecesOf(*sailor);
    const auto bones = object::SceneObjectUtil::CollectBoneNodes(*sailor->GetRootNode()->GetNode());
    const object::EquipMerger first(pieces, bones, object::EquipMerger::eStandard);  // others wear it too
    for (auto _ : state) {
        object::EquipMerger merge(pieces, bones, object::EquipMerger::eStandard);
        if (!isInline) state.PauseTiming();
        merge.MergeGeometry();
        if (!isInline) state.ResumeTiming();
        // Finish makes the node from what MergeGeometry has worked out, so it has to come second.
        engine::Node* merged = merge.Finish();
        state.PauseTiming();
        engine::Destroy(merged);
        world.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(Merges)->Name("MergeInline")->Arg(1)->Unit(benchmark::kMicrosecond);
BENCHMARK(Merges)->Name("MergeOnMainThread")->Arg(0)->Unit(benchmark::kMicrosecond);

}  // namespace
