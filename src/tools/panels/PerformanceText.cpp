/*
 * Turns the state of the client into text for the developers' panel and averages the costs of
 * frames. DescribePerformance passes one string through the Add functions, and each appends its
 * lines to it. Many of them ask a global service first and leave their lines out while it doesn't
 * exist. FrameMeter works apart from that: Count sums up frames, Read turns the sum into a mean
 * and starts anew, and Draw shows the last mean as bars.
 */
#include "tools/panels/PerformanceText.h"

#include <algorithm>

#include <imgui/imgui.h>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/service/QualityLevel.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/host/Device.h"
#include "engine/host/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "object/floating/FloatStringManager.h"
#include "object/node/EffectObjectWrapper.h"
#include "object/registry/DisplayObjectService.h"
#include "render/graph/TextureManager.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"
#include "scene/maps/SceneEngine.h"
#include "scene/things/SceneObject3D.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/panel/UIDrawCall.h"
#include "ui/panel/UIPanel.h"
#include "ui/templates/UIResManager.h"

namespace tools {
namespace {

using core::GameConfig;
using core::QualityLevel;
using object::DisplayObjectService;
using resource::ResType;

constexpr int kCarpet = 8;  // the kind of ground in rooms

// Both forms of Piece must stand before Line: for numbers and standard strings, a template finds
// only functions declared ahead of it.
std::string Piece(std::string_view text) {
    return std::string(text);
}
// Takes whole numbers only, so fractions must go through ToText or Megabytes first. A char would
// come out as its code, not as a letter.
std::string Piece(std::integral auto number) {
    return std::to_string(number);
}
/// Adds them as one line.
void Line(std::string& text, const auto&... pieces) {
    (text.append(Piece(pieces)), ...);
    // Without pieces this gives an empty line, which DescribeParts uses.
    text += '\n';
}

// One megabyte is 1 << 20 = 1,048,576 bytes, so 1,572,864 bytes are 1.5.
std::string Megabytes(double bytes, int decimals = 3) {
    return engine::ToText(bytes / (1 << 20), decimals);
}

void AddClient(std::string& text) {
    // The casts cut off fractions: a rate of 59.9 would show as 59.
    Line(text, static_cast<int>(GameConfig::GetFps()), "/", static_cast<int>(GameConfig::GetAverageFps()), "  ",
         DescribePlayTime(static_cast<int>(engine::Time::RealSeconds())));
    Line(text, "分辨率：", engine::Screen::Width(), " : ", engine::Screen::Height());
    if (const auto* objects = DisplayObjectService::Instance) {
        // The player may not be there yet, and then the line with the place is left out.
        if (const auto player = objects->GetDisplayObject(objects->GetVIPObject())) {
            const engine::Vector3 place = player->GetMapPlace();
            Line(text, "(", engine::ToText(place.x, 2), " ", engine::ToText(GameConfig::NorthOf(place), 2), ")");
        }
    }
    using core::ScreenConfig;
    Line(text, "相机: depth ", engine::ToText(ScreenConfig::CameraDepth, 2), ", rot ",
         engine::ToText(ScreenConfig::CameraRotation, 2), " , look ", engine::ToText(ScreenConfig::CameraAngle, 2));
}

void AddMemory(std::string& text) {
    const engine::Device::MemoryUse used = engine::Device::UsedMemory();
    const auto allocated = static_cast<double>(used.allocated), reserved = static_cast<double>(used.reserved);
    if (reserved > 0)  // builds with sanitizers don't know
        Line(text, "Total used/unuse/all: ", Megabytes(allocated, 1), " / ", Megabytes(reserved - allocated, 1), " / ",
             Megabytes(reserved));
    // The figure is taken as kilobytes: 2048 times 1024 gives 2,097,152 bytes, shown as 2
    // megabytes.
    Line(text, "LuaMem : ", Megabytes(1024.0 * script::CsCallLuaMgr::LuaMemory()));
    Line(text, "Graphics: ", Megabytes(static_cast<double>(engine::Graphics::TextureMemory())));
}

void AddMap(std::string& text) {
    const auto* maps = scene::SceneEngine::Instance;
    if (!maps) return;
    const scene::LoadedScene& map = maps->Scene();
    const engine::Vector3 focus = map.GetFocusPosition();
    // On 2D terrain the map lies in x and y, otherwise in x and z. The terrain queries below need
    // the matching coordinate.
    const float north = GameConfig::Is2DTerrain() ? focus.y : focus.z;
    if (map.GetTerrainType(focus.x, north) == kCarpet) Line(text, "房间区域");
    if (map.GetTerrainAreaCount() > 0)
        Line(text, "Area:", map.GetTerrainAreaIndex(focus.x, north), ", Total:", map.GetTerrainAreaCount());
}

void AddFigures(std::string& text, const DisplayObjectService& objects) {
    const int empties = objects.EmptyDisplayNums();
    // The number of empty ones appears only when there are some. Both branches become a
    // std::string, which Line accepts.
    Line(text, "形象：", objects.DisplayObjectTskNums(), empties > 0 ? " , 空形象：" + std::to_string(empties) : "");
    Line(text, "复杂对象：", objects.ShownCount(), " / ", QualityLevel::MaxShowComplexObjectNum.current, " , 屏蔽：",
         objects.ShieldCount());
}

void AddElements(std::string& text) {
    const auto* elements = element::ElementCombineManager::Instance;
    if (!elements) return;
    Line(text, "元素： 可见 ", elements->AllowElementCombineNums(), " / ",
         QualityLevel::MaxSameTimeElementCombines.current, " , 创建 ", elements->GetLiveCount(), " / ",
         QualityLevel::MaxSameTimeCreatedElements.current, " , 重要 ", elements->GetForcedCount());
    Line(text, "listEmptyCount : ", elements->GetFreeIdCount(), " , CurHandleMax : ", elements->GetMaxCombineId());
}

void AddCaches(std::string& text, const DisplayObjectService& objects) {
    const auto count = [&](core::ObjectType kind) {
        // A kind without a factory counts as 0.
        const auto factory = objects.GetFactory(kind);
        return factory ? factory->CurCacheObjectsNums() : 0;
    };
    Line(text, "模型缓存：", count(core::ObjectType::eModelObject));
    Line(text, "特效缓存：", count(core::ObjectType::eEffectObject));
}

void AddInterface(std::string& text) {
    if (const auto* templates = ui::UIResManager::Instance) Line(text, "UI实例：", templates->GetUIObjectNums());
    Line(text, "UIPanel : ", ui::UIPanel::list().size());
    Line(text, "UIDrawCall active：", ui::UIDrawCall::activeList().size(),
         " , inactive: ", ui::UIDrawCall::inactiveList().size());
    if (const auto* texts = object::FloatStringManager::Instance)
        Line(text, "飘字：", texts->GetActiveFloatStringCount());
}

/// What there is below the figures: the things of maps, and all that comes and goes.
void AddThings(std::string& text, const DisplayObjectService& objects) {
    struct {
        int models = 0, merged = 0, effects = 0;
    } counts[2];
    // The bool is the index too: counts[0] holds the dynamic objects and counts[1] the static
    // ones.
    for (bool isStatic : {false, true}) {
        for (const auto& [id, element] : objects.GetFrameworkObjectMap(isStatic)) {
            // The order decides: whatever is neither merged nor an effect counts as a model,
            // except sounds. Sounds are still in the totals below, so with 6 models, 2 effects and
            // 2 sounds the total says 10. The maps must hold no null elements, since the last test
            // calls into the element.
            if (dynamic_cast<const scene::MergedSceneObject*>(element.get()))
                ++counts[isStatic].merged;
            else if (dynamic_cast<const object::EffectObjectWrapper*>(element.get()))
                ++counts[isStatic].effects;
            else if (element->GetObjectType() != core::ObjectType::eSoundObject)
                ++counts[isStatic].models;
        }
    }
    Line(text, "静态对象：", objects.GetFrameworkObjectMap(true).size());
    Line(text, "   模型:", counts[true].models, " ， 合并物件：", counts[true].merged,
         " ， 特效:", counts[true].effects);
    Line(text, "动态对象：", objects.GetFrameworkObjectMap(false).size());
    Line(text, "   模型:", counts[false].models, " ， 特效:", counts[false].effects);
}

void AddResources(std::string& text) {
    using resource::ResourceItem;
    Line(text, "资源: ", ResourceItem::s_nResourceCount, " : ",
         Megabytes(static_cast<double>(ResourceItem::s_uLoadedBytes)));
    // Uses the manager's Instance without a check, so it may be called only inside the condition
    // below.
    const auto count = [](ResType kind) {
        const resource::ResMgr* manager = resource::ResourceManager::Instance->GetManager(kind);
        return manager ? manager->GetLoadedCount() : 0;
    };
    if (resource::ResourceManager::Instance)
        Line(text, "  UI：", count(ResType::eUIPanelResource), " Model：", count(ResType::eModel), "  Effect：",
             count(ResType::eEffect), "  Tex：", count(ResType::eTex));
    if (const auto* textures = render::TextureManager::Instance)
        Line(text, "NormalTex : ", textures->NormalTexCount(), " , RT : ", textures->RenderTexCount());
}

}  // namespace

// Builds the whole text anew on each call. Without the display service the figures, caches and
// things are missing, and the other sections still come.
std::string DescribePerformance() {
    std::string text;
    const DisplayObjectService* objects = DisplayObjectService::Instance;
    AddClient(text);
    AddMemory(text);
    AddMap(text);
    if (objects) AddFigures(text, *objects);
    AddElements(text);
    Line(text, "RenderObj: ", resource::ResourceConfig::s_nRenderObjectCount);
    if (objects) AddCaches(text, *objects);
    AddInterface(text);
    if (objects) AddThings(text, *objects);
    AddResources(text);
    return text;
}

// Walks no objects itself but formats what CountParts returns. The result is empty without the
// service; otherwise it begins with an empty line, which sets it apart from text before it.
std::string DescribeParts() {
    std::string text;
    if (!DisplayObjectService::Instance) return text;
    const DisplayObjectService::PartCounts counts = DisplayObjectService::Instance->CountParts();
    Line(text);
    Line(text, "AnimObjNum: ", counts.AnimObjectNums);
    Line(text, "BoneNum: ", counts.BoneNums, "/", counts.BoneObjectNums);
    Line(text, "ParticleNum: ", counts.ParticleNums, "/", counts.ParticleObjectNums);
    return text;
}

// Each unit is first counted in full and then cut to its remainder: 93,784 seconds are 1563
// minutes, 26 hours and 1 day, which gives 1天2小时3分4秒. A unit appears once its full count is above
// zero, so 3600 seconds give 1小时0分0秒 and 45 seconds only 45秒.
std::string DescribePlayTime(int seconds) {
    const int minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    std::string text;
    if (days > 0) text += std::to_string(days) + "天";
    if (hours > 0) text += std::to_string(hours % 24) + "小时";
    if (minutes > 0) text += std::to_string(minutes % 60) + "分";
    return text + std::to_string(seconds % 60) + "秒";
}

// Only adds up; what Draw shows doesn't change before the next Read.
void FrameMeter::Count(const engine::FrameCosts& frame) {
    ++frames_;
    for (std::size_t i = 0; i < frame.phases.size(); ++i) sum_.phases[i] += frame.phases[i];
    sum_.work += frame.work;
    sum_.interval += frame.interval;
    sum_.drawCalls += frame.drawCalls;
    sum_.triangles += frame.triangles;
}

void FrameMeter::Read() {
    // Without new frames the last mean stays, and nothing is divided by zero.
    if (frames_ == 0) return;
    const auto frames = static_cast<float>(frames_);
    mean_ = sum_;
    for (float& phase : mean_.phases) phase /= frames;
    mean_.work /= frames;
    mean_.interval /= frames;
    // Draw calls and triangles stay whole numbers, so the mean is cut: 301 calls in 2 frames give
    // 150.
    mean_.drawCalls /= frames_;
    mean_.triangles /= frames_;
    // Starting from zero keeps frames of this span out of the next mean.
    sum_ = {};
    frames_ = 0;
}

void FrameMeter::Draw() const {
    constexpr const char* kNames[] = {"Input",     "Start",      "Fixed",   "Update",    "Routines",
                                      "Animation", "LateUpdate", "Cameras", "EndOfFrame"};
    // Checks only the number of names. Their order must be kept in step with engine::Phase by
    // hand.
    static_assert(std::size(kNames) == static_cast<std::size_t>(engine::Phase::Count));
    // The time one frame may take at the target rate: at 60 frames a second, 1000 / 60 = 16.7 ms.
    // It is the full length of each bar, so a phase of 4 ms fills about a quarter.
    const float available = 1000.0f / static_cast<float>(GameConfig::TargetFPS());
    ImGui::Text("%.2f ms of %.1f   draw calls %d   triangles %d", mean_.work, available, mean_.drawCalls,
                mean_.triangles);
    // A copy of one of the values, so the exact comparison below finds it. Phases that tie for the
    // most are all marked.
    const float most = *std::ranges::max_element(mean_.phases);
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, {8, 1});
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {4, 0});
    for (std::size_t i = 0; i < mean_.phases.size(); ++i) {
        const float phase = mean_.phases[i];
        char cost[16];
        std::snprintf(cost, sizeof cost, "%.2f", phase);
        ImGui::PushStyleColor(ImGuiCol_PlotHistogram,
                              phase == most ? ImVec4{0.9f, 0.45f, 0.1f, 1} : ImVec4{0.2f, 0.5f, 0.7f, 1});
        // A height of 0 takes the font's height plus the frame padding, which is set to 0 above to
        // keep the rows low.
        ImGui::ProgressBar(phase / available, {200, 0}, cost);
        ImGui::PopStyleColor();
        ImGui::SameLine();
        ImGui::TextUnformatted(kNames[i]);
    }
    // Must match the two style variables pushed above; the colour is popped within the loop.
    ImGui::PopStyleVar(2);
}

}  // namespace tools
