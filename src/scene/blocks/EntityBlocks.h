#pragma once

#include <map>
#include <memory>

#include "core/enums/ModelParts.h"
#include "engine/maths/Vector.h"
#include "scene/blocks/LightMapBlocks.h"

namespace render {
class DisplayInfo;
}

namespace scene {

using DisplayInfoPtr = std::shared_ptr<render::DisplayInfo>;

/// As things stand in the files of maps. The records come from the shared pool, to which they go back.
void TransferThings(core::QelmarStream& stream, std::vector<DisplayInfoPtr>& things);

/// The things of a map. Others name one by its place in the list.
class EntityList : public SceneDataBlock {
public:
    explicit EntityList(data::DataBlockId id) : EntityList(std::move(id), {}) {}

    std::vector<DisplayInfoPtr> objects;

    /// Logs the things whose resources don't exist.
    void CheckResources() const;

protected:
    EntityList(data::DataBlockId id, Versions versions) : SceneDataBlock(std::move(id), versions) {}
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The near or the far things of a 3D map, and their baked light.
class EntityList3D : public EntityList {
public:
    explicit EntityList3D(data::DataBlockId id)
        : EntityList(std::move(id), {.written = 3, .oldest = 3, .refused = 2}) {}

    std::map<int, LightMapInfo> lightMapInfos;  ///< by the thing's place in the list

    /// Null where a thing has none.
    const LightMapInfo* GetLightMapInfo(int objectId) const;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// What is fixed about a thing of a 3D map.
struct EntityExtendRecord {
    bool active = true;
    bool hasMerge = false;   ///< it is drawn as part of a merged mesh:
    int mergeId = -1;        ///< the record in MergeDataSet
    int mergeKind = 0;       ///< in which of its lists
    int minDeviceLevel = 0;  ///< weaker devices don't show it
    bool hasVectors = false;
    engine::Vector3 vectorA{}, vectorB{};

    /// By the versions of EntityStaticInfo3D, from 1 to 5.
    void Transfer(core::QelmarStream& stream, int version);
};

class EntityStaticInfo3D : public SceneDataBlock {
public:
    explicit EntityStaticInfo3D(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 5, .oldest = 4}) {}

    std::vector<EntityExtendRecord> near, far;  ///< one for each thing of the two lists

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// Things that are shown together, when somebody asks for their group.
struct ObjectGroupInfo {
    int groupId = -1;
    std::string groupName{};
    std::vector<DisplayInfoPtr> members{};

    void Transfer(core::QelmarStream& stream);
};

class SceneGroupData : public SceneDataBlock {
public:
    explicit SceneGroupData(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    std::vector<ObjectGroupInfo> groups;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// What is fixed about a thing of a flat map.
struct EntityExtendInfo2D {
    bool storedFlag = true;
    core::SceneLayer2DKind layerKind = core::SceneLayer2DKind::eSceneEntity;
    bool registryFlag = true;  ///< becomes DisplayInfo::m_bMapFlag

    void Transfer(core::QelmarStream& stream);
};

class EntityStaticInfo : public SceneDataBlock {
public:
    explicit EntityStaticInfo(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    std::vector<EntityExtendInfo2D> near, far;  ///< one for each thing of the two lists

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The picture behind a flat map.
class BackgroundImage2D : public SceneDataBlock {
public:
    explicit BackgroundImage2D(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    DisplayInfoPtr image;  ///< null for none
    EntityExtendInfo2D extend;

    void CheckResources() const;
    std::vector<std::string> GetResourceNames() const override;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
