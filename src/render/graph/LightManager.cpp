/*
 * Creates a fixed stock of lights under one root node and hands them out by index. InitSingleton
 * makes them with their nodes off; afterwards the methods here only switch nodes or change a
 * light's values, and create nothing. The directional lights follow the order of a table, so an
 * index for GetWorldLight is a row number. A point light has to be switched on with
 * SetPointLightActive before SetPointLight accepts values for it.
 */
#include "render/graph/LightManager.h"

#include <algorithm>

#include "core/enums/ServiceTypes.h"
#include "core/enums/WorldTypes.h"

namespace render {

using core::WorldType;
using engine::Light;
using engine::Node;

ENGINE_DEFINE(LightManager, core::Singleton, "Tessark.CommonSystem.LightSystem.LightManager") {
    type.Method("GetModelLight", &LightManager::GetModelLight)
        .Method("GetSceneLight", &LightManager::GetSceneLight)
        .Method("GetWorldLight", &LightManager::GetWorldLight)
        .Method("ActivateWorldLight", &LightManager::ActivateWorldLight)
        .Method("GetPointLight", &LightManager::GetPointLight)
        .Method("SetPointLightActive", &LightManager::SetPointLightActive)
        .Method("SetPointLight", &LightManager::SetPointLight);
}

namespace {

struct WorldLight {
    const char* name;
    WorldType world;
};
// The order is a contract: GetModelLight and GetSceneLight return rows 0 and 1, and callers of
// GetWorldLight count on the others. InitSingleton reads one row for each of the 8 entries of
// directional_, so both must change together.
constexpr WorldLight kWorldLights[] = {
    {"modellight", WorldType::eTrueWorld},
    {"scenelight", WorldType::eTrueWorld},
    {"smallworldlight", WorldType::eSmallPhotoWorld},
    {"normalworldlight", WorldType::eNormalPhotoWorld},
    {"bigworldlight", WorldType::eBigPhotoWorld},
    {"tipsworldlight", WorldType::eTipsPhotoWorld},
    {"customworldlight", WorldType::eCustomWorld0},
    {"cutsceneworldlight", WorldType::eCutSceneWorld},
};

Node& AddNode(const std::string& name, Node* parent) {
    Node* node = engine::Create<Node>(name);
    if (parent) node->GetTransform().SetParent(&parent->GetTransform(), false);
    return *node;
}

Light& AddLight(const std::string& name, Node& parent, int cullingMask) {
    Node& node = AddNode(name, &parent);
    // The node goes off before it gets the light, so the light starts on an inactive node.
    node.SetActive(false);
    auto* light = node.AddComponent<Light>();
    light->cullingMask = cullingMask;
    return *light;
}

}  // namespace

LightManager::LightManager() : Service(true, core::SingletonUpdateType::eLightingSingleton, core::eLightingSingleton) {}
void LightManager::InitSingleton() {
    root_ = &AddNode("lightroot", nullptr);
    Node& points = AddNode("plightroot", root_.Get());
    for (int i = 0; i < kPointLights; ++i) {
        Light& light = AddLight("plight" + std::to_string(i), points, 0);
        light.type = engine::LightType::Point;
        light.GetTransform().SetLocalPosition({-1000, 0, 0});
        point_[i] = &light;
    }
    Node& directional = AddNode("dlightroot", root_.Get());
    for (std::size_t i = 0; i < directional_.size(); ++i)
        directional_[i] =
            &AddLight(kWorldLights[i].name, directional, core::LayerMaskUtil::FromWorld(kWorldLights[i].world));
}

void LightManager::UnInitSingleton() {
    if (root_) engine::Destroy(root_);
    root_ = {};
}

Light* LightManager::GetWorldLight(int index) const {
    return index >= 0 && index < std::ssize(directional_) ? directional_[index].Get() : nullptr;
}

void LightManager::ActivateWorldLight(int index) {
    if (Light* light = GetWorldLight(index)) light->GetNode().SetActive(true);
}

// Clamps instead of failing: -5 gives light 0 and 500 gives light 127. SetPointLightActive
// inherits this, so an index past the end switches the last light.
Light* LightManager::GetPointLight(int index) const {
    return point_[std::clamp(index, 0, kPointLights - 1)].Get();
}

void LightManager::SetPointLightActive(int index, bool active) {
    if (Light* light = GetPointLight(index)) light->GetNode().SetActive(active);
}

bool LightManager::SetPointLight(int index, engine::Vector3 position, float range, float intensity,
                                 engine::Color color) {
    // The range is tested here and not left to GetPointLight, whose clamping would overwrite light
    // 127 for index 200. The handle is tested before its node is asked for.
    if (index < 0 || index >= kPointLights || !point_[index] || !point_[index]->GetNode().ActiveSelf()) return false;
    Light& light = *point_[index];
    light.GetTransform().SetLocalPosition(position);
    light.range = range;
    light.intensity = intensity;
    light.color = color;
    return true;
}

// Without an instance the loop ends before its first step, so this may be called before the start
// or after the end.
void LightManager::HideAllPointLights() {
    for (int i = 0; Instance && i < kPointLights; ++i) Instance->SetPointLightActive(i, false);
}

}  // namespace render
