/*
 * Feeds hand-built byte streams to a token loader and checks that ParseStep gives the same result
 * whether it reads all at once or in shares, and how bad data ends it. ListLoader keeps its place
 * in left_ between calls, while m_repeatToken asks for the same token again until the list is used
 * up. The later tests fill in component descriptions, instantiate them on a node and look
 * constructors up by token.
 */
#include <gtest/gtest.h>

#include "core/objects/QelmarBehaviour.h"
#include "data/table/Bytes.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "resource/stored/ComponentInst.h"
#include "resource/stored/TokenStreamLoader.h"

namespace resource {
namespace {

using data::Int;
using data::operator+;

/// Token 1 is followed by a list, of which each call reads two numbers; 2 is bad data.
class ListLoader : public TokenStreamLoader {
public:
    ListLoader(const core::Bytes& bytes, bool atOnce)
        : TokenStreamLoader("list", std::make_shared<core::QelmarStream>(bytes)), atOnce_(atOnce) {}
    using TokenStreamLoader::m_version;
    using TokenStreamLoader::ReadRotation;
    std::vector<int> numbers;
    int calls = 0;

private:
    int EndToken() const override { return 99; }
    bool ParseAtOnce() const override { return atOnce_; }
    // While a list is open, the next bytes in the stream are its numbers, so token 1 is returned
    // without reading. Calling the base here would take a list number for a token.
    int ReadToken() override { return left_ > 0 ? 1 : TokenStreamLoader::ReadToken(); }
    void HandleToken(int token) override {
        ++calls;
        if (token != 1) {
            m_valid = false;
            return;
        }
        // The count is read only when no list is open, so later shares go on with the old one.
        // With five numbers, left_ is 3, 1 and 0 after the three calls.
        if (left_ == 0) left_ = ReadCount(4);
        for (int i = 0; i < 2 && left_ > 0; ++i, --left_) numbers.push_back(m_stream->ReadInt());
        m_repeatToken = left_ > 0;
    }
    bool atOnce_;
    int left_ = 0;
};

const core::Bytes kList = Int(16) + Int(3) + Int(1) + Int(5) + Int(10) + Int(11) + Int(12) + Int(13) + Int(14);

TEST(TokenStream, ReadsAListInShares) {
    ListLoader whole(kList + Int(99), true);
    EXPECT_TRUE(whole.ParseStep(0, 0));
    EXPECT_TRUE(whole.IsVaild() && whole.IsFinifshed());

    // Without any time, each step reads one share.
    ListLoader slow(kList + Int(99), false);
    // Starts at 1 because the last call, the one that returns true, ends the loop without being
    // counted.
    int steps = 1;
    while (!slow.ParseStep(engine::Time::RealSeconds(), 0)) ++steps;
    EXPECT_EQ(steps, 5);  // the version, three shares, the end
    EXPECT_EQ(slow.m_version, 3);
    EXPECT_EQ(slow.calls, 3);
    EXPECT_EQ(slow.numbers, whole.numbers);
    EXPECT_EQ(slow.numbers, (std::vector{10, 11, 12, 13, 14}));
}

TEST(TokenStream, BadDataEndsIt) {
    ListLoader unknown(Int(2) + Int(99), true);
    EXPECT_TRUE(unknown.ParseStep(0, 0));
    EXPECT_FALSE(unknown.IsVaild());

    // An empty stream, a list with no end token, a count of a million with one number behind it,
    // and two bytes where a number takes four. These throw, while the unknown token above ends the
    // parse quietly.
    for (const core::Bytes& cut : {core::Bytes(), kList, Int(1) + Int(1'000'000) + Int(5), data::Bytes({1, 0})}) {
        ListLoader loader(cut, true);
        EXPECT_THROW(loader.ParseStep(0, 0), engine::Error);
        EXPECT_FALSE(loader.IsVaild());
    }
}

TEST(TokenStream, RotationsAreThreeNumbers) {
    // 0x3F800000 holds the bits of the float 1.0. The expected x and w are both sin 45° = cos 45°
    // = 0.7071, a turn of 90 degrees about x, so w is worked out and not stored.
    ListLoader loader(Int(0x3F800000) + Int(0) + Int(0), true);
    const engine::Quaternion rotation = loader.ReadRotation();
    EXPECT_NEAR(rotation.x, 0.7071f, 1e-4f);
    EXPECT_NEAR(rotation.w, 0.7071f, 1e-4f);
}

class Lamp : public core::QelmarBehaviour {
    ENGINE_TYPE(Lamp);

public:
    float brightness = 1;
};
ENGINE_DEFINE(Lamp, core::QelmarBehaviour, "Test.Lamp") {
    type.Stored("brightness", &Lamp::brightness);
}
class Stone : public engine::Component {
    ENGINE_TYPE(Stone);
};
ENGINE_DEFINE(Stone, engine::Component, "Test.Stone") {}

TEST(ComponentDescriptions, MakeBehaviours) {
    engine::Node* node = engine::Create<engine::Node>("node");
    InstantiateContext context;
    BehaviourDescConstructor constructor;
    constructor.description.behaviourType = &engine::TypeOf<Lamp>();
    // Lamp stores no field called "missing"; the entry must not keep the lamp from being made.
    constructor.description.fields = {{"brightness", 0.5}, {"missing", 1}};
    constructor.description.name = "lamp";
    constructor.description.enabled = false;
    auto* lamp = static_cast<Lamp*>(constructor.Instantiate(*node, core::CameraLayer::eCL_Default, context));
    ASSERT_TRUE(lamp);
    EXPECT_EQ(lamp->brightness, 0.5f);
    EXPECT_FALSE(lamp->IsEnabled());
    EXPECT_EQ(node->name, "lamp");

    // Stone is a component but no QelmarBehaviour, so this description gives null, as does one
    // without a type.
    constructor.description.behaviourType = &engine::TypeOf<Stone>();
    EXPECT_FALSE(constructor.Instantiate(*node, core::CameraLayer::eCL_Default, context));
    constructor.description.behaviourType = nullptr;
    EXPECT_FALSE(constructor.Instantiate(*node, core::CameraLayer::eCL_Default, context));

    context.objects[4] = &node->GetTransform();
    EXPECT_EQ(context.Find<engine::Transform>(4), &node->GetTransform());
    // Object 4 exists but is a Transform, so asking for it as a Node gives null, just like the
    // unused number 5.
    EXPECT_FALSE(context.Find<engine::Node>(4));
    EXPECT_FALSE(context.Find<engine::Node>(5));
    engine::DestroyImmediate(node);
}

TEST(ComponentDescriptions, AreFoundByTheirTokens) {
    ComponentConstructors::Register<ComponentConstructor>(7);
    ComponentConstructors::Register<BehaviourDescConstructor>(8);
    EXPECT_TRUE(ComponentConstructors::Create(7));
    EXPECT_FALSE(ComponentConstructors::Create(9));
    EXPECT_TRUE(ComponentConstructors::CreateBehaviour(8));
    // Token 7 is registered, but its constructor is not one for behaviours, so this lookup gives
    // null.
    EXPECT_FALSE(ComponentConstructors::CreateBehaviour(7));
}

}  // namespace
}  // namespace resource
