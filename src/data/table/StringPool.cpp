/*
 * Stores each text once and hands out its position as the index. Write puts the number of texts
 * first and then the texts in order, and Read restores that order, so indexes stay valid across
 * the two.
 */
#include "data/table/StringPool.h"

#include <algorithm>

#include "core/log/Errors.h"

namespace data {

StringPool StringPool::Read(core::QelmarStream& stream) {
    StringPool pool;
    // A negative count gives an empty pool: nothing is reserved and the loop doesn't run.
    int count = stream.ReadInt();
    // Each text takes two bytes or more.
    pool.texts_.reserve(std::min(static_cast<std::size_t>(std::max(count, 0)), stream.GetRemaining() / 2));
    for (; count > 0; --count) pool.texts_.push_back(stream.ReadString());
    return pool;
}

void StringPool::Write(core::QelmarStream& stream) const {
    stream.WriteInt(static_cast<std::int32_t>(texts_.size()));
    for (const std::string& text : texts_) stream.WriteString(text);
}

const std::string& StringPool::At(std::int32_t index) const {
    if (index < 0 || static_cast<std::size_t>(index) >= texts_.size()) throw core::OutOfRangeError("string pool ");
    return texts_[static_cast<std::size_t>(index)];
}

std::int32_t StringPool::Add(const std::string& text) {
    // The size before push_back is the index of the new text: with two texts stored, the third
    // gets 2.
    auto [entry, isNew] = indexes_.try_emplace(text, static_cast<std::int32_t>(texts_.size()));
    if (isNew) texts_.push_back(text);
    return entry->second;
}

}  // namespace data
