#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/QelmarStream.h"

/// What the content tools write down of a merge job. The client only reads it.
namespace data {

struct NamedMergeRecord {
    std::string name;
    std::uint32_t id = 0;
    bool flag = false;

    void Read(core::QelmarStream& stream);
};

struct MergeStreamEntry : NamedMergeRecord {
    core::QelmarStream data;

    void Read(core::QelmarStream& stream);
};
using MergeStreamItem = MergeStreamEntry;

struct MergeRect : NamedMergeRecord {
    std::string text;
    float x = 0, y = 0, width = 0, height = 0;

    void Read(core::QelmarStream& stream);
};

template <class T>
struct MergeRecordList {
    std::vector<T> records;

    void Read(core::QelmarStream& stream) {
        const int count = stream.ReadInt();
        for (int i = 0; i < count; ++i) records.emplace_back().Read(stream);
    }
    /// Of several with that name the last; null where there is none.
    const T* Find(std::string_view name) const {
        for (auto record = records.rbegin(); record != records.rend(); ++record)
            if (record->name == name) return &*record;
        return nullptr;
    }
};
using MergeRectList = MergeRecordList<MergeRect>;
using MergeStreamTable = MergeRecordList<MergeStreamItem>;
using MergeStreamList = MergeRecordList<MergeStreamEntry>;

struct MergeMember {
    bool flag = false;
    std::int32_t value = 0;
    std::string objectName, memberKey, extraName;
    std::vector<std::string> names;

    void Read(core::QelmarStream& stream);
};

/// Objects that become one. There is at least one; the first one's object name is the group's key.
struct MergeBatch {
    bool flag = false;
    MergeRecordList<MergeMember> members;

    void Read(core::QelmarStream& stream);
    const std::string& GroupKey() const { return members.records.front().objectName; }
};

/// Of several that fit, the searches give the last one; null where there is none.
struct MergeBatchSet : MergeRecordList<MergeBatch> {
    void Read(core::QelmarStream& stream);
    const MergeBatch* FindGroup(std::string_view groupKey) const;
    const MergeMember* FindMember(std::string_view memberKey) const;
    /// Whether the object shares its batch with others.
    bool IsMerged(std::string_view objectName) const;
};

struct MergeDescription {
    std::int32_t version = 1;
    std::string title;
    NamedMergeRecord header;
    MergeRectList rects;
    MergeStreamTable streams;
    MergeStreamList entries;
    MergeBatchSet batches;

    /// Throws where the data is broken.
    void Read(core::QelmarStream& stream);
};

}  // namespace data
