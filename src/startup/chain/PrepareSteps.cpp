/*
 * Prepares process, build configuration and shaders before the steps that build on them. Each step
 * here starts something that ends later and finishes from there: a routine in the next frame, or a
 * callback made with On. The shader step may also finish at once, where there is nothing to wait
 * for.
 */
#include "startup/chain/PrepareSteps.h"

#include "client/config/BuildConfig.h"
#include "client/global/GameParts.h"
#include "client/log/CLog.h"
#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "data/table/TableConfig.h"
#include "engine/host/Application.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "platform/phone/PhoneMsgReceiver.h"
#include "platform/phone/ScreenAdapter.h"
#include "platform/publisher/PeltoMsgReceiver.h"
#include "render/graph/GraphManager.h"
#include "resource/items/ResourceManager.h"

namespace startup {

using client::BuildConfig;
using client::CLog;
using core::GameConfig;

// Sets the screen sizes and starts the crash reports ahead of the rest, then sets frame rate and
// power behaviour and adds the message receivers to the root node. The step is still open when
// this returns.
void GameInitStep::Start() {
    platform::ScreenAdapter::UpdateScreenSizes();
    SendClick(300);
    CLog::Info("crash reports start");
    core::Ask<client::CrashReports>().Start(crashReportId);
    CLog::Info("crash reports started");

    GameConfig::SetTargetFPS(45);
    GameConfig::s_fMinLowRateInterval = 0.033f;
    GameConfig::s_bFrameThrottle = true;
    data::TableConfig::s_bLoadAllCsv = false;
    engine::Screen::SetNeverSleeps(true);
    engine::Application::SetRunInBackground(true);

    Root().AddComponent<platform::PhoneMsgReceiver>();
    Root().AddComponent<platform::PeltoMsgReceiver>();
    Screen().RunRoutine(FinishNextFrame(std::static_pointer_cast<GameInitStep>(shared_from_this())));
}

// Static, with the step as a shared pointer by value: the routine's frame keeps its own copy, so
// the step outlives the wait even if the queue lets go of it.
engine::Routine GameInitStep::FinishNextFrame(std::shared_ptr<GameInitStep> self) {
    co_await engine::NextFrame();
    self->Finish();
}

void BuildConfigInitStep::Start() {
    SendClick(100);
    // Handed over before the load begins, so that it is in place while LoadConfig runs.
    BuildConfig::clickStreamType = type;
    BuildConfig::LoadConfig(On(&BuildConfigInitStep::OnLoaded));
}

void BuildConfigInitStep::OnLoaded() {
    Screen().LoadDefaultBackground();
    Finish();
}

// Ends in one call of OnLoaded, or in OnFailed. Without a resource manager, or in development
// mode, no pack is loaded and the step goes straight on.
void InitShaderStep::Start() {
    if (render::GraphManager::Instance) render::GraphManager::Instance->BuildShaderMaps();
    auto* resources = resource::ResourceManager::Instance;
    // A null pack will do, since OnLoaded ignores its argument.
    if (GameConfig::UseDevelop() || !resources) return OnLoaded(nullptr);
    CLog::InfoU("InitShaderStep start");
    constexpr int kShaderPack = 8;
    const resource::ResourcePtr pack =
        resources->LoadResourceById({.id = kShaderPack, .userData = 4}, On(&InitShaderStep::OnLoaded));
    // Nobody calls back for a pack that is unknown or was there before.
    if (!pack) engine::Log::Error("there is no resource " + std::to_string(kShaderPack) + " with the shaders");
    // An unknown pack is logged but doesn't stop the start. In both cases the step has to call
    // OnLoaded itself, or the queue would wait forever.
    if (!pack || pack->IsLoaded()) return OnLoaded(pack);
    // Needs the pack that the load returned, so it can be added only now.
    pack->AddFailedEvent(On(&InitShaderStep::OnFailed));
}

void InitShaderStep::OnLoaded(const resource::ResourcePtr&) {
    core::Ask<client::DropMerge>().LoadDropMergeRes();
    core::FrameworkLog::Log("ObjectSingleton: OnEngineInitedAndProLoadResLoaded");
    CLog::InfoU("InitShaderStep OnLoaded");
    Finish();
}

// Doesn't finish the step: the queue stays where it is, and the alert's button restarts the
// client.
void InitShaderStep::OnFailed(const resource::ResourcePtr& pack) {
    Screen().ShowStartFailedAlert(pack->GetOrgName());
}

}  // namespace startup
