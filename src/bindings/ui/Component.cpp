/*
 * Looks up components for the bound functions and decides whether a miss throws or gives null. It
 * also checks lists of numbers before they are copied and passes event callbacks to the queue.
 */
#include "bindings/ui/Component.h"

#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bindings {

namespace detail {

/// Without the dotted names before it.
static std::string ShortName(const engine::Type& type) {
    const std::string name = type.name;
    // "ui.UIButton" gives "UIButton". Without a dot, rfind returns npos, which wraps to 0 when 1
    // is added, so the whole name stays.
    return name.substr(name.rfind('.') + 1);
}

engine::Object* FindComponent(int findId, int index, const engine::Type& type, Missing missing) {
    core::TemplateProxy& templates = core::Ask<core::TemplateProxy>();
    engine::Object* found = templates.GetComponent(findId, index);
    if (found && found->GetType().Is(type)) return found;
    const bool isThere = found || templates.HasBinder(findId);
    std::string mistake;
    if (found) {
        const engine::Node* window = templates.GetRoot(findId);
        mistake = "part " + std::to_string(index) + " of window " + (window ? window->name : "") + " is no " +
                  ShortName(type) + ", but a " + ShortName(found->GetType());
    }
    // One bit is tested, chosen by whether the instance is there. With kQuietWithoutComponent, a
    // living instance gives null, but an unknown find-id throws.
    if (missing & (isThere ? kQuietWithoutComponent : kQuietWithoutBinder)) {
        if (found) engine::Log::Error(mistake);
        return nullptr;
    }
    throw engine::ArgumentError("find-id " + std::to_string(findId) + " has no " + ShortName(type) + " at " +
                                std::to_string(index) + (found ? ": " + mistake : ""));
}

const float* Numbers(const std::vector<float>* list, std::size_t count) {
    if (!list) throw engine::NullReferenceError("list of numbers");
    // Longer lists pass, and their surplus is ignored.
    if (list->size() < count)
        throw engine::ArgumentError("a list of " + std::to_string(count) + " numbers is needed, got " +
                                    std::to_string(list->size()));
    // The pointer is good only while the list lives unchanged.
    return list->data();
}

void QueueEvent(int callback) {
    script::LuaCallbackQueue::AddUIEventCallback(callback);
}

}  // namespace detail

}  // namespace bindings
