/*
 * Helpers for tests of templates: resources that are ready at once, a loader that takes a
 * template's bytes through the whole load within one call, and a fixture that sets the platform
 * and clears the scene. A test can hand what Given() returns to LoadTemplate() as needs,
 * instantiate the result and look at it through ToNode().
 */
#pragma once

#include <gmock/gmock.h>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/Waiting.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "resource/items/ResourceItem.h"
#include "resource/kinds/Stored.h"
#include "resource/template/TemplateResource.h"
#include "resource/template/TemplateWriter.h"

namespace resource {

/// Stands for a resource that is loaded.
class GivenResource : public ResourceItem {
public:
    GivenResource(int id, ResType kind, engine::Value value)
        : ResourceItem(std::make_shared<ResInfo>("given", "", 0, kind, 0, id)), value_(std::move(value)) {}
    bool IsLoaded() const override { return true; }
    engine::Value Instantiate(core::CameraLayer) override { return value_; }

private:
    engine::Value value_;
};

inline ResourcePtr Given(int id, ResType kind, engine::Value value) {
    return std::make_shared<GivenResource>(id, kind, std::move(value));
}

/// Loaded in steps without any time, of which there are `steps`. What it needs must be there.
inline std::shared_ptr<TemplateResource> LoadTemplate(const core::Bytes& bytes, std::vector<ResourcePtr> needs = {},
                                                      bool holdsAll = false, int* steps = nullptr) {
    auto info = std::make_shared<ResInfo>("crate", "", 0, ResType::eModel, 0, 7);
    info->m_ResExr = holdsAll;
    auto resource = std::make_shared<TemplateResource>(info);
    // The needs are in place before the first step; they are moved out of the vector, which is
    // this function's own copy.
    for (ResourcePtr& need : needs) resource->Dependencies().AddDependency(std::move(need));
    resource->SetStream(StreamOf(bytes));
    // The call that returns true counts too: false, false, true gives 3.
    int count = 1;
    while (!resource->ParseStep(0, 0)) ++count;
    if (steps) *steps = count;
    resource->OnLoadFinished();
    return resource;
}

inline engine::Node* ToNode(const engine::Value& value) {
    // The null check comes first, so an empty object gives nullptr just like one of another type.
    engine::Object* object = value.AsObject().Peek();
    return object && object->GetType().Is(engine::TypeOf<engine::Node>()) ? static_cast<engine::Node*>(object)
                                                                          : nullptr;
}

class TemplateFixture : public testing::Test {
protected:
    TemplateFixture() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        // Drops what was logged up to here, so that a test finds its own lines.
        log_.Take();
    }
    // The body runs before the members go, so the frame is emptied while the registries still
    // exist.
    ~TemplateFixture() override { engine::Frame::Clear(); }

    FakeRegistries registries_;
    core::LogLines log_;
};

}  // namespace resource
