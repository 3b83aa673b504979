/*
 * Runs three steps of the start: one makes the engine bridge and chooses the language, one starts
 * the scripts, one loads the tables and has the scripts open the login. The second waits for the
 * first and the third for the second, through the keys given to InitStep, and each reports its end
 * with Finish. They share GameGlobal::Engine, which the first sets and the others use. Much of the
 * work is done in callbacks and queued tasks, so Start returns before a step is done.
 */
#include "startup/chain/EngineSteps.h"

#include "bridge/engine/EngineBridge.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/events/TimerManager.h"
#include "client/global/CPUUseManager.h"
#include "client/global/GameGlobal.h"
#include "client/global/GameParts.h"
#include "client/log/CLog.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/language/LanguageManager.h"
#include "data/table/TableConfig.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "net/link/NetSocketManager.h"
#include "platform/phone/ScreenAdapter.h"
#include "resource/questions/UnpackManager.h"
#include "resource/update/ResUpdateManager.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaCodeUnpacker.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/base/UIConfig.h"

namespace startup {

using client::CLog;
using client::GameGlobal;
using core::GameConfig;
using core::LanguageManager;
using script::CsCallLuaMgr;
using script::LuaEngineBridge;

namespace {

std::string MillisecondsSince(double start) {
    // Cut to whole milliseconds, not rounded: 0.0127 seconds are logged as 12.
    return std::to_string(static_cast<int>((engine::Time::RealSeconds() - start) * 1000)) + "毫秒";
}

/// What the player chose once, or else the device's own language.
void ChooseLanguage(const std::string& languages) {
    LanguageManager* manager = LanguageManager::Instance;
    // Without a list of languages or a manager, the language stays as it is and no setting is
    // written.
    if (languages.empty() || !manager) return;
    manager->ParseLanguageList(languages);
    std::string language = client::SettingBridge::ReadValue("Language");
    if (language.empty()) {
        language = manager->GetSystemLanguage();
        // Without room for the setting, the next start asks the device again.
        if (!language.empty())
            engine::Guard("Language", [&] { client::SettingBridge::SetValue("Language", language); });
    }
    if (language.empty()) return;
    engine::Log::Error("当前语言：" + language);
    manager->SetLanguage(language);
}

/// The servers may have better ones under the same number.
void ForgetBrokenScripts() {
    engine::Guard("scripts that don't start", script::LuaCodeUnpacker::ForgetScripts);
}

}  // namespace

// ---- The engine ----

void GameEngineInitStep::Start() {
    GameConfig::s_nRunMode = 0;
    data::TableConfig::s_bTableStreamRead = true;
    GameConfig::SetUseDevelop(false);
    GameConfig::SetUseDebug(false);
    GameConfig::s_bIsFlash = false;
    ui::UIConfig::s_bNoBoldFont = false;
    GameConfig::s_bUseLuaScript = true;
    core::ScreenConfig::CameraDepth = 5;
    // The routine gets a shared pointer to the step, which keeps the step alive until the routine
    // goes on in the next frame.
    Screen().RunRoutine(CreateNextFrame(std::static_pointer_cast<GameEngineInitStep>(shared_from_this())));
}

engine::Routine GameEngineInitStep::CreateNextFrame(std::shared_ptr<GameEngineInitStep> self) {
    Screen().ShowLoading("远古的引擎正在苏醒，请稍候...", 0, 5);
    // Gives the loading text a frame to appear before CreateEngine occupies the thread.
    co_await engine::NextFrame();
    self->Run([&] { self->CreateEngine(); });
}

void GameEngineInitStep::CreateEngine() {
    startTime_ = engine::Time::RealSeconds();
    SendClick(100);
    const auto engine = std::make_shared<bridge::EngineBridge>(Root(), On(&GameEngineInitStep::OnInited));
    // The handler and the global pointer are in place before the first singleton is added, so
    // whatever runs while the services start can already reach them.
    engine->onBroken = On(&GameEngineInitStep::OnBroken);
    GameGlobal::Engine = engine;
    engine->BeginAddSingleton();
    const engine::Rect area = platform::ScreenAdapter::Get();
    engine->SetPhoneSafeArea(area.x, area.y, area.width, area.height);
    core::Ask<client::OriginScene>().Init(Root());
    engine->AddSingleton(core::Ask<client::VoiceChat>().Manager());
    ChooseLanguage(client::StartConfig::language);
    SendClick(200);
    engine->EndAddSingleton();
    SendClick(300);
}

void GameEngineInitStep::OnInited() {
    CLog::Info("引擎初始化耗时 " + MillisecondsSince(startTime_));
    Finish();
}

/// Only an update may have brought it, and the step that repairs resources comes after this one. What is repaired
/// counts from the next start on.
void GameEngineInitStep::OnBroken(const std::string& resource) {
    // Kept in a member, because the repair answers later and the alert at its end still needs the
    // name.
    broken_ = resource;
    auto* updates = resource::ResUpdateManager::Instance;
    // Without an update manager, or with fuhua off, no repair is tried and the alert comes at
    // once.
    if (!updates || !client::BuildConfig::fuhua) return AskForRestart();
    Screen().ShowLoading("工匠们正在修缮这片大陆...", 0, 2);
    resource::UnpackManager::WishForRepair();            // this one may be cut off
    updates->SetState(resource::ResUpdateState::eDone);  // no update has begun
    updates->LiteCheck(On(&GameEngineInitStep::OnRepaired), {}, On(&GameEngineInitStep::OnRepairFailed));
}

void GameEngineInitStep::OnRepaired() {
    resource::UnpackManager::OnRepaired();
    AskForRestart();
}

void GameEngineInitStep::OnRepairFailed(const std::string& error) {
    CLog::Error("the repair failed: " + error);
    AskForRestart();
}

// All ways out of OnBroken end here, whether the repair worked, failed or was never tried. None of
// them calls Finish, so the steps that need the engine aren't released.
void GameEngineInitStep::AskForRestart() {
    Screen().ShowStartFailedAlert(broken_);
}

// ---- The scripts ----

LuaEngineInitStep::LuaEngineInitStep()
    : InitStep(kScriptEngine,
               {kEngine, kPackageScripts, client::BuildConfig::LowMemMode() ? kScriptFolder : kScriptPack}) {}

void LuaEngineInitStep::Start() {
    Pass();
    Screen().ShowLoading("吟游诗人正在翻开故事的第一页...", 0, 5);
    startTime_ = engine::Time::RealSeconds();
    // Queued in the order in which they depend on each other; EndStart is last, as it calls
    // Finish.
    for (auto piece :
         {&LuaEngineInitStep::StartServices, &LuaEngineInitStep::StartTables, &LuaEngineInitStep::EndStart})
        AddPiece(piece);
}

// Wraps a piece in a task that owns a share of the step, so the step outlives the wait in the
// queue. The pieces tell each other of a failure through hasFailed_ alone.
void LuaEngineInitStep::AddPiece(void (LuaEngineInitStep::*piece)()) {
    const auto run = [this, piece, self = shared_from_this()] {
        if (hasFailed_) return;
        // Set in advance because the piece clears it as its last act. If StartTables throws inside
        // Run, the line that clears it is skipped, the flag stays true, the scripts are forgotten,
        // and EndStart returns at once without Finish.
        hasFailed_ = true;  // until the piece is done
        Run([&] {
            (this->*piece)();
            hasFailed_ = false;
        });
        if (hasFailed_) ForgetBrokenScripts();
    };
    client::CPUUseManager::Instance->AddTask(run, true);
}

void LuaEngineInitStep::StartServices() {
    GameGlobal::Init();
    GameGlobal::Engine->AddSingleton(GameGlobal::SystemTimer);
    // Gives the engine a share in the manager. The manager must already be owned by a shared
    // pointer, or shared_from_this throws.
    GameGlobal::Engine->AddSingleton(client::TimerManager::Instance->shared_from_this());
    GameGlobal::Engine->AddSingleton(net::NetSocketManager::Instance->shared_from_this());
    net::NetSocketManager::Instance->InitSingleton();  // the engine's own services had theirs before
    // Opened here and closed by EndAddSingleton in EndStart, with StartTables in between, so the
    // three pieces can't change places.
    LuaEngineBridge::Instance->BeginAddSingleton();
    LogTime(1);
}

void LuaEngineInitStep::StartTables() {
    CsCallLuaMgr::InitLuaTable();
    CsCallLuaMgr::LuaGlobalinit();
    LogTime(2);
}

void LuaEngineInitStep::EndStart() {
    LuaEngineBridge::Instance->EndAddSingleton();
    LogTime(3);
    // The queue joins the engine only after the script side has closed its own list of singletons.
    GameGlobal::Engine->AddSingleton(script::LuaCallbackQueue::Instance->shared_from_this());
    LogTime(4);
    Finish();
}

// Counts from Start, so each number includes the pieces before it and the waits between them:
// pieces of 100 and 50 milliseconds log 100 and then at least 150.
void LuaEngineInitStep::LogTime(int piece) const {
    CLog::Info("Lua引擎初始化耗时" + std::to_string(piece) + " " + MillisecondsSince(startTime_));
}

// ---- The tables and the login ----

void CsvConfigInitStep::Start() {
    Screen().ShowLoading("冒险的行囊即将整理完毕...", 0, 3);
    // Set anew when OnRetry calls Start again, so the time logged is that of the last attempt,
    // without the wait at the alert.
    startTime_ = engine::Time::RealSeconds();
    GameGlobal::Engine->LoadBaseData(On(&CsvConfigInitStep::OnBaseData));
}

/// Only a new start repairs a damaged file.
void CsvConfigInitStep::OnRetry() {
    resource::UnpackManager::NeedsRepair() ? Screen().RestartSoon() : Start();
}

void CsvConfigInitStep::OnBaseData(int result) {
    // Only 0 means failure; any other result goes on to the login. The step stays unfinished while
    // the alert is open, and OnRetry decides how to go on.
    if (result == 0) {
        engine::Log::Error("LazyLoadCsv配置表加载失败！");
        return Screen().ShowAlert("配置表加载失败，请重试。", On(&CsvConfigInitStep::OnRetry));
    }
    Run([this] { OpenLogin(); });
    // A handler that is still there is taken as the sign that OpenLogin broke off before Finish.
    if (onFinish) ForgetBrokenScripts();
}

void CsvConfigInitStep::OpenLogin() {
    GameGlobal::Engine->LoadAllCsv();
    // The scripts hear that the tables are in, then that the engine is ready, then set up their
    // components, and only after that open the login. Keep this order, and keep LoadAllCsv in
    // front of it.
    CsCallLuaMgr::LuaGlobalSetCSVInited(true);
    CLog::Info("配置表初始化耗时 " + MillisecondsSince(startTime_));
    client::BuildConfig::UpdateVersionStr();
    core::Ask<client::SceneSettings>().UseLogicCheck(false);
    CsCallLuaMgr::LuaGlobalSetEngineInit(true);
    CsCallLuaMgr::LuaGlobalinitComponnent();
    CsCallLuaMgr::UIShowMgrInstOpenLogin();
    core::Ask<client::AnimationEvents>().SetEventIdsValue(0.33f);
    CsCallLuaMgr::LuaGlobalSetShouldLockMsg(false);
    Finish();
    // Comes after Finish, so an exception here isn't taken by OnBaseData for a failed start of the
    // scripts.
    core::Ask<client::SceneSettings>().AttachCustomDepthTexture();
}

}  // namespace startup
