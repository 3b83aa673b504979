/*
 * Reads element records from a binary or text stream into a map by id, and lets tools edit that
 * map. Both readers fill a separate ElementFile first, and only one that loaded completely reaches
 * Take, which replaces the whole map. Records are shared and const, so an edit puts a new record
 * in the map instead of changing one that a player may hold.
 */
#include "element/manager/ElementDataFile.h"

#include <algorithm>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"

namespace element {

ENGINE_DEFINE(ElementDataFile, resource::ResourceItem, "Tessark.ElementCombineSystem.ElementDataFile") {}

bool ElementDataFile::Parse() {
    // A failure leaves isRead_ as it was, so a file that was read before still counts as loaded.
    if (!m_dataStream || m_dataStream->Length() == 0 || !ParseBinary(*m_dataStream)) return false;
    return isRead_ = true;
}

void ElementDataFile::ReleaseAssets() {
    isRead_ = false;
    elements_.clear();
}

bool ElementDataFile::ParseBinary(core::QelmarStream& stream) {
    ElementFile file;
    return file.Load(stream) && Take(std::move(file));
}
bool ElementDataFile::ParseText(core::TextTokenStream& stream) {
    ElementFile file;
    return file.LoadText(stream) && Take(std::move(file));
}

bool ElementDataFile::Take(ElementFile file) {
    elements_.clear();
    // std::move is only a cast here; the pointer moves in the assignment, after element->Id was
    // read.
    for (Element& element : file.elements) elements_[element->Id] = std::move(element);
    return isRead_ = true;
}

ElementDataFile::Element ElementDataFile::FindElement(int id) const {
    const auto found = elements_.find(id);
    return found == elements_.end() ? nullptr : found->second;
}

std::vector<int> ElementDataFile::GetElementResIds(int id) const {
    std::vector<int> ids;
    const Element element = FindElement(id);
    if (!element) return ids;
    for (const auto& track : element->Tracks) {
        const auto* shown = dynamic_cast<const ObjectTrackData*>(track.get());
        // Tracks with ResIds 5, 0, 5 and 7 give 5 and 7, in the order of the tracks.
        if (shown && shown->ResId != 0 && std::ranges::find(ids, shown->ResId) == ids.end())
            ids.push_back(shown->ResId);
    }
    return ids;
}

bool ElementDataFile::AddElement(int id, const std::string& name, const std::string& description) {
    const auto element = std::make_shared<ElementData>();
    element->Id = id;
    element->Name = name;
    element->Description = description;
    return AddElementData(id, element);
}

bool ElementDataFile::AddElementData(int id, Element element) {
    if (element && elements_.emplace(id, std::move(element)).second) return true;
    core::FrameworkLog::Warning("重复添加ElementCombine--id" + std::to_string(id));
    return false;
}

bool ElementDataFile::ChangeElementId(int id, int newId, const std::string& name, const std::string& description) {
    const Element old = FindElement(id);
    if (!old) return false;
    const auto changed = std::make_shared<ElementData>(*old);
    changed->Id = newId;
    changed->Name = name;
    changed->Description = description;
    // Erased before the new one is stored: with `newId` equal to `id`, the other order would
    // remove the changed record.
    elements_.erase(id);
    elements_[newId] = changed;
    return true;
}

}  // namespace element
