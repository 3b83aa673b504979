#pragma once

#include <deque>
#include <map>

#include "resource/stored/TemplateData.h"
#include "resource/template/UIWidgetResource.h"

namespace resource {

class StandardTemplateLoader;
class TemplatePrototype;

/// The templates of many windows in one file, on web platforms. Each is built when it is first asked for, in
/// the resource's own steps, and stays.
class UIDataResource : public EngineObjectResource, public UIDataSource {
    ENGINE_TYPE(UIDataResource);

public:
    static constexpr std::size_t kWaitingRequests = 5;

    explicit UIDataResource(ResInfoPtr info);
    ~UIDataResource() override;

    void SetStream(StreamPtr stream) override;
    /// Takes the resource's own budget in place of the caller's.
    bool ParseStep(double start, float budget) override;
    void SetStepBudget(float seconds) { stepBudget_ = seconds; }
    /// All templates are built.
    bool IsLoaded() const override;

    float UIDataLoadProgress() const override { return IsLoaded() ? 1 : 0; }
    /// Takes no more than kWaitingRequests at a time: whoever still needs a template asks again.
    bool TryGetUIData(int id, UIDataEntry& entry) override;
    /// A list with an entry for each id from 0 on, as many as there are templates. Those that aren't built are empty.
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override {}

private:
    struct Window {
        std::shared_ptr<StandardTemplateLoader> loader;
        std::unique_ptr<TemplatePrototype> prototype;
        bool isRequested = false, isBuilt = false, isBroken = false;
    };
    /// False when it isn't done yet.
    bool Build(Window& window, double start, float budget);

    bool isHeaderRead_ = false;
    std::map<int, Window> windows_;
    std::deque<int> requests_;
    float stepBudget_ = 3;  ///< seconds
};

/// A window on web platforms: copies of what the UIDataResource has built.
class UIDataWidgetResource : public UIWidgetResource {
    ENGINE_TYPE(UIDataWidgetResource);

public:
    explicit UIDataWidgetResource(ResInfoPtr info);
    ~UIDataWidgetResource() override;

    bool HasFile() const override { return false; }
    ResFormat Format() const override { return {ResFormat::eBytes, false}; }
    /// Asks until the template is built.
    bool ParseStep(double start, float budget) override;

protected:
    engine::Node& MakeCopy(core::CameraLayer layer) const override;
    void ReleaseAssets() override;

private:
    std::unique_ptr<TemplatePrototype> prototype_;
};

}  // namespace resource
