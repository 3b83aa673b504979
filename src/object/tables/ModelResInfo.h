#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/enums/ModelParts.h"
#include "engine/objects/Type.h"

namespace data {
struct CameraSetting;
}

namespace object {

/// Where an attached thing hangs, seen from its mount point. Angles in degrees.
struct AttachTransform {
    engine::Vector3 position, scale = engine::kOne, euler;
};

/// How the figures of one display id look: a row of the display table.
///
/// All objects of that id share it, and what one of them changes counts for all. It outlives a reload of the table.
/// Main thread only.
class ModelResInfo : public engine::Record {
    ENGINE_TYPE(ModelResInfo);

public:
    using Part = core::eBoneName;

    int displayId = 0;
    int modelResId = 0;     ///< the resource that is shown
    std::string modelName;  ///< of the resource, for messages
    std::string name, desc;
    float scale = 1;
    float height = 1;          ///< of the model; others aim at half of it
    float heightOffset = 0;    ///< above the ground
    float headNameHeight = 2;  ///< of the label above its head
    bool hasShadow = false;
    int animEventTreeId = 0;  ///< 0 for none
    int displayParam = 0;
    int spareValue = 0;
    float fakeShadowSize = 1;

    /// Two boxes as one text: the view box, which tells whether flat objects are on the screen, and the bounds, by
    /// which objects are picked and walk.
    std::string boxText;
    engine::Vector3 boxMin, boxMax, boxCenter;
    engine::Vector3 boundsMin, boundsMax, boundsCenter;
    float boxHalfWidth = 0.5f, boundsHalfWidth = 0.5f;

    /// What it wears at first. "0" and empty texts are none.
    std::string bodyPart, helmetPart, handPart, legPart, shoesPart;
    int bodyPartId = 0, helmetPartId = 0, handPartId = 0, legPartId = 0, shoesPartId = 0;

    /// What hangs on it at first, and how things hang, by mount point.
    std::map<Part, std::vector<int>> attachIds;
    std::map<Part, std::vector<std::string>> defaultEquipNames;
    std::map<Part, AttachTransform> attachTransforms;
    std::map<Part, std::vector<bool>> showFlags, syncFlags;
    std::map<Part, std::vector<int>> sortingOrders;  ///< by direction

    // ---- Questions. `index` is the place among the things of a mount point. ----

    bool HasDefaultParts() const;
    bool IsShown(Part part, int index) const;
    /// The thing follows the animations of its owner.
    bool IsSynced(Part part, int index) const;
    /// Null where there are none.
    const std::vector<int>* GetSortingOrders(Part part) const;
    bool IsBoxValid() const { return IsSolid(boxMin, boxMax); }
    bool IsBoundsValid() const { return IsSolid(boundsMin, boundsMax); }
    /// Of the model and all that it has at first, each once.
    std::vector<int> CollectResIds() const;

    // ---- Changes ----

    /// Index -1 adds a flag. Others fill the list up as far as needed.
    void SetShowFlag(Part part, bool value, int index) { SetFlag(showFlags[part], value, index, true); }
    void SetSyncFlag(Part part, bool value, int index) { SetFlag(syncFlags[part], value, index, false); }
    /// False, with an error in the log, for an animation that there isn't.
    bool SetSortingOrders(int actionIndex, const std::map<Part, int>& values);
    void ResetBox();
    void ResetBounds();
    void SetBounds(engine::Vector3 min, engine::Vector3 max);
    void SetBoundsByCenterSize(engine::Vector3 center, engine::Vector3 size);
    void SetBoxByCenterSize(engine::Vector3 center, engine::Vector3 size);
    void UpdateBoxText();
    /// For tools that tune the camera. A row has no place for a view.
    void ApplyCameraConfig(const data::CameraSetting&) {}

    // ---- The texts of its row. What is malformed reads as 0, and what is missing as the default. ----

    /// Things of a mount point: "1_2_3#1_1_1#0_90_0|AID1203|DFTSYN". Adds to what is there.
    void ParseAttachText(Part part, std::string_view text);
    /// Reads boxText.
    void ParseBoxes();
    /// "body01|20010"; "0" and 0 for none.
    static std::string ParseEntryName(std::string_view text);
    static int ParseEntryId(std::string_view text, std::string_view name);

    static std::string FormatVector(engine::Vector3 vector);
    static std::string FormatTransform(const AttachTransform& transform);
    static std::string FormatIdList(const std::vector<int>& ids);
    static std::string FormatIdFlagList(const std::vector<int>& ids, const std::vector<bool>& flags);
    std::string FormatSortingOrders(Part part) const;
    /// With the id that the table of resources has for the name.
    static std::string FormatPartEntry(const std::string& name);

private:
    static bool IsSolid(engine::Vector3 min, engine::Vector3 max);
    static void SetFlag(std::vector<bool>& flags, bool value, int index, bool fill);
    void MeasureBox();
    void MeasureBounds();
};

}  // namespace object
