/*
 * Moves cut-scene items through time without a player and checks where their keys put them. Played
 * joins one item's data with a node: for a given time it finds the current key of each type, tells
 * that type's callback of entering, leaving and updating, and then reads place or direction from
 * the node. The expected values follow from the key times, the interpolation factors and the
 * points.
 */
#include <gmock/gmock.h>

#include "cutscene/data/CutSceneData.h"
#include "cutscene/keys/KeyCallBack.h"

namespace cutscene {
namespace {

using engine::Vector3;
using enum CutSceneKeyType;

/// An item with a node, whose keys act as if it played.
template <class Item>
struct Played {
    explicit Played(std::shared_ptr<Item> item) : data(std::move(item)) {}
    ~Played() { engine::DestroyImmediate(item.gameObject); }

    // The search starts at the head key on each call, so time may also go backwards. A type whose
    // first key is still to come is skipped.
    void To(float time) {
        for (CutSceneKeyType type : data->KeyTypeList()) {
            auto& [callBack, current] = tracks[type];
            if (!callBack) callBack = CreateKeyCallBack(type, item);
            const CutSceneKeyBase* key = nullptr;
            for (const auto* each = data->GetHeadKey(type); each && each->KeyTime <= time; each = each->Next)
                key = each;
            if (!key) continue;
            if (key != current) {
                if (current) callBack->KeyExit();
                callBack->KeyEnter(*(current = key));
            }
            callBack->KeyUpdate(time, key->GetInterpolation(time));
        }
    }
    Vector3 At(float time) {
        To(time);
        return item.gameObject->GetTransform().Position();
    }
    Vector3 Facing(float time) {
        To(time);
        return item.gameObject->GetTransform().Forward();
    }

    // The order of these fields matters: item refers to *data and roles while it is built, so both
    // must be declared before it.
    std::shared_ptr<Item> data;
    CutSceneRoleManager roles;
    KeyedItem item{.data = *data, .roles = roles, .gameObject = engine::Create<engine::Node>("role")};
    std::map<CutSceneKeyType, std::pair<std::unique_ptr<KeyCallBack>, const CutSceneKeyBase*>> tracks;
};

/// From (0, 0, 0) at 2 seconds to (8, 0, 0) at 6.
std::shared_ptr<ObjectCutSceneData> MakeWalk(const std::vector<Vector3>& bends = {}) {
    auto role = std::make_shared<ObjectCutSceneData>();
    auto& keys = role->Keys<CutScenePositionKey>(ePosition);
    keys.resize(2);
    keys[0].KeyTime = 2;
    // One divided by the 4 seconds up to the next key: at time 4 the way is half done, (4 - 2) *
    // 0.25 = 0.5.
    keys[0].interpolationCoe = 0.25f;
    keys[0].Points = {{}};
    keys[0].Points.insert(keys[0].Points.end(), bends.begin(), bends.end());
    keys[1].KeyTime = 6;
    keys[1].Points = {{8, 0, 0}};
    role->Link();
    return role;
}

void ExpectNear(Vector3 a, Vector3 b, const char* what = "") {
    EXPECT_LT((a - b).Magnitude(), 1e-4f) << what << ": " << a.x << ", " << a.y << ", " << a.z;
}

TEST(CutSceneKeys, LeadAnItemOnItsWay) {
    using enum CutSceneTransitionMode;
    // One bend gives a quadratic curve: half-way, x is 0.5 * 4 + 0.25 * 8 = 4 and y is 0.5 * 4 =
    // 2. Two bends give a cubic one with weights 1/8, 3/8, 3/8 and 1/8, so y is 3/8 * 4 twice, 3.
    // With three bends the item stays at its start until the next key.
    const struct {
        const char* what;
        std::vector<Vector3> bends;
        CutSceneTransitionMode mode;
        Vector3 halfWay;
    } cases[] = {
        {"straight", {}, eSmooth, {4, 0, 0}},
        {"at once", {}, eImmediately, {8, 0, 0}},
        {"at the end", {}, eLazy, {}},
        {"one bend", {{4, 4, 0}}, eSmooth, {4, 2, 0}},
        {"two bends", {{0, 4, 0}, {8, 4, 0}}, eSmooth, {4, 3, 0}},
        {"more bends than there can be", {{1, 1, 1}, {2, 2, 2}, {3, 3, 3}}, eSmooth, {}},
    };
    for (const auto& each : cases) {
        const auto walk = MakeWalk(each.bends);
        walk->Keys<CutScenePositionKey>(ePosition)[0].TransitionMode = each.mode;
        Played role(walk);
        ExpectNear(role.At(4), each.halfWay, each.what);
        ExpectNear(role.At(7), {8, 0, 0}, each.what);
    }
}

// Two halts of one second leave 2 of the 4 seconds for 8 units, so the item walks 4 units a
// second. It has come to 4 when the first halt begins and to 6 at the second; at 5.999 it has
// walked 1.999 seconds, which makes 7.996.
TEST(CutSceneKeys, AnItemHaltsAndIsThereInTimeAllTheSame) {
    const auto walk = MakeWalk();
    CutScenePositionKey& key = walk->Keys<CutScenePositionKey>(ePosition)[0];
    key.StopNodes = {{3, 1}, {4.5f, 1}};
    key.TotalStopTime = 2;
    Played role(walk);
    ExpectNear(role.At(2.5f), {2, 0, 0});
    for (float time : {3.0f, 3.5f, 4.0f}) ExpectNear(role.At(time), {4, 0, 0}, "the first halt");
    for (float time : {4.5f, 5.2f}) ExpectNear(role.At(time), {6, 0, 0}, "the second halt");
    ExpectNear(role.At(5.999f), {7.996f, 0, 0});
    key.TotalStopTime = 4;
    ExpectNear(role.At(3), {8, 0, 0}, "without time to walk");
}

TEST(CutSceneKeys, AnItemFacesItsWayOrAnother) {
    const auto walk = MakeWalk({{4, 8, 0}});
    walk->Keys<CutSceneRotateKey>(eRotation).emplace_back().DirType = CutSceneDirType::eLevelTangent;
    Played role(walk);
    role.To(2);  // both keys act from then on
    ExpectNear(role.Facing(2.5f), {1, 0, 0});
    walk->Keys<CutSceneRotateKey>(eRotation)[0].DirType = CutSceneDirType::eTangent;
    // Forgetting the tracks makes the next To enter both keys again, now with the changed DirType.
    role.tracks.clear();
    role.To(3);
    // The curve climbs by 16 * (1 - 2t) for every 8 along x: 45 degrees up at time 3, where t is
    // 0.25, and 45 down at time 5, so y is about 0.7 and -0.7.
    EXPECT_GT(role.Facing(3).y, 0.5f);
    EXPECT_LT(role.Facing(5).y, -0.5f);

    // Before the other one comes, and after it has gone.
    ObjectCutSceneData other;
    // This role has a node just between 3 and 4. Before that the watcher, at the origin, looks at
    // the role's first point, and afterwards at its last, hence the opposite points on z.
    other.RoleEditID = 5;
    other.BeginTime = 3;
    other.EndTime = 4;
    other.Keys<CutScenePositionKey>(ePosition).resize(2);
    other.Keys<CutScenePositionKey>(ePosition)[0].Points = {{0, 0, 9}};
    other.Keys<CutScenePositionKey>(ePosition)[1].Points = {{0, 0, -9}};
    const auto watcher = std::make_shared<ObjectCutSceneData>();
    CutSceneRotateKey& look = watcher->Keys<CutSceneRotateKey>(eRotation).emplace_back();
    look.DirType = CutSceneDirType::eTargetObject;
    look.LookRoleID = 5;
    Played second(watcher);
    second.roles.AddRole(other);
    ExpectNear(second.Facing(1), {0, 0, 1});
    engine::Node* node = second.roles.CreateRoleNode(5, "other", nullptr);
    node->GetTransform().SetPosition({9, 0, 0});
    ExpectNear(second.Facing(3.5f), {1, 0, 0});
    engine::DestroyImmediate(node);
    ExpectNear(second.Facing(5), {0, 0, -1});
}

TEST(CutSceneKeys, ACameraGoesOnAfterItsClipAndStopsAtTheNextKey) {
    const auto camera = std::make_shared<CameraCutSceneData>();
    auto& keys = camera->Keys<CutSceneCamPosKey>(ePosition);
    keys.resize(2);
    // One over the 2 seconds up to the clip, not over the 6 up to the next position key: the
    // camera first heads for ClipBeginPos.
    keys[0].interpolationCoe = 0.5f;
    keys[0].Points = {{}};
    keys[1].KeyTime = 6;
    keys[1].Points = {{20, 0, 0}};
    CutSceneCamAnimClipKey& clip = camera->Keys<CutSceneCamAnimClipKey>(eCamClip).emplace_back();
    clip.KeyTime = 2;
    clip.ClipTimeLen = 2;
    clip.ClipBeginPos = {0, 4, 0};
    clip.ClipEndPos = {10, 0, 0};
    // The clip ends at 4 and the next key comes at 6; at 5 the camera is half-way between 10 and
    // 20.
    clip.interpolationCoePos = 0.5f;
    camera->Link();
    Played view(camera);
    ExpectNear(view.At(1), {0, 2, 0}, "towards the clip");
    const Vector3 before = view.At(2);
    ExpectNear(view.At(3), before, "the clip leads");
    ExpectNear(view.At(5), {15, 0, 0}, "towards the next key");
    ExpectNear(view.At(9), {20, 0, 0}, "the key leads again");
}

TEST(CutSceneKeys, ACameraGoesFromClipToClipByTheKeyBetweenThem) {
    const auto camera = std::make_shared<CameraCutSceneData>();
    CutSceneCamPosKey& key = camera->Keys<CutSceneCamPosKey>(ePosition).emplace_back();
    CutSceneCamRotKey& turn = camera->Keys<CutSceneCamRotKey>(eRotation).emplace_back();
    key.KeyTime = turn.KeyTime = 4;
    // From the key at 4 to the second clip at 6 is 2 seconds. At 5 the angle is half-way from 60
    // to 120, and 90 degrees about y turn forward from z to x.
    key.interpolationCoe = turn.interpolationCoe = 0.5f;
    key.Points = {{8, 0, 0}};
    turn.EulerAngles = {0, 60, 0};
    auto& clips = camera->Keys<CutSceneCamAnimClipKey>(eCamClip);
    clips.resize(2);
    clips[0].ClipTimeLen = clips[1].ClipTimeLen = 2;
    clips[0].interpolationCoePos = clips[0].interpolationCoeRot = 0.5f;
    clips[1].KeyTime = 6;
    clips[1].ClipBeginPos = {8, 6, 0};
    clips[1].ClipBeginAngle = {0, 120, 0};
    camera->Link();
    Played view(camera);
    view.To(0);
    ExpectNear(view.At(3), {4, 0, 0}, "to the key");
    ExpectNear(view.At(5), {8, 3, 0}, "from there to the second clip");
    ExpectNear(view.Facing(5), {1, 0, 0}, "half-way round");
}

}  // namespace
}  // namespace cutscene
