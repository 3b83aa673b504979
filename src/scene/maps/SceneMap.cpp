/*
 * Reports how far a map has loaded, from counts that its subclasses keep, and uses the same call
 * to notice a map that stays empty. In that case it checks once whether the player stands outside
 * the map, and only writes to the log.
 */
#include "scene/maps/SceneMap.h"

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "object/display/DisplayObject.h"
#include "object/registry/DisplayObjectService.h"

namespace scene {

using engine::ToText;

namespace {
constexpr int kFramesBeforePlayerCheck = 60;
}

float SceneMap::GetLoadProgress() {
    const int total = things_.total + steps_.total;
    // Counts calls, not frames, and only those without any things. The test for equality makes the
    // check run once, at the 60th.
    if (things_.total == 0 && ++emptyFrames_ == kFramesBeforePlayerCheck) CheckPlayer();
    // Things and steps weigh the same: 3 of 8 things and 1 of 2 steps give 4 / 10 = 0.4.
    return total == 0 ? 0 : static_cast<float>(things_.loaded + steps_.loaded) / static_cast<float>(total);
}

/// Nothing is in sight: perhaps the player stands beside the map.
void SceneMap::CheckPlayer() const {
    object::DisplayObjectService* objects = object::DisplayObjectService::Instance;
    const auto player = objects ? objects->GetDisplayObject(objects->GetVIPObject()) : nullptr;
    if (!player) return engine::Log::Error("尝试获取MVP失败");
    const engine::Vector3 place = player->GetMapPlace();
    const float north = core::GameConfig::NorthOf(place);
    // The edges count as inside.
    if (place.x >= 0 && place.x <= Info().width && north >= 0 && north <= Info().height) return;
    engine::Log::Error("现在坐kq标什么都看不到 请客户端kq检查当前地图" + std::to_string(Info().mapId) + "的出生坐标");
    engine::Log::Error("大佬 当前MVP坐标为:(" + ToText(place.x) + ", " + ToText(place.y) + ", " + ToText(place.z) +
                       ") 地图范围在 w:" + std::to_string(Info().width) + " h:" + std::to_string(Info().height));
}

}  // namespace scene
