#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "engine/render/Stage.h"
#include "render/effect/ChainBehaviour.h"
#include "render/effect/CombinedBillBoard.h"
#include "render/effect/CutEffect.h"
#include "render/effect/EffectLODCollect.h"
#include "render/effect/EffectRendererComponent.h"
#include "render/effect/MaterialEx.h"
#include "render/graph/MeshWrapper.h"
#include "render/option/GameObjectOption.h"

namespace render {
namespace {

using engine::Material;
using engine::Node;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

class EffectTest : public engine::Stage {
protected:
    EffectTest() {
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
    }
    ~EffectTest() override { engine::Time::SetClock(nullptr); }
    void Step(double seconds) {
        now += seconds;
        engine::Frame::Run();
    }
    double now = 0;
};

TEST_F(EffectTest, AChainGrowsFromItsSourceAndFacesTheCamera) {
    Node* node = engine::Create<Node>("chain");
    node->SetActive(false);
    auto* chain = node->AddComponent<ChainBehaviour>();
    chain->mMaterial[0] = chain->mMaterial[1] = Paint(engine::kClearPaint, engine::kRed);
    chain->mSubChainNum = 2;
    chain->srcPos = {-1.5f, 0, 0};
    chain->destPos = {1.5f, 0, 0};
    node->SetActive(true);
    Step(0.15);
    EXPECT_EQ(Draw({{-1, 0}, {-0.2f, 0}, {0.2f, 0}, {-1, 0.4f}, {-1, 0.6f}}), "rrkrk");
    Step(0.2);
    EXPECT_EQ(Draw({{1.4f, 0}, {1.6f, 0}}), "rk");

    node->SetActive(false);
    node->SetActive(true);
    Step(0.15);
    EXPECT_EQ(Draw({{-0.2f, 0}, {0.2f, 0}}), "rk") << "it grows anew";
    EXPECT_EQ(node->GetTransform().ChildCount(), 2);
    EXPECT_EQ(node->Clone()->GetTransform().ChildCount(), 2);
    node->layer = 9;
    Step(0.1);
    EXPECT_EQ(node->GetTransform().Child(1)->GetNode().layer, 9) << "as when its object moves to a photo stage";
    engine::DestroyImmediate(&camera->GetNode());
    Step(0.1);
    EXPECT_EQ(logged, "");
}

TEST_F(EffectTest, ManyBillboardsTurnWithOneCamera) {
    engine::Mesh* mesh = engine::Create<engine::Mesh>();
    std::vector<Vector3> corners;
    std::vector<engine::Vector2> numbers;
    for (float number : {0.0f, 1.0f}) {
        for (Vector3 corner : {Vector3{-0.4f, -0.4f, 0}, {-0.4f, 0.4f, 0}, {0.4f, 0.4f, 0}, {0.4f, -0.4f, 0}}) {
            corners.push_back(corner);
            numbers.push_back({number, 0});
        }
    }
    mesh->SetVertices(corners);
    mesh->SetUV(2, numbers);
    mesh->SetTriangles(std::vector{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7});
    engine::MeshRenderer* renderer = AddSquare({5, 5, 5}, Paint("tessark/effect/billboards"));
    renderer->GetNode().GetComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
    renderer->GetNode().AddComponent<CombinedBillBoard>()->m_arrPos = {{-1, 0, -1}, {1, 0, 1}};
    Step(0.1);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {0, 0}, {-0.7f, 0}}), "wwkw");
    camera->GetTransform().SetPosition({-10, 0, 0});
    camera->GetTransform().LookAt({});
    Step(0.1);
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {0, 0}, {-0.7f, 0}}), "wwkw");
}

TEST_F(EffectTest, ACutHidesOneSide) {
    engine::MeshRenderer* square = AddSquare({}, Paint("tessark/effect/cut"));
    auto* cut = square->GetNode().AddComponent<CutEffect>();
    for (auto [reverse, seen] : {std::pair{false, "wkk"}, {true, "kww"}}) {
        cut->a = 0.4f;
        cut->isReverce = reverse;
        Step(0.1);
        EXPECT_EQ(Draw({{-0.25f, 0}, {0.05f, 0}, {0.25f, 0}}), seen);
    }
    engine::Create<Node>("bare")->AddComponent<CutEffect>();
    Step(0.1);
    EXPECT_EQ(logged, "");
}

TEST_F(EffectTest, PartsOfAnEffectDrawInTheirOrder) {
    Material* materials[] = {Paint(engine::kClearPaint), Paint(engine::kClearPaint), Paint(engine::kClearPaint)};
    auto order = [&](std::initializer_list<Material*> parts) {
        Node* node = engine::Create<Node>("effect");
        node->SetActive(false);
        auto* component = node->AddComponent<EffectRendererComponent>();
        for (Material* part : parts) component->RenderList.push_back(AddSquare({}, part));
        component->RenderList.emplace_back();
        node->SetActive(true);
        std::vector<int> queues;
        for (Material* material : materials) queues.push_back(material->RenderQueue() - 3000);
        return queues;
    };
    EXPECT_THAT(order({materials[0], materials[1]}), ElementsAre(2, 1, 0));
    EXPECT_THAT(order({materials[0], materials[1]}), ElementsAre(2, 1, 0)) << "a copy of the effect changes nothing";
    EXPECT_THAT(order({materials[2], materials[2]}), ElementsAre(2, 1, 4)) << "what stands twice moves twice";
}

TEST_F(EffectTest, TheLevelSwitchesPartsOff) {
    Node* root = engine::Create<Node>("effect");
    std::map<std::string, Node*> parts;
    auto add = [&](const char* name, Node* parent) {
        parts[name] = engine::Create<Node>(name);
        parts[name]->GetTransform().SetParent(&parent->GetTransform());
        return parts[name];
    };
    add("pre_eff_inner", add("mod_eff_ring", root));
    add("pre_eff_smoke_lod2", add("body", root));
    add("a_mod_eff", root);
    auto* collector = root->AddComponent<EffectLODCollect>();
    Step(0.1);
    auto shown = [&] {
        std::string names;
        for (const auto& [name, part] : parts)
            if (part->ActiveSelf()) names += name.substr(0, 7) + (name.ends_with("lod2") ? "2 " : " ");
        return names;
    };
    const char *all = "a_mod_e body mod_eff pre_eff pre_eff2 ", *some = "a_mod_e body pre_eff2 ",
               *none = "a_mod_e body ";
    for (auto [level, names] : {std::pair{0, none}, {1, some}, {2, all}, {0, none}, {7, all}, {0, none}}) {
        EffectLODCollect::SetEffectLOD(level);
        EXPECT_EQ(shown(), names) << level;
    }
    root->SetActive(false);
    parts["mod_eff_ring"]->SetActive(true);
    root->SetActive(true);
    EXPECT_EQ(shown(), none) << "when the effect is used again";
    collector->SetIgnoreLod(true);
    EXPECT_EQ(shown(), all);
    engine::DestroyImmediate(root);
    EffectLODCollect::SetEffectLOD(4);
}

TEST_F(EffectTest, AnOptionShowsTheMeshOfAWrapper) {
    const bool wasInited = std::exchange(core::GameConfig::s_bEngineInited, true);
    engine::MeshRenderer* square = AddSquare({}, Paint(engine::kClearPaint));
    auto* option = square->GetNode().AddComponent<GameObjectOption>();
    option->BuildNodes(square->GetTransform());
    option->CompactNodes();
    ScreenQuad quad;
    option->SetWrapperMesh(&quad);
    EXPECT_EQ(option->GetRootMesh(), quad.Mesh());
    EXPECT_FALSE(option->_bPureNode);
    option->SetWrapperMesh(nullptr);
    EXPECT_FALSE(option->GetRootMesh());
    EXPECT_TRUE(option->_bPureNode);
    core::GameConfig::s_bEngineInited = wasInited;
}

// ---- Older descriptions of materials ----

TEST(MaterialExTest, PropertiesAreReadByTheirType) {
    struct {
        const char* type;
        std::vector<float> stored;
        Vector4 value;
    } const cases[] = {{"float", {2}, {2, 2, 2, 2}},
                       {"float2", {1, 2}, {1, 2, 0, 0}},
                       {"range", {0.5f, 0, 1}, {0.5f, 0.5f, 0.5f, 0.5f}},
                       {"Color", {1, 2, 3, 4}, {1, 2, 3, 4}}};
    core::QelmarStream written;
    auto begin = [&](const char* type) {
        written.WriteString(type);
        written.WriteInt(2);
        written.WriteInt(7);
        written.WriteInt(8);
    };
    for (const auto& row : cases) {
        begin(row.type);
        for (float number : row.stored) written.WriteFloat(number);
    }
    for (const char* type : {"float4x4", "unknown", "2D"}) begin(type);
    written.WriteString("picture");
    written.WriteString("float");
    written.WriteInt(1'000'000);

    core::QelmarStream stream(*written.GetMemoryStream());
    for (const auto& row : cases) {
        ShaderPropertyDesc property;
        property.Load(stream);
        EXPECT_EQ(std::get<Vector4>(property.value), row.value) << row.type;
        EXPECT_THAT(property.registers, ElementsAre(7, 8));
    }
    ShaderPropertyDesc matrix, unknown, texture, broken;
    matrix.Load(stream);
    EXPECT_TRUE(std::holds_alternative<engine::Matrix4x4>(matrix.value));
    unknown.Load(stream);
    EXPECT_EQ(unknown.value.index(), 0U);
    texture.Load(stream);
    EXPECT_TRUE(texture.IsTexture());
    EXPECT_THROW(broken.Load(stream), core::OutOfRangeError);
}

TEST(MaterialExTest, FormatsGoIntoTheCode) {
    const ShaderCodeTemplate code("abcdef", {2, 4});
    EXPECT_THAT(code.Segments(), ElementsAre("ab", "cd", "ef"));
    EXPECT_EQ(code.Compose({1, 1}), "ab dxt1 , cd dxt5 , ef");
    EXPECT_EQ(ShaderCodeTemplate("abcdef", {-1, 400}).Compose({1, 1}), "abcdef dxt5 , ");
    core::LogLines log;
    EXPECT_EQ(code.Compose({1, 1, 1}), "");
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("个数不一致")));
}

}  // namespace
}  // namespace render
