#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "data/table/CsvTableHolder.h"

namespace resource {

struct AnimationRow {
    int id = 1;
    std::string name;
    bool flag = false;  ///< it loops
};

/// Numbers the animations that objects play, from 1 on.
///
/// What was read last serves everybody, through the functions of the class. Only the names and flags by id are
/// those of the first table: what others size by AnimSlotCount stays right. Any thread.
class AnimationCsv : public data::CsvTableHolder {
    ENGINE_TYPE(AnimationCsv);

public:
    static std::shared_ptr<data::CsvTableHolder> Create() { return std::make_shared<AnimationCsv>(); }

    /// One more than there are animations.
    static int GetAnimCount();
    /// 0 until the first table was read.
    static int AnimSlotCount();
    /// None for an unknown name.
    static std::shared_ptr<const AnimationRow> GetAnimRow(const std::string& name);
    /// 0 for an unknown name.
    static int GetAnimIdByName(const std::string& name);
    /// Of "stand"; 1 without it.
    static int GetStandAnimId();
    /// "stand" for an id outside the table, with a warning.
    static std::string GetAnimName(int id);
    static bool GetAnimFlag(int id);
    static bool GetAnimFlagByName(const std::string& name) { return GetAnimFlag(GetAnimIdByName(name)); }

    /// A number that others keep for an animation; 0 where there is none.
    static float GetAnimFloat(int id);
    static void SetAnimFloat(int id, float value);
    /// Another one, which nobody reads.
    static void SetAnimValue(int id, float value);

    void ClearTable() override;
    void BuildRecords() override;
    void ReleaseData(bool clear) override;

private:
    using Rows = std::unordered_map<std::string, std::shared_ptr<const AnimationRow>>;
    struct Published;
    static Published& Get();

    std::shared_ptr<const Rows> rows_;  ///< this table's, in use or not
};

}  // namespace resource
