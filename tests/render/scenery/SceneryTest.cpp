/*
 * Checks small scene components by running frames and reading the materials, rotations or emission
 * rates they leave behind. The fixture supplies a clock that stands still until a test moves it,
 * marks the engine as started, and clears the scene afterwards. AddNode and AddMesh build the
 * objects; most changes are followed by a frame, in which the components act, before the result is
 * read.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "engine/graphics/Material.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "render/scenery/IgnoreRotation.h"
#include "render/scenery/PlayerEffectControl.h"
#include "render/scenery/SceneLights.h"

namespace render {
namespace {

namespace Frame = engine::Frame;
using engine::Material;
using engine::MeshRenderer;
using engine::Node;
using engine::Shader;
using engine::Vector4;

class SceneryTest : public testing::Test {
protected:
    SceneryTest() {
        core::GameConfig::s_bEngineInited = true;
        engine::Time::SetClock([this] { return now; });
        Frame::Run();
    }
    ~SceneryTest() override {
        // The scene is cleared while the clock is still there. The clock and the flag are shared
        // by the whole process and mustn't reach the next test.
        Frame::Clear();
        engine::Time::SetClock(nullptr);
        core::GameConfig::s_bEngineInited = false;
    }
    static Node& AddNode(std::string name, Node* parent = nullptr) {
        Node* node = engine::Create<Node>(std::move(name));
        if (parent) node->GetTransform().SetParent(&parent->GetTransform());
        return *node;
    }
    static MeshRenderer* AddMesh(Node& node, const char* shader) {
        auto* renderer = node.AddComponent<MeshRenderer>();
        renderer->SetSharedMaterial(engine::Create<Material>(Shader::Find(shader)));
        return renderer;
    }

    double now = 0;
};

TEST_F(SceneryTest, SceneryIsLitByTheLightNearby) {
    MeshRenderer* wall = AddMesh(AddNode("wall"), "Mobile/Diffuse");
    // Kept to see that the wall gets back this same object, not an equal one, when the checker
    // goes.
    Material* before = wall->SharedMaterial();
    before->SetMainColor({0.5f, 0, 0, 1});
    auto* checker = wall->GetNode().AddComponent<SceneLightChecker>();
    auto* lamp = AddNode("lamp").AddComponent<SceneLightInfo>();
    lamp->GetTransform().SetPosition({1, 2, 3});
    lamp->LightIntensity = 0.5f;
    Frame::Run();
    EXPECT_EQ(wall->SharedMaterial()->GetShader()->name, "Hidden/scene_light/sl_diffuse");
    EXPECT_EQ(wall->SharedMaterial()->MainColor().r, 0.5f);
    EXPECT_EQ(wall->SharedMaterial()->GetVector("_centerPos"), Vector4()) << "a light without a range";

    lamp->LightRange = 10;
    // Two frames make the result independent of whether the lamp or the wall is updated first. The
    // position goes into the first three numbers and the range into the fourth; the intensity 0.5
    // becomes the alpha of the mask colour.
    Frame::Run();
    Frame::Run();
    EXPECT_EQ(wall->SharedMaterial()->GetVector("_centerPos"), (Vector4{1, 2, 3, 10}));
    EXPECT_EQ(wall->SharedMaterial()->GetVector("_maskColor"), (Vector4{1, 1, 1, 0.5f}));
    // A range of 0 leaves an unlit wall dark, but it doesn't undo a lit one; disabling the lamp
    // does.
    lamp->LightRange = 0;
    Frame::Run();
    Frame::Run();
    EXPECT_EQ(wall->SharedMaterial()->GetVector("_centerPos").w, 10) << "it stays as it was";
    lamp->SetEnabled(false);
    Frame::Run();
    EXPECT_EQ(wall->SharedMaterial()->GetVector("_centerPos"), Vector4());
    engine::DestroyImmediate(checker);
    EXPECT_EQ(wall->SharedMaterial(), before);
}

TEST_F(SceneryTest, MergedSceneryKeepsItsColours) {
    MeshRenderer* merged = AddMesh(AddNode("merged"), "Mobile/Diffuse");
    auto* colors = merged->GetNode().AddComponent<SceneCombinedObjectColorSet>();
    colors->m_arrColor = {{1, 0, 0, 1}, {0, 1, 0, 1}};
    Frame::Run();
    EXPECT_FALSE(merged->SharedMaterial()->Contains("_ArrColor"));
    colors->m_nShaderType = 2;
    colors->Apply();
    EXPECT_EQ(merged->SharedMaterial()->GetVectorArray("_ArrColor").size(), 2u);
}

TEST_F(SceneryTest, AnOutfitChangesItsColoursTwiceARound) {
    MeshRenderer* coat = AddMesh(AddNode("coat"), "Mobile/Diffuse");
    auto* control = coat->GetNode().AddComponent<PlayerEffectControl>();
    // Four is more than the three colours given, and the number falls back to 2.
    control->SetColors(4, {1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1});
    EXPECT_EQ(control->nColorNumber, 2);
    control->SetColors(3, {1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1});
    control->fSpeed = 2;
    std::string seen;
    // A quarter is exact in binary, so the loop runs four times, at 0, 0.25, 0.5 and 0.75, and the
    // fourth frame is back at the first colour.
    for (; now < 1; now += 0.25) {
        Frame::Run();
        const engine::Color color = coat->SharedMaterial()->GetColor("_Color1");
        seen += color.r == 1 ? 'r' : color.g == 1 ? 'g' : 'b';
    }
    EXPECT_EQ(seen, "rgbr");
}

TEST_F(SceneryTest, AnUprightNodeStaysSo) {
    Node& ship = AddNode("ship");
    auto* flag = AddNode("flag", &ship).AddComponent<IgnoreRotation>();
    ship.GetTransform().SetEulerAngles({10, 20, 30});
    // The child would turn with its parent; after the frame its world rotation must be none again.
    Frame::Run();
    EXPECT_LT(Angle(flag->GetTransform().Rotation(), {}), 0.1f);
}

TEST_F(SceneryTest, WeatherSetsARateThatIsConstant) {
    auto* rain = AddNode("rain").AddComponent<engine::ParticleSystem>();
    EXPECT_TRUE(ParticleSystemProxy::SetROTConst(rain, 110));
    EXPECT_EQ(rain->emission.rateOverTime.constantMax, 110);
    // Refused are 110.5 just after 110, a missing system, and a rate that follows a curve.
    EXPECT_FALSE(ParticleSystemProxy::SetROTConst(rain, 110.5f));
    EXPECT_FALSE(ParticleSystemProxy::SetROTConst(nullptr, 1));
    rain->emission.rateOverTime.mode = engine::CurveValue::OneCurve;
    EXPECT_FALSE(ParticleSystemProxy::SetROTConst(rain, 1));
}

}  // namespace
}  // namespace render
