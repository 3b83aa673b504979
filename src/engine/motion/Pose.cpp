/*
 * Mixes sampled animation curves into weighted sums for each property and writes the results to
 * nodes and components. Add has Bind match a clip's tracks to targets, then adds its samples to
 * the current layer; EndLayer folds that layer into the totals with whatever weight is left; Apply
 * closes the last layer, divides by the weights and writes. Bindings refer to targets_ and
 * choices_ by index, so these lists only grow until Rebind empties them together with the
 * bindings. Writing may run code that calls back into the same pose, so the writing loops go by
 * index and copy what they still need.
 */
#include "engine/motion/Pose.h"

#include <algorithm>
#include <bit>
#include <cctype>
#include <cmath>

#include "engine/motion/AnimationClip.h"
#include "engine/objects/Value.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

using Access = Pose::Access;

Vector4 Widen(Vector3 v) {
    return {v.x, v.y, v.z, 0};
}
Vector3 Narrow(Vector4 v) {
    return {v.x, v.y, v.z};
}
Transform& AsTransform(Object& object) {
    return static_cast<Transform&>(object);
}

template <Vector3 (Transform::*get)() const, void (Transform::*set)(Vector3)>
constexpr Access kVectorOfTransform{
    [](Object& object, const std::string&) { return Widen((AsTransform(object).*get)()); },
    [](Object& object, const std::string&, Vector4 value) { (AsTransform(object).*set)(Narrow(value)); }};

// The four numbers are the quaternion's own, bit for bit, and the last flag lets Add flip their
// sign.
constexpr Access kLocalRotation{
    [](Object& object, const std::string&) { return std::bit_cast<Vector4>(AsTransform(object).LocalRotation()); },
    [](Object& object, const std::string&, Vector4 value) {
        AsTransform(object).SetLocalRotation(std::bit_cast<Quaternion>(value));
    },
    true};

struct NamedAccess {
    std::string_view name;
    const Access* access;
};
// Both Euler names lead to the same access, so tracks under either name share one target.
constexpr NamedAccess kOfTransform[] = {
    {"localPosition", &kVectorOfTransform<&Transform::LocalPosition, &Transform::SetLocalPosition>},
    {"localRotation", &kLocalRotation},
    {"localScale", &kVectorOfTransform<&Transform::LocalScale, &Transform::SetLocalScale>},
    {"localEulerAngles", &kVectorOfTransform<&Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles>},
    {"localEulerAnglesRaw", &kVectorOfTransform<&Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles>},
};

// A blend of on and off counts as on from one half upwards. The last flag makes Apply write it
// after everything that isn't a switch.
constexpr Access kActive{
    [](Object& object, const std::string&) { return Vector4{static_cast<Node&>(object).ActiveSelf() ? 1.0f : 0.0f}; },
    [](Object& object, const std::string&, Vector4 value) { static_cast<Node&>(object).SetActive(value.x >= 0.5f); },
    false, true};

constexpr Access kEnabled{[](Object& object, const std::string&) {
                              return Vector4{static_cast<Component&>(object).IsEnabled() ? 1.0f : 0.0f};
                          },
                          [](Object& object, const std::string&, Vector4 value) {
                              static_cast<Component&>(object).SetEnabled(value.x >= 0.5f);
                          },
                          false, true};

Vector4 ToVector(const Value& value) {
    if (value.IsVector()) return value.AsVector();
    if (value.IsBool()) return {value.AsBool() ? 1.0f : 0.0f};
    return {static_cast<float>(value.AsNumber())};
}

/// A component that keeps something made from its fields makes it anew. Functions behind a name do what is needed.
void TellOfChange(Object& object) {
    const Method* changed = object.GetType().FindMethod("MarkAsChanged");
    if (changed && changed->count == 0) Invoke(*changed, &object, {});
}

constexpr Access kField{
    [](Object& object, const std::string& field) { return ToVector(GetField(object.GetType(), &object, field)); },
    [](Object& object, const std::string& field, Vector4 value) {
        const Type& type = object.GetType();
        // The kind can't be null here, since FindAccess hands out kField only after it has found
        // one. Whole numbers are rounded rather than cut, so a blended 2.6 arrives as 3.
        Kind::Code code = type.FindKind(field)->code;
        if (code == Kind::Code::Vector)
            SetField(type, &object, field, value);
        else if (code == Kind::Code::Float || code == Kind::Code::Double)
            SetField(type, &object, field, value.x);
        else
            SetField(type, &object, field, std::nearbyint(value.x));
        if (!type.FindProperty(field)) TellOfChange(object);
    }};

/// Of a renderer, which is known here by its methods only.
constexpr Access kMaterial{[](Object& object, const std::string& property) {
                               const Value name[] = {property};
                               return Invoke(*object.GetType().FindMethod("MaterialNumbers"), &object, name).AsVector();
                           },
                           [](Object& object, const std::string& property, Vector4 value) {
                               const Value arguments[] = {property, value};
                               Invoke(*object.GetType().FindMethod("SetMaterialNumbers"), &object, arguments);
                           }};

/// "m_LocalScale" as "localScale".
std::string PlainName(std::string_view name) {
    // The length check leaves a bare "m_" as it is, for it has no letter to lower.
    if (!name.starts_with("m_") || name.size() < 3) return std::string(name);
    std::string plain(name.substr(2));
    plain[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(plain[0])));
    return plain;
}

/// Null where the object has nothing of that name. The name becomes what the access wants, which may be none.
const Access* FindAccess(Object& object, std::string& property) {
    if (object.GetType().Is(TypeOf<Node>())) return property == "m_IsActive" ? &kActive : nullptr;
    std::string plain = PlainName(property);
    if (plain == "enabled") return &kEnabled;
    if (object.GetType().Is(TypeOf<Transform>())) {
        // Access to a transform ignores the name, so an empty one makes "m_LocalScale" and
        // "localScale" compare equal in Bind and share a target.
        property.clear();
        for (const NamedAccess& each : kOfTransform)
            if (plain == each.name) return each.access;
        return nullptr;
    }
    constexpr std::string_view kOfMaterial = "material.";
    if (property.starts_with(kOfMaterial)) {
        property.erase(0, kOfMaterial.size());
        return object.GetType().FindMethod("SetMaterialNumbers") ? &kMaterial : nullptr;
    }
    // The name as written wins; only without such a field is the plain form tried.
    if (!object.GetType().FindKind(property)) property = std::move(plain);
    const Kind* kind = object.GetType().FindKind(property);
    if (!kind || !kind->set || !kind->get) return nullptr;
    Kind::Code code = kind->code;
    // Leans on the order of Kind::Code, where the number codes run from Bool to Double without a
    // gap.
    bool isNumber = code >= Kind::Code::Bool && code <= Kind::Code::Double;
    return isNumber || code == Kind::Code::Vector ? &kField : nullptr;
}

Object* FindObject(Transform* place, const Type& type) {
    if (!place) return nullptr;
    if (type.Is(TypeOf<Node>())) return &place->GetNode();
    return type.Is(TypeOf<Component>()) ? place->GetNode().GetComponent(type) : nullptr;
}

/// Cuts ".x" to ".a" off and tells which number that means.
int CutPart(std::string_view& property) {
    if (property.size() < 2 || property[property.size() - 2] != '.') return 0;
    std::size_t part = std::string_view("xyzwrgba").find(property.back());
    if (part == std::string_view::npos) return 0;
    property.remove_suffix(2);
    return static_cast<int>(part % 4);
}

}  // namespace

// Works out which track feeds which number of which target, on first use and again when the clip's
// version changes. Old targets stay when a clip is bound anew, since other bindings hold their
// indices. A track whose object or property isn't found is skipped and noted in incomplete_, so
// that Rebind can have it tried again.
const Pose::Binding& Pose::Bind(Node& root, const AnimationClip& clip) {
    Binding& binding = bindings_[clip.GetInstanceID()];
    if (binding.version == clip.Version()) return binding;
    binding = {clip.Version(), {}, {}};
    std::string_view path;
    Transform* place = &root.GetTransform();
    for (std::size_t i = 0; i < clip.Tracks().size(); ++i) {
        const AnimationClip::Track& track = clip.Tracks()[i];
        // Neighbouring tracks with the same path share one lookup, and the empty path is the root
        // itself.
        if (track.path != path) {
            path = track.path;
            place = path.empty() ? &root.GetTransform() : root.GetTransform().Find(path);
        }
        Object* object = FindObject(place, *track.type);
        std::string_view cut = track.property;
        int part = CutPart(cut);
        std::string property(cut);
        const Access* access = object ? FindAccess(*object, property) : nullptr;
        if (!access) {
            incomplete_ = true;
            continue;
        }
        // Clips that move the same property must meet in one target, or they would overwrite each
        // other instead of blending.
        auto same = [&](const Target& t) {
            return t.object.Peek() == object && t.access == access && t.property == property;
        };
        std::size_t target =
            static_cast<std::size_t>(std::find_if(targets_.begin(), targets_.end(), same) - targets_.begin());
        if (target == targets_.size()) targets_.push_back({object, access, std::move(property)});
        auto group = std::find_if(binding.groups.begin(), binding.groups.end(),
                                  [&](const Group& each) { return each.target == target; });
        // Tracks for x, y and z of one property end up in one group, and a part without a track
        // keeps -1.
        if (group == binding.groups.end()) group = binding.groups.insert(group, {target, {-1, -1, -1, -1}});
        group->track[static_cast<std::size_t>(part)] = static_cast<int>(i);
    }
    BindObjects(root, clip, binding);
    return binding;
}

void Pose::BindObjects(Node& root, const AnimationClip& clip, Binding& binding) {
    for (std::size_t i = 0; i < clip.ObjectTracks().size(); ++i) {
        const AnimationClip::ObjectTrack& track = clip.ObjectTracks()[i];
        Transform* place = track.path.empty() ? &root.GetTransform() : root.GetTransform().Find(track.path);
        Object* owner = FindObject(place, *track.type);
        std::string property = track.property;
        if (owner && !owner->GetType().FindKind(property)) property = PlainName(property);
        const Kind* kind = owner ? owner->GetType().FindKind(property) : nullptr;
        if (!kind || kind->code != Kind::Code::Object) {
            incomplete_ = true;
            continue;
        }
        auto same = [&](const Choice& choice) { return choice.owner.Peek() == owner && choice.property == property; };
        auto choice = std::find_if(choices_.begin(), choices_.end(), same);
        // Has to come before push_back, which may invalidate the iterator. For a new choice the
        // place equals the old size, which is just where push_back puts it.
        binding.choices.emplace_back(choice - choices_.begin(), i);
        if (choice == choices_.end()) choices_.push_back({owner, std::move(property), {}});
    }
}

// Drops everything, sums not yet applied included, so it belongs between Apply and the next Add.
// Does nothing unless something was missing; afterwards each clip is bound afresh at its next Add.
void Pose::Rebind() {
    if (!std::exchange(incomplete_, false)) return;
    bindings_.clear();
    targets_.clear();
    choices_.clear();
}

void Pose::Add(Node& root, const AnimationClip& clip, float time, float weight) {
    // Written this way round so that NaN is turned away too.
    if (!(weight > 0)) return;
    const Binding& binding = Bind(root, clip);
    for (const auto& [place, track] : binding.choices) {
        Choice& choice = choices_[place];
        // On equal weights the clip that was added first stays.
        if (choice.settled || choice.weight >= weight) continue;
        choice.object = clip.ObjectTracks()[track].At(time);
        choice.weight = weight;
    }
    for (const Group& group : binding.groups) {
        Target& target = targets_[group.target];
        Numbers value{};
        float along = 0;
        for (std::size_t i = 0; i < 4; ++i) {
            if (group.track[i] < 0) continue;
            value[i] = clip.Tracks()[static_cast<std::size_t>(group.track[i])].curve.Evaluate(time);
            // Builds the dot product with all that was gathered so far, which is zero for the
            // first clip, so that one keeps its sign. As q and -q are the same rotation, adding
            // them unflipped would cancel them out.
            along += value[i] * (target.sum[i] + target.layerSum[i]);
        }
        // Of the two quaternions for a rotation, the one that lies nearer blends the short way.
        float sign = target.access->isRotation && along < 0 ? -1.0f : 1.0f;
        for (std::size_t i = 0; i < 4; ++i) {
            if (group.track[i] < 0) continue;
            target.layerSum[i] += value[i] * weight * sign;
            // Weights count for each number apart, so a clip that moves only y has no say in x.
            target.layerWeight[i] += weight;
        }
    }
}

void Pose::EndLayer() {
    for (Target& target : targets_) {
        for (std::size_t i = 0; i < 4; ++i) {
            if (target.layerWeight[i] <= 0) continue;
            // The layer is scaled down only where it asks for more than is left. After a total of
            // 0.6, a layer of weight 1 gets part 0.4, while one of weight 0.3 gets part 1 and
            // leaves 0.1 for the next.
            float part = std::min(1.0f, (1 - target.weight[i]) / target.layerWeight[i]);
            target.sum[i] += target.layerSum[i] * part;
            target.weight[i] += target.layerWeight[i] * part;
        }
        target.layerSum = target.layerWeight = {};
    }
    // From here on a weaker layer can't replace the object, however much its clips weigh.
    for (Choice& choice : choices_) choice.settled = choice.weight > 0;
}

void Pose::ApplyChoices() {
    for (Choice& choice : choices_) choice.settled = false;
    // By place in the list: whoever is told of a change may play another clip here.
    for (std::size_t i = 0; i < choices_.size(); ++i) {
        // The weight is taken out before anything is written, so what a callback adds counts
        // towards the next round.
        if (std::exchange(choices_[i].weight, 0.0f) <= 0) continue;
        // A copy, since TellOfChange may lead to an Add that makes choices_ move its elements.
        const Choice choice = choices_[i];
        Object* owner = choice.owner.Peek();
        // An owner that is gone is left for Rebind. One that already holds the object isn't
        // written, which spares it a MarkAsChanged in each round.
        if (!owner) {
            incomplete_ = true;
        } else if (GetField(owner->GetType(), owner, choice.property).AsObject() != choice.object) {
            SetField(owner->GetType(), owner, choice.property, choice.object);
            TellOfChange(*owner);
        }
    }
}

void Pose::Apply() {
    // Closes a layer that the caller left open; if it was closed already, this changes nothing.
    EndLayer();
    ApplyChoices();
    // Switches come last, by place in the list: the code that they run may play another clip here.
    for (bool switches : {false, true}) {
        for (std::size_t t = 0; t < targets_.size(); ++t) {
            Target& target = targets_[t];
            // A property that got no weight in this round keeps its value.
            if (target.access->isSwitch != switches || target.weight == Numbers{}) continue;
            Numbers sum = std::exchange(target.sum, {}), weight = std::exchange(target.weight, {});
            Object* object = target.object.Peek();
            if (!object) {
                incomplete_ = true;
                continue;
            }
            const Access& access = *target.access;
            // Copied because the setter may add targets, and the reference into targets_ would
            // then dangle.
            const std::string property = target.property;
            Numbers value{};
            // Numbers without weight are read from the object, so a track for y alone leaves x and
            // z as they are.
            if (std::find(weight.begin(), weight.end(), 0.0f) != weight.end())
                value = std::bit_cast<Numbers>(access.get(*object, property));
            // Dividing by the weight gives a lone clip its full value: 10 at weight 0.5 sums to 5,
            // and 5 / 0.5 is 10 again.
            for (std::size_t i = 0; i < 4; ++i)
                if (weight[i] > 0) value[i] = sum[i] / weight[i];
            access.set(*object, property, std::bit_cast<Vector4>(value));
        }
    }
}

}  // namespace engine
