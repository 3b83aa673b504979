/*
 * Recreates effect components from stored descriptions and sets their fields by name, so their
 * classes needn't be known at compile time. CustomData moves a description through the stream,
 * BindRelatedResources keeps the resources it refers to, Instantiate makes the component, and
 * PostInstantiate finds it again by componentId to hand over materials. Resources have to be bound
 * before PostInstantiate, or a plain material is used. A component of an unexpected class is
 * dropped instead of being filled.
 */
#include "resource/components/EffectConstructors.h"

#include "core/animation/AnimationClipBuilder.h"
#include "core/enums/ObjectTypes.h"
#include "core/log/FrameworkLog.h"
#include "engine/graphics/Material.h"
#include "engine/scene/Node.h"
#include "resource/stored/Transfer.h"
#include "resource/template/TemplateInsts.h"

namespace resource {
namespace {

using core::CameraLayer;
using core::QelmarStream;
using engine::Component;
using engine::Material;
using engine::Node;

constexpr const char* kChain = "Tessark.CommonSystem.Proxy.Component.ChainBehaviour";
constexpr const char* kBillBoard = "Tessark.RenderSystem.BillBoardBehaviour";

/// None for a component of another class.
Component* Checked(Component* component, const char* typeName) {
    // A class name that isn't registered gives null too, so callers can't tell it from a wrong
    // component.
    const engine::Type* type = engine::Type::Find(typeName);
    return component && type && component->GetType().Is(*type) ? component : nullptr;
}

void Set(Component& component, const char* field, const engine::Value& value) {
    // A field that can't be set is logged, and the rest of the component is still filled.
    if (!engine::SetField(component.GetType(), &component, field, value))
        core::FrameworkLog::Error(std::string(component.GetType().name) + " takes no such " + field);
}
template <class T>
void Set(Component& component, const char* field, const std::vector<T>& list) {
    engine::Value::List values;
    for (const T& each : list) {
        // Floats are widened to double for the Value; other types go in unchanged.
        if constexpr (std::is_floating_point_v<T>)
            values.push_back(static_cast<double>(each));
        else
            values.push_back(each);
    }
    Set(component, field, engine::Value(std::move(values)));
}

}  // namespace

ENGINE_DEFINE(EffectMaterilBehaviourConstructor, BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor."
              "EffectMaterilBehaviourConstructor") {}
ENGINE_DEFINE(TrailBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.TrailBehaviourConstructor") {}
ENGINE_DEFINE(SmokeTrailBehaviourConstructor, TrailBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.SmokeTrailBehaviourConstructor") {
}
ENGINE_DEFINE(LinkTargetBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.LinkTargetBehaviourConstructor") {
}
ENGINE_DEFINE(LightingBoltBehaviourConstructor, EffectMaterilBehaviourConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor."
              "LightingBoltBehaviourConstructor") {}
ENGINE_DEFINE(BillBoardBehaviourConstructor, BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.BillBoardBehaviourConstructor") {}
ENGINE_DEFINE(ChainBehaviourConstructor, BehaviourDescConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.ChainBehaviourConstructor") {}

// ---- Materials ----

engine::Handle<Material> RelatedMaterials::Get(int id, const char* shader) {
    if (resources)
        if (auto found = resources->find(id); found != resources->end()) return InstanceOf<Material>(*found->second);
    core::FrameworkLog::Error("Fail to get related resource :" + std::to_string(id));
    // Made at the first miss and shared by the later ones, so the shader named in the first
    // failing call decides for all until Destroy.
    if (!plain_) plain_ = engine::Create<Material>(engine::Shader::Find(shader));
    return plain_;
}

void RelatedMaterials::Destroy() {
    // The plain material was created here and is destroyed here; the table is shared, so it is
    // merely let go.
    engine::DestroyImmediate(plain_);
    resources.reset();
}

// ---- Effects with one material ----

bool EffectMaterilBehaviourConstructor::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    materials_.resources = resources;
    return true;
}

Component* EffectMaterilBehaviourConstructor::Instantiate(Node& node, CameraLayer layer, InstantiateContext& context) {
    // SetFields may rely on the class: a component that isn't a ComponentName() has become null by
    // then.
    Component* component = Checked(BehaviourDescConstructor::Instantiate(node, layer, context), ComponentName());
    if (component) SetFields(*component);
    return component;
}

void EffectMaterilBehaviourConstructor::PostInstantiate(InstantiateContext& context) {
    BehaviourDescConstructor::PostInstantiate(context);
    if (auto* component = context.Find<Component>(componentId))
        Set(*component, "material", materials_.Get(materialId, "tessark/other/trail_add"));
}

bool EffectMaterilBehaviourConstructor::CustomData(QelmarStream& stream) {
    Transfer(stream, materialId);
    return true;
}

bool TrailBehaviourConstructor::CustomData(QelmarStream& stream) {
    // Holds a place in the stored layout between the keys and width; without it width would be
    // read from the wrong position. It is written as 0.
    int unused = 0;
    // Comes first, as in the base class, whose CustomData isn't called from here.
    Transfer(stream, materialId);
    // A key takes 8 bytes here, alpha and time; a colour key below takes 20, four parts of colour
    // and time.
    TransferList(stream, alphaKeys, 2 * sizeof(float), [&](auto& key) { Transfer(stream, key.alpha, key.time); });
    TransferList(stream, colorKeys, 5 * sizeof(float), [&](auto& key) { Transfer(stream, key.color, key.time); });
    Transfer(stream, unused, width);
    return true;
}

void TrailBehaviourConstructor::SetFields(Component& component) {
    // Made anew for each component, so copies of one description don't share their gradient or
    // curve.
    auto colors = std::make_shared<engine::Gradient>();
    colors->SetKeys(colorKeys, alphaKeys);
    Set(component, "colors", std::move(colors));
    Set(component, "width", std::make_shared<engine::Curve>(core::AnimationClipBuilder::BuildCurve(width)));
}

/// In stored order.
template <class Use>
void LinkTargetBehaviourConstructor::ForEachList(Use use) {
    // These strings must equal the component's field names, as SetFields looks them up; CustomData
    // uses just the order, which must stay that of the stored data.
    use("segementNum", segementNum);
    use("uvSpeed", uvSpeed);
    use("randomHeight", randomHeight);
    use("randomCenterPos", randomCenterPos);
    use("randomWidth", randomWidth);
    use("randomRotate", randomRotate);
}
// Not the order of the link above: height stands where randomHeight did, and randomY and randomXZ
// are added at the end.
template <class Use>
void LightingBoltBehaviourConstructor::ForEachList(Use use) {
    use("segementNum", segementNum);
    use("uvSpeed", uvSpeed);
    use("height", height);
    use("randomCenterPos", randomCenterPos);
    use("randomWidth", randomWidth);
    use("randomRotate", randomRotate);
    use("randomY", randomY);
    use("randomXZ", randomXZ);
}

bool LinkTargetBehaviourConstructor::CustomData(QelmarStream& stream) {
    Transfer(stream, materialId);
    // The stream holds no names, so a list added or moved in ForEachList shifts whatever is read
    // after it.
    ForEachList([&](const char*, auto& list) { Transfer(stream, list); });
    return true;
}
void LinkTargetBehaviourConstructor::SetFields(Component& component) {
    ForEachList([&](const char* name, const auto& list) { Set(component, name, list); });
}

bool LightingBoltBehaviourConstructor::CustomData(QelmarStream& stream) {
    Transfer(stream, materialId);
    ForEachList([&](const char*, auto& list) { Transfer(stream, list); });
    return true;
}
void LightingBoltBehaviourConstructor::SetFields(Component& component) {
    ForEachList([&](const char* name, const auto& list) { Set(component, name, list); });
}

// ---- Billboards and chains ----

bool BillBoardBehaviourConstructor::CustomData(QelmarStream& stream) {
    Transfer(stream, rotAxis);
    return true;
}

Component* BillBoardBehaviourConstructor::Instantiate(Node& node, CameraLayer layer, InstantiateContext& context) {
    Component* component = Checked(BehaviourDescConstructor::Instantiate(node, layer, context), kBillBoard);
    if (component) Set(*component, "m_uRotAxis", static_cast<int>(core::BillboardAxisUtil::FromInt(rotAxis)));
    return component;
}

bool ChainBehaviourConstructor::CustomData(QelmarStream& stream) {
    // Matters when writing; reading overwrites it.
    int subChainNum = static_cast<int>(materialIds.size());
    Transfer(stream, subChainNum, width, linkTime);
    // A count of -1 becomes 0, and one above kMostLinks is cut to it, so a bad count can't ask for
    // a huge list.
    if (stream.IsRead()) materialIds.resize(std::min(static_cast<std::size_t>(std::max(subChainNum, 0)), kMostLinks));
    for (int& id : materialIds) Transfer(stream, id);
    return true;
}

bool ChainBehaviourConstructor::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    materials_.resources = resources;
    return true;
}

Component* ChainBehaviourConstructor::Instantiate(Node& node, CameraLayer layer, InstantiateContext& context) {
    // Fields wait for PostInstantiate, which sets them together with the materials.
    return Checked(BehaviourDescConstructor::Instantiate(node, layer, context), kChain);
}

void ChainBehaviourConstructor::PostInstantiate(InstantiateContext& context) {
    BehaviourDescConstructor::PostInstantiate(context);
    auto* chain = context.Find<Component>(componentId);
    if (!chain) return;
    // The true number of links, which the padded list below no longer shows.
    Set(*chain, "mSubChainNum", static_cast<int>(materialIds.size()));
    Set(*chain, "mWidth", width);
    Set(*chain, "mLinkTime", linkTime);
    engine::Value::List materials;
    for (int id : materialIds) materials.push_back(materials_.Get(id, "tessark/other/chain_alpha_uvanim"));
    // Filled up with empty values to kMostLinks: two ids give two materials, and the remaining
    // places stay empty.
    materials.resize(kMostLinks);
    Set(*chain, "mMaterial", engine::Value(std::move(materials)));
}

}  // namespace resource
