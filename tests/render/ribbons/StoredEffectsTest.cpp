#include "render/ribbons/ChainBehaviour.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/TrailBehaviour.h"
#include "resource/components/EffectConstructors.h"
#include "resource/components/Types.h"
#include "resource/template/Templates.h"

namespace render {
namespace {

using engine::Vector2;
using testing::ElementsAre;

class StoredEffectsTest : public resource::TemplateFixture {
protected:
    StoredEffectsTest() { resource::RegisterComponentTypes(); }

    /// Stored in a template, and made of it.
    template <class T>
    T* Make(resource::BehaviourDescConstructor& effect) {
        effect.description.behaviourType = &engine::TypeOf<T>();
        effect.description.name = "effect";
        resource::TemplateWriter writer;
        writer.AddComponent(writer.AddNode({.name = "node"}), effect);
        templates_.push_back(resource::LoadTemplate(writer.Write(), {paint_}));
        engine::Node* node = resource::ToNode(templates_.back()->CreateInstance());
        return node ? node->GetComponent<T>() : nullptr;
    }

    engine::Handle<engine::Material> material_ = engine::Create<engine::Material>();
    resource::ResourcePtr paint_ = resource::Given(12, resource::ResType::eMaterial, material_);
    std::vector<std::shared_ptr<resource::TemplateResource>> templates_;
};

TEST_F(StoredEffectsTest, TemplatesFillAllThatTheyKnow) {
    resource::SmokeTrailBehaviourConstructor smoke;
    smoke.materialId = 12;
    smoke.alphaKeys = {{0.5f, 0.25f}};
    smoke.width.keys.resize(1);
    smoke.width.keys[0].value = 3;
    const auto* madeSmoke = Make<SmokeTrailBehaviour>(smoke);
    ASSERT_TRUE(madeSmoke);
    EXPECT_TRUE(madeSmoke->IsShown());
    EXPECT_EQ(madeSmoke->colors->Evaluate(0.5f).a, 0.25f);
    EXPECT_EQ(madeSmoke->width->Evaluate(0), 3);

    resource::LightingBoltBehaviourConstructor bolt;
    bolt.materialId = 12;
    bolt.segementNum = {4, 6};
    bolt.randomWidth = {{1, 2}};
    bolt.height = bolt.randomY = bolt.randomXZ = {0.5f};
    const auto* madeBolt = Make<LightingBoltBehaviour>(bolt);
    ASSERT_TRUE(madeBolt);
    EXPECT_THAT(madeBolt->segementNum, ElementsAre(4, 6));
    EXPECT_THAT(madeBolt->randomWidth, ElementsAre(Vector2{1, 2}));

    resource::LinkTargetBehaviourConstructor link;
    link.materialId = 12;
    link.randomHeight = {{3, 4}};
    const auto* madeLink = Make<LinkTargetBehaviour>(link);
    ASSERT_TRUE(madeLink);
    EXPECT_THAT(madeLink->randomHeight, ElementsAre(Vector2{3, 4}));

    resource::ChainBehaviourConstructor chain;
    chain.width = 2;
    chain.materialIds = {12, 12};
    const auto* madeChain = Make<ChainBehaviour>(chain);
    ASSERT_TRUE(madeChain);
    EXPECT_EQ(madeChain->GetTransform().ChildCount(), 2);
    EXPECT_THAT(log_.Take(), testing::IsEmpty());
}

}  // namespace
}  // namespace render
