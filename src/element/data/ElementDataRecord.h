#pragma once

#include <map>
#include <set>
#include <string>

namespace core {
class QelmarStream;
class TextTokenStream;
}  // namespace core

namespace element {

class RecordStream;

struct ElementDataConst {
    /// Of the files that can be read. The latest one is written.
    static constexpr int kOldestVersion = 26, kVersion = 39;
    /// Seconds: the end of a track that has none, and how long combines play at most where nobody says otherwise.
    static constexpr float kEndlessTime = 99999, kPlayTime = 5.1f;
    /// Of all that moves: units in one frame, and the squared distance at which it has arrived.
    static constexpr float kShortestStep = 0.001f, kLongestStep = 1, kArrived = 0.1f;
    /// Seconds that is left of tracks whose element is shown too often already.
    static constexpr float kLimitedTime = 0.3f;
};

/// The base of all that an element is made of. A record lists its fields once, in `Transfer`, for files of both forms:
/// see RecordStream.h. Copies are those of C++.
///
/// Whoever makes a record fills it; afterwards it is never changed, since everybody who plays the element shares it.
class ElementDataRecord {
public:
    virtual ~ElementDataRecord() = default;

    /// Overrides begin with their base's. Throws engine::Error where a file is broken.
    virtual void Transfer(RecordStream& stream) = 0;

    void Load(core::QelmarStream& stream, int version = ElementDataConst::kVersion);
    void Save(core::QelmarStream& stream);
    void LoadText(core::TextTokenStream& stream, int version = ElementDataConst::kVersion);
    void SaveText(core::TextTokenStream& stream);
    /// By their names, as people write them: {"AttachOffset", "0,1.5,0"}. Takes out those that it knows, and gives the
    /// names of all that there are.
    using Settings = std::map<std::string, std::string, std::less<>>;
    std::set<std::string> Set(Settings& settings);

protected:
    ElementDataRecord() = default;
    ElementDataRecord(const ElementDataRecord&) = default;
    ElementDataRecord& operator=(const ElementDataRecord&) = default;
};

}  // namespace element
