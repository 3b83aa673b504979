/*
 * Checks how merged effects and merge descriptions are read from byte streams that small helpers
 * put together. The parts, an optional clip, the instances and the frames are joined in the order
 * in which MergedEffectData::Read takes them. ApplyToMaterials then gives each part's material its
 * arrays, with one entry per instance, and UpdateAt changes those arrays for a given time. Broken
 * records are built from the same pieces, altered or cut short, and must throw.
 */
#include <bit>

#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "data/table/Bytes.h"
#include "data/types/MergeDescription.h"
#include "data/types/MergedEffectData.h"
#include "engine/graphics/Material.h"
#include "engine/log/Log.h"

namespace data {
namespace {

using core::QelmarStream;
using engine::Vector4;
using testing::ElementsAre;

// Passes on the bits of each float as an integer, so that floats and integers share one byte
// order.
core::Bytes Floats(std::initializer_list<float> values) {
    core::Bytes bytes;
    for (float value : values) bytes = bytes + Int(std::bit_cast<std::uint32_t>(value));
    return bytes;
}
/// Column by column.
core::Bytes MoveTo(float x) {
    // x is the first number of the fourth column, so it appears as w of _TransRow0.
    return Floats({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, 0, 0, 1});
}
// The part number and the place within that part come first. The second group of four floats is
// the tint, and x is put into it too so that tests can tell instances apart; the last two floats
// are multiplied, 4 * 0.5 = 2, for _MMultiplierArr.
core::Bytes Instance(std::uint32_t part, std::uint32_t index, float x, std::uint32_t queue) {
    return Int(part) + Int(index) + MoveTo(x) + Floats({0, 0, 1, 1}) + Floats({1, x, 0, 1}) + Floats({4, 0.5f}) +
           Int(queue);
}
/// Rises from 0 to 1 within the first second.
core::Bytes Curve(std::uint32_t kind, std::initializer_list<std::uint32_t> targets) {
    // Two keys with slopes of 1 make a straight line, so the value equals the time up to 1. The
    // targets are a flat list of pairs, part and instance, hence half their number as the count.
    core::Bytes bytes = Int(kind) + Int(7) + Int(7) + Int(2) + Floats({0, 0, 1, 1}) + Floats({1, 1, 1, 1}) +
                        Int(static_cast<std::uint32_t>(targets.size() / 2));
    for (std::uint32_t target : targets) bytes = bytes + Int(target);
    return bytes;
}

// A part of kind 4 with two instances, one of kind 2, which has a second layer, with one.
const core::Bytes kParts = Int(2) + Text("first") + Int(2) + Int(4) + Text("second") + Int(1) + Int(2);
// The label must be spelled exactly this way; "Transform" is refused below. The two groups of
// floats at the end belong to the single instance of the part of kind 2.
const core::Bytes kInstances = Text("Tranform") + Int(3) + Instance(0, 0, 10, 3500) + Instance(0, 1, 20, 3200) +
                               Instance(1, 0, 30, 2500) + Floats({1, 2, 3, 4}) + Floats({5, 6, 7, 8});
const core::Bytes kFrames = Int(2) + Int(0) + Int(1) + Floats({1, 1, 0, 0}) + Int(1) + Int(1) + Int(1) +
                            Floats({2, 2, 0, 0}) + Int(0) + Floats({3, 3, 0, 0}) + Int(1);
// The byte after the parts tells whether a clip follows: 0 here, 1 in kMoving.
const core::Bytes kStill = kParts + Bytes({0}) + kInstances + kFrames;

enum : std::uint32_t { kRotate = 4, kColor = 6, kVisible = 9 };
// The 6 counts the curves that follow. The three matrices behind them move instance 0 of part 0
// and replace its own x of 10.
const core::Bytes kClip = Int(2) + Int(6) + Curve(kVisible, {}) + Curve(kRotate, {0, 0}) + Curve(kColor, {0, 0}) +
                          Curve(kColor, {0, 0}) + Curve(kVisible, {0, 1, 1, 0}) + Curve(kColor, {0, 1}) + Bytes({1}) +
                          Int(1) + Int(3) + MoveTo(100) + MoveTo(101) + MoveTo(102) + Int(1) + Int(0) + Int(0);
const core::Bytes kMoving = kParts + Bytes({1}) + Int(1) + kClip + kInstances + kFrames;

class MergedEffectTest : public testing::Test {
protected:
    ~MergedEffectTest() override {
        for (auto& material : materials) engine::DestroyImmediate(material.Get());
        // The listener holds a pointer to this fixture and must be gone before the fixture is.
        engine::Log::RemoveListener(listener_);
    }
    void Read(core::Bytes bytes) {
        QelmarStream stream(std::move(bytes));
        effect.Read(stream);
        // A correct read uses up every byte; anything left over means that reader and record
        // disagree on the layout.
        EXPECT_EQ(stream.GetRemaining(), 0u);
    }
    std::vector<Vector4> Vectors(int part, const char* name) const {
        return materials[static_cast<std::size_t>(part)]->GetVectorArray(name);
    }

    MergedEffectData effect;
    // One material for each part, in the order of the parts.
    std::vector<engine::Handle<engine::Material>> materials{engine::Create<engine::Material>(),
                                                            engine::Create<engine::Material>()};
    // Declared before the listener that appends to it, as members are set up in this order.
    std::string logged_;
    int listener_ = engine::Log::AddListener([this](const auto& message) { logged_ += message.text + "\n"; });
};

TEST_F(MergedEffectTest, GivesEachMaterialItsArrays) {
    Read(kStill);
    EXPECT_EQ(effect.partCount(), 2);
    // With several parts, the name is that of the last one.
    EXPECT_EQ(effect.name(), "second");
    ASSERT_TRUE(effect.ApplyToMaterials(materials));
    EXPECT_THAT(Vectors(0, "_TintColorArr"), ElementsAre(Vector4{1, 10, 0, 1}, Vector4{1, 20, 0, 1}));
    EXPECT_THAT(Vectors(0, "_TransRow0"), ElementsAre(Vector4{1, 0, 0, 10}, Vector4{1, 0, 0, 20}));
    EXPECT_THAT(Vectors(0, "_TransRow2"), ElementsAre(Vector4{0, 0, 1, 0}, Vector4{0, 0, 1, 0}));
    // The second instance has no frame, and its entries in this array and the next are zero.
    EXPECT_THAT(Vectors(0, "_UVTransform1"), ElementsAre(Vector4{1, 1, 0, 0}, Vector4{}));
    EXPECT_THAT(Vectors(0, "_TexSampleMode"), ElementsAre(Vector4{0, 1, 0, 0}, Vector4{}));
    EXPECT_THAT(materials[0]->GetFloatArray("_MMultiplierArr"), ElementsAre(2, 2));
    EXPECT_FALSE(materials[0]->Contains("_ScrollArr"));
    // The instances ask for 3500 and 3200; the lower one is set.
    EXPECT_EQ(materials[0]->RenderQueue(), 3200);

    EXPECT_THAT(Vectors(1, "_ScrollArr"), ElementsAre(Vector4{1, 2, 3, 4}));
    EXPECT_THAT(Vectors(1, "_UVFrame2"), ElementsAre(Vector4{5, 6, 7, 8}));
    EXPECT_THAT(Vectors(1, "_UVTransform2"), ElementsAre(Vector4{3, 3, 0, 0}));
    // Each layer has two places, and its mode picks the one that is 1: mode 0 for the first layer
    // gives 1, 0 and mode 1 for the second gives 0, 1.
    EXPECT_THAT(Vectors(1, "_TexSampleMode"), ElementsAre(Vector4{1, 0, 0, 1}));
    // The 2500 of the instance is raised to 3000.
    EXPECT_EQ(materials[1]->RenderQueue(), 3000);
}

TEST_F(MergedEffectTest, MovesWithTime) {
    Read(kMoving);
    // The first curve names no target, which is logged without ending the read.
    EXPECT_THAT(logged_, testing::HasSubstr("找不到动kq画的目标合并物体！数据错误"));
    ASSERT_TRUE(effect.ApplyToMaterials(materials));
    // The first matrix of the clip already applies before any update.
    EXPECT_EQ(Vectors(0, "_TransRow0")[0].w, 100);

    effect.UpdateAt(0.5f, materials);
    // The colours behind the rotation belong to it; the last curve stands for all four channels.
    EXPECT_THAT(Vectors(0, "_TintColorArr"), ElementsAre(Vector4{1, 10, 0, 1}, Vector4{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_THAT(materials[0]->GetFloatArray("_MMultiplierArr"), ElementsAre(2, 2));
    EXPECT_THAT(materials[1]->GetFloatArray("_MMultiplierArr"), ElementsAre(2));
    // The colour curve replaces the second factor of the multiplier: 4 * 0.25 = 1. At 0.5 the
    // product happens to equal the unmoved value, so this time shows the difference.
    effect.UpdateAt(0.25f, materials);
    EXPECT_THAT(materials[0]->GetFloatArray("_MMultiplierArr"), ElementsAre(2, 1));

    // The matrices repeat every three frames: 29 leaves a remainder of 2 and gives 102, 31 leaves
    // 1 and gives 101.
    for (auto [time, x] : {std::pair{0.04f, 101}, {0.999f, 102}, {1.0f, 101}}) {  // frames 1, 29 and 31 of 3
        effect.UpdateAt(time, materials);
        EXPECT_EQ(Vectors(0, "_TransRow0")[0].w, x) << time;
        EXPECT_EQ(Vectors(0, "_TransRow0")[1].w, 20);
    }
}

TEST_F(MergedEffectTest, NeedsItsMaterialsAndItsData) {
    Read(kMoving);
    // A lost material makes ApplyToMaterials return false, but the message about released
    // resources must not appear until the effect itself is destroyed. UpdateAt has to get by in
    // both states.
    engine::DestroyImmediate(materials[1].Get());
    EXPECT_FALSE(effect.ApplyToMaterials(materials));
    EXPECT_EQ(logged_.find("资源"), std::string::npos);
    effect.UpdateAt(1, materials);
    effect.Destory();
    EXPECT_FALSE(effect.ApplyToMaterials(materials));
    EXPECT_THAT(logged_, testing::HasSubstr("资源是kq否已被销毁:True,资源已被释放kq但仍再次播放特效"));
    effect.UpdateAt(1, materials);
}

TEST_F(MergedEffectTest, RefusesWhatIsBroken) {
    // Among these are a part that claims 2147483647 instances, a wrong label, an instance at place
    // 2 of a part that holds two, a part number far out of range, and a curve whose target is part
    // 2 when only 0 and 1 exist.
    const core::Bytes broken[] = {
        Int(1) + Text("") + Int(0x7FFFFFFF) + Int(0) + Bytes({0}) + kInstances,
        kParts + Bytes({0}) + Text("Transform") + Int(0) + Int(0),
        kParts + Bytes({0}) + Text("Tranform") + Int(1) + Instance(0, 2, 0, 0) + Int(0),
        kParts + Bytes({0}) + Text("Tranform") + Int(1) + Instance(0xFFFFFFFF, 0, 0, 0) + Int(0),
        kParts + Bytes({0}) + Text("Tranform") + Int(0) + Int(1) + Int(0) + Int(3) + core::Bytes(60),
        kParts + Bytes({1}) + Int(1) + Int(0) + Int(1) + Curve(kColor, {2, 0}) + Bytes({0}) + kInstances + kFrames,
    };
    for (const core::Bytes& bytes : broken) EXPECT_THROW(Read(bytes), engine::Error) << &bytes - broken;
    // kMoving includes the optional clip, so cutting it at each length tries the end of data in
    // every section.
    for (std::size_t length = 0; length < kMoving.size(); ++length)
        EXPECT_THROW(Read({kMoving.begin(), kMoving.begin() + static_cast<std::ptrdiff_t>(length)}), engine::Error);
}

TEST(MergeDescriptionTest, ReadsTheWholeRecord) {
    auto named = [](std::string_view name) { return Text(name) + Int(6) + Bytes({1}); };
    auto member = [](std::string_view object, std::string_view key) {
        return Bytes({1}) + Int(9) + Text(object) + Text(key) + Text("extra") + Int(1) + Text("alias");
    };
    // The four floats of the rectangle end with its height, and the item carries its length, 2,
    // ahead of its two bytes.
    const core::Bytes start = Int(3) + Text("title") + Text("dropped") + named("header") + Int(1) + named("rect") +
                              Text("t") + Floats({1, 2, 3, 4}) + Int(1) + named("item") + Int(2) + Bytes({5, 6}) +
                              Int(0);
    const core::Bytes end = Text("") + Text("") + Text("") + Text("");
    // Two groups follow: tree and bush in the first, rock alone in the second. The key a occurs in
    // both, to show which one a lookup returns.
    QelmarStream stream(start + Int(2) + Bytes({0}) + Int(2) + member("tree", "a") + member("bush", "b") + Bytes({0}) +
                        Int(1) + member("rock", "a") + end);
    MergeDescription merge;
    merge.Read(stream);
    EXPECT_EQ(stream.GetRemaining(), 0u);
    EXPECT_EQ(merge.version, 3);
    EXPECT_EQ(merge.header.id, 6u);
    EXPECT_EQ(merge.rects.Find("rect")->height, 4);
    EXPECT_EQ(merge.streams.Find("item")->data.Length(), 2u);
    EXPECT_EQ(merge.batches.FindGroup("tree")->members.records.size(), 2u);
    // A group is found by the object name of its first member, so bush, the second, does not lead
    // to one.
    EXPECT_EQ(merge.batches.FindGroup("bush"), nullptr);
    // The later group wins when a key repeats.
    EXPECT_EQ(merge.batches.FindMember("a")->objectName, "rock");
    EXPECT_TRUE(merge.batches.IsMerged("bush"));
    EXPECT_FALSE(merge.batches.IsMerged("rock"));

    // A group without members has no first member to be found by, and reading it throws.
    QelmarStream withoutMembers(start + Int(1) + Bytes({0}) + Int(0) + end);
    EXPECT_THROW(MergeDescription().Read(withoutMembers), core::OutOfRangeError);
}

}  // namespace
}  // namespace data
