/*
 * Shows one of several developer views over the game, chosen by showType_. SetShowType is where
 * all changes of view go through: it registers Show with the engine's panels when a view opens and
 * removes it when none is left. Show then draws the row of buttons and below it either the console
 * or text_, which Refresh renews from time to time. The static functions call Init first, as they
 * work on the one instance in inst_.
 */
#include "tools/panels/GameDebugInfo.h"

#include <imgui/imgui.h>

#include "client/log/CLog.h"
#include "core/config/GameConfig.h"
#include "engine/host/Screen.h"
#include "engine/log/Log.h"
#include "engine/panels/Panels.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "object/registry/DisplayObjectService.h"
#include "tools/panels/LogConsole.h"

namespace tools {
namespace {

const ImVec2 kButtonsAt{20, 30}, kViewAt{20, 66};
// Gathering the text walks through many objects, so it isn't done every frame.
constexpr double kRefreshInterval = 0.5;  // seconds
constexpr ImGuiWindowFlags kFixed = ImGuiWindowFlags_NoTitleBar | ImGuiWindowFlags_NoResize | ImGuiWindowFlags_NoMove |
                                    ImGuiWindowFlags_NoSavedSettings;

std::string DescribeFigures() {
    return object::DisplayObjectService::Instance ? object::DisplayObjectService::Instance->CollectDebugInfo() : "";
}

}  // namespace

ENGINE_DEFINE(GameDebugInfo, engine::Component, "GameDebugInfo") {
    type.Static("Init", &GameDebugInfo::Init)
        .Static("Inst", &GameDebugInfo::Inst)
        .Member("ShowType", &GameDebugInfo::ShowType, &GameDebugInfo::SetShowType)
        .Method("SetText", &GameDebugInfo::SetText);
}

bool GameDebugInfo::Init() {
    if (inst_) return true;
    engine::Node* game = engine::Node::FindWithTag("Game");
    if (!game) {
        engine::Log::Error("Can not Find Game");
        return false;
    }
    // An instance that is already on the node is taken over, so there is no second one.
    inst_ = game->GetOrAddComponent<GameDebugInfo>();
    return true;
}

void GameDebugInfo::ToggleShowPerformance() {
    if (!Init()) return;
    // A folded view doesn't count as shown, so toggling it unfolds it instead of closing it.
    const bool isShown = inst_->IsShown(GameDebugShowType::ePerformance);
    inst_->SetShowType(isShown ? GameDebugShowType::eNone : GameDebugShowType::ePerformance);
}

void GameDebugInfo::DebugPrintDisplayInfo() {
    if (Init()) inst_->SetShowType(GameDebugShowType::eDisplayInfo);
}

void GameDebugInfo::ToggleShowDebugInfo(const std::string& text) {
    if (!Init()) return;
    const bool isShown = inst_->IsShown(GameDebugShowType::eDebugInfo);
    inst_->SetShowType(isShown ? GameDebugShowType::eNone : GameDebugShowType::eDebugInfo);
    // The text comes from the caller, and Refresh leaves it alone in this view.
    if (!isShown) inst_->SetText(text);
}

void GameDebugInfo::SetShowType(GameDebugShowType type) {
    showType_ = type;
    isCollapsed_ = false;
    // Zero makes the next Refresh gather at once, without waiting for the interval.
    refreshed_ = 0;
    // Taken here already because the log needs the text now, before anything is drawn.
    if (type == GameDebugShowType::eDisplayInfo) {
        SetText(DescribeFigures());
        client::CLog::Info(text_);
    }
    // Leaving the view doesn't switch this off, so messages go on being kept until someone presses
    // Pause.
    if (type == GameDebugShowType::eLogGUI) LogConsole::EnableLog = true;
    const bool isOpen = type != GameDebugShowType::eNone;
    // A panel_ of 0 means that none is registered. Going from one open view to another therefore
    // keeps the panel, and closing twice removes it once.
    if (isOpen && !panel_) {
        panel_ = engine::Panels::Add({this, &GameDebugInfo::Show});
    } else if (!isOpen && panel_) {
        engine::Panels::Remove(panel_);
        panel_ = 0;
    }
}

void GameDebugInfo::Show() {
    if (!core::GameConfig::s_bEngineStarted || !IsActiveAndEnabled()) return;
    // A button may change showType_ or fold the panel, so both are looked at only afterwards and
    // the new view appears in the same frame.
    ShowButtons();
    if (isCollapsed_) return;
    ImGui::SetNextWindowPos(kViewAt);
    if (showType_ == GameDebugShowType::eLogGUI) {
        ImGui::Begin("Log", nullptr, kFixed | ImGuiWindowFlags_AlwaysAutoResize);
        LogConsole::Draw();
        ImGui::End();
    } else if (showType_ != GameDebugShowType::eNone) {
        Refresh();
        ShowText();
    }
}

void GameDebugInfo::ShowButtons() {
    ImGui::SetNextWindowPos(kButtonsAt);
    ImGui::Begin("Tools", nullptr, kFixed | ImGuiWindowFlags_AlwaysAutoResize);
    // The index is cast to GameDebugShowType, so the captions must keep its order.
    constexpr const char* kViews[] = {"None", "Pre", "Display", "DebugInfo", "Log"};
    for (int i = 0; i < static_cast<int>(std::size(kViews)); ++i) {
        const auto type = static_cast<GameDebugShowType>(i);
        if (i > 0) ImGui::SameLine();
        const ImGuiCol color = type == showType_ ? ImGuiCol_ButtonActive : ImGuiCol_Button;
        ImGui::PushStyleColor(ImGuiCol_Button, ImGui::GetStyleColorVec4(color));
        const bool isPressed = ImGui::Button(kViews[i]);
        ImGui::PopStyleColor();
        // The button of the current view does nothing, not even unfold it.
        if (isPressed && type != showType_) SetShowType(type);
    }
    ImGui::SameLine();
    if (ImGui::Button(isCollapsed_ ? ">>" : "<<")) isCollapsed_ = !isCollapsed_;
    ImGui::SameLine();
    if (ImGui::Button("X")) SetShowType(GameDebugShowType::eNone);
    ImGui::End();
}

void GameDebugInfo::Refresh() {
    const bool isPerformance = showType_ == GameDebugShowType::ePerformance;
    // Counts before the check of the interval, so the mean covers each frame drawn and not just
    // those in which the text is renewed.
    if (isPerformance) meter_.Count(engine::Frame::Costs());
    const double now = engine::Time::RealSeconds();
    // If the text was renewed at 100.0, a call at 100.3 returns here and one at 100.5 goes on.
    if (showType_ == GameDebugShowType::eDebugInfo || (refreshed_ > 0 && now - refreshed_ < kRefreshInterval)) return;
    refreshed_ = now;
    meter_.Read();
    SetText(isPerformance ? DescribePerformance() : DescribeFigures());
}

void GameDebugInfo::ShowText() {
    // Numbers let fingers through to the game; long texts can be pulled.
    const bool isPerformance = showType_ == GameDebugShowType::ePerformance;
    // Leaves a margin of 20 at the sides and below: on a screen of 1280 by 720 the window is 1240
    // wide and 720 - 66 - 20 = 634 high.
    if (!isPerformance)
        ImGui::SetNextWindowSize({static_cast<float>(engine::Screen::Width()) - 2 * kViewAt.x,
                                  static_cast<float>(engine::Screen::Height()) - kViewAt.y - kViewAt.x});
    ImGui::Begin(isPerformance ? "Performance" : "Text", nullptr,
                 kFixed | (isPerformance ? ImGuiWindowFlags_NoInputs | ImGuiWindowFlags_AlwaysAutoResize
                                         : ImGuiWindowFlags_HorizontalScrollbar));
    if (isPerformance) {
        ImGui::SetWindowFontScale(0.875f);  // all of it has room on a screen of 720 lines
        meter_.Draw();
    }
    // Unformatted, since a percent sign in the text must not be read as a format.
    ImGui::TextUnformatted(text_.c_str(), text_.c_str() + text_.size());
    ImGui::End();
}

}  // namespace tools
