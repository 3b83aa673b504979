/*
 * Turns a track's relative frame keys into absolute ones, once, and later hands them to the
 * player. Init must come before Apply, which passes on the tracks that Init built and does nothing
 * while there are none.
 */
#include "element/play/FrameKeyLerpManager.h"

#include "core/config/ScreenConfig.h"
#include "engine/scene/Node.h"
#include "object/node/ObjectWrapper.h"

namespace element {

using core::KeyFrameType;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

void FrameKeyLerpManager::Init(const object::ObjectWrapper& object, const TrackFrameKeys& keys, Vector3 position,
                               Vector3 scale) {
    if (LerpEnable()) return;
    const Quaternion turned = Quaternion::Euler(object.GetEuler());
    const auto add = [this](KeyFrameType kind, const FrameKeyChannel& channel, auto&& convert) {
        // A channel without keys adds no track, so keys that are empty throughout leave LerpEnable
        // false.
        if (channel.Keys.empty()) return;
        core::KeyData& track = tracks_.emplace_back();
        track.kind = kind;
        for (const FrameKeyChannel::Key& key : channel.Keys) track.keys.push_back({key.Time, convert(key.Value)});
    };
    add(KeyFrameType::ePos, keys.Offset, [&](Vector3 value) {
        Vector3 offset = turned * engine::Scale(value, scale);
        // Done before the position is added, so that only the offset is affected.
        core::ScreenConfig::RemoveViewScale(offset);
        offset += position;
        return Vector4{offset.x, offset.y, offset.z, 0};
    });
    add(KeyFrameType::eRotate, keys.Rotation, [&](Vector3 value) {
        // A key of zero rotation yields the object's own rotation at the time of Init.
        const Quaternion rotation = Quaternion::Euler(value) * turned;
        return Vector4{rotation.x, rotation.y, rotation.z, rotation.w};
    });
    add(KeyFrameType::eScale, keys.Scale, [&](Vector3 value) {
        const Vector3 size = engine::Scale(value, scale);
        return Vector4{size.x, size.y, size.z, 0};
    });
}

void FrameKeyLerpManager::Apply(object::ObjectWrapper& object) {
    if (LerpEnable() && object.GetNode()) player_.InitData(&object.GetNode()->GetTransform(), tracks_);
}

}  // namespace element
