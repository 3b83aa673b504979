#pragma once

#include <map>

#include "element/data/TrackKinds.h"

/// Records of a developer's console, which nobody keeps.
namespace element {

struct ElementConsoleEntry {
    explicit ElementConsoleEntry(int) {}
    ElementTrackType kind = ElementTrackType::eNone;
};

struct ElementConsoleValue {
    explicit ElementConsoleValue(float value) : value(value) {}
    float value;
};

class ElementConsoleRecord {
public:
    void SetEntry(int key, ElementConsoleEntry entry) { entries_.insert_or_assign(key, entry); }
    void Clear() { entries_.clear(); }

private:
    std::map<int, ElementConsoleEntry> entries_;
};

}  // namespace element
