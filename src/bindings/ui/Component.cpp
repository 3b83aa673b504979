#include "bindings/ui/Component.h"

#include "core/questions/TemplateProxy.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "script/calls/LuaCallbackQueue.h"

namespace bindings {

namespace detail {

engine::Object* FindComponent(int findId, int index, const engine::Type& type, Missing missing) {
    core::TemplateProxy& templates = core::Ask<core::TemplateProxy>();
    engine::Object* found = templates.GetComponent(findId, index);
    if (found && found->GetType().Is(type)) return found;
    const bool isThere = found || templates.HasBinder(findId);
    if (!(missing & (isThere ? kQuietWithoutComponent : kQuietWithoutBinder)))
        throw engine::NullReferenceError(type.name);
    return nullptr;
}

const float* Numbers(const std::vector<float>* list, std::size_t count) {
    if (!list) throw engine::NullReferenceError("list of numbers");
    if (list->size() < count)
        throw engine::ArgumentError("a list of " + std::to_string(count) + " numbers is needed, got " +
                                    std::to_string(list->size()));
    return list->data();
}

void QueueEvent(int callback) {
    script::LuaCallbackQueue::AddUIEventCallback(callback);
}

}  // namespace detail

namespace {

bool MeansRoot(int index, Root root) {
    switch (root) {
        case Root::BelowOne:
            return index < 1;
        case Root::ZeroAndMinusOne:
            return index == 0 || index == -1;
        case Root::MinusOne:
            return index == -1;
        case Root::Zero:
            return index == 0;
        case Root::Never:
            break;
    }
    return false;
}

}  // namespace

engine::Node* FindNode(int findId, int index, Root root) {
    core::TemplateProxy& templates = core::Ask<core::TemplateProxy>();
    const bool wantsRoot = MeansRoot(index, root);
    engine::Node* found = wantsRoot ? templates.GetRoot(findId) : templates.GetBoundNode(findId, index);
    if (!found && (wantsRoot || !templates.HasBinder(findId)))
        engine::Log::Error("there is no instance of a template with the find-id " + std::to_string(findId));
    return found;
}

engine::Node& NodeAt(int findId, int index, Root root) {
    engine::Node* found = FindNode(findId, index, root);
    if (!found) throw engine::NullReferenceError("Node");
    return *found;
}

engine::Node* FindTweenNode(int findId, int index) {
    core::TemplateProxy& templates = core::Ask<core::TemplateProxy>();
    if (index < 1) return templates.GetRoot(findId);
    if (!templates.HasBinder(findId)) throw engine::NullReferenceError("PrefabBinder");
    return templates.GetBoundNode(findId, index);
}

}  // namespace bindings
