#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "engine/maths/Vector.h"

namespace object {

/// One of many quads that are drawn together.
struct CombineRecord {
    engine::Vector4 rect;    ///< x, y, width and height, in the units of whoever draws it
    engine::Vector4 uvRect;  ///< the part of the texture that it shows
    engine::Vector4 color{1, 1, 1, 1};
};

/// Gives quads their numbers, and lists those that are drawn.
class CombineRecordPool {
public:
    /// Numbers stay below it.
    static constexpr int kIdRange = 100'000'000;
    virtual ~CombineRecordPool() = default;

    virtual int Allocate() = 0;
    /// False, with a warning in the log, for a number that isn't in use.
    virtual bool Free(int id) = 0;
    /// None, with a warning in the log, for a number that isn't in use.
    CombineRecord* GetRecord(int id) const;
    const std::vector<CombineRecord*>& GetRecords() const { return drawn_; }
    bool IsEmpty() const { return byId_.empty(); }

protected:
    std::map<int, CombineRecord*> byId_;
    std::vector<CombineRecord*> drawn_;
};

/// Draws a fixed number of quads. What is more waits until one of them is freed. Free quads are drawn too, without any
/// size.
class SlotRecordPool : public CombineRecordPool {
public:
    explicit SlotRecordPool(int capacity);
    int Allocate() override;
    bool Free(int id) override;

private:
    struct Waiting {
        int id;
        std::unique_ptr<CombineRecord> record;
    };
    std::vector<CombineRecord> slots_;
    std::deque<CombineRecord*> freeSlots_;
    std::deque<int> freeIds_;
    std::vector<Waiting> waiting_;
    int nextId_;
};

/// Draws as many as there are, in the order in which they came.
class OrderedRecordPool : public CombineRecordPool {
public:
    int Allocate() override;
    bool Free(int id) override;

private:
    std::deque<CombineRecord> records_;
    std::vector<CombineRecord*> free_;
    int nextId_ = 0;
};

}  // namespace object
