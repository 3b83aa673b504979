/*
 * Hands out the one shared set of surroundings, made at the first call.
 */
#include "engine/render/RenderSettings.h"

namespace engine {

RenderSettings& RenderSettings::Get() {
    static RenderSettings& settings = *new RenderSettings;
    return settings;
}

}  // namespace engine
