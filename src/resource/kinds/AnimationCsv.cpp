/*
 * Keeps the animation rows read from a CSV table in one Published state for the whole process,
 * which the static functions use under its lock. BuildRecords gathers the rows without the lock
 * and then puts them in place: names and count follow the newest table, while the slots by id are
 * filled once. ClearTable withdraws the rows again, and ReleaseData writes them back into the CSV.
 */
#include "resource/kinds/AnimationCsv.h"

#include <map>
#include <mutex>
#include <utility>
#include <vector>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"

namespace resource {

using core::FrameworkLog;

ENGINE_DEFINE(AnimationCsv, data::CsvTableHolder, "Tessark.ResourceSystem.csv.AnimationCsv") {}

namespace {

const std::string kStand = "stand";

float ValueOf(const std::map<int, float>& values, int id) {
    auto found = values.find(id);
    return found == values.end() ? 0 : found->second;
}

}  // namespace

/// New tables may be read on a worker while the old one is in use.
struct AnimationCsv::Published {
    std::mutex lock;
    std::shared_ptr<const Rows> rows = std::make_shared<Rows>();
    int count = 1, standId = 1;
    std::vector<AnimationRow> slots;  ///< by id, of the first table
    std::map<int, float> floats, values;
};

AnimationCsv::Published& AnimationCsv::Get() {
    // Never deleted, so it stays usable while other statics are destroyed at exit.
    static Published& published = *new Published;
    return published;
}

int AnimationCsv::GetAnimCount() {
    std::lock_guard guard(Get().lock);
    return Get().count;
}

int AnimationCsv::AnimSlotCount() {
    std::lock_guard guard(Get().lock);
    return static_cast<int>(Get().slots.size());
}

std::shared_ptr<const AnimationRow> AnimationCsv::GetAnimRow(const std::string& name) {
    // The shared row stays valid after the lock is gone, even if another table is published
    // meanwhile.
    std::lock_guard guard(Get().lock);
    auto row = Get().rows->find(name);
    return row == Get().rows->end() ? nullptr : row->second;
}

int AnimationCsv::GetAnimIdByName(const std::string& name) {
    std::shared_ptr<const AnimationRow> row = GetAnimRow(name);
    return row ? row->id : 0;
}

int AnimationCsv::GetStandAnimId() {
    std::lock_guard guard(Get().lock);
    return Get().standId;
}

std::string AnimationCsv::GetAnimName(int id) {
    {
        // The lock ends with this block, so the warning is logged without it. Id 0, whose slot is
        // named "error", is refused too.
        std::lock_guard guard(Get().lock);
        if (id > 0 && id < static_cast<int>(Get().slots.size())) return Get().slots[static_cast<std::size_t>(id)].name;
    }
    FrameworkLog::Warning("anim out of rance!" + std::to_string(id));
    return kStand;
}

bool AnimationCsv::GetAnimFlag(int id) {
    std::lock_guard guard(Get().lock);
    const Published& all = Get();
    // The count is from the latest table and the slots are from the first, so an id must lie below
    // both: with 10 slots and a count of 8, id 9 gives false.
    return id >= 0 && id < all.count && id < static_cast<int>(all.slots.size()) &&
           all.slots[static_cast<std::size_t>(id)].flag;
}

float AnimationCsv::GetAnimFloat(int id) {
    std::lock_guard guard(Get().lock);
    return ValueOf(Get().floats, id);
}

void AnimationCsv::SetAnimFloat(int id, float value) {
    std::lock_guard guard(Get().lock);
    Get().floats[id] = value;
}

void AnimationCsv::SetAnimValue(int id, float value) {
    std::lock_guard guard(Get().lock);
    Get().values[id] = value;
}

void AnimationCsv::ClearTable() {
    CsvTableHolder::ClearTable();
    std::lock_guard guard(Get().lock);
    // Rows that a later table has published stay in place.
    if (rows_ && Get().rows == rows_) Get().rows = std::make_shared<Rows>();
    rows_ = nullptr;
}

void AnimationCsv::BuildRecords() {
    auto rows = std::make_shared<Rows>();
    int count = 1, expected = 0;
    const data::CsvTable& table = *Csv();
    for (int index = 0, all = table.GetRowCount(); index < all; ++index) {
        AnimationRow row;
        row.id = table.GetIntData(index, 0);
        row.name = table.GetData(index, 1);
        row.flag = table.GetBoolData(index, 2);
        if (row.name.empty()) continue;
        // The first named row sets the start and each later one is expected one higher, whatever
        // was read before it: 1, 2, 4, 5 logs both 4 and 5. The rows are kept all the same.
        expected = count == 1 ? row.id : expected + 1;
        if (row.id != expected) engine::Log::Error("animation CSV , ID不连续，ID:" + std::to_string(row.id));
        ++count;
        (*rows)[row.name] = std::make_shared<AnimationRow>(row);
    }

    std::lock_guard guard(Get().lock);
    Published& all = Get();
    all.count = count;
    // A table without "stand" leaves the former id standing.
    if (auto stand = rows->find(kStand); stand != rows->end()) all.standId = stand->second->id;
    if (all.slots.empty()) {
        // Three rows give four slots, 0 to 3. Even a table without rows gives one slot, and so
        // counts as the first.
        all.slots.resize(static_cast<std::size_t>(count));
        all.slots[0].name = "error";
        for (const auto& [name, row] : *rows)
            if (row->id >= 0 && row->id < count) all.slots[static_cast<std::size_t>(row->id)] = *row;
    }
    // Both pointers share one map, by which ClearTable later recognises its own.
    all.rows = rows_ = std::move(rows);
}

void AnimationCsv::ReleaseData(bool clear) {
    CsvTableHolder::ReleaseData(clear);
    if (!Csv() || !rows_) return;
    for (const auto& [name, row] : *rows_) {
        const int index = Csv()->AddRow();
        Csv()->SetObjectData(index, 0, row->id);
        Csv()->SetObjectData(index, 1, row->name);
        Csv()->SetObjectData(index, 2, row->flag);
    }
}

}  // namespace resource
