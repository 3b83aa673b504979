/*
 * Offers a list of test commands and runs them by method name, each with at most one text
 * argument. The commands check tables, open maps, handle a single figure, play effects and try the
 * map's path searches, and they report through log warnings, success included. The figure in role_
 * is shared: changing equipment, walking and FindPathBack need it loaded first, and effects appear
 * where it stands. Path tests also need an open map and quietly do nothing without one. Effects
 * are owned by shared pointers that move from a loading list to a slot or an overflow list, and
 * dropping the last pointer removes the effect.
 */
#include "tools/qa/QATestDriver.h"

#include <algorithm>
#include <functional>

#include "bridge/engine/EngineBridge.h"
#include "core/config/GameConfig.h"
#include "core/enums/TableTypes.h"
#include "core/input/TouchManager.h"
#include "core/service/QualityLevel.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "engine/panels/Panels.h"
#include "engine/scene/Time.h"
#include "engine/strings/Convert.h"
#include "object/registry/DisplayObjectService.h"
#include "scene/maps/SceneEngine.h"
#include "ui/templates/UIResManager.h"

namespace tools {
namespace {

using engine::Vector3;
using scene::SceneEngine;

constexpr int kRole = 206001700, kEventTree = 1;
// The log texts of both path tests spell out 100, so they have to change together with this.
constexpr int kSearches = 100;
constexpr float kStopDistance = 0.3f;
// A slot number indexes both this list and effects_.
const char* const kEffects[] = {"wake", "bolt"};  // of a game's table of interface resources

// Missing or empty text gives the default, and text that isn't a number gives the other fallback.
// For LoadScene1, no argument means map 10001, "10005" means 10005 and "abc" means 0.
template <class T>
T NumberOr(const QATestDriver::Argument& text, T otherwise, T unreadable) {
    return text && !text->empty() ? engine::ParseNumber<T>(*text).value_or(unreadable) : otherwise;
}

void WarnOfArgument(bool isGiven) {
    if (isGiven) engine::Log::Warning("该方法对参数没有做任何处理");
}

// A missing registry, a missing holder and a table not yet loaded all count as not loaded.
bool IsTableLoaded(core::CsvKind kind) {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    const auto table = tables ? tables->GetHolder(static_cast<int>(kind)) : nullptr;
    return table && table->IsLoaded();  // its rows may have become records
}

/// The open map; null without one.
SceneEngine* OpenMap() {
    SceneEngine* maps = SceneEngine::Instance;
    return maps && maps->IsCurrentMapLoaded() ? maps : nullptr;
}

/// Here places are x and z. Flat maps stand upright: x and y are theirs.
Vector3 Turned(Vector3 place) {
    // In a flat game (3, 0, 7) becomes (3, 7, 0). Turning twice gives the place back, so the same
    // function serves both directions.
    if (core::GameConfig::Is2DGame()) std::swap(place.y, place.z);
    return place;
}

/// As figures choose: a straight way where it is near, else by the map's roads.
struct Search {
    // The distance stays squared, so the limit is a squared one too: with a limit of 100, a way of
    // 6 by 8 is still near, as 36 + 64 = 100.
    Search(SceneEngine& maps, Vector3 from, Vector3 to)
        : isNear((to.x - from.x) * (to.x - from.x) + (to.z - from.z) * (to.z - from.z) <=
                 core::QualityLevel::DirectPathDistance) {
        const double start = engine::Time::RealSeconds();
        isFound = isNear ? maps.FindPath(from.x, from.z, to.x, to.z, path)
                         : maps.FindPathFar(from.x, from.z, to.x, to.z, path);
        // Only the search is timed, not the turning of its points. Fractions are cut off, so 49.9
        // ms counts as 49.
        milliseconds = static_cast<int>((engine::Time::RealSeconds() - start) * 1000);
        // A flat map's points come as x and y; after this, CrossesBlock can read x and z for
        // either kind of map.
        std::ranges::transform(path, path.begin(), &Turned);
    }
    // Probes each stretch between neighbouring points, where a false ProbeLine means that
    // something is in the way. A path of fewer than two points has no stretch and so crosses
    // nothing.
    bool CrossesBlock(const SceneEngine& maps) const {
        Vector3 hit;
        for (std::size_t i = 1; i < path.size(); ++i)
            if (!maps.ProbeLine(path[i - 1].x, path[i - 1].z, path[i].x, path[i].z, hit)) return true;
        return false;
    }

    bool isNear, isFound;
    int milliseconds;
    scene::PathPoints path;
};

std::string Place(Vector3 point) {
    return engine::ToText(point.x) + "," + engine::ToText(point.z);
}

}  // namespace

// Built at the first call and kept, so the reference stays valid. The numbers are the ones that
// the commands' third field refers to.
const std::vector<QATestCategory>& QATestDriver::GetCategories() {
    static const std::vector<QATestCategory> categories = {
        {1, "地图"}, {2, "角色"}, {3, "特效"}, {4, "寻路"}, {5, "其他"}};
    return categories;
}

// Each row holds label, id, category and method. The method has to match a name in RunCommand's
// table, or running it only logs a warning. The tens digit of an id is its category, as in 32 for
// category 3.
const std::vector<QATestCommand>& QATestDriver::GetCommands() {
    static const std::vector<QATestCommand> commands = {{"加载全部配置", 10, 1, "LoadAllCsvCheck"},
                                                        {"加载地图1", 11, 1, "LoadScene1"},
                                                        {"加载地图2", 12, 1, "LoadScene2"},
                                                        {"弱网下换地图", 13, 1, "TestError"},
                                                        {"加载角色", 21, 2, "LoadRole"},
                                                        {"角色换装", 22, 2, "ChangeEquip"},
                                                        {"角色释放技能", 23, 2, "TestWait"},
                                                        {"删除角色", 24, 2, "DestroyRole"},
                                                        {"播放特效1", 30, 3, "PlayEffect1"},
                                                        {"播放特效2", 31, 3, "PlayEffect2"},
                                                        {"依次删除特效", 32, 3, "RemoveEffect"},
                                                        {"寻路折返", 40, 4, "FindPathBack"},
                                                        {"穿越阻挡", 41, 4, "FindPathCrossBlock"},
                                                        {"寻路到阻挡点", 42, 4, "FindPathBack"},
                                                        {"寻路卡顿", 43, 4, "FindPathLost"},
                                                        {"游戏正常退出对象的释放", 50, 5, "TestError"}};
    return commands;
}

QATestDriver::~QATestDriver() {
    // The touch callback holds a bare pointer to this driver, so it must be taken off before the
    // driver is gone. The manager may have ended earlier.
    if (touchState_ && core::TouchManager::Instance) core::TouchManager::Instance->UnRegTouchState(touchState_);
    DestroyRole({});
}

void QATestDriver::RunCommand(const std::string& /*label*/, int /*id*/, int /*category*/, const std::string& method,
                              const std::vector<std::string>& arguments) {
    using Command = void (QATestDriver::*)(const Argument&);
    // Only the method's name picks the handler; label, id and category play no part. Names such as
    // LoadFloatString can be run although GetCommands doesn't list them.
    static constexpr std::pair<std::string_view, Command> kCommands[] = {
        {"LoadAllCsvCheck", &QATestDriver::LoadAllCsvCheck},
        {"LoadFloatString", &QATestDriver::LoadFloatString},
        {"LoadScene1", &QATestDriver::LoadScene1},
        {"LoadScene2", &QATestDriver::LoadScene2},
        {"LoadRole", &QATestDriver::LoadRole},
        {"DestroyRole", &QATestDriver::DestroyRole},
        {"ChangeEquip", &QATestDriver::ChangeEquip},
        {"PlayEffect1", &QATestDriver::PlayEffect1},
        {"PlayEffect2", &QATestDriver::PlayEffect2},
        {"RemoveEffect", &QATestDriver::RemoveEffect},
        {"FindPathBack", &QATestDriver::FindPathBack},
        {"FindPathCrossBlock", &QATestDriver::FindPathCrossBlock},
        {"FindPathLost", &QATestDriver::FindPathLost},
        {"TestError", &QATestDriver::TestError},
        {"TestWait", &QATestDriver::TestWait}};
    const auto* command = std::ranges::find(kCommands, method, &std::pair<std::string_view, Command>::first);
    // Leaving here keeps the end of the table from being dereferenced below.
    if (command == std::end(kCommands)) return engine::Log::Warning("没有找到处理方法" + method);
    (this->*command->second)(arguments.empty() ? Argument() : arguments[0]);
}

// ---- Tables and maps ----

void QATestDriver::LoadAllCsvCheck(const Argument& argument) {
    WarnOfArgument(argument.has_value());
    std::string missing;
    // This walks the enum's numbers from first to last, so a kind declared outside these two isn't
    // checked. It loads nothing itself and only collects the names of tables that aren't there.
    for (int i = static_cast<int>(core::CsvKind::eResinfo); i <= static_cast<int>(core::CsvKind::eScene2DInfo); ++i) {
        const auto kind = static_cast<core::CsvKind>(i);
        if (!IsTableLoaded(kind)) missing += std::string(core::CsvKindUtil::ToName(kind)) + ",";
    }
    engine::Log::Warning(missing.empty() ? "Csv全部加载成功!" : "Csv" + missing + "加载失败");
}

void QATestDriver::LoadFloatString(const Argument& argument) {
    WarnOfArgument(argument.has_value());
    engine::Log::Warning(IsTableLoaded(core::CsvKind::eFloatString) ? "Csv FloatString加载成功"
                                                                    : "Csv FloatString加载失败");
}

void QATestDriver::LoadScene1(const Argument& mapId) {
    engine_->GoToMap(NumberOr(mapId, 10001, 0), {50, 0, 50});
}
void QATestDriver::LoadScene2(const Argument& mapId) {
    engine_->GoToMap(NumberOr(mapId, 10002, 0), {});
}

// ---- The figure ----

void QATestDriver::LoadRole(const Argument& displayId) {
    object::DisplayObjectService* objects = object::DisplayObjectService::Instance;
    // One figure at a time: DestroyRole has to clear role_ before another can be loaded.
    if (role_ || !objects) return;
    object::DisplayRequest request;
    request.m_nDisplayId = NumberOr(displayId, kRole, 0);
    // The random place needs an open map. Without one, or if no walkable place is found, the
    // request keeps its default position.
    if (OpenMap())
        if (const auto place = RandomReachablePoint()) request.m_pos = {place->x, place->z};
    const auto greet = [](object::DisplayObject& role, int, const engine::Value&) { role.FireEvent(0, {}, {}, 0); };
    const std::uint32_t handle = objects->CreateDisplayObject(request, 0, {}, {.onCreated = greet});
    role_ = objects->GetDisplayObject(handle);
    if (!role_) return;
    role_->SetUseAnimationEventTree(false, kEventTree);
    role_->SetUseAnimationEventTree(true, kEventTree);
    objects->SetVIPObject(handle);
}

void QATestDriver::DestroyRole(const Argument&) {
    // A figure already on its way out isn't deleted again, but the pointer is dropped in any case
    // so that LoadRole can start afresh.
    if (role_ && !role_->bWillDestroy() && object::DisplayObjectService::Instance)
        object::DisplayObjectService::Instance->DeleteDisplayObject(role_->GetDisplayHandle());
    role_ = nullptr;
}

void QATestDriver::ChangeEquip(const Argument& equipment) {
    using enum core::eBoneName;
    const std::string name = equipment && !equipment->empty() ? *equipment : "pre_mg009_11_00";
    if (!role_) return;
    // The same piece is put on all eight parts, whichever of them it was made for.
    for (core::eBoneName part : {ePart_helmet, ePart_body, eBack, eHead, ePart_leg, ePart_shoes, ePart_hand, eWeapon})
        role_->ChangeEquipment(name, static_cast<int>(part), true);
}

void QATestDriver::InitInput() {
    // A second call changes nothing, and a call made before the touch manager exists can be
    // repeated later.
    if (touchState_ || !core::TouchManager::Instance) return;
    auto state = std::make_shared<core::TouchState>();
    state->touchCase = core::eTC_Began;
    state->callback = [this](core::TouchState&, Vector3, Vector3 position, float, float) { GoTo(position); };
    touchState_ = core::TouchManager::Instance->AutoRegTouchState("demo-touch", state);
}

void QATestDriver::GoTo(Vector3 screen) {
    constexpr float kSpeed = 5.5f;
    constexpr int kWalks = 21;
    // A touch on a developers' panel is meant for the panel, so it doesn't move the figure.
    if (engine::Panels::HavePointer({screen.x, screen.y}) || !role_) return;
    Vector3 place;
    if (SceneEngine* maps = OpenMap()) maps->RayMap(screen.x, screen.y, place, {});
    role_->StopMove();
    role_->Go(place, kSpeed, kStopDistance);
    role_->FireEvent(kWalks, {}, {}, 0);
}

// ---- Effects ----

QATestDriver::Effect::~Effect() {
    // This runs before the members are destroyed, so the resource is still held when it takes its
    // instance back. Letting go of the last pointer to an Effect is therefore enough to remove it
    // from the scene.
    if (node && resource.Get()) resource->ReleaseInstance(node.Get());
}

void QATestDriver::PlayEffect(std::size_t slot, const Argument& name) {
    const std::string effectName = name && !name->empty() ? *name : kEffects[slot];
    const auto* tables = data::CsvTableRegistry::Instance;
    // The cast gives null if the holder is another kind of table, and that ends in the same error
    // as an unknown name.
    const auto table = tables ? std::dynamic_pointer_cast<ui::UIInfoTable>(data::CsvTableRegistry::Instance->GetHolder(
                                    static_cast<int>(core::CsvKind::eUIInfo)))
                              : nullptr;
    const ui::UIInfoTable::UIInfoRow* row = table ? table->GetRow(effectName) : nullptr;
    if (!row) return engine::Log::Error("ui对象名字无法查找到资源" + effectName);
    if (row->resId == 0) return engine::Log::Warning("输入的特效名称有误，请重新输入");
    const auto effect = std::make_shared<Effect>();
    // The list owns the effect while it loads, and the callback holds it only weakly, so the
    // effect and its own callback can't keep each other alive. It must be listed before Load: if
    // the callback came at once, ShowEffect would find nothing to erase and the entry would stay.
    loadingEffects_.push_back(effect);
    effect->resource.Load({.id = row->resId, .priority = 1},
                          [this, slot, effect = std::weak_ptr(effect)] { ShowEffect(slot, effect.lock()); });
}

void QATestDriver::ShowEffect(std::size_t slot, const std::shared_ptr<Effect>& effect) {
    // The effect leaves the loading list whatever the outcome. The caller's pointer keeps it alive
    // through this call, and if a check below fails, it goes when that pointer does.
    std::erase(loadingEffects_, effect);
    if (!effect || !effect->resource.IsThere()) return;
    effect->node = engine::Handle<engine::Node>::Cast(effect->resource->CreateInstance().AsObject());
    if (!effect->node) return;
    effect->node->SetActive(true);
    if (role_ && role_->GetRootNode()) {
        Vector3 place;
        role_->GetPosValue(place);
        effect->node->GetTransform().SetPosition(place);
    }
    // The first effect keeps the slot, and later ones for the same slot queue up behind it.
    if (effects_[slot])
        furtherEffects_.push_back(effect);
    else
        effects_[slot] = effect;
}

// Removes one effect per call: queued ones first, oldest first, then slot 0, then slot 1. After
// PlayEffect1 twice and PlayEffect2 once, the second effect goes first, then the first, then the
// third. With nothing left, it clears an empty slot.
void QATestDriver::RemoveEffect(const Argument&) {
    if (!furtherEffects_.empty())
        furtherEffects_.erase(furtherEffects_.begin());
    else
        (effects_[0] ? effects_[0] : effects_[1]) = nullptr;
}

// ---- Ways ----

Vector3 QATestDriver::RandomPoint() {
    // The instance is used unchecked, so callers must have an open map, which they make sure of
    // through OpenMap.
    const scene::LoadedScene& map = SceneEngine::Instance->Scene();
    const auto below = [this](int end) {
        // Gives whole numbers from 0 to end - 1, such as 0 to 199 for a width of 200. A size of 0
        // gives 0, since a range that ends below its start isn't allowed.
        return static_cast<float>(std::uniform_int_distribution(0, std::max(end - 1, 0))(random_));
    };
    const float x = below(map.GetMapSizeW());
    return {x, 0, below(map.GetMapSizeH())};
}

std::optional<Vector3> QATestDriver::RandomReachablePoint() {
    // The limit makes the search end even on a map with nowhere to walk; the result is then empty.
    constexpr int kTries = 100'000;
    for (int i = 0; i < kTries; ++i) {
        const Vector3 point = RandomPoint();
        if (SceneEngine::Instance->IsWalkable(point.x, point.z)) return point;
    }
    return std::nullopt;
}

void QATestDriver::FindPathBack(const Argument& speed) {
    const auto place = OpenMap() && role_ ? RandomReachablePoint() : std::nullopt;
    if (!place) return;
    const Vector3 target = Turned(*place);
    Vector3 start;
    // Read before Go, so the log names the place where the walk began. Speed is 30 both for a
    // missing argument and for an unreadable one.
    role_->GetPosValue(start);
    role_->Go(target, NumberOr(speed, 30.0f, 30.0f), kStopDistance);
    const auto text = [](Vector3 point) {
        return "(" + engine::ToText(point.x) + "," + engine::ToText(point.y) + "," + engine::ToText(point.z) + ")";
    };
    engine::Log::Warning("寻路折返测试：：： 起始点:" + text(start) + ",结束点" + text(target));
}

void QATestDriver::FindPathCrossBlock(const Argument& argument) {
    WarnOfArgument(argument && !argument->empty());
    SceneEngine* maps = OpenMap();
    const auto start = maps ? RandomReachablePoint() : std::nullopt;
    if (!start) return;
    std::string crossed;
    for (int i = 0; i < kSearches; ++i) {
        // The start is walkable and shared by all the searches, but a target may lie anywhere,
        // even within a block. Searches that find no way are passed over; only ways that were
        // found are probed.
        const Vector3 target = RandomPoint();
        const Search search(*maps, *start, target);
        if (search.isFound && search.CrossesBlock(*maps))
            crossed += (search.isNear ? "A星寻路:从(" : "路点寻路:从(") + Place(*start) + ") 寻路到(" + Place(target) +
                       ")遇到阻挡";
    }
    engine::Log::Warning(crossed.empty() ? "寻路测试100次，没有找到穿梭阻挡的情况" : "寻路测试100次：" + crossed);
}

void QATestDriver::FindPathLost(const Argument& argument) {
    WarnOfArgument(argument && !argument->empty());
    SceneEngine* maps = OpenMap();
    const auto start = maps ? RandomReachablePoint() : std::nullopt;
    if (!start) return;
    struct Tally {
        int searches = 0, slow = 0, verySlow = 0, failed = 0;
    } tallies[2];  // by roads, and straight
    int longest = 0;
    for (int i = 0; i < kSearches; ++i) {
        const Search search(*maps, *start, RandomPoint());
        // The flag is the index: 0 for searches by roads, 1 for straight ones.
        Tally& tally = tallies[search.isNear];
        ++tally.searches;
        tally.verySlow += search.milliseconds >= 100;
        // The two bands don't overlap: 70 ms counts as slow, 120 ms only as very slow. Failed
        // searches are timed and counted like the others.
        tally.slow += search.milliseconds >= 50 && search.milliseconds < 100;
        tally.failed += !search.isFound;
        longest = std::max(longest, search.milliseconds);
    }
    // The member pointer picks which count to print, so one helper writes all four parts of the
    // report, straight searches before those by roads.
    const auto both = [&](const char* what, int Tally::*count) {
        return std::string(what) + ",其中A星寻路：" + std::to_string(tallies[1].*count) + "次，路点寻路：" +
               std::to_string(tallies[0].*count) + "次。";
    };
    engine::Log::Warning(both("寻路测试100次", &Tally::searches) + both("寻路超过50毫秒", &Tally::slow) +
                         both("寻路超过100毫秒", &Tally::verySlow) + both("寻路失败次数", &Tally::failed) +
                         "最长耗时:" + std::to_string(longest));
}

void QATestDriver::TestError(const Argument&) {
    engine::Log::Warning("请手动测试");
}
void QATestDriver::TestWait(const Argument&) {
    engine::Log::Warning("接口还未实现，请补充");
}

}  // namespace tools
