/*
 * Turns the descriptions in a template into components, and keeps the map from tokens to
 * constructors. Types enter the map through Register; a reader then gets a fresh constructor from
 * Create, and TokenOf finds the way back from an object to its token.
 */
#include "resource/stored/ComponentInst.h"

#include "core/log/Errors.h"
#include "core/objects/QelmarBehaviour.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"

namespace resource {
namespace {

std::map<int, ComponentConstructors::Maker>& Makers() {
    // Built at the first call, so Register works however early it is called.
    static std::map<int, ComponentConstructors::Maker> makers;
    return makers;
}

}  // namespace

ENGINE_DEFINE(ComponentInst, LoaderObject, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.ComponentInst") {}
ENGINE_DEFINE(ComponentConstructor, ComponentInst,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.ComponentConstructor") {}
ENGINE_DEFINE(BehaviourInst, ComponentInst, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.BehaviourInst") {}
ENGINE_DEFINE(BehaviourDescConstructor, ComponentConstructor,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.OutterConstructor.BehaviourDescConstructor") {}

engine::Component* ComponentInst::Instantiate(engine::Node&, core::CameraLayer, InstantiateContext&) {
    throw core::AbstractMethodError();
}

engine::Component* BehaviourInst::Instantiate(engine::Node& node, core::CameraLayer, InstantiateContext&) {
    if (!behaviourType) return nullptr;  // the file's reader has told which
    const bool isComponent = behaviourType->Is(engine::TypeOf<engine::Component>());
    engine::Component* component = isComponent ? node.AddComponent(*behaviourType) : nullptr;
    // A type that is no component and one outside QelmarBehaviour both end here, with a log entry
    // and no result.
    if (!component || !behaviourType->Is(engine::TypeOf<core::QelmarBehaviour>())) {
        engine::Log::Error(behaviourType->name + std::string(" script missing"));
        return nullptr;
    }
    // Values are stored by field name, before the enabled state is applied.
    for (const auto& [field, value] : fields) engine::SetStored(*behaviourType, component, field, value);
    if (!name.empty()) node.name = name;  // old templates have none
    component->SetEnabled(enabled);
    return component;
}

void ComponentConstructors::Register(int token, Maker make) {
    // A second maker for the same token replaces the first.
    Makers()[token] = make;
}

std::shared_ptr<ComponentConstructor> ComponentConstructors::Create(int token) {
    auto maker = Makers().find(token);
    return maker == Makers().end() ? nullptr : maker->second();
}

std::shared_ptr<BehaviourDescConstructor> ComponentConstructors::CreateBehaviour(int token) {
    // A known token whose constructor is of another class fails the cast, and is logged like an
    // unknown one.
    auto constructor = std::dynamic_pointer_cast<BehaviourDescConstructor>(Create(token));
    if (!constructor) engine::Log::Error("Unkonw Token" + std::to_string(token));
    return constructor;
}

int ComponentConstructors::TokenOf(const ComponentConstructor& constructor) {
    // Makes a throwaway constructor per token to compare types by address. The map is sorted, so a
    // class under two tokens gives the lower.
    for (const auto& [token, make] : Makers())
        if (&make()->GetType() == &constructor.GetType()) return token;
    return 0;
}

}  // namespace resource
