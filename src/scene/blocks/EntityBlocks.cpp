/*
 * Moves the things of a map, and what is fixed about them, between memory and a stream. One
 * Transfer serves both directions, so the order of its calls is the file format, and the version
 * decides which fields are there. Things themselves pass through TransferThing, whether they stand
 * in a list, a group or behind a flat map. The resource checks are separate and only log.
 */
#include "scene/blocks/EntityBlocks.h"

#include "engine/log/Log.h"
#include "render/info/DisplayInfo.h"
#include "resource/items/ResourceManager.h"
#include "scene/blocks/StoredValues.h"

namespace scene {
namespace {

using render::DisplayInfo;

void TransferThing(QelmarStream& stream, DisplayInfoPtr& thing) {
    // Reading puts a new record in the place of whatever the pointer held. Writing uses the record
    // that is there, so the pointer can't be null then.
    if (stream.IsRead()) thing = DisplayInfo::Take();
    thing->Transfer(stream);
}

void CheckResource(const DisplayInfo& thing) {
    auto* resources = resource::ResourceManager::Instance;
    // Without a resource manager there is nothing to ask, and the check is passed over.
    if (resources && !resources->GetResInfo(thing.m_uResID))
        engine::Log::Error("Can not find resource by name: " + thing.m_strResName.value_or(""));
}

}  // namespace

void TransferThings(QelmarStream& stream, std::vector<DisplayInfoPtr>& things) {
    constexpr std::size_t kLeast = 125;
    TransferList(stream, things, kLeast, [&](DisplayInfoPtr& thing) { TransferThing(stream, thing); });
}

void EntityList::Transfer(QelmarStream& stream, int) {
    TransferThings(stream, objects);
}

void EntityList::CheckResources() const {
    for (const DisplayInfoPtr& thing : objects) CheckResource(*thing);
}

void EntityList3D::Transfer(QelmarStream& stream, int version) {
    EntityList::Transfer(stream, version);
    std::vector<LightMapInfo> lights;
    // The stream holds a plain list. The keys needn't be stored beside it, because each record
    // carries its objectId, from which the map is built again after reading.
    for (const auto& [id, light] : lightMapInfos) lights.push_back(light);
    TransferRecords(stream, lights, 27);
    if (!stream.IsRead()) return;
    lightMapInfos.clear();
    for (LightMapInfo& light : lights) {
        light.LinkChildren();
        // If two records name the same thing, the later one stays.
        lightMapInfos.insert_or_assign(light.objectId, std::move(light));
    }
}

const LightMapInfo* EntityList3D::GetLightMapInfo(int objectId) const {
    // The pointer leads into the map, so it is good only until the next reading clears it.
    const auto found = lightMapInfos.find(objectId);
    return found == lightMapInfos.end() ? nullptr : &found->second;
}

void EntityExtendRecord::Transfer(QelmarStream& stream, int version) {
    TransferAll(stream, active);
    // A field that the version lacks keeps the value it had. In version 1 hasMerge is such a
    // field, so a new record stays false and the merge fields are skipped.
    if (version >= 2) TransferAll(stream, hasMerge);
    if (hasMerge) {
        TransferAll(stream, mergeId);
        // The kind grew from a byte to a short with version 3; reading the wrong width would shift
        // everything after it.
        if (version >= 3)
            resource::TransferShort(stream, mergeKind);
        else
            resource::TransferByte(stream, mergeKind);
    }
    if (version >= 4) TransferAll(stream, minDeviceLevel);
    if (version < 5) return;
    hasVectors |= !stream.IsRead();  // they are written in any case
    // The vectors are in the stream even where the flag is false, so they can't be skipped.
    TransferAll(stream, hasVectors, vectorA, vectorB);
}

void EntityStaticInfo3D::Transfer(QelmarStream& stream, int version) {
    for (std::vector<EntityExtendRecord>* list : {&near, &far})
        TransferList(stream, *list, 6, [&](EntityExtendRecord& record) { record.Transfer(stream, version); });
}

void ObjectGroupInfo::Transfer(QelmarStream& stream) {
    TransferAll(stream, groupId, groupName);
    TransferThings(stream, members);
}

void SceneGroupData::Transfer(QelmarStream& stream, int) {
    TransferRecords(stream, groups, 10);
}

void EntityExtendInfo2D::Transfer(QelmarStream& stream) {
    int layer = static_cast<int>(layerKind);
    TransferAll(stream, storedFlag, layer, registryFlag);
    // The layer travels as an int and is turned back into its kind here, in both directions.
    layerKind = core::XRayModeUtil::ToXRayMode(layer);
}

void EntityStaticInfo::Transfer(QelmarStream& stream, int) {
    TransferRecords(stream, near, 6);
    TransferRecords(stream, far, 6);
}

void BackgroundImage2D::Transfer(QelmarStream& stream, int) {
    // The flag goes first, since without an image neither a thing nor its extension follows.
    bool hasImage = image != nullptr;
    TransferAll(stream, hasImage);
    if (!hasImage) return;
    TransferThing(stream, image);
    TransferAll(stream, extend);
}

void BackgroundImage2D::CheckResources() const {
    if (image) CheckResource(*image);
}

std::vector<std::string> BackgroundImage2D::GetResourceNames() const {
    if (!image) return {};
    // An image without a name still gives one entry, an empty one.
    return {image->m_strResName.value_or("")};
}

}  // namespace scene
