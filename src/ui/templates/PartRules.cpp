/*
 * Finds the node for a find-id and an index. A PartRule decides which index means the top node,
 * and whether a missing node is logged, thrown or passed over. FindPart can return null; NeedPart
 * builds on it and throws instead.
 */
#include "ui/templates/PartRules.h"

#include <string>

#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace ui {
namespace {

bool MeansTop(int index, PartRule::Top top) {
    // For -5, kBelowOne says yes and kZeroAndMinusOne says no.
    switch (top) {
        case PartRule::kBelowOne:
            return index < 1;
        case PartRule::kZeroAndMinusOne:
            return index == 0 || index == -1;
        case PartRule::kZero:
            return index == 0;
        case PartRule::kNone:
            break;
    }
    return false;
}

[[noreturn]] void Fail(int findId, int index) {
    throw engine::ArgumentError("find-id " + std::to_string(findId) + " has no node at " + std::to_string(index));
}

}  // namespace

engine::Node* FindPart(int findId, int index, const PartRule& rule) {
    core::TemplateProxy& templates = core::Ask<core::TemplateProxy>();
    const bool isTop = MeansTop(index, rule.top);
    engine::Node* found = isTop ? templates.GetRoot(findId) : templates.GetBoundNode(findId, index, !rule.isQuestion);
    if (found) return found;
    // One cause is picked and tested against the rule's masks. For kWidget at index 3, with a
    // binder but nothing bound, the cause is 4 and the logged mask is 1 | 2 = 3; 3 & 4 is 0, so
    // null comes back silently.
    const int missing = isTop ? PartRule::kTop : templates.HasBinder(findId) ? PartRule::kPart : PartRule::kBinder;
    if (rule.logged & missing)
        engine::Log::Error(rule.text + std::to_string(findId) +
                           (rule.logged & PartRule::kPart ? " " + std::to_string(index) : ""));
    if (rule.fails & missing) Fail(findId, index);
    return nullptr;
}

engine::Node& NeedPart(int findId, int index, const PartRule& rule) {
    engine::Node* found = FindPart(findId, index, rule);
    // Reached where the rule let FindPart return null; what the rule logs is in the log by then.
    if (!found) Fail(findId, index);
    return *found;
}

}  // namespace ui
