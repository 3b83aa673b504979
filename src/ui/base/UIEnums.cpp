/*
 * Turns the source text of enumerations into named engine types. Each EnumText links itself into
 * one list when it is constructed; its members are read when GetType is first called, and
 * RegisterAll walks the list to bring that about for all.
 */
#include "ui/base/UIEnums.h"

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <string>

namespace ui {
namespace {

using Members = std::vector<std::pair<const char*, std::int64_t>>;

/// The text, for as long as the program runs.
const char* Keep(std::string text) {
    // Never freed, and a deque doesn't move its elements when it grows at the end, so the pointers
    // handed out stay valid.
    static std::deque<std::string>& kept = *new std::deque<std::string>;
    return kept.emplace_back(std::move(text)).c_str();
}

/// Of a list as it stands in the source: "eNone, eTextureMask, eSoftClip = 3".
Members ReadMembers(const char* text) {
    Members members;
    std::int64_t next = 0;
    for (std::string_view rest = text; !rest.empty();) {
        std::string_view member = rest.substr(0, rest.find(','));
        rest.remove_prefix(std::min(rest.size(), member.size() + 1));
        member.remove_prefix(member.find_first_not_of(" \n"));
        std::size_t equals = member.find('=');
        // A written number restarts the count: "eNone, eTextureMask, eSoftClip = 3,
        // eConstrainButDontClip" gives 0, 1, 3 and 4.
        if (equals != member.npos) next = std::atoi(std::string(member.substr(equals + 1)).c_str());
        members.emplace_back(Keep(std::string(member.substr(0, member.find_first_of(" =")))), next++);
    }
    return members;
}

}  // namespace

// Null before any constructor runs, since EnumText objects link themselves in while the program
// starts.
constinit const EnumText* EnumText::s_first = nullptr;

EnumText::EnumText(const char* name, const char* members) : name_(name), members_(members), next_(s_first) {
    s_first = this;
}

const engine::Type& EnumText::GetType() const {
    if (!type_)
        type_ = &engine::Type::AddEnum(Keep(std::string("Tessark.CommonSystem.UICommon.UIEnum.") + name_),
                                       ReadMembers(members_));
    return *type_;
}

bool EnumText::Has(int value) const {
    for (const auto& [name, number] : GetType().members)
        if (number == value) return true;
    return false;
}

void EnumText::RegisterAll() {
    for (const EnumText* text = s_first; text; text = text->next_) text->GetType();
}

}  // namespace ui
