#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/table/CsvTableHolder.h"
#include "object/tables/ModelResInfo.h"

/// The tables that say how objects look.
///
/// An update of the game replaces a table by a new one, so ask for it each time:
///
///     if (auto table = TableOf<DisplayConfigTable>()) row = table->GetInfo(displayId);
namespace object {

/// None where the game has no such table.
template <class Table>
std::shared_ptr<Table> TableOf();

/// Figures by display id.
class DisplayConfigTable : public data::CsvTableHolder {
    ENGINE_TYPE(DisplayConfigTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eDisplay;
    DisplayConfigTable() { lazyRecords = false; }

    /// None where there is no such row.
    std::shared_ptr<ModelResInfo> GetInfo(int displayId) const;
    /// Of all rows that show the resource, in their order; null for none.
    const std::vector<int>* GetDisplayIds(int modelResId) const;
    void AddInfo(std::shared_ptr<ModelResInfo> info);
    void RemoveInfo(int displayId) { rows_.erase(displayId); }

    /// The columns with the things of a mount point, and that point's name; "nullres" for other columns.
    static int GetFirstAttachColumn() { return 11; }
    static int GetAttachColumnEnd() { return 22; }
    static std::string_view GetAttachColumnName(int column);

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::unordered_map<int, std::shared_ptr<ModelResInfo>> rows_;
    std::unordered_map<int, std::vector<int>> groups_;
};

/// Resources by the names that scripts and other tables use: clothes, things to hold, effects.
class FeatureTable : public data::CsvTableHolder {
    ENGINE_TYPE(FeatureTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eFeatureInfo;
    FeatureTable() { lazyRecords = false; }

    /// 0, with an error in the log, for an unknown name.
    int GetResId(const std::string& name) const;
    /// Empty for an unknown name.
    std::string GetParam(const std::string& name) const;

    void ClearTable() override;
    void BuildRecords() override;

private:
    struct Row {
        int resId;
        std::string param;
    };
    std::unordered_map<std::string, Row> rows_;
};

/// How the icon of a piece of equipment shimmers.
struct EquipFlowColorInfo {
    std::array<int, 3> colors{};
    std::array<int, 3> extra{};
    float value = 0;

    /// False, and all zero, where the table has nothing for the name.
    static bool TryGetFlowParams(const std::string& name, EquipFlowColorInfo& info);
};

/// Up to six places around a model that are no bones of it.
class ModelPointInfo : public engine::Record {
    ENGINE_TYPE(ModelPointInfo);

public:
    static constexpr int kPoints = 6;
    struct Point {
        engine::Vector3 position, direction;
        bool takesRotation = false;  ///< it turns with its owner
        bool rotatesOffset = false;  ///< it goes round its owner when that turns
        bool isEnabled = false;
    };
    int displayId = 0;
    std::array<Point, kPoints> points;

    /// "0.1_1.2_0_0_90_0_1". An empty text and "0" switch the point off.
    void SetPoint(int index, std::string_view text);
    int CountEnabled() const;
    /// The mount point that a point stands for. eBody, with an error in the log, outside of them.
    static core::eBoneName GetPointPart(int index);
    /// -1 for a mount point that is a bone.
    static int GetPointIndex(core::eBoneName part);
    /// Null for a mount point that is a bone or switched off.
    const Point* Find(core::eBoneName part) const;
};

class VirtualPointTable : public data::CsvTableHolder {
    ENGINE_TYPE(VirtualPointTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eVirtualPoint;
    VirtualPointTable() { lazyRecords = false; }

    /// None where there is no such row.
    std::shared_ptr<ModelPointInfo> GetPointInfo(int displayId) const;
    void AddPointInfo(std::shared_ptr<ModelPointInfo> info);
    void RemovePointInfo(int displayId) { rows_.erase(displayId); }

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::unordered_map<int, std::shared_ptr<ModelPointInfo>> rows_;
};

/// The clips of a model, by the numbers of the table of animations.
struct ObjectAnimResInfo {
    int modelResId = 0;
    std::string desc;
    std::vector<int> animResIds;  ///< 0 where the model has none

    /// 0 outside of the list.
    int GetResId(int animation) const;
    std::string ToString() const;
};

class ObjectAnimResTable : public data::CsvTableHolder {
    ENGINE_TYPE(ObjectAnimResTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eObjectAnimationResID;
    ObjectAnimResTable() { lazyRecords = false; }

    /// Null where there is no such row.
    const ObjectAnimResInfo* GetInfo(int modelResId) const;
    void AddInfo(ObjectAnimResInfo info);

    /// Animations that are loaded with a model, by their numbers in the table of animations.
    static inline std::array<int, 5> s_preloadedAnimations = {1, 2, 3, 4, 5};
    /// The clips of those that the model has, in the game's own table. Development runs load none.
    static std::vector<int> GetPreloadedClips(int modelResId);

    void DefineColumns() override;
    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    std::map<int, ObjectAnimResInfo> rows_;
};

/// The kinds of floating numbers, and the clip that moves each.
class FloatStringTable : public data::CsvTableHolder {
    ENGINE_TYPE(FloatStringTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eFloatString;
    FloatStringTable() { lazyRecords = false; }

    struct FloatStringRow {
        std::string key, spriteName;
    };
    /// By the clip's name. Of several rows with one name, the last; null for none.
    const FloatStringRow* GetBySpriteName(const std::string& spriteName) const;

    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    std::map<std::string, std::string> spriteNames_;  ///< by key
    std::unordered_map<std::string, FloatStringRow> bySpriteName_;
};

/// Flat maps by name and id.
class Scene2DInfoTable : public data::CsvTableHolder {
    ENGINE_TYPE(Scene2DInfoTable);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eScene2DInfo;

    struct Scene2DInfoRow {
        std::string name;
        int id;
    };
    /// The first one; null for none.
    const Scene2DInfoRow* FindByName(const std::string& name) const;
    const Scene2DInfoRow* FindById(int id) const;
    /// In the table that the game has now: 0 and "nullres" where there is none.
    static int GetIdByName(const std::string& name);
    static std::string GetNameById(int id);

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::vector<Scene2DInfoRow> rows_;
};

/// Cut-scenes by name. Names in the table are in small letters.
class CutSceneCSV : public data::CsvTableHolder {
    ENGINE_TYPE(CutSceneCSV);

public:
    static constexpr core::CsvKind kKind = core::CsvKind::eCutSceneInfo;
    CutSceneCSV() { lazyRecords = false; }

    /// 0, with an error in the log, where there is none. Takes names in any letters.
    int GetResIdByName(const std::string& name) const;
    /// "nullres", with a warning in the log, where there is none.
    std::string GetCutNameByResID(int resId) const;

    void ClearTable() override;
    void BuildRecords() override;

private:
    std::unordered_map<std::string, int> idsByName_;
    std::unordered_map<int, std::string> namesById_;
};

}  // namespace object
