#pragma once

#include "resource/stored/ComponentInst.h"

namespace core {
class UIDataObject;
}

namespace resource {

/// Values for the fields of a class: of a component, or of a plain data object that one holds.
struct ScriptFields {
    enum Token : int {
        kEnumeration = 539,  ///< read only, and then a plain number
        kList = 605,
        kObject = 606,
        kResource = 607,  ///< up to 610, all alike
        kLastResource = 610,
        kDataSet = 611,
        kFont = 612
    };

    struct Field {
        std::string name;
        int token = 0;           ///< one of these, or of TypedValue
        int element = 0;         ///< likewise, of a list
        engine::Value value{};   ///< a plain value, or a list of them
        std::vector<int> ids{};  ///< objects of the template, where -1 is none; or one resource
        int fontSize = 0;
        std::vector<ScriptFields> sets{};
    };

    const engine::Type* type = nullptr;
    std::vector<Field> fields{};

    /// Plain values, which all copies share.
    void SetValues(void* self) const;
    /// Data objects and other objects of the copy. The name is for messages.
    void SetObjects(void* self, const InstantiateContext& context, const std::string& selfName) const;

    void Write(core::QelmarStream& stream, bool isDataSet) const;
};

/// A component of any class, with values for its fields.
class ScriptBehaviourConstructor : public ComponentConstructor {
    ENGINE_TYPE(ScriptBehaviourConstructor);

public:
    ScriptFields script;
    std::string scriptName;  ///< for its node
    bool enabled = true;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    void SetResource(engine::Component& component, const ScriptFields::Field& field) const;

    std::shared_ptr<const RelatedResources> resources_;
};

/// One data object of its own.
namespace ScriptDataSetConstructor {

/// False for broken data, which is logged.
bool ReadDataSet(core::QelmarStream& stream, ScriptFields& set);
/// None where the class is no data object's.
std::shared_ptr<core::UIDataObject> BuildDataObject(const ScriptFields& set, const InstantiateContext& context);

}  // namespace ScriptDataSetConstructor
}  // namespace resource
