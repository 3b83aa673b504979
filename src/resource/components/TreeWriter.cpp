/*
 * Turns a live tree of nodes into the bytes of a template. Writer walks the tree twice in the same
 * order: the first walk gives nodes and components their numbers, the second writes fields that
 * may refer to any of them. Nodes and components go to the TemplateWriter, with special forms for
 * renderers, animations, cameras and particle systems, and a list of field values for other
 * classes. Objects outside the tree are written as the numbers that the caller's IdOf gives. What
 * a template can't hold is logged and left out, and the rest is still written.
 */
#include "resource/components/TreeWriter.h"

#include <algorithm>
#include <unordered_map>

#include "core/objects/UIDataObject.h"
#include "engine/graphics/Primitives.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/SceneConstructors.h"
#include "resource/components/ScriptBehaviourConstructor.h"
#include "resource/template/TemplateWriter.h"
#include "resource/template/TypedValue.h"

namespace resource {
namespace {

using engine::Component;
using engine::Node;
using engine::Object;
using engine::Transform;
using engine::Type;
using engine::Value;

// Below a node of this name the nodes are stored as bones, not as nodes.
constexpr const char* kBoneRoot = "bip001";
/// All that templates have, with "Capsule" left out.
constexpr engine::Primitive kPrimitives[] = {engine::Primitive::Cube, engine::Primitive::Sphere,
                                             engine::Primitive::Cylinder, engine::Primitive::Plane,
                                             engine::Primitive::Quad};

class Writer {
public:
    explicit Writer(const TreeWriter::IdOf& idOf) : idOf_(idOf) {}

    // Both rounds must visit the same things in the same order, or the numbers noted in the first
    // would point at other objects in the second.
    core::Bytes Write(const Node& root) {
        // Fields refer to components that come later: the first round only numbers them.
        for (const bool isLast : {false, true}) {
            isLast_ = isLast;
            // The output starts afresh, but ids_ is kept on purpose: it carries the first round's
            // numbers into the second.
            writer_ = TemplateWriter();
            meshes_.clear();
            bones_.clear();
            FindBones(root.GetTransform());
            AddNode(root, -1);
        }
        return writer_.Write();
    }

private:
    void Complain(const std::string& what) const {
        // The first round meets the same bones, so without this test their messages would come
        // twice.
        if (isLast_) engine::Log::Error("templates can't hold " + what);
    }
    int IdOf(const Object* asset) const { return asset ? idOf_(*asset) : -1; }

    // ---- Nodes ----

    void FindBones(const Transform& transform) {
        // The search ends at the first match on a path, and AddBone takes everything below it.
        if (transform.GetNode().name == kBoneRoot) {
            std::vector<BoneData> bones;
            AddBone(transform, -1, bones);
            return writer_.SetBones(bones);
        }
        for (const Transform* child : transform.Children()) FindBones(*child);
    }

    // Numbers a bone before its children, so a parent's index is always lower than theirs: the
    // root is 0, its first child 1, that one's child 2, and the root's second child 3.
    void AddBone(const Transform& transform, int parent, std::vector<BoneData>& bones) {
        const int index = static_cast<int>(bones.size());
        bones_[&transform] = index;
        // This reference must not be used once the recursion below starts, as adding children may
        // move the vector's items.
        BoneData& bone = bones.emplace_back();
        bone.name = transform.GetNode().name;
        bone.parent = parent;
        bone.position = transform.LocalPosition();
        bone.rotation = transform.LocalRotation();
        bone.scale = transform.LocalScale();
        for (const Transform* child : transform.Children()) AddBone(*child, index, bones);
    }

    void AddNode(const Node& node, int parent) {
        const Transform& transform = node.GetTransform();
        const int id = writer_.AddNode({node.name, parent, transform.LocalPosition(), transform.LocalEulerAngles(),
                                        transform.LocalScale(), node.ActiveSelf()});
        // A field may refer to the node or to its transform, so each gets an entry, with a
        // different number.
        ids_[&transform] = id;
        ids_[&node] = TemplateWriter::NodeObject(id);
        // Over a copy: a particle system that never woke gets its renderer now.
        for (Component* component : std::vector(node.Components())) AddComponent(id, *component);
        // The bone root is still a node with components. Those below it are already in the bone
        // list, so they get no entry in ids_.
        if (node.name == kBoneRoot) return;
        for (const Transform* child : transform.Children()) AddNode(child->GetNode(), id);
    }

    // ---- Components ----

    void AddComponent(int node, Component& component) {
        // These belong to the node, or to the component that they serve.
        if (As<Transform>(component) || As<engine::MeshFilter>(component) ||
            As<engine::ParticleSystemRenderer>(component))
            return;
        // The reference stays valid while the map grows. Components that returned above get no
        // number, so a field can't refer to them as part of the template.
        int& id = ids_[&component];
        if (auto* mesh = As<engine::MeshRenderer>(component))
            id = AddRenderer(node, *mesh);
        else if (auto* skin = As<engine::SkinnedMeshRenderer>(component))
            id = AddRenderer(node, *skin);
        else if (auto* animation = As<engine::Animation>(component))
            id = AddAnimation(node, *animation);
        else if (auto* camera = As<engine::Camera>(component))
            id = AddCamera(node, *camera);
        else if (auto* particles = As<engine::ParticleSystem>(component))
            id = AddParticles(node, *particles);
        else
            id = AddScript(node, component);
    }

    /// Null for any other class, derived ones included.
    template <class T>
    static T* As(Component& component) {
        // The types are compared by address, so a class derived from a renderer ends up in
        // AddScript, which keeps its own fields.
        return &component.GetType() == &engine::TypeOf<T>() ? static_cast<T*>(&component) : nullptr;
    }

    // A mesh that several renderers or particle systems share is stored once, and later uses get
    // the same number.
    int AddMesh(const engine::Mesh& mesh) {
        auto [known, isNew] = meshes_.try_emplace(&mesh);
        if (isNew) known->second = writer_.AddMesh(mesh);
        return known->second;
    }

    // A shared primitive is stored by its kind instead of its data. Without a mesh the renderer
    // keeps its defaults.
    void SetMesh(TemplateWriter::Renderer& renderer, const engine::Mesh* mesh) {
        if (!mesh) return;
        for (engine::Primitive kind : kPrimitives)
            if (mesh == SharedPrimitive(kind)) {
                renderer.primitive = kind;
                return;
            }
        renderer.mesh = AddMesh(*mesh);
    }

    int AddRenderer(int node, const engine::MeshRenderer& renderer) {
        TemplateWriter::Renderer stored{.material = IdOf(renderer.SharedMaterial())};
        // The filter isn't stored as a component; its mesh goes into the renderer's entry.
        auto* filter = renderer.GetNode().GetComponent<engine::MeshFilter>();
        SetMesh(stored, filter ? filter->SharedMesh() : nullptr);
        return writer_.AddRenderer(node, stored);
    }

    int AddRenderer(int node, const engine::SkinnedMeshRenderer& renderer) {
        TemplateWriter::Renderer stored{.kind = TemplateWriter::Renderer::eSkinnedMesh,
                                        .material = IdOf(renderer.SharedMaterial()),
                                        .rootBone = -1,
                                        .localBounds = renderer.LocalBounds()};
        SetMesh(stored, renderer.SharedMesh());
        for (const engine::Handle<Transform>& bone : renderer.Bones()) {
            // rootBone is a place in this renderer's own list, while the list's items are indices
            // into the template's bones. If the list is bones 7 and 4 and the second is the root,
            // rootBone is 1, not 4. It stays -1 if the root isn't in the list.
            if (bone == renderer.rootBone) stored.rootBone = static_cast<int>(stored.bones.size());
            auto found = bones_.find(bone.Get());
            if (found == bones_.end()) Complain("a bone of " + renderer.Name() + " that isn't below " + kBoneRoot);
            // A bone that isn't found still takes its place as -1, so that those after it keep
            // their positions.
            stored.bones.push_back(found == bones_.end() ? -1 : found->second);
        }
        return writer_.AddRenderer(node, stored);
    }

    int AddAnimation(int node, const engine::Animation& animation) {
        std::vector<int> clips;
        // The order is kept, and a state without a clip gives -1.
        for (const auto& state : animation.States()) clips.push_back(IdOf(state->clip.Get()));
        return writer_.AddAnimation(node, animation.playAutomatically, clips);
    }

    int AddCamera(int node, const engine::Camera& camera) {
        CameraConstructor stored;
        stored.enabled = camera.IsEnabled();
        stored.cameraType = camera.cameraType;
        stored.farClipPlane = camera.farClipPlane;
        stored.nearClipPlane = camera.nearClipPlane;
        stored.allowHDR = camera.allowHDR;
        stored.allowMSAA = camera.allowMSAA;
        stored.clearFlags = static_cast<int>(camera.clearFlags);
        stored.background = camera.background;
        stored.depth = camera.depth;
        stored.orthographic = camera.orthographic;
        // One stored number serves both projections, and orthographic tells a reader which it is.
        stored.size = camera.orthographic ? camera.orthographicSize : camera.fieldOfView;
        stored.rect = camera.rect;
        stored.cullingMask = camera.cullingMask;
        return writer_.AddComponent(node, stored);
    }

    int AddParticles(int node, engine::ParticleSystem& system) {
        ParticleSystemConstructor stored;
        stored.data.Take(system, idOf_);
        const engine::Mesh* mesh = system.GetNode().GetComponent<engine::ParticleSystemRenderer>()->mesh.Get();
        // The mesh itself is stored only where the data has no name for it.
        if (mesh && stored.data.meshName.empty()) stored.data.meshId = AddMesh(*mesh);
        return writer_.AddComponent(node, stored);
    }

    // ---- Any other component ----

    int AddScript(int node, const Component& component) {
        ScriptBehaviourConstructor stored;
        stored.scriptName = component.Name();
        stored.enabled = component.IsEnabled();
        stored.script.type = &component.GetType();
        // The fields wait for the second round, when ids_ is complete. The first needs just the
        // component's number, and the class is enough for that.
        if (isLast_) stored.script = FieldsOf(component.GetType(), &component, engine::TypeOf<Component>());
        return writer_.AddComponent(node, stored);
    }

    /// Those that clones copy, up to a base class.
    ScriptFields FieldsOf(const Type& type, const void* self, const Type& end, bool isDataSet = false) {
        ScriptFields script{.type = &type};
        // Goes from the class itself up through its bases and stops before end, whose own fields
        // are left out.
        for (const Type* part = &type; part && part != &end; part = part->base)
            for (const engine::Field& field : part->fields) {
                if (!field.stored) continue;
                ScriptFields::Field stored{.name = field.name};
                const bool isKnown = field.kind->get;
                // The getter reads the field straight from the object's memory at its offset, so
                // self must really be of this type. A kind without a getter can't be read and is
                // reported below.
                const Value value =
                    isKnown ? field.kind->get(*field.kind, static_cast<const char*>(self) + field.offset) : Value();
                // An empty value isn't written; SetObjects would skip a single none in any case.
                if (isKnown && value.IsNone()) continue;
                if (isKnown && (value.IsList() ? SetList(stored, value.AsList(), isDataSet)
                                               : SetValue(stored, stored.token, value, isDataSet)))
                    script.fields.push_back(std::move(stored));
                else
                    Complain(type.name + std::string(".") + field.name);
            }
        return script;
    }

    /// False for what a template can't hold.
    bool SetValue(ScriptFields::Field& stored, int& token, const Value& value, bool isDataSet) {
        // Fills stored with one value, either of the field itself or of an item in its list. The
        // caller passes stored.token in the first case and a local variable in the second, so
        // comparing addresses tells them apart.
        if (value.IsRecord()) {
            const std::shared_ptr<engine::Record> record = value.AsRecord();
            token = ScriptFields::kDataSet;
            if (!record->GetType().Is(engine::TypeOf<core::UIDataObject>())) return false;
            stored.sets.push_back(
                FieldsOf(record->GetType(), record.get(), engine::TypeOf<core::UIDataObject>(), true));
            // Inside a data object a set can only be read back as an item of a list, so a single
            // one there is refused.
            return !isDataSet || &token != &stored.token;
        }
        if (value.IsObject() || value.IsNone()) {
            const Object* object = value.AsObject().Peek();
            auto own = ids_.find(object);
            // Null counts as the template's own, because a reference to none is stored as an
            // object with id -1.
            const bool isOwn = !object || own != ids_.end();
            token = isOwn ? ScriptFields::kObject : ScriptFields::kResource;
            stored.ids.push_back(!object ? -1 : isOwn ? own->second : IdOf(object));
            // A node numbered 12 in the tree becomes kObject with 12; an outside asset numbered 30
            // becomes kResource with 30. An asset is refused if it has no number, or if it is in a
            // data object or a list, where FieldReader doesn't take resources.
            return isOwn || (stored.ids.back() != -1 && !isDataSet && &token == &stored.token);
        }
        token = TypedValue::TokenFor(value);
        stored.value = value;
        // A token of 0 means that the value has no plain form.
        return token != 0;
    }

    bool SetList(ScriptFields::Field& stored, const Value::List& list, bool isDataSet) {
        stored.token = ScriptFields::kList;
        // An empty list has no item to take the element from, and the reader needs one that it
        // knows.
        stored.element = TypedValue::kInt;
        for (const Value& value : list) {
            int element = 0;
            if (!SetValue(stored, element, value, isDataSet)) return false;
            // One fraction makes all of them fractions.
            const bool isFirst = &value == &list[0];
            // For 1, 2.5 and 3 the first sets whole numbers, the second changes that to fractions,
            // and the third leaves it so.
            if (isFirst || element == TypedValue::kDouble) stored.element = element;
        }
        const bool isPlain = TypedValue::SmallestSize(stored.element) != 0;
        // Sets and ids were already collected by SetValue. Keeping the list here too would make
        // ScriptFields::Write count the items twice.
        stored.value = isPlain ? Value(list) : Value();
        return true;
    }

    // Only a reference, so the function must live as long as the Writer, which TreeWriter::Write
    // drops when it returns.
    const TreeWriter::IdOf& idOf_;
    TemplateWriter writer_;
    bool isLast_ = false;
    std::unordered_map<const Object*, int> ids_;  ///< nodes, transforms and components
    // The bone's index in the template's bone list, and the number that the TemplateWriter gave
    // the mesh.
    std::unordered_map<const Object*, int> bones_, meshes_;
};

}  // namespace

core::Bytes TreeWriter::Write(const Node& root, const IdOf& idOf) {
    return Writer(idOf).Write(root);
}

}  // namespace resource
