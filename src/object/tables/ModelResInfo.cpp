/*
 * Turns the packed texts of a table row into values by mount point and writes such values back as
 * text. The questions read the maps that the parsers and setters fill, and a mount point without
 * an entry has a default answer. Half widths, centres and boxText are derived from the corners of
 * the two boxes, so whoever changes a corner has to bring them up to date, as the public setters
 * do.
 */
#include "object/tables/ModelResInfo.h"

#include <algorithm>

#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using data::ConvertUtil::ParseIntOrKeyword;
using data::ConvertUtil::Split;
using engine::ToText;
using engine::Vector3;

ENGINE_DEFINE(ModelResInfo, engine::Record, "Tessark.CommonSystem.DataDefine.Csv.ModelResInfo") {}

namespace {

/// More things than that never hang at one place: larger numbers are mistakes.
constexpr int kMostThings = 256;

// A missing piece counts as 0 just like a malformed one, so VectorAt makes (1, 2, 0) of "1_2".
float NumberAt(const std::vector<std::string>& pieces, std::size_t index) {
    return index < pieces.size() ? engine::ParseNumber<float>(pieces[index]).value_or(0) : 0;
}
Vector3 VectorAt(const std::vector<std::string>& pieces, std::size_t index) {
    return {NumberAt(pieces, index), NumberAt(pieces, index + 1), NumberAt(pieces, index + 2)};
}
bool IsNothing(std::string_view text) {
    return text.empty() || text == "0";
}

// Parts that are missing at the end keep their defaults: "1_2_3#2_2_2" sets position and scale and
// leaves the angles. A part that is there but short is filled with zeros instead.
AttachTransform ReadTransform(std::string_view text) {
    const std::vector<std::string> pieces = Split(text, '#');
    AttachTransform transform;
    transform.position = VectorAt(Split(pieces[0], '_'), 0);
    if (pieces.size() > 1) transform.scale = VectorAt(Split(pieces[1], '_'), 0);
    if (pieces.size() > 2) transform.euler = VectorAt(Split(pieces[2], '_'), 0);
    return transform;
}

// An empty list becomes "0", which IsNothing recognises as none when the text is read again.
template <class List, class Write>
std::string JoinIds(const List& list, Write write) {
    std::string text;
    for (std::size_t i = 0; i < list.size(); ++i) text += (i ? "_" : "") + write(i);
    return text.empty() ? "0" : text;
}

}  // namespace

// ---- Questions ----

bool ModelResInfo::HasDefaultParts() const {
    const std::string* const parts[] = {&bodyPart, &helmetPart, &handPart, &legPart, &shoesPart};
    return std::ranges::any_of(parts, [](const std::string* part) { return !IsNothing(*part); });
}

// Only a stored false hides a thing. Without a list, or with an index outside it, the thing is
// shown.
bool ModelResInfo::IsShown(Part part, int index) const {
    const auto flags = showFlags.find(part);
    return flags == showFlags.end() || index < 0 || index >= static_cast<int>(flags->second.size()) ||
           flags->second[static_cast<std::size_t>(index)];
}

// Without a list nothing is synced, but once there is one, an index outside it counts as synced.
// With the single flag false, index 0 gives false and index 1 gives true.
bool ModelResInfo::IsSynced(Part part, int index) const {
    const auto flags = syncFlags.find(part);
    if (flags == syncFlags.end()) return false;
    return index < 0 || index >= static_cast<int>(flags->second.size()) ||
           flags->second[static_cast<std::size_t>(index)];
}

// The pointer leads into the map, so it holds only as long as the entry for that part does.
const std::vector<int>* ModelResInfo::GetSortingOrders(Part part) const {
    const auto orders = sortingOrders.find(part);
    return orders == sortingOrders.end() ? nullptr : &orders->second;
}

std::vector<int> ModelResInfo::CollectResIds() const {
    std::vector<int> ids;
    // Drops 0, which stands for none, and ids already in the list. The model's own id therefore
    // comes first if it has one.
    auto add = [&](int id) {
        if (id != 0 && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    };
    add(modelResId);
    for (const auto& [part, attached] : attachIds) std::ranges::for_each(attached, add);
    for (int id : {bodyPartId, helmetPartId, handPartId, legPartId, shoesPartId}) add(id);
    return ids;
}

// Each axis needs a real extent. A box without depth fails, and ParseBoxes then replaces it with
// the unit cube.
bool ModelResInfo::IsSolid(Vector3 min, Vector3 max) {
    return max.x > min.x && max.y > min.y && max.z > min.z;
}

// ---- Changes ----

void ModelResInfo::SetFlag(std::vector<bool>& flags, bool value, int index, bool fill) {
    // Only -1 appends; other negative numbers and those from 256 on are ignored. Gaps take the
    // fill value: hiding index 2 in an empty list of show flags gives true, true, false.
    if (index == -1) return flags.push_back(value);
    if (index < 0 || index >= kMostThings) return;
    const auto place = static_cast<std::size_t>(index);
    if (flags.size() <= place) flags.resize(place + 1, fill);
    flags[place] = value;
}

bool ModelResInfo::SetSortingOrders(int actionIndex, const std::map<Part, int>& values) {
    if (actionIndex < 0 || actionIndex > resource::AnimationCsv::GetAnimCount()) {
        engine::Log::Error("动作ID超出最大允kq许值!!");
        return false;
    }
    const auto place = static_cast<std::size_t>(actionIndex);
    for (const auto& [part, value] : values) {
        std::vector<int>& orders = sortingOrders[part];
        // Actions skipped on the way get order 0. Setting action 3 in an empty list makes four
        // entries, the last of them the new value.
        if (orders.size() <= place) orders.resize(place + 1);
        orders[place] = value;
    }
    return true;
}

// The half width looks at x alone: from -1 to 3 it is 2, with the centre at 1.
void ModelResInfo::MeasureBox() {
    boxHalfWidth = (boxMax.x - boxMin.x) * 0.5f;
    boxCenter = (boxMin + boxMax) * 0.5f;
}
void ModelResInfo::MeasureBounds() {
    boundsHalfWidth = (boundsMax.x - boundsMin.x) * 0.5f;
    boundsCenter = (boundsMin + boundsMax) * 0.5f;
}

// Sets the corners only. Half width, centre and boxText stay as they were until the caller renews
// them.
void ModelResInfo::ResetBox() {
    boxMin = engine::kOne * -0.5f, boxMax = engine::kOne * 0.5f;
}
void ModelResInfo::ResetBounds() {
    boundsMin = engine::kOne * -0.5f, boundsMax = engine::kOne * 0.5f;
}

void ModelResInfo::SetBounds(Vector3 min, Vector3 max) {
    boundsMin = min, boundsMax = max;
    MeasureBounds();
    UpdateBoxText();
}
void ModelResInfo::SetBoundsByCenterSize(Vector3 center, Vector3 size) {
    SetBounds(center - size * 0.5f, center + size * 0.5f);
}
void ModelResInfo::SetBoxByCenterSize(Vector3 center, Vector3 size) {
    boxMin = center - size * 0.5f, boxMax = center + size * 0.5f;
    UpdateBoxText();
    MeasureBox();
}

// Writes twelve numbers: both corners of the box, then both of the bounds. ParseBoxes reads them
// at places 0, 3, 6 and 9, so the order must stay the same in both.
void ModelResInfo::UpdateBoxText() {
    boxText.clear();
    for (Vector3 corner : {boxMin, boxMax, boundsMin, boundsMax})
        boxText += (boxText.empty() ? "" : "_") + FormatVector(corner);
}

// ---- Texts ----

void ModelResInfo::ParseAttachText(Part part, std::string_view text) {
    if (IsNothing(text)) return;
    const std::vector<std::string> items = Split(text, '|');
    // The transform is known only by its '#' and has to be the first item. Without one the mount
    // point goes back to the default transform, and the loop starts at item 0 instead of 1.
    const bool hasTransform = items[0].find('#') != std::string::npos;
    attachTransforms[part] = hasTransform ? ReadTransform(items[0]) : AttachTransform{};
    for (std::size_t i = hasTransform; i < items.size(); ++i) {
        const std::string& item = items[i];
        // Orders replace the earlier list, whereas ids and flags are added to theirs. "SO_3_1"
        // gives 3 and 1; the piece at 0 is the mark itself.
        if (item.starts_with("SO")) {
            const std::vector<std::string> orders = Split(item, '_');
            sortingOrders[part].clear();
            for (std::size_t k = 1; k < orders.size(); ++k) sortingOrders[part].push_back(ParseIntOrKeyword(orders[k]));
        } else if (item.starts_with("DFTSHOW") || item.starts_with("DFTHIDE")) {
            SetShowFlag(part, true, -1);
        } else if (item.starts_with("DFTSYN") || item.starts_with("DFTIND")) {
            SetSyncFlag(part, item.starts_with("DFTSYN"), -1);
        } else if (item.starts_with("AID")) {
            // An id that reads as 0 is left out, so a malformed entry hangs nothing on the figure.
            if (const int id = ParseIntOrKeyword(item.substr(3))) attachIds[part].push_back(id);
        }
    }
}

void ModelResInfo::ParseBoxes() {
    const std::vector<std::string> pieces = Split(boxText, '_');
    // The first box needs six numbers, and the bounds need all twelve. With a shorter text the
    // corners keep their former values, and these still have to pass the checks below.
    if (pieces.size() > 5) boxMin = VectorAt(pieces, 0), boxMax = VectorAt(pieces, 3);
    if (pieces.size() > 11) boundsMin = VectorAt(pieces, 6), boundsMax = VectorAt(pieces, 9);
    if (!IsBoxValid()) ResetBox();
    if (!IsBoundsValid()) ResetBounds();
    MeasureBox();
    MeasureBounds();
}

// "body01|20010" gives "body01". Without a bar the whole text is the name, because substr stops at
// the end.
std::string ModelResInfo::ParseEntryName(std::string_view text) {
    const std::string_view entry = text.substr(0, text.find('|'));
    return IsNothing(entry) ? "0" : std::string(entry);
}

// Expects the name that ParseEntryName returned: for "0" the number isn't even read. Only the
// piece right after the first bar counts.
int ModelResInfo::ParseEntryId(std::string_view text, std::string_view entry) {
    const std::size_t bar = text.find('|');
    if (entry == "0" || bar == std::string_view::npos) return 0;
    return ParseIntOrKeyword(Split(text, '|')[1]);
}

std::string ModelResInfo::FormatVector(Vector3 vector) {
    return ToText(vector.x) + "_" + ToText(vector.y) + "_" + ToText(vector.z);
}
std::string ModelResInfo::FormatTransform(const AttachTransform& transform) {
    return FormatVector(transform.position) + "#" + FormatVector(transform.scale) + "#" + FormatVector(transform.euler);
}
std::string ModelResInfo::FormatIdList(const std::vector<int>& ids) {
    return JoinIds(ids, [&](std::size_t i) { return std::to_string(ids[i]); });
}
// Ids 5 and 7 with the flags true and false give "5_True_7_False". Without flags only the ids are
// written, "5_7".
std::string ModelResInfo::FormatIdFlagList(const std::vector<int>& ids, const std::vector<bool>& flags) {
    if (flags.empty()) return FormatIdList(ids);
    return JoinIds(ids, [&](std::size_t i) {
        return std::to_string(ids[i]) + "_" + (i >= flags.size() ? "TRUE" : flags[i] ? "True" : "False");
    });
}

std::string ModelResInfo::FormatSortingOrders(Part part) const {
    const std::vector<int>* orders = GetSortingOrders(part);
    if (!orders) return "";
    std::string text = "SO";
    for (int order : *orders) text += "_" + std::to_string(order);
    return text;
}

// The id is looked up by name on each call. Without a resource manager it is written as 0, while
// the name is kept.
std::string ModelResInfo::FormatPartEntry(const std::string& entry) {
    if (IsNothing(entry)) return "0|0";
    const int id = resource::ResourceManager::Instance ? resource::ResourceManager::Instance->GetResIdByName(entry) : 0;
    return entry + "|" + std::to_string(id);
}

}  // namespace object
