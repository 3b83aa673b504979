/*
 * Gives the parts of a template numbers, by which callers reach a node or component.
 * RegisterVariables walks from the root binder through the nested ones and puts their variables
 * into one table of the root, under keys that hold the whole path: id 5 inside the binder with key
 * 12 gets 1205. The table keeps the order and byKey_ finds entries; both must hold the same keys.
 * SetIsPrefabRoot has to come first, as it builds the table and allows parts to be added later,
 * which take keys from a custom range.
 */
#include "ui/binding/PrefabBinder.h"

#include <algorithm>
#include <unordered_set>

#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"

namespace ui {
namespace {

using core::FrameworkLog;

// A level has two decimal digits of a key, so an id of 100 would run into the level above.
constexpr int kLargestId = 98;

/// Null for a name that means no component.
const engine::Type* FindType(const std::string& name) {
    if (name == BindTypeNames::PrefabBinder) return &engine::TypeOf<PrefabBinder>();
    const engine::Type* type = engine::Type::Find(name);
    // The exact name goes first, so that a loose match can't take the place of the class that is
    // meant.
    if (!type) type = engine::Type::FindLoosely(name);
    return type && type->Is(engine::TypeOf<engine::Component>()) ? type : nullptr;
}

PrefabBinder* AsBinder(engine::Object* object) {
    return object && object->GetType().Is(engine::TypeOf<PrefabBinder>()) ? static_cast<PrefabBinder*>(object)
                                                                          : nullptr;
}

}  // namespace

// ---- PrefabVariable ----

ENGINE_DEFINE(PrefabVariable, core::UIDataObject, "CCore.PrefabBinder.PrefabVariable") {
    // The found component isn't stored; it is looked up again from gObj and TypeName.
    type.Stored("Id", &PrefabVariable::Id)
        .Stored("Alias", &PrefabVariable::Alias)
        .Stored("gObj", &PrefabVariable::gObj)
        .Stored("gObjId", &PrefabVariable::gObjId)
        .Stored("TypeName", &PrefabVariable::TypeName)
        .Stored("LuaTypeName", &PrefabVariable::LuaTypeName);
}

bool PrefabVariable::isGameObject() const {
    return TypeName == BindTypeNames::GameObject;
}

engine::Object* PrefabVariable::Component() {
    // The component found last is remembered, and the node is searched only when that gives
    // nothing.
    if (engine::Object* known = component_.Peek()) return known;
    return gObj ? GetComponent(gObj.Get()) : nullptr;
}

// Finds what TypeName means on the node and remembers it. With add, a type that can be made is
// added without a look at what the node already has, so a caller who wants the present one must
// search first, as FindComponent does.
engine::Object* PrefabVariable::Resolve(Node* object, bool add) {
    if (!object) {
        engine::Log::Error("prefab error, id:" + std::to_string(Id) + " Alias:" + Alias + "type:" + TypeName);
        return nullptr;
    }
    const engine::Type* type = nullptr;
    if (isGameObject())
        component_ = object;
    else if (TypeName == BindTypeNames::Transform)
        component_ = &object->GetTransform();
    else if ((type = FindType(TypeName)))
        component_ = add && type->make ? object->AddComponent(*type) : object->GetComponent(*type);
    else
        component_ = {};
    return component_.Peek();
}

std::shared_ptr<core::TrackedObject> PrefabVariable::NewInstance() const {
    return std::make_shared<PrefabVariable>();
}

// Takes the node itself along but not gObjId, the reverse of the overload below. The copy finds
// its component on its own.
std::shared_ptr<PrefabVariable> PrefabVariable::CopyTo() const {
    auto copy = std::make_shared<PrefabVariable>();
    copy->Id = Id;
    copy->Alias = Alias;
    copy->gObj = gObj;
    copy->TypeName = TypeName;
    copy->LuaTypeName = LuaTypeName;
    return copy;
}

// Copies the same three fields that ReadFrom reads. The target's gObj is not set here;
// ResolveReferences does that from gObjId.
void PrefabVariable::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    UIDataObject::CopyTo(target, copyFlag);
    auto* copy = dynamic_cast<PrefabVariable*>(target);
    if (!copy) return;
    copy->Id = Id;
    copy->TypeName = TypeName;
    copy->gObjId = gObjId;
}

void PrefabVariable::Destory() {
    component_ = {};
    gObj = nullptr;
}

// The order of the reads is the format. gObj stays as it was until ResolveReferences looks the
// number up.
bool PrefabVariable::ReadFrom(core::QelmarStream& stream) {
    gObjId = stream.ReadInt();
    Id = stream.ReadInt();
    TypeName = stream.ReadString();
    return true;
}

bool PrefabVariable::ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) {
    // For -1 gObj is left alone. Any other number sets it, to null where the number is unknown or
    // belongs to something that isn't a node.
    if (gObjId == -1) return true;
    const auto found = objects.find(gObjId);
    engine::Object* object = found == objects.end() ? nullptr : found->second.Peek();
    gObj = object && object->GetType().Is(engine::TypeOf<Node>()) ? static_cast<Node*>(object) : nullptr;
    return true;
}

// ---- PrefabBinder ----

ENGINE_DEFINE(PrefabBinder, StreamDataBehaviour, "CCore.PrefabBinder.PrefabBinder") {
    type.Stored("Variables", &PrefabBinder::Variables);
}

ENGINE_DEFINE(PrefabStoryUI, StreamDataBehaviour, "CCore.PrefabBinder.PrefabStoryUI") {
    type.Stored("UI_ID", &PrefabStoryUI::UI_ID).Member("findID", &PrefabStoryUI::findID);
}

void PrefabBinder::SetIsPrefabRoot(bool isRoot) {
    isPrefabRoot_ = isRoot;
    // The table is built once; setting the flag again changes nothing in it until Destory has
    // cleared hasTable_.
    if (isRoot && !hasTable_) InitVariableCaches();
}

void PrefabBinder::InitVariableCaches() {
    hasTable_ = true;
    RegisterVariables(0, *this);
    // Nested lists may be emptied only after the whole walk, which reads them. The table holds on
    // to the variables, and PopulateNestedBinder can fill a nested list again from there.
    for (std::size_t i = 0; i < table_.size(); ++i)
        if (PrefabBinder* nested = AsBinder(table_[i].variable->Component())) nested->Variables.clear();
    Variables.clear();
}

void PrefabBinder::RegisterVariables(int parentKey, PrefabBinder& root) {
    for (const VariablePtr& variable : Variables) {
        if (!variable) continue;
        const int key = GetVarId(parentKey, variable->Id);
        if (variable->Id > kLargestId) engine::Log::Error("can not use id 99 " + Name());
        // The first variable with a key wins. A later one is logged and left out, and with it
        // everything inside it if it is a binder.
        if (!root.Add(key, variable)) {
            FrameworkLog::Log("the same id:" + std::to_string(key) + " prefabbinder gameObject:" + Name());
            continue;
        }
        PrefabBinder* nested = AsBinder(variable->Component());
        // A binder that lists itself or the root isn't entered, as that would recurse without end.
        if (nested && nested != this && nested != &root) nested->RegisterVariables(key, root);
    }
}

// A key that is taken changes neither container, which keeps the two in step.
bool PrefabBinder::Add(int key, const VariablePtr& variable) {
    if (!byKey_.emplace(key, variable.get()).second) return false;
    table_.push_back({key, variable});
    if (key < CustomVarIdEnd) lastCustomKey_ = std::max(lastCustomKey_, key);
    return true;
}

PrefabVariable* PrefabBinder::Find(int key, bool logError) const {
    const auto found = byKey_.find(key);
    if (found != byKey_.end()) return found->second;
    if (logError) LogMissing(key);
    return nullptr;
}

void PrefabBinder::LogMissing(int key) const {
    const engine::Transform* parent = GetTransform().Parent();
    engine::Log::Error("gameobject : " + Name() + ",  find error bind variable id : " + std::to_string(key) +
                       (parent ? parent->Name() : ""));
}

// Null has two causes, an unknown key or a variable whose component isn't found; both are logged
// alike.
engine::Object* PrefabBinder::GetComponent(int key, bool logError) const {
    PrefabVariable* variable = Find(key, logError);
    if (!variable) return nullptr;
    engine::Object* component = variable->Component();
    if (!component && logError) LogMissing(key);
    return component;
}

engine::Node* PrefabBinder::GetBoundObject(int key, bool logError) const {
    const PrefabVariable* variable = Find(key, logError);
    if (!variable) return nullptr;
    if (!variable->gObj && logError) LogMissing(key);
    return variable->gObj.Get();
}

// Counts the level right below the key: for 12 that takes in 1205 but not 120503.
int PrefabBinder::CountVariables(int key) const {
    return static_cast<int>(std::ranges::count_if(table_, [&](const Entry& entry) { return IsBelow(entry.key, key); }));
}

// Custom keys lie directly below the root, whatever their digits. For others the last two digits
// are dropped: 1205 is below 12, and 12 is below 0.
bool PrefabBinder::IsBelow(int key, int parentKey) {
    if (key > CustomVarIdBegin && key < CustomVarIdEnd) return parentKey == 0;
    return key > 0 && key / 100 == parentKey;
}

bool PrefabBinder::CheckRoot(const std::string& typeName) const {
    if (!isPrefabRoot_) engine::Log::Error("PrefabBinder can not AddComponent " + typeName + " " + Name());
    return isPrefabRoot_;
}

// Starts after the highest key used so far, so gaps further down are left. 0 means that the range
// is used up.
int PrefabBinder::FindFreeKey() const {
    for (int key = lastCustomKey_ + 1; key < CustomVarIdEnd; ++key)
        if (!byKey_.contains(key)) return key;
    return 0;
}

// Drops entries without a node, and what lay inside a dropped binder. Parents stand before their
// children in the table, so one pass does: once 12 is in the ended set, 1205 goes too and is added
// to it in turn.
void PrefabBinder::ForgetEndedParts() {
    std::unordered_set<int> ended;
    std::erase_if(table_, [&](const Entry& entry) {
        if (entry.variable->gObj && !ended.contains(entry.key / 100)) return false;
        ended.insert(entry.key);
        byKey_.erase(entry.key);
        return true;
    });
    // Starting over lets FindFreeKey hand out the freed keys; it skips those still taken.
    lastCustomKey_ = CustomVarIdBegin;
}

// Returns the key of the entry with this node and type name if there is one, so asking again
// doesn't make a second. Without create the table stays unchanged, and 0 means failure.
int PrefabBinder::FindComponent(Node* target, const std::string& typeName, bool create) {
    if (!CheckRoot(typeName) || !target) return 0;
    for (const Entry& entry : table_)
        if (entry.variable->gObj.Get() == target && entry.variable->TypeName == typeName) return entry.key;
    if (!create) return 0;

    int key = FindFreeKey();
    if (!key) {
        // Ended parts are cleared out only when the range is used up; before that first time no
        // key of an ended part is given to another.
        ForgetEndedParts();
        key = FindFreeKey();
    }
    if (!key) {
        engine::Log::Error("FindComponent maxId>=CustomVarIdEnd Error " + std::to_string(CustomVarIdEnd));
        return 0;
    }
    auto variable = std::make_shared<PrefabVariable>();
    variable->Id = key;
    variable->TypeName = typeName;
    variable->gObj = target;
    // A component that the node already has is taken before one is added.
    engine::Object* component = variable->Component();
    if (!component) component = variable->AddComponent(target);
    if (!component) {
        engine::Log::Error("PrefabBinder AddComponent error " + typeName + " " + Name());
        return 0;
    }
    // Entered only once the component is there, so a failure leaves no entry for it.
    Add(key, variable);
    if (PrefabBinder* nested = AsBinder(component); nested && nested != this) {
        // A part can bring a binder of its own. Its variables go into this table below the new
        // key, as those of the template's nested binders did.
        nested->RegisterVariables(key, *this);
        nested->Variables.clear();
    }
    return key;
}

int PrefabBinder::CreateSubComponent(Node& parent, const std::string& typeName) {
    if (!CheckRoot(typeName)) return 0;
    auto* child = engine::Create<Node>("__n" + typeName);
    child->GetTransform().SetParent(&parent.GetTransform(), false);
    child->layer = parent.layer;
    const int key = FindComponent(child, typeName, true);
    // The node was made just for this component, so it goes as well when there is none.
    if (key == 0) engine::DestroyImmediate(child);
    return key;
}

// Gives a nested binder its list back out of this table, then does the same for the binders inside
// it.
void PrefabBinder::PopulateNestedBinder(int key) {
    PrefabBinder* nested = AsBinder(GetComponent(key, true));
    if (!nested || nested == this) return;
    // Without this a second call would list each variable twice.
    nested->Variables.clear();
    for (std::size_t i = 0; i < table_.size(); ++i) {
        const Entry entry = table_[i];
        if (!IsBelow(entry.key, key)) continue;
        nested->Variables.push_back(entry.variable);
        if (AsBinder(entry.variable->Component())) PopulateNestedBinder(entry.key);
    }
}

// Ends the whole node or just the component. The entry stays in the table and its key stays taken;
// ForgetEndedParts can drop it later.
void PrefabBinder::DestroyComponent(int key, bool destroyObject, bool immediate, bool logError) {
    PrefabVariable* variable = Find(key, logError);
    if (!variable) return;
    // Fetched before gObj is cleared below, as the node couldn't be reached through the variable
    // afterwards.
    engine::Object* ended = variable->gObj.Get();
    if (destroyObject)
        variable->gObj = nullptr;
    else
        ended = variable->TypeName == BindTypeNames::Transform ? nullptr : variable->Component();
    if (!ended) return;
    if (immediate)
        engine::DestroyImmediate(ended);
    else
        engine::Destroy(ended);
}

void PrefabBinder::Destory() {
    Variables.clear();
    // The variables are emptied one by one because others may still share them after the table has
    // let go.
    for (const Entry& entry : table_) entry.variable->Destory();
    table_.clear();
    byKey_.clear();
    lastCustomKey_ = CustomVarIdBegin;
    hasTable_ = false;
}

// Unsigned arithmetic makes an overflow wrap instead of being undefined. Ids 3, 7 and 21 from the
// top down give 30721; four levels of ids up to 98 fit into an int, a fifth may not. A key below 1
// is logged but still returned.
int PrefabBinder::GetVarId(int parentKey, int id) {
    const int key = static_cast<int>(static_cast<unsigned>(id) + static_cast<unsigned>(parentKey) * 100);
    if (key < 1) engine::Log::Error("GetVarId error " + std::to_string(parentKey) + " " + std::to_string(id));
    return key;
}

std::vector<int> PrefabBinder::SplitVarId(int key) {
    std::vector<int> levels;
    // Takes off the last two digits each time and puts them in front: 30721 gives 3, 7, 21. For 0
    // or less the list is empty.
    for (; key > 0; key /= 100) levels.insert(levels.begin(), key % 100);
    return levels;
}

}  // namespace ui
