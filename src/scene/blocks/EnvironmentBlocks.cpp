/*
 * Moves the light, sky, camera, shadow and image effects of a map between memory and a stream. The
 * order of the fields in each Transfer is that of the file and differs in places from the
 * declarations, so it must not be tidied. Only Apply reaches beyond the data, handing the read
 * values to the effects.
 */
#include "scene/blocks/EnvironmentBlocks.h"

#include "core/service/PostEffects.h"
#include "engine/log/Log.h"
#include "scene/blocks/StoredValues.h"

namespace scene {

void RenderSetting::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, terrainLightMap);
    TransferPacked(stream, ambientLight);
    TransferAll(stream, ambientIntensity, ambientMode, fogMode);
    TransferPacked(stream, ambientEquator);
    TransferPacked(stream, ambientGround);
    TransferAll(stream, fog);
    TransferPacked(stream, fogColor);
    TransferAll(stream, fogDensity, fogStart, fogEnd);
}

void SkyBoxData::Transfer(QelmarStream& stream, int version) {
    if (version >= 2) TransferAll(stream, resourceId);
    TransferAll(stream, name);
    // The old form has only a name. The error is logged, but the transfer goes on, so that
    // clearMode is still taken from its place.
    if (version < 2) engine::Log::Error(kTooOld);
    TransferAll(stream, clearMode);
}

void CameraData::Transfer(QelmarStream& stream, int version) {
    // The far plane stands before the near one in the file.
    TransferAll(stream, fieldOfView, farClip, nearClip, kept.a, kept.b, kept.c, kept.d, kept.e, kept.f, kept.g);
    TransferPacked(stream, background);
    TransferAll(stream, kept.h, kept.i, kept.j, kept.k, kept.l, kept.m, kept.n, orthographic, orthographicSize,
                rotation, position);
    if (version >= 2) TransferAll(stream, kept.o, kept.p);
}

void ShadowSetting::Transfer(QelmarStream& stream, int) {
    TransferAll(stream, direction);
    // Reading has to take the stored w to stay in step, and then replaces it with the map's ground
    // height.
    if (stream.IsRead()) direction.w = groundHeight_;
}

void ExtendInfoItem::Transfer(QelmarStream& stream) {
    TransferAll(stream, name, value);
}

void ExtendInfoList::Transfer(QelmarStream& stream) {
    TransferAll(stream, worldType, effectKind);
    TransferRecords(stream, items, 6);
}

void ExtendInfoList::Apply() const {
    // The values are set one by one, so if one throws, those before it are already in force.
    for (const ExtendInfoItem& item : items)
        core::Ask<core::PostEffects>().SetFloat(worldType, effectKind, item.name, item.value);
}

void PostEffectData::Transfer(QelmarStream& stream, int) {
    TransferRecords(stream, effects, 12);
}

}  // namespace scene
