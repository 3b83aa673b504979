/*
 * Writes a tree of nodes as bytes and builds it again, with the references between its parts.
 * Nodes are numbered with parents ahead of their children, and both directions take two passes:
 * first all nodes with the classes of their components, then the fields of those components. A
 * field can therefore refer by number to a node that comes later. Each value has a tag and each
 * field a name, so the reader can pass over what it doesn't know and still keep its place in the
 * stream. References out of the tree are kept by name and looked up in bundles and resources.
 */
#include "resource/kinds/StoredTree.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Value.h"
#include "engine/scene/Node.h"
#include "resource/items/BundleReading.h"
#include "resource/items/ResourceItem.h"
#include "resource/stored/TokenStreamLoader.h"

namespace resource {
namespace {

using core::QelmarStream;
using engine::Component;
using engine::Field;
using engine::Node;
using engine::Object;
using engine::Type;
using engine::Value;

/// What stands before each value.
enum class Tag : std::uint8_t { None, Bool, Integer, Number, Text, Vector, Own, Outside, Record, List };

// The root has depth 0, so 200 levels below it pass and the 201st throws. Values may be nested 50
// deep, counting lists and records alike.
constexpr int kDeepestNode = 200, kDeepestValue = 50;
/// Three texts and lists without content, three numbers, one switch, and the place.
constexpr std::size_t kSmallestNode = 3 * 2 + 3 * 4 + 1 + 10 * sizeof(float);

/// The fields that clones copy, those of the bases first.
template <class Use>
void ForStoredFields(const Type& type, const Use& use) {
    if (type.base) ForStoredFields(*type.base, use);
    for (const Field& field : type.fields)
        if (field.stored) use(field);
}

// Collects all nodes before it writes any, because a reference needs the number of its target. It
// keeps pointers into the tree, which must not change until Write is done.
class Writer {
public:
    explicit Writer(const Node& root) { Collect(root, -1); }

    // For one call only, as the stream gives its bytes away at the end.
    core::Bytes Write() {
        stream_.WriteInt(static_cast<int>(nodes_.size()));
        for (const Entry& entry : nodes_) WriteNode(entry);
        // Nothing here says whose fields follow. The reader assigns them by order alone, so this
        // loop must visit components just as WriteNode listed them.
        for (const Entry& entry : nodes_)
            for (const Component* component : Others(*entry.node)) WriteFields(component->GetType(), component);
        return std::move(*stream_.DetachMemoryStream());
    }

private:
    struct Entry {
        const Node* node;
        int parent;
    };

    void Collect(const Node& node, int parent) {
        // Taken before the push, so it is this node's own number. A root with children A and B,
        // where A has a child C, gives root, A, C, B with the parents -1, 0, 1, 0.
        const int place = static_cast<int>(nodes_.size());
        nodes_.push_back({&node, parent});
        for (const engine::Transform* child : node.GetTransform().Children()) Collect(child->GetNode(), place);
    }

    /// All but the transform.
    static std::span<Component* const> Others(const Node& node) { return std::span(node.Components()).subspan(1); }

    void WriteNode(const Entry& entry) {
        const Node& node = *entry.node;
        stream_.WriteInt(entry.parent);
        stream_.WriteString(node.name);
        stream_.WriteString(node.tag);
        stream_.WriteInt(node.layer);
        stream_.WriteBool(node.ActiveSelf());
        stream_.WriteVector3(node.GetTransform().LocalPosition());
        stream_.WriteQuaternion(node.GetTransform().LocalRotation());
        stream_.WriteVector3(node.GetTransform().LocalScale());
        // The transform is component 0 and isn't listed: its values stand above, and the reader
        // gets it with the node.
        stream_.WriteInt(static_cast<int>(Others(node).size()));
        for (const Component* component : Others(node)) {
            stream_.WriteString(component->GetType().name);
            stream_.WriteBool(component->IsEnabled());
        }
    }

    /// `self` is an object or a record.
    void WriteFields(const Type& type, const void* self) {
        ForStoredFields(type, [&](const Field& field) {
            // A kind without a getter leaves no trace in the bytes, not even the field's name.
            if (!field.kind->get) return;
            stream_.WriteString(field.name);
            WriteValue(field.kind->get(*field.kind, static_cast<const char*>(self) + field.offset));
        });
        // An empty name ends the fields, so the reader needs no count.
        stream_.WriteString("");
    }

    void Put(Tag tag) { stream_.WriteOneByte(static_cast<std::uint8_t>(tag)); }

    void WriteValue(const Value& value) {
        // The order of the questions matters: integers are asked for ahead of numbers, and
        // whatever answers to none of them is written as a list.
        if (value.IsNone()) return Put(Tag::None);
        if (value.IsBool()) {
            Put(Tag::Bool);
            stream_.WriteBool(value.AsBool());
        } else if (value.IsInteger()) {
            Put(Tag::Integer);
            // Kept whole, since a double can't hold every integer beyond 2^53.
            stream_.WriteQelmarLong(core::LongValue::From(value.AsInteger()));
        } else if (value.IsNumber()) {
            Put(Tag::Number);
            stream_.WriteDouble(value.AsNumber());
        } else if (value.IsText()) {
            Put(Tag::Text);
            stream_.WriteBigString(value.AsText());
        } else if (value.IsVector()) {
            Put(Tag::Vector);
            stream_.WriteVector4(value.AsVector());
        } else if (value.IsObject()) {
            WriteReference(*value.AsObject().Peek());
        } else if (value.IsRecord()) {
            Put(Tag::Record);
            // Written in full wherever it is met, so a record that two fields share comes back as
            // two.
            const std::shared_ptr<engine::Record> record = value.AsRecord();
            stream_.WriteString(record->GetType().name);
            WriteFields(record->GetType(), record.get());
        } else {
            Put(Tag::List);
            stream_.WriteInt(static_cast<int>(value.AsList().size()));
            for (const Value& element : value.AsList()) WriteValue(element);
        }
    }

    // Inside the tree a component is its node's number and its place there: the third one of node
    // 4 becomes 4, 2, and the node itself 4, -1. Outside, only the name of the node and the class
    // of the component are kept.
    void WriteReference(const Object& object) {
        const bool isComponent = object.GetType().Is(engine::TypeOf<Component>());
        const Object* owner = isComponent ? &static_cast<const Component&>(object).GetNode() : &object;
        auto own = std::ranges::find(nodes_, owner, [](const Entry& entry) -> const Object* { return entry.node; });
        if (own == nodes_.end()) {
            Put(Tag::Outside);
            stream_.WriteString(owner->name);
            stream_.WriteString(isComponent ? object.GetType().name : "");
            return;
        }
        Put(Tag::Own);
        stream_.WriteInt(static_cast<int>(own - nodes_.begin()));
        const std::vector<Component*>& components = own->node->Components();
        stream_.WriteInt(isComponent ? static_cast<int>(std::ranges::find(components, &object) - components.begin())
                                     : -1);
    }

    QelmarStream stream_;
    std::vector<Entry> nodes_;
};

// Reads one asset once. It holds a reference to that asset, which must outlive it.
class Reader {
public:
    explicit Reader(const engine::StoredAsset& asset)
        : asset_(asset), stream_(core::Bytes(asset.bytes.begin(), asset.bytes.end())) {}

    Node* Read() {
        try {
            const int count = ReadCount(stream_, kSmallestNode);
            // The first node is the result, so there has to be one.
            if (count == 0) throw engine::DataError("there is no node in it");
            while (static_cast<int>(nodes_.size()) < count) ReadNode();
            // Begins only when all nodes exist, so that references can be resolved at once. Index
            // 0 is the transform, which has no stored fields. A component of an unknown class is
            // null here, but its fields must still be read to get past them.
            for (const std::vector<Component*>& components : components_)
                for (std::size_t i = 1; i < components.size(); ++i)
                    ReadFields(components[i] ? &components[i]->GetType() : nullptr, components[i]);
            return nodes_[0];
        } catch (const std::exception&) {
            // All other nodes hang below the first, so destroying it leaves nothing of a tree that
            // failed halfway.
            if (!nodes_.empty()) engine::DestroyImmediate(nodes_[0]);
            throw;
        }
    }

private:
    void ReadNode() {
        const int parent = stream_.ReadInt();
        const bool isRoot = nodes_.empty();
        // The first node must have no parent and each later one a parent already read, which makes
        // one root certain and cycles impossible.
        if (isRoot ? parent != -1 : parent < 0 || parent >= static_cast<int>(nodes_.size()))
            throw engine::DataError("a node has no parent");
        depths_.push_back(isRoot ? 0 : depths_[static_cast<std::size_t>(parent)] + 1);
        if (depths_.back() > kDeepestNode) throw engine::DataError("its nodes are nested too deep");
        // The name is read before the node is created, so a failing read leaves no loose node.
        auto* node = engine::Create<Node>(stream_.ReadString());
        engine::Transform& transform = node->GetTransform();
        // Comes before any component is added: below the template root they don't wake. The node
        // is then listed ahead of the next read, so that the cleanup in Read reaches it.
        transform.SetParent(
            isRoot ? &engine::TemplateRoot() : &nodes_[static_cast<std::size_t>(parent)]->GetTransform(), false);
        nodes_.push_back(node);
        node->tag = stream_.ReadString();
        node->layer = stream_.ReadInt();
        node->SetActive(stream_.ReadBool());
        transform.SetLocalPosition(stream_.ReadVector3());
        transform.SetLocalRotation(stream_.ReadQuaternion());
        transform.SetLocalScale(stream_.ReadVector3());
        std::vector<Component*>& components = components_.emplace_back(1, &transform);
        // Three bytes are the least for a component: two for an empty name and one for its switch.
        for (int left = ReadCount(stream_, 3); left > 0; --left) {
            const std::string name = stream_.ReadString();
            const bool isEnabled = stream_.ReadBool();
            const Type* type = Type::Find(name);
            // The name comes from the data, so it may belong to a type that can't be made or is no
            // component.
            const bool fits = type && type->make && type->Is(engine::TypeOf<Component>());
            // Null keeps the place of an unknown class. Without it, the numbers in references to
            // later components of this node would be off by one.
            components.push_back(fits ? node->AddComponent(*type) : nullptr);
            if (fits)
                components.back()->SetEnabled(isEnabled);
            else
                engine::Log::Error(asset_.name + " has a component of an unknown class " + name);
        }
    }

    /// Without a type they are passed over.
    void ReadFields(const Type* type, void* self) {
        for (std::string name = stream_.ReadString(); !name.empty(); name = stream_.ReadString()) {
            const Field* field = type ? type->FindField(name) : nullptr;
            // Read even if no field wants it, because the next name starts behind it. A value that
            // doesn't fit costs a warning and not the tree.
            const Value value = ReadValue(field ? field->kind : nullptr);
            if (type && !engine::SetStored(*type, self, name, value))
                engine::Log::Warning(asset_.name + ": " + type->name + " takes no such " + name);
        }
    }

    /// For a place of that kind, or null for none.
    Value ReadValue(const engine::Kind* kind) {
        // Counts up for each value being read and down again on every way out. Records count too,
        // since their fields come back here.
        struct Depth {
            explicit Depth(int& depth) : depth(depth) {
                if (++depth > kDeepestValue) throw engine::DataError("its values are nested too deep");
            }
            ~Depth() { --depth; }
            int& depth;
        } guard(valueDepth_);
        switch (static_cast<Tag>(stream_.ReadOneByte())) {
            case Tag::None:
                return {};
            case Tag::Bool:
                return stream_.ReadBool();
            case Tag::Integer:
                return stream_.ReadQelmarLong().ToLong();
            case Tag::Number:
                return stream_.ReadDouble();
            case Tag::Text:
                return stream_.ReadBigString();
            case Tag::Vector:
                return stream_.ReadVector4();
            case Tag::Own: {
                // A negative number turns into a huge one, so at() throws for it as for any other
                // number out of range, and Read cleans up.
                const auto node = static_cast<std::size_t>(stream_.ReadInt());
                const int component = stream_.ReadInt();
                if (component == -1) return nodes_.at(node);
                return components_.at(node).at(static_cast<std::size_t>(component));
            }
            case Tag::Outside: {
                // Has a statement of its own because the order in which arguments are evaluated
                // isn't fixed: two reads in one call could swap name and component.
                const std::string name = stream_.ReadString();
                return FindOutside(name, stream_.ReadString(), kind && kind->type ? &kind->type() : nullptr);
            }
            case Tag::Record: {
                const Type* type = Type::Find(stream_.ReadString());
                const bool fits = type && type->make && type->Is(engine::TypeOf<engine::Record>());
                // Owned from the start, so it is freed if reading its fields throws. An unknown
                // class gives a null record, with its fields passed over.
                std::shared_ptr<engine::Record> record(fits ? static_cast<engine::Record*>(type->make()) : nullptr);
                ReadFields(fits ? type : nullptr, record.get());
                return record;
            }
            case Tag::List: {
                // The kind of the elements lies behind any shared kinds. Unwrapping those first
                // lets references in the list know which type they need.
                Value::List list;
                while (kind && kind->code == engine::Kind::Code::Shared) kind = kind->element;
                for (int left = ReadCount(stream_, 1); left > 0; --left)
                    list.push_back(ReadValue(kind ? kind->element : nullptr));
                return list;
            }
        }
        // Each case returns, so only a byte above 9, the tag of a list, gets here.
        throw engine::DataError("it has a value of an unknown kind");
    }

    /// Of the wanted type, unless that is null.
    Value FindOutside(const std::string& name, const std::string& component, const Type* wanted) {
        const Type* type = component.empty() ? nullptr : Type::Find(component);
        // An asset that has the name but doesn't fit counts as not found, and the search goes on.
        // For a component it must be a node that has one of that class.
        const auto take = [&](Object* asset) -> Object* {
            if (!asset) return nullptr;
            if (component.empty()) return !wanted || asset->GetType().Is(*wanted) ? asset : nullptr;
            const bool isNode = asset->GetType().Is(engine::TypeOf<Node>());
            return isNode && type ? static_cast<Node*>(asset)->GetComponent(*type) : nullptr;
        };
        // The tree's own name is left out, as it would ask for the very asset that is being read.
        Object* found = name == asset_.name ? nullptr : take(asset_.bundle.LoadAsset(name));
        // The loops run to their end, but the first hit stays.
        for (const auto& [resource, bundle] : BundleReading::NeedsOf(asset_.bundle))
            if (!found) found = take(bundle ? bundle->LoadAsset(name) : SharedBy(*resource, name));
        for (engine::AssetBundle* bundle : engine::FindObjects<engine::AssetBundle>())
            if (!found && bundle != &asset_.bundle) found = take(bundle->LoadAsset(name));
        if (found) return found;
        // Not fatal: the field gets no object and the rest of the tree is still read.
        engine::Log::Error(asset_.name + " refers to " + name + " " + component + ", which no loaded bundle has");
        return {};
    }

    /// Textures and materials, which have no open bundle.
    static Object* SharedBy(ResourceItem& resource, const std::string& name) {
        const ResType kind = resource.Info() ? resource.Info()->m_Type : ResType::eUnDefine;
        if (!resource.IsLoaded() || (kind != ResType::eTex && kind != ResType::eMaterial)) return nullptr;
        const Value shared = resource.CreateInstance();
        // Given back at once, so the tree doesn't count as a user. The object remains the
        // resource's own.
        resource.ReleaseInstance(shared);
        Object* object = shared.AsObject().Peek();
        // The resource was found as a need of the bundle and not by name, so the name is compared
        // here.
        return object && object->name == name ? object : nullptr;
    }

    const engine::StoredAsset& asset_;
    QelmarStream stream_;
    // This list and the next two have the node's number as their index; ReadNode adds one entry to
    // each.
    std::vector<Node*> nodes_;
    std::vector<int> depths_;                          ///< of the nodes
    std::vector<std::vector<Component*>> components_;  ///< of each node; null for an unknown class
    int valueDepth_ = 0;
};

}  // namespace

core::Bytes StoredTree::Write(const Node& root) {
    return Writer(root).Write();
}

Node* StoredTree::Read(const engine::StoredAsset& asset) {
    return Reader(asset).Read();
}

}  // namespace resource
