/*
 * Checks two collectors that thin out an effect at low detail levels: one shows a share of alike
 * parts, the other switches parts by their names. The level and the other settings are static, so
 * a test sets them, lets a frame run or asks for a new collection, and then reads which parts are
 * active. Both collectors must apply the level again when their effect is switched back on.
 */
#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "render/lod/EffectLODCollect.h"
#include "render/lod/EffectLODCollectExt.h"

namespace render {
namespace {

namespace Frame = engine::Frame;
using engine::Node;
using Lod = EffectLODCollectExt;

class LodTest : public testing::Test {
protected:
    LodTest() {
        core::GameConfig::s_bEngineInited = true;
        engine::Time::SetClock([this] { return now; });
        Frame::Run();
    }
    ~LodTest() override {
        Frame::Clear();
        engine::Time::SetClock(nullptr);
        core::GameConfig::s_bEngineInited = false;
        // These settings are static and would carry over into the next test.
        Lod::LodLv = 2;
        Lod::LodType = Lod::BoundSortType = Lod::MinShowNum = 1;
        Lod::LodEnable = true;
    }
    static Node& AddNode(std::string name, Node* parent = nullptr) {
        Node* node = engine::Create<Node>(std::move(name));
        if (parent) node->GetTransform().SetParent(&parent->GetTransform());
        return *node;
    }
    void Add(std::initializer_list<const char*> names) {
        for (const char* name : names) AddNode(name, &effect);
    }
    /// The names of the children that are on, in their order.
    std::string Shown() const {
        std::string shown;
        for (const engine::Transform* child : effect.GetTransform().Children())
            if (child->GetNode().ActiveSelf()) shown += child->Name() + " ";
        return shown;
    }

    double now = 0;
    Node& effect = AddNode("pre_eff_fire");
};

TEST_F(LodTest, LowLevelsShowAShareOfAlikeParts) {
    // Added in reverse, so that order by name and order in the tree differ: level 0 shows four of
    // the ten, and these are the last four added.
    Add({"j", "i", "h", "g", "f", "e", "d", "c", "b", "a"});
    Node& level = AddNode("lod2", &effect);
    AddNode("glow", &level);
    Lod::AttachLodCollectors(effect);
    Frame::Run();
    EXPECT_EQ(Shown(), "j i h g f e d c b a lod2 ");
    Lod::SetEffectLOD(0);
    EXPECT_EQ(Shown(), "d c b a ") << "the first by name";
    Lod::SetEffectLOD(1);
    EXPECT_EQ(Shown(), "g f e d c b a ");

    auto* collector = effect.GetComponent<Lod>();
    collector->SetIgnoreLod(true);
    EXPECT_EQ(Shown(), "j i h g f e d c b a lod2 ");
    collector->SetIgnoreLod(false);
    // A collector whose effect is off does not react to a new level; it catches up when the effect
    // is switched on.
    effect.SetActive(false);
    Lod::SetEffectLOD(0);
    EXPECT_EQ(Shown(), "g f e d c b a ") << "as long as it is off";
    effect.SetActive(true);
    EXPECT_EQ(Shown(), "d c b a ");
    effect.SetActive(false);
    // Switches j on from outside while the effect is off; enabling the effect must hide it again.
    effect.GetTransform().Child(0)->GetNode().SetActive(true);
    effect.SetActive(true);
    EXPECT_EQ(Shown(), "d c b a ") << "when it is used again";
}

TEST_F(LodTest, PartsOfAGroupThatIsNoMoreAreShownAgain) {
    Add({"a", "b", "c", "d"});
    Lod::AttachLodCollectors(effect);
    Lod::LodLv = 0;
    Frame::Run();
    EXPECT_EQ(Shown(), "a b ");
    // Level 0 would show two of four, fewer than the new minimum of three, so the group is given
    // up and its hidden parts must come back.
    Lod::MinShowNum = 3;
    Lod::RecollectEffectLOD();
    EXPECT_EQ(Shown(), "a b c d ");
}

TEST_F(LodTest, GroupsCanBeOrderedInOtherWays) {
    Add({"a", "b", "merger1", "c", "merger2", "d"});
    for (int i = 0; i < 6; ++i) {
        Node& node = effect.GetTransform().Child(i)->GetNode();
        // Sizes fall from 6 for a to 1 for d, in the order of the tree.
        node.AddComponent<engine::ParticleSystem>()->main.startSize = static_cast<float>(6 - i);
    }
    Lod::AttachLodCollectors(effect);
    Lod::LodLv = 0;  // shows 3 of 6
    Frame::Run();
    // Type 1 goes by name, and sort 2 then takes the mergers first. Type 2 goes by size, smallest
    // first with sort 1 and largest first with sort 2. Type 4 shows all six.
    struct {
        int type, sort;
        const char* shown;
    } const cases[] = {{1, 1, "a b c "},
                       {1, 2, "a merger1 merger2 "},
                       {2, 1, "c merger2 d "},
                       {2, 2, "a b merger1 "},
                       {4, 1, "a b merger1 c merger2 d "}};
    for (const auto& row : cases) {
        Lod::LodType = row.type;
        Lod::BoundSortType = row.sort;
        Lod::RecollectEffectLOD();
        EXPECT_EQ(Shown(), row.shown) << row.type << " " << row.sort;
    }
    Lod::LodBoundLimitConfig[0] = 20000;  // 2 * 1 squared, in ten-thousandths
    Lod::RecollectEffectLOD();
    // Set back here, as the destructor of the fixture does not do it.
    Lod::LodBoundLimitConfig[0] = 0;
    EXPECT_EQ(Shown(), "d ");
}

TEST_F(LodTest, OnlyEffectsWithSomethingToThinOutAreThinned) {
    Add({"a", "b"});
    Node& model = AddNode("model");
    for (const char* name : {"a", "b", "c"}) AddNode(name, &model);
    // Neither gets a collector: the effect has two parts, and the model has three but a name
    // without the prefix of the effect.
    Lod::AttachLodCollectors(effect);
    Lod::AttachLodCollectors(model);
    EXPECT_TRUE(engine::FindObjects<Lod>().empty());
}

TEST_F(LodTest, TheLevelSwitchesPartsOff) {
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
    Frame::Run();
    auto shown = [&] {
        std::string names;
        for (const auto& [name, part] : parts)
            if (part->ActiveSelf()) names += name.substr(0, 7) + (name.ends_with("lod2") ? "2 " : " ");
        return names;
    };
    const char *all = "a_mod_e body mod_eff pre_eff pre_eff2 ", *some = "a_mod_e body pre_eff2 ",
               *none = "a_mod_e body ";
    // Parts whose names begin with mod_eff or pre_eff are hidden at level 0; the one ending in
    // lod2 is back at level 1, the others at level 2. In a_mod_eff the mark is not at the start,
    // so that part stays on.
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
    // Must cope with a collector that has just been destroyed.
    EffectLODCollect::SetEffectLOD(4);
}

}  // namespace
}  // namespace render
