#pragma once

#include <map>

#include "element/data/TrackKinds.h"

/// What a developers' console may note about tracks. The client itself notes nothing.
namespace element {

struct ElementConsoleEntry {
    explicit ElementConsoleEntry(int) {}
    ElementTrackType kind = ElementTrackType::eNone;
};

struct ElementConsoleValue {
    explicit ElementConsoleValue(float value) : value(value) {}
    float value;
};

struct ElementConsoleRecord {
    std::map<int, ElementConsoleEntry> entries;
    void SetEntry(int key, ElementConsoleEntry entry) { entries.insert_or_assign(key, entry); }
    void Clear() { entries.clear(); }
};

}  // namespace element
