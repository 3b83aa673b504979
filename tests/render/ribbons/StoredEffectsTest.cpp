/*
 * Writes effect descriptions into a template, loads it back and checks the fields of the component
 * that comes out. Make does the whole round trip for one description and sets T as the class to
 * create, so a description can also be paired with a class it doesn't belong to. Material 12 is
 * the one resource handed to the loader; other numbers count as missing.
 */
#include "render/billboards/BillBoardBehaviour.h"
#include "render/billboards/BillBoardConstructor.h"
#include "render/billboards/Types.h"
#include "render/ribbons/ChainBehaviour.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/RibbonConstructors.h"
#include "render/ribbons/TrailBehaviour.h"
#include "render/ribbons/Types.h"
#include "resource/template/Templates.h"

namespace render {
namespace {

using engine::Vector2;
using testing::ElementsAre;

class StoredEffectsTest : public resource::TemplateFixture {
protected:
    StoredEffectsTest() { RegisterRibbonTypes(); }

    /// Stored in a template, and made of it.
    template <class T>
    T* Make(resource::BehaviourDescConstructor& effect) {
        effect.description.behaviourType = &engine::TypeOf<T>();
        effect.description.name = "effect";
        resource::TemplateWriter writer;
        writer.AddComponent(writer.AddNode({.name = "node"}), effect);
        // The template is kept until the test ends, since the returned component belongs to an
        // instance of it.
        templates_.push_back(resource::LoadTemplate(writer.Write(), {paint_}));
        engine::Node* node = resource::ToNode(templates_.back()->CreateInstance());
        return node ? node->GetComponent<T>() : nullptr;
    }

    engine::Handle<engine::Material> material_ = engine::Create<engine::Material>();
    // Made from material_, which must therefore be declared before it.
    resource::ResourcePtr paint_ = resource::Given(12, resource::ResType::eMaterial, material_);
    std::vector<std::shared_ptr<resource::TemplateResource>> templates_;
};

TEST_F(StoredEffectsTest, TemplatesFillAllThatTheyKnow) {
    SmokeTrailBehaviourConstructor smoke;
    smoke.materialId = 12;
    smoke.alphaKeys = {{0.5f, 0.25f}};
    // A single key is enough for a curve: its value 3 is what the width gives at 0.
    smoke.width.keys.resize(1);
    smoke.width.keys[0].value = 3;
    const auto* madeSmoke = Make<SmokeTrailBehaviour>(smoke);
    ASSERT_TRUE(madeSmoke);
    EXPECT_TRUE(madeSmoke->IsShown());
    EXPECT_EQ(madeSmoke->colors->Evaluate(0.5f).a, 0.25f);
    EXPECT_EQ(madeSmoke->width->Evaluate(0), 3);

    LightingBoltBehaviourConstructor bolt;
    // Material 99 isn't among the loader's resources: the bolt gets one with the plain trail
    // shader, and the log gets one line.
    bolt.materialId = 99;
    bolt.segementNum = {4, 6};
    bolt.randomWidth = {{1, 2}};
    bolt.height = bolt.randomY = bolt.randomXZ = {0.5f};
    const auto* madeBolt = Make<LightingBoltBehaviour>(bolt);
    ASSERT_TRUE(madeBolt);
    EXPECT_EQ(madeBolt->material->GetShader()->name, "tessark/other/trail_add");
    EXPECT_THAT(log_.Take(), ElementsAre("Fail to get related resource :99"));
    EXPECT_THAT(madeBolt->segementNum, ElementsAre(4, 6));
    EXPECT_THAT(madeBolt->randomXZ, ElementsAre(0.5f));
    EXPECT_THAT(madeBolt->randomWidth, ElementsAre(Vector2{1, 2}));

    LinkTargetBehaviourConstructor link;
    link.materialId = 12;
    link.randomHeight = {{3, 4}};
    const auto* madeLink = Make<LinkTargetBehaviour>(link);
    ASSERT_TRUE(madeLink);
    EXPECT_THAT(madeLink->randomHeight, ElementsAre(Vector2{3, 4}));

    ChainBehaviourConstructor chain;
    chain.width = 2;
    chain.materialIds = {12, 12};
    const auto* madeChain = Make<ChainBehaviour>(chain);
    ASSERT_TRUE(madeChain);
    EXPECT_EQ(madeChain->GetTransform().ChildCount(), 2);
    // Twelve times the number 12: the chain takes ten sub-chains at most.
    chain.materialIds.assign(12, 12);
    EXPECT_EQ(Make<ChainBehaviour>(chain)->mSubChainNum, 10);
    EXPECT_TRUE(Make<ChainBehaviour>(link)) << "of another class: it stays as it is";
    EXPECT_THAT(log_.Take(), testing::IsEmpty());
}

TEST_F(StoredEffectsTest, BillboardsKnowTheirAxis) {
    RegisterBillboardTypes();
    BillBoardBehaviourConstructor billboard;
    billboard.rotAxis = 3;
    EXPECT_EQ(static_cast<int>(Make<BillBoardBehaviour>(billboard)->m_uRotAxis), 3);
    // Axis 3 is accepted, while 0 makes the loading throw rather than give a billboard with a
    // wrong axis.
    billboard.rotAxis = 0;
    EXPECT_ANY_THROW(Make<BillBoardBehaviour>(billboard));
}

}  // namespace
}  // namespace render
