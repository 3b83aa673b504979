/*
 * Plays key frames on a node, turns animation records from a stream into clips, and checks the
 * helpers that change texture speeds and colors for a while and then give them back. The fixture
 * owns one node and one KeyFramePlayer: Play loads keys into the player, Go feeds it time steps
 * and notes how far along x the node is. The player's time comes from these steps alone, so only
 * the texture test needs the engine's clock. Clearing the ObjectStore afterwards removes the
 * nodes, materials and meshes a test made.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/animation/AnimCurveMath.h"
#include "core/animation/AnimationClipBuilder.h"
#include "core/animation/KeyFramePlayer.h"
#include "core/animation/MaterialColorHelper.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Types.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

using namespace core;
using engine::Node;
using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

namespace {

class Animations : public testing::Test {
protected:
    Animations() : node_(engine::Create<Node>("object")) {}
    ~Animations() override { engine::ObjectStore::Clear(); }

    /// How far along x the node is after each step.
    std::vector<float> Play(KeyData data, const std::vector<float>& steps) {
        // Loading new data starts from the beginning, which lets one player serve a whole table of
        // cases in turn.
        player_.InitData(&node_->GetTransform(), {std::move(data)});
        return Go(steps);
    }
    std::vector<float> Go(const std::vector<float>& steps) {
        std::vector<float> places;
        for (float step : steps) {
            player_.Update(step);
            // Rounding to thousandths allows the lists to be compared with ==.
            places.push_back(std::round(node_->GetTransform().LocalPosition().x * 1000) / 1000);
        }
        return places;
    }

    Node* node_;
    KeyFramePlayer player_;
};

// Makes position keys that differ only in x. The loop count tells how often the keys are repeated
// after the first pass, so 2 means three passes; the delay has the unit of the steps.
KeyData Way(std::vector<std::pair<float, float>> keys, int loopCount = 0, int delay = 0) {
    KeyData data{.kind = KeyFrameType::ePos, .delay = delay, .loopCount = loopCount, .keys = {}};
    for (auto [time, x] : keys) data.keys.push_back({time, {x, 0, 0, 0}});
    return data;
}

std::vector<float> Values(const KeyData& data) {
    std::vector<float> values;
    for (const auto& key : data.keys) values.push_back(key.value.x);
    return values;
}

}  // namespace

TEST_F(Animations, KeysMoveTheNode) {
    // In "three passes" the time after each step is 0.75, 1.25, 2.25, 2.95 and 3.05. The part
    // within the pass times 8 gives 6, 2, 2 and 7.6, and behind the third pass the node rests at
    // 8. With the delay of 2 the node waits at its first key, and 0.25 later it is at 1 + 0.25 * 8
    // = 3. Keys that share one time have no length to loop over and simply give the last value.
    struct {
        const char* what;
        KeyData data;
        // Steps are added up, and each place is x after the step with the same index.
        std::vector<float> steps, places;
    } cases[] = {
        {"straight on, then it rests", Way({{0, 0}, {1, 8}}), {0.25f, 0.5f, 0.5f, 1}, {2, 6, 8, 8}},
        {"three passes", Way({{0, 0}, {1, 8}}, 2), {0.75f, 0.5f, 1, 0.7f, 0.1f}, {6, 2, 2, 7.6f, 8}},
        {"a step over two keys", Way({{0, 0}, {1, 8}, {2, 0}}), {1.5f}, {4}},
        {"the first key counts from the start", Way({{1, 5}, {2, 7}}), {0.5f, 0.5f, 0.5f}, {5, 5, 6}},
        {"a delay", Way({{0, 1}, {1, 9}}, 0, 2), {1.5f, 0.5f, 0.25f}, {1, 1, 3}},
        {"a new pass starts where its time is", Way({{0, 0}, {0.5f, 8}, {1, 0}}, 1), {0.9f, 0.5f}, {1.6f, 6.4f}},
        {"one key", Way({{3, 4}}), {1}, {4}},
        {"all keys at once", Way({{0, 1}, {0, 2}}, 3), {0.5f, 0.5f}, {2, 2}},
    };
    for (auto& row : cases) EXPECT_EQ(Play(row.data, row.steps), row.places) << row.what;
}

TEST_F(Animations, KeysPlayAgain) {
    // One step longer than all three passes leaves the node at 0 here, not at the last key.
    EXPECT_THAT(Play(Way({{0, 0}, {1, 8}}, 2), {4}), ElementsAre(0));
    // 2.5 lies in the middle of the third pass, so 0.25 more gives 0.75 * 8 = 6, and the next step
    // reaches the end.
    player_.PlayFrom(2.5f);
    EXPECT_THAT(Go({0.25f, 0.5f, 1}), ElementsAre(6, 8, 8)) << "in its last pass";
    player_.PlayFrom(0);
    // While the player is stopped, steps don't count: the node stays at 0, and after Start the
    // first step of 0.5 leads to 4.
    player_.Stop();
    EXPECT_THAT(Go({0.5f}), ElementsAre(0));
    player_.Start();
    EXPECT_THAT(Go({0.5f, 1, 1, 1}), ElementsAre(4, 4, 4, 8)) << "all passes again";
    engine::DestroyImmediate(node_);
    // The player still refers to the transform of the destroyed node, and an update must cope with
    // that.
    player_.Update(1);
}

TEST_F(Animations, KeysTurnAndScale) {
    std::string logged;
    int listener = engine::Log::AddListener([&](const auto& message) { logged += message.text; });
    const float half = std::sqrt(0.5f);
    // A quaternion and its negative are the same rotation, here 90 degrees about y. Blending
    // without turning the sign would go the long way round and miss the 45 degrees in the middle.
    KeyData turn{.kind = KeyFrameType::eRotate, .keys = {{0, {0, 0, 0, 1}}, {1, {0, -half, 0, -half}}}};
    KeyData scale{.kind = KeyFrameType::eScale, .keys = {{0, {1, 1, 1}}, {1, {3, 1, 1}}}};
    // The player has no use for this kind: it logs that once and still plays the other two.
    KeyData color{.kind = KeyFrameType::eColor, .keys = {{0, {}}}};
    player_.InitData(&node_->GetTransform(), {color, turn, scale});
    EXPECT_EQ(logged, "未知K帧动画类型");
    player_.Update(0.5f);
    EXPECT_NEAR(node_->GetTransform().LocalEulerAngles().y, 45, 0.01) << "the shorter way round";
    EXPECT_EQ(node_->GetTransform().LocalScale(), (Vector3{2, 1, 1}));
    player_.Update(0.5f);
    EXPECT_NEAR(node_->GetTransform().LocalEulerAngles().y, 90, 0.01);
    engine::Log::RemoveListener(listener);
}

TEST(AnimCurveMath, BetweenItsEnds) {
    // The arguments are start, control point and end: 0.25 * 2 + 0.5 * 8 + 0.25 * 6 = 6.
    EXPECT_FLOAT_EQ(AnimCurveMath::QuadBezier(2, 8, 6, 0.5f), 6);
    const engine::Keyframe from{.time = 1, .value = 2, .outTangent = 3}, to{.time = 3, .value = 8, .inTangent = 3};
    // The last argument is the part of the way between the keys, not a time. The tangents of 3
    // equal the slope (8 - 2) / (3 - 1), so the curve is a straight line and gives 2 + 0.25 * 6 =
    // 3.5. Tangents not scaled by the two seconds between the keys would miss this.
    EXPECT_FLOAT_EQ(AnimCurveMath::Evaluate(from, to, 0.25f), 3.5f);
}

TEST(KeyData, Simplified) {
    KeyData data = Way({{0, 1}, {1, 1}, {2, 1}, {3, 2}, {4, 2}, {5, 2}});
    data.Simplify();
    // Of a run of equal values the first and the last key stay, so the change from 1 to 2 still
    // takes place between the times 2 and 3.
    EXPECT_THAT(Values(data), ElementsAre(1, 1, 2, 2));
    // If nothing ever changes, a single key is enough, however many there were.
    for (float count : {1, 2, 5}) {
        KeyData same;
        for (float i = 0; i < count; ++i) same.keys.push_back({i, {7, 0, 0, 0}});
        same.Simplify();
        EXPECT_THAT(Values(same), ElementsAre(7)) << count;
    }
}

TEST_F(Animations, RecordsBecomeClips) {
    engine::RegisterMotionTypes();
    // The record is written by hand in the order in which Read takes its fields. Nothing marks a
    // field in the stream, so a missing or swapped line shifts the meaning of what follows.
    QelmarStream stream;
    stream.WriteInt(1);
    stream.WriteString("old header");
    for (const char* name : {"gate", "open"}) stream.WriteString(name);
    stream.WriteBool(true);
    stream.WriteInt(1);
    stream.WriteBool(false);
    stream.WriteInt(2);
    stream.WriteInt(2);

    // Writes a state up to its number of clips. The clips have to follow directly, and with 0 the
    // next state begins at once.
    auto writeState = [&](const char* name, int clips) {
        stream.WriteString(name);
        stream.WriteBool(true);
        stream.WriteInt(3);
        // The third of these numbers is read as the speed.
        for (float number : {0.1f, 0.2f, 1.5f, 0.4f, 0.5f}) stream.WriteFloat(number);
        stream.WriteInt(1);
        stream.WriteInt(4);
        stream.WriteInt(clips);
    };
    writeState("empty", 0);
    writeState("state", 1);
    stream.WriteInt(1);  // an old clip, without the loop flag
    for (const char* name : {"", "open"}) stream.WriteString(name);
    stream.WriteFloat(30);
    stream.WriteBool(true);
    stream.WriteInt(8);
    stream.WriteInt(1);
    for (const char* name : {"", "Transform"}) stream.WriteString(name);
    stream.WriteInt(7);
    stream.WriteString("localPosition.x");
    stream.WriteInt(3);
    stream.WriteInt(8);
    stream.WriteInt(2);
    stream.WriteInt(2);
    // The six numbers of a key end with its outWeight, and the integer behind them is its weighted
    // mode: 2 for this key, 1 for the next.
    for (float number : {0.0f, 1.0f, 0.0f, 4.0f, 0.0f, 0.25f}) stream.WriteFloat(number);
    stream.WriteInt(2);
    for (float number : {1.0f, 5.0f, 4.0f, 0.0f, 0.5f, 0.0f}) stream.WriteFloat(number);
    stream.WriteInt(1);
    stream.WriteBool(true);
    stream.WriteInt(0);

    const Bytes bytes = *stream.GetMemoryStream();
    QelmarStream reader(bytes);
    AnimComponentData data;
    data.Read(reader);
    // Read must take exactly what was written; a rest would mean that it stopped early.
    EXPECT_EQ(reader.GetRemaining(), 0u);
    ASSERT_EQ(data.states.size(), 2u);
    EXPECT_EQ(data.states[1].speed, 1.5f);
    const AnimCurveData& curve = data.states[1].clips.at(0).curves.at(0);
    EXPECT_EQ(curve.targetKind, AnimTargetKind::eNone);
    EXPECT_EQ(curve.keys.at(0).outWeight, 0.25f);
    EXPECT_EQ(curve.keys.at(1).weightedMode, 1);

    auto* component = node_->AddComponent<engine::Animation>();
    AnimationClipBuilder::BuildAnimation(*component, data);
    EXPECT_EQ(node_->name, "gate");
    // Two states were read, but the one without clips adds nothing to the component.
    EXPECT_EQ(component->States().size(), 1u);
    ASSERT_TRUE(component->clip);
    // The old clip has no loop flag and counts as not looping, so it holds its last pose.
    EXPECT_EQ(component->clip->wrapMode, engine::MotionWrap::ClampForever);
    component->clip->SampleOn(*node_, 0.5f);
    // x goes from 1 to 5 within a second, so it is 3 half way.
    EXPECT_NEAR(node_->GetTransform().LocalPosition().x, 3, 0.01);

    // A record cut at any byte must end in an engine error instead of half-filled data.
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        QelmarStream cut(Bytes(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(length)));
        EXPECT_THROW(AnimComponentData().Read(cut), engine::Error) << length;
    }

    // What is written reads the same, and clips are written with their loop flag.
    data.states[1].clips[0].loop = true;
    QelmarStream first, second;
    data.Write(first);
    QelmarStream again(Bytes(*first.GetMemoryStream()));
    AnimComponentData copy;
    copy.Read(again);
    copy.Write(second);
    // Compared with a second writing and not with the hand-made bytes, since those lack the loop
    // flag that Write adds.
    EXPECT_EQ(*first.GetMemoryStream(), *second.GetMemoryStream());
    EXPECT_EQ(AnimationClipBuilder::BuildClip(copy.states[1].clips[0])->wrapMode, engine::MotionWrap::Loop);
}

TEST_F(Animations, ATextureRunsAsFastAsBefore) {
    double now = 10;
    engine::Time::SetClock([&] { return now; });
    engine::Frame::Run();
    auto* material = engine::Create<engine::Material>();
    node_->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    auto* scroll = node_->AddComponent<TextureScroll>();
    scroll->speedX = 3;
    ScrollSpeedHelper helper;
    helper.Capture(*scroll);
    // Restore has to bring back the captured 3. At that speed a quarter of a second moves the
    // texture by 0.75, at 0 it would rest.
    scroll->speedX = 0;
    helper.Restore();
    now += 0.25;
    engine::Frame::Run();
    EXPECT_EQ(node_->GetComponent<engine::Renderer>()->SharedMaterial()->GetTextureOffset("_MainTex").x, 0.75f);
    // The clock refers to a local variable, so it must not stay installed.
    engine::Time::SetClock(nullptr);
}

TEST_F(Animations, TintsAndGivesColorsBack) {
    auto* child = engine::Create<Node>("child");
    child->GetTransform().SetParent(&node_->GetTransform());
    child->SetActive(false);
    auto* plain = engine::Create<engine::Material>();
    plain->SetColor("_TintColor", engine::kBlack);
    // Both renderers share one material, so a color set directly on it would show on both nodes.
    for (Node* node : {node_, child}) node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(plain);
    auto tintOf = [](Node* node) {
        return node->GetComponent<engine::Renderer>()->SharedMaterial()->GetColor("_TintColor");
    };

    MaterialColorHelper helper;
    // With false, inactive nodes are left out, so the child is neither captured nor tinted.
    helper.Capture(*node_, false);
    helper.Apply(engine::kWhite);
    EXPECT_EQ(tintOf(node_), engine::kWhite);
    EXPECT_EQ(tintOf(child), engine::kBlack) << "the material was shared";
    // Captures again without a Restore in between. What counts from now on is the state of this
    // moment, which is why the node goes back to white below and not to black.
    helper.Capture(*node_, true);
    helper.Apply(engine::kClear);
    EXPECT_EQ(tintOf(child), engine::kClear);
    helper.Restore();
    EXPECT_EQ(tintOf(node_), engine::kWhite);
    EXPECT_EQ(tintOf(child), engine::kBlack);

    auto* mesh = engine::Create<engine::Mesh>();
    // Three vertices and no colors; SetMeshColor has to fill in one color for each vertex.
    mesh->SetVertices(std::vector<Vector3>(3));
    auto* filter = child->AddComponent<engine::MeshFilter>();
    filter->SetSharedMesh(mesh);
    MeshColorHelper painter;
    painter.Capture(node_, true);
    MeshColorHelper::SetMeshColor(filter, engine::kBlack);
    EXPECT_THAT(filter->SharedMesh()->Colors(), ElementsAre(engine::kBlack, engine::kBlack, engine::kBlack));
    painter.Restore();
    // A mesh that had no colors of its own comes back white.
    EXPECT_EQ(filter->SharedMesh()->Colors().at(2), engine::kWhite);
    // A missing filter is accepted and ignored.
    MeshColorHelper::SetMeshColor(nullptr, engine::kBlack);
}
