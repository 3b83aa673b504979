#pragma once

#include <string>
#include <vector>

#include "element/data/ElementData.h"

namespace element {

/// The file with all elements of a game: "element.bytes", or "element.ini" as a text.
///
///     ElementFile file;
///     file.elements = {flare, storm};
///     file.Save(stream);
struct ElementFile {
    std::string description;
    std::vector<std::shared_ptr<const ElementData>> elements;

    /// False, with an error in the log, for a version that can't be read. Throws engine::Error for a broken file.
    bool Load(core::QelmarStream& stream);
    bool LoadText(core::TextTokenStream& stream);
    void Save(core::QelmarStream& stream);
    void SaveText(core::TextTokenStream& stream);

private:
    void Transfer(RecordStream& stream);
};

}  // namespace element
