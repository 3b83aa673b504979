/*
 * Checks effect components on drawn squares, and the reading of stored material descriptions
 * without any scene. The fixture replaces the engine's clock with a number of its own, so time
 * moves when a test calls Step and at no other moment. Components that read their fields on waking
 * are filled while their node is inactive. The material tests write a stream by hand and load it
 * back in the same order.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "engine/render/Stage.h"
#include "render/effect/CutEffect.h"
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
        // The clock reads a member of this fixture, so the destructor has to take it away before
        // the object ends. The frame that follows makes time 0 the starting point of the first
        // Step.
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

TEST_F(EffectTest, ACutHidesOneSide) {
    engine::MeshRenderer* square = AddSquare({}, Paint("tessark/effect/cut"));
    auto* cut = square->GetNode().AddComponent<CutEffect>();
    for (auto [reverse, seen] : {std::pair{false, "wkk"}, {true, "kww"}}) {
        cut->a = 0.4f;
        cut->isReverce = reverse;
        Step(0.1);
        // The point at 0.05 changes along with the one at 0.25, so both directions cut at the same
        // place, somewhere between -0.25 and 0.05.
        EXPECT_EQ(Draw({{-0.25f, 0}, {0.05f, 0}, {0.25f, 0}}), seen);
    }
    engine::Create<Node>("bare")->AddComponent<CutEffect>();
    Step(0.1);
    // A node without a renderer gives the component nothing to cut, and that must pass without a
    // message.
    EXPECT_EQ(logged, "");
}

TEST_F(EffectTest, PartsOfAnEffectDrawInTheirOrder) {
    Material* materials[] = {Paint(engine::kClearPaint), Paint(engine::kClearPaint), Paint(engine::kClearPaint)};
    auto order = [&](std::initializer_list<Material*> parts) {
        Node* node = engine::Create<Node>("effect");
        // Inactive until its list is complete, so the component wakes with all its parts. The
        // empty entry at the end of the list has to be passed over.
        node->SetActive(false);
        auto* component = node->AddComponent<EffectRendererComponent>();
        for (Material* part : parts) component->RenderList.push_back(AddSquare({}, part));
        component->RenderList.emplace_back();
        node->SetActive(true);
        std::vector<int> queues;
        for (Material* material : materials) queues.push_back(material->RenderQueue() - 3000);
        return queues;
    };
    // Earlier parts get the higher queue and so are drawn later: 3002 for the first and 3001 for
    // the second. The third material is in no list yet and keeps 3000.
    EXPECT_THAT(order({materials[0], materials[1]}), ElementsAre(2, 1, 0));
    EXPECT_THAT(order({materials[0], materials[1]}), ElementsAre(2, 1, 0)) << "a copy of the effect changes nothing";
    EXPECT_THAT(order({materials[2], materials[2]}), ElementsAre(2, 1, 4)) << "what stands twice moves twice";
}

TEST_F(EffectTest, AnOptionShowsTheMeshOfAWrapper) {
    // The flag is static and outlives this test, so its old value is put back at the end.
    const bool wasInited = std::exchange(core::GameConfig::s_bEngineInited, true);
    engine::MeshRenderer* square = AddSquare({}, Paint(engine::kClearPaint));
    auto* option = square->GetNode().AddComponent<GameObjectOption>();
    option->BuildNodes(square->GetTransform());
    option->CompactNodes();
    ScreenQuad quad;
    option->SetWrapperMesh(&quad);
    EXPECT_EQ(option->GetRootMesh(), quad.Mesh());
    EXPECT_FALSE(option->IsPureNode());
    // Taking the wrapper away makes the option forget the mesh, which also has to happen before
    // the local quad is destroyed.
    option->SetWrapperMesh(nullptr);
    EXPECT_FALSE(option->GetRootMesh());
    EXPECT_TRUE(option->IsPureNode());
    core::GameConfig::s_bEngineInited = wasInited;
}

// ---- Older descriptions of materials ----

TEST(MaterialExTest, PropertiesAreReadByTheirType) {
    // A single float fills all four numbers, while a float2 is filled up with zeros. Of the three
    // numbers stored for a range, the first alone becomes the value.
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
    // None of these is followed by floats. Since the properties lie end to end in one stream, a
    // Load that took too much or too little would spoil the ones after it.
    for (const char* type : {"float4x4", "unknown", "2D"}) begin(type);
    written.WriteString("picture");
    written.WriteString("float");
    // Announces a million registers with nothing behind them; Load has to throw when the stream
    // ends.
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
    EXPECT_EQ(ToShaderPropertyKind(11), ShaderPropertyKind::eRGBAlphaTex);
    EXPECT_EQ(ToShaderPropertyKind(5), ShaderPropertyKind::eUndefined);
}

TEST(MaterialExTest, FormatsGoIntoTheCode) {
    const ShaderCodeTemplate code("abcdef", {2, 4});
    EXPECT_THAT(code.Segments(), ElementsAre("ab", "cd", "ef"));
    // The same number 1 gives dxt1 at the first position and dxt5 at the second.
    EXPECT_EQ(code.Compose({1, 1}), "ab dxt1 , cd dxt5 , ef");
    // The position -1 is dropped together with its format, and 400 is drawn back to the end of the
    // text. The second format still counts as the second, hence dxt5.
    EXPECT_EQ(ShaderCodeTemplate("abcdef", {-1, 400}).Compose({1, 1}), "abcdef dxt5 , ");
    core::LogLines log;
    // Three formats for two positions give an empty text and a message.
    EXPECT_EQ(code.Compose({1, 1, 1}), "");
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("个数不一致")));
}

}  // namespace
}  // namespace render
