/*
 * Holds one table row for each kind of track, with its names, description and traits, and turns
 * stored numbers into enum values. A row's position is the kind's number, so rows can't be moved
 * or removed without changing what existing data means. Lookups by kind go through RowOf, which
 * answers with the first row for a kind outside the table. The conversions at the end give a
 * fallback for unknown numbers instead of failing, and some of them log an error too.
 */
#include "element/data/TrackKinds.h"

#include <algorithm>

#include "core/enums/EnumTable.h"
#include "engine/log/Log.h"

namespace element {
namespace {

// Kinds with kArrives are both endless and once-only: TrackData::Transfer sets their EndTime to
// kEndlessTime, and CanPlayForever is false for them.
constexpr unsigned kBoth = kIn3D | kIn2D, kArrives = kEndless | kOnceOnly;

/// By the kind's number.
constexpr struct Row {
    // These point to string literals, so the views handed out by the name functions stay valid for
    // the whole run.
    std::string_view key, display, description;
    // Bits joined with |, tested one at a time by HasTrait.
    unsigned traits;
    std::string_view lookupName{};  ///< where it isn't the key
} kRows[] = {
    {"nullres", "未知", "未知", 0},
    {"AttachBone", "绑定骨骼", "绑定到角色骨骼，并播放动画", kBoth | kMutes},
    {"AttachPos", "绑定位置", "绑定到场景坐标，并播放动画", kBoth | kMutes},
    {"Sound", "声音", "播放音效", kIn3D},
    {"Fly", "2D飞行轨迹", "2D飞行轨迹，不计算Y，到目标角色骨骼处", kBoth | kArrives | kMutes | kHitsLate},
    {"LinkObject", "链接", "从角色骨骼，链接到目标角色骨骼处", kBoth | kMutes},
    {"eKnockBack", "击退", "击退角色", kIn3D | kArrives | kDelayed},
    {"Aniamtion", "动作", "播放角色的动作", kBoth | kDelayed},
    {"SlowMotion", "减速", "慢动作", kIn3D | kUnused},
    {"ColorEx", "闪白", "形象闪白", kBoth | kDelayed},
    {"AfterImage", "残影", "残影效果", kIn3D | kDelayed},
    {"Hide", "隐藏", "隐藏角色", kBoth | kDelayed},
    {"CameraEffect", "震屏",
     "抖动摄像机焦点或者抖动摄像机位置，产生抖屏效果，勾选抖动焦点参数，则使用抖动摄像机焦点，否则，使用抖动摄像机位置",
     kBoth | kDelayed},
    {"SplineFly", "曲线飞行", "sin曲线飞行到目标处，不计算Y高度偏移", kIn3D | kArrives | kMutes | kHitsLate},
    {"Move", "移动", "移动角色", kBoth | kOnceOnly | kDelayed},
    {"Spiral", "螺旋轨迹", "物件进行螺旋运动", kIn3D | kMutes | kUnused},
    {"Blur", "模糊", "全局模糊", kIn3D | kDelayed | kUnused},
    {"Distortion", "扭曲", "全局扭曲", kIn3D | kDelayed | kUnused},
    {"FootPrint", "足迹", "显示足迹", kIn3D | kUnused},
    {"PostSprite", "屏幕精灵", "全屏图片序列效果", kBoth | kDelayed},
    {"SceneLight", "场景高亮", "让场景的指定区域变亮", kIn3D | kUnused},
    {"HeadTitle", "头顶跳字", "头顶文字", kIn3D | kUnused},
    {"LinerFly3D", "3D飞行轨迹", "3D飞行轨迹", kIn3D | kArrives | kMutes | kHitsLate},
    {"Inserve", "反转可见性", "反转对象身上挂点名称包含 ‘_open’ 的可见性", kIn3D | kDelayed, "eInverseVisible"},
    {"ObjectRotate", "旋转角色", "旋转角色", kBoth, "eObjectRotate"},
    {"eRandomFly", "黑龙波", "随机飞行特效轨迹", kIn3D | kMutes},
    {"eCharge", "冲锋", "冲锋到指定目的地", kIn3D | kArrives | kDelayed | kHitsLate},
    {"eTeleport", "瞬移", "瞬间移动到指定目的地（扩展碰撞范围只有瞬移到对象才有效）", kIn3D | kDelayed},
    {"eLightingBolt", "闪电链", "抖动闪电链", kIn3D | kMutes},
    {"eDisplayDead", "死亡下沉", "尸体渐渐下沉，透明度降低，然后再消失", kIn3D | kOnceOnly | kDelayed},
    {"eDropFly", "掉落物飞行", "掉落物飞行到目标身上", kIn3D | kUnused},
    {"eWeaponRot", "武器旋转", "武器围绕角色进行自传和公转", kIn3D | kMutes},
    {"eSpecialFly", "特殊飞行轨迹", "特殊飞行轨迹", kIn3D | kArrives | kMutes | kHitsLate},
    {"eAttackedShake", "受击抖动", "受击后抖动", kIn3D | kDelayed | kUnused},
    {"eDropItem", "物品掉落", "从NPC身上掉落道具到地面", kIn3D | kArrives},
    {"eObjectScale", "缩放角色", "缩放角色,将模型放大缩小", kIn3D},
    {"eThroughFly", "链接飞行轨迹", "飞行轨迹，依次穿透多个指定的目标",
     kIn3D | kArrives | kMutes | kHitsLate | kUnused},
    {"eKnockBack2D", "击退(2D)", "击退角色(2D)", kIn2D | kArrives | kDelayed},
    {"eRandomFly2D", "黑龙波(2D)", "随机飞行特效轨迹(2D)", kIn2D | kMutes},
    {"PostEffect", "后期效果", "后期效果，目前支持扭曲, 支持k关键帧", kIn3D | kDelayed, "ePostEffect"},
    {"eFollowObject", "跟随角色", "特效跟随某个角色骨骼移动", kIn3D | kMutes},
    {"eFlyVarySpeed", "变速飞行轨迹", "2D飞行轨迹，速度可以使用关键帧定义", kBoth | kArrives | kMutes | kHitsLate,
     "FlyVarySpeed"},
    {"eDissolveAttachBone", "溶解绑定骨骼", "溶解绑定骨骼特效", kIn3D | kMutes},
    {"eDissolveAttachPostion", "溶解绑定位置", "溶解绑定位置特效", kIn3D | kMutes},
    {"SplineFly3D", "3D曲线飞行", "抛物线曲线飞行到目标处，计算Y高度偏移", kIn3D | kArrives | kMutes | kHitsLate},
};

const Row& RowOf(ElementTrackType kind) {
    // A negative number becomes a huge unsigned one, so the single comparison below catches both
    // ends of the range.
    const auto index = static_cast<std::size_t>(kind);
    return kRows[index < std::size(kRows) ? index : 0];
}

}  // namespace

bool HasTrait(ElementTrackType kind, TrackTraits trait) {
    // Any shared bit turns into true. The row for "Fly" has kOnceOnly by way of kArrives, while
    // "Sound" has only kIn3D.
    return RowOf(kind).traits & trait;
}

ElementTrackType ElementTrackTypeNames::ToKind(int value) {
    // Taken from the table's size, so a row added at the end is accepted at once. With the 45 rows
    // here the last number is 44, and 45 gives eNone.
    constexpr auto kLast = static_cast<ElementTrackType>(std::size(kRows) - 1);
    return core::InRange(value, ElementTrackType::eAttachBone, kLast).value_or(ElementTrackType::eNone);
}
std::string_view ElementTrackTypeNames::KeyName(ElementTrackType kind) {
    // This is the key even where a lookupName exists, so the result doesn't always lead back
    // through KindFromName: "Inserve" is found there only as "eInverseVisible".
    return RowOf(kind).key;
}
std::string_view ElementTrackTypeNames::DisplayName(ElementTrackType kind) {
    return RowOf(kind).display;
}
std::string_view ElementTrackTypeNames::Description(ElementTrackType kind) {
    // Like the other texts, this comes from the first row for a kind outside the table.
    return RowOf(kind).description;
}

std::string ElementTrackTypeNames::KeyNameList() {
    std::string list;
    std::for_each(std::begin(kRows), std::end(kRows) - 1, [&](const Row& row) { list.append(row.key).append(","); });
    return list;
}

int ElementTrackTypeNames::KindFromName(std::string_view name) {
    // Starts behind the first row, so "nullres" is not found and gives -1 like any unknown name.
    const auto row = std::find_if(std::begin(kRows) + 1, std::end(kRows), [name](const Row& row) {
        // A lookupName replaces the key instead of adding to it: "ePostEffect" gives 39, but
        // "PostEffect" gives -1. Case counts.
        return name == (row.lookupName.empty() ? row.key : row.lookupName);
    });
    // The distance from the table's start, not from where the search began, is the kind's number:
    // "AttachBone" gives 1.
    return row == std::end(kRows) ? -1 : static_cast<int>(row - std::begin(kRows));
}

TrackLinkType ToLinkType(int value) {
    // An unknown number becomes eLinkStart, not eNone, so such a track still counts as linked.
    return core::InRange(value, TrackLinkType::eNone, TrackLinkType::eLinkEnd).value_or(TrackLinkType::eLinkStart);
}
FrameKeyChannelKind ToChannelKind(int value) {
    // Unknown numbers become eNone without an entry in the log.
    return core::InRange(value, FrameKeyChannelKind::eNone, FrameKeyChannelKind::eOffset)
        .value_or(FrameKeyChannelKind::eNone);
}
FrameKeyValueType ToValueType(int value) {
    const auto known = core::InRange(value, FrameKeyValueType::eFloat, FrameKeyValueType::eVector4);
    // Logged because the type decides how many numbers each key has: with the fallback to a float,
    // one number is read for each key of the channel.
    if (!known) engine::Log::Error("未知关kq键帧类型");
    return known.value_or(FrameKeyValueType::eFloat);
}
ElementScaleMode ToScaleMode(int value) {
    // Numbers outside the range quietly become eOneScale.
    return core::InRange(value, ElementScaleMode::eOneScale, ElementScaleMode::eGridRepeat)
        .value_or(ElementScaleMode::eOneScale);
}
LinkTargetMode ToLinkTargetMode(int value) {
    // Only 0 means a position; every other number, negative ones included, means an object.
    return value == 0 ? LinkTargetMode::eLink2Pos : LinkTargetMode::eLink2Obj;
}
SplineBlendMode ToSplineBlendMode(int value) {
    // Only 1 chooses eLinerToSin; 0 and all other numbers give eSinToLiner.
    return value == 1 ? SplineBlendMode::eLinerToSin : SplineBlendMode::eSinToLiner;
}
FlyPathKind ToFlyPathKind(int value) {
    const auto known = core::InRange(value, FlyPathKind::ePos2Pos, FlyPathKind::eDest2Dest);
    // The number goes into the log since the result no longer shows it: an unknown path looks just
    // like a stored eSrc2Dest.
    if (!known) engine::Log::Error("未知的飞行kq轨迹枚举类型！" + std::to_string(value));
    return known.value_or(FlyPathKind::eSrc2Dest);
}

}  // namespace element
