/*
 * Opens and closes a panel on F12, with a button for each test command and a slider for a
 * cutscene. A step in the Update phase watches the key, and the panel's callback draws the
 * content. The driver exists only while the panel is open, and the preview only once its film has
 * loaded. The constructor's callbacks hold this object's address, so it must live as long as they
 * can be called.
 */
#include "host/Catalogue.h"

#include <imgui/imgui.h>

#include "client/global/GameGlobal.h"
#include "cutscene/play/CutSceneResource.h"
#include "engine/host/Input.h"
#include "engine/panels/Panels.h"
#include "engine/scene/Frame.h"
#include "object/tables/ObjectTables.h"
#include "render/camera/CameraPipeline.h"
#include "render/camera/RenderSystemManager.h"

namespace sample {
namespace {

constexpr int kF12 = engine::Key::F1 + 11;

/// Previews leave that to whoever shows them.
void PlaceCamera(const cutscene::CutSceneData& film) {
    // Without a pipeline for the cutscene world nothing moves. Of several camera items the last
    // one decides.
    const auto view = render::RenderSystemManager::Instance->GetPipeline(core::WorldType::eCutSceneWorld);
    for (const auto& item : film.items)
        if (view && item->ItemType() == cutscene::CutSceneItemType::eCSI_Camera)
            view->GetCameraObject()->GetTransform().SetPosition(item->GetInitialPos());
}

}  // namespace

Catalogue::Catalogue() {
    engine::Frame::AddStep(engine::Phase::Update, [this] { Look(); });
    engine::Frame::AddListener([this](engine::Frame::Event event, bool) {
        if (event == engine::Frame::Event::Quit) Close();
    });
}

// Also runs on quitting, whether or not the panel is open. The zero left in panel_ tells Look that
// it is closed, and the preview goes before the film whose data it was given.
void Catalogue::Close() {
    engine::Panels::Remove(std::exchange(panel_, 0));
    preview_ = nullptr;
    film_.Reset();
    driver_ = nullptr;
}

void Catalogue::Look() {
    // The driver needs the engine, so the key does nothing until there is one.
    if (!engine::Input::KeyDown(kF12) || !client::GameGlobal::Engine) return;
    if (panel_) return Close();
    driver_ = std::make_unique<tools::QATestDriver>(client::GameGlobal::Engine);
    driver_->InitInput();
    panel_ = engine::Panels::Add([this] { Show(); });
}

void Catalogue::Show() {
    ImGui::SetNextWindowPos({20, 140}, ImGuiCond_Appearing);
    ImGui::Begin("F12", nullptr, ImGuiWindowFlags_AlwaysAutoResize);
    ImGui::InputText("参数", argument_.data(), argument_.size());
    // The buffer is always 64 characters long, so it would never count as empty itself. The copy
    // ends at the first zero.
    const std::string argument = argument_.c_str();  // up to its end
    for (const tools::QATestCategory& category : driver_->GetCategories()) {
        ImGui::Separator();
        ImGui::TextUnformatted(category.label.c_str());
        for (const tools::QATestCommand& command : driver_->GetCommands()) {
            if (command.category != category.id) continue;
            ImGui::SameLine();
            // Keeps buttons with equal labels apart, as ImGui tells them by label within an ID
            // scope.
            ImGui::PushID(command.id);
            if (ImGui::Button(command.label.c_str()))
                driver_->RunCommand(command.label, command.id, command.category, command.method,
                                    argument.empty() ? std::vector<std::string>() : std::vector{argument});
            ImGui::PopID();
        }
    }
    ImGui::Separator();
    ShowFilm();
    ImGui::End();
}

// Runs at each drawing and goes on as far as it can: it offers the button, returns while the film
// is loading, and builds the preview once there is data. From then on only the slider is shown.
void Catalogue::ShowFilm() {
    if (!preview_) {
        const auto films = object::TableOf<object::CutSceneCSV>();
        // The button stands first in the condition, so it is drawn even while there is no table.
        if (ImGui::Button("The wreck") && films) film_.Load({.id = films->GetResIdByName("wreck")});
        const auto* film = dynamic_cast<const cutscene::CutSceneResource*>(film_.Get());
        if (!film || !film->Data()) return;
        preview_ = std::make_unique<cutscene::CutScenePreview>(film->Data());
        preview_->Rebuild();
        preview_->StartPreview();
        PlaceCamera(*film->Data());
    }
    if (ImGui::SliderFloat("The wreck", &time_, 0, preview_->Data().settings.TotalTime))
        preview_->SetPreviewTime(time_);
}

}  // namespace sample
