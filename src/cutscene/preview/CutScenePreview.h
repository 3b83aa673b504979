#pragma once

#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "cutscene/play/CutScenesSingleton.h"
#include "cutscene/preview/ItemPreviews.h"

namespace cutscene {

/// Shows a cut-scene at any time, without playing it. For authoring tools; the game never makes one.
///
///     CutScenePreview preview(data);
///     preview.Rebuild();
///     preview.StartPreview();
///     preview.SetPreviewTime(2.5f);
///
/// While a cut-scene plays, or is paused, the preview rests. One that plays when the preview comes or goes ends.
class CutScenePreview final : public PreviewMode {
public:
    explicit CutScenePreview(std::shared_ptr<CutSceneData> data);
    CutScenePreview(const CutScenePreview&) = delete;
    ~CutScenePreview();

    /// One preview for each item of the data that is seen.
    void Rebuild();
    /// Puts roles before those that look at them or go to them. False where they go round in a circle; `edges` has what
    /// comes before what then.
    bool ReSort();
    void StartPreview();

    float PreviewTime() const { return time_; }
    /// Shows it. Between the bounds, if both are set.
    void SetPreviewTime(float time);
    float minTime = 0, maxTime = 0;

    const CutSceneData& Data() const { return *data_; }
    CutSceneRoleManager& Roles() { return data_->RoleManager; }
    CutSceneView& View() { return view_; }
    const std::vector<std::unique_ptr<CutSceneItemPreview>>& Previews() const { return previews_; }
    const std::vector<int>& Order() const { return order_; }
    std::vector<std::pair<int, int>> edges;
    /// An item has changed so that the order may be wrong.
    bool NeedReSort = false;

    void SetIsPause(bool pause) override { isPaused_ = pause; }
    void SetIsActive(bool active) override { isActive_ = active; }
    void RefreshCameraPreview() override;

private:
    int FindRole(int roleId) const;
    std::vector<std::vector<int>> FindFollowers() const;

    std::shared_ptr<CutSceneData> data_;
    CutSceneView view_;
    std::vector<std::unique_ptr<CutSceneItemPreview>> previews_;
    std::vector<int> order_;
    CameraPreview* camera_ = nullptr;
    float time_ = 0;
    bool isActive_ = false, isPaused_ = false;
};

}  // namespace cutscene
