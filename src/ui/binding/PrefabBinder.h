#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/binding/BindTypeNames.h"

namespace ui {

/// A part of a template that has a number: a node, or a component on it.
class PrefabVariable : public core::UIDataObject {
    ENGINE_TYPE(PrefabVariable);

public:
    using Node = engine::Node;

    int Id = 0;         ///< within the binder that declares it: 1 to 98
    std::string Alias;  ///< for people
    engine::Handle<Node> gObj;
    int gObjId = -1;  ///< the node's number in a stored template; -1 for none
    /// The component's full name, or one of the class BindTypeNames.
    std::string TypeName;
    std::string LuaTypeName;  ///< the scripts' own

    /// What it stands for: a component, or the node itself. Null where that is missing. Looked up once.
    engine::Object* Component();
    Node* GameObj() const { return gObj.Get(); }
    bool isGameObject() const;
    engine::Object* Value() { return Component(); }

    /// Takes the node's component, or adds one. Null where there is none, and for a class that nobody knows.
    engine::Object* GetComponent(Node* object) { return Resolve(object, false); }
    engine::Object* AddComponent(Node* object) { return Resolve(object, true); }

    std::shared_ptr<core::TrackedObject> NewInstance() const override;
    std::shared_ptr<PrefabVariable> CopyTo() const;
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    /// Forgets the node and the component.
    void Destory();

    bool ReadFrom(core::QelmarStream& stream) override;
    bool ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) override;

private:
    engine::Object* Resolve(Node* object, bool add);

    engine::AnyHandle component_;
};

/// Stands on a template's top node and numbers its parts, so that scripts can name them.
///
/// A part's key is made of the numbers on the way to it, two digits each: part 3 of the template that is part 5 has
/// the key 503. Whoever makes an instance makes its binder the root, which then knows the parts of all binders below.
/// Parts that are added later have keys from 990001 on. Once all were used, those of ended parts come again. What fails
/// is logged. Main thread only.
class PrefabBinder : public StreamDataBehaviour {
    ENGINE_TYPE(PrefabBinder);

public:
    using Node = engine::Node;
    using VariablePtr = std::shared_ptr<PrefabVariable>;

    static constexpr int CustomVarIdBegin = 990000, CustomVarIdEnd = 999898;

    /// As the template has them. Empty once a root knows them.
    std::vector<VariablePtr> Variables;

    bool isPrefabRoot() const { return isPrefabRoot_; }
    void SetIsPrefabRoot(bool isRoot);

    /// Null where nothing is bound under the key.
    engine::Object* GetComponent(int key, bool logError = true) const;
    Node* GetBoundObject(int key, bool logError = true) const;
    /// The parts of the binder that is bound under the key, without those of binders below it. 0 means this one.
    int CountVariables(int key = 0) const;

    /// The key of a node's component, which is added where it is missing and `create` says so. 0 where there is none.
    int FindComponent(Node* target, const std::string& typeName, bool create);
    /// Adds a node with the component. 0 where that fails.
    int CreateSubComponent(Node& parent, const std::string& typeName);
    /// The component alone, or its whole node.
    void DestroyComponent(int key, bool destroyObject, bool immediate, bool logError = true);
    /// Gives a binder below its own list again, so that copies of it have one.
    void PopulateNestedBinder(int key);
    /// Forgets all parts.
    void Destory();

    static int GetVarId(int parentKey, int id);
    /// The numbers on the way to the part.
    static std::vector<int> SplitVarId(int key);

private:
    struct Entry {
        int key;
        VariablePtr variable;
    };
    void InitVariableCaches();
    void RegisterVariables(int parentKey, PrefabBinder& root);
    /// False where the key is taken.
    bool Add(int key, const VariablePtr& variable);
    PrefabVariable* Find(int key, bool logError) const;
    void LogMissing(int key) const;
    /// For a part that is added later. 0 where all after the last one are taken.
    int FindFreeKey() const;
    /// Their keys are free again, and those of the parts below them.
    void ForgetEndedParts();
    bool CheckRoot(const std::string& typeName) const;
    static bool IsBelow(int key, int parentKey);

    bool isPrefabRoot_ = false, hasTable_ = false;
    std::vector<Entry> table_;  ///< in the order of adding
    std::unordered_map<int, PrefabVariable*> byKey_;
    int lastCustomKey_ = CustomVarIdBegin;
};

/// Marks an interface that a cut-scene shows.
class PrefabStoryUI : public StreamDataBehaviour {
    ENGINE_TYPE(PrefabStoryUI);

public:
    int UI_ID = 0;   ///< by which the cut-scene's scripts know it
    int findID = 0;  ///< the instance's find-id; 0 before it has one
};

}  // namespace ui
