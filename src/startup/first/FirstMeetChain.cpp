#include "client/config/BuildConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/global/CPUUseManager.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "core/service/Provided.h"
#include "engine/host/Application.h"
#include "script/calls/CsCallLuaMgr.h"
#include "startup/chain/EngineSteps.h"
#include "startup/chain/ExtraResUpdater.h"
#include "startup/chain/PrepareSteps.h"
#include "startup/chain/RecheckStep.h"
#include "startup/chain/SourceTextStep.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/Game.h"
#include "startup/update/CodeSteps.h"
#include "startup/update/ResJinHuaStep.h"
#include "startup/update/ScriptSteps.h"
#include "startup/update/SkinConfigStep.h"

namespace startup {

using client::ClickStreamMgr;

namespace {

template <class Step>
std::shared_ptr<InitStep> New() {
    return std::make_shared<Step>();
}

}  // namespace

void FirstMeet::StartChain() {
    client::CLog::Info("CurrentCultureName:" + engine::Application::CultureName());
    ClickStreamMgr::SendDeviceReport();
    ClickStreamMgr::SendClickStream(1);
    commandQueue_.Clear();
    commandQueue_.onAllComplete = [] {
        std::string questions;
        for (const std::string& name : core::UnansweredQuestions()) questions += " " + name;
        client::CLog::Info("Nobody answers:" + questions);
        Game::EngineStart = true;
        script::CsCallLuaMgr::AllFirstMeetComplete();
    };
    client::CPUUseManager::Instance->StartRun();

    commandQueue_.Add("CenterData ", New<CenterDataStep>(), InitStep::kSilent);
    commandQueue_.Add("Game Init ", New<GameInitStep>(), 110000);
    commandQueue_.Add("buildconfig Init", New<BuildConfigInitStep>(), 120000);
    commandQueue_.Add("lua jieya", New<LuaFirstUnPackStep>(), 170000);
    commandQueue_.Add("kaoshi peizhi ", New<VerConfigStep>(), 130000);
    commandQueue_.Add("chushi peizhi", New<StartConfigStep>(), 140000);
    commandQueue_.Add("skinconfig peizhi", New<SkinConfigStep>(), 220000);
    commandQueue_.Add("jinhua DLL", New<DllFuHuaStep>(), 150000);
    commandQueue_.Add("jinhua natcode", New<NatcppDiffJinHuaStep>(), 150000);
    commandQueue_.Add("Game Engine Init ", New<GameEngineInitStep>(), 180000);
    if (client::BuildConfig::LowMemMode())
        commandQueue_.Add("jinhua lua", New<LuaDiffJinHuaStep>(), 160000);
    else
        commandQueue_.Add("jinhua lua ex", New<LuaDiffJinHuaExStep>(), 160000);
    commandQueue_.Add("Lua Engine Init", New<LuaEngineInitStep>(), 230000);
    commandQueue_.Add("jiance ziyuan jinhua", New<ResJinHuaStep>(), 190000);
    commandQueue_.Add("jiance AB ", New<ExtPackCheckStep>(), 200000);
    commandQueue_.Add("Shader Init ", New<InitShaderStep>(), 206000);
    commandQueue_.Add("peizhi Init ", New<CsvConfigInitStep>(), 210000);
    commandQueue_.Run();
}

void FirstMeet::StopChain() {
    commandQueue_.Clear();
    StopLoader();
}

void FirstMeet::ReCheckJinHua() {
    StopChain();
    ShowLoading("正在侦查前方是否有魔物潜伏，请稍等...", 0, 1);
    commandQueue_.onAllComplete = [] { script::CsCallLuaMgr::OffLineOpenLoginState(); };
    commandQueue_.Add("kaoshi peizhi ", New<VerConfigStep>(), 1120000);
    commandQueue_.Add("chushi peizhi ", New<StartConfigStep>(), 1130000);
    commandQueue_.Add("jinhua DLL ", New<ReCheckCodeStep>(), 1140000);
    commandQueue_.Add("jinhua peizhi ziyuan ", New<ReCheckResStep>(), 1150000);
    commandQueue_.Add("jinhua lua ", New<ReCheckLuaStep>(), 1160000);
    commandQueue_.Run();
}

}  // namespace startup
