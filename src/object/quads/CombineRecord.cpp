/*
 * Gives quads their numbers and keeps the list of records to draw. Both pools find a record by its
 * number in byId_, which points into storage that the pool owns. SlotRecordPool fills drawn_ once
 * and only changes what the slots contain, while OrderedRecordPool appends to it and erases from
 * it.
 */
#include "object/quads/CombineRecord.h"

#include <algorithm>
#include <string>

#include "core/log/FrameworkLog.h"

namespace object {

CombineRecord* CombineRecordPool::GetRecord(int id) const {
    const auto found = byId_.find(id);
    if (found != byId_.end()) return found->second;
    core::FrameworkLog::Warning("找不到对应ID:的数据" + std::to_string(id));
    return nullptr;
}

SlotRecordPool::SlotRecordPool(int capacity) : slots_(static_cast<std::size_t>(capacity)), nextId_(capacity) {
    for (int id = 0; id < capacity; ++id) {
        CombineRecord* slot = &slots_[static_cast<std::size_t>(id)];
        drawn_.push_back(slot);
        freeSlots_.push_back(slot);
        freeIds_.push_back(id);
    }
}

int SlotRecordPool::Allocate() {
    int id = nextId_;
    if (freeIds_.empty()) {
        ++nextId_;
    } else {
        id = freeIds_.front();
        freeIds_.pop_front();
    }
    if (freeSlots_.empty()) {
        waiting_.push_back({id, std::make_unique<CombineRecord>()});
        byId_[id] = waiting_.back().record.get();
    } else {
        byId_[id] = freeSlots_.front();
        freeSlots_.pop_front();
    }
    return id;
}

bool SlotRecordPool::Free(int id) {
    CombineRecord* record = GetRecord(id);
    if (!record) return false;
    byId_.erase(id);
    freeIds_.push_front(id);
    if (std::erase_if(waiting_, [id](const Waiting& waiting) { return waiting.id == id; }) > 0) return true;
    *record = {};
    if (waiting_.empty()) {
        freeSlots_.push_back(record);
        return true;
    }
    *record = *waiting_.front().record;
    // The first in the queue moves into the freed slot, so its number leads to another record from
    // here on, and a pointer that GetRecord gave for it before is stale. With capacity 2, quad 2
    // waits; Free(0) copies it into the first slot.
    byId_[waiting_.front().id] = record;
    waiting_.erase(waiting_.begin());
    return true;
}

// nextId_ stays on the number just given, and the search passes those in use, wrapping at
// kIdRange.
int OrderedRecordPool::Allocate() {
    while (byId_.contains(nextId_)) nextId_ = (nextId_ + 1) % kIdRange;
    // Growing a deque at its end leaves the pointers to its older records valid.
    if (free_.empty()) free_.push_back(&records_.emplace_back());
    CombineRecord* record = free_.back();
    free_.pop_back();
    *record = {};
    byId_[nextId_] = record;
    drawn_.push_back(record);
    return nextId_;
}

bool OrderedRecordPool::Free(int id) {
    CombineRecord* record = GetRecord(id);
    if (!record) return false;
    byId_.erase(id);
    std::erase(drawn_, record);
    free_.push_back(record);
    return true;
}

}  // namespace object
