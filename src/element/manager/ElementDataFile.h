#pragma once

#include <map>
#include <string>
#include <vector>

#include "element/data/ElementFile.h"
#include "resource/items/ResourceItem.h"

namespace element {

/// The resource with all elements of the game.
///
/// Whoever plays an element holds its record, so that an update can bring others meanwhile. A broken file leaves those
/// that were in use.
class ElementDataFile : public resource::ResourceItem {
    ENGINE_TYPE(ElementDataFile);

public:
    using Element = std::shared_ptr<const ElementData>;
    /// Of the resource itself.
    static constexpr int kId = 6;
    using ResourceItem::ResourceItem;

    /// None for an unknown id.
    Element FindElement(int id) const;
    /// What its tracks show, each once.
    std::vector<int> GetElementResIds(int id) const;
    int GetElementCount() const { return static_cast<int>(elements_.size()); }

    /// Of several elements with one id the last counts. False for a version that can't be read; a broken file throws.
    bool ParseBinary(core::QelmarStream& stream);
    bool ParseText(core::TextTokenStream& stream);

    // ---- For tools ----

    /// These two refuse an id that is there already.
    bool AddElement(int id, const std::string& name, const std::string& description);
    bool AddElementData(int id, Element element);
    /// In the place of the one that has the new id. False where there is no old one.
    bool ChangeElementId(int id, int newId, const std::string& name, const std::string& description);
    void RemoveElement(int id) { elements_.erase(id); }
    void ClearElements() { elements_.clear(); }

    bool Parse() override;
    bool IsLoaded() const override { return isRead_; }

protected:
    void ReleaseAssets() override;

private:
    bool Take(ElementFile file);

    std::map<int, Element> elements_;
    bool isRead_ = false;
};

}  // namespace element
