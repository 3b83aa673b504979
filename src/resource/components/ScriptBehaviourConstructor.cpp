/*
 * Reads, writes and applies field values for a component whose class is named in the data.
 * CustomData reads through FieldReader, which fills a ScriptFields, and ScriptFields::Write puts
 * the same layout out again. Instantiate adds the component and sets its plain values;
 * PostInstantiate sets resources, data objects and references, so the objects they refer to must
 * be in the context by then. Data objects go through the same reader with a narrower choice of
 * tokens. BindRelatedResources has to run before PostInstantiate, or the resource fields stay
 * unset.
 */
#include "resource/components/ScriptBehaviourConstructor.h"

#include "core/objects/UIDataObject.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "resource/kinds/FontResource.h"
#include "resource/stored/TokenStreamLoader.h"
#include "resource/template/TemplateInsts.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using core::QelmarStream;
using engine::Component;
using engine::Node;
using engine::Type;
using engine::Value;
using Field = ScriptFields::Field;

/// Of data objects within each other, far more than any template has.
constexpr int kDeepest = 50;
// The fewest bytes that one item takes, for ReadCount: a field has 2 for an empty name, 4 for its
// token and at least 1 for its value; a set has 2 for its class name and 4 for its field count.
constexpr std::size_t kSmallestField = 2 + 4 + 1, kSmallestSet = 2 + 4;

/// The names of the interface's components whose templates other components refer to.
constexpr std::string_view kAtlas = "Tessark.CommonSystem.UICommon.UI.UIAtlas",
                           kUIFont = "Tessark.CommonSystem.UICommon.UI.UIFont";

/// What stands for an unknown class, so that the rest of the template can be used. It has no fields, and whoever
/// refers to it finds none.
const Type& Unknown() {
    // The address of this type is the mark: Read, SetObjects and BuildDataObject compare with it
    // to tell an unknown class from a real one.
    return engine::TypeOf<Component>();
}

// The result is never null, so callers can use the type without a test.
const Type* ReadClass(QelmarStream& stream) {
    const Type* type = FindClass(stream.ReadString());
    return type ? type : &Unknown();
}

/// Reads fields of a component, or without a script's name those of a data object.
class FieldReader {
public:
    // The name does two jobs: its presence turns on the tokens that only components may use, and
    // its text goes into a message. The reader keeps the pointer, so the string must outlive it.
    FieldReader(QelmarStream& stream, const std::string* scriptName) : stream_(stream), scriptName_(scriptName) {}

    /// False for broken data, which is logged.
    bool Read(ScriptFields& script, int depth = 0) {
        // Depth 0 is the component or the outermost set, and each nested set adds one. Depth 50 is
        // still read and 51 throws, unlike other broken data, which returns false.
        if (depth > kDeepest) throw engine::DataError("its data objects are nested too deep");
        for (int left = ReadCount(stream_, kSmallestField); left > 0; --left) {
            Field field{.name = stream_.ReadString(), .token = stream_.ReadInt()};
            const bool isKnown = script.type->FindField(field.name);
            // An unknown class has no fields to compare with, so a warning for each of its fields
            // would say nothing new.
            if (!isKnown && script.type != &Unknown())
                engine::Log::Warning("脚本" + std::string(script.type->name) + "不存在属性 " + field.name);
            // A field that the class lacks is read too and then dropped, because the stream gives
            // no length by which to skip it. Without this the next field would start in the middle
            // of this one.
            if (!ReadField(script, field, depth)) return false;
            if (isKnown) script.fields.push_back(std::move(field));
        }
        return true;
    }

    // A new reader without a script name takes over, so a set inside a component follows the rules
    // for data objects. The depth is handed on, or the limit would start again with each set.
    bool ReadSet(ScriptFields& set, int depth) {
        set.type = ReadClass(stream_);
        return FieldReader(stream_, nullptr).Read(set, depth);
    }

private:
    static bool Fail(const std::string& message) {
        engine::Log::Error(message);
        return false;
    }

    // Fills the field according to its token and leaves the stream at the next field. Ids are only
    // noted here; SetObjects and SetResource look them up later.
    bool ReadField(const ScriptFields& script, Field& field, int depth) {
        if (field.token == ScriptFields::kList) return ReadList(field, depth);
        if (field.token == ScriptFields::kObject) {
            field.ids = {stream_.ReadInt()};
            return true;
        }
        // In a data object these tokens aren't special. They fall through to TypedValue::Read, and
        // the read fails if it doesn't know them.
        if (scriptName_) {
            switch (field.token) {
                // The name wins over the stored number: if the data has a member with 1 and the
                // class here gives that member 3, the field gets 3. The token becomes that of a
                // plain number, so SetValues and Write need no case for enumerations.
                case ScriptFields::kEnumeration: {
                    const Type* type = core::RuntimeUtil::GetType(stream_.ReadString(), false, false);
                    const std::string member = stream_.ReadString();
                    std::int64_t number = stream_.ReadInt();  // for those that have no names here
                    if (type)
                        for (const auto& [name, value] : type->members)
                            if (name == member) number = value;
                    field.value = number;
                    field.token = TypedValue::kInt;
                    return true;
                }
                case ScriptFields::kDataSet:
                    return ReadSet(field.sets.emplace_back(), depth + 1);
                case ScriptFields::kFont:
                    // The resource's id comes first, then the size, in the order that Write uses.
                    field.ids = {stream_.ReadInt()};
                    field.fontSize = stream_.ReadInt();
                    return true;
            }
            // These four tokens, 607 to 610, have the same layout, a single id. The token is kept
            // as it was read, so writing gives it back unchanged.
            if (field.token >= ScriptFields::kResource && field.token <= ScriptFields::kLastResource) {
                field.ids = {stream_.ReadInt()};
                return true;
            }
        }
        std::optional<Value> value = TypedValue::Read(stream_, field.token);
        if (!value)
            return Fail((scriptName_ ? "读取UI脚本" : "读取UI脚本数据集") + std::string(script.type->name) +
                        "时遭遇未知的Token" + std::to_string(field.token) + " 域 " + field.name);
        field.value = std::move(*value);
        return true;
    }

    // A list is stored as its element token, its count, for some kinds a class name, and then the
    // items. The name's presence depends on the element and on whether a component or a data
    // object is read.
    bool ReadList(Field& field, int depth) {
        field.element = stream_.ReadInt();
        int left = 0;
        switch (field.element) {
            case ScriptFields::kDataSet:
                left = ReadCount(stream_, kSmallestSet);
                // The list's class name is dropped, since each set brings its own.
                stream_.ReadString();
                for (; left > 0; --left)
                    if (!ReadSet(field.sets.emplace_back(), depth + 1)) return false;
                return true;
            case ScriptFields::kObject:
                left = ReadCount(stream_, sizeof(std::int32_t));
                // A list of objects has this extra string in a component but not in a data object;
                // Write makes the same distinction. Reading it in the wrong case would shift all
                // that follows.
                if (scriptName_) stream_.ReadString();
                for (; left > 0; --left) field.ids.push_back(stream_.ReadInt());
                return true;
        }
        // A size of 0 means that TypedValue doesn't know the element. With items the read must
        // fail, as nobody can tell where they end; an empty list is logged and kept, since no item
        // bytes follow.
        const std::size_t size = TypedValue::SmallestSize(field.element);
        left = ReadCount(stream_, size);
        if (size == 0 && left > 0)
            return Fail("读取UI脚本" + (scriptName_ ? *scriptName_ : "") + "时遭遇未知的Token605 域 " + field.name);
        if (size == 0) engine::Log::Error("逻辑错误，错误的Token:" + std::to_string(field.element));
        Value::List list;
        // The result can be used without a test because an unknown element has been turned away
        // above.
        for (; left > 0; --left) list.push_back(*TypedValue::Read(stream_, field.element));
        field.value = std::move(list);
        return true;
    }

    QelmarStream& stream_;
    const std::string* scriptName_;
};

// A value that doesn't fit its field is logged and left out, and the other fields are still set.
void Set(const Type& type, void* self, const Field& field, const Value& value, const std::string& selfName) {
    if (!engine::SetStored(type, self, field.name, value)) engine::Log::Error("逻辑错误，域类型不对应 " + selfName);
}

}  // namespace

ENGINE_DEFINE(ScriptBehaviourConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.ScriptBehaviourConstructor") {}

// ---- Fields ----

void ScriptFields::SetValues(void* self) const {
    // Data sets, objects, fonts and resources have no plain size and are passed over here. A list
    // is judged by its element, as its own token says nothing about the items.
    for (const Field& field : fields)
        if (TypedValue::SmallestSize(field.token == kList ? field.element : field.token) != 0)
            Set(*type, self, field, field.value, type->name);
}

// Builds the values from sets and ids and then sets the field. An id of -1, or one whose object
// has the class that stands for unknown ones, gives none. An id that the context lacks is logged
// and adds nothing, so ids 5, -1 and 99 with 99 absent give a list of two: object 5 and none.
void ScriptFields::SetObjects(void* self, const InstantiateContext& context, const std::string& selfName) const {
    for (const Field& field : fields) {
        const bool isList = field.token == kList;
        const int kind = isList ? field.element : field.token;
        if (kind != kDataSet && kind != kObject) continue;
        Value::List values;
        for (const ScriptFields& set : field.sets)
            if (auto object = ScriptDataSetConstructor::BuildDataObject(set, context)) values.push_back(object);
        for (int id : field.ids) {
            auto object = context.objects.find(id);
            const engine::Object* found = object == context.objects.end() ? nullptr : object->second.Peek();
            if (id == -1 || (found && &found->GetType() == &Unknown()))
                values.emplace_back();
            else if (object != context.objects.end())
                values.push_back(object->second);
            else
                engine::Log::Error(selfName + "中" + field.name + "引用了外部UI实例id（" + std::to_string(id) + ")");
        }
        // A list is set even when it is empty. A single field without an object is left alone and
        // keeps what the class gave it.
        if (isList)
            Set(*type, self, field, std::move(values), selfName);
        else if (!values.empty() && !values[0].IsNone())
            Set(*type, self, field, values[0], selfName);
    }
}

// Mirrors FieldReader: any change to the order here needs the same change there, or stored data
// can't be read back.
void ScriptFields::Write(QelmarStream& stream, bool isDataSet) const {
    stream.WriteInt(static_cast<int>(fields.size()));
    auto writeSet = [&](const ScriptFields& set) {
        stream.WriteString(set.type->name);
        set.Write(stream, true);
    };
    for (const Field& field : fields) {
        stream.WriteString(field.name);
        stream.WriteInt(field.token);
        if (field.token == kDataSet) {
            writeSet(field.sets.at(0));
        } else if (field.token == kList) {
            const Value::List& values = field.value.AsList();
            stream.WriteInt(field.element);
            // FieldReader fills one of the three for a list, by its element, so the sum is the
            // number of items.
            stream.WriteInt(static_cast<int>(values.size() + field.ids.size() + field.sets.size()));
            if (field.element == kDataSet)
                stream.WriteString(field.sets.empty() ? "" : field.sets[0].type->name);
            else if (field.element == kObject && !isDataSet)
                stream.WriteString("");
            for (const Value& value : values) TypedValue::Write(stream, field.element, value);
            for (int id : field.ids) stream.WriteInt(id);
            for (const ScriptFields& set : field.sets) writeSet(set);
        } else if (field.ids.empty()) {
            // A field without ids holds a plain value; resources, fonts and single objects have
            // their id in ids[0].
            TypedValue::Write(stream, field.token, field.value);
        } else {
            stream.WriteInt(field.ids[0]);
            if (field.token == kFont) stream.WriteInt(field.fontSize);
        }
    }
}

// ---- Data objects ----

bool ScriptDataSetConstructor::ReadDataSet(QelmarStream& stream, ScriptFields& set) {
    return FieldReader(stream, nullptr).ReadSet(set, 0);
}

// Gives null without a message for an unknown class, and null with one for a class that can't be
// made or isn't a data object. Sets within the set are built too, because SetObjects calls this
// again for each of them.
std::shared_ptr<core::UIDataObject> ScriptDataSetConstructor::BuildDataObject(const ScriptFields& set,
                                                                              const InstantiateContext& context) {
    if (set.type == &Unknown()) return nullptr;
    if (!set.type->make || !set.type->Is(engine::TypeOf<core::UIDataObject>())) {
        engine::Log::Error(set.type->name + std::string(" is no data object"));
        return nullptr;
    }
    // The cast down to UIDataObject isn't checked at run time; it rests on the Is test above.
    std::shared_ptr<core::UIDataObject> object(
        static_cast<core::UIDataObject*>(static_cast<engine::Record*>(set.type->make())));
    set.SetValues(object.get());
    set.SetObjects(object.get(), context, object->name());
    return object;
}

// ---- Components ----

bool ScriptBehaviourConstructor::CustomData(QelmarStream& stream) {
    if (!stream.IsRead()) {
        stream.WriteString(script.type->name);
        stream.WriteString(scriptName);
        stream.WriteBool(enabled);
        script.Write(stream, false);
        return true;
    }
    script.type = ReadClass(stream);
    scriptName = stream.ReadString();
    enabled = stream.ReadBool();
    // scriptName must be read before this, as the reader uses it in a message. Passing its address
    // also selects the rules for components.
    return FieldReader(stream, &scriptName).Read(script);
}

// Keeps the resources for SetResource and stops at the first field whose id has no entry. Lists
// and data objects aren't searched, since the reader takes resource and font tokens only for a
// component's own fields.
bool ScriptBehaviourConstructor::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    resources_ = resources;
    for (const Field& field : script.fields) {
        const bool isResource = field.token >= ScriptFields::kResource && field.token <= ScriptFields::kLastResource;
        if ((!isResource && field.token != ScriptFields::kFont) || resources->contains(field.ids[0])) continue;
        engine::Log::Error("perfab has " + std::to_string(field.ids[0]) +
                           " resource but missing in resourcerelationship csv -->scriptName(" + scriptName + ")");
        return false;
    }
    return true;
}

// Sets what needs no other object. The node also takes the script's name here, so with several
// such components on one node the last one names it.
Component* ScriptBehaviourConstructor::Instantiate(Node& node, core::CameraLayer, InstantiateContext&) {
    Component* component = AddNamedComponent(node, script.type->name);
    if (!component) return nullptr;
    component->SetEnabled(enabled);
    node.name = scriptName;
    script.SetValues(component);
    return component;
}

// The type test must come before the fields are set: they are written into the component's memory
// as script.type lays it out, which another class would not match.
void ScriptBehaviourConstructor::PostInstantiate(InstantiateContext& context) {
    auto* component = context.Find<Component>(componentId);
    if (!component) return;
    if (!component->GetType().Is(*script.type))  // a damaged file has two components of one number
        return engine::Log::Error(scriptName + " and " + component->Name() + " have the same number");
    for (const Field& field : script.fields)
        if (field.token == ScriptFields::kFont ||
            (field.token >= ScriptFields::kResource && field.token <= ScriptFields::kLastResource))
            SetResource(*component, field);
    script.SetObjects(component, context, component->Name());
}

// Makes an instance of the resource and sets it in the field. Without bound resources, or without
// an entry for the id, the field keeps its value.
void ScriptBehaviourConstructor::SetResource(Component& component, const Field& field) const {
    auto resource = resources_ ? resources_->find(field.ids[0]) : RelatedResources::const_iterator();
    if (!resources_ || resource == resources_->end()) return;
    // The size goes to the resource itself and has to be there before CreateInstance is called on
    // it.
    if (field.token == ScriptFields::kFont)
        if (auto font = std::dynamic_pointer_cast<FontResource>(resource->second)) font->FontSize = field.fontSize;

    Value instance = resource->second->CreateInstance(core::CameraLayer::eCL_Default);
    // The field can be looked up without a test because FieldReader keeps only those that the
    // class has.
    const engine::Kind& kind = *script.type->FindField(field.name)->kind;
    const Type* wanted = kind.code == engine::Kind::Code::Object ? &kind.type() : nullptr;
    // For these two classes the instance is a node, while the field wants the component on it. If
    // the node or the component isn't there, the message is logged and the field stays as it was.
    if (wanted && (wanted->name == kAtlas || wanted->name == kUIFont)) {
        engine::Object* object = instance.AsObject().Peek();
        const bool isNode = object && object->GetType().Is(engine::TypeOf<Node>());
        Component* found = isNode ? static_cast<Node*>(object)->GetComponent(*wanted) : nullptr;
        if (!found) return engine::Log::Error(resource->second->name() + "资源读取错误 " + component.Name());
        instance = found;
    }
    Set(*script.type, &component, field, instance, component.Name());
}

}  // namespace resource
