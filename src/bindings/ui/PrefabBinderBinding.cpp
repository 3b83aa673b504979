/*
 * Lets scripts find, add, create, copy and destroy parts of a UI instance through its binder. A
 * find id leads to the binder, an index to one of its nodes, and the binder then turns a node and
 * a type name into an integer key, with 0 for nothing found. FindBinder and FindSource do these
 * first two steps for most functions here. The log flag that scripts pass decides whether a failed
 * lookup is reported, not what is returned.
 */
#include "bindings/ui/UIBindings.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptRef.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/UIResFacade.h"

namespace bindings {
namespace {

using engine::Node;
using ui::PrefabBinder;
using ui::PrefabBinderUtil;

/// Null where there is none, which is logged if so wanted.
PrefabBinder* FindBinder(int findId, bool log) {
    PrefabBinder* binder = ui::UIResFacade::Instance->GetBinderByFindId(findId);
    if (!binder && log) engine::Log::Error("can not find binder id:" + std::to_string(findId));
    return binder;
}

/// A bound node, or the binder's own for an index below 1.
Node* FindSource(const PrefabBinder& binder, int index, bool log) {
    // The binder's own node is always there, but a bound one may be null, so callers have to deal
    // with that.
    return index < 1 ? &binder.GetNode() : binder.GetBoundObject(index, log);
}

// With a path, the search starts at the indexed node and the part is looked for on the node the
// path leads to. Without one, the indexed node is handed to the binder as it is, even if null.
int FindComponent(int findId, int index, const std::string& type, const std::string& path, bool create, bool log) {
    PrefabBinder* binder = FindBinder(findId, log);
    if (!binder) return 0;
    Node* object = FindSource(*binder, index, log);
    if (!path.empty()) {
        // A path needs a node to start from, so a missing one throws, whereas a path that leads
        // nowhere returns 0.
        if (!object) throw engine::NullReferenceError("Node");
        const engine::Transform* found = object->GetTransform().Find(path);
        if (!found && log) engine::Log::Error("path can't find obj:" + path);
        if (!found) return 0;
        object = &found->GetNode();
    }
    return binder->FindComponent(object, type, create);
}

int AddComponent(int findId, int index, const std::string& type, bool log) {
    // The empty path stays on the indexed node, and true asks the binder to create the part.
    return FindComponent(findId, index, type, "", true, log);
}

int CreateSubComponent(int findId, int index, const std::string& type, bool log) {
    PrefabBinder* binder = FindBinder(findId, log);
    if (!binder) return 0;
    Node* parent = FindSource(*binder, index, log);
    // The new part needs a parent, so a missing node throws here instead of returning 0.
    if (!parent) throw engine::NullReferenceError("Node");
    return binder->CreateSubComponent(*parent, type);
}

/// Copies a part, and gives the copy a key in another instance's binder where there is such.
int InstantiateComponent(int findId, int index, const std::string& type, bool log, int targetFindId) {
    PrefabBinder* binder = FindBinder(findId, log);
    if (!binder) return 0;
    const Node* source = FindSource(*binder, index, log);
    if (!source) return 0;
    // This has to come before the clone, so that the copy is taken from a nested binder that is
    // already populated.
    if (type == ui::BindTypeNames::PrefabBinder) binder->PopulateNestedBinder(index);
    const engine::Transform& place = source->GetTransform();
    // The copy gets the source's position, rotation and parent, so it starts as a sibling in the
    // same place.
    Node* copy = source->Clone(place.Position(), place.Rotation(), place.Parent());
    // The other binder is looked up without logging. With a target id of 0, or one that has no
    // binder, the key comes from the source's own binder.
    PrefabBinder* target = targetFindId > 0 ? FindBinder(targetFindId, false) : nullptr;
    return (target ? target : binder)->FindComponent(copy, type, true);
}

engine::Object* GetComponent(int findId, int index, bool asObject, bool log) {
    PrefabBinder* binder = FindBinder(findId, log);
    if (!binder) return nullptr;
    // asObject gives the node itself. Otherwise an index below 1 gives the binder, and a higher
    // one the component bound there.
    if (asObject) return FindSource(*binder, index, log);
    return index < 1 ? binder : binder->GetComponent(index, log);
}

int GetBinderVarCount(int findId, int index) {
    const bool isBinder = PrefabBinderUtil::GetBinderByFindId(findId, index, true);
    // Indexes below 1 are brought to 0, so -3 counts the same as 0, while 2 stays 2. An index that
    // leads to no binder gives 0.
    return isBinder ? ui::UIResFacade::Instance->GetBinderByFindId(findId)->CountVariables(index < 1 ? 0 : index) : 0;
}

/// One function wants an object of the class, which has nothing to say.
struct PrefabBinderBridge {
    void DestroyComponent(int findId, int index, bool wholeObject, bool immediate, bool log) {
        if (PrefabBinder* binder = FindBinder(findId, log))
            binder->DestroyComponent(index, wholeObject, immediate, log);
    }
};

}  // namespace

void BindPrefabBinder(script::Binder& binder) {
    auto c = binder.cls<PrefabBinderBridge>("luaBridge.UIBridge.PrefabBinderBridge", script::kNilIsFalse);
    c.fn("AddComponent", &AddComponent);
    c.fn("CreateSubComponent", &CreateSubComponent);
    c.fn("FindComponent", &FindComponent);
    c.fn("InstantiateComponent", &InstantiateComponent, 0);
    // A member function, unlike the others, so scripts need an object from the constructor bound
    // at the end to call it.
    c.fn("DestroyComponent", &PrefabBinderBridge::DestroyComponent, true);
    c.fn("GetComponent", &GetComponent);
    c.fn("IsBinder",
         [](int findId, int index) { return PrefabBinderUtil::GetBinderByFindId(findId, index, false) != nullptr; });
    c.fn("GetResNameByFatherId", &PrefabBinderUtil::GetResNameByFatherId);
    // Ids of 0 and below are answered with false before any lookup; index 0 asks for the
    // instance's own binder.
    c.fn("HasBinder",
         [](int findId) { return findId > 0 && PrefabBinderUtil::GetBinderByFindId(findId, 0, false) != nullptr; });
    c.fn("GetBinderVarCount", &GetBinderVarCount);
    // Nothing can be tied to a table.
    c.fn("BindLuaObj", [](int, int, const script::ScriptTable&) {});
    // Answers false for whatever it is asked, in line with the empty binding function above, so
    // scripts that ask first will not try to bind.
    c.fn("IsCanBindLuaObj", [](int, int) { return false; });
    c.fn("BindLuaTableComponentByGO", [](Node*, const script::ScriptTable&) {});
    c.fn("IsBindedLuaTableComponentByGO", [](Node*) { return false; });
    c.ctor();
}

}  // namespace bindings
