/*
 * Builds component records as raw bytes, or writes live trees with TreeWriter, loads them as
 * templates and checks the components that come out. Small classes registered here receive the
 * values: the records name classes and fields by the strings given in their ENGINE_DEFINE. A
 * hand-made record goes through Block, which frames it, OneComponent, which puts it into a
 * template with one node, and Make, which loads and instantiates it. Materials and atlases are
 * referred to by number and come from the list given to the loader. The last tests feed clashing
 * and damaged records, which may fail but mustn't spoil later loads.
 */
#include "core/objects/UIDataObject.h"
#include "engine/graphics/Primitives.h"
#include "engine/motion/Animation.h"
#include "engine/objects/Kinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/SceneConstructors.h"
#include "resource/components/SkeletalConstructors.h"
#include "resource/components/TreeWriter.h"
#include "resource/components/Types.h"
#include "resource/components/UILoaders.h"
#include "resource/kinds/MaterialLoader.h"
#include "resource/kinds/TextureLoader.h"
#include "resource/template/Templates.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using core::CameraLayer;
using engine::Handle;
using engine::Node;
using engine::Vector2;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A data object that isn't a component: it belongs to the field that holds it, so each instance of
// a template needs its own. Its list of the same class lets the tests nest data in data, and its
// target checks that links from such data into the tree are followed too.
class Anchor : public core::UIDataObject {
    ENGINE_TYPE(Anchor);

public:
    float part = 0;
    Handle<engine::Transform> target;
    std::vector<std::shared_ptr<Anchor>> more;
};
ENGINE_DEFINE(Anchor, core::UIDataObject, "Test.Anchor") {
    type.Stored("part", &Anchor::part).Stored("target", &Anchor::target).Stored("more", &Anchor::more);
}

class UIAtlas : public engine::Component {
    ENGINE_TYPE(UIAtlas);

public:
    float mPixelSize = 0;
    std::vector<std::shared_ptr<Anchor>> mSprites;  // any data object will do
    Handle<engine::Material> material;
};
ENGINE_DEFINE(UIAtlas, engine::Component, "Tessark.CommonSystem.UICommon.UI.UIAtlas") {
    type.Stored("mPixelSize", &UIAtlas::mPixelSize)
        .Stored("mSprites", &UIAtlas::mSprites)
        .Stored("material", &UIAtlas::material);
}
class UIFont : public engine::Component, public StoredFont {
    ENGINE_TYPE(UIFont);

public:
    bool ReadFont(core::QelmarStream& stream, const RelatedResources& resources) override {
        number = stream.ReadInt();
        return resources.contains(9);
    }
    int number = 0;
};
ENGINE_DEFINE(UIFont, engine::Component, "Tessark.CommonSystem.UICommon.UI.UIFont") {}

/// One field of each kind.
class Panel : public engine::Component {
    ENGINE_TYPE(Panel);

public:
    int depth = 0;
    double speed = 0;
    bool isOpen = false;
    std::string title;
    engine::Color color;
    std::vector<std::string> lines;
    // Starts with an element so that a stored empty list can be told from one that wasn't read:
    // loading it must take the 9 away.
    std::vector<float> steps{9};
    Handle<Panel> next;
    Handle<Node> home;
    std::vector<Handle<engine::Component>> parts;
    std::vector<Handle<Panel>> panels;
    std::shared_ptr<Anchor> left;
    std::vector<std::shared_ptr<Anchor>> anchors;
    Handle<engine::Material> material;
    Handle<UIAtlas> atlas;
};
ENGINE_DEFINE(Panel, engine::Component, "Test.Panel") {
    type.Stored("depth", &Panel::depth)
        .Stored("speed", &Panel::speed)
        .Stored("isOpen", &Panel::isOpen)
        .Stored("title", &Panel::title)
        .Stored("color", &Panel::color)
        .Stored("lines", &Panel::lines)
        .Stored("steps", &Panel::steps)
        .Stored("next", &Panel::next)
        .Stored("home", &Panel::home)
        .Stored("parts", &Panel::parts)
        .Stored("panels", &Panel::panels)
        .Stored("left", &Panel::left)
        .Stored("anchors", &Panel::anchors)
        .Stored("material", &Panel::material)
        .Stored("atlas", &Panel::atlas);
}

// Adds nothing to Panel; it serves as an element of a list of Panels whose class name can be made
// unknown on its own.
class Drawer : public Panel {
    ENGINE_TYPE(Drawer);
};
ENGINE_DEFINE(Drawer, Panel, "Test.Drawer") {}

class ComponentsTest : public TemplateFixture {
protected:
    ComponentsTest() {
        RegisterComponentTypes();
        engine::TypeOf<Panel>();
        engine::TypeOf<Anchor>();
        material_->name = "wood";
    }

    /// A template of one node with one component, as a file has it.
    static core::Bytes OneComponent(const core::Bytes& record) {
        // The record stands between a fixed head, which names the node root, and the closing
        // numbers 599 and 499. Several blocks can be joined and passed as one record, as they
        // follow one another on the same node.
        return Int(16) + Int(6) + Int(404) + Int(1) + Int(0) + Int(1) + Int(0) + Text("root") + data::Bytes({1}) +
               core::Bytes(36) + Int(static_cast<std::uint32_t>(-1)) + Int(405) + Int(0) + record + Int(599) + Int(499);
    }
    static core::Bytes Block(int token, const core::Bytes& block) {
        // Three ints of four bytes come before the content: the token, the component's number,
        // here always 5, and the length in bytes. A field that refers to 5 therefore means the
        // component itself, and two blocks on one node have the same number.
        return Int(static_cast<std::uint32_t>(token)) + Int(5) + Int(static_cast<std::uint32_t>(block.size())) + block;
    }
    /// An instance of it; null where it can't be loaded.
    Node* Make(const core::Bytes& bytes) {
        // The resource is kept in the list, so a test can make further instances from
        // resources_.back(). Number 12 is the material and 30 the atlas node; other numbers are
        // unknown to the loader.
        resources_.push_back(LoadTemplate(bytes, {wood_, Given(30, ResType::eUIAtlas, atlas_)}));
        return ToNode(resources_.back()->CreateInstance());
    }

    Handle<engine::Material> material_ = engine::Create<engine::Material>();
    ResourcePtr wood_ = Given(12, ResType::eMaterial, material_);
    Handle<Node> atlas_ = engine::Create<Node>("atlas");
    std::vector<std::shared_ptr<TemplateResource>> resources_;
};

TEST_F(ComponentsTest, LiveTreesComeBack) {
    Node* root = engine::Create<Node>("window");
    auto addNode = [&](const char* name, Node* parent) {
        Node* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(&parent->GetTransform(), false);
        return node;
    };
    Node* button = addNode("button", root);
    auto* first = root->AddComponent<Panel>();
    auto* second = button->AddComponent<Panel>();
    first->depth = -3;
    first->speed = 0.1;
    first->isOpen = true;
    first->title = "标题";
    first->color = {1, 0.5f, 0, 1};
    first->lines = {"a", "b"};
    first->steps.clear();
    first->next = second;
    first->home = button;
    first->parts = {second, nullptr, &button->GetTransform()};
    first->left = std::make_shared<Anchor>();
    first->left->target = &button->GetTransform();
    first->anchors = {std::make_shared<Anchor>(), std::make_shared<Anchor>()};
    first->anchors[1]->part = 0.25f;
    first->anchors[1]->more = {std::make_shared<Anchor>()};
    first->material = material_;
    second->SetEnabled(false);

    Node* man = addNode("man", root);
    Node* hip = addNode("bip001", man);
    Node* arm = addNode("arm", hip);
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->name = "skin";
    mesh->SetVertices(std::vector<engine::Vector3>(3));
    auto* skin = man->AddComponent<engine::SkinnedMeshRenderer>();
    skin->SetSharedMesh(mesh);
    skin->SetSharedMaterial(material_);
    skin->SetBones({&hip->GetTransform(), &arm->GetTransform()});
    skin->rootBone = &arm->GetTransform();
    man->AddComponent<engine::Camera>()->fieldOfView = 33;
    auto* system = button->AddComponent<engine::ParticleSystem>();
    system->main.startSpeed = 7;
    system->emission.bursts.resize(2);
    system->GetRenderer().renderMode = ParticleSystemData::kMeshes;
    system->GetRenderer().mesh = mesh;

    // The function gives the number of an asset: 12 for the material, -1 for the mesh, which isn't
    // in the resource list and therefore has to travel inside the template.
    Node* copy = Make(
        TreeWriter::Write(*root, [&](const engine::Object& asset) { return &asset == material_.Get() ? 12 : -1; }));
    ASSERT_TRUE(copy) << testing::PrintToString(log_.Take());
    // From here on a handle that still led to the original tree would be empty, so the checks
    // below can't pass by looking at the old objects.
    engine::DestroyImmediate(root);
    auto* panel = copy->GetComponent<Panel>();
    engine::Transform* copiedButton = copy->GetTransform().Find("button");
    ASSERT_TRUE(panel && copiedButton);
    EXPECT_EQ(panel->depth, -3);
    EXPECT_EQ(panel->speed, 0.1);
    EXPECT_TRUE(panel->isOpen);
    EXPECT_EQ(panel->title, "标题");
    EXPECT_EQ(panel->color, (engine::Color{1, 0.5f, 0, 1}));
    EXPECT_THAT(panel->lines, ElementsAre("a", "b"));
    EXPECT_THAT(panel->steps, IsEmpty());
    EXPECT_EQ(panel->next, copiedButton->GetNode().GetComponent<Panel>());
    EXPECT_FALSE(panel->next->IsEnabled());
    EXPECT_EQ(panel->home, &copiedButton->GetNode());
    EXPECT_THAT(panel->parts, ElementsAre(panel->next, nullptr, copiedButton));
    EXPECT_EQ(panel->left->target, copiedButton);
    ASSERT_EQ(panel->anchors.size(), 2u);
    EXPECT_EQ(panel->anchors[1]->part, 0.25f);
    EXPECT_EQ(panel->anchors[1]->more.size(), 1u);
    EXPECT_EQ(panel->material, material_);
    // A second instance of the same template must have its own data object and its own links;
    // sharing them would let one window change another.
    auto* other = ToNode(resources_.back()->CreateInstance())->GetComponent<Panel>();
    EXPECT_NE(other->left, panel->left);
    EXPECT_NE(other->next, panel->next);

    engine::Transform* copiedMan = copy->GetTransform().Find("man");
    auto* renderer = copiedMan->GetNode().GetComponent<engine::SkinnedMeshRenderer>();
    EXPECT_EQ(renderer->SharedMesh()->name, "skin");
    EXPECT_EQ(renderer->rootBone, copiedMan->Find("bip001/arm"));
    EXPECT_EQ(renderer->Bones().size(), 2u);
    EXPECT_EQ(copiedMan->GetNode().GetComponent<engine::Camera>()->fieldOfView, 33);
    auto* particles = copiedButton->GetNode().GetComponent<engine::ParticleSystem>();
    EXPECT_EQ(particles->main.startSpeed.constantMax, 7);
    EXPECT_EQ(particles->emission.bursts.size(), 2u);
    // The skin and the particles used one mesh, and it comes back as one object, not as two equal
    // ones.
    EXPECT_EQ(particles->GetRenderer().mesh, renderer->SharedMesh());
    EXPECT_TRUE(particles->IsPlaying());
}

TEST_F(ComponentsTest, AnUnknownClassLeavesItsPlaceInListsEmpty) {
    Node* root = engine::Create<Node>("window");
    auto* panel = root->AddComponent<Panel>();
    panel->panels = {root->AddComponent<Drawer>(), panel};
    panel->next = panel->panels[0];
    panel->left = std::make_shared<Anchor>();
    core::Bytes bytes = TreeWriter::Write(*root, [](const engine::Object&) { return -1; });
    // Changes the first letter of the class name inside the bytes, so Test.Drawer becomes
    // Best.Drawer. The length stays the same, so the sizes and places around it still hold.
    for (std::string_view name : {"Test.Drawer", "Test.Anchor"}) std::ranges::search(bytes, name).front() = 'B';

    ASSERT_TRUE(Make(bytes));
    panel = ToNode(resources_.back()->CreateInstance())->GetComponent<Panel>();
    // In the list the lost Drawer leaves an empty first place, so the Panel stays second; a single
    // field is just empty.
    EXPECT_THAT(panel->panels, ElementsAre(nullptr, panel));
    EXPECT_FALSE(panel->next);
    EXPECT_FALSE(panel->left);
    EXPECT_THAT(log_.Take(), UnorderedElementsAre("Best.Drawer script missing", "Best.Anchor script missing"))
        << "once, whatever fields and copies they have";
}

TEST_F(ComponentsTest, ScriptsGetTheirFieldsFromAFile) {
    static const engine::Type& mood = engine::Type::AddEnum("Test.Mood", {{"Sad", 4}, {"Glad", 8}});
    ASSERT_TRUE(&mood);
    atlas_->AddComponent<UIAtlas>();
    // The count is given apart from the fields, so that a record can announce a negative number of
    // them, as one below does.
    auto script = [](int count, const core::Bytes& fields) {
        return OneComponent(Block(560, Text("Test.Panel") + Text("panel") + data::Bytes({1}) +
                                           Int(static_cast<std::uint32_t>(count)) + fields));
    };
    // Each field is its name, a number for its kind and then the value. For depth the name Glad is
    // looked up and gives 8, although the number stored beside it is 0. The list parts holds 5,
    // the panel itself, then -1, which leaves an empty place, then 77, which is dropped and
    // reported: three entries give two. The two shorts of steps become the floats that the field
    // holds.
    Node* copy = Make(script(6, Text("depth") + Int(539) + Text("Test.Mood") + Text("Glad") + Int(0) +  //
                                    Text("atlas") + Int(609) + Int(30) +                                //
                                    Text("home") + Int(606) + Int(1) +                                  //
                                    Text("parts") + Int(605) + Int(606) + Int(3) + Text("") +           //
                                    Int(5) + Int(static_cast<std::uint32_t>(-1)) + Int(77) +            //
                                    Text("anchors") + Int(605) + Int(611) + Int(1) + Text("Test.Anchor") +
                                    Text("Test.Anchor") + Int(1) + Text("part") + Int(523) + Floats({0.5f}) +
                                    Text("steps") + Int(605) + Int(521) + Int(2) + Short(3) + Short(4)));
    ASSERT_TRUE(copy) << testing::PrintToString(log_.Take());
    auto* panel = copy->GetComponent<Panel>();
    EXPECT_EQ(copy->name, "panel");
    EXPECT_EQ(panel->depth, 8);
    EXPECT_EQ(panel->atlas, atlas_->GetComponent<UIAtlas>());
    EXPECT_EQ(panel->home, copy);
    EXPECT_THAT(panel->parts, ElementsAre(panel, nullptr)) << "77 is nobody";
    EXPECT_EQ(panel->anchors.at(0)->part, 0.5f);
    EXPECT_THAT(panel->steps, ElementsAre(3, 4));
    EXPECT_THAT(log_.Take(), ElementsAre("panel中parts引用了外部UI实例id（77)"));
    EXPECT_TRUE(Make(script(-1, {})));
    // This enumeration isn't registered, so the stored number 2 is used in place of the name.
    copy = Make(script(1, Text("depth") + Int(539) + Text("Engine.FontStyle") + Text("Italic") + Int(2)));
    ASSERT_TRUE(copy) << "the engine's own enumerations have no names here";
    EXPECT_EQ(copy->GetComponent<Panel>()->depth, 2);

    EXPECT_TRUE(Make(script(1, Text("width") + Int(522) + Int(1)))) << "one unknown value doesn't cost the window";
    EXPECT_THAT(log_.Take(), ElementsAre("脚本Test.Panel不存在属性 width"));

    // Unlike an unknown name, these cost the whole window: a kind that isn't accepted for a field,
    // at the top, in a list or within a data object, and a resource number the loader wasn't
    // given.
    const struct {
        core::Bytes fields;
        const char* message;
    } bad[] = {
        {Text("depth") + Int(520) + Int(1), "读取UI脚本Test.Panel时遭遇未知的Token520 域 depth"},
        {Text("lines") + Int(605) + Int(520) + Int(1) + Int(0), "读取UI脚本panel时遭遇未知的Token605 域 lines"},
        {Text("left") + Int(611) + Text("Test.Anchor") + Int(1) + Text("part") + Int(607) + Int(1),
         "读取UI脚本数据集Test.Anchor时遭遇未知的Token607 域 part"},
        {Text("material") + Int(608) + Int(99),
         "perfab has 99 resource but missing in resourcerelationship csv -->scriptName(panel)"},
    };
    for (const auto& each : bad) {
        EXPECT_FALSE(Make(script(1, each.fields)));
        EXPECT_THAT(log_.Take(), Contains(each.message));
    }
}

/// What stands at the beginning of every particle system, up to its shape.
core::Bytes ParticleHead() {
    auto constant = [](float value) { return Short(0) + Floats({value}); };
    // At 1 the curve has the value of its last key, 3, and the factor 2 makes it 6, which the test
    // expects of the lifetime.
    const core::Bytes curve = Short(1) + Floats({2}) +                                       // one curve, twice
                              Short(2) + Floats({0, 0, 0, 0}) + Short(0) + Floats({0, 1}) +  // key frames
                              Floats({0, 0, 0, 0}) + Short(0) + Floats({1, 3}) + Short(2) + Short(4);
    // These values have no names in the record, so their order and width are the format: one piece
    // too many or too few shifts whatever follows. In the speed the larger number comes first, 6
    // as the most and 5 as the least.
    return Floats({4}) + data::Bytes({1, 0}) +                                //
           constant(0) + curve + Short(3) + Floats({6, 5}) +                  // delay, lifetime, speed
           data::Bytes({0}) + constant(1) + data::Bytes({0}) + constant(0) +  // size, rotation
           Short(0) + Floats({1, 0, 0, 1}) + constant(0.5f) +                 // colour, gravity
           Short(1) + Floats({1}) + data::Bytes({0}) + Short(0) + data::Bytes({1}) + Short(0) + Short(50) +
           data::Bytes({1}) + constant(10) + constant(0) +                               // rates
           Short(1) + Floats({0.5f}) + Short(3) + Short(4) + Int(2) + Floats({0.25f}) +  // a burst
           data::Bytes({1});
}
// Follows the shape. The checks pick out of it the turning rate 90, the sort mode 3, the pivot
// from the last three of 1, 2, 3, 4, and the final 5, which ends up as _MMultiplier of the new
// material.
core::Bytes ParticleTail() {
    return data::Bytes({0, 0, 0, 0}) + data::Bytes({1, 0}) + Short(0) + Floats({90}) +         // turns by one rate
           data::Bytes({0}) + data::Bytes({1}) + Short(5) + Short(3) + Floats({1, 2, 3, 4}) +  // draws nothing
           Text("dust") + Text("shader") + Int(FakeRegistries::kShader) + data::Bytes({0}) + Floats({1, 2, 3, 4}) +
           Floats({5});
}
core::Bytes Cone() {
    return Short(4) + Floats({25, 1, 360, 5}) + Short(1) + Short(0) + Floats({8, 0, 1}) + data::Bytes({1}) +
           Floats({0.1f, 0.2f});
}

TEST_F(ComponentsTest, ParticleSystemsComeFromTheirRecord) {
    Node* copy = Make(OneComponent(Block(542, ParticleHead() + Cone() + ParticleTail())));
    ASSERT_TRUE(copy) << testing::PrintToString(log_.Take());
    auto* system = copy->GetComponent<engine::ParticleSystem>();
    ASSERT_TRUE(system);
    EXPECT_EQ(system->main.duration, 4);
    EXPECT_EQ(system->main.startLifetime.Evaluate(1, 0), 6);
    EXPECT_EQ(system->main.startLifetime.curveMax.preWrapMode, engine::MotionWrap::PingPong);
    EXPECT_EQ(system->main.startSpeed.constantMin, 5);
    EXPECT_EQ(system->main.maxParticles, 50);
    EXPECT_EQ(system->emission.bursts.at(0).maxCount, 4);
    EXPECT_EQ(system->shape.arcSpeed.constantMax, 8);
    EXPECT_EQ(system->shape.sphericalDirectionAmount, 0.2f);
    EXPECT_EQ(system->rotationOverLifetime.rotationZ.constantMax, 90);
    EXPECT_EQ(system->GetRenderer().sortMode, 3);
    EXPECT_EQ(system->GetRenderer().pivot, (engine::Vector3{2, 3, 4}));
    const engine::Material* dust = system->GetRenderer().SharedMaterial();
    EXPECT_EQ(dust->name, "dust");
    EXPECT_EQ(dust->GetFloat("_MMultiplier"), 5);
    EXPECT_THAT(log_.Take(), IsEmpty());

    // The record ends right after the shape number, and the expected message names the function
    // that reads shapes. The refused numbers include a very large and a negative one.
    for (int shape : {1, 6, 17, 99, -1}) {
        EXPECT_FALSE(Make(OneComponent(Block(542, ParticleHead() + Short(static_cast<std::uint32_t>(shape))))));
        EXPECT_THAT(log_.Take(), Contains(HasSubstr("ParticleSystemData.LoadEmitShape"))) << shape;
    }

    // Into one that is there already.
    core::QelmarStream stream(ParticleHead() + Cone() + ParticleTail()), refused(ParticleHead() + Short(17));
    Node* node = engine::Create<Node>("smoke");
    auto* live = node->AddComponent<engine::ParticleSystem>();
    // The failing load comes first and on the same system, so the good one has to work on whatever
    // the failed one left behind.
    EXPECT_FALSE(ParticleLoader::Load(*live, refused, nullptr));
    EXPECT_TRUE(ParticleLoader::Load(*live, stream, nullptr));
    EXPECT_TRUE(node->ActiveSelf());
    EXPECT_EQ(live->main.duration, 4);
    EXPECT_EQ(live->GetRenderer().SharedMaterial()->GetFloat("_MMultiplier"), 5);
}

TEST_F(ComponentsTest, ReadsTheOtherRecords) {
    const core::Bytes rects = Floats({0, 0, 64, 32}) + Floats({0, 0, 0.5f, 1});
    // The colour is part of the record with the clear mode 2 and left out with 3. A reader that
    // took four floats in both cases would read the values after it from the wrong place, so the
    // field of view 45 is checked in both rounds.
    auto camera = [&](int clear, const core::Bytes& color) {
        return OneComponent(Block(562, data::Bytes({1}) + Int(1) + Floats({1, 500, 0.5f}) + data::Bytes({0, 1}) +
                                           Int(static_cast<std::uint32_t>(clear)) + color + Floats({-2}) +
                                           data::Bytes({0}) + Floats({45}) + rects + Int(33)));
    };
    for (bool hasColor : {true, false}) {
        Node* copy = Make(hasColor ? camera(2, Floats({1, 0, 0, 1})) : camera(3, {}));
        auto* made = copy->GetComponent<engine::Camera>();
        EXPECT_EQ(made->background.r == 1, hasColor);
        EXPECT_EQ(made->farClipPlane, 500);
        EXPECT_EQ(made->fieldOfView, 45);
        EXPECT_EQ(made->orthographicSize, 5);
        EXPECT_EQ(made->rect.width, 0.5f);
        EXPECT_EQ(made->cullingMask, 33);
    }

    const core::Bytes skeleton = data::Bytes({0}) + Int(2) + Text("{\"a\":") + Text("1}") + Int(1) + Text("unused") +
                                 data::Bytes({1}) + Floats({2}) + Text("red") + data::Bytes({0, 1}) + Int(1) +
                                 Text("slot") + Int(3) + core::Bytes(11, 1) + Int(7) + Floats({0.5f, 0.25f}) +
                                 Text("atlas") + Int(12);
    Node* man = Make(OneComponent(Block(570, skeleton) + Block(571, {}) +
                                  Block(572, Text("hand") + Int(1) + data::Bytes({1, 0, 1, 0}) + core::Bytes(8))));
    ASSERT_TRUE(man) << testing::PrintToString(log_.Take());
    auto* animation = man->GetComponent<SkeletalAnimation>();
    EXPECT_EQ(animation->settings.json, "{\"a\":1}");
    EXPECT_EQ(animation->settings.zSpacing, 3);
    EXPECT_EQ(animation->settings.atlasText, "atlas");
    EXPECT_EQ(animation->_nOrder, 7);
    EXPECT_EQ(animation->material, material_);
    EXPECT_EQ(man->GetComponent<SkeletalRigBone>()->boneName, "hand");
    EXPECT_EQ(man->GetComponent<SkeletalRigBone>()->rig, man->GetComponent<SkeletalRig>());

    // Two clips with nothing but a name are enough: the first becomes the default clip, the second
    // is reached by its name. The culling mode 7 comes out as 1.
    AnimationConstructor stored;
    stored.cullingMode = 7;
    stored.clips.resize(2);
    stored.clips[0].name = "stand";
    stored.clips[1].name = "run";
    TemplateWriter writer;
    writer.AddComponent(writer.AddNode({.name = "node"}), stored);
    auto* made = Make(writer.Write())->GetComponent<engine::Animation>();
    EXPECT_EQ(made->clip->name, "stand");
    EXPECT_TRUE(made->GetState("run"));
    EXPECT_EQ(made->cullingType, 1);
    EXPECT_TRUE(made->playAutomatically);
}

TEST_F(ComponentsTest, AtlasesAndFontsAreReadIntoTheirComponents) {
    // The loaders find these classes by name, so they have to be registered before the streams are
    // parsed.
    engine::TypeOf<UIAtlas>();
    engine::TypeOf<UIFont>();
    const core::Bytes sprites = Int(700) + Floats({2}) + Int(1) + Text("Test.Anchor") + Int(1) + Text("part") +
                                Int(TypedValue::kFloat) + Floats({0.5f});
    // One picture, then the material that uses it by its index 0. Alpha8 takes one byte for a
    // pixel, so a sheet of 1 by 1 needs a single byte.
    const core::Bytes pictures =
        Int(1) + Written([](auto& stream) {
            TextureLoader::Write(stream, {.name = "sheet",
                                          .width = 1,
                                          .height = 1,
                                          .format = engine::TextureFormat::Alpha8,
                                          .pixels = core::Bytes(1)});
            MaterialLoader::Write(stream, {.shaderId = FakeRegistries::kShader,
                                           .properties = {{.key = FakeRegistries::kTextureKey,
                                                           .kind = StoredMaterial::Property::eTexture,
                                                           .value = {},
                                                           .texture = 0}}});
        });
    // A byte before the pictures says whether there are any; with 0 the atlas loads all the same
    // but has no material.
    for (bool hasPictures : {false, true}) {
        UIAtlasLoader loader(
            "atlas", StreamOf(sprites + (hasPictures ? data::Bytes({1}) + pictures : data::Bytes({0})) + Int(799)));
        ASSERT_TRUE(loader.ParseStep(0, 0) && loader.IsVaild());
        const auto* atlas = loader.AtlasObject()->GetComponent<UIAtlas>();
        ASSERT_TRUE(atlas);
        EXPECT_EQ(atlas->mPixelSize, 2);
        ASSERT_EQ(atlas->mSprites.size(), 1u);
        EXPECT_EQ(atlas->mSprites[0]->part, 0.5f);
        // Without pictures there is no material to ask, so the comparison is then made to hold,
        // and the next line checks that the material is missing.
        EXPECT_EQ(hasPictures ? atlas->material->MainTexture()->name : "sheet", "sheet");
        EXPECT_EQ(static_cast<bool>(atlas->material), hasPictures);
    }

    UIFontLoader loader("font", StreamOf(Int(16) + Int(1) + Int(700) + Int(42) + Int(799)));
    // The resource has a number but no object, which is enough because ReadFont asks just whether
    // 9 is there.
    loader.AddRelatedResource(Given(9, ResType::eFont, {}));
    ASSERT_TRUE(loader.ParseStep(0, 0) && loader.IsVaild());
    EXPECT_EQ(loader.GetObject()->GetComponent<UIFont>()->number, 42);
}

TEST_F(ComponentsTest, TwoComponentsOfOneNumberKeepTheirFieldsApart) {
    auto script = [](const char* type, const core::Bytes& fields, int count) {
        return Block(560,
                     Text(type) + Text("panel") + data::Bytes({1}) + Int(static_cast<std::uint32_t>(count)) + fields);
    };
    // Both blocks carry the number 5. The panel's link to its node must not be written into the
    // atlas, which has no such field, whichever of them comes first.
    const core::Bytes panel = script("Test.Panel", Text("home") + Int(606) + Int(1), 1);
    const core::Bytes atlas = script("Tessark.CommonSystem.UICommon.UI.UIAtlas", {}, 0);
    int told = 0;
    for (const core::Bytes& both : {panel + atlas, atlas + panel}) {
        Make(OneComponent(both));
        for (const std::string& line : log_.Take()) told += line.find("have the same number") != std::string::npos;
    }
    EXPECT_GT(told, 0);
}

TEST_F(ComponentsTest, BrokenRecordsEndTheirLoadOnly) {
    const core::Bytes records[] = {
        Block(542, ParticleHead() + Cone() + ParticleTail()),
        Block(560, Text("Test.Panel") + Text("") + data::Bytes({1}) + Int(2) + Text("lines") + Int(605) + Int(525) +
                       Int(1) + Text("a") + Text("left") + Int(611) + Text("Test.Anchor") + Int(0)),
        Block(570, core::Bytes(100)),
    };
    engine::Log::SetEnabled(false);
    // A fixed start makes the 4500 changes the same in each run, so a failure can be repeated. The
    // product may overflow, as unsigned numbers wrap round.
    std::uint32_t random = 7;
    for (const core::Bytes& record : records)
        for (int i = 0; i < 1500; ++i) {
            core::Bytes bytes = record;
            random = random * 1664525 + 1013904223;
            // The first 12 bytes, which are the token, number and length from Block, stay whole,
            // and one byte of the content is replaced. The third record has 100 bytes of content,
            // so there the place is from 12 to 111.
            bytes[12 + (random >> 8) % (bytes.size() - 12)] = static_cast<std::uint8_t>(random >> 24);
            // A load may give null or throw a standard exception; another kind of exception or a
            // crash fails the test.
            try {
                Make(OneComponent(bytes));
            } catch (const std::exception&) {
            }
            resources_.clear();
        }
    engine::Log::SetEnabled(true);
    // A whole record must still load, which shows that the broken ones left nothing behind that
    // gets in its way.
    EXPECT_TRUE(Make(OneComponent(records[0])));
}

}  // namespace
}  // namespace resource
