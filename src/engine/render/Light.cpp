/*
 * Keeps a list of the enabled lights and picks the one that lights a layer. OnEnable and OnDisable
 * keep the list current, and Find goes through it at each call, so changes to a light's fields
 * count from the next call on.
 */
#include "engine/render/Light.h"

#include <algorithm>

#include "engine/objects/Kinds.h"

namespace engine {
namespace {
std::vector<Light*>& ActiveLights() {
    static std::vector<Light*>& lights = *new std::vector<Light*>;
    return lights;
}
}  // namespace

ENGINE_DEFINE(Light, Component, "Light") {
    type.Stored("type", &Light::type)
        .Stored("color", &Light::color)
        .Stored("intensity", &Light::intensity)
        .Stored("bounceIntensity", &Light::bounceIntensity)
        .Stored("range", &Light::range)
        .Stored("spotAngle", &Light::spotAngle)
        .Stored("cullingMask", &Light::cullingMask)
        .Stored("shadows", &Light::shadows)
        .Stored("shadowStrength", &Light::shadowStrength);
}

void Light::OnEnable() {
    ActiveLights().push_back(this);
}
void Light::OnDisable() {
    std::erase(ActiveLights(), this);
}

const Light* Light::Find(int layer) {
    const Light* brightest = nullptr;
    for (const Light* light : ActiveLights()) {
        // Layers wrap at 32, so layer 33 asks for bit 1 of the mask.
        if (light->type != LightType::Directional || !(light->cullingMask >> (layer & 31) & 1)) continue;
        // Of equally bright ones, the one enabled first stays.
        if (!brightest || light->intensity > brightest->intensity) brightest = light;
    }
    return brightest;
}

}  // namespace engine
