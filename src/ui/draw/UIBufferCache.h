#pragma once

#include <algorithm>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/maths/Vector.h"

namespace ui {

/// Makes room for so many more elements; storage at least doubles.
template <class T>
void EnsureListCapacity(std::vector<T>& list, std::size_t extra) {
    std::size_t needed = list.size() + extra;
    if (list.capacity() < needed) list.reserve(std::max({list.capacity() * 2, std::size_t{4}, needed}));
}

/// Spare things in stacks by capacity, which are searched in a fixed order. Any node stands for the whole list,
/// which lives as long as what CreateFirst gave.
template <class T>
class UICachePriorityListNode {
public:
    /// A new list with empty stacks for small capacities.
    static std::shared_ptr<UICachePriorityListNode> CreateFirst() {
        auto list = std::make_shared<List>();
        for (int capacity : {4, 36, 16, 8, 20, 12, 24, 28, 32}) Append(*list, capacity);
        return {list, list->nodes.front().get()};
    }
    /// A further stack at the end. What is given back with that capacity goes there from now on.
    static UICachePriorityListNode& CreateLeaf(UICachePriorityListNode& node, int capacity) {
        return Append(*node.list_, capacity);
    }
    /// The first stack in order that holds something with at least that capacity; null where there is none.
    static std::vector<T>* Seach(UICachePriorityListNode& node, int capacity) {
        for (auto& other : node.list_->nodes)
            if (other->VerticesCount >= capacity && !other->Data.empty()) return &other->Data;
        return nullptr;
    }
    /// Where things of exactly that capacity are given back.
    static std::vector<T>& StackFor(UICachePriorityListNode& node, int capacity) {
        auto found = node.list_->byCapacity.find(capacity);
        return found != node.list_->byCapacity.end() ? found->second->Data : CreateLeaf(node, capacity).Data;
    }

    const int VerticesCount;  ///< the capacity of what lies in the stack
    const int CurrIndex;
    std::vector<T> Data;

private:
    struct List {
        std::vector<std::unique_ptr<UICachePriorityListNode>> nodes;
        std::unordered_map<int, UICachePriorityListNode*> byCapacity;
    };
    UICachePriorityListNode(List& list, int capacity)
        : VerticesCount(capacity), CurrIndex(static_cast<int>(list.nodes.size())), list_(&list) {}
    static UICachePriorityListNode& Append(List& list, int capacity) {
        list.nodes.emplace_back(new UICachePriorityListNode(list, capacity));
        return *(list.byCapacity[capacity] = list.nodes.back().get());
    }

    List* list_;
};

/// Lists that widgets which ended have left for others, so that screens come and go without new memory.
class UIBufferCache {
public:
    /// Puts a spare list in the place of one that is too small, and makes room for `count` elements. The list comes
    /// back empty.
    template <class T>
    static void Take(std::vector<T>& list, int count) {
        if (std::vector<std::vector<T>>* stack = UICachePriorityListNode<std::vector<T>>::Seach(Lists<T>(), count)) {
            list = std::move(stack->back());
            stack->pop_back();
        }
        list.clear();
        list.reserve(static_cast<std::size_t>(std::max(count, 0)));
    }
    /// Leaves the caller's list empty. Large lists, and more of one capacity than anyone needs, are freed.
    template <class T>
    static void Return(std::vector<T>& list) {
        std::vector<T> spare = std::move(list);
        list = {};
        if (spare.capacity() == 0 || spare.capacity() > kLargest) return;
        auto& stack = UICachePriorityListNode<std::vector<T>>::StackFor(Lists<T>(), static_cast<int>(spare.capacity()));
        if (stack.size() >= kMostOfOneCapacity) return;
        spare.clear();
        stack.push_back(std::move(spare));
    }

    static constexpr std::size_t kLargest = 4096, kMostOfOneCapacity = 500;

private:
    template <class T>
    static UICachePriorityListNode<std::vector<T>>& Lists() {
        static const auto lists = UICachePriorityListNode<std::vector<T>>::CreateFirst();
        return *lists;
    }
};

}  // namespace ui
