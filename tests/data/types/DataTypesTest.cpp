/*
 * Checks small data types and helpers by their results: bit sets, camera settings, planes, light
 * masks, mesh arrays and the order of behaviours. Two tests lean on shared state: bit sets come
 * from a pool and go back to it, and LightMaskRegistry keeps its masks statically, so its test
 * removes what it registered. Many cases pin down input that is too short, too long or out of
 * range, which some calls ignore and others answer with an exception.
 */
#include <gmock/gmock.h>

#include "core/containers/PoolSingleton.h"
#include "core/log/Errors.h"
#include "data/types/BitSetFactory.h"
#include "data/types/CameraRecords.h"
#include "data/types/LightMaskRegistry.h"
#include "data/types/MeshDataUtil.h"
#include "data/types/Plane3D.h"
#include "data/types/TypeIdRegistry.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"

namespace data {
namespace {

using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

TEST(BitSetTest, KeepsNumbersAtAnyPlace) {
    BitSet64 set;
    // The first value covers bits 30 to 34 and so spans two words; the third is wider than its 29
    // bits and must be cut to them, or it would spill into the first.
    for (auto [value, offset, width] : {std::tuple{21u, 30, 5}, {1u, 0, 1}, {0xFFFFFFFFu, 1, 29}, {9u, 60, 4}}) {
        set.SetValue(value, offset, width);
        EXPECT_EQ(set.GetValue(offset, width), value & (width < 32 ? (1u << width) - 1 : ~0u)) << offset;
    }
    // 21 is 10101 in binary and starts at bit 30, so bits 32 to 34 hold its upper three digits,
    // 101.
    EXPECT_EQ(set.GetValue(32, 3), 5u);  // without what lies above it in the last word
    // Bits 60 to 64 would run past the last bit, 63, so nothing is written. The 9 (1001) stored
    // there survives, which shows below when clearing bit 63 leaves 1.
    set.SetValue(31, 60, 5);
    EXPECT_EQ(set.GetValue(60, 5), 0u);
    EXPECT_EQ(set.GetValue(-1, 2), 0u);
    set.SetBit(63, false);
    EXPECT_FALSE(set.TestBit(63));
    EXPECT_FALSE(set.TestBit(64));
    EXPECT_EQ(set.GetValue(60, 4), 1u);
    set.Clear();
    set.SetValue(0x80000001, 16, 32);
    EXPECT_EQ(set.GetValue(16, 32), 0x80000001u);
}

TEST(BitSetTest, ComparesAndCounts) {
    BitSet32 a;
    BitSetAny b;
    b.Reset(31);
    EXPECT_FALSE(a.IsEqual(b));
    b.SetBit(3, true);
    EXPECT_FALSE(a.ContainsAll(b));
    a.SetValue(0xF, 0, 4);
    EXPECT_TRUE(a.ContainsAll(b));
    // Even an empty set is not contained if its size differs.
    EXPECT_FALSE(a.ContainsAll(BitSet64()));
    // The length is the place of the highest set bit plus one; -1 has all 32 bits set.
    for (auto [value, length] : {std::pair{-1, 32}, {0, 0}, {1, 1}, {255, 8}, {256, 9}})
        EXPECT_EQ(BitSet::GetLength(value), length);
    EXPECT_EQ(BitSet::ClearLowBits(0xFF, 4), 0xF0u);
}

TEST(BitSetTest, ComesEmptyFromItsPool) {
    // Declared before the factory, so that it exists first and is destroyed last.
    core::PoolSingleton pools;
    BitSetFactory factory;
    factory.InitSingleton();
    for (auto [bits, highest, words] : {std::tuple{32, 31, 1u}, {64, 63, 2u}, {128, 127, 4u}, {40, 40, 2u}}) {
        BitSet* used;
        {
            auto set = factory.GetBitSet(bits);
            set->SetBit(highest, true);
            // Kept only to compare addresses after the set has gone back to the pool.
            used = set.get();
        }
        auto again = factory.GetBitSet(bits);
        EXPECT_EQ(again.get(), used);
        EXPECT_EQ(again->maxBitIndex(), highest);
        // The bit set before lies in the last word, so a set that was not cleared would show here.
        // 40 bits need two words.
        EXPECT_EQ(again->AllValue(), std::vector<std::uint32_t>(words));
    }
}

TEST(CameraSettingTest, TravelsAsText) {
    CameraSetting setting;
    EXPECT_EQ(setting.ToString(), "0_0_0_-1_44_5");
    // Five parts are too few and leave the setting as it was, while a seventh part, as below, is
    // ignored.
    setting.FromString("1_2_3_4_5");
    EXPECT_EQ(setting.ToString(), "0_0_0_-1_44_5");
    setting.FromString("1.5_2_-3_4_5_6_7");
    EXPECT_EQ(setting.ToString(), "1.5_2_-3_4_5_6");
    // Fields are stored one at a time: the 9 is already in place when x throws, and the others
    // keep their former values.
    EXPECT_THROW(setting.FromString("9_x_9_9_9_9"), engine::DataError);
    EXPECT_EQ(setting.ToString(), "9_2_-3_4_5_6");
}

TEST(CameraSettingTest, Interpolates) {
    const CameraSetting from{.position = {0, 0, 0}, .distance = 1, .angle = 10};
    const CameraSetting to{.position = {10, 20, 30}, .distance = 3, .angle = 30, .speed = 9};
    CameraSetting out;
    // The span runs from 2 to 4, so 3 is halfway, and times outside it give the nearer end. The
    // speed of 9 is not carried over.
    for (auto [t, expected] : {std::pair{1.0f, "0_0_0_1_10_5"}, {3.0f, "5_10_15_2_20_5"}, {7.0f, "10_20_30_3_30_5"}}) {
        CameraSetting::Lerp(from, to, out, 2, 4, t);
        EXPECT_EQ(out.ToString(), expected);
    }
    // A span of no length must not lead to a division by zero; the start is returned.
    CameraSetting::Lerp(from, to, out, 2, 2, 2);
    EXPECT_EQ(out.ToString(), "0_0_0_1_10_5");
}

TEST(Plane3DTest, MeasuresFromThePlane) {
    Plane3D plane;
    // The order of the points decides which side is the front: here the normal is (1,0,0) x
    // (0,1,0), along positive z.
    plane.SetFromPoints({0, 0, 0}, {1, 0, 0}, {0, 1, 0});
    EXPECT_EQ(plane.normal, (Vector3{0, 0, 1}));
    EXPECT_EQ(plane.alignment, Plane3D::AlignZ);
    EXPECT_EQ(plane.GetDistance({5, 7, 2}), 2);
    EXPECT_TRUE(plane.IsInFront({5, 7, 2}));

    // First the normal, then a point on the plane: d is 2 * 3 = 6. Normalize divides by the length
    // 2, which leaves b at 1 and d at 3.
    plane = {{0, 2, 0}, {0, 3, 0}};
    EXPECT_EQ(plane.d, 6);
    EXPECT_EQ(plane.alignment, Plane3D::AlignY);
    EXPECT_EQ(plane.Normalize().GetDistanceToPoint({9, 4, 9}), 1);
    EXPECT_EQ(plane.ToString(), "Plane3D [a : 0, b : 1, c : 0, d : 3].");
    // A normal of length zero has no direction, and Normalize must not turn it into NaN.
    plane = {{0, 0, 0}, {0, 3, 0}};
    plane.Normalize();
    EXPECT_EQ(plane.GetDistance({1, 1, 1}), 0);
}

TEST(LightMaskRegistryTest, KeepsTheLatestFour) {
    std::vector<std::shared_ptr<LightMask>> masks;
    for (float i = 0; i < 5; ++i) {
        masks.push_back(std::make_shared<LightMask>(LightMask{{i * 100, 0, 0}, {i, 0, 0, 1}, {i * 100, 0, 0, 5}}));
        // The fifth mask comes back to slot 0 and pushes out the first.
        EXPECT_EQ(LightMaskRegistry::SetData(masks.back()), static_cast<int>(i) % 4);
    }
    EXPECT_TRUE(LightMaskRegistry::active());
    // The height of 100 does not count towards the distance, or none of the small radii below
    // would reach a mask.
    auto find = [](float x, float radius) { return LightMaskRegistry::FindMask({x, 100, 0}, radius).maskColor.x; };
    EXPECT_EQ(find(403, 0), 4);
    // 406 is 6 away from the centre at 400 and the mask reaches 5; the radius of 1 in the next
    // call closes the gap.
    EXPECT_EQ(find(406, 0), 0);
    EXPECT_EQ(find(406, 1), 4);
    EXPECT_EQ(LightMaskRegistry::FindMask({0, 0, 0}, 0).centerPos, Vector4{});  // its light fell out
    // All four masks are in reach. Mask 4, in slot 0, is returned although the centre of mask 2 is
    // nearest.
    EXPECT_EQ(find(200, 1000), 4);

    auto* material = engine::Create<engine::Material>();
    // With 1 the slots are written under numbered names; with 0, as below, a single mask is looked
    // up by position.
    LightMaskRegistry::ApplyToMaterial(*material, 1, {}, 0);
    EXPECT_EQ(material->GetVector("_maskColor0").x, 4);
    EXPECT_EQ(material->GetVector("_centerPos3"), (Vector4{300, 0, 0, 5}));
    LightMaskRegistry::ApplyToMaterial(*material, 0, {200, 0, 0}, 0);
    EXPECT_EQ(material->GetVector("_maskColor").x, 2);

    // The first mask has already lost its slot, so removing it must leave the other four alone.
    for (const auto& mask : masks) {
        EXPECT_TRUE(LightMaskRegistry::active());
        LightMaskRegistry::RemoveData(mask);
    }
    EXPECT_FALSE(LightMaskRegistry::active());
    // Without masks, zeros must overwrite what the material still holds from before.
    LightMaskRegistry::ApplyToMaterial(*material, 1, {}, 0);
    EXPECT_EQ(material->GetVector("_maskColor0"), Vector4{});
    engine::DestroyImmediate(material);
    EXPECT_THROW(LightMaskRegistry::SetSlot(masks[0], 4), core::OutOfRangeError);
}

TEST(MeshDataUtilTest, KeepsTheLengthsOfTheMesh) {
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->SetVertices(std::vector<Vector3>{{1, 2, 3}, {4, 5, 6}});
    mesh->SetColors(std::vector<engine::Color>{{1, 0, 0, 1}, {0, 1, 0, 0.5f}});
    mesh->SetTriangles(std::vector<int>{0, 1, 1});
    EXPECT_THAT(MeshDataUtil::GetVertices(*mesh), ElementsAre(1, 2, 3, 4, 5, 6));
    EXPECT_THAT(MeshDataUtil::GetColors(*mesh), ElementsAre(1, 0, 0, 1, 0, 1, 0, 0.5f));
    // The mesh has two vertices and takes six floats; the seventh is dropped. Five, as tried
    // below, are too few and throw.
    MeshDataUtil::SetVertices(*mesh, std::vector<float>{7, 8, 9, 10, 11, 12, 13});
    EXPECT_THAT(mesh->Vertices(), ElementsAre(Vector3{7, 8, 9}, Vector3{10, 11, 12}));
    MeshDataUtil::SetIndices(*mesh, std::vector<std::uint32_t>{1, 0, 0xFFFFFFFF, 5});
    EXPECT_THAT(MeshDataUtil::GetIndices(*mesh), ElementsAre(1u, 0u, 0xFFFFFFFFu));
    EXPECT_THROW(MeshDataUtil::SetVertices(*mesh, std::vector<float>(5)), core::OutOfRangeError);
    MeshDataUtil::SetUVs(*mesh, {});
    EXPECT_TRUE(MeshDataUtil::GetUVs(*mesh).empty());
    mesh->SetUV(0, std::vector<engine::Vector2>{{1, 2}, {3, 4}});
    MeshDataUtil::SetUVs(*mesh, std::vector<float>{5, 6, 7, 8});
    EXPECT_THAT(MeshDataUtil::GetUVs(*mesh), ElementsAre(5, 6, 7, 8));
    engine::DestroyImmediate(mesh);
}

TEST(TypeIdRegistryTest, OrdersBehaviours) {
    struct Behaviour {
        int _nOrder;
    };
    // The result is the sign of the comparison, not the difference: 3 against 5 gives -1, not -2.
    for (auto [a, b, order] : {std::tuple{3, 5, -1}, {5, 3, 1}, {4, 4, 0}})
        EXPECT_EQ(TypeIdRegistry::CompareBehaviours(Behaviour{a}, Behaviour{b}), order);
    EXPECT_EQ(TypeIdRegistry::MapId(8), 0);
}

}  // namespace
}  // namespace data
