/*
 * Fills a merge description from a stream, then searches it. The fields carry no tags, so each
 * Read must take them in exactly the order shown; one read moved or left out shifts all that
 * follow. MergeDescription::Read leads, and derived records read their base's fields before their
 * own. The batch searches walk the filled lists and return pointers into them, which hold only
 * until those lists change.
 */
#include "data/types/MergeDescription.h"

#include <set>

#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"

namespace data {

using core::QelmarStream;

void NamedMergeRecord::Read(QelmarStream& stream) {
    name = stream.ReadString();
    id = stream.ReadUInt();
    flag = stream.ReadBool();
}

void MergeStreamEntry::Read(QelmarStream& stream) {
    NamedMergeRecord::Read(stream);
    data = stream.ReadSubStreamFixed();
}

void MergeRect::Read(QelmarStream& stream) {
    NamedMergeRecord::Read(stream);
    text = stream.ReadString();
    for (float* value : {&x, &y, &width, &height}) *value = stream.ReadFloat();
}

void MergeMember::Read(QelmarStream& stream) {
    flag = stream.ReadBool();
    value = stream.ReadInt();
    for (std::string* text : {&objectName, &memberKey, &extraName}) *text = stream.ReadString();
    const int count = stream.ReadInt();
    for (int i = 0; i < count; ++i) names.push_back(stream.ReadString());
}

void MergeBatch::Read(QelmarStream& stream) {
    flag = stream.ReadBool();
    members.Read(stream);
    // GroupKey() takes the front member unchecked, so an empty batch must not get past this point.
    if (members.records.empty()) throw core::OutOfRangeError("merge batch");
}

void MergeBatchSet::Read(QelmarStream& stream) {
    MergeRecordList::Read(stream);
    // The views point into the members' strings, which stay put while counting. An object found in
    // two batches counts once.
    std::set<std::string_view> objects;
    for (const MergeBatch& batch : records)
        for (const MergeMember& member : batch.members.records) objects.insert(member.objectName);
    core::FrameworkLog::Log("合并kq批次，原kq始RenderObject数量: " + std::to_string(objects.size()) +
                            "\t合并后kq数量: " + std::to_string(records.size()));
}

const MergeBatch* MergeBatchSet::FindGroup(std::string_view groupKey) const {
    const MergeBatch* found = nullptr;
    for (const MergeBatch& batch : records)
        if (batch.GroupKey() == groupKey) found = &batch;
    return found;
}

const MergeMember* MergeBatchSet::FindMember(std::string_view memberKey) const {
    const MergeMember* found = nullptr;
    for (const MergeBatch& batch : records)
        for (const MergeMember& member : batch.members.records)
            if (member.memberKey == memberKey) found = &member;
    return found;
}

bool MergeBatchSet::IsMerged(std::string_view objectName) const {
    // The last batch with the object decides: first among three, later alone in one, gives false.
    bool isMerged = false;
    for (const MergeBatch& batch : records)
        for (const MergeMember& member : batch.members.records)
            if (member.objectName == objectName) isMerged = batch.members.records.size() > 1;
    return isMerged;
}

void MergeDescription::Read(QelmarStream& stream) {
    version = stream.ReadInt();
    title = stream.ReadString();
    // Read and dropped, to bring the stream to the header.
    stream.ReadString();
    header.Read(stream);
    rects.Read(stream);
    streams.Read(stream);
    entries.Read(stream);
    batches.Read(stream);
    for (int i = 0; i < 4; ++i) stream.ReadString();
}

}  // namespace data
